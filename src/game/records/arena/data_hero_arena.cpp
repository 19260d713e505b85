/*
 * Keeps the player's arena record in step with the server and carries a battle from the draw of
 * rivals to its award. A draw fills `offeredRivals`, a challenge uses up an attempt and sets
 * `challengedRival`, the start fights that rival and notes `battleId`, and the end reports the
 * outcome under this id. The red point rests on the free attempts, the claimable reward and the
 * unread reports, which both replies and server messages write. Records are changed when a reply
 * arrives, not when a request is sent.
 */
#include "records/arena/data_hero_arena.h"
#include "core/among.h"
#include "core/events.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/windows.h"
#include "host/scenes.h"
#include "host/windows.h"
#include "protocol/module_33_bag.h"
#include "records/army/data_embattle.h"
#include "records/battle/data_battle_finish.h"
#include "records/events/data_activity_welfare.h"
#include "records/player/data_attribute_buff.h"
#include "records/player/data_award.h"
#include "records/player/data_function_unlock.h"
#include "records/player/data_item.h"
#include "records/player/data_login.h"
#include "records/player/data_resource.h"
#include "tables/ct_wrestle_config.h"
#include "tables/ct_wrestle_score_reward.h"

namespace game {

HeroArenaStore& gHeroArenaData = NewRecord<HeroArenaStore>();

namespace {

constexpr int64_t dotsMessage = 24000, newGroupMessage = 24001;
constexpr int64_t freeAttemptsRow = 1, mostPurchasesRow = 2, ticketPricesRow = 3,
                  coolDownRow = 9;  // of ct_wrestle_config
constexpr int64_t rivalTiers = 3;
constexpr int64_t starsOfVictory = 3;

const std::string& GetArenaSetting(int64_t row) { return Table<ct_wrestle_config>().at(row).value; }

// Works from `selfInfo`, so it has to run after the score or the claimed rewards were changed
// there.
void CheckIsHasScoreReward() {
  gHeroArenaData.isHasScoreReward = std::ranges::any_of(Table<ct_wrestle_score_reward>(), [](const auto& reward) {
    return GetHeroArenaScoreRewardState(reward) == ClaimState::Claimable;
  });
}

HeroArenaSelfInfo ToSelfInfo(const Protocol4001Reply& reply) {
  HeroArenaSelfInfo self{*reply.player, reply.hasLast, reply.selfRank};
  const std::vector<HeroArenaServerRow>& servers = reply.group->server;
  const auto own = std::ranges::find(servers, self.player->serverId, &HeroArenaServerRow::serverId);
  if (own != servers.end()) {
    // The rank is the place in the reply's list, counted from 1, so it relies on the order the
    // server sends: index 2 gives rank 3. A server that is not listed leaves rank and score at 0.
    self.serverRank = own - servers.begin() + 1;
    self.serverScore = own->score;
  }
  return self;
}

/// The first one is of the highest tier.
std::vector<HeroArenaRival> ToRivals(const std::vector<HeroArenaPlayerRow>& opponents) {
  std::vector<HeroArenaRival> rivals;
  for (const HeroArenaPlayerRow& opponent : opponents) {
    // The tier comes from the number of rivals already taken: 3 - 0 = 3 for the first, then 2 and
    // 1. Further opponents are ignored.
    if (std::ssize(rivals) < rivalTiers) rivals.push_back({opponent, rivalTiers - std::ssize(rivals), {}});
  }
  return rivals;
}

// Writes the defender's power to the challenged rival and also to the offer with the same player,
// so that both show one figure. The rival is a copy of its own, to which the heroes are added.
void StoreChallenge(HeroArenaRival rival, const HeroArenaDefender& defender) {
  rival.heroes = defender.heroes;
  rival.player.edit().power = defender.power;
  for (HeroArenaRival& offered : gHeroArenaData.offeredRivals) {
    if (offered.player->playerId == rival.player->playerId) offered.player.edit().power = defender.power;
  }
  gHeroArenaData.challengedRival = std::move(rival);
}

/// Fetches the bag: nothing else tells how many tickets the server has left the player.
void RequestTickets() {
  SendQuietly(Protocol3300{}, [](const Protocol3300Reply& reply) {
    const ItemRecord* tickets = FindAmong(Hero_Arena_ItemId, reply.items, &ItemRecord::itemId);
    // When the bag holds no tickets, a record with nothing but the id is stored. Skipping the
    // update would leave the old number standing.
    UpdateOneItem(tickets ? *tickets : ItemRecord{.itemId = Hero_Arena_ItemId});
  });
}

/// Follows the server, which has taken a free attempt or, without one, a ticket.
void TakeAttempt() {
  // Decides by the count held before this challenge: 2 becomes 1 and the event follows, while 0
  // stays 0 and the bag is fetched instead.
  if (gHeroArenaData.challengeFree <= 0) return RequestTickets();
  --gHeroArenaData.challengeFree;
  PushEvent(EVENT_TYPE::e_event_type_hero_arena_free_challenge_times_update);
}

/// The splash belongs to the loading scene, and so outlasts the scene that is left.
void OpenVersusSplash() {
  host::LoadingScene::GetWindowManager().OpenWindow(static_cast<int64_t>(WindowId::HeroArenaVS), {});
}

void RequestNewGroup() {
  // Asks with `tips` set and stores the answer apart, so the current period in `groupInfo` is left
  // as it is.
  SendQuietly(Protocol4001{.tips = true}, [](const Protocol4001Reply& reply) {
    gHeroArenaData.newGroupInfo = {*reply.group, reply.player->player->serverId};
  });
}

}  // namespace

// Questions

bool IsHeroArenaOfOneServer() { return gHeroArenaData.groupInfo.groupType == "server"; }

int64_t GetFreeArenaAttemptLimit() {
  // The VIP bonus is a fraction cut to a whole number: 5 attempts and a bonus of 2.9 give 7.
  const double extra = GetVipBuffValue(0, ENUM_BUFFER_TYPE::BUFFER_TYPE_ARENA_TIMES, GetVipLevel());
  return ToCount(GetArenaSetting(freeAttemptsRow)) + static_cast<int64_t>(extra);
}

bool HasHeroArenaAttempt() { return gHeroArenaData.challengeFree > 0 || GetItemNum(Hero_Arena_ItemId) > 0; }

std::string GetTicketChallengeText() {
  const bool hasTicket = GetItemNum(Hero_Arena_ItemId) > 0;
  return tr(hasTicket ? "loc_commander_battle_cost_enough" : "loc_commander_battle_cost_not_enough");
}

seconds GetHeroArenaRefreshCoolDown() { return seconds(ToCount(GetArenaSetting(coolDownRow))); }

ClaimState GetHeroArenaScoreRewardState(const ct_wrestle_score_reward& reward) {
  const HeroArenaSelfInfo& self = gHeroArenaData.selfInfo;
  // Claimed is tested first, because the score of a claimed reward is still reached. A score equal
  // to the required one is enough.
  if (IsAmong(reward.id, self.rewardClaimed)) return ClaimState::Claimed;
  return reward.score <= self.rewardScore ? ClaimState::Claimable : ClaimState::NotReached;
}

bool IsShowHeroArenaRedPoint() {
  const HeroArenaStore& arena = gHeroArenaData;
  // While the function is locked, no waiting item shows the point. Tickets do not count here, only
  // free attempts.
  return IsFuncOpen(FUNC_UNLOCK_TYPE::heroArena) &&
         (arena.challengeFree > 0 || arena.isHasScoreReward || arena.notReadDefendReport > 0);
}

int64_t GetMostHeroArenaTickets() { return ToCount(GetArenaSetting(mostPurchasesRow)); }
std::vector<int64_t> GetHeroArenaTicketPrices() { return ParseNumbers(GetArenaSetting(ticketPricesRow)); }

// Requests

void RequestHeroArenaBuyChallenge(int64_t count, int64_t diamonds) {
  // The purchase is booked from the arguments, not from the reply. `diamonds` is the price of all
  // the tickets together, since it is taken off once and not per ticket.
  SendAloneQuietly(Protocol4005{.count = count}, [=] {
    gHeroArenaData.selfInfo.challengeBought += count;
    ModifyItemNum(Hero_Arena_ItemId, count);
    ReducePlayerResource(ResourceType::Diamond, diamonds);
    ShowAward({.items = {{.itemId = Hero_Arena_ItemId, .count = count, .status = ItemStatus::New}}});
  });
}

void RequestHeroArenaData(Action onDone) {
  SendQuietly(Protocol4001{}, [onDone](const Protocol4001Reply& reply) {
    gHeroArenaData.groupInfo = *reply.group;
    gHeroArenaData.selfInfo = ToSelfInfo(reply);
    gHeroArenaData.challengeFree = reply.player->challengeFree;
    // Needs the `selfInfo` stored above; run earlier, it would judge the rewards by the previous
    // score.
    CheckIsHasScoreReward();
    PushEvent(EVENT_TYPE::e_event_type_hero_arena_red_point_update);
    PushEvent(heroArenaFetched);
    if (onDone) onDone();
  });
}

void RequestHeroArenaLastRank(std::function<void(const Protocol4003Reply&)> onReply) {
  SendQuietly(Protocol4003{}, std::move(onReply));
}

void RequestHeroArenaDrawScoreReward(int64_t rewardId, Action onDone) {
  SendOnceQuietly(Protocol4006{.rewardId = rewardId}, [rewardId, onDone](const Protocol4006Reply& reply) {
    // The id is noted before the check, so that this reward counts as claimed and no longer keeps
    // the point lit.
    gHeroArenaData.selfInfo.rewardClaimed.push_back(rewardId);
    CheckIsHasScoreReward();
    PushEvent(EVENT_TYPE::e_event_type_hero_arena_red_point_update);
    ApplyAndShowAward(*reply.award);
    if (onDone) onDone();
  });
}

void RequestHeroArenaReportList(Action onDone) {
  SendOnceQuietly(Protocol4011{}, [onDone](const Protocol4011Reply& reply) {
    gHeroArenaData.reportList = reply.report;
    if (onDone) onDone();
    gHeroArenaData.notReadDefendReport = 0;
    PushEvent(EVENT_TYPE::e_event_type_hero_arena_red_point_update);
  });
}

// A battle

void RequestHeroArenaRefreshRival(Action onDone) {
  if (IsOnItsWay<Protocol4008>()) return;  // the fight will name the challenged rival by his tier, too
  SendOnceQuietly(Protocol4002{}, [onDone](const Protocol4002Reply& reply) {
    gHeroArenaData.offeredRivals = ToRivals(reply.opponent);
    PushEvent(heroArenaRivalsOffered);
    if (onDone) onDone();
  });
}

void RequestHeroArenaChallengeRival(const HeroArenaRival& rival, Action onDone) {
  if (IsOnItsWay<Protocol4002>()) return;  // the server knows him by his tier alone, and would take the new one of it
  // The callback holds its own copy of the rival, since the caller's reference may not last until
  // the reply.
  SendAloneQuietly(Protocol4008{.id = rival.rivalConfigId}, [rival, onDone](const Protocol4008Reply& reply) {
    StoreChallenge(rival, *reply.defender);
    TakeAttempt();
    if (onDone) onDone();
  });
}

void RequestHeroArenaStartFight() {
  // The enemy is copied when the request goes out, so the battle names the rival it was asked for
  // even if `challengedRival` is replaced meanwhile.
  const auto launch = [enemy = gHeroArenaData.challengedRival.player](const Protocol4009Reply& reply) {
    const bool isLaunched = LaunchBattle({.kind = {BattleMode::PVP, BattlePvpType::Arena},
                                          .levelName = heroBattleLevel,
                                          .battleJson = *reply.battleJson,
                                          .enemyPlayer = enemy});
    // A launch that fails leaves `battleId` and `isBattleRunning` as they were, and no splash
    // opens.
    if (!isLaunched) return;
    gHeroArenaData.battleId = reply.battleId;
    gHeroArenaData.isBattleRunning = true;
    OpenVersusSplash();
  };
  SendBattleStart(Protocol4009{.id = gHeroArenaData.challengedRival.rivalConfigId}, launch, /*isQuiet=*/true);
}

void RequestHeroArenaEndFight(bool isWin, Action onDone) {
  // Without a running battle there is no outcome to report, so neither a request nor `onDone`
  // follows.
  if (!gHeroArenaData.isBattleRunning) return;
  const auto take = [isWin, onDone](const Protocol4010Reply& reply) {
    gHeroArenaData.isBattleRunning = false;
    gHeroArenaData.battleResult = isWin;
    gHeroArenaData.battleAward = *reply.award;
    HandleRewardData(*reply.award);
    if (onDone) onDone();
    return true;
  };
  // The server is told stars and not a plain result: 3 for a win, 0 for a defeat.
  const Protocol4010 outcome{.battleId = gHeroArenaData.battleId, .star = isWin ? starsOfVictory : 0};
  SendBattleFinish(outcome, take, /*isQuiet=*/true);
}

// Messages

void HeroArenaPushHandler(const ServerMessage& message) {
  if (!message.IsSuccess()) return;
  // A login clears what an earlier session left of the reward and report marks; `challengeFree`
  // keeps its value until a reply or message sets it.
  if (message.id == loginBegins) {
    gHeroArenaData.isHasScoreReward = false;
    gHeroArenaData.notReadDefendReport = 0;
    gHeroArenaData.offeredRivals.clear();  // the server may have drawn others, whose reply was lost
  }
  if (message.id == dotsMessage) {
    const auto dots = message.As<Message24000>();
    // The server's values replace those worked out here, including the result of
    // CheckIsHasScoreReward.
    gHeroArenaData.challengeFree = dots.challenge;
    gHeroArenaData.isHasScoreReward = dots.reward;
    gHeroArenaData.notReadDefendReport = dots.report;
    PushEvent(EVENT_TYPE::e_event_type_hero_arena_red_point_update);
  }
  if (message.id == newGroupMessage && IsFuncOpen(FUNC_UNLOCK_TYPE::heroArena)) RequestNewGroup();
}

}  // namespace game
