/// The host's enumerations. What tables and messages carry as a plain number is a constant, the rest an `enum class`.
#pragma once
#include <cstdint>

namespace host {

namespace BUILDING_STATE {
inline constexpr int64_t kBuildingState_Select_Place = 1;  // being placed
inline constexpr int64_t kBuildingState_Build = 2;  // under construction
inline constexpr int64_t kBuildingState_Levelup = 3;  // upgrading
inline constexpr int64_t kBuildingState_Build_Busy = 4;  // training, research or a weapon switch
inline constexpr int64_t kBuildingState_Normal = 5;  // idle
}  // namespace BUILDING_STATE

/// The game layer adds its own.
namespace BUILDING_MENU_OPERATION {
inline constexpr int64_t kBuildingOperation_showInfo = 1;
inline constexpr int64_t kBuildingOperation_showUpgradeUI = 2;
inline constexpr int64_t kBuildingOperation_cancelUpgrade = 3;
inline constexpr int64_t kBuildingOperation_confirmBuild = 4;
inline constexpr int64_t kBuildingOperation_cancelBuildWhenSelectPlace = 5;
inline constexpr int64_t kBuildingOperation_cancelBuildWhenBuilding = 6;
inline constexpr int64_t kBuildingOperation_remove = 7;  // clears an obstacle
inline constexpr int64_t kBuildingOperation_modifyUnit = 8;
inline constexpr int64_t kBuildingOperation_training_Cancel = 9;
inline constexpr int64_t kBuildingOperation_resource_gather = 10;
inline constexpr int64_t kBuildingOperation_switch_patrol_ai = 11;
inline constexpr int64_t kBuildingOperation_ChangeNationUI = 12;
inline constexpr int64_t kBuildingOperation_commander_center = 13;  // opens window 402
inline constexpr int64_t kBuildingOperation_soldierCenter_showSoldierUI = 14;
inline constexpr int64_t kBuildingOperation_soldierCenter_cancelUpgrade = 15;
inline constexpr int64_t kBuildingOperation_superWeapon_switch = 16;
inline constexpr int64_t kBuildingOperation_superWeapon_cancelSwitch = 17;
inline constexpr int64_t kBuildingOperation_superWeapon_speedUpSwitch = 18;
inline constexpr int64_t kBuildingOperation_superWeapon_putBack = 19;
inline constexpr int64_t kBuildingOperation_open_army_group = 20;
inline constexpr int64_t kBuildingOperation_rebuilding = 21;  // of the alliance building
inline constexpr int64_t kBuildingOperation_shape_change = 22;  // opens window 716
}  // namespace BUILDING_MENU_OPERATION

enum class DataTDType : int32_t {
  DATATYPE_INT = 1,
  DATATYPE_DOUBLE = 2,
  DATATYPE_STRING = 3,
};

namespace ENUM_BATTLE_CONFIG_KEY {
inline constexpr int64_t BATTLE_CONFIG_CANCEL_TECHOLOGY_OPERATION_RES_RETURN = 1;  // spelt so
inline constexpr int64_t BATTLE_CONFIG_RENAME_COST_DIAMOND = 2;
}  // namespace ENUM_BATTLE_CONFIG_KEY

/// The game layer adds its own; 1085 is one of these, without a known name.
namespace ENUM_BUFFER_TYPE {
inline constexpr int64_t BUFFER_TYPE_ATTACK = 1;
inline constexpr int64_t BUFFER_TYPE_ATTACK_HP = 2;
inline constexpr int64_t BUFFER_TYPE_Attack_Up = 3;
inline constexpr int64_t BUFFER_TYPE_BATTEL_ENERGY = 4;  // spelt so
inline constexpr int64_t BUFFER_TYPE_BUILD_DEAD_ENERGY = 5;
inline constexpr int64_t BUFFER_TYPE_BUILD_PROTECTED = 6;
inline constexpr int64_t BUFFER_TYPE_DEFINE = 7;
inline constexpr int64_t BUFFER_TYPE_DEFINE_HP = 8;
inline constexpr int64_t BUFFER_TYPE_GOLD_CREATE = 9;
inline constexpr int64_t BUFFER_TYPE_MAX_Hp_Up = 10;
inline constexpr int64_t BUFFER_TYPE_OIL_CREATE = 11;
inline constexpr int64_t BUFFER_TYPE_RESOURCE_HARRY = 12;  // raid bonus on won resources
inline constexpr int64_t BUFFER_TYPE_STEEL_CREATE = 13;
inline constexpr int64_t BUFFER_TYPE_WOOD_CREATE = 14;
}  // namespace ENUM_BUFFER_TYPE

/// Rows of ct_country_model.
namespace ENUM_BUILDING_MODEL_ID {
inline constexpr int64_t BUILDING_MODEL_ID_ArmyGroup = 1;  // alliance building
inline constexpr int64_t BUILDING_MODEL_ID_AttackArmy = 2;  // barracks
inline constexpr int64_t BUILDING_MODEL_ID_Base = 3;  // headquarters
inline constexpr int64_t BUILDING_MODEL_ID_Commander_Center = 4;
inline constexpr int64_t BUILDING_MODEL_ID_ELITE_ARMY = 5;
inline constexpr int64_t BUILDING_MODEL_ID_EMPLOYATTACKBARRCK = 6;  // hired barracks; spelt so
inline constexpr int64_t BUILDING_MODEL_ID_HeroAttackArmy = 7;  // barracks
inline constexpr int64_t BUILDING_MODEL_ID_Landmine = 8;
inline constexpr int64_t BUILDING_MODEL_ID_MarshalCenter = 9;  // hero camp
inline constexpr int64_t BUILDING_MODEL_ID_Radar = 10;
inline constexpr int64_t BUILDING_MODEL_ID_Shelter = 11;
inline constexpr int64_t BUILDING_MODEL_ID_SoldierCenter = 12;  // armory
}  // namespace ENUM_BUILDING_MODEL_ID

namespace ENUM_BUILDING_SUBTYPE {
inline constexpr int64_t EBS_MINE = 1;
inline constexpr int64_t EBS_REMOVABLE = 2;  // an obstacle
inline constexpr int64_t EBS_SCENE = 3;
inline constexpr int64_t EBS_SHOW_IN_GUIDE = 4;
}  // namespace ENUM_BUILDING_SUBTYPE

namespace ENUM_COUNTRY_GID_GROUP {
inline constexpr int64_t COUNTRY_GID_GROUP_ARMY = 1;
inline constexpr int64_t COUNTRY_GID_GROUP_BUILDING = 2;
inline constexpr int64_t COUNTRY_GID_GROUP_SUPPORTWEAPON = 3;
inline constexpr int64_t COUNTRY_GID_GROUP_ELITE_ARMY = 5;
}  // namespace ENUM_COUNTRY_GID_GROUP

namespace ENUM_COUNTRY_MODEL_ARMY_TYPE {
inline constexpr int64_t kCountryModelArmyType_Normal = 1;  // soldier_type of troops that the player can have
}  // namespace ENUM_COUNTRY_MODEL_ARMY_TYPE

namespace ENUM_GAME_DEF {
inline constexpr int64_t GAME_CITY = 1;
inline constexpr int64_t GAME_CITY_LAYOUT = 2;
inline constexpr int64_t GAME_RESOURCE_POINT = 3;
}  // namespace ENUM_GAME_DEF

namespace ENUM_GRID_TYPE {
inline constexpr int64_t GRID_TYPE_ARMY_DEPLOY = 1;
inline constexpr int64_t GRID_TYPE_WEAPON_DEPLOY = 2;
}  // namespace ENUM_GRID_TYPE

/// Stats of buildings, troops and weapons.
namespace ENUM_INFOTIP_TYPE {
inline constexpr int64_t INFOTIP_BUILD_ENERGYPROVIDE = 1;
inline constexpr int64_t INFOTIP_BUILD_EXP = 2;
inline constexpr int64_t INFOTIP_BUILD_FIRST_OUT_ARMY_TIME = 3;
inline constexpr int64_t INFOTIP_BUILD_HP = 4;
inline constexpr int64_t INFOTIP_BUILD_PERHOUR_GOLD = 5;
inline constexpr int64_t INFOTIP_BUILD_PERHOUR_IRON = 6;
inline constexpr int64_t INFOTIP_BUILD_PERHOUR_OIL = 7;
inline constexpr int64_t INFOTIP_BUILD_PERHOUR_WOOD = 8;
inline constexpr int64_t INFOTIP_BUILD_PROTECTED = 9;
inline constexpr int64_t INFOTIP_BUILD_TIME_INTERVAL = 10;
inline constexpr int64_t INFOTIP_BULLET_DAMAGE = 11;
inline constexpr int64_t INFOTIP_BULLET_EXP = 12;
inline constexpr int64_t INFOTIP_BULLET_FIRERANGE = 13;
inline constexpr int64_t INFOTIP_BULLET_FIRERANGE_MINI = 14;
inline constexpr int64_t INFOTIP_BULLET_PERSECOND_DAMAGE = 15;
inline constexpr int64_t INFOTIP_BULLET_PERSECOND_HEAL = 16;
inline constexpr int64_t INFOTIP_BULLET_TIMECONTINUE = 17;
inline constexpr int64_t INFOTIP_RESOURCE_EXTEND_GOLD = 18;
inline constexpr int64_t INFOTIP_RESOURCE_EXTEND_IRON = 19;
inline constexpr int64_t INFOTIP_RESOURCE_EXTEND_OIL = 20;
inline constexpr int64_t INFOTIP_RESOURCE_EXTEND_WOOD = 21;
inline constexpr int64_t INFOTIP_STAY_ARMY_GROUP_RESOUCE = 22;
inline constexpr int64_t INFOTIP_STAY_ARMY_HP = 23;
inline constexpr int64_t INFOTIP_STAY_ARMY_PER_DAMAGE = 24;
inline constexpr int64_t INFOTIP_UNIT_EXP = 25;
inline constexpr int64_t INFOTIP_UNIT_HP = 26;
inline constexpr int64_t INFOTIP_UNIT_MOVESPEED = 27;
inline constexpr int64_t INFOTIP_UNIT_PERSONSIZE = 28;  // population of one unit
inline constexpr int64_t INFOTIP_UNIT_TRAINTIME = 29;  // seconds for one unit
inline constexpr int64_t INFO_BUILDING_BLAST_KEEP_TIME = 30;
inline constexpr int64_t INFO_BUILDING_DURING_TIME = 31;
inline constexpr int64_t INFO_BUILD_OR_ARMY_FIGHT = 32;  // power
inline constexpr int64_t INFO_ELITE_ARMY_HP = 33;
inline constexpr int64_t INFO_ELITE_ARMY_PERSECOND_DAMAGE = 34;
inline constexpr int64_t INFO_ELITE_ARMY_PERSECOND_HEAL = 35;
}  // namespace ENUM_INFOTIP_TYPE

namespace ENUM_NATION_TYPE {
inline constexpr int64_t NATION_TYPE_USA = 1;
inline constexpr int64_t NATION_TYPE_GER = 2;
inline constexpr int64_t NATION_TYPE_JPN = 4;
inline constexpr int64_t NATION_TYPE_SOV = 5;
}  // namespace ENUM_NATION_TYPE

namespace ENUM_OBJECT_TYPE {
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
}  // namespace ENUM_PATROL_AI_TYPE

/// Spelt so; 21 stands for medals.
namespace ENUM_RSOURCE_PROP_TYPE {
inline constexpr int64_t RESOURCE_PROP_TYPE_GOLD = 1;
inline constexpr int64_t RESOURCE_PROP_TYPE_WOOD = 2;
inline constexpr int64_t RESOURCE_PROP_TYPE_OIL = 3;
inline constexpr int64_t RESOURCE_PROP_TYPE_IRON = 4;
inline constexpr int64_t RESOURCE_PROP_TYPE_DIAMOND = 11;
}  // namespace ENUM_RSOURCE_PROP_TYPE

namespace ENUM_SHEET_ID {
inline constexpr int64_t SHEET_ID_CT_INFO = 1;  // the sheet_id of ct_tips
}  // namespace ENUM_SHEET_ID

/// The game layer adds its own.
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

/// Tips of the resource counters, for AddGameTip.
namespace ENUM_TIP_TYPE {
inline constexpr int64_t TIP_TYPE_1004 = 1;  // gold, with a shelter and an island
inline constexpr int64_t TIP_TYPE_1005 = 2;  // wood
inline constexpr int64_t TIP_TYPE_1006 = 3;  // oil
inline constexpr int64_t TIP_TYPE_1007 = 4;  // gold, shelter only
inline constexpr int64_t TIP_TYPE_1008 = 5;  // wood
inline constexpr int64_t TIP_TYPE_1009 = 6;  // oil
inline constexpr int64_t TIP_TYPE_1010 = 7;  // gold, island only
inline constexpr int64_t TIP_TYPE_1011 = 8;  // wood
inline constexpr int64_t TIP_TYPE_1012 = 9;  // oil
inline constexpr int64_t TIP_TYPE_1013 = 10;  // gold, neither
inline constexpr int64_t TIP_TYPE_1014 = 11;  // wood
inline constexpr int64_t TIP_TYPE_1015 = 12;  // oil
inline constexpr int64_t TIP_TYPE_1016 = 13;  // iron, with a shelter and an island
inline constexpr int64_t TIP_TYPE_1017 = 14;  // iron, shelter only
inline constexpr int64_t TIP_TYPE_1018 = 15;  // iron, island only
inline constexpr int64_t TIP_TYPE_1019 = 16;  // iron, neither
}  // namespace ENUM_TIP_TYPE

namespace GAME_ENTITY_SIDE {
inline constexpr int64_t GAME_ENTITY_SIDE_ATTACKER = 1;  // the player's side
inline constexpr int64_t GAME_ENTITY_SIDE_DEFENDER = 2;
}  // namespace GAME_ENTITY_SIDE

/// Variable "team_id".
namespace GAME_ENTITY_TEAM {
inline constexpr int64_t GAME_ENTITY_TEAM_PLAYER = 1;
inline constexpr int64_t GAME_ENTITY_TEAM_ENEMY = 2;
}  // namespace GAME_ENTITY_TEAM

/// Variable "entity_type"; buildings, squads and units have values too, without known names.
namespace GAME_ENTITY_TYPE {
inline constexpr int64_t GAME_ENTITY_HERO = 1;
}  // namespace GAME_ENTITY_TYPE

namespace GAME_INPUT_RETURN_STATUS {
inline constexpr int64_t GAME_INPUT_SUCCEED = 1;
inline constexpr int64_t GAME_INPUT_ERROR_HERO_OUT_OF_BOUNDARY = 2;
inline constexpr int64_t GAME_INPUT_ERROR_HERO_SKILL_USE_FAILED = 3;
inline constexpr int64_t GAME_INPUT_ERROR_SQUAD_OUT_OF_BOUNDARY = 4;
inline constexpr int64_t GAME_INPUT_ERROR_WEAPON_OUT_OF_BOUNDARY = 5;
inline constexpr int64_t GAME_INPUT_ERROR_WEAPON_SUPPLY_NOT_ENOUGH = 6;
}  // namespace GAME_INPUT_RETURN_STATUS

enum class GUI_SCROLL_DIRECTION : int32_t {
  SCROLL_DIRECTION_DOWN = 1,  // vertical
  SCROLL_DIRECTION_RIGHT = 2,  // horizontal
};

namespace HighEnergyPairType {
inline constexpr int64_t HEPairType_UISelectNation = 1;
}  // namespace HighEnergyPairType

enum class NEButtonEvent : int32_t {
  NEButtonEventClick = 1,
  NEButtonEventTouchUpInside = 2,
  NEButtonEventTouchUpOutside = 3,
};

namespace resourceFlyItemType {
inline constexpr int64_t kResourceFlyItemType_Gold = 1;
inline constexpr int64_t kResourceFlyItemType_Wood = 2;
inline constexpr int64_t kResourceFlyItemType_Oil = 3;
inline constexpr int64_t kResourceFlyItemType_Iron = 4;
inline constexpr int64_t kResourceFlyItemType_diamond = 11;
inline constexpr int64_t kResourceFlyItemType_exp = 5;
inline constexpr int64_t kResourceFlyItemType_energy = 6;  // of a battle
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
  SCENE_CORPS_CARD = 14,  // the card war
  SCENE_SLG_UNION = 15,  // the shared world map
  SCENE_CORPS_BATTLE4 = 16,  // the four-alliance scuffle
};

/// Without known names: 1 none, 2 another research runs, 7 the armory is being upgraded, 8 a first purchase is needed.
namespace Technology_Upgrade_LimitType {
inline constexpr int64_t kTechnologyUpgrade_Feasible = 1;
inline constexpr int64_t kTechnologyUpgrade_LimitByMainHQLevel = 3;
inline constexpr int64_t kTechnologyUpgrade_LimitByMaxBadge = 4;
inline constexpr int64_t kTechnologyUpgrade_MaxLevel = 5;
inline constexpr int64_t kTechnologyUpgrade_LimitByBurracksLevel = 6;  // level of the armory; spelt so
}  // namespace Technology_Upgrade_LimitType

namespace WINDOW_TYPE {
inline constexpr int64_t LAYER_LOGIN = 2;
inline constexpr int64_t LAYER_CITY_BUILDING_MENU = 33;
inline constexpr int64_t LAYER_SCENE_TRIGGER = 38;  // GuideLayer
inline constexpr int64_t LAYER_Play_ANIM_CG = 41;
inline constexpr int64_t WINDOW_BUILDING_LIST = 62;
inline constexpr int64_t WINDOW_SELECTNATION_UI = 70;
inline constexpr int64_t WINDOW_NATION_BOX_UI = 125;
inline constexpr int64_t WINDOW_MAIL_UI = 210;
inline constexpr int64_t WINDOW_CITY_VISIT = 909;
inline constexpr int64_t WINDOW_BATTLE_HUD = 910;
inline constexpr int64_t WINDOW_WORLD_MAP_BOX = 921;
inline constexpr int64_t LAYER_DEBUG_UI = 99;  // the host's debug layer
}  // namespace WINDOW_TYPE

}  // namespace host
