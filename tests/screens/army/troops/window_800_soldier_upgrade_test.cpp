// The armory and its window of one technology.
#include "core/timeutils.h"
#include "host/event_classes.h"
#include "host/small/commands.h"
#include "protocol/module_13_technology.h"
#include "records/player/data_item.h"
#include "records/player/data_player.h"
#include "screens/army/troops/window_800_soldier_upgrade_list.h"
#include "tests/screens/army/army_game.h"

namespace game {
namespace {

using host::small::city;
using host::small::commands;

// A technology is a model id with its level, and all five start at 1. Gold and diamonds are
// plentiful, so a refusal has to come from levels, items or the state of the armory.
struct Armory : ArmyGame {
  Armory() {
    Build(60, armory);
    city.technologies = {{infantry, 1}, {tanks, 1}, {artillery, 1}, {barracks, 1}, {weapon, 1}};
    host::small::player.gold = host::small::player.diamond = 1000;
  }
  static Seen Open(const SoldierUpgradeListParams& params = {}) {
    OpenWindow(params);
    return Seen(WindowId::SoldierUpgradeList);
  }
};

TEST_CASE_FIXTURE(Armory, "a technology's tile says what keeps it from being raised") {
  // Going from level 1 to 2 now needs an armory of level 4, which is the first refusal below.
  city.technologyNeeds[infantry] = {.unlockLevel = {1, 4}};
  const Seen seen = Open({.sliderId = weapon});
  // A row has four tiles, so five technologies leave the weapon alone in the second row.
  CHECK(seen.RowCount() == 2);
  CHECK_FALSE(seen.Row(1).Shows("item_anim2"));
  CHECK(LastEvent<host::event_trigger_layer_focus_button>().value().m_pButtonNode.get() ==
        &seen.Row(1).Node("item_anim1"));

  // The focus on the weapon is given once, at the opening. A later change of the technologies
  // refreshes the list but must not point the player there again.
  ForgetEvents();
  seen.Row(1).Press("item", {.at = "item_btn1"});
  PushEvent(host::EVENT_TYPE::e_event_army_technology_modify);
  CHECK_FALSE(LastEvent<host::event_trigger_layer_focus_button>());
  CloseWindow(WindowId::SoldierUpgrade);

  const std::pair<const char*, const char*> refusals[] = {{"loc_armory_level_need(4)", "loc_remind_armory_update(4)"},
                                                          {"loc_level_max", "loc_remind_level_max"},
                                                          {"loc_hqlevel_need(9)", "loc_remind_armory_unlock(9)"}};
  // The tile number is raised only inside the press, after the label was read with the same
  // number.
  for (int64_t tile = 1; const auto& [label, toast] : refusals) {
    CHECK(seen.Row(0).Text(fmt::format("item_anim{}/unlock_label", tile)) == label);
    seen.Row(0).Press("item", {.at = fmt::format("item_btn{}", tile++)});
    CHECK(LastToast() == toast);
  }

  seen.Row(0).Press("xinxi", {.at = "item_anim2"});
  CHECK(Seen(WindowId::SoldierUpgrade).Text("title/title_label") == "loc_level_max_title(name12)");
  StandInFor(static_cast<WindowId>(host::WINDOW_TYPE::WINDOW_BUILDING_INFO));
  // Tile 4 stands for the barracks, a building, so its info button asks the host for a window by
  // command and does not open SoldierUpgrade.
  seen.Row(0).Press("xinxi", {.at = "item_btn4"});
  CHECK(commands.Contains(fmt::format("OpenInfoWindow({}, 60, 1, true)", barracks)));
}

TEST_CASE_FIXTURE(Armory, "a research needs its items and an armory that is not being upgraded") {
  const Seen list = Open();
  list.Row(1).Press("item", {.at = "item_btn1"});
  const Seen seen(WindowId::SoldierUpgrade);
  CHECK(seen.Skin("res_anim/res_anim2") == "drawing");
  seen.Press("shijian");
  CHECK(LastToast() == "loc_commander_item_not_enough");

  ModifyItemNum(blueprint, 2);
  // The state is changed behind the open window, which therefore has to look at the armory when
  // the button is pressed.
  city.Building(60)->state = host::BUILDING_STATE::kBuildingState_Levelup;
  seen.Press("zuanshi");
  CHECK(LastToast() == "loc_remind_11");
  city.Building(60)->state = host::BUILDING_STATE::kBuildingState_Normal;
  // Diamonds finish the research at once, so both the window and the list behind it show the
  // highest level without a wait.
  seen.Press("zuanshi");
  CHECK(seen.Text("specifics_label") == "loc_level_max_content");
  CHECK(list.Row(1).Text("item_anim1/unlock_label") == "loc_level_max");

  seen.Press("fanhui");
  list.Row(0).Press("item", {.at = "item_btn4"});
  CHECK(seen.Text("res_anim/res_anim1/number_label") == "60");
  // Research that takes time is handed to the host as a command, and the list closes with it.
  seen.Press("shijian");
  CHECK(commands.Contains(fmt::format("startUpgrade({})", barracks)));
  CHECK_FALSE(IsWindowShow(WindowId::SoldierUpgradeList));
}

TEST_CASE_FIXTURE(Armory, "the chips count down to their day, and then rise for items") {
  // Position 2 has two levels, and leaving the first costs 3 of item 900. Attribute 9 appears only
  // at the second.
  GivenTable("ct_equip_chip",
             "position,level,attribute_type,attribute_value,cost_item\n"
             "2,1,7|8,0.1|1,\"900,3\"\n2,2,7|9|8,0.3|1|2,\n");
  gPlayerData.zoneDay = 1;
  const Seen seen = Open({.tabIndex = SoldierUpgradeTab::EquipChip, .equipPos = 2});
  // On day 1 the chips wait for day 3: the rest of today and one full day more.
  const seconds toMidnight = timeutils::GetSpanDayTimeStamp(timeutils::Now()) - timeutils::Now();
  CHECK(seen.Text("unlocked_label") ==
        fmt::format("loc_army_equip_unlock({})", timeutils::FormatDaysAndTime(toMidnight + 24h)));
  CHECK(CountEvents(host::EVENT_TYPE::e_event_trigger_event_enter_soldier_equip_ui) == 1);

  // The day changes under the open window, which has to notice it within a second.
  gPlayerData.zoneDay = 3;
  Wait(1s);
  CHECK(seen.Skin("prop4/item1") == "effects");
  // Attribute 7 rises from 0.1 to 0.3, and here the label shows the gain, 0.2.
  CHECK(seen.Row(0).Text("add_label") == "+0.2%");
  CHECK(seen.Row(1).Text("add_label") == "");
  seen.Press("queren");
  CHECK(WaitingRequests().empty());

  // Four blueprints pay the price of 3 and leave 1. Level 2 is the last in the table, hence the
  // skin at the end.
  ModifyItemNum(blueprint, 4);
  seen.Press("queren");
  Protocol1302Reply reply;
  reply.equipment.edit() = {.pos = 2, .level = 2};
  CHECK(Answer<Protocol1302>(reply).pos == 2);
  CHECK(GetItemNum(blueprint) == 1);
  CHECK(seen.Skin() == "max");
}

}  // namespace
}  // namespace game
