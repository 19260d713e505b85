/*
 * Drives three dialogs of the bag through their buttons: composing heroes from shards, choosing
 * rewards from a box, and listing the sources of an item. The table rows and the owned items are
 * set before a dialog opens. The shard tests then play the server's reply to Protocol3301, while a
 * confirmed box choice needs no server here and lands in the fixture's own fields.
 */
#include "protocol/module_33_bag.h"
#include "records/heroes/data_hero.h"
#include "screens/heroes/recruit/window_405_heroes_show.h"
#include "screens/shop/bag/window_302_item_use_fragment.h"
#include "screens/shop/bag/window_933_box_select.h"
#include "screens/shop/bag/window_955_source_jump.h"
#include "tables/ct_item.h"
#include "tables/ct_jump.h"
#include "tables/ct_reward_bag.h"
#include "tests/screens/heroes/hero_screens_game.h"

namespace game {
namespace {

struct BagDialogsGame : HeroScreensGame {
  static constexpr int64_t item = 9000;

  // Ten shards make one hero (item_para2), so counts move in tens: of 25 owned, 20 can be used.
  // The capacity of 50 keeps the roster from being the limit until a test lowers it.
  static Seen OpenShards(int64_t owned) {
    GivenRows<ct_item>({{.ID = item, .item_effect = 19, .item_para2 = 10}});
    GivenItems({{item, owned}});
    gHeroData.capacity = 50;
    return Open(ItemUseFragmentParams{item});
  }

  // Rewards are separated by bars and reported by their index from 0. Four boxes are owned, so the
  // reported count tells whether `batch` allowed more than one.
  Seen OpenBox(std::string rewards, int64_t toChoose, int64_t batch, int64_t rewardType = 1) {
    GivenRows<ct_item>({{.ID = item, .item_effect = 11, .item_para1 = 7, .batch_limited = batch}});
    GivenRows<ct_reward_bag>(
        {{.reward_bag_id = 7, .reward_type = rewardType, .reward = rewards, .reward_num = toChoose}});
    GivenItems({{item, 4}});
    OpenWindow(
        BoxSelectParams{item, [this](const Numbers& indexes, int64_t boxes) { chosen = indexes, count = boxes; }});
    return Seen(WindowId::BoxSelect);
  }

  Numbers chosen;
  int64_t count = 0;
};

TEST_CASE_FIXTURE(BagDialogsGame,
                  "shards are composed by whole heroes, ten at most and no more than the roster holds") {
  OpenShards(25).Press("zuida");
  CHECK(Seen(WindowId::ItemUseFragment).Text("number_label") == "loc_bag_use 20/25");

  // 150 shards are enough for 15 heroes, but one use stops at ten, hence 100. Minus does not go
  // below one hero, nor plus above the limit.
  const Seen dialog = OpenShards(150);
  dialog.Press("jian");
  CHECK(dialog.Text("amount") == "10");
  dialog.Press("zuida");
  dialog.Press("jia");
  CHECK(dialog.Text("amount") == "100");
  // The room is checked when the use is pressed: ten heroes do not fit into 9 places, but nine do,
  // so 90 shards are sent. The refusal then costs none.
  gHeroData.capacity = 9;
  dialog.Press("shiyong");
  CHECK(LastToast() == "loc_shard_compose_space_not_enough");
  dialog.Press("jian");
  dialog.Press("shiyong");
  CHECK(Refuse<Protocol3301>().useCount == 90);
  CHECK(GetItemNum(item) == 150);
}

TEST_CASE_FIXTURE(BagDialogsGame, "composing pays once, and presents each new rare model once") {
  gHeroData.books[sergeant] = {.modelId = sergeant};
  const Seen dialog = OpenShards(55);
  dialog.Press("zuida");
  dialog.Press("shiyong");
  // Only heroes 3 and 5 are presented. The sergeant is in the books already, hero 4 repeats the
  // captain, and the corporal has a 3 where the others have 4 or 5.
  Answer<Protocol3301>({.award = Award{.heroes = {Young(1, corporal, 3), Young(2, sergeant, 4), Young(3, captain, 5),
                                                  Young(4, captain, 5), Young(5, medic, 5)}}});
  CHECK(GetItemNum(item) == 5);
  CHECK(RosterIds().size() == 5);
  CHECK(IsWindowShow(WindowId::CustomReward));
  CHECK_FALSE(IsWindowShow(WindowId::ItemUseFragment));
  for (const int64_t heroId : {3, 5}) {
    const auto shown = ParamsOf<HeroesShowParams>();
    CHECK(shown.heroId == heroId);
    shown.callback();
    CloseWindow(WindowId::HeroesShow);
    Wait(100ms);
  }
  CHECK_FALSE(IsWindowShow(WindowId::HeroesShow));
}

TEST_CASE_FIXTURE(BagDialogsGame, "a box takes exactly its number of choices, and a further one replaces the oldest") {
  const Seen dialog = OpenBox("1,1|1,2|1,3|1,4|1,5|1,6|1,7", 2, 99);
  CHECK(dialog.RowCount() == 2);
  CHECK_FALSE(dialog.Row(1).Shows("node5/item3"));
  // Five rewards fill a row, so id 2 of row 1 is index 5 + 2 - 1 = 6. The choice goes {3}, {3, 6},
  // then {6, 0} as the oldest drops out, {6} when the same reward is pressed again, and finally
  // {6, 2}.
  dialog.Press("*", {.id = 4, .row = 0});
  dialog.Press("confirm");
  CHECK(LastToast() == "loc_choose_reward_empty");
  dialog.Press("*", {.id = 2, .row = 1});
  dialog.Press("*", {.id = 1, .row = 0});
  dialog.Press("*", {.id = 1, .row = 0});
  dialog.Press("*", {.id = 3, .row = 0});
  dialog.Press("zuida");
  dialog.Press("confirm");
  CHECK(chosen == Numbers{6, 2});
  CHECK(count == 4);
  CHECK_FALSE(IsWindowShow(WindowId::BoxSelect));

  // With a batch limit of 1 the count stays 1, although four boxes are owned.
  const Seen single = OpenBox("1,1|1,2|1,3", 1, 1);
  CHECK(single.Skin() == "button2");
  CHECK(single.Row(0).Animation() == "3");
  single.Press("*", {.id = 3, .row = 0});
  single.Press("zuida");
  single.Press("confirm");
  CHECK(chosen == Numbers{2});
  CHECK(count == 1);
}

TEST_CASE_FIXTURE(BagDialogsGame, "a box of heroes marks the chosen one") {
  const Seen dialog = OpenBox(fmt::format("{},3,1|{},4,1", sergeant, captain), 1, 1, /*rewardType=*/3);
  CHECK(dialog.Row(0).Skin("node2/item2") == "hero");
  dialog.Press("*", {.id = 2, .row = 0});
  CHECK(dialog.Row(0).Skin("node2/item1/item_hero") == "ordinary");
  CHECK(dialog.Row(0).Skin("node2/item2/item_hero") == "ordinary_select");
  dialog.Press("confirm");
  CHECK(chosen == Numbers{1});
}

TEST_CASE_FIXTURE(BagDialogsGame, "the sources of an item close also behind a link that is refused") {
  GivenRows<ct_item>({{.ID = item, .access = "1|2", .apear_level = "0|0", .recommend = "0|1"}});
  GivenRows<ct_jump>({{.id = 1, .function_id = -1, .activity_id = 0, .name = "closed"}, {.id = 2, .name = "other"}});
  REQUIRE(OpenSourceJumpView(SourceKind::Item, item));
  const Seen dialog(WindowId::SourceJump);
  CHECK_FALSE(dialog.Row(0).Shows("praise_anim"));
  CHECK(dialog.Row(1).Shows("praise_anim"));
  // Row 0 is the link that is refused. The dialog closes all the same, but without the event that
  // announces a close for lack of resources.
  dialog.Press("qianwang", {.row = 0});
  CHECK_FALSE(IsWindowShow(WindowId::SourceJump));
  CHECK(CountEvents(EVENT_TYPE::e_event_type_resource_not_enough_close) == 0);
}

}  // namespace
}  // namespace game
