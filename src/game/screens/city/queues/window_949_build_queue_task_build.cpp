/*
 * Builds the page as one flat list: a heading, the construction queues, a second heading and the
 * research queue. UpdateUI decides which rows there are, and each row carries a function that
 * fills it in when the list draws it. A construction row looks up its queue's record only then,
 * while the research row carries the armory found by UpdateUI. Both kinds end in one of three
 * looks: locked when there is no record, idle when nothing is under way, busy otherwise.
 */
#include "core/config_model_group.h"
#include "core/enums.h"
#include "core/text/localization.h"
#include "host/data_army.h"
#include "host/data_player.h"
#include "records/city/config_building.h"
#include "records/city/data_build_task.h"
#include "records/city/data_building.h"
#include "records/city/window_301_item_speedup.h"
#include "screens/city/queues/buy_build_task.h"
#include "screens/city/queues/window_949_build_queue_task.h"
#include "screens/city/queues/window_949_queue_row.h"
#include "screens/events/activity_openers.h"
#include "shared/guide/guide_focus.h"
#include "ui/lists/mixed_list.h"
#include "ui/window.h"

namespace game {
namespace {

using namespace host::BUILDING_STATE;
using enum BUILD_TASK;

// The research queue has no record of its own here. It is read off this building, whose state
// tells whether it is at work.
constexpr int64_t armoryModel = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_SoldierCenter;

MixedRow Heading(const char* key, int64_t busy, int64_t owned) {
  constexpr double height = 15;
  return {"popup_worker_state_show_res_word.ani", height,
          [text = tr(key, busy, owned)](const Row& row) { row.Text("title_label", text); }};
}

MixedRow QueueRow(std::function<void(const Row&)> draw) {
  return {queueRowLayout.row, queueRowLayout.rowHeight, std::move(draw)};
}

QueueAction SpeedUp(int64_t buildingId) {
  return {"loc_speedup_title", [buildingId] { OpenWindow(ItemSpeedupParams{.id = buildingId}); }};
}

// A building that cannot be found leaves the name empty, but the time left is still shown.
QueueWork DescribeConstruction(const BuildQueueRecord& queue) {
  QueueWork work{.finish = queue.completeTime};
  if (const auto building = GetBuildingDataByBuildingId(queue.bid)) {
    work.name = GetBuildingName(GetBuildingRow(building->modelId, building->level));
  }
  // Only this queue passes on an expiry time. Once that has passed, DrawBusyQueue writes a notice
  // in place of the building's name.
  if (queue.queue == BUILD_QUEUE_CHARGE) work.queueExpires = queue.expireTime;
  return work;
}

/// A research, or the work on the armory itself.
QueueWork DescribeArmoryWork(const ZULBuilding& armory) {
  // Build_Busy is the state in which the armory researches. In another state the time belongs to
  // the building, so its own name and completion time are used.
  if (armory.state != kBuildingState_Build_Busy) return {.name = tr("loc_armory"), .finish = armory.completeTime};
  const ZULTechnology research = GetCurrentTechnology().value_or(ZULTechnology{});
  const auto shown = host::DataNation::GetConuntryDataByGroupId(research.modelId, host::DataPlayer::GetNationType());
  return {.name = shown ? tr(shown->strValue("namekey")) : "", .finish = research.completeTime};
}

/// The three construction queues and the research.
class BuildQueuePage final : public Screen {
 public:
  explicit BuildQueuePage(WindowBase& window) : Screen(window) {}

 private:
  void UpdateUI() override {
    const auto& owned = gBuildTasks.buildTasks;
    // A bid of 0 marks an owned queue without work. With two queues owned and one of them
    // building, the heading gets 1 and 2.
    const int64_t busy = std::ranges::count_if(owned, [](const auto& entry) { return entry.second.bid != 0; });
    std::vector<MixedRow> rows = {Heading("loc_slg_queue_1", busy, std::ssize(owned))};
    // Queues that the player lacks get a row too, so there are three rows here even when the
    // heading counts fewer.
    for (const BUILD_TASK queue : {BUILD_QUEUE_FREE, BUILD_QUEUE_DIAMOND, BUILD_QUEUE_CHARGE}) {
      rows.push_back(QueueRow([this, queue](const Row& row) { DrawConstruction(queue, row); }));
    }

    std::vector<ZULBuilding> armories = GetBuildingsByModelID(armoryModel);
    std::erase_if(armories, IsBeingPlaced);
    const auto armory = armories.empty() ? std::nullopt : std::optional(armories.front());
    // The research queue counts as one even without an armory, so the heading then gets 0 and 1.
    rows.push_back(Heading("loc_slg_queue_2", armory && armory->state != kBuildingState_Normal ? 1 : 0, 1));
    rows.push_back(QueueRow([this, armory](const Row& row) { DrawResearch(armory, row); }));
    list_.Show(std::move(rows));
  }

  void DrawConstruction(BUILD_TASK queue, const Row& row) {
    const BuildQueueRecord* state = GetBuildQueueState(queue);
    if (!state) return DrawLockedQueue(row, [this, queue] { Obtain(queue); });
    // This must follow the null check: a missing record is a queue not owned, a bid of 0 an owned
    // one that is free.
    if (state->bid == 0) return DrawIdleQueue(row, "build");
    DrawBusyQueue(*this, row, DescribeConstruction(*state), SpeedUp(state->bid));
  }

  void DrawResearch(const std::optional<ZULBuilding>& armory, const Row& row) {
    if (!armory) return DrawLockedQueue(row, [this] { GuideToArmory(); });
    if (armory->state == kBuildingState_Normal) return DrawIdleQueue(row, "research");
    DrawBusyQueue(*this, row, DescribeArmoryWork(*armory), SpeedUp(armory->id));
  }

  // Each kind is obtained in its own way, by purchase or through the month card's page. The free
  // queue matches neither condition, so nothing happens for it.
  void Obtain(BUILD_TASK queue) {
    if (queue == BUILD_QUEUE_DIAMOND) AskToBuyBuildTask(ThenRedraw());
    if (queue == BUILD_QUEUE_CHARGE) OpenWelfareMainView({.activityType = ActivityType::monthCard});
  }

  void GuideToArmory() {
    const std::vector<int64_t> levels = GetBuildingUnlockLevels(armoryModel);
    // Only the first unlock level counts, and an empty list sets no condition. If the first level
    // is 6 and the headquarters is at 5, the player is told 6 and the window stays open.
    if (!levels.empty() && host::DataBuilding::GetPlayerHQLevel() < levels.front()) {
      return Warn("loc_upgradehq_unlock", levels.front());
    }
    GuideToBuild(armoryModel);
    OwnWindow().GoBack();
  }

  MixedList list_{*this, "slider_build"};
};

}  // namespace

std::shared_ptr<Screen> MakeBuildQueuePage(WindowBase& window) { return std::make_shared<BuildQueuePage>(window); }

}  // namespace game
