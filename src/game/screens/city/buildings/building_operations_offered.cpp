// Which operations the building menu offers.
#include "core/enums.h"
#include "host/data_building.h"
#include "host/data_player.h"
#include "host/data_world_map.h"
#include "host/scene_game.h"
#include "records/alliance/data_corps_building.h"
#include "records/city/config_building.h"
#include "records/city/data_building_garrison.h"
#include "screens/city/buildings/building_operations.h"

namespace game {
namespace {

using namespace BUILDING_MENU_OPERATION;
using namespace host::BUILDING_MENU_OPERATION;
using namespace host::ARMY_GROUP_STATE;
using namespace host::BUILDING_STATE;
using namespace host::ENUM_BUILDING_MODEL_ID;
using namespace host::ENUM_OBJECT_TYPE;
using Operations = std::vector<int64_t>;

// Appends to its own copy of the first list, so the caller's list stays as it was. The order of
// the arguments is the order of the buttons, and with isOffered false the first list comes back
// unchanged.
Operations Join(Operations operations, const Operations& more, bool isOffered = true) {
  if (isOffered) operations.insert(operations.end(), more.begin(), more.end());
  return operations;
}

// The level must be strictly below the maximum: at a maximum of 10, level 9 qualifies and level 10
// does not. Models whose level follows a technology are ruled out whatever their level.
bool CanBeUpgraded(const ZULBuilding& building) {
  return building.level < host::DataBuilding::getBuildingMaxLevel(building.modelId) &&
         !host::DataBuilding::isBuildingLevelByTechLevel(building.modelId);
}

Operations ListByState(const ZULBuilding& building) {
  constexpr int64_t levelForNationChange = 4;
  // Only the base offers the nation change, and only from headquarters level 4 on. For other
  // buildings the list below is empty, so joining it adds nothing.
  const bool changesNation =
      building.modelId == BUILDING_MODEL_ID_Base && host::DataBuilding::GetPlayerHQLevel() >= levelForNationChange;
  const Operations nation = changesNation ? Operations{kBuildingOperation_ChangeNationUI} : Operations{};
  // A base at headquarters level 4 that is idle and can still grow gets info, upgrade and nation
  // change. While it levels up it gets cancel, nation change and speedup. States not named here,
  // Build_Busy among them, give an empty list, and the callers have to fill it.
  switch (building.state) {
    case kBuildingState_Select_Place:
      return {kBuildingOperation_cancelBuildWhenSelectPlace, kBuildingOperation_confirmBuild};
    case kBuildingState_Build: return {kBuildingOperation_cancelBuildWhenBuilding, kBuildingOperation_speedUpItem};
    case kBuildingState_Normal:
      return Join(Join({kBuildingOperation_showInfo}, {kBuildingOperation_showUpgradeUI}, CanBeUpgraded(building)),
                  nation);
    case kBuildingState_Levelup:
      return Join(Join({kBuildingOperation_cancelUpgrade}, nation), {kBuildingOperation_speedUpItem});
    default: return {};
  }
}

Operations ListForAllianceBuilding(const SelectedBuilding& building, const Operations& usual) {
  const int64_t stage = building.object->GetCurArmyGroupState();
  // Before the army group has reached one of these two stages, the building is treated like any
  // other. After that the lists below replace the usual one, to put the army group's button among
  // the others.
  if (stage != kArmyGroupState_Built && stage != kArmyGroupState_CanChangeShape) return usual;
  switch (building.record.state) {
    case kBuildingState_Build:
      return {kBuildingOperation_cancelBuildWhenBuilding, kBuildingOperation_open_army_group,
              kBuildingOperation_speedUpItem};
    case kBuildingState_Normal:
      // The shape change comes last and only in the later stage; a group that is merely built gets
      // the first three.
      return Join({kBuildingOperation_showInfo, kBuildingOperation_showUpgradeUI, kBuildingOperation_open_army_group},
                  {kBuildingOperation_shape_change}, stage == kArmyGroupState_CanChangeShape);
    case kBuildingState_Levelup:
      return {kBuildingOperation_cancelUpgrade, kBuildingOperation_open_army_group, kBuildingOperation_speedUpItem};
    default: return usual;
  }
}

Operations ListForTraining() {
  // The guide leaves out modifyUnit, so that a player in it can only cancel or speed up.
  if (host::DataPlayer::IsInGuideStatus()) return {kBuildingOperation_training_Cancel, kBuildingOperation_speedUpItem};
  return {kBuildingOperation_training_Cancel, kBuildingOperation_modifyUnit, kBuildingOperation_speedUpItem};
}

Operations ListForArmory(const SelectedBuilding& armory, const Operations& usual) {
  const int64_t state = armory.record.state;
  // An armory can be busy with its own level-up or with its soldiers. The level-up is ruled out
  // first, because it keeps the usual cancel button, while the work on soldiers needs the
  // soldierCenter one.
  if (state != kBuildingState_Levelup && armory.object->isBusy()) {
    return {kBuildingOperation_soldierCenter_cancelUpgrade, kBuildingOperation_soldierCenter_showSoldierUI,
            kBuildingOperation_speedUpItem};
  }
  // The armory's shop joins the usual buttons in these two states only. During placing and
  // building the usual list stands alone.
  return Join(usual, {kBuildingOperation_soldierCenter_showSoldierUI},
              state == kBuildingState_Levelup || state == kBuildingState_Normal);
}

Operations ListForObstacle(const host::CityObject& obstacle) {
  using namespace host::DataPlayerResourcePoint;
  // A resource point that has a union or team battle, shown by an id above 0, cannot be cleared.
  // Other obstacles offer removal.
  const bool isFoughtOver =
      obstacle.IsPlayerResourcePointObject() && (GetUnionBattlePointId() > 0 || GetTeamPvpBattlePointId() > 0);
  return isFoughtOver ? Operations{} : Operations{kBuildingOperation_remove};
}

Operations ListByKind(const host::SceneGame& game, const SelectedBuilding& building) {
  const Operations usual = ListByState(building.record);
  const bool isIdle = building.record.state == kBuildingState_Normal;
  const bool isBusy = building.record.state == kBuildingState_Build_Busy;
  // Decided by model before the object type is looked at, so the armory never reaches the switch.
  if (building.record.modelId == BUILDING_MODEL_ID_SoldierCenter) return ListForArmory(building, usual);
  switch (building.object->GetObjectType()) {
    case OBJECT_BUILDING_ARMYGROUP: return ListForAllianceBuilding(building, usual);
    case OBJECT_BUILDING_COMMANDER_CENTER: return Join(usual, {kBuildingOperation_commander_center}, isIdle);
    case OBJECT_ATTACK_BARRACKS:
      // The usual list is empty for Build_Busy, so a barracks in training shows the training list
      // alone.
      return isBusy ? ListForTraining() : Join(usual, {kBuildingOperation_modifyUnit}, isIdle);
    case OBJECT_PATROL_CAMP:
      // With a single patrol there is nothing to switch, so the button needs at least two.
      return Join(usual, {kBuildingOperation_switch_patrol_ai}, isIdle && game.GetPatrolNum() > 1);
    case OBJECT_BUILDING_RESOURCE: return Join(usual, {kBuildingOperation_resource_gather}, isIdle);
    case OBJECT_BUILDING_SUPER_WEAPON:
      // As with the barracks, the busy state has a list of its own, with cancel and speedup for
      // the switch instead of the switch itself.
      if (isBusy) return {kBuildingOperation_superWeapon_cancelSwitch, kBuildingOperation_superWeapon_speedUpSwitch};
      return Join(usual, {kBuildingOperation_superWeapon_switch}, isIdle);
    case OBJECT_OBSTACLE: return ListForObstacle(*building.object);
    // The hero camp, the elite army and the equipment building add their buttons in any state,
    // even where the usual list is empty.
    case OBJECT_HERO_CAMP: return Join(usual, {kBuildingOperation_heroCamp});
    case OBJECT_ELITE_ARMY: return Join(usual, {kBuildingOperation_eliteArmy, kBuildingOperation_eliteArmyEquip});
    case OBJECT_BUILDING_EQUIP: return Join(usual, {kBuildingOperation_equipMake, kBuildingOperation_equipDevelop});
    default: return usual;
  }
}

Operations ListForGarrison(const ZULBuilding& building) {
  // The base has no garrison button of its own, only the one for the total, and that only if
  // GetIsShowGarrisonTotal agrees.
  if (building.modelId == BUILDING_MODEL_ID_Base) {
    return Join({}, {kBuildingOperation_buildingGarrisonTotal}, GetIsShowGarrisonTotal());
  }
  // The level at which the model gets a garrison, with 0 for a model that has none.
  const int64_t firstLevel = GetGarrisonLevel(building.modelId);
  if (firstLevel == 0 || building.state != kBuildingState_Normal) return {};
  // The button appears before the garrison is unlocked. With a first level of 5, a building of
  // level 3 gets the locked operation, which answers with a warning that names the 5, and one of
  // level 5 gets the real one.
  return {building.level >= firstLevel ? kBuildingOperation_buildingGarrison : kBuildingOperation_buildingGarrisonLock};
}

}  // namespace

Operations ListBuildingOperations(const host::SceneGame& game, const SelectedBuilding& building) {
  const host::CityObject& object = *building.object;
  const bool isObstacle = object.GetObjectType() == OBJECT_OBSTACLE;
  // The kind of game comes first: the layout and the resource point have one button at most, and
  // the full lists above serve only the remaining case.
  switch (game.GetGameType()) {
    case host::ENUM_GAME_DEF::GAME_CITY_LAYOUT:
      if (isObstacle) return {};
      // A ruin gets an operation as well, so that a tap on it explains why it cannot be put back.
      return {IsCorpsBuildingRuin(object) ? kBuildingOperation_not_putBack : kBuildingOperation_superWeapon_putBack};
    case host::ENUM_GAME_DEF::GAME_RESOURCE_POINT:
      return {isObstacle ? kBuildingOperation_remove : kBuildingOperation_showInfo};
    default:
      // Nothing else is offered until the building has been rebuilt, neither upgrade nor garrison.
      if (WaitsForRebuilding(object)) return {kBuildingOperation_rebuilding};
      // The garrison button is joined last, so it stands at the end of the menu whatever the kind
      // of building.
      return Join(ListByKind(game, building), ListForGarrison(building.record));
  }
}

}  // namespace game
