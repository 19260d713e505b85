/*
 * Keeps the operations of the building menu in one table and answers from it how each looks and
 * what choosing it does. GetOperationLook and RunBuildingOperation both find their row through
 * OperationOf. A row has a fixed skin and caption or a function that works them out, and may add a
 * check that refuses and an action of the game layer. A row with neither check nor action is left
 * to the host, which learns of the choice by an event. An id needs a row here before any menu
 * offers it.
 */
#include "screens/city/buildings/building_operations.h"
#include "core/enums.h"
#include "core/events.h"
#include "core/logger.h"
#include "core/toast.h"
#include "core/window_201_confirm_dialog.h"
#include "core/windows.h"
#include "host/data_building.h"
#include "host/data_player.h"
#include "host/event_classes.h"
#include "host/scene_game.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_building.h"
#include "records/city/config_building.h"
#include "records/city/window_301_item_speedup.h"
#include "records/equipment/data_equip.h"
#include "records/player/data_resource.h"
#include "screens/army/troops/window_520_elite_army_list.h"
#include "screens/city/garrison/window_331_building_garrison.h"
#include "screens/heroes/roster/window_430_hero_garrison_list.h"
#include "shared/icons/cost_text.h"

namespace game {
namespace {

using namespace BUILDING_MENU_OPERATION;
using namespace host::BUILDING_MENU_OPERATION;
using Building = const SelectedBuilding&;

// Looks that depend on something

OperationLook RebuildLook(Building) {
  // Asks the same question as CheckRebuild, so that the button's look and the refusal agree.
  return {CorpsBuildingIsCanRebuild().isCanRebuild ? "juntuanchongjian" : "juntuanchongjianhui",
          "loc_pop_button_collect"};
}

OperationLook NationLook(Building) {
  // Depends on the same condition as CheckNationChange, for the same reason.
  return {host::DataPlayer::IsLevelUpSth() ? "xuanzeguojia_hui" : "xuanzeguojia", "loc_pop_button_treason"};
}

OperationLook PatrolLook(Building patrol) {
  // Read from the object at each call, so the look changes once the patrol's AI type has been
  // switched.
  const bool isStationed = patrol.object->GetAIType() == host::ENUM_PATROL_AI_TYPE::PATROL_AI_TYPE_STATION;
  return isStationed ? OperationLook{"xunluo", "loc_pop_patrol"} : OperationLook{"jingjie", "loc_pop_alert"};
}

OperationLook GatherLook(Building building) {
  constexpr int64_t little = 1, full = 3;
  constexpr const char* resources[] = {"", "jinbi", "mucai", "youtong", "gangtie"};
  const int64_t resource = host::DataBuilding::getResourceBuildingOutputType(building.record.modelId);
  const int64_t output = host::DataBuilding::getResourceBuildingOutputState(building.record.id);
  // The type is an index into the names above, and one that is not a base resource falls back to
  // the empty name at 0. Type 2 gives mucai1 for an output state of 1, mucai2 for a state of 3 and
  // plain mucai for any other.
  const std::string skin = resources[IsBaseResource(resource) ? resource : 0];
  return {skin + (output == little ? "1" : output == full ? "2" : "")};
}

// Refusals, which say why

bool CheckNationChange() {
  // A false from here or from CheckRebuild ends the operation before its action, and the host does
  // not hear of it either.
  if (!host::DataPlayer::IsLevelUpSth()) return true;
  Warn("loc_change_nation_limited");
  return false;
}

bool CheckRebuild() {
  const CorpsRebuildCheck check = CorpsBuildingIsCanRebuild();
  if (!check.isCanRebuild) Warn("loc_guild_create_tip_level_not_enough", check.levelNeeded);
  return check.isCanRebuild;
}

// What the game layer does

void AskToRebuild(Building) {
  const Amount price{ResourceIcon::Gold, GetCorpsConstValue(CORPS_CONST_KEY::rebuild_cost_gold)};
  // The markup in braces is passed as arguments, because fmt would read braces in the format
  // string as its own fields. The price turns red when the player cannot pay it, but the button
  // still works.
  const std::string button = fmt::format("{}{}{} {}{}", tr("loc_confirm"), "{N}", "{T=rich/consume_gold_09.png}",
                                         HasEnough(price) ? "{C=#ffffff}" : "{C=#ff0000}", price.count);
  // The price is captured by value, since the dialog calls this after AskToRebuild has returned.
  // The request goes out only from within the resource check, which supplies the number of
  // diamonds to send along.
  const Action rebuild = [price] {
    CheckResourceEnough({price}, [](int64_t diamonds) { RequestRebuildCorpsBuilding(diamonds); });
  };
  OpenWindow(ConfirmDialogParams{.content = tr("loc_guild_rebuild_content", price.count),
                                 .onOK = rebuild,
                                 .title = tr("loc_guild_rebuild_title"),
                                 .buttons = {button},
                                 .buttonSkins = {"blue_kc1"}});
}

// The window is a template argument so that each instance is a plain function, which fits the run
// pointer of a row. A lambda that captured the window would not.
template <WindowId window> void Opens(Building) { OpenWindow(window); }
void OpenAlliance(Building) { OpenCorps(); }
void OpenEquipDevelop(Building) { RequestOpenEquipUpgradeUI(); }
void OpenSpeedup(Building building) { OpenWindow(ItemSpeedupParams{.id = building.record.id}); }
void OpenGarrison(Building building) { OpenWindow(BuildingGarrisonParams{.buildingId = building.record.id}); }
void OpenCamp(Building camp) { OpenWindow(HeroGarrisonListParams{.buildId = camp.record.id, .onlyShowDefend = true}); }
void OpenElites(Building camp) { OpenWindow(EliteArmyListParams{.buildId = camp.record.id, .onlyShowDefend = true}); }
void WarnOfRuin(Building) { Warn("loc_base_composition_tips1"); }
void WarnOfLevel(Building building) { Warn("loc_building_garrison_unlock", GetGarrisonLevel(building.record.modelId)); }

// One row of the table. Literals and plain function pointers keep it a type that a constexpr array
// can hold, and the default values let a row name just what it needs.
struct Operation {
  int64_t id;
  const char* skin = "";
  const char* caption = "";
  OperationLook (*look)(Building) = nullptr;  // in place of those two
  // Takes no building, so it can judge only by the state of the player or the alliance.
  bool (*check)() = nullptr;                  // false ends it there
  void (*run)(Building) = nullptr;
  // Whether the host gets the event after run. Only the row of the commander center turns it off,
  // as opening its window is all there is to do.
  bool isHandedBack = true;
};

// clang-format off
constexpr Operation operations[] = {
    // The host's alone
    {kBuildingOperation_confirmBuild, "queren"},
    {kBuildingOperation_cancelBuildWhenSelectPlace, "guanbida"},
    {kBuildingOperation_cancelBuildWhenBuilding, "guanbi"},
    {kBuildingOperation_showInfo, "info", "loc_pop_button_info"},
    {kBuildingOperation_showUpgradeUI, "jianzhushengji", "loc_pop_button_upgrade"},
    {kBuildingOperation_cancelUpgrade, "guanbi", "loc_pop_button_cancel"},
    {kBuildingOperation_remove, "chanzi", "loc_pop_button_clean"},
    {kBuildingOperation_modifyUnit, "zaobing", "loc_pop_button_train"},
    {kBuildingOperation_training_Cancel, "guanbi", "loc_pop_button_cancel"},
    {kBuildingOperation_shape_change, "juntuanqiehuan", "loc_pop_button_collect"},
    {kBuildingOperation_soldierCenter_showSoldierUI, "jinrushangdian", "loc_pop_button_armory"},
    {kBuildingOperation_soldierCenter_cancelUpgrade, "guanbi", "loc_pop_button_cancel"},
    {kBuildingOperation_superWeapon_switch, "juntuanqiehuan"},
    {kBuildingOperation_superWeapon_cancelSwitch, "guanbi", "loc_pop_button_cancel"},
    {kBuildingOperation_superWeapon_speedUpSwitch, "zuanshigoumai", "loc_pop_button_accelerate"},
    {kBuildingOperation_superWeapon_putBack, "remove"},
    {.id = kBuildingOperation_switch_patrol_ai, .look = PatrolLook},
    {.id = kBuildingOperation_resource_gather, .look = GatherLook},

    // With a share of the game layer
    {.id = kBuildingOperation_ChangeNationUI, .look = NationLook, .check = CheckNationChange},
    {.id = kBuildingOperation_rebuilding, .look = RebuildLook, .check = CheckRebuild, .run = AskToRebuild},
    {.id = kBuildingOperation_open_army_group, .skin = "juntuan", .caption = "loc_pop_button_collect",
     .run = OpenAlliance},
    {.id = kBuildingOperation_commander_center, .skin = "yuanshuai", .caption = "loc_pop_button_collect",
     .run = Opens<WindowId::HeroesRecruit>, .isHandedBack = false},
    {.id = kBuildingOperation_speedUpItem, .skin = "speed", .run = OpenSpeedup},
    {.id = kBuildingOperation_heroCamp, .skin = "hero_shangzhen", .run = OpenCamp},
    {.id = kBuildingOperation_eliteArmy, .skin = "hero_shangzhen", .run = OpenElites},
    {.id = kBuildingOperation_eliteArmyEquip, .skin = "elite_equip", .run = Opens<WindowId::EliteArmyEquip>},
    {.id = kBuildingOperation_equipMake, .skin = "equip_develop", .run = Opens<WindowId::EquipMake>},
    {.id = kBuildingOperation_equipDevelop, .skin = "equip_upgrade", .run = OpenEquipDevelop},
    {.id = kBuildingOperation_buildingGarrison, .skin = "hud_arraying", .run = OpenGarrison},
    {.id = kBuildingOperation_buildingGarrisonLock, .skin = "hud_arrayinghui", .run = WarnOfLevel},
    {.id = kBuildingOperation_buildingGarrisonTotal, .skin = "hud_arraying",
     .run = Opens<WindowId::BuildingGarrisonTotal>},
    {.id = kBuildingOperation_not_putBack, .skin = "removehui", .run = WarnOfRuin},
};
// clang-format on

const Operation& OperationOf(int64_t id) {
  // A linear search in which the first match wins, so each id should have just one row.
  const Operation* found = std::ranges::find(operations, id, &Operation::id);
  if (found == std::end(operations)) logger::error("the building menu has no operation {}", id);
  return *found;
}

}  // namespace

OperationLook GetOperationLook(int64_t operation, const SelectedBuilding& building) {
  const Operation& entry = OperationOf(operation);
  // A look function replaces skin and caption together; what a row gives for those two is then not
  // used.
  return entry.look ? entry.look(building) : OperationLook{entry.skin, entry.caption};
}

// An operation whose look can change under an open menu must be named here as well as get a look
// function. The looks for rebuilding and for the nation change depend on state too, but are not
// counted.
bool HasChangingSkin(int64_t operation) {
  return operation == kBuildingOperation_resource_gather || operation == kBuildingOperation_switch_patrol_ai;
}

// Works in a fixed order: check, action, event to the host. For equipMake there is no check, so
// its window opens and then the event goes out. For showInfo the event is all that happens. For
// rebuilding a failed check ends it with a warning.
void RunBuildingOperation(int64_t operation, const SelectedBuilding& building) {
  const Operation& entry = OperationOf(operation);
  if (entry.check && !entry.check()) return;
  if (entry.run) entry.run(building);
  // Sent after the action, and for a dialog such as that of AskToRebuild this means before the
  // player has answered it.
  if (entry.isHandedBack) PushEvent(host::event_building_operation_back{building.object, operation});
}

}  // namespace game
