/*
 * Tests the list from which the player sends a troop to a target. Offering a troop that can march
 * first sends Protocol6004 as a dry run with calcDuration set. Its reply fills a tip with the
 * travel time, and the button in that tip sends the same protocol as the real order. Hence a test
 * answers the dry run before it presses the button.
 */
#include "screens/worldmap/marches/window_622_slg_team_list.h"
#include "records/player/data_player.h"
#include "tables/ct_slg_monster.h"
#include "tables/ct_slg_monster_assemble.h"
#include "tables/ct_vip_level.h"
#include "tests/screens/worldmap/marches/troop_game.h"

namespace game {
namespace {

// Troop 2 is the one troop formed. Its 1000 power faces monsters of 800 and 500, of which the
// second costs no energy.
struct TeamListGame : SLGTroopGame {
  TeamListGame() {
    GivenRows<ct_slg_monster>({{.id = 1, .power = 800, .energy = 10}, {.id = 2, .power = 500}});
    UpdateSLGTroop({Troop(2, {2})});
  }
  static Seen Open(const SLGTeamListParams& params = {.unit = Monster(7, {11, 12}), .attackType = "attack"}) {
    OpenWindow(params);
    Wait(2s);
    return Seen(WindowId::SLGTeamList);
  }
  static Seen Tip() { return Seen(WindowId::FloatingLayer); }
  static void GivenSeveralAttacks() {
    GivenRows<ct_vip_level>({{.vip = 1, .buff = "1111,1"}});
    gPlayerData.vipLv = 1;
  }
};

TEST_CASE_FIXTURE(TeamListGame, "the first troop that can march is offered, else the first to be formed") {
  gSLGData.energyData.value = 10;
  Open();
  const Protocol6004 dryRun = Answer<Protocol6004>({.duration = 75s});
  CHECK(dryRun.calcDuration);
  CHECK(dryRun.troopId == 2);
  // Nothing is attacked yet: the dry run counts 0 attacks, the order below 1.
  CHECK(dryRun.monster->count == 0);
  CHECK(Tip().Says("loc_slg_map_button_go{N}00:01:15"));
  CHECK(Tip().Says("loc_slg_monster_evaluation_2"));
  CHECK(Tip().Says("100%"));
  Tip().Press("gongji");
  CHECK(Answer<Protocol6004>() ==
        Protocol6004{
            .targetId = 7, .point = MapTile{11, 12}, .troopId = 2, .action = "attack", .monster = SLGOrderMonster{1}});
  CHECK_FALSE(IsWindowShow(WindowId::SLGTeamList));

  // An assembling troop cannot march, so no dry run goes out, and the tip leads to the formation
  // of troop 1, the first without heroes.
  UpdateSLGTroop({Troop(2, {2}, SLGTroopState::assembling)});
  CHECK(Open().Row(2).Skin("card_anim/state_anim") == "move");
  CHECK(WaitingRequests().empty());
  Tip().Press("chuangjian");
  CHECK(Seen(WindowId::SLGTeamFormation).Skin("tag_anim1") == "select");
}

TEST_CASE_FIXTURE(TeamListGame, "a touch that puts a tip away leaves the list open") {
  Open();
  Answer<Protocol6004>();
  // Without a tip the first touch would fall on the list, so the test stops here if there is none.
  REQUIRE(IsWindowShow(WindowId::FloatingLayer));
  TouchOutside();
  CHECK_FALSE(IsWindowShow(WindowId::FloatingLayer));
  CHECK(IsWindowShow(WindowId::SLGTeamList));
  Wait(1s);
  TouchOutside();
  CHECK_FALSE(IsWindowShow(WindowId::SLGTeamList));
}

TEST_CASE_FIXTURE(TeamListGame, "a badly wounded troop leads to its healing, and is ready when that is over") {
  UpdateSLGTroop({Wounded(1, 10s), Troop(2, {2}, SLGTroopState::battling), Troop(3, {3}, SLGTroopState::backing)});
  const Seen list = Open();
  list.Row(2).Press("card");
  CHECK(WaitingRequests().empty());
  CHECK_FALSE(IsWindowShow(WindowId::FloatingLayer));
  list.Row(1).Press("card");
  CHECK(IsWindowShow(WindowId::SLGHealing));
  // Open has waited 2 seconds already, so 9 more pass the end of the 10 seconds of healing.
  Wait(9s);
  CHECK_FALSE(IsWindowShow(WindowId::SLGHealing));
  CHECK(list.Row(1).Skin("card_anim") == "card");
}

TEST_CASE_FIXTURE(TeamListGame, "without enough energy a rally sets out unless the player goes for more") {
  GivenRows<ct_slg_monster_assemble>({{.id = 5, .type = 2, .energy = 10}});
  SetAssemblePower(2, 4000);
  const SLGUnitRecord monster{.id = 8, .type = SLGObjectType::assembleMonster, .assembleMonster = SLGConfigRow{5}};
  const Seen list = Open({.unit = monster, .attackType = SLGAtkType::rally, .rallyCount = 3});
  Answer<Protocol6004>();
  Tip().Press("gongji");
  // To confirm means to go for more energy, which sends no order. To close the question, as
  // further down, sends the rally after all.
  Seen(WindowId::ConfirmDialog).Press("confirm");
  CHECK(WaitingRequests().empty());
  Seen(WindowId::SLGPowerBuy).Press("guanbi");

  list.Row(2).Press("card");
  Answer<Protocol6004>();
  Tip().Press("gongji");
  Seen(WindowId::ConfirmDialog).Press("guanbi");
  const Protocol6004 order = Answer<Protocol6004>();
  CHECK(*order.assemble == SLGOrderAssemble{.duration = 300s, .power = 4000, .rallyCount = 3});
  CHECK_FALSE(order.monster);
  CHECK_FALSE(order.calcDuration);
}

TEST_CASE_FIXTURE(TeamListGame, "the energy decides how many attacks the slider offers") {
  GivenSeveralAttacks();
  gSLGData.energyData.value = 45;
  // Monster 2 costs no energy, so 45 divided by its cost gives no number of attacks, and one is
  // offered instead.
  Open({.unit = Monster(7, {11, 12}, 2), .attackType = "attack"});
  Answer<Protocol6004>();
  CHECK_MESSAGE(Tip().Says("loc_slg_monster_vip(1"), "an attack that costs nothing is made once");
  CHECK_FALSE(Tip().Says("4)"));

  Open();
  Answer<Protocol6004>();
  const auto knobs = demo::FindButtons(Tip().Node(), "tuodong");
  REQUIRE(knobs.size() == 1);
  // At 10 energy an attack, 45 pays for four. The drag chooses them, so the label shows 40.
  host::small::DragScreen({100, 100}, {290, 100}, {knobs.front().node, "tuodong"});
  CHECK(View(*knobs.front().node).Node("brawn_number_label").getString() == "40");
  Tip().Press("gongji");
  CHECK(Answer<Protocol6004>().monster->count == 4);
}

TEST_CASE_FIXTURE(TeamListGame, "joining a rally names its march and takes no energy") {
  Open({.unit = {.id = 601}, .attackType = SLGAtkType::join});
  // No energy has been given here, yet the order goes out without the question that stops a new
  // rally.
  Answer<Protocol6004>();
  Tip().Press("gongji");
  CHECK(Answer<Protocol6004>().joinRally->marchId == 601);
}

}  // namespace
}  // namespace game
