/*
 * Checks health, attack, damage per second and power of a hero against values worked out by hand.
 * Small tables give each bonus numbers of its own, so that a wrong total points to the bonus at
 * fault. Grow applies steps to a hero record or to the player's data, stores the record and reads
 * it back as the state that the formulas take. The tables must be filled before that, which the
 * fixture does in its constructor.
 */
#include "records/heroes/data_hero_attributes.h"
#include "host/enums.h"
#include "records/equipment/data_equip.h"
#include "records/heroes/data_hero_handbook.h"
#include "records/heroes/data_hero_skin.h"
#include "records/player/data_cosmetic.h"
#include "records/player/data_player.h"
#include "tables/ct_hero_equipment.h"
#include "tables/ct_hero_equipment_addition.h"
#include "tables/ct_hero_equipment_config.h"
#include "tables/ct_hero_equipment_gear_addition.h"
#include "tables/ct_hero_equipment_resonance.h"
#include "tables/ct_hero_friendship.h"
#include "tables/ct_hero_handbook.h"
#include "tables/ct_hero_level.h"
#include "tables/ct_hero_skill_level.h"
#include "tables/ct_hero_stage.h"
#include "tables/ct_hero_star.h"
#include "tables/ct_skin_buff.h"
#include "tables/ct_skin_castle.h"
#include "tables/ct_vip_level.h"
#include "tests/records/heroes/hero_game.h"

namespace game {
namespace {

using doctest::Approx;
using HeroAttribute::Attack;
using HeroAttribute::Hp;

// Hero and model have different ids, so that code which takes one for the other finds nothing.
constexpr int64_t heroId = 7, modelId = 1, quality = 4;

/// Health 1005, attack 101; damage per second is attack × 2 / 1.5; power is health × 0.25 + attack × 2.
const ct_hero model{.hero_id = modelId,
                    .quality = quality,
                    .init_star = 3,
                    .up_star = 1,
                    .is_awake = 1,
                    .hp = 1005,
                    .atk = 101,
                    .atk_count = 2,
                    .true_cd = 1.5,
                    .skill1_id = 11,
                    .skill2_id = 12,
                    .skill1_unlock_level = 10,
                    .skill2_unlock_level = 20,
                    .hp_para = 0.25,
                    .atk_para = 2,
                    .awake_star = 3,
                    .friendship1_id = 21,
                    .friendship3_id = 22};

void GivenGrowthTables() {
  GivenRows<ct_hero>({model});
  // The additions are percentages of the model's own value, 10 giving × 1.10, and only the row of
  // the level reached counts. Both skills have level 1 from the start, but add nothing before the
  // unlock levels 10 and 20 of the model.
  GivenTable("ct_hero_level", R"(quality,level,hp_addition,atk_addition,skill1_level,skill2_level
4,1,0,0,1,1
4,5,10,8,1,1
4,10,20,15,2,1
4,20,50,40,3,2)");
  // Percentages come from the skill level reached, power from all levels up to it: skill 11 at
  // level 2 gives 3 % health, not 4 %, but 10 + 20 power. No hero level here leads to its level 4,
  // so that row must not show up in a result.
  GivenTable("ct_hero_skill_level", R"(id,level,hp_addition,atk_addition,power
11,1,1,2,10
11,2,3,4,20
11,3,5,6,30
11,4,7,8,40
12,1,1,0,5
12,2,2.5,0,7)");
  // The last two columns limit a model that nobody owns: level 20 and stage 2 at star 5, level 10
  // at star 3.
  GivenTable("ct_hero_star", R"(quality,star,hp_addition,atk_addition,max_level,max_stage
4,2,0,0,5,0
4,3,0,0,10,0
4,5,30,25,20,2)");
  GivenRows<ct_hero_stage>({{.quality = quality, .stage = 2, .hp_addition = 7, .atk_addition = 5}});
  // The first number of an addition is 1 for health or 2 for attack, the second a flat amount that
  // replaces the one of the level before. Level 4 of friendship 21 lies behind a gap and must not
  // be reached, and the rows of 22 are out of order on purpose of the lookup by level.
  GivenTable("ct_hero_friendship", R"(id,level,addition
21,1,"1,100"
21,2,"1,250"
21,4,"1,9999"
22,2,"2,30"
22,1,"2,10")");
  // Attributes and values pair up by position: "1093|1094" with "60|3" is 60 health and 3 attack.
  // Types 1 and 2 sum their levels up to the one reached. Type 4 is the skill, of which only the
  // power of the level reached counts, so its 999 health must not appear.
  GivenTable("ct_hero_awake", R"(hero_id,type,level,attribute_type,attribute_value,power
1,1,1,1093,40,5
1,1,2,1093|1094,60|3,6
1,1,7,1093,100,8
1,2,1,1094|1103,4|9,-1
1,4,1,1093,999,50
1,4,2,,,1000)");
}

/// A piece gives 4 % health and 2 % attack, and 1 % and 0.5 % more for each level above 1.
void GivenEquipmentTables() {
  GivenRows<ct_hero_equipment>({{.id = 1, .hp_init = 4, .atk_init = 2, .hp_raise = 1, .atk_raise = 0.5}});
  GivenRows<ct_hero_equipment_gear_addition>(
      {{.id = 1, .gear = 1}, {.id = 2, .gear = 2}, {.id = 15, .gear = 15}, {.id = 29, .gear = 29}});
  GivenRows<ct_hero_equipment_config>({{.id = 4, .para = "0,3,1|4,5,2|6,99,3"}});
  // The second number of the type sets the unit: with 0 the value is in ten-thousandths, so 250 is
  // 2.5 %, and with 1 it is in percent, so 4 is 4 %.
  GivenTable("ct_hero_equipment_addition", R"(id,buff_type,buff_para,power
501,"1093,0",250,15
502,"1094,1",4,9)");
  // Levels add up to the one reached: level 2 gives 3 % health and 5 % attack with 20 + 30 power.
  // The 50 % of level 3 would show at once if the best piece decided instead of the worst.
  GivenTable("ct_hero_equipment_resonance", R"(id,buff_id,buff_para,power
1,"1093,0",300,20
2,"1094,1",5,30
3,"1093,1",50,400)");
}

void GivenPlayerBonusTables() {
  using namespace host::ENUM_BUFFER_TYPE;
  GivenRows<ct_hero_skin>({{.id = 31, .hero_id = modelId, .shard_id = 900, .attribute_list = "1093,0|1094,0"}});
  // Flat amounts, of the level reached only: level 2 gives 80 health and 6 attack, not 110 and 8.
  GivenRows<ct_hero_skin_level>(
      {{.id = 31, .level = 1, .attribute_num = "30|2"}, {.id = 31, .level = 2, .attribute_num = "80|6"}});
  GivenRows<ct_hero_collection>({{.star = 3, .hero_id = modelId}});
  GivenRows<ct_hero_handbook>({{.star_level = 3, .hp_addition = 2.5, .atk_addition = 1.5, .id = 1}});
  GivenRows<ct_skin_castle>({{.id = 41, .star = 3}});
  // The castle skin of star 3 leads to row 4, with 4 % health and 3 % attack; row 1 gives nothing.
  GivenRows<ct_skin_buff>({{.id = 1}, {.id = 4, .hero_hp = 4, .hero_atk = 3}});
  GivenRows<ct_vip_level>({{.vip = 2, .buff = fmt::format("{},5", BUFFER_TYPE_MAX_Hp_Up)},
                           {.vip = 2, .buff = fmt::format("{},10", BUFFER_TYPE_Attack_Up)}});
}

struct Formulas : HeroGame {
  Formulas() {
    // Setting 14 is the highest star, which a model that nobody owns is taken to have.
    GivenSettings({{14, "5"}});
    GivenGrowthTables();
    GivenEquipmentTables();
    GivenPlayerBonusTables();
  }
};

// The ways to make the hero stronger

using Step = void (*)(HeroRecord& hero);

// The value is a template argument because a Step is a plain function pointer and cannot carry
// one.
template <int64_t level> void Level(HeroRecord& hero) { hero.level = level; }
template <int64_t star> void Star(HeroRecord& hero) { hero.star = star; }
void Stage(HeroRecord& hero) { hero.stage = 2; }
// Friendship 23 has no rows and must add nothing.
void Friendships(HeroRecord& hero) { hero.friendships = {{21, 2}, {22, 1}, {23, 1}}; }
void Talents(HeroRecord& hero) { hero.awakes = {{1, 2}, {2, 1}, {4, 1}}; }
// Skins belong to the player and not to the hero, so the record stays as it is; the same holds for
// the cosmetics, VIP and handbook steps.
void Skin(HeroRecord&) { UpdateHeroSkinList({{.id = 31, .level = 2}}); }
void Cosmetics(HeroRecord&) { UpdateCosmeticData(CosmeticKind::CastleSkin, {.cfgId = 41}); }
void Vip(HeroRecord&) { gPlayerData.vipLv = 2; }

void Handbook(HeroRecord&) {
  RequestHeroCollection();
  // Star 3 matches both the collection row of the model and the handbook row, from which the 2.5 %
  // and 1.5 % come.
  Answer<Protocol3412>({.books = {{.modelId = modelId, .states = {{.star = 3}}}}});
}

void Wear(HeroRecord& hero, int64_t slot, int64_t gear, int64_t level = 1, Numbers additions = {}) {
  const int64_t equipId = 100 + slot;
  UpdateOneEquipData({.id = equipId, .cfgId = 1, .lvl = level, .hpGear = gear, .atkGear = gear, .addition = additions});
  // Slots count from 1 and the list from 0. Resizing keeps the pieces already worn, so calls for
  // several slots add up, while a second call for a slot replaces its piece under the same id.
  hero.equips.resize(heroEquipSlots);
  hero.equips[slot - 1] = equipId;
}

/// Of level 3 and quality 3, with both additions and one that the tables lack.
void OnePiece(HeroRecord& hero) { Wear(hero, 2, 15, 3, {501, 502, 599}); }

/// Five of quality 3 and one of quality 2.
void SixPieces(HeroRecord& hero) {
  for (int64_t slot = 1; slot <= heroEquipSlots; ++slot) Wear(hero, slot, slot == 6 ? 2 : 15);
}

// OnePiece has to follow SixPieces, as both fill slot 2. The other way round the plain piece would
// win, and equipment would give 6 × 4 + 3 = 27 % health instead of 31.5 %.
const std::vector<Step> everything{Level<20>, Star<5>,  Stage,    Friendships, Talents, Skin,
                                   SixPieces, OnePiece, Handbook, Cosmetics,   Vip};

HeroState Grow(const std::vector<Step>& steps) {
  HeroRecord hero{.heroId = heroId, .modelId = modelId, .level = 1, .star = 3};
  for (const Step step : steps) step(hero);
  // The steps changed only the local record, so it is stored after the last of them.
  UpdateOneHeroData(hero);
  return ToHeroState(*GetHeroDataByHeroId(heroId));
}

struct Worth {
  // Rounded down, the base and the extra percentages each for itself: 2701 + 310 = 3011.
  int64_t hp;
  // Not rounded.
  double attack;
  // Rounded down in the same two parts: with VIP 134 + 13 = 147, though 148.13 is the whole.
  int64_t secondAtk;
  // Rounded up, from values that were not rounded before: 453.25 gives 454.
  int64_t power;
};

void CheckWorth(const HeroState& hero, const Worth& expected) {
  CHECK(GetHeroTotalHpValue(hero) == expected.hp);
  // The default tolerance of Approx would let an error of about 0.003 pass at 255.
  CHECK(GetHeroTotalAttackValue(hero) == Approx(expected.attack).epsilon(1e-12));
  CHECK(GetHeroTotalSecondAtk(hero) == expected.secondAtk);
  CHECK(GetHeroFightValue(hero) == expected.power);
}

struct Case {
  const char* name;
  std::vector<Step> steps;
  Worth worth;
};

/// Worked out by hand: h is the health before rounding, a the attack, d the damage per second and p the power.
const std::vector<Case> cases{
    // d = 101 × 4/3 = 134.67; p = 251.25 + 202 = 453.25
    {"nothing", {}, {1005, 101, 134, 454}},
    // h = 1005 × 1.10 = 1105.5; a = 101 × 1.08; d = 145.44; p = 276.375 + 218.16 = 494.535
    {"level 5, with both skills locked", {Level<5>}, {1105, 109.08, 145, 495}},
    // h = 1005 × (1 + .20 + .03) = 1236.15; a = 101 × (1 + .15 + .04); d = 160.25
    // p = 309.0375 + 240.38 + skill (10 + 20) = 579.4175
    {"level 10, with the first skill", {Level<10>}, {1236, 120.19, 160, 580}},
    // h = 1005 × (1 + .50 + .05 + .025) = 1582.875; a = 101 × (1 + .40 + .06); d = 196.61
    // p = 395.71875 + 294.92 + skills (10 + 20 + 30) + (5 + 7) = 762.63875
    {"level 20, with both skills", {Level<20>}, {1582, 147.46, 196, 763}},
    // h = 1005 × 1.30 = 1306.5; a = 101 × 1.25; d = 168.33; p = 326.625 + 252.5 = 579.125
    {"star", {Star<5>}, {1306, 126.25, 168, 580}},
    // h = 1005 × 1.07 = 1075.35; a = 101 × 1.05; d = 141.4; p = 268.8375 + 212.1 = 480.9375
    {"stage", {Stage}, {1075, 106.05, 141, 481}},
    // Only the level reached counts: h = 1005 + 250; a = 101 + 10; d = 148; p = 313.75 + 222 = 535.75
    {"friendships", {Friendships}, {1255, 111, 148, 536}},
    // Talents add up, the skill gives only power, a power below 0 is none: h = 1005 + 40 + 60; a = 101 + 3 + 4; d = 144
    // p = 276.25 + 216 + (5 + 6) + 50 = 553.25
    {"awakening", {Talents}, {1105, 108, 144, 554}},
    {"awakening below its star", {Talents, Star<2>}, {1005, 101, 134, 454}},
    // h = 1005 + 80; a = 101 + 6; d = 142.67; p = 271.25 + 214 = 485.25
    {"skin", {Skin}, {1085, 107, 142, 486}},
    // h = 1005 × (1 + .04 + 2 × .01 + 250 / 10000) = 1090.425; a = 101 × (1 + .02 + 2 × .005 + .04); d = 144.09
    // p = 272.60625 + 216.14 + additions (15 + 9) = 512.74625
    {"one piece of equipment", {OnePiece}, {1090, 108.07, 144, 513}},
    // Level 2, by the worst piece: h = 1005 × (1 + 6 × .04 + 300 / 10000) = 1276.35; a = 101 × (1 + 6 × .02 + .05)
    // d = 157.56; p = 319.0875 + 236.34 + resonance (20 + 30) = 605.4275
    {"resonance", {SixPieces}, {1276, 118.17, 157, 606}},
    // h = 1005 + 25.125; a = 101 + 1.515; d = ⌊134.67⌋ + ⌊2.02⌋; p = 257.53125 + 205.03 = 462.56125
    {"handbook", {Handbook}, {1030, 102.515, 136, 463}},
    // h = 1005 + 40.2; a = 101 + 3.03; d = ⌊134.67⌋ + ⌊4.04⌋; p = 261.3 + 208.06 = 469.36
    {"stars of cosmetics", {Cosmetics}, {1045, 104.03, 138, 470}},
    // h = 1005 + 50.25; a = 101 + 10.1; d = ⌊134.67⌋ + ⌊13.47⌋, one less than of the sum; p = 263.8125 + 222.2 =
    // 486.0125
    {"VIP", {Vip}, {1055, 111.1, 147, 487}},
    // Equipment: health 5 × 4 + 6 + 2.5 + 3 = 31.5 %, attack 5 × 2 + 3 + 4 + 5 = 22 %
    // h = 1005 × (1 + .575 + .30 + .07 + .315) + 250 + 100 + 80 = 2701.3; with 11.5 %: 2701 + ⌊310.615⌋
    // a = 101 × (1 + .46 + .25 + .05 + .22) + 10 + 7 + 6 = 222.98; with 14.5 %: 222.98 + 32.3321
    // d = ⌊297.31⌋ + ⌊43.11⌋; p = 2701.3 × 1.115 × .25 + 510.6242 + 72 + 61 + 24 + 50 = 1470.611575
    {"everything together", everything, {3011, 255.3121, 340, 1471}},
};

TEST_CASE_FIXTURE(Formulas, "health, attack and power are those worked out by hand, for each bonus and for all") {
  for (const Case& example : cases) {
    // The test body runs anew for each subcase, with a new fixture. doctest tells subcases on one
    // line apart by name, so two cases of the same name would count as one.
    SUBCASE(example.name) { CheckWorth(Grow(example.steps), example.worth); }
  }
}

TEST_CASE_FIXTURE(Formulas, "each part of a value is rounded by its own rule") {
  const HeroState hero = Grow(everything);

  // 1582.875, 301.5, 70.35, the three flat parts, 316.575: they need not add up to the total.
  CHECK(GetHeroHpValue(hero) == HeroValue{2701, 1582, 301, 70, 250, 100, 80, 316});
  // The 11.5 % of handbook, cosmetics and VIP together (2.5 + 4 + 5), rounded down from about
  // 310.6.
  CHECK(GetHeroExtraHpValue(hero) == 310);

  const HeroValue attack = GetHeroBaseAttack(hero);
  // Contains the full 22.22 of the equipment, although the part below is cut to 22.
  CHECK(attack.total == Approx(222.98));
  CHECK(attack.level == Approx(147.46));
  CHECK(attack.star == Approx(25.25));
  CHECK(attack.stage == Approx(5.05));
  CHECK(attack.equip == 22);  // of 22.22

  // × 4/3: 297.31, 196.61, 33.67, 6.73, 13.33, 9.33, 8, 29.33
  CHECK(GetHeroSecondAtkValue(hero) == HeroValue{297, 196, 33, 6, 13, 9, 8, 29});
  const HeroExtraAttack extra = GetHeroExtraSecondAtkValue(hero);
  // Rounded down from 43.11 as a whole; the parts 4, 8 and 29 (VIP) make only 41.
  CHECK(extra.total == 43);
  CHECK(extra.collection == 4);  // 222.98 × 1.5 % × 4/3 = 4.46
  CHECK(extra.skin == 8);        // 222.98 × 3 % × 4/3 = 8.92
}

TEST_CASE_FIXTURE(Formulas, "a model that nobody owns is fully grown, with all friendships and talents") {
  // Level 20, star 5, stage 2. Friendship 21 ends at level 2, where its rows have a gap.
  // h = 1005 × 1.945 + 250 + 200 = 2404.725; a = 101 × 1.76 + 30 + 7; d = 286.35
  // p = 601.18125 + 429.52 + skills 72 + talents 19 + the skill's first level 50 = 1171.70125
  CheckWorth(ToHeroState(model), {2404, 214.76, 286, 1172});

  ct_hero fixed = model;
  // Without stars to gain the model stays at its first star, 3, whose row allows level 10.
  fixed.up_star = fixed.is_awake = 0;
  const HeroState state = ToHeroState(fixed);
  CHECK(state.star == 3);
  CHECK(state.level == 10);
  CHECK(GetHeroAwakeAddFight(state) == 0);
}

TEST_CASE_FIXTURE(Formulas, "a preview computes for other values, and leaves the talents to the hero's real star") {
  // At star 2 the talents sleep, as the model awakens at 3. The result must be that of the case
  // "star", with nothing from the talents.
  HeroState next = Grow({Talents, Star<2>});
  next.star = 5;
  CheckWorth(next, {1306, 126.25, 168, 580});
}

TEST_CASE_FIXTURE(Formulas, "a value that is whole in decimals is not rounded away by binary fractions") {
  // Power is 1000 × 1.1 and is rounded up, damage is 33 / 1.1 and is rounded down. A trace too
  // much in the first would give 1101; in doubles the second comes out just below 30 and would
  // give 29.
  const ct_hero odd{.quality = quality, .hp = 1000, .atk = 33, .atk_count = 1, .true_cd = 1.1, .hp_para = 1.1};
  const HeroState hero{.heroConfig = &odd, .star = 3};
  CHECK(GetHeroFightValue(hero) == 1100);
  CHECK(GetHeroTotalSecondAtk(hero) == 30);
}

TEST_CASE("a model without an attack interval does no damage per second") {
  CHECK(AtkChangeToSecondAtk({.atk_count = 2, .true_cd = 0}, 100) == 0);
}

TEST_CASE_FIXTURE(Formulas, "additions count for each piece that carries them, three at most, and lost pieces never") {
  HeroRecord hero;
  Wear(hero, 1, 1, 1, {501, 502, 599});
  // Only the first three count, so 502 is left out here: 501 comes to 1 + 3 = 4 and 502 to 1.
  Wear(hero, 4, 1, 1, {501, 501, 501, 502});
  // No piece has this id. Wear has already made the list long enough for the sixth slot.
  hero.equips[5] = 999;

  CHECK(GetHeroEquipAdditions(hero) == std::map<int64_t, int64_t>{{501, 4}, {502, 1}});
  // The first level of two pieces at 4 % each, then four times the 2.5 % of addition 501.
  CHECK(GetHeroEquipAddAttr(hero, Hp) == Approx(2 * 4 + 4 * 2.5));
  CHECK(GetHeroEquipAddAttr(hero, Attack) == Approx(2 * 2 + 4));
  CHECK(GetHeroEquipAddPower(hero) == 4 * 15 + 9);
}

TEST_CASE_FIXTURE(Formulas,
                  "talents also sum the attributes that only battles know, and follow a reload of the tables") {
  const HeroState hero = Grow({Talents});
  CHECK(GetHeroAwakeAddAttr(hero, 1103) == 9);

  // The state is still the old one, so whatever was gathered from the former table has to be
  // dropped: 9 came from type 2, 12 comes from type 1.
  GivenTable("ct_hero_awake", "hero_id,type,level,attribute_type,attribute_value\n1,1,2,1103,12");
  CHECK(GetHeroAwakeAddAttr(hero, 1103) == 12);
}

TEST_CASE_FIXTURE(Formulas, "the strongest hero of a model need not be the one with most stars") {
  GivenHeroes({{.heroId = 1, .modelId = modelId, .level = 1, .star = 5},
               {.heroId = 2, .modelId = modelId, .level = 20, .star = 3},
               {.heroId = 3, .modelId = modelId, .level = 5, .star = 3}});
  // By the cases above, star 5 at level 1 has power 580, level 20 at star 3 has 763 and level 5
  // has 495.
  CHECK(GetHeroMaxFightByHeroId(modelId)->heroId == 2);
  CHECK(GetMaxStarHeroData(modelId)->heroId == 1);
  CHECK(GetHeroMaxFightByHeroId(2) == nullptr);
}

}  // namespace
}  // namespace game
