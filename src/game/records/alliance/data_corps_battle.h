/// The alliance war. Two alliances are matched and fight for the points of a battlefield; the server leads them through
/// the stages. Here is the war as a whole, with its record; data_corps_battle_field.h has what happens on the field.
///
/// The code says "corps battle" for it, its tables and its kind of battle "corps war", and the messages "Ava": alliance
/// versus alliance.
#pragma once
#include "protocol/module_42_alliancewar.h"
#include "records/heroes/data_hero.h"
#include "records/tasks/task.h"

namespace game {

struct ct_corps_war_task;

namespace CorpsBattleStage {
inline constexpr int64_t Truce = 1;
inline constexpr int64_t Apply = 2;  // the leader enrols the alliance
inline constexpr int64_t Match = 3;
inline constexpr int64_t Prepare = 4;  // each side occupies its own half of the field
inline constexpr int64_t Battle = 5;
inline constexpr int64_t Crazy = 6;   // the same with more score for each point
inline constexpr int64_t Settle = 7;  // the field is closed, the reward waits
}  // namespace CorpsBattleStage

struct CorpsBattleStore {
  // The war, as RequestCorpsBattleData has fetched it
  int64_t stage = CorpsBattleStage::Truce;
  TimingRecord stageTiming;          // empty until it was fetched
  AllianceApplyRule applyRuleData;   // what the alliance has of what enrolling asks for
  bool isApply = false;              // the alliance has enrolled
  bool isMatch = false;              // … and has got an opponent
  bool isCombatant = false;          // the player takes part
  AvaPrepareStage prepareStageData;  // from the preparation on: the two sides
  milliseconds nextApplyTime{};      // when an alliance that is left out can enrol again
  int64_t alliWins = 0;              // wars that the alliance has won this month
  bool isShowApplyRedPoint = true;   // the player has not looked at the enrolment yet

  HeroFormationMap attackList, defendList;  // as last fetched or saved
  std::map<int64_t, ServerTask> taskList;   // rows of ct_corps_war_task
  AvaOverview view;                         // what RequestCorpsBattleIntelligence has fetched
  std::vector<AvaBattleReport> report;
  std::vector<AllianceLogLine> logs;
  Protocol4211Reply battleResultData;  // of the player's last battle

  // The battlefield, while the player takes part. The headquarters are points, too.
  bool isFieldFetched = false;  // since the war was last fetched, or messages were missed
  static constexpr int64_t leftHQId = 1, rightHQId = 25;
  static constexpr int64_t flagMaxNum = 10;  // points that can be marked
  int64_t selfHQId = leftHQId;
  int64_t enemyHQId = rightHQId;
  AvaAlliance mineAlliance, otherAlliance;
  std::map<int64_t, AvaPoint> pointList;
  std::map<int64_t, AvaMark> flagList;  // by point

  AvaPlayer player;               // the player's troop, with the mobility that marches cost
  int64_t stayPointId = 1;        // where it stands
  int64_t garrisonPointId = 1;    // what it garrisons, and where it returns to
  int64_t moveTargetPointId = 1;  // where it marches to

  std::map<int64_t, AvaMarch> playerMarchMap;   // by player: every troop that is under way
  std::map<int64_t, AvaMarch> refreshMarchMap;  // those of e_event_type_corps_battle_march_refresh
  std::vector<int64_t> deletedMarches;          // those of e_event_type_corps_battle_march_delete

  bool IsLeftSide() const { return selfHQId == leftHQId; }
  bool IsHeadquarters(int64_t pointId) const { return pointId == selfHQId || pointId == enemyHQId; }
  /// From the preparation until the score is settled.
  bool IsFieldOpen() const { return stage >= CorpsBattleStage::Prepare && stage <= CorpsBattleStage::Crazy; }
  bool CanMarkMore() const { return std::ssize(flagList) < flagMaxNum; }
};
extern CorpsBattleStore& gCorpsBattleData;

// Questions

/// The player can fight: he takes part, and the field is open.
bool CanFightInCorpsBattle();
/// The stage that the record knows is over, with a second to spare in which the server begins the next one.
bool HasCorpsBattleStageEnded();
/// Whether the player leads the alliance: its leader enrols it, sets the defenders and marks points.
bool IsCorpsBattleLeader();
/// The dot on every way to the war.
bool IsShowCorpsBattleRedPoint();
/// The defence bonus for the points that the alliance holds: a row of ct_corps_war_addition, 0 for none.
int64_t GetBenefitsLevel();
/// The score as it has grown since the server told it.
int64_t GetCorpsBattleScore(const AvaSide& side);
int64_t GetCorpsBattleScore(const AvaAlliance& alliance);

/// The tasks, claimable ones first, claimed ones last.
std::vector<TaskEntry<ct_corps_war_task>> GetCorpsBattleTask();
std::vector<TaskEntry<ct_corps_war_task>> GetCorpsBattleTaskShow();  // without the claimed ones
int64_t GetCorpsBattleTaskRed();                                     // how many can be claimed

// Screens

/// Fetches the war and opens its main window.
void OpenCorpsBattleMainWindow(Action onDone = {});
/// Goes to the battlefield, to fight or only to look at it. Closed once the war is settled.
void OpenCorpsBattleMap();
/// A member has seen that the alliance can enrol, and gets no more dot for it.
void NoteCorpsBattleApplySeen();

// Requests. None blocks the screen, except the saving of a formation and the start and the end of a battle.

/// Fetches the war. In the record, this puts the player's troop back at its headquarters: on the battlefield,
/// RequestEnterCorpsBattle has to follow.
void RequestCorpsBattleData(Action onDone = {});
/// Signs the alliance up, or withdraws it.
void RequestApplyCorpsBattle(bool isApply, Action onDone = {});
void RequestCorpsBattleFormation(Action onDone = {});
void RequestSaveCorpsBattleFormation(const HeroFormationMap& heroes, FormationSide side, Action onDone = {});

enum class CorpsBattleInfo { Overview = 0, Reports = 1, Logs = 2 };
void RequestCorpsBattleIntelligence(CorpsBattleInfo info, Action onDone = {});
/// Claims a task, 0 for all. Shows the award and pushes e_event_type_task_updated.
void RequestCorpsBattleTaskReward(int64_t taskId = 0, Action onDone = {});
/// Claims the reward of the whole war. Shows the award.
void RequestCorpsBattleFinalReward(Action onDone = {});

/// The end of a battle against a defender. `onDone` opens the result window, which reads `battleResultData`.
void RequestCorpsWarPvpBattleFinish(const BattleFinishRecord& record, Action onDone);

// Messages

/// Tasks whose progress has changed.
void UpdateCorpsBattleTask(const std::vector<ServerTask>& tasks);
void CorpsBattlePushHandler(const ServerMessage& message);

}  // namespace game
