/*
 * Shows the warlord levels of one difficulty, fights or sweeps the selected one and counts down to
 * new attempts. ListLevels derives each level's state anew at every drawing, and `levels_` holds
 * the result that SelectedLevel and the details read. `selected_` is an index into that list, set
 * by ShowTab or by a tap on a row. A fight passes through the troop window to Challenge, whereas a
 * sweep is requested directly and redraws this window. The chosen tab is kept in gBattleData,
 * where OpenWarLordUI finds it the next time.
 */
#include "screens/battle/instances/window_913_war_lord_list.h"
#include <utility>
#include "core/window_201_confirm_dialog.h"
#include "host/anim_node.h"
#include "host/data_building.h"
#include "records/battle/config_battle_levels.h"
#include "records/battle/data_battle.h"
#include "records/events/data_activity_welfare.h"
#include "records/player/data_attribute_buff.h"
#include "records/player/data_function_unlock.h"
#include "screens/battle/instances/instance_openers.h"
#include "screens/battle/instances/level_rewards.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/icons/reward_icons.h"
#include "tables/ct_instance_warlord.h"
#include "ui/controls/countdown.h"
#include "ui/controls/tabs.h"
#include "ui/texture_pool.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t normalTab = 1, hardTab = 2;

struct Level {
  enum State {
    Locked,  // the headquarters are too low
    Cleared,
    Open,
    Waiting,  // for the level before it
  };
  int64_t passId;  // row of ct_instance_warlord
  size_t index;    // in its tab
  State state;
};

std::vector<Level> ListLevels(int64_t tab) {
  const int64_t headquarters = host::DataBuilding::GetPlayerHQLevel();
  std::vector<Level> levels;
  // The tabs count from 1 and the table's `type` from 0, so the normal tab reads type 0 and the
  // hard one type 1.
  for (const ct_instance_warlord* row : Table<ct_instance_warlord>().rows(&ct_instance_warlord::type, tab - 1)) {
    // Each level looks at the one pushed before it, so the order of the rows is the order of the
    // chain. The first level has none before it and always counts as next.
    const bool isNext = levels.empty() || levels.back().state == Level::Cleared;
    // The order of the tests matters. A cleared level stays Cleared even if the headquarters are
    // too low, and Locked hides Waiting. If only the first of four levels is cleared and the
    // headquarters suffice for three, the states are Cleared, Open, Waiting, Locked.
    const Level::State state = CheckWarLordIsPass(row->ID)             ? Level::Cleared
                               : headquarters < row->unlock_base_level ? Level::Locked
                               : isNext                                ? Level::Open
                                                                       : Level::Waiting;
    levels.push_back({row->ID, levels.size(), state});
  }
  return levels;
}

const ct_instance_warlord& RowOf(const Level& level) { return Table<ct_instance_warlord>().at(level.passId); }
std::string NameOf(const Level& level) {
  return tr("loc_hero_level", RowOf(level).level) + " " + tr("loc_instance_warlord");
}

std::vector<RewardEntry> ListRewards(const ct_instance_warlord& level) {
  std::vector<RewardEntry> rewards = ToRewardEntries(ReadLevelRewards(level.item_reward));
  // Sorted before the resources are added, because the sort looks up every id in ct_item. The
  // resources therefore follow the items in the order of their table entry.
  SortItemsByQuality(rewards);
  std::ranges::copy(ToRewardEntries(ReadLevelRewards(level.res_reward)), std::back_inserter(rewards));
  return rewards;
}

int64_t GetMostAttempts() { return GetInstanceMaxCount(INSTANCE_CONST_KEY::warlord_challenge_times); }
int64_t GetAttemptsLeft() { return GetMostAttempts() - GetWarLordAttemptsUsed(); }

/// Without attempts the level can still be fought, after a question.
void Challenge(const Level& level, int64_t tab) {
  // Holds copies of the id and the tab and nothing of the window, so it can run later from the
  // confirm dialog.
  const auto start = [passId = level.passId, tab] {
    // Remembered before the windows close, so that OpenWarLordUI comes back to the tab that was
    // fought in.
    gBattleData.warLordTab = tab;
    host::DataBuilding::recordArmyTrainCountBeforeBattle();
    RequestPveStartBattle({.pveType = BattlePveType::WarLord, .passId = passId});
    CloseWindow(WindowId::WarLordList);
    CloseWindow(WindowId::InstanceList);
  };
  if (level.state == Level::Locked) return;
  if (GetAttemptsLeft() > 0) return start();
  OpenWindow(ConfirmDialogParams{.content = tr("loc_challenge_confirm"), .onOK = start});
}

/// The warlord island: two chains of levels, with some attempts a day.
class WindowWarLordList final : public Window<WarLordListParams> {
 public:
  WindowWarLordList() : Window("popup_warlord_island_corps.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    Title("loc_instance_warlord");
    Text("reward_label", tr("loc_instance_warlord_reward"));
    Text("progress_label", tr("loc_instance_warlord_mission_list"));
    Text("pass_label", tr("loc_instance_passed"));
    Text("confirm_anim1/btn_label", tr("loc_button_challenge"));
    Text("confirm_anim2/btn_label", tr("loc_button_swap"));
    ClosesOn("guanbi");
    OnButton("xinxi", ShowsRules("loc_instance_warlord_intro"));
    OnButton("queren", [this] { RequestEnterMop(); });  // whatever its id, but for 1
    Row(*this).OnButton("queren", {.count = 2, .node = "confirm_anim"},
                        [this](const Button& button) { button.id == 1 ? RequestEnterBattle() : RequestEnterMop(); });
    RedrawOn({EVENT_TYPE::e_event_type_instance_update_review});
    OnAnimationEnd("Push", [] { PushEvent(host::EVENT_TYPE::e_event_trigger_event_enter_warlord_ui); });
  }

 private:
  void OnOpen() override {
    openedAt_ = timeutils::ServerTime();
    // `endTime` is a span and not a moment, so it is added to the server's time at opening.
    // Without data the reset counts as due at once.
    resetAt_ = openedAt_ + (gBattleData.warLordData ? gBattleData.warLordData->endTime : 0ms);
    // Any value but hardTab, including an unset one, opens the normal tab.
    ShowTab(params.WarLordType == hardTab ? hardTab : normalTab);
    // Read after ShowTab, which has just selected the tab.
    gBattleData.warLordTab = tabs_.Selected();
    Play("", "Push");
  }

  /// Begins at the level that is to be played, or else at the first.
  void ShowTab(int64_t tab) {
    // Computed from the table for the new tab, because `levels_` still holds the rows of the last
    // drawing.
    const std::vector<Level> levels = ListLevels(tab);
    const auto open = std::ranges::find(levels, Level::Open, &Level::state);
    selected_ = open == levels.end() ? 0 : open->index;
    scrollsToSelection_ = true;
    tabs_.Select(tab);
  }

  // Empty while the list has no rows or the index lies behind its end; the callers then do
  // nothing.
  std::optional<Level> SelectedLevel() const {
    return selected_ < levels_.Items().size() ? std::optional(levels_.Items()[selected_]) : std::nullopt;
  }

  void UpdateUI() override {
    tabs_.Draw({tr("loc_instance_warlord_normal"), tr("loc_instance_warlord_hard")});
    tabs_.At(hardTab).Show("", IsFuncOpen(FUNC_UNLOCK_TYPE::warlordHard));
    // Has to come before SelectedLevel, which reads the level from these items. The states are
    // fresh here, so a level cleared by a sweep shows as such.
    levels_.Show(ListLevels(tabs_.Selected()));
    // The exchange clears the flag, so one request scrolls once and later redraws leave the
    // player's scrolling alone.
    if (std::exchange(scrollsToSelection_, false)) levels_.ScrollTo(selected_);
    DrawAttempts();
    if (const auto level = SelectedLevel()) RefreshWarlordInfo(*level);
  }

  void DrawLevel(const Level& level, const Row& row) {
    const View line = row.At("res_anim");
    line.Play("", "Push");
    line.Skin("", level.index == selected_ ? "select" : "ordinary");
    line.Text("name_label", tr("loc_instance_warlord_stage", RowOf(level).level));
    line.Skin("state_anim", level.state == Level::Cleared ? "complete"
                            : level.state == Level::Open  ? "now"
                                                          : "unlocked");
    // The tag counts from 1: the row with index 0 gets tag 1.
    row.Node("res_btn").setTag(static_cast<int64_t>(level.index) + 1);
    row.OnButton("queren", [this, index = level.index] {
      // Stores the new index in any case but redraws only on a change, so a second tap on the same
      // row costs nothing.
      if (std::exchange(selected_, index) != index) Redraw();
    });
  }

  void RefreshWarlordInfo(const Level& level) {
    constexpr double rewardWidth = 52;
    const ct_instance_warlord& row = RowOf(level);
    Skin("", level.state == Level::Cleared ? "pass" : level.state == Level::Open ? "ordinary" : "unlocked");
    Text("name_label", NameOf(level));
    Picture("bg", row.preview_pic, CommanderBGTexPool);
    // `index - 1` is valid here, as the first level of a tab is never Waiting: ListLevels treats
    // it as next. The level named is the one right before this in the chain.
    Text("unlocked_label", level.state == Level::Waiting
                               ? tr("loc_pve_tips_cant_atk", NameOf(levels_.Items()[level.index - 1]))
                               : tr("loc_instance_warlord_mission_unlock", row.unlock_base_level));
    ShowRewardStrip(*this, "slider_prop", ListRewards(row), {.iconWidth = rewardWidth});
  }

  void DrawAttempts() {
    const int64_t left = GetAttemptsLeft();
    Skin("confirm_anim2", left > 0 ? "blue_xc1" : "grey_xc1");
    // With 3 attempts a day and 1 used, the text gets 2 and 3. Once none are left, the same label
    // turns into the countdown to `resetAt_`.
    if (left > 0) return Text("time_label", tr("loc_instance_reward_times", left, GetMostAttempts()));
    ShowTimeLeft(
        *this, At("time_label"),
        {.end = resetAt_, .prefix = tr("loc_instance_reward_reset_countdown"), .format = timeutils::FormatTimePeriod});
  }

  /// A server that has not given the attempts back yet is not asked again at once.
  void OnSecond() override {
    constexpr seconds shortestStay{3};
    // Both times must be over. If the server sends a span of 0, `resetAt_` equals `openedAt_` and
    // only the three seconds keep the window from reloading on the first tick.
    if (timeutils::GetTimeLeft(resetAt_) > 0s || timeutils::ServerTime() - openedAt_ < shortestStay) return;
    // Reloads through the opener, whose new window sets `openedAt_` and `resetAt_` again.
    if (GetAttemptsLeft() <= 0) CloseAfter(OpenWarLordUI);
  }

  void RequestEnterBattle() {
    const auto level = SelectedLevel();
    if (!level) return;
    // The level and the tab are bound by value now, so the fight is for the level selected at the
    // tap, whatever happens to the selection while troops are set.
    SetTroopsThen(EmBattleType::Camp, std::bind_front(Challenge, *level, tabs_.Selected()), Wounds::Ignored);
  }

  void RequestEnterMop() {
    const auto level = SelectedLevel();
    if (!level || !IsVipFuncOpen(ENUM_BUFFER_TYPE::BUFFER_TYPE_INSTANCE_QUICK, /*showTip=*/true)) return;
    if (GetAttemptsLeft() <= 0) return Warn("loc_swap_no_times_tips");
    // The reply scrolls back to the swept level, which stays selected, and the redraw recounts the
    // attempts and the states.
    RequestWarLordSweep(level->passId, WhileOpen([this] {
                          scrollsToSelection_ = true;
                          Redraw();
                        }));
  }

  Tabs tabs_{
      *this, {.node = "tag_anim", .button = "yeqian", .label = "tag_label"}, [this](int64_t tab) { ShowTab(tab); }};
  List<Level> levels_{*this,
                      "slider_player",
                      {.row = "popup_warlord_island_res_btn_corps.ani", .rowHeight = 36},
                      &WindowWarLordList::DrawLevel};
  size_t selected_ = 0;
  bool scrollsToSelection_ = false;  // at the next drawing; not after a tap on a row
  milliseconds openedAt_{}, resetAt_{};
};

}  // namespace
REGISTER_WINDOW(WarLordList, WindowWarLordList);

}  // namespace game
