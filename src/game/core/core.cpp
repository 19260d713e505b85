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

void AddAmount(std::vector<Amount>& totals, const Amount& amount) {
  if (amount.count <= 0) return;
  const auto total = std::ranges::find(totals, amount.id, &Amount::id);
  if (total == totals.end()) {
    totals.push_back(amount);
  } else {
    total->count += amount.count;
  }
}

}  // namespace game
