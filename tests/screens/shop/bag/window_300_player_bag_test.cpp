/*
 * Tests the bag window itself: its tabs, the sorted list, the panel of the selected item, the
 * marks of new items, and the equipment tab. Most cases change the items while the window is open
 * or closed and then check which tab, item and count are still chosen, so state that outlives the
 * window matters throughout. Time is moved with Wait, which lets gift packs expire and requests
 * time out. Tab numbers are positions: Other is the fourth tab until equipment is unlocked and the
 * fifth after that.
 */
#include "core/timeutils.h"
#include "protocol/module_37_alliance.h"
#include "tables/ct_dropbag.h"
#include "tables/ct_hero_equipment.h"
#include "tables/ct_hero_equipment_addition.h"
#include "tests/screens/shop/bag/bag_game.h"

namespace game {
namespace {

using enum BagLabel;
using host::small::player;
constexpr int64_t giftPack = 900;

// An expireTime that is not later than now, including 0, counts as expired, so such a gift never
// gets a cell. Every gift shares one item row and differs only in its own id, time and status.
void OwnGifts(const std::vector<AllianceItemRecord>& gifts) {
  ct_item row = BagGame::ItemOf(Other, giftPack, 0, /*amount=*/10);
  row.item_para4 = 4;
  AddRows<ct_item>({row});
  for (const AllianceItemRecord& gift : gifts) AddOneCorpsItem(gift);
}

// Tabs and the list

TEST_CASE_FIXTURE(BagGame, "the tab of the equipment comes fourth when it is unlocked, and the others move on") {
  Open(4);
  CHECK(Window().Text("title/title_label") == "loc_bag_lable_others");
  CHECK(Window().Text("resLabel") == "loc_bag_noting");
  CHECK_FALSE(Window().Shows("res_specifics"));
  CHECK_FALSE(Window().Shows("page05"));

  // The level alone is not what the test waits for; the new item updates the open bag. The
  // selected tab stays Other, though its position moves from 4 to 5.
  player.level = equipLevel;
  Own(ItemOf(Other, 101));
  CHECK(Window().Text("page04/log_label") == "loc_function_name_hero_equipment");
  CHECK(Window().Skin("page05") == "select");
  CHECK(SelectedName() == "loc_item_name_101");
  CHECK_FALSE(Window().Shows("resLabel"));

  ChooseTab(4);
  CHECK(Window().Shows("resLabel"));
  CHECK(Window().Text("resLabel") == "loc_hero_equipment_bag_empty");
  PressBackKey();
  // The tab that was left last was the equipment, which this player doesn't have, so the bag falls
  // back to the first tab.
  player.level = 1;  // as another player
  OpenWindow(WindowId::PlayerBag);
  CHECK(Window().Skin("page01") == "select");
}

TEST_CASE_FIXTURE(BagGame, "items stand by their rank, and one that the table lacks is logged and costs no other") {
  for (const auto& [itemId, rank] : {std::pair(101, 3), {103, 1}, {104, 2}}) {
    ct_item row = ItemOf(Resources, itemId);
    row.item_rank = rank;
    // The count equals the id, which lets the checks tell the cells apart by the text they show.
    Own(row, itemId);
  }
  // Neither 102 nor 777 has a row in ct_item. Both are left out and logged, and the three known
  // items still fill the first three cells without a gap.
  UpdateOneItem({.itemId = 102, .count = 1, .status = ItemStatus::New});
  AddOneCorpsItem({.id = 1, .itemId = 777, .expireTime = timeutils::Now() + 1h});
  Open();
  CHECK(Cell(0).Says("103"));
  CHECK(Cell(1).Says("104"));
  CHECK(Cell(2).Says("101"));
  CHECK_FALSE(Cell(3).Shows(""));
  CHECK(host::small::log.Contains("item 102"));
  CHECK(host::small::log.Contains("item 777"));
}

TEST_CASE_FIXTURE(BagGame,
                  "2,000 items cost only the rows on the screen, and the bag opens again at the selected one") {
  std::vector<ct_item> rows;
  std::vector<ItemRecord> items;
  for (int64_t itemId = 1000; itemId < 3000; ++itemId) {
    rows.push_back(ItemOf(Hero, itemId));
    items.push_back({.itemId = itemId, .count = 9});
  }
  GivenRows<ct_item>(rows);
  UpdatePlayerItems(items, {});
  Open(3);
  // Four cells make a row, so 2000 items need 500 rows. Cell 1234 holds item 1000 + 1234 = 2234
  // and lies in row 308.
  CHECK(Window().RowCount("slider") == 500);
  Cell(1234).Press("item");
  Window().Press("add");
  PressBackKey();

  // Opened without choosing a tab, since that would reset the selection and the count.
  OpenWindow(WindowId::PlayerBag);
  CHECK(SelectedName() == "loc_item_name_2234");
  CHECK(Count() == "2");
  const auto& shown = host::small::FindAll<host::GUIScrollSlider>(Window().Node("slider")).at(0)->getRowsOnScreen();
  CHECK(shown.front().number == 1234 / 4);
  CHECK(shown.size() < 12);
}

TEST_CASE_FIXTURE(BagGame, "the selection stays with its item, and the count with it as far as the items last") {
  for (const int64_t itemId : {102, 103, 104}) Own(ItemOf(Resources, itemId), 9);
  Open();
  Cell(1).Press("item");
  Window().Type("5");
  const auto shown = [] { return fmt::format("{} x {}", Count(), SelectedName()); };

  // Item 101 has the lowest rank and pushes 103 from cell 1 to cell 2. The selection follows the
  // item and not the cell.
  Own(ItemOf(Resources, 101));
  CHECK(shown() == "5 x loc_item_name_103");
  CHECK(Cell(2).Node().getAnimation().frame == -1);
  CHECK(Cell(1).Node().getAnimation().frame == 0);
  PressBackKey();
  // Three of nine are left, so the remembered count of 5 is cut to 3.
  ModifyItemNum(103, -6);
  OpenWindow(WindowId::PlayerBag);
  CHECK(shown() == "3 x loc_item_name_103");
  // When the selected item runs out, the one that moves into its place is selected, with a count
  // of 1. At the end of the list, where nothing follows 104, it is the one before it.
  ModifyItemNum(103, -3);
  CHECK(shown() == "1 x loc_item_name_104");
  ModifyItemNum(104, -9);
  CHECK(shown() == "1 x loc_item_name_102");

  Window().Press("max");
  // Cell 1 is the selected item 102 itself; pressing it again puts the count back to 1, as does a
  // change of tabs, which also returns to the first item.
  Cell(1).Press("item");
  CHECK(shown() == "1 x loc_item_name_102");
  Window().Press("max");
  ChooseTab(2);
  ChooseTab(1);
  CHECK(shown() == "1 x loc_item_name_101");
}

TEST_CASE_FIXTURE(BagGame, "a use whose reply was lost leaves no item selected that a second tap would use") {
  for (const int64_t itemId : {101, 102}) Own(ItemOf(Resources, itemId, ItemEffect::DropBag));
  Open();
  Window().Press("confirm");
  // Takes the request away without a reply, as if the connection had lost it. The server's new
  // list then shows that item 101 was used after all.
  TakeRequest(Protocol3301::protocolNumber);
  UpdatePlayerItems({{.itemId = 102, .count = 1}}, {});
  PushEvent(loadingQueueFinished);
  Wait(requestTimeout);
  // Item 102 is still there, so the bag is not empty, but nothing is selected. Selecting 102 by
  // itself would put it under the finger of a player who taps confirm again.
  CHECK_FALSE(Window().Shows("resLabel"));
  CHECK_FALSE(Window().HasButton("confirm"));

  SUBCASE("until the player chooses one") { Cell(0).Press("item"); }
  SUBCASE("until the bag is opened again") {
    PressBackKey();
    OpenWindow(WindowId::PlayerBag);
  }
  CHECK(SelectedName() == "loc_item_name_102");
}

TEST_CASE_FIXTURE(BagGame, "a touch that slips off the selected tab or cell gives it back its look") {
  Own(ItemOf(Resources, 101));
  Open();
  const auto slipOff = [](const Seen& seen, const char* button) {
    // The button's own release look has to come first, because the handler of the outside touch is
    // what must set Push again.
    seen.Node().playAnimation("Release");  // as the button does by itself
    host::small::SendButtonEvent(seen.Node(), button, 1, host::NEButtonEvent::NEButtonEventTouchUpOutside);
    return seen.Animation();
  };
  CHECK(slipOff(Window().At("page01"), "tab") == "Push");
  CHECK(slipOff(Cell(0), "item") == "Push");
}

// The panel

TEST_CASE_FIXTURE(BagGame, "the panel takes its look from the item's button and effect") {
  GivenRows<ct_dropbag>({{.drop_bag_id = 7, .drop_prop_id = 101, .num_min = 3}});
  // Five rewards at four to a row give the two preview rows of the first case. The reward is
  // quoted because it contains commas itself.
  GivenTable("ct_reward_bag", "reward_bag_id,reward,reward_num\n7,\"1,5|2,5|3,5|4,5|11,5\",1\n");
  const struct {
    int64_t button, effect;
    std::string skin;
    int64_t previewRows;
  } cases[] = {
      {singleUse, ItemEffect::RewardBag, "box", 2},
      {singleUse, ItemEffect::DropBag, "box", 1},
      {singleUse, ItemEffect::MapEnergy, "single_use", 0},
      {ItemButton::Batch, ItemEffect::DropBag, "batch_use_des", 1},
      {ItemButton::Batch, ItemEffect::RewardBag, "batch_use", 0},
      {ItemButton::None, ItemEffect::DropBag, "not_used", 0},
  };
  Open(4);
  int64_t position = 0;
  for (const auto& [button, effect, skin, previewRows] : cases) {
    CAPTURE(position);
    // Ids and ranks rise with the position, so every new item lands in the next cell. The 7 is the
    // box id that both tables above know.
    ct_item row = ItemOf(Other, 101 + position, effect, /*amount=*/7);
    row.button_status = button;
    Own(row, 1200);
    Cell(position++).Press("item");
    CHECK(Panel().Skin() == skin);
    CHECK((Panel().Shows("slider_box") ? Panel().RowCount("slider_box") : 0) == previewRows);
    CHECK(Panel().Text("labelOwned") == "loc_bag_owned(1,200)");
    CHECK(CountBox().isVisible() == (button == ItemButton::Batch));
    CHECK(Panel().Text("numberLabel").empty());
    CHECK(Panel().Node("numberLabel").isVisible());  // whether it shows is the skin's affair
  }
  // The second case is the drop box, whose only content is item 101.
  Cell(1).Press("item");
  Panel().Row(0, "slider_box").Press("prop");
  CHECK(Seen(WindowId::FloatingLayer).Says("loc_item_name_101"));
}

TEST_CASE_FIXTURE(BagGame, "a gift pack counts down and leaves the bag when it expires, selected or not, or was sent") {
  const seconds now = timeutils::Now();
  Own(ItemOf(Other, 101));
  // Gift 1 expires at this very moment and gift 4 has no time, so only gifts 2 and 3 stand behind
  // item 101, in cells 1 and 2.
  OwnGifts({{1, giftPack, now}, {2, giftPack, now + 2s}, {3, giftPack, now + 65s}, {4, giftPack, 0s}});
  Open(4);
  CHECK_FALSE(Cell(3).Shows(""));
  Cell(2).Press("item");
  // The time left, 65 seconds, is given once as a clock and once in parts: 0, 0, 1 and 5.
  CHECK(Panel().Text("descLabel") == "loc_item_desc_900(10,00:01:05,0,0,1,5)");

  // Gift 2 is gone and gift 3 moves to cell 1, still selected. After 63 more seconds it expires
  // too, and the selection falls to item 101.
  Wait(2100ms);
  CHECK_FALSE(Cell(2).Shows(""));
  CHECK(Panel().Text("descLabel") == "loc_item_desc_900(10,00:01:03,0,0,1,3)");
  Wait(63s);
  CHECK_FALSE(Cell(1).Shows(""));
  CHECK(Panel().Text("descLabel") == "loc_item_desc_101");

  OwnGifts({{5, giftPack, now + 1h}});
  CHECK(Cell(1).Shows(""));
  // The sender is this player, so the gift with that id has been given away and must leave the bag
  // long before its hour is over.
  ServerSends(23769, Message23769{AllianceGift{.isSend = true, .senderId = playerId, .corpsItemId = 5}});
  CHECK_FALSE(Cell(1).Shows(""));
}

// The marks

TEST_CASE_FIXTURE(BagGame, "marks last until their tab is left, and the server hears of each tab once") {
  // Without a button the item puts no mark on its tab, though its status is New. It still becomes
  // Seen once the tab has been visited and reported.
  ct_item unusable = ItemOf(AddSpeed, 201);
  unusable.button_status = ItemButton::None;
  Own(unusable, 1, ItemStatus::New);
  Own(ItemOf(Resources, 101), 1, ItemStatus::New);
  Own(ItemOf(Resources, 102), 1, ItemStatus::RedPoint);
  Own(ItemOf(Hero, 301), 1, ItemStatus::New);
  OwnGifts({{1, giftPack, timeutils::Now() + 1h, ItemStatus::New}});
  Open();
  Cell(1).Press("item");
  CHECK(Window().Text("page01/notify/num") == "2");
  CHECK(Cell(0).Shows("new"));
  CHECK(Cell(1).Shows("reddot"));
  CHECK_FALSE(Window().Shows("page02/notify"));
  CHECK(Window().Shows("page04/notify"));

  ChooseTab(2);
  CHECK_FALSE(Window().Shows("page01/notify"));
  // A new item arrives in a tab that was already left, so tab 1 is visited again. The report still
  // names it once.
  Own(ItemOf(Resources, 103), 1, ItemStatus::New);
  for (const int64_t tab : {1, 4}) ChooseTab(tab);
  // Nothing is sent while the bag is open; the visited tabs are gathered and go out together when
  // it closes, whichever way that happens.
  CHECK(WaitingRequests().empty());
  SUBCASE("by its button") { Window().Press("guanbi"); }
  SUBCASE("by a touch outside") { TouchOutside(); }
  SUBCASE("with all windows, as a link does") { CloseAllWindows(); }

  CHECK_FALSE(IsScreenBlocked());
  // Clears what the closing raised, so that the next count covers only the reply.
  ForgetEvents();
  CHECK(Answer<Protocol3302>().label == Numbers{1, 2, 4});
  CHECK(CountEvents(EVENT_TYPE::e_event_type_items_updated) == 1);
  CHECK(GetItemData(201)->status == ItemStatus::Seen);
  // Tab 3 was never visited, so its item keeps its mark.
  CHECK(GetItemData(301)->status == ItemStatus::New);
  CHECK(gItemData.corpsItems[0].status == ItemStatus::Seen);

  // Tab 1 is visited again, but holds nothing new to report.
  Open();
  PressBackKey();
  CHECK(WaitingRequests().empty());
}

// Equipment

struct EquipBag : BagGame {
  // The higher level puts the awakened piece 1 into cell 0, where it is selected on opening. Of
  // its three additions, 1, 99 and 1, the table knows only id 1.
  EquipBag() {
    player.level = equipLevel;
    GivenRows<ct_item>({ItemOf(Other, 101)});
    GivenRows<ct_hero_equipment_addition>({{.buff_para = 2.5, .id = 1, .name = "keen", .desc = "more", .level = 1}});
    EquipRecord awakened = Piece(1, /*level=*/2);
    awakened.addition = {1, 99, 1};
    awakened.forge = true;
    UpdatePlayerEquips({Piece(2), awakened});
    Open(4);
  }
  static Seen Attribute(int64_t row) { return Panel().Row(row, "slider_equip"); }
};

TEST_CASE_FIXTURE(BagGame, "worn equipment comes first, then the higher level, the higher score and the lower model") {
  AddRows<ct_hero_equipment>({{.id = 2, .score_param = 1.15}});
  EquipRecord worn = Piece(1), otherModel = Piece(5);
  worn.heroId = 7;
  otherModel.cfgId = 2;
  // Given in exactly the reverse of the expected order, so a sort that does nothing fails.
  UpdatePlayerEquips({otherModel, Piece(4), Piece(3, 1, /*hpGear=*/9), Piece(2, /*level=*/3), worn});
  Numbers order;
  for (const auto& piece : GetBagEquips()) order.push_back(piece.id);
  CHECK(order == Numbers{1, 2, 3, 4, 5});
}

TEST_CASE_FIXTURE(EquipBag, "a piece shows its attributes and a row for each addition that the table knows") {
  CHECK(Panel().Skin() == "equip");
  CHECK(Panel().Text("prop_equip_name") == "loc_hero_equipment_no_awake()");
  CHECK(Panel().Text("prop_equip_level") ==
        fmt::format("loc_hero_equipment_class{} {{T=rich/level_label_hero_b_11.png}}", GetEquipDataById(1)->score));
  CHECK(Attribute(0).Text("attribute_number1") ==
        "{W=0.8}{C=#77da4b}+17.500%  {W=0}{C=#603F28}(loc_commander_levelup_addition(2.500))  "
        "{T=rich/level_label_hero_c_11.png}");
  // Two attribute rows, two additions (99 is skipped) and the row of buttons make five. A piece
  // without additions has one empty row in their place, which makes four.
  CHECK(Panel().RowCount("slider_equip") == 5);
  CHECK(Attribute(3).Text("addition_describe") == "more(2.5)");

  Cell(1).Press("item");
  CHECK(Cell(0).Skin() == "ordinary");
  CHECK(Cell(1).Skin() == "select");
  CHECK(Panel().Text("prop_equip_name") == "loc_hero_equipment_already_awake()");
  CHECK(Panel().RowCount("slider_equip") == 4);
  CHECK(Attribute(2).Skin() == "empty");
  CHECK(Attribute(3).Node().getFile() == "equip_package_attribute_btn.ani");
}

TEST_CASE_FIXTURE(EquipBag, "the lock shows when its reply comes, also after a visit to another tab") {
  Window().Press("lock");
  for (const int64_t tab : {1, 4}) ChooseTab(tab);
  // The reply has not come yet, so the rebuilt panel must still show the lock as open.
  CHECK(Panel().Skin("lock_btn_anim") == "open");
  EquipRecord locked = *GetEquipDataById(1);
  locked.lock = true;
  CHECK(Answer<Protocol3451>({.equip = locked}) == Protocol3451{.equipId = 1, .lock = true});
  CHECK(Panel().Skin("lock_btn_anim") == "lock");
}

TEST_CASE_FIXTURE(EquipBag, "the buttons of a piece lead out of the bag") {
  StandInFor(WindowId::EquipDevelop);
  StandInFor(WindowId::HeroList);
  SUBCASE("to the upgrade slots") {
    Attribute(4).Press("btn", {.id = 1});
    // The upgrade window opens only after this reply, while the hero list needs none.
    Answer<Protocol3446>();
    CHECK(IsWindowShow(WindowId::EquipDevelop));
  }
  SUBCASE("to the heroes") {
    Attribute(4).Press("btn", {.id = 2});
    CHECK(IsWindowShow(WindowId::HeroList));
  }
  CHECK_FALSE(IsWindowShow(WindowId::PlayerBag));
  CHECK(WaitingRequests().empty());  // equipment has no marks to report
}

}  // namespace
}  // namespace game
