/// The way onto the map, and all that keeps it up to date. What the player orders there is in data_slg_requests.cpp.
#include "records/worldmap/data_slg_server.h"
#include <utility>
#include "core/among.h"
#include "core/network.h"
#include "core/own_player.h"
#include "core/scenes.h"
#include "core/toast.h"
#include "core/window_201_confirm_dialog.h"
#include "core/windows.h"
#include "records/alliance/data_corps.h"
#include "records/player/data_function_unlock.h"
#include "records/worldmap/data_slg_report.h"
#include "records/worldmap/slg_warning.h"

namespace game {
namespace {

using enum EVENT_TYPE;
using host::SCENE_TYPE;

// The ids that SLGPushHandler tells apart. Each belongs to the message struct with the same
// number, so a new message needs a constant here and a case there.
constexpr int64_t battleMessage = 26000, unitMessage = 26001, marchMessage = 26002, troopMessage = 26003,
                  militaryMessage = 26004, reportMessage = 26005, battleEndMessage = 26006;

/// Tells the player what he lacks.
bool MayEnterMap() {
  // IsFuncOpen shows its own tip, so only the lack of an alliance needs a warning here. A player
  // who fails on both counts sees just the first.
  if (!IsFuncOpen(FUNC_UNLOCK_TYPE::SLGMap, /*showTip=*/true)) return false;
  if (!IsHasCorps()) Warn("loc_slg_unlock_union");
  return IsHasCorps();
}

// The list is emptied before the event goes out. A listener that makes further marches end thus
// starts a fresh list, and no march is announced twice.
void AnnounceMarchesGone() { PushEvent(std::exchange(gSLGData.marchesGone, {})); }

/// The player's marches that have ended while the connection was lost.
std::vector<int64_t> GetOwnMarchesGone(const std::vector<SLGMarchRecord>& present) {
  // Only the player's own marches are compared. That another player's march is not in the list
  // proves nothing, as the entry tells what this player has on the map. The ids are collected
  // first, because removing while walking over the map of marches would upset the walk.
  std::vector<int64_t> gone;
  for (const auto& [marchId, march] : gSLGData.march) {
    if (IsOwnPlayer(march.senderId) && !IsAmong(marchId, present, &SLGMarchRecord::id)) gone.push_back(marchId);
  }
  return gone;
}

void TakeEntry(const Protocol6000Reply& entry) {
  gSLGData.mapId = entry.mapId;
  // An entry without descriptions leaves the known ones in place; one with descriptions replaces
  // them all.
  if (!entry.mapDesc.empty()) gSLGData.mapDesc.clear();
  for (const auto& [mapId, description] : entry.mapDesc) gSLGData.mapDesc[mapId] = description;
  UpdateSLGTroop(entry.troop);
  if (const auto gone = GetOwnMarchesGone(entry.march); !gone.empty()) {
    // The player's own marches are the very ones to go here, so they must not be kept.
    UpdateSLGMarchRemoved(gone, /*keepOwn=*/false);
    AnnounceMarchesGone();
  }
  UpdateSLGMarch(entry.march, /*announced=*/true);
  gSLGData.energyData = *entry.energy;
  gSLGData.slgGatherQueue = *entry.tramcar;
  // Replaced as a whole, so that a rally type which the entry no longer names falls away.
  gSLGData.assemblePower.clear();
  for (const auto& [rallyType, setting] : entry.assemblePower) gSLGData.assemblePower[rallyType] = setting;

  // The events wait until everything is stored, since a listener may read any part of the entry.
  PushEvent(e_event_type_slg_update_energy);
  if (!entry.march.empty()) PushEvent(e_event_type_slg_update_march);
}

void Announce(const SLGUnitNews& units) {
  PushEvent(units.moved);
  PushEvent(units.named);
}

// Units, players, alliances and marches are all stored before the first event. A listener that
// draws a unit can then look up its owner and his alliance, whatever order the reply had them in.
void TakeView(const Protocol6001Reply& view) {
  const SLGUnitNews units = UpdatePartSLGUnit(view.unit);
  const SlgPlayersChanged players = UpdateSLGPlayer(view.player);
  UpdateSLGAlliance(view.alliance);
  UpdateSLGMarch(view.march, /*announced=*/true);
  // This comes after UpdateSLGMarch, so that the marches of this very reply are already known when
  // the ids are compared.
  UpdateSLGMarchCompare(view.marchId);

  Announce(units);
  PushEvent(SlgUnitsInSight{view.unitId});
  AnnounceMarchesGone();
  if (!view.march.empty()) PushEvent(e_event_type_slg_update_march);
  if (!view.player.empty()) PushEvent(players);
  // Reset last, so that the listeners of the events above can still see that it was the player's
  // own city that moved.
  gSLGData.isSelfMoveCity = false;
}

// Server messages

void TakeBattle(const Message26000& battle) { PushEvent(GetSLGBlows(battle)); }

/// A unit that has moved is reported as removed from its old tile, and stays.
std::vector<int64_t> GetUnitsGone(const Message26001& change) {
  // Say a unit goes from tile 10,10 to 12,10. The message lists its id as removed, with 10,10
  // among the removed positions, but the stored unit already stands on 12,10, so it is not gone.
  // This works only after the new units are stored. Ids that are not known are skipped.
  std::vector<int64_t> gone;
  for (const int64_t unitId : change.removed) {
    const SLGUnitRecord* unit = GetSLGUnitById(unitId);
    if (unit && IsAmong(*unit->point, change.removedPos)) gone.push_back(unitId);
  }
  return gone;
}

void TakeUnits(const Message26001& change) {
  const SLGUnitNews units = UpdatePartSLGUnit(change.unit);
  const SlgPlayersChanged players = UpdateSLGPlayer(change.player);
  UpdateSLGAlliance(change.alliance);

  // GetUnitsGone compares with the new positions, so it must run after UpdatePartSLGUnit. The
  // removals are told before the units that have moved or come.
  PushEvent(SlgUnitsRemoved{GetUnitsGone(change)});
  Announce(units);
  if (!change.player.empty()) PushEvent(players);
  gSLGData.isSelfMoveCity = false;
}

void TakeMarches(const Message26002& change) {
  const SlgPlayersChanged players = UpdateSLGPlayer(change.player);
  UpdateSLGAlliance(change.alliance);
  // Removals go first, so a march that is in both lists ends up present with its new state. The
  // player's own marches are kept here; TakeTroops is what removes those.
  UpdateSLGMarchRemoved(change.removed, /*keepOwn=*/true);
  UpdateSLGMarch(change.march, /*announced=*/true);

  AnnounceMarchesGone();
  if (!change.march.empty()) PushEvent(e_event_type_slg_update_march);
  if (!change.player.empty()) PushEvent(players);
}

/// An empty list does not travel, so that the last slot is free shows only in the removal of its march.
void TakeGatherSlots(const Message26003& change) {
  std::vector<int64_t>& gatherers = gSLGData.slgGatherQueue.marchId;
  const auto hasEnded = [&](int64_t marchId) { return IsAmong(marchId, change.removed); };
  // A list that has come replaces the old one. With none, the ended marches are taken out: slots
  // held by 7 and 9 become just 7 when 9 is removed. If that changes nothing, no event is sent.
  if (!change.tramcarId.empty())
    gatherers = change.tramcarId;
  else if (std::erase_if(gatherers, hasEnded) == 0)
    return;
  PushEvent(e_event_type_slg_update_gather_queue);
}

void TakeTroops(const Message26003& change) {
  UpdateSomeSLGTroops(change.troop);
  // Here the removals come after the update, the other way round than in TakeMarches, so a march
  // in both lists ends up removed, even when it is the player's own.
  UpdateSLGMarch(change.march, /*announced=*/false);
  TakeGatherSlots(change);
  UpdateSLGMarchRemoved(change.removed, /*keepOwn=*/false);
}

void TakeMilitary(const Message26004& change) {
  UpdateSLGMilitary(change.military, change.boss);
  UpdateSLGMilitaryRemoved(change.removed);
  // The warnings are worked out only when the additions and the removals are both in, else they
  // would tell of rallies that have ended.
  UpdateSLGWarningTips();
  AnnounceMarchesGone();
  PushEvent(e_event_type_slg_update_military);
}

void TakeReports(const Message26005& news) {
  UpdateSLGReports(news);
  // The energy comes only with some messages, and without it the old figure stays. Its event is
  // sent either way.
  if (news.energy) gSLGData.energyData = *news.energy;
  PushEvent(e_event_type_mail_update);
  PushEvent(e_event_mail_data_modify);
  PushEvent(e_event_type_slg_update_energy);
}

/// Tells the player who has destroyed his city, and shows him where it stands now.
void OpenCityFlyWindow(const PlayerText& playerName) {
  // The same action serves both ways of closing the dialog, so the player is shown his city
  // whichever he takes.
  const Action showCity = [] { PushEvent(e_event_type_slg_move_self_pos); };
  OpenWindow(ConfirmDialogParams{.content = tr("loc_activity_slg_king_war_dead_content", playerName),
                                 .onOK = showCity,
                                 .onCancel = showCity,
                                 .title = tr("loc_activity_slg_king_war_dead_title"),
                                 .buttons = {tr("loc_confirm")},
                                 .buttonSkins = {"blue_kc1"}});
}

void TakeBattleEnd(const Message26006& end) {
  // One message leads to one outcome: the end of a monster battle goes before a defeated city. The
  // result is stored first, because the event itself carries nothing.
  if (end.monsterBattleEnd) {
    gSLGData.battleResult = *end.monsterBattleEnd;
    PushEvent(e_event_type_slg_battle_result);
  } else if (end.cityDefeated) {
    OpenCityFlyWindow(end.cityDefeated->name);
  }
}

}  // namespace

void EnterSLGMap(Action onEntered, Action onRefused) {
  // A refusal is answered at once, within this call, while `onEntered` has to wait for the server.
  if (!MayEnterMap()) {
    if (onRefused) onRefused();
    return;
  }
  // The scene changes only after the entry is stored, so the map opens with its troops and marches
  // in place.
  RequestIntoSLGMap([onEntered] {
    // `onEntered` is not called here but handed to the new scene. Without one, the scene is
    // changed without any JumpSceneBack, so that no empty action is passed on.
    if (onEntered) return ReplaceScene(SCENE_TYPE::SCENE_SLG_UNION, JumpSceneBack{onEntered});
    ReplaceScene(SCENE_TYPE::SCENE_SLG_UNION);
  });
}

void QuitSLGMap() {
  SendRequest(Protocol6002{}, [](const Protocol6002Reply&) {
    // The player has gone elsewhere, or stays on the map, which must not lose its figures then.
    if (IsReplyTooLate() || !IsInScene(SCENE_TYPE::SCENE_SLG_UNION)) return;
    // The event goes out while the map is still the shown scene, before the city takes its place.
    PushEvent(e_event_type_slg_quit);
    ReplaceScene(SCENE_TYPE::SCENE_MAIN_CITY);
  });
}

// On the map `run` is called before this returns, elsewhere only after the entry. When entry is
// refused, it is dropped without a call. Hence whatever it needs must be captured by value, as its
// callers here do.
void RunOnSLGMap(Action run) {
  if (IsInScene(SCENE_TYPE::SCENE_SLG_UNION)) return run();
  EnterSLGMap(std::move(run));
}

void MoveSLGCameraToTile(const SLGCameraJump& jump) {
  RunOnSLGMap([jump] {
    // The target is kept in the record, because the event carries none; it has to be there before
    // the event is sent.
    gSLGData.jumpTileParam = jump;
    PushEvent(e_event_type_slg_move_camera_to_tile);
  });
}

void ShowSLGTileFromNear(const MapTile& tile) {
  MoveSLGCameraToTile({.tile = tile, .moveTime = 800ms, .scale = GetSLGNearScale()});
}

void MoveSLGCameraToTroop(int64_t troopId) {
  RunOnSLGMap([troopId] {
    gSLGData.jumpTroopId = troopId;
    PushEvent(e_event_type_slg_move_camera_to_troop);
  });
}

void PrepareMoveBoss(int64_t activityId, int64_t bossCfgId) {
  RunOnSLGMap([=] {
    gSLGData.bossActId = activityId;
    gSLGData.actBossCfgId = bossCfgId;
    PushEvent(e_event_type_slg_prepare_move_boss);
  });
}

void RequestIntoSLGMap(Action onDone) {
  SendRequest(Protocol6000{}, [onDone](const Protocol6000Reply& reply) {
    TakeEntry(reply);
    if (onDone) onDone();
  });
}

void RequestSLGChangeView(const SLGViewArea& area, int64_t layer, Action onDone) {
  SendQuietly(Protocol6001{.area = area, .layer = layer}, [onDone](const Protocol6001Reply& reply) {
    TakeView(reply);
    if (onDone) onDone();
  });
}

void SLGPushHandler(const ServerMessage& message) {
  // Messages that report a failure are dropped here, so the handlers above can take their contents
  // as they are. Unknown ids are passed over.
  if (!message.IsSuccess()) return;
  switch (message.id) {
    case battleMessage: return TakeBattle(message.As<Message26000>());
    case unitMessage: return TakeUnits(message.As<Message26001>());
    case marchMessage: return TakeMarches(message.As<Message26002>());
    case troopMessage: return TakeTroops(message.As<Message26003>());
    case militaryMessage: return TakeMilitary(message.As<Message26004>());
    case reportMessage: return TakeReports(message.As<Message26005>());
    case battleEndMessage: return TakeBattleEnd(message.As<Message26006>());
    default: return;
  }
}

}  // namespace game
