// The rules that a page of tasks or sign-ins has for itself. What they all do is in ../page_offers_test.cpp.
#include "core/window_201_confirm_dialog.h"
#include "protocol/module_11_player.h"
#include "protocol/module_36_task.h"
#include "records/events/config_activity_model.h"
#include "records/player/data_resource.h"
#include "records/tasks/task.h"
#include "screens/heroes/detail/window_411_hero_detail.h"
#include "tables/ct_activity_config.h"
#include "tables/ct_activity_daily_cycle_rank.h"
#include "tables/ct_activity_register.h"
#include "tables/ct_activity_universal_task.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_hero.h"
#include "tables/ct_item.h"
#include "tables/ct_jump.h"
#include "tests/screens/events/hubs/page_game.h"

namespace game {
namespace {

constexpr int64_t event = PageGame::eventId;
constexpr WindowId welfare = WindowId::WelfareMain, events = WindowId::ActivityMain, festival = WindowId::ActivityMain2;
// The layouts of the page and of its rows, as param3 names them for the festival pages.
constexpr const char* layouts = "page.ani,row.ani";

/// Link 1 opens the mailbox.
void GivenLink() {
  StandInFor(WindowId::Mail);
  GivenRows<ct_jump>(
      {{.id = 1, .function_id = -1, .activity_id = -1, .scene_id = -1, .ui_id = 210, .ui_para = "tab,1"}});
}

// Its background differs from test to test, so the tests build it themselves; a fixture would need
// a constructor without arguments.
struct RecurringPageGame : PageGame {
  explicit RecurringPageGame(const char* background, seconds duration = lifetime)
      : PageGame(events, "recur", {.title = "title", .module_id = ActivityType::dailyLoop, .param2 = "1"}, duration) {
    StandInFor(WindowId::HeroDetail);
    GivenRows<ct_item>({{.ID = ticket, .item_quality = 2}});
    GivenRows<ct_hero>({{.hero_id = 4, .portrait = "hero.png"}});
    // A rank_range of 1 is for players, 2 for alliances, and rank holds the first and last place
    // of a step. Players are rewarded down to place 20, alliances down to place 3. The steps are
    // given out of order.
    GivenRows<ct_activity_daily_cycle_rank>({{.id = 2, .activity_id = event, .rank_range = 1, .rank = "2,20"},
                                             {.id = 1,
                                              .activity_id = event,
                                              .rank_range = 1,
                                              .rank = "1,1",
                                              .special_effects = "180140002,77",
                                              .show_item_id = ticket,
                                              .hero_bg = background,
                                              .res_reward = "1,5",
                                              .item_reward = "180140002,3"},
                                             {.id = 3, .activity_id = event, .rank_range = 2, .rank = "1,3"}});
  }
};

TEST_CASE("recurring event: a place counts while it earns something") {
  const RecurringPageGame game("1,4");
  const Seen page =
      game.OpenPage({.dailyCycle = {{.selfPlayer = RankEntry{.rank = 20}, .selfAlliance = RankEntry{.rank = 4}}}});
  // Place 20 is the last that earns something and is shown. The alliance's place 4 lies behind the
  // last step, so it reads as no rank.
  CHECK(page.Text("recur_activity_res1/ranking_label") == "loc_activity_loop_rank_now(20)");
  CHECK(page.Text("recur_activity_res2/ranking_label") == "loc_activity_loop_rank_now(loc_commander_battle_no_rank)");
  CHECK(page.Row(0, "recur_activity_res1").Animation("item1") == "Push");
  CHECK(page.Row(1, "recur_activity_res1").Animation("item1") == "effects");
  CHECK(page.Row(1, "recur_activity_res1").Skin("item1") == "effects_recur");
  CHECK(page.Text("prop_label").starts_with("loc_activity_loop_limited_get{N}{S=1} {N}{S=12}{C=#65B1FF}"));
  CHECK(page.Picture("role_recur") == "hero.png");

  page.At("recur_activity_res2").Press("paihang");
  // The button in the second block asks for the ranking of alliances.
  CHECK(Refuse<Protocol2116>().rankRange == 2);
  page.Press("handbook2");
  CHECK(ParamsOf<HeroDetailParams>().modelId == 4);
}

TEST_CASE("recurring event: a picture has no hero, and an event that ends at midnight ends the day before") {
  // A hero_bg that starts with 1 names a hero, whose portrait and details are shown; one that
  // starts with 2 names a picture file.
  const RecurringPageGame game("2,hourglass.png");
  Activity& activity = gActivityData.activities.at(event);
  // The event runs from this midnight to the next, before the page is opened. Taken literally, its
  // end falls on tomorrow's date, but the label must name today as both first and last day.
  activity.startAt = std::chrono::floor<std::chrono::days>(game.Now());
  activity.duration = 24h;
  const Seen page = game.OpenPage({.dailyCycle = DailyCycleDetail{}});
  const std::string today = FormatActivityDay(game.Now());
  CHECK(page.Text("name_label_recur").starts_with(fmt::format("title({0},{0},", today)));
  CHECK(page.Picture("role_recur") == "hourglass.png");
  page.Press("handbook2");
  CHECK_FALSE(IsWindowShow(WindowId::HeroDetail));
}

struct SignInPageGame : PageGame {
  SignInPageGame() : PageGame(welfare, "daily_signin", {.module_id = ActivityType::dailySign}) {
    // Row 1 holds the prices in diamonds for making up days, 20 for the first and 50 for the
    // second. Row 2 holds the heroes to choose from, 4 and 5.
    GivenRows<ct_activity_config>({{.para = "20,50", .id = 1}, {.para = "4,5", .id = 2}});
    GivenRows<ct_hero>({{.hero_id = 4, .shard_exchange_1 = 104}, {.hero_id = 5, .shard_exchange_1 = 105}});
    GivenRows<ct_item>({{.ID = 104, .item_para3 = 7}, {.ID = 105, .item_para3 = 10}});
    std::vector<ct_activity_register> days;
    for (int64_t id = 1; id <= 12; ++id) days.push_back({.id = id, .hero_piece_reward = 2});
    GivenRows<ct_activity_register>(days);
    GivenRows<ct_activity_register_days>({{.id = 1, .day = 3}});
  }
  static ActivityRecord SignIn(const CircleSignState& state) { return {.circleSign = {{.detail = state}}}; }
  // Looks only into the first row of the calendar, so it serves the early days and not all twelve.
  Seen Day(int64_t day) const { return Page().Row(0, "slider_daily_signin").At(fmt::format("item{}", day)); }
};

TEST_CASE_FIXTURE(SignInPageGame, "sign-in: each day that is made up costs more, until there are no more") {
  StandInFor(WindowId::ConfirmDialog);
  AddPlayerResource(ResourceType::Diamond, 100);
  const Seen page = OpenPage(SignIn({.days = {4}, .currentDay = 5}));
  CHECK(page.RowCount("slider_daily_signin") == 2);
  // On the fifth day, day 3 lies behind unsigned and can be made up, day 4 is signed, and day 5
  // has its plain look.
  CHECK(Each(Numbers{3, 4, 5}, [&](int64_t day) { return Day(day).Skin(); }) ==
        Texts{"sign_in", "reward_complete", "reward"});
  CHECK(page.Text("name_label_signin") == "loc_title_sign2");
  CHECK(page.Shows("change_anim_btn"));

  // The title counts how many days may still be made up, 2 at first, as there are two prices. Both
  // are used up here: 100 - 20 - 50 leaves 30 diamonds.
  for (const int64_t day : {1, 2}) {
    Day(day).Press("item");
    ParamsOf<ConfirmDialogParams>().onOK();
    CHECK(Answer<Protocol2104>() == Protocol2104{event, day});
    CHECK(Day(day).Skin() == "reward_complete");
  }
  // The parameters of the last dialog are still at hand, so its OK can be called a second time. It
  // must neither send a request nor take diamonds.
  ParamsOf<ConfirmDialogParams>().onOK();  // at the price of before
  CHECK(WaitingRequests().empty());
  CHECK(GetPlayerResource(ResourceType::Diamond) == 30);
  CHECK(page.Text("name_label_signin") == "loc_title_sign0");
  CHECK_FALSE(page.Shows("change_anim_btn"));
  Day(3).Press("item");
  CHECK(LastToast() == "loc_tips_nonSignIn");
}

TEST_CASE_FIXTURE(SignInPageGame, "sign-in: a day is made up also when the hub has turned to another event meanwhile") {
  StandInFor(WindowId::ConfirmDialog);
  OpenPage(SignIn({.currentDay = 5}));
  Day(1).Press("item");
  // The page is gone when the dialog is confirmed, so its callback has to know the event and the
  // day without it.
  CloseWindow(hub);
  ParamsOf<ConfirmDialogParams>().onOK();
  CHECK(Answer<Protocol2104>() == Protocol2104{event, 1});
}

TEST_CASE_FIXTURE(SignInPageGame, "sign-in: the hero's stars, and the reward for a number of days") {
  const Seen page = OpenPage(SignIn({.days = {1}}));
  // The stars follow item_para3 of the hero's shard: 7 shows two, and the 10 of hero 5 shows five.
  CHECK(page.Shows("stars2_singin"));
  CHECK_FALSE(page.Shows("stars3_singin"));
  CHECK(page.Text("time_signin") == "1/3loc_day");
  page.Press("qiandao");
  // Three days are needed and one is signed, so the toast names the 2 that are missing.
  CHECK(LastToast() == "loc_keep_sign_countdown(2)");

  // Three signed days make the reward due. After the claim the button is grey, and a further press
  // only says so.
  Refetch(SignIn({.modelId = 5, .days = {1, 2, 3}}));
  CHECK(page.Shows("stars5_singin"));
  CHECK(IsLit());
  page.Press("qiandao");
  Answer<Protocol2106>();
  CHECK_FALSE(IsLit());
  CHECK(page.Skin("btn_daily_signin") == "grey0");
  page.Press("qiandao");
  CHECK(LastToast() == "loc_tips_signAlready");
}

struct AimsPageGame : PageGame {
  AimsPageGame() : PageGame(events, "seven_day_aim", {.module_id = ActivityType::sevenHapply, .param1 = "4,6"}) {
    GivenRows<ct_hero>({{.hero_id = 4, .portrait = "hero.png"}});
    // The milestones stand at 100, 200, 300, 400 and 500 points.
    std::vector<ct_activity_seven_days_score> milestones;
    for (int64_t id = 1; id <= 5; ++id) milestones.push_back({id, event, id * 100, "1,5"});
    GivenRows<ct_activity_seven_days_score>(milestones);
    GivenRows<ct_activity_seven_days>({Task(11, 1), Task(12, 1, /*jump=*/1), Goods(13, 1, "50,50"),
                                       Goods(14, 1, "90,40"), Task(21, 2), Task(22, 2), Task(31, 3)});
  }
  /// It can be looked at a day ahead.
  static ct_activity_seven_days Task(int64_t id, int64_t day, int64_t jump = -1) {
    // The values go by position, so they must keep the order of the table's columns. A task brings
    // 30 points, and its sixth-from-last neighbours aside, only the link varies from call to call.
    return {id, event, day, /*tab_order=*/1, id, /*score=*/30, day - 1, "tasks", 0, 21, 0, "4", jump, "1"};
  }
  static ct_activity_seven_days Goods(int64_t id, int64_t day, const char* prices) {
    // Goods stand on the second tab and bring 10 points. Of the two prices the first is the one on
    // display and the second the one to pay.
    return {id, event, day, /*tab_order=*/2, id, /*score=*/10, day - 1, "goods", 1, 0, 1, prices};
  }
  Seen Aim(int64_t row) const { return Page().Row(row, "slider_res_7day"); }
  std::string Remark(int64_t row) const { return Aim(row).Text("res_anim/btn_anim/name_label"); }
  void PressDay(int64_t day) const { Page().At(fmt::format("tag_7day_anim{}", day)).Press("queren"); }
};

TEST_CASE_FIXTURE(AimsPageGame, "seven-day aims: the bar, and a claim that reaches a milestone without a fetch") {
  const Seen page = OpenPage();
  CHECK(page.Picture("role_7day_aim/commander_portrait") == "hero.png");
  // The bar runs by the places of the milestones: 200 points give 130, where an even share of 360
  // for 500 points would be 144. Beyond the last milestone it stays at 360.
  for (const auto& [score, width] : {std::pair(0, 0), {150, 93}, {200, 130}, {700, 360}}) {
    Refetch({.sevenDays = {{.totalScore = score}}});
    CHECK(page.Node("exp_progress").getContentSize().width == width);
  }

  // 80 points on the first day, 20 short of the first milestone.
  Refetch({.sevenDays = {{80, 1}}});
  // The server reports a finished task unasked. It lights the dot of its day, and the task moves
  // up to row 0, ahead of task 11.
  ServerSends(13650,
              Message13650{ServerTaskType::SEVEN_DAYS, {{.taskId = 12, .state = TaskState::Claimable}}, eventId});
  CHECK(page.Shows("tag_7day_anim1/res_anim/reddot"));
  Aim(0).Press("queren");
  // The claim adds the 30 points of the task, 80 + 30 = 110, and so passes the milestone at 100,
  // which begins to glow.
  CHECK(Answer<Protocol2102>({.award = Tickets(1)}).id == 12);
  Wait(2s);
  PressBackKey();
  // Closing the popup of the award must not start a fetch, so the new state comes from the claim's
  // reply alone.
  CHECK(WaitingRequests().empty());
  CHECK(page.Text("integral_label_aim") == "110");
  CHECK(page.Skin("prop_anim1/prpo_anim/prop_anim") == "effects");
  CHECK(Remark(1) == "loc_growth_fund_state_already_get");
  CHECK_FALSE(page.Shows("tag_7day_anim1/res_anim/reddot"));
}

TEST_CASE_FIXTURE(AimsPageGame,
                  "seven-day aims: the points of a claim count once, whatever is quicker than its reply") {
  const ServerTask claimed{.taskId = 12, .state = TaskState::Claimed};
  // This record already holds the 30 points of task 12. If the late reply added them again, the
  // page would show 60.
  const ActivityRecord after{.sevenDays = {{30, 1, {claimed}}}};
  OpenPage({.sevenDays = {{0, 1, {{.taskId = 12, .state = TaskState::Claimable}}}}});
  Aim(0).Press("queren");
  SUBCASE("a fetch") {
    Refetch(after);
    Answer<Protocol2102>();
    CHECK(Page().Text("integral_label_aim") == "30");
  }
  SUBCASE("the server's word of the task") {
    ServerSends(13650, Message13650{ServerTaskType::SEVEN_DAYS, {claimed}, eventId});
    Answer<Protocol2102>();
  }
  AnswerHub(after);
  CHECK(Page().Text("integral_label_aim") == "30");
}

TEST_CASE_FIXTURE(AimsPageGame, "seven-day aims: goods, a day that can only be looked at, and one that is locked") {
  const Seen page = OpenPage({.sevenDays = {{0, 1, {{.taskId = 22, .state = TaskState::Claimable}}}}});
  // The first day has tasks and goods only, so there is no third tab.
  CHECK_FALSE(page.Shows("7day_res_btn_anim3"));
  page.At("7day_res_btn_anim2").Press("rukou");
  CHECK(Aim(0).Skin("res_anim/btn_anim/confirm_btn") == "yellow0");
  CHECK(Aim(1).Text("res_anim/btn_anim/diamond_btn/cost_label") == "90");
  // Without diamonds the press sends nothing. Then 40 are enough, although the button names 90:
  // the second price of "90,40" is what is paid.
  Aim(1).Press("zuanshi");
  CHECK(WaitingRequests().empty());
  AddPlayerResource(ResourceType::Diamond, 40);
  Aim(1).Press("zuanshi");
  Answer<Protocol2107>({.task = {{.taskId = 14, .state = TaskState::Claimed}}});
  CHECK(page.Text("integral_label_aim") == "10");

  // On day 1, day 2 can be looked at, but day 3 opens only on day 2.
  PressDay(3);
  CHECK(LastToast() == "loc_7days_unlock_tips");
  CHECK(page.Shows("tag_7day_anim3/res_anim/lock"));
  // Day 2 has no goods, so the list goes back from the second tab to the tasks.
  PressDay(2);
  CHECK(page.Animation("7day_res_btn_anim1/res_anim") == "Release");
  // Task 22 is claimable and stands first, but its day has not come: it is put off until tomorrow,
  // has no button and lights no dot.
  CHECK(Remark(0) == "loc_7days_tomorrow_get");
  CHECK(Remark(1) == "loc_7days_task_not_finish");
  CHECK_FALSE(Aim(0).HasButton("queren"));
  CHECK_FALSE(page.Shows("tag_7day_anim2/res_anim/reddot"));

  CloseWindow(hub);
  CHECK(OpenPage().Animation("tag_7day_anim2/res_anim") == "Release");
}

TEST_CASE_FIXTURE(AimsPageGame, "seven-day aims: a task's way closes the hub") {
  GivenLink();
  OpenPage({.sevenDays = {{.currentDay = 1}}});
  // Task 11 is unfinished and has no link, hence no button; task 12 has link 1.
  CHECK_FALSE(Aim(0).HasButton("queren"));
  Aim(1).Press("queren");
  CHECK(IsWindowShow(WindowId::Mail));
  CHECK_FALSE(IsWindowShow(hub));
}

TEST_CASE("seven-day login: heroes have cards, and a claim is drawn without a fetch") {
  const PageGame game(welfare, "seven_day_logon", {.module_id = ActivityType::sevenSign});
  GivenRows<ct_hero>({{.hero_id = 4, .type = 2, .portrait = "hero.png"}});
  std::vector<ct_activity_login> rows;
  // Days 8, 11 and 14 give no resource, which leaves the hero as their reward.
  for (int64_t day = 8; day <= 14; ++day)
    rows.push_back({day, event, /*stage=*/2, day, day % 3 == 2 ? "" : "1,5", "", "4,5,1,0", "title", 4});
  GivenRows<ct_activity_login>(rows);
  const Seen page = game.OpenPage({.login = {{2, 2, {8}}}});
  CHECK(page.Text("name_label_logon") == "title");
  CHECK(page.Picture("role_7day_logon") == "hero.png");
  CHECK(page.Text("logon_res_anim1/day_label") == "loc_first_recharge_days(8)");
  CHECK(page.Skin("logon_res_anim1/skill_anim") == "label2");
  // The seven places stand for days 8 to 14. The first and the last have hero cards, and the last
  // has a look of its own; day 9 also names a hero, but its resource makes it a plain prize.
  CHECK(Each(Numbers{1, 2, 7}, [&](int64_t day) { return page.Skin(fmt::format("logon_res_anim{}", day)); }) ==
        Texts{"hero1", "prop", "hero2"});
  CHECK(page.Shows("logon_res_anim2/select"));
  CHECK_FALSE(page.Shows("logon_res_anim3/select"));

  page.Press("logon", {.id = 2});
  // Place 2 on the page is the reward with id 9, and it is the id that goes to the server.
  CHECK(Answer<Protocol2102>().id == 9);
  CHECK(page.Shows("logon_res_anim2/collect"));
  CHECK_FALSE(game.IsLit());
  page.Press("logon", {.id = 7});
  CHECK(IsWindowShow(WindowId::FloatingLayer));
}

TEST_CASE("seven-day login: neither a window nor a fetch follows the popup of an award, be it a hero") {
  const PageGame game(welfare, "seven_day_logon", {.module_id = ActivityType::sevenSign});
  GivenRows<ct_hero>({{.hero_id = 4, .portrait = "hero.png"}});
  // Day 1 gives a resource and day 2 a hero, so the loop tries both kinds of award.
  GivenRows<ct_activity_login>(
      {{1, event, /*stage=*/1, 1, "1,5", "", "", "title", 4}, {2, event, 1, 2, "", "", "4,5,1,0", "title", 4}});
  const Seen page = game.OpenPage({.login = {{1, 2}}});
  for (const int64_t day : {1, 2}) {
    page.Press("logon", {.id = day});
    Answer<Protocol2102>({.award = PageGame::Tickets(1)});
    Wait(2s);
    // The popup has to be there first, or the checks after it would hold without proving anything.
    REQUIRE(IsWindowShow(WindowId::CustomReward));
    PressBackKey();
    CHECK_FALSE(IsWindowShow(WindowId::CustomReward));
    CHECK_FALSE(IsWindowShow(WindowId::ShowHero));
    CHECK(WaitingRequests().empty());
  }
}

TEST_CASE("festival login: the server's tasks by their state, with as many places as rewards") {
  const PageGame game(festival, "login_festival", {.module_id = ActivityType::loginReward, .param3 = layouts});
  // The server knows tasks 1 and 2 only, so the third has no row. Task 2 stands first because task
  // 1 is claimed. Its resource has an amount of 0 and takes no place, which leaves two places for
  // the two items.
  GivenRows<ct_activity_universal_task>({{.id = 1, .activity_id = event, .order = 1},
                                         {.id = 2, .activity_id = event, .res_reward = "1,0", .item_reward = "2,1|3,1"},
                                         {.id = 3, .activity_id = event}});
  const Seen page = game.OpenPage({.accLogin2 = {{.tasks = {{.taskId = 1, .state = TaskState::Claimed}, {2}}}}});
  REQUIRE(page.RowCount() == 2);
  CHECK(page.Row(0).Skin("res_anim/prop_anim") == "prop2");
  CHECK(page.Row(0).Skin("res_anim/btn_anim") == "undone");
  CHECK_FALSE(page.Row(0).HasButton("queren"));
  CHECK(page.Row(1).Skin("res_anim/btn_anim") == "receive");
}

TEST_CASE("collect: a source leads on until it has paid for the day") {
  const PageGame game(festival, "gather_blessing", {.module_id = ActivityType::collectItem, .param3 = layouts});
  GivenLink();
  // Source 1 has paid 3 times, its daily limit, and is completed. Source 2 has paid 0 of 5 and
  // keeps its button, which follows link 1.
  GivenRows<ct_activity_collect_item>(
      {{.activity_id = event, .order = 2, .id = 1, .max_daily = 3},
       {.activity_id = event, .id = 2, .max_daily = 5, .desc = "desc", .jump = 1, .item_reward = "180140002,4"}});
  const Seen page = game.OpenPage({.collectItem = {{.nums = {{1, 3}}, .speedTime = 30}}});
  CHECK(page.Row(0).Text("res_anim/name_label") == "loc_collect_item_get_max(0,5)");
  // The text is filled with the amount and the name of the reward, and with the speedTime of 30
  // from the record.
  CHECK(page.Row(0).Text("res_anim/desc_label") == "desc(4,loc_item_name_180140002,30)");
  CHECK(page.Row(1).Skin("res_anim/btn_anim") == "completed");
  CHECK_FALSE(page.Row(1).HasButton("queren"));
  page.Row(0).Press("queren");
  CHECK(IsWindowShow(WindowId::Mail));
  CHECK_FALSE(IsWindowShow(festival));
}

TEST_CASE("glory general: a source that the player cannot use keeps the hub open") {
  const PageGame game(events, "glory_general", {.module_id = ActivityType::gloryGeneral});
  GivenLink();
  constexpr int64_t locked = 8, map = FUNC_UNLOCK_TYPE::SLGMap;
  // The first source belongs to a function that is still locked for this player. The map is open
  // to him, but he has not joined an alliance, so the second source fails for another reason.
  GivenRows<ct_function_unlock>(
      {{.ID = locked, .unlock = 1, .unlock_para = 99, .open = 1}, {.ID = map, .unlock = 1, .open = 1}});
  GivenRows<ct_activity_collect_item>(
      {{.activity_id = event, .order = 1, .id = 1, .name = "name", .function = locked, .item_reward = "180140002,10"},
       {.activity_id = event, .order = 2, .id = 2, .function = map},
       {.activity_id = event, .order = 3, .id = 3, .jump = 1}});
  const Seen page = game.OpenPage({.collectItem = {{.nums = {{1, 3}}}}});
  // The source has paid 3 times with 10 each.
  CHECK(page.Row(0).Text("res_anim/desc_label1") == "name(30)");
  page.Row(0).Press("btn");
  // The red line in the row and the toast after the press give the same reason.
  CHECK(page.Row(0).Text("res_anim/desc_label2") == "{C=#FF7979}" + LastToast());
  page.Row(1).Press("btn");
  CHECK(LastToast() == "loc_crops_tips_notJoined");
  // Both refusals have left the hub open; the working link after this closes it.
  REQUIRE(IsWindowShow(events));
  page.Row(2).Press("btn");
  CHECK(IsWindowShow(WindowId::Mail));
  CHECK_FALSE(IsWindowShow(events));
}

TEST_CASE("account binding: the host binds, the server hears of it, and then the reward waits") {
  const PageGame game(welfare, "bind", {.module_id = ActivityType::bind});
  // Two rewards are listed, parted by the bar, and each gets a row.
  GivenRows<ct_activity_config>({{.para = "11,200|1,5", .id = 38}});
  const Seen page = game.OpenPage({.bind = BindDetail{}});
  CHECK(page.RowCount("reward_slider") == 2);
  CHECK(page.Skin("btn_anim1") == "blue_xc1");
  // The press starts the binding, and after a second the request that reports it to the server is
  // waiting. Its reply leads to a fetch, and only the isBind in that record turns the button
  // green.
  page.Press("go");
  Wait(1s);
  Answer<Protocol1131>();
  game.AnswerHub({.bind = {{.isBind = true}}});
  CHECK(page.Skin("btn_anim1") == "green_xc1");
}

}  // namespace
}  // namespace game
