/// The game layer in the small host, with the demo's data and its stand-in server. What a real host's own code does
/// at the start and at a login is done here, in the same order.
#pragma once
#include "demo/app/server/server.h"
#include "host/event.h"

namespace demo {

struct Player;

/// The player's full data, and his summary.
inline constexpr int64_t loginMessages[] = {11100, 11101};

/// The game has done what it never may, whatever the player and the server do.
struct Fault : std::runtime_error {
  using std::runtime_error::runtime_error;
};

/// There is one host, so there is one session at a time. It begins and ends with a host and a game that know nothing.
class Session {
  struct Host {
    Host();
    ~Host();
  } host_;  // first, as the server plugs into it

 public:
  /// Up to the login scene.
  void Start();
  /// Up to the player's city; also after another player. Raises a Fault when the loading does not come to its end.
  void Login(std::string_view playerName);
  /// The connection has been lost and is back: the player's data comes anew, and the scene and its windows stay.
  void Reconnect();
  /// Lets time pass, a second at least, until the replies are in and the animations over. What the server delays is
  /// not waited for. When the game has asked for a reload, this and Wait() end with a new start and a new login.
  void Settle();
  /// Second by second, as some countdowns count them; a long time in longer steps. A map or a battle, which measure
  /// their frames, get real ones.
  void Wait(std::chrono::milliseconds time);
  bool hasRealFrames = true;  // on a map and in a battle; without them the device is very slow, and time passes cheaply

  bool dismissesPopups = true;  // those that greet the player after a login, so that a session begins in the bare city

  enum class Step { Main, StartupList, GameInit, ReloadTable, Login, GameLoading, City, Ready };
  /// As each begins.
  std::function<void(Step step)> onStep;
  std::function<void(const host::Event& event)> onEvent;  // each that is delivered
  Server server;

 private:
  void Begin(Step step) const;
  void StartGame();
  void Pass(std::chrono::milliseconds time);
  void AwaitServer();
  void Connect(const Player& player);
  void Load();
  void DismissPopups();
  void ReloadIfAsked();

  std::string_view player_;  // who has logged in last
  bool isLoaded_ = false, isReloadAsked_ = false;
};

}  // namespace demo
