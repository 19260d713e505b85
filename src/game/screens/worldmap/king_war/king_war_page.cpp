/*
 * Shows an alliance war over map buildings in three tabs: the fronts, the score tasks and the
 * gifts that a leader hands out. OnFetched copies the event's details into the page, and UpdateUI
 * draws the tabs and the chosen list from those copies. OnUpdate redraws the countdown and pushes
 * an update event when a state or an occupation should be over. The page does not decide such
 * changes itself: it waits for the fetched state. The chosen tab and the last early fetch are kept
 * outside the page, so they survive it.
 */
#include <cmath>
#include <utility>
#include "core/enums.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "records/alliance/data_corps.h"
#include "records/events/activity_lists.h"
#include "records/events/data_activity_festival.h"
#include "records/tasks/task.h"
#include "records/worldmap/data_slg_server.h"
#include "screens/events/ranks/window_1102_boss_rank.h"
#include "screens/worldmap/king_war/window_1123_king_gift_allocation.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/events/activity_page.h"
#include "shared/icons/reward_icons.h"
#include "tables/ct_slg_map_building.h"
#include "ui/controls/tabs.h"

namespace game {
namespace {

// These values belong to no page, so a page made anew opens on the same tab and does not repeat an
// early fetch for the same end.
struct Remembered {
  int64_t tab = 1;
  milliseconds fetchedFor{};  // the end of the state of the war whose countdown has run out
};
Remembered& remembered = NewRecord<Remembered>();

using ScoreTask = ActivityEntry<ct_activity_kingwar_score>;

constexpr int64_t frontsTab = 1, tasksTab = 2, giftsTab = 3;
constexpr std::string_view matching = "match", fighting = "fight", settling = "settle", idle = "idle";
constexpr const char* emptyLabel = "slider_anim/empty_label";

// Idle and any unknown state fall through to the general countdown text.
const char* GetCountdownKey(std::string_view state) {
  if (state == matching) return "loc_activity_slg_king_war_match_countdown";
  if (state == fighting) return "loc_activity_slg_king_war_battle_countdown";
  return state == settling ? "loc_activity_slg_king_war_share_countdown" : "loc_7days_countdown";
}

bool LeadsAlliance() { return gCorpsData.selfTitle == CORPS_JOB_TYPE::leader; }

// How far a front is taken

void DrawOccupation(const View& line, std::string_view text, double share) {
  constexpr Size bar{250, 13};
  line.Text("exp_label", text);
  line.Width("exp_progress", std::floor(share * bar.width));
  line.Height("exp_progress", bar.height);
}

/// Once its time is over it answers false and leaves the row as it is: only the server says that a front is taken.
bool DrawRunningOccupation(const View& line, milliseconds start, seconds duration) {
  // A start that lies ahead of the server time counts as 0 seconds held, so the bar cannot get a
  // negative width.
  const seconds held = std::max(std::chrono::floor<seconds>(timeutils::ServerTime() - start), 0s);
  // This also covers a duration of 0, which would otherwise be divided by below. With 90 of 600
  // seconds held the share is 0.15, and the bar is 37 wide.
  if (held >= duration) return false;
  DrawOccupation(line, tr("loc_activity_slg_king_war_sheet1_tips_4", timeutils::FormatDaysAndTime(held)),
                 std::chrono::duration<double>(held) / duration);
  return true;
}

// The same function does the first drawing and the ticks, and it draws just while an occupation is
// running. When the time is up but the server has not confirmed the capture, the bar is full and
// has no text; once confirmed, the full bar gets the text for a taken front.
void ShowOccupation(Screen& screen, const View& line, const FrontScrambleFront& front, seconds duration) {
  const bool isRunning = front.occupier && !front.occupier->occupied;
  const auto advance = [isRunning, start = front.occupier->timing->startTime, duration](const View& node) {
    return isRunning && DrawRunningOccupation(node, start, duration);
  };
  if (!front.occupier)
    DrawOccupation(line, tr("loc_activity_slg_king_war_sheet1_tips_3"), 0);
  else if (!advance(line))
    DrawOccupation(line, isRunning ? "" : tr("loc_activity_slg_king_war_sheet1_tips_5"), 1);
  screen.EverySecond(line, advance);  // in any case, to replace that of the front which the row has shown before
}

/// The king war: who holds the fronts, the rewards for the player's score, and the gifts that his alliance has won.
class PageSLGKing final : public ActivityPage {
 public:
  explicit PageSLGKing(const ActivityPageContext& page) : ActivityPage(page) {
    for (const char* label : {"fortrees_time_label", emptyLabel}) Text(label, "");
    Text("fortrees_name_label", tr(GetCfg().title));
    Text("fortrees_lv_label", tr("loc_activity_slg_king_war_1_intro"));
    Text("fortrees_ranking_anim/name_label", tr("loc_hige_scores"));
    OnButton("fortrees", ShowsRules("loc_activity_slg_king_war_1_help"));
    OnButton("paihangbang", [this] { OpenActivityRank(activityId); });
  }

 private:
  /// An event that has ended has no details any more. The page then keeps those that it has.
  void OnFetched() override {
    const Activity* event = FindOpenActivity(activityId);
    if (!event) return;
    // The war must be stored before the gifts are listed, since they are derived from it. All
    // three are copies, so the page can go on drawing them after the event has left the record.
    war_ = *event->frontScramble;
    tasks_ = GetKingWarTaskList(activityId);
    gifts_ = GetAllGiftByBuild(war_);
  }

  // The countdown to the next state

  milliseconds StateEnd() const { return timeutils::GetExactEnd(*war_.stateTiming); }
  /// The countdown ends a little early, and then lets the hub fetch the event: once for each state, and again when that
  /// is over.
  seconds StateTimeLeft() const { return timeutils::GetTimeLeft(StateEnd()) - 2s; }

  void OnUpdate(double /*elapsed*/) override {
    if (!war_.stateTiming || !GetActivityIsOpen(activityId)) return;
    // This stands before the countdown's return, because fronts are taken while the state is still
    // running.
    if (isFrontTaken_.ComesDue(LastOccupationEnd())) PushEvent(EVENT_TYPE::e_event_activity_reward_update);
    if (StateTimeLeft() > 0s) return DrawCountdown();
    // The exchange stores the end and tells whether it is a new one. The first update in the last
    // two seconds pushes the event; the following ones find the same end and stay quiet until the
    // reminder comes due, one second after the end. A fetched state with a later end makes the
    // time left positive again, and the countdown goes on.
    const bool isEarlyFetchDue = std::exchange(remembered.fetchedFor, StateEnd()) != StateEnd();
    if (isEarlyFetchDue || stateChange_.ComesDue(StateEnd() + 1s))
      PushEvent(EVENT_TYPE::e_event_activity_reward_update);
  }

  /// The latest end of the occupations that should be over by now, or 0. Nothing else tells that a front is taken.
  milliseconds LastOccupationEnd() const {
    constexpr seconds slack = 2s;  // the server has ended it first
    milliseconds last{0};
    if (war_.state != fighting) return last;
    for (const FrontScrambleFront& front : war_.front) {
      const ct_slg_map_building* building = GetSLGBuildingCfgById(front.cfgId);
      if (!building || !front.occupier || front.occupier->occupied) continue;
      const milliseconds end = front.occupier->timing->startTime + seconds(building->time) + slack;
      if (end <= timeutils::ServerTime()) last = std::max(last, end);
    }
    return last;
  }

  void DrawCountdown() {
    // No time is shown once the countdown has run out, although the state may not have changed
    // yet. In the matching state the empty list then has no text either, in the others it says
    // that there is nothing.
    if (StateTimeLeft() <= 0s) {
      Text("fortrees_time_label", "");
      Text(emptyLabel, war_.state == matching ? "" : tr("loc_expedition_record_null"));
      return;
    }
    const std::string time = timeutils::FormatDaysAndTime(StateTimeLeft());
    const char* waitKey = war_.state == fighting ? "loc_slg_march_tips_3" : "loc_corps_table_member_tips_4";
    Text("fortrees_time_label", tr(GetCountdownKey(war_.state), time));
    // The label is written on every tab and in every state. Whether it can be seen is left to the
    // skin that ShowList picks for an empty list.
    Text(emptyLabel, tr(waitKey) + "{N}" + time);
  }

  // The tabs

  void UpdateUI() override {
    // An event that is no longer open keeps the texts of its last countdown, just as its details
    // are kept.
    if (GetActivityIsOpen(activityId)) DrawCountdown();
    const bool hasGiftsLeft = std::ranges::any_of(gifts_, [](const KingWarGift& gift) { return gift.haveCount > 0; });
    DrawTabButton(frontsTab, "loc_activity_slg_king_war_sheet1", false);
    DrawTabButton(tasksTab, "loc_activity_slg_king_war_sheet2", HasClaimable(tasks_));
    // The dot is for the leader alone, as HandOut turns others away, but all members can see the
    // gifts.
    DrawTabButton(giftsTab, "loc_activity_slg_king_war_sheet3", hasGiftsLeft && LeadsAlliance());

    // Before the fighting the fronts are held back, and an empty list goes in their place, so that
    // the tab shows the waiting text with the countdown.
    const bool hasBegun = war_.state != idle && war_.state != matching;
    switch (remembered.tab) {
      case tasksTab: return ShowList(taskList_, "reward", tasks_);
      case giftsTab: return ShowList(giftList_, "gift", gifts_);
      default: return ShowList(frontList_, "battle", hasBegun ? war_.front : std::vector<FrontScrambleFront>());
    }
  }

  void DrawTabButton(int64_t tab, const char* nameKey, bool hasDot) {
    const Row button(At("tag_anim", tab).At("tag_anim"), *this);
    DrawTab(button, tab == remembered.tab);
    button.Text("tag_label", tr(nameKey));
    button.Show("reddot", hasDot);
    button.OnButton("yeqian", [this, tab] {
      // The exchange switches the tab and compares in one step, so a tap on the current tab costs
      // no redraw.
      if (std::exchange(remembered.tab, tab) != tab) Redraw();
    });
  }

  // The list is shown even when it has no items, so that rows of an earlier drawing do not stay in
  // it behind the empty skin.
  template <class Item> void ShowList(List<Item>& list, const char* skin, const std::vector<Item>& items) {
    Skin("slider_anim", items.empty() ? "empty" : skin);
    list.Show(items);
  }

  void DrawFront(const FrontScrambleFront& front, const Row& row) {
    const Row line = row.At("battle_anim");
    const ct_slg_map_building* building = GetSLGBuildingCfgById(front.cfgId);
    const AllianceSummary& holder = *front.occupier->alliance;
    line.Play("building_ui", "ui_build_ui1");
    line.Text("battle_name_label", building ? tr(building->name) : "");
    line.Text("coordinate_label", tr("loc_slg_map_coordinate", front.pos->x, front.pos->y));
    line.Text("battle_desc_label", tr("loc_activity_slg_king_war_sheet1_tips_2") +
                                       (front.occupier ? GetNameAddServerID(holder.zoneId, holder.name)
                                                       : tr("loc_activity_slg_king_war_sheet1_tips_3")));
    // An unknown building counts as 0 seconds, so a running occupation of it is drawn at once as a
    // full bar without text.
    ShowOccupation(*this, line, front, seconds(building ? building->time : 0));
    line.Text("battle_btn_anim/btn_label", tr("loc_slg_coordinate_desc_3"));
    // The tile is copied, because the next fetch replaces the war and its fronts while the row may
    // still be on screen.
    row.OnButton("zhandou", [this, tile = *front.pos] {
      MoveSLGCameraToTile({.tile = tile});
      CloseHub();
    });
  }

  void DrawTask(const ScoreTask& task, const Row& row) {
    const Row line = row.At("reward_anim");
    const int64_t target = ToNumber(task.cfg->para2);
    const bool isClaimable = task.state == ClaimState::Claimable;
    line.Text("reward_name_label", GetTaskDescById(*task.cfg));
    // The colour changes when the score reaches the target: 300 of 500 is written with F54E2D, 500
    // of 500 with 6CFF38. Doubled braces come out of the format as single ones and form the colour
    // marks. The button does not follow this comparison but the task's own state.
    line.Text("number_label", fmt::format("{{C=#{}}}{}{{C=#78513A}}/{}", target <= war_.score ? "6CFF38" : "F54E2D",
                                          war_.score, target));
    ShowRewardIcons(line.At("prop_anim"), ParseRewardList(task.cfg->task_reward),
                    {.place = "item", .count = 5, .look = {.icon = ""}});
    line.Skin("reward_btn_anim", isClaimable ? "green0" : "grey0");
    line.Text("reward_btn_anim/btn_label", tr(task.state == ClaimState::Claimed ? "loc_growth_fund_state_already_get"
                                                                                : "loc_growth_fund_dimond_back"));
    // The button can be tapped in each state, and the handler drops the tap unless the task was
    // claimable when the row was drawn. The request is also filled at drawing, so it does not
    // depend on the task list later.
    row.OnButton("queren", [isClaimable, claim = Protocol2102{.actId = activityId, .id = task.cfg->id}] {
      if (isClaimable) RequestGetReward(claim);
    });
  }

  void DrawGift(const KingWarGift& gift, const Row& row) {
    const Row cell = row.At("gift_anim");
    const RewardEntry pack{.rewardId = gift.rewardId, .rewardCount = std::nullopt, .skin = "reward"};
    // Drawing the icon also yields the text for the name label, so the two come from the same
    // reward.
    cell.Text("name_label", ShowRewardIcon(cell, pack, {.icon = "prop_anim1/item1"}));
    cell.Text("number_label", tr("loc_activity_slg_king_war_sheet3_tips_1", gift.haveCount, gift.cap));
    cell.Skin("allocation_btn_anim", gift.haveCount > 0 ? "green0" : "grey0");
    cell.Text("allocation_btn_anim/btn_label", tr("loc_activity_slg_king_war_sheet3_tips_2"));
    // The button is not blocked for members or for an empty stock. HandOut explains the refusal
    // instead, with a warning for each reason.
    row.OnButton("fenpei", [this, itemId = gift.rewardId, left = gift.haveCount] { HandOut(itemId, left); });
  }

  void HandOut(int64_t itemId, int64_t left) {
    // The checks go from the war to the gift to the player, and the first that fails gives the one
    // warning shown. The state and the leadership are read at the tap, while the count is the one
    // from the drawing of the row.
    if (war_.state != settling) return Warn("loc_activity_slg_king_war_gift_share_tips");
    if (left <= 0) return Warn("loc_activity_slg_king_war_1_tips_3");
    if (!LeadsAlliance()) return Warn("loc_activity_slg_king_war_1_tips_2");
    const auto choose = [this, itemId, left](const Protocol6060Reply& members) {
      OpenWindow(
          KingGiftAllocationParams{.actId = activityId, .pkgId = itemId, .candidates = members.item, .count = left});
    };
    // The callback uses the page, and the reply may come after it has closed, so it is wrapped to
    // run just while the page is open.
    RequestKingGiftCandidates({.actId = activityId, .pkgId = itemId}, WhileOpen(choose));
  }

  FrontScrambleDetail war_;
  // Each reminder follows a moment of its own, so a front that is taken does not use up the fetch
  // for the change of state.
  timeutils::Reminder stateChange_;
  timeutils::Reminder isFrontTaken_;
  std::vector<ScoreTask> tasks_;
  std::vector<KingWarGift> gifts_;
  List<FrontScrambleFront> frontList_{*this,
                                      "slider_anim/slider_battle",
                                      {.row = "event_building_fortrees_activity_battle_btn.ani", .rowHeight = 80},
                                      &PageSLGKing::DrawFront};
  List<ScoreTask> taskList_{*this,
                            "slider_anim/slider_reward",
                            {.row = "event_building_fortrees_activity_reward_btn.ani", .rowHeight = 66},
                            &PageSLGKing::DrawTask};
  List<KingWarGift> giftList_{
      *this,
      "slider_anim/slider_gift",
      {.row = "event_building_fortrees_activity_gift_btn.ani", .rowHeight = 112, .isSideways = true},
      &PageSLGKing::DrawGift};
};

// The registration runs when the program initialises its static objects, so the hub can find the
// page by its key without naming the class. The variable itself is not read.
[[maybe_unused]] const bool isRegistered = RegisterActivityPage<PageSLGKing>(
    {.hub = WindowId::ActivityMain, .key = "event_fortrees", .layout = "event_building_fortrees_activity_ui.ani"});

}  // namespace
}  // namespace game
