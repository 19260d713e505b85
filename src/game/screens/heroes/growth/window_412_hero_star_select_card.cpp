/*
 * Lets the player fill one slot with heroes and star items and hands the choice back through the
 * callback. OnOpen lists the candidates and restores earlier picks, the buttons change `picked_`
 * and redraw, and Confirm closes the window and reports. Items and heroes share the slot's places,
 * which FreePlaces counts before anything is added. When heroes or items change meanwhile, Fetch
 * rebuilds the list around the current picks.
 */
#include "screens/heroes/growth/window_412_hero_star_select_card.h"
#include "core/among.h"
#include "core/jump_func.h"
#include "records/heroes/hero_quality.h"
#include "records/player/data_item.h"
#include "screens/heroes/growth/hero_material.h"
#include "shared/heroes/hero_grid.h"
#include "shared/heroes/hero_icon.h"
#include "tables/ct_item.h"
#include "ui/texture_pool.h"

namespace game {
namespace {

struct Cell {
  enum Kind { StarItem, Head, WayToMore } kind;
  // Set for `Head` cells; the other kinds leave it at 0.
  int64_t heroId = 0;
};

/// Picks the heroes and star items for one slot of a star-up or an awakening. It sends nothing.
class WindowHeroStarSelectCard final : public HeroPickerWindow<HeroStarSelectCardParams> {
 public:
  WindowHeroStarSelectCard() {
    OnButton("tianjia", [this] { AutoAddCard(); });
    OnButton("queren", [this] { Confirm(); });
    using enum EVENT_TYPE;
    // WayToMore may have led to some.
    for (const EventId got : {e_event_type_hero_redpoint_upgrade, e_event_type_items_updated}) {
      OnEvent(got, [this] {
        // Fetch must come before the redraw, as UpdateUI draws from the stored `heroIds_`.
        Fetch();
        Redraw();
      });
    }
  }

 private:
  void OnOpen() override {
    const Hero* grown = GetHeroDataByHeroId(params.heroId);
    // Must be set before ListCandidates, which compares models with it.
    modelId_ = grown ? grown->modelId : 0;
    heroIds_ = ListCandidates();
    // This also empties the hero list, which the loop below refills with those that still exist,
    // fit and can be consumed. They end up in roster order.
    picked_ = {.selectItemNum = std::min(params.picked.selectItemNum, OwnedItems())};
    for (const Hero& hero : gHeroData.heroes) {
      const bool wasPicked = IsAmong(hero.heroId, params.picked.selectCards);
      if (wasPicked && IsAmong(hero.heroId, heroIds_) && CanConsumeHero(hero.heroId)) Add(hero.heroId);
    }
  }

  void Fetch() override {
    // OnOpen restores from the parameters, so the present picks are put there first; otherwise a
    // refresh would bring back those the window was opened with.
    params.picked = picked_;
    OnOpen();
  }

  std::vector<int64_t> ListCandidates() const {
    const HeroNeededCard& card = params.cardInfo;
    return ListHeroes(
        [&](const Hero& hero, const ct_hero&) {
          // The growing hero cannot be its own material, and the other slot's picks are left out.
          // Disabled heroes stay in the list, so that a tap can tell why they are unusable.
          return hero.star == card.cardStar && hero.heroId != params.heroId &&
                 (!card.isSameModel || hero.modelId == modelId_) && !IsAmong(hero.heroId, params.excludeHeroIds);
        },
        [](const Hero& hero, const ct_hero& model) {
          // Whether a hero is disabled is the first part of the key, ahead of quality, level and
          // model.
          return HeroSortKey{GetHeroDisabledType(hero).has_value(), model.quality, hero.level, hero.modelId};
        });
  }

  int64_t OwnedItems() const { return GetItemNum(GetStarItemFor(params.cardInfo)); }
  int64_t FreePlaces() const { return params.cardInfo.cardNum - picked_.Count(); }
  void Add(int64_t heroId) { picked_.selectCards.push_back(heroId); }

  void UpdateUI() override {
    DrawMaterialFrame(picked_.Count(), params.cardInfo.cardNum);
    std::vector<Cell> cells;
    if (OwnedItems() > 0) cells.push_back({Cell::StarItem});
    for (const int64_t heroId : heroIds_) cells.push_back({Cell::Head, heroId});
    // Added last and without a condition, so the list has a cell even when nothing fits.
    cells.push_back({Cell::WayToMore});
    cells_.Show(std::move(cells));
  }

  void DrawCell(const Cell& cell, const Row& view) {
    // Clears the corner for all kinds of cell; DrawHero sets it again where there is a reason.
    ShowHeroDisabledCorner(view, std::nullopt);
    switch (cell.kind) {
      case Cell::StarItem: return DrawItem(view);
      case Cell::Head: return DrawHero(cell.heroId, view);
      case Cell::WayToMore: return DrawWayToMore(view, [this] { OpenSourceJumpView(SourceKind::Hero, modelId_); });
    }
  }

  void DrawItem(const Row& cell) {
    const ct_item& item = Table<ct_item>().at(GetStarItemFor(params.cardInfo));
    cell.Skin("", picked_.selectItemNum > 0 ? "prop_select" : "prop");
    cell.Skin("prop_bottom", GetHeroQualityBgSkinName(item.item_quality));
    cell.Picture("prop_icon", item.item_icon, CommanderBGTexPool);
    cell.Text("number_label", fmt::format("{}/{}", picked_.selectItemNum, OwnedItems()));
    cell.Show("reduce_anim", picked_.selectItemNum > 0);
    ShowHeroStars(cell, {.star = params.cardInfo.cardStar, .canRise = true});
    cell.OnButton("xuanze", [this] { AddItem(); });
    cell.OnButton("jian", [this] {
      picked_.selectItemNum = std::max<int64_t>(picked_.selectItemNum - 1, 0);
      Redraw();
    });
  }

  void DrawHero(int64_t heroId, const Row& cell) {
    const Hero* hero = GetHeroDataByHeroId(heroId);
    // The hero may have left the roster since the list was made.
    if (!hero) return cell.Show("", false);
    const std::optional<Hero_Disabled_Type> reason = GetHeroDisabledType(*hero);
    const char* usable = IsAmong(heroId, picked_.selectCards) ? "ordinary_select" : "ordinary";
    // A disabled hero gets the lock look even if it is among the picks.
    ShowHeroHeadIcon(cell, ToHeroIcon(*hero, reason ? "consume_lock" : usable));
    ShowHeroDisabledCorner(cell, reason);
    cell.OnButton("xuanze", [this, heroId, reason] {
      if (reason) return WarnText(GetHeroDisabledTips(*reason));
      Toggle(heroId);
    });
  }

  void AddItem() {
    // With all owned items picked a tap does nothing; the full slot is the case that gets a toast.
    if (picked_.selectItemNum >= OwnedItems()) return;
    if (FreePlaces() <= 0) return Warn("loc_hero_full_material_tips");
    ++picked_.selectItemNum;
    Redraw();
  }

  void Toggle(int64_t heroId) {
    // Unpick comes first, so a picked hero can be removed from a full slot; the free places matter
    // only for adding.
    if (!Unpick(picked_.selectCards, heroId)) {
      if (FreePlaces() <= 0) return Warn("loc_hero_full_material_tips");
      Add(heroId);
    }
    Redraw();
  }

  void AutoAddCard() {
    if (heroIds_.empty() && OwnedItems() == 0) return Warn("loc_hero_no_material_tips");
    if (FreePlaces() <= 0) return Warn("loc_hero_full_material_tips");
    // Items go in before heroes. With 5 places, 1 hero picked, no item yet and 2 owned, the count
    // becomes min(0 + 4, 2) = 2, and the loop has 2 places left for heroes.
    picked_.selectItemNum = std::min(picked_.selectItemNum + FreePlaces(), OwnedItems());
    for (const int64_t heroId : heroIds_) {
      // The free places are counted anew for each hero, since each Add takes one.
      if (FreePlaces() > 0 && CanConsumeHero(heroId) && !IsAmong(heroId, picked_.selectCards)) Add(heroId);
    }
    cells_.ScrollToTop();
    Redraw();
  }

  void Confirm() {
    // A slot that is not full may be confirmed too; whether it suffices is checked when the heroes
    // are spent. The callback and the picks are captured by copy, so they do not rely on the
    // window's members.
    CloseAfter([callback = params.callback, picked = picked_] {
      if (callback) callback(picked);
    });
  }

  int64_t modelId_ = 0;           // of the hero that is to grow
  std::vector<int64_t> heroIds_;  // that fit the slot, also those that cannot be consumed
  HeroPickedCards picked_;
  List<Cell> cells_{*this, "slider", heroHeadRows, &WindowHeroStarSelectCard::DrawCell};
};

}  // namespace
REGISTER_WINDOW(HeroStarSelectCard, WindowHeroStarSelectCard);
// Both window ids share this class, as its behaviour depends on the parameters and not on the id.
REGISTER_WINDOW(HeroAwakeSelectCard, WindowHeroStarSelectCard);

}  // namespace game
