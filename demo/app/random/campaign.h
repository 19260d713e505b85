/// The random player for as long as there is time: `./run --play` and `./test --play`.
#pragma once
#include <chrono>
#include <string>
#include <vector>

namespace demo {

struct Campaign {
  std::chrono::milliseconds time{0};
  /// Windows by their numbers, folders of the sources by the windows in them, or parts of the names of windows and of
  /// examples. Without any, the whole game.
  std::vector<std::string> aims;
  uint64_t firstSeed = 1;
  int64_t cores = 1;
};

/// Prints each fault once, and a last line. True when there was none.
bool Run(const Campaign& campaign);

}  // namespace demo
