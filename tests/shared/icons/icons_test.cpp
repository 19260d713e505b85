/*
 * Checks what an item, resource, experience or equipment icon shows after it is drawn on a node.
 * Each case draws through an update function and reads the same node back: skin, frame, picture,
 * amount and marks. Icons are reused between drawings, so several cases first draw something else
 * and then check that none of it is left.
 */
#include "shared/icons/icons.h"
#include "host/small/screen/display.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "tables/ct_equip_elite.h"
#include "tables/ct_item.h"
#include "tables/ct_prop.h"
#include "tests/support/screens.h"

namespace game {
namespace {

constexpr int64_t box = 100, fragment = 101, card = 102;

struct Icons : Game {
  Icons() {
    // The fragment needs item_para2 pieces, cut from 50.9 to 50, and takes its stars from
    // item_para3. The card takes its stars from item_para1, and its item_para3 of 4 must not
    // count.
    GivenRows<ct_item>({{.ID = box, .item_quality = 3, .item_icon = "boxes/a.png", .button_status = 1},
                        {.ID = fragment, .item_effect = 19, .item_para1 = 1, .item_para2 = 50.9, .item_para3 = 4},
                        {.ID = card, .item_effect = 16, .item_para1 = 2, .item_para3 = 4}});
    GivenRows<ct_prop>({{.id = ResourceIcon::Token, .prop_name = "loc_token"}});
  }

  // icon is built from *node and seen from icon, so the three must be declared in this order.
  const std::shared_ptr<host::NEAnimNode> node = host::NEAnimNode::createNodeFromFile("icon.ani");
  const View icon{*node};
  const Seen seen{icon};
};

TEST_CASE_FIXTURE(Icons, "a reward is an item from 100 on, which shows a count of 0 where a resource does not") {
  CHECK(UpdateRewardIcon(icon, {box, 0}) == "loc_item_name_100");
  CHECK(seen.Skin() == "package");
  // The frame is 100 plus the item's quality: 3 gives 103, and 100 itself is the neutral frame.
  CHECK(seen.Node("baseIcon").getTextureIndex() == 103);
  CHECK(seen.Picture("resIcon") == "boxes/a.png");
  CHECK(host::small::textures.spriteFrames.contains("boxes"));
  CHECK(seen.Says("{C=#ffffff}0"));
  UpdateRewardIcon(icon, {box, std::nullopt, "effects"});
  CHECK(seen.Skin() == "effects");
  CHECK_FALSE(seen.Shows("amount"));

  CHECK(UpdateRewardIcon(icon, {ResourceIcon::Token, 1200, "effects"}) == "loc_token");
  CHECK(seen.Skin() == "reward");
  CHECK(seen.Picture("resIcon") == "ui_package/pack_icon_munition.png");
  CHECK(seen.Says("{C=#ffffff}1,200"));
  // 99 is the last id below the items, so it is a resource; without a ct_prop row its name is
  // empty.
  CHECK(UpdateRewardIcon(icon, {99, 0}) == "");
  CHECK_FALSE(seen.Shows("amount"));
}

TEST_CASE_FIXTURE(Icons, "an item without a row has a name and an amount, and no picture of another") {
  UpdateRewardIcon(icon, {box, 7});
  CHECK(UpdateRewardIcon(icon, {999, 5, "reward"}) == "loc_item_name_999");
  CHECK(seen.Skin() == "reward");
  CHECK(seen.Picture("resIcon") == "");
  CHECK(seen.Node("baseIcon").getTextureIndex() == 100);
  CHECK(seen.Says("{C=#ffffff}5"));
}

TEST_CASE_FIXTURE(Icons, "diamonds are 5 or 11") {
  for (const int64_t diamonds : {5, 11}) {
    // Another resource is drawn in between, so the second pass cannot succeed on the picture left
    // by the first.
    UpdateRewardIcon(icon, {1, 3});
    UpdateRewardIcon(icon, {diamonds, 3});
    CHECK(seen.Picture("resIcon") == "ui_package/pack_icon_diamond.png");
  }
}

TEST_CASE_FIXTURE(Icons, "a grey or collected item has the neutral frame, and a collected one no amount") {
  UpdateItemIcon(icon, {.itemId = box, .count = 1500, .skin = "hui", .countIsRed = true});
  CHECK(seen.Node("baseIcon").getTextureIndex() == 100);
  CHECK(seen.Says("{C=#ff6d5a}1,500"));
  UpdateItemIcon(icon, {.itemId = box, .count = 1500, .skin = "collected"});
  CHECK(seen.Node("baseIcon").getTextureIndex() == 100);
  CHECK(seen.Text("collect_label") == "loc_shop_item_name_month_card_reward_got");
  CHECK_FALSE(seen.Shows("amount"));
}

TEST_CASE_FIXTURE(Icons, "the corner of an item says what it gives") {
  // item_para4 selects the text: 1 shows item_para1, 2 shows item_para3 as a time, where 3600
  // seconds make 1 hour, and 3 shows item_para1 as experience. 0 and 4 hide the corner.
  const std::pair<int64_t, std::string> corners[] = {
      {0, "hidden"}, {1, "5,000"}, {2, "1loc_hour_long"}, {3, "5,000loc_item_title_exp"}, {4, "hidden"}};
  for (const auto& [kind, text] : corners) {
    GivenRows<ct_item>({{.ID = box, .item_para1 = 5000, .item_para3 = 3600, .item_para4 = kind}});
    UpdateItemIcon(icon, {.itemId = box});
    CHECK((seen.Shows("info") ? seen.Text("info/infoLabel") : "hidden") == text);
  }
}

TEST_CASE_FIXTURE(Icons, "only an item that can be used is marked") {
  // The card's row has no button_status, so even a new one gets no mark.
  const std::tuple<int64_t, int64_t, bool, bool> cases[] = {{box, ItemStatus::RedPoint, true, false},
                                                            {box, ItemStatus::New, false, true},
                                                            {card, ItemStatus::New, false, false}};
  for (const auto& [itemId, status, hasDot, isNew] : cases) {
    UpdateItemIcon(icon, {.itemId = itemId, .status = status});
    CHECK(seen.Shows("reddot") == hasDot);
    CHECK(seen.Shows("new/wenzi") == isNew);
  }
}

TEST_CASE_FIXTURE(Icons, "a hero's fragments show their stars, and how many are missing in place of the count") {
  // The bar is 46 wide when full: 25 of 50 gives 23, and 60 of 50 stays at 46. Its colour has
  // changed once the 50 are reached.
  const std::tuple<int64_t, double, uint32_t> cases[] = {
      {25, 23, 0xD94B4BFF}, {50, 46, 0x56A92EFF}, {60, 46, 0x56A92EFF}};
  for (const auto& [owned, width, color] : cases) {
    UpdateOneItem({.itemId = fragment, .count = owned});
    UpdateItemIcon(icon, {.itemId = fragment, .count = owned, .showFragmentProgress = true});
    CHECK(seen.Says(fmt::format("{}/50", owned)));
    CHECK(icon.SizeOf("progress/progress_bar").width == width);
    CHECK(seen.Node("progress/progress_bar").getColor() == color);
  }
  CHECK_FALSE(seen.Shows("amount"));
  CHECK(seen.Animation("hero/star_anim4") == "star");
  CHECK(seen.Animation("hero/star_anim5") == "star_di");
  CHECK(seen.Shows("hero/star_anim5"));

  UpdateItemIcon(icon, {.itemId = card, .count = 1, .showFragmentProgress = true});
  CHECK(seen.Animation("hero/star_anim2") == "star");
  CHECK(seen.Animation("hero/star_anim3") == "star_di");
  CHECK_FALSE(seen.Shows("progress"));
}

TEST_CASE_FIXTURE(Icons, "an icon that is used again keeps nothing of the fragments that it has shown") {
  // Level 3 of equipment 10 is row 10 + 3 - 1 = 12, whose quality 4 gives frame 104.
  GivenRows<ct_equip_elite>({{.id = 10, .quality = 1}, {.id = 12, .quality = 4, .icon = "elite/gun.png"}});
  // doctest runs the case again for each subcase with a new fixture, so each kind of drawing
  // directly follows a fragment, and the checks at the end hold for all of them.
  UpdateItemIcon(icon, {.itemId = fragment, .showFragmentProgress = true});
  SUBCASE("for an item") { UpdateItemIcon(icon, {.itemId = box, .count = 3}); }
  SUBCASE("for a resource") { UpdateResourcesIcon(icon, {ResourceIcon::Gold, 3}); }
  SUBCASE("for experience") {
    UpdateExpIcon(icon, 3000);
    CHECK(seen.Text("amount") == "3000");
  }
  SUBCASE("for equipment, which has a row for each level") {
    UpdateEliteArmyEquipIcon(icon, 10, {.level = 3});
    CHECK(seen.Node("baseIcon").getTextureIndex() == 104);
    CHECK(seen.Text("amount") == "loc_hero_level(3)");
  }
  CHECK(seen.Shows("amount"));
  CHECK_FALSE(seen.Shows("hero"));
  CHECK_FALSE(seen.Shows("progress"));
}

}  // namespace
}  // namespace game
