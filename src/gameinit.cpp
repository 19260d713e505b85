/*
 * Connects the host with the features: InitGame installs a handler for each callback, and the host
 * decides when they run. Most handlers only pass the call on, to the records, the scenes, the
 * network or the loading code. They share no state of their own; what one of them keeps, such as
 * the page for the building list tutorial, goes into a feature's record.
 */
#include "gameinit.h"
#include "core/guard.h"
#include "core/logger.h"
#include "core/network.h"
#include "core/scenes.h"
#include "core/text/stringutils.h"
#include "core/windows.h"
#include "developer_menu.h"
#include "game_loading.h"
#include "game_tables.h"
#include "host/anim_node.h"
#include "host/data_library.h"
#include "host/data_world_map.h"
#include "host/event_classes.h"
#include "host/game_script_handler.h"
#include "host/globle_func.h"
#include "host/platform.h"
#include "host_queries.h"
#include "pbhandler.h"
#include "records/battle/data_battle.h"
#include "records/battle/game_battle_modes.h"
#include "records/city/data_build_task.h"
#include "records/modes/data_maze.h"
#include "records/player/data_guide.h"
#include "records/player/data_hero_camp.h"
#include "records/player/data_player.h"
#include "records/player/object_stats.h"
#include "screens/modes/maze/maze_openers.h"

namespace game {
namespace {

using host::SCENE_TYPE;

void OnGameInit() {
  logger::debug("game init");
  InstallWindowFactory();
  host::NEAnimManager::setAutoRemoveTexture(true);
  host::NEAnimManager::setAutoRemoveSharedAnimData(true);
}

// The camps are brought up to date before the event goes out, so whoever hears it finds the new
// list. A client under audit gets the maze view opened over its city as well.
void OnGameCityInit() {
  UpdateAllHeroCampList();
  PushEvent(host::EVENT_TYPE::e_event_type_sync_elite_data_to_c);
  if (host::DataLibrary::GetIsAuditVersion()) OpenMazeView();
}

// The request is ended first and the player told afterwards, both by the message's id. The error
// code plays no part.
void OnResponseError(int64_t messageId, int64_t /*code*/) {
  EndRefusedRequest(messageId);
  TellOfFailedRequest(messageId);
}

/// A success changes nothing yet: the purchase is complete when the server says so.
void OnMakePurchaseResult(bool success, std::string_view message) {
  logger::info("purchase result: {}, {}", success, message);
  // On success the loading window stays up, because the server's word is still to come. After a
  // failure no such word follows, so it is taken down here.
  if (!success) host::GlobleFunc::RemoveWindowLoding();
}

// Returns false for each action, including the two it knows.
bool OnTriggerAction(int64_t actionId, int64_t /*unused*/, const std::vector<std::string>& arguments) {
  constexpr int64_t openBuildingListAtPage = 64, buildingListTutorial = 65;
  // A missing argument gives an absent value instead of a read past the end.
  const auto number = [&](size_t index) {
    return index < arguments.size() ? ParseNumber(arguments[index]) : std::nullopt;
  };
  if (actionId == openBuildingListAtPage) {
    // Replaces the whole record. The arguments "2" and "301" store page 2 and building 301; with
    // "2" alone the building stays absent, and only the log line shows it as 0.
    gBuildingListTutorial = {.page = number(0), .buildingModelId = number(1)};
    logger::debug("guide: page {} of the building list, for building {}", number(0).value_or(0), number(1).value_or(0));
  } else if (actionId == buildingListTutorial) {
    logger::debug("guide: tutorial of the building list");
  }
  return false;
}

void OnInitSelectNation() {
  host::SceneManager::LoadScene(SCENE_TYPE::SCENE_SELECT_NATION);
  host::SceneManager::ShowScene(SCENE_TYPE::SCENE_SELECT_NATION);
}

/// The tutorial needs no server: the guide drives it and ends it.
void OnFirstBattle() {
  // The demo data is set before the scene is replaced, so it is in place when the battle scene
  // comes up.
  host::DataEnemyCity::setLoadDemoBattleData();
  ReplaceScene(SCENE_TYPE::SCENE_BATTLE,
               host::event_create_battle_scene{.game_battle = CreateGameBattleTutorialDefend()});
}

// Asks the server for the level that is selected on the world map at this moment. Mind the names:
// the level's ownerId travels as passId.
void OnPVEBattle() {
  const auto level = host::DataWorldMap::getSelectLevel();
  Protocol1500 request;
  request.areaId = level.areaId;
  request.pveType = level.type;
  request.passId = level.ownerId;
  RequestPveStartBattle(request);
}

// Each handler is wrapped in Guarded, so that an exception does not pass into the platform's code.
// Pause and resume become events for any listener, while a memory warning goes straight to the
// animation manager.
void SubscribeToPlatform() {
  host::platform::onPause(Guarded("onPause", [] { PushEvent(EVENT_TYPE::e_event_type_runtime_pause); }));
  host::platform::onResume(Guarded("onResume", [] { PushEvent(EVENT_TYPE::e_event_type_runtime_resume); }));
  host::platform::onMemoryWarning(Guarded("onMemoryWarning", host::NEAnimManager::removeUnusedTextures));
}

void CreateMainCityScene() {
  const auto scene = host::ScriptScene::create();
  scene->callbackGetSceneType = [] { return SCENE_TYPE::SCENE_MAIN_CITY; };
  // Deliberately does nothing: the game layer has no resources of its own to load for this scene.
  scene->callbackLoadCustomResource = [] {};
}

}  // namespace

// The appender comes first, so that what the later steps log has somewhere to go.
void InitGame() {
  logger::InstallAppender();
  SubscribeToPlatform();
  CreateMainCityScene();
  InstallDeveloperMenu();
  InstallBuildTaskCallbacks();

  INSTALL_CALLBACK(callbackOnGameInit, OnGameInit);
  INSTALL_CALLBACK(callbackOnGameReloadTable, OnGameReloadTable);
  INSTALL_CALLBACK(callbackOnGameLoading, OnGameLoading);
  INSTALL_CALLBACK(callbackOnGameCityInit, OnGameCityInit);
  INSTALL_CALLBACK(callbackOnResp, DispatchServerMessage);
  INSTALL_CALLBACK(callbackOnResponseError, OnResponseError);
  INSTALL_CALLBACK(callbackOnMakePurchaseResult, OnMakePurchaseResult);
  // The host's question gets the same answer each time: yes, reload the textures.
  INSTALL_CALLBACK(callbackIsReloadTextureAfterHotFix, [] { return true; });
  INSTALL_CALLBACK(callbackOnInitSelectNation, OnInitSelectNation);
  INSTALL_CALLBACK(callbackOnFirstBattle, OnFirstBattle);
  INSTALL_CALLBACK(callbackOnPVEBattle, OnPVEBattle);
  INSTALL_CALLBACK(callbackOnClearUnforceGuide, ClearUnforcedGuideData);
  INSTALL_CALLBACK(callbackOnTriggerAction, OnTriggerAction);
  // These two install further callbacks, so a callback that is not listed above may be found with
  // its feature.
  InstallHostQueries();
  InstallStatQueries();
}

}  // namespace game
