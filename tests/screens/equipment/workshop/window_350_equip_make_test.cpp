/*
 * Plays through the workshop window tab by tab: making, remaking and decomposing equipment, and
 * the shop. The fixture opens a tab, picks list entries and answers remake requests, while the
 * tests decide when a reply, a message or a reconnection arrives. Many cases turn on that timing,
 * such as a second tap before the reply, a chain that waits for its animation, or a piece that
 * disappears while the connection is lost. A remake's result stays apart from the player's records
 * until it is taken, so the tests compare the window with the records.
 */
#include "screens/equipment/workshop/window_350_equip_make.h"
#include "core/enums.h"
#include "protocol/module_24_shop.h"
#include "records/shop/data_shop.h"
#include "tables/ct_battle_config.h"
#include "tests/screens/equipment/workshop/workshop_game.h"
#include "ui/lists/list_scroll.h"

namespace game {
namespace {

using host::small::player;

struct MakeGame : WorkshopGame {
  static Seen Open(WorkshopTab page) {
    OpenWindow(EquipMakeParams{.pageIdx = page});
    return Seen(WindowId::EquipMake);
  }
  // Entries count from 0 and stand two to a row, with ids 1 and 2 inside the row. Entry 1 is
  // therefore id 2 in row 0, and entry 2 is id 1 in row 1.
  static void Select(const Seen& window, int64_t entry) {
    window.At("slider_equip").Press("equip", {.id = entry % 2 + 1, .row = entry / 2});
  }
  // The reply is for piece 1 whichever piece is selected, which the test of a late reply relies
  // on.
  static Protocol3441 AnswerRemake(int64_t hpGear, int64_t atkGear) {
    return Answer<Protocol3441>({.equip = Piece(1, 1, hpGear, atkGear), .goodCount = 4});
  }
};

// Making

TEST_CASE_FIXTURE(MakeGame, "a piece is made once for two taps, paid once, and the list keeps its order") {
  player.gold = 600;
  ModifyItemNum(alloy, 4);
  const Seen window = Open(WorkshopTab::Build);
  CHECK(window.Text("right_anim/attribute_addition1/number_label") ==
        "{C=#77da4b}+ 11.000%{C=#FFFFFF} ~ {C=#bc8aff}25.000%");
  CHECK(window.RowCount("right_anim/slider_add") == 3);
  CHECK(window.Row(0, "slider_equip").Shows("prop_equip_anim1/corner_forge"));

  window.Press("queren");
  // The second tap falls before the reply and must not send a request of its own, so none is left
  // once the first is answered.
  window.Press("queren");
  CHECK(Answer<Protocol3440>({.equip = Piece(7)}).cfgId == 1);
  CHECK(WaitingRequests().empty());
  // The piece costs 500 gold and 3 alloy: 600 becomes 100, and 4 becomes 1.
  CHECK(player.gold == 100);
  CHECK(GetItemNum(alloy) == 1);
  CHECK(GetEquipDataById(7));
  CHECK(IsWindowShow(WindowId::EquipGet));
  // One alloy is too little for another piece, so the mark goes, but the entry stays first instead
  // of being sorted anew under the player's finger.
  CHECK_FALSE(window.Row(0, "slider_equip").Shows("prop_equip_anim1/corner_forge"));
  CHECK(window.Text("ordinary_btn_anim/btn_label") ==
        "loc_hero_equipment_build{N}{T=rich/btn_consume_11_gold.png}{C=#ec5555} 500");
}

TEST_CASE_FIXTURE(MakeGame, "what can be made comes first; a lacking material goes before lacking gold") {
  const Seen window = Open(WorkshopTab::Build);
  CHECK(window.Text("ordinary_btn_anim/btn_label") == "loc_hero_equipment_build");
  window.Press("queren");
  // Without alloy model 2 leads the list and model 1 is entry 1, whereas with enough gold and
  // alloy model 1 comes first.
  CHECK(Refuse<Protocol3440>().cfgId == 2);

  Select(window, 1);
  window.Press("queren");
  CHECK(LastToast() == "打造材料不足");
  CHECK_FALSE(IsWindowShow(WindowId::ResourceNotEnough));
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(MakeGame, "diamonds buy the gold that a new piece lacks") {
  GivenRows<ct_battle_config>({{222, "100"}});
  player.gold = 200;
  player.maxGold = 1000;
  player.diamond = 10;
  ModifyItemNum(alloy, 3);
  const Seen window = Open(WorkshopTab::Build);
  Filter(window, 2);
  window.Press("queren");
  // 300 of the 500 gold are missing. At 100 gold for a diamond that costs 3, so 10 diamonds become
  // 7 and the gold ends at 0.
  Seen(WindowId::ResourceNotEnough).Press("zuanshi");
  CHECK(Answer<Protocol3440>({.equip = Piece(7)}).useDiamond);
  CHECK(player.gold == 0);
  CHECK(player.diamond == 7);
  CHECK(GetItemNum(alloy) == 0);
}

TEST_CASE_FIXTURE(MakeGame,
                  "each page lists what the selected model's bag can add, and nothing for one without a bag") {
  UpdatePlayerEquips({Piece(1)});
  bool hasBag = true;
  SUBCASE("with") {}
  SUBCASE("without") {
    ct_hero_equipment model = Table<ct_hero_equipment>().at(1);
    model.init_addition = "";
    GivenRows<ct_hero_equipment>({model});
    // This addition belongs to no bag, so it would show up only if a page listed the whole table.
    AddRows<ct_hero_equipment_addition>({{.id = 4, .name = "in no bag"}});
    hasBag = false;
  }
  for (const WorkshopTab page : {WorkshopTab::Build, WorkshopTab::Remake, WorkshopTab::Decompose}) {
    const Seen window = Open(page);
    if (page == WorkshopTab::Build) CHECK(window.RowCount("right_anim/slider_add") == (hasBag ? 3 : 1));
    window.Press("fujia");
    CHECK(IsWindowShow(WindowId::FloatingLayer) == hasBag);
    // The list has to be closed before the next page, or its window would still count as shown
    // there.
    CloseWindow(WindowId::FloatingLayer);
  }
}

TEST_CASE_FIXTURE(MakeGame, "the filter outlasts a change of tab, but not the window") {
  UpdatePlayerEquips({Piece(1), OfModel(3, Piece(2))});
  const Seen window = Open(WorkshopTab::Build);
  // The player owns pieces of models 1 and 3, and none passes this filter. The remake tab is
  // therefore empty for as long as the filter lasts.
  Filter(window, 4);
  window.At("tag_anim2").Press("yeqian");
  CHECK(window.Skin() == "empty");
  CHECK(window.Text("empty_label") == "loc_hero_equipment_none_to_reset");

  Open(WorkshopTab::Remake);
  CHECK(window.Text("sort_label") == "loc_hero_equipment_type");
  CHECK(window.Skin() == "recover_empty");
}

// Remaking

TEST_CASE_FIXTURE(MakeGame, "a remake leaves the piece as it is until the player takes the result") {
  UpdatePlayerEquips({With(Piece(1, 3, 6, 6), {1, 2})});
  ModifyItemNum(toolkit, 2);
  const Seen window = Open(WorkshopTab::Remake);
  window.Press("btn", {.id = 1});
  const EquipRecord result = With(Piece(1, 1, 7, 2), {2, 3});
  Answer<Protocol3441>({.equip = result, .goodCount = 4});
  // The reply brings hp gear 7, but the record keeps 6 until the result is taken with the second
  // button.
  CHECK(GetEquipDataById(1)->hpGear == 6);
  CHECK(GetItemNum(toolkit) == 2);  // a message of the server takes them

  const Seen side = window.At("right_anim");
  CHECK(window.Text("recover_anim/attribute_addition1/number_label") ==
        "{C=#6bc9ff}+16.000%{C=#FFFFFF}  (+11.000%~+25.000%)  {T=rich/level_label_hero_b_09.png}");
  // Hp goes from gear 6 to 7 and gets the arrow up, attack goes from 6 to 2 and gets the arrow
  // down.
  CHECK(side.Text("attribute_addition1/number_label").ends_with("}  {T=rich/arrow_upper_green2_11.png}"));
  CHECK(side.Text("attribute_addition2/number_label").ends_with("}  {T=rich/arrow_down_red2_11.png}"));
  // The piece had additions 1 and 2 and the result has 2 and 3, so only the third is marked as
  // new.
  CHECK(side.Text("add_label1/addition_name").ends_with("second"));
  CHECK(side.Text("add_label2/addition_name").ends_with("third  {C=#84FF00}loc_server_new"));
  CHECK(side.Text("recover_tips_label") == "loc_hero_equipment_reset_info(4)");

  window.Press("btn", {.id = 2});
  CHECK(WaitingRequests().empty());  // of a lower quality
  Confirm();
  Answer<Protocol3447>({.equip = result});
  CHECK(GetEquipDataById(1)->hpGear == 7);
  CHECK(window.Skin() == "recover_empty");
}

TEST_CASE_FIXTURE(MakeGame, "a result is neither taken nor lost to the next remake before the player has seen it") {
  UpdatePlayerEquips({Piece(1)});
  ModifyItemNum(toolkit, 3);
  const Seen window = Open(WorkshopTab::Remake);
  window.Press("btn", {.id = 1});
  AnswerRemake(4, 4);
  window.Press("btn", {.id = 1});
  // The first result would be lost to the second remake, hence the question. Its request is still
  // unanswered when the loop presses both buttons, and neither may open a dialog or send anything
  // more.
  Confirm();
  for (const int64_t button : {1, 2}) {  // a moment later, beside the result before
    window.Press("btn", {.id = button});
    CHECK_FALSE(IsWindowShow(WindowId::ConfirmDialog));
  }
  CHECK(WaitingRequests() == Numbers{3441});
}

TEST_CASE_FIXTURE(MakeGame, "a chain of remakes goes on after each animation") {
  UpdatePlayerEquips({Piece(1, 1, 9, 9), Piece(2)});
  ModifyItemNum(toolkit, 2);
  const Seen window = Open(WorkshopTab::Remake);
  // Ten seconds outlast the animation after which a running chain would send its next request. A
  // stopped chain sends none and has also lost its tick.
  const auto isStopped = [&] {
    Wait(10s);
    return WaitingRequests().empty() && window.Skin("tick_anim1") == "not_activation";
  };
  window.Press("tick", {.id = 1});
  window.Press("btn", {.id = 1});
  // The request carries the chain's flag, but the next one waits for the animation, so nothing is
  // sent right after the reply.
  CHECK(AnswerRemake(2, 2).combo);
  CHECK(window.Text("recover_btn_anim/btn_anim1/btn_label") == "loc_hero_equipment_reset_stop");
  CHECK(WaitingRequests().empty());

  SUBCASE("it asks before a good result is lost, and ends at total gear 10") {
    // The wait lets the chain send its next request, which AnswerRemake then answers. Gears 2 and
    // 2 pass without a question, 4 and 4 make the chain stop and ask, and 5 and 5 reach the total
    // of 10 that ends it.
    Wait(10s);
    AnswerRemake(4, 4);
    Wait(10s);
    CHECK(WaitingRequests().empty());
    Confirm();
    AnswerRemake(5, 5);
    CHECK(isStopped());
  }
  SUBCASE("the answer no keeps the good result, ends the chain and offers to take it") {
    Wait(10s);
    AnswerRemake(4, 4);
    Wait(10s);
    // The back key stands for no. The result with gears 4 and 4 stays, and the buttons change to
    // offer it.
    PressBackKey();
    CHECK(isStopped());
    CHECK(window.Skin("recover_btn_anim") == "btn2");
  }
  SUBCASE("the stop button ends it, also with a reply on its way") {
    Wait(10s);
    // The same button that began the chain now stops it. The reply to the request already sent is
    // still accepted, but nothing follows it.
    window.Press("btn", {.id = 1});
    AnswerRemake(2, 2);
    CHECK(isStopped());
  }
  SUBCASE("a late reply starts no chain on another piece") {
    Wait(10s);
    // Entry 1 is the other piece, and its tick is set while the reply for piece 1 is still to
    // come. That reply must not be taken as the start of a chain here.
    Select(window, 1);
    window.Press("tick", {.id = 1});
    AnswerRemake(2, 2);
    Wait(10s);
    CHECK(WaitingRequests().empty());
  }
  SUBCASE("a lacking material ends it") {
    // The replies in these tests take no toolkits, so both are still there. With one removed, the
    // rest no longer pays for a remake.
    ModifyItemNum(toolkit, -1);
    CHECK(isStopped());
    CHECK(LastToast() == "回炉材料不足");
  }
  SUBCASE("unless it may be bought; and taking the first tick away does not") {
    ModifyItemNum(toolkit, -1);
    // The second tick allows diamonds to stand in for the material. The first is taken away before
    // the next request, which therefore still goes out, but without the chain's flag.
    window.Press("tick", {.id = 2});
    window.Press("tick", {.id = 1});
    Wait(10s);
    const Protocol3441 request = AnswerRemake(2, 2);
    CHECK(request.useDiamond);
    CHECK_FALSE(request.combo);
  }
  SUBCASE("a lost connection ends it, and one tap begins it again") {
    Wait(10s);
    // The request is taken and never answered, as if it were lost with the connection. If the
    // chain were still marked as running after the timeout, the tap would stop it instead of
    // beginning one.
    TakeRequest(Protocol3441::protocolNumber);
    PushEvent(loadingQueueFinished);
    Wait(requestTimeout);
    window.Press("btn", {.id = 1});
    CHECK(AnswerRemake(2, 2).combo);
  }
  SUBCASE("closing ends it") {
    window.Press("back");
    // The animation would end within this time, so a chain that survived the window would show
    // itself by a request.
    Wait(10s);
    CHECK(WaitingRequests().empty());
  }
}

// Decomposing

TEST_CASE_FIXTURE(MakeGame, "decomposing asks until it is silenced, gives the award once, and selects what is left") {
  UpdatePlayerEquips({Piece(1, 1, 9, 9), Piece(2, 1, 2, 2), Piece(3)});
  const Seen window = Open(WorkshopTab::Decompose);
  // The weakest pieces come first, so piece 1 with gears 9 and 9 is the last of the three entries.
  Select(window, 2);
  window.Press("queren");
  // The tick silences the question for later pieces, which is why the loop below needs no
  // confirmation.
  Seen(WindowId::ConfirmTodayNotPrompt).Press("xuanze");
  Confirm(WindowId::ConfirmTodayNotPrompt);
  CHECK(Answer<Protocol3443>({.reward = Award{.items = {{.itemId = alloy, .count = 2}}}}).equipId == 1);
  CHECK_FALSE(GetEquipDataById(1));
  CHECK(GetItemNum(alloy) == 2);
  REQUIRE(IsWindowShow(WindowId::CustomReward));
  CloseWindow(WindowId::CustomReward);

  // The last entry has gone, so the selection falls on the new last one: first piece 3, then piece
  // 2. These replies carry no reward, and the reward window stays away.
  for (const int64_t last : {3, 2}) {
    window.Press("queren");
    CHECK(Answer<Protocol3443>().equipId == last);
    CHECK_FALSE(IsWindowShow(WindowId::CustomReward));
  }
  CHECK(window.Text("empty_label") == "loc_hero_equipment_none_to_dismiss");
}

TEST_CASE_FIXTURE(MakeGame, "a piece that is locked keeps its place and is not decomposed") {
  EquipRecord weak = Piece(2, 1, 2, 2);
  UpdatePlayerEquips({Piece(1), weak});
  const Seen window = Open(WorkshopTab::Decompose);
  window.Press("lock");
  weak.lock = true;
  CHECK(Answer<Protocol3451>({.equip = weak}).lock);
  CHECK(window.Skin("right_anim/lock_anim") == "lock");
  // Piece 2 is the weaker one and stands first. Locking it must not sort the list at once, or the
  // selection would jump to another piece.
  CHECK(window.Row(0, "slider_equip").Skin("prop_equip_anim1") == "select");
  window.Press("queren");
  CHECK(LastToast() == "loc_hero_equipment_locked_tips");
  CHECK_FALSE(IsWindowShow(WindowId::ConfirmTodayNotPrompt));
  // The server sends the piece with a higher level, and the entry has to show this without the
  // window being opened again.
  ++weak.lvl;
  ServerSends(23401, Message23401{.equip = weak, .upgrade = EquipUpgradeInfo{.slot = 1, .equipId = weak.id}});
  CHECK(window.Row(0, "slider_equip").Text("prop_equip_anim1/amount") == tr("loc_hero_level", weak.lvl));

  Open(WorkshopTab::Decompose);
  // A fresh list selects a piece that is not locked, so piece 2 is no longer the one selected.
  CHECK(window.Skin("right_anim/lock_anim") == "open");
}

TEST_CASE_FIXTURE(MakeGame, "a lost connection brings new pieces, and selects none in place of one that has gone") {
  UpdatePlayerEquips({Piece(1, 1, 2, 2), Piece(2, 1, 3, 3)});
  ModifyItemNum(toolkit, 9);
  for (const WorkshopTab page : {WorkshopTab::Remake, WorkshopTab::Decompose}) {
    const Seen window = Open(page);
    const int64_t before = std::ssize(gEquipData.equips);
    UpdateOneEquipData(Piece(before + 1, 1, 1, 1));
    PushEvent(loadingQueueFinished);
    // The new piece is the last entry, and its index is the number of pieces before. With 2
    // before, that is row 1, place 1; with 3 before, it is row 1, place 2.
    CHECK(window.Row(before / 2, "slider_equip").Shows(fmt::format("prop_equip_anim{}", before % 2 + 1)));
  }

  const Seen window = Open(WorkshopTab::Decompose);
  window.Press("queren");
  Seen(WindowId::ConfirmTodayNotPrompt).Press("xuanze");
  Confirm(WindowId::ConfirmTodayNotPrompt);
  // The request gets no reply, but it tells which piece the player was about to lose, so the list
  // for the reconnection can leave that one out.
  const Protocol3443 lost = host::pb::decodeAny<Protocol3443>(TakeRequest(Protocol3443::protocolNumber).bytes);
  std::vector<EquipRecord> left(gEquipData.equips.begin(), gEquipData.equips.end());
  std::erase_if(left, [&](const EquipRecord& piece) { return piece.id == lost.equipId; });
  UpdatePlayerEquips(left);
  PushEvent(loadingQueueFinished);
  // Without this wait the next tap might be ignored only because the old request is still pending.
  // After it, the missing request shows that no piece is selected.
  Wait(requestTimeout);
  window.Press("queren");
  CHECK(WaitingRequests().empty());
  Select(window, 1);
  window.Press("queren");
  // The remaining piece with gears 1 and 1 comes first, so entry 1 is the next weakest, piece 1.
  CHECK(Answer<Protocol3443>().equipId == left[0].id);
}

// The shop

TEST_CASE_FIXTURE(MakeGame, "the workshop's shop stays where it was scrolled when a lost connection is back") {
  // Forty goods make the list long enough to be scrolled by 100.
  for (int64_t id = 1; id <= 40; ++id) {
    ct_shop_goods goods;
    goods.id = id;
    goods.show = 1;
    goods.shop_id = ShopType::EquipmentShop;
    goods.goods = "1001,5";
    goods.unlock = ShopUnlock::ZoneDay;
    AddRows<ct_shop_goods>({goods});
  }
  const Protocol2400Reply shops{.shops = {{.shopId = ShopType::EquipmentShop, .remainTime = 1h}}};
  const Seen window = Open(WorkshopTab::Shop);
  Answer<Protocol2400>(shops);
  const View slider(window.Node("slider_store"));
  ListAt(slider).setScrollOffset(100);
  PushEvent(loadingQueueFinished);
  // The reconnection makes the shop ask again. The same goods come back, and the offset has to
  // survive the rebuilt list.
  Answer<Protocol2400>(shops);
  CHECK(GetScrollOffset(slider) == 100);
}

TEST_CASE_FIXTURE(MakeGame, "the workshop's shop counts down to its reset, and does not hammer a server that is late") {
  ct_shop_goods goods;
  goods.id = goods.show = 1;
  goods.shop_id = ShopType::EquipmentShop;
  goods.goods = "1001,5";
  goods.unlock = ShopUnlock::ZoneDay;
  goods.unlock_para = 10;
  goods.origin_price = 2600;
  goods.sell_price = 1300;
  GivenRows<ct_shop_goods>({goods});
  const Seen window = Open(WorkshopTab::Shop);
  CHECK(window.Text("store_time_label").empty());
  Answer<Protocol2400>({.shops = {{.shopId = ShopType::EquipmentShop, .remainTime = 5s}}, .zoneDay = 7});
  const Seen cell = window.Row(0, "slider_store").At("res_anim1");
  // The goods unlock on zone day 10 and it is day 7, so 3 days are left.
  CHECK(cell.Text("unlocked_label") == "loc_shop_unlock_type_3(3)");
  CHECK(cell.Text("btn_anim/diamond_btn/cost_label") == "2,600");
  CHECK(window.Text("store_time_label") == "loc_shop_reset_countdown00:00:05");

  // Six seconds pass the 5 s to the reset, so the shop asks for new goods. The reply brings no new
  // remaining time, and the window must not ask again at once: nothing is sent after 1 s, and a
  // single request within the following 10 s.
  Wait(6s);
  Answer<Protocol2401>({.shopInfo = ShopInfo{.shopId = ShopType::EquipmentShop}});
  Wait(1s);
  CHECK(WaitingRequests().empty());
  Wait(10s);
  CHECK(WaitingRequests() == Numbers{2401});
}

TEST_CASE_FIXTURE(MakeGame, "a material that was fetched meanwhile shows and counts") {
  player.gold = 600;
  const Seen window = Open(WorkshopTab::Build);
  // Model 1 is entry 1 because its alloy is lacking. When the alloy arrives, the mark appears at
  // that same place, so the entry and the selection stay where they are, and the next tap goes
  // through.
  Select(window, 1);
  window.Press("queren");
  CHECK(LastToast() == "打造材料不足");
  ModifyItemNum(alloy, 5);
  CHECK(window.Row(0, "slider_equip").Shows("prop_equip_anim2/corner_forge"));
  window.Press("queren");
  CHECK(Refuse<Protocol3440>().cfgId == 1);
}

}  // namespace
}  // namespace game
