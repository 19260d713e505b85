/*
 * Checks how bonuses from tables and server messages are summed for a building's health and for
 * VIP functions. Tables give the bonuses of nation, chips, skins and VIP levels; messages bring
 * the alliance's bonuses, the chips worn and the VIP level. The sources are sized so that a wrong
 * total shows which one is missing or counted twice. In a visited city the same function reads the
 * owner's values instead of the player's. The last cases use the VIP tables alone.
 */
#include "records/player/data_attribute_buff.h"
#include "host/small/world/city.h"
#include "host/small/world/scenes.h"
#include "protocol/module_13_technology.h"
#include "records/player/data_item.h"
#include "records/player/data_player.h"
#include "tables/ct_country_gift.h"
#include "tables/ct_equip_chip.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_new_buff.h"
#include "tables/ct_skin_buff.h"
#include "tables/ct_vip.h"
#include "tables/ct_vip_level.h"
#include "tests/support/game.h"

namespace game {
namespace {

using namespace ENUM_BUFFER_TYPE;
using namespace host::ENUM_BUFFER_TYPE;
constexpr int64_t health = BUFFER_TYPE_DEFINE_HP;
// The item named by cost_item in the chip rows below, where "501,4" means four of it.
constexpr int64_t chipPart = 501;

/// Every source of a bonus on the health of buildings gives another digit of it.
struct Bonuses : Game {
  Bonuses() {
    GivenRows<ct_country_gift>({{.country_id = 1, .buff_id = 1}, {.country_id = 2, .buff_id = 2}, {.country_id = 3}});
    // Types and values are parallel lists split at the bar: buff 1 gives 30 to the first type, 5
    // to health and 11 to type 1085.
    GivenRows<ct_new_buff>(
        {{.id = 1, .buff_type = fmt::format("{}|{}|1085", BUFFER_TYPE_BUILD_DEAD_ENERGY, health), .value = "30|5|11"},
         {.id = 2, .buff_type = fmt::format("{}|1085", health), .value = "7|22"}});
    const std::string chipBuffs = fmt::format("{}|{}", BUFFER_TYPE_ATTACK, health);
    GivenRows<ct_equip_chip>(
        {{.position = 1, .level = 1, .cost_item = "501,4", .attribute_type = chipBuffs, .attribute_value = "1|10"},
         {.position = 1, .level = 2, .cost_item = "501,9", .attribute_type = chipBuffs, .attribute_value = "1|20"},
         {.position = 2, .level = 1, .attribute_type = chipBuffs, .attribute_value = "1|30"}});
    // Here a comma joins a type to its value: VIP level 1 adds 100 percent of health, level 2 adds
    // 200.
    GivenRows<ct_vip_level>(
        {{.vip = 1, .buff = fmt::format("{},100", health)}, {.vip = 2, .buff = fmt::format("{},200", health)}});
  }
};

TEST_CASE_FIXTURE(Bonuses, "the nation, the alliance, chips, skins and the VIP level add up") {
  CHECK(getBuildOrArmyInfoBuff2(1000, health) == 50);
  CHECK_MESSAGE(getBuildOrArmyInfoBuff2(1000, BUFFER_TYPE_BUILD_DEAD_ENERGY) == 30, "an amount, not a percentage");

  ServerSends(21183, Message21183{{{1, {.buffType = health, .value = 3}}, {2, {.buffType = health, .value = 999}}}});
  // Bonus 2 is replaced by key, so its 999 is gone, and the 999 for attack does not touch health.
  // The message with code 1 is ignored and bonus 1 stays. Nation 50, a plain amount of 3 and a
  // rate of 0.02 * 1000 = 20 make 73.
  ServerSends(21183, Message21183{{{2, {.buffType = health, .valueType = 1, .value = 0.02}},
                                   {3, {.buffType = BUFFER_TYPE_ATTACK, .value = 999}}}});
  ServerSends(21183, Message21183{{{1, {}}}}, /*code=*/1);
  CHECK(getBuildOrArmyInfoBuff2(1000, health) == 73);

  // Chips add 20 and 30 percent, VIP level 1 adds 100: 73 + 500 + 1000 = 1573. The chip at
  // position 3 has no row and adds nothing.
  ServerSends(11101, Message11101{.playerInfo = PlayerInfo{.vipLv = 1}, .techEquipList = {{1, 2}, {2, 1}, {3, 77}}});
  CHECK(getBuildOrArmyInfoBuff2(1000, health) == 1573);
  GivenRows<ct_skin_buff>({{.id = 1, .building_atk = 1, .building_hp = 1000}});
  CHECK(getBuildOrArmyInfoBuff2(1000, health) == 11573);

  // The reset drops alliance, chips and VIP level. The nation's 50 and the skin's 10000 come from
  // tables and remain.
  ResetPlayerRecords();
  CHECK_MESSAGE(getBuildOrArmyInfoBuff2(1000, health) == 10050, "only what the tables give everybody is left");
  host::small::player.nation = 3;
  CHECK_MESSAGE(getBuildOrArmyInfoBuff2(1000, health) == 10000, "a gift without a buff gives nothing");
}

TEST_CASE_FIXTURE(Bonuses, "in a visited city its owner's bonuses count, and none of the one visited before") {
  GivenRows<ct_skin_buff>({{.id = 1, .building_hp = 1000}});
  // Received at home, the message changes nothing yet; its values count once the scene is a
  // visited city.
  ServerSends(
      11122,
      Message11122{
          .nation = 2, .alncBenefits = {{1, {.buffType = health, .value = 4}}}, .techEquipList = {{2, 1}}, .vipLv = 2});
  CHECK(getBuildOrArmyInfoBuff2(1000, health) == 10050);

  host::small::EnterScene(host::SCENE_TYPE::SCENE_VISIT_CITY);
  // Nation 70, alliance 4, chip 300 and VIP level 2000 make 2374. The player's skin bonus of 10000
  // is left out.
  CHECK(getBuildOrArmyInfoBuff2(1000, health) == 2374);
  // This type keeps to the player's own nation even here: 11 percent from buff 1, not the 22 of
  // the owner's nation.
  CHECK(getBuildOrArmyInfoBuff2(100, BUFFER_TYPE_ALWAYS_OWN) == 11);

  // The next city's message replaces the whole record, so only the 5 percent of nation 1 is left.
  ServerSends(11122, Message11122{.nation = 1});
  CHECK(getBuildOrArmyInfoBuff2(1000, health) == 50);
}

TEST_CASE_FIXTURE(Bonuses, "a chip at level 0 works once the function is open and the armory stands") {
  const ZULBuilding armory{
      .id = 1, .modelId = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_SoldierCenter, .level = 1};
  GivenRows<ct_function_unlock>({{.ID = FUNC_UNLOCK_TYPE::equipChip, .unlock = 1, .unlock_para = 5, .open = 1}});
  // The message names no level for the chip, yet it is read as level 1.
  ServerSends(11101, Message11101{.techEquipList = {{.pos = 1}}});
  CHECK(GetTechEquipLevelByPos(1) == 1);

  // The case runs once for each subcase, each meeting just one of the two conditions. The chip
  // must add nothing until both hold; then its 10 percent turns 50 into 150.
  SUBCASE("no armory") { host::small::player.level = 5; }
  SUBCASE("locked") { host::small::city.buildings = {armory}; }
  CHECK(getBuildOrArmyInfoBuff2(1000, health) == 50);

  host::small::player.level = 5;
  host::small::city.buildings = {armory};
  CHECK(getBuildOrArmyInfoBuff2(1000, health) == 150);
}

TEST_CASE_FIXTURE(Bonuses,
                  "an upgrade of a chip costs what its old level names, once, and nothing when it is refused") {
  UpdatePlayerItems({{.itemId = chipPart, .count = 20}}, {});
  int done = 0;
  RequestEquipChipUp(1, [&] { ++done; });
  // Dropped while the first request waits, so the cost is taken once.
  RequestEquipChipUp(1, [&] { ++done; });
  CHECK(Answer<Protocol1302>({.equipment = TechEquipment{.pos = 1, .level = 2}}).pos == 1);
  CHECK(WaitingRequests().empty());

  RequestEquipChipUp(1, [&] { ++done; });
  // A refusal leaves level and items alone: 20 - 4 = 16, without the 9 that level 2 would cost.
  Refuse<Protocol1302>();
  CHECK(done == 1);
  CHECK(GetTechEquipLevelByPos(1) == 2);
  CHECK(GetItemNum(chipPart) == 16);
}

TEST_CASE_FIXTURE(Game, "a VIP level's rows are summed as a rate or a count, or only allow something") {
  GivenRows<ct_vip_level>({{.vip = 2, .buff = "1030,2.5"},
                           {.vip = 2, .buff = "1030,5"},
                           {.vip = 2, .buff = "1088,2"},
                           {.vip = 2, .buff = "1088,3"},
                           {.vip = 2, .buff = "1090,0"},
                           {.vip = 2}});
  // Rates add up to 7.5 percent of 200, which is 15. Counts ignore the base: 2 + 3 = 5. A type
  // that only allows something gives 1 though its row says 0, and a level without rows gives 0.
  // The row without a buff is skipped.
  CHECK(GetVipBuffValue(200, BUFFER_TYPE_ELITE_ATTACK, 2) == 15);
  CHECK(GetVipBuffValue(200, BUFFER_TYPE_PVP_TIMES, 2) == 5);
  CHECK(GetVipBuffValue(200, BUFFER_TYPE_BATTLE_SPEED, 2) == 1);
  CHECK(GetVipBuffValue(200, BUFFER_TYPE_BATTLE_SPEED, 3) == 0);

  gPlayerData.vipLv = 2;
  CHECK(IsVipFuncOpen(BUFFER_TYPE_BATTLE_SPEED));
  CHECK(IsVipFuncOpen(BUFFER_TYPE_PVP_TIMES));
  // A rate is no function to be opened, even though this level has a bonus of that type.
  CHECK_FALSE(IsVipFuncOpen(BUFFER_TYPE_ELITE_ATTACK));

  GivenRows<ct_vip_level>({{.vip = 2, .buff = "1088,1"}});
  CHECK_MESSAGE(GetVipBuffValue(200, BUFFER_TYPE_PVP_TIMES, 2) == 1, "a new table is read anew");
}

TEST_CASE_FIXTURE(Game, "the player is told the first VIP level above his that allows something, however high") {
  // The levels are out of order on purpose: the answer has to be the lowest fitting number above
  // 2, which is 14, and not the first fitting row, 15.
  GivenRows<ct_vip>({{.id = 15}, {.id = 1}, {.id = 2}, {.id = 14}});
  GivenRows<ct_vip_level>({{.vip = 1, .buff = "1091,1"}, {.vip = 15, .buff = "1091,1"}, {.vip = 14, .buff = "1091,1"}});
  gPlayerData.vipLv = 2;
  CHECK(GetVipFuncLevel(BUFFER_TYPE_INSTANCE_QUICK) == 14);
  CHECK(GetVipFuncLevel(BUFFER_TYPE_LEAVE_MESSAGE) == 0);

  // Level 1 has the function and level 2 does not, so a level's rights are not inherited by those
  // above it.
  CHECK_FALSE(IsVipFuncOpen(BUFFER_TYPE_INSTANCE_QUICK));
  CHECK_FALSE(IsVipFuncOpen(BUFFER_TYPE_LEAVE_MESSAGE, /*showTip=*/true));
  CHECK_FALSE(IsVipFuncOpen(BUFFER_TYPE_INSTANCE_QUICK, /*showTip=*/true));
  // Three refusals give a single toast: the first call did not ask for one, and the second
  // function is found at no level, so there is none to name.
  REQUIRE(host::small::toasts.Texts() == Texts{"loc_vip_unlock_tips(14)"});
  CHECK(host::small::toasts.back().isWarning);
}

}  // namespace
}  // namespace game
