/// The mine battle: three lands with points at which players gather munitions, one point each. Others may loot a point
/// or seize it, in a battle against the city of the player who holds it.
///
/// The code says "ore" for it, the messages and tables "mine", and the texts "armoury".
#pragma once
#include <set>
#include "protocol/module_43_mine.h"
#include "records/heroes/data_hero.h"
#include "records/tasks/task.h"

namespace game {

struct ct_mine_task;

/// Lands 1 and 2 have a place for the player and four points of others.
inline constexpr int64_t ownOrePlaceId = 0;
/// Land 3 has points that anybody can take, numbered from 1 through its pages.
inline constexpr int64_t orePageCount = 24, orePointsOnPage = 6;

/// What the player can do only a number of times, which come back one by one.
struct OreTimes {
  // Rows of ct_battle_config
  int64_t maxRow;
  std::optional<int64_t> intervalRow = {};  // absent when only the server gives them back

  int64_t remain = 0;
  milliseconds nextTime{};  // when the next one comes back

  int64_t Max() const;
};

struct OreStore {
  std::map<std::pair<int64_t, int64_t>, MinePoint> orePointDataList;  // by land and point: see GetOrePointData
  std::optional<MinePoint> ownPointData;  // the player's own one; without an occupier he does not gather there
  // Land 3 has pages. One of them produces more for a while.
  bool isDoublePageKnown = false;  // which comes with points
  int64_t curDoublePage = 1;
  int64_t nextDoublePage = 1;
  milliseconds doublePageEnd{};  // when the next one takes over
  // What the player looked at last, and comes back to
  int64_t lastLand = 0;  // the land, 0 for all of them
  int64_t lastPage = 1;

  OreTimes refresh{.maxRow = 249, .intervalRow = 250};    // other points to attack on lands 1 and 2
  OreTimes gather{.maxRow = 254};                         // points to take
  OreTimes challenge{.maxRow = 251, .intervalRow = 252};  // attacks on land 3

  bool hasFormation = false;  // both are fetched
  HeroFormationMap attackList;
  HeroFormationMap defendList;

  std::vector<ZULMineRecord> gatherLogList;       // newest first
  std::vector<ZULMineRecord> attackLogList;       // the player's own attacks, newest first
  std::set<int64_t> unfoldedReports;              // by id; they show their battles
  std::map<int64_t, Protocol4308Reply> rankList;  // by RankRange
  std::map<int64_t, ServerTask> taskList;         // by row of ct_mine_task

  // What the server has announced and the player has not fetched yet
  std::vector<int64_t> announcedTasks;
  std::vector<int64_t> announcedReports;

  MineFinishResult battleResultData;  // of the last finish
};
extern OreStore& gOreData;

/// Null for a point that was not fetched. The player's own point of land 1 or 2 is only in `ownPointData`.
const MinePoint* GetOrePointData(int64_t oreType, int64_t pointId);
/// The page that lies `step` pages on or, below 0, back. The first page follows the last.
int64_t TurnOrePage(int64_t page, int64_t step);
/// The share of his time that is over, from 0 to 1. timeutils::GetTimeLeft knows the rest.
double GetOreHoldingProgress(const MineOccupier& occupier);
/// What was gathered at the player's own point by now, in whole minutes of production. `stash` is what the server last
/// said.
int64_t GetOreGatheredAmount(const MinePoint& point);

/// The tasks, claimable ones first, claimed ones last.
std::vector<TaskEntry<ct_mine_task>> GetOreTaskList();
/// How many tasks can be claimed.
int64_t GetOreTaskRewardNum();
/// A task, a report or a gap in the formation waits.
bool IsShowOreRedPoint();

/// Gives back one of the times, if it is due. The mine's window does so every second for those that it shows.
void RegainOreTimes(OreTimes& times);

// Requests. Only the saving of a formation and the start and the finish of a battle block the screen.

/// Opens the mine battle where the player left it, or tells why it is locked.
void OpenOreMainWindow(Action onDone = {});
/// Fetches the player's own point, his attempts and his formation.
void RequestOreMainData(Action onDone = {});
/// Fetches the points of a land, or of a page of land 3. `refresh` asks for other points and spends one of its times.
void RequestEnterOreData(const Protocol4302& request, Action onDone = {});
/// Starts to gather at a point. The point itself changes with a message, as it does at the end.
void RequestStartGather(int64_t oreType, int64_t pointId);
void RequestFinishGather(Action onDone = {});

void RequestOreRankList(Action onDone = {});
void RequestOreTaskList(Action onDone = {});
/// Claims a task, 0 for all. Shows the award.
void RequestOreTaskReward(int64_t taskId, Action onDone = {});
/// Fetches the reports. `onDone` runs also when there are none.
void RequestOreIntelligence(Action onDone = {});

// Battles

/// Fetches both formations.
void RequestOreBattleFormation(Action onDone = {});
void RequestSaveOreBattleFormation(const HeroFormationMap& heroes, FormationSide side, Action onDone = {});

struct OreAttack {
  int64_t oreType;
  int64_t pointId;
  bool occupy;  // seizes the point instead of looting it; the player must have left his own one
};
/// Lets the player set the troops first. `onDone` runs once the battle scene has been asked for.
void RequestOreBattleStartFight(const OreAttack& attack, Action onDone = {});
/// `onDone` opens the result window, which gives the award in `battleResultData`.
void RequestOrePvpBattleFinish(const BattleFinishRecord& record, Action onDone);

// Messages

void OrePushHandler(const ServerMessage& message);

}  // namespace game
