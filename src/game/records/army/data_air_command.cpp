/*
 * Keeps the player's air tasks in step with the server and pays for what gets built. Replies that
 * carry a chapter replace the whole record, while replies about one task change that entry in
 * place. The price of a single part comes from the table, found by the task's position in the
 * chapter, but the price of building several comes with the reply. Record and items are updated
 * before the caller's callback runs, so a callback reads the new state.
 */
#include "records/army/data_air_command.h"
#include "core/among.h"
#include "core/events.h"
#include "core/network.h"
#include "core/row_or_blank.h"
#include "core/text/stringutils.h"
#include "records/player/data_award.h"
#include "records/player/data_item.h"
#include "tables/ct_air_command.h"

namespace game {

AirCommandStore& gAirCommandData = NewRecord<AirCommandStore>();

namespace {

AirTask* FindTask(int64_t taskId) { return FindAmong(taskId, gAirCommandData.tasks, &AirTask::taskId); }

/// Nothing for a task that is no part of the current chapter.
std::optional<Amount> GetPartCost(int64_t taskId) {
  const AirTask* task = FindTask(taskId);
  if (!task) return std::nullopt;
  // FindTask points into the vector, so the difference is the index; the table counts parts from
  // 1. The third task gives 2 + 1 = part 3.
  const int64_t part = task - gAirCommandData.tasks.data() + 1;
  return ParseAmount(RowOrBlank<ct_air_command>(gAirCommandData.chapterId, part).item_cost);
}

template <class Reply> void UpdateChapter(const Reply& reply) {
  // Members not named here return to their defaults. Pointers from FindTask do not survive this
  // assignment.
  gAirCommandData = {.chapterId = reply.chapterId, .isPass = reply.isPass, .tasks = reply.tasks};
  PushEvent(EVENT_TYPE::e_event_type_air_command_update);
}

}  // namespace

void RequestAirCommandInfo(Action onDone) {
  SendRequest(Protocol3610{}, [onDone](const Protocol3610Reply& reply) {
    UpdateChapter(reply);
    if (onDone) onDone();
  });
}

void RequestBuildAirPart(int64_t taskId, Action onDone) {
  // The cost is worked out while sending, because it depends on the chapter and the task order,
  // which another reply may replace before this one arrives.
  SendOnce(Protocol3611{.taskId = taskId}, [cost = GetPartCost(taskId), onDone](const Protocol3611Reply& reply) {
    if (AirTask* task = FindTask(reply.task->taskId)) *task = *reply.task;
    if (cost) ModifyItemNum(cost->id, -cost->count);
    PushEvent(EVENT_TYPE::e_event_type_air_command_update);
    if (onDone) onDone();
  });
}

void RequestDrawAirPartReward(int64_t taskId, std::function<void(const Award&)> onAward) {
  SendOnce(Protocol3612{.taskId = taskId}, [taskId, onAward](const Protocol3612Reply& reply) {
    if (AirTask* task = FindTask(taskId)) task->state = AirPartState::Claimed;
    if (reply.award) HandleRewardData(*reply.award);
    if (onAward) onAward(*reply.award);
  });
}

void RequestBuildAirParts(std::function<void(const Award&)> onAward) {
  SendOnce(Protocol3613{}, [onAward](const Protocol3613Reply& reply) {
    UpdateChapter(reply);
    if (reply.award) HandleRewardData(*reply.award);
    for (const auto& [itemId, count] : reply.costItems) ModifyItemNum(itemId, -count);
    if (onAward) onAward(*reply.award);
  });
}

}  // namespace game
