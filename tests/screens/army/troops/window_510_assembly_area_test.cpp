// The four windows of the barracks.
#include "host/event_classes.h"
#include "host/scroll_slider.h"
#include "host/small/commands.h"
#include "records/army/data_army.h"
#include "screens/army/troops/window_510_assembly_area_change_army.h"
#include "tables/ct_country_model.h"
#include "tables/ct_new_army.h"
#include "tests/screens/army/army_game.h"

namespace game {
namespace {

using host::small::player;

// Barracks 50 has 7 infantry of 10, so a refill means three more, and the 100 gold are enough for
// it.
struct Barracks : ArmyGame {
  Barracks() {
    Build(50, barracks).armyModelId = infantry;
    Own().armyCount = 7;
    player.gold = 100;
  }
  // Dereferences the lookup at once, so building 50 has to be in the city.
  static ZULBuilding& Own() { return *host::small::city.Building(50); }
  static Seen Open(WindowId window) {
    OpenWindow(AssemblyAreaChangeArmyParams{.buildId = 50}, window);
    return Seen(window);
  }
};

TEST_CASE_FIXTURE(Barracks, "a barracks offers at most seven troops, by their sequence") {
  for (int64_t id = 21; id <= 28; ++id) {
    // Three of the eight new troops drop out: 28 for its soldier_type of 0, 27 for its sequence of
    // -1, and 26 because it is elite. The sequence of the others is 50 minus the id, so 25 comes
    // first with 25 and 21 last with 29. Together with the three troops of the fixture that makes
    // eight, and the limit of seven cuts off 21.
    AddRows<ct_country_model>({{.id = id, .type = 1, .usa_data_id = id * 10, .soldier_type = id == 28 ? 0 : 1}});
    AddRows<ct_new_army>({{.id = id * 10, .sequence = id == 27 ? -1 : 50 - id, .is_elite = id == 26}});
  }
  CHECK(GetTrainableArmyIds() == Numbers{infantry, tanks, artillery, 25, 24, 23, 22});
}

TEST_CASE_FIXTURE(Barracks, "a barracks is refilled, and counts its training down") {
  const Seen seen = Open(WindowId::AssemblyAreaChangeArmy);
  // Three infantry are missing, at 5 gold and 10s each.
  CHECK(seen.Text("gold_label") == "15");
  CHECK(seen.Text("time_label") == "00:00:30");
  seen.Press("buchong");
  Wait();
  CHECK(player.gold == 85);
  CHECK_FALSE(IsWindowShow(WindowId::AssemblyAreaChangeArmy));

  Open(WindowId::AssemblyAreaChangeArmy);
  CHECK(seen.Text("training_icon/number_label") == "X4");
  // One troop of 10s is finished after 12s, so 7 become 8. After 32s in all the third is finished
  // too, and the window changes its skin.
  Wait(12s);
  CHECK(seen.Text("current_icon/number_label") == "X8");
  Wait(20s);
  CHECK(seen.Skin() == "curren");
}

TEST_CASE_FIXTURE(Barracks, "another troop costs what the present one does not cover") {
  Open(WindowId::AssemblyAreaChangeArmy).Press("genghuan");
  const Seen list(WindowId::AssemblyAreaArmyList);
  CHECK(list.Row(1).Text("population_label") == "3X");
  CHECK(list.Row(1).Text("gold") == "85");
  CHECK(GetArmyChangePrice(Own(), infantry, tanks) == 0);
  // Rows 0 and 2 refuse with a toast of their own and must leave the list open, because both
  // subcases go on with row 1.
  list.Row(0).Press("item");
  CHECK(LastToast() == "loc_plevel_need_05");
  list.Row(2).Press("item");
  CHECK(LastToast() == "loc_plevel_need_04(9)");

  SUBCASE("it is trained") {
    player.gold = 1000;
    list.Row(1).Press("item");
    CHECK(Own().armyModelId == tanks);
  }
  SUBCASE("its description closes all three") {
    list.Row(1).Press("info");
    CHECK(Seen(WindowId::AssemblyAreaArmyInfo).Text("title/title_label") == "name12");
    Seen(WindowId::AssemblyAreaArmyInfo).Press("guanbi");
  }
  CHECK_FALSE(IsWindowShow(WindowId::AssemblyAreaArmyList));
  CHECK_FALSE(IsWindowShow(WindowId::AssemblyAreaChangeArmy));
}

TEST_CASE_FIXTURE(Barracks, "while the tutorial points at a troop, training it is the only way out") {
  player.gold = 1000;
  const Seen list = Open(WindowId::AssemblyAreaArmyList);
  // The event counts troops from 1, so its 2 is Row(1). The touch outside, the back key and the
  // info button that follow must all have no effect.
  PushEvent(host::event_trigger_action_focus_soldier_in_soldier_list{2});
  TouchOutside();
  PressBackKey();
  list.Row(1).Press("info");
  CHECK(IsWindowShow(WindowId::AssemblyAreaArmyList));
  CHECK_FALSE(IsWindowShow(WindowId::AssemblyAreaArmyInfo));

  // Every subcase has to end with the list closed. Training the troop, or word from the host that
  // the missing goods were sold, saves one step of the tutorial; the other two ways out save none
  // and set this to 0.
  size_t stepsSaved = 1;
  SUBCASE("at once") { list.Row(1).Press("item"); }
  SUBCASE("by a button deep in its row") { host::small::PressButton(list.Row(1).Node("price/buy"), "item"); }
  SUBCASE("when the host has sold what was missing") { PushEvent(host::event_soldier_message_back{}); }
  SUBCASE("or fetching what is missing") {
    PushEvent(EVENT_TYPE::e_event_type_resource_not_enough_close);
    stepsSaved = 0;
  }
  SUBCASE("until the tutorial ends") {
    // The cast to a reference throws if the first child is no scroll list, so a changed layout
    // shows up here and not as a wrong result later.
    const auto& troops = dynamic_cast<host::GUIScrollSlider&>(*list.Node("slider").getChildren().front());
    CHECK_FALSE(troops.isEnabled());
    PushEvent(host::EVENT_TYPE::e_event_trigger_action_guide_end);
    CHECK(troops.isEnabled());
    TouchOutside();
    stepsSaved = 0;
  }
  CHECK_FALSE(IsWindowShow(WindowId::AssemblyAreaArmyList));
  CHECK(host::small::commands.Named("saveGuideStepValue").size() == stepsSaved);
}

TEST_CASE_FIXTURE(Barracks, "gold that is missing for a refill of all barracks is bought") {
  // The refill costs 15, so 5 gold are missing. The first press only opens the shortage dialog;
  // paying there has to go on to the training of all three troops without another press.
  player.gold = 10;
  player.diamond = 100;
  OpenWindow(WindowId::AssemblyAreaArmySupply);
  const Seen seen(WindowId::AssemblyAreaArmySupply);
  CHECK(seen.Text("confirm_btn/btn_label").starts_with("loc_train_all_res_not_enough"));
  seen.Press("jinbi");
  CHECK(Own().trainingArmyCount == 0);
  Seen(WindowId::ResourceNotEnough).Press("zuanshi");
  CHECK(Own().trainingArmyCount == 3);
  CHECK_FALSE(IsWindowShow(WindowId::AssemblyAreaArmySupply));
}

}  // namespace
}  // namespace game
