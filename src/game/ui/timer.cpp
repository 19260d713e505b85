/*
 * Each Start makes a new waiting_, to which the delayed call holds only a weak pointer. After Stop
 * or a later Start the old call finds it gone and returns before it touches the timer.
 */
#include "ui/timer.h"
#include "ui/window.h"

namespace game {

void Timer::Start(milliseconds delay, Action run) {
  waiting_ = std::make_shared<const Action>(std::move(run));
  opening_ = screen_.Opening();
  screen_.RunLater(delay, [this, waiting = std::weak_ptr(waiting_)] {
    const auto due = waiting.lock();
    if (!due) return;
    // Stops before running, so that a Start inside the action is not undone; `due` keeps the
    // action alive meanwhile.
    Stop();
    (*due)();
  });
}

void Timer::Repeat(milliseconds period, Action run) {
  Start(period, [this, period, run = std::move(run)] {
    // The next period begins before the action runs, so a Stop inside it ends the repetition.
    Repeat(period, run);
    run();
  });
}

}  // namespace game
