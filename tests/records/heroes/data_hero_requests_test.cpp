/*
 * Checks what the hero requests send and what their replies change in roster, items and resources.
 * A case sends a request, then Answer hands it a reply and returns what had been sent, or Refuse
 * turns it down. Costs are taken when the reply arrives, not when the request goes out, and a
 * refusal takes nothing. Most cases count the continuations, which shows that a reply was handled
 * once and a dropped request not at all.
 */
#include "host/event_classes.h"
#include "host/small/world/scenes.h"
#include "tables/ct_hero_awake.h"
#include "tables/ct_hero_compose.h"
#include "tables/ct_hero_decompose.h"
#include "tables/ct_hero_friendship.h"
#include "tables/ct_hero_reborn.h"
#include "tables/ct_hero_stage.h"
#include "tables/ct_hero_star.h"
#include "tests/records/heroes/hero_game.h"

namespace game {
namespace {

using host::small::player;
constexpr int64_t item = 500, gift = 600;
// Its road 2 already has level 1, which makes level 2 the next one to pay for.
const HeroRecord hero{.heroId = 1, .modelId = 10, .level = 5, .star = 3, .stage = 1, .awakes = {{2, 1}}};
// The same hero as a reply returns it. It carries no awakenings, so a price worked out after
// storing it would be a different one.
const HeroRecord raised{.heroId = 1, .modelId = 10, .level = 6, .star = 4, .stage = 2};
const HeroRecord newcomer{.heroId = 9, .modelId = 30};
const Award giftAward{.items = {{gift, 1}}};

/// The player has 1000 gold, wood and diamonds, 10 of the item, the hero and three others.
struct Requests : HeroGame {
  Requests() {
    // The reset prices are listed by star: a hero of three stars pays the third entry, 40, and one
    // of four stars finds no entry and pays nothing. The 200 in the first setting is the price of
    // the first extra places.
    GivenSettings({{1, "50|10|200|300"}, {3, "0,0,40"}});
    GivenRows<ct_hero>({{.hero_id = 10, .quality = 4}, {.hero_id = 20, .quality = 2}});
    GivenHeroes({hero,
                 {.heroId = 2, .modelId = 10, .star = 3},
                 {.heroId = 3, .modelId = 20, .star = 3},
                 {.heroId = 4, .modelId = 20, .star = 4}});
    GivenItems({{item, 10}});
    player.gold = player.wood = player.diamond = 1000;
  }

  /// A continuation of any kind, which counts its calls.
  auto Count() {
    return [this](const auto&...) { ++continuations; };
  }
  int continuations = 0;
};

TEST_CASE_FIXTURE(Requests, "feeding does not wait for the last reply, and each takes its items") {
  RequestHeroLevelUp(1, {{item, 3}}, Count());
  // Sent while the first is still waiting; replies are matched in sending order, so the first one
  // belongs to the three items.
  RequestHeroLevelUp(1, {{item, 1}}, Count());
  CHECK_FALSE(IsScreenBlocked());
  CHECK(GetItemNum(item) == 10);

  CHECK(Answer<Protocol3401>({.hero = raised}) == Protocol3401{.heroId = 1, .items = {{item, 3}}});
  // The items are taken even so: 10 - 3 - 1 leaves 6.
  Answer<Protocol3401>();  // without a hero
  CHECK(Owned(1).level == 6);
  CHECK(GetItemNum(item) == 6);
  CHECK(continuations == 2);
}

TEST_CASE_FIXTURE(Requests, "a stage-up takes its price whether or not it succeeds") {
  constexpr auto success = EVENT_TYPE::e_event_type_hero_stage_success;
  GivenRows<ct_hero_stage>({{.quality = 4, .stage = 2, .cost_res = "1,100|2,600"}});

  RequestHeroStageUp({.heroId = 1, .consumeItemId = item}, Count());
  // The reply returns the hero unchanged and reports no success, yet 600 wood is gone.
  CHECK(Answer<Protocol3402>({.hero = hero}) == Protocol3402{.upHeroId = 1, .upType = 1, .consumeItemId = item});
  CHECK(continuations == 1);
  CHECK(CountEvents(success) == 0);
  CHECK(player.wood == 400);

  // The continuation runs before the success event, so it must still count none.
  RequestHeroStageUp({.heroId = 1, .consumeItemId = item, .consumeHeroId = 3, .diamonds = 20},
                     [&](const Protocol3402Reply&) { CHECK(CountEvents(success) == 0); });
  const auto sent = Answer<Protocol3402>({.hero = raised, .result = true, .returnAward = giftAward});
  CHECK(sent.upType == 2);
  CHECK(sent.useDiamond);
  CHECK(CountEvents(success) == 1);
  CHECK(RosterIds() == Numbers{1, 2, 4});
  CHECK(GetItemNum(item) == 8);
  CHECK(GetItemNum(gift) == 1);
  CHECK(player.gold == 800);
  // The second attempt also costs 600, but only 400 was left; the stock stops at 0 instead of
  // going negative.
  CHECK(player.wood == 0);
  CHECK(player.diamond == 980);
}

TEST_CASE_FIXTURE(Requests, "a star-up is paid once for a double tap, at the price of the star it was sent for") {
  // Once the reply is stored the hero has star 4, and its next star would cost 900. The 700 gold
  // left at the end proves that the price of star 4, 300, was taken.
  GivenRows<ct_hero_star>({{.quality = 4, .star = 4, .res = "1,300"}, {.quality = 4, .star = 5, .res = "1,900"}});
  const HeroMaterials materials{.consumeBaseHeroIds = {2}, .consumeOtherHeroIds = {4}, .consumeItem = {item, 2}};
  RequestHeroStarUp(1, materials, Count());
  RequestHeroStarUp(1, materials, Count());

  CHECK(Answer<Protocol3403>({.hero = raised, .returnAward = giftAward}) ==
        Protocol3403{.upHeroId = 1, .consumeBaseHeroIds = {2}, .consumeOtherHeroIds = {4}, .consumeItemCount = 2});
  CHECK(continuations == 1);
  CHECK(Owned(1).star == 4);
  CHECK(RosterIds() == Numbers{1, 3});
  CHECK(GetItemNum(item) == 8);
  CHECK(GetItemNum(gift) == 1);
  CHECK(player.gold == 700);
  // A star-up asks for the handbook again, and the second tap has left no request behind.
  CHECK(WaitingRequests() == Numbers{3412});
}

TEST_CASE_FIXTURE(Requests, "an awakening costs what the next talent of its road does") {
  GivenRows<ct_hero_awake>({{.hero_id = 10, .type = 2, .level = 1, .res = "1,1"},
                            {.hero_id = 10, .type = 2, .level = 2, .res = "1,100|2,200"}});
  // An item with count 0 takes none from the stock, and any diamonds set the flag in the request.
  RequestHeroAwake(1, 2, {.consumeOtherHeroIds = {3}, .consumeItem = {item, 0}, .diamonds = 5}, Count());
  CHECK(Answer<Protocol3422>({.hero = raised}) ==
        Protocol3422{.awakeHeroId = 1, .type = 2, .consumeOtherHeroIds = {3}, .useDiamond = true});
  CHECK(continuations == 1);
  CHECK(RosterIds() == Numbers{1, 2, 4});
  CHECK(GetItemNum(item) == 10);
  CHECK(Numbers{player.gold, player.wood, player.diamond} == Numbers{900, 800, 995});
}

TEST_CASE_FIXTURE(Requests, "a friendship names the best hero of each friend's model, and consumes none") {
  // For model 20, hero 4 beats hero 3 by its stars. For model 10, heroes 1 and 2 have equal stars
  // and hero 1 is named, although it is the one being upgraded.
  GivenRows<ct_hero_friendship>({{.id = 7, .level = 1, .res = "2,250", .other1_star = "20,3", .other2_star = "10,3"}});
  RequestUpgradeFriendship(1, 7, 0, Count());
  CHECK(Answer<Protocol3411>({.hero = raised}) ==
        Protocol3411{.heroId = 1, .friendshipId = 7, .friendHeroIds = {4, 1}});
  CHECK(continuations == 1);
  CHECK(RosterIds().size() == 4);
  CHECK(player.wood == 750);
  CHECK(CountEvents(EVENT_TYPE::e_event_type_hero_friendship_upgrade_success) == 1);
}

TEST_CASE_FIXTURE(Requests, "a reset costs by the hero's star and gives its award; a refusal changes nothing") {
  RequestHeroReset(1, Count());
  CHECK(IsScreenBlocked());
  Refuse<Protocol3404>();
  CHECK_FALSE(IsScreenBlocked());
  CHECK(player.diamond == 1000);
  CHECK(continuations == 0);

  RequestHeroReset(1, Count());
  Answer<Protocol3404>({.hero = HeroRecord{.heroId = 1, .modelId = 10, .level = 1, .star = 1}, .award = giftAward});
  // The reply brings neither hero nor award, but the continuation and the success event still
  // follow.
  RequestHeroReset(4, Count());  // its star has no price
  Answer<Protocol3404>();
  CHECK(Owned(1).level == 1);
  CHECK(player.diamond == 960);
  CHECK(GetItemNum(gift) == 1);
  CHECK(continuations == 2);
  CHECK(CountEvents(EVENT_TYPE::e_event_type_hero_reset_success) == 2);
}

TEST_CASE_FIXTURE(Requests, "a composed hero is there before its material leaves") {
  // Heroes 3 and 4 are of quality 2, so the row with id 2 sets the price of 400.
  GivenRows<ct_hero_compose>({{.cost_res = "1,50", .id = 1}, {.cost_res = "1,400", .id = 2}});
  int deletionsThatSawIt = 0;
  // Looks for the new hero at the moment each material hero is deleted. Both deletions must find
  // it, so the roster never goes through a state in which the material is gone and the result is
  // missing.
  host::small::events.listeners.push_back([&](const host::Event& event) {
    if (event.Is(host::event_hero_delete_one_hero::event) && GetHeroDataByHeroId(9)) ++deletionsThatSawIt;
  });

  RequestHeroCompose({3, 4}, 0, Count());
  CHECK(Answer<Protocol3405>({.hero = newcomer, .award = giftAward}).consumeHeroIds == Numbers{3, 4});
  CHECK(deletionsThatSawIt == 2);
  CHECK(RosterIds() == Numbers{1, 2, 9});
  CHECK(player.gold == 600);
  CHECK(GetItemNum(gift) == 1);
  CHECK(continuations == 1);
}

TEST_CASE_FIXTURE(Requests, "a decomposition costs the sum over its heroes, in gold or in diamonds") {
  // The rows are chosen by star. Heroes 2 and 3 have three stars and hero 4 has four, which makes
  // 30 + 30 + 40 = 100 gold, or 3 + 3 + 4 = 10 diamonds when doubled.
  GivenRows<ct_hero_decompose>(
      {{.cost_res = "1,30", .cost_diamond = "5,3", .id = 3}, {.cost_res = "1,40", .cost_diamond = "5,4", .id = 4}});
  bool doubled = false;
  SUBCASE("plain") {}
  SUBCASE("doubled") { doubled = true; }

  RequestHeroDecompose({.heroIds = {2, 3, 4}, .diamondDouble = doubled}, Count());
  CHECK(Answer<Protocol3406>({.award = giftAward}) == Protocol3406{.heroIds = {2, 3, 4}, .diamondDouble = doubled});
  CHECK(RosterIds() == Numbers{1});
  CHECK(Numbers{player.gold, player.diamond} == (doubled ? Numbers{1000, 990} : Numbers{900, 1000}));
  CHECK(GetItemNum(gift) == 1);
  CHECK(continuations == 1);
}

TEST_CASE_FIXTURE(Requests, "a rebirth replaces the hero at once, or when its waiting result is saved") {
  GivenRows<ct_hero_reborn>({{.cost_item = "500,4", .id = 1}});
  RequestHeroRebornInfo();
  Answer<Protocol3407>({.remainTimes = 3});
  RequestSelectRebornTarget(30);
  Answer<Protocol3416>();
  RequestHeroReborn(2, Count());

  // The roster if hero 9 takes the place of hero 2; the paths that end differently overwrite it.
  // The checks at the end run for each path, so cost, award and remaining tries must come out the
  // same in all of them.
  Numbers expected{1, 3, 4, 9};
  SUBCASE("success") { Answer<Protocol3408>({.result = true, .hero = newcomer, .award = giftAward, .remainTimes = 2}); }
  SUBCASE("waiting") {
    // Without success the new hero waits in rebornResult and the roster stays as it is, but the
    // cost is already paid and the award given.
    Answer<Protocol3408>({.hero = newcomer, .award = giftAward, .remainTimes = 2});
    REQUIRE(gHeroData.rebornResult);
    CHECK(gHeroData.rebornResult->hero == newcomer);
    CHECK(RosterIds() == Numbers{1, 2, 3, 4});
    SUBCASE("saved") {
      RequestAnswerReborn(true);
      CHECK(Answer<Protocol3417>({.hero = newcomer}).save);
    }
    // The saved hero has the id of the one it replaces, so removing the old hero after storing the
    // new one would lose both.
    SUBCASE("saved under the old id") {
      RequestAnswerReborn(true);
      Answer<Protocol3417>({.hero = HeroRecord{.heroId = 2, .modelId = 30}});
      expected = {1, 2, 3, 4};
    }
    SUBCASE("dropped") {
      RequestAnswerReborn(false);
      Answer<Protocol3417>();
      expected = {1, 2, 3, 4};
    }
  }
  CHECK(RosterIds() == expected);
  CHECK_FALSE(gHeroData.rebornResult);
  CHECK(gHeroData.rebornInfo == Protocol3407Reply{.modelId = 30, .remainTimes = 2});
  CHECK(Numbers{GetItemNum(item), GetItemNum(gift)} == Numbers{6, 1});
  CHECK(continuations == 1);
}

TEST_CASE_FIXTURE(Requests, "a lock is stored with its reply, unless the hero has gone meanwhile") {
  RequestHeroLock(2, true, Count());
  RequestHeroLock(3, true, Count());
  CHECK_FALSE(Owned(2).isLock);
  // The reply for hero 3 comes after it has gone and must not bring it back.
  DeleteOneHero(3);
  Answer<Protocol3409>();
  Answer<Protocol3409>();
  CHECK(Owned(2).isLock);
  CHECK(RosterIds() == Numbers{1, 2, 4});
  CHECK(continuations == 2);
}

TEST_CASE_FIXTURE(Requests, "places in the roster cost diamonds, and their award is not applied") {
  RequestAddHeroBag(Count());
  Answer<Protocol3410>({.capacity = 60, .award = giftAward});
  CHECK(gHeroData.capacity == 60);
  CHECK(player.diamond == 800);
  CHECK(GetItemNum(gift) == 0);
  CHECK(continuations == 1);
}

}  // namespace
}  // namespace game
