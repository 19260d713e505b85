/*
 * Times the light's steps: delays shrink from 140 ms to one frame, then grow over the last six
 * steps.
 */
#include "screens/events/games/light_run.h"
#include <algorithm>

namespace game {

milliseconds LightRun::Step() {
  constexpr milliseconds slowestStart = 150ms, speedUp = 10ms, oneFrame = 1000ms / 60, slowDown = 70ms;
  constexpr int64_t slowSteps = 5;
  const int64_t stepsLeft = lastStep_ - ++step_;
  // With 5 steps left the delay is 70 ms, and on arrival 420 ms.
  if (stepsLeft <= slowSteps) return (slowSteps + 1 - stepsLeft) * slowDown;
  return std::max<milliseconds>(slowestStart - step_ * speedUp, oneFrame);
}

}  // namespace game
