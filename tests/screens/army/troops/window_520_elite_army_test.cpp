// The four windows of the elite troops.
#include "host/scroll_slider.h"
#include "host/small/screen/display.h"
#include "records/army/data_elite_army.h"
#include "records/player/data_item.h"
#include "screens/army/troops/window_520_elite_army_list.h"
#include "screens/army/troops/window_522_elite_army_upgrade.h"
#include "tables/ct_new_elite_army.h"
#include "tests/screens/army/army_game.h"
#include "tests/support/demo_game.h"
#include "ui/lists/list_scroll.h"

namespace game {
namespace {

using host::small::player;

Seen OpenList(bool onlyShowDefend = false) {
  return Open(EliteArmyListParams{.buildId = 40, .onlyShowDefend = onlyShowDefend});
}

TEST_CASE_FIXTURE(ArmyGame, "the elite list shows locks, wounds and roles") {
  UpdateWoundedEliteArmy({Wound(elite, 5s)});
  const Seen seen = OpenList(/*onlyShowDefend=*/true);
  // Troop 510 has to reach level 2 first, which is what the next test brings about.
  CHECK(seen.Row(1).Text("item_anim/unlocked_label") == "loc_elite_unlock_tips(name510,2)");
  const Seen card = seen.Row(0).At("item_anim");
  CHECK_FALSE(card.Shows("btn1"));
  CHECK(card.Shows("healing"));
  Wait(5s);
  CHECK_FALSE(card.Shows("healing"));
  CHECK_FALSE(seen.Row(0).HasButton("huifu"));
  UpdateWoundedEliteArmy({Wound(elite, 5s)});  // it has defended the city
  CHECK(card.Shows("healing"));

  card.Press("shangzhen");
  // The animation of the button stands at frame 0 while the request waits and at -1 after the
  // answer.
  CHECK(card.Node("btn2/arraying_anim").getAnimation().frame == 0);
  CHECK(Answer<Protocol1223>() == Protocol1223{.bid = 40, .type = 1, .eliteId = elite});
  CHECK(seen.Row(0).Node("item_anim/btn2/arraying_anim").getAnimation().frame == -1);
}

TEST_CASE_FIXTURE(ArmyGame, "an elite troop's level is paid once, and unlocks the next troop") {
  player.gold = 500;
  player.wood = 199;
  // The level costs 500 gold and 200 wood. Wood is one short, and the store holds no more than
  // 199, so buying the rest could not help: a toast appears in place of the shortage dialog.
  player.maxWood = 199;
  const Seen list = OpenList();
  list.Row(0).Press("shengji");
  const Seen upgrade(WindowId::EliteArmyUpgrade);
  CHECK(upgrade.Node("res_anim/res_anim1/number_label").getTextColor() == 0x603F28FF);
  CHECK(upgrade.Node("res_anim/res_anim2/number_label").getTextColor() == 0xFF6D5AFF);
  upgrade.Press("shengji");
  CHECK(LastToast() == "loc_update_res_over_limited_tips");

  player.wood = 200;
  upgrade.Press("shengji");
  // The first press has already sent the request. This one must not send or pay again, so the 700
  // of gold and wood fall to exactly 0.
  upgrade.Press("shengji");
  Answer<Protocol1221>({.elite = EliteTroop{.eliteId = elite, .level = 2}});
  CHECK(player.gold + player.wood == 0);
  CHECK(upgrade.Skin() == "max");
  upgrade.Press("shengji");
  CHECK(WaitingRequests().empty());
  // The list behind was not reopened, yet it has to show the new level, and row 1 has lost its
  // lock.
  CHECK(list.Row(0).Animation("item_anim/btn3") == "max");
  CHECK(list.Row(1).Skin("item_anim") == "caise");

  upgrade.Press("guanbi");
  CHECK_FALSE(IsWindowShow(WindowId::EliteArmyList));
}

TEST_CASE_FIXTURE(ArmyGame, "the shortage of one level of an elite troop does not pay for the next one") {
  // cost_res names a resource and an amount, and the row of the present level holds the price of
  // the next: 100 to leave level 1, 900 to leave level 2.
  GivenRows<ct_new_elite_army>({{.id = 5100}, {.id = 5101, .cost_res = "1,100"}, {.id = 5102, .cost_res = "1,900"}});
  player.gold = 0;
  player.diamond = 1000;
  const Seen upgrade = Open(EliteArmyUpgradeParams{.eliteId = elite});
  upgrade.Press("shengji");
  Seen(WindowId::ResourceNotEnough).Press("zuanshi");
  // This opens a shortage dialog while the first step is still under way, so the dialog is about
  // the 100 of level 1. The answer then raises the troop to level 2, and paying the old shortage
  // must not send a request for the step that costs 900.
  upgrade.Press("shengji");  // a moment later
  Answer<Protocol1221>({.elite = EliteTroop{.eliteId = elite, .level = 2}});
  Seen(WindowId::ResourceNotEnough).Press("zuanshi");
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(DemoGame, "the stats of an elite troop's upgrade stay where the player has scrolled them to") {
  // At a height of 40 the list cannot show all stats at once, which gives the test something to
  // scroll.
  host::small::LayoutNode("popup_522.ani", "slider_info").size = host::Size{200, 40};
  const auto open = [] { OpenWindow(EliteArmyUpgradeParams{.eliteId = 510}); };
  open();
  // Looked up anew at each use, so that no reference outlives a list which a refresh or reopening
  // has replaced.
  const auto slider = []() -> auto& { return ListAt(View(Seen(WindowId::EliteArmyUpgrade).Node("slider_info"))); };
  slider().setScrollOffset(30);
  PushEvent(EVENT_TYPE::e_event_type_items_updated);
  CHECK(slider().getScrollOffset() == 30);
  CloseAllWindows();
  open();
  CHECK(slider().getScrollOffset() == 0);
}

TEST_CASE_FIXTURE(ArmyGame, "elite equipment costs what its present level names") {
  // Position 1 has three levels: leaving the first costs 3 of item 900, leaving the second costs
  // nothing, and the third is the last. Position 2 is locked until level 9.
  GivenTable("ct_equip_elite",
             "id,position,level,unlock_level,type,attribute_type,attribute_value,cost_item\n"
             "1,1,1,1,1,7|8,1|2.5,\"900,3\"\n2,1,2,1,2,8,4,\n3,1,3,1,1,8,5,\n4,2,1,9,1,7,1,\n5,2,2,9,1,7,2,\n");
  ModifyItemNum(blueprint, 2);
  const Seen seen = Open(WindowId::EliteArmyEquip);
  CHECK(seen.Text("consume_number_label") == "{T=rich/btn_consume_12_900.png} {C=#ff5454}2{C=#ffffff}/3");
  // Attribute 7 is missing from level 2, so its row adds nothing. Attribute 8 shows 4, its value
  // at level 2, and not the gain over 2.5.
  CHECK(seen.Row(0).Text("add_label") == "");
  CHECK(seen.Row(1).Text("add_label") == "4.00%");
  seen.Press("queren");
  CHECK(WaitingRequests().empty());

  ModifyItemNum(blueprint, 1);
  // The first step uses up all 3 blueprints, so the second can pass only because level 2 names no
  // price.
  for (const int64_t level : {2, 3}) {  // the second step is free
    seen.Press("queren");
    Answer<Protocol1222>({.equipment = EliteEquipment{.pos = 1, .level = level}});
    CHECK(GetItemNum(blueprint) == 0);
  }
  CHECK(seen.Skin() == "max");

  seen.Press("item", {.at = "prop4"});
  CHECK(seen.Text("unlocked_label") == "loc_elite_equip_unlock_tips(9)");
  seen.Press("queren");
  CHECK(WaitingRequests().empty());
}

}  // namespace
}  // namespace game
