/// The numbers of the host's own events. The game layer numbers its own from 10001.
#pragma once
#include <cstdint>

namespace host {

/// Those that carry fields have a struct in host/event_classes.h, named like them without the leading "e_".
enum class EVENT_TYPE : int32_t {
  // Events that carry something to a window or a scene
  e_event_script = 2001,
  e_event_cache_script,
  e_event_create_battle_scene,
  e_event_fetch_enemy_data_done,
  e_event_message_box_resource_not_enough,
  e_event_select_nation_box,
  e_event_nation_message_back,
  e_event_soldier_info,
  e_event_building_info,
  e_event_world_map_box,
  e_event_reload_game,
  e_event_system_refresh_window,  // the HUD redraws; a member of event_system

  // City, camera and battle: the game layer asks, the host acts
  e_event_building_operation_back,
  e_event_building_message_back,
  e_event_army_technology_message_back,
  e_event_soldier_message_back,
  e_event_training_new_unit,
  e_event_cancel_create_building,
  e_event_building_main_update_garrison_bubble,
  e_event_change_hero,
  e_event_remove_hero,
  e_event_change_elite_army,
  e_event_hero_delete_one_hero,
  e_event_fly_resource_item,
  e_event_city_layout_create_new_building,
  e_event_city_layout_touch_move_from_ui,
  e_event_city_layout_touch_end_from_ui,  // the drag ends
  e_event_game_city_unselect_building,    // the city drops its selection
  e_event_type_hide_city_map,             // the city scene hides its map
  e_event_type_show_city_map,
  e_event_ctype_garrison_herodata_to_player,  // the host asks callbackGetPlayerGarrisonHeroDatas again
  e_event_type_sync_elite_data_to_c,          // the host asks callbackGetEliteArmyGrrrisonData again
  e_event_ctype_refresh_maincity_ui,          // resources or the player have changed; the host pushes it, too
  e_event_enemy_city_data_release,            // the host drops the opponent's city
  e_event_show_area_grid,
  e_event_scene_camera,
  e_event_corps_battle_map_move,
  e_event_set_corps_battle_camera_move,
  e_event_map_move_level,

  // The game layer moves the host's guide
  e_event_trigger_layer_focus_button,
  e_event_trigger_layer_set_focus_arrow,
  e_event_trigger_action_move_and_select_building,
  e_event_trigger_move_and_select_building_bubble,
  e_event_trigger_move_and_select_object,
  e_event_trigger_action_move_world_map_to_point_by_levelId,
  e_event_trigger_focus_world_map_history_battle,
  e_event_trigger_event_auto_open_gve_point_window,
  e_event_trigger_finish_hold_state,

  // The game layer tells the host's guide what has happened
  e_event_trigger_event_army_icon_pressed,
  e_event_trigger_event_weapon_icon_pressed,
  e_event_trigger_event_battle_area_pressed,
  e_event_trigger_event_battle_end,
  e_event_trigger_event_building_operation_show,
  e_event_trigger_event_close_function_unlock_ui,
  e_event_trigger_event_draw_task_chapter_reward_success,
  e_event_trigger_event_support_weapon_unlock_close,
  e_event_trigger_event_air_command_fix_success,         // a part was built
  e_event_trigger_event_click_slg_formation_onekey_btn,  // a one-key formation was saved
  e_event_trigger_event_close_pvp_rank_ui,
  e_event_trigger_event_close_reward_ui,
  e_event_trigger_event_close_slg_intro_ui,
  e_event_trigger_event_draw_task_reward_success,  // a chapter or function task was claimed
  e_event_trigger_event_enter_air_command_ui,
  e_event_trigger_event_enter_building_list_ui,
  e_event_trigger_event_enter_change_nation_ui,
  e_event_trigger_event_enter_contend_for_hegemony_ui,
  e_event_trigger_event_enter_corps_donate_ui,
  e_event_trigger_event_enter_elite_equip_ui,
  e_event_trigger_event_enter_elite_list_ui,
  e_event_trigger_event_enter_expedition_main_ui,
  e_event_trigger_event_enter_hero_arena_ui,
  e_event_trigger_event_enter_hero_compose_ui,
  e_event_trigger_event_enter_hero_detail_ui,
  e_event_trigger_event_enter_hero_garrison_ui,
  e_event_trigger_event_enter_hero_recruit_ui,
  e_event_trigger_event_enter_hero_stage_ui,
  e_event_trigger_event_enter_hero_star_ui,
  e_event_trigger_event_enter_history_point_ui,
  e_event_trigger_event_enter_main_scene,  // arrival in the city
  e_event_trigger_event_enter_military_exercise_ui,
  e_event_trigger_event_enter_ore_main_ui,
  e_event_trigger_event_enter_pve_point_ui,
  e_event_trigger_event_enter_pvp_rank_ui,
  e_event_trigger_event_enter_pvp_ui,
  e_event_trigger_event_enter_slg_ally_ui,
  e_event_trigger_event_enter_slg_assemble_monster_ui,
  e_event_trigger_event_enter_slg_auto_assemble_ui,
  e_event_trigger_event_enter_slg_formation_ui,
  e_event_trigger_event_enter_slg_monster_ui,
  e_event_trigger_event_enter_slg_resource_gold_ui,
  e_event_trigger_event_enter_slg_resource_oil_ui,
  e_event_trigger_event_enter_slg_resource_steel_ui,
  e_event_trigger_event_enter_slg_resource_wood_ui,
  e_event_trigger_event_enter_slg_search_ui,
  e_event_trigger_event_enter_slg_troop_ui,
  e_event_trigger_event_enter_soldier_equip_ui,
  e_event_trigger_event_enter_soldier_train_list,
  e_event_trigger_event_enter_task_ui,
  e_event_trigger_event_enter_warlord_list_ui,
  e_event_trigger_event_enter_warlord_ui,
  e_event_trigger_event_hero_garrison_close,
  e_event_trigger_event_hero_garrison_success,  // a hero camp has changed
  e_event_trigger_event_hero_recruit_close,
  e_event_trigger_event_hero_recruit_reward_complete,  // the result has been shown
  e_event_trigger_event_hero_recruit_reward_return,    // the results were closed
  e_event_trigger_event_hero_recruit_success,          // a draw was applied; the HUD listens too
  e_event_trigger_event_open_hero_level_up_ui,
  e_event_trigger_event_task_click_goto,  // the go-to button that it pointed at was used

  // The host's guide asks the game layer
  e_event_trigger_action_focus_ui_node,
  e_event_trigger_action_guide_end,
  e_event_trigger_action_focus_building_in_building_list,
  e_event_trigger_action_focus_building_operation_button,
  e_event_trigger_action_focus_soldier_in_soldier_list,
  e_event_trigger_action_focus_garrison_hero,
  e_event_trigger_action_focus_chapter_task_button,
  e_event_trigger_action_focus_area,
  e_event_trigger_action_focus_army_head,
  e_event_trigger_action_focus_weapon_icon,
  e_event_trigger_action_focus_air_command_fix_button,
  e_event_trigger_action_focus_building_list_button,
  e_event_trigger_action_focus_garrison_close_button,
  e_event_trigger_action_focus_hero_recruit_button,
  e_event_trigger_action_focus_history_point_attack_button,
  e_event_trigger_action_focus_hud_task_button,
  e_event_trigger_action_focus_pve_point_attack_button,
  e_event_trigger_action_focus_recruit_close_button,
  e_event_trigger_action_focus_recruit_one_button,
  e_event_trigger_action_focus_recruit_result_sure_button,
  e_event_trigger_action_focus_world_map_attack_button,
  e_event_trigger_action_focus_world_map_button,
  e_event_trigger_action_hide_show_main_city_ui_by_part,
  e_event_trigger_action_set_building_button_enable,
  e_event_trigger_action_set_world_map_button_enable,
  e_event_trigger_action_set_hero_recruit_button_enable,
  e_event_trigger_action_set_chat_visible,
  e_event_trigger_action_show_battle_ui,
  e_event_trigger_action_hide_battle_ui,
  e_event_trigger_action_set_battle_to_guide_mode,
  e_event_trigger_action_set_battle_ui_skill_can_use,
  e_event_trigger_aciton_set_battle_can_place_army,
  e_event_trigger_action_add_attack_unit_at_point,
  e_event_use_support_weapon,
  e_event_trigger_action_move_battle_field,
  e_event_trigger_action_delay_battle_end,  // holds the result back
  e_event_trigger_action_do_battle_end,     // ends the tutorial battle
  e_event_trigger_event_enter_battle,       // the paused battle runs
  e_event_trigger_event_building_up_to_level,
  e_event_trigger_event_guide_value_change,
  e_event_type_skip_guide,  // the guide was skipped

  // The host tells the game layer
  e_event_fetch_player_data_done,  // ends requestAllPlayerData
  e_event_fetch_worldmap_done,     // ends DoSyncWorldMapData
  // ends downloadResourceFiles; the game layer sends it when nothing was queued; spelt so
  e_event_resouce_download_success,
  e_event_loading_window_close,  // the loading steps are done
  e_event_game_init,             // the scene's game object is ready, and its windows are open
  e_event_scene_enter,
  e_event_scene_exit,                        // its windows are still open
  e_event_maincity_scene_switch_head,        // arrival in the city
  e_event_worldmap_scene_switch_head,        // arrival in scene 5
  e_event_slg_scene_switch_head,             // arrival in scene 15
  e_event_corps_battle_scene_switch_head,    // arrival in scene 12
  e_event_close_view_back_first_scene_view,  // nothing covers the scene any more
  e_event_scene_touch_begin,
  e_event_scene_touch_moved,
  e_event_scene_touch_ended,
  e_event_scene_clicked,
  e_event_click_scene_floor,  // a tap on the ground
  e_event_scene_hold,
  e_event_scene_wheel_zoom,
  e_event_scene_camera_changed,  // moved or zoomed
  e_event_scene_camera_end,      // a move has ended
  e_event_scene_do_change_camera,
  e_event_select_build,
  e_event_building_id_change,
  e_event_building_net_start_building,
  e_event_building_build_start,
  e_event_building_upgrade_start,
  e_event_building_upgrade_complete,
  // work in a building was sped up, or a training has ended later than the building's record had said
  e_event_building_update_progress_pipe,
  e_event_build_army_group_resource_update,  // alliance building
  e_event_army_technology_modify,            // a technology level has changed
  e_event_city_layout_put_building_back,     // layout editor: a building went back into the store
  // layout editor: the selected building may not stay where it is, and the game layer moves it back
  e_event_city_layout_reset_pos,
  e_event_player_data_modify,  // the player's record has changed, or a research has begun
  e_event_change_name_end,     // the rename has succeeded
  e_event_resource_gold_reduce,
  e_event_resource_wood_reduce,
  e_event_resource_oil_reduce,
  e_e_event_resource_iron_reduce,  // spelt so
  e_event_resource_max_gold_change,
  e_e_event_resource_max_wood_change,  // spelt so
  e_event_resource_max_oil_change,
  e_event_resource_max_iron_change,
  e_event_fly_resource_item_move_end,
  e_event_world_box,
  e_event_refresh_huodong,
  e_event_full_playani,          // window 211 redraws
  e_event_switch_recorder_mode,  // GameConfig.IsShowRecorderUI has changed
  e_event_show_world_level_ui,
  e_event_week_activity_strategy_get,
  e_event_type_sdk_bind_success,  // the account is bound

  // Values of EVENT_TYPE that are not sent: they travel as operationId, eventId, useItemEventId or cancelEventId
  // event_building_message_back: items cover a shortage, or a queue was bought; the costs are still to be taken
  e_event_building_message_use_item_back_to_build,
  e_event_building_message_use_item_back_to_upgrade,
  e_event_building_message_back_use_diamond_to_build,  // event_building_message_back: diamonds cover it
  e_event_building_message_back_use_diamond_to_upgrade,
  e_event_building_message_back_cancel_upgrade,  // event_building_message_back from the host
  e_event_building_message_back_remove_building,
  e_event_building_message_back_speedup_build,
  e_event_building_message_back_speedup_upgrade,
  e_event_technology_message_use_item_back_to_upgrade,  // event_army_technology_message_back: items cover a shortage
  // event_army_technology_message_back: diamonds cover it
  e_event_army_upgrade_message_back_use_diamond_buy_resource_to_upgrade,
  e_event_army_upgrade_message_back_cancel_upgrade,  // event_army_technology_message_back from the host
  e_event_army_upgrade_message_back_speedup_upgrade,
  e_event_soldier_message_use_item_back_to_train,          // event_soldier_message_back: items cover a shortage
  e_event_soldier_message_back_use_diamond_to_train,       // event_soldier_message_back: diamonds cover it
  e_event_soldier_message_back_train_all,                  // event_soldier_message_back: refill every barracks
  e_event_soldier_message_back_buy_resource_to_train_all,  // the same, and buy the missing gold
  e_event_soldier_message_back_direct_to_apeedup_all,      // the same at once, for diamonds; spelt so
  e_event_soldier_message_back_cancel_train,               // event_soldier_message_back from the host
  e_event_soldier_message_back_speedup_train,
  e_event_select_nation,  // event_nation_message_back
};

}  // namespace host
