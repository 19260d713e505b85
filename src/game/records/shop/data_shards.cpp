/*
 * Turns shards into heroes by using them as an item, and hands the caller the award together with
 * the heroes worth presenting.
 */
#include "records/shop/data_shards.h"
#include <set>
#include "core/network.h"
#include "protocol/module_33_bag.h"
#include "records/heroes/data_hero_handbook.h"
#include "records/player/data_award.h"
#include "records/player/data_item.h"

namespace game {
namespace {

/// Before the award is applied: after that, none of its models is new.
std::vector<HeroRecord> PickHeroesToPresent(const Award& award) {
  constexpr int64_t leastStars = 4;
  std::vector<HeroRecord> picked;
  std::set<int64_t> models;
  for (const HeroRecord& hero : award.heroes) {
    const bool isKnown = GetOneCollectionDataByModelId(hero.modelId) || IsNewGetHero(hero.modelId);
    // The insertion comes last so that only a hero who passes the other tests takes up his model:
    // after one of 3 stars, a hero of the same model with 4 is still picked, but a second with 4
    // is not.
    if (hero.star >= leastStars && !isKnown && models.insert(hero.modelId).second) picked.push_back(hero);
  }
  return picked;
}

}  // namespace

void RequestComposeShards(const Amount& shards, std::function<void(const ComposedHeroes&)> onDone) {
  SendOnce(Protocol3301{.itemId = shards.id, .useCount = shards.count}, [=](const Protocol3301Reply& reply) {
    const ComposedHeroes composed{*reply.award, PickHeroesToPresent(*reply.award)};
    HandleRewardData(composed.award);
    ModifyItemNum(shards.id, -shards.count);
    // Called without a test, so the caller has to pass a function.
    onDone(composed);
  });
}

}  // namespace game
