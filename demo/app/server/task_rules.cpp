// The tasks: what the player does counts for those that ask for it, and a claim pays what the tables promise.
#include "core/among.h"
#include "core/tables.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "demo/app/server/awards.h"
#include "demo/app/server/by_request.h"
#include "demo/app/server/deeds.h"
#include "host/small/player.h"
#include "host/small/world/city.h"
#include "protocol/module_24_shop.h"
#include "protocol/module_37_alliance.h"
#include "records/alliance/data_corps.h"
#include "records/heroes/data_hero_recruit.h"
#include "records/player/data_function_unlock.h"
#include "records/tasks/task.h"
#include "tables/ct_chapter_list.h"
#include "tables/ct_chapter_task.h"
#include "tables/ct_daily_weekly_activation.h"
#include "tables/ct_daily_weekly_task.h"
#include "tables/ct_function_task.h"
#include "tables/ct_function_unlock.h"

namespace demo {
namespace {

using namespace game;
using host::small::city;

/// The values of `task_type` in the demo's tables.
enum TaskType : int64_t {
  Build = 1,
  Upgrade = 2,
  Recruit = 13,
  Donate = 18,
  HelpAllies = 21,
  LogIn = 22,
  TrainAnyTroop = 32,
  UpgradeAnySoldier = 33,
  Rally = 39,
  Buy = 40
};

// Progress

/// Takes the progress that `count` names for each task that is not done yet, and tells of those that have moved.
News Advance(Protocol3600Reply& all, const std::function<int64_t(const TaskRow& row, int64_t progress)>& count) {
  // Both counting functions go through here. `count` returns the new total, not a step, so a total
  // lower than before sets a task back. Tasks that are Claimable or Claimed are left alone, and so
  // are those whose id has no row in the table.
  News news;
  const auto advance = [&](ServerTaskType family, const auto& table, std::vector<ServerTask>& tasks, int64_t group) {
    Message13650 moved{.taskType = family, .actId = group};
    for (ServerTask& task : tasks) {
      const auto* row = table.row(task.taskId);
      if (!row || task.state != TaskState::InProgress) continue;
      const int64_t goal = GetTaskMaxProgressById(*row);
      // Capped at the goal: ten draws for a task at 7 of 10 give 17, which becomes 10 and makes it
      // claimable.
      const int64_t progress = std::min(count(*row, task.progress), goal);
      if (progress == task.progress) continue;
      task.progress = progress;
      if (progress == goal) task.state = TaskState::Claimable;
      // Copied only after progress and state are set, so that the message carries both.
      moved.tasks.push_back(task);
    }
    // One message for each family, or for each function's group, and none if nothing in it has
    // moved.
    if (!moved.tasks.empty()) news.push_back(host::pb::encodeAny(moved));
  };
  using enum ServerTaskType;
  // Daily and weekly tasks share a table. Only the groups of function tasks need a number, which
  // goes out as `actId`.
  if (all.chapterTasks) advance(CHAPTER, Table<ct_chapter_task>(), all.chapterTasks.edit().tasks, 0);
  if (all.dailyTasks) advance(DAILY, Table<ct_daily_weekly_task>(), all.dailyTasks.edit().tasks, 0);
  if (all.weeklyTasks) advance(WEEKLY, Table<ct_daily_weekly_task>(), all.weeklyTasks.edit().tasks, 0);
  for (FunctionTasks& group : all.funcTasks) advance(FUNC_UNLOCK, Table<ct_function_task>(), group.tasks, group.funcId);
  return news;
}

// This is the number at present, not an increase. A building that is still being placed or built
// does not count; in any other state it counts with the level in its record.
int64_t CountBuildings(int64_t modelId, int64_t level) {
  using namespace host::BUILDING_STATE;
  return std::ranges::count_if(city.buildings, [&](const ZULBuilding& building) {
    const bool stands = building.state != kBuildingState_Select_Place && building.state != kBuildingState_Build;
    return stands && building.modelId == modelId && building.level >= level;
  });
}

// `where` stays 0 for a deed that has no place. Such a deed counts only for tasks whose `para1` is
// 0.
struct Deed {
  TaskType type;
  int64_t count = 1;
  int64_t where = 0;  // the pool or the shop
};

// The type name inside the Any decides, and only the kinds that carry a number or a place are
// decoded. Other requests count for nothing.
std::optional<Deed> DeedIn(const std::string& request) {
  const std::string kind = host::pb::TypeNameOf(request);
  if (kind == host::pb::NameOf<Protocol3501>()) {
    const auto draw = host::pb::decodeAny<Protocol3501>(request);
    return Deed{Recruit, CountDraws(static_cast<RecruitType>(draw.recruitType)), draw.id};
  }
  if (kind == host::pb::NameOf<Protocol2402>()) {
    const auto purchase = host::pb::decodeAny<Protocol2402>(request);
    return Deed{Buy, purchase.buyCount, purchase.shopId};
  }
  if (kind == host::pb::NameOf<Protocol3709>()) return Deed{Donate};
  // The number of helped allies is not taken from the request but from the client's own red point
  // at this moment, so it has to be read before that is cleared.
  if (kind == host::pb::NameOf<Protocol3727>())
    return Deed{HelpAllies, GetCorpsRedPointByType(CORPS_RED_POINT_TYPE::help)};
  if (kind == host::pb::NameOf<Protocol1853>()) return Deed{Rally};
  return std::nullopt;
}

// Claims

Award Pay(std::string_view items, int64_t exp = 0) {
  // The experience has a column of its own in the tables, so it is added to what the item text
  // gives.
  Award award = ToAward(SplitItemRewards(items));
  award.exp = exp;
  return award;
}

/// With the experience of the award. A full bar is a new level.
ZULGamePlayer MakePlayerRecord(const Award& award) {
  // The client's player is only read here. With 90 of 100 experience, an award of 30 gives the
  // next level and 20 left over; an award of 5 gives 95 and sets no level.
  const host::small::Player& player = host::small::player;
  const int64_t exp = player.exp + award.exp;
  if (exp < player.maxExp) return {.exp = exp};
  return {.level = player.level + 1, .exp = exp - player.maxExp};
}

/// Its row; null for a task that is not done, or was claimed before.
template <class Row> const Row* Claim(int64_t taskId, std::vector<ServerTask>& tasks) {
  // The state changes before anything is paid, so the same claim sent twice finds no claimable
  // task the second time.
  ServerTask* task = FindAmong(taskId, tasks, &ServerTask::taskId);
  if (!task || task->state != TaskState::Claimable) return nullptr;
  task->state = TaskState::Claimed;
  return &Table<Row>().at(taskId);
}

// The activation adds to the score of the period, which the boxes of Protocol3603 are measured
// against. The reply carries the sum: 40 and a task worth 10 make 50.
std::optional<Protocol3601Reply> ClaimIn(PeriodicTasks& period, int64_t taskId) {
  const auto* row = Claim<ct_daily_weekly_task>(taskId, period.tasks);
  if (!row) return std::nullopt;
  period.totalScore += row->activation;
  const Award award = Pay(row->task_reward, row->player_exp);
  return Protocol3601Reply{.award = award, .player = MakePlayerRecord(award), .totalScore = period.totalScore};
}

// Each family has its own list and table. Whatever is neither daily, weekly nor chapter is looked
// up as a function task, by `funcId` first; those pay no experience and so send no player record.
std::optional<Protocol3601Reply> Answer(Protocol3600Reply& tasks, const Protocol3601& request) {
  if (request.taskType == ServerTaskType::DAILY) return ClaimIn(tasks.dailyTasks.edit(), request.taskId);
  if (request.taskType == ServerTaskType::WEEKLY) return ClaimIn(tasks.weeklyTasks.edit(), request.taskId);
  if (request.taskType == ServerTaskType::CHAPTER) {
    const auto* row = Claim<ct_chapter_task>(request.taskId, tasks.chapterTasks.edit().tasks);
    if (!row) return std::nullopt;
    const Award award = Pay(row->task_reward, row->player_exp);
    return Protocol3601Reply{.award = award, .player = MakePlayerRecord(award)};
  }
  FunctionTasks* group = FindAmong(request.funcId, tasks.funcTasks, &FunctionTasks::funcId);
  const auto* row = group ? Claim<ct_function_task>(request.taskId, group->tasks) : nullptr;
  return row ? std::optional(Protocol3601Reply{.award = Pay(row->task_reward)}) : std::nullopt;
}

/// The chapter with the next higher number follows. The last one stays, as passed.
std::optional<Protocol3602Reply> Answer(Protocol3600Reply& tasks, const Protocol3602&) {
  ChapterTasks& chapter = tasks.chapterTasks.edit();
  const auto isClaimed = [](const ServerTask& task) { return task.state == TaskState::Claimed; };
  // Every task must have been claimed, not merely done, and a passed chapter cannot be ended
  // again.
  if (chapter.isPass || !std::ranges::all_of(chapter.tasks, isClaimed)) return std::nullopt;
  // Refers to the table and not to `chapter`, which is overwritten below, so the rewards are still
  // those of the ended chapter.
  const ct_chapter_list& ended = Table<ct_chapter_list>().at(chapter.chapterId);
  // Holds only if the loop finds no successor; otherwise the whole chapter is replaced, this mark
  // included.
  chapter.isPass = true;
  // In ascending order, so the first higher number is the next one even where numbers are left
  // out: after 3 comes 5 if there is no 4.
  for (const ct_chapter_list* next : Table<ct_chapter_list>().sortedBy(&ct_chapter_list::id)) {
    if (next->id <= ended.id) continue;
    chapter = {.chapterId = next->id};
    for (const ct_chapter_task* task : Table<ct_chapter_task>().rows(&ct_chapter_task::chapter_id, next->id))
      chapter.tasks.push_back({.taskId = task->id});
    break;
  }
  const Award award = Pay(ended.rewards, ended.player_exp);
  return Protocol3602Reply{.award = award, .chapterTasks = chapter, .player = MakePlayerRecord(award)};
}

std::optional<Protocol3603Reply> Answer(Protocol3600Reply& tasks, const Protocol3603& request) {
  if (request.taskType == ServerTaskType::FUNC_UNLOCK) {
    FunctionTasks* group = FindAmong(request.id, tasks.funcTasks, &FunctionTasks::funcId);
    // For this box it is enough that no task is in progress; their own rewards may still be
    // unclaimed.
    const auto isToDo = [](const ServerTask& task) { return task.state == TaskState::InProgress; };
    if (!group || group->boxClaimed || std::ranges::any_of(group->tasks, isToDo)) return std::nullopt;
    group->boxClaimed = true;
    return Protocol3603Reply{.award = Pay(Table<ct_function_unlock>().at(request.id).task_reward)};
  }
  PeriodicTasks& period = (request.taskType == ServerTaskType::DAILY ? tasks.dailyTasks : tasks.weeklyTasks).edit();
  const ct_daily_weekly_activation* box = Table<ct_daily_weekly_activation>().row(request.id);
  // The score is a threshold and is not spent: with 40 points, boxes at 20 and at 40 can both be
  // claimed, each once, but not one at 60.
  if (!box || box->activation > period.totalScore || IsAmong(box->id, period.claimed)) return std::nullopt;
  period.claimed.push_back(box->id);
  return Protocol3603Reply{.award = Pay(box->task_reward)};
}

/// Each day and each week begins with nothing done, at the hour at which the last one did.
void BeginAnew(codec::Sub<PeriodicTasks>& period, int64_t type, milliseconds length) {
  const milliseconds now = timeutils::ServerTime();
  // A period that still runs is kept, and none begins before the function is open to the player.
  if (period->refreshTime > now || !IsFuncOpen(FUNC_UNLOCK_TYPE::dailyAndWeekTask)) return;
  // Whole lengths are added until the time lies ahead. If a day was due to end on Monday at 5:00
  // and it is now Wednesday, 6:00, the next ends on Thursday at 5:00. Without a period before, the
  // count starts now. Score and claimed boxes go with the old period.
  PeriodicTasks next{.refreshTime = period ? period->refreshTime : now};
  while (next.refreshTime <= now) next.refreshTime += length;
  for (const auto* row : Table<ct_daily_weekly_task>().rows(&ct_daily_weekly_task::type, type))
    next.tasks.push_back({.taskId = row->id});
  period = next;
}

/// The files say how things stood when the player came first.
Protocol3600Reply Continue(Deeds& deeds, const Protocol3600&, const Protocol3600Reply& reply) {
  constexpr int64_t daily = 1, weekly = 2;
  // Only the first reply from the files is taken over. Later ones are ignored in favour of the
  // kept list, or claims and progress would be lost.
  Protocol3600Reply& tasks = deeds.tasks ? *deeds.tasks : deeds.tasks.emplace(reply);
  BeginAnew(tasks.dailyTasks, daily, 24h);
  BeginAnew(tasks.weeklyTasks, weekly, 7 * 24h);
  // Comes after the new periods, so that their tasks count the login and the standing buildings at
  // once. The news is dropped because the reply already holds the progress.
  CountCityWork(deeds);
  return tasks;
}

}  // namespace

// There is nothing to claim until the list has been asked for once, as Protocol3600 is what fills
// `deeds.tasks`. Claims change that kept list and add no news.
std::optional<Told> AnswerAboutTasks(Deeds& deeds, const std::string& request) {
  if (!deeds.tasks) return std::nullopt;
  return AnswerOneOf<Protocol3601, Protocol3602, Protocol3603>(
      request, [&](const auto& asked, News&) { return Answer(*deeds.tasks, asked); });
}

std::optional<std::string> ContinueAboutTasks(Deeds& deeds, const std::string& request, const std::string& reply) {
  return ContinueOneOf<Protocol3600>(
      request, reply, [&](const auto& asked, const auto& answered) { return Continue(deeds, asked, answered); });
}

News CountRequest(Deeds& deeds, const std::string& request) {
  const std::optional<Deed> deed = deeds.tasks ? DeedIn(request) : std::nullopt;
  if (!deed) return {};
  return Advance(*deeds.tasks, [&](const TaskRow& task, int64_t progress) {
    // A `para1` of 0 accepts any pool or shop; a task with `para1` 7 counts only deeds at 7.
    const bool isAsked = task.task_type == deed->type && (task.para1 == 0 || task.para1 == deed->where);
    return isAsked ? progress + deed->count : progress;
  });
}

News CountCityWork(Deeds& deeds) {
  int64_t soldiers = 0, levels = 0;
  for (const ZULBuilding& building : city.buildings) soldiers += building.armyCount;
  for (const ZULTechnology& technology : city.technologies) levels += technology.level - 1;  // 1 without research
  // The first call only takes the measure, so soldiers who were there before do not count as
  // trained. From 100 to 130 is 30 trained; a fall to 90 counts as 0, and the next call compares
  // with 90.
  const int64_t trained = std::max<int64_t>(soldiers - std::exchange(deeds.soldiers, soldiers).value_or(soldiers), 0);
  const int64_t researched = std::max<int64_t>(levels - std::exchange(deeds.technologyLevels, levels), 0);
  // Only after both measures are stored, or work done before the list existed would be credited to
  // it later.
  if (!deeds.tasks) return {};
  return Advance(*deeds.tasks, [&](const TaskRow& task, int64_t progress) -> int64_t {
    switch (task.task_type) {
      // Buildings and the login are set to what holds now and may be counted repeatedly. The two
      // cases with `trained` and `researched` add the difference since the last call.
      case Build: return CountBuildings(task.para1, 1);
      case Upgrade: return CountBuildings(task.para1, ToAmount(task.para2).count);
      case LogIn: return 1;
      case TrainAnyTroop: return progress + trained;
      case UpgradeAnySoldier: return progress + researched;
      default: return progress;
    }
  });
}

// The maximum means that nobody is training. `completeTime` is looked at only where soldiers are
// in training.
milliseconds NextTrainingEndTime() {
  milliseconds next = milliseconds::max();
  for (const ZULBuilding& building : city.buildings) {
    if (building.trainingArmyCount > 0) next = std::min(next, building.completeTime);
  }
  return next;
}

}  // namespace demo
