/// The four-alliance scuffle. The alliances of a region meet on one map, where their members occupy points, scout them
/// and attack them: the city of the player who holds a point, or the computer's level there. Its stages are in the
/// event, ActivityType::corpsBattle4. Points are rows of ct_activity_corps_scrum_map.
///
/// The code says "scuffle" and "corps battle 4" for it, the messages and tables "scrum".
#pragma once
#include "protocol/module_47_scrum_war.h"
#include "records/heroes/data_hero.h"

namespace game {

struct Activity;
struct ct_activity_corps_scrum_rank;

/// What stands at a point: `type` of its row.
enum class ScufflePointType { Camp = 1, Resource = 2, Factory = 3, Headquarters = 4 };

inline constexpr int64_t scuffleSkillCount = 4;  // rows of ct_activity_corps_scrum_skill, from 1
inline constexpr int64_t scuffleAllianceCount = 4;

struct CorpsBattle4Store {
  int64_t activityId = 0;                            // whose map it is, by ChooseScuffle. 0 for the first open one
  bool isFetched = false;                            // over this connection; until then, the map is old or in parts
  std::map<int64_t, ScuffleAllianceEntry> alliance;  // by alliance
  std::map<int64_t, ScufflePointEntry> point;        // by point; one that is missing here is free
  std::vector<int64_t> changedPoints;                // points that have changed, for the map to draw and to forget
  HeroFormationMap attackList, defendList;
  int64_t chosenSkillId = 0;           // the skill that the player has chosen: a row of ct_activity_corps_scrum_skill
  Protocol4701Reply inspectData;       // the base that was scouted last
  Protocol4703Reply battleResultData;  // of the last battle
};
extern CorpsBattle4Store& gCorpsBattle4Data;

/// Whose map it is from now on. Nothing of an earlier visit stays, as each one fetches the map anew. Only the formation
/// does: it is always saved whole, so without it a change after a refused fetch would lose the other heroes.
void ChooseScuffle(int64_t activityId);
/// The event whose map it is, or null once that is over.
const Activity* GetScuffleEvent();
/// Null for a free point.
const ScuffleOccupier* FindScuffleOccupier(int64_t pointId);
/// The alliance that holds a point; null for a free one, and for one that is not among the four.
const AllianceSummary* GetCorpsBattle4PointAlliance(int64_t pointId);
/// Whether a building of the scouted base lies in ruins.
bool IsScoutedBuildingDestroyed(int64_t buildingId);
/// What the members get, from the first place to the last.
std::vector<const ct_activity_corps_scrum_rank*> GetScuffleRewards();

// Screens

/// Enters the map to fight. Without an alliance, or when the event is over, a toast says so and `onRefused` runs.
void EnterCorpBattle4Map(Action onRefused = {});
/// Goes to the map for a look before the fight. Its window fetches it.
void ReturnToScuffleMap();

// Requests

/// Fetches the open map anew; `scuffleRefetched` follows. Does nothing without an alliance, before that has a region
/// and once the event is over.
void RefetchCorpsBattle4Map();
inline const EventId scuffleRefetched = NewEvent();
/// Signs the alliance up, or withdraws it.
void RequestCorpsBattle4Applying(bool isApply, Action onDone = {});
void SaveScuffleFormation(const HeroFormationMap& heroes, FormationSide side);

/// Occupies a point of the scuffle; the alliance war has RequestPointOccupyOrGarrison. The point changes with a
/// message.
void RequestOccupyPoint(int64_t pointId);
/// Scouts a point of the scuffle: goes to its base. Its owner is then `owner` of gVisitData, as in any visit.
void RequestInspectCorps4Battle(int64_t pointId);
/// Attacks a point: the player sets the troops first, then the battle starts. `targetId` is the player who holds a camp
/// or headquarters, 0 for the computer.
void AttackScufflePoint(int64_t pointId, int64_t targetId = 0);
/// `onDone` opens the result window: the reply is then in `battleResultData`.
void RequestCorps4BattleOver(const BattleFinishRecord& record, Action onDone);

// Messages

void CorpsBattle4PushHandler(const ServerMessage& message);

}  // namespace game
