#pragma once
#include "core/core.h"

namespace game {

/// The light of the lottery. It runs three times round the board, faster and faster, and slows down before its target.
class LightRun {
 public:
  static constexpr int64_t slotCount = 18;

  explicit LightRun(int64_t targetSlot) : lastStep_(3 * slotCount + targetSlot) {}
  /// Goes on to the next slot, and answers how long it stays there.
  milliseconds Step();
  int64_t Slot() const { return (step_ - 1) % slotCount + 1; }  // from 1, after the first step
  bool HasArrived() const { return step_ >= lastStep_; }

 private:
  int64_t lastStep_;
  int64_t step_ = 0;
};

}  // namespace game
