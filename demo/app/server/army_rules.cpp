/*
 * Answers requests about elite troops, equipment and the air command out of the client's records
 * and tables. AnswerAboutArmy decodes a request, lets its type pick the overload of Answer, and
 * encodes the result. The records are just read: a reply tells the state that follows from them,
 * so the same request gives the same level again until the client has taken over the first reply.
 */
#include "core/among.h"
#include "core/row_or_blank.h"
#include "core/text/stringutils.h"
#include "demo/app/server/awards.h"
#include "demo/app/server/by_request.h"
#include "protocol/module_13_technology.h"
#include "records/army/data_air_command.h"
#include "records/army/data_elite_army.h"
#include "records/player/data_attribute_buff.h"
#include "records/player/data_item.h"
#include "tables/ct_air_command.h"

namespace demo {
namespace {

using namespace game;

// Each gains a level

Protocol1221Reply Answer(const Protocol1221& request) {
  // A copy, so that raising the level leaves the record alone.
  EliteTroop troop = GetEliteArmyDataById(request.eliteId);
  ++troop.level;
  return {.elite = troop};
}

Protocol1222Reply Answer(const Protocol1222& request) {
  // Equipment that is not owned yet counts as level 1, so its first request gives 2; one of level
  // 4 gets 5.
  const EliteEquipment* owned = FindOrNull(gEliteArmyData.equipments, request.pos);
  return {.equipment = EliteEquipment{.pos = request.pos, .level = (owned ? owned->level : 1) + 1}};
}

Protocol1302Reply Answer(const Protocol1302& request) {
  return {.equipment = TechEquipment{.pos = request.pos, .level = GetTechEquipLevelByPos(request.pos) + 1}};
}

// The air command. A task's id is its chapter and its part.

const ct_air_command& RowOf(const AirTask& task) {
  // Task 123 is part 3 of chapter 12, so a part is a single digit.
  return RowOrBlank<ct_air_command>(task.taskId / 10, task.taskId % 10);
}

/// A weapon comes with the table of the aircraft.
void AddReward(std::vector<Amount>& due, const AirTask& task) {
  constexpr int64_t ofItems = 2;
  const ct_air_command& part = RowOf(task);
  if (part.reward_type == ofItems) due.push_back(ParseAmount(part.reward).value_or(Amount{}));
}

/// The next chapter begins once all parts are claimed.
template <class Reply> Reply WithNextChapter(Reply reply) {
  if (std::ranges::all_of(reply.tasks, [](const AirTask& task) { return task.state == AirPartState::Claimed; })) {
    ++reply.chapterId;
    // The game is passed when the table has no first part for the new chapter.
    reply.isPass = !Table<ct_air_command>().row(reply.chapterId, 1);
    // Adding 10 moves a task on by a chapter and keeps its part: 23 becomes 33. Its other fields,
    // the state among them, start anew.
    for (AirTask& task : reply.tasks) task = {.taskId = task.taskId + 10};
  }
  return reply;
}

/// The first chapter is told by the files.
std::optional<Protocol3610Reply> Answer(const Protocol3610&) {
  const auto& [chapterId, isPass, tasks] = gAirCommandData;
  // The test for all parts claimed holds for an empty list, too, and would skip a chapter here.
  if (tasks.empty()) return std::nullopt;
  return WithNextChapter(Protocol3610Reply{.chapterId = chapterId, .isPass = isPass, .tasks = tasks});
}

Protocol3612Reply Answer(const Protocol3612& request) {
  std::vector<Amount> due;
  AddReward(due, {.taskId = request.taskId});
  return {.award = ToAward(due)};
}

/// As many parts as the items are enough for, one after the other.
Protocol3613Reply Answer(const Protocol3613&) {
  Protocol3613Reply reply{.chapterId = gAirCommandData.chapterId, .tasks = gAirCommandData.tasks};
  std::vector<Amount> due;
  for (AirTask& task : reply.tasks) {
    if (task.state == AirPartState::Claimed) continue;
    // A part that is built but not claimed costs nothing more.
    if (task.state == AirPartState::NotBuilt) {
      const Amount cost = ParseAmount(RowOf(task).item_cost).value_or(Amount{});
      // What the parts before it cost counts as well. With 10 items and parts at 4 each, two are
      // built and the third, which would make 12, ends the loop; parts after it are not tried,
      // even cheaper ones.
      if (reply.costItems.get(cost.id) + cost.count > GetItemNum(cost.id)) break;
      reply.costItems[cost.id] += cost.count;
    }
    task.state = AirPartState::Claimed;
    AddReward(due, task);
  }
  reply.award = ToAward(due);
  return WithNextChapter(reply);
}

}  // namespace

std::optional<Told> AnswerAboutArmy(Deeds&, const std::string& request) {
  return AnswerOneOf<Protocol1221, Protocol1222, Protocol1302, Protocol3610, Protocol3612, Protocol3613>(
      request, [](const auto& asked, News&) { return Answer(asked); });
}

}  // namespace demo
