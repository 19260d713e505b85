#include "host/small/screen/timeline.h"
#include <utility>

namespace host::small {

/// An action on its way.
struct Timeline::Run : std::enable_shared_from_this<Run> {
  Handle handle;
  std::vector<engine::Action::Step> steps;
  size_t step = 0;
  bool isOver = false;

  // Of the current step
  engine::Action::Change change;
  Duration length{0};
  Duration left{0};  // when the clock was last started or stopped
  Duration due{0};
  TimerId endTimer = 0, frameListener = 0;

  void StopClock() {
    if (endTimer == 0) return;
    left = due - Elapsed();
    Cancel(std::exchange(endTimer, 0));
    if (frameListener != 0) Cancel(std::exchange(frameListener, 0));
  }
  void Stop() {
    StopClock();
    isOver = true;
  }
};

Timeline::~Timeline() {
  for (const auto& run : runs_) run->Stop();
}

void Timeline::Start(Handle handle, engine::Action action) {
  if (action.steps.empty()) return;
  Run& run = *runs_.emplace_back(std::make_shared<Run>());
  run.handle = std::move(handle);
  run.steps = std::move(action.steps);
  BeginStep(run);
  StartClock(run);
}

void Timeline::Stop(const Handle& handle) {
  StopIf([&](const Run& run) { return run.handle == handle; });
}

void Timeline::StopAll(Kind kind) {
  StopIf([&](const Run& run) { return run.handle.kind == kind; });
}

void Timeline::StopIf(const std::function<bool(const Run&)>& matches) {
  std::vector<std::shared_ptr<Run>> stopped;  // they go last, as what they hold may come back here when it goes
  for (auto& run : runs_) {
    if (!matches(*run)) continue;
    run->Stop();
    stopped.push_back(std::move(run));
  }
  std::erase(runs_, nullptr);
}

void Timeline::SetPaused(bool isPaused) {
  if (std::exchange(isPaused_, isPaused) == isPaused) return;
  for (const auto& run : runs_) isPaused ? run->StopClock() : StartClock(*run);
}

void Timeline::BeginStep(Run& run) {
  run.StopClock();  // the callback of the step before may have paused and resumed the node
  const engine::Action::Step& step = run.steps[run.step];
  run.change = step.begin ? step.begin(node_) : nullptr;
  run.left = run.length = std::max(FromSeconds(step.seconds), Duration::zero());
}

void Timeline::StartClock(Run& run) {
  if (isPaused_) return;
  run.due = Elapsed() + run.left;
  run.endTimer = Schedule(run.left, [this, &run] { EndStep(run); });
  if (!run.change || run.length == Duration::zero()) return;
  run.frameListener = EveryFrame(
      [&run](double) { run.change(std::min(1.0, 1 - ToSeconds(run.due - Elapsed()) / ToSeconds(run.length))); });
}

void Timeline::EndStep(Run& run) {
  const auto heldRun = run.shared_from_this();
  run.StopClock();
  do {
    if (run.change) run.change(1);
    const auto then = std::move(run.steps[run.step].then);
    if (++run.step == run.steps.size()) StopIf([&](const Run& other) { return &other == &run; });
    if (then) {
      const auto heldNode = node_.weak_from_this().lock();
      Protect("a node's action", then);
    }
    if (run.isOver) return;  // also when the node is gone, and this timeline with it
    BeginStep(run);
  } while (run.length == Duration::zero() && !isPaused_);
  StartClock(run);
}

}  // namespace host::small
