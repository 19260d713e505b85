/*
 * Fills in the hooks of WheelPage for a wheel paid in diamonds: its slots, rates, goals, button
 * faces and the check before a spin. The counts of free and remaining spins come from the
 * activity's turntable record. GetSpinButton and PrepareSpin both ask IsFree first and then
 * HasSpinsLeft, and they must keep agreeing, or a button would promise something other than what
 * the spin charges.
 */
#include "core/text/localization.h"
#include "records/events/activity_setting.h"
#include "records/events/data_activity_games.h"
#include "records/player/data_resource.h"
#include "screens/events/games/next_goal.h"
#include "screens/events/games/wheel_page.h"

namespace game {
namespace {

// Lives outside the page, which hands the field to WheelPage, so the choice doesn't end with one
// page object.
struct Remembered {
  bool skipsAnimation = false;
};
Remembered& remembered = NewRecord<Remembered>();

constexpr int64_t severalSpins = 5;
constexpr int64_t singlePriceConfig = 26, severalPriceConfig = 27;  // the latter with its discount

int64_t CountSpins(bool isSingle) { return isSingle ? 1 : severalSpins; }

Amount GetPrice(bool isSingle) {
  return {ResourceType::Diamond, GetActivitySetting(isSingle ? singlePriceConfig : severalPriceConfig)};
}

/// A wheel that is spun for diamonds, a limited number of times. Some single spins are free.
class PageDiamondWheel final : public WheelPage {
 public:
  explicit PageDiamondWheel(const ActivityPageContext& page)
      : WheelPage(page, remembered.skipsAnimation, "loc_label_turntable_intro") {
    // The discount is only displayed: a value of 10 reads "-10%". GetPrice doesn't subtract it
    // from the price.
    Text("rebate_label", fmt::format("-{}%", GetActivitySetting(severalPriceConfig, 1)));
  }

 private:
  const TurntableDetail& Wheel() const { return *GetActivity().turntable; }
  bool IsFree(bool isSingle) const { return isSingle && Wheel().freeTimes > 0; }
  // A several-spin needs its full number: with 4 left, a single spin passes but 4 >= 5 fails.
  bool HasSpinsLeft(bool isSingle) const { return Wheel().remainTimes >= CountSpins(isSingle); }

  void UpdateUI() override {
    WheelPage::UpdateUI();
    Text("number_label", tr("loc_seasons_match_times", Wheel().remainTimes));
    Text("box_anim/name_label",
         tr("loc_label_turntable_turn_reward", Wheel().totalTimes, GetNextGoal(GetTurntableRewardCfg(activityId))));
  }

  std::vector<WheelSlot> GetSlots() const override {
    return ToWheelSlots(GetTurnTableCfg(activityId), Wheel().optionalSelect,
                        [this](int64_t slotId) { return GetTurnTableIndexData(activityId, slotId); });
  }
  bool AreAllChosen() const override { return IsTurntableStart(activityId); }
  std::vector<std::string> GetRates() const override { return GetTurntableRewardRule(activityId); }
  CommonTaskRewardParams GetGoals() const override { return {activityId, GetTurntableRewardCfg}; }

  SpinButton GetSpinButton(bool isSingle) const override {
    if (IsFree(isSingle)) return {tr("loc_free"), "green"};
    return {GetSpinLabel(CountSpins(isSingle), GetPrice(isSingle)), HasSpinsLeft(isSingle) ? "yellow" : "grey"};
  }

  std::optional<WheelSpin> PrepareSpin(bool isSingle) const override {
    const Protocol2114 request{.activityId = activityId, .type = isSingle ? 0 : 1};
    // Tested before the limit and the diamonds, so neither can refuse a free spin, and its price
    // is left empty.
    if (IsFree(isSingle)) return WheelSpin{request, {}};
    // Spins are checked before diamonds, so a player with none left isn't sent to the window about
    // missing diamonds.
    if (!HasSpinsLeft(isSingle))
      Inform("loc_label_turntable_no_times");
    else if (!HasEnough(GetPrice(isSingle)))
      OpenWindow(WindowId::DiamondNotEnough);
    else
      return WheelSpin{request, GetPrice(isSingle)};
    return std::nullopt;
  }

  std::function<void(int64_t)> StoringChoice(int64_t slotId) const override {
    // Captures the ids and not the page, so storing the choice doesn't need the page to be still
    // open.
    return [id = activityId, slotId](int64_t selected) {
      if (auto* wheel = EditActivity(id, &Activity::turntable)) wheel->optionalSelect[slotId] = selected;
      SetActivityShowRed(id);
    };
  }
};

[[maybe_unused]] const bool isRegistered = RegisterActivityPage<PageDiamondWheel>(
    {.hub = WindowId::ActivityMain, .key = "rotary_table", .layout = "rotary_table_activity_ui.ani"});

}  // namespace
}  // namespace game
