/*
 * Runs the page that breaks heroes down into goods. Single taps and the star boxes both change
 * picked_, and this list alone decides who is previewed, paid for and sent; the ticks are for show
 * and for the next tap on a box. UpdateUI draws the filtered heroes, the boxes and a preview of
 * goods and price. DecomposeHero drops unusable picks, checks the cost, confirms for rare heroes
 * and calls Send, which starts over if more picks have dropped out meanwhile.
 */
#include <set>
#include "core/among.h"
#include "core/network.h"
#include "records/heroes/data_hero_growth.h"
#include "records/player/data_resource.h"
#include "screens/heroes/growth/hero_material.h"
#include "screens/heroes/roster/window_410_hero_list_tab.h"
#include "shared/heroes/hero_icon.h"
#include "shared/icons/cost_text.h"
#include "shared/icons/reward_icons.h"

namespace game {
namespace {

// The number of a star box in the layout is the star itself, so the boxes run from 2 to 5. Heroes
// of one star have no box but can be picked one by one.
constexpr int64_t firstStarBox = 2, mostStars = 5;

/// A hero in a hero camp can be turned into items, and so can a wounded one.
bool IsDecomposable(const Hero& hero) {
  // The set names the reasons that do not count here; another reason found for the hero rules him
  // out.
  return hero.star <= mostStars && !GetHeroDisabledType(hero, {Hero_Disabled_Type::heroCamp});
}

// Takes an id because a pick can outlive its hero: one who is gone has no record and counts as not
// decomposable.
bool CanDecomposeHero(int64_t heroId) {
  const Hero* hero = GetHeroDataByHeroId(heroId);
  return hero && IsDecomposable(*hero);
}

struct Preview {
  std::vector<Amount> goods;  // the items before the resources
  std::vector<Amount> cost;
};

// Adds up, over all the heroes, the reward, the goods returned for their growth and the cost.
// Doubling is handed just to the reward lookup; the returned growth is asked without it.
Preview GetPreview(const std::vector<int64_t>& heroIds, bool isDoubled) {
  Preview preview;
  for (const int64_t heroId : heroIds) {
    const HeroDecomposeRewards rewards = GetHeroDecomposeRewards(heroId, isDoubled);
    AddAmount(preview.cost, rewards.cost);
    for (const Amount& item : rewards.items) AddAmount(preview.goods, item);
    for (const Amount& returned : GetResetHeroReward(heroId)) AddAmount(preview.goods, returned);
  }
  // The partition is stable, so both groups keep their order: resource R, item A, resource S, item
  // B becomes A, B, R, S.
  std::ranges::stable_partition(preview.goods, IsItemId, &Amount::id);
  return preview;
}

void DrawTick(const View& box, bool isTicked) {
  box.Skin("tick_anim", isTicked ? "activation" : "not_activation");
  box.Hold("tick_anim", "Push", isTicked ? -1 : 0);
}

/// Turns heroes into items.
class DecomposePage final : public HeroListTab {
 public:
  DecomposePage(WindowBase& window, const DropDown& filter) : HeroListTab(window, "decompose_page"), filter_(filter) {
    Text("batch_label", tr("loc_add_material_batch"));
    Text("preview_label", tr("loc_decompose_preview"));
    Text("diamond_box/name_label", tr("loc_use_diamond_double"));
    OnButton("queren", [this] { DecomposeHero(); });
    for (int64_t star = firstStarBox; star <= mostStars; ++star) {
      // The boxes use the same button name, so the tap is bound to the row of its own box, and the
      // star is captured by value for each.
      Row(At("star_box", star), *this).OnButton("xuanze", [this, star] { ToggleStar(star); });
    }
    Row(At("diamond_box"), *this).OnButton("xuanze", [this] {
      isUseDiamondDecompose_ = !isUseDiamondDecompose_;
      Redraw();
    });
  }

  // The diamond box is left as it is: paying in diamonds is a setting, not part of the choice, and
  // lasts as long as the page is kept.
  void ClearChoice() override {
    picked_.clear();
    tickedStars_.clear();
  }
  void OnFilterChosen() override { heroes_.ScrollToTop(); }

 private:
  void UpdateUI() override {
    heroes_.Show(
        ListHeroes([this](const Hero& hero,
                          const ct_hero& model) { return PassesTypeFilter(model, filter_) && IsDecomposable(hero); },
                   [](const Hero& hero, const ct_hero& model) {
                     // Star decides first, then quality, level and stage; the model comes last and
                     // keeps equal heroes of one model together.
                     return HeroSortKey{hero.star, model.quality, hero.level, hero.stage, hero.modelId};
                   }));
    DrawBoxes();
    // Built from all the picks, also from those that the filter hides, since they will be sent as
    // well.
    DrawPreview(GetPreview(picked_, isUseDiamondDecompose_));
  }

  /// The boxes count the heroes of every type, whatever the filter.
  void DrawBoxes() {
    for (int64_t star = firstStarBox; star <= mostStars; ++star) {
      const auto count = std::ranges::count_if(gHeroData.heroes.UnlockedOfStar(star),
                                               [](const Hero* hero) { return IsDecomposable(*hero); });
      At("star_box", star).Text("number_label", fmt::format("X{}", count));
      DrawTick(At("star_box", star), tickedStars_.contains(star));
    }
    DrawTick(At("diamond_box"), isUseDiamondDecompose_);
  }

  void DrawPreview(const Preview& preview) {
    std::vector<RewardEntry> goods;
    for (const Amount& good : preview.goods) goods.push_back({ToIconId(good.id), good.count});
    ShowRewardStrip(*this, "reward_slider", std::move(goods));

    // With nothing picked the label shows 0 in the currency that the diamond box implies. Each
    // part of the cost then sets the currency and adds its count, so one part of 300 gives 0 +
    // 300. The sum makes sense just for parts of one currency.
    Amount price{isUseDiamondDecompose_ ? ResourceType::Diamond : ResourceType::Gold, 0};
    for (const Amount& part : preview.cost) price = {part.id, price.count + part.count};
    Text("confirm_btn/btn_label", GetPriceText(price));
  }

  void DrawHero(int64_t heroId, const Row& card) {
    const Hero* hero = GetHeroDataByHeroId(heroId);
    // A hero can go between the listing and the drawing of his card.
    if (!hero) return card.Show("", false);
    ShowHeroCardIcon(card, ToHeroIcon(*hero, IsAmong(heroId, picked_) ? "card_select" : "card"));
    card.OnButton("card", [this, heroId] {
      // Unpick tells whether the hero was there, so one tap both removes a picked hero and adds
      // one who was not.
      if (!Unpick(picked_, heroId)) picked_.push_back(heroId);
      Redraw();
    });
  }

  /// Only among those that the filter shows.
  void ToggleStar(int64_t star) {
    // The erase clears the tick and at the same time tells the old state. On an unticked box it
    // removes 0, so the star is inserted and its heroes are picked; on the next tap it removes 1,
    // so the star stays out and they are unpicked.
    const bool isTicked = tickedStars_.erase(star) == 0;
    if (isTicked) tickedStars_.insert(star);
    for (const int64_t heroId : heroes_.Items()) {
      const Hero* hero = GetHeroDataByHeroId(heroId);
      if (!hero || hero->star != star) continue;
      if (!isTicked) Unpick(picked_, heroId);
      // A hero may have been picked by a single tap before; a second entry would count him twice
      // in the preview and the request.
      if (isTicked && !IsAmong(heroId, picked_)) picked_.push_back(heroId);
    }
    Redraw();
  }

  /// Drops those who have gone or been sent out since they were picked. False when there is none.
  bool DropUnusable() {
    Redraw();
    return std::erase_if(picked_, [](int64_t heroId) { return !CanDecomposeHero(heroId); }) > 0;
  }

  void DecomposeHero() {
    // Until the reply, those who are on their way are still picked, and one more would send them again.
    if (IsOnItsWay<Protocol3406>()) return;
    // The result can be ignored here, unlike in Send, because the price is worked out below from
    // those who are left. It must come before the test for an empty choice, so that picks which
    // have all gone lead to the warning.
    DropUnusable();
    if (picked_.empty()) return Warn("loc_hero_decompose_tips");
    const auto pay = [this](int64_t diamonds) {
      ConfirmIf(HasRareHero(picked_), "loc_decompose_tips", WhileOpen([this, diamonds] { Send(diamonds); }));
    };
    CheckResourceEnough(GetPreview(picked_, isUseDiamondDecompose_).cost, WhileOpen(pay));
  }

  void Send(int64_t diamonds) {
    // Starting over works out a new price and asks again. This comes to an end, as each return
    // here has removed at least one pick and an empty choice stops with a warning.
    if (DropUnusable()) return DecomposeHero();  // the diamonds were the price of more heroes than are left
    const Action startAnew = WhileOpen([this] {
      ClearChoice();
      heroes_.ScrollToTop();
      Redraw();
    });
    // The goods are shown even when the player has left; just the reset of the page hangs on its
    // being open.
    RequestHeroDecompose({.heroIds = picked_, .diamondDouble = isUseDiamondDecompose_, .diamonds = diamonds},
                         [startAnew](const Protocol3406Reply& reply) {
                           startAnew();
                           ShowReturnedGoods(*reply.award);
                         });
  }

  // Belongs to the window, which must outlive the page; a new choice there is seen at the next
  // draw.
  const DropDown& filter_;
  std::vector<int64_t> picked_;  // in the order picked; they stay when the filter hides them
  // Not derived from picked_: a hero unpicked by a single tap leaves the tick of his star in
  // place.
  std::set<int64_t> tickedStars_;
  bool isUseDiamondDecompose_ = false;  // pays in diamonds, for a larger reward
  List<int64_t> heroes_{*this, "slider", heroTabRows, &DecomposePage::DrawHero};
};

}  // namespace

std::shared_ptr<HeroListTab> MakeHeroDecomposePage(WindowBase& window, const DropDown& filter) {
  return std::make_shared<DecomposePage>(window, filter);
}

}  // namespace game
