/*
 * Shows a ring of buttons and a nameplate at the object selected in the scene, and keeps both in
 * place as the object and the camera move. A selection event runs Select, which finds the
 * building's record, lists its operations and draws them; OnUpdate then refreshes the position and
 * the skins that change. A tap has to pass LetsPress before its operation runs. Buttons count from
 * 1 and operations_ from 0, and the conversions between them have to stay in step. Guides point at
 * a button either by its place in the ring or by its operation.
 */
#include "core/scenes.h"
#include "core/text/localization.h"
#include "host/anim_node.h"
#include "host/data_building.h"
#include "host/data_library.h"
#include "host/data_player.h"
#include "host/event_classes.h"
#include "host/game_script_handler.h"
#include "host/platform.h"
#include "host/scene_game.h"
#include "records/city/data_building.h"
#include "records/city/data_building_garrison.h"
#include "records/city/data_city_layout.h"
#include "records/player/data_guide.h"
#include "screens/city/buildings/building_operations.h"
#include "screens/city/garrison/garrison_card.h"
#include "shared/guide/guide_focus.h"
#include "ui/guide_lock.h"
#include "ui/window.h"

namespace game {
namespace {

namespace DataBuilding = host::DataBuilding;
using namespace host::ENUM_GAME_DEF;

constexpr double belowOrigin = 12;  // of its object stands the menu

bool HasMenu(const host::SceneGame& game) {
  // While the layout is edited there is a menu too, except in the mode that deletes.
  if (game.GetGameType() == GAME_CITY_LAYOUT) return gCityLayoutData.viewState != CityLayoutMode::Delete;
  return game.GetGameType() == GAME_CITY || game.GetGameType() == GAME_RESOURCE_POINT;
}

std::optional<SelectedBuilding> FindBuilding(const host::SceneGame& game, int64_t objectId) {
  const auto object = game.GetObjectByObjID(objectId);
  // An object without a building record counts as not found, so a SelectedBuilding has both.
  const std::optional<ZULBuilding> record = object ? getZULBuildingByObj(*object) : std::nullopt;
  return record ? std::optional(SelectedBuilding{object, *record}) : std::nullopt;
}

host::Point RenderPositionOf(const host::SceneGame& game, const host::CityObject& object) {
  const host::Point origin = object.GetOrigin();
  return game.GetRenderPosition(origin.x, 0, origin.y);
}

struct Nameplate {
  std::string name, level;
};

Nameplate GetNameplate(const SelectedBuilding& building) {
  const ZULBuilding& record = building.record;
  const int64_t weaponId = DataBuilding::getSuperWeaponModelId(record.id);
  // A super weapon has its own name and level, which go before those of the building that holds
  // it.
  if (const auto weapon = weaponId > 0 ? DataBuilding::getSuperWeaponSetById(weaponId) : std::nullopt) {
    return {tr(weapon->strValue("namekey")), tr("loc_level_num", weapon->intValue("level"))};
  }
  const auto row = DataBuilding::GetSelfBuildingDataByGroupID(record.modelId, record.level);
  // Without a table row the name stays empty, but the level is still known from the record.
  if (!row) return {"", tr("loc_level_num", record.level)};
  const bool isRemovable = row->intValue("sub_type") == host::ENUM_BUILDING_SUBTYPE::EBS_REMOVABLE;
  const bool isObstacle = building.object->GetObjectCustomType() == host::ENUM_OBJECT_TYPE::OBJECT_OBSTACLE;
  // The two tests are separate: the subtype in the table decides the name, the type of the object
  // decides the level text. An obstacle shows the hq_level of its row in place of a level of its
  // own.
  return {tr(isRemovable ? DataBuilding::getObstacleName(record.modelId, record.nation) : row->strValue("namekey")),
          isObstacle ? tr("loc_clean_level_info", row->intValue("hq_level")) : tr("loc_level_num", record.level)};
}

/// The ring of buttons. It is drawn once for each selection, and every frame only follows its object.
class Menu final : public Screen {
 public:
  explicit Menu(WindowBase& window) : Screen(window, "", "ui_building_menu.ani") {
    constexpr int64_t aboveTheCity = 1'000'001;
    Node().setZOrder(aboveTheCity);
    Show("", false);
    OnEvent<host::event_select_build>([this](const auto& selection) { Select(selection.m_nBuildID); });
    OnEvent<host::event_scene_do_change_camera>([this](const auto& camera) { FollowZoom(camera.m_fCurScale); });
    OnEvent(host::EVENT_TYPE::e_event_scene_exit, [this] { Unselect(); });
    OnEvent<host::event_trigger_action_focus_building_operation_button>(
        [this](const auto& focus) { TakeFocus(focus.m_buttonId); });
    OnEvent<host::event_trigger_action_focus_ui_node>([this](const auto& focus) {
      if (focus.m_windowId != host::WINDOW_TYPE::LAYER_CITY_BUILDING_MENU || !Has(focus.m_nodePathName)) return;
      PushEvent(host::event_trigger_layer_focus_button{Node(focus.m_nodePathName).shared_from_this()});
    });
  }

 private:
  // The selection

  void Select(int64_t objectId) {
    const auto game = GetSceneGame();
    // Outside peace the event is ignored altogether, and an earlier selection stays as it is.
    if (game && !game->IsPeaceGame()) return;
    objectId_ = objectId;
    // Cleared before the early return below, so that no operations of the previous object remain
    // when nothing is found.
    operations_.clear();
    selected_ = game && HasMenu(*game) ? FindBuilding(*game, objectId) : std::nullopt;
    Show("", selected_.has_value());
    if (!selected_) return;

    // An object that is not at peace still gets its nameplate and a ring, but no operations.
    if (selected_->object->IsInPeaceGame()) operations_ = ListBuildingOperations(*game, *selected_);
    DrawButtons();
    DrawNameplate(*game);
    FollowObject(*game);
    host::LWEnergyManager::beginHighUsage("ui", 3);
    PointAtGuidedOperation();
  }

  void Unselect() {
    const auto game = GetSceneGame();
    // Only tells the object; the menu's own selection is not changed here.
    if (const auto object = game ? game->GetObjectByObjID(objectId_) : nullptr) object->setUnSelected();
  }

  void Press(int64_t number) {
    // LetsPress has effects of its own and goes first, so a pointed button lets go of the guide
    // even if no operation belongs to it.
    if (!LetsPress(number) || number > std::ssize(operations_)) return;
    const SelectedBuilding building = *selected_;  // a copy: the operation may select another
    RunBuildingOperation(operations_[static_cast<size_t>(number - 1)], building);
  }

  // Drawing

  void DrawButtons() {
    const bool isAtPeace = selected_->object->IsInPeaceGame();
    // The animation is chosen by the number of buttons, so four operations play "4". A building
    // that is being placed has a ring of its own, and "1" serves an object that is not at peace.
    const std::string ring = !isAtPeace ? "1" : IsBeingPlaced(selected_->record) ? "new2" : TextOf(operations_.size());
    // The guide hears of the menu after the ring has played, when the buttons have reached their
    // places.
    PlayThen("", ring, [this] { AnnounceToGuide(); });
    Show("button1", isAtPeace);
    int64_t number = 0;
    for (const int64_t operation : operations_) {
      const OperationLook look = GetOperationLook(operation, *selected_);
      const View button = At("button", ++number);
      button.Skin("", look.skin);
      button.Text("menuLabel", *look.caption ? tr(look.caption) : "");
    }
    Row(*this).OnButton("operation", {number, "button"}, [this](const Button& button) { Press(button.id); });
  }

  void DrawNameplate(const host::SceneGame& game) {
    constexpr double nameMargins = 80, levelMargins = 5;
    const ZULBuilding& record = selected_->record;
    const View plate = At("buildInfo");
    const bool isHired = record.modelId == host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_EMPLOYATTACKBARRCK;
    plate.Play("", isHired ? "shuzishengjichuxian1" : "shuzishengjichuxian");

    const Nameplate texts = GetNameplate(*selected_);
    plate.Text("buildName", texts.name);
    plate.Text("buildLevel", texts.level);
    // The frame grows with the name but does not shrink below its layout width: a name 60 wide
    // asks for 140, which is used only if the layout's frame is narrower.
    plate.Width("buildNameKuang", std::max(nameFrameWidth_, plate.TextSize("buildName").width + nameMargins));
    plate.Width("buildLevelKuang", plate.TextSize("buildLevel").width + levelMargins);

    const bool hasHero = IsGarrisonUnlocked(record) && FindGarrisonHero(record);
    plate.Show("hero_card", hasHero);
    if (hasHero) ShowGarrisonHero(plate.At("hero_card"), record);

    if (IsBeingPlaced(record)) return plate.Place("", ownPlateOffset_);
    const host::Point icon = selected_->object->GetAnimIconPoint(), origin = RenderPositionOf(game, *selected_->object);
    // The plate is placed relative to the menu, which itself stands belowOrigin under the object,
    // so that much is added back. With the origin at height 100 and the icon at 150, the menu is
    // at 88 and the plate at 62 above it, which is 150 again at scale 1.
    plate.Place("", {icon.x - origin.x, icon.y - origin.y + belowOrigin});
  }

  void OnUpdate(double /*elapsed*/) override {
    const auto game = selected_ ? GetSceneGame() : nullptr;
    // The object may have left the scene while it is still selected here; the menu then stays
    // where it was.
    if (!game || !game->GetObjectByObjID(objectId_)) return;
    for (size_t index = 0; index < operations_.size(); ++index) {
      if (!HasChangingSkin(operations_[index])) continue;
      const View button = At("button", static_cast<int64_t>(index) + 1);
      const std::string skin = GetOperationLook(operations_[index], *selected_).skin;
      // Set only when it differs, so that a skin is not applied anew every frame.
      if (skin != button.Node().getCurrentSkinName()) button.Skin("", skin);
    }
    FollowObject(*game);
  }

  /// At the lower edge of the map the menu moves up, so that its buttons can be reached.
  void FollowObject(const host::SceneGame& game) {
    constexpr double ringDepth = 95;
    const host::Point origin = RenderPositionOf(game, *selected_->object);
    const double scale = Node().getScale(), y = origin.y - belowOrigin;
    // How far the ring would reach below the map. At scale 1, with the origin at 100 and the map's
    // edge at 20, y is 88, the ring reaches down to -7, and the menu moves up by 27.
    const double overhang = std::max(game.GetMapContentRect().y - (y - ringDepth * scale), 0.0);
    Place("", {origin.x, y + overhang * scale});
  }

  /// The host scales the layer with the camera, and the menu is to grow less than the city.
  void FollowZoom(double cameraScale) {
    constexpr double share = 0.7;
    // At camera scale 2 the menu gets 0.85 and so appears at 1.7; at 0.5 it gets 1.3 and appears
    // at 0.65. Zero is answered apart, as it would be a divisor.
    Scale("", cameraScale == 0 ? 0 : (1 + (cameraScale - 1) * share) / cameraScale);
  }

  // The guides

  void AnnounceToGuide() {
    // The selection may be gone by the time the ring's animation ends.
    if (!selected_) return;
    PushEvent(host::event_trigger_event_building_operation_show{selected_->record.modelId, selected_->record.level});
  }

  void TakeFocus(int64_t number) {
    if (!selected_) return;
    const bool isBareRing = operations_.empty() && IsBeingPlaced(selected_->record);  // its two are the other way round
    if (number < 1 || number > (isBareRing ? 2 : std::ssize(operations_))) return;
    // In a bare ring, number 1 points at the second button and 2 at the first.
    OwnWindow().TakeGuideFocus(At("event", isBareRing ? 3 - number : number));
    LockBuildingMenuForGuide(true);
  }

  /// During the tutorial only the button that it points at acts, and that lets it go on.
  bool LetsPress(int64_t number) {
    const bool isInGuide = host::DataPlayer::IsInGuideStatus();
    // With no focus to release, a tap counts outside the tutorial and is refused during it.
    if (!OwnWindow().ReleaseGuideFocus(/*locksScreen=*/true)) return !isInGuide;
    // Done before the operation runs, while objectId_ and operations_ are still those of the tap.
    // A number without an operation passes 0 and is not used as an index.
    PointAgainAt(number <= std::ssize(operations_) ? operations_[static_cast<size_t>(number - 1)] : 0);
    if (isInGuide) host::DataCountRecord::saveGuideStepValue();
    LockBuildingMenuForGuide(false);
    return true;
  }

  /// Lets the tutorial point at the operation again if the request after the tap fails. By then its place in the ring
  /// may be another's, or the menu that of another building.
  void PointAgainAt(int64_t operation) {
    PointAgainBy(WhileOpen([this, objectId = objectId_, operation] {
      const auto found = std::ranges::find(operations_, operation);
      // The place is looked up anew by operation, and another building's menu is left alone even
      // if it offers the same one.
      if (selected_ && objectId_ == objectId && found != operations_.end()) TakeFocus(found - operations_.begin() + 1);
    }));
  }

  void PointAtGuidedOperation() {
    const UnforcedGuide& guide = gUnforcedGuideData;
    if (!guide.isInUnforcedGuide || guide.unforcedGuideBuildingObjId != objectId_) return;
    const auto found = std::ranges::find(operations_, guide.unforcedGuideBuildingOperationType);
    // This guide only points: unlike TakeFocus, it does not lock the menu.
    if (found != operations_.end()) FocusOneButton(At("button", found - operations_.begin() + 1));
  }

  // Read before the first nameplate is drawn, as drawing changes this width. Read later, one long
  // name would widen the frame for all that follow.
  const double nameFrameWidth_ = SizeOf("buildInfo/buildNameKuang").width;  // as the layout has it
  // Kept because DrawNameplate moves the plate for other buildings, while one being placed needs
  // it back here.
  const Offset ownPlateOffset_ = PositionOf("buildInfo");
  int64_t objectId_ = -1;
  std::optional<SelectedBuilding> selected_;  // while the menu is shown
  std::vector<int64_t> operations_;           // by button
};

/// What can be done with the selected object of a city. Each opening has a new menu.
class WindowBuildingMenu final : public WindowBase, public FillsScene {
 public:
  WindowBuildingMenu() : WindowBase("") {}

 private:
  void OnOpen() override {
    LockBuildingMenuForGuide(false);  // the tutorial has pointed at a button of the menu before this one
    page = std::make_shared<Menu>(*this);
  }
};

}  // namespace
REGISTER_WINDOW(BuildingMenu, WindowBuildingMenu);

}  // namespace game
