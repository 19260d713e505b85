/*
 * Shows how a battle ended and pays out its gains once. OnOpen takes the gains out of the record
 * of the mode that was fought, gives them to the player and picks the lower panel to begin with.
 * UpdateUI draws from spoils_ and the params alone, so it can run again without paying again. Code
 * added here must read the gains from spoils_, since the record no longer has them once the window
 * is open.
 */
#include "screens/battle/results/window_911_battle_result.h"
#include <utility>
#include "host/data_library.h"
#include "records/battle/data_battle_finish.h"
#include "records/modes/data_expedition.h"
#include "records/modes/data_ore.h"
#include "records/player/data_award.h"
#include "records/player/data_resource.h"
#include "shared/battles/lost_army.h"
#include "shared/battles/result_window.h"
#include "shared/battles/stronger.h"
#include "shared/icons/battle_icons.h"
#include "ui/buttons.h"

namespace game {
namespace {

/// The reply to a finish, whichever feature has kept it.
struct Spoils {
  BattleLosses losses;
  Award award = {};                    // given as a whole …
  std::vector<Amount> resources = {};  // … and, against a player, one by one
  int64_t reportId = 0;
};

// Types that FromServerType does not know are dropped, so the list can be shorter than the
// award's. The order is kept.
std::vector<Amount> ListResources(const Award& award) {
  std::vector<Amount> resources;
  for (const AwardResource& given : award.resources) {
    if (const auto resource = FromServerType(given.type)) resources.push_back({*resource, given.count});
  }
  return resources;
}

/// The gains leave the record, so that no second opening gives them again.
Spoils TakeSpoils(const BattleKind& kind) {
  if (kind.IsExpedition()) {
    // A reference, so that the exchange empties the record itself and not a copy. The losses are
    // only read and stay there.
    ExpeditionFinishResult& result = gExpeditionData.battleResultData;
    return {.losses = LossesOf(result), .award = *std::exchange(result.award, {})};
  }
  if (kind == BattleKind{BattleMode::PVP, BattlePvpType::Ore}) {
    MineFinishResult& result = gOreData.battleResultData;
    const Award award = *std::exchange(result.award, {});
    // The award is flattened into resources, the form in which OnOpen pays for battles against a
    // player. The spoils' own award stays empty, so nothing is paid twice.
    return {.losses = LossesOf(result), .resources = ListResources(award), .reportId = result.reportId};
  }
  BattleResult& result = gBattleData.battleResultData;
  Spoils spoils{.losses = result, .reportId = result.reportId};
  if (kind.battleMode == BattleMode::PVE) {
    spoils.award = std::exchange(result.winAward, {});
    return spoils;
  }
  // The loop keeps the exchanged vector alive while it runs, although the record's own is already
  // empty.
  for (const FinishProp& prop : std::exchange(result.propVector, {})) {
    // Munition is measured by count and the other types by value: with a count of 3 and a value of
    // 50, Munition gives 3 and Medal gives 50.
    spoils.resources.push_back({prop.type, prop.type == ResourceType::Munition ? prop.count : prop.value});
  }
  return spoils;
}

/// The end of most battles: stars, gains, and the losses or ways to become stronger.
class WindowBattleResult final : public ResultWindow<Window<BattleResultParams>> {
 public:
  WindowBattleResult() : ResultWindow("ui_battle_settle_accounts.ani") {
    Text("award_desc_label", tr("loc_pve_hud_rewards_tips"));
    Text("btn_anim/btn_label", tr("loc_back"));
    Text("btn_anim2/btn_label", tr("loc_expedition_next"));
    Text("btn_anim3/btn_label", tr("loc_massage"));
    parts.push_back(StrongJump(*this, "stronger_slider"));
    OnButton("fanhui", [this] { Leave(/*fightsOn=*/false); });
    OnButtonShownBy(*this, "btn_anim2", "jixu", [this] { Leave(/*fightsOn=*/true); });
    // The report id is read at the click, because spoils_ is filled in OnOpen, after this handler
    // has been set up.
    OnButtonShownBy(*this, "btn_anim3", "liuyan",
                    [this] { message_.Write(*this, params.kind.battleType, spoils_.reportId); });
    OnButton("qiehuan", [this] {
      changeStronger_ = !changeStronger_;
      Redraw();
    });
  }

 private:
  bool IsWin() const { return params.starNum > 0; }
  bool IsPvp() const { return params.kind.battleMode == BattleMode::PVP; }

  void OnOpen() override {
    spoils_ = TakeSpoils(params.kind);
    message_ = {};
    // A defeat opens on the ways to become stronger, a win on the losses. The qiehuan button swaps
    // them afterwards.
    changeStronger_ = !IsWin();
    if (params.kind.IsExpedition()) ChooseNextExpeditionLevel();
    IsPvp() ? host::DataCountRecord::recordPvpBattle(0) : host::DataCountRecord::recordPveBattle(0);
    PlayOutcome(*this, params.starNum);

    // TakeSpoils fills either the resources or the award, never both, so these two steps can run
    // one after the other for any kind of battle.
    for (const Amount& resource : spoils_.resources) AddPlayerResource(resource.id, resource.count);
    HandleRewardData(spoils_.award);
    // Sent after the resources have been added, so that listeners find the new amounts.
    if (IsPvp()) PushEvent(host::EVENT_TYPE::e_event_player_data_modify);
  }

  void UpdateUI() override {
    Skin("", ChooseSkin());
    ShowDestruction(*this, params.buildDestroyRate);
    IsPvp() ? ShowPvpReward() : ShowPveReward();
    ShowItemReward(*this, spoils_.award.items);

    ShowDeadArmyList(*this, spoils_.losses);
    Show("slider_army", !changeStronger_);
    Show("stronger_slider", changeStronger_);
    // The title and the hidden description below belong to the other panel alone. They are set
    // after ShowDeadArmyList has drawn the losses, so that they are what remains.
    if (!changeStronger_) return;
    Text("loss_label", tr("loc_stronger_title"));
    Show("loss_desc_label", false);
  }

  // An expedition gets expedition2 only after a win with levels still ahead; a defeat or the last
  // level gives expedition1. Against players, the message variants need ReportMessage::IsAllowed,
  // and apart from Ore only Match has one.
  const char* ChooseSkin() const {
    if (params.kind.IsExpedition())
      return IsWin() && !GetExpeditionProgress().IsAtEnd() ? "expedition2" : "expedition1";
    if (!IsPvp()) return "common";
    if (params.kind.battleType == BattlePvpType::Ore)
      return ReportMessage::IsAllowed() ? "munition_message" : "munition";
    return params.kind.battleType == BattlePvpType::Match && ReportMessage::IsAllowed() ? "common_message" : "common";
  }

  // Splits the resources by where they are drawn: base resources go to the list, Medal or Munition
  // to the cup label. Gold 500 and Medal 12 give one entry and a 12 beside the cup. Other types
  // are paid in OnOpen but not drawn here, and without Medal or Munition the label reads 0.
  void ShowPvpReward() {
    std::vector<Amount> loot;
    int64_t cups = 0;
    for (const Amount& resource : spoils_.resources) {
      if (IsBaseResource(resource.id)) loot.push_back(resource);
      if (resource.id == ResourceType::Medal || resource.id == ResourceType::Munition) cups = resource.count;
    }
    Text("award_label", tr(IsWin() ? "loc_battle_pvp_win" : "loc_battle_pvp_lose"));
    Show("award_desc_label", false);
    Show("cup", !params.kind.IsExpedition());
    Text("cup/cup_label", cups);
    ShowResources(loot);
  }

  void ShowPveReward() {
    constexpr uint32_t gold = 0xFFC832FF, red = 0xEE4D4DFF;
    Text("award_label", tr("loc_battle_pve_win"));
    // Hidden only for a win with everything destroyed. A win at 0.8 shows the line in gold, and a
    // defeat shows it in red whatever the rate.
    Show("award_desc_label", !IsWin() || params.buildDestroyRate != 1);
    Color("award_desc_label", IsWin() ? gold : red);
    Show("cup", false);
    ShowResources(ListResources(spoils_.award));
  }

  void ShowResources(const std::vector<Amount>& resources) {
    constexpr int64_t places = 4;
    Show("res_anim", !resources.empty());
    // The skin is named after the number of entries, so three resources select res3.
    Skin("res_anim", fmt::format("res{}", resources.size()));
    for (int64_t place = 1; place <= places; ++place) {
      const View entry = At("res_anim/res", place);
      // All four places are hidden before the used ones are drawn, so a redraw leaves no old entry
      // behind. Places count from 1 and the vector from 0.
      entry.Show("", false);
      if (place <= std::ssize(resources)) DrawBattleResource(entry, "num_label", resources[place - 1]);
    }
  }

  void Leave(bool fightsOn) {
    // Written before QuitBattle, so that the choice is already in place when the battle is left.
    // The way back stores false, which clears an earlier true.
    gExpeditionData.isOpenNextArraying = fightsOn;
    QuitBattle(params.kind);
  }

  Spoils spoils_;
  ReportMessage message_;
  bool changeStronger_ = false;  // the lower panel has the ways to become stronger in place of the losses
};

}  // namespace
REGISTER_WINDOW(BattleResult, WindowBattleResult);

}  // namespace game
