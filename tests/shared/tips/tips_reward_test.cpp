#include "host/scroll_slider.h"
#include "records/player/reward_box.h"
#include "shared/icons/box_reward.h"
#include "shared/tips/tips.h"
#include "tables/ct_corps_config.h"
#include "tables/ct_country_model.h"
#include "tables/ct_dropbag.h"
#include "tables/ct_hero.h"
#include "tables/ct_item.h"
#include "tables/ct_new_weapon.h"
#include "tables/ct_prop.h"
#include "tables/ct_reward_bag.h"
#include "tests/shared/tips/tips_game.h"

namespace game {
namespace {

constexpr int64_t plainItem = 100, gift = 101, randomBox = 102, choiceBox = 103, bagId = 7, weapon = 40;

struct RewardTips : TipsGame {
  RewardTips() {
    host::small::LayoutNode("tips_common_reward_prop.ani", "tips_bg").size = host::Size{200, 90};
    GivenRows<ct_item>({{.ID = plainItem, .item_quality = 3},
                        {.ID = gift, .item_quality = 7, .item_para1 = 50, .item_para4 = 4},
                        {.ID = randomBox, .item_effect = ItemEffect::DropBag, .item_para1 = bagId},
                        {.ID = choiceBox, .item_effect = ItemEffect::RewardBag, .item_para1 = bagId}});
    GivenRows<ct_prop>({{.id = 99, .prop_name = "ore", .prop_desc = "ore_desc"}});
    GivenRows<ct_hero>({{.hero_id = 5}});
    GivenRows<ct_country_model>({{.id = weapon, .type = 3, .usa_data_id = 1, .deu_data_id = 2}});
    GivenRows<ct_new_weapon>({{.id = 2, .namekey = "rocket", .note = "rocket_note", .model_icon = "weapon/2"}});
    host::small::player.nation = 2;
  }
};

std::string Describe(const std::vector<BoxRewardEntry>& entries) {
  Texts texts;
  for (const BoxRewardEntry& entry : entries) {
    const auto* hero = std::get_if<RewardHero>(&entry.data);
    const auto* reward = std::get_if<RewardEntry>(&entry.data);
    texts.push_back(hero ? fmt::format("hero {} star {} level {}", hero->heroModelId, hero->star, hero->level)
                         : fmt::format("{} x{}", reward->rewardId, reward->rewardCount.value()));
    if (entry.maxNum) texts.back() += fmt::format(" (choose {})", *entry.maxNum);
  }
  return fmt::format("{}", fmt::join(texts, ", "));
}

TEST_CASE_FIXTURE(RewardTips, "a box lists the heroes and rewards of its own bag in their order") {
  GivenRows<ct_dropbag>({{.drop_bag_id = bagId, .drop_type = 1, .drop_prop_id = 100, .star = 9, .num_min = 20},
                         {.drop_bag_id = 8, .drop_prop_id = 101},
                         {.drop_bag_id = bagId, .drop_type = 4, .drop_prop_id = 5, .star = 3}});
  GivenRows<ct_reward_bag>({{.reward_bag_id = bagId, .reward_type = 3, .reward = "6,4,10|5,3", .reward_num = 2},
                            {.reward_bag_id = bagId, .reward_type = 1, .reward = "1,500|", .reward_num = 1},
                            {.reward_bag_id = 8, .reward = "2,1"}});
  CHECK(Describe(GetRewardBoxCfg(ItemEffect::DropBag, bagId)) == "100 x20, hero 5 star 3 level 1");
  CHECK(Describe(GetRewardBoxCfg(ItemEffect::RewardBag, bagId)) ==
        "hero 6 star 4 level 10 (choose 2), hero 5 star 3 level 0 (choose 2), 1 x500 (choose 1)");
  CHECK(GetRewardBoxCfg(1, bagId).empty());
}

TEST_CASE_FIXTURE(RewardTips, "each kind of reward has its name, description, skin and icon") {
  GivenRows<ct_corps_config>({{.id = CORPS_CONST_KEY::gift_expire_time, .value = "24"}});
  const auto describe = [] {
    const Seen tip = Shown();
    const std::string text = fmt::format("{} | {} | {} | {}", tip.Text("name_label"), tip.Text("descLabel"), tip.Skin(),
                                         tip.Text("itemAnim/amount"));
    CHECK(tip.Animation() == "item");
    CloseTips();
    return text;
  };
  ShowRewardItemView(Icon(), {plainItem, 3});
  CHECK(describe() == "loc_item_name_100 | loc_item_desc_100 | purple | {C=#ffffff}3");
  ShowRewardItemView(Icon(), {99, 1500});
  CHECK(describe() == "ore | ore_desc | green | {C=#ffffff}1,500");
  ShowItemTips(Icon(), gift);
  CHECK(describe() == "loc_item_name_101 | loc_item_desc_101(50,24:00:00) |  | ");
  ShowExpTips(Icon(), 40);
  CHECK(describe() == "loc_player_exp | loc_player_exp_intro |  | 40");
  ShowBattlePassExpTips(Icon(), 5);
  CHECK(describe() == "loc_battle_pass_exp | loc_battle_pass_exp_desc |  | 5");
  ShowWeaponTips(Icon(), weapon);
  CHECK(Shown().Picture("itemAnim/super_weapon/super_weapon_icon") == "weapon/2_bg.png");
  CHECK_FALSE(Shown().Shows("itemAnim/super_weapon/new"));
  CHECK(describe() == "rocket | rocket_note | super_weapon | ");
}

TEST_CASE_FIXTURE(RewardTips, "what the tables lack has no tip") {
  ShowItemTips(Icon(), 999);
  ShowResourceTips(Icon(), {1, 10});
  ShowWeaponTips(Icon(), weapon + 1);
  CHECK_FALSE(IsWindowShow(first));
}

TEST_CASE_FIXTURE(RewardTips, "a reward's tip stays on the screen, by the rule of its kind") {
  host::small::bridge.unsafeMargin = 15;  // so the tip needs 230 to its left
  using Show = void (*)(const View&);
  const Show item = [](const View& at) { ShowItemTips(at, plainItem); };
  const Show box = [](const View& at) { ShowItemTips(at, randomBox); };
  const Show resource = [](const View& at) { ShowResourceTips(at, {99, 1}); };
  const Show experience = [](const View& at) { ShowExpTips(at, 1); };
  const std::tuple<Show, Offset, Pair> cases[] = {
      {item, {230, 10}, {230, 10}},      {item, {229, 350}, {429, 290}},    {box, {20, 350}, {220, 350}},
      {box, {500, 10}, {500, 70}},       {resource, {20, 350}, {220, 270}}, {experience, {20, 350}, {230, 270}},
      {experience, {500, 10}, {500, 10}}};
  for (const auto& [show, at, expected] : cases) {
    show(IconAt(at.x, at.y));
    CHECK(PointOf() == expected);
    CloseTips();
  }
}

TEST_CASE_FIXTURE(RewardTips, "the tip of a box grows with its rows, and scrolls from the third on") {
  struct Case {
    size_t entries;
    int64_t rows;
    double height, rise;
  };
  for (const Case& box : {Case{0, 0, 70, 0}, Case{1, 1, 128, 58}, Case{10, 2, 186, 116}, Case{11, 3, 200, 134}}) {
    CAPTURE(box.entries);
    GivenRows<ct_dropbag>(std::vector(box.entries, ct_dropbag{.drop_bag_id = bagId, .drop_prop_id = plainItem}));
    CloseTips();
    ShowItemTips(Icon(), randomBox);
    CHECK(TipIn().SizeOf("tips_bg").height == box.height);
    CHECK(ToPair(TipIn().AnchorOf("tips_bg")) == Pair{1, 1});
    CHECK(TipIn().PositionOf("res").y == box.rise);
    CHECK(TipIn().PositionOf("slider").y == box.rise);
    CHECK(Shown().Shows("slider") == (box.rows > 0));
    if (box.rows == 0) continue;
    CHECK(Shown().RowCount() == box.rows);
    CHECK(Shown().Row(box.rows - 1).Shows("item2") == (box.entries == 10));
    const auto& list = dynamic_cast<host::GUIScrollSlider&>(*Shown().Node("slider").getChildren().at(0));
    CHECK(list.isEnabled() == (box.rows > 2));
  }
  CHECK(SurvivesTouchOn("tips_bg"));
}

TEST_CASE_FIXTURE(RewardTips, "the contents of a box open their own tips above it, three deep") {
  GivenRows<ct_reward_bag>(
      {{.reward_bag_id = bagId, .reward_type = 3, .reward = "5,3,10"}, {.reward_bag_id = bagId, .reward = "102,1"}});
  GivenRows<ct_dropbag>({{.drop_bag_id = bagId, .drop_prop_id = plainItem, .num_min = 4}});
  ShowItemTips(Icon(), choiceBox);
  const Seen row = Shown().Row(0);
  CHECK(row.Skin("item1") == "hero");
  CHECK(row.Text("item1/item_hero/number_label") == "loc_hero_level(10)");
  CHECK(row.Skin("item2") == "prop");
  CHECK(row.Skin("item2/item_prop") == "reward");
  CHECK_FALSE(row.Shows("item2/name_label"));

  row.Press("hero");
  CHECK(Shown(second).Text("name_label") == "loc_hero_name_5");
  CloseWindow(second);
  row.Press("prop");
  Shown(second).Row(0).Press("prop");
  CHECK(Shown(third).Text("name_label") == "loc_item_name_100");
  CHECK(ToPair(TipIn(third).AnchorOf("tips_bg")) == Pair{1, 1});

  CloseTips();
  ShowItemTips(Icon(), plainItem);
  CHECK(ToPair(TipIn().AnchorOf("tips_bg")) == Pair{1, 0});
  ShowExpTips(Icon(), 1);
  CHECK_MESSAGE(Shown().Text("name_label") == "loc_player_exp", "this one takes the first layer in any case");
}

}  // namespace
}  // namespace game
