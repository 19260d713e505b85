/// What the player would have heard.
#pragma once
#include <vector>
#include "host/small/runtime.h"
#include "host/sound.h"

namespace host::small {

struct Sounds {
  std::vector<int64_t> effects;  // the oldest first
  int64_t music = 0;             // the current piece, also while music is switched off; 0 for none
  bool isMusicLooping = false;
  bool isMusicOn = true, areEffectsOn = true;

  bool HasPlayed(int64_t effect) const;
};
extern Sounds& sounds;

}  // namespace host::small
