/// The requests of data_hero.h, but for those of the symbiosis.
#include "core/events.h"
#include "core/logger.h"
#include "core/network.h"
#include "core/text/stringutils.h"
#include "records/army/data_elite_army.h"
#include "records/heroes/data_hero_growth.h"
#include "records/heroes/data_hero_handbook.h"
#include "records/player/data_award.h"
#include "records/player/data_item.h"
#include "records/player/data_login.h"
#include "records/player/data_resource.h"
#include "records/worldmap/data_slg_server.h"
#include "tables/ct_hero.h"
#include "tables/ct_hero_stage.h"

namespace game {
namespace {

/// The price of a request follows from the hero, so there is none for a hero that is not owned.
const Hero& OwnedHero(int64_t heroId) {
  const Hero* hero = GetHeroDataByHeroId(heroId);
  if (!hero) logger::error("hero {} is not in the roster", heroId);
  return *hero;
}

int64_t QualityOf(const Hero& hero) { return Table<ct_hero>().at(hero.modelId).quality; }

void DeleteHeroes(const std::vector<int64_t>& heroIds) {
  for (const int64_t heroId : heroIds) DeleteOneHero(heroId);
}

// Books what a star raise or an awakening has used up, after the server has confirmed it. The
// requests carry just the count of the consumed item; its id is needed here, to take it from the
// bag.
void SpendMaterials(const HeroMaterials& materials, const std::vector<Amount>& cost) {
  DeleteHeroes(materials.consumeBaseHeroIds);
  DeleteHeroes(materials.consumeOtherHeroIds);
  if (materials.consumeItem.count > 0) ModifyItemNum(materials.consumeItem.id, -materials.consumeItem.count);
  SpendPrice(cost, materials.diamonds);
}

std::vector<int64_t> GetFriendHeroIds(const FriendshipLevel& next) {
  std::vector<int64_t> heroIds;
  for (const HeroFriend& needed : next.friends) {
    // Picks the owned hero with the highest star for each friend. Models that are not owned are
    // left out, so the list can be shorter than next.friends.
    if (const Hero* hero = GetMaxStarHeroData(needed.modelId)) heroIds.push_back(hero->heroId);
  }
  return heroIds;
}

// Creates an empty record if none has arrived, so that the replies about a target or a rebirth
// have a place to write to. It does not set isRebirthKnown; that is left to RequestHeroRebornInfo,
// whose reply replaces the whole record.
Protocol3407Reply& RebornInfo() {
  return gHeroData.rebornInfo ? *gHeroData.rebornInfo : gHeroData.rebornInfo.emplace();
}

}  // namespace

// The roster

void RequestHeroData(Action onDone) {
  SendRequest(Protocol3400{}, [=](const Protocol3400Reply& reply) {
    UpdateHeroesData(reply);
    PushEvent(EVENT_TYPE::e_event_type_update_hero_all_data);
    if (onDone) onDone();
  });
}

void RequestHeroLock(int64_t heroId, bool lock, Action onDone) {
  SendRequest(Protocol3409{.heroId = heroId, .lock = lock}, [=](const Protocol3409Reply&) {
    // Looked up again on the reply, as the hero may have left the roster in the meantime. The
    // change is made on a copy and goes through UpdateOneHeroData, like the other changes to
    // heroes here.
    if (const Hero* owned = GetHeroDataByHeroId(heroId)) {
      HeroRecord hero = *owned;
      hero.isLock = lock;
      UpdateOneHeroData(hero);
    }
    if (onDone) onDone();
  });
}

void RequestAddHeroBag(Action onDone) {
  // Read before sending, so that the amount spent is that of the offer at the time of the request,
  // whatever the reply changes.
  const int64_t diamonds = GetHeroBagOffer().diamonds;
  SendOnce(Protocol3410{}, [=](const Protocol3410Reply& reply) {
    if (reply.capacity) gHeroData.capacity = *reply.capacity;
    SpendPrice({}, diamonds);
    if (onDone) onDone();
  });
}

void RequestHealWoundHero(const Protocol3421& heal, Action onDone) {
  // Alone, or a tap on each of the two prices would pay both.
  SendAloneQuietly(heal, [diamonds = heal.diamond, onDone](const Protocol3421Reply& reply) {
    const int64_t healed = std::ssize(reply.heroId) + std::ssize(reply.eliteId);
    // Paid either in diamonds or with one medkit for each unit healed. The units are counted from
    // the reply, not from the request: 2 heroes and 1 elite cost 3 medkits.
    SpendPrice({diamonds > 0 ? Amount{ResourceIcon::Diamond, diamonds} : Amount{SLGItem::Medkit, healed}});
    for (const int64_t heroId : reply.heroId) DeleteWoundHero(heroId);
    for (const int64_t eliteId : reply.eliteId) DelWoundedEliteArmyById(eliteId);
    // Pushed after the wounded lists are updated, and not when heroes alone were healed.
    if (!reply.eliteId.empty()) PushEvent(EVENT_TYPE::e_event_type_elite_army_heal_success);
    if (onDone) onDone();
  });
}

// Growth

void RequestHeroLevelUp(int64_t heroId, const std::vector<Amount>& items, Action onDone) {
  SendQuietly(Protocol3401{.heroId = heroId, .items = ToItemRecords(items)}, [=](const Protocol3401Reply& reply) {
    if (reply.hero) UpdateOneHeroData(*reply.hero);
    // All the items that were sent are taken from the bag, while the resulting level and exp come
    // from the reply's hero.
    SpendPrice(items);
    if (onDone) onDone();
  });
}

void RequestHeroStageUp(const HeroStageUp& stageUp, std::function<void(const Protocol3402Reply&)> onReply) {
  constexpr int64_t withItem = 1, withHero = 2;
  const Hero& hero = OwnedHero(stageUp.heroId);
  // Must be worked out before sending. The handler stores the raised hero first, so reading stage
  // + 1 there would give the wrong row: for a raise from stage 2 the price is in row 3, but
  // afterwards the hero is at 3 and row 4 would be read.
  const auto cost = SplitItemRewards(Table<ct_hero_stage>().at(QualityOf(hero), hero.stage + 1).cost_res);
  const Protocol3402 request{
      .upHeroId = stageUp.heroId,
      .upType = stageUp.consumeHeroId != 0 ? withHero : withItem,
      .consumeHeroId = stageUp.consumeHeroId,
      .consumeItemId = stageUp.consumeItemId,
      .useDiamond = stageUp.diamonds > 0,
  };
  SendAloneQuietly(request, [=](const Protocol3402Reply& reply) {
    if (reply.hero) UpdateOneHeroData(*reply.hero);
    // The material and the cost are spent whether or not reply.result is set; that flag just
    // decides about the success event at the end. What the server gives back comes in returnAward.
    if (stageUp.consumeHeroId != 0) DeleteOneHero(stageUp.consumeHeroId);
    if (stageUp.consumeItemId != 0) ModifyItemNum(stageUp.consumeItemId, -1);
    SpendPrice(cost, stageUp.diamonds);
    if (reply.returnAward) HandleRewardData(*reply.returnAward);
    if (onReply) onReply(reply);
    if (reply.result) PushEvent(EVENT_TYPE::e_event_type_hero_stage_success);
  });
}

void RequestHeroStarUp(int64_t heroId, const HeroMaterials& materials,
                       std::function<void(const Protocol3403Reply&)> onReply) {
  const Hero& hero = OwnedHero(heroId);
  // The price is in the row of the star to be reached, and is read now because the reply changes
  // hero.star.
  const auto cost = SplitItemRewards(Table<ct_hero_star>().at(QualityOf(hero), hero.star + 1).res);
  const Protocol3403 request{
      .upHeroId = heroId,
      .consumeBaseHeroIds = materials.consumeBaseHeroIds,
      .consumeOtherHeroIds = materials.consumeOtherHeroIds,
      .consumeItemCount = materials.consumeItem.count,
      .useDiamond = materials.diamonds > 0,
  };
  SendAloneQuietly(request, [=](const Protocol3403Reply& reply) {
    if (reply.hero) UpdateOneHeroData(*reply.hero);
    // Spent before the returned goods are added and before onReply runs, so the caller sees the
    // final roster and bag.
    SpendMaterials(materials, cost);
    if (reply.returnAward) HandleRewardData(*reply.returnAward);
    if (onReply) onReply(reply);
    RequestHeroCollection();  // the new star can be claimed there
  });
}

void RequestHeroAwake(int64_t heroId, int64_t road, const HeroMaterials& materials,
                      std::function<void(const Protocol3422Reply&)> onReply) {
  const Hero& hero = OwnedHero(heroId);
  // Each road has its own level, and the price is that of the next level on this road. It is fixed
  // here, before the reply raises it.
  const auto cost = SplitItemRewards(Table<ct_hero_awake>().at(hero.modelId, road, hero.awakes.get(road) + 1).res);
  const Protocol3422 request{
      .awakeHeroId = heroId,
      .type = road,
      .consumeBaseHeroIds = materials.consumeBaseHeroIds,
      .consumeOtherHeroIds = materials.consumeOtherHeroIds,
      .consumeItemCount = materials.consumeItem.count,
      .useDiamond = materials.diamonds > 0,
  };
  SendAloneQuietly(request, [=](const Protocol3422Reply& reply) {
    if (reply.hero) UpdateOneHeroData(*reply.hero);
    SpendMaterials(materials, cost);
    if (reply.returnAward) HandleRewardData(*reply.returnAward);
    if (onReply) onReply(reply);
  });
}

void RequestUpgradeFriendship(int64_t heroId, int64_t friendshipId, int64_t diamonds, Action onDone) {
  const int64_t level = OwnedHero(heroId).friendships.get(friendshipId);
  const FriendshipLevel* next = GetFriendshipLevel(friendshipId, level + 1);
  if (!next) logger::error("friendship {} has no level {}", friendshipId, level + 1);
  // The handler runs later and captures this copy, so it does not depend on the table entry that
  // next points to.
  const std::vector<Amount> cost = next->cost;
  const Protocol3411 request{
      .heroId = heroId,
      .friendshipId = friendshipId,
      .friendHeroIds = GetFriendHeroIds(*next),
      .useDiamond = diamonds > 0,
  };
  SendAlone(request, [=](const Protocol3411Reply& reply) {
    if (reply.hero) UpdateOneHeroData(*reply.hero);
    SpendPrice(cost, diamonds);
    PushEvent(EVENT_TYPE::e_event_type_hero_friendship_upgrade_success);
    // The payment and the new level can change dots of other heroes as well, so the screens are
    // told to ask again.
    PushEvent(EVENT_TYPE::e_event_type_hero_redpoint_upgrade);
    if (onDone) onDone();
  });
}

// Reset, composition and decomposition

void RequestHeroReset(int64_t heroId, std::function<void(const Protocol3404Reply&)> onReply) {
  // The price depends on the star before the reset, so it is read before the reply can lower it.
  const int64_t diamonds = GetHeroResetPrice(OwnedHero(heroId).star);
  SendOnce(Protocol3404{.heroId = heroId}, [=](const Protocol3404Reply& reply) {
    if (reply.hero) UpdateOneHeroData(*reply.hero);
    SpendPrice({}, diamonds);
    if (reply.award) HandleRewardData(*reply.award);
    PushEvent(EVENT_TYPE::e_event_type_hero_reset_success);
    if (onReply) onReply(reply);
  });
}

void RequestHeroCompose(const std::vector<int64_t>& consumeHeroIds, int64_t diamonds,
                        std::function<void(const Protocol3405Reply&)> onReply) {
  // Without heroes there is no quality to take a price from. Nothing is sent then, and onReply is
  // not called.
  if (consumeHeroIds.empty()) return;
  // The quality of the first hero sets the price for the whole list. It is read while that hero is
  // still in the roster, as the reply removes it.
  const Amount cost = GetHeroComposeCost(QualityOf(OwnedHero(consumeHeroIds.front())));
  const Protocol3405 request{.consumeHeroIds = consumeHeroIds, .useDiamond = diamonds > 0};
  SendOnceQuietly(request, [=](const Protocol3405Reply& reply) {
    if (reply.hero) UpdateOneHeroData(*reply.hero);
    DeleteHeroes(consumeHeroIds);
    SpendPrice({cost}, diamonds);
    if (reply.award) HandleRewardData(*reply.award);
    if (onReply) onReply(reply);
  });
}

void RequestHeroDecompose(const HeroDecompose& decompose, std::function<void(const Protocol3406Reply&)> onReply) {
  std::vector<Amount> cost;
  for (const int64_t heroId : decompose.heroIds) {
    // Costs are added up over the heroes before sending, while they can still be looked up by id;
    // the handler deletes them before it pays.
    AddAmount(cost, GetHeroDecomposeRewards(heroId, decompose.diamondDouble).cost);
  }
  const Protocol3406 request{
      .heroIds = decompose.heroIds,
      .diamondDouble = decompose.diamondDouble,
      .diamondConvert = decompose.diamonds > 0,
  };
  SendOnceQuietly(request, [=](const Protocol3406Reply& reply) {
    DeleteHeroes(decompose.heroIds);
    SpendPrice(cost, decompose.diamonds);
    if (reply.award) HandleRewardData(*reply.award);
    if (onReply) onReply(reply);
  });
}

// Rebirth

void RequestHeroRebornInfo() {
  SendRequest(Protocol3407{}, [](const Protocol3407Reply& reply) {
    gHeroData.rebornInfo = reply;
    // Tells the rest of the program that the rebirth data has come from the server, which an empty
    // record made by RebornInfo does not.
    gConnectionData.isRebirthKnown = true;
    PushEvent(EVENT_TYPE::e_event_type_hero_request_reborn_info_success);
  });
}

void RequestSelectRebornTarget(int64_t modelId) {
  SendRequest(Protocol3416{.modelId = modelId}, [=](const Protocol3416Reply&) {
    RebornInfo().modelId = modelId;
    PushEvent(EVENT_TYPE::e_event_type_hero_reborn_select_target);
  });
}

void RequestHeroReborn(int64_t heroId, std::function<void(const Protocol3408Reply&)> onReply) {
  const Amount cost = GetHeroRebornCost();
  SendAlone(Protocol3408{.consumeHeroId = heroId}, [=](const Protocol3408Reply& reply) {
    // A new rebirth discards an earlier result, answered or not.
    gHeroData.rebornResult.reset();
    // Without reply.result the new hero is only a proposal: it is kept aside, and the old one
    // stays in the roster until RequestAnswerReborn.
    if (reply.hero && !reply.result) gHeroData.rebornResult = RebornResult{.oldHeroId = heroId, .hero = *reply.hero};
    if (reply.hero && reply.result) {
      // With reply.result the exchange is final. Deleting comes first, so that a new hero that
      // kept the old id is not removed again.
      DeleteOneHero(heroId);
      UpdateOneHeroData(*reply.hero);
    }
    // The price is spent in both cases, also while the player has yet to accept the proposal.
    SpendPrice({cost});
    if (reply.award) HandleRewardData(*reply.award);
    RebornInfo().remainTimes = reply.remainTimes;
    if (onReply) onReply(reply);
  });
}

void RequestAnswerReborn(bool save, std::function<void(const Protocol3417Reply&)> onReply) {
  // Kept for the handler, which clears the stored result before it needs the id of the old hero.
  const int64_t oldHeroId = gHeroData.rebornResult ? gHeroData.rebornResult->oldHeroId : 0;
  // Marks this result as the one being answered. If another rebirth stores a fresh result before
  // the reply comes, that one lacks the mark and is not cleared.
  if (gHeroData.rebornResult) gHeroData.rebornResult->isAnswered = true;
  SendRequest(Protocol3417{.save = save}, [=](const Protocol3417Reply& reply) {
    // Not one that has come since.
    if (gHeroData.rebornResult && gHeroData.rebornResult->isAnswered) gHeroData.rebornResult.reset();
    if (reply.hero) {
      UpdateOneHeroData(*reply.hero);
      // The old hero goes if the player keeps the new one. If both have the same id, the update
      // above has already replaced it, and deleting would lose the new hero.
      if (save && reply.hero->heroId != oldHeroId) DeleteOneHero(oldHeroId);
    }
    if (onReply) onReply(reply);
  });
}

}  // namespace game
