/// A player with room for 100 heroes and 500 diamonds, and all five pools open. No free draw is due.
#pragma once
#include "core/enums.h"
#include "host/small/sound.h"
#include "records/player/data_recruit.h"
#include "screens/heroes/recruit/window_402_heroes_recruit.h"
#include "tables/ct_activity_config.h"
#include "tables/ct_activity_recruit_deadline.h"
#include "tables/ct_battle_config.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_hero_level.h"
#include "tables/ct_hero_recruit.h"
#include "tables/ct_item.h"
#include "tests/records/events/event_game.h"
#include "tests/records/heroes/hero_game.h"

namespace game {

/// A model's number is its quality and then its type. The shards of the captain give 7 stars, all others 5.
struct RecruitGame : HeroGame {
  // The captain, the guard and the medic have quality 4 and start with 5 stars; the sergeant has
  // quality 3 and starts with 4.
  static constexpr int64_t sergeant = 32, captain = 41, guard = 42, medic = 43;
  static constexpr int64_t common = ITEM_TYPES::item_commander_recruit_common,
                           rare = ITEM_TYPES::item_commander_recruit_rare, prize = 700, shard = 600, rareShard = 601;
  // Has to be the id under which EventGame creates its event, since the steps are tied to the
  // event by this number.
  static constexpr int64_t driveId = EventGame::eventId, wishBag = 9;

  RecruitGame() {
    wallet.level = 1;
    wallet.diamond = 500;
    gHeroData.capacity = 100;
    StandInFor(WindowId::DiamondNotEnough);
    // Setting 9 holds the steps of the score: 200 points for one prize, then 500 points for two of
    // item 600. The 120 in setting 13 is the price of resetting the wish list.
    GivenSettings({{8, "30"}, {9, "200,700,1|500,600,2"}, {10, "6,7"}, {12, "5,2"}, {13, "999,120"}});
    GivenRows<ct_battle_config>({{233, "3,5|1,50"}, {234, "55"}});
    GivenRows<ct_activity_config>({{.para = "80", .id = 14}});
    GivenRows<ct_function_unlock>({{.ID = FUNC_UNLOCK_TYPE::funcSS, .unlock = 1, .unlock_para = 1, .open = 1},
                                   {.ID = FUNC_UNLOCK_TYPE::funcSSS, .unlock = 1, .unlock_para = 1, .open = 1}});
    // Each shard carries the star of the hero that it gives, which is what the previews of the
    // pools show.
    GivenRows<ct_item>({{.ID = common}, RareTicket(), {.ID = prize}, Shard(shard, 5), Shard(rareShard, 7)});
    GivenRows<ct_hero>({Model(sergeant), Model(captain), Model(guard), Model(medic)});
    GivenRows<ct_hero_level>({{.quality = 3, .level = 1}, {.quality = 4, .level = 1}});
    GivenPools([](ct_hero_recruit&) {});
    // Creates the records of pools 1 to 3. Pools 4 and 5 have records of another type, which a
    // test adds with UpdateSRecruitInfo.
    for (const int64_t id : {1, 2, 3}) UpdateRecruitInfo({.id = id, .refreshTime = Now() + 2h});
  }

  // Calls edit on each row once its defaults are set, and then hands over the table. Every call
  // starts from the defaults again, so the edits of two calls do not add up. The row may move when
  // the next one is added, so edit must not keep the reference.
  static void GivenPools(const std::function<void(ct_hero_recruit&)>& edit) {
    std::vector<ct_hero_recruit> pools;
    for (int64_t id = 1; id <= RecruitPool::SSS; ++id) {
      // Several draws from pool 1 or 2 give ten results for nine tickets: of 20 tickets 11 are
      // left. Pool 5 gives five. A start date of "0" without an end keeps a pool open, whatever
      // the day.
      edit(pools.emplace_back(ct_hero_recruit{.id = id,
                                              .required_item = id == RecruitPool::Common ? common : rare,
                                              .multi_cost = 9,
                                              .start_date = "0",
                                              .single_cost = 1,
                                              .multi_times = id == RecruitPool::SSS ? 5 : 10,
                                              .common_reward = "9,1|8,1"}));
    }
    GivenRows<ct_hero_recruit>(pools);
  }

  /// The cumulative event, with steps at 10, 30 and 50 draws.
  static void GivenDrive(const LimitRecruitDetail& draws = {}) {
    // Steps 1, 2 and 3 come to 10, 30 and 50 by 20 * id - 10. Without an argument the event has no
    // draws and no claimed steps.
    std::vector<ct_activity_recruit_deadline> steps;
    for (const int64_t id : {1, 2, 3}) {
      steps.push_back({.id = id,
                       .activity_id = driveId,
                       .accumulate_times = 20 * id - 10,
                       .hero_id = captain,
                       .item_reward = "700,1"});
    }
    GivenRows<ct_activity_recruit_deadline>(steps);
    EventGame::GivenEvent(ActivityType::recruitLimit, {.limitRecruit = draws});
  }

  static Seen OpenPool(int64_t poolId) { return Open(HeroesRecruitParams{poolId}); }

  /// So many entries of one prize each.
  static Award Prizes(size_t count) { return {.items = std::vector<ItemRecord>(count, {.itemId = prize, .count = 1})}; }
  // Needs a record, since at() throws for a pool that has none. The result is the live record, so
  // a change takes effect without any reply from the server.
  static RecruitPoolState& Pool(int64_t poolId) { return gRecruitData.recruitInfo.at(poolId); }
  static milliseconds Now() { return EventGame::Now(); }
  // Counts from the first sound that was recorded, not from the previous call.
  static int64_t CountSounds(int64_t sound) { return std::ranges::count(host::small::sounds.effects, sound); }

  host::small::Player& wallet = host::small::player;

 private:
  static ct_item RareTicket() {
    // The price of 150 is the basis of the sums in the tests of the tickets; with another price
    // the expected diamonds there change too.
    ct_item ticket{.ID = rare};
    ticket.item_price = 150;
    return ticket;
  }
  static ct_item Shard(int64_t id, int star) {
    ct_item item{.ID = id};
    item.item_para3 = star;
    return item;
  }
  static ct_hero Model(int64_t id) {
    ct_hero model{.hero_id = id, .type = id % 10, .nation = 1, .quality = id / 10};
    model.init_star = model.quality + 1;
    // The captain's shards carry 7 stars and those of all others 5, so that a hero's shown stars
    // can differ from the ones he starts with: the captain starts with 5.
    model.shard_exchange_1 = id == captain ? rareShard : shard;
    return model;
  }
};

}  // namespace game
