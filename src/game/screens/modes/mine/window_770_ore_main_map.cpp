/*
 * Draws the map of the mine: the three lands side by side, or the points of the land in the
 * window's view. For each point ReadPoint works out who holds it, and the state it finds decides
 * the skins, the name and what the popup is told. A tap on a land only calls back to the window,
 * which changes the view after the server's reply; a tap on a point opens its popup from here. The
 * map writes one thing into the shared view: it clears `isMoving` when an animation ends.
 */
#include <utility>
#include "core/own_player.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "host/anim_node.h"
#include "records/modes/data_ore.h"
#include "records/player/data_player.h"
#include "screens/modes/mine/ore_land.h"
#include "screens/modes/mine/window_770_ore_main.h"
#include "screens/modes/mine/window_771_ore_point_info.h"
#include "tables/ct_mine.h"
#include "ui/controls/countdown.h"

namespace game {
namespace {

constexpr int64_t pointsOnJuniorLand = 5;

/// A point as the player finds it.
struct ShownPoint {
  int64_t id;
  OrePointState state;
  const MineOccupier* occupier;  // null for none

  bool HasBeatenPlayer() const {
    constexpr int64_t attackLost = 2;
    return occupier && occupier->attack == attackLost;
  }
};

// Gives null both for a missing point and for one that nobody holds, so callers need a single
// check.
const MineOccupier* OccupierOf(const MinePoint* point) {
  return point && point->occupier ? &*point->occupier : nullptr;
}

// His own point is found in two ways: on land 3 by the player id of its holder, on the other lands
// by the fixed id of his own place.
ShownPoint ReadPoint(int64_t land, int64_t id) {
  const MineOccupier* occupier = OccupierOf(GetOrePointData(land, id));
  const bool isOwn =
      land == seniorOreLand ? occupier && IsOwnPlayer(occupier->player->player->playerId) : id == ownOrePlaceId;
  if (!isOwn) return {id, occupier ? OrePointState::Occupied : OrePointState::Free, occupier};

  const std::optional<MinePoint>& own = gOreData.ownPointData;
  // His own point is read from its own record, and only if it lies on this land. While he gathers
  // on land 2, his place on land 1 therefore comes out as OwnFree.
  occupier = own && own->type == land ? OccupierOf(&*own) : nullptr;
  return {id, occupier ? OrePointState::OwnGathering : OrePointState::OwnFree, occupier};
}

// The skins of one point's parts. A null bubble hides the bubble.
struct PointSkins {
  const char *point, *base;
  const char* bubble = nullptr;
};

PointSkins GetPointSkins(OrePointState state, int64_t land) {
  switch (state) {
    // On land 3 a free point can be gathered at directly, as his own free place can elsewhere, so
    // both have the blue base.
    case OrePointState::Free: return {"white", land == seniorOreLand ? "blue" : "white"};
    case OrePointState::OwnFree: return {"green", "blue", "wait"};
    case OrePointState::OwnGathering: return {"green", "green", "collect"};
    case OrePointState::Occupied: break;
  }
  return {"red", "red", "fight"};
}

void DrawLandFacts(const View& land, const ct_mine& row) {
  const bool isGatheredAt =
      gOreData.ownPointData && gOreData.ownPointData->occupier && gOreData.ownPointData->type == row.id;
  land.Skin("", fmt::format("land{}", row.id));
  // "unlocked" plays while the land is still out of his reach: with a `max_power` of 5000 he needs
  // at least 5000, and 4999 is too little. A land with 0 is open to all and shows "none" as its
  // demand.
  land.KeepPlaying("", row.max_power <= gPlayerData.maxPower ? "ordinary" : "unlocked");
  land.Text("name_label", GetOreLandName(row.id) + (isGatheredAt ? "{C=#77E24D}" + tr("loc_armoury_occupying") : ""));
  land.Text("fight_label", tr("loc_armoury_ce_required"));
  land.Text("fight_number_label", row.max_power == 0 ? tr("loc_guild_none") : std::to_string(row.max_power));
  land.Text("time_label", tr("loc_armoury_occupy_time"));
  land.Text("time_number_label", std::to_string(row.max_time) + tr("loc_hour_long"));
  land.Text("speed_label", tr("loc_armoury_occupy_speed"));
  land.Text("speed_number_label", GetOreSpeedText(row.production));
  land.Text("lock_label", tr("loc_armoury_ce_not_enough"));
  land.Text("btn_anim/btn_label", tr("loc_armoury_enter"));
}

class OreMap final : public Screen {
 public:
  OreMap(WindowBase& window, OreView& view, std::function<void(int64_t)> enter)
      : Screen(window, "", "munition_sfactory_map.ani"), view_(view), enter_(std::move(enter)) {
    Node().setName("map");
    Node().setZOrder(-1);
    const Action comeToRest = [this] { view_.isMoving = false; };
    OnAnimationEnd("idle", [comeToRest] {
      comeToRest();
      PushEvent(host::EVENT_TYPE::e_event_trigger_event_enter_ore_main_ui);
    });
    OnAnimationEnd("land3_page", comeToRest);
    // These names have to match those that the window builds in Enter and ReturnToOverview.
    // Without a handler `isMoving` would stay set, and neither the back button nor the lands would
    // respond.
    for (int64_t land = 1; land <= seniorOreLand; ++land) {
      OnAnimationEnd(fmt::format("land{}_enter", land), comeToRest);
      OnAnimationEnd(fmt::format("land{}_return", land), comeToRest);
    }
  }

 private:
  void UpdateUI() override {
    if (view_.land == 0) return DrawLands();
    const int64_t count = view_.IsSeniorLand() ? orePointsOnPage : pointsOnJuniorLand;
    // Pages count from 1 and ids run on across them: with 6 points to a page, page 3 would begin
    // at (3 - 1) * 6 + 1 = 13. On the other lands the first slot is his own place.
    const int64_t firstId = view_.IsSeniorLand() ? (view_.page - 1) * orePointsOnPage + 1 : ownOrePlaceId;
    for (int64_t slot = 1; slot <= count; ++slot)
      DrawPoint(Row(At(fmt::format("build{}_anim", view_.land), slot), *this),
                ReadPoint(view_.land, firstId + slot - 1));
  }

  void DrawLands() {
    for (int64_t number = 1; number <= seniorOreLand; ++number) {
      const ct_mine* row = Table<ct_mine>().row(number);
      if (!row) continue;
      const Row land(At("land", number), *this);
      DrawLandFacts(land, *row);
      land.OnButton("qianwang", [this, number] {
        // Asked at the tap and not at the drawing, since the buttons stay in place while an
        // animation runs.
        if (!view_.isMoving) enter_(number);
      });
    }
  }

  void DrawPoint(const Row& node, const ShownPoint& point) {
    const PointSkins skins = GetPointSkins(point.state, view_.land);
    node.Play("", view_.IsDoublePage() ? "effect" : "idle");
    node.Skin("", skins.point);
    node.Skin("base_anim", skins.base);
    node.Skin("build_anim", GetOreBuildingSkin(view_.land));
    node.Show("bubble_anim", skins.bubble != nullptr);
    if (skins.bubble) node.Skin("bubble_anim", skins.bubble);
    node.Text("lose_label", tr("loc_armoury_lose_label"));
    node.Show("lose_label", point.state == OrePointState::Occupied && point.HasBeatenPlayer());
    DrawPointName(node.At("name_label"), point);

    const OrePointInfoParams shown{
        .oreType = view_.land, .pointId = point.id, .pointState = point.state, .isShowDouble = view_.IsDoublePage()};
    // The popup gets the point as it was drawn, by value, but its place on the screen is measured
    // at the tap. A holder who has beaten the player brings a warning instead of the popup.
    node.OnButton("jianzhu", [shown, isLost = point.HasBeatenPlayer(), place = View(node)] {
      if (isLost) return Warn("loc_armoury_lose_tips");
      OrePointInfoParams popup = shown;
      popup.touchPos = place.OnScreen();
      OpenWindow(popup);
    });
  }

  void DrawPointName(const View& label, const ShownPoint& point) {
    // ReadPoint gives OwnGathering only together with an occupier, so none is checked for here.
    if (point.state == OrePointState::OwnGathering)
      return ShowTimeLeft(*this, label, {.end = GetOreHoldingEnd(*point.occupier), .key = "loc_armoury_mine"});
    if (point.occupier) {
      const PlayerSummary& holder = *point.occupier->player->player;
      return label.Text("", tr("loc_armoury_others", holder.serverId, holder.name));
    }
    // Only a free point of lands 1 and 2 is called ruined, as in "loc_armoury_2_ruined". His own
    // free place there is "loc_armoury_2_empty", and a free point of land 3 is
    // "loc_armoury_3_empty".
    const bool isRuined = point.state == OrePointState::Free && !view_.IsSeniorLand();
    label.Text("", tr(fmt::format("loc_armoury_{}{}", view_.land, isRuined ? "_ruined" : "_empty")));
  }

  OreView& view_;
  const std::function<void(int64_t land)> enter_;
};

}  // namespace

std::shared_ptr<Screen> MakeOreMap(WindowBase& window, OreView& view, std::function<void(int64_t)> enter) {
  return std::make_shared<OreMap>(window, view, std::move(enter));
}

}  // namespace game
