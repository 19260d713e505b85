// The battlefield of the alliance war. The host opens it with its scene, to which OpenCorpsBattleMap leads.
#include <algorithm>
#include <utility>
#include "core/geometry.h"
#include "core/scenes.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "host/anim_node.h"
#include "host/event_classes.h"
#include "records/alliance/data_corps_battle_field.h"
#include "screens/alliance/war/corps_battle_point.h"
#include "screens/alliance/war/window_752_corps_battle_map_menu.h"
#include "screens/alliance/war/window_752_corps_battle_map_troops.h"
#include "screens/alliance/war/window_761_corps_battle_point_info.h"
#include "shared/players/player_icons.h"
#include "tables/ct_corps_config.h"
#include "tables/ct_corps_war_point.h"
#include "ui/timer.h"

namespace game {
namespace {

using enum EVENT_TYPE;

/// Everything on the map lies in it, in its coordinates.
constexpr const char* picture = "map_pic";
// The decorations in the picture are scaled by 1 / 2.5 = 0.4 in the constructor, so that they keep
// their own size while the picture grows.
constexpr double pictureScale = 2.5;
constexpr const char* decorations[] = {"yun2", "yun1",    "shuye1", "shuye2", "shuye3",
                                       "huo1", "xiaxue1", "sha1",   "da_yun"};
constexpr int64_t centerPointId = 13;

// The camera

/// Rows of ct_corps_config.
enum class CameraSetting { ArrivalZoom = 54, FocusZoom = 55, FocusSpeed = 56 };

// The number of the setting is the row's id, and the row keeps its value as text.
double Read(CameraSetting setting) { return ToReal(Table<ct_corps_config>().at(static_cast<int64_t>(setting)).value); }

/// In seconds.
double GetFocusTime(Offset from, Offset to) {
  constexpr double longest = 1.5;
  const double speed = Read(CameraSetting::FocusSpeed);
  // A speed of 1000 covers a distance of 600 in 0.6 seconds, while 3000 would take 3 and is cut to
  // 1.5. A speed of zero or less cannot be divided by and gives the longest time.
  return speed > 0 ? std::min(GetTwoPointDistance(from, to) / speed, longest) : longest;
}

// Only hands the move to the host as an event. A time of 0 makes it a jump, as Arrive uses it.
void MoveCamera(Offset target, CameraSetting zoom, double time) {
  constexpr int64_t positionAndZoom = 3;
  PushEvent(host::event_corps_battle_map_move{.m_fTransitionTime = time,
                                              .m_nModifyFlag = positionAndZoom,
                                              .m_fCameraZoom = Read(zoom),
                                              .m_posTarget = {target.x, target.y}});
}

void TellCameraMoves(bool moves) { PushEvent(host::event_set_corps_battle_camera_move{moves}); }

/// Nothing lies above the map but what always does, or passes by itself.
bool IsMapInSight() {
  // Any window besides these two counts as covering the map; an empty list leaves it in sight.
  return std::ranges::all_of(GetPlayerPlace().windows, [](WindowId window) {
    return window == WindowId::ResourcesBar || window == WindowId::ChatPreview;
  });
}

// A point

/// The building, and what floats above it and above the troops.
struct PointNodes {
  Kept building, label;
};

void DrawMark(const View& bubble, int64_t pointId) {
  const AvaMark* mark = FindOrNull(gCorpsBattleData.flagList, pointId);
  bubble.Skin("eff", GetCorpsPointColor(pointId));
  // The bubble stays hidden here because DrawBarePoint has hidden it before. A flag of zero or
  // less counts as no mark.
  if (!mark || mark->flag <= 0) return;
  bubble.Show("", true);
  bubble.Skin("symbol", GetCorpsMarkSkin(mark->flag));
  bubble.Text("symbol_label", mark->msg);
}

void DrawHolder(const View& building, int64_t pointId) {
  const CorpsBattleStore& war = gCorpsBattleData;
  const CorpsPointState state = GetPointState(pointId);
  // Relies on DrawBarePoint having hidden the base and the badge, so a free point needs nothing
  // more.
  if (state == CorpsPointState::Free) return;
  building.Show("bottom_build", true);
  building.Skin("bottom_build", GetCorpsPointColor(pointId));
  // Until the battle stage a held point shows its coloured base but no badge.
  if (war.stage < CorpsBattleStage::Battle) return;
  const AvaAlliance& holder = state == CorpsPointState::Own ? war.mineAlliance : war.otherAlliance;
  // For a point in the Npc state holder is the other alliance as well, but it is not read, as
  // nullptr goes in its place. For the other states the alliance's simple data must be there.
  UpdateAllianceIconAndName(building.At("badge_corps"), state == CorpsPointState::Npc ? nullptr : &*holder.simple);
}

/// Draws a point as it is while nothing is known of it. A headquarters never shows more.
void DrawBarePoint(const PointNodes& point, int64_t pointId) {
  // Only a player who can fight has a side, so for others a headquarters keeps its base hidden and
  // white. For a fighter his own is blue and the other red.
  const bool hasSide = gCorpsBattleData.IsHeadquarters(pointId) && CanFightInCorpsBattle();
  point.building.Play("", "idle");
  point.building.Show("bottom_build", hasSide);
  point.building.Skin("bottom_build", !hasSide ? "white" : pointId == gCorpsBattleData.selfHQId ? "blue" : "red");
  point.building.Show("badge_corps", false);
  point.label.Play("", "menu");
  point.label.Text("build_name", GetCorpsPointNameOnMap(pointId));
  for (const char* sign : {"war_symbol", "bubble_symbol", "shield_build"}) point.label.Show(sign, false);
}

/// It has no drawing of the whole: each event redraws the point that it names.
class WindowCorpsBattleMap final : public WindowBase, public FillsScene {
 public:
  WindowCorpsBattleMap() : WindowBase("map_corps_battle_ui.ani") {
    Scale(picture, pictureScale);
    for (const char* decoration : decorations) {
      // A decoration that the layout lacks is passed over.
      if (At(picture).Has(decoration)) At(picture).Scale(decoration, 1 / pictureScale);
    }
    parts = {troops_};

    OnEvent(host::EVENT_TYPE::e_event_corps_battle_scene_switch_head, [this] { Arrive(); });
    OnEvent(e_event_type_corps_battle_map_refresh, [this] { DrawAll(); });
    OnEvent(e_event_corps_battle_map_cancel_camera_move, [this] { DeletePointDelayAction(); });
    OnEvent<CorpsBattlePointRefresh>([this](const auto& changed) {
      // Ids of points start above 0, since selected_ and withMenu_ use 0 for none.
      if (changed.pointId > 0) RefreshPointAndMenu(changed.pointId);
    });
    OnEvent<CorpsBattleTroopArrived>([this](const auto& reached) {
      if (reached.pointId <= 0) return;
      // Closed before the test below, because IsMapInSight would count this window as covering the
      // map.
      CloseWindow(WindowId::CorpsBattlePointInfo);
      if (IsMapInSight()) RequestOpenPoint(reached.pointId);
    });
    OnEvent<CorpsBattlePointFocus>(
        [this](const auto& focus) { focus.pointId > 0 ? FocusCameraToPoint(*focus.pointId) : FocusSelfPos(); });
  }

 private:
  void OnOpen() override {
    // A reply kept from an earlier opening would otherwise give OfferMarch outdated march points
    // and durations.
    detail_.reset();
    DrawAll();
  }

  void OnClose() override { troops_->Close(); }

  /// For an opening and for a new stage, which can show troops that were hidden until then.
  void DrawAll() {
    DrawField();
    troops_->Open();
  }

  // Points

  void DrawField() {
    const CorpsBattleStore& war = gCorpsBattleData;
    // All this is cleared before the points are set up, because InitPoint ends in RefreshPoint,
    // which reads selected_ and fills shieldEnds_.
    selected_ = withMenu_ = 0;
    shieldEnds_.clear();
    points_.clear();
    for (const ct_corps_war_point& row : Table<ct_corps_war_point>()) InitPoint(row);

    // Only during preparation does a cloud cover the side on which the enemy's headquarters lies.
    const bool hidesEnemy = war.stage == CorpsBattleStage::Prepare;
    At(picture).Show("cloud_left", hidesEnemy && war.enemyHQId == CorpsBattleStore::leftHQId);
    At(picture).Show("cloud_right", hidesEnemy && war.enemyHQId == CorpsBattleStore::rightHQId);
  }

  void InitPoint(const ct_corps_war_point& row) {
    const View map = At(picture);
    const std::string labelNode = row.node + "_0";
    // A point needs both its building node and the label node of the same name with "_0" added.
    // Rows without them never enter points_, so an id from elsewhere has to be looked up before it
    // is used.
    if (row.node.empty() || !map.Has(row.node) || !map.Has(labelNode)) return;
    const PointNodes point{Kept(map.At(row.node)), Kept(map.At(labelNode))};
    for (const View node : {point.building, point.label}) {
      node.Skin("", row.model);
      node.Place("", GetCorpsPointPos(row.id));
    }
    point.label.Show("menu_btn", false);
    Row(point.building, *this).OnButton("build", [this, pointId = row.id] {
      // Ends the wait of a camera move under way, which would otherwise open its own point after
      // the one touched here.
      PushEvent(e_event_corps_battle_map_cancel_camera_move);
      if (CheckPointCanClick(pointId)) RequestOpenPoint(pointId);
    });
    // Must come before RefreshPoint, which finds the nodes through points_.
    points_.emplace(row.id, point);
    RefreshPoint(row.id);
  }

  void RefreshPoint(int64_t pointId) {
    const PointNodes* point = FindOrNull(points_, pointId);
    if (!point) return;
    // Starting from the bare look removes the badge, mark, fight and shield of an earlier state;
    // what holds now is then added on top.
    DrawBarePoint(*point, pointId);
    if (!gCorpsBattleData.IsHeadquarters(pointId) && GetPointData(pointId)) {
      DrawHolder(point->building, pointId);
      DrawMark(point->label.At("bubble_symbol"), pointId);
      point->label.Show("war_symbol", IsPointFoughtOver(pointId));
      if (const std::optional<seconds> end = GetPointProtectionEnd(pointId)) {
        // Remembered so that OnSecond can redraw the point once the time has passed.
        shieldEnds_[pointId] = *end;
        point->label.Show("shield_build", true);
      }
    }
    // The selection is played on the base, so it has to be visible even at a free point, where it
    // is otherwise hidden.
    if (pointId == selected_) point->building.Show("bottom_build", true);
    point->building.Play("bottom_build", pointId == selected_ ? "select" : "idle");
  }

  /// The server does not tell when a protection ends.
  void OnSecond() override {
    // The ids are gathered first, because erasing an entry inside the loop would invalidate the
    // iterator on which the loop stands.
    std::vector<int64_t> unshielded;
    for (const auto& [pointId, end] : shieldEnds_) {
      if (end <= timeutils::Now()) unshielded.push_back(pointId);
    }
    for (const int64_t pointId : unshielded) {
      // Erased before the redraw, as RefreshPoint may enter a new end for the same point, and
      // erasing afterwards would lose it.
      shieldEnds_.erase(pointId);
      RefreshPoint(pointId);
    }
  }

  // The selected point

  void RequestOpenPoint(int64_t pointId) {
    // OpenPointInfoUI reads the point with at(), which throws for an id that is not in points_.
    if (!points_.contains(pointId)) return;
    // Before the preparation, and for a player who takes no part, the window opens at once with an
    // empty reply and nothing is requested.
    if (gCorpsBattleData.stage < CorpsBattleStage::Prepare || !gCorpsBattleData.isCombatant)
      return OpenPointInfoUI(pointId, {});
    RequestPointMemberList(pointId, WhileOpen([this, pointId](const Protocol4213Reply& detail) {
                             OpenPointInfoUI(pointId, detail);
                             detail_ = detail;
                           }));
  }

  void OpenPointInfoUI(int64_t pointId, const Protocol4213Reply& defenders) {
    // With selected_ at 0 there are no orders, so RefreshPointAndMenu takes the menu away and
    // draws the point as unselected.
    const auto unselect = [this, pointId] {
      selected_ = 0;
      RefreshPointAndMenu(pointId);
    };
    OpenWindow(CorpsBattlePointInfoParams{.pointId = pointId,
                                          .touchPos = points_.at(pointId).building.OnScreen(),
                                          .defenders = defenders,
                                          .callback = WhileOpen(unselect)});
    // selected_ has already changed when the last point is redrawn, so that point loses its
    // selection. If none was selected, last is 0, and RefreshPoint ignores it.
    if (const int64_t last = std::exchange(selected_, pointId); last != pointId) RefreshPoint(last);
    RefreshPointAndMenu(pointId);
  }

  /// News of one point leave the menu of another alone, unless they change what it offers.
  void RefreshPointAndMenu(int64_t pointId) {
    RefreshPoint(pointId);
    // Without a selected point the list is empty, since 0 is not in points_.
    const std::vector<PointOrder> orders =
        points_.contains(selected_) ? GetPointOrders(selected_) : std::vector<PointOrder>();
    // Suppose point 5 is selected and has the menu. News of 7 ends here while the orders at 5 stay
    // the same, and rebuilds the menu of 5 if they differ. Once 7 is selected instead, withMenu_
    // is still 5, so the old menu no longer counts as current and is replaced.
    const bool isCurrent = withMenu_ == 0 || (withMenu_ == selected_ && orders == orders_);
    if (pointId != selected_ && isCurrent) return;

    // withMenu_ is cleared at the same time, so that it says none if the return below leaves the
    // point without a menu.
    if (const PointNodes* last = FindOrNull(points_, std::exchange(withMenu_, 0))) last->label.Show("menu_btn", false);
    if (orders.empty()) return;
    withMenu_ = selected_;
    orders_ = orders;
    DrawMenu(Row(points_.at(selected_).label.At("menu_btn"), *this), selected_, orders);
  }

  void DrawMenu(const Row& menu, int64_t pointId, const std::vector<PointOrder>& orders) {
    menu.Show("", true);
    // The animation is named after the number of entries.
    menu.Play("", std::to_string(orders.size()));
    int64_t place = 0;
    for (const PointOrder order : orders) {
      // Places count from 1, and the button ids below are the same numbers, so a touch on entry 2
      // leads to orders[1].
      const View button = menu.At("button", ++place);
      button.Skin("", GetPointOrderSkin(order));
      button.Text("name_label", tr(fmt::format("loc_corps_war_point_button_{}", static_cast<int>(order))));
      menu.At("event", place).Node().buttonID = std::to_string(place);  // the layout gives them none
    }
    // The handler keeps its own copy of the orders, so an entry still means what it showed when
    // the menu was drawn, even if orders_ changes.
    menu.OnButton("operation", {place, "button"}, [this, pointId, orders](const Button& entry) {
      Choose(orders[static_cast<size_t>(entry.id - 1)], pointId);
    });
  }

  void Choose(PointOrder order, int64_t pointId) {
    const AvaMarch* march = GetOwnMarch();
    const bool isWalking = march && march->state == ZULAvaMarchState::march_walking;
    // While the player's troop is walking, choosing the defenders is the only order that goes
    // through.
    if (isWalking && order != PointOrder::Defenders) return Warn("loc_corps_war_error_tips_7");
    selected_ = pointId;  // the touch that has pressed the entry may have closed the point's window
    GivePointOrder(order, pointId, detail_);
  }

  // The camera

  Offset PlaceOnScreen(int64_t pointId) const { return OnScreen(picture, GetCorpsPointPos(pointId)); }

  void Arrive() {
    RunLater(10ms, [this] {
      // Jumps to the centre first. FocusSelfPos then glides on to the player's troop, or does
      // nothing if he has none there, and the camera stays at the centre.
      MoveCamera(PlaceOnScreen(centerPointId), CameraSetting::ArrivalZoom, 0);
      FocusSelfPos();
    });
  }

  void FocusSelfPos() {
    const CorpsBattleStore& war = gCorpsBattleData;
    if (war.stage < CorpsBattleStage::Prepare || !war.isCombatant || !troops_->FindOwnTroop()) return;
    RunLater(100ms, [this] {
      // Looked up again after the delay, because the troop may have moved or gone in the meantime.
      if (const std::optional<Offset> troop = troops_->FindOwnTroop())
        MoveCamera(*troop, CameraSetting::FocusZoom, GetFocusTime(PlaceOnScreen(centerPointId), *troop));
    });
  }

  /// The point opens when the camera is there.
  void FocusCameraToPoint(int64_t pointId) {
    // Taken before the camera moves, since the place on the screen depends on where the camera
    // stands.
    const Offset target = PlaceOnScreen(pointId);
    const std::chrono::duration<double> time(GetFocusTime(GetScreenCenter(), target));
    // Drops the wait of an earlier focus, so that only the point chosen last opens.
    DeletePointDelayAction();
    MoveCamera(target, CameraSetting::FocusZoom, time.count());
    TellCameraMoves(true);
    if (!points_.contains(pointId)) return;
    // Rounded up to whole milliseconds, so that the timer does not run out before the move: 0.6004
    // seconds become 601 ms.
    focus_.Start(std::chrono::ceil<milliseconds>(time), [this, pointId] {
      TellCameraMoves(true);
      RequestOpenPoint(pointId);
    });
  }

  /// Gives up opening the point to which the camera is on its way.
  void DeletePointDelayAction() {
    // A touch on any building asks for this, even with no wait under way; the host is then told
    // nothing.
    if (!focus_.IsRunning()) return;
    focus_.Stop();
    TellCameraMoves(false);
  }

  const std::shared_ptr<CorpsBattleTroops> troops_ = std::make_shared<CorpsBattleTroops>(*this, picture);
  std::map<int64_t, PointNodes> points_;
  std::map<int64_t, seconds> shieldEnds_;    // of the points that show a shield
  int64_t selected_ = 0, withMenu_ = 0;      // points; 0 for none
  std::vector<PointOrder> orders_;           // that the menu offers
  std::optional<Protocol4213Reply> detail_;  // of the point that was opened last
  Timer focus_{*this};
};

}  // namespace
REGISTER_WINDOW(CorpsBattleMap, WindowCorpsBattleMap);

}  // namespace game
