/*
 * Checks which skins a hero model has, what they give, and how they are activated, raised and put
 * on. The fixture describes four skins of two models and the levels of two of them; cases store
 * owned levels through UpdateHeroSkinList or the replies 3430 and 3431, then read the skins back.
 * The shown lines and the celebration windows are checked from the same rows. The last case deals
 * with cosmetics, whose summed stars choose a row of bonuses.
 */
#include "records/heroes/data_hero_skin.h"
#include "host/anim_node.h"
#include "records/player/data_cosmetic.h"
#include "screens/heroes/growth/windows_hero_success.h"
#include "tables/ct_skin_castle.h"
#include "tests/records/heroes/hero_game.h"
#include "tests/support/screens.h"

namespace game {
namespace {

using HeroAttribute::Attack;
using HeroAttribute::Hp;
constexpr int64_t plain = 13, winter = 11, desert = 12, otherPlain = 21, shard = 900;

struct Skins : HeroGame {
  Skins() {
    GivenRows<ct_hero>({{.hero_id = 1, .slg_model = "own.ani"}});
    // A shard_id of -1 marks a default skin. In the attribute lists the second number says how a
    // value is shown: 0 as a plain number, 1 as a percentage and 2 not at all.
    GivenTable("ct_hero_skin", R"(id,hero_id,order,shard_id,model_name,slg_model,attribute_list,soldier_attribute
11,1,2,900,winter.ani,winter_map.ani,"1093,0|1094,1|1103,2","1001,1,7|1002,0"
12,1,3,901,desert.ani,,"1093,0",
13,1,1,-1,plain.ani,,,
21,2,1,-1,other.ani,,,)");
    // The values match the attribute lists by position, so 12.5 belongs to the second entry, 1094.
    // The levels of skin 11 stand in reverse, so a lookup must go by level and not by row.
    GivenTable("ct_hero_skin_level", R"(id,level,shard_num,attribute_num,soldier_attribute_num
11,2,20,200|12.5|9,3|4
11,1,10,100|5|9,1|2
12,1,10,30,)");
  }

  static Numbers IdsOf(const std::vector<HeroSkin>& skins) {
    Numbers ids;
    for (const HeroSkin& skin : skins) ids.push_back(skin.cfg->id);
    return ids;
  }
};

TEST_CASE_FIXTURE(Skins, "a model's skins come in their order, and a hero without a choice wears the first") {
  CHECK(IdsOf(GetHeroSkinList(1)) == Numbers{plain, winter, desert});
  // Model 0 stands for all models, and the skins then come by id instead of by their order column.
  CHECK(IdsOf(GetHeroSkinList(0)) == Numbers{winter, desert, plain, otherPlain});
  CHECK(HasHeroSkins(1));
  CHECK_FALSE(HasHeroSkins(2));

  CHECK(GetHeroSkinAni({.modelId = 1}) == "plain.ani");
  CHECK(GetHeroSkinAni({.modelId = 1, .skinId = desert}) == "desert.ani");
  CHECK(GetHeroCurSkinId({.modelId = 3}) == 0);
  CHECK(GetHeroMapAni(1, winter) == "winter_map.ani");
  CHECK(GetHeroMapAni(1, 0) == "own.ani");
}

TEST_CASE_FIXTURE(Skins, "default skins are owned at level 1, whatever the server says") {
  // Even an empty roster update is enough to give the default skins.
  UpdateHeroesData({});
  CHECK(GetHeroSkinById(otherPlain)->level == 1);
  CHECK(GetHeroSkinById(winter)->level == 0);

  // The level 3 sent for a default skin is ignored. A skin without a row is kept in the store, but
  // looking it up gives nothing.
  UpdateHeroSkinList({{plain, 3}, {99, 1}});
  CHECK(GetHeroSkinById(plain)->level == 1);
  CHECK(gHeroData.heroSkins.contains(99));
  CHECK_FALSE(GetHeroSkinById(99));
}

TEST_CASE_FIXTURE(Skins, "of two skins that give an attribute the one stored last counts") {
  // Both skins give Hp, 200 from winter and 30 from desert. The later one replaces the earlier, so
  // the total is 30 and not 230; Attack comes from winter alone.
  UpdateHeroSkinList({{winter, 2}, {desert, 1}});
  CHECK(GetHeroSkinTotalAttr(1, Hp) == 30);
  CHECK(GetHeroSkinTotalAttr(1, Attack) == 12.5);
  CHECK(GetHeroSkinTotalAttr(1, 1103) == 0);  // of a kind that is no number

  UpdateHeroSkinList({{winter, 1}, {desert, 5}});  // a level without a row gives nothing
  CHECK(GetHeroSkinTotalAttr(1, Hp) == 100);
}

TEST_CASE_FIXTURE(Skins, "a skin is activated and raised for shards, and can rise while it has them and a level left") {
  GivenItems({{shard, 29}});
  // The 29 shards would pay for the activation, but a skin that is not owned does not count as
  // able to rise.
  CHECK_FALSE(GetHeroSkinById(winter)->isUp);  // not owned

  RequestHeroSkinUp(winter, 1);
  CHECK(Answer<Protocol3430>() == Protocol3430{.id = winter, .expectLvl = 1});
  // Activation took 10, which leaves 19, one short of the 20 for level 2.
  CHECK(GetItemNum(shard) == 19);
  CHECK_FALSE(GetHeroSkinById(winter)->isUp);
  GivenItems({{shard, 20}});
  CHECK(GetHeroSkinById(winter)->isUp);

  GivenItems({{shard, 120}});
  RequestHeroSkinUp(winter, 2);
  ForgetEvents();
  // The reply is empty, so the new level comes from the request that was sent.
  Answer<Protocol3430>();
  CHECK(CountEvents(host::EVENT_TYPE::e_event_ctype_garrison_herodata_to_player) == 1);  // its heroes are stronger
  CHECK(GetItemNum(shard) == 100);
  CHECK(GetHeroSkinTotalAttr(1, Hp) == 200);
  // The 100 shards left do not help, because the table has no level 3.
  CHECK_FALSE(GetHeroSkinById(winter)->isUp);
}

TEST_CASE_FIXTURE(Skins, "only the hero that was sent changes its skin") {
  GivenHeroes({{.heroId = 5, .modelId = 1}, {.heroId = 6, .modelId = 1}});
  RequestHeroSkinOpen(5, winter);
  Answer<Protocol3431>();
  // Hero 6 has the same model and keeps the default skin, so the choice belongs to the hero and
  // not to the model.
  CHECK(Numbers{GetHeroCurSkinId(Owned(5)), GetHeroCurSkinId(Owned(6))} == Numbers{winter, plain});
}

TEST_CASE_FIXTURE(Skins, "the lines of a skin show numbers and percentages, and name the troop that profits") {
  // The third number of soldier attribute 1001 is 7; that row leads to army 70, whose name key is
  // put before the description.
  GivenTable("ct_country_model", "id,type,usa_data_id,usa_army_country_id\n7,1,70,70");
  GivenTable("ct_new_army_country", "id,namekey\n70,loc_tank");
  CHECK(GetHeroCurSkinAttr(winter, 2) == std::vector<HeroSkinAttr>{{"bufftype_desc_1093", "+200"},
                                                                   {"bufftype_desc_1094", "+12.50%"},
                                                                   {"bufftype_desc_1103", ""},
                                                                   {"loc_tankbufftype_desc_1001", "+3.00%"},
                                                                   {"bufftype_desc_1002", "+4"}});
  CHECK(GetHeroCurSkinAttr(desert, 1).size() == 1);
  CHECK(GetHeroCurSkinAttr(winter, 3).empty());
}

TEST_CASE_FIXTURE(Skins, "an activation and a raise have their own celebrations") {
  StandInFor(WindowId::HeroSkinActive);
  StandInFor(WindowId::HeroSkinUp);
  OpenHeroSkinActOrUpView(winter, 1);
  CHECK(ParamsOf<HeroSkinActiveParams>().skinId == winter);
  CHECK_FALSE(IsWindowShow(WindowId::HeroSkinUp));
  OpenHeroSkinActOrUpView(winter, 2);
  CHECK(ParamsOf<HeroSkinUpParams>().skinLevel == 2);
}

TEST_CASE_FIXTURE(HeroGame, "the stars of cosmetics choose the row after their sum, and none beyond the table") {
  // Without any stars the sum is 0 and chooses row 1. The eight values all differ, so a getter
  // that read the wrong column would fail.
  GivenTable("ct_skin_buff",
             "id,hero_hp,hero_atk,elite_hp,elite_atk,building_hp,building_atk,troop_hp,troop_atk\n"
             "1,1,2,3,4,5,6,7,8.5");
  CHECK(std::vector{GetCitySkinAddHpPro(), GetHeroSkinAddAtkPro(), GetSkinAddEliteHpPro(), GetSkinAddEliteAtkPro(),
                    GetSkinAddBuildingHpPro(), GetSkinAddBuildingAtkPro(), GetSkinAddArmyHpPro(),
                    GetSkinAddArmyAtkPro()} == std::vector<double>{1, 2, 3, 4, 5, 6, 7, 8.5});

  GivenRows<ct_skin_castle>({{.id = 41, .star = 1}});
  // One star makes the sum 1 and asks for row 2, which the table does not have, so the bonus falls
  // to 0.
  UpdateCosmeticData(CosmeticKind::CastleSkin, {.cfgId = 41});
  CHECK(GetCitySkinAddHpPro() == 0);
}

}  // namespace
}  // namespace game
