// The rules that a page of offers has for itself. What they all do is in ../page_offers_test.cpp.
#include "host/scroll_slider.h"
#include "host/small/platform.h"
#include "host/small/screen/display.h"
#include "host/small/screen/input.h"
#include "records/events/config_activity_model.h"
#include "records/player/data_resource.h"
#include "screens/heroes/detail/window_411_hero_detail.h"
#include "shared/recruitment/window_1051_turn_table_widget.h"
#include "tables/ct_activity_config.h"
#include "tables/ct_activity_recharge_task.h"
#include "tables/ct_activity_universal_gift.h"
#include "tables/ct_hero.h"
#include "tables/ct_hero_skin.h"
#include "tables/ct_recharge_card.h"
#include "tables/ct_skin_buff.h"
#include "tables/ct_skin_castle.h"
#include "tests/screens/events/hubs/page_game.h"
#include "ui/lists/list_scroll.h"

namespace game {
namespace {

// Rows that carry these ids belong to the event that PageGame opens and to its product, so a page
// finds them without further set-up.
constexpr int64_t event = PageGame::eventId, product = PageGame::product, ticket = PageGame::ticket;
constexpr WindowId welfare = WindowId::WelfareMain, festival = WindowId::ActivityMain2;
// Goes into param3 of the gift pack, gift chain, skin and double surprise events: two file names
// in one string, parted by a comma.
constexpr const char* layouts = "page.ani,row.ani";

double WidthOf(const Seen& page, std::string_view path) { return page.Node(path).getContentSize().width; }

TEST_CASE("month cards: the button and the clock of each, and one fetch when a card expires") {
  const PageGame game(welfare, "monthlycard", {.module_id = ActivityType::monthCard});
  host::small::build.operatingSystem = "ios";
  std::vector<ct_recharge_card> rows;
  // There is no card 4. The duration is two days and five seconds, of which the name label counts
  // the whole days: card(2). The daily label takes its 1,500 from res_reward.
  for (const int64_t id : {1, 2, 3, 5, 6}) {
    rows.push_back({.id = id,
                    .order = id,
                    .duration_time = 2 * 86400 + 5,
                    .name = "card",
                    .res_reward_daily = "5,1500",
                    .item_reward_daily = "140640001,2",
                    .recharge_id = product});
  }
  GivenRows<ct_recharge_card>(rows);
  const milliseconds soon = game.Now() + 10s, late = game.Now() + 50h;
  // An entry holds the card id, a flag, the time at which the card ends and whether its reward was
  // claimed. Cards 6 and 2 have no end, so card 2 shows an empty clock. The entries run backwards
  // against the table, yet slot 1 must be card 1: the board follows the table.
  const MonthCardDetail cards{
      {{6, true}, {5, true, late, true}, {3, true, late, true}, {2, true}, {1, true, soon, true}}};
  const Seen board = game.OpenPage({.monthCard = cards}).Row(0, "slider_monthlycard");

  CHECK(board.Text("monthlycard1/name_label") == "card(2)");
  CHECK(board.Text("monthlycard1/daily_label2") == "loc_card_train_daily_reward(1,500,2)");
  CHECK(board.Text("monthlycard1/specifics_label") == "00:00:09");
  // Cards 1 and 3 are both claimed and differ in the time left. With ten seconds to go card 1 is
  // yellow, and its press asks to pay for goods 1. With fifty hours to go card 3 is grey, and its
  // press sends nothing.
  CHECK(board.Skin("monthlycard1/buy_anim") == "yellow_xc1");
  CHECK(board.Text("monthlycard2/specifics_label") == "");
  CHECK(board.Skin("monthlycard3/buy_anim") == "grey_xc1");
  CHECK_FALSE(board.Shows("monthlycard4/buy_anim"));
  CHECK(board.Text("monthlycard4/specifics_label") == "");
  CHECK(board.RowCount("tips_anim/slider") == 7);
  CHECK(board.Row(5, "tips_anim/slider").HasButton("lianjie"));

  board.At("monthlycard3").Press("mai");
  CHECK(WaitingRequests().empty());
  board.At("monthlycard1").Press("mai");
  CHECK(Answer<Protocol3900>().goodsId == 1);

  // Fifteen seconds take the clock past the end of card 1, which empties its label and makes the
  // page ask the hub again. The answer repeats the same cards, so card 1 is still over. The next
  // five seconds must stay silent, or an expired card would fetch on every tick.
  Wait(15s);
  CHECK(board.Text("monthlycard1/specifics_label") == "");
  game.AnswerHub({.monthCard = cards});
  Wait(5s);
  CHECK(WaitingRequests().empty());
}

TEST_CASE("growth fund: the first step has the price, and nothing is claimed before it is bought") {
  const PageGame game(welfare, "growthfund", {.title = "title", .module_id = ActivityType::growth});
  // The steps are given in reverse, and the page sorts them by id. The 1,200 in the title is the
  // rebate of step 1, and the 1000 below it is the sum of both rewards, 300 + 700. The arrow leads
  // from one step to the next, so the last has none.
  GivenRows<ct_recharge_growth>({{.id = 2, .player_lv = 99, .res_reward = "5,700", .recharge_id = 9},
                                 {.id = 1, .res_reward = "5,300", .recharge_id = product, .rebate_percent = 1200}});
  const Seen page = game.OpenPage({.growth = GrowthDetail{}});
  CHECK(page.Text("growthfund_label1") == "title(1,200)");
  CHECK(page.Text("growthfund_label2") == "loc_recharge_growth_diamond(1000)");
  CHECK(page.At("growthfund_btn").Says(game.priceText));
  CHECK(page.Row(0).Shows("res_anim/arrow"));
  CHECK_FALSE(page.Row(1).Shows("res_anim/arrow"));
  CHECK(page.Row(1).Skin("res_anim") == "unlocked");

  // The page itself turns this press down with a toast. No request may leave, although the first
  // step asks for no level.
  page.Row(0).Press("queren");
  CHECK(LastToast() == "loc_growth_fund_tips_not_bought_yet");
  CHECK(WaitingRequests().empty());
}

TEST_CASE("growth fund: of two, each knows what was claimed of it") {
  const PageGame game(welfare, "growthfund", {.module_id = ActivityType::growth});
  GivenRows<ct_recharge_growth>({{.id = 1, .recharge_id = product}, {.id = 2, .recharge_id = product}});
  // A second event of the same kind is announced next to the one that is opened. A page that
  // looked up its record by module_id alone could take the wrong one. Step 1 must show as claimed
  // and step 2 as open.
  game.Announce({.activity_id = event - 1, .module_id = ActivityType::growth});
  const Seen page = game.OpenPage({.growth = {{.recharge = true, .claimed = {1}}}});
  CHECK(page.Row(0).Skin("res_anim") == "receive");
  CHECK(page.Row(1).Skin("res_anim") == "ordinary");
}

TEST_CASE("VIP: the points, and browsing from the level reached") {
  const PageGame game(welfare, "vip", {.module_id = ActivityType::vip});
  // One entry and forty more make 41, enough for the list to be scrolled by the 100 used below.
  std::string contents = "5001,1";
  for (int more = 0; more < 40; ++more) contents += "|5001,1";
  // At level 0 the player can browse as far as level 1, the show_level of row 0. That is why
  // page_down disappears after one press, although the table has a level 2.
  GivenRows<ct_vip>({{.id = 0, .show_level = 1, .buy_nums = 1},
                     {.id = 1, .exp = 100, .show_level = 2, .buy_nums = 1, .item_reward = contents},
                     {.id = 2, .exp = 2100, .show_level = 2}});
  GivenRows<ct_vip_level>({{.vip = 1, .buff = "1009,2.5", .is_new = 1, .desc = "speed"}});
  // The sum paid is rounded up to points: 24.2 gives 25. Level 1 starts at 100, so 75 are missing
  // and the bar is a quarter full. The privileges shown are those of level 1, the next one, while
  // the package is that of level 0, the level reached.
  const Seen page = game.OpenPage({.vip = {{.totalPrice = 24.2}}});
  CHECK(page.Text("vip_label") == "loc_vip_next_level_tips(75,1)");
  CHECK(page.Text("recharge_number_label") == "25/100");
  CHECK(WidthOf(page, "progress_bar") == 73);
  CHECK(page.Text("res_anim/vip_label") == "loc_vip_privilege(1)");
  CHECK(page.Row(0, "res_anim/slider_vip").Text("privilege_label") == "speed(2.5)");
  CHECK(page.Text("res_anim/prop_label") == "loc_vip_package(0)");
  CHECK(page.Skin("res_anim/recharge_btn") == "yellow_xc1");  // a gift without a product is not a free one
  CHECK(page.Text("res_anim/recharge_btn/btn_label").empty());
  CHECK_FALSE(page.Shows("page_up"));

  page.Press("xia");
  CHECK_FALSE(page.Shows("page_down"));
  CHECK(page.Skin("res_anim") == "unlocked");
  // There is nothing further down, so the second press stays at level 1. The player has not
  // reached that level, so its package cannot be bought and no request leaves.
  page.Press("xia");
  page.Press("goumai");
  CHECK(WaitingRequests().empty());

  host::GUIScrollSlider& list = ListAt(View(page.Node("res_anim/slider_prop")));
  host::small::ScrollList(list, 100);
  // The new level must not disturb someone who is reading: the list keeps its offset and the page
  // stays at package 1. The points now count from the start of level 2, 3300 - 2100 = 1,200, and
  // the dash stands where a next level would be.
  game.Refetch({.vip = {{.level = 2, .totalPrice = 3300}}});
  CHECK(list.getScrollOffset() == 100);
  CHECK(page.Text("res_anim/prop_label") == "loc_vip_package(1)");
  CHECK(page.Text("recharge_number_label") == "1,200/-");
  // The place in the browsing lasts as long as the window. A page that is opened anew starts from
  // the level reached, now 2.
  CloseWindow(welfare);
  CHECK(game.OpenPage().Text("res_anim/prop_label") == "loc_vip_package(2)");

  CHECK(game.Page().Text("bonusbox_anim/reward_label") == "loc_achievement_claim");
  game.Page().Press("lingqu");
  Answer<Protocol2102>();
  const std::string untilMidnight = game.Page().Text("bonusbox_anim/reward_label");
  CHECK(untilMidnight.find(':') != std::string::npos);
  Wait(1s);
  // This compares text, not numbers. It works because the parts of the clock have a fixed width,
  // so that an earlier time also sorts first.
  CHECK(game.Page().Text("bonusbox_anim/reward_label") < untilMidnight);
}

TEST_CASE("cumulative recharge: only the whole part counts, and a milestone ahead leads to the mall") {
  const PageGame game(welfare, "accumulate", {.module_id = ActivityType::accumulate});
  StandInFor(WindowId::PayMall);
  GivenRows<ct_recharge_accumulate>({{1, event, 0, "1,5"}, {2, event, 99}, {3, event, 100}});
  // Of 99.9 the page counts 99, which meets the second milestone and misses the third. Rounding
  // up, as the VIP page does with its points, would open the milestone of 100 too early. Milestone
  // 0 has nothing to reach and is worded as free, and its single reward leaves res_anim2 hidden.
  const Seen page = game.OpenPage({.accRecharge = {{99.9, {1}}}});
  CHECK(page.Row(0).Text("number_label") == "loc_free");
  CHECK(page.Row(0).Skin("res_anim1") == "reward_complete");
  CHECK_FALSE(page.Row(0).Shows("res_anim2"));
  CHECK(page.Row(1).Text("number_label") == "{C=#FFFFFF}99{C=#FFFFFF}/99");
  CHECK(page.Row(1).Skin("btn_anim") == "collect");
  CHECK(page.Row(2).Text("number_label") == "{C=#F54E2D}99{C=#FFFFFF}/100");
  page.Row(2).Press("queren");
  CHECK(IsWindowShow(WindowId::PayMall));
}

TEST_CASE("special sale: the gifts and the bundle close each other, and a new theme brings its own") {
  const PageGame game(welfare, "special_sale", {.module_id = ActivityType::specialSale});
  StandInFor(WindowId::TurnTableWidget);
  std::vector<ct_activity_buyout_price> rows;
  // Two themes with five orders each. Orders 1 to 4 are the single gifts and order 5 is the
  // bundle. Each can be bought twice, and the reward starts with the number of the theme, so that
  // the picture tells which theme is on show.
  for (const int64_t theme : {1, 2}) {
    for (int64_t order = 1; order <= 5; ++order)
      rows.push_back(
          {event, theme, theme, order, /*unlock=*/1, 0, /*buy_nums=*/2, product, "", fmt::format("{},1200", theme)});
  }
  GivenRows<ct_activity_buyout_price>(rows);
  // Theme 2 is chosen, and its first gift was bought once out of two times. This does not yet
  // close the bundle.
  const Seen page = game.OpenPage({.buyout = {{2, {{1, 1}}}}});
  const auto bundle = [&] { return page.Skin("buy_anim_special_sale") + page.Text("buy_anim_special_sale/btn_label"); };
  CHECK(bundle() == "yellow0￥ 6");
  CHECK(page.Row(0, "special_sale_res1/slider").Text("res_anim/number_label") == "x1200");

  // The second purchase uses up gift 1, and with it the bundle turns grey. It keeps its price,
  // since it was not sold out itself. Gift 2 is still open.
  game.Refetch({.buyout = {{2, {{1, 2}}}}});
  CHECK(bundle() == "grey0￥ 6");
  CHECK(page.Skin("special_sale_res1") == "gratis");
  CHECK(page.Skin("special_sale_res2") == "ordinary");

  // Now the bundle has reached its own limit. Its purchases count for the gifts too: gift 3 reads
  // 2/2 without an entry of its own, and its press sends nothing.
  game.Refetch({.buyout = {{2, {{5, 2}}}}});
  CHECK(bundle() == "grey0loc_corps_war_button_soldout");
  CHECK(page.Text("special_sale_res3/number_label") == "loc_activity_gift_activity_limited(2/2)");
  page.At("special_sale_res3").Press("chongzhi");
  CHECK(WaitingRequests().empty());

  page.Press("qiehuan");
  // The wheel speaks in positions from 0 and the server in theme ids from 1. Theme 2 is position 1
  // here, and picking position 0 below must send theme 1.
  CHECK(ParamsOf<TurnTableWidgetParams>().itemIndexList == Numbers{1});
  bool isClosed = false;
  ParamsOf<TurnTableWidgetParams>().callBack({0}, [&] { isClosed = true; });
  // The wheel closes when the server has answered, not when the player has picked. Until then the
  // choice is not made.
  CHECK_FALSE(isClosed);
  CHECK(Answer<Protocol2113>() == Protocol2113{event, 1});
  CHECK(isClosed);
  CHECK(page.Row(0, "special_sale_res1/slider").Picture("res_anim/prop_anim/resIcon").ends_with("gold.png"));

  // No row has theme 99, so there is nothing to draw and the gifts are hidden.
  game.Refetch({.buyout = {{.chooseItemId = 99}}});
  CHECK_FALSE(page.Shows("special_sale_res1"));

  page.Press("qiehuan");
  CloseWindow(welfare);  // or the day has turned the hub to another event
  // The wheel can outlive the page that opened it. Its callback must therefore hold what it needs,
  // the event id and the themes, and not reach into the closed page.
  ParamsOf<TurnTableWidgetParams>().callBack({1}, [] {});
  CHECK(Answer<Protocol2113>() == Protocol2113{event, 2});
}

TEST_CASE("limited gifts: without a limit a free one stays free, and one that is sold out goes last") {
  const PageGame game(festival, "giftpack", {.module_id = ActivityType::limitGift, .param3 = layouts});
  // Gift 2 has no buy_nums, which means no limit: seven purchases leave it free, without a count
  // and in front. Gift 3 has 5 - 2 = 3 left. Gift 1 has used its single purchase and moves behind
  // both, in spite of its order.
  GivenRows<ct_activity_universal_gift>(
      {{.id = 1, .activity_id = event, .order = 1, .buy_nums = 1},
       {.id = 2, .activity_id = event, .order = 2, .res_reward = "1,5|2,6", .item_reward = "180140002,1"},
       {.id = 3, .activity_id = event, .order = 3, .buy_nums = 5, .price = "1,900"}});
  const Seen page = game.OpenPage({.limitGift = {{.gifts = {{1, 1}, {2, 7}, {3, 2}}}}});
  CHECK(page.Row(0).Text("res_anim/btn_anim/btn_label") == "loc_free");
  CHECK_FALSE(page.Row(0).Shows("res_anim/number_label"));
  // The two resources fill the first places and the item comes after them. Three rewards leave the
  // fourth place hidden.
  CHECK(page.Row(0).Picture("res_anim/res_anim2/resIcon").ends_with("wood.png"));
  CHECK(page.Row(0).Shows("res_anim/res_anim3"));
  CHECK_FALSE(page.Row(0).Shows("res_anim/res_anim4"));
  CHECK(page.Row(1).Text("res_anim/number_label") == "loc_shop_limited(3,5)");
  CHECK(page.Row(1).Text("res_anim/btn_anim/btn_label").ends_with("gold.png}{C=#ec5555}900"));
  CHECK(page.Row(2).Text("res_anim/btn_anim/btn_label") == "loc_shop_item_name_month_card_reward_got");
  CHECK(page.Row(2).Skin("res_anim/btn_anim") == "grey0");
  // Row 1 holds gift 3 after the sorting, so the request must carry the id of the gift and not its
  // row.
  page.Row(1).Press("queren");
  CHECK(Refuse<Protocol2112>().id == 3);
}

TEST_CASE("gift chain: the board slides to the other half for each new group") {
  const PageGame game(festival, "infinite_cheque", {.module_id = ActivityType::cheque, .param3 = layouts});
  std::vector<ct_activity_inifite_cheque> rows;
  // Groups of three: (id + 2) / 3 is 1 for ids 1 to 3, 2 for 4 to 6 and 3 for 7 to 9. Each gift is
  // named by its id, so the board can be read as a string of digits.
  for (int64_t id = 1; id <= 9; ++id) rows.push_back({event, (id + 2) / 3, id, id, 0, std::to_string(id)});
  GivenRows<ct_activity_inifite_cheque>(rows);
  const Seen board = game.OpenPage({.infiniteCheque = {{2, true}}}).At("res_anim_cheque");
  // Reads the six names in slot order and adds the animation unless it is held, that is, unless
  // the board has not moved yet.
  const auto look = [&] {
    std::string gifts;
    for (int64_t slot = 1; slot <= 6; ++slot) gifts += board.Text(fmt::format("res_anim{}/name_label", slot));
    return gifts + (board.Node().getAnimation().isHeld ? "" : " " + board.Animation());
  };
  CHECK(look() == "123456");
  CHECK(board.Skin("res_anim2/recharge_btn") == "grey_xc1");
  CHECK(board.Shows("res_anim3/lock"));

  // Gift 4 opens group 2, so the board slides to slots 4 to 6. Slots 1 to 3 keep the old names for
  // now, because they are still in sight while they slide away.
  game.Refetch({.infiniteCheque = {{4, false}}});
  CHECK(look() == "123456 res1");
  CHECK_FALSE(board.Shows("res_anim4/lock"));
  // The same group goes on, so no new slide starts. The half out of sight has taken the names of
  // group 3.
  game.Refetch({.infiniteCheque = {{5, false}}});
  CHECK(look() == "789456 res1");
  // Group 3 waits in slots 1 to 3, and the board slides back with the other animation. No fourth
  // group exists, so 456 stays.
  game.Refetch({.infiniteCheque = {{7, false}}});
  CHECK(look() == "789456 res2");
}

TEST_CASE("zero-cost packs: each tab has its hero, and the list keeps the size of the first") {
  const PageGame game(welfare, "free_buy", {.module_id = ActivityType::zeroBuy});
  StandInFor(WindowId::HeroDetail);
  GivenRows<ct_hero>({{.hero_id = 1, .type = 2}, {.hero_id = 2, .type = 3}});
  // Pack 2 is given first, yet the page opens with pack 1. The label takes its number from the
  // type of the hero: 2 for hero 1, 3 for hero 2.
  GivenRows<ct_activity_zero>(
      {{event, 2, "tab", 2, 12, "5,300", "11,300", "1,5", "2,5|3,5"}, {event, 1, "tab", 1, 11, "5,0", "11,1", "1,5"}});
  const Seen page = game.OpenPage({.zeroBuy = ZeroBuyDetail{}});
  CHECK(page.Skin("garrison_icon_free_buy") == "label2");
  page.Press("yeqian", {.id = 2});
  CHECK(page.Skin("free_buy_anim") == "subject2");
  CHECK(page.Skin("garrison_icon_free_buy") == "label3");
  CHECK(page.RowCount("free_buy_anim/slider_prop") == 3);
  // Pack 2 has three rewards where pack 1 has one, but the width set for the first tab remains.
  CHECK(WidthOf(page, "free_buy_anim/slider_prop") == 50);

  page.Press("tujian");
  CHECK(ParamsOf<HeroDetailParams>().modelId == 2);
  // The pack costs 300 diamonds that the player does not have. The page finds this out before it
  // sends anything.
  page.Press("goumai");
  CHECK(IsWindowShow(WindowId::DiamondNotEnough));
  CHECK(WaitingRequests().empty());
}

TEST_CASE("optional hero: the days to go, and a figure that goes with its hero") {
  const PageGame game(welfare, "optional_hero", {.module_id = ActivityType::optionalHero});
  // The reward needs three days. A progress of 1 leaves 2 to go and fills a third of the bar.
  GivenRows<ct_activity_config>({{.para = "3", .id = 25}});
  GivenRows<ct_hero>({{.hero_id = 1, .spine = "hero"}, {.hero_id = 2, .portrait = "two.png"}});
  GivenRows<ct_activity_universal_gift>({{.id = 1, .activity_id = event, .recharge_id = product}});
  GivenRows<ct_activity_daily_sp_buy_unlock>(
      {{.id = 1, .hero_id = 1, .hero_piece_id = ticket}, {.id = 2, .hero_id = 2, .hero_piece_id = ticket}});
  const Seen page = game.OpenPage({.dailyOptionHero = {{.progress = 1, .selectId = 1}}});
  CHECK(page.Text("desc_label_optional") == "loc_daily_discount_co_title(2)");
  CHECK(WidthOf(page, "exp_progress_optional") == doctest::Approx(90));
  // Hero 1 has a spine, and its figure is added to the page under this tag. Hero 2 has a portrait
  // alone and uses the picture instead. On a change the tagged child must go, or both heroes would
  // be seen.
  CHECK(page.Node().getChildByTag(1000));
  CHECK_FALSE(page.Shows("role_optional"));

  // With the third day done the reward is ready, and until it is taken the player can neither buy
  // nor change the hero.
  game.Refetch({.dailyOptionHero = {{.progress = 3, .selectId = 2}}});
  CHECK_FALSE(page.Node().getChildByTag(1000));
  CHECK(page.Picture("role_optional/commander_portrait") == "two.png");
  CHECK(page.Skin("prop_anim_optional") == "effects");
  CHECK(page.Skin("btn_buy_optional") == "grey_xc1");
  CHECK_FALSE(page.Shows("change_anim_optional"));

  game.Refetch({.dailyOptionHero = {{.selectId = 2}}});
  CHECK(page.Skin("prop_anim_optional") == "reward");
  CHECK(page.Animation("prop_anim_optional") == "Push");
}

TEST_CASE("skin gift: a headquarters shows what its stars would add, a hero only his picture") {
  // The tables are filled after the game exists and before the page opens. Doctest runs the case
  // once for each SUBCASE, so each run has a game of its own.
  const auto open = [](const PageGame& game) {
    GivenRows<ct_skin_castle>({{.id = 4, .star = 2, .res_city = "castle.ani"}});
    GivenRows<ct_hero_skin>({{.id = 4, .res_ui = "heroes/hero.png"}});
    GivenRows<ct_skin_buff>({{.id = 1, .building_hp = 0.1}, {.id = 3, .building_hp = 0.3}});
    return game.OpenPage({.limitGift = LimitGiftDetail{}});
  };
  // param1 is the kind of skin and its id: 1 for a headquarters, 2 for a hero. Both tables have an
  // id 4, so the kind alone decides which is read.
  const auto cfg = [](const char* skin) {
    return ct_activity{.module_id = ActivityType::paySkin, .param1 = skin, .param3 = layouts};
  };
  SUBCASE("headquarters") {
    const PageGame game(festival, "skin_hq", cfg("1,4"));
    const Seen page = open(game);
    CHECK(page.Node("hq_skin_anim").getFile() == "castle.ani");
    CHECK(page.Skin("star_anim") == "star2");
    CHECK(page.RowCount("slider_add") == 8);
    CHECK(page.Row(2, "slider_add").Text("name_label") == "loc_guild_tech_building_hp");
    // The gain is the difference of the two buff rows: 0.3 - 0.1 = 0.2.
    CHECK(page.Row(2, "slider_add").Text("number_label") == "0.2%");
  }
  SUBCASE("hero") {
    const PageGame game(festival, "skin_hq", cfg("2,4"));
    const Seen page = open(game);
    CHECK(page.Picture("skin_pic") == "heroes/hero.png");
    // The folder in the path names the sprite frames, which must be loaded for the picture to be
    // found.
    CHECK(host::small::textures.spriteFrames.contains("heroes"));
    CHECK_FALSE(page.Shows("add"));
  }
}

TEST_CASE("double surprise: the count is red below its limit, and an open task leads to the mall") {
  const PageGame game(welfare, "double_surprise", {.module_id = ActivityType::doubleSurprise, .param3 = layouts});
  StandInFor(WindowId::PayMall);
  GivenRows<ct_activity_recharge_task>({{1, event, 1, product}, {2, event, 2, product}});
  // Both tasks have a count of 1. Task 1 has a limit of 1 and is done, so it goes behind task 2,
  // which has 1 of 2 and comes first. That is why row 0 reads /2.
  const Seen page = game.OpenPage({.doubleSurprise = {{.tasks = {{1, {1, 1}}, {2, {1, 1}}}}}});
  CHECK(page.Row(0).Text("res_anim/desc_label") == "loc_double_surprise_required(￥ 6)");
  CHECK(page.Row(0).Text("res_anim/number_label") == "loc_double_surprise_daily_limit{C=#f54e2d}1{C=#ffffff}/2");
  CHECK(page.Row(1).Text("res_anim/number_label") == "loc_double_surprise_daily_limit{C=#ffffff}1{C=#ffffff}/1");
  CHECK(page.Row(1).Skin("res_anim") == "receive");
  page.Row(0).Press("queren");
  CHECK(IsWindowShow(WindowId::PayMall));
}

}  // namespace
}  // namespace game
