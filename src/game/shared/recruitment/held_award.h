#pragma once
#include <utility>
#include "core/core.h"
#include "host/enums.h"
#include "protocol/common.h"

namespace game {

/// An award that a screen shows only when it has played how it was won. The player has it already. If he leaves the
/// screen before that he sees it on his way out, unless the whole scene goes.
class HeldAward {
 public:
  explicit HeldAward(void (*showOnWayOut)(const Award&)) : showOnWayOut_(showOnWayOut) {}
  HeldAward(const HeldAward&) = delete;
  ~HeldAward();

  void Hold(const Award& award);
  bool IsHeld() const { return award_.has_value(); }
  std::optional<Award> Take() { return std::exchange(award_, std::nullopt); }

 private:
  void (*const showOnWayOut_)(const Award&);
  std::optional<Award> award_;
  host::SCENE_TYPE scene_{};  // in which it was won
};

}  // namespace game
