/*
 * Checks the ranking boards, the rewards for reaching their goals and the dots that announce those
 * rewards. Opening a board sends a request, and its window shows when the reply has been stored.
 * Goals live in two places of gRankData: their states in rankRewardData, which ClearRankData
 * empties, and the ids that can be claimed in rankRedListById, which outlasts it. A claim has to
 * bring both up to date, even if the first is already gone.
 */
#include "records/tasks/data_rank.h"
#include "screens/equipment/workshop/window_354_equip_rank.h"
#include "screens/tasks/ranks/rank_openers.h"
#include "screens/tasks/ranks/window_297_player_rank_reward.h"
#include "screens/tasks/ranks/window_298_player_rank_by_hero.h"
#include "screens/tasks/ranks/window_299_player_rank.h"
#include "tables/ct_rank.h"
#include "tests/support/screens.h"

namespace game {
namespace {

using Rows = RankStore::Rows;
using States = std::vector<ClaimState>;
using enum ClaimState;

struct Rankings : Game {
  static constexpr int64_t power = 10001, cups = 10002;
  static constexpr EVENT_TYPE dotsChanged = EVENT_TYPE::e_event_type_rank_reward_red_point;

  Rankings() {
    // The two boards differ in range as well as type, since both together make the key under which
    // rows are filed.
    GivenRows<ct_rank>({{.id = power, .rank_type = RankType::PlayerPower, .rank_range = RankRange::World},
                        {.id = cups, .rank_type = RankType::PlayerCup, .rank_range = RankRange::Server}});
    for (const WindowId window : {PlayerRankParams::window, PlayerRankByHeroParams::window, EquipRankParams::window,
                                  PlayerRankRewardParams::window, WindowId::CustomReward}) {
      StandInFor(window);
    }
  }

  /// Of power, the first is claimed, the next two can be, and the last is not reached. Cups have one to claim.
  static void GivenGoals() {
    const std::vector<RankGoalAchiever> reached{{.player = PlayerSummary{}}};
    // Three ids in all, two of power and one of cups, which is the number that CountRankRewards
    // starts from.
    ServerSends(24101, Message24101{{{power, {2, 3}}, {cups, {9}}}});
    OpenRankReward(power);
    // Each goal has its id, whether it was claimed, and who reached it. Goal 4 does have an entry,
    // but one without a player, and so it is not reached: the length of the list does not decide
    // it.
    Answer<Protocol4104>({.target = {{1, true, reached}, {2, false, reached}, {3, false, reached}, {4, false, {{}}}}});
  }
  static States GoalStates() {
    States states;
    // After ClearRankData the operator[] gives an empty board, where at() would throw.
    for (const auto& [id, reward] : gRankData.rankRewardData[power]) states.push_back(reward.rewardState);
    return states;
  }
};

TEST_CASE_FIXTURE(Rankings, "a board is filed by its range and type, also when empty") {
  OpenRank(power);
  // The window waits for the reply, so it never shows a board that has not come.
  CHECK_FALSE(IsWindowShow(PlayerRankParams::window));
  Answer<Protocol4101>({.rank = {{.rank = 1}}, .self = RankEntry{.rank = 40}});
  CHECK(ParamsOf<PlayerRankParams>().rankId == power);
  RequestRankData(cups);
  // A reply without rows still has to file the board, or at() below would throw. It names no rank
  // of the player either, so selfRankData gets no entry for cups.
  Answer<Protocol4101>();

  CHECK(gRankData.rankData.at({RankRange::World, RankType::PlayerPower}) == Rows{{.rank = 1}});
  CHECK(gRankData.rankData.at({RankRange::Server, RankType::PlayerCup}).empty());
  CHECK(gRankData.selfRankData == std::map<int64_t, RankEntry>{{power, {.rank = 40}}});
}

TEST_CASE_FIXTURE(Rankings, "a player who has asked again for a slow board finds everybody in it once") {
  const Rows rows{{.rank = 1}, {.rank = 2}};
  for (int attempt = 1; attempt <= 2; ++attempt) {
    OpenRank(power);
    OpenRankByHero(power, 401);
    // Past the timeout the next attempt counts as a new request, so two of each kind are waiting
    // in the end.
    Wait(requestTimeout + 1s);
  }
  // Both late replies arrive. Each has to replace the rows; adding them would give four instead of
  // two.
  for (int attempt = 1; attempt <= 2; ++attempt) {
    Answer<Protocol4101>({.rank = rows});
    Answer<Protocol4102>({.rank = rows});
  }
  CHECK(gRankData.rankData.at({RankRange::World, RankType::PlayerPower}) == rows);
  CHECK(gRankData.rankDataByHero.at({power, 401}).rows == rows);
}

TEST_CASE_FIXTURE(Rankings, "the boards of a hero and of a piece have rows of their own, also for the player") {
  OpenRankByHero(power, 401);
  // The request names the hero first and the board second, while the store's key is the other way
  // round: {power, 401}.
  CHECK(Answer<Protocol4102>({.rank = {{.score = 1}}, .self = RankEntry{.rank = 5}}) == Protocol4102{401, power});
  CHECK(ParamsOf<PlayerRankByHeroParams>().heroModelId == 401);
  OpenRankByEquip(power, 4);
  CHECK(Answer<Protocol4105>({.rank = {{.score = 2}}, .self = RankEntry{.rank = 6}}) == Protocol4105{4, power});
  CHECK(ParamsOf<EquipRankParams>().equipCfgId == 4);

  CHECK(gRankData.rankDataByHero.at({power, 401}).rows == Rows{{.score = 1}});
  CHECK(gRankData.rankDataByHero.at({power, 401}).self->rank == 5);
  CHECK(gRankData.rankDataByEquip.at({power, 4}).rows == Rows{{.score = 2}});
  CHECK(gRankData.rankDataByEquip.at({power, 4}).self->rank == 6);
  // The player's own rank in these boards is kept beside their rows, so it cannot overwrite the
  // one of the general board.
  CHECK(gRankData.selfRankData.empty());
}

TEST_CASE_FIXTURE(Rankings, "goals outlast a reply without any, and their dots the closing of the window") {
  GivenGoals();
  CHECK(ParamsOf<PlayerRankRewardParams>().rankId == power);
  RequestRankGoals(power);
  // An empty reply keeps the goals that are already there.
  Answer<Protocol4104>();
  CHECK(GoalStates() == States{Claimed, Claimable, Claimable, NotReached});
  ClearRankData();
  CHECK(GoalStates().empty());
  CHECK(HasRankReward(power));
  // Goals 2 and 3 of power and goal 9 of cups, although no state of a goal is left.
  CHECK(CountRankRewards() == 3);
}

TEST_CASE_FIXTURE(Rankings, "a claim takes its dot away also when the window has closed before the reply") {
  GivenGoals();
  RequestRankGoalReward(power, 2);
  // Empties the goals while the claim is under way, so the reply finds no goal to mark and has to
  // work from the request's id.
  ClearRankData();
  Answer<Protocol4103>();
  CHECK(gRankData.rankRedListById.at(power) == Numbers{3});
  // Claims what is left of the board at once. Goal 9 of cups is not touched, which leaves a count
  // of 1.
  RequestRankGoalReward(power, allRankGoals);
  Answer<Protocol4103>();
  CHECK_FALSE(HasRankReward(power));
  CHECK(CountRankRewards() == 1);
}

TEST_CASE_FIXTURE(Rankings, "a claim gives its award once and takes its own dots away") {
  GivenGoals();
  RequestRankGoalReward(power, 2);
  // A repetition while the first is waiting. It sends nothing, so one answer leaves no request and
  // the 30 diamonds come once.
  RequestRankGoalReward(power, 2);
  Answer<Protocol4103>({.award = Award{.resources = {{ZULResourceType::DIAMOND, 30}}}});
  CHECK(WaitingRequests().empty());
  CHECK(host::small::player.diamond == 30);
  CHECK(IsWindowShow(WindowId::CustomReward));
  CHECK(GoalStates() == States{Claimed, Claimed, Claimable, NotReached});
  CHECK(gRankData.rankRedListById.at(power) == Numbers{3});

  RequestRankGoalReward(power, allRankGoals);
  Answer<Protocol4103>();
  // Claiming all turns goal 3 to claimed but leaves goal 4, which was not reached.
  CHECK(GoalStates() == States{Claimed, Claimed, Claimed, NotReached});
  CHECK(Numbers{HasRankReward(power), HasRankReward(cups), CountRankRewards()} == Numbers{0, 1, 1});
  // Includes what GivenGoals raised, since nothing forgets the events after it.
  CHECK(CountEvents(dotsChanged) == 3);
}

TEST_CASE_FIXTURE(Rankings, "a goal that is reached counts once") {
  GivenGoals();
  ServerSends(24100, Message24100{power, 4});
  // The same goal once more. The list held 2 and 3, so the count goes from 3 to 4 and stays there;
  // goal 5, which comes with an error code, adds nothing.
  ServerSends(24100, Message24100{power, 4});
  ServerSends(24100, Message24100{power, 5}, /*code=*/1);
  CHECK(GoalStates().back() == Claimable);
  CHECK(CountRankRewards() == 4);
  CHECK(CountEvents(dotsChanged) == 3);

  // This message carries the complete lists. An empty one therefore takes the dots of both boards
  // away.
  ServerSends(24101, Message24101{});
  CHECK_FALSE(HasRankReward(cups));
  CHECK(CountRankRewards() == 0);
}

}  // namespace
}  // namespace game
