/*
 * Keeps what the player knows of the alliance war and sends its requests. RequestCorpsBattleData
 * brings the stage, and StoreStage spreads that reply over the shared store; the questions about
 * fighting, red points and bonuses are then answered from the store alone. The other requests
 * update their own part of it when the reply arrives, push the event that redraws the screens and
 * run the caller's callback last. Scores are stored as they were at one moment and projected to
 * the present whenever they are asked for.
 */
#include "records/alliance/data_corps_battle.h"
#include "core/own_player.h"
#include "core/scenes.h"
#include "core/timeutils.h"
#include "core/windows.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_battle_field.h"
#include "records/alliance/war_battle.h"
#include "records/alliance/war_tasks.h"
#include "records/player/data_award.h"
#include "records/player/data_function_unlock.h"
#include "tables/ct_corps_war_addition.h"
#include "tables/ct_corps_war_task.h"

namespace game {

CorpsBattleStore& gCorpsBattleData = NewRecord<CorpsBattleStore>();

namespace {

void RefreshDot() { PushEvent(EVENT_TYPE::e_event_type_corps_battle_red_point_refresh); }

// Projects a score along its speed: 100 points at 5 per second, told 12.3 seconds ago, count 13
// seconds and give 165.
int64_t GrowScore(int64_t score, int64_t perSecond, milliseconds scoredAt) {
  const seconds elapsed = std::chrono::ceil<seconds>(timeutils::ServerTime() - scoredAt);
  // A time that is not yet past leaves the score as the server told it, without the limits below.
  if (elapsed <= 0s) return score;
  // A speed and a time of the server's can together exceed an integer.
  const double grown =
      static_cast<double>(score) + static_cast<double>(perSecond) * static_cast<double>(elapsed.count());
  const auto cap = static_cast<double>(GetCorpsConstValue(CORPS_CONST_KEY::corps_battle_score_max));
  // The limits are applied while the value is still a double, as converting one beyond the range
  // of the integer is undefined. Zero is applied last, so the result is not negative whatever the
  // cap.
  return static_cast<int64_t>(std::max(std::min(grown, cap), 0.0));
}

/// Each of the two flags is told only in some stages, and holds through the others.
void StoreEnrolment(const Protocol4201Reply& reply) {
  CorpsBattleStore& war = gCorpsBattleData;
  if (war.stage == CorpsBattleStage::Apply) war.isApply = reply.applyStage->isApply;
  if (war.stage == CorpsBattleStage::Match) war.isApply = reply.matchStage->isApply;
  if (war.stage >= CorpsBattleStage::Prepare) war.isMatch = reply.prepareStage->matchResult;
  // Only the Match stage has a waiting time of its own; all others take the one in the data of the
  // Prepare stage.
  const milliseconds wait = war.stage == CorpsBattleStage::Match ? reply.matchStage->cd : reply.prepareStage->cd;
  // The wait is a duration from now. Stored as a moment of server time, it stays right without
  // being counted down.
  war.nextApplyTime = timeutils::ServerTime() + wait;
}

void StoreStage(const Protocol4201Reply& reply) {
  CorpsBattleStore& war = gCorpsBattleData;
  // The stages are compared by order throughout, so a number outside the known range must not be
  // stored. It counts as Truce, in which there is nothing to do.
  const bool isKnown = reply.stage >= CorpsBattleStage::Truce && reply.stage <= CorpsBattleStage::Settle;
  war.stage = isKnown ? reply.stage : CorpsBattleStage::Truce;
  if (war.stage != CorpsBattleStage::Apply) war.isShowApplyRedPoint = true;  // for the next enrolment
  war.stageTiming = *reply.stageTiming;
  war.applyRuleData = *reply.rule;
  war.prepareStageData = *reply.prepareStage;
  war.isCombatant = reply.isCombatant;
  war.alliWins = reply.alliWins;
  // Reads the stage and the time of this reply's store, so it has to come after the stage is
  // assigned.
  StoreEnrolment(reply);

  const AvaPrepareStage& sides = war.prepareStageData;
  // While a side is not known, the player's headquarters is taken to be the left one and the
  // enemy's the right one.
  war.selfHQId = sides.mine ? sides.mine->baseId : CorpsBattleStore::leftHQId;
  war.enemyHQId = sides.other ? sides.other->baseId : CorpsBattleStore::rightHQId;
  // Every stage reply puts the player back at his own headquarters, so this needs the id from
  // above.
  war.garrisonPointId = war.stayPointId = war.selfHQId;
  war.isFieldFetched = false;
  // From Prepare on, the points and flags already held stay in place.
  if (war.stage >= CorpsBattleStage::Prepare) return;
  war.pointList.clear();  // what they have is the last war's
  war.flagList.clear();
}

}  // namespace

// Questions

bool CanFightInCorpsBattle() { return gCorpsBattleData.isCombatant && gCorpsBattleData.IsFieldOpen(); }

bool HasCorpsBattleStageEnded() {
  const TimingRecord& stage = gCorpsBattleData.stageTiming;
  // Allows one second beyond the end: a stage that ends at 100 seconds has ended once the server
  // time is past 101. A start of 0 means that no stage was told, and then none has ended.
  return stage.startTime > 0ms && timeutils::GetExactEnd(stage) + 1s < timeutils::ServerTime();
}

bool IsCorpsBattleLeader() { return IsOwnPlayer(gCorpsData.corpsInfo.ownerId); }

// The dot means something different in each stage. While enrolment runs, the leader sees it until
// the alliance has applied, other members only until they have looked. Later it is for combatants
// of a matched alliance: as long as the field is open, and in Settle until the reward is claimed.
bool IsShowCorpsBattleRedPoint() {
  if (!IsHasCorps() || !IsFuncOpen(FUNC_UNLOCK_TYPE::CorpsBattle)) return false;
  const CorpsBattleStore& war = gCorpsBattleData;
  if (war.stage == CorpsBattleStage::Apply) return !war.isApply && (IsCorpsBattleLeader() || war.isShowApplyRedPoint);
  if (!war.isMatch || !war.isCombatant) return false;
  return war.stage == CorpsBattleStage::Settle ? !war.prepareStageData.settleClaimed : war.IsFieldOpen();
}

int64_t GetBenefitsLevel() {
  if (!CanFightInCorpsBattle()) return 0;
  int64_t level = 0;
  for (const ct_corps_war_addition* row : Table<ct_corps_war_addition>().sortedBy(&ct_corps_war_addition::id)) {
    // Stops at the first level that is out of reach, so `pos_need` has to rise with the id. If
    // levels 1, 2 and 3 need 1, 3 and 5 points, then 4 prepared points give level 2. None reached
    // gives 0.
    if (row->pos_need > gCorpsBattleData.mineAlliance.preparedPoints) break;
    level = row->id;
  }
  return level;
}

int64_t GetCorpsBattleScore(const AvaSide& side) { return GrowScore(side.score, side.scoreSpeed, side.scoredAt); }
int64_t GetCorpsBattleScore(const AvaAlliance& alliance) {
  return GrowScore(alliance.score, alliance.scoreSpeed, alliance.scoredAt);
}

// Tasks

std::vector<TaskEntry<ct_corps_war_task>> GetCorpsBattleTask() {
  return ListWarTasks<ct_corps_war_task>(gCorpsBattleData.taskList);
}
std::vector<TaskEntry<ct_corps_war_task>> GetCorpsBattleTaskShow() {
  return ListUnclaimedWarTasks<ct_corps_war_task>(gCorpsBattleData.taskList);
}
int64_t GetCorpsBattleTaskRed() { return CountClaimableWarTasks<ct_corps_war_task>(gCorpsBattleData.taskList); }

void UpdateCorpsBattleTask(const std::vector<ServerTask>& tasks) { StoreWarTasks(gCorpsBattleData.taskList, tasks); }

// Screens

void OpenCorpsBattleMainWindow(Action onDone) {
  // The window opens from the reply, when the stage is already in the store.
  RequestCorpsBattleData([onDone] {
    OpenWindow(WindowId::CorpsBattle);
    if (onDone) onDone();
  });
}

void OpenCorpsBattleMap() {
  CorpsBattleStore& war = gCorpsBattleData;
  // Nothing blocks the screen while the field is fetched, so a second tap would switch the scene a second time.
  if (war.stage == CorpsBattleStage::Settle || IsOnItsWay<Protocol4205>()) return;
  // Marches left from an earlier visit are dropped before the scene is built.
  ForgetCorpsBattleMarches();
  const auto goThere = [] { ReplaceScene(host::SCENE_TYPE::SCENE_CORPS_BATTLE); };
  // A combatant of a matched alliance enters through the server, and the scene changes in the
  // callback. Anyone else goes there without that request.
  if (CanFightInCorpsBattle() && war.isMatch) return RequestEnterCorpsBattle(goThere);
  goThere();
}

void NoteCorpsBattleApplySeen() {
  // Holds until StoreStage meets a stage other than Apply, which raises the flag again for the
  // next enrolment.
  gCorpsBattleData.isShowApplyRedPoint = false;
  RefreshDot();
}

// Requests

void RequestCorpsBattleData(Action onDone) {
  SendQuietly(Protocol4201{}, [onDone](const Protocol4201Reply& reply) {
    // Stored before the event, whose listeners ask IsShowCorpsBattleRedPoint and would otherwise
    // see the former stage.
    StoreStage(reply);
    RefreshDot();
    if (onDone) onDone();
  });
}

void RequestApplyCorpsBattle(bool isApply, Action onDone) {
  constexpr int64_t apply = 1, withdraw = 2;
  SendOnceQuietly(Protocol4202{.operation = isApply ? apply : withdraw}, [=](const Protocol4202Reply&) {
    // The flag comes from what was asked for, not from the reply, whose content is not read.
    gCorpsBattleData.isApply = isApply;
    RefreshDot();
    if (onDone) onDone();
  });
}

void RequestCorpsBattleFormation(Action onDone) {
  SendQuietly(Protocol4203{}, [onDone](const Protocol4203Reply& reply) {
    gCorpsBattleData.attackList = reply.attack;
    gCorpsBattleData.defendList = reply.defend;
    PushEvent(EVENT_TYPE::e_event_type_corps_battle_formation_refresh);
    if (onDone) onDone();
  });
}

void RequestSaveCorpsBattleFormation(const HeroFormationMap& heroes, FormationSide side, Action onDone) {
  const bool attacks = side == FormationSide::Attack;
  // Heroes and side are copied into the callback, so the stored formation changes on the reply and
  // matches what was sent, even if the caller edits his map meanwhile.
  SendAlone(Protocol4204{.heroes = heroes, .attack = attacks}, [=] {
    (attacks ? gCorpsBattleData.attackList : gCorpsBattleData.defendList) = heroes;
    PushEvent(EVENT_TYPE::e_event_type_corps_battle_formation_refresh);
    if (onDone) onDone();
  });
}

void RequestCorpsBattleIntelligence(CorpsBattleInfo info, Action onDone) {
  SendQuietly(Protocol4206{.infoType = static_cast<int64_t>(info)}, [=](const Protocol4206Reply& reply) {
    // The kind that was asked for decides which part of the reply is read; the other two parts of
    // the store keep their former content.
    switch (info) {
      case CorpsBattleInfo::Overview: gCorpsBattleData.view = *reply.view; break;
      case CorpsBattleInfo::Reports: gCorpsBattleData.report = reply.report; break;
      case CorpsBattleInfo::Logs: gCorpsBattleData.logs = reply.logs; break;
    }
    if (onDone) onDone();
  });
}

void RequestCorpsBattleTaskReward(int64_t taskId, Action onDone) {
  SendOnceQuietly(Protocol4207{.taskId = taskId}, [taskId, onDone](const Protocol4207Reply& reply) {
    // Marked before the events below, so that listeners who count claimable tasks no longer find
    // this one.
    MarkWarTasksClaimed(gCorpsBattleData.taskList, taskId);
    ApplyAndShowAward(*reply.award);
    PushEvent(EVENT_TYPE::e_event_type_task_updated);
    if (onDone) onDone();
  });
}

void RequestCorpsBattleFinalReward(Action onDone) {
  SendOnceQuietly(Protocol4218{}, [onDone](const Protocol4218Reply& reply) {
    // Set here because the dot in Settle depends on it, and no new stage reply is awaited. The
    // next one overwrites it with the server's own word.
    gCorpsBattleData.prepareStageData.settleClaimed = true;
    ApplyAndShowAward(*reply.award);
    RefreshDot();
    if (onDone) onDone();
  });
}

void RequestCorpsWarPvpBattleFinish(const BattleFinishRecord& record, Action onDone) {
  const Protocol4211 request{.battleResult = record.battleResult,
                             .report = record.report,
                             .battleStar = record.battleStar,
                             .destroy = record.destroy,
                             .mineHeroes = record.mineHeroes,
                             .mineTroops = record.mineTroops,
                             .mineElite = record.mineElite,
                             .enemyBuildings = record.enemyBuildings};
  SendWarBattleFinish(request, gCorpsBattleData.battleResultData, std::move(onDone));
}

}  // namespace game
