/// The card war. Two alliances are matched, each with the cities of its members on one half of a map. Members attack
/// the cities of the other half and plunder their score. Its stages are in the event, ActivityType::rockoverBattle.
///
/// The code says "corps card" and "card war" for it, the messages and tables "table war" and "corps table".
#pragma once
#include "protocol/module_46_table_war.h"
#include "records/heroes/data_hero.h"
#include "records/tasks/task.h"

namespace game {

struct ct_corps_table_reward;
struct ct_corps_table_task;

using CardWarCities = std::map<int64_t, CardWarCity>;  // by point, 1 to 50

struct CorpsCardSide : CardWarSide {
  CardWarCities cities;
};

/// What was told of a war before its enemy was named.
struct EarlyCardWar {
  CardWarCities mine, other;
};

struct CorpsCardStore {
  CorpsCardSide mineAlliance, otherAlliance;
  std::map<int64_t, EarlyCardWar> earlyWars;  // by enemy
  int64_t atkCount = 0;                       // attacks that the player has left today
  std::vector<int64_t> upHeroId;              // hero models that cannot attack any more
  HeroFormationMap joinHeroes;                // who attacks next; every attack starts with nobody
  std::map<int64_t, ServerTask> tasks;        // by row of ct_corps_table_task
  int64_t clearNum = 0;                       // the round that was announced last: how often the enemy was cleared
  Protocol4611Reply battleResultData;         // of the last battle
};
/// It outlasts a reconnection, because the cities come only in messages. Another player's login empties it.
extern CorpsCardStore& gCorpsCard;

/// Whether a hero model cannot attack any more.
bool HasFoughtInCardWar(int64_t heroModelId);

/// The tasks, claimable ones first, claimed ones last. The scuffle's HUD shows them as well.
std::vector<TaskEntry<ct_corps_table_task>> GetCorpsCardTask();
std::vector<TaskEntry<ct_corps_table_task>> GetCorpsCardTaskShow();  // without the claimed ones
int64_t GetCorpsCardTaskRed();                                       // how many can be claimed

/// What the war brings: for a win, a tie, a defeat, and when no opponent was found.
std::vector<const ct_corps_table_reward*> GetCorpsCardRewardCfg();

// Screens

/// Fetches the map and goes there.
void OpenCorpsCardScene();
/// Announces a round that has begun since the last call.
void OpenClearWarTip();

// Requests

void RequestCorpsCardMap(Action onDone = {});
/// Signs the alliance up for an event, or withdraws it. The event is up to date when `onDone` runs.
void RequestCorpsCardSignUp(int64_t activityId, bool isApply, Action onDone = {});
/// Claims a task, 0 for all. Shows the award.
void RequestCorpsCardTaskReward(int64_t taskId, Action onDone = {});

/// Attacks a city: the player sets the troops first, then the battle starts.
void RequestCorpsCardBattle(const CardWarCity& city);
/// `onDone` opens the result window: the reply is then in `battleResultData`.
void RequestCorpsCardBattleFinish(const BattleFinishRecord& record, Action onDone);

// The report, which is fetched page by page and not kept
void RequestCorpsCardMembers(std::function<void(const std::vector<CardWarMemberStat>&)> onReply);
void RequestCorpsCardReports(int64_t playerId, std::function<void(const std::vector<CardWarReport>&)> onReply);
void RequestCorpsCardLog(std::function<void(const std::vector<AllianceLogLine>&)> onReply);

// Messages

void CorpsCardPushHandler(const ServerMessage& message);

}  // namespace game
