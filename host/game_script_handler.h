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

/// The two numbers are not read, so 0 will do. The reply need only last for the call.
using OnReply = std::function<void(int64_t unused1, int64_t unused2, std::string_view reply)>;
/// Request and reply are a google.protobuf.Any, whose type names the request's number (pb::TypeNameOf). `onReply` runs
/// once, in a later callback. A refused request goes to callbackOnResponseError instead, and one that is lost needs no
/// answer: the game layer stops waiting by itself.
void sendRequest(std::string request, OnReply onReply);
/// The text in the player's language, with the first argument in place of "{0}" and so on. A key that has no text is no
/// error: the answer shows the key.
std::string translate(std::string_view key, const std::vector<std::string>& arguments);
/// The part of the screen that nothing covers.
Rect getSafeRect();
/// The version of the battle logic; nothing where the build names none.
std::optional<int64_t> getBattleVersion();
/// Inflates zlib or gzip data from the server. Raises an error for damaged ones.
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

/// Every server message, as a google.protobuf.Any that need only last for the call; code 0 is success.
inline std::function<void(int64_t id, int64_t unused, std::string_view payload, int64_t code)> callbackOnResp;
/// A refused request; the id is 10000 plus its number.
inline std::function<void(int64_t id, int64_t code)> callbackOnResponseError;
inline std::function<void(bool success, std::string_view message)> callbackOnMakePurchaseResult;

// The host's scenes and its guide

inline std::function<bool()> callbackIsReloadTextureAfterHotFix;  // always true
inline std::function<void()> callbackOnInitSelectNation;          // a new player is to choose a nation
inline std::function<void()> callbackOnFirstBattle;               // starts the tutorial's defence
inline std::function<void()> callbackOnPVEBattle;                 // of DataWorldMap::getSelectLevel()
inline std::function<void()> callbackMainSceneOpenCloud;          // returns to the city behind the cloud
/// The optional guide is over, say because the player has tapped elsewhere than its arrow points: forgets where it was
/// leading.
inline std::function<void()> callbackOnClearUnforceGuide;
/// An action of the host's guide: 64 (a page of the building list and a building) or 65. Answers false.
inline std::function<bool(int64_t actionId, int64_t unused, const std::vector<std::string>& arguments)>
    callbackOnTriggerAction;
/// No construction queue is free; 1 for an upgrade, 2 for a construction.
inline std::function<void(int64_t buildingId, int64_t eventType)> callbackBuildTask;
inline std::function<void()> callbackOnOpenInstanceList;
inline std::function<void()> callbackOnOpenShopList;

}  // namespace GameScriptHandler

namespace GameNetRequest {

/// Milliseconds since 1970 by the server's clock, which goes on between messages and while the application is paused.
int64_t getServerTime();
/// Ends with e_event_fetch_player_data_done. Whatever blocks the screen meanwhile, it takes away itself.
void requestAllPlayerData();
/// Ends with e_event_fetch_worldmap_done.
void DoSyncWorldMapData();
/// Sends the name of DataPlayer::SetLogName, unless one is on its way: the player may tap twice. Success takes the
/// price off the diamonds, if the change was not free, and raises e_event_change_name_end.
void requestForChangeName();

}  // namespace GameNetRequest

}  // namespace host
