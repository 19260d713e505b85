/// The host's enumerations. What tables and messages carry as a plain number is a constant, the rest an `enum class`.
/// The names are the platform's, with its spelling. A number is the small host's own choice unless the game data or
/// the server fixes it, so code uses the names.
#pragma once
#include <cstdint>

namespace host {

/// The `state` of a ZULBuilding. A record that names none is idle.
namespace BUILDING_STATE {
inline constexpr int64_t kBuildingState_Normal = 0;        // idle
inline constexpr int64_t kBuildingState_Select_Place = 1;  // being placed
inline constexpr int64_t kBuildingState_Build = 2;         // under construction
inline constexpr int64_t kBuildingState_Levelup = 3;       // upgrading
inline constexpr int64_t kBuildingState_Build_Busy = 4;    // training, research or a weapon switch
}  // namespace BUILDING_STATE

/// The game layer adds its own, from 40.
namespace BUILDING_MENU_OPERATION {
inline constexpr int64_t kBuildingOperation_showInfo = 1;
// Opens window 802 for the headquarters. For another building the game layer has none: a host without one of its own
// upgrades it at once.
inline constexpr int64_t kBuildingOperation_showUpgradeUI = 2;
inline constexpr int64_t kBuildingOperation_cancelUpgrade = 3;
inline constexpr int64_t kBuildingOperation_confirmBuild = 4;
inline constexpr int64_t kBuildingOperation_cancelBuildWhenSelectPlace = 5;
inline constexpr int64_t kBuildingOperation_cancelBuildWhenBuilding = 6;
inline constexpr int64_t kBuildingOperation_remove = 7;      // clears an obstacle, if its "hq_level" is reached
inline constexpr int64_t kBuildingOperation_modifyUnit = 8;  // opens window 510, or 511 for barracks without a troop
inline constexpr int64_t kBuildingOperation_training_Cancel = 9;
inline constexpr int64_t kBuildingOperation_resource_gather = 10;
inline constexpr int64_t kBuildingOperation_switch_patrol_ai = 11;
inline constexpr int64_t kBuildingOperation_ChangeNationUI = 12;
inline constexpr int64_t kBuildingOperation_commander_center = 13;  // the game layer opens window 402 itself
inline constexpr int64_t kBuildingOperation_soldierCenter_showSoldierUI = 14;
inline constexpr int64_t kBuildingOperation_soldierCenter_cancelUpgrade = 15;
inline constexpr int64_t kBuildingOperation_superWeapon_switch = 16;
inline constexpr int64_t kBuildingOperation_superWeapon_cancelSwitch = 17;
inline constexpr int64_t kBuildingOperation_superWeapon_speedUpSwitch = 18;
// In the layout editor it puts any building back into the store.
inline constexpr int64_t kBuildingOperation_superWeapon_putBack = 19;
inline constexpr int64_t kBuildingOperation_open_army_group = 20;  // the game layer has opened the alliance
// Moves to the ruin of the alliance building and selects it. The game layer rebuilds it.
inline constexpr int64_t kBuildingOperation_rebuilding = 21;
inline constexpr int64_t kBuildingOperation_shape_change = 22;  // opens window 716
}  // namespace BUILDING_MENU_OPERATION

/// Of the alliance building.
namespace ARMY_GROUP_STATE {
inline constexpr int64_t kArmyGroupState_Ruined = 1;  // to be rebuilt
inline constexpr int64_t kArmyGroupState_Built = 2;
inline constexpr int64_t kArmyGroupState_CanChangeShape = 3;
}  // namespace ARMY_GROUP_STATE

enum class DataTDType : int32_t {
  DATATYPE_INT = 1,
  DATATYPE_DOUBLE = 2,
  DATATYPE_STRING = 3,
};

/// Rows of ct_battle_config.
namespace ENUM_BATTLE_CONFIG_KEY {
inline constexpr int64_t BATTLE_CONFIG_CANCEL_TECHOLOGY_OPERATION_RES_RETURN = 1;
inline constexpr int64_t BATTLE_CONFIG_RENAME_COST_DIAMOND = 2;
}  // namespace ENUM_BATTLE_CONFIG_KEY

/// Kinds of bonus, as ct_new_buff has them. The game layer adds its own: 1030, 1031 and from 1086.
namespace ENUM_BUFFER_TYPE {
inline constexpr int64_t BUFFER_TYPE_ATTACK = 1001;
inline constexpr int64_t BUFFER_TYPE_ATTACK_HP = 1002;
inline constexpr int64_t BUFFER_TYPE_Attack_Up = 1003;
inline constexpr int64_t BUFFER_TYPE_BATTEL_ENERGY = 1004;
inline constexpr int64_t BUFFER_TYPE_BUILD_DEAD_ENERGY = 1005;
inline constexpr int64_t BUFFER_TYPE_BUILD_PROTECTED = 1006;
inline constexpr int64_t BUFFER_TYPE_DEFINE = 1007;
inline constexpr int64_t BUFFER_TYPE_DEFINE_HP = 1008;
inline constexpr int64_t BUFFER_TYPE_GOLD_CREATE = 1009;
inline constexpr int64_t BUFFER_TYPE_MAX_Hp_Up = 1010;
inline constexpr int64_t BUFFER_TYPE_OIL_CREATE = 1011;
inline constexpr int64_t BUFFER_TYPE_RESOURCE_HARRY = 1012;  // raid bonus on won resources
inline constexpr int64_t BUFFER_TYPE_STEEL_CREATE = 1013;
inline constexpr int64_t BUFFER_TYPE_WOOD_CREATE = 1014;
inline constexpr int64_t BUFFER_TYPE_ALWAYS_OWN = 1085;  // the player's own bonus counts even in a visited city
}  // namespace ENUM_BUFFER_TYPE

/// Rows of ct_country_model. The game data fixes 1039 and 1046, and uses 1024, 1026, 1027 and 1044 for defences.
namespace ENUM_BUILDING_MODEL_ID {
inline constexpr int64_t BUILDING_MODEL_ID_Base = 1001;        // headquarters
inline constexpr int64_t BUILDING_MODEL_ID_AttackArmy = 1002;  // barracks
inline constexpr int64_t BUILDING_MODEL_ID_Commander_Center = 1003;
inline constexpr int64_t BUILDING_MODEL_ID_EMPLOYATTACKBARRCK = 1004;  // hired barracks
inline constexpr int64_t BUILDING_MODEL_ID_HeroAttackArmy = 1005;      // barracks
inline constexpr int64_t BUILDING_MODEL_ID_Landmine = 1006;
inline constexpr int64_t BUILDING_MODEL_ID_MarshalCenter = 1007;  // hero camp
inline constexpr int64_t BUILDING_MODEL_ID_Radar = 1008;
inline constexpr int64_t BUILDING_MODEL_ID_Shelter = 1009;
inline constexpr int64_t BUILDING_MODEL_ID_SoldierCenter = 1010;  // armory
inline constexpr int64_t BUILDING_MODEL_ID_ArmyGroup = 1039;      // alliance building
inline constexpr int64_t BUILDING_MODEL_ID_ELITE_ARMY = 1046;
}  // namespace ENUM_BUILDING_MODEL_ID

/// The "sub_type" of ct_new_buildings; 0 for an ordinary building.
namespace ENUM_BUILDING_SUBTYPE {
inline constexpr int64_t EBS_MINE = 1;
inline constexpr int64_t EBS_REMOVABLE = 2;  // an obstacle
inline constexpr int64_t EBS_SCENE = 3;
inline constexpr int64_t EBS_SHOW_IN_GUIDE = 4;
}  // namespace ENUM_BUILDING_SUBTYPE

/// The "type" of ct_country_model, which says where the rows of the model's levels are.
namespace ENUM_COUNTRY_GID_GROUP {
inline constexpr int64_t COUNTRY_GID_GROUP_ARMY = 1;
inline constexpr int64_t COUNTRY_GID_GROUP_BUILDING = 2;
inline constexpr int64_t COUNTRY_GID_GROUP_SUPPORTWEAPON = 3;
inline constexpr int64_t COUNTRY_GID_GROUP_ELITE_ARMY = 5;
}  // namespace ENUM_COUNTRY_GID_GROUP

namespace ENUM_COUNTRY_MODEL_ARMY_TYPE {
inline constexpr int64_t kCountryModelArmyType_Normal = 1;  // soldier_type of troops that the player can have
}  // namespace ENUM_COUNTRY_MODEL_ARMY_TYPE

/// Kinds of SceneGame.
namespace ENUM_GAME_DEF {
inline constexpr int64_t GAME_CITY = 1;
inline constexpr int64_t GAME_CITY_LAYOUT = 2;
inline constexpr int64_t GAME_RESOURCE_POINT = 3;
inline constexpr int64_t GAME_VISIT_CITY = 4;
inline constexpr int64_t GAME_MAP = 5;  // a map without city objects
inline constexpr int64_t GAME_BATTLE = 6;
}  // namespace ENUM_GAME_DEF

namespace ENUM_GRID_TYPE {
inline constexpr int64_t GRID_TYPE_ARMY_DEPLOY = 1;
inline constexpr int64_t GRID_TYPE_WEAPON_DEPLOY = 2;
}  // namespace ENUM_GRID_TYPE

/// Stats of buildings, troops and weapons, as "content_info" and "level_info" list them. The game data fixes
/// 3001, 3002, 3008, 3013, 3024 and 5022.
namespace ENUM_INFOTIP_TYPE {
inline constexpr int64_t INFOTIP_BASE = 3000;  // no stat: see DataBuilding::getBuildingInfoData
inline constexpr int64_t INFOTIP_BUILD_HP = 3001;
inline constexpr int64_t INFOTIP_BUILD_EXP = 3002;
inline constexpr int64_t INFOTIP_BUILD_FIRST_OUT_ARMY_TIME = 3003;
inline constexpr int64_t INFOTIP_BUILD_PERHOUR_GOLD = 3004;
inline constexpr int64_t INFOTIP_BUILD_PERHOUR_IRON = 3005;
inline constexpr int64_t INFOTIP_RESOURCE_EXTEND_GOLD = 3006;
inline constexpr int64_t INFOTIP_RESOURCE_EXTEND_WOOD = 3007;
inline constexpr int64_t INFOTIP_RESOURCE_EXTEND_OIL = 3008;
inline constexpr int64_t INFOTIP_BUILD_PERHOUR_OIL = 3009;
inline constexpr int64_t INFOTIP_BUILD_PERHOUR_WOOD = 3010;
inline constexpr int64_t INFOTIP_BUILD_PROTECTED = 3011;
inline constexpr int64_t INFOTIP_BUILD_TIME_INTERVAL = 3012;
inline constexpr int64_t INFOTIP_BUILD_ENERGYPROVIDE = 3013;
inline constexpr int64_t INFOTIP_BULLET_DAMAGE = 3014;
inline constexpr int64_t INFOTIP_BULLET_EXP = 3015;
inline constexpr int64_t INFOTIP_BULLET_FIRERANGE = 3016;
inline constexpr int64_t INFOTIP_BULLET_FIRERANGE_MINI = 3017;
inline constexpr int64_t INFOTIP_BULLET_PERSECOND_DAMAGE = 3018;
inline constexpr int64_t INFOTIP_BULLET_PERSECOND_HEAL = 3019;
inline constexpr int64_t INFOTIP_BULLET_TIMECONTINUE = 3020;
inline constexpr int64_t INFOTIP_STAY_ARMY_GROUP_RESOUCE = 3021;
inline constexpr int64_t INFOTIP_STAY_ARMY_HP = 3022;
inline constexpr int64_t INFOTIP_STAY_ARMY_PER_DAMAGE = 3023;
inline constexpr int64_t INFOTIP_RESOURCE_EXTEND_IRON = 3024;
inline constexpr int64_t INFOTIP_UNIT_EXP = 3025;
inline constexpr int64_t INFOTIP_UNIT_HP = 3026;
inline constexpr int64_t INFOTIP_UNIT_MOVESPEED = 3027;
inline constexpr int64_t INFOTIP_UNIT_PERSONSIZE = 3028;  // population of one unit
inline constexpr int64_t INFOTIP_UNIT_TRAINTIME = 3029;   // seconds for one unit
inline constexpr int64_t INFO_BUILDING_BLAST_KEEP_TIME = 3030;
inline constexpr int64_t INFO_BUILDING_DURING_TIME = 3031;
inline constexpr int64_t INFO_ELITE_ARMY_HP = 3032;
inline constexpr int64_t INFO_ELITE_ARMY_PERSECOND_DAMAGE = 3033;
inline constexpr int64_t INFO_ELITE_ARMY_PERSECOND_HEAL = 3034;
inline constexpr int64_t INFO_BUILD_OR_ARMY_FIGHT = 5022;  // power
}  // namespace ENUM_INFOTIP_TYPE

namespace ENUM_NATION_TYPE {
inline constexpr int64_t NATION_TYPE_USA = 1;
inline constexpr int64_t NATION_TYPE_GER = 2;
inline constexpr int64_t NATION_TYPE_ENG = 3;
inline constexpr int64_t NATION_TYPE_JPN = 4;
inline constexpr int64_t NATION_TYPE_SOV = 5;
inline constexpr int64_t NATION_TYPE_CHN = 6;
inline constexpr int64_t NATION_TYPE_ME = 7;
inline constexpr int64_t NATION_TYPE_OTHER = 8;
}  // namespace ENUM_NATION_TYPE

namespace ENUM_OBJECT_TYPE {
inline constexpr int64_t OBJECT_BUILDING = 0;  // one of no special kind
inline constexpr int64_t OBJECT_ATTACK_BARRACKS = 1;
inline constexpr int64_t OBJECT_BUILDING_ARMYGROUP = 2;  // alliance building
inline constexpr int64_t OBJECT_BUILDING_COMMANDER_CENTER = 3;
inline constexpr int64_t OBJECT_BUILDING_EQUIP = 4;
inline constexpr int64_t OBJECT_BUILDING_RESOURCE = 5;
inline constexpr int64_t OBJECT_BUILDING_SUPER_WEAPON = 6;
inline constexpr int64_t OBJECT_CARRIER_PLANE = 7;
inline constexpr int64_t OBJECT_ELITE_ARMY = 8;
inline constexpr int64_t OBJECT_HERO_CAMP = 9;
inline constexpr int64_t OBJECT_OBSTACLE = 10;
inline constexpr int64_t OBJECT_PATROL_CAMP = 11;
}  // namespace ENUM_OBJECT_TYPE

namespace ENUM_PATROL_AI_TYPE {
inline constexpr int64_t PATROL_AI_TYPE_STATION = 1;
inline constexpr int64_t PATROL_AI_TYPE_ROAM = 2;
}  // namespace ENUM_PATROL_AI_TYPE

/// Resources as the host numbers them.
namespace ENUM_RSOURCE_PROP_TYPE {
inline constexpr int64_t RESOURCE_PROP_TYPE_GOLD = 1;
inline constexpr int64_t RESOURCE_PROP_TYPE_WOOD = 2;
inline constexpr int64_t RESOURCE_PROP_TYPE_OIL = 3;
inline constexpr int64_t RESOURCE_PROP_TYPE_IRON = 4;
inline constexpr int64_t RESOURCE_PROP_TYPE_DIAMOND = 11;
inline constexpr int64_t RESOURCE_PROP_TYPE_BADGE = 21;  // medals
}  // namespace ENUM_RSOURCE_PROP_TYPE

namespace ENUM_SHEET_ID {
inline constexpr int64_t SHEET_ID_CT_INFO = 1;  // the sheet_id of ct_tips
}  // namespace ENUM_SHEET_ID

/// The game layer adds its own, from 2014.
namespace ENUM_SOUND_INDEX {
inline constexpr int64_t MUSIC_CARD_BUY = 1;
inline constexpr int64_t MUSIC_CITY_HOME_CHN = 2;
inline constexpr int64_t MUSIC_CITY_HOME_DEU = 3;
inline constexpr int64_t MUSIC_CITY_HOME_ENG = 4;
inline constexpr int64_t MUSIC_CITY_HOME_JAP = 5;
inline constexpr int64_t MUSIC_CITY_HOME_SOV = 6;
inline constexpr int64_t MUSIC_CITY_HOME_USA = 7;
inline constexpr int64_t MUSIC_CROPS_JOIN = 8;
inline constexpr int64_t MUSIC_DEAD_SOLDIER_2 = 9;
inline constexpr int64_t MUSIC_DIAMOND_COLLECT = 10;
inline constexpr int64_t MUSIC_DIAMOND_FLY = 11;
inline constexpr int64_t MUSIC_DROP_BUILD_FAIL = 12;
inline constexpr int64_t MUSIC_ESCAPE_BATTLE = 13;
inline constexpr int64_t MUSIC_FIRE_ARMY_BAZOOKA = 14;
inline constexpr int64_t MUSIC_FIRE_ARMY_MACHINE_GUN = 15;
inline constexpr int64_t MUSIC_GOLD_COLLECT = 16;
inline constexpr int64_t MUSIC_GRADE_UP = 17;
inline constexpr int64_t MUSIC_HELP = 18;
inline constexpr int64_t MUSIC_HERO_GARRISON = 19;
inline constexpr int64_t MUSIC_HERO_LEVELUP = 20;
inline constexpr int64_t MUSIC_HERO_RECRUITED = 21;
inline constexpr int64_t MUSIC_HERO_STAGEUP = 22;
inline constexpr int64_t MUSIC_ITEM_SHOW = 23;
inline constexpr int64_t MUSIC_ITEM_SPEEDUP = 24;
inline constexpr int64_t MUSIC_LOSE_BATTLE = 25;
inline constexpr int64_t MUSIC_PLAYER_LEVELUP = 26;
inline constexpr int64_t MUSIC_RANK_DOWN = 27;
inline constexpr int64_t MUSIC_RANK_UP = 28;
inline constexpr int64_t MUSIC_RECRUIT_BOOKOPEN = 29;
inline constexpr int64_t MUSIC_RECRUIT_SINGLE_ARMY = 30;
inline constexpr int64_t MUSIC_REMOVE_BUILD_STONE = 31;
inline constexpr int64_t MUSIC_STAR_SHOW = 32;
inline constexpr int64_t MUSIC_WIN_BATTLE = 33;
}  // namespace ENUM_SOUND_INDEX

/// Rows of ct_tips for the resource counters, for AddGameTip.
namespace ENUM_TIP_TYPE {
inline constexpr int64_t TIP_TYPE_1004 = 1004;  // gold, with a shelter and an island
inline constexpr int64_t TIP_TYPE_1005 = 1005;  // wood
inline constexpr int64_t TIP_TYPE_1006 = 1006;  // oil
inline constexpr int64_t TIP_TYPE_1007 = 1007;  // gold, shelter only
inline constexpr int64_t TIP_TYPE_1008 = 1008;  // wood
inline constexpr int64_t TIP_TYPE_1009 = 1009;  // oil
inline constexpr int64_t TIP_TYPE_1010 = 1010;  // gold, island only
inline constexpr int64_t TIP_TYPE_1011 = 1011;  // wood
inline constexpr int64_t TIP_TYPE_1012 = 1012;  // oil
inline constexpr int64_t TIP_TYPE_1013 = 1013;  // gold, neither
inline constexpr int64_t TIP_TYPE_1014 = 1014;  // wood
inline constexpr int64_t TIP_TYPE_1015 = 1015;  // oil
inline constexpr int64_t TIP_TYPE_1016 = 1016;  // iron, with a shelter and an island
inline constexpr int64_t TIP_TYPE_1017 = 1017;  // iron, shelter only
inline constexpr int64_t TIP_TYPE_1018 = 1018;  // iron, island only
inline constexpr int64_t TIP_TYPE_1019 = 1019;  // iron, neither
}  // namespace ENUM_TIP_TYPE

namespace GAME_ENTITY_SIDE {
inline constexpr int64_t GAME_ENTITY_SIDE_ATTACKER = 1;  // the player's side
inline constexpr int64_t GAME_ENTITY_SIDE_DEFENDER = 2;
}  // namespace GAME_ENTITY_SIDE

/// The variable "team_id" of a battle entity.
namespace GAME_ENTITY_TEAM {
inline constexpr int64_t GAME_ENTITY_TEAM_PLAYER = 1;
inline constexpr int64_t GAME_ENTITY_TEAM_ENEMY = 2;
}  // namespace GAME_ENTITY_TEAM

/// The variable "entity_type" of a battle entity.
namespace GAME_ENTITY_TYPE {
inline constexpr int64_t GAME_ENTITY_HERO = 1;
inline constexpr int64_t GAME_ENTITY_BUILDING = 2;
inline constexpr int64_t GAME_ENTITY_SQUAD = 3;
inline constexpr int64_t GAME_ENTITY_UNIT = 4;  // a soldier of a squad
inline constexpr int64_t GAME_ENTITY_WEAPON = 5;
}  // namespace GAME_ENTITY_TYPE

namespace GAME_INPUT_RETURN_STATUS {
inline constexpr int64_t GAME_INPUT_SUCCEED = 1;
inline constexpr int64_t GAME_INPUT_ERROR_HERO_OUT_OF_BOUNDARY = 2;
inline constexpr int64_t GAME_INPUT_ERROR_HERO_SKILL_USE_FAILED = 3;
inline constexpr int64_t GAME_INPUT_ERROR_SQUAD_OUT_OF_BOUNDARY = 4;
inline constexpr int64_t GAME_INPUT_ERROR_WEAPON_OUT_OF_BOUNDARY = 5;
inline constexpr int64_t GAME_INPUT_ERROR_WEAPON_SUPPLY_NOT_ENOUGH = 6;
inline constexpr int64_t GAME_INPUT_ERROR_SLOT_UNAVAILABLE = 7;  // no such slot, it is spent, or the battle is over
}  // namespace GAME_INPUT_RETURN_STATUS

enum class GUI_SCROLL_DIRECTION : int32_t {
  SCROLL_DIRECTION_DOWN = 1,   // vertical
  SCROLL_DIRECTION_RIGHT = 2,  // horizontal
};

namespace HighEnergyPairType {
inline constexpr int64_t HEPairType_UISelectNation = 1;
}  // namespace HighEnergyPairType

enum class NEButtonEvent : int32_t {
  NEButtonEventClick = 1,
  NEButtonEventTouchUpInside = 2,
  NEButtonEventTouchUpOutside = 3,
  NEButtonEventTouchDown = 4,
  NEButtonEventDragInside = 5,
  NEButtonEventDragOutside = 6,
  NEButtonEventDragEnter = 7,
  NEButtonEventDragExit = 8,
};

/// Icons that fly to a counter. Those of resources are their ENUM_RSOURCE_PROP_TYPE.
namespace resourceFlyItemType {
inline constexpr int64_t kResourceFlyItemType_Gold = 1;
inline constexpr int64_t kResourceFlyItemType_Wood = 2;
inline constexpr int64_t kResourceFlyItemType_Oil = 3;
inline constexpr int64_t kResourceFlyItemType_Iron = 4;
inline constexpr int64_t kResourceFlyItemType_diamond = 11;
// Sent by the host alone, when the player has won experience: the HUD shows it as it lands.
inline constexpr int64_t kResourceFlyItemType_exp = 101;
inline constexpr int64_t kResourceFlyItemType_energy = 102;  // of a battle
}  // namespace resourceFlyItemType

enum class SCENE_TYPE : int32_t {
  SCENE_LOGIN = 1,
  SCENE_MAIN_CITY = 2,
  SCENE_LOADING = 3,
  SCENE_BATTLE = 4,
  SCENE_WORLD_MAP = 5,  // areas of computer opponents
  SCENE_REPLAY = 7,
  SCENE_VISIT_CITY = 8,  // another player's city
  SCENE_CITY_LAYOUT = 11,
  SCENE_CORPS_BATTLE = 12,  // the alliance war
  SCENE_SELECT_NATION = 13,
  SCENE_CORPS_CARD = 14,     // the card war
  SCENE_SLG_UNION = 15,      // the shared world map
  SCENE_CORPS_BATTLE4 = 16,  // the four-alliance scuffle
};

/// What keeps a technology from being researched.
namespace Technology_Upgrade_LimitType {
inline constexpr int64_t kTechnologyUpgrade_Feasible = 0;
inline constexpr int64_t kTechnologyUpgrade_Unknown = 1;  // refused, with no reason to show
inline constexpr int64_t kTechnologyUpgrade_LimitByOtherResearch = 2;
inline constexpr int64_t kTechnologyUpgrade_LimitByMainHQLevel = 3;
inline constexpr int64_t kTechnologyUpgrade_LimitByMaxBadge = 4;
inline constexpr int64_t kTechnologyUpgrade_MaxLevel = 5;
inline constexpr int64_t kTechnologyUpgrade_LimitByBurracksLevel = 6;  // level of the armory
inline constexpr int64_t kTechnologyUpgrade_LimitByArmoryUpgrade = 7;
inline constexpr int64_t kTechnologyUpgrade_LimitByFirstCharge = 8;  // the first purchase is needed
}  // namespace Technology_Upgrade_LimitType

namespace WINDOW_TYPE {
inline constexpr int64_t LAYER_LOGIN = 2;
inline constexpr int64_t LAYER_CITY_BUILDING_MENU = 33;
inline constexpr int64_t LAYER_SCENE_TRIGGER = 38;  // GuideLayer
inline constexpr int64_t LAYER_Play_ANIM_CG = 41;
inline constexpr int64_t WINDOW_BUILDING_LIST = 62;
inline constexpr int64_t WINDOW_SELECTNATION_UI = 70;
inline constexpr int64_t WINDOW_NATION_BOX_UI = 125;
inline constexpr int64_t WINDOW_RESOURCE_NOT_ENOUGH = 209;
inline constexpr int64_t WINDOW_MAIL_UI = 210;
inline constexpr int64_t WINDOW_BUILDING_INFO = 310;
inline constexpr int64_t WINDOW_BARRACKS = 510;
inline constexpr int64_t WINDOW_BARRACKS_TROOP_LIST = 511;
inline constexpr int64_t WINDOW_SHAPE_CHANGE = 716;
inline constexpr int64_t WINDOW_RALLY_POINT = 731;
inline constexpr int64_t WINDOW_ARMORY = 800;
inline constexpr int64_t WINDOW_BASE_UPGRADE = 802;
inline constexpr int64_t WINDOW_CITY_VISIT = 909;
inline constexpr int64_t WINDOW_BATTLE_HUD = 910;
inline constexpr int64_t WINDOW_WORLD_MAP_BOX = 921;
inline constexpr int64_t LAYER_DEBUG_UI = 99;  // the host's debug layer
}  // namespace WINDOW_TYPE

}  // namespace host
