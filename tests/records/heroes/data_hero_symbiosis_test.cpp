/*
 * Checks how a hero placed in a symbiosis slot borrows level and stage, and how its own values
 * come back afterwards. The fixture loads a roster and one open slot into the shared gHeroData.
 * The tests then change it from two sides: by answering the client's own requests and by server
 * message 13490. Replies, messages and roster updates are played in different orders, since the
 * hero's own values have to survive each of those orders. Results are read back from the roster as
 * a pair of level and stage.
 */
#include "tables/ct_hero_star.h"
#include "tests/records/heroes/hero_game.h"

namespace game {
namespace {

using host::small::player;
using LevelAndStage = std::pair<int64_t, int64_t>;
constexpr int64_t symbiosisMessage = 13490;
constexpr int64_t pupil = 7, source = 8;
const HeroRecord ownPupil{.heroId = pupil, .modelId = 1, .level = 12, .star = 3, .stage = 1};

/// Slot 1 is open and lends level 40 and stage 9, of which the pupil's quality can take 60 and 5.
struct Symbiosis : HeroGame {
  Symbiosis() {
    // The 200 is the price seen in the test that buys slot 2, where 500 diamonds become 300.
    GivenSettings({{5, "200"}});
    GivenRows<ct_hero>({{.hero_id = 1, .quality = 4}});
    // The pupil has star 3, whose row would cap it at level 20 and stage 2. The row of star 6, the
    // highest star in HeroGame's settings, is the one that must set the limit, so the two rows
    // differ on purpose.
    GivenRows<ct_hero_star>({{.quality = 4, .star = 3, .max_stage = 2, .max_level = 20},
                             {.quality = 4, .star = 6, .max_stage = 5, .max_level = 60}});
    GivenHeroes({ownPupil, {.heroId = source, .modelId = 1, .level = 40, .star = 6, .stage = 9}});
    Fetch({{.slot = 1}});
  }

  // What is lent is the same in each fetch, level 40 and stage 9 from the source hero; callers
  // vary just the slots.
  static void Fetch(std::vector<SymbiosisSlotRecord> slots) {
    RequestHeroSymbiosisInfo();
    Answer<Protocol3414>({.heroId = {source}, .level = 40, .stage = 9, .slots = std::move(slots)});
  }
  static void Enter() {
    RequestHeroSymbiosisSlotUp(1, pupil);
    Answer<Protocol3418>({.slot = SymbiosisSlotRecord{.slot = 1, .heroId = pupil}});
  }
  // The slot in this reply names no hero, and that is what empties it; endTime stays in the record
  // for the caller to compare.
  static void Leave() {
    RequestHeroSymbiosisSlotDown(1);
    Answer<Protocol3419>({.slot = SymbiosisSlotRecord{.slot = 1, .endTime = 5000ms}});
  }
  // Reads the values in force now, lent or own. A hero missing from the roster ends the test
  // through Owned.
  static LevelAndStage Of(int64_t heroId) { return {Owned(heroId).level, Owned(heroId).stage}; }
};

TEST_CASE_FIXTURE(Symbiosis,
                  "a hero in a slot is raised as far as the highest star allows, and gets its own values back") {
  Enter();
  CHECK(Owned(pupil).symbiosis);
  // Level is min(40, 60) = 40 and stage is min(9, 5) = 5, so a single lent pair shows both an
  // uncapped and a capped value.
  CHECK(Of(pupil) == LevelAndStage{40, 5});
  CHECK(GetHeroSymbiosisSlotInfoById(1)->heroId == pupil);

  // The copy is taken while the hero is raised, so it carries the lent 40 and 5. Feeding it back
  // in the subcases must not turn those into the hero's own values, or leaving would give 40 and 5
  // in place of 12 and 1.
  HeroRecord starred = Owned(pupil);
  starred.star = 4;
  SUBCASE("straight away") {}
  SUBCASE("after a reply has replaced it") { UpdateOneHeroData(starred); }
  SUBCASE("after the whole roster was fetched") { GivenHeroes({starred}); }
  CHECK(Owned(pupil).symbiosis);

  Leave();
  CHECK_FALSE(Owned(pupil).symbiosis);
  CHECK(Of(pupil) == LevelAndStage{12, 1});
  CHECK(*GetHeroSymbiosisSlotInfoById(1) == SymbiosisSlotRecord{.slot = 1, .endTime = 5000ms});
}

TEST_CASE_FIXTURE(Symbiosis,
                  "the server's message raises who is in a slot, releases who is not, and keeps what it omits") {
  Enter();
  // The message carries a level and no stage, so the lent stage stays 9 and is still cut to 5,
  // while level 70 is cut to 60.
  ServerSends(symbiosisMessage, Message13490{.level = 70});
  CHECK(Of(pupil) == LevelAndStage{60, 5});
  // The source sits in no slot, so neither the new level nor the stage cap of 5 touches it.
  CHECK(Of(source) == LevelAndStage{40, 9});
  CHECK(GetHeroSymbiosisHeroIdList() == Numbers{source});

  // The same slot list is sent twice. With code 2 it is ignored and the pupil stays raised;
  // without the code, the slot that names no hero releases him.
  ServerSends(symbiosisMessage, Message13490{.slots = {{.slot = 1}}}, /*code=*/2);
  CHECK(Owned(pupil).symbiosis);

  ServerSends(symbiosisMessage, Message13490{.slots = {{.slot = 1}}});
  CHECK_FALSE(Owned(pupil).symbiosis);
  CHECK(Of(pupil) == LevelAndStage{12, 1});
}

TEST_CASE_FIXTURE(Symbiosis, "a hero whose model the tables lack does not keep the others from being raised") {
  // Model 99 has no row in ct_hero, so no limit can be found for hero 6 and he keeps 3 and 0. He
  // comes before the pupil in both lists, so stopping at him would leave the pupil at 12.
  GivenHeroes({{.heroId = 6, .modelId = 99, .level = 3}, ownPupil});
  ServerSends(symbiosisMessage, Message13490{.slots = {{.slot = 1, .heroId = 6}, {.slot = 2, .heroId = pupil}}});
  CHECK(Of(6) == LevelAndStage{3, 0});
  CHECK(Of(pupil) == LevelAndStage{40, 5});
}

TEST_CASE_FIXTURE(Symbiosis, "a message that overtakes the reply does not make the lent level the hero's own") {
  // The message already raises the pupil to 40 before the reply arrives. If the reply then saved
  // the current level as his own, leaving would return 40 instead of 12.
  RequestHeroSymbiosisSlotUp(1, pupil);
  ServerSends(symbiosisMessage, Message13490{.slots = {{.slot = 1, .heroId = pupil}}});
  Answer<Protocol3418>({.slot = SymbiosisSlotRecord{.slot = 1, .heroId = pupil}});
  Leave();
  CHECK(Of(pupil) == LevelAndStage{12, 1});
}

TEST_CASE_FIXTURE(Symbiosis, "levels gained after leaving a slot are not undone by a later message") {
  Enter();
  Leave();
  HeroRecord raised = ownPupil;
  raised.level = 15;
  UpdateOneHeroData(raised);
  // The slot is empty by now, so a new lent level must neither raise the pupil nor put back the 12
  // that was remembered when he entered.
  ServerSends(symbiosisMessage, Message13490{.level = 41});
  CHECK(Of(pupil) == LevelAndStage{15, 1});
}

TEST_CASE_FIXTURE(Symbiosis,
                  "a hero that sat in its slot at the login is marked, and fetches its own values when it leaves") {
  HeroRecord lent = ownPupil;
  // The roster arrives with the lent 40 already in it, so the hero's own level can't be worked out
  // from this record.
  lent.level = 40;
  Fetch({{.slot = 1, .heroId = pupil}});
  // Emptying the roster makes the slots arrive with no hero to mark, so the mark has to be set
  // when the roster follows.
  SUBCASE("the slots before the roster") { gHeroData.heroes = {}; }
  SUBCASE("the roster before the slots") {}
  GivenHeroes({lent});
  CHECK(Owned(pupil).symbiosis);
  // One event comes from the fetch in the constructor and one from the fetch above; loading the
  // roster adds none.
  CHECK(CountEvents(EVENT_TYPE::e_event_type_hero_request_symbiosis_info_success) == 2);

  Leave();
  CHECK_FALSE(Owned(pupil).symbiosis);
  // Leaving has sent a roster request by itself, and its reply brings the own values. Once it is
  // answered nothing else may be waiting.
  Answer<Protocol3400>({.heroes = {ownPupil}});
  CHECK(Of(pupil) == LevelAndStage{12, 1});
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(Symbiosis,
                  "a message that comes before the slots were fetched takes no level away, and fetches them") {
  // With the slot data gone, the message tells who sits in a slot but not which level is lent. The
  // hero is marked and keeps 12 and 1 until that is known.
  gHeroData.symbiosisInfo.reset();
  ServerSends(symbiosisMessage, Message13490{.slots = {{.slot = 1, .heroId = pupil}}});
  CHECK(Owned(pupil).symbiosis);
  CHECK(Of(pupil) == LevelAndStage{12, 1});

  // The test sends no request here: the message above caused the one being answered. Afterwards
  // stage 3 lies below the cap of 5 and is taken as it is.
  Answer<Protocol3414>({.heroId = {source}, .level = 40, .stage = 9, .slots = {{.slot = 1, .heroId = pupil}}});
  ServerSends(symbiosisMessage, Message13490{.stage = 3});
  CHECK(Of(pupil) == LevelAndStage{40, 3});
}

TEST_CASE_FIXTURE(Symbiosis, "the host hears of every level that a slot lends or takes back") {
  constexpr EventId hostIsTold = host::EVENT_TYPE::e_event_ctype_garrison_herodata_to_player;
  // Clears what the fixture's setup may have raised, so that the counts 1, 2 and 3 belong to
  // entering, the new level and leaving.
  ForgetEvents();
  Enter();
  CHECK(CountEvents(hostIsTold) == 1);
  ServerSends(symbiosisMessage, Message13490{.level = 41});
  CHECK(CountEvents(hostIsTold) == 2);
  Leave();
  CHECK(CountEvents(hostIsTold) == 3);
}

TEST_CASE_FIXTURE(Symbiosis, "a slot that is bought costs its diamonds and is there once") {
  player.diamond = 500;
  RequestUnlockSymbiosisSlot(2);
  SUBCASE("by the reply") {}
  SUBCASE("by a message before it") {
    // The list already holds slot 2 when the reply for it comes. The reply must find that slot and
    // not add another, so the size stays 2, and the price is still taken once.
    ServerSends(symbiosisMessage, Message13490{.slots = {{.slot = 1}, {.slot = 2}}});
  }
  CHECK(Answer<Protocol3415>({.slot = SymbiosisSlotRecord{.slot = 2}}).slot == 2);
  CHECK(gHeroData.symbiosisInfo->slots.size() == 2);
  CHECK(player.diamond == 300);
}

TEST_CASE_FIXTURE(Symbiosis,
                  "a cooldown is shortened for items or for diamonds, which a refusal leaves to the player") {
  constexpr int64_t speedUp = 120;
  GivenItems({{speedUp, 5}});
  player.diamond = 50;

  RequestHeroSymbiosisSlotSpeed(1, {{speedUp, 2}}, 0);
  Refuse<Protocol3420>();
  CHECK(GetItemNum(speedUp) == 5);

  // Items and a diamond price are both given, and the items win: the request carries no diamond
  // flag and the 30 diamonds stay.
  RequestHeroSymbiosisSlotSpeed(1, {{speedUp, 2}}, 30);
  CHECK(Answer<Protocol3420>({.slot = SymbiosisSlotRecord{.slot = 1, .endTime = 900ms}}) ==
        Protocol3420{.slot = 1, .items = {{speedUp, 2}}});
  CHECK(GetHeroSymbiosisSlotInfoById(1)->endTime == 900ms);

  RequestHeroSymbiosisSlotSpeed(1, {}, 30);
  CHECK(Answer<Protocol3420>().useDiamond);
  // Items go from 5 to 3 by the second request, and diamonds from 50 to 20 by the third. The event
  // count is 1 because the third reply carried no slot.
  CHECK(GetItemNum(speedUp) == 3);
  CHECK(player.diamond == 20);
  CHECK(CountEvents(EVENT_TYPE::e_event_type_hero_symbiosis_slot_speed_success) == 1);
}

TEST_CASE_FIXTURE(Symbiosis, "a level gained before the slot's reply is the hero's own") {
  RequestHeroSymbiosisSlotUp(1, pupil);
  HeroRecord raised = ownPupil;
  raised.level = 15;
  // The level rises from 12 to 15 while the request is waiting. The own values must therefore be
  // taken when the hero is raised, not when the request is sent.
  UpdateOneHeroData(raised);
  Answer<Protocol3418>({.slot = SymbiosisSlotRecord{.slot = 1, .heroId = pupil}});
  Leave();
  CHECK(Of(pupil) == LevelAndStage{15, 1});
}

TEST_CASE_FIXTURE(Symbiosis, "a list without him frees a hero, who keeps what he has gained on another device") {
  Enter();
  HeroRecord raised = ownPupil;
  raised.level = 15;
  // Level 15 differs from the lent 40, so it counts as the hero's own and replaces the remembered
  // 12. The fetch without him then frees him at 15.
  GivenHeroes({raised});
  Fetch({{.slot = 1}});
  CHECK_FALSE(Owned(pupil).symbiosis);
  CHECK(Of(pupil) == LevelAndStage{15, 1});
}

}  // namespace
}  // namespace game
