/*
 * Takes the game layer through its start, a login and the passing of time. Start() runs the game's
 * own callbacks in a fixed order and must come before Login(), which needs a scene to log in from.
 * Login() and Reconnect() both go through Connect(), which has the server push the player's data
 * and then waits in Load() for the game to say that it is done. Settle() and Wait() let time pass
 * by way of Pass() and AwaitServer(). The game's wish for a reload is only noted when it comes;
 * those two carry it out at their end.
 */
#include "demo/app/session.h"
#include <utility>
#include "core/core.h"
#include "core/events.h"
#include "core/windows.h"
#include "demo/app/data.h"
#include "demo/app/players.h"
#include "demo/app/scene.h"
#include "demo/app/words.h"
#include "host/small/reload.h"
#include "host/small/screen/windows.h"
#include "host/small/world/scenes.h"
#include "startup.h"

namespace demo {
namespace {

namespace small = host::small;
namespace GameScriptHandler = host::GameScriptHandler;
using namespace std::chrono_literals;
using enum host::EVENT_TYPE;

constexpr int32_t loadingDoneEvent = 1000;

/// Enough for every loading request to be given up.
constexpr auto longestLoading = 15min;
/// A game that asks again after every reply never comes to rest.
constexpr auto longestSettling = 10s;

/// On a map, a longer time is a leap …
constexpr auto longestFrameByFrame = 1min;
/// … that ends with so much of real frames.
constexpr auto framesAfterLeap = 3s;

bool IsOnMapOrInBattle() { return IsOnMap() || IsInBattle(); }

// A callback that has not been set is skipped without a word. It is read when its step begins, so
// an earlier step may still set it.
void CallGame(std::string_view name, const std::function<void()>& callback) {
  if (callback) small::RunTurn(name, callback);
}

}  // namespace

Session::Host::Host() {
  small::Reset();
  game::ResetAll();
}

// Runs after the server and the callbacks are gone, since members are destroyed in reverse order.
Session::Host::~Host() {
  small::Reset();
  game::ResetAll();
}

void Session::Start() {
  ProvideDemoData();
  // The listener keeps a pointer to this session, and a second call would add a second one. A
  // reload therefore goes through StartGame() alone.
  small::events.listeners.push_back([this](const host::Event& event) {
    if (event.GetEvent() == loadingDoneEvent) isLoaded_ = true;
    if (event.Is(e_event_soldier_message_back) || event.Is(e_event_army_technology_modify)) server.LookAtCity();
    if (onEvent) onEvent(event);
  });
  small::reloading.onAsked = [this] { isReloadAsked_ = true; };  // a login lets time pass, which no turn can
  StartGame();
}

void Session::StartGame() {
  Begin(Step::Main);
  CallGame("main", [] { game::GameLayer::main({.isDebugBuild = true}); });
  Begin(Step::StartupList);
  CallGame("the start-up list", game::GameLayer::atStartup);
  Begin(Step::GameInit);
  CallGame("callbackOnGameInit", GameScriptHandler::callbackOnGameInit);
  Begin(Step::ReloadTable);
  CallGame("callbackOnGameReloadTable", GameScriptHandler::callbackOnGameReloadTable);
}

void Session::Login(std::string_view playerName) {
  const Player* player = FindPlayer(playerName);
  if (!player) throw std::runtime_error(fmt::format("\"{}\" is none of {}", playerName, Enumerate(PlayerNames())));
  const host::Scene* scene = host::SceneManager::GetCurScene();
  if (!scene) throw std::runtime_error("the game layer has not started");

  Begin(Step::Login);
  player_ = player->name;
  if (scene->GetSceneType() != host::SCENE_TYPE::SCENE_LOGIN) {
    CallGame("the logout", [] { host::SceneManager::ReplaceSceneNotLoading(host::SCENE_TYPE::SCENE_LOGIN); });
  }
  AwaitServer();  // nothing may be left to wait for a reply that the new connection will not bring
  FillHostStores(*player);
  Connect(*player);

  Begin(Step::City);
  CallGame("the city", [] { host::SceneManager::ReplaceScene(host::SCENE_TYPE::SCENE_MAIN_CITY); });
  // This may carry out a reload, with a whole login of its own, before the lines below go on.
  Settle();
  if (dismissesPopups) DismissPopups();
  Begin(Step::Ready);
}

void Session::Reconnect() {
  const Player* player = FindPlayer(player_);
  if (!player) throw std::runtime_error("nobody has logged in");
  Begin(Step::Login);
  Connect(*player);  // the host's stores stay: a server would send what they have
  Settle();
  Begin(Step::Ready);
}

void Session::Connect(const Player& player) {
  server.Connect(std::string(player.name), player.id);
  for (const int64_t message : loginMessages) server.PushAtLogin(message);
  AwaitServer();
  Begin(Step::GameLoading);
  Load();
}

/// The HUD opens one whenever the scene is uncovered. It is asked once more after each, as one may have failed to open.
void Session::DismissPopups() {
  // All ten rounds are run, whether or not a popup was there. The frame after each lets the pushed
  // event take effect.
  constexpr int mostPopups = 10;
  for (int popup = 0; popup < mostPopups; ++popup) {
    CallGame("closing a popup", [] {
      game::CloseAllWindows();
      game::PushEvent(host::EVENT_TYPE::e_event_close_view_back_first_scene_view);
    });
    small::AdvanceFrames(1);
    AwaitServer();
  }
  // Closes what the tenth round may still have opened.
  CallGame("closing a popup", game::CloseAllWindows);
}

void Session::Load() {
  if (!GameScriptHandler::callbackOnGameLoading) return;
  // Cleared before the call, as the event may come while the callback is still running.
  isLoaded_ = false;
  CallGame("callbackOnGameLoading", GameScriptHandler::callbackOnGameLoading);
  for (const auto end = small::Elapsed() + longestLoading; !isLoaded_;) {
    if (small::Elapsed() > end) throw Fault("the loading has not come to its end: no event 1000");
    // Frame by frame while replies are due; otherwise by whole seconds, so that the game's own
    // time limits run out quickly.
    small::Advance(server.IsBusy() ? small::frameTime : 1s);
  }
}

void Session::ReloadIfAsked() {
  // The flag is cleared first, because the login below ends in Settle(), which comes back here.
  if (!std::exchange(isReloadAsked_, false)) return;
  small::UnloadGame();
  StartGame();
  const int64_t role = std::exchange(server.chosenRole, 0);
  for (const std::string& name : PlayerNames()) {
    // When the chosen role is none of the players, the last one logs in again. Without an earlier
    // login the game stays where StartGame() has left it.
    if (const Player* player = FindPlayer(name); player->id == role) player_ = player->name;
  }
  if (!player_.empty()) Login(player_);
}

void Session::Settle() {
  constexpr auto pause = 1s;  // two animations in a row
  for (const auto end = small::Elapsed() + longestSettling; small::Elapsed() < end;) {
    AwaitServer();
    const size_t requests = server.Requests().size();
    const auto windows = small::AllOpenWindows();
    Pass(pause);
    // At rest means that a whole second has brought no request and no change of windows, and that
    // the server is idle. The limit is checked between rounds only, so a call may take longer than
    // ten seconds.
    if (server.Requests().size() == requests && small::AllOpenWindows() == windows && !server.IsBusy()) break;
  }
  ReloadIfAsked();
}

void Session::Wait(std::chrono::milliseconds time) {
  constexpr int64_t mostSteps = 120;
  if (hasRealFrames && IsOnMapOrInBattle() && time > longestFrameByFrame) {
    // Ten minutes on a map become a leap of 9:57 and three seconds of frames.
    small::Advance(time - framesAfterLeap);
    time = framesAfterLeap;
  }
  // Five minutes make 120 steps of 2.5 seconds; 90 seconds would make steps of 0.75, so they are
  // raised to one second.
  const auto step = std::max<std::chrono::milliseconds>(1s, time / mostSteps);
  for (; time > 0s; time -= step) Pass(std::min(step, time));
  AwaitServer();
  ReloadIfAsked();
}

void Session::Pass(std::chrono::milliseconds time) {
  const small::Duration end = small::Elapsed() + time;
  if (hasRealFrames && IsOnMapOrInBattle() && time <= longestFrameByFrame) {
    small::AdvanceFrames(static_cast<int>(time / small::frameTime));
  }
  // Makes up for the part of a frame that the division has dropped, or passes all of the time when
  // no frames were run.
  small::Advance(end - small::Elapsed());
}

void Session::AwaitServer() {
  small::Settle();
  // Gives up silently after the limit: the server may still be busy on return.
  for (const auto end = small::Elapsed() + longestSettling; server.IsBusy() && small::Elapsed() < end;) {
    small::AdvanceFrames(1);
  }
}

void Session::Begin(Step step) const {
  if (onStep) onStep(step);
}

}  // namespace demo
