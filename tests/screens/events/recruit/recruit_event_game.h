/// The game with one limited recruit event, of either kind.
#pragma once
#include "records/events/data_activity_recruit.h"
#include "records/player/data_item.h"
#include "tables/ct_activity_config.h"
#include "tables/ct_hero.h"
#include "tables/ct_item.h"
#include "tests/records/events/event_game.h"

namespace game {

// The tables are filled in the constructor, so a case adds just the event, and milestones where it
// needs them. GivenRecruitEvent comes before Open, as a window needs the event's record. Open
// hides the inherited one within this fixture.
struct RecruitEventGame : EventGame {
  static constexpr int64_t firstHero = 401, wishHero = 402, firstShard = 1401, wishShard = 1402;
  static constexpr int64_t blueItem = 102, pinkItem = 103, redItem = 105;  // by their quality

  RecruitEventGame() {
    StandInFor(WindowId::ResourcesBar);
    GivenRows<ct_hero>({{.hero_id = firstHero, .shard_exchange_1 = firstShard, .portrait = "first.png"},
                        {.hero_id = wishHero, .shard_exchange_1 = wishShard, .portrait = "wished.png"}});
    GivenRows<ct_item>({{.ID = blueItem, .item_quality = 2},
                        {.ID = pinkItem, .item_quality = 3},
                        {.ID = redItem, .item_quality = 5},
                        {.ID = wishShard, .item_para3 = 7}});
    GivenRows<ct_activity_config>({{.para = "100", .id = 14},
                                   {.para = fmt::format("{},1", SSS_Recruit_ItemId), .id = 17},
                                   {.para = fmt::format("{},5", SSS_Recruit_ItemId), .id = 18},
                                   {.para = "3,10", .id = 19},
                                   {.para = "60", .id = 22}});
  }

  static void GivenRecruitEvent(const ActivityRecord& details, seconds duration = lifetime) {
    // Details with ssGift make an event of the one kind, and without it of the other. The event is
    // announced before its details are fetched; param2 names firstHero and wishHero, so it has to
    // change together with these constants.
    const int64_t kind = details.ssGift ? ActivityType::ssActivity : ActivityType::sssActivity;
    Announce({.activity_id = eventId, .type = 42, .module_id = kind, .param2 = "401,402"}, duration);
    Fetch(details);
  }
  /// Their ids count from 1.
  static void GivenSSMilestones(const Numbers& times, int64_t round = 0) {
    std::vector<ct_recharge_ss_progress> rows;
    for (const int64_t draws : times) {
      // The size is read before the row is added, so times of {10, 20, 30} get the ids 1, 2 and 3.
      rows.push_back(
          {.id = std::ssize(rows) + 1, .activity_id = eventId, .round = round, .times = draws, .item_reward = "103,1"});
    }
    GivenRows<ct_recharge_ss_progress>(rows);
  }
  static Award Items(const Numbers& ids) {
    return {.items = Each(ids, [](int64_t id) { return ItemRecord{.itemId = id, .count = 1}; })};
  }
  static Seen Open(WindowId window) {
    OpenWindow(window);
    // Gives the window 20ms of game time to run before a case reads or presses anything.
    Wait(20ms);
    return Seen(window);
  }
  static void ChooseTab(const Seen& window, int64_t tab) {
    // Tabs share the name yeqian, and the path tells them apart: tab 2 is the one at tag_anim2.
    window.Press("yeqian", {.at = fmt::format("tag_anim{}", tab)});
  }
};

}  // namespace game
