/*
 * Exercises the hero roster and the data tied to it: new models, equipment, camps, wounds and
 * growth. State is put in through replies, server messages or direct update calls, and read back
 * from gHeroData, the player and the raised events. Wounds take up most of it, because they end in
 * several ways: by time, by a new list, by healing and by deleting the hero. The event counts
 * matter as much as the data, since they show that a change is announced once and that an
 * unchanged record is not.
 */
#include "records/heroes/data_hero.h"
#include "core/timeutils.h"
#include "host/event_classes.h"
#include "records/army/data_elite_army.h"
#include "records/equipment/data_equip.h"
#include "records/heroes/data_hero_handbook.h"
#include "records/player/data_hero_camp.h"
#include "tables/ct_hero_equipment.h"
#include "tables/ct_hero_equipment_config.h"
#include "tables/ct_hero_equipment_gear_addition.h"
#include "tables/ct_hero_level.h"
#include "tables/ct_hero_star.h"
#include "tests/records/heroes/hero_game.h"

namespace game {
namespace {

using host::small::player;
constexpr auto dotsChanged = EVENT_TYPE::e_event_type_hero_redpoint_upgrade;
constexpr auto woundsChanged = EVENT_TYPE::e_event_type_hero_wound_refresh;
constexpr int64_t woundedMessage = 23400;

// The wound began an hour ago and lasts an hour plus left, so it ends left from now; zero or a
// negative left gives one that is already over. The start comes from the clock, so two calls
// compare equal only if it has not moved between them.
WoundedHeroRecord Wound(int64_t heroId, seconds left) {
  return {.id = heroId, .remain = 40, .startAt = timeutils::Now() - 1h, .duration = 1h + left};
}

TEST_CASE_FIXTURE(HeroGame, "a roster reply replaces what it names and keeps the rest") {
  RequestHeroData();
  Answer<Protocol3400>({.capacity = 50, .heroes = {{.heroId = 2}, {.heroId = 1}}, .wounded = {Wound(1, 60s)}});
  // The ids come back as 2, 1, the order of the reply and not of the numbers.
  CHECK(RosterIds() == Numbers{2, 1});
  CHECK(CheckIsWoundHero(1));
  CHECK(gHeroData.getNewHeroModelIdList.empty());
  CHECK(CountEvents(EVENT_TYPE::e_event_type_update_hero_all_data) == 1);

  // Zeroed so that the check shows the count being taken again from the kept roster: an empty
  // update leaves both heroes and the capacity of 50 in place.
  player.heroNum = 0;
  UpdateHeroesData({});
  CHECK(gHeroData.capacity == 50);
  CHECK(player.heroNum == 2);

  GivenHeroes({{.heroId = 3}});
  CHECK(RosterIds() == Numbers{3});
}

TEST_CASE_FIXTURE(HeroGame, "a new hero is counted, and its model is new until the handbook has it or is fetched") {
  // Model 10 is already in the handbook and model 20 is not, so only hero 2 can bring a new model.
  gHeroData.books[10] = {.modelId = 10};
  UpdateOneHeroData({.heroId = 1, .modelId = 10}, /*isQuiet=*/true);
  UpdateOneHeroData({.heroId = 2, .modelId = 20}, /*isQuiet=*/true);
  CHECK(CountEvents(dotsChanged) == 0);
  CHECK(player.heroNum == 2);
  CHECK_FALSE(IsNewGetHero(10));
  CHECK(IsNewGetHero(20));

  RequestHeroCollection();
  Answer<Protocol3412>();
  // Hero 2 is already owned, so this replaces him and must not mark model 20 as new again after
  // the collection reply cleared it. It is also the one update that isn't quiet, hence a single
  // event.
  UpdateOneHeroData({.heroId = 2, .modelId = 20, .level = 5});
  CHECK_FALSE(IsNewGetHero(20));
  CHECK(Owned(2).level == 5);
  CHECK(CountEvents(dotsChanged) == 1);
}

TEST_CASE_FIXTURE(HeroGame, "a deleted hero leaves its equipment, its camp and the wounded") {
  GivenRows<ct_hero>({{.hero_id = 1}});
  GivenRows<ct_hero_level>({{.level = 1}});
  GivenRows<ct_hero_star>({{.star = 1}});
  GivenRows<ct_hero_equipment>({{.id = 1}});
  GivenRows<ct_hero_equipment_gear_addition>({{.id = 1}, {.id = 15}});
  GivenRows<ct_hero_equipment_config>({{.id = 4, .para = "0,9,1"}});
  GivenHeroes({{.heroId = 1, .modelId = 1, .level = 1, .star = 1}, {.heroId = 2}});
  UpdatePlayerEquips({{.id = 70, .cfgId = 1, .lvl = 1, .hpGear = 1, .atkGear = 1, .heroId = 1}});
  // Positions count from 1: position 3 fills the third entry of equips and position 6 the sixth.
  // Piece 71 was never given to the player, so the deletion has to cope with an id that leads to
  // no equipment.
  SetHeroEquip(1, 3, 70);
  SetHeroEquip(1, 6, 71);  // a piece that is gone
  UpdateCampRecords({{.bid = 5, .attackHeroId = 1}});
  // Hero 9 is wounded but not in the roster, which the second deletion below relies on.
  UpdateWoundHeroList({Wound(1, 60s), Wound(9, 60s)});
  CHECK(Owned(1).equips == Numbers{0, 0, 70, 0, 0, 71});
  ForgetEvents();

  DeleteOneHero(1);
  CHECK(RosterIds() == Numbers{2});
  CHECK(GetEquipDataById(70)->heroId == 0);
  CHECK(CheckHeroIsGarrisonInCamp(1) == CampRole::None);
  CHECK_FALSE(CheckIsWoundHero(1));
  CHECK(LastEvent<host::event_hero_delete_one_hero>()->m_heroId == 1);
  const Events events{host::event_hero_delete_one_hero::event, dotsChanged, woundsChanged};
  CHECK(EventsAmong(events) == events);

  ForgetEvents();
  // Nothing leaves the roster, yet the wound of hero 9 must still go, and the wound event is the
  // only one of the three to be raised.
  DeleteOneHero(9);  // not in the roster
  CHECK(gHeroData.woundHeroes.empty());
  CHECK(EventsAmong(events) == Events{woundsChanged});
}

TEST_CASE_FIXTURE(HeroGame, "the heroes that are healed by now are no longer among the wounded") {
  // Healed wounds stand side by side at the front and again at the end, so an erase that skips the
  // next entry would leave one behind.
  UpdateWoundHeroList({Wound(1, 10s), Wound(2, 10s), Wound(3, 99s), Wound(4, 10s)});
  CHECK(CountEvents(woundsChanged) == 0);

  // Exactly 10s pass, which shows that a wound is over at its end time and not just after it. The
  // check answers by the clock, before the entry is dropped.
  Wait(10s);
  CHECK_FALSE(CheckIsWoundHero(1));
  DropHealedWounds();
  REQUIRE(gHeroData.woundHeroes.size() == 1);
  CHECK(GetWoundHeroData(3)->remain == 40);
  // One event for each of the heroes 1, 2 and 4; hero 3 still has 89s to go.
  CHECK(CountEvents(woundsChanged) == 3);
}

TEST_CASE_FIXTURE(HeroGame, "a roster that is fetched anew names all who are wounded") {
  UpdateWoundHeroList({Wound(1, 60s), Wound(2, 60s)});
  // Hero 1 is not named, so his wound ends and raises the one event. Hero 2 gets a later end
  // without an event.
  UpdateHeroesData({.heroes = {{.heroId = 1}, {.heroId = 2}}, .wounded = {Wound(2, 90s)}});
  CHECK(gHeroData.woundHeroes == std::vector{Wound(2, 90s)});
  CHECK(CountEvents(woundsChanged) == 1);
  // Without heroes the reply is no new roster, so its empty list of wounded heals nobody.
  UpdateHeroesData({});  // which names nobody at all
  CHECK(CheckIsWoundHero(2));
}

TEST_CASE_FIXTURE(HeroGame, "the server's wounded go to the heroes or to the elite troops, by their type") {
  UpdateWoundHeroList({Wound(1, 60s), Wound(2, 60s)});
  // Hero 1 is dropped because his new record ends now, hero 2 is replaced, and hero 3, healed 5s
  // ago, is not added at all.
  ServerSends(woundedMessage, Message23400{.type = 1, .wounded = {Wound(1, 0s), Wound(2, 300s), Wound(3, -5s)}});
  CHECK(gHeroData.woundHeroes == std::vector{Wound(2, 300s)});

  // Three messages that must not touch the wounded heroes: one with an error code, one of a type
  // that is neither heroes nor elite troops, and one for the elite troops, which lands in their
  // list.
  ServerSends(woundedMessage, Message23400{.type = 1, .wounded = {Wound(4, 60s)}}, /*code=*/1);
  ServerSends(woundedMessage, Message23400{.type = 3, .wounded = {Wound(5, 60s)}});
  ServerSends(woundedMessage, Message23400{.type = 2, .wounded = {Wound(6, 60s)}});
  CHECK(gHeroData.woundHeroes.size() == 1);
  CHECK(GetEliteArmyWoundedDataById(6) != nullptr);
}

TEST_CASE_FIXTURE(HeroGame, "healing takes its diamonds and ends the wounds that the reply names") {
  player.diamond = 100;
  UpdateWoundHeroList({Wound(1, 60s), Wound(2, 60s)});
  UpdateWoundedEliteArmy({Wound(6, 60s)});
  constexpr auto eliteHealed = EVENT_TYPE::e_event_type_elite_army_heal_success;

  // The reply heals one of the two heroes asked for, yet the full 30 diamonds are taken: 100
  // becomes 70. Who is healed follows the reply, not the request.
  RequestHealWoundHero({.heroId = {1, 2}, .diamond = 30});
  Answer<Protocol3421>({.heroId = {1}});
  CHECK(gHeroData.woundHeroes == std::vector{Wound(2, 60s)});
  CHECK(CountEvents(eliteHealed) == 0);

  RequestHealWoundHero({.eliteId = {6}});
  Answer<Protocol3421>({.eliteId = {6}});
  CHECK(GetEliteArmyWoundedDataById(6) == nullptr);
  CHECK(CountEvents(eliteHealed) == 1);
  CHECK(CheckIsWoundHero(2));
  CHECK(player.diamond == 70);
}

TEST_CASE_FIXTURE(HeroGame, "a hero is grown by a level, a stage or a star, and awake only with the skill") {
  // Hero 1 has experience, a star equal to his first one and an awakening that isn't the skill,
  // none of which counts. Heroes 2, 3 and 4 each pass by one reason: level 2, stage 1, star 4
  // above 3. Hero 5 is not owned, so both answers are false.
  GivenHeroes({{.heroId = 1, .level = 1, .exp = 50, .star = 3, .initStar = 3, .awakes = {{1, 7}}},
               {.heroId = 2, .level = 2, .awakes = {{AwakeRoad::Skill, 1}}},
               {.heroId = 3, .level = 1, .stage = 1},
               {.heroId = 4, .level = 1, .star = 4, .initStar = 3}});
  for (const int64_t heroId : {1, 2, 3, 4, 5}) {
    CAPTURE(heroId);
    CHECK(GetHeroIsNurturance(heroId) == (heroId >= 2 && heroId <= 4));
    CHECK(GetHeroIsAwake(heroId) == (heroId == 2));
  }
  // The awaken flag is enough by itself, with no entry in awakes.
  CHECK(GetHeroIsAwakeByHeroData(ToHeroRecord({.awaken = true})));
}

}  // namespace
}  // namespace game
