/// Places of a leaderboard, or rounds, that a row of a table is meant for.
#pragma once
#include "core/text/stringutils.h"

namespace game {

struct Band {
  int64_t first = 0;
  int64_t last = -1;  // included
  bool Holds(int64_t number) const { return first <= number && number <= last; }
};

/// "first,last", or one number for both. The band of an empty text holds nothing.
inline Band ParseBand(std::string_view text) {
  const std::vector<int64_t> ends = ParseNumbers(text);
  return ends.empty() ? Band{} : Band{ends.front(), ends.back()};
}

}  // namespace game
