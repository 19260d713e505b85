/*
 * Checks the pop-up tips about heroes: the card, the breakdown of health and attack, the five
 * numbers and the skills. The fixture fills small tables with figures that are easy to work out; a
 * case opens a tip by an icon and reads its texts, skins and place. A tip opens in the layer first
 * and one called up from it in second. Two cases take away the hero or the report after opening,
 * since a later press must still work.
 */
#include "shared/heroes/hero_tips.h"
#include "core/enums.h"
#include "host/enums.h"
#include "host/small/data_local.h"
#include "records/heroes/data_hero_skin.h"
#include "records/heroes/hero_bonus.h"
#include "records/player/data_cosmetic.h"
#include "records/player/data_player.h"
#include "shared/heroes/hero_text.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_hero_equipment.h"
#include "tables/ct_hero_equipment_config.h"
#include "tables/ct_hero_equipment_gear_addition.h"
#include "tables/ct_hero_skill.h"
#include "tables/ct_new_buff.h"
#include "tables/ct_skin_buff.h"
#include "tables/ct_skin_castle.h"
#include "tables/ct_vip_level.h"
#include "tests/records/heroes/hero_game.h"
#include "tests/shared/tips/tips_game.h"

namespace game {
namespace {

using host::small::LayoutNode;

constexpr int64_t plainModel = 1, awakeningModel = 2;

/// Damage per second is half the attack. The first skill rises at the levels 2 and 4; the second opens at 3.
ct_hero Model(int64_t modelId) {
  return {.hero_id = modelId,
          .type = 2,
          .nation = 3,
          .quality = 4,
          .init_star = 3,
          .up_star = 1,
          .is_awake = modelId == awakeningModel,
          .hp = 1000,
          .atk = 200,
          .atk_count = 1,
          .cd = 1.5,
          .true_cd = 2,
          .speed = 4.5,
          .range_max = 8,
          .energy = 100,
          .skill1_id = 11,
          .skill2_id = 12,
          .skill1_unlock_level = 1,
          .skill2_unlock_level = 3};
}

struct HeroTipsGame : TipsGame {
  HeroTipsGame() {
    HeroGame::GivenSettings({});
    GivenRows<ct_hero>({Model(plainModel), Model(awakeningModel)});
    // The second skill has level 2 in each row, even below its opening at 3, so the level 1 of a
    // locked skill cannot come from here.
    GivenTable("ct_hero_level",
               "quality,level,hp_addition,atk_addition,skill1_level,skill2_level\n"
               "4,1,0,0,1,2\n4,2,10,20,2,2\n4,3,20,40,2,2\n4,4,30,60,3,2");
    // The additions are percentages of the model's value: at level 2 and star 3, health is 1000 +
    // 10% + 5% = 1150 and attack 200 + 20% + 10% = 260. At level 4 and star 6, health is 1000 +
    // 30% + 50% = 1800.
    GivenTable("ct_hero_star", "quality,star,hp_addition,atk_addition,max_level\n4,3,5,10,2\n4,6,50,50,4");
    GivenTable("ct_hero_color", "quality,star,awake,skin\n4,3,0,three\n4,5,0,five\n4,6,0,six");
    GivenRows<ct_hero_skill>({{.id = 11, .type = 1}, {.id = 12, .type = 0}});
    // Neither unlock nor open is set, so a breakdown has no line for equipment until a case opens
    // the function.
    GivenRows<ct_function_unlock>({{.ID = FUNC_UNLOCK_TYPE::heroEquip}});
  }

  static HeroState Owned(int64_t level, int64_t modelId = plainModel, bool isAwake = false) {
    HeroRecord hero{.heroId = 7, .modelId = modelId, .level = level, .star = 3};
    if (isAwake) hero.awakes = {{AwakeRoad::Skill, 1}};
    HeroGame::GivenHeroes({hero});
    return ToHeroState(HeroGame::Owned(7));
  }

  /// From the top down, each as "skin animation title number".
  static Texts Breakdown(WindowId layer = first) {
    Texts lines;
    for (const auto& child : TipIn(layer).Node("slider").getChildren()) {
      const Seen line(View(dynamic_cast<host::NEAnimNode&>(*child)));
      // A line fills the labels of its own kind, title, name or add, so joining them all yields
      // one title and one number.
      lines.push_back(fmt::format("{} {} {}{}{} {}{}", line.Skin(), line.Animation(), line.Text("title_label"),
                                  line.Text("name_label"), line.Text("add_name"), line.Text("number_label"),
                                  line.Text("add_number")));
    }
    return lines;
  }
};

// The card

TEST_CASE_FIXTURE(HeroTipsGame, "a hero's card has the star of the report, or the given one, or the model's first") {
  const BattleHero reported{.modelId = plainModel, .star = 6};
  // The first case gives both stars, and the report's 6 wins over the 5; with neither, init_star 3
  // counts.
  const std::pair<HeroTips, std::string> cases[] = {
      {{.star = 5, .reportHero = &reported}, "six"}, {{.star = 5}, "five"}, {{}, "three"}};
  for (const auto& [tips, skin] : cases) {
    // A card shown while another is open goes to the layer second, and the reads below would still
    // see the older one.
    CloseTips();
    ShowHeroTips(Icon(), plainModel, tips);
    CHECK(Shown().Skin() == skin);
    CHECK(Shown().Skin("head_anim/frame_bottom") == skin);
  }
  CHECK(Shown().Text("type_label") == "loc_commander_type_tips_2");
  CHECK(Shown().Skin("skill_anim") == "label2");
  CHECK(Shown().Skin("country_anim") == "eng");
  CHECK_FALSE(Shown().Shows("head_anim/number_label"));
  CHECK(SurvivesTouchOn("tips_head"));
  // No model has this id. The card above is still open, so another would have appeared in second.
  ShowHeroTips(Icon(), 99);
  CHECK_FALSE(IsWindowShow(second));
}

TEST_CASE_FIXTURE(HeroTipsGame, "a hero's card is kept below the top only when it extends upwards") {
  host::small::bridge.unsafeMargin = 15;
  // With its point at 60 the board ends at 60 + 300 = 360; starting at the icon's 300 it would
  // reach 600.
  ShowHeroTips(IconAt(20, 300), plainModel);  // its board is 400 by 300
  CHECK(PointOf() == Pair{430, 60});
  // Anchored at its top, the board hangs down and its height sets no limit, so the offset is
  // simply added: 450 + 50 and 300 + 2.
  ShowHeroTips(IconAt(450, 300), plainModel, {.offsetPos = {50, 2}, .bgAnchorPoint = Offset{0, 1}});
  CHECK(PointOf(second) == Pair{500, 302});
}

TEST_CASE_FIXTURE(HeroTipsGame, "in a report, the card makes room for the tip of a worn piece") {
  LayoutNode("tips_commander_equip_battle_report_popup.ani", "tips_head").size = host::Size{200, 100};
  GivenRows<ct_hero_equipment>({{.id = 1}});
  GivenRows<ct_hero_equipment_gear_addition>({{.id = 1, .gear = 1}, {.id = 15, .gear = 15}});
  GivenRows<ct_hero_equipment_config>({{.id = 4, .para = "0,99,3"}});
  // No row has cfgId 9: that slot is drawn empty at the price of one error, and the next slot is
  // drawn as usual.
  const EquipRecord piece{.id = 50, .cfgId = 1, .lvl = 1, .hpGear = 1, .atkGear = 1}, unknown{.id = 51, .cfgId = 9};
  const BattleHero withUnknownPiece{.star = 3, .equips = {unknown, piece}};
  ShowHeroTips(Icon(), plainModel, {.reportHero = &withUnknownPiece});
  CHECK(Shown().Skin("icon_anim1") == "empty");
  CHECK(Shown().Skin("icon_anim2") == "ordinary");
  CHECK(TakeErrors().size() == 1);

  for (const bool isRight : {false, true}) {
    CloseTips();
    // The report's hero is destroyed as soon as the card is open, so the presses below work only
    // if the card kept what it needs.
    auto hero = std::make_unique<BattleHero>(BattleHero{.star = 3, .equips = {{}, piece}});
    ShowHeroTips(IconAt(600, 120), plainModel, {.reportHero = hero.get(), .isRight = isRight});
    hero.reset();
    // Slot 1 holds a blank piece and slot 6 lies beyond the list of two; both look empty, and a
    // press on either leaves the card at 600.
    for (const char* slot : {"icon_anim1", "icon_anim6"}) CHECK(Shown().Skin(slot) == "empty");
    for (const int64_t emptySlot : {1, 6}) Shown().Press("icon", {.id = emptySlot});
    CHECK(PointOf() == Pair{600, 120});
    Shown().Press("icon", {.id = 2});
    CHECK(PointOf() == Pair{isRight ? 570 : 350, 120});  // the pair reaches from 150 to 570
    CHECK(Seen(TipIn(second)).Text("equip_icon/lv_lable") == "loc_hero_level(1)");
  }
}

// The numbers

TEST_CASE_FIXTURE(HeroTipsGame, "the breakdown of a plain hero has only the lines that every hero has") {
  ShowHeroAttrTips(IconAt(10, 10), Owned(2), HeroAttribute::Hp);
  CHECK(Breakdown() == Texts{"white title loc_hero_hp ", "white name loc_hero_base_attribute 1150",
                             "white add loc_level 1100", "white add loc_collection_addition_star 50",
                             "white add loc_collection_addition_stage 0", "green name loc_hero_add_attribute 0"});
  const auto& lines = TipIn().Node("slider").getChildren();
  // Six lines stand 18 apart, so the first is five steps above the last; the tip's point lies
  // higher by the same 90.
  CHECK(lines.front()->getPosition().y == 5 * 18 - 4);
  CHECK(lines.back()->getPosition().y == -4);
  CHECK(PointOf() == Pair{400, 300 + 5 * 18});
}

TEST_CASE_FIXTURE(HeroTipsGame, "the breakdown names every source that the hero and the player have") {
  using namespace host::ENUM_BUFFER_TYPE;
  // The two lists pair up by position: 33 goes to health and 21 to attack, making 1150 + 33 = 1183
  // and 260 + 21 = 281.
  GivenTable("ct_hero_awake", "hero_id,type,level,attribute_type,attribute_value\n2,1,1,1093|1094,33|21");
  GivenRows<ct_hero_skin>({{.id = 31, .hero_id = awakeningModel}, {.id = 32, .hero_id = awakeningModel}});
  GivenRows<ct_function_unlock>({{.ID = FUNC_UNLOCK_TYPE::heroEquip, .unlock = 1, .open = 1}});
  GivenRows<ct_skin_castle>({{.id = 41, .star = 3}});
  // The castle skin of star 3 takes the buffs of row 4: 4% of 1183 is 47, and 3% of 281, halved to
  // a rate per second, is 4.
  GivenRows<ct_skin_buff>({{.id = 1}, {.id = 4, .hero_hp = 4, .hero_atk = 3}});
  GivenRows<ct_vip_level>({{.vip = 2, .buff = fmt::format("{},5", BUFFER_TYPE_MAX_Hp_Up)},
                           {.vip = 2, .buff = fmt::format("{},10", BUFFER_TYPE_Attack_Up)}});
  UpdateCosmeticData(CosmeticKind::CastleSkin, {.cfgId = 41});
  gPlayerData.vipLv = 2;
  gHeroData.booksAddHpPro = 2.5;
  gHeroData.booksAddAtkPro = 20;
  // The hero below points at this model, which therefore has to outlive it.
  const ct_hero model = Model(awakeningModel);
  const HeroState hero{.heroConfig = &model, .level = 2, .star = 3};  // health 1183, attack 281
  const auto fromAwakening = [](WindowId layer) {
    const Texts lines = Breakdown(layer);
    return Texts(lines.begin() + 5, lines.end());
  };

  ShowHeroAttrDetailTips(Icon(), hero);
  CHECK(Shown().Text("attr1/addition_label") == "1183{C=#83f735}+136");
  // Attack counts per second: 281 / 2 is shown as 140, and 33% of 281, halved, as 46. The
  // awakening's 21 likewise becomes 10.
  CHECK(Shown().Text("attr2/addition_label") == "140{C=#83f735}+46");
  Shown().Press("shuxing", {.id = 1});
  CHECK(fromAwakening(second) == Texts{"white add loc_hero_waken 33", "white add loc_hero_skin 0",
                                       "white add loc_function_name_hero_equipment 0",
                                       "green name loc_hero_add_attribute 136", "green add loc_hero_collection 29",
                                       "green add loc_player_skin 47", "green add loc_vip 59"});
  Shown().Press("shuxing", {.id = 2});
  CHECK(fromAwakening(second) == Texts{"white add loc_hero_waken 10", "white add loc_hero_skin 0",
                                       "white add loc_function_name_hero_equipment 0",
                                       "green name loc_hero_add_attribute 46", "green add loc_hero_collection 28",
                                       "green add loc_player_skin 4", "green add loc_vip 14"});
}

TEST_CASE_FIXTURE(HeroTipsGame, "each of the five numbers explains itself, also when the hero is gone by then") {
  ShowHeroAttrDetailTips(Icon(), Owned(2));
  // The tip is open but its hero is gone, so the numbers and explanations must come from what it
  // kept.
  HeroGame::GivenHeroes({});
  CHECK(Shown().Text("attr3/addition_label") == "loc_info_speed(4.5){C=#83f735}");
  CHECK(Shown().Text("attr4/addition_label") == "loc_info_range(8){C=#83f735}");
  // This is true_cd, not the cd of 1.5, and it turns the 260 attack into the 130 per second below.
  CHECK(Shown().Text("attr5/addition_label") == "2{C=#83f735}");
  const char* explanations[] = {"1150", "130", "loc_hero_speed_tips", "loc_hero_range_tips", "loc_hero_atk_cd_tips"};
  for (int64_t id = 1; const char* explanation : explanations) {
    Shown().Press("shuxing", {.id = id++});
    CHECK(Shown(second).Says(explanation));
  }
  CHECK(PointOf() == Pair{500, 300});
  CHECK(PointOf(second) == Pair{500 - 77, 310});
}

// Skills

TEST_CASE_FIXTURE(HeroTipsGame, "a description reads the hero, the level of its skill and that one's buffs") {
  // The column buff fills hero.debuff, and teammatebuff fills hero.buff. Buff 9 has no row yet
  // keeps its place, so debuff[1] is nil and 21 stays at debuff[2].
  GivenTable("ct_hero_skill_level",
             "id,level,skill_count,skill_para1,buff,teammatebuff\n"
             "11,2,3,0.5,9|21,22\n11,3,4,0,,\n12,1,7,0,,");
  GivenRows<ct_new_buff>({{.id = 21, .value = "10|2.5", .duration = 1.5}, {.id = 22, .duration = 6}});
  const ct_hero model = Model(plainModel);
  const HeroRecord second{.modelId = plainModel, .level = 2, .star = 3}, third{.level = 3, .star = 3};
  // table.concat takes strings and numbers and fails on nil, so whatever may be missing is read
  // through type().
  const auto read = [&](const HeroRecord* hero, int64_t skillIdx, std::string_view values) {
    return ExecuteHeroSkillDescLuaScript(fmt::format("data = table.concat({{{}}}, ' ')", values),
                                         GetHeroSkillDescParam(model, hero, skillIdx));
  };
  CHECK(read(&second, 1, "hero.hp, hero.skill_count, hero.skill_para1, hero.cd, hero.hp_origin, hero.energy") ==
        "1150 3 0.5 1.5 1000 100");
  CHECK(read(&second, 1, "type(hero.debuff[1]), hero.debuff[2].buff_duration, hero.debuff[2].buff_value[2]") ==
        "nil 1.5 2.5");
  CHECK(read(&second, 1, "#hero.buff, type(hero.buff[1].buff_value)") == "1 nil");
  // A null hero is read at level 4 and star 6: health 1800 and skill level 3, whose skill_count is
  // 4.
  CHECK_MESSAGE(read(nullptr, 1, "hero.hp, hero.skill_count") == "1800 4", "a model is fully grown");
  CHECK_MESSAGE(read(&second, 2, "hero.skill_count") == "7", "a locked skill has level 1");
  // At hero level 3 the second skill has level 2, for which 12 has no row: the count falls back to
  // 1, the damage to 0, and cd is missing.
  CHECK_MESSAGE(read(&third, 2, "hero.skill_count, hero.skill_damage_para, #hero.buff, type(hero.cd)") == "1 0 0 nil",
                "a level without a row");
}

TEST_CASE_FIXTURE(HeroTipsGame, "the tip of a skill says at which level it opens or rises next") {
  host::small::language.texts = {{"loc_hero_skill_desc_11", "data = 'Heals ' .. hero.hp"},
                                 {"loc_hero_skill_desc_12", ""}};
  const auto name = [](int64_t level, int64_t skillId) {
    return fmt::format("loc_hero_skill_lvl_name({},loc_hero_skill_name_{})", level, skillId);
  };
  // The search runs past hero levels that change nothing: the first skill has level 2 at both 2
  // and 3, so its rise is announced for 4. The second never gets beyond 2 and counts as full at 3.
  const std::tuple<int64_t, int64_t, std::string, std::string> cases[] = {
      {2, 2, name(1, 12), "loc_hero_skill_unlock_level(3)" + name(1, 12)},
      {3, 2, name(2, 12), "loc_hero_skill_level_max"},
      {2, 1, name(2, 11), "loc_hero_skill_unlock_level(4)" + name(3, 11)}};
  for (const auto& [level, skillIdx, title, upgrade] : cases) {
    ShowHeroSkillTips(IconAt(10, 350), Owned(level), skillIdx);
    CHECK(Shown().Text("name_label") == title);
    CHECK(Shown().Text("upgrade_label") == upgrade);
  }
  CHECK(Shown().Skin() == "ordinary");
  CHECK(Shown().Text("info_label") == "loc_hero_skill_manual");
  CHECK(Shown().Text("desc_label") == "Heals 1150");
  CHECK(TipIn().PositionOf("upgrade_label").y == 10);
  // The board is 4 * 12 + 40 = 88 high, and 272 + 88 puts its top at 360.
  CHECK(PointOf() == Pair{400, 360 - (4 * 12 + 40)});

  CloseTips();
  // These rows replace the former ones, so skill 11 has none and no tip opens; without CloseTips
  // the older tip would still be showing.
  GivenRows<ct_hero_skill>({{.id = 12}});
  ShowHeroSkillTips(Icon(), Owned(2), 1);
  CHECK_FALSE(IsWindowShow(first));
}

TEST_CASE_FIXTURE(HeroTipsGame, "the first skill of a hero that can awaken shows what that adds") {
  host::small::language.texts = {{"loc_hero_skill_desc_11", "data = 'Heals'"},
                                 {"twice", "data = 'Twice{N}' .. hero.skill_count"}};
  ShowHeroSkillTips(Icon(), Owned(2, awakeningModel), 1);
  CHECK_MESSAGE(Shown().Skin() == "ordinary", "while the table has no awakening for it");

  GivenRows<ct_hero_awake>({{.hero_id = awakeningModel, .type = AwakeRoad::Skill, .level = 1, .desc = "twice"}});
  const auto heading = [&](const HeroState& hero) {
    ShowHeroSkillTips(Icon(), hero, 1);
    return Shown().Text("awaken_name_label");
  };
  CHECK(heading(Owned(2, awakeningModel)) == "loc_hero_waken_skillloc_hero_unawakened_tips");
  CHECK(heading(Owned(2, awakeningModel, true)) == "loc_hero_waken_skillloc_hero_awakened_tips");
  // A state made from the model alone counts as fully grown, and thus as awakened.
  CHECK(heading(ToHeroState(Model(awakeningModel))) == "loc_hero_waken_skillloc_hero_awakened_tips");
  CHECK(Shown().Skin() == "awaken");
  // The skill has no level rows here, so skill_count is the fallback 1.
  CHECK(Shown().Text("desc_label_1") == "Twice{N}1");
  CHECK(TipIn().PositionOf("awaken").y == 28 + 24);
  // The awakening part adds its 52 to the ordinary 88, which makes 140.
  CHECK(TipIn().SizeOf("tips_bg").height == 4 * 12 + 40 + 28 + 24);
}

}  // namespace
}  // namespace game
