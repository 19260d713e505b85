/*
 * Checks the functions that turn configuration rows into what an event page shows: rewards,
 * prices, offers and the bands of a leaderboard. Each test fills the tables, sets the state that
 * the choice depends on, such as the player's progress or the build, and compares the ids or texts
 * that come back. Rows are often given out of order or just short of a condition, so that sorting
 * and filtering both show in the result.
 */
#include "records/events/config_activity_model.h"
#include "core/timeutils.h"
#include "host/small/library.h"
#include "host/small/platform.h"
#include "host/small/world/city.h"
#include "records/player/data_player.h"
#include "screens/events/ranks/activity_rank.h"
#include "tables/ct_activity_kingwar_rank.h"
#include "tables/ct_slg_upgrade_monster_rank.h"
#include "tests/records/events/event_game.h"

namespace game {
namespace {

namespace small = host::small;

// Replaces all buildings by one headquarters and sets the zone day. These are the two measures of
// progress that the unlock conditions below compare with.
void GivenProgress(int64_t headquartersLevel, int64_t zoneDay) {
  constexpr int64_t headquarters = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Base;
  small::city.buildings = {{.id = 1, .modelId = headquarters, .level = headquartersLevel}};
  gPlayerData.zoneDay = zoneDay;
}

TEST_CASE("a row's resource comes before its items, unless its count is 0") {
  // Only the resource is dropped for a count of 0. Item 102 stays in the list although its count
  // is 0 as well.
  CHECK(Each(GetRewardListByCfg("5,10", "101,1|102,0"), &RewardEntry::rewardId) == Numbers{5, 101, 102});
  CHECK(Each(GetRewardListByCfg("5,0", "101,1"), &RewardEntry::rewardId) == Numbers{101});
  CHECK(GetRewardListByCfg("", "").empty());
}

TEST_CASE_FIXTURE(Game, "a price is written by build, publisher and country") {
  GivenRows<ct_recharge_goods>({{.id = 1, .price = 6.99, .price_ru = 449}, {.id = 2, .price = 5, .price_ru = 74.5}});
  struct Case {
    bool isOverSeas;
    const char* publisher;
    int64_t publishVersion;
    const char *country, *first, *second;
  };
  // Rubles need three things at once: the right publisher, a publish version other than 0, and the
  // country ru or by. The overseas flag does not matter for them, as the fourth case shows.
  // Otherwise that flag chooses between ￥ and $. The ￥ price drops its fraction, so 6.99 becomes 6
  // and not 7, while the others keep at least one decimal, so 5 becomes 5.0.
  for (const Case& build : {Case{false, "dulm", 2, "ru", "￥ 6", "￥ 5"},
                            {true, "dulm_overseas", 2, "ru", "$ 6.99", "$ 5.0"},
                            {true, "morvak_overseas", 2, "by", "RUB 449.0", "RUB 74.5"},
                            {false, "morvak", 1, "ru", "RUB 449.0", "RUB 74.5"},
                            {true, "morvak", 0, "ru", "$ 6.99", "$ 5.0"},
                            {true, "morvak", 2, "de", "$ 6.99", "$ 5.0"}}) {
    small::build.isOverSeas = build.isOverSeas;
    small::build.publisherName = build.publisher;
    small::build.publishVersion = build.publishVersion;
    small::library.ipCountry = build.country;
    CHECK(GetRechargeCfgPriceTxt(1) == build.first);
    CHECK(GetRechargeCfgPriceTxt(2) == build.second);
  }
  // Goods without a row get an empty text instead of a failure.
  CHECK(GetRechargeCfgPriceTxt(3) == "");
}

TEST_CASE_FIXTURE(Game, "optional goods need all their known conditions") {
  // The two lists are paired by position: condition 1 asks for headquarters level 10 and condition
  // 2 for zone day 3. Kind 9 is not known and is skipped. If its 99 were compared with either
  // measure, the goods would stay locked in the first case too.
  const ct_recharge_optional_group goods{.unlock = "1,2,9", .unlock_para = "10,3,99"};
  for (const auto& [level, day, isUnlocked] : {std::tuple(10, 3, true), {9, 3, false}, {10, 2, false}}) {
    GivenProgress(level, day);
    CHECK(IsOptionalGoodsUnlocked(goods) == isUnlocked);
  }
  // Goods without conditions are open from the start.
  CHECK(IsOptionalGoodsUnlocked({}));
}

TEST_CASE_FIXTURE(Game, "themes and heroes are offered by the player's progress, and gifts by the month") {
  GivenProgress(10, 3);
  // Theme 101 has two gifts but is listed once. It stands behind 102, so its order is the 3 of its
  // first gift and not the 1 of its second. 103 waits for day 4, and an unlock kind of 0 is not
  // offered at all.
  GivenRows<ct_activity_buyout_price>(
      {{.activity_id = 1, .choose = 101, .order = 3, .gift_order = 1, .unlock = 1, .unlock_para = 10},
       {.activity_id = 1, .choose = 101, .order = 1, .gift_order = 2, .unlock = 1},
       {.activity_id = 1, .choose = 102, .order = 2, .unlock = 2, .unlock_para = 3},
       {.activity_id = 1, .choose = 103, .unlock = 2, .unlock_para = 4},
       {.activity_id = 1, .choose = 104, .unlock = 0}});
  CHECK(GetDailyPayRewardSelect(1) == Numbers{102, 101});

  // Each list is sorted by its own column. On day 3 heroes 2 and 1 are open, by unlock orders 1
  // and 2. Heroes 3 and 4 are locked, and there 4 comes first because it has no lock order; its
  // unlock order of 9 plays no part.
  GivenRows<ct_activity_daily_sp_buy_unlock>({{.id = 1, .activity_id = 1, .unlock_day = 3, .unlock_order = 2},
                                              {.id = 2, .activity_id = 1, .unlock_order = 1, .lock_order = 9},
                                              {.id = 3, .activity_id = 1, .unlock_day = 4, .lock_order = 2},
                                              {.id = 4, .activity_id = 1, .unlock_day = 9, .unlock_order = 9}});
  CHECK(IdsOf(GetDailyOptionalHero(1).unlocked) == Numbers{2, 1});
  CHECK(IdsOf(GetDailyOptionalHero(1).locked) == Numbers{4, 3});

  // The month comes from the real clock in UTC, so the test holds in any month. The third row
  // takes the following month, and the remainder turns December into 1.
  const int64_t month = timeutils::TimeStampToUTCDate(timeutils::Now()).month;
  GivenRows<ct_recharge_optional>({{.id = 1, .activity_id = 1, .type = 1, .order = 2},
                                   {.id = 2, .activity_id = 1, .type = 2, .para = month, .order = 1},
                                   {.id = 3, .activity_id = 1, .type = 2, .para = month % 12 + 1}});
  CHECK(IdsOf(GetRechargeOptional(1)) == Numbers{2, 1});
}

TEST_CASE_FIXTURE(Game, "the bands of a leaderboard come from the table of its kind of event") {
  GivenRows<ct_activity>({{.activity_id = 1, .module_id = ActivityType::northBattlefield},
                          {.activity_id = 2, .module_id = ActivityType::kingWar},
                          {.activity_id = 3, .module_id = ActivityType::vip}});
  GivenRows<ct_slg_upgrade_monster_rank>(
      {{.id = 2, .activity_id = 1, .rank_range = 1, .rank_type = 1, .rank = "4,10", .show_type = 1, .rank_baseline = 7},
       {.id = 1, .activity_id = 1, .rank_range = 1, .rank_type = 1, .rank = "1,3"},
       {.id = 3, .activity_id = 1, .rank_range = 1, .rank_type = 2, .rank = "1,50"},
       {.id = 4, .activity_id = 1, .rank_range = 2, .rank_type = 1, .rank = "1,50"}});
  GivenRows<ct_activity_kingwar_rank>({{.id = 5, .activity_id = 2, .rank_type = 2, .rank = "1,1"}});
  const RankBoard players{.actId = 1, .rankType = 1};
  // The rows come back by id although the table has 2 before 1. Row 3 is of another rank type and
  // row 4 of another range.
  CHECK(IdsOf(GetActCommonRankReward(players)) == Numbers{1, 2});
  // A board without a rank type takes the rows of all types in its range, but still not row 4.
  CHECK(IdsOf(GetActCommonRankReward({.actId = 1})) == Numbers{1, 2, 3});
  // The row of the king war names no range, and a board of the World range finds it by event and
  // rank type.
  CHECK(IdsOf(GetActCommonRankReward({.actId = 2, .rankRange = RankRange::World, .rankType = 2})) == Numbers{5});
  CHECK(GetActCommonRankReward({.actId = 2, .rankType = 1}).empty());
  // This kind of event has no table of bands, which gives an empty list.
  CHECK(GetActCommonRankReward({.actId = 3}).empty());

  const std::vector<RankBand> bands = GetActCommonRankReward(players);
  const RankBand* band = FindRankBand(bands, 10);
  // Stops the test here if no band was found, since the next line reads through the pointer.
  REQUIRE(band);
  CHECK(std::tuple(band->firstPlace, band->rankBaseline, band->isShowEmptyPlace) == std::tuple(4, 7, true));
  // Both ends of a band belong to it, so 10 was found above, while 0 and 11 lie just outside the
  // bands 1 to 3 and 4 to 10.
  for (const int64_t place : {0, 11}) CHECK_FALSE(FindRankBand(bands, place));
}

}  // namespace
}  // namespace game
