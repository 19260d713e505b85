#include "demo/app/server/awards.h"
#include "records/player/data_resource.h"

namespace demo {
namespace {

using namespace game;

/// The protocol numbers gold to diamonds from 0, the game from 1. Munitions, tokens and medals have the same number in
/// both.
ZULResourceType ToServerType(int64_t resource) {
  if (resource == ResourceType::Contribution) return ZULResourceType::CONTRIBUTE;
  return static_cast<ZULResourceType>(resource <= ResourceType::Diamond ? resource - 1 : resource);
}

}  // namespace

Award ToAward(std::span<const Amount> amounts) {
  Award award;
  for (const auto& [id, count] : amounts) {
    if (IsItemId(id))
      award.items.push_back({.itemId = id, .count = count});
    else
      award.resources.push_back({.type = ToServerType(FromIconId(id)), .count = count});
  }
  return award;
}

}  // namespace demo
