/// The heart of the small host: its state, its turns and its time. Like all of host/small/, this is for the host's own
/// modules, the tests and the demo; the game layer never includes it.
#pragma once
#include <chrono>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

namespace host::small {

// State

void OnReset(void (*reset)());
/// The one state of a module, which Reset() puts back: `Player& player = NewState<Player>();` at the top of its
/// source, and `extern` in its header.
template <class State> State& NewState() {
  static State& state = *new State{};  // never destroyed: at the exit, one state may still refer to another
  OnReset([] { [[maybe_unused]] const State old = std::exchange(state, State{}); });
  return state;
}
/// As if the application had been started anew: releases every window and puts back the state of every module.
void Reset();

/// Where the files lie that come with the application: "resources" beside the program.
std::filesystem::path ResourceDirectory();

// Calls into the game layer

/// An exception that leaves `work` is logged with the name, and the host goes on.
void Protect(std::string_view name, const std::function<void()>& work);
/// Calls a callback in that way. One that is not set, or that raises, answers the empty value.
template <class Result, class... Parameters, class... Arguments>
Result Call(std::string_view name, const std::function<Result(Parameters...)>& callback, Arguments&&... arguments) {
  const auto held = callback;  // it may replace itself
  if constexpr (std::is_void_v<Result>) {
    if (held) Protect(name, [&] { held(std::forward<Arguments>(arguments)...); });
  } else {
    Result result{};
    if (held) Protect(name, [&] { result = held(std::forward<Arguments>(arguments)...); });
    return result;
  }
}

/// One turn of the main loop, for an input or a message: `work`, and then all that was put off.
void RunTurn(std::string_view name, const std::function<void()>& work);
bool IsInTurn();
/// Puts it off until the current turn's own work is done; outside a turn, until the next one or Settle().
void AfterCallback(std::function<void()> work);
/// Runs what was put off.
void Settle();

// Time, which passes only when it is told to

using Duration = std::chrono::microseconds;
inline constexpr Duration frameTime{16'667};
Duration FromSeconds(double seconds);
double ToSeconds(Duration duration);

/// Since the start.
Duration Elapsed();
/// Runs each timer at its moment. A frame follows, though never sooner than frameTime after the last, and there is one
/// at the end: a day passes in a few frames.
void Advance(Duration duration);
/// The same, with exactly one frame every frameTime.
void AdvanceFrames(int frames);
/// What GameNetRequest::getServerTime() answers now; it goes on from there.
void SetServerTime(std::chrono::milliseconds time);
std::chrono::milliseconds ServerTime();

using TimerId = uint64_t;  // never 0
/// Timers of the same moment run in the order in which they were set.
TimerId Schedule(Duration delay, std::function<void()> run);
TimerId EveryFrame(std::function<void(double seconds)> run);
/// Either kind; does nothing for one that is over.
void Cancel(TimerId timer);

}  // namespace host::small
