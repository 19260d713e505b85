/// The bridge: the road to the server, and the callbacks by which the host drives the game layer. The host's questions
/// about the game's state are in host/game_queries.h. Everything runs on the host's one thread.
#pragma once
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <vector>
#include "host/types.h"

namespace host {

namespace GameScriptHandler {

using OnReply = std::function<void(int64_t first, int64_t second, std::string_view reply)>;
/// Request and reply are a google.protobuf.Any. A refused request goes to callbackOnResponseError instead.
void sendRequest(std::string request, OnReply onReply);
/// The text in the player's language with the arguments put in.
std::string translate(std::string_view key, const std::vector<std::string>& arguments);
/// The part of the screen that nothing covers.
Rect getSafeRect();
/// Of the battle logic.
std::optional<int64_t> getBattleVersion();
/// Inflates.
std::string analyzeCompressedData(std::string_view data);
/// Holds the building menu while the guide points at one of its buttons.
void setLockBuildingMenu(bool locked);

// Before the login

inline std::function<void(std::string_view channel)> callbackOnOpenWarning;  // of the age rating
inline std::function<void()> callbackOnRequestNotice;
inline std::function<void()> callbackOnOpenNotice;

// The start, in this order

inline std::function<void()> callbackOnGameInit;         // before the first window
inline std::function<void()> callbackOnGameReloadTable;  // before the first request; may come again
inline std::function<void()> callbackOnGameLoading;      // after message 11101; event 1000 announces the end
inline std::function<void()> callbackOnGameCityInit;     // the player's city scene is built

// The server and the store

/// Every server message; code 0 is success.
inline std::function<void(int64_t id, int64_t second, std::string_view payload, int64_t code)> callbackOnResp;
/// A refused request; the id is 10000 plus its number.
inline std::function<void(int64_t id, int64_t code)> callbackOnResponseError;
inline std::function<void(bool success, std::string_view message)> callbackOnMakePurchaseResult;

// The host's scenes and its guide

inline std::function<bool()> callbackIsReloadTextureAfterHotFix;
inline std::function<void()> callbackOnInitSelectNation;
inline std::function<void()> callbackOnFirstBattle;
inline std::function<void()> callbackOnPVEBattle;  // of DataWorldMap::getSelectLevel()
inline std::function<void()> callbackMainSceneOpenCloud;
inline std::function<void()> callbackOnClearUnforceGuide;
inline std::function<bool(int64_t actionId, int64_t unused, const std::vector<std::string>& arguments)>
    callbackOnTriggerAction;
/// No construction queue is free; 1 for an upgrade, 2 for a construction.
inline std::function<void(int64_t buildingId, int64_t eventType)> callbackBuildTask;
inline std::function<void()> callbackOnOpenInstanceList;
inline std::function<void()> callbackOnOpenShopList;

}  // namespace GameScriptHandler

namespace GameNetRequest {

/// Milliseconds since 1970.
int64_t getServerTime();
/// Ends with e_event_fetch_player_data_done.
void requestAllPlayerData();
/// Ends with e_event_fetch_worldmap_done.
void DoSyncWorldMapData();
/// Sends the name of DataPlayer::SetLogName; success raises e_event_change_name_end.
void requestForChangeName();

}  // namespace GameNetRequest

}  // namespace host
