/*
 * Draws the two tabs of the north battlefield's boss: tasks whose rewards are claimed once two
 * levels are reached, and a ranking of players by level with its sum. Both are built anew from the
 * event's stored record at each draw. Fetch requests that record and redraws, and claims go out as
 * requests whose outcome shows with the next drawing of the record.
 */
#include "core/among.h"
#include "core/text/localization.h"
#include "records/events/activity_lists.h"
#include "records/events/data_activity_festival.h"
#include "screens/events/popups/windows_activity.h"
#include "shared/icons/reward_icons.h"
#include "ui/controls/tabs.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t rewardTab = 1;

// Carries the boss levels beside the task's config and claim state, so that DrawLevelTask needs
// nothing but its row's item.
struct LevelTask : ActivityEntry<ct_slg_upgrade_monster_task> {
  int64_t level = 0;
  int64_t totalLevel = 0;
};

std::vector<LevelTask> ListLevelTasks(int64_t activityId) {
  const MapBoss2Detail& boss = *ReadActivity(activityId).mapBoss2;
  std::vector<LevelTask> tasks;
  for (const auto* cfg : GetSLGNorthBattleTask(activityId)) {
    // Both levels must be met. A task that needs 5 and 100 is not reached with a level of 6 and a
    // total of 80, though its first condition then shows as met.
    const bool isReached = cfg->condition_1 <= boss.lvl && cfg->condition_2 <= boss.totalLvl;
    // The inner braces fill the ActivityEntry base, the outer ones the two levels, which are the
    // same for all tasks of the event.
    tasks.push_back({{cfg, ToClaimState(isReached, IsAmong(cfg->id, boss.claimed))}, boss.lvl, boss.totalLvl});
  }
  return tasks;
}

void DrawCondition(const View& row, int64_t number, const char* key, int64_t reached, int64_t needed) {
  constexpr uint32_t green = 0x38B43BFF, brown = 0x603F28FF;
  // Reaching the needed level exactly is enough: 5/5 is drawn as met, 4/5 is not.
  const bool isMet = needed <= reached;
  row.At("name_label", number).Text("", tr(key, needed));
  row.At("icon_anim", number).Skin("", isMet ? "right" : "wrong");
  const View progress = row.At("lv_label", number);
  progress.Text("", fmt::format("{}/{}", reached, needed));
  progress.Color("", isMet ? green : brown);
}

// The texts don't share one label: the claimed state writes to "desc_label", the other two to
// "btn_label".
void DrawClaimButton(const View& button, ClaimState state) {
  switch (state) {
    case ClaimState::Claimable:
      button.Skin("", "collect");
      return button.Text("btn_label", tr("loc_growth_fund_dimond_back"));
    case ClaimState::NotReached:
      button.Skin("", "undone");
      return button.Text("btn_label", tr("loc_power_challenge_not_completed"));
    case ClaimState::Claimed:
      button.Skin("", "receive");
      return button.Text("desc_label", tr("loc_growth_fund_state_already_get"));
  }
}

void DrawLevelTask(const LevelTask& task, const Row& row) {
  const ct_slg_upgrade_monster_task& cfg = *task.cfg;
  DrawCondition(row, 1, "loc_task_content_type_76", task.level, cfg.condition_1);
  DrawCondition(row, 2, "loc_task_content_type_77", task.totalLevel, cfg.condition_2);
  const char* skin = task.state == ClaimState::Claimed ? "reward_complete" : "reward";
  ShowRewardIcons(row, GetRewardListByCfg(cfg),
                  {.place = "prop_anim/item", .count = 5, .look = {.icon = "", .skin = skin}});
  DrawClaimButton(row.At("btn_anim"), task.state);
  // The handler is attached in each state and sends a request only for a claimable task. It holds
  // copies of the state and the ids, because the list's items are replaced at the next draw.
  row.OnButton("queren", [state = task.state, claim = Protocol2102{.actId = cfg.activity_id, .id = cfg.id}] {
    if (state == ClaimState::Claimable) RequestGetReward(claim);
  });
}

void DrawPlayerLevel(const MapBossLevelRecord& record, const Row& row) {
  row.Text("name_label2", record.player->name);
  row.Text("lv_label2", record.level);
}

/// The rewards for the levels of the north battlefield's boss, and the levels that each player has reached.
class WindowActivityNorthReward final : public Window<ActivityNorthRewardParams> {
 public:
  WindowActivityNorthReward() : Window("north_battlefield_activity_popup.ani") {
    Title("loc_activity_slg_upgrade_monster_button_1");
    Text("name_label1", tr("loc_playername_initial"));
    Text("lv_label1", tr("loc_task_content_type_task_3"));
    Text("total_label", tr("loc_task_content_type_task_4"));
    // Stands until DrawStatistics writes the real sum.
    Text("total_lv_label", 0);
    Text("reward_anim/btn_label", tr("loc_claim_all"));
    ClosesOn("guanbi");
    // The event's id is read at the click, since the constructor runs before the window is opened
    // for an event.
    OnButton("lingqu", [this] { RequestGetReward({.actId = params.actId, .allClaim = true}); });
    RedrawOn({EVENT_TYPE::e_event_type_update_north_reward});
  }

 private:
  // Starts each opening on the rewards, with both lists at their top, whatever the last one left
  // behind.
  void OnOpen() override {
    tabs_.Select(rewardTab);
    tasks_.ScrollToTop();
    levels_.ScrollToTop();
  }

  void Fetch() override {
    GetActivityIsOpen(params.actId) ? RequestActivityById(params.actId, ThenRedraw()) : GoBack();
  }

  void UpdateUI() override {
    tabs_.Draw({tr("loc_task_content_type_task_1"), tr("loc_task_content_type_task_2")});
    tabs_.Selected() == rewardTab ? DrawRewards() : DrawStatistics();
  }

  void DrawRewards() {
    Skin("", "reward");
    tasks_.Show(ListLevelTasks(params.actId));
    // Looks at the items that the list was just given, so it must follow Show. One claimable task
    // is enough for the green button.
    Skin("reward_anim", HasClaimable(tasks_.Items()) ? "green_kc1" : "grey_kc1");
  }

  void DrawStatistics() {
    Skin("", "stat");
    // A copy, because the sorting below must not reorder the stored record.
    std::vector<MapBossLevelRecord> records = ReadActivity(params.actId).mapBoss2->levelRecord;
    // Highest level first, and equal levels keep their stored order. Levels 3, 5 and 3 are listed
    // as 5, 3, 3 with a total of 11.
    std::ranges::stable_sort(records, std::greater(), &MapBossLevelRecord::level);
    int64_t total = 0;
    for (const MapBossLevelRecord& record : records) total += record.level;
    Text("total_lv_label", total);
    // The records are moved into the list, so the total has to be summed before this.
    levels_.Show(std::move(records));
  }

  Tabs tabs_{*this, {.node = "tag_anim", .button = "tag", .label = "log_label"}};
  List<LevelTask> tasks_{*this,
                         "slider_reward",
                         {.row = "north_battlefield_activity_popup_reward_res.ani", .rowHeight = 110, .bounces = false},
                         DrawLevelTask};
  List<MapBossLevelRecord> levels_{
      *this, "slider_stat", {.row = "north_battlefield_activity_popup_stat_res.ani", .rowHeight = 21}, DrawPlayerLevel};
};

}  // namespace
REGISTER_WINDOW(ActivityNorthReward, WindowActivityNorthReward);

}  // namespace game
