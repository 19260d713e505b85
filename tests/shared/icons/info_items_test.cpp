/*
 * Checks the stat lines of an entity: which are listed, how a value and its addition are written,
 * and which tip a tap opens. For the ordinary entities, a row of their own table lists the kinds
 * of stat and ct_host_stat gives the values by level. The addition is either the gain of the next
 * level or the player's bonus. The same lines are drawn in three ways, as fixed slots, a scrolling
 * list and stacked rows.
 */
#include "shared/icons/info_items.h"
#include "host/enums.h"
#include "records/player/data_attribute_buff.h"
#include "records/player/data_player.h"
#include "tables/ct_country_model.h"
#include "tables/ct_entity_elite_unit.h"
#include "tables/ct_entity_level_common.h"
#include "tables/ct_host_stat.h"
#include "tables/ct_new_elite_army.h"
#include "tables/ct_superweapon.h"
#include "tables/ct_tips.h"
#include "tables/ct_vip_level.h"
#include "tests/records/heroes/hero_game.h"
#include "tests/support/screens.h"

namespace game {
namespace {

using namespace host::ENUM_BUFFER_TYPE;
using namespace host::ENUM_INFOTIP_TYPE;

constexpr int64_t troop = 1, building = 2, weapon = 3, nation = 1;

struct GivenStat {
  int64_t kind;
  double atLevel1, atLevel2 = 0;
};

struct InfoPanel : Game {
  InfoPanel() {
    HeroGame::GivenSettings({{17, ""}, {18, ""}, {19, ""}, {20, ""}, {21, ""}, {22, ""}});  // no handbook bonuses
    // All three use base id 10, so level 1 reads row 10 and level 2 row 11 of the entity's own
    // table.
    GivenRows<ct_country_model>({{.id = troop, .type = 1, .usa_data_id = 10},
                                 {.id = building, .type = 2, .usa_data_id = 10},
                                 {.id = weapon, .type = 3, .usa_data_id = 10}});
  }

  /// The troop, the building and the weapon all have these, and list them in both views.
  static void GivenStats(const std::vector<GivenStat>& stats) {
    std::vector<ct_host_stat> rows;
    Numbers kinds;
    for (const GivenStat& stat : stats) {
      kinds.push_back(stat.kind);
      for (const int64_t group : {troop, building, weapon}) {
        rows.push_back({group, 1, stat.kind, stat.atLevel1});
        rows.push_back({group, 2, stat.kind, stat.atLevel2});
      }
    }
    GivenRows<ct_host_stat>(rows);
    for (const char* table : {"ct_new_army", "ct_new_buildings", "ct_new_weapon"}) {
      // Row 11 has an empty level_info, so an upgrade from level 2 has nothing to list. Kinds 3
      // and 5 would give the lines "10,3|5,3|5" and "11,3|5,".
      GivenTable(table, fmt::format("id,content_info,level_info\n10,{0},{0}\n11,{0},", fmt::join(kinds, "|")));
    }
  }

  /// What the fixed slots show, each as "value addition".
  Texts Slots(const InfoItems& items) const {
    ShowInfoSlots(panel, items);
    Texts slots;
    // The panel's animation is named by the number of slots in use. std::stoi throws on a name
    // that does not start with a number, so an empty panel must have a numeric name too.
    for (int64_t slot = 1; slot <= std::stoi(Seen(panel).Animation()); ++slot) {
      const Seen texts(panel.At("info_anim", slot));
      slots.push_back(texts.Text("number_label") + " " + texts.Text("add_label"));
    }
    return slots;
  }

  Seen StackedRow(size_t index) const {
    return Seen(View(dynamic_cast<host::NEAnimNode&>(*node->getChildren().at(index))));
  }

  const std::shared_ptr<host::NEAnimNode> node = host::NEAnimNode::createNodeFromFile("panel.ani");
  const View panel{*node};
};

TEST_CASE_FIXTURE(InfoPanel, "each kind of stat is written in its own way, with what the next level adds") {
  // Hit points are cut, not rounded: 1200.9 shows 1,200, and the gain 2450 - 1200.9 = 1249.1 shows
  // 1249. A gain below 1, such as 10 to 10.6, is left out. In doubles 2.3 - 1.3 falls just short
  // of 1, yet must show +1. Speed and range give the next level's full value instead of the
  // difference.
  const std::pair<GivenStat, std::string> cases[] = {
      {{INFOTIP_UNIT_HP, 1200.9, 2450}, "1,200 +1249"},
      {{INFOTIP_UNIT_HP, 1.3, 2.3}, "1 +1"},
      {{INFOTIP_UNIT_HP, 10, 10.6}, "10 "},
      {{INFOTIP_UNIT_EXP, 5, 1800.5}, "+1800 "},
      {{INFOTIP_BULLET_TIMECONTINUE, 1000.5, 1002.5}, "1000.5loc_second +2loc_second"},
      {{INFOTIP_UNIT_TRAINTIME, 20, 20.6}, "20loc_second loc_second"},
      {{INFOTIP_BUILD_PROTECTED, 15, 20}, "15% +5%"},
      {{INFOTIP_UNIT_MOVESPEED, 2.5, 3}, "loc_info_speed(2.5) loc_info_speed(3)"},
      {{INFOTIP_BULLET_FIRERANGE_MINI, 4, 4}, "loc_info_range(4) loc_info_range(4)"},
      {{INFO_BUILDING_DURING_TIME, 2, 5}, "02:00:00 03:00:00"}};
  for (const auto& [stat, text] : cases) {
    GivenStats({stat});
    // Buildings are left out here because their upgrade drops the stats that do not rise.
    for (const int64_t group : {troop, weapon}) CHECK(Slots({group, nation, 1, true}) == Texts{text});
    CHECK(Seen(panel).Text("info_anim1/icon_name") == fmt::format("loc_info_{}", stat.kind));
  }
}

TEST_CASE_FIXTURE(InfoPanel, "the upgrade of a building lists only what rises, and its experience") {
  // 15 to 15 and 10 to 10.6 are dropped, 100 to 101 stays, and experience stays although it does
  // not rise.
  GivenStats({{INFOTIP_BUILD_PROTECTED, 15, 15},
              {INFOTIP_BUILD_HP, 100, 101},
              {INFOTIP_BULLET_DAMAGE, 10, 10.6},
              {INFOTIP_BUILD_EXP, 8, 8}});
  CHECK(Slots({.groupId = building, .nation = nation, .isUpgrade = true}) == Texts{"100 +1", "+8 "});
  CHECK(Slots({building, nation}).size() == 4);

  // The superweapon's own list takes the place of the building's, and a kind without a row in
  // ct_host_stat shows as 0.
  GivenRows<ct_superweapon>({{.id = 5, .content_info = fmt::format("{}|{}", INFOTIP_BUILD_HP, INFOTIP_UNIT_HP)}});
  CHECK(Slots({.groupId = building, .nation = nation, .sWeaponId = 5}) == Texts{"100 ", "0 "});
}

TEST_CASE_FIXTURE(InfoPanel, "what has no row or lists no stats leaves the panel empty") {
  GivenStats({{INFOTIP_UNIT_HP, 1}});
  // Three ways to find nothing: no ct_country_model row, no table row for level 3, which would be
  // id 12, and the empty level_info of row 11.
  CHECK(Slots({.groupId = 99, .nation = nation}).empty());
  CHECK(Slots({.groupId = troop, .nation = nation, .level = 3}).empty());
  CHECK(Slots({.groupId = troop, .nation = nation, .level = 2, .isUpgrade = true}).empty());
}

TEST_CASE_FIXTURE(InfoPanel, "outside an upgrade, a stat shows the player's bonus with its sign and without a unit") {
  GivenStats({{INFOTIP_UNIT_HP, 200}, {INFOTIP_BULLET_DAMAGE, 50}, {INFOTIP_BUILD_PROTECTED, 15}});
  CHECK(Slots({troop, nation}) == Texts{"200 ", "50 ", "15% "});
  // These bonuses are shown as given, 30 and -4, not worked out as a share of 200 or 50.
  gAttributeBuff.alncBenefits = {{1, {.buffType = BUFFER_TYPE_ATTACK_HP, .value = 30}},
                                 {2, {.buffType = BUFFER_TYPE_ATTACK, .value = -4}}};
  CHECK(Slots({troop, nation}) == Texts{"200 +30", "50 -4", "15% "});
}

TEST_CASE_FIXTURE(InfoPanel, "an elite troop has its own bonuses only once it is unlocked") {
  constexpr int64_t elite = 4;
  GivenRows<ct_country_model>({{.id = elite, .type = 5, .usa_data_id = 10, .entity_id = "tank"}});
  // Row 11, that of level 2, lists nothing, so the kinds must come from row 10.
  GivenRows<ct_new_elite_army>({{.id = 10, .content_info = std::to_string(INFO_ELITE_ARMY_HP)}, {.id = 11}});
  GivenRows<ct_entity_elite_unit>({{"tank"}});
  GivenRows<ct_entity_level_common>({{"tank", 2, 800}});
  // The 5 acts as a percentage of the stat: 800 * 5 / 100 = 40.
  GivenRows<ct_vip_level>({{.vip = 1, .buff = fmt::format("{},5", ENUM_BUFFER_TYPE::BUFFER_TYPE_ELITE_HP)}});
  gPlayerData.vipLv = 1;
  CHECK(Slots({.groupId = elite, .nation = nation, .level = 2}) == Texts{"800 "});
  CHECK(Slots({.groupId = elite, .nation = nation, .level = 2, .eliteArmyIsUnlock = true}) == Texts{"800 +40"});
}

TEST_CASE_FIXTURE(InfoPanel, "the scrolling list is made once and shows the level that it was last given") {
  GivenStats({{INFOTIP_UNIT_HP, 200, 260}, {INFOTIP_BULLET_DAMAGE, 50, 55}});
  ShowInfoList(Row(panel, std::nullopt), {troop, nation, 1});
  ShowInfoList(Row(panel, std::nullopt), {troop, nation, 2});
  CHECK(node->getChildren().size() == 1);
  CHECK(Seen(panel).RowCount() == 2);
  CHECK(Seen(panel).Row(1).Text("info_anim1/number_label") == "55");
}

TEST_CASE_FIXTURE(InfoPanel, "stacked rows stand around the panel's origin, and higher with a bonus of buildings") {
  // Three rows centred on 0 end at 16 and -16. A bonus on one of them raises the first row to 24.
  GivenStats({{INFOTIP_BUILD_HP, 100}, {INFOTIP_BUILD_PROTECTED, 15}, {INFOTIP_BULLET_DAMAGE, 10}});
  ShowInfoRows(panel, {building, nation});
  CHECK(StackedRow(0).Node().getPosition().y == 16);
  CHECK(StackedRow(2).Node().getPosition().y == -16);

  gAttributeBuff.alncBenefits = {{1, {.buffType = BUFFER_TYPE_BUILD_PROTECTED, .value = 5}}};
  ShowInfoRows(panel, {building, nation});
  // Drawing again replaces the three rows; otherwise six would be left.
  CHECK(node->getChildren().size() == 3);
  CHECK(StackedRow(0).Node().getPosition().y == 24);
  CHECK(StackedRow(1).Text("resAnim/prop1NumLabel") == "15%");
  CHECK(StackedRow(1).Text("resAnim/prop1AddLabel") == "+5");
}

TEST_CASE_FIXTURE(InfoPanel, "a tap on a stat shows the first tip that explains it, if there is one") {
  constexpr int64_t sheet = host::ENUM_SHEET_ID::SHEET_ID_CT_INFO;
  // Tip 1 belongs to another sheet. Tips 3 and 2 both match, and the one that stands first in the
  // table wins, not the one with the lower id.
  GivenRows<ct_tips>({{.id = 1, .sheet_id = sheet + 1, .model_id = INFOTIP_UNIT_HP},
                      {.id = 3, .sheet_id = sheet, .model_id = INFOTIP_UNIT_HP},
                      {.id = 2, .sheet_id = sheet, .model_id = INFOTIP_UNIT_HP}});
  GivenStats({{INFOTIP_BULLET_DAMAGE, 50}, {INFOTIP_UNIT_HP, 200}});
  // Each subcase draws in one way and tells where the stat at an index can be tapped, so that the
  // presses and checks below serve all three.
  std::function<host::NEAnimNode&(int64_t index)> placeOf;
  std::string_view button = "queren";
  SUBCASE("in fixed slots") {
    ShowInfoSlots(panel, {troop, nation});
    placeOf = [&](int64_t index) -> auto& { return panel.At("info_btn", index + 1).Node(); };
  }
  SUBCASE("in the list") {
    ShowInfoList(Row(panel, std::nullopt), {troop, nation});
    placeOf = [&](int64_t index) -> auto& { return Seen(panel).Row(index).Node("info_btn1"); };
  }
  SUBCASE("in stacked rows") {
    ShowInfoRows(panel, {troop, nation});
    placeOf = [&](int64_t index) -> auto& { return StackedRow(index).Node(); };
    button = "whatever";
  }
  // Stat 0 has no tip, so its tap must add nothing, and the one tip stands at the node of stat 1.
  for (const int64_t index : {0, 1}) host::small::PressButton(placeOf(index), button);
  const auto& shown = host::small::anchors.gameTips;
  REQUIRE(shown.size() == 1);
  CHECK(shown[0].tipId == 3);
  CHECK(shown[0].node == &placeOf(1));
}

}  // namespace
}  // namespace game
