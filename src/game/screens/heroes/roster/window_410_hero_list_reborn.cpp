/*
 * Runs the page that turns a five-star hero into another. The pick is held here as pickedId_,
 * while the target and a result that waits for an answer live in gHeroData and so outlast the
 * page. RebornHero checks, confirms, checks again and sends; SelectRebornResult then accepts or
 * declines a waiting result. While there is one, it takes the place of the pick on the material
 * card, and the save and cancel buttons replace the rebirth button.
 */
#include "records/heroes/data_hero_growth.h"
#include "records/player/data_award.h"
#include "records/player/data_item.h"
#include "records/player/data_login.h"
#include "records/player/data_resource.h"
#include "screens/heroes/hero_card.h"
#include "screens/heroes/recruit/window_405_heroes_show.h"
#include "screens/heroes/roster/window_410_hero_list_tab.h"
#include "screens/heroes/roster/window_421_hero_reborn_select_hero.h"
#include "shared/dialogs/window_207_confirm_today_not_prompt.h"
#include "shared/heroes/hero_icon.h"

namespace game {
namespace {

constexpr int64_t rebornStar = 5;

/// A locked one is, but cannot be picked.
bool IsListed(const Hero& hero) {
  // The lock is left out of the reasons, so a locked hero appears in the list; the tap on the card
  // and GetRefusal turn him down later.
  return hero.star == rebornStar && !GetHeroDisabledType(hero, {Hero_Disabled_Type::lock});
}

/// 0 for none.
int64_t GetTarget() { return gHeroData.rebornInfo ? gHeroData.rebornInfo->modelId : 0; }

void DrawCard(const View& card, int64_t modelId, int64_t star) {
  // Sets the skin back, since DrawEmptyCard may have left another one on the same card.
  card.Skin("", "ordinary");
  ShowHeroPortraitCard(card, modelId, star);
}

void DrawEmptyCard(const View& card, std::string_view skin) {
  card.Skin("", skin);
  ShowHeroStars(card.At("star_level"), {.star = rebornStar, .canRise = true});
}

/// Turns a hero of five stars into another, with luck into the one that the player aims at.
class RebornPage final : public HeroListTab {
 public:
  RebornPage(WindowBase& window, const DropDown& filter) : HeroListTab(window, "reborn_page"), filter_(filter) {
    Text("change_btn/btn_label", tr("loc_hero_switch_target"));
    Text("cancel_btn/btn_label", tr("loc_cancel"));
    Text("save_btn/btn_label", tr("loc_hero_reborn_accept"));
    OnButton("qiehuan", [] { OpenWindow(HeroRebornSelectHeroParams{.selectRebornTargetId = GetTarget()}); });
    OnButton("chongsheng", [this] { RebornHero(); });
    OnButton("baocun", [this] { SelectRebornResult(true); });
    OnButton("quxiao", [this] { SelectRebornResult(false); });
    // A rebirth takes items, also one that was asked for in an earlier opening.
    RedrawOn({EVENT_TYPE::e_event_type_hero_request_reborn_info_success,
              EVENT_TYPE::e_event_type_hero_reborn_select_target, EVENT_TYPE::e_event_type_items_updated});
  }

  // Asks the server just while the rebirth state is unknown. Fetch can therefore call this again
  // and again, and once the state is known no further request goes out.
  void OnEnter() override {
    if (!gConnectionData.isRebirthKnown) RequestHeroRebornInfo();
  }
  void Fetch() override { OnEnter(); }
  void ClearChoice() override { pickedId_ = 0; }
  void OnFilterChosen() override { heroes_.ScrollToTop(); }

 private:
  // An id of 0 takes the pick away. Called with the current id it changes nothing and simply
  // redraws, which the reply handlers below make use of.
  void Pick(int64_t heroId) {
    pickedId_ = heroId;
    Redraw();
  }

  void UpdateUI() override {
    heroes_.Show(ListHeroes(
        [this](const Hero& hero, const ct_hero& model) { return PassesTypeFilter(model, filter_) && IsListed(hero); },
        [](const Hero& hero, const ct_hero& model) { return HeroSortKey{-hero.level, model.quality, hero.modelId}; }));

    const HeroRecord* picked = GetHeroDataByHeroId(pickedId_);
    // A waiting result comes before the pick. It holds its own hero record, so it can be drawn
    // even when nothing is picked.
    const HeroRecord* shown = gHeroData.rebornResult ? &gHeroData.rebornResult->hero : picked;
    shown ? DrawCard(At("material_card"), shown->modelId, shown->star)
          : DrawEmptyCard(At("material_card"), "insertion");
    const ct_hero* target = Table<ct_hero>().row(GetTarget());
    // Drawn from the table with its initial star, because the player need not own the hero he aims
    // at.
    target ? DrawCard(At("target_card"), target->hero_id, target->init_star)
           : DrawEmptyCard(At("target_card"), "change");
    // Ready means just that both cards are filled. A lock or too few items does not hide the
    // button; GetRefusal explains these after the tap.
    DrawButtons(/*isReady=*/picked && target);
  }

  // A waiting result shows cancel and save and hides the rebirth button even when a hero and a
  // target are set, so a second rebirth cannot be started from here before the answer.
  void DrawButtons(bool isReady) {
    const bool isWaiting = gHeroData.rebornResult.has_value();
    Show("cancel_btn", isWaiting);
    Show("save_btn", isWaiting);
    Show("reborn_btn", isReady && !isWaiting);
    const Amount cost = GetHeroRebornCost();
    Text("reborn_btn/btn_label",
         tr(HasEnough(cost) ? "loc_hero_reborn_cost" : "loc_hero_reborn_cost_not_enough", cost.count));
    Text("owned_label", GetItemNum(cost.id));
    if (isWaiting) return;
    Text("tips_label",
         isReady ? tr("loc_hero_reborn_tips", gHeroData.rebornInfo->remainTimes, Local::GetCommanderName(GetTarget()))
                 : tr("loc_hero_reborn_tips2"));
  }

  void DrawHero(int64_t heroId, const Row& card) {
    const Hero* hero = GetHeroDataByHeroId(heroId);
    if (!hero) return card.Show("", false);
    ShowHeroCardIcon(card, ToHeroIcon(*hero, heroId == pickedId_ ? "card_select" : "card"));
    card.Show("lock", hero->isLock);
    card.OnButton("card", [this, heroId, isLocked = hero->isLock] {
      // Tested before the lock, so a hero who was locked after he was picked can still be put
      // back.
      if (heroId == pickedId_) return Pick(0);
      isLocked ? Warn("loc_hero_reborn_unlock_first_tips") : Pick(heroId);
    });
  }

  /// "" when nothing stands in the way.
  std::string GetRefusal() const {
    const Hero* hero = GetHeroDataByHeroId(pickedId_);
    if (!hero || !IsListed(*hero)) return tr("loc_hero_reborn_choose_material");
    if (hero->isLock) return tr("loc_hero_reborn_unlock_first_tips");
    if (GetTarget() <= 0) return tr("loc_hero_reborn_choose_target");
    const Amount cost = GetHeroRebornCost();
    return HasEnough(cost) ? "" : tr("loc_hero_reborn_item_not_enough", Local::GetItemName(cost.id));
  }

  /// Asked again after the dialog, during which the hero may have been sent out.
  bool CheckReady() const {
    // Refuses without a message, since the rebirth button is hidden while a result waits.
    if (gHeroData.rebornResult) return false;
    const std::string refusal = GetRefusal();
    if (!refusal.empty()) WarnText(refusal);
    return refusal.empty();
  }

  void RebornHero() {
    if (!CheckReady()) return;
    // Tests everything a second time after the confirmation, because hero, target and items can
    // all have changed by then.
    const Action send = WhileOpen([this] {
      if (CheckReady()) Send();
    });
    ConfirmOncePerDay({.setting = "Hero_Reborn_Confirm", .content = tr("loc_hero_reborn_confirm"), .onOK = send});
  }

  /// The player has paid, so he sees what he has got also when he has left meanwhile.
  void Send() {
    // Just this part needs the page. When the rebirth has given a hero, the pick moves to him;
    // otherwise the old pick stays and is redrawn.
    const auto settle = WhileOpen(
        [this](const Protocol3408Reply& reply) { Pick(reply.result && reply.hero ? reply.hero->heroId : pickedId_); });
    RequestHeroReborn(pickedId_, [settle](const Protocol3408Reply& reply) {
      // The page is brought up to date first, so that it is right beneath the window that opens
      // next. Without a result the reply carries an award in place of a hero.
      settle(reply);
      if (!reply.result) return ShowAward(*reply.award);
      if (reply.hero) OpenWindow(HeroesShowParams{.modelId = reply.hero->modelId, .heroId = reply.hero->heroId});
    });
  }

  void SelectRebornResult(bool save) {
    if (!gHeroData.rebornResult) return;
    RequestAnswerReborn(save, WhileOpen([this, save](const Protocol3417Reply& reply) {
                          // Accepting moves the pick to the new hero if the reply has one.
                          // Declining keeps the old pick, and Pick redraws in both cases, so the
                          // buttons follow the answer.
                          Pick(save && reply.hero ? reply.hero->heroId : pickedId_);
                        }));
  }

  const DropDown& filter_;
  // Kept as an id and looked up at each use, since the hero can vanish while the page is open. 0
  // stands for no pick.
  int64_t pickedId_ = 0;
  List<int64_t> heroes_{*this, "slider", heroTabRows, &RebornPage::DrawHero};
};

}  // namespace

std::shared_ptr<HeroListTab> MakeHeroRebornPage(WindowBase& window, const DropDown& filter) {
  return std::make_shared<RebornPage>(window, filter);
}

}  // namespace game
