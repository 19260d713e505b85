/*
 * Drives the dialogs for healing, energy, recall and speed-up through presses, waits and faked
 * server messages. A test opens a dialog, presses a button and takes the waiting request with
 * Answer, which yields what was sent and supplies the reply. Later steps build on what earlier
 * ones have spent, so their order matters.
 */
#include "host/anim_node.h"
#include "protocol/module_33_bag.h"
#include "records/player/data_item.h"
#include "screens/worldmap/marches/window_626_slg_healing.h"
#include "screens/worldmap/marches/window_630_slg_march_retreat.h"
#include "screens/worldmap/marches/window_631_slg_march_speed.h"
#include "tests/screens/worldmap/marches/troop_game.h"

namespace game {
namespace {

double BarOf(const Seen& window) { return View(window.Node()).SizeOf("exp_progress").width; }

/// Three tiles in 30 seconds.
SLGMarchRecord Walking(double passed, seconds duration) {
  // A tile is 500 long: 50 a second for 30 seconds covers 1500, the line's three tiles. So 750
  // passed with 15 seconds left is halfway.
  SLGMarchRecord march = March(9, Game::playerId);
  march.line = {{10, 10}, {13, 10}};
  march.walking = SLGMarchWalking{.passed = passed,
                                  .speed = 50,
                                  .timing = TimingRecord{.startTime = timeutils::ServerTime(), .duration = duration}};
  return march;
}

TEST_CASE_FIXTURE(SLGTroopGame, "medkits heal as far as they last, and diamonds the rest") {
  UpdateSLGTroop({Wounded(1, 3000s)});
  GivenItem(SLGItem::Medkit, 4);
  const Seen healing = Open(SLGHealingParams{.troopId = 1});
  healing.Row(0, "slider_treatment").Press("item");
  CHECK(Answer<Protocol6009>({.troop = Wounded(1, 2700s)}).count == 1);
  // Three medkits are left of the four, so three are sent, although 2700 seconds would take nine
  // at 300 each.
  healing.Press("btn", {.id = 2});
  CHECK(Answer<Protocol6009>({.troop = Wounded(1, 61s)}).count == 3);
  // One medkit covers the last 61 seconds, so the count in the bag decides between treating and
  // buying.
  ModifyItemNum(SLGItem::Medkit, 1);
  CHECK(healing.Skin() == "treatment");
  ModifyItemNum(SLGItem::Medkit, -1);
  CHECK(healing.Skin() == "buy");
  CHECK(healing.Text("btn_anim2/btn_label").ends_with("{C=#ff6d5a} 1"));
  healing.Press("btn", {.id = 2});
  CHECK(WaitingRequests().empty());

  // Diamonds round up: 61 / 60 makes two, and 100 becomes 98. The idling troop in the reply closes
  // the dialog.
  healing.Press("btn", {.id = 1});
  CHECK(Answer<Protocol6009>({.troop = Troop(1, {1})}) == Protocol6009{.troopId = 1, .diamond = true, .count = 2});
  CHECK(host::small::player.diamond == 98);
  CHECK_FALSE(IsWindowShow(WindowId::SLGHealing));
}

TEST_CASE_FIXTURE(SLGTroopGame, "the energy dialog counts down to the last point, and buys what the bag lacks") {
  const Seen energy = Open(WindowId::SLGPowerBuy);
  CHECK_MESSAGE(BarOf(energy) == 0, "0 of 0");
  // The time runs until the energy is full. At 97 of 100 the next point takes 30 seconds and two
  // more take 60 each, 00:02:30 in sum. A point that is 5 seconds overdue counts as 0 and not as
  // -5, which leaves 00:02:00. Above the maximum there is no countdown.
  const struct {
    int64_t value;
    seconds toNextPoint;
    const char* text;
  } cases[] = {{97, 30s, "loc_slg_energy_desc_4(00:02:30)"},
               {97, -5s, "loc_slg_energy_desc_4(00:02:00)"},
               {130, 0s, "loc_slg_energy_desc_5"}};
  for (const auto& each : cases) {
    gSLGData.energyData = {.value = each.value, .maxValue = 100, .recoverAt = timeutils::Now() + each.toNextPoint};
    Wait(50ms);
    CHECK(energy.Text("desc_label") == each.text);
  }
  CHECK(BarOf(energy) == 232);

  ModifyItemNum(ration, 1);
  CHECK(energy.Text("buy_anim1/btn_label") == "loc_bag_use");
  for (const bool useDiamond : {false, true}) {
    energy.Press("buy", {.id = 1});
    CHECK(Answer<Protocol3301>({.award = Award{}}).useDiamond == useDiamond);
  }
}

TEST_CASE_FIXTURE(SLGTroopGame, "a recall takes the item, else diamonds, and ends with its march") {
  StandInFor(WindowId::DiamondNotEnough);
  GivenItem(SLGItem::Recall, 1);
  host::small::player.diamond = 25;
  const auto recall = [] {
    OpenWindow(SLGMarchRetreatParams{.marchId = 9});
    Seen(WindowId::SLGMarchRetreat).Press("buy");
  };
  // One item and exactly the price of one recall are in hand. The item goes first and leaves the
  // 25 diamonds, the second recall takes them to 0, and the third finds neither.
  for (const int64_t diamondsLeft : {25, 0}) {
    recall();
    CHECK(Answer<Protocol6006>().marchId == 9);
    CHECK(host::small::player.diamond == diamondsLeft);
  }
  recall();
  CHECK(WaitingRequests().empty());
  CHECK(IsWindowShow(WindowId::DiamondNotEnough));

  GivenItem(SLGItem::Recall, 1);
  OpenWindow(SLGMarchRetreatParams{.marchId = 9});
  CHECK(Seen(WindowId::SLGMarchRetreat).Says("loc_bag_use"));
  ModifyItemNum(SLGItem::Recall, -1);
  CHECK_FALSE(Seen(WindowId::SLGMarchRetreat).Says("loc_bag_use"));
  ServerSends(26002, Message26002{.removed = {9}});
  CHECK_FALSE(IsWindowShow(WindowId::SLGMarchRetreat));
}

TEST_CASE_FIXTURE(SLGTroopGame, "the bar of a march never moves back, and its last seconds cannot be sped up") {
  GivenItem(speedUp, 1);
  const Seen speed = Open(SLGMarchSpeedParams{.selectMarch = Walking(750, 15s)});
  Wait(50ms);
  CHECK(BarOf(speed) == 160);
  for (const bool useDiamond : {false, true}) {
    speed.Press("btn", {.id = 1});
    CHECK(Answer<Protocol6005>() == Protocol6005{.marchId = 9, .itemId = speedUp, .useDiamond = useDiamond});
  }

  // Item and diamonds are both at hand again, so the missing request below is due to the three
  // seconds left and not to the price.
  ModifyItemNum(speedUp, 1);
  CHECK(speed.Text("res_anim1/prop_btn_anim/btn_label") == "loc_bag_use");
  host::small::player.diamond = 100;
  // This march has 0 behind it, less than the 750 before, yet the bar keeps its 160 while the
  // label follows the new duration.
  ServerSends(26002, Message26002{.march = {Walking(0, 3s)}});
  Wait(50ms);
  CHECK(BarOf(speed) == 160);
  CHECK(speed.Text("exp_label") == "00:00:03");
  speed.Press("btn", {.id = 1});
  CHECK(WaitingRequests().empty());

  // With its second point gone the line has length 0. The bar must then be full, 320 wide, despite
  // the division by zero that lurks here.
  SLGMarchRecord march = Walking(0, 9s);
  march.line.pop_back();
  ServerSends(26002, Message26002{.march = {march}});
  Wait(50ms);
  CHECK_MESSAGE(BarOf(speed) == 320, "a line without length");
  march.state = SLGTroopState::battling;
  ServerSends(26002, Message26002{.march = {march}});
  CHECK_FALSE(IsWindowShow(WindowId::SLGMarchSpeed));
}

TEST_CASE_FIXTURE(SLGTroopGame, "the bar shows at once how far a speed-up has brought the march") {
  SLGMarchRecord march = Walking(0, 30s);
  OpenWindow(SLGMarchSpeedParams{.selectMarch = march});
  // What was skipped counts like distance walked: 750 of 1500 is half, 160 of 320.
  march.walking.edit().skipped = 750;
  march.walking.edit().timing.edit().duration = 15s;
  ServerSends(26002, Message26002{.march = {march}});
  Wait(50ms);
  CHECK(BarOf(Seen(WindowId::SLGMarchSpeed)) == 160);
}

TEST_CASE_FIXTURE(SLGTroopGame, "the dialogs of a march stay open while it is only out of sight") {
  ServerSends(26002, Message26002{.march = {Walking(0, 30s)}});
  const auto end = [] { ServerSends(26003, Message26003{.removed = {9}}); };
  const auto tellOfOthers = [] { ServerSends(26002, Message26002{.march = {March(8, ally)}}); };
  for (const bool isRecall : {true, false}) {
    ServerSends(26002, Message26002{.march = {Walking(0, 30s)}});
    const WindowId window = isRecall ? WindowId::SLGMarchRetreat : WindowId::SLGMarchSpeed;
    isRecall ? OpenWindow(SLGMarchRetreatParams{.marchId = 9})
             : OpenWindow(SLGMarchSpeedParams{.selectMarch = Walking(0, 30s)});
    See({});
    // News that does not name march 9 must not close its dialog. Once 26003 has removed the march,
    // the dialog must be gone by the next news.
    tellOfOthers();
    CHECK(IsWindowShow(window));
    end();
    tellOfOthers();
    CHECK_FALSE(IsWindowShow(window));
  }
}

}  // namespace
}  // namespace game
