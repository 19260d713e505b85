/// Heroes made of shards.
#pragma once
#include "core/core.h"
#include "protocol/common.h"

namespace game {

struct ComposedHeroes {
  Award award;
  std::vector<HeroRecord> toPresent;  // the first of each rare model that is new to the player
};
void RequestComposeShards(const Amount& shards, std::function<void(const ComposedHeroes&)> onDone);

}  // namespace game
