/*
 * These tests open equipment tips from an icon, read their contents and press their buttons. A tip
 * opens in a floating layer, and one opened while another is showing goes into the next layer up.
 * Buttons send requests, which a test takes by answering or refusing them and then compares with
 * what should have been asked. Pieces, heroes and table rows have to be stored before a tip is
 * opened, because the tips look them up by id.
 */
#include "shared/equipment/equip_tips.h"
#include "records/alliance/data_corps.h"
#include "records/equipment/equip_quality.h"
#include "records/heroes/data_hero.h"
#include "tables/ct_hero.h"
#include "tables/ct_hero_equipment_addition.h"
#include "tables/ct_hero_equipment_resonance.h"
#include "tests/records/equipment/equipment.h"
#include "tests/support/screens.h"
#include "ui/window_202_floating_layer.h"

namespace game {
namespace {

constexpr int64_t heroId = 7;
constexpr std::string_view better = "{T=rich/arrow_upper_green2_11.png}", worse = "{T=rich/arrow_down_red2_11.png}";

struct TipGame : EquipmentGame {
  TipGame() {
    // One bag with three additions. The last two share a buff type but differ in value and name.
    GivenRows<ct_hero_equipment_addition>(
        {{.addition_bag_id = 1, .buff_type = "1093,1", .buff_para = 2.5, .id = 1, .name = "sturdy", .desc = "hp"},
         {.addition_bag_id = 1, .buff_type = "1094,1", .buff_para = 4, .id = 2, .name = "keen", .desc = "atk"},
         {.addition_bag_id = 1, .buff_type = "1094,1", .buff_para = 8, .id = 3, .name = "fierce", .desc = "atk"}});
    std::vector<ct_hero_equipment_resonance> levels;
    // The rows are named after their ids, so a test can tell from the text which level is lit.
    for (int64_t id = 1; id <= 6; ++id)
      levels.push_back({.buff_id = "1,1", .desc = fmt::format("row{}", id), .id = id});
    GivenRows<ct_hero_equipment_resonance>(levels);
    GivenRows<ct_hero>({{.hero_id = 1}});
  }

  // Stores the piece among the player's own and returns the same record, so that it can be passed
  // on to a tip.
  static EquipRecord Owned(EquipRecord piece, Numbers additions = {}) {
    piece.addition = std::move(additions);
    UpdateOneEquipData(piece);
    return piece;
  }
  // The ids stand in the order of the slots, and 0 is a slot without a piece.
  static void GivenHeroWears(Numbers equipIds) {
    UpdateOneHeroData({.heroId = heroId, .modelId = 1, .equips = std::move(equipIds)});
  }
  /// The tip in a layer.
  static Seen Shown(WindowId layer = WindowId::FloatingLayer) {
    // The tip is the first child of the layer's node. An empty layer or a child of another type
    // throws here and fails the test.
    return Seen(View(dynamic_cast<host::NEAnimNode&>(*Seen(layer).Node().getChildren().at(0))));
  }
  static bool IsTipOpen() { return IsWindowShow(WindowId::FloatingLayer); }

  // Must be declared before the view, which is made from it. Members are initialised in the order
  // of their declaration.
  const std::shared_ptr<host::NEAnimNode> node = host::NEAnimNode::createNodeFromFile("icon.ani");
  const View icon{*node};
};

TEST_CASE_FIXTURE(TipGame, "the tip of a piece shows its values and additions, and explains each of those") {
  ShowEquipTips(icon, Piece(1, /*level=*/2));
  CHECK(Shown().Skin() == "chat");
  // The text stops after the gear's icon and two spaces. In a comparison an arrow can follow at
  // this place.
  CHECK(Shown().Text("attribute_addition1/number_label") ==
        GetEquipNameQualityRichColor(1) + "+17.500%  {C=#ababab}(loc_commander_levelup_addition(2.500))  {T=" +
            GetEquipGearQualityBigIconPath(1) + "}  ");
  // A piece without additions keeps its first line for a placeholder and hides the others.
  CHECK(Shown().Text("add_label1/empty_label") == "loc_guild_none");
  for (const char* hidden : {"add_label2", "add_label3", "lock_anim", "equip_tick"}) CHECK_FALSE(Shown().Shows(hidden));

  // The first tip is still open, so this one appears in the second layer and the explanation of
  // its addition in the third.
  ShowEquipTips(icon, Owned(Piece(1), {2, 1}));
  const Seen upper = Shown(WindowId::SecondFloatingLayer);
  // The lines follow the order in the piece: with {2, 1} the second line is addition 1, "sturdy".
  CHECK(upper.Text("add_label2/addition_name") == "sturdy");
  CHECK_FALSE(upper.Shows("add_label3"));
  upper.Press("add", {.id = 2});
  CHECK(Shown(WindowId::ThirdFloatingLayer).Text("desc_label") == "hp(2.5)");
}

TEST_CASE_FIXTURE(TipGame, "a piece that the tables lack has no tip") {
  const EquipRecord unknown{.id = 1, .cfgId = 99};
  ShowEquipTips(icon, unknown);
  // One unknown piece of the two is enough to prevent the comparison.
  ShowEquipCompareTips(icon, Piece(2), unknown, {});
  ShowEquipForgeAttrTips(icon, unknown);
  ShowEquipAdditionAttrTips(icon, 99);
  // No hero has been stored under this id, so there is nothing to show for him either.
  ShowEquipResonanceTips(icon, heroId);
  CHECK_FALSE(IsTipOpen());
}

TEST_CASE_FIXTURE(TipGame, "a tip keeps clear of the edges, unless it is given its point of the screen") {
  // Reads where the tip stands and closes it, so that the next one opens in the first layer again.
  const auto place = [&] {
    const Offset point = View(Shown().Node()).OnScreen();
    CloseWindow(WindowId::FloatingLayer);
    return std::pair(point.x, point.y);
  };
  ShowEquipTips(icon, Piece(1), {.offsetPos = {5, 5}});
  const Size board = View(Shown().Node()).SizeOf("board");
  // A point near the corner is moved inwards until it is a full board away from both edges.
  CHECK(place() == std::pair(board.width, board.height));
  ShowEquipTips(icon, Piece(1), {.worldPos = Offset{5, 6}});
  CHECK(place() == std::pair(5.0, 6.0));
  // Unlike the single tip above, a comparison is moved inwards even when it is given its point.
  ShowEquipCompareTips(icon, Piece(1), Piece(2), {.worldPos = Offset{5, 6}});
  CHECK(place() == std::pair(board.width, board.height));
  ShowEquipShareTips(icon, 1, {GetScreenSize().width, 6});
  // The menu for sharing is corrected sideways only: x moves in by the width of the board and y
  // stays 6.
  CHECK(place() == std::pair(GetScreenSize().width - board.width, 6.0));
}

TEST_CASE_FIXTURE(TipGame, "a comparison marks what differs, and wears the new piece in place of the old") {
  // The other piece has the higher first gear, 6 against 5, and the lower second one, 3 against 4,
  // so one arrow of each kind is expected.
  const EquipRecord worn = Owned(Piece(1, 1, /*hpGear=*/5, /*atkGear=*/4)), other = Owned(Piece(2, 1, 6, 3));
  ShowEquipCompareTips(icon, other, worn, {.operatorType = EquipOperator::On, .heroId = heroId, .heroSlot = 3});
  const Seen offered = Shown().At("info_anim1"), old = Shown().At("info_anim2");
  CHECK(offered.Text("attribute_addition1/number_label").ends_with(better));
  CHECK(offered.Text("attribute_addition2/number_label").ends_with(worse));
  // An arrow ends in its brace, so a text that ends in a brace and two spaces carries none. Only
  // the new piece is marked, and only where it differs.
  CHECK(offered.Text("equip_type_level").ends_with("}  "));
  CHECK(old.Text("attribute_addition1/number_label").ends_with("}  "));
  CHECK(offered.Skin() == "equip");
  CHECK(old.Skin() == "chat");

  offered.Press("btn", {.id = 2});
  CHECK_FALSE(IsTipOpen());
  // The key 3 is the hero's slot, prevId the piece that leaves it and equipId the one that enters.
  CHECK(Refuse<Protocol3444>() == Protocol3444{.heroId = heroId, .param = {{3, {.prevId = 1, .equipId = 2}}}});

  ShowEquipTips(icon, worn, {.operatorType = EquipOperator::Off, .heroId = heroId, .heroSlot = 3});
  Shown().Press("btn", {.id = 2});
  // Taking a piece off sends the same request with equipId left at its default.
  CHECK(Refuse<Protocol3444>() == Protocol3444{.heroId = heroId, .param = {{3, {.prevId = 1}}}});
}

TEST_CASE_FIXTURE(TipGame, "the lock turns with every tap while the tip stays open, and its reply may come late") {
  EquipRecord piece = Owned(Piece(1));
  ShowEquipTips(icon, piece, {.operatorType = EquipOperator::Off});
  Shown().Press("lock");
  // The reply carries the piece as locked, and the open tip has to redraw from it.
  piece.lock = true;
  CHECK(Answer<Protocol3451>({.equip = piece}).lock);
  CHECK(Shown().Skin("lock_anim") == "lock");

  Shown().Press("lock");
  CloseWindow(WindowId::FloatingLayer);
  // The tip that asked is gone and another kind stands in its layer when the reply arrives, so the
  // handler must not rely on its own tip. The request itself asks for false, as the first reply
  // had set the lock.
  ShowEquipShareTips(icon, 1);
  piece.lock = false;
  CHECK_FALSE(Answer<Protocol3451>({.equip = piece}).lock);
}

TEST_CASE_FIXTURE(TipGame, "a piece goes into a free upgrade slot once, and out of the one that holds it") {
  const auto press = [&](int64_t equipId, EquipOperator operation) {
    ShowEquipTips(icon, Owned(Piece(equipId)), {.operatorType = operation, .upgradeSlot = 1});
    Shown().Press("btn", {.id = 2});
  };
  // The slot holds nothing yet, so taking the piece out must send no request.
  press(1, EquipOperator::UpgradeOff);
  CHECK(WaitingRequests().empty());
  press(1, EquipOperator::UpgradeOn);
  CHECK(Refuse<Protocol3442>().slot == 1);

  // With piece 1 in the slot, putting it in again and putting in piece 2 are both refused on the
  // spot. Each has its own message and neither sends a request.
  UpdateOneEquipUpgradeData({.slot = 1, .equipId = 1});
  press(1, EquipOperator::UpgradeOn);
  press(2, EquipOperator::UpgradeOn);
  CHECK(host::small::toasts.Texts() ==
        Texts{"loc_hero_equipment_upgrading_tips", "loc_hero_equipment_queue_full_tips"});
  CHECK(WaitingRequests().empty());
  press(1, EquipOperator::UpgradeOff);
  CHECK(Refuse<Protocol3449>().equipId == 1);
}

TEST_CASE_FIXTURE(TipGame, "the additions of a bag stand two in a row") {
  ShowEquipTotalAdditionAttrTips(icon, /*additionBagId=*/1);
  // Three additions make two rows: "sturdy" and "keen", then "fierce" beside a hidden cell.
  CHECK(Shown().RowCount() == 2);
  CHECK(Shown().Row(1).Text("word_anim1/addition_name") == "fierce");
  CHECK_FALSE(Shown().Row(1).Shows("word_anim2"));
  Shown().Row(0).Press("word", {.id = 2});
  CHECK(Shown(WindowId::SecondFloatingLayer).Text("name_label") == "keen");
}

TEST_CASE_FIXTURE(TipGame, "the forge's tip has a range for each of the three best qualities") {
  ShowEquipForgeAttrTips(icon, Piece(1));
  CHECK(Shown().Text("res_anim1/attribute_num1") == "+26.000%~30.000%");
  // The two ranges overlap between 26 and 27.2 percent, so both ends of each have to be checked.
  CHECK(Shown().Text("res_anim2/attribute_num1_1_1") == "+24.800%~27.200%");
}

TEST_CASE_FIXTURE(TipGame, "resonance takes all six pieces, and the worst of them counts") {
  for (int64_t id = 1; id <= 6; ++id) Owned(Piece(id, 1, id == 6 ? 5 : 20));  // quality 6, but the last has 2
  // Five pieces of the best quality and an empty slot light no level at all.
  GivenHeroWears({1, 2, 3, 4, 5, 0});
  ShowEquipResonanceTips(icon, heroId);
  CHECK_FALSE(Shown().Says("{C=#71d02b}"));
  GivenHeroWears({1, 2, 3, 4, 5, 6});
  ShowEquipResonanceTips(icon, heroId);
  // The worst piece has quality 2, so row2 is lit and row3 onwards stay grey, however good the
  // other five are.
  for (const char* line : {"{C=#71d02b}row2", "{C=#d2d2d2}row3", "{C=#d2d2d2}row6"}) CHECK(Shown().Says(line));
}

TEST_CASE_FIXTURE(TipGame, "a hero's total counts equal additions, and grows with their rows") {
  const auto boardHeight = [] { return View(Shown().Node()).SizeOf("board_node").height; };
  GivenHeroWears({});
  ShowHeroEquipTotalAttrTips(icon, heroId);
  CHECK(Shown().Skin() == "empty");
  const double emptyHeight = boardHeight();

  // Addition 1 is on both pieces and is listed once with X2. Additions 2 and 3 occur once each and
  // get no count, so four additions make three entries.
  Owned(Piece(1), {3, 1});
  Owned(Piece(2), {1, 2});
  GivenHeroWears({1, 2});
  ShowHeroEquipTotalAttrTips(icon, heroId);
  CHECK(Shown().Text("attribute_number_1") == "+35.000%");
  CHECK(Shown().Says("sturdy  X2"));
  CHECK_FALSE(Shown().Says("keen  X"));
  CHECK(boardHeight() == emptyHeight + 40);
}

TEST_CASE_FIXTURE(TipGame, "sharing closes the menu, and takes level 15 for the world and an alliance for its chat") {
  // The menu has to close after a choice even when the sharing is refused.
  const auto share = [&](int64_t entry) {
    ShowEquipShareTips(icon, 1);
    Shown().Press("jump", {.id = entry});
    CHECK_FALSE(IsTipOpen());
  };
  // One level short of the limit. The second entry complains about the missing alliance and not
  // about the level.
  host::small::player.level = 14;
  share(1);
  share(2);
  CHECK(host::small::toasts.Texts() == Texts{"loc_chat_level_limited_tips", "loc_slg_unlock_union"});
  CHECK(WaitingRequests().empty());

  host::small::player.level = 15;
  gCorpsData.corpsId = 501;
  share(1);
  share(2);
  // The replies are taken in the order of sending: the world has type 0 and the alliance type 2.
  CHECK(Answer<Protocol3445>().type == 0);
  CHECK(Answer<Protocol3445>().type == 2);
}

}  // namespace
}  // namespace game
