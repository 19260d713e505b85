/*
 * Checks how health, attack and power of buildings and troops are worked out from table rows,
 * garrison, handbook and buffs. The fixture fills the tables, and the cases then ask mostly
 * through host::GameScriptHandler. The base query covers tables, garrison and handbook, the buff
 * query tells a gain alone, and the power combines the stats into one number.
 */
#include "records/player/object_stats.h"
#include "host/game_queries.h"
#include "host/small/world/city.h"
#include "records/heroes/data_hero_handbook.h"
#include "records/player/data_attribute_buff.h"
#include "tables/ct_country_model.h"
#include "tables/ct_garrison.h"
#include "tables/ct_new_army.h"
#include "tables/ct_new_buildings.h"
#include "tables/ct_trans.h"
#include "tests/records/heroes/hero_game.h"

namespace game {
namespace {

using namespace host::ENUM_BUFFER_TYPE;
using namespace host::ENUM_INFOTIP_TYPE;
namespace ask = host::GameScriptHandler;
constexpr int64_t building = 1, troop = 2;
constexpr int64_t tower = 10, wall = 11, medic = 20, shape = 30;
constexpr int64_t towerGroup = 100, towerInCity = 7;

/// Each awakened hero of the handbook gives buildings 2 percent of health and troops 10 percent of attack.
struct Stats : HeroGame {
  Stats() {
    GivenSettings({{17, fmt::format("{},2", BUFFER_TYPE_DEFINE_HP)},
                   {18, "1030,1"},
                   {19, "1031,1"},
                   {20, ""},
                   {21, ""},
                   {22, fmt::format("{},10", BUFFER_TYPE_ATTACK)}});
    // The tower deals 50 * 2 in 0.5 + 2 seconds, which is 40 a second.
    GivenRows<ct_new_buildings>(
        {{.id = tower, .hp = 1000, .atk = 50, .atk_count = 2, .atk_speed = 0.5, .cd = 2, .hp_para = 0.1, .atk_para = 3},
         {.id = wall, .hp = 300, .atk = 5, .atk_count = 1, .atk_speed = -1}});
    // A negative attack is told by its size, so -12.5 becomes 13 and not -12. The cd of -1 does
    // not shorten the 2 seconds: 12.5 / 2 is 6.25, told as 7, while a single second would give 13.
    GivenRows<ct_new_army>(
        {{.id = medic, .hp = 80, .atk = -12.5, .atk_count = 1, .atk_speed = 2, .cd = -1, .hp_para = 1, .atk_para = 2}});
    GivenRows<ct_trans>({{.id = shape, .hp = 5000, .atk = -70, .dps = -33}});
  }

  // The value is a fraction of the stat, so 0.07 stands for 7 percent. A second benefit of the
  // same type replaces the first.
  static void GivenBenefit(int64_t buffType, double fraction) {
    gAttributeBuff.alncBenefits[buffType] = {.buffType = buffType, .valueType = 1, .value = fraction};
  }
};

TEST_CASE_FIXTURE(Stats, "absurd cells make a high power, not an overflow") {
  // This product exceeds the largest double, and converting an infinite value to int64_t would be
  // undefined. The expected 2^53 is the bound up to which a double holds each whole number
  // exactly.
  GivenRows<ct_new_buildings>({{.id = tower, .hp = INT64_MAX, .hp_para = 1e308}});
  CHECK(ask::getBuildOrArmyFight(tower, building, 0, 0) == int64_t{1} << 53);
}

TEST_CASE_FIXTURE(Stats, "the host is told the stats of the tables, rounded up") {
  const struct {
    int64_t modelId, kind;
    bool useTrans;
    int64_t infoKind, expected;
  } cases[] = {
      {tower, building, false, INFOTIP_BUILD_HP, 1000},
      {tower, building, false, INFOTIP_BULLET_DAMAGE, 50},
      {tower, building, false, INFOTIP_BULLET_PERSECOND_DAMAGE, 40},
      {tower, building, false, INFOTIP_BULLET_FIRERANGE, 0},
      {wall, building, false, INFOTIP_BULLET_PERSECOND_DAMAGE, 0},  // no time between its shots
      {medic, troop, false, INFOTIP_UNIT_HP, 80},
      {medic, troop, false, INFOTIP_BULLET_DAMAGE, 13},
      {medic, troop, false, INFOTIP_BULLET_PERSECOND_HEAL, 7},
      {medic, troop, true, INFOTIP_BULLET_PERSECOND_HEAL, 0},
      {shape, building, true, INFOTIP_BULLET_DAMAGE, 70},
      {shape, building, true, INFOTIP_STAY_ARMY_PER_DAMAGE, 33},
  };
  for (const auto& each : cases) {
    INFO("row ", each.modelId, ", stat ", each.infoKind);
    CHECK(ask::getBuildOrArmyInfoBase(each.modelId, each.kind, each.useTrans, each.infoKind, 0, 0) == each.expected);
  }

  CHECK(ask::getBuildOrArmyInfoBase(tower, 3, false, INFOTIP_BUILD_HP, 0, 0) == 0);
  CHECK(ask::getBuildOrArmyFight(999, building, 0, 0) == 0);
  CHECK(TakeErrors().size() == 2);
}

TEST_CASE_FIXTURE(Stats, "a garrison counts from the building's level on, beside the handbook") {
  GivenRows<ct_country_model>({{.id = towerGroup, .garrison_on = 5}});
  GivenRows<ct_garrison>(
      {{.star = 6, .addition_para_1 = 5, .addition_para_2 = 25, .s_class_para = 2, .model_id = towerGroup},
       {.star = -1, .addition_para_1 = 30, .s_class_para = 2, .model_id = towerGroup}});
  // Level 4 is one below garrison_on, so this hero must not count yet.
  ZULBuilding& record = host::small::city.buildings.emplace_back(
      ZULBuilding{.id = towerInCity, .level = 4, .garrisonHero = GarrisonHero{.heroId = 1, .star = 6, .quality = 4}});
  const auto stat = [](int64_t infoKind) {
    return ask::getBuildOrArmyInfoBase(tower, building, false, infoKind, towerInCity, towerGroup);
  };
  CHECK(stat(INFOTIP_BUILD_HP) == 1000);

  // 5 percent times the s_class_para of 2 raises health and attack by 10 percent, and 25 times 2
  // raises damage per second by 50. That rate grows from its base of 40; growing from the raised
  // attack, it would reach 66.
  record.level = 5;
  CHECK(stat(INFOTIP_BUILD_HP) == 1100);
  CHECK(stat(INFOTIP_BULLET_DAMAGE) == 55);
  CHECK(stat(INFOTIP_BULLET_PERSECOND_DAMAGE) == 60);
  CHECK(stat(INFOTIP_BULLET_PERSECOND_HEAL) == 40);
  CHECK(ask::getBuildOrArmyFight(tower, building, towerInCity, towerGroup) == 110 + 165);

  // An awake hero takes the row of star -1 although his own star is 6: 30 times 2 is 60 percent.
  // Both gains are taken from the base of 1000; applied one after the other they would give 1664.
  GivenRows<ct_hero_collection>({{.star = 2, .hero_id = 1}, {.star = 2, .hero_id = 2}});
  for (const int64_t model : {1, 2}) gHeroData.books[model] = {model, {}, HandbookAwakenState::Awakened};
  record.garrisonHero.edit().awake = true;
  CHECK(stat(INFOTIP_BUILD_HP) == 1000 + 600 + 40);

  record.garrisonHero.reset();
  CHECK(stat(INFOTIP_BUILD_HP) == 1040);
  // Two awakened heroes give 20 percent: 12.5 * 1.2 is 15. Rounding first would make it 13 * 1.2,
  // told as 16.
  CHECK(getBuildOrArmyInfoBase({ObjectKind::Army, medic}, INFOTIP_BULLET_DAMAGE) == 15);
}

TEST_CASE_FIXTURE(Stats, "each stat is raised by its own buff, and the power counts them unrounded") {
  GivenBenefit(BUFFER_TYPE_DEFINE_HP, 0.07);
  GivenBenefit(BUFFER_TYPE_DEFINE, 0.015);
  GivenBenefit(BUFFER_TYPE_ATTACK_HP, 0.5);
  GivenBenefit(BUFFER_TYPE_BUILD_PROTECTED, 0.2);
  // If a stat without a buff were looked up as type 0, the troop's protection below would be 900
  // instead of 0.
  GivenBenefit(0, 9);

  // The answer is the gain over the base of 100, not the sum. Simply rounding the product up would
  // make it 8.
  CHECK_MESSAGE(ask::getBuildOrArmyInfoBuff(100, INFOTIP_BUILD_HP, building) == 7, "not 7.000000000000001");
  CHECK(ask::getBuildOrArmyInfoBuff(100, INFOTIP_BULLET_DAMAGE, building) == 2);
  CHECK(ask::getBuildOrArmyInfoBuff(100, INFOTIP_STAY_ARMY_HP, building) == 50);
  CHECK(ask::getBuildOrArmyInfoBuff(100, INFOTIP_BUILD_HP, troop) == 50);
  CHECK(ask::getBuildOrArmyInfoBuff(100, INFOTIP_BUILD_PROTECTED, building) == 20);
  CHECK(ask::getBuildOrArmyInfoBuff(100, INFOTIP_BUILD_PROTECTED, troop) == 0);
  CHECK(ask::getBuildOrArmyInfoBuff2(100, BUFFER_TYPE_DEFINE) == doctest::Approx(1.5));

  CHECK(ask::getBuildOrArmyFight(tower, building, 0, 0) == 260);  // 1070 * 0.1 + 50.75 * 3
  // The medic's 12.5 enters the power already rounded to 13; unrounded it would give 145.
  CHECK(ask::getBuildOrArmyFight(medic, troop, 0, 0) == 146);     // 120 * 1 + 13 * 2
}

}  // namespace
}  // namespace game
