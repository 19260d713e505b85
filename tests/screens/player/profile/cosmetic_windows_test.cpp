/*
 * Checks the list of the cosmetics' bonuses and the window that offers a cosmetic for items. The
 * offers come from ct_skin rows, picked by kind and skin, and a press either exchanges the items
 * through Protocol3305 or uses an item through Protocol3301. The bag and the window are then
 * checked after the reply, since that decides whether an item is gone and the window closes.
 */
#include "protocol/module_11_player.h"
#include "protocol/module_33_bag.h"
#include "records/player/data_player.h"
#include "screens/player/profile/window_341_skin_active.h"
#include "tables/ct_item.h"
#include "tables/ct_skin.h"
#include "tables/ct_skin_buff.h"
#include "tables/ct_skin_castle.h"
#include "tables/ct_skin_march.h"
#include "tables/ct_skin_name_board.h"
#include "tests/records/heroes/hero_game.h"
#include "tests/support/screens.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(HeroGame, "the cosmetics' bonuses keep a decimal, and end with their table") {
  // A whole number gets its decimal as well: 5 is shown as 5.0%, beside 2.5%.
  GivenRows<ct_skin_buff>({{.id = 1, .hero_hp = 5, .hero_atk = 2.5}});
  const Seen bonuses = Open(WindowId::SkinAdditionTotal);
  CHECK(bonuses.RowCount() == 10);
  CHECK(bonuses.Row(2).Text("attribute_name_label2") == "5.0%");
  CHECK(bonuses.Row(3).Text("attribute_name_label2") == "2.5%");
}

TEST_CASE_FIXTURE(HeroGame, "a cosmetic is offered by tier and rank, and exchanged for exactly its price") {
  GivenRows<ct_skin_march>({{.id = 7}});
  GivenRows<ct_item>({{.ID = 500, .access = "-1"}});
  // Of these four, two are offered. Row 2 needs tier 3, which the player has reached, and comes
  // first, as it has no order while row 1 has 2. Row 3 asks for 100 by another unlock type, and
  // row 4 is of another type of cosmetic.
  GivenRows<ct_skin>({{.id = 1, .param = "500,31", .type = 4, .skin = 7, .order = 2},
                      {.id = 2, .param = "500,30", .type = 4, .skin = 7, .unlock_type = 1, .unlock_param = 3},
                      {.id = 3, .type = 4, .skin = 7, .unlock_type = 2, .unlock_param = 100},
                      {.id = 4, .type = 2, .skin = 7}});
  GivenItems({{500, 30}});
  gPlayerData.historyMaxTier = 3;
  const Seen offers = Open(SkinActiveParams{CosmeticKind::MarchSkin, 7});
  CHECK(offers.RowCount() == 2);
  // The bag holds 30: the price of 31 is coloured and its button sends nothing, while the price of
  // 30 is met exactly and leaves 0.
  CHECK(offers.Row(1).Says("{C=#ef201a} 31"));
  offers.Row(1).Press("anniu");
  CHECK(WaitingRequests().empty());
  offers.Row(0).Press("anniu");
  CHECK(Answer<Protocol3305>().skinId == 2);
  CHECK(GetItemNum(500) == 0);
  Answer<Protocol1115>();
  CHECK_FALSE(IsWindowShow(WindowId::SkinActive));
}

TEST_CASE_FIXTURE(HeroGame, "a cosmetic without a preview does not show that of the one before") {
  GivenRows<ct_skin_name_board>({{.id = 7, .res = "board.ani"}, {.id = 8}});
  GivenRows<ct_skin_castle>({{.id = 7, .res_city = "castle.ani"}, {.id = 8}});
  for (const auto& [kind, node, layout] : {std::tuple(CosmeticKind::NameBoardSkin, "build_name_frame", "board.ani"),
                                           {CosmeticKind::CastleSkin, "city_anim", "castle.ani"}}) {
    OpenWindow(SkinActiveParams{kind, 7});
    CHECK(Seen(WindowId::SkinActive).Node(node).getFile() == layout);
    // The window is still open with skin 7, so it has to clear the layout that skin 8 lacks.
    OpenWindow(SkinActiveParams{kind, 8});
    CHECK(Seen(WindowId::SkinActive).Node(node).getFile().empty());
  }
}

TEST_CASE_FIXTURE(HeroGame, "the item that grants a cosmetic is used up once, and only by an award") {
  GivenRows<ct_skin_march>({{.id = 7}});
  GivenRows<ct_item>({{.ID = 500}, {.ID = 501}});
  GivenRows<ct_skin>({{.id = 1, .param = "500,1", .type = 4, .skin = 7, .target = 500, .param_type = 1}});
  GivenItems({{500, 3}});
  const Seen offers = Open(SkinActiveParams{CosmeticKind::MarchSkin, 7});
  offers.Row(0).Press("anniu");
  // A reply without an award leaves all three items and keeps the window open for another try.
  CHECK(Answer<Protocol3301>().useCount == 1);
  CHECK(GetItemNum(500) == 3);
  REQUIRE(IsWindowShow(WindowId::SkinActive));

  offers.Row(0).Press("anniu");
  // With an award one item goes, 3 - 1 = 2, and the window closes.
  Answer<Protocol3301>({.award = Award{.items = {{501, 1}}}});
  CHECK(GetItemNum(500) == 2);
  CHECK_FALSE(IsWindowShow(WindowId::SkinActive));
}

}  // namespace
}  // namespace game
