/*
 * Collects the reset functions of the game's records and runs them by owner, so that one call can
 * clear a player's or a login's data. It also has integer divisions with a fixed rounding
 * direction and a sum of amounts by id.
 */
#include "core/core.h"
#include "core/logger.h"

namespace game {
namespace {

struct RecordReset {
  Owner owner;
  void (*run)();
};

std::vector<RecordReset>& Resets() {
  // Being local, the list is built at the first call, however early that comes.
  static std::vector<RecordReset> resets;  // filled before main, by files in any order
  return resets;
}

int64_t Divide(int64_t number, int64_t divisor) {
  if (divisor == 0 || (divisor == -1 && number == INT64_MIN)) logger::error("cannot divide {} by {}", number, divisor);
  return number / divisor;
}

}  // namespace

void AddRecordReset(Owner owner, void (*reset)()) { Resets().push_back({owner, reset}); }

void ResetAll() {
  for (const RecordReset& reset : Resets()) reset.run();
}

void ResetPlayerRecords() {
  for (const RecordReset& reset : Resets()) {
    // Records of the login are cleared here too.
    if (reset.owner != Owner::Device) reset.run();
  }
}

void ResetLoginRecords() {
  for (const RecordReset& reset : Resets()) {
    if (reset.owner == Owner::Login) reset.run();
  }
}

int64_t FloorDiv(int64_t number, int64_t divisor) {
  const int64_t quotient = Divide(number, divisor);
  // Division truncates towards zero: -7 by 2 gives -3, corrected to -4.
  return quotient - (number % divisor != 0 && (number < 0) != (divisor < 0));
}

int64_t CeilDiv(int64_t number, int64_t divisor) {
  const int64_t quotient = Divide(number, divisor);
  return quotient + (number % divisor != 0 && (number < 0) == (divisor < 0));
}

void AddAmount(std::vector<Amount>& totals, const Amount& amount) {
  // Zero and negative amounts never create or reduce an entry.
  if (amount.count <= 0) return;
  const auto total = std::ranges::find(totals, amount.id, &Amount::id);
  if (total == totals.end()) {
    totals.push_back(amount);
  } else {
    total->count += amount.count;
  }
}

}  // namespace game
