/*
 * Checks a pool of diamonds that the page asks the server for at intervals, and the wishes that
 * can win it. The fixture sets the price, the daily limit and the looks that belong to the pool's
 * size. Tests move the clock to meet the requests, then end the page or withhold the reply to see
 * what outlives it.
 */
#include "records/events/config_activity_model.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "tables/ct_prop.h"
#include "tests/screens/events/hubs/page_game.h"

namespace game {
namespace {

struct WishingPoolGame : PageGame {
  WishingPoolGame()
      : PageGame(
            WindowId::ActivityMain2, "wishing_festival",
            {.module_id = ActivityType::hopeReward, .content_sub = "today", .param2 = "20,10", .param3 = "pool.ani"}) {
    GivenRows<ct_prop>({{.id = ResourceIcon::Diamond, .prop_name = "gems"}});
    // Totals from 1000 to 1999 have no row, so 1500 keeps the look below it. A max of -1 leaves
    // the top open, as 2000 shows.
    GivenRows<ct_activity_wishing_pool_odds>({{.activity_id = eventId, .min = 0, .max = 999, .appearance = "low"},
                                              {.activity_id = eventId, .min = 2000, .max = -1, .appearance = "full"}});
    SetPlayerResource(ResourceType::Diamond, 30);
  }
  static int64_t Diamonds() { return GetHeldNum(ResourceIcon::Diamond); }
};

TEST_CASE_FIXTURE(WishingPoolGame, "the pool is asked for every five seconds while it is shown, and looks its size") {
  const Seen page = OpenPage({.wishPool = {{.todayTimes = 2, .logs = {{7, "Ann", ResourceIcon::Diamond, 6240}}}}});
  CHECK(page.Text("label_owned") == "today(2,10)");
  CHECK(page.Row(0, "tips/slider").Text("specifics_label") == "loc_wishing_pool_awards(7,Ann) {C=#ffe746}gems X6,240");
  // Opening took one second already. This fetch starts the interval anew, otherwise a request
  // would be waiting after the first 4.9 seconds.
  Refetch({});
  for (const auto& [total, look] : {std::pair(999, "low"), {1500, "low"}, {2000, "full"}}) {
    Wait(4900ms);
    CHECK(WaitingRequests().empty());
    Wait(200ms);
    Answer<Protocol2122>({.diamondNum = total});
    CHECK(page.Animation("accumulation_diamond") == look);
  }
  CHECK(page.Text("accumulate_label") == "loc_wishing_pool_accumulate(2,000)");
  SUBCASE("until the hub closes") { CloseWindow(hub); }
  SUBCASE("until the event ends") { host::small::SetServerTime(ReadActivity(eventId).EndTime()); }
  Wait(10s);
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(WishingPoolGame, "asking for the pool keeps the player from nothing, also when no answer comes") {
  OpenPage({.wishPool = WishPoolDetail{}});
  Wait(15s);
  // Three intervals have passed, yet one request waits: no second is sent while the first is
  // unanswered.
  CHECK(WaitingRequests() == Numbers{2122});
  CHECK_FALSE(IsScreenBlocked());
}

TEST_CASE_FIXTURE(WishingPoolGame, "only the wish that wins the pool brings its diamonds") {
  Award award = Tickets(1);
  award.resources = {{.type = ZULResourceType::DIAMOND, .count = 5}};
  const Seen page = OpenPage({.wishPool = WishPoolDetail{}});
  page.Press("buy");
  SUBCASE("an ordinary one, after which the next is too dear") {
    Answer<Protocol2120>({.award = award, .wishPool = WishPoolDetail{}});
    AnswerHub();
    // 30 less the price of 20; the 5 diamonds of the award are not added, and 10 do not pay for
    // another wish.
    CHECK(Diamonds() == 10);
    CHECK(page.Skin("buy_anim") == "grey_xc1");
    page.Press("buy");
    CHECK(WaitingRequests().empty());
  }
  SUBCASE("the great one, although the hub has closed") {
    // The empty subcase is needed for a run without the timeout.
    SUBCASE("soon") {}
    SUBCASE("and the reply is late") { Wait(requestTimeout); }
    CloseWindow(hub);
    Answer<Protocol2120>({.award = award, .wishPool = WishPoolDetail{.isBigAward = true}});
    // The price is gone at once, while the 5 diamonds won follow within the next five seconds,
    // even without the hub.
    CHECK(Diamonds() == 10);
    Wait(5s);
    CHECK(Diamonds() == 15);
  }
  CHECK(GetItemNum(ticket) == 1);
}

}  // namespace
}  // namespace game
