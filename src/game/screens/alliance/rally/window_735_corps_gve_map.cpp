/*
 * Shows a rally's target as a map of buildings that the members attack, with the shared map data
 * as its source. UpdateUI places one slot for each building and hides those left from a larger
 * target. Taps look the building up again by its level, because its state may have changed since
 * it was drawn. The data must be fetched before the window opens, and closing brings the city's
 * HUD back to its usual form.
 */
#include "screens/alliance/rally/window_735_corps_gve_map.h"
#include "core/network.h"
#include "core/row_or_blank.h"
#include "core/scenes.h"
#include "core/text/localization.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_rally.h"
#include "screens/hud/player/window_900_player_info_hud.h"
#include "screens/social/chat/window_321_chat_preview.h"
#include "tables/ct_h3o_levels.h"
#include "ui/screen_edges.h"

namespace game {
namespace {

constexpr const char* pictureNode = "building_anim";

// The slots in the animation count from 1, so index 0 is "build1".
std::string GetSlotName(size_t index) { return fmt::format("build{}", index + 1); }

struct BuildingLook {
  const char *skin, *animation, *stateKey;
};

// Any state other than the two named ones gets the ordinary look, which matches the default case
// of a tap.
BuildingLook GetBuildingLook(int64_t state) {
  if (state == RallyBuildingState::Destroyed) return {"die", "dead2", "loc_gve_destroy_already"};
  if (state == RallyBuildingState::UnderAttack) return {"attacking", "push", "loc_gve_under_attack"};
  return {"ordinary", "push", "loc_gve_idel"};
}

// A building that is no longer in the map data counts as destroyed, so a late tap on it starts no
// attack.
int64_t GetBuildingState(int64_t level) {
  const std::optional<size_t> index = FindRallyBuilding(level);
  return index ? gGVEData.rallyMapData.point[*index].state : RallyBuildingState::Destroyed;
}

void DrawBuilding(const View& slot, const RallyTargetBuilding& building) {
  constexpr double badgeBeforeName = 12;
  const ct_h3o_levels& row = RowOrBlank<ct_h3o_levels>(building.level);
  const BuildingLook look = GetBuildingLook(building.state);
  slot.Skin("", look.skin);
  slot.Skin(pictureNode, row.skin);
  slot.Hold(pictureNode, look.animation, 0);
  slot.Text("destroy_label", tr(look.stateKey));
  slot.Text("name_label", tr(row.loc_name));
  slot.Text("lv_label", row.level);
  // The badge stands left of the name, whose width depends on its text, so this has to follow the
  // text. A name at x 100, 60 wide and anchored at 0.5, begins at 70, which puts the badge at 58.
  const double nameLeft =
      slot.PositionOf("name_label").x - slot.SizeOf("name_label").width * slot.AnchorOf("name_label").x;
  slot.Place("lv", {nameLeft - badgeBeforeName, slot.PositionOf("lv").y});
}

/// The buildings of a rally's target, which its members attack one by one. The HUD stands around it.
class WindowCorpsGVEMap final : public WindowBase {
 public:
  WindowCorpsGVEMap() : WindowBase("ui_hud_battle_gve.ani") {
    parts = {MakeRallyAttackLog(*this, target_)};
    CoverScreen(At("mask/mask_camera"));
    Width("mask/blueBoard", GetScreenSize().width);
    PlaceAtEdges(*this, {"left_center", "right_center", "left_bottom", "right_bottom"});
    ClosesOn("huicheng");
    OnButton("jia", [this] { AskToBuyRallyAttack(*this); });
    RedrawOn({EVENT_TYPE::e_event_type_gve_rally_update_map_point});
    OnEvent(EVENT_TYPE::e_event_type_is_has_corps_change, [this] {
      if (!IsHasCorps()) RunAsAwaited([this] { GoBack(); });  // nobody stays there without an alliance
    });
  }

  void GoBack() override {
    constexpr host::SCENE_TYPE city = host::SCENE_TYPE::SCENE_MAIN_CITY;
    // Outside the city, leaving means changing the scene; in the city the window just closes.
    IsInScene(city) ? WindowBase::GoBack() : ReplaceScene(city);
  }

 private:
  void OnOpen() override {
    const RallyDetail* detail = GetRallyDetailDataById(gGVEData.rallyMapData.rallyId);
    // Without a detail there is no target, and UpdateUI then shows neither numbers nor buildings.
    target_ = detail ? std::optional(*detail->rally->gve) : std::nullopt;
    OpenHudParts(parts);
    if (target_) Play("", "enter");
  }

  void Fetch() override { RequestRallyMapData(gGVEData.rallyMapData.rallyId); }

  void OnClose() override {
    // The map had opened these HUD parts with parameters of its own. They are opened again with
    // those for the city, and the army window, which belongs to the map, is closed.
    OpenWindow(PlayerInfoHudParams{.skinName = "hud", .animationName = "Push"});
    OpenWindow(ChatPreviewParams{.offsetX = 60, .animationName = "idle"});
    CloseWindow(WindowId::BattleHeroArmy);
  }

  void UpdateUI() override {
    constexpr double plusAfterCount = 10;
    const RallyMapData& map = gGVEData.rallyMapData;
    const auto destroyed = std::ranges::count(map.point, RallyBuildingState::Destroyed, &RallyTargetBuilding::state);
    for (const char* label : {"progress_anim/progress_label", "fight_log_anim/desc_label"})
      Text(label, target_ ? tr("loc_gve_destroy_schedule", destroyed, std::ssize(map.point)) : "");
    Text("progress_anim/number_label", target_ ? tr("loc_h3o_times_left", map.profile->attackRemain) : "");
    // The plus sign follows the number, whose width varies, so it is placed after the text is
    // written.
    PlaceAfter("progress_anim/plus_anim", "progress_anim/number_label", plusAfterCount);
    Show("city_anim/reddot", false);

    const size_t count = target_ ? map.point.size() : 0;
    // The slots used so far are kept across openings. If a target with 5 buildings is followed by
    // one with 3, the loop still runs to 5 and hides the last two.
    usedSlots_ = std::max(usedSlots_, count);
    // The loop also ends at the first slot that the animation does not have, so surplus buildings
    // are not drawn.
    for (size_t index = 0; index < usedSlots_ && Has(GetSlotName(index)); ++index) {
      const Row slot(GetRallyBuildingSlot(*this, index), *this);
      slot.Show("", index < count);
      if (index < count) DrawSlot(slot, map.point[index]);
    }
  }

  void DrawSlot(const Row& slot, const RallyTargetBuilding& building) {
    const Offset onMap{static_cast<double>(building.posX), static_cast<double>(building.poxY)};
    // The building's position is given in the map's coordinates. It goes through the screen's into
    // those of the slot's parent, as the two nodes need not share an origin or scale.
    slot.Place("", slot.Parent().FromScreen("", OnScreen("map", onMap)));
    DrawBuilding(slot, building);

    // A touch plays the button's own animations, which show the building whole.
    const View picture = slot.At(pictureNode);
    // The level is captured instead of the state, so each touch asks for the present state. A
    // building destroyed after the drawing is held as a wreck as well.
    const Action keepWreck = [picture, level = building.level] {
      if (GetBuildingState(level) == RallyBuildingState::Destroyed) picture.Hold("", "dead2", 0);
    };
    for (const Gesture touch : {Gesture::Press, Gesture::Drag, Gesture::Exit, Gesture::Enter, Gesture::Release})
      slot.OnButton("jianzhu", touch, keepWreck);
    slot.OnButton("jianzhu", [this, keepWreck, picture, level = building.level] {
      // The wreck is restored before the tap is answered, since the tap too has set off the
      // button's animation.
      keepWreck();
      TapBuilding(picture, level);
    });
  }

  void TapBuilding(const View& picture, int64_t level) {
    // Only a building that is neither destroyed nor under attack opens the attack bubble; the
    // other two cases just tell the player why not.
    switch (GetBuildingState(level)) {
      case RallyBuildingState::Destroyed: return Inform("loc_gve_tips_destroyed");
      case RallyBuildingState::UnderAttack: return Warn("loc_gve_tips_under_attack");
      default: return ShowRallyAttackBubble(*this, picture, level);
    }
  }

  std::optional<RallyTarget> target_;  // as it was at the opening: the map outlasts the end of its rally
  size_t usedSlots_ = 0;               // by the largest target so far, whose buildings a smaller one has to hide
};

}  // namespace
REGISTER_WINDOW(CorpsGVEMap, WindowCorpsGVEMap);

View GetRallyBuildingSlot(const View& window, size_t index) { return window.At(GetSlotName(index)); }

// Buildings are identified by their level. The result is an index into the present map data,
// absent if no building has that level, and should be used before the data is fetched anew.
std::optional<size_t> FindRallyBuilding(int64_t level) {
  const std::vector<RallyTargetBuilding>& buildings = gGVEData.rallyMapData.point;
  const auto found = std::ranges::find(buildings, level, &RallyTargetBuilding::level);
  return found == buildings.end() ? std::nullopt : std::optional<size_t>(found - buildings.begin());
}

}  // namespace game
