/*
 * Lets the player choose a place for his city or a boss by dragging a preview across the map. An
 * event starts the preview and locks the camera's input, dragging moves it from tile to tile and
 * checks the ground, and letting go opens a popup whose answer sends the request or drops the
 * preview. The chosen tile is kept in gSLGData, in one field for each kind, while preview_ holds
 * the node and whether the tile may be used.
 */
#include "screens/worldmap/view/window_620_placing.h"
#include <utility>
#include "core/guard.h"
#include "core/scenes.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "host/anim_node.h"
#include "host/data_player.h"
#include "host/scene_game.h"
#include "records/events/data_activity.h"
#include "records/worldmap/data_slg_server.h"
#include "screens/worldmap/view/slg_directions.h"
#include "screens/worldmap/view/window_620_camera.h"
#include "screens/worldmap/view/window_620_city_skin.h"
#include "shared/worldmap/slg_map_icons.h"
#include "tables/ct_slg_monster_assemble.h"
#include "ui/drag.h"
#include "ui/tip.h"

namespace game {
namespace {

using enum EVENT_TYPE;

constexpr milliseconds moment = 10ms;
constexpr int64_t confirmButton = 2;

// If the city is not among the known units, a bare record with its type and the player's id is
// enough to dress the preview. Without a player id it uses 0.
SLGUnitRecord GetOwnCity() {
  if (const SLGUnitRecord* city = GetSLGUnitById(gSLGData.selfUnitId)) return *city;
  return {.type = SLGObjectType::city, .city = SLGUnitCity{.pid = host::DataPlayer::GetPlayerID().value_or(0)}};
}

Offset FingerOn(const Button& button) {
  const host::Point finger = button.view.Node().touchLocation;
  return {finger.x, finger.y};
}

void PaintTile(const View& preview, int64_t number, bool isFree) {
  preview.At("tile_anim/tile_anim", number).Skin("", isFree ? "green" : "red");
}

}  // namespace

SLGMapPlacing::SLGMapPlacing(SLGMapView& view) : Screen(view.window), view_(view) {
  OnEvent(e_event_type_slg_prepare_move_city, [this] { PrepareMoveCity(); });
  OnEvent(e_event_type_slg_prepare_move_boss, [this] { PrepareBossCity(); });
  OnEvent(e_event_type_slg_hide_move_city_anim, [this] { HidePlacing(); });
  // A touch that has not grabbed the preview drops it, so the grip's press must have set grabbedAt
  // before this runs.
  OnEvent(host::EVENT_TYPE::e_event_scene_touch_begin, [this] {
    if (preview_ && !preview_->grabbedAt) HidePlacing();
  });
}

// The preview

void SLGMapPlacing::PrepareMoveCity() {
  if (!gSLGData.prepareMoveCityPos) return;
  // Begin creates the preview that the two calls below work on, so it has to come first.
  UpdateCitySkin(Begin(Kind::City, "slg_map_city.ani", *gSLGData.prepareMoveCityPos), GetOwnCity());
  ShowGrip();
  CheckMoveCityTileValid(*gSLGData.prepareMoveCityPos);
}

/// It begins on the player's own city, so no tile is free.
void SLGMapPlacing::PrepareBossCity() {
  view_.camera->MoveCameraToSelfPos();
  const MapTile* city = GetSLGSelfCityTile();
  if (!city) return;
  gSLGData.prepareMoveBossPos = *city;
  const std::string& model = Table<ct_slg_monster_assemble>().at(gSLGData.actBossCfgId).model;
  const View& boss = Begin(Kind::Boss, "slg_map_event_boss.ani", *city);
  boss.Load("body", model);
  boss.Skin("", "F20");
  Summon();
  ShowGrip();
  // Only the number of tiles is needed here, so any centre will do. isPlaceable stays false until
  // a drag has checked the ground, and confirming before that gives a warning.
  for (int64_t number = 1; number <= std::ssize(GetCityTilePos({})); ++number) PaintTile(boss, number, false);
}

const View& SLGMapPlacing::Begin(Kind kind, std::string_view layout, const MapTile& tile) {
  GetSceneGame()->SetCameraInputLock(true);
  const Placement placement{.zOrder = SLGZOrder::preview, .position = view_.tiles.grid.TileToMapPos(tile)};
  // Replaces a preview that is still there, together with its node.
  preview_ = Preview{kind, {view_.tiles.map, layout, placement}};
  LetDrag(kind == Kind::City ? "city" : "boss");
  // The popup comes up even if the player never drags. Starting the timer also drops an unlocking
  // that is still pending from a preview just hidden, so the camera stays locked.
  afterTouch_.Start(moment, [this] { ShowPopup(); });
  return preview_->node;
}

void SLGMapPlacing::ShowGrip() const {
  const View& node = preview_->node;
  node.Show("body_btn", true);
  node.Node("body_btn").setSwallowTouches(false);
  node.Show("tile_anim", true);
  node.Scale("tile_anim", 0.4);
}

/// Plays the summoning again and again: the end of the animation goes with the preview.
void SLGMapPlacing::Summon() {
  preview_->node.Node().playAnimation("summon", 0, /*hold=*/false,
                                      Guarded("a summoning", WhileOpen([this] { Summon(); })));
}

void SLGMapPlacing::HidePlacing() {
  preview_.reset();
  // The preview is gone at once, but the camera stays locked for another 10 ms, past the touch
  // that ended the placing.
  afterTouch_.Start(moment, [] { GetSceneGame()->SetCameraInputLock(false); });
}

// Dragging it

/// By its button alone: the popup lies above the map, and would keep the touch from a listener there.
void SLGMapPlacing::LetDrag(std::string_view button) {
  const Row node(preview_->node, *this);
  node.OnButton(button, Gesture::Press, [this](const Button& grip) {
    if (preview_) preview_->grabbedAt = FingerOn(grip);
  });
  node.OnButton(button, Gesture::Drag, [this](const Button& grip) { DragTo(FingerOn(grip)); });
  node.OnButton(button, Gesture::Release, [this] {
    // The exchange ends the grab and tells whether there was one. A press let go without any
    // movement therefore opens the popup again too.
    if (preview_ && std::exchange(preview_->grabbedAt, std::nullopt)) ShowPopup();
  });
}

void SLGMapPlacing::DragTo(Offset finger) {
  constexpr double slop = 10, cameraStep = 0.1;
  // The distance is measured from where the finger went down, not from the last event. Moves
  // within 10 of that point leave the preview on its last tile.
  if (!preview_ || !preview_->grabbedAt || !Drag{*preview_->grabbedAt, finger}.IsBeyond(slop)) return;
  // The preview goes to the clamped tile, while the camera below heads for the tile that is really
  // under the finger.
  const MapTile underFinger = view_.tiles.TileAt(finger), tile = ClampTile(underFinger, /*margin=*/1);
  preview_->node.Place("", view_.tiles.grid.TileToMapPos(tile));
  CheckMoveCityTileValid(tile);
  (preview_->kind == Kind::City ? gSLGData.prepareMoveCityPos : gSLGData.prepareMoveBossPos) = tile;

  // The camera creeps after a boss, which begins on a tile where it cannot stay.
  const Offset target = view_.camera->LastTarget(), boss = WithFractions(tile);
  // A city's preview never moves the camera. With a boss, the camera rests once its target is the
  // boss's own tile.
  if (preview_->kind == Kind::City || (target.x == boss.x && target.y == boss.y)) return;
  view_.camera->MoveCameraToPos(GetTwoPointDisPos(target, WithFractions(underFinger), cameraStep));
}

// One taken tile is enough to refuse the place, but the loop goes on so that every tile gets its
// colour.
void SLGMapPlacing::CheckMoveCityTileValid(const MapTile& centre) {
  preview_->isPlaceable = true;
  for (int64_t number = 0; const MapTile& tile : GetCityTilePos(centre)) {
    const bool isFree = IsFree(tile);
    PaintTile(preview_->node, ++number, isFree);
    if (!isFree) preview_->isPlaceable = false;
  }
}

// A tile without a level, with a negative one or with that of the king war centre is refused for
// both kinds. On the king war level only a city may stand, and only while that activity exists.
bool SLGMapPlacing::IsFree(const MapTile& tile) const {
  const std::optional<int64_t> level = GetMapTileLevelByPos(tile);
  if (!level || level < 0 || level == kingWarCentreLevel) return false;
  if (view_.tiles.IsTaken(tile) || view_.tiles.ForbidsCities(tile)) return false;
  return level != kingWarLevel || (preview_->kind == Kind::City && GetActivityByModuleId(ActivityType::kingWar));
}

// Confirming it

void SLGMapPlacing::ShowPopup() {
  // Needs a preview. The timer that leads here is started anew by HidePlacing, and a release
  // checks for itself.
  const bool isCity = preview_->kind == Kind::City;
  const Tip popup("slg_build_btn_push.ani");
  popup.Play("", "out");
  popup.Skin("", "btn2");
  popup.Text("btn_anim1/btn_label", tr("loc_pop_button_cancel"));
  popup.Text("btn_anim2/btn_label", isCity ? GetRelocationButtonText() : tr("loc_activity_slg_boss_call"));

  // Kind and payment are fixed when the popup opens, because the preview may be gone by the time
  // of the answer.
  const auto answer = [this, isCity, payment = GetSLGPayment(SLGItem::Relocation)](const Button& button) {
    // If the preview has gone meanwhile, even the confirm button counts as a cancel.
    const bool isConfirmed = button.id == confirmButton && preview_;
    isCity ? AnswerForCity(isConfirmed, payment) : AnswerForBoss(isConfirmed);
  };
  Row(popup, *this).OnButton("btn", {.count = 2, .node = "btn_anim"}, answer);
  popup.ShowAt(preview_->node.OnScreen(), {.offsetPos = {0, -30}, .levels = 1});
}

void SLGMapPlacing::AnswerForCity(bool isConfirmed, const SLGPayment& payment) {
  // Read before HidePlacing drops the preview. The test of isConfirmed comes first, since it
  // implies that there is one.
  const bool isPlaceable = isConfirmed && preview_->isPlaceable && gSLGData.prepareMoveCityPos;
  HidePlacing();
  PushEvent(e_event_type_close_floating_window);
  if (!isConfirmed) return;
  if (!isPlaceable) return Warn("loc_migrate_location_invalid");
  // The payment is checked last, so a bad place is reported before any lack of means.
  if (CheckSLGPayment(payment)) RequestSLGMoveCity(gSLGData.prepareMoveCityPos, payment);
}

void SLGMapPlacing::AnswerForBoss(bool isConfirmed) {
  // Unlike a city, a boss on a bad tile keeps its preview after the warning, and the player can
  // drag it on.
  if (isConfirmed && (!preview_->isPlaceable || !gSLGData.prepareMoveBossPos))
    return Warn("loc_migrate_location_invalid");
  PushEvent(e_event_type_close_floating_window);
  HidePlacing();
  if (!isConfirmed) return;
  // The tile is kept in gSLGData and not in the preview, so it can still be read after
  // HidePlacing.
  RequestSLGSendPlaceBoss(
      {.activityId = gSLGData.bossActId, .cfgId = gSLGData.actBossCfgId, .point = *gSLGData.prepareMoveBossPos});
}

}  // namespace game
