/*
 * Keeps the drawn units in step with the messages about units and players. UpdateOneUnit makes,
 * refreshes or drops a figure as the view level wants it, and with it the tiles it covers and its
 * entry in the set of owners. Through that set, a change of a player finds his units. Single units
 * leave through RemoveOneUnit, so that tiles, owner and battle display are let go together.
 */
#include "screens/worldmap/view/window_620_units.h"
#include <limits>
#include "host/data_player.h"
#include "screens/worldmap/view/window_620_battles.h"
#include "screens/worldmap/view/window_620_camera.h"

namespace game {

SLGMapUnits::SLGMapUnits(SLGMapView& view) : Screen(view.window), view_(view) {
  using enum EVENT_TYPE;
  OnEvent<SlgUnitsNamed>([this](const auto& named) { UpdatePartUnits(named); });
  OnEvent<SlgUnitsRemoved>([this](const auto& removed) { RemoveUnits(removed); });
  OnEvent<SlgUnitsMoved>([this](const auto& moved) { FreeOldTiles(moved); });
  OnEvent<SlgUnitsInSight>([this](const auto& inSight) { RemoveAllBut(inSight); });
  OnEvent<SlgPlayersChanged>([this](const auto& changed) {
    for (const int64_t playerId : changed.playerIds) UpdateUnitsOf(playerId);
  });
  for (const EVENT_TYPE event : {e_event_type_player_castle_skin_update, e_event_type_player_name_board_skin_update}) {
    // Without a player the id is 0, under which SetOwner enters no unit, so nothing is updated.
    OnEvent(event, [this] { UpdateUnitsOf(host::DataPlayer::GetPlayerID().value_or(0)); });
  }
}

SLGUnitFigure* SLGMapUnits::FindFigure(int64_t unitId) {
  Drawn* drawn = FindOrNull(units_, unitId);
  return drawn ? &drawn->figure : nullptr;
}

void SLGMapUnits::UpdateObjectScale() const {
  const double scale = view_.camera->CameraScale();
  for (const auto& [unitId, drawn] : units_) drawn.figure.ScaleBack(scale);
}

// Drawing

void SLGMapUnits::UpdatePartUnits(const SlgUnitsNamed& named) {
  const int64_t levelId = view_.camera->ViewLevel().ID;
  for (const auto& [unitId, isChanged] : named.units) {
    const SLGUnitRecord* unit = GetSLGUnitById(unitId);
    if (!unit) continue;
    const Drawn* drawn = FindOrNull(units_, unitId);
    // An unchanged unit is drawn again if it has no figure yet or was drawn for another view
    // level. The battles hear of it in either case.
    if (isChanged || !drawn || drawn->levelId != levelId) UpdateOneUnit(*unit);
    view_.battles->UpdateUnit(*unit);
  }
}

void SLGMapUnits::UpdateOneUnit(const SLGUnitRecord& unit) {
  const ct_slg_hv_setting& level = view_.camera->ViewLevel();
  const std::optional<SLGUnitLook> look = FindUnitLook(unit, level);
  auto place = units_.find(unit.id);
  if (!look) {
    if (place != units_.end()) RemoveOneUnit(place);
    return;
  }
  if (place == units_.end()) place = units_.emplace(unit.id, Drawn{{view_.tiles, *this}}).first;

  Drawn& drawn = place->second;
  if (std::vector<MapTile> tiles = GetObjAllTilePos(unit); tiles != drawn.tiles) {
    // The old tiles are freed while the entry still lists them, before the new ones replace them.
    FreeTiles(place);
    drawn.tiles = std::move(tiles);
  }
  // Needed even if the tiles are the same, since FreeOldTiles may have given them up while the
  // entry still lists them.
  view_.tiles.Occupy(drawn.tiles, unit.id);
  SetOwner(place, look->ownerId);
  drawn.figure.Update(unit, *look);
  // This follows Update, which may just have turned the figure into an icon.
  drawn.figure.ScaleBack(view_.camera->CameraScale());
  drawn.levelId = level.ID;
}

// The set is sorted by player, so for player 7 the range from {7, min} to {7, max} holds exactly
// his units.
void SLGMapUnits::UpdateUnitsOf(int64_t playerId) {
  using Limits = std::numeric_limits<int64_t>;
  // A copy: with its owner in another alliance, the view level may hide a unit.
  const std::vector owned(owned_.lower_bound({playerId, Limits::min()}), owned_.upper_bound({playerId, Limits::max()}));
  // Each unit in the set has a figure, and a pass of this loop can remove only its own unit, so
  // at() finds the later ones.
  for (const auto& [ownerId, unitId] : owned) {
    // Most players come in one message with their cities, which were just drawn.
    if (units_.at(unitId).figure.ShowsOwner(GetSLGPlayerById(ownerId))) continue;
    if (const SLGUnitRecord* unit = GetSLGUnitById(unitId)) UpdateOneUnit(*unit);
  }
}

void SLGMapUnits::SetOwner(Units::iterator unit, int64_t ownerId) {
  const int64_t before = std::exchange(unit->second.ownerId, ownerId);
  if (before == ownerId) return;
  // A new unit had owner 0, for which there is no entry, and erasing it does nothing.
  owned_.erase({before, unit->first});
  if (ownerId != 0) owned_.emplace(ownerId, unit->first);
}

// Taking away

void SLGMapUnits::FreeTiles(Units::iterator unit) { view_.tiles.Free(unit->second.tiles, unit->first); }

// The entry is erased last, since the steps before it read its tiles and owner. The iterator
// returned lets RemoveAllBut go on.
SLGMapUnits::Units::iterator SLGMapUnits::RemoveOneUnit(Units::iterator unit) {
  FreeTiles(unit);
  SetOwner(unit, 0);
  view_.battles->ClearUnitHead(unit->first);
  return units_.erase(unit);
}

void SLGMapUnits::RemoveUnits(const SlgUnitsRemoved& removed) {
  for (const int64_t unitId : removed.unitIds) {
    if (const auto unit = units_.find(unitId); unit != units_.end()) RemoveOneUnit(unit);
  }
}

// The figure stays where it is until the unit is drawn again; only its tiles become free for
// others.
void SLGMapUnits::FreeOldTiles(const SlgUnitsMoved& moved) {
  for (const int64_t unitId : moved.unitIds) {
    if (const auto unit = units_.find(unitId); unit != units_.end()) FreeTiles(unit);
  }
}

// First marks, then sweeps. With 1, 2 and 3 drawn and 2 and 4 listed, 1 and 3 go, and 4 is passed
// over as it has no figure. The marks are cleared on the way, ready for the next reply.
void SLGMapUnits::RemoveAllBut(const SlgUnitsInSight& inSight) {
  for (const int64_t unitId : inSight.unitIds) {
    if (Drawn* drawn = FindOrNull(units_, unitId)) drawn->isListed = true;
  }
  for (auto unit = units_.begin(); unit != units_.end();) {
    unit = std::exchange(unit->second.isListed, false) ? std::next(unit) : RemoveOneUnit(unit);
  }
}

}  // namespace game
