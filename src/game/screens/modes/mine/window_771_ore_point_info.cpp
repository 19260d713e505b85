#include "screens/modes/mine/window_771_ore_point_info.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "host/anim_node.h"
#include "records/modes/data_ore.h"
#include "screens/modes/mine/ore_land.h"
#include "shared/players/player_icons.h"
#include "tables/ct_mine.h"
#include "ui/map_popup.h"
#include "ui/screen_edges.h"

namespace game {
namespace {

constexpr Size fullBar{124, 13};

/// The animation that shows the buttons of the state.
const char* GetStateAnimation(OrePointState state, bool isSeniorLand) {
  switch (state) {
    case OrePointState::Free: return isSeniorLand ? "collect" : "destroy";
    case OrePointState::OwnFree: return "collect";
    case OrePointState::OwnGathering: return "stop";
    case OrePointState::Occupied: break;
  }
  return isSeniorLand ? "fight" : "rob";
}

const char* GetHolderKey(OrePointState state, bool isSeniorLand) {
  if (state == OrePointState::OwnGathering) return "loc_armoury_occupy";
  return state == OrePointState::Free && !isSeniorLand ? "loc_armoury_destroyed" : "loc_armoury_nobody";
}

/// A point of the mine as it was when the player tapped it, with what he can do there.
class WindowOrePointInfo final : public MapPopup<OrePointInfoParams> {
 public:
  WindowOrePointInfo() : MapPopup("munition_sfactory_build_btn_tips.ani") {
    Text("collect_anim/btn_label", tr("loc_armoury_button_occupy"));
    Text("stop_anim/btn_label", tr("loc_armoury_button_abandon"));
    Text("rob_anim/btn_label", tr("loc_armoury_button_loot"));
    Text("seize_anim/btn_label", tr("loc_armoury_button_seize"));
    Text("belong_label", tr("loc_armoury_belong"));
    Text("occupy_time_label", tr("loc_armoury_occupy_time"));
    OnButton("caiji", [this] { HasChanged() ? GoBack() : Occupy(); });
    OnButton("stop", [this] { LeaveOrePoint(ThenClose()); });
    OnButton("qiang", [this] { HasChanged() ? GoBack() : Attack(/*seizes=*/false)(); });
    OnButton("zhanling", [this] { HasChanged() ? GoBack() : LeaveOrePoint(Attack(/*seizes=*/true), params.oreType); });
  }

 private:
  void OnOpen() override {
    occupier_ = FindOccupier();
    isCounting_ = IsHeldNow();
  }

  std::optional<MineOccupier> FindOccupier() const {
    const std::optional<MinePoint>& own = gOreData.ownPointData;
    const MinePoint* point = GetOrePointData(params.oreType, params.pointId);
    if (params.pointId == ownOrePlaceId) point = own ? &*own : nullptr;
    return point && point->type == params.oreType && point->occupier ? std::optional(*point->occupier) : std::nullopt;
  }
  /// Somebody else holds it than when he tapped it. The reply to a search brings other rivals under the same numbers.
  bool HasChanged() const {
    const auto holder = [](const auto& occupier) { return occupier ? occupier->player->player->playerId : 0; };
    return holder(FindOccupier()) != holder(occupier_);
  }

  bool IsHeldNow() const { return occupier_ && timeutils::ServerTime() < GetOreHoldingEnd(*occupier_); }

  void UpdateUI() override {
    constexpr int64_t doubled = 2;  // whatever the page really multiplies by
    const ct_mine& land = Table<ct_mine>().at(params.oreType);
    const bool isSeniorLand = params.oreType == seniorOreLand;
    Play("", GetStateAnimation(params.pointState, isSeniorLand));
    Show("add_label", params.isShowDouble);
    Text("build_label", GetOreLandName(land.id));
    Skin("build_icon", GetOreBuildingSkin(land.id));
    Text("speed_label", "{T=rich/btn_consume_12_munition.png}" +
                            GetOreSpeedText(land.production * (params.isShowDouble ? doubled : 1)));
    Text("state_label", tr(GetHolderKey(params.pointState, isSeniorLand)));
    DrawTime(isCounting_ ? timeutils::GetTimeLeft(GetOreHoldingEnd(*occupier_)) : std::chrono::hours(land.max_time), 1);
    if (occupier_) DrawOccupier(*occupier_->player);
    PlaceBesidePoint();
  }

  void DrawTime(seconds time, double share) {
    Text("time_label", timeutils::FormatDaysAndTime(time));
    DrawOreBar(At("exp_progress"), fullBar, share);
  }

  void DrawOccupier(const PlayerWithAlliance& holder) {
    const PlayerSummary& player = *holder.player;
    const View allianceLabel = At("unionlabel");
    Text("name_label", player.name);
    UpdatePlayerHeadAndFrame(At("player_anim"), player, "world_chat");
    UpdateAllianceIconAndName(At("icon_union"), holder.alliance ? &*holder.alliance : nullptr, &allianceLabel);
    Text("player_anim/lv_label", tr("loc_hero_level", player.level));
    Text("server_label", tr("loc_server_num", player.serverId));
  }

  /// Puts the popup to the left of the point, unless the safe area ends there.
  void PlaceBesidePoint() {
    constexpr double gap = 30;
    const double scale = Node("board").getScale();
    const Size size{SizeOf("board").width * scale, SizeOf("board").height * scale};
    const Offset center = GetScreenCenter(), topLeft = GetSafeAreaEdge({-1, 1});
    Offset corner{params.touchPos.x - center.x - gap, std::min(params.touchPos.y - center.y, topLeft.y - size.height)};
    const bool standsRight = corner.x < 0 && corner.x < topLeft.x + size.width;
    if (standsRight) corner.x += 2 * gap;
    Anchor("board", {standsRight ? 0.0 : 1.0, 0});
    Place("", corner);
    SetClickBoundBoxSizeCenter(size.width, size.height,
                               {corner.x + (standsRight ? size.width : -size.width) / 2, corner.y + size.height / 2});
  }

  void OnSecond() override {
    if (!isCounting_) return;
    if (!IsHeldNow()) return GoBack();
    DrawTime(timeutils::GetTimeLeft(GetOreHoldingEnd(*occupier_)), GetOreHoldingProgress(*occupier_));
  }

  // What the player has begun goes on when the popup closes: he must not lose his point without getting the next.

  Action ThenClose() {
    return WhileOpen([this] { GoBack(); });
  }

  /// The popup closes before the reply, or a second tap would end the gathering that the first one begins.
  void Occupy() {
    const std::optional<MinePoint>& own = gOreData.ownPointData;
    const bool gathers = IsGatheringAt(own);
    // After a lost connection the map may still show his own point as free: he would be asked to leave it for itself.
    if (gathers && own->type == params.oreType && own->id == params.pointId) return GoBack();
    if (gOreData.gather.remain <= 0) return Warn("loc_armoury_attack_max");
    const Action start = [point = params, close = ThenClose()] {
      close();
      RequestStartGather(point.oreType, point.pointId);
    };
    gathers ? LeaveOrePoint(start, params.oreType) : start();
  }

  Action Attack(bool seizes) {
    return [attack = OreAttack{params.oreType, params.pointId, seizes}, close = ThenClose()] {
      RequestOreBattleStartFight(attack, close);
    };
  }

  std::optional<MineOccupier> occupier_;  // of the point that is shown
  bool isCounting_ = false;               // his time was running at the opening
};

}  // namespace
REGISTER_WINDOW(OrePointInfo, WindowOrePointInfo);

}  // namespace game
