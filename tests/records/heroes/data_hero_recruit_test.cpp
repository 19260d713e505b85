/*
 * Checks what a draw from a recruit pool costs, when it is free, and what its reply changes. The
 * fixture gives rows for ordinary and special pools; a case sets a pool's state, asks for the
 * price or sends request 3501, and answers it by hand. Cost, prize and pool state are settled with
 * the reply, before the continuation runs. Special pools keep their state apart from ordinary ones
 * and are paid with their own keys.
 */
#include "records/heroes/data_hero_recruit.h"
#include <tuple>
#include "core/enums.h"
#include "core/timeutils.h"
#include "records/player/data_item.h"
#include "records/player/data_recruit.h"
#include "tables/ct_hero_recruit.h"
#include "tests/support/game.h"

namespace game {
namespace {

using namespace RecruitPool;
using enum RecruitType;
constexpr int64_t neverFreePool = 3, ticket = 101, prize = 102;
constexpr auto drawn = host::EVENT_TYPE::e_event_trigger_event_hero_recruit_success;

struct Draws : Game {
  Draws() {
    // The ticket prices of 7 for SS and SSS turn up in no expected price, so a special pool that
    // read its cost from the row would fail the price case.
    GivenRows<ct_hero_recruit>(
        {{.id = Rare, .required_item = ticket, .multi_cost = 18, .single_cost = 2, .multi_times = 10},
         {.id = neverFreePool, .free_time = -1, .required_item = ticket, .single_cost = 1},
         {.id = SS, .required_item = ticket, .multi_cost = 7, .single_cost = 7, .multi_times = 7},
         {.id = SSS, .required_item = ticket, .multi_cost = 7, .single_cost = 7, .multi_times = 5}});
  }
  static Award Prize() { return {.items = {{.itemId = prize, .count = 1}}}; }
};

TEST_CASE_FIXTURE(Draws, "a single draw of an ordinary pool is free unless the next free one is awaited") {
  // Read once for all rows: the one that is 1 ms ahead stays unfree only while the server clock
  // does not move on before the checks.
  const milliseconds now = timeutils::ServerTime();
  // A free draw in hand counts even though the next one is an hour away; without one, the draw is
  // free as soon as the refresh time is reached, or if none is set.
  const std::pair<RecruitPoolState, bool> cases[] = {{{.id = Rare, .freeTimes = 1, .refreshTime = now + 1h}, true},
                                                     {{.id = Rare, .refreshTime = now + 1ms}, false},
                                                     {{.id = Rare, .refreshTime = now}, true},
                                                     {{.id = Rare}, true}};
  for (const auto& [pool, isFree] : cases) {
    UpdateRecruitInfo(pool);
    CHECK(GetRecruitPrice(Rare, Single).isFree == isFree);
    // The player owns no tickets here, so a draw is affordable exactly when it is free.
    CHECK(GetRecruitPrice(Rare, Single).isEnough == isFree);
    CHECK(GetNextFreeRecruitTime(Rare) == (isFree ? std::nullopt : std::optional(pool.refreshTime)));
    CHECK(!GetRecruitPrice(Rare, Multi).isFree);
  }
  // The row's free_time of -1 outweighs the free draw that the state claims.
  UpdateRecruitInfo({.id = neverFreePool, .freeTimes = 1});
  CHECK(!GetRecruitPrice(neverFreePool, Single).isFree);
}

TEST_CASE_FIXTURE(Draws, "ordinary pools cost what their row says, special ones a key for each draw") {
  UpdateRecruitInfo({.id = Rare, .refreshTime = timeutils::ServerTime() + 1h});
  const std::tuple<int64_t, RecruitType, Amount> cases[] = {{Rare, Single, {ticket, 2}},
                                                            {Rare, Multi, {ticket, 18}},
                                                            {SS, Single, {SS_Recruit_ItemId, 1}},
                                                            {SS, Multi, {SS_Recruit_ItemId, 10}},
                                                            {SSS, Single, {SSS_Recruit_ItemId, 1}},
                                                            {SSS, Multi, {SSS_Recruit_ItemId, 5}}};
  for (const auto& [poolId, type, cost] : cases) {
    // Brings the player to one short of the cost. For ten SS keys that is 9, then 1 more makes it
    // enough, and the draw leaves 0, so the next case with the same item starts empty.
    if (cost.count > 1) ModifyItemNum(cost.id, cost.count - 1);
    CHECK(!GetRecruitPrice(poolId, type).isEnough);
    ModifyItemNum(cost.id, 1);
    CHECK(GetRecruitPrice(poolId, type).isEnough);

    RequestRecruit(poolId, type, {});
    CHECK(Answer<Protocol3501>({.award = Prize()}) == Protocol3501{.id = poolId, .recruitType = type == Multi ? 1 : 0});
    CHECK(GetItemNum(cost.id) == 0);
  }
}

TEST_CASE_FIXTURE(Draws, "a free draw is sent once, costs nothing, and is settled before it is shown") {
  UpdateRecruitInfo({.id = Rare, .freeTimes = 1});
  ModifyItemNum(ticket, 20);
  int shown = 0;
  // The checks inside the continuation prove the order: prize, score and event are in place by the
  // time the draw is shown.
  const auto show = [&](const Protocol3501Reply&) {
    ++shown;
    CHECK(GetItemNum(prize) == 1);
    CHECK(gRecruitData.scoreInfo->score == 10);
    CHECK(CountEvents(drawn) == 1);
  };
  RequestRecruit(Rare, Single, show);
  // Dropped while the first draw is unanswered, although it is of another type; 20 tickets would
  // have paid its price of 18.
  RequestRecruit(Rare, Multi, show);
  CHECK(WaitingRequests().size() == 1);

  const RecruitPoolState used{.id = Rare, .refreshTime = timeutils::ServerTime() + 1h};
  Answer<Protocol3501>({.award = Prize(), .recruitInfo = used, .scoreInfo = RecruitScore{.score = 10}});
  CHECK(shown == 1);
  CHECK(GetItemNum(ticket) == 20);
  CHECK(!GetRecruitPrice(Rare, Single).isFree);
}

TEST_CASE_FIXTURE(Draws, "a special pool changes only with a draw that has brought something") {
  UpdateSRecruitInfo({{.id = SS, .isFree = true}});
  ModifyItemNum(SS_Recruit_ItemId, 12);
  // Differs from the stored state in both progress and the free draw, so storing it too early
  // would show in the checks below.
  const SpecialRecruitPoolState after{.id = SS, .progress = 1};

  RequestRecruit(SS, Multi, {});
  Refuse<Protocol3501>();
  CHECK(!IsScreenBlocked());
  RequestRecruit(SS, Multi, {});
  // A reply without an award leaves the pool as it was and takes no keys.
  Answer<Protocol3501>({.sRecruitInfo = after});
  CHECK(GetSRecruitInfo(SS)->progress == 0);

  // Still free, because neither earlier answer touched the pool; that is why all 12 keys remain at
  // the end.
  RequestRecruit(SS, Single, {});
  Answer<Protocol3501>({.award = Prize(), .sRecruitInfo = after});
  CHECK(*GetSRecruitInfo(SS) == after);
  CHECK(GetItemNum(SS_Recruit_ItemId) == 12);
  CHECK(GetItemNum(prize) == 1);
  CHECK(CountEvents(drawn) == 0);
}

}  // namespace
}  // namespace game
