// The mine battle's requests and messages.
#include <utility>
#include "core/events.h"
#include "core/own_player.h"
#include "core/windows.h"
#include "records/battle/data_battle_finish.h"
#include "records/modes/data_ore.h"
#include "records/player/data_award.h"
#include "records/player/data_function_unlock.h"
#include "records/player/data_login.h"

namespace game {
namespace {

constexpr int64_t pointChangedMessage = 24300, newsMessage = 24301;

// Points

bool IsHeldByPlayer(const MinePoint& point) {
  // An occupier must carry its player, because both pointers are followed unchecked.
  return point.occupier && IsOwnPlayer(point.occupier->player->player->playerId);
}

/// The player has such a place on land 1 and on land 2. That it is free says nothing about where he does gather.
void UpdateOwnPlace(const MinePoint& place) {
  // A free place replaces the stored point unless the player gathers on another land. If he holds
  // a point of land 3 and land 1 reports its place as free, the point of land 3 stays. If he was
  // gathering at that very place, the free one replaces it and so ends the gathering.
  std::optional<MinePoint>& own = gOreData.ownPointData;
  const bool gathersElsewhere = own && own->occupier && own->type != place.type;
  if (place.occupier || !gathersElsewhere) own = place;
}

// Each point that arrives goes through here, from replies and messages alike, so that the list and
// ownPointData agree. Place 0 never enters the list, as lands 1 and 2 both have one and it belongs
// to the player.
void UpdateOrePointList(const MinePoint& point) {
  if (point.id == ownOrePlaceId) return UpdateOwnPlace(point);
  gOreData.orePointDataList[{point.type, point.id}] = point;

  std::optional<MinePoint>& own = gOreData.ownPointData;
  // Has to be worked out before `own` is written. A point that the player held and that is now
  // free stays in `own` without an occupier, which tells that he does not gather there.
  const bool wasOwn = own && own->type == point.type && own->id == point.id;
  if (IsHeldByPlayer(point) || (wasOwn && !point.occupier))
    own = point;
  else if (wasOwn)
    own.reset();  // another player has seized it
}

// A counter that the reply leaves out keeps its old values, so a reply may update one kind of
// attempt alone. A negative remainder is stored as 0.
void UpdateTimes(OreTimes& times, const std::optional<MineCounter>& counter) {
  if (!counter) return;
  times.remain = std::max<int64_t>(counter->remain, 0);
  times.nextTime = counter->nextTime;
}

// Tasks and reports

/// For what is fetched on each visit: pushes the event only if the dot has changed, because the event takes the hub,
/// which lies below the mine, back to its first card.
void RefreshRedPointAfter(const Action& change) {
  // The state of the dot must be read before the change runs, as both change the same gOreData.
  const bool wasShown = IsShowOreRedPoint();
  change();
  if (IsShowOreRedPoint() != wasShown) PushEvent(EVENT_TYPE::e_event_type_ore_red_point_refresh);
}

void UpdateOreTaskList(const std::vector<ServerTask>& tasks) {
  // The flag is lowered as it is read, so the old tasks are dropped once, and later replies are
  // merged into the list by id.
  if (std::exchange(gConnectionData.areOreTasksOld, false)) gOreData.taskList.clear();
  for (ServerTask task : tasks) {
    // Whatever is neither in progress nor claimed counts as claimable, because GetOreTaskRewardNum
    // and the red dot compare with that one state.
    if (task.state != TaskState::InProgress && task.state != TaskState::Claimed) task.state = TaskState::Claimable;
    gOreData.taskList[task.taskId] = task;
  }
  // An announced task that the list does not have yet stays announced. One that is there but
  // cannot be claimed no longer keeps the dot lit.
  std::erase_if(gOreData.announcedTasks, [](int64_t taskId) {
    const ServerTask* task = FindOrNull(gOreData.taskList, taskId);
    return task && task->state != TaskState::Claimable;
  });
}

// Id 0 claims only what is claimable. With task 3 claimable and task 4 in progress, 0 marks task 3
// and leaves task 4, whereas id 4 would mark task 4 whatever its state.
void MarkTasksClaimed(int64_t claimedId) {
  const bool isAll = claimedId == 0;
  for (auto& [taskId, task] : gOreData.taskList) {
    if (isAll ? task.state == TaskState::Claimable : taskId == claimedId) task.state = TaskState::Claimed;
  }
  std::erase_if(gOreData.announcedTasks, [=](int64_t taskId) { return isAll || taskId == claimedId; });
  PushEvent(EVENT_TYPE::e_event_type_ore_red_point_refresh);
}

// Replaces both lists, since the reply is taken as the full set of reports. Fetching them also
// ends their announcement, so the dot has to be refreshed.
void UpdateRecordList(const std::vector<ZULMineRecord>& reports) {
  constexpr int64_t attackReport = 0;
  gOreData.announcedReports.clear();
  gOreData.gatherLogList.clear();
  gOreData.attackLogList.clear();
  for (const ZULMineRecord& report : reports) {
    (report.type == attackReport ? gOreData.attackLogList : gOreData.gatherLogList).push_back(report);
  }
  // Negating the time turns the ascending sort into newest first: times 100 and 200 become -100
  // and -200, and 200 leads. Reports of the same time are ordered by id, so their order does not
  // change between fetches.
  const auto newestFirst = [](const ZULMineRecord& report) { return std::pair(-report.recordAt, report.recordId); };
  std::ranges::sort(gOreData.gatherLogList, {}, newestFirst);
  std::ranges::sort(gOreData.attackLogList, {}, newestFirst);
  PushEvent(EVENT_TYPE::e_event_type_ore_red_point_refresh);
}

// Each range has its own entry in rankList, so the replies for server and world can come in either
// order without overwriting each other.
void RequestRanking(int64_t rankRange, const Action& onDone) {
  SendQuietly(Protocol4308{.global = rankRange == RankRange::World}, [=](const Protocol4308Reply& reply) {
    gOreData.rankList[rankRange] = reply;
    if (onDone) onDone();
  });
}

// Battles

void RequestOrePvpStartBattle(const OreAttack& attack, const Action& onDone) {
  const Protocol4304 request{.type = attack.oreType, .id = attack.pointId, .occupy = attack.occupy};
  SendBattleStart(request, [onDone](const Protocol4304Reply& reply) {
    // Without a battle in the reply nothing is launched and `onDone` does not run.
    if (!reply.battle) return;
    const std::string levelName = GetCityLevelName(reply.battle->enemyPlayer->nation);
    LaunchBattle(ToBattleStart({BattleMode::PVP, BattlePvpType::Ore}, levelName, *reply.battle));
    if (onDone) onDone();
  });
}

// Messages

void OnPointChanged(const Message24300& change) {
  if (!change.point) return;
  // The point is stored before the event goes out, so that whoever handles OrePointRefresh reads
  // the new state. A point with a negative id is stored but raises no event.
  UpdateOrePointList(*change.point);
  if (change.point->id >= 0) PushEvent(OrePointRefresh{change.point->id});
}

/// The server names again what still waits.
void ForgetNews() {
  gOreData.announcedTasks.clear();
  gOreData.announcedReports.clear();
  if (!IsWindowShow(WindowId::OreTask)) gOreData.taskList.clear();  // which fetches it by itself
}

/// News of one kind leave those of the other as they are.
void OnNews(const Message24301& news) {
  // An empty list means no news of that kind, not that nothing waits. A filled one replaces the
  // earlier ids instead of adding to them.
  if (!news.taskId.empty()) gOreData.announcedTasks = news.taskId;
  if (!news.reportId.empty()) gOreData.announcedReports = news.reportId;
  PushEvent(EVENT_TYPE::e_event_type_ore_red_point_refresh);
}

}  // namespace

// Points

void OpenOreMainWindow(Action onDone) {
  if (!IsFuncOpen(FUNC_UNLOCK_TYPE::ore, /*showTip=*/true)) return;
  // Until RequestEnterOreData raises the flag again, GetOreGatheredAmount gives the server's stash
  // for a point of land 3, as the factor of its page may be out of date.
  gOreData.isDoublePageKnown = false;  // it may be another one since the last visit
  gOreData.orePointDataList.clear();
  // The window opens last, after the reply with the main data and then the one with the formation.
  // The event for the land follows OpenWindow, since it concerns what that window shows.
  RequestOreMainData([onDone] {
    OpenWindow(WindowId::OreMain);
    if (gOreData.lastLand > 0) PushEvent(EVENT_TYPE::e_event_type_ore_detail_window);
    if (onDone) onDone();
  });
}

void RequestOreMainData(Action onDone) {
  SendQuietly(Protocol4310{}, [onDone](const Protocol4310Reply& reply) {
    // The assignment comes first because a reply without a point must empty ownPointData.
    // UpdateOrePointList then puts a point other than place 0 into the list too.
    gOreData.ownPointData = reply.gather;
    if (reply.gather) UpdateOrePointList(*reply.gather);
    UpdateTimes(gOreData.refresh, reply.refreshCount);
    UpdateTimes(gOreData.gather, reply.gatherCount);
    UpdateTimes(gOreData.challenge, reply.atkCount);
    // `onDone` is handed on, so it runs after the formation has come as well.
    RequestOreBattleFormation(onDone);
  });
}

void RequestEnterOreData(const Protocol4302& request, Action onDone) {
  const auto store = [onDone](const Protocol4302Reply& reply) {
    gOreData.isDoublePageKnown = true;
    // The list holds just the land or page that was fetched last. Clearing it leaves ownPointData
    // alone, so the player's own point survives a look at another land.
    gOreData.orePointDataList.clear();
    for (const MinePoint& point : reply.point) UpdateOrePointList(point);
    UpdateTimes(gOreData.refresh, reply.refreshCount);
    // A page number that is not in the reply is read as page 1.
    gOreData.curDoublePage = reply.currCrazePage.value_or(1);
    gOreData.nextDoublePage = reply.nextCrazePage.value_or(1);
    gOreData.doublePageEnd = reply.currCrazeEndAt;
    if (onDone) onDone();
  };
  // A refresh spends an attempt, so it takes the same way as the claims and the start of
  // gathering. A plain fetch changes nothing for the player and may be repeated.
  if (request.refresh)
    SendOnceQuietly(request, store);
  else
    SendQuietly(request, store);
}

// The reply brings the counters alone. The point arrives as message 24300 and reaches ownPointData
// through OnPointChanged.
void RequestStartGather(int64_t oreType, int64_t pointId) {
  SendOnceQuietly(Protocol4303{.type = oreType, .id = pointId}, [](const Protocol4303Reply& reply) {
    UpdateTimes(gOreData.gather, reply.gatherCount);
    UpdateTimes(gOreData.challenge, reply.atkCount);
  });
}

void RequestFinishGather(Action onDone) {
  SendOnceQuietly(Protocol4306{}, [onDone](const Protocol4306Reply&) {
    if (onDone) onDone();
  });
}

// Rankings, tasks and reports

void RequestOreRankList(Action onDone) {
  RequestRanking(RankRange::Server, {});
  // `onDone` hangs on the world ranking's reply, as the server's ranking is requested without a
  // callback.
  RequestRanking(RankRange::World, onDone);
}

void RequestOreTaskList(Action onDone) {
  SendQuietly(Protocol4309{}, [onDone](const Protocol4309Reply& reply) {
    // The lambda may capture by reference because RefreshRedPointAfter runs it before it returns.
    RefreshRedPointAfter([&] { UpdateOreTaskList(reply.task); });
    if (onDone) onDone();
  });
}

void RequestOreTaskReward(int64_t taskId, Action onDone) {
  SendOnceQuietly(Protocol4311{.id = taskId}, [taskId, onDone](const Protocol4311Reply& reply) {
    // The tasks are marked even if the reply has no award, so they cannot be offered for claiming
    // again.
    MarkTasksClaimed(taskId);
    if (reply.award) ApplyAndShowAward(*reply.award);
    if (onDone) onDone();
  });
}

void RequestOreIntelligence(Action onDone) {
  SendQuietly(Protocol4307{}, [onDone](const Protocol4307Reply& reply) {
    UpdateRecordList(reply.record);
    if (onDone) onDone();
  });
}

// Battles

void RequestOreBattleFormation(Action onDone) {
  SendQuietly(Protocol4300{}, [onDone](const Protocol4300Reply& reply) {
    // Compared before the lists are overwritten, as afterwards they would always be equal. An
    // unchanged formation raises no event, but `onDone` still runs.
    const bool isNews = reply.attack != gOreData.attackList || reply.defend != gOreData.defendList;
    RefreshRedPointAfter([&] {
      // Belongs inside the measured change: from here on IsShowOreRedPoint also looks for gaps in
      // the formation, so the first fetch can light the dot.
      gOreData.hasFormation = true;
      gOreData.attackList = reply.attack;
      gOreData.defendList = reply.defend;
    });
    if (isNews) PushEvent(EVENT_TYPE::e_event_type_ore_formation_refresh);
    if (onDone) onDone();
  });
}

void RequestSaveOreBattleFormation(const HeroFormationMap& heroes, FormationSide side, Action onDone) {
  const bool attacks = side == FormationSide::Attack;
  // The stored formation changes only when the server has answered. `heroes` is captured by copy,
  // because the caller's map may be gone by then.
  SendAlone(Protocol4301{.heroes = heroes, .attack = attacks}, [heroes, attacks, onDone] {
    (attacks ? gOreData.attackList : gOreData.defendList) = heroes;
    PushEvent(EVENT_TYPE::e_event_type_ore_formation_refresh);
    if (onDone) onDone();
  });
}

void RequestOreBattleStartFight(const OreAttack& attack, Action onDone) {
  // The steps run in a chain: fetch the formation, let the player set his troops, then send
  // request 4304 and launch the battle from its reply.
  const auto start = [attack, onDone] { RequestOrePvpStartBattle(attack, onDone); };
  RequestOreBattleFormation([start] {
    if (IsWindowShow(WindowId::OreMain)) SetTroopsThen(EmBattleType::Ore, start);  // or he has left the mine meanwhile
  });
}

void RequestOrePvpBattleFinish(const BattleFinishRecord& record, Action onDone) {
  SendBattleFinish(Protocol4305{.request = record}, [onDone](const Protocol4305Reply& reply) {
    // Without a response the earlier battleResultData stays and `onDone` does not open the result
    // window. Otherwise the result is stored first, as that window reads it.
    if (!reply.response) return false;
    gOreData.battleResultData = *reply.response;
    if (onDone) onDone();
    return true;
  });
}

// Messages

void OrePushHandler(const ServerMessage& message) {
  // Only the mine's window shows the points. It fetches them first, and opens with the reply to its last request, 4300.
  if (message.id == pointChangedMessage && (IsWindowShow(WindowId::OreMain) || IsOnItsWay<Protocol4300>()))
    OnPointChanged(message.As<Message24300>());
  if (message.id == loginBegins) ForgetNews();
  if (message.id == newsMessage) OnNews(message.As<Message24301>());
}

}  // namespace game
