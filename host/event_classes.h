/// The host's events that carry fields. `Event::Make(event_select_build{7})` is what travels, and
/// `event.As<event_select_build>()` reads it.
#pragma once
#include "host/event.h"
#include "host/types.h"

namespace host {

class CityObject;
class ScriptGameBattle;
namespace engine {
class Node;
}

/// Opens window 731 for a rally point, or 732 once a rally was called against it.
struct event_script {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_script;
  int64_t key = 0;      // the rally point
  int64_t rallyId = 0;  // for window 732, in place of the key
};
/// Opens a web page inside the game, window 998.
struct event_web_page {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_script;
  std::string url = {};
  std::string title = {};  // in the player's language
};
/// With ReplaceScene(4) or LoadingScene.SetSaveParam.
struct event_create_battle_scene {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_create_battle_scene;
  std::shared_ptr<ScriptGameBattle> game_battle = {};
};
/// Game: the battle object is ready (1, false); host: fetching an opponent's city has failed (true).
struct event_fetch_enemy_data_done {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_fetch_enemy_data_done;
  int64_t m_nMode = 0;
  bool m_bFailed = false;
};
/// Opens window 209 with the full costs; it finds out what is missing. The ids come back with the player's answer.
struct event_message_box_resource_not_enough {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_message_box_resource_not_enough;
  int64_t costGold = 0;
  int64_t costWood = 0;
  int64_t costOil = 0;
  int64_t costIron = 0;
  int64_t eventId = 0;
  int64_t useItemEventId = 0;
  int64_t cancelEventId = 0;
  int64_t buildingId = 0;
  int64_t soldierID = 0;
};
/// Opens window 125.
struct event_select_nation_box {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_select_nation_box;
  std::string m_strMessage = {};
  Event m_pOkEvent = {};
};
/// The choice of a nation was confirmed, for window 70, which asks the server; operationId is e_event_select_nation.
struct event_nation_message_back {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_nation_message_back;
  int64_t nationId = 0;
  int64_t operationId = 0;
  int64_t costDiamond = 0;
};
/// Opens the windows of a barracks (510, 511), of a troop (512) and of the armory (800); window 310 for a technology,
/// whose model is then m_iSoldierID.
struct event_soldier_info {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_soldier_info;
  int64_t m_iSoldierID = 0;
  int64_t buildId = 0;
  int64_t buildGroupID = 0;
  int64_t buildLevel = 0;
  bool m_bFromResourcePointBuilding = false;
  bool isFromSoldierUpgradeList = false;
};
/// Opens the information about a building (310) and the upgrade of the headquarters (802).
struct event_building_info {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_building_info;
  int64_t m_lBuildingId = 0;
  bool m_bFromResourcePointBuilding = false;
  int64_t m_nShape = 0;
  bool m_bNeedBack = false;
};
/// Opens window 921 for the selected level of the world map.
struct event_world_map_box {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_world_map_box;
  Point touchPos = {};
};
/// Queued; the host loads the game again.
struct event_reload_game {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_reload_game;
  bool loadNow = false;
};
/// The host carries out a BUILDING_MENU_OPERATION.
struct event_building_operation_back {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_building_operation_back;
  std::shared_ptr<CityObject> m_pSender = {};
  int64_t m_iOperationId = 0;
};
/// Game: go on with a construction or upgrade; host: one was cancelled, removed or sped up.
struct event_building_message_back {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_building_message_back;
  int64_t operationId = 0;
  int64_t buildingId = 0;
};
/// The same for a troop technology.
struct event_army_technology_message_back {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_army_technology_message_back;
  int64_t operationID = 0;
  int64_t soldierID = 0;
};
/// The same for a training; 0 and 0 for all barracks. The host also pushes it when one has begun, with operationId 0.
struct event_soldier_message_back {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_soldier_message_back;
  int64_t operationId = 0;
  int64_t buildingId = 0;
  int64_t soldierModelId = 0;
};
/// A training was finished with items.
struct event_training_new_unit {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_training_new_unit;
  int64_t buildingId = 0;
};
/// Drops the building that is being placed.
struct event_cancel_create_building {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_cancel_create_building;
  int64_t m_lBuildingId = 0;
};
/// Bubble over the headquarters.
struct event_building_main_update_garrison_bubble {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_building_main_update_garrison_bubble;
  bool m_bIsShowGarrisonBubble = false;
};
/// A camp has another hero.
struct event_change_hero {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_change_hero;
  int64_t buildId = 0;
  CampHero m_heroData = {};
};
/// A camp has lost its hero.
struct event_remove_hero {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_remove_hero;
  int64_t buildId = 0;
  int64_t m_heroModelId = 0;
};
/// The defending elite troop has changed; type 1.
struct event_change_elite_army {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_change_elite_army;
  int64_t buildId = 0;
  int64_t garrisonType = 0;
  EliteArmyData m_eliteArmyData = {};
};
/// A hero has left the roster.
struct event_hero_delete_one_hero {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_hero_delete_one_hero;
  int64_t m_heroId = 0;
};
/// Icons of a resourceFlyItemType fly in, as many as the host likes: m_resourceNum is the amount. The value is the
/// battle's energy; m_bFlyAtScene is true in the city, where m_StartPoint is a render position.
struct event_fly_resource_item {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_fly_resource_item;
  int64_t m_resourceType = 0;
  int64_t m_resourceNum = 0;
  double m_resourceValue = 0;
  bool m_bAlterScale = false;
  bool m_bFlyAtScene = false;
  Point m_StartPoint = {};
};
/// A building is dragged out of the layout editor's store.
struct event_city_layout_create_new_building {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_city_layout_create_new_building;
  int64_t m_lBuildingID = 0;
  Point m_touchWorldPoint = {};
};
/// The drag moves.
struct event_city_layout_touch_move_from_ui {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_city_layout_touch_move_from_ui;
  Point m_touchWorldPoint = {};
};
/// Battlefield; ENUM_GRID_TYPE.
struct event_show_area_grid {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_show_area_grid;
  int64_t m_nGridType = 0;
};
/// Moves the camera; seconds; 1 position, 2 zoom, 3 both. The position is a place on the ground (x and z).
struct event_scene_camera {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_scene_camera;
  bool m_bInSLG = false;  // the position says how far the shared world map is shifted at a zoom of 1, instead
  double m_fTransitionTime = 0;
  int64_t m_nModifyFlag = 0;
  double m_fCameraZoom = 0;
  Point m_posBase = {};
  bool isRenderPosition = false;  // the position is a render position, instead
};
/// The same in scene 12. The target is where the place stands on the screen now.
struct event_corps_battle_map_move {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_corps_battle_map_move;
  double m_fTransitionTime = 0;
  int64_t m_nModifyFlag = 0;
  double m_fCameraZoom = 0;
  Point m_posTarget = {};
};
/// Scene 12: a camera move to a point is under way.
struct event_set_corps_battle_camera_move {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_set_corps_battle_camera_move;
  bool isCorpsBattleCameraMove = false;
};
/// The world map moves to the selected level; 0.
struct event_map_move_level {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_map_move_level;
  int64_t state = 0;
};
/// Points at the node.
struct event_trigger_layer_focus_button {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_layer_focus_button;
  std::shared_ptr<engine::Node> m_pButtonNode = {};
  Point m_offset = {};
};
/// Arrow of the next focus.
struct event_trigger_layer_set_focus_arrow {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_layer_set_focus_arrow;
  int64_t m_arrowType = 0;
  Point m_offset = {};
};
/// Moves to a building of that model and selects it. Here and in the next two, a speed is in units of the ground a
/// second, 0 for the usual one, and a scale of 0 leaves the zoom as it is.
struct event_trigger_action_move_and_select_building {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_action_move_and_select_building;
  int64_t m_buildingModelId = 0;
  double m_speed = 0;
  double m_scale = 0;
};
/// Moves to a building's bubble.
struct event_trigger_move_and_select_building_bubble {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_move_and_select_building_bubble;
  int64_t m_objId = 0;
  double m_speed = 0;
  double m_scale = 0;
};
struct event_trigger_move_and_select_object {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_move_and_select_object;
  int64_t m_objectId = 0;
  double m_speed = 0;
  double m_scale = 0;
};
struct event_trigger_action_move_world_map_to_point_by_levelId {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_action_move_world_map_to_point_by_levelId;
  int64_t m_levelId = 0;
};
struct event_trigger_focus_world_map_history_battle {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_focus_world_map_history_battle;
  int64_t m_mapPointId = 0;
};
/// The host opens the window of the rally point, as after a tap on it.
struct event_trigger_event_auto_open_gve_point_window {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_event_auto_open_gve_point_window;
  int64_t m_pointId = 0;
};
/// The camera move of e_event_trigger_action_move_battle_field has ended.
struct event_trigger_finish_hold_state {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_finish_hold_state;
  int64_t m_triggerIndex = 0;
};
/// Card of the battle HUD, from 1.
struct event_trigger_event_army_icon_pressed {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_event_army_icon_pressed;
  int64_t m_armyIconIndex = 0;
};
/// From 1.
struct event_trigger_event_weapon_icon_pressed {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_event_weapon_icon_pressed;
  int64_t m_weaponIconIndex = 0;
};
struct event_trigger_event_battle_area_pressed {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_event_battle_area_pressed;
  int64_t m_areaId = 0;
};
/// The tutorial battle has ended.
struct event_trigger_event_battle_end {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_event_battle_end;
  bool m_battleWin = false;
};
/// The building menu is shown.
struct event_trigger_event_building_operation_show {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_event_building_operation_show;
  int64_t m_buildingModelId = 0;
  int64_t m_buildingLevel = 0;
};
struct event_trigger_event_close_function_unlock_ui {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_event_close_function_unlock_ui;
  int64_t m_unlockFunctionId = 0;
};
struct event_trigger_event_draw_task_chapter_reward_success {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_event_draw_task_chapter_reward_success;
  int64_t m_chapterTaskId = 0;
};
struct event_trigger_event_support_weapon_unlock_close {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_event_support_weapon_unlock_close;
  int64_t m_newUnlockSupportWeaponId = 0;
};
/// Point at that node of the window; the task list sends it too.
struct event_trigger_action_focus_ui_node {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_action_focus_ui_node;
  int64_t m_windowId = 0;
  std::string m_nodePathName = {};
};
/// Row from 1; window 62 sends it to itself.
struct event_trigger_action_focus_building_in_building_list {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_action_focus_building_in_building_list;
  int64_t m_buildingIndex = 0;
  bool m_bIsUnforced = false;
};
/// Button of the building menu.
struct event_trigger_action_focus_building_operation_button {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_action_focus_building_operation_button;
  int64_t m_buttonId = 0;
};
/// From 1.
struct event_trigger_action_focus_soldier_in_soldier_list {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_action_focus_soldier_in_soldier_list;
  int64_t m_soldierIndex = 0;
};
struct event_trigger_action_focus_garrison_hero {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_action_focus_garrison_hero;
  int64_t m_heroIdx = 0;
};
struct event_trigger_action_focus_chapter_task_button {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_action_focus_chapter_task_button;
  int64_t m_taskIdx = 0;
};
/// Points at an area of the battlefield.
struct event_trigger_action_focus_area {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_action_focus_area;
  int64_t m_areaId = 0;
};
/// From 0.
struct event_trigger_action_focus_army_head {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_action_focus_army_head;
  int64_t m_armyIndex = 0;
};
/// From 0.
struct event_trigger_action_focus_weapon_icon {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_action_focus_weapon_icon;
  int64_t m_weaponIndex = 0;
};
struct event_trigger_action_hide_show_main_city_ui_by_part {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_action_hide_show_main_city_ui_by_part;
  int64_t m_iUIPartId = 0;
  bool m_bHide = false;
  bool m_bWithAnim = false;
};
struct event_trigger_action_set_building_button_enable {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_action_set_building_button_enable;
  bool m_buildingButtonEnable = false;
};
struct event_trigger_action_set_world_map_button_enable {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_action_set_world_map_button_enable;
  bool m_worldButtonEnable = false;
};
struct event_trigger_action_set_hero_recruit_button_enable {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_action_set_hero_recruit_button_enable;
  bool m_heroRecruitButtonEnable = false;
};
struct event_trigger_action_set_chat_visible {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_action_set_chat_visible;
  bool m_bVisible = false;
};
struct event_trigger_action_set_battle_ui_skill_can_use {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_action_set_battle_ui_skill_can_use;
  bool m_bCanUse = false;
};
/// Spelt so.
struct event_trigger_aciton_set_battle_can_place_army {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_aciton_set_battle_can_place_army;
  bool m_canPlaceArmy = false;
};
/// Squad from 1.
struct event_trigger_action_add_attack_unit_at_point {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_action_add_attack_unit_at_point;
  int64_t m_armyIndex = 0;
  Point m_placePos = {};
};
/// Weapon from 1.
struct event_use_support_weapon {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_use_support_weapon;
  int64_t m_nWeaponID = 0;
  Vector m_posTargetPos = {};
};
/// Moves the camera; event_trigger_finish_hold_state answers.
struct event_trigger_action_move_battle_field {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_action_move_battle_field;
  int64_t m_gid = 0;
  double m_posX = 0;
  double m_posY = 0;
  double m_Scale = 0;
  double m_speed = 0;
  int64_t m_callTriggerIndex = 0;
};
/// A building has reached that level, 1 by its construction; also when no tutorial runs.
struct event_trigger_event_building_up_to_level {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_trigger_event_building_up_to_level;
  int64_t m_buildingGroupId = 0;
  int64_t m_buildingLevel = 0;
};
/// Screen point.
struct event_scene_clicked {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_scene_clicked;
  Point m_posClick = {};
};
/// The camera has zoomed to this SceneGame::GetCameraScale(), or a scene begins with it.
struct event_scene_do_change_camera {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_scene_do_change_camera;
  double m_fCurScale = 0;
};
/// Object id of the selection, -1 for none. The host pushes it again when the record of the selected building has
/// changed, so that its menu offers what can be done now.
struct event_select_build {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_select_build;
  int64_t m_nBuildID = 0;
};
/// The building that a window shows has another id.
struct event_building_id_change {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_building_id_change;
  int64_t buildId = 0;
};
/// A construction has begun, and the building has its final id.
struct event_building_net_start_building {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_building_net_start_building;
  int64_t m_buildingId = 0;
};
struct event_building_upgrade_start {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_building_upgrade_start;
  int64_t m_lBuildingId = 0;
};
/// An icon of event_fly_resource_item has landed. Each brings the whole value.
struct event_fly_resource_item_move_end {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_fly_resource_item_move_end;
  int64_t m_resourceType = 0;
  double m_fValue = 0;
};
/// A box of the world map was opened; ENUM_RSOURCE_PROP_TYPE; spelt so.
struct event_world_box {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_world_box;
  int64_t boxType = 0;
  int64_t resouceNum = 0;
  Point boxPos = {};
};

}  // namespace host
