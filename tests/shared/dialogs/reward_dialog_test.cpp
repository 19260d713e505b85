/*
 * Opens the reward dialog with awards of different kinds and sizes. The rewards stand in the order
 * heroes, items, resources, experience: up to ten in the fixed slots below prop_icon, more of them
 * in a list of five to a row once the reveal is over. While rewards are being revealed a touch
 * does not close the dialog, but the back key does. On closing, the callback runs first and the
 * close event follows.
 */
#include "host/small/screen/display.h"
#include "host/small/sound.h"
#include "records/player/window_203_custom_reward.h"
#include "tables/ct_hero.h"
#include "tables/ct_item.h"
#include "tables/ct_prop.h"
#include "tests/support/screens.h"

namespace game {
namespace {

using enum ZULResourceType;
using namespace host::ENUM_SOUND_INDEX;
constexpr WindowId dialog = WindowId::CustomReward;
constexpr EventId closedEvent = host::EVENT_TYPE::e_event_trigger_event_close_reward_ui;
constexpr int64_t box = 5001;

struct Rewards : Game {
  Rewards() {
    GivenRows<ct_item>({{.ID = box, .item_quality = 4}});
    GivenRows<ct_hero>({{.hero_id = 301, .type = 1, .quality = 1}});
  }
  /// Each counts as many as its number.
  static Award Boxes(int64_t count) {
    Award award;
    for (int64_t number = 1; number <= count; ++number) award.items.push_back({box, number});
    return award;
  }
  // Reaches the fixed slots, which count from 1; the cells of the list are found by Seen::Row.
  static Seen Slot(int64_t number) { return Seen(dialog).At(fmt::format("prop_icon/reward{}", number)); }
};

TEST_CASE_FIXTURE(Rewards, "an award shows its heroes, all its items, the resources that it has, and its experience") {
  // Five cells come of this: a hero, the box although its count is 0, the diamonds, and both kinds
  // of experience. Gold with an amount of 0 is left out.
  OpenWindow(CustomRewardParams{.rewardData = {.items = {{box, 0}},
                                               .heroes = {{.modelId = 301, .star = 6}},
                                               .resources = {{GOLD, 0}, {DIAMOND, 50}},
                                               .exp = 7,
                                               .actExp = 8},
                                .rewardUiType = REWARD_UI_TYPES::reward_ui_reset_return});
  CHECK(Seen(dialog).Text("name_label") == "loc_hero_reset_reward_title");
  CHECK(Seen(dialog).Animation() == "less5");
  CHECK(Seen(dialog).Animation("prop_icon") == "5");
  CHECK(Slot(1).Says("loc_hero_name_301"));
  CHECK_FALSE(Slot(1).Shows("prop_anim/number_label"));
  CHECK_MESSAGE(Slot(1).Node("name_label").getTextColor() == 0xFF5B4AFF, "by its stars, not by its model");
  CHECK(Slot(2).Says("loc_item_name_5001"));
  CHECK(Slot(2).Node("name_label").getTextColor() == 0xFF8E29FF);
  CHECK(Slot(3).Picture("prop_anim/resIcon") == "ui_package/pack_icon_diamond.png");
  CHECK(Slot(4).Says("loc_player_exp"));
  CHECK(Slot(5).Says("loc_battle_pass_exp"));
}

TEST_CASE_FIXTURE(Rewards, "the click box of the rewards grows with their rows and columns") {
  // Count, width and height. A further column adds 90 to a width of 50, and a second row adds 90
  // to a height of 100: six rewards stand in 3 columns and 2 rows, so 50 + 2 * 90 = 230 by 190.
  // Eleven make a list, with a size of its own.
  const std::tuple<int64_t, double, double> boxes[] = {{1, 50, 100},  {5, 410, 100},  {6, 230, 190},
                                                       {7, 320, 190}, {10, 410, 190}, {11, 400, 234}};
  for (const auto& [count, width, height] : boxes) {
    CAPTURE(count);
    // Opens the dialog anew for each point, since a touch outside the box closes it.
    const auto staysOpen = [rewards = Boxes(count)](double right, double up) {
      OpenWindow(CustomRewardParams{.rewardData = rewards});
      Wait(1s);
      host::small::TouchScreen({GetScreenCenter().x + right, GetScreenCenter().y + up});
      return IsWindowShow(dialog);
    };
    CHECK(staysOpen(width / 2 - 1, height / 2 - 1));
    CHECK_FALSE(staysOpen(width / 2 + 1, 0));
    CHECK_FALSE(staysOpen(0, height / 2 + 1));
  }
}

TEST_CASE_FIXTURE(Rewards, "more than ten rewards become a list when ten are revealed, where tokens are no ticket") {
  Award award = Boxes(9);
  // Nine boxes, the tokens tenth and the gold eleventh, for which there is no slot before the list
  // appears.
  award.resources = {{TOKEN, 3}, {GOLD, 1100}};
  const Seen seen = Open(CustomRewardParams{.rewardData = award});
  CHECK(seen.Animation("prop_icon") == "10");
  CHECK(seen.RowCount() == 0);
  CHECK(Slot(10).Says("3"));
  CHECK(Slot(10).Shows("replace_anim"));
  CHECK_FALSE(Slot(10).Shows("name_label"));

  Wait(1s);
  CHECK_FALSE(seen.Shows("prop_icon"));
  // Eleven rewards at five to a row: 5 + 5 + 1.
  CHECK(seen.RowCount() == 3);
  CHECK(seen.Row(1).Animation() == "5");
  CHECK(seen.Row(1).At("reward5").Says("{C=#ffffff}3"));
  CHECK(seen.Row(2).At("reward1").Says("1,100"));
  CHECK_FALSE(seen.Row(2).Shows("reward2"));

  // Exactly ten stay in their slots, and the tenth must lose the ticket's look that the last
  // opening gave it.
  OpenWindow(CustomRewardParams{.rewardData = Boxes(10)});
  Wait(1s);
  CHECK(seen.RowCount() == 0);
  CHECK(seen.Shows("prop_icon/reward10/name_label"));
  CHECK_FALSE(Slot(10).Shows("replace_anim"));
}

TEST_CASE_FIXTURE(Rewards, "each reward has the tip of its kind, but a ticket has none") {
  GivenRows<ct_prop>({{.id = 11, .prop_desc = "diamonds"}, {.id = 13, .prop_desc = "tokens"}});
  const auto hasTip = [](const Seen& cell, std::string_view text) {
    cell.Press("daoju");
    const bool isShown = IsWindowShow(WindowId::FloatingLayer) && Seen(WindowId::FloatingLayer).Says(text);
    // Otherwise a tip left open could pass for that of the next cell.
    CloseWindow(WindowId::FloatingLayer);
    return isShown;
  };
  OpenWindow(CustomRewardParams{
      .rewardData = {
          .items = {{box, 1}}, .heroes = {{.modelId = 301}}, .resources = {{DIAMOND, 50}}, .exp = 7, .actExp = 8}});
  int64_t slot = 0;
  for (const char* text :
       {"loc_hero_name_301", "loc_item_desc_5001", "diamonds", "loc_player_exp_intro", "loc_battle_pass_exp_desc"}) {
    CHECK_MESSAGE(hasTip(Slot(++slot), text), std::string(text));
  }

  OpenWindow(CustomRewardParams{.rewardData = {.resources = std::vector<AwardResource>(11, {TOKEN, 3})}});
  CHECK_FALSE(hasTip(Slot(2), ""));
  Wait(1s);
  CHECK(hasTip(Seen(dialog).Row(2), "tokens"));
}

TEST_CASE_FIXTURE(Rewards, "the reveal sounds for the rewards that there are, and ends before a touch closes it") {
  // One cue more than there are rewards, so the last one finds none to sound for.
  host::small::LayoutNode("reward_outcome_task_chapter2.ani", "prop_icon").cues["2"] = {"1", "2", "3"};
  int64_t calls = 0;
  const Action callback = [&] {
    ++calls;
    CHECK(CountEvents(closedEvent) == 0);
  };
  OpenWindow(
      CustomRewardParams{.rewardData = {.items = {{box, 1}}, .heroes = {{.modelId = 301}}}, .callback = callback});
  // Too early: the reveal is still running.
  TouchOutside();
  REQUIRE(IsWindowShow(dialog));
  Wait(1s);
  CHECK(host::small::sounds.effects == Numbers{MUSIC_CARD_BUY, MUSIC_ITEM_SHOW, MUSIC_STAR_SHOW, MUSIC_STAR_SHOW});
  TouchOutside();
  CHECK_FALSE(IsWindowShow(dialog));
  CHECK(calls == 1);
  CHECK(CountEvents(closedEvent) == 1);
}

TEST_CASE_FIXTURE(Rewards, "the guide hears of the end even when the continuation raises") {
  // What the callback raises is recorded as an error and must not keep the event from being
  // pushed.
  OpenWindow(CustomRewardParams{.callback = [] { throw std::runtime_error("no such row"); }});
  PressBackKey();
  CHECK(TakeErrors().size() == 1);
  CHECK(CountEvents(closedEvent) == 1);
}

TEST_CASE_FIXTURE(Rewards, "the end of one award may show the next, and an empty one is closed by a touch") {
  // Gives no callback of its own, so the chain ends with the second dialog.
  const Action showEmpty = [] { OpenWindow(CustomRewardParams{}); };
  OpenWindow(CustomRewardParams{.rewardData = Boxes(11), .callback = showEmpty});
  PressBackKey();
  CHECK_FALSE(Seen(dialog).Says("loc_item_name"));
  TouchOutside();
  CHECK_FALSE(IsWindowShow(dialog));
  CHECK(CountEvents(closedEvent) == 2);
}

}  // namespace
}  // namespace game
