/// The battlefield of the alliance war: its points, and what the player orders there. An order is followed by
/// messages that change the record and redraw the map. Points are rows of ct_corps_war_point.
#pragma once
#include "records/alliance/data_corps_battle.h"

namespace game {

// Points

/// Null for a point of which the server has told nothing.
const AvaPoint* GetPointData(int64_t pointId);
enum class CorpsPointState { Free, Own, Enemy, Npc };
/// Who holds the point; Free when nothing is known.
CorpsPointState GetPointState(int64_t pointId);
/// How many points are in that state, without the headquarters.
int64_t CountPoints(CorpsPointState state);
/// Until when the point cannot be attacked; absent for one that is not protected now.
std::optional<seconds> GetPointProtectionEnd(int64_t pointId);

/// Whether the player can select the point: during the preparation, each side has only its own half.
bool CheckPointCanClick(int64_t pointId);
/// There is something to order at the point.
bool CheckShowPointMenu(int64_t pointId);
bool IsPointFoughtOver(int64_t pointId);

// Troops

/// Null while the player's troop is at its garrison.
const AvaMarch* GetOwnMarch();
/// Where the march leads, or has led; absent for one without a route.
std::optional<int64_t> GetMarchDestination(const AvaMarch& march);
/// The player's troop stands there, and is not on its way to another.
bool CheckStayInPoint(int64_t pointId);
/// Whether the player's troop defends the point. False for the headquarters, and until the battle has begun.
bool IsGarrisoningPoint(int64_t pointId);
bool IsAttackedInGarrison(int64_t pointId);

// Orders

/// Fetches the points, the two alliances, the player's troop and his tasks. The marches follow in a message.
void RequestEnterCorpsBattle(Action onDone = {});
/// To be called before RequestEnterCorpsBattle by whoever has missed messages: those that follow do not name the
/// marches that have ended meanwhile.
void ForgetCorpsBattleMarches();
/// Marches to a point, which costs mobility.
void RequestStartMarch(int64_t pointId, Action onDone = {});
/// Stops the troop on its way or, with `back`, sends it home from where it stands.
void RequestCancelMarch(bool back);
enum class PointAction { Occupy = 0, Garrison = 1, CancelGarrison = 2 };
void RequestPointOccupyOrGarrison(int64_t pointId, PointAction action);
/// Attacks a defender: the player sets the troops first, then the battle starts. `targetId` is a player or a row of
/// ct_corps_war_npc.
void RequestCorpsBattleStartFight(int64_t pointId, int64_t targetId);

/// Fetches who defends a point, and how far it is.
void RequestPointMemberList(int64_t pointId, std::function<void(const Protocol4213Reply&)> onReply);

// Mobility

/// The mobility that a march costs in this stage.
int64_t GetMarchCost();
/// Whether the player has the mobility for a march. In the last stage of the battle he needs none.
bool CanPayForMarch();
/// How much mobility can be bought in this stage, including what was bought already.
int64_t GetMobilityBuyLimit();
bool CanBuyMobility();
/// The next price depends on this purchase, so there is one at a time.
void RequestBuyMobility(int64_t count, int64_t diamonds);
/// Adds 1 mobility if that is due, or cuts it down to its cap. It makes up for no missed steps, so the battlefield's
/// HUD calls it every second.
void UpdatePlayerMobility();

// For the leader

/// Fetches the members who take part, with the points that they defend.
void RequestPointGarrisonList(std::function<void(const Protocol4215Reply&)> onReply);
/// Sets who defends a point.
void RequestGarrisonPoint(int64_t pointId, const std::vector<int64_t>& playerIds);
/// Marks a point for all members.
void RequestPointFlag(int64_t pointId, const AvaMark& mark);
void RequestCancelPointFlag(int64_t pointId);

}  // namespace game
