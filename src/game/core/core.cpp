#include "core/core.h"

namespace game {
namespace {
std::vector<void (*)()>& Resets() {
  static std::vector<void (*)()> resets;  // filled before main, by files in any order
  return resets;
}
}  // namespace

void AddRecordReset(void (*reset)()) { Resets().push_back(reset); }

void ResetAll() {
  for (const auto reset : Resets()) reset();
}

}  // namespace game
