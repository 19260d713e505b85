/*
 * Decides what a tap or a jump to a troop leads to. SceneClick closes what is open, drops tiles
 * that take no tap, and passes the rest to Choose or, at view levels without map clicks, to
 * ShowSLGTileFromNear. Choose goes by the unit on the tile and the marches near it. A jump to a
 * garrisoned troop may have to wait for news: the tile is kept in troopTile_ until its unit is
 * known, then handled like a tap.
 */
#include "screens/worldmap/view/window_620_clicks.h"
#include <utility>
#include "core/scenes.h"
#include "core/text/localization.h"
#include "host/event_classes.h"
#include "records/worldmap/data_slg_server.h"
#include "screens/worldmap/slg_openers.h"
#include "screens/worldmap/targets/window_629_slg_union_select_tip.h"
#include "screens/worldmap/view/window_620_camera.h"
#include "screens/worldmap/view/window_620_marches.h"
#include "screens/worldmap/view/window_620_placing.h"
#include "screens/worldmap/view/window_620_selection.h"

namespace game {

using enum EVENT_TYPE;

SLGMapClicks::SLGMapClicks(SLGMapView& view)
    : Screen(view.window),
      view_(view),
      marker_(view.tiles.map, "slg_map_land_mark_flit.ani", {.zOrder = SLGZOrder::bubble}) {
  // The later handlers copy this action, since the local variable is gone once the constructor
  // returns.
  const Action hideMarker = [this] { marker_.Show("", false); };
  hideMarker();
  marker_.Text("name_label", tr("loc_slg_map_button_relocation"));
  Row(marker_, *this).OnButton("qiancheng", [hideMarker] {
    hideMarker();
    PushEvent(e_event_type_slg_prepare_move_city);
  });
  // A new touch also gives up a card that is still waiting, so that it does not open over what the
  // player does next.
  OnEvent(host::EVENT_TYPE::e_event_scene_touch_begin, [this, hideMarker] {
    hideMarker();
    troopTile_.reset();
  });
  OnEvent(e_event_type_slg_close_select_pos_effect, hideMarker);

  OnEvent<host::event_scene_clicked>([this](const host::event_scene_clicked& click) {
    SceneClick(view_.tiles.TileAt({click.m_posClick.x, click.m_posClick.y}));
  });
  OnEvent<SlgFoundTile>([this](const SlgFoundTile& found) { ShowSearchGuildAnim({found.x, found.y}); });
  OnEvent(e_event_type_slg_move_camera_to_tile, [this] { troopTile_.reset(); });
  OnEvent(e_event_type_slg_move_camera_to_troop, [this] { JumpToTroop(); });
  OnEvent(e_event_type_slg_update_part_units, [this] { OpenCardOfTroopTile(); });
}

void SLGMapClicks::SceneClick(const MapTile& tile) {
  // This clearing comes before the tile is checked, so even a tap on blocked ground closes the
  // floating window and drops the selected march.
  PushEvent(e_event_type_close_floating_window);
  arrow_.reset();
  view_.selection->ClearSelectMarch();
  // A unit outweighs the block: its tile can be tapped although scenery blocks it.
  const bool isBlocked = view_.tiles.UnitAt(tile) == 0 && view_.tiles.IsBlocked(tile);
  if (!view_.tiles.IsPlayable(tile) || isBlocked) return;
  if (view_.camera->ViewLevel().map_click != 0) return Choose(tile);
  ShowSLGTileFromNear(tile);
}

void SLGMapClicks::Choose(const MapTile& tile) {
  constexpr double reachOfMarch = 20;
  const int64_t unitId = view_.tiles.UnitAt(tile);
  const SLGUnitRecord* unit = unitId != 0 ? GetSLGUnitById(unitId) : nullptr;
  if (unit && unit->type == SLGObjectType::shadowCity) return;
  const std::vector marches = view_.marches->FindMarchesNear(view_.tiles.grid.TileToMapPos(tile), reachOfMarch);
  const Offset onScreen = view_.tiles.OnScreen(tile);

  // With no march near, a unit opens its card and a free tile gets the marker. One march and no
  // unit selects that march at once. Two marches, or one beside a unit, are ambiguous, so the
  // player chooses from a list with the unit last.
  if (marches.empty()) return unit ? OpenSLGMapTip(*unit, onScreen) : MarkFreeTile(tile);
  if (marches.size() == 1 && !unit) return view_.selection->SelectMarch(marches.front().id);
  SLGUnionSelectTipParams choice{.tipsList = {marches.begin(), marches.end()}, .worldPos = onScreen};
  if (unit) choice.tipsList.emplace_back(*unit);
  OpenWindow(choice);
}

void SLGMapClicks::MarkFreeTile(const MapTile& tile) const {
  // Set before the marker appears, because its button sends the move event without naming a tile.
  gSLGData.prepareMoveCityPos = tile;
  marker_.Place("", view_.tiles.grid.TileToMapPos(tile));
  marker_.Show("", true);
  marker_.Play("", "Animation");
  marker_.Text("coordinate_label", tr("loc_slg_map_coordinate", tile.x, tile.y));
  view_.placing->HidePlacing();
  PushEvent(e_event_type_close_floating_window);
}

void SLGMapClicks::ShowSearchGuildAnim(const MapTile& tile) {
  constexpr int64_t aboveTheMap = 30000;
  if (!arrow_) arrow_.emplace(*this, "slg_search_details_arrowhead.ani", Placement{.zOrder = aboveTheMap});
  arrow_->Scale("", 0.8);
  // The arrow hangs on this screen and not on the map, so the tile's place goes through screen
  // coordinates.
  arrow_->Place("", FromScreen("", view_.tiles.OnScreen(tile)));
}

void SLGMapClicks::JumpToTroop() {
  constexpr milliseconds moveTime = 500ms;
  troopTile_.reset();
  // Taking the id out leaves 0 behind, so one request causes one jump.
  const SLGTroopRecord* troop = GetSLGTroopById(std::exchange(gSLGData.jumpTroopId, 0));
  if (!troop || troop->marchId <= 0) return;
  const int64_t marchId = troop->marchId;
  // A march that is drawn can be selected right away, and nothing has to be awaited.
  if (const SLGMarchFigure* figure = view_.marches->FindFigure(marchId)) {
    const MapTile tile = view_.tiles.TileAt(view_.tiles.map.OnScreen("", figure->Model().PositionOf()));
    view_.camera->MoveCameraToPos(WithFractions(tile), moveTime);
    return view_.selection->SelectMarch(marchId);
  }
  const SLGMarchRecord* march = GetSLGMarchById(marchId);
  // Without a figure there is a known tile to go to only for a garrisoned troop; its card must
  // wait if the tile's unit is not known or the camera has to travel.
  if (!march || troop->state != SLGTroopState::garrisoning) return;
  const MapTile tile = *march->garrisoning->pos;
  // A camera that is there already does not move, and so brings no news to wait for.
  if (gSLGData.centerTile == tile && view_.tiles.UnitAt(tile) != 0) return SceneClick(tile);
  troopTile_ = tile;
  view_.selection->ClearSelectMarch();  // or the camera would go on following that one
  view_.camera->MoveCameraToPos(WithFractions(tile), moveTime);
}

/// Opens the card once the tile's unit is known, unless the player has opened a window by then. On its way there the
/// camera brings news of other places first.
void SLGMapClicks::OpenCardOfTroopTile() {
  if (!IsSceneView()) troopTile_.reset();
  // troopTile_ is emptied before SceneClick runs, so further unit news does not open the card
  // again.
  if (troopTile_ && view_.tiles.UnitAt(*troopTile_) != 0) SceneClick(*std::exchange(troopTile_, std::nullopt));
}

}  // namespace game
