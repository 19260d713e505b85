/*
 * Tests the window that levels pieces up in slots and forges them, together with its speed-up
 * popup. The fixture puts one building and the rows behind it in place; each test then sets up
 * records, opens a page, presses buttons and plays the server by answering, refusing or ignoring
 * requests. Many checks concern the time between a tap and its reply, when the records may change
 * under an open window.
 */
#include "screens/equipment/workshop/window_352_equip_develop.h"
#include "host/small/world/city.h"
#include "screens/equipment/workshop/window_353_equip_upgrade_speed.h"
#include "tables/ct_country_model.h"
#include "tables/ct_new_buildings.h"
#include "tests/screens/equipment/workshop/workshop_game.h"

namespace game {
namespace {

/// Only the first slot is open. It brings pieces to level 5, with 100 experience a minute.
struct DevelopGame : WorkshopGame {
  // The building leads to its numbers in two steps: its modelId finds the ct_country_model row,
  // whose usa_data_id 31 finds the ct_new_buildings row with the output and the highest level. If
  // either link is broken, the slots run without a rate.
  DevelopGame() {
    constexpr int64_t center = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Commander_Center;
    GivenRows<ct_country_model>({{.id = center, .type = 2, .usa_data_id = 31}});
    GivenRows<ct_new_buildings>({{.id = 31, .namekey = "center", .output = 100, .stay_army_lv = "5"}});
    host::small::city.buildings.push_back({.id = 1, .modelId = center, .level = 1});
  }

  /// Piece 1, from now on for two minutes.
  static void GivenSlot(int64_t level, int64_t exp = 0) {
    EquipRecord piece = Piece(1, level);
    piece.exp = exp;
    UpdateOneEquipData(piece);
    UpdateOneEquipUpgradeData({1, piece.id, TimingRecord{host::small::ServerTime(), 120s}});
  }
  static Seen Open(EquipDevelopPage page) {
    OpenWindow(EquipDevelopParams{.pageIdx = page});
    return Seen(WindowId::EquipDevelop);
  }
  static Seen OpenSpeedUp() {
    Open(EquipDevelopPage::Upgrade).Press("jiasu");
    return Seen(WindowId::EquipUpgradeSpeed);
  }
};

// The slots

TEST_CASE_FIXTURE(DevelopGame, "a slot counts on by itself, waits for the server, and is emptied without a question") {
  GivenSlot(3, 40);
  const Seen window = Open(EquipDevelopPage::Upgrade), slot = window.At("queue_anim1");
  const auto bar = [&] { return slot.Node("exp_progress").getContentSize().width; };
  CHECK(CountEvents(EVENT_TYPE::e_event_type_open_equip_develop) == 1);
  CHECK(window.Text("queue_anim2/unlocked_label") == "loc_hero_equipment_queue_unlock_2(center,3)");
  // The bar goes by time, not by the 40 of 300 experience. A level of 300 at 100 a minute takes
  // 180 seconds, of which 120 are left: 133 * 120 / 180 is about 88.7.
  CHECK(bar() == doctest::Approx(133.0 * 120 / 180));
  Wait(90s);
  // 90 seconds at 100 a minute bring 150, on top of the 40 at the start.
  CHECK(slot.Text("exp_label") == "loc_hero_equipment_levelup_speed(190,300,100)");
  Wait(31s);
  // The two minutes are over but no reply has come. The slot then shows a full level, though
  // counting on would give only 40 + 200 = 240, and it stays at level 3 until the server sends the
  // piece.
  CHECK(slot.Text("exp_label") == "loc_hero_equipment_levelup_speed(300,300,100)");
  CHECK(slot.Text("time_label").empty());
  CHECK(bar() == 133);

  // Level 5 is the highest that the building allows, so the rate drops to 0 and the speed-up
  // button only shows a toast.
  GivenSlot(5);
  Wait();
  CHECK(slot.Text("exp_label") == "loc_hero_equipment_levelup_speed(400,400,0)");
  CHECK(bar() == 0);
  slot.Press("jiasu");
  CHECK(LastToast() == "loc_hero_equipment_max_level_tips");

  CHECK(window.Row(0, "upgrade_equip").Skin("prop_equip_anim1") == "select");
  slot.Press("shanchu");
  // The request is out right after the press, with no dialog to confirm first.
  CHECK(Answer<Protocol3449>().equipId == 1);
  CHECK(slot.Skin() == "empty");
  CHECK(window.Row(0, "upgrade_equip").Skin("prop_equip_anim1") == "ordinary");
}

TEST_CASE_FIXTURE(DevelopGame, "a piece in a slot that the tables lack has no name, and can be taken out") {
  // No record of piece 99 exists, only the slot that names it. The slot must still be drawn, and
  // its id alone must be enough to empty it.
  UpdateOneEquipUpgradeData({1, 99, TimingRecord{host::small::ServerTime(), 120s}});
  const Seen slot = Open(EquipDevelopPage::Upgrade).At("queue_anim1");
  CHECK(slot.Text("equip_name").empty());
  CHECK(slot.Text("prop_equip_anim/lv_lable").empty());
  host::small::PressButton(slot.Node(), "shanchu");  // a host may know it at the slot alone
  CHECK(Answer<Protocol3449>().equipId == 99);
}

TEST_CASE_FIXTURE(DevelopGame, "worn pieces are offered first, and without a Commander Center none rises") {
  host::small::city.buildings.clear();
  EquipRecord worn = Piece(2);
  worn.heroId = 8;
  // The worn piece comes second in the records and still has to be in the first place of the list.
  UpdatePlayerEquips({Piece(1, 4), worn});
  const Seen window = Open(EquipDevelopPage::Upgrade);
  window.At("upgrade_equip").Press("equip", {.id = 1, .row = 0});
  Seen(WindowId::FloatingLayer).Press("btn", {.id = 2});
  CHECK(Answer<Protocol3442>({.upgrade = EquipUpgradeInfo{.slot = 1, .equipId = 2}}).equipId == 2);
  CHECK(window.Text("queue_anim1/exp_label") == "loc_hero_equipment_levelup_speed(0,0,0)");
}

// Speeding up

TEST_CASE_FIXTURE(DevelopGame, "taps on two speed-ups both count, and the rows then show what is left") {
  GivenSlot(1);
  ModifyItemNum(minuteItem, 2);
  ModifyItemNum(hourItem, 1);
  const Seen popup = OpenSpeedUp();
  // An hour is 60 minutes at 100 experience each.
  CHECK(popup.Row(0).Text("prop_desc_label") == "loc_hero_equipment_speedup_item_exp(6,000)");
  popup.Row(1).Press("btn");
  popup.Row(0).Press("btn");
  // Of the hour's 6,000 experience 5,000 would be lost, as the piece can take only 1,000 more. The
  // minute's 100 fit, so that tap went through without a question.
  CHECK(Seen(WindowId::ConfirmDialog).Says("loc_hero_equipment_exp_over_content2(5000)"));
  Confirm();
  const Protocol3448Reply reply{.upgrade = *GetEquipUpgradeInfoByIdx(1)};
  // The requests are answered in the order of the taps, each with one item. The reply names only
  // the slot, and the item counts still have to fall.
  CHECK(Answer<Protocol3448>(reply).useItems.get(minuteItem) == 1);
  CHECK(Answer<Protocol3448>(reply).useItems.get(hourItem) == 1);
  CHECK(GetItemNum(minuteItem) == 1);
  CHECK(GetItemNum(hourItem) == 0);

  // With no hour left, the minute moves up to the first row, and the hour's row offers a way to
  // get more instead of a use.
  CHECK(popup.Row(0).Text("prop_desc_label") == "loc_hero_equipment_speedup_item_exp(100)");
  CHECK(popup.Row(1).Text("prop_btn_anim/btn_label") == "loc_way_to_obtain");
  popup.Row(1).Press("btn");
  CHECK(WaitingRequests().empty());
  ModifyItemNum(hourItem, 1);  // where that leads
  CHECK(popup.Row(1).Text("prop_btn_anim/btn_label") == "loc_bag_use");
}

TEST_CASE_FIXTURE(DevelopGame, "a double tap spends one speed-up, and one that fails can be tried again") {
  GivenSlot(1);
  ModifyItemNum(minuteItem, 2);
  const Seen popup = OpenSpeedUp();
  for (int taps = 0; taps < 2; ++taps) popup.Row(0).Press("btn");
  CHECK(WaitingRequests().size() == 1);
  SUBCASE("refused") { Refuse<Protocol3448>(); }
  SUBCASE("never answered") { Wait(22s); }
  // Items are taken off only when the server agrees, so neither a refusal nor a timeout may change
  // the count or keep the button locked.
  CHECK(GetItemNum(minuteItem) == 2);
  popup.Row(0).Press("btn");
  CHECK(WaitingRequests().back() == Protocol3448::protocolNumber);
}

TEST_CASE_FIXTURE(DevelopGame, "no second speed-up is spent on a piece that the first has filled up meanwhile") {
  GivenSlot(1);
  ModifyItemNum(hourItem, 2);
  const Seen popup = OpenSpeedUp();
  popup.Row(0).Press("btn");
  Confirm();
  // The second tap gets as far as its question while the first request is still out. The piece
  // then reaches the highest level, so what was true when the dialog opened has to be checked
  // again when it is confirmed.
  popup.Row(0).Press("btn");
  UpdateOneEquipData(Piece(1, 5));
  Answer<Protocol3448>();
  Confirm();
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(DevelopGame, "no speed-up is spent on a slot that was emptied meanwhile") {
  GivenSlot(1);
  ModifyItemNum(hourItem, 1);
  const Seen popup = OpenSpeedUp();
  popup.Row(0).Press("btn");
  // A record with a slot but no piece empties the slot. Neither the open question nor a new tap
  // may send anything then, while the popup goes on showing the piece it was opened for.
  UpdateOneEquipUpgradeData({.slot = 1});
  Confirm();
  popup.Row(0).Press("btn");
  CHECK(WaitingRequests().empty());
  CHECK(popup.Text("name_label") == "loc_hero_equipment_already_awake(model1)  loc_hero_level(1)");
}

// The forge

TEST_CASE_FIXTURE(DevelopGame, "the forge lists what is good enough, and takes its material once") {
  EquipRecord forged = Piece(1, 2, 20, 20);
  forged.forge = true;
  // Only piece 4 qualifies, with level 2 and gear 10 + 10 = 20. Piece 1 is forged already, piece 2
  // has only 19 in total, and piece 3 is only at level 1.
  UpdatePlayerEquips({forged, Piece(2, 2, 10, 9), Piece(3, 1, 10, 10), Piece(4, 2, 10, 10)});
  ModifyItemNum(core, 3);
  const Seen window = Open(EquipDevelopPage::Forge);
  CHECK(window.RowCount("forge_equip") == 1);
  CHECK(window.Text("hp_number1") == "20.000%");
  CHECK(window.Text("hp_number3") == "32.000%");
  CHECK(window.Text("addition_icon1/empty_label") == "loc_guild_none");
  CHECK(window.Text("consume_prop_anim/amount") == "3/{C=#ff6d5a}5");
  window.Press("forge");
  CHECK(LastToast() == "觉醒材料不足");

  // Adds to the 3 cores that are there, which makes 10.
  ModifyItemNum(core, 7);
  CHECK(window.Text("consume_prop_anim/amount") == "10/{C=#ffffff}5");
  window.Press("forge");
  forged.id = 4;
  CHECK(Answer<Protocol3450>({.equip = forged}).equipId == 4);
  // The record is already forged and the 5 cores are gone, but the popup waits for the effect to
  // end. A tap in between must not pay again.
  window.Press("forge");  // during the effect
  CHECK(WaitingRequests().empty());
  CHECK(GetItemNum(core) == 5);
  CHECK(GetEquipDataById(4)->forge);
  CHECK_FALSE(IsWindowShow(WindowId::EquipGet));

  Wait(5s);
  CHECK(Seen(WindowId::EquipGet).Text("name_label") == "loc_hero_equipment_awake_title");
  CHECK(window.Skin() == "forge_empty");
}

TEST_CASE_FIXTURE(DevelopGame, "both pages list the pieces anew when a lost connection is back") {
  EquipRecord piece = Piece(1, 2, 10, 10);
  UpdatePlayerEquips({piece});
  const Seen window = Open(EquipDevelopPage::Forge);
  piece.forge = true;  // the reply was lost
  UpdatePlayerEquips({piece, Piece(2, 2, 10, 10), Piece(3, 2, 10, 10)});
  PushEvent(loadingQueueFinished);
  // Piece 1 now counts as forged and drops out, which leaves the two that were added.
  CHECK(window.RowCount("forge_equip") == 2);

  window.Press("tag", {.id = 1});
  UpdatePlayerEquips({Piece(4, 2, 10, 10)});
  PushEvent(loadingQueueFinished);
  CHECK(window.Row(0, "upgrade_equip").Shows("prop_equip_anim1"));
}

TEST_CASE_FIXTURE(DevelopGame, "the forge keeps its piece over a lost connection, and selects none when it has gone") {
  EquipRecord chosen = Piece(2, 2, 10, 10);
  UpdatePlayerEquips({Piece(1, 2, 11, 11), chosen});
  ModifyItemNum(core, 5);
  const Seen window = Open(EquipDevelopPage::Forge);
  window.Row(1, "forge_equip").Press("equip");
  // Piece 3 has more gear and goes to the top, so the chosen piece moves down a row. The request
  // must still name piece 2, which means that the selection follows the id and not the row.
  UpdatePlayerEquips({Piece(1, 2, 11, 11), chosen, Piece(3, 2, 12, 12)});
  PushEvent(loadingQueueFinished);
  window.Press("forge");
  const host::small::SentRequest lost = TakeRequest(Protocol3450::protocolNumber);
  CHECK(host::pb::decodeAny<Protocol3450>(lost.bytes).equipId == 2);

  chosen.forge = true;
  // The server did forge piece 2, but its reply was lost. Piece 4 has the same gear and can take
  // its place in the list, yet it must not be selected unasked, or the next tap would forge a
  // piece that the player never chose.
  UpdatePlayerEquips({Piece(1, 2, 11, 11), chosen, Piece(3, 2, 12, 12), Piece(4, 2, 10, 10)});
  PushEvent(loadingQueueFinished);
  // Lets the lost request run out, so that the missing selection alone is what stops the next tap.
  Wait(requestTimeout);
  window.Press("forge");
  CHECK(WaitingRequests().empty());
  window.Row(0, "forge_equip").Press("equip");
  window.Press("forge");
  CHECK(Refuse<Protocol3450>().equipId == 3);
}

TEST_CASE_FIXTURE(DevelopGame, "a filter keeps the forge's selected place, or else selects the last one") {
  UpdatePlayerEquips({OfModel(2, Piece(1, 2, 10, 10)), Piece(2, 2, 10, 10)});
  ModifyItemNum(core, 5);
  const Seen window = Open(EquipDevelopPage::Forge);
  CHECK(window.Text("equip_name").ends_with("(model1)"));
  window.Row(1, "forge_equip").Press("equip");
  CHECK(window.Text("equip_name").ends_with("(model2)"));
  // Choice 2 leaves the piece of model 1, so the choices are not numbered like the models. The
  // second place is gone with the other piece, and the selection falls back to the last place
  // left, here the first.
  Filter(window, 2);
  CHECK(window.RowCount("forge_equip") == 1);
  CHECK(window.Text("equip_name").ends_with("(model1)"));
  window.Press("forge");
  CHECK(Refuse<Protocol3450>().equipId == 2);
}

}  // namespace
}  // namespace game
