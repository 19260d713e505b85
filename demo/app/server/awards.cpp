#include "demo/app/server/awards.h"

namespace demo {

game::Award ToAward(std::span<const game::Amount> amounts) {
  constexpr int64_t firstItem = 100;
  game::Award award;
  for (const auto& [id, count] : amounts) {
    if (id >= firstItem)
      award.items.push_back({.itemId = id, .count = count});
    else
      award.resources.push_back({.type = static_cast<game::ZULResourceType>(id - 1), .count = count});
  }
  return award;
}

}  // namespace demo
