/*
 * Runs the small host's turns, clock and timers from one `loop`. Advance() moves the clock to the
 * next timer or frame, runs what is due there and repeats until its end; the real time plays no
 * part. Timers and frame listeners run through RunTurn(), which catches their exceptions and, in
 * the outermost turn, works off what AfterCallback() has put off.
 */
#include "host/small/runtime.h"
#include <cmath>
#include <utility>
#include "host/logger.h"

namespace host::small {
namespace {

struct Loop {
  std::deque<std::function<void()>> putOff;
  bool isInTurn = false;

  Duration elapsed{0};
  std::chrono::milliseconds serverTimeAsSet{1'767'614'400'000};  // Monday, 5 January 2026, noon UTC
  Duration elapsedThen{0};  // with its fraction of a millisecond, so that the same frames give the same times
  // One counter for timers and frame listeners, so an id names one or the other.
  TimerId lastTimer = 0;
  // Sorted by moment and then by id, so begin() is the next to run and equal moments keep the
  // order of setting.
  std::map<std::pair<Duration, TimerId>, std::function<void()>> timers;
  // Leads from an id to its key in `timers`; both maps must change together.
  std::unordered_map<TimerId, Duration> dueTimes;
  std::map<TimerId, std::function<void(double)>> frameListeners;
};
// Never destroyed, and not put back like the other states: what they hold cancels its timers as it goes.
Loop& loop = *new Loop;

std::vector<void (*)()>& Resets() {
  // Made at first use, because other source files register their states during static
  // initialization, whose order across files is not fixed.
  static std::vector<void (*)()> resets;
  return resets;
}

void RunDueTimers() {
  const TimerId newest = loop.lastTimer;  // one that sets itself again without a delay waits for the next frame
  while (!loop.timers.empty()) {
    const auto [due, timer] = loop.timers.begin()->first;
    // Stopping at a newer timer passes over no older one: it is due now at the earliest, and older
    // ones of the same moment sort before it.
    if (due > loop.elapsed || timer > newest) break;
    // Taken out before it runs, so the callback is free to set and cancel timers, itself included.
    const auto entry = loop.timers.extract(loop.timers.begin());
    loop.dueTimes.erase(timer);
    RunTurn("timer", entry.mapped());
  }
}

/// When the next timer or frame is due, if anything is before the end.
Duration NextMoment(Duration lastFrame, Duration end) {
  const Duration nextFrame = lastFrame + frameTime;
  // If time has passed since the last frame, the next stop is at most frameTime after that frame.
  // Otherwise the clock may jump: from 0 straight to a timer at 5 s. With a timer at 10,000 µs it
  // stops there without a frame, and then at 16,667 for one.
  const bool isFrameOwed = loop.elapsed > lastFrame;
  if (isFrameOwed) end = std::min(end, nextFrame);
  if (loop.timers.empty()) return end;
  const Duration due = loop.timers.begin()->first.first;
  // A timer that is due but was held back by RunDueTimers() waits for the next frame.
  return std::min(end, due > loop.elapsed ? due : nextFrame);
}

void RunFrame(Duration step) {
  // The ids are copied, as a listener may add or cancel others. New ones wait for the next frame,
  // cancelled ones are skipped.
  std::vector<TimerId> listeners;
  for (const auto& [id, run] : loop.frameListeners) listeners.push_back(id);
  for (const TimerId id : listeners) {
    const auto found = loop.frameListeners.find(id);
    // `run` is copied so that it survives a listener that cancels itself.
    if (found != loop.frameListeners.end()) RunTurn("frame", [run = found->second, step] { run(ToSeconds(step)); });
  }
}

}  // namespace

void OnReset(void (*reset)()) { Resets().push_back(reset); }

void Reset() {
  for (const auto reset : Resets()) reset();
  // Comes after the modules, whose old states may still cancel timers here. The counter goes on,
  // so an id from before the reset cannot hit a new timer.
  const Loop old = std::exchange(loop, Loop{.lastTimer = loop.lastTimer});
}

std::filesystem::path ResourceDirectory() {
  // Linux's link to the running program, so the working directory does not matter.
  return std::filesystem::read_symlink("/proc/self/exe").parent_path() / "resources";
}

void Protect(std::string_view name, const std::function<void()>& work) {
  try {
    work();
  } catch (const std::exception& error) {
    logger::log(logger::Level::Error, fmt::format("the host caught an error in {}: {}", name, error.what()));
  } catch (...) {
    logger::log(logger::Level::Error, fmt::format("the host caught an error in {}", name));
  }
}

void RunTurn(std::string_view name, const std::function<void()>& work) {
  const bool wasInTurn = std::exchange(loop.isInTurn, true);
  Protect(name, work);
  // An inner turn leaves what was put off to the outermost one.
  if (wasInTurn) return;
  // The queue is looked at anew each time, so work put off by this work still runs in the same
  // turn.
  while (!loop.putOff.empty()) {
    const auto next = std::move(loop.putOff.front());
    loop.putOff.pop_front();
    Protect("what was put off", next);
  }
  loop.isInTurn = false;
}

bool IsInTurn() { return loop.isInTurn; }
void AfterCallback(std::function<void()> work) { loop.putOff.push_back(std::move(work)); }
// Within a turn this runs nothing, because RunTurn() then returns early.
void Settle() {
  RunTurn("", [] {});
}

// Rounds to the nearest microsecond; cutting off could lose one to the inexact product.
Duration FromSeconds(double seconds) { return Duration(std::llround(seconds * 1e6)); }
double ToSeconds(Duration duration) { return std::chrono::duration<double>(duration).count(); }
Duration Elapsed() { return loop.elapsed; }

void Advance(Duration duration) {
  Settle();
  const Duration end = loop.elapsed + duration;
  Duration lastFrame = loop.elapsed;
  // Runs at least once, so even Advance of zero runs due timers and one frame, with a step of 0.
  do {
    loop.elapsed = NextMoment(lastFrame, end);
    RunDueTimers();
    // Stopped for a timer between frames; the time since lastFrame goes into the next frame's
    // step.
    if (loop.elapsed < std::min(end, lastFrame + frameTime)) continue;
    RunFrame(loop.elapsed - lastFrame);
    lastFrame = loop.elapsed;
  } while (loop.elapsed < end);
}

void AdvanceFrames(int frames) {
  for (int frame = 0; frame < frames; ++frame) Advance(frameTime);
}

void SetServerTime(std::chrono::milliseconds time) {
  loop.serverTimeAsSet = time;
  loop.elapsedThen = loop.elapsed;
}

std::chrono::milliseconds ServerTime() {
  // Set to 1000 ms at 16,667 µs, it answers 1016 ms at 33,334 µs, as the remaining 667 µs are cut
  // off.
  return loop.serverTimeAsSet + std::chrono::floor<std::chrono::milliseconds>(loop.elapsed - loop.elapsedThen);
}

TimerId Schedule(Duration delay, std::function<void()> run) {
  const TimerId timer = ++loop.lastTimer;
  // A negative delay counts as none, so no timer is due in the past when it is set.
  const Duration due = loop.elapsed + std::max(delay, Duration::zero());
  loop.timers.emplace(std::pair(due, timer), std::move(run));
  loop.dueTimes.emplace(timer, due);
  return timer;
}

TimerId EveryFrame(std::function<void(double)> run) {
  loop.frameListeners.emplace(++loop.lastTimer, std::move(run));
  return loop.lastTimer;
}

void Cancel(TimerId timer) {
  // Taken out before they are destroyed, as what they hold may cancel others.
  const auto listener = loop.frameListeners.extract(timer);
  // The id does not tell its kind, so both places are tried; for a frame listener there is no due
  // time to find.
  if (const auto due = loop.dueTimes.extract(timer)) const auto entry = loop.timers.extract({due.mapped(), timer});
}

}  // namespace host::small
