/*
 * Shows one of two wheels on a WheelPage and lets the player switch between them. The current mode
 * is a setting of the player that GetMode reads afresh each time, and slots, prices, rates and
 * spin requests all follow from it. SwitchMode stores the other mode, raises hasSwitched_ and
 * redraws, and UpdateUI uses up that flag to play the change. A spin costs the item given in
 * param2; without enough of it, PrepareSpin leads to a source of the item instead.
 */
#include <utility>
#include "core/jump_func.h"
#include "core/settings.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "records/events/activity_setting.h"
#include "records/events/data_activity_games.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "screens/events/games/wheel_page.h"
#include "screens/events/ranks/window_1102_boss_rank.h"

namespace game {
namespace {

struct Remembered {
  bool skipsAnimation = false;
};
Remembered& remembered = NewRecord<Remembered>();

constexpr int64_t severalSpins = 10;
constexpr std::string_view modeSetting = "Festival_Turn_Table_Mode";

struct Mode {
  int64_t number;
  int64_t singlePriceConfig, severalPriceConfig;  // the latter with its discount
  const char *nameKey, *switchSkin;
  const char* animation;  // begins with this mode's wheel, and leads to the other's
};
constexpr Mode firstMode{1, 39, 40, "loc_label_holiday_turntable_model_1", "off", "luckywheel1"},
    secondMode{2, 41, 42, "loc_label_holiday_turntable_model_2", "no", "luckywheel2"};

// Any stored number other than 2 counts as the first mode, as does a missing setting, so a valid
// mode comes back in every case.
const Mode& GetMode() {
  return Settings::getInteger(PlayerKey(modeSetting), firstMode.number) == secondMode.number ? secondMode : firstMode;
}
const Mode& OtherThan(const Mode& mode) { return mode.number == firstMode.number ? secondMode : firstMode; }

// The sources are separated by "|", and only the first is followed: "12|30" jumps to 12. An
// unknown item or a first part that isn't a number does nothing.
void FollowFirstSource(int64_t itemId) {
  const ct_item* item = Table<ct_item>().row(itemId);
  const std::optional<int64_t> link = item ? ParseNumber(split(item->access, "|").front()) : std::nullopt;
  if (link) JumpToManager(*link);
}

/// Two wheels, between which the player switches. They are spun for an item of the festival, and bring a score.
class PageHolidayWheel final : public WheelPage {
 public:
  explicit PageHolidayWheel(const ActivityPageContext& page)
      : WheelPage(page, remembered.skipsAnimation, "loc_label_holiday_turntable_help") {
    OnButton("moshi", WhenAtRest([this] { SwitchMode(); }));
    OnButton("paihang", WhenAtRest([this] { OpenActivityRank(activityId); }));
    RedrawOn({EVENT_TYPE::e_event_type_items_updated});  // a shop sells what a spin costs
  }

 private:
  const HolidayTurntableDetail& Wheels() const { return *GetActivity().holidayTurntable; }
  int64_t CostItem() const { return ToNumber(GetCfg().param2); }
  Amount GetPrice(bool isSingle) const {
    return {CostItem(), GetActivitySetting(isSingle ? GetMode().singlePriceConfig : GetMode().severalPriceConfig)};
  }

  void UpdateUI() override {
    const Mode& mode = GetMode();
    // Reads and clears the flag in one step, so the change plays once and later redraws hold the
    // wheel still. After a switch from mode 1 to mode 2, the current mode is already 2, so the
    // other mode's "luckywheel1" is played: it starts at the old wheel and ends at the new one.
    std::exchange(hasSwitched_, false) ? Play("", OtherThan(mode).animation) : Hold("", mode.animation, 0);
    Text("mode_name_label", tr(mode.nameKey));
    Skin("mode_anim", mode.switchSkin);
    WheelPage::UpdateUI();
    Text("number_label", tr("loc_label_holiday_turntable_item", GetItemNum(CostItem())));
    Text("box_anim/name_label", tr("loc_label_holiday_turntable_turn_reward", Wheels().score));
    Text("rebate_label", fmt::format("-{}%", GetActivitySetting(mode.severalPriceConfig, 1)));
  }

  void SwitchMode() {
    // Must be stored before the redraw, which reads the mode back from the setting.
    Settings::setInteger(PlayerKey(modeSetting), OtherThan(GetMode()).number);
    hasSwitched_ = true;
    Redraw();
  }

  std::vector<WheelSlot> GetSlots() const override {
    const int64_t mode = GetMode().number;
    // Each mode keeps its own chosen rewards, so switching doesn't mix or lose them.
    return ToWheelSlots(GetHolidayTurnTableCfg(activityId, mode), Wheels().details.get(mode).optionalSelect,
                        [&](int64_t slotId) { return GetHolidayTurnTableIndexData(activityId, slotId, mode); });
  }
  bool AreAllChosen() const override { return IsHolidayTurntableStart(activityId, GetMode().number); }
  std::vector<std::string> GetRates() const override {
    return GetHolidayTurntableRewardRule(activityId, GetMode().number);
  }
  CommonTaskRewardParams GetGoals() const override {
    return {.actId = activityId,
            .listGoals = GetHolidayTurntableRewardCfg,
            .titleKey = "loc_label_holiday_turntable_turn_reward_title",
            .taskDescKey = "loc_label_holiday_turntable_task"};
  }

  SpinButton GetSpinButton(bool isSingle) const override {
    return {GetSpinLabel(isSingle ? 1 : severalSpins, GetPrice(isSingle))};
  }

  std::optional<WheelSpin> PrepareSpin(bool isSingle) const override {
    const Amount price = GetPrice(isSingle);
    // The request carries the mode, because type tells only a single spin (0) from several (1).
    if (HasEnough(price))
      return WheelSpin{{.activityId = activityId, .type = isSingle ? 0 : 1, .turntableType = GetMode().number}, price};
    FollowFirstSource(price.id);
    return std::nullopt;
  }

  std::function<void(int64_t)> StoringChoice(int64_t slotId) const override {
    // The mode is fixed when the callback is made, so the choice is stored for the wheel it was
    // made on, even if the mode has changed since.
    return [id = activityId, mode = GetMode().number, slotId](int64_t selected) {
      if (auto* wheels = EditActivity(id, &Activity::holidayTurntable))
        wheels->details[mode].optionalSelect[slotId] = selected;
    };
  }

  bool hasSwitched_ = false;  // the next drawing shows how one wheel gives way to the other
};

[[maybe_unused]] const bool isRegistered =
    RegisterActivityPage<PageHolidayWheel>({.hub = WindowId::ActivityMain2, .key = "holiday_table"});

}  // namespace
}  // namespace game
