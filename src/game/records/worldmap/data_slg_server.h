/// The way onto the shared world map, its requests and its server messages.
#pragma once
#include "records/worldmap/data_slg.h"

namespace game {

// Entering and leaving

/// Goes to the map. When it is closed to the player or he has no alliance, tells him so and goes on with `onRefused`.
void EnterSLGMap(Action onEntered = {}, Action onRefused = {});
/// Back to the city.
void QuitSLGMap();

// These enter the map first when another scene is shown. Whoever has asked may be closed by then.

void RunOnSLGMap(Action run);
void MoveSLGCameraToTile(const SLGCameraJump& jump);
/// Shows the tile from so near that the player can tap everything.
void ShowSLGTileFromNear(const MapTile& tile);
/// Shows the march of one of the player's troops, or the place where it is stationed.
void MoveSLGCameraToTroop(int64_t troopId);
/// Lets the player choose the tile for an event's boss, a row of ct_slg_monster_assemble.
void PrepareMoveBoss(int64_t activityId, int64_t bossCfgId);

/// Fetches what the player has on the map: troops, marches, energy and gather slots. The scene stays: EnterSLGMap goes
/// there.
void RequestIntoSLGMap(Action onDone = {});
/// Fetches what is in sight. `layer` is the zoom, a row of ct_slg_hv_setting.
void RequestSLGChangeView(const SLGViewArea& area, int64_t layer, Action onDone = {});

namespace SLGItem {
inline constexpr int64_t Recall = 180140007, Relocation = 180140008, Medkit = 140640001;
}
/// What some requests cost: one item, or its price in diamonds.
struct SLGPayment {
  int64_t itemId = 0;
  bool useDiamond = false;
};
/// Whether the player can buy one. If not, it offers him diamonds.
bool CheckDiamondsForSLGItem(int64_t itemId);
/// The item when the player owns one, else diamonds. A button that names the price keeps it for its tap.
SLGPayment GetSLGPayment(int64_t itemId);
/// Whether the player can pay. If he lacks the diamonds, it offers him some.
bool CheckSLGPayment(const SLGPayment& payment);

// Troops and marches

/// Sets a troop's heroes. With `dry` the troop stays as it is, and the reply is what it would be.
void RequestSLGCreateTeam(const Protocol6003& team, std::function<void(const SLGTroopRecord&)> onReply = {});
/// Shortens a troop's healing. The price is a number of diamonds or of medkits.
void RequestSLGTreatment(int64_t troopId, const Amount& price, Action onDone = {});
/// Sends a troop out. With `calcDuration` it stays, and the reply tells how long it would take.
void RequestSLGMarch(const Protocol6004& order, std::function<void(const Protocol6004Reply&)> onReply = {});
void RequestSLGSpeed(int64_t marchId, const SLGPayment& payment, Action onDone = {});
/// Calls a march back. It is free unless the march is on the road.
void RequestSLGRetreat(int64_t marchId, const std::optional<SLGPayment>& payment = {}, Action onDone = {});
void RequestSLGBuyEnergy(const SLGPayment& payment, int64_t count = 1, Action onDone = {});

// Rallies and reinforcements

void RequestSLGMilitary();
/// Sends a march away that has joined the player's rally.
void RequestSLGRefuseJoin(int64_t rallyMarchId, int64_t joinMarchId);
/// Saves what data_slg.h has stored for the type.
void RequestSetAssemblePower(int64_t rallyType);
/// Fetches whether and how the player's troops join rallies by themselves.
void RequestSLGAutoJoinInfo(Action onDone = {});
void RequestSetSLGAutoJoin(const Protocol6012& settings, Action onDone = {});
/// Ends the rallies that follow one another against an event's boss.
void RequestQuitAutoAssemble(int64_t activityId);
/// `place` is a city or a front.
void RequestGetSupportList(const SLGUnitRecord& place, std::function<void(const Protocol6035Reply&)> onReply);
void RequestRemoveSupport(const Protocol6036& support, Action onDone = {});

// Places

/// Finds a target of a kind, an SLGSearchType. Nothing happens when there is none.
void RequestSLGSearch(int64_t searchType, int64_t level, std::function<void(const MapTile&)> onFound);
/// Moves the player's city. Without a tile it leaves the king war, and goes back to where its shadow stands.
void RequestSLGMoveCity(const std::optional<MapTile>& tile, const SLGPayment& payment,
                        std::function<void(const MapTile&)> onMoved = {});
void RequestSLGSendPlaceBoss(const Protocol6013& boss);

// King war

void RequestGetBuildOccupyTime(const SLGUnitRecord& front, std::function<void(const Protocol6037Reply&)> onReply);
/// Who may receive a gift.
void RequestKingGiftCandidates(const Protocol6060& gift, std::function<void(const Protocol6060Reply&)> onReply);
void RequestAllocationKingWarItem(const Protocol6061& gift, Action onDone = {});

void SLGPushHandler(const ServerMessage& message);

}  // namespace game
