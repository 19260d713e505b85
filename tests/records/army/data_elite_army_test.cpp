/*
 * Checks the unlocking, wounds, stats, bonuses, upgrades and roles of elite troops. The fixture
 * fills small tables whose figures can be worked out by hand; a test then sets the player's
 * records through the login summary 11101 or directly, and reads the results through the getters.
 * Requests change nothing until they are answered, and some tests also fix the order of record,
 * callback and event. The last test runs on the demo game's data instead of the fixture's rows.
 */
#include "records/army/data_elite_army.h"
#include "core/text/localization.h"
#include "host/event_classes.h"
#include "protocol/module_11_player.h"
#include "records/heroes/data_hero_handbook.h"
#include "records/player/data_item.h"
#include "records/player/data_player.h"
#include "tables/ct_battle_config.h"
#include "tables/ct_country_model.h"
#include "tables/ct_entity_elite_unit.h"
#include "tables/ct_entity_level_common.h"
#include "tables/ct_equip_elite.h"
#include "tables/ct_hero_collection.h"
#include "tables/ct_hero_config.h"
#include "tables/ct_new_elite_army.h"
#include "tables/ct_skin_buff.h"
#include "tables/ct_vip_level.h"
#include "tests/support/demo_game.h"

namespace game {
namespace {

using doctest::Approx;
using host::small::player;
using namespace host::ENUM_INFOTIP_TYPE;

/// 511 needs 510 at level 2, and 512 needs 511 at level 1. At level 2, 510 has 1000.5 hit points and 110 attack, with
/// which it strikes twice in a second and a half. No bonus is at work.
struct EliteGame : Game {
  EliteGame() {
    // The rows are out of order on purpose, as the ids must come back sorted. 513 has another
    // soldier type and 514 has no usa_data_id, so neither may be listed. Of "tank|other" the first
    // name is the unit whose stats count.
    GivenRows<ct_country_model>(
        {{.id = 512, .type = 5, .usa_data_id = 30, .entity_id = "c", .soldier_type = 1},
         {.id = 510, .type = 5, .usa_data_id = 10, .entity_id = "tank|other", .soldier_type = 1},
         {.id = 511, .type = 5, .usa_data_id = 20, .entity_id = "b", .soldier_type = 1},
         {.id = 513, .type = 5, .usa_data_id = 20, .soldier_type = 2},
         {.id = 514, .type = 5, .deu_data_id = 20, .soldier_type = 1}});
    // A troop's row is its usa_data_id plus its level less one: 510 at level 2 reads 10 + 2 - 1 =
    // 11, and 511 at level 1 reads 20. Level 3 of 510 would be row 12, which is left out so that
    // it lies above the highest level.
    GivenRows<ct_new_elite_army>(
        {{.id = 10},
         {.id = 11, .population = 12, .hp_para = 0.5, .atk_para = 3, .cost_res = "1,500|2,200"},
         {.id = 20, .hp_para = 1, .atk_para = 2},
         {.id = 30}});
    GivenRows<ct_entity_elite_unit>({{"tank", 1.5, 9, 2, 90, 2}, {"b", 1, 1, 1, 60, 1}});
    GivenRows<ct_entity_level_common>({{"tank", 2, 1000.5, 110}, {"b", 1, 100, -30}});
    // Types and values are paired by their place: 1031 raises hit points by 10 % and 1030 attack
    // by 20 %. The unlock level is compared with the total level of the troops, not with that of
    // one troop.
    GivenRows<ct_equip_elite>({
        {.id = 1,
         .position = 1,
         .level = 1,
         .unlock_level = 4,
         .attribute_type = "1031|1030",
         .attribute_value = "10|20",
         .cost_item = "1001,3"},
        {.id = 2, .position = 1, .level = 2, .unlock_level = 4, .attribute_type = "1031", .attribute_value = "30"},
        {.id = 3, .position = 2, .level = 1, .unlock_level = 9, .attribute_type = "1031", .attribute_value = "2.5"},
    });
    GivenRows<ct_battle_config>({{256, "510,2"}, {257, "511,1"}});
    GivenRows<ct_hero_config>({{14, "6"}, {17, "1031,4"}, {18, "1030,10"}, {19, ""}, {20, ""}, {21, ""}, {22, ""}});
    GivenRows<ct_vip_level>({{.vip = 3, .buff = "1031,1"}, {.vip = 3, .buff = "1030,30"}});
  }

  // Goes the way of the login summary, so the records are filled as in the game. A garrison that
  // is left out is sent empty, and so clears the roles set before.
  static void GivenElites(const EliteArmyInfo& elites, const EliteGarrison& garrison = {}) {
    ServerSends(11101, Message11101{.elites = elites, .eliteGarrison = garrison});
  }
};

TEST_CASE_FIXTURE(EliteGame, "each troop is unlocked by the level of the one before, and only then counts") {
  CHECK(GetEliteArmyIds() == Numbers{510, 511, 512});
  // A troop without a record counts as level 1 once it is unlocked, but does not meet a condition
  // on its level. A locked troop adds nothing even if it has a record: in the last row 511 at
  // level 4 is left out, while 512, which needs 511 at level 1, is unlocked, so the total is 1 for
  // 510 and 1 for 512.
  const struct {
    std::vector<EliteTroop> troops;
    bool second, third;
    int64_t totalLevel;
  } cases[] = {
      {{}, false, false, 1},
      {{{510, 1}}, false, false, 1},
      {{{510, 2}}, true, false, 2 + 1},  // that 511 counts as level 1 does not unlock 512
      {{{510, 2}, {511, 4}}, true, true, 2 + 4 + 1},
      {{{510, 1}, {511, 4}}, false, true, 1 + 1},
  };
  for (const auto& test : cases) {
    // The index of the row, to tell which case failed.
    CAPTURE(&test - cases);
    GivenElites({.troops = test.troops});
    CHECK(GetEliteArmyIsUnlock(511).isUnlock == test.second);
    CHECK(GetEliteArmyIsUnlock(512).isUnlock == test.third);
    CHECK(GetEliteArmyTotalLevel() == test.totalLevel);
  }
  CHECK(GetEliteArmyIsUnlock(511).needEliteId == 510);
  CHECK(GetEliteArmyIsUnlock(511).needLevel == 2);
}

TEST_CASE_FIXTURE(EliteGame, "a summary without elite troops keeps them, but not their roles") {
  GivenElites({.troops = {{510, 2}}}, {.atkEliteId = 510});
  // The code marks the message as failed, so its empty troops and garrison must not be taken over.
  // The message after it succeeds: it has no elite part, which leaves the troops alone, but its
  // empty garrison clears the attacker.
  ServerSends(11101, Message11101{.elites = EliteArmyInfo{}}, /*code=*/1);
  CHECK(CheckEliteArmyAttackFormation(Wounds::Ignored));
  ServerSends(11101, Message11101{});
  CHECK(GetEliteArmyDataById(510).level == 2);
  CHECK_FALSE(CheckEliteArmyAttackFormation(Wounds::Ignored));
}

TEST_CASE_FIXTURE(EliteGame, "a wound keeps the attacker home until the millisecond at which it has healed") {
  GivenElites({.wounded = {{.id = 511, .startAt = 1'000s, .duration = 60s}}}, {.atkEliteId = 510});
  // The update replaces the whole list. The wound of 511 would last just as long as that of 510,
  // so its absence below can't come from healing.
  UpdateWoundedEliteArmy({{.id = 510, .startAt = 1'000s, .duration = 60s}});
  CHECK(CountEvents(EVENT_TYPE::e_event_type_elite_army_wound_refresh) == 1);
  // The wound ends at 1000 s + 60 s = 1060 s, and one millisecond earlier it must still count.
  host::small::SetServerTime(1'060s - 1ms);
  CHECK_FALSE(GetEliteArmyWoundedDataById(511));
  CHECK(CheckEliteArmyAttackIsWound());
  CHECK(CheckEliteArmyAttackFormation(Wounds::Ignored));
  CHECK_FALSE(CheckEliteArmyAttackFormation(Wounds::Matter));

  SUBCASE("by time") { host::small::SetServerTime(1'060s); }
  // The clock still stands a millisecond before the end here, so the removal alone must free the
  // attacker.
  SUBCASE("healed before") { DelWoundedEliteArmyById(510); }
  CHECK_FALSE(CheckEliteArmyAttackIsWound());
  CHECK(CheckEliteArmyAttackFormation(Wounds::Matter));
}

TEST_CASE_FIXTURE(EliteGame, "an elite troop's stats and bonuses are those worked out by hand") {
  const auto stat = [](int64_t kind) { return GetEliteArmyDataByInfoIndex(510, 2, kind, /*isUnlock=*/true); };
  const auto bonus = [](int64_t kind) { return GetEliteArmyInfoBonus(510, 2, kind); };
  const auto addEquipment = [] { GivenElites({.troops = {{510, 3}}}); };  // a total level of 4: 10 % and 20 %
  const auto addSkins = [] { GivenRows<ct_skin_buff>({{.id = 1, .elite_hp = 5, .elite_atk = 10}}); };
  const auto addVip = [] { gPlayerData.vipLv = 3; };  // 1 % and 30 %
  // The percentages come from the config rows 17 and 18. Those rows are there in the other cases
  // too, but without an awakened book they have no effect.
  const auto addHandbook = [] {                       // 4 % and 10 %
    GivenRows<ct_hero_collection>({{.star = 5, .hero_id = 1}});
    gHeroData.books[1] = {.modelId = 1, .awakenState = HandbookAwakenState::Awakened};
  };

  // The defaults are the plain troop's values. A subcase that assigns a new set names just what
  // differs, as members left out fall back to these defaults. Results are rounded up: 1000.5 hit
  // points show as 1001.
  struct {
    double hp = 1001, perSecond = 147;  // 110 / 1.5 * 2 = 146.7
    double power = 831;                 // 1000.5 * 0.5 + 110 * 3 = 830.25
    double hpBonus = 0, damageBonus = 0, healBonus = 0;
  } expected;
  SUBCASE("plain") {}
  SUBCASE("equipment") {
    addEquipment();
    // Equipment raises damage but not healing, so the heal bonus stays 0. The factor 0.75 is 1.5
    // seconds shared by two strikes: 110 * 1.2 / 0.75 = 176.
    expected = {.power = 947, .hpBonus = 101, .damageBonus = 176 - 147};  // 550.275 + 396; 100.1; 132 / 0.75
  }
  SUBCASE("skins") {
    addSkins();
    expected = {.power = 889, .hpBonus = 51, .damageBonus = 162 - 147, .healBonus = 162 - 147};  // 525.2625 + 363
  }
  SUBCASE("VIP level") {
    addVip();
    expected = {.power = 935, .hpBonus = 11, .damageBonus = 191 - 147, .healBonus = 191 - 147};  // 505.2525 + 429
  }
  SUBCASE("handbook") {
    addHandbook();
    // The handbook raises the base stats, so it shows in the stats and not as a bonus. Hit points
    // are rounded up before the percentage, 1001 * 1.04 = 1041.04, whereas the power takes the
    // exact 1000.5 * 1.04 = 1040.52.
    expected = {.hp = 1041.04, .perSecond = 162, .power = 884};  // 1040.52 * 0.5 + 121 * 3
  }
  SUBCASE("all together") {
    addEquipment();
    addSkins();
    addVip();
    addHandbook();
    // Percentages of one stat are added, not multiplied: 10 + 5 + 1 = 16 for hit points and 20 +
    // 10 + 30 = 60 for attack, both on the base that the handbook has raised. Healing leaves out
    // the equipment's 20, so it gets 40: 121 * 1.4 = 169.4.
    expected = {.hp = 1041.04,
                .perSecond = 162,
                .power = 1185,             // 1040.52 * 1.16 * 0.5 + 121 * 1.6 * 3 = 603.5016 + 580.8
                .hpBonus = 105 + 53 + 11,  // each rounded up by itself
                .damageBonus = 259 - 162,  // 193.6 / 0.75
                .healBonus = 226 - 162};   // 169.4 / 0.75
    // A locked troop's power has the handbook in it but none of the other bonuses, so it equals
    // that of the handbook case.
    CHECK(GetEliteArmyDataByInfoIndex(510, 2, INFO_BUILD_OR_ARMY_FIGHT, /*isUnlock=*/false) == 884);
  }
  // The value is a product of fractions that is not rounded afterwards, so an exact comparison
  // could fail on the last bit.
  CHECK(stat(INFO_ELITE_ARMY_HP) == Approx(expected.hp));
  CHECK(stat(INFO_ELITE_ARMY_PERSECOND_DAMAGE) == expected.perSecond);
  CHECK(stat(INFO_ELITE_ARMY_PERSECOND_HEAL) == expected.perSecond);
  CHECK(stat(INFO_BUILD_OR_ARMY_FIGHT) == expected.power);
  CHECK(bonus(INFO_ELITE_ARMY_HP) == expected.hpBonus);
  CHECK(bonus(INFO_ELITE_ARMY_PERSECOND_DAMAGE) == expected.damageBonus);
  CHECK(bonus(INFO_ELITE_ARMY_PERSECOND_HEAL) == expected.healBonus);
  CHECK(bonus(INFOTIP_UNIT_MOVESPEED) == 0);
}

TEST_CASE_FIXTURE(EliteGame, "a stat is 0 where a row that it needs is missing") {
  // VIP bonuses are switched on for the last case: hit points become 100 * 1.01 = 101, while the
  // attack of -30 counts as 30 * 2 = 60. With the 30 % it would be 78.
  gPlayerData.vipLv = 3;
  const struct {
    const char* what;
    int64_t eliteId, level, kind;
    double value;
  } cases[] = {
      {"speed", 510, 2, INFOTIP_UNIT_MOVESPEED, 1.5},
      {"longest range", 510, 2, INFOTIP_BULLET_FIRERANGE, 9},
      {"population", 510, 2, INFOTIP_UNIT_PERSONSIZE, 12},
      {"shortest range, which needs no values of the level", 510, 1, INFOTIP_BULLET_FIRERANGE_MINI, 2},
      {"hit points, which do", 510, 1, INFO_ELITE_ARMY_HP, 0},
      {"above the highest level", 510, 3, INFOTIP_UNIT_MOVESPEED, 0},
      {"no unit", 512, 1, INFOTIP_UNIT_PERSONSIZE, 0},
      {"no such troop", 599, 1, INFO_ELITE_ARMY_HP, 0},
      {"no such stat", 510, 2, INFOTIP_BUILD_HP, 0},
      {"a negative attack gives power, and gets no bonus", 511, 1, INFO_BUILD_OR_ARMY_FIGHT, 101 + 60},
  };
  for (const auto& test : cases) {
    CHECK_MESSAGE(GetEliteArmyDataByInfoIndex(test.eliteId, test.level, test.kind, true) == test.value,
                  std::string(test.what));
  }
}

TEST_CASE_FIXTURE(EliteGame, "a skill's description reads the last row that the troop's level has reached") {
  // Without a table of its own the troop has just the common row's hit points and attack.
  CHECK(GetEliteArmySkillDescParam(510, 2).size() == 2);
  GivenTable("ct_entity_level_tank", "level,atk,radius,effect\n2,7,1.5,burn\n5,9,2.5,blast\n");
  // Level 1 has no common row and lies below the first row of the troop's own table, so nothing is
  // left to describe.
  CHECK(GetEliteArmySkillDescParam(510, 1).empty());

  const ScriptRecord second = GetEliteArmySkillDescParam(510, 2);
  CHECK(std::get<double>(second.at("hp").value) == 1000.5);
  // The troop's own table wins over the common one, which says 110; the hit points, which it
  // lacks, still come from there.
  CHECK(std::get<int64_t>(second.at("atk").value) == 7);
  CHECK(std::get<double>(second.at("radius").value) == 1.5);
  CHECK(std::get<std::string>(GetEliteArmySkillDescParam(510, 4).at("effect").value) == "burn");
  CHECK(std::get<std::string>(GetEliteArmySkillDescParam(510, 9).at("effect").value) == "blast");
}

TEST_CASE_FIXTURE(EliteGame, "a troop's level-up pays for the next level once, and is announced last") {
  // The price is in the row of level 2, the level to be reached: 500 gold and 200 wood. The wood
  // is 50 short, so all 150 go and the diamonds named by the caller cover the rest: 10 - 4 = 6.
  player.gold = 600;
  player.wood = 150;
  player.diamond = 10;
  const auto upgrade = [] {
    // The callback runs between the change of the record and the event, so it already sees level 2
    // but no event yet.
    RequestEliteArmyUpgrade(510, /*diamonds=*/4, [] {
      CHECK(GetEliteArmyDataById(510).level == 2);
      CHECK(CountEvents(EVENT_TYPE::e_event_type_elite_army_upgrade_success) == 0);
    });
  };
  upgrade();
  upgrade();
  // The request carries a flag that diamonds are used, not their number. The second tap while the
  // first was waiting must not have left a request behind.
  CHECK(Answer<Protocol1221>({.elite = EliteTroop{510, 2}}) == Protocol1221{.eliteId = 510, .useDiamondForRes = 1});
  CHECK(WaitingRequests().empty());
  CHECK(std::vector{player.gold, player.wood, player.diamond} == Numbers{100, 0, 6});
  CHECK(CountEvents(EVENT_TYPE::e_event_type_elite_army_upgrade_success) == 1);
}

TEST_CASE_FIXTURE(EliteGame, "elite equipment pays with its present row, and ends where the next position begins") {
  // A position without a record stands at level 1, so the upgrade costs that row's 3 items, 5 - 3
  // = 2. Row 2 has no price; if the cost were looked up after the record had changed, 5 would
  // remain.
  UpdatePlayerItems({{.itemId = 1001, .count = 5}}, {});
  CHECK_FALSE(GetEliteArmyEquipDataByIdx(1).isUnlock);
  CHECK(GetEliteArmyEquipDataByIdx(1).next->id == 2);
  RequestEliteArmyEquipUpgrade(1);
  Answer<Protocol1222>({.equipment = EliteEquipment{.pos = 1, .level = 2}});
  CHECK(GetItemNum(1001) == 2);
  CHECK(GetEliteArmyEquipDataByIdx(1).cfg->id == 2);
  // Row 3 follows in the table but belongs to position 2, so it must not be offered as the next
  // level.
  CHECK_FALSE(GetEliteArmyEquipDataByIdx(1).next);
  CHECK_FALSE(GetEliteArmyEquipDataByIdx(3).cfg);
}

TEST_CASE_FIXTURE(EliteGame, "the host hears of every change of role, and is shown the defender") {
  constexpr EventId shown = host::EVENT_TYPE::e_event_change_elite_army;
  constexpr EventId synced = host::EVENT_TYPE::e_event_type_sync_elite_data_to_c;
  GivenElites({.troops = {{511, 4}}});
  // Type 0 names the attacker and type 1 the defender. The reply is empty, so the new roles come
  // from the request. The callback runs before the host is told.
  RequestEliteArmyGarrison({.bid = 9, .type = 0, .eliteId = 510}, [&] { CHECK(CountEvents(synced) == 0); });
  Answer<Protocol1223>();
  RequestEliteArmyGarrison({.bid = 9, .type = 1, .eliteId = 511});
  Answer<Protocol1223>();
  CHECK(gEliteArmyData.eliteGarrison == EliteGarrison{.atkEliteId = 510, .defEliteId = 511});
  // The attacker gives one sync; the defender is first shown and then synced.
  CHECK(EventsAmong({shown, synced}) == std::vector{synced, shown, synced});
  const auto defender = LastEvent<host::event_change_elite_army>().value();
  CHECK(defender.buildId == 9);
  CHECK(defender.m_eliteArmyData.eliteArmyId == 511);
  CHECK(defender.m_eliteArmyData.level == 4);
}

TEST_CASE_FIXTURE(DemoGame, "after the login every elite troop has its power and its skill, and the next player none") {
  REQUIRE(GetEliteArmyIds().size() == 3);
  for (const int64_t eliteId : GetEliteArmyIds()) {
    const int64_t level = GetEliteArmyDataById(eliteId).level;
    CHECK(GetEliteArmyDataByInfoIndex(eliteId, level, INFO_BUILD_OR_ARMY_FIGHT, true) > 0);
    // The script is a translated text, run with the values of the troop's present level. An empty
    // result would mean that a script or its values don't fit the demo data.
    const std::string script = tr(fmt::format("loc_elite_skill_{}", eliteId));
    CHECK_FALSE(ExecuteEliteSkillDescLuaScript(script, GetEliteArmySkillDescParam(eliteId, level)).empty());
  }
  CHECK(GetEliteArmyTotalLevel() == 7);
  Login("Bob");
  // What remains is the first troop at level 1, as for a player without any records.
  CHECK(GetEliteArmyTotalLevel() == 1);
  CHECK_FALSE(CheckEliteArmyAttackFormation(Wounds::Ignored));
}

}  // namespace
}  // namespace game
