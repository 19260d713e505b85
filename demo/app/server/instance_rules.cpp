/*
 * Lays the player's own progress over recorded answers about instances, so that a battle won, an
 * attempt used or a reward claimed shows in later replies. ContinueAboutInstances picks the
 * Continue overload for the request, and what must outlast one request is kept in Deeds. A battle
 * takes two requests: Protocol1500 is remembered when it starts, and Protocol1501 reads it to
 * learn what was fought. Attempts are kept as times and counted within the day that ends at the
 * next reset.
 */
#include "core/among.h"
#include "core/enums.h"
#include "core/tables.h"
#include "core/timeutils.h"
#include "demo/app/server/attackers.h"
#include "demo/app/server/awards.h"
#include "demo/app/server/by_request.h"
#include "demo/app/server/deeds.h"
#include "host/small/world/world_map.h"
#include "protocol/module_40_wrestle.h"
#include "records/arena/data_hero_arena.h"
#include "records/battle/config_battle_levels.h"
#include "records/battle/data_battle.h"
#include "records/player/data_item.h"
#include "records/player/data_player_profile.h"
#include "tables/ct_instance_boss_score.h"
#include "tables/ct_instance_warlord.h"

namespace demo {
namespace {

using namespace game;

// Items and resources are joined into one award. A level that the table does not have gives an
// empty one.
codec::Sub<Award> AwardOfLevel(int64_t levelId) {
  const ct_instance_warlord* level = Table<ct_instance_warlord>().row(levelId);
  if (!level) return {};
  std::vector<Amount> rewards = ReadLevelRewards(level->item_reward);
  std::ranges::copy(ReadLevelRewards(level->res_reward), std::back_inserter(rewards));
  return ToAward(rewards);
}

/// The selected level of the map of computer opponents is the player's from now on. The last of an area opens the next.
Award TakeSelectedLevel() {
  host::small::WorldMap& map = host::small::worldMap;
  const auto level = std::ranges::find(map.levels, map.selectedLevel, &host::WorldMapLevel::ctCloudId);
  if (level == map.levels.end()) return {};
  level->isOccupied = true;
  // Winning the last level of area 3, for example, takes area 4 off the areas out of reach.
  if (level->type == BattlePveType::WorldMapArea) map.areasOutOfReach.erase(level->areaId + 1);
  // A level without data is still taken, but its award is empty.
  auto [title, power, rewards, items] = GetPVELevelData(level->type, level->levelName).value_or(PveLevel{});
  std::ranges::copy(items, std::back_inserter(rewards));
  return ToAward(rewards);
}

constexpr milliseconds day = 24h;

/// The first one after now. They begin with the first that the files have told.
milliseconds NextReset(const Deeds& deeds) {
  // If the first reset was Monday 10:00 and it is Wednesday 12:00, the loop stops at Thursday
  // 10:00. A reset that falls exactly on now counts as past.
  const milliseconds now = timeutils::ServerTime();
  milliseconds reset = deeds.firstReset.value_or(now + day);
  while (reset <= now) reset += day;
  return reset;
}

// Older attempts stay in the list and merely fall out of the day that is counted.
int64_t CountAttempts(const Deeds& deeds) {
  return std::ranges::count_if(deeds.attempts,
                               [since = NextReset(deeds) - day](milliseconds at) { return at >= since; });
}

/// A level that is won without attempts brings nothing.
codec::Sub<Award> Attempt(Deeds& deeds, int64_t levelId, bool isWon) {
  // Counted before this attempt is added, so that it does not use itself up: with a maximum of 3,
  // the third finds 2 and is paid, the fourth finds 3 and is not. Lost attempts are added too.
  const bool isPaid = CountAttempts(deeds) < GetInstanceMaxCount(INSTANCE_CONST_KEY::warlord_challenge_times);
  deeds.attempts.push_back(timeutils::ServerTime());
  return isWon && isPaid ? AwardOfLevel(levelId) : codec::Sub<Award>();
}

Protocol1500Reply Continue(Deeds& deeds, const Protocol1500& request, Protocol1500Reply reply) {
  deeds.battle = request;
  if (!request.boss) SetAttackers(reply.battleJson, GetAttackHeroList());
  return reply;
}

Protocol1501Reply Continue(Deeds& deeds, const Protocol1501& request, Protocol1501Reply reply) {
  // Taking the battle out leaves an empty one, so a second report is not credited to the same
  // battle.
  const Protocol1500 battle = std::exchange(deeds.battle, {});
  // Only the best damage counts towards the stake; a weaker try leaves the score as it was.
  if (battle.pveType == BattlePveType::InstanceBoss) deeds.stake.score = std::max(deeds.stake.score, request.damage);
  if (battle.pveType == BattlePveType::GVE)
    deeds.rallyAttacks[battle.rallyId].push_back({.attackWhat = battle.passId,
                                                  .who = GetOwnSummary(),
                                                  .star = request.battleStar,
                                                  .time = timeutils::Now(),
                                                  .hero = ListHeroes(request.mineHeroes)});
  if (request.battleResult && IsWorldMapBattle(battle.pveType)) reply.winAward = TakeSelectedLevel();
  if (battle.pveType != BattlePveType::WarLord) return reply;
  reply.winAward = Attempt(deeds, battle.passId, request.battleResult);
  if (request.battleResult) deeds.clearedLevels.insert(battle.passId);
  return reply;
}

// Counts as a won attempt at once, with no battle started before it.
Protocol1516Reply Continue(Deeds& deeds, const Protocol1516& request, Protocol1516Reply reply) {
  if (request.pveType == BattlePveType::WarLord) reply.winAward = Attempt(deeds, request.passId, /*isWon=*/true);
  return reply;
}

Protocol3800Reply Continue(Deeds& deeds, const Protocol3800&, Protocol3800Reply reply) {
  const milliseconds now = timeutils::ServerTime();
  // The first answer sets the rhythm of resets and turns its count into as many attempts made now.
  // From then on the count comes from the attempts alone: 2 told and 1 made since give 3, until
  // the reset drops them.
  if (!deeds.firstReset) {
    deeds.firstReset = now + reply.endTime;
    deeds.attempts.insert(deeds.attempts.begin(), reply.count, now);
  }
  reply.count = CountAttempts(deeds);
  reply.endTime = NextReset(deeds) - now;
  for (const int64_t level : deeds.clearedLevels) {
    if (!IsAmong(level, reply.passId)) reply.passId.push_back(level);
  }
  return reply;
}

// Merges the answer into the stake, keeping the higher score and each claimed reward once, and
// then answers with the stake.
Protocol3801Reply Continue(Deeds& deeds, const Protocol3801&, const Protocol3801Reply& reply) {
  deeds.stake.score = std::max(deeds.stake.score, reply.score);
  for (const int64_t claimed : reply.rewardId) {
    if (!IsAmong(claimed, deeds.stake.rewardId)) deeds.stake.rewardId.push_back(claimed);
  }
  return deeds.stake;
}

Protocol3802Reply Continue(Deeds& deeds, const Protocol3802& request, Protocol3802Reply reply) {
  std::vector<Amount> due;
  for (const ct_instance_boss_score& threshold : Table<ct_instance_boss_score>()) {
    // An id of 0 claims whatever has been reached. With a score of 500, thresholds of 300 and 500
    // are paid and one of 800 is not.
    const bool isMeant = request.id == 0 || request.id == threshold.id;
    if (!isMeant || threshold.score > deeds.stake.score || IsAmong(threshold.id, deeds.stake.rewardId)) continue;
    std::ranges::copy(ReadLevelRewards(threshold.item_reward), std::back_inserter(due));
    // Marked at once, so that claiming again brings an empty award.
    deeds.stake.rewardId.push_back(threshold.id);
  }
  reply.award = ToAward(due);
  return reply;
}

/// The player's own count has the ticket until he asks for the bag.
Protocol4008Reply Continue(Deeds& deeds, const Protocol4008&, Protocol4008Reply reply) {
  deeds.spentTickets = gHeroArenaData.challengeFree > 0 ? 0 : 1;
  return reply;
}

}  // namespace

std::optional<std::string> ContinueAboutInstances(Deeds& deeds, const std::string& request, const std::string& reply) {
  // Each type in this list needs a Continue overload above.
  return ContinueOneOf<Protocol1500, Protocol1501, Protocol1516, Protocol3800, Protocol3801, Protocol3802,
                       Protocol4008>(
      request, reply, [&](const auto& asked, auto answered) { return Continue(deeds, asked, std::move(answered)); });
}

}  // namespace demo
