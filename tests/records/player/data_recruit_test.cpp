/*
 * Red dots of the recruit pages are derived from three kinds of state: pools sent by the server,
 * tickets the player holds, and a score with its cycle. Most tests send one state and compare the
 * dot of a pool with the dot of the whole page, which gathers its parts. Ordinary pools arrive as
 * a complete list, special ones as single updates, so what an update leaves out means something
 * different for each.
 */
#include "records/player/data_recruit.h"
#include "records/events/data_activity.h"
#include "records/player/data_item.h"
#include "tables/ct_hero_config.h"
#include "tables/ct_hero_recruit.h"
#include "tables/ct_hero_recruit_sp.h"
#include "tables/ct_hero_recruit_sp_progress.h"
#include "tables/ct_hero_recruit_sp_unlock.h"
#include "tests/support/game.h"

namespace game {
namespace {

using namespace RecruitPool;
constexpr int64_t neverFreePool = 3, commonTicket = 101, rareTicket = 102;

// Sends three ordinary pools with no free draw due and gives no tickets, so no dot is lit until a
// test adds its own cause. The rare pool needs 9 tickets for a multiple draw, the others 10.
struct Pools : Game {
  Pools() {
    GivenRows<ct_hero_recruit>({{.id = Common, .required_item = commonTicket, .multi_cost = 10},
                                {.id = Rare, .required_item = rareTicket, .multi_cost = 9},
                                {.id = neverFreePool, .free_time = -1, .required_item = 103, .multi_cost = 10}});
    // Goals are separated by a bar, each as score, item and count. The cycle counts from 0, so
    // cycle 1 means a score of 250 for three of item 202.
    GivenRows<ct_hero_config>({{9, "100,201,1|250,202,3"}});
    // The round column is a range that includes both ends: round 3 belongs to rows 1 and 2, while
    // row 3 starts at round 4.
    GivenRows<ct_hero_recruit_sp_progress>({{.id = 1, .recruit_type = SS, .times = 30, .round = "1,3"},
                                            {.id = 2, .recruit_type = SS, .times = 10, .round = "3,5"},
                                            {.id = 3, .recruit_type = SS, .times = 5, .round = "4,6"},
                                            {.id = 4, .recruit_type = SSS, .times = 1, .round = "1,9"}});
    UpdatePlayerHeroesRecruitInfo({{.id = Common}, {.id = Rare}, {.id = neverFreePool}});
  }
};

// Turns the row pointers of a result into plain values of one column, so that content and order
// are compared in a single check.
template <class Row> Numbers Column(const auto& rows, int64_t Row::* column) {
  Numbers cells;
  for (const Row* row : rows) cells.push_back(row->*column);
  return cells;
}

TEST_CASE_FIXTURE(Pools, "the ordinary pools are replaced as a list, the special ones one by one") {
  // Common was sent by the fixture and is missing from this list, so it must be gone. The single
  // update below brings it back without touching Rare.
  UpdatePlayerHeroesRecruitInfo({{.id = Rare, .freeTimes = 1}});
  CHECK(GetRecruitInfo(Common) == nullptr);
  UpdateRecruitInfo({.id = Common, .freeTimes = 2});
  CHECK(GetRecruitInfo(Common)->freeTimes == 2);
  CHECK(GetRecruitInfo(Rare)->freeTimes == 1);

  UpdateSRecruitInfo({{.id = SS, .round = 1}, {.id = SSS, .round = 1}});
  // SS is left out here, yet keeps its round.
  UpdateSRecruitInfo({{.id = SSS, .round = 2}});
  CHECK(GetSRecruitInfo(SS)->round == 1);
  CHECK(GetSRecruitInfo(SSS)->round == 2);
}

TEST_CASE_FIXTURE(Pools, "a special pool lists its own rows in their order, its rewards by round") {
  GivenRows<ct_hero_recruit_sp>({{SS, 2, 202}, {SSS, 1, 300}, {SS, 1, 201}});
  GivenRows<ct_hero_recruit_sp_unlock>({{SSS, 2, 12}, {SSS, 1, 11}, {SS, 1, 10}});

  CHECK(Column(GetSRecruitCfgs(SS), &ct_hero_recruit_sp::item_id) == Numbers{201, 202});
  CHECK(Column(GetSRecruitHeroes(SSS), &ct_hero_recruit_sp_unlock::hero_id) == Numbers{11, 12});
  // Row 2 with 10 times comes before row 1 with 30. Row 4 covers round 3 as well but belongs to
  // SSS.
  CHECK(Column(GetSRecruitProgress(SS, 3), &ct_hero_recruit_sp_progress::id) == Numbers{2, 1});
}

TEST_CASE_FIXTURE(Pools, "a free draw shows a dot from the millisecond at which it is due") {
  host::small::SetServerTime(5000ms);
  struct Case {
    RecruitPoolState pool;
    bool hasDot;
  };
  // The server time is 5000 ms, so a refreshTime of 5000 is due and 5001 is not. A pool without a
  // refreshTime is not taken as long overdue, free draws in stock count whatever the time, and a
  // free_time of -1 in the table rules out both.
  const Case cases[] = {{{.id = Common}, false},
                        {{.id = Common, .freeTimes = 1, .refreshTime = 9000ms}, true},
                        {{.id = Common, .refreshTime = 5000ms}, true},
                        {{.id = Common, .refreshTime = 5001ms}, false},
                        {{.id = neverFreePool, .freeTimes = 1, .refreshTime = 1ms}, false}};
  for (const Case& each : cases) {
    CAPTURE(&each - cases);
    UpdateRecruitInfo(each.pool);
    CHECK(IsShowFreeRecruitRedPoint(each.pool.id) == each.hasDot);
    CHECK(IsShowRecruitPageRedPoint(each.pool.id) == each.hasDot);
  }
}

TEST_CASE_FIXTURE(Pools, "the tickets for a multiple draw show a dot, once the server has sent the pool") {
  ModifyItemNum(commonTicket, 9);
  CHECK_FALSE(IsShowTenRecruitRedPoint(Common));
  // ModifyItemNum adds to what is held: 9 + 1 reaches the multi_cost of 10.
  ModifyItemNum(commonTicket, 1);
  CHECK(IsShowTenRecruitRedPoint(Common));
  CHECK(IsShowHeroRecruitRedPoint());

  // The ten tickets are still there, but without a pool from the server they light nothing.
  UpdatePlayerHeroesRecruitInfo({});
  CHECK_FALSE(IsShowHeroRecruitRedPoint());
}

TEST_CASE_FIXTURE(Pools, "the score shows a dot on the rare pool when it reaches the goal of its cycle") {
  UpdateRecruitScore({.score = 249, .cycle = 1});
  CHECK(GetRecruitScoreCfg()->reward == Amount{202, 3});
  CHECK_FALSE(IsRecruitScoreRed());

  UpdateRecruitScore({.score = 250, .cycle = 1});
  CHECK(IsShowRecruitPageRedPoint(Rare));
  CHECK_FALSE(IsShowRecruitPageRedPoint(Common));

  // The table has goals for cycles 0 and 1 only. A cycle past the end or below 0 must give no goal
  // at all, not the nearest one, even for a score of 9999.
  for (const int64_t cycleWithoutGoal : {2, -1}) {
    UpdateRecruitScore({.score = 9999, .cycle = cycleWithoutGoal});
    CHECK_FALSE(GetRecruitScoreCfg());
    CHECK_FALSE(IsRecruitScoreRed());
  }
}

TEST_CASE_FIXTURE(Pools, "the limited event lends its dot to the rare pool while it is open") {
  GivenRows<ct_activity>({{.activity_id = 8, .module_id = ActivityType::recruitLimit}});
  Activity& event = gActivityData.activities[8];
  event.duration = -1s;  // endless
  CHECK_FALSE(IsShowHeroRecruitRedPoint());
  event.showRed = true;
  CHECK(IsShowRecruitPageRedPoint(Rare));
  CHECK_FALSE(IsShowRecruitPageRedPoint(Common));
  // showRed is still true here; the time alone puts out the dot.
  event.duration = 1s;  // long over
  CHECK_FALSE(IsShowHeroRecruitRedPoint());
}

TEST_CASE_FIXTURE(Pools, "a special pool shows a dot for a reward that is reached or for a free draw") {
  // With the ordinary pools cleared, the dot of the page can only come from the special pool, so
  // both checks in the loop must agree.
  UpdatePlayerHeroesRecruitInfo({});
  CHECK_FALSE(GetSRecruitRed(SS));
  struct Case {
    SpecialRecruitPoolState pool;
    bool hasDot;
  };
  // In round 3 the goals are 10 for row 2 and 30 for row 1, and claimed holds row ids. With row 2
  // claimed, a progress of 29 shows nothing and 30 does. Once both are claimed only isFree lights
  // the dot, and round 7 has no rows for SS, so 99 reaches nothing there.
  const Case cases[] = {{{.id = SS, .round = 3, .progress = 9}, false},
                        {{.id = SS, .round = 3, .progress = 10}, true},
                        {{.id = SS, .round = 3, .progress = 29, .claimed = {2}}, false},
                        {{.id = SS, .round = 3, .progress = 30, .claimed = {2}}, true},
                        {{.id = SS, .round = 3, .progress = 99, .claimed = {1, 2}}, false},
                        {{.id = SS, .round = 3, .progress = 99, .claimed = {1, 2}, .isFree = true}, true},
                        {{.id = SS, .round = 7, .progress = 99}, false}};
  for (const Case& each : cases) {
    CAPTURE(&each - cases);
    UpdateSRecruitInfo({each.pool});
    CHECK(GetSRecruitRed(SS) == each.hasDot);
    CHECK(IsShowHeroRecruitRedPoint() == each.hasDot);
  }
}

TEST_CASE_FIXTURE(Game, "a goal of 0 is reached with a score of 0, but not before the score is known") {
  // A score that was never sent must not pass for 0, or this goal would light the dot before the
  // server has answered.
  GivenRows<ct_hero_config>({{.id = 9, .value = "0,101,1"}});
  CHECK_FALSE(IsRecruitScoreRed());
  UpdateRecruitScore({});
  CHECK(IsRecruitScoreRed());
}

}  // namespace
}  // namespace game
