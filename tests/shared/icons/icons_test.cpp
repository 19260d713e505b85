#include "shared/icons/icons.h"
#include "host/small/screen/display.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "tables/ct_equip_elite.h"
#include "tables/ct_hero.h"
#include "tables/ct_hero_skill.h"
#include "tables/ct_hero_skin.h"
#include "tables/ct_item.h"
#include "tables/ct_player_frame.h"
#include "tables/ct_player_head.h"
#include "tables/ct_prop.h"
#include "tests/support/screens.h"

namespace game {
namespace {

constexpr int64_t box = 100, fragment = 101, card = 102;

struct Icons : Game {
  Icons() {
    GivenRows<ct_item>({{.ID = box, .item_quality = 3, .item_icon = "boxes/a.png", .button_status = 1},
                        {.ID = fragment, .item_effect = 19, .item_para1 = 1, .item_para2 = 50.9, .item_para3 = 4},
                        {.ID = card, .item_effect = 16, .item_para1 = 2, .item_para3 = 4}});
    GivenRows<ct_prop>({{.id = ResourceIcon::Token, .prop_name = "loc_token"}});
  }

  /// A filled place is "*", a grey one "g", an empty one "o"; a hidden one is left out.
  static std::string Stars(const Seen& row) {
    const std::map<std::string, char> signs{{"star", '*'}, {"star_grey", 'g'}, {"star_di", 'o'}};
    std::string stars = row.Skin("star_anim1") + " ";
    for (const char* place : {"star_anim1", "star_anim2", "star_anim3", "star_anim4", "star_anim5"}) {
      if (row.Shows(place)) stars += signs.at(row.Animation(place));
    }
    return stars;
  }

  const std::shared_ptr<host::NEAnimNode> node = host::NEAnimNode::createNodeFromFile("icon.ani");
  const View icon{*node};
  const Seen seen{icon};
};

TEST_CASE_FIXTURE(Icons, "a reward is an item from 100 on, which shows a count of 0 where a resource does not") {
  CHECK(UpdateRewardIcon(icon, {box, 0}) == "loc_item_name_100");
  CHECK(seen.Skin() == "package");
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
  const std::pair<int64_t, std::string> corners[] = {
      {0, "hidden"}, {1, "5,000"}, {2, "1loc_hour_long"}, {3, "5,000loc_item_title_exp"}, {4, "hidden"}};
  for (const auto& [kind, text] : corners) {
    GivenRows<ct_item>({{.ID = box, .item_para1 = 5000, .item_para3 = 3600, .item_para4 = kind}});
    UpdateItemIcon(icon, {.itemId = box});
    CHECK((seen.Shows("info") ? seen.Text("info/infoLabel") : "hidden") == text);
  }
}

TEST_CASE_FIXTURE(Icons, "only an item that can be used is marked") {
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
  CHECK(Stars(seen.At("hero")) == "rhomb ****o");

  UpdateItemIcon(icon, {.itemId = card, .count = 1, .showFragmentProgress = true});
  CHECK(Stars(seen.At("hero")) == "rhomb **ooo");
  CHECK_FALSE(seen.Shows("progress"));
}

TEST_CASE_FIXTURE(Icons, "an icon that is used again keeps nothing of the fragments that it has shown") {
  GivenRows<ct_equip_elite>({{.id = 10, .quality = 1}, {.id = 12, .quality = 4, .icon = "elite/gun.png"}});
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

TEST_CASE_FIXTURE(Icons, "five places show up to twenty stars") {
  const std::pair<HeroStars, std::string> cases[] = {
      {{0, true}, "rhomb ooooo"}, {{3, false}, "rhomb ***"},    {{3, true, true}, "rhomb gggoo"},
      {{5, true}, "rhomb *****"}, {{7, false}, "gold **ooo"},   {{10, true}, "gold *****"},
      {{11, true}, "red *oooo"},  {{16, true}, "senior *oooo"}, {{21, true}, "senior *****"}};
  for (const auto& [stars, shown] : cases) {
    ShowHeroStars(icon, stars);
    CHECK(Stars(seen) == shown);
  }
}

TEST_CASE_FIXTURE(Icons, "a skill shows its level once it is unlocked, and no skill shows nothing") {
  GivenRows<ct_hero_skill>({{.id = 7, .icon = "skill.png"}});
  UpdateSkillIcon(icon, {.skillId = 0, .isNew = true});
  CHECK_FALSE(seen.Shows(""));
  UpdateSkillIcon(icon, {.skillId = 7, .level = 2, .isUnlock = false});
  CHECK(seen.Skin() == "skill_gray");
  CHECK_FALSE(seen.Shows("new"));
  UpdateSkillIcon(icon, {.skillId = 7, .level = 2});
  CHECK(seen.Skin() == "skill");
  CHECK(seen.Says("loc_hero_level(2)"));
}

TEST_CASE_FIXTURE(Icons, "a hero's figure aims if it can, and otherwise turns its body and its turret") {
  GivenRows<ct_hero_skin>({{.id = 1, .model_name = "soldier.ani"}, {.id = 2, .model_name = "tank.ani"}});
  host::small::LayoutNode("tank.ani").missingAnimations = {"aim"};
  const std::tuple<int64_t, Facing, std::string> cases[] = {{1, Facing::RightTop, "aim F0 "},
                                                            {1, Facing::LeftBottom, "aim F4 "},
                                                            {2, Facing::RightTop, "idle F0 F0"},
                                                            {2, Facing::LeftBottom, "idle F8 F8"}};
  for (const auto& [skinId, facing, pose] : cases) {
    UpdateHeroModelIcon(icon, {.skinId = skinId}, facing);
    CHECK(fmt::format("{} {} {}", seen.Animation(), seen.Skin("body"), seen.Skin("turret")) == pose);
  }
}

TEST_CASE_FIXTURE(Icons, "a hero's bar has the head of its model, and empty places only if its star can rise") {
  GivenRows<ct_hero>({{.hero_id = 301, .up_star = 1}, {.hero_id = 302}});
  GivenRows<ct_player_head>({{.id = 301, .icon = "301.png"}, {.id = 302, .icon = "302.png"}});
  GivenRows<ct_player_frame>({{.id = 10000}});
  for (const auto& [modelId, stars] : {std::pair(301, "rhomb ***oo"), {302, "rhomb ***"}}) {
    UpdateHeroHpBar(icon, {.modelId = modelId, .level = 20, .star = 3, .stage = 2});
    CHECK(seen.Text("name_label") == fmt::format("loc_hero_name_{}+2", modelId));
    CHECK(seen.Picture("hero_head/player_head") == fmt::format("{}.png", modelId));
    CHECK(seen.Text("hero_head/lv_label") == "loc_hero_level(20)");
    CHECK(Stars(seen) == stars);
  }
}

}  // namespace
}  // namespace game
