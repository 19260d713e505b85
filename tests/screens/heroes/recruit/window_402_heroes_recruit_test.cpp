/*
 * Plays the recruitment window with its results and its showcase of heroes by pressing buttons,
 * answering requests and letting time pass. In pools 1 to 3 a press plays the book first and sends
 * request 3501 at its end, or at once if the animation is switched off; in pools 4 and 5 the
 * request goes first and the chest opens after the reply. The reply pays for the draw and gives
 * the award, whether the window is still open or not, and the results can start the next draw. The
 * tests share the global records that the fixture fills, and Answer replies to the oldest waiting
 * request of its kind.
 */
#include "host/scroll_slider.h"
#include "host/small/screen/display.h"
#include "host/small/world/scenes.h"
#include "host/windows.h"
#include "records/heroes/data_hero_recruit.h"
#include "records/player/data_item.h"
#include "records/player/window_203_custom_reward.h"
#include "screens/heroes/recruit/window_404_heroes_reward.h"
#include "screens/heroes/recruit/window_405_heroes_show.h"
#include "shared/recruitment/window_961_activity_ss_recruit_reward.h"
#include "tests/screens/heroes/recruit/recruit_game.h"
#include "ui/lists/list_scroll.h"

namespace game {
namespace {

using namespace RecruitPool;
using HostEvent = host::EVENT_TYPE;
// The book shows its award in the first of these windows, the chests show theirs in the second.
constexpr auto results = WindowId::HeroesReward, chestResults = WindowId::ActivitySSRecruitReward,
               showcase = WindowId::HeroesShow;

TEST_CASE_FIXTURE(RecruitGame, "only open pools have a tab, and a closed one opens the first") {
  // Pool 4 asks for level 2 and the player has level 1, so it stays locked although its dates
  // would let it open.
  GivenRows<ct_function_unlock>({{.ID = FUNC_UNLOCK_TYPE::funcSS, .unlock = 1, .unlock_para = 2, .open = 1},
                                 {.ID = FUNC_UNLOCK_TYPE::funcSSS, .unlock = 1, .unlock_para = 1, .open = 1}});
  GivenPools([](ct_hero_recruit& pool) {
    if (pool.id == Rare) return;
    pool.start_date = "2001-01-01 00:00:00";
    // Pool 1 ended in 2001, while the others that are edited run until 2999. Pool 2 keeps the
    // defaults.
    pool.over_date = pool.id == Common ? "2001-02-01 00:00:00" : "2999-01-01 00:00:00";
  });
  CHECK(GetOpenRecruitPools() == Numbers{Rare, Event, SSS});
  CHECK(OpenPool(Event).Skin("book_static_anim") == "book_activity1");
  // Pool 1 is closed, so the window turns to the first open one, pool 2, whose tab is row 0 now
  // and is the one pushed in.
  const Seen window = OpenPool(Common);
  CHECK(window.Skin("book_static_anim") == "book_senior1");
  CHECK(window.Row(0, "slider").Animation("res_anim") == "Push");
  CHECK(window.Row(1, "slider").Animation("res_anim") == "Release");
}

TEST_CASE_FIXTURE(RecruitGame, "the single draw turns free when its countdown ends") {
  Pool(Common).refreshTime = Now() + 90s;
  // Eight tickets pay for a single draw but are one short of the nine for ten draws, so the second
  // price is red and its button has no dot.
  GivenItems({{common, 8}});
  const Seen window = OpenPool(Common);
  CHECK(window.Text("time_label") == "loc_commander_recruit_freetime_count(00:01:30)");
  CHECK(window.Text("recruit_btn1/btn_label") == "{T=rich/btn_consume_11_recruit_low.png}{C=#FFFFFF} X1");
  CHECK(window.Text("recruit_btn2/btn_label") == "{T=rich/btn_consume_11_recruit_low.png}{C=#ef201a} X9");
  CHECK_FALSE(window.Shows("recruit_btn2/reddot"));
  // One second past the end of the countdown. The window has to notice this by itself, as no reply
  // arrives.
  Wait(91s);
  CHECK(window.Text("recruit_btn1/btn_label") == "loc_commander_recruit_free");
  CHECK_FALSE(window.Shows("time_label"));
  CHECK(window.Row(0, "slider").Shows("res_anim/notice"));
}

TEST_CASE_FIXTURE(RecruitGame, "a draw needs tickets, room in the roster and a day that is not used up") {
  // Without tickets pool 2 offers to sell some; pool 1 has none for sale and only gives a message.
  OpenPool(Rare).Press("duoci");
  CHECK(IsWindowShow(WindowId::HeroesRecruitDiamond));
  CloseWindow(WindowId::HeroesRecruitDiamond);
  const Seen window = OpenPool(Common);
  window.Press("yici");
  CHECK(LastToast() == "loc_commander_item_not_enough");

  // The window is open already and has to show the new tickets without being opened again.
  ModifyItemNum(common, 20);
  CHECK(window.Shows("recruit_btn2/reddot"));
  CHECK(window.Row(0, "slider").Shows("res_anim/notice"));
  // Ten results need ten free places: a capacity of 9 stops the draw, and 10 is just enough.
  gHeroData.capacity = 9;
  window.Press("duoci");
  CHECK(LastToast() == "loc_shard_compose_space_not_enough");

  gHeroData.capacity = 10;
  Pool(Common).limitTimes = true;
  // The total has to stay below the 50 in the label: 40 and 10 reach it and are refused, 39 and 10
  // make 49 and pass.
  Pool(Common).todayRecruitTimes = 40;
  window.Press("duoci");
  CHECK(LastToast() == "达到当日最大抽卡上限");
  // The book would send its request only after a second, so the waiting list proves nothing before
  // that.
  Wait(1s);
  CHECK(WaitingRequests().empty());

  Pool(Common).todayRecruitTimes = 39;
  window.Press("duoci");
  Wait(1s);
  CHECK(Answer<Protocol3501>({.award = Prizes(10)}) == Protocol3501{.id = Common, .recruitType = 1});
  CHECK(window.Text("owned_label") == "loc_commander_recruit_times_left39/50");
}

TEST_CASE_FIXTURE(RecruitGame, "the book sends one draw at its end, and none once the player has turned away") {
  GivenItems({{common, 20}});
  const Seen window = OpenPool(Common);
  window.Press("yici");
  // The second tap falls into the running animation. It must neither send a request nor be kept
  // for later, which the empty list after the refusal shows.
  window.Press("yici");
  CHECK(WaitingRequests().empty());
  Wait(1s);
  Refuse<Protocol3501>();
  CHECK(WaitingRequests().empty());
  // A refusal brings the book back to rest, so that the player can draw again.
  CHECK(window.Animation() == "idle");

  window.Press("yici");
  // Turning to another tab while the book still plays calls the draw off before anything has been
  // sent or paid.
  window.Press("yeqian", {.row = 2});
  Wait(1s);
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(RecruitGame, "the tutorial goes on when it points at a draw that the player has had already") {
  // The layer of the tutorial has to be open before it can lock the screen.
  const auto guide = std::static_pointer_cast<host::GuideLayer>(
      host::WindowManager::GetCurrentWindowManager().OpenWindow(host::WINDOW_TYPE::LAYER_SCENE_TRIGGER));
  const Seen window = OpenPool(Common);
  PushEvent(HostEvent::e_event_trigger_action_focus_recruit_one_button);
  // There are neither tickets nor a free draw, so the one button that the tutorial allows cannot
  // do its work. The event that otherwise follows the closing of the results is sent instead, or
  // the player would be stuck behind the lock.
  window.Press("yici");
  CHECK(LastToast() == "loc_commander_item_not_enough");
  CHECK(CountEvents(HostEvent::e_event_trigger_event_hero_recruit_reward_return) == 1);
  CHECK_FALSE(guide->isLockScreen());
}

TEST_CASE_FIXTURE(RecruitGame, "a draw is paid and given once, also when the window has closed before its reply") {
  GivenItems({{common, 20}});
  const Seen window = OpenPool(Common);
  // With the animation switched off the request goes out with the press, so the window can be
  // closed before the reply.
  window.Press("skip");
  window.Press("duoci");
  CloseWindow(WindowId::HeroesRecruit);
  Answer<Protocol3501>({.award = Prizes(10)});
  Seen(results).Press("queren");
  // 20 tickets less 9.
  CHECK(GetItemNum(common) == 11);
  CHECK(GetItemNum(prize) == 10);
  // The switch has outlived the window in which it was pressed.
  CHECK(OpenPool(Common).Skin("skip_anim") == "activation");
}

TEST_CASE_FIXTURE(RecruitGame, "the results draw again through the recruitment, or leave it idle") {
  GivenDrive();
  // Just enough for the two single draws below, and too few for ten at once.
  GivenItems({{rare, 2}});
  const Seen window = OpenPool(Rare);
  window.Press("skip");
  window.Press("yici");
  Answer<Protocol3501>({.award = Prizes(1)});
  // The results have not come in yet, so the touch must not close them.
  TouchOutside();
  REQUIRE(IsWindowShow(results));
  Wait(1s);
  CHECK(CountEvents(HostEvent::e_event_trigger_event_hero_recruit_reward_complete) == 1);

  // Tickets for ten are lacking, so the shop opens over the results. Closing it leads back to
  // them, and they can still be used.
  Seen(results).Press("duoci");
  Seen(WindowId::HeroesRecruitDiamond).Press("guanbi");
  Seen(results).Press("yici");
  CHECK_FALSE(IsWindowShow(results));
  // While the event runs a draw also fetches its progress. Ten draws reach the first step, which
  // lights the dot.
  Answer<Protocol2101>({.activities = ActivityRecord{.activityId = driveId, .limitRecruit = {{.progress = 10}}}});
  CHECK(window.Shows("accumulate_recruit/reddot"));
  Answer<Protocol3501>({.award = Prizes(1)});
  // Both tickets are spent, so even the price of a single draw is red.
  CHECK(Seen(results).Text("recruit_btn1/btn_label").ends_with("{C=#ef201a} X1"));
  // Drawing again closes the results without telling the tutorial that the player has returned;
  // only the touch outside below does that.
  CHECK(CountEvents(HostEvent::e_event_trigger_event_hero_recruit_reward_return) == 0);

  Wait(1s);
  TouchOutside();
  CHECK(CountEvents(HostEvent::e_event_trigger_event_hero_recruit_reward_return) == 1);
  CHECK(window.Animation() == "idle");
}

TEST_CASE_FIXTURE(RecruitGame, "late results do not draw again from a pool that the player has turned to meanwhile") {
  GivenItems({{common, 20}, {rare, 20}});
  const Seen window = OpenPool(Rare);
  window.Press("skip");
  window.Press("duoci");
  // After this time the window takes taps again although the first draw is still unanswered.
  Wait(21s);
  window.Press("yeqian", {.row = 0});
  // The empty subcase adds a run in which nothing is drawn from the other pool.
  SUBCASE("") {}
  SUBCASE("and drawn from") {
    window.Press("yici");
    Wait(21s);
  }
  Answer<Protocol3501>({.award = Prizes(10)});
  // In the second run the draw from pool 1 is still waiting at this point. The press below must
  // add nothing to that list.
  const auto unanswered = WaitingRequests();
  Seen(results).Press("duoci");
  CHECK(WaitingRequests() == unanswered);
}

TEST_CASE_FIXTURE(RecruitGame, "the results of a late draw cover those of the next one, and don't take their place") {
  for (const WindowId window : {results, chestResults, WindowId::CustomReward}) StandInFor(window);
  GivenItems({{common, 20}, {SS_Recruit_ItemId, 20}});
  UpdateSRecruitInfo({{.id = SS, .hopeModelId = captain, .endTime = Now() + 1h}});
  // Draws once, waits until the window takes taps again, draws several and only then lets both
  // replies arrive, in the order of the draws. The first award has one prize and the second ten,
  // so their sizes tell them apart.
  const auto drawTwice = [](const Seen& window, const char* single, const char* multi) {
    window.Press(single);
    Wait(22s);
    window.Press(multi);
    Wait(1s);
    Answer<Protocol3501>({.award = Prizes(1)});
    Answer<Protocol3501>({.award = Prizes(10)});
    // Long enough for a chest to open and show what it holds.
    Wait(5s);
    // The results window is taken by the first award, so the second is shown in the general window
    // for rewards.
    CHECK(ParamsOf<CustomRewardParams>().rewardData.items.size() == 10);
  };
  drawTwice(OpenPool(Common), "yici", "duoci");
  CHECK(ParamsOf<HeroesRewardParams>().award.items.size() == 1);
  CloseWindow(WindowId::CustomReward);
  CloseWindow(results);
  drawTwice(OpenPool(SS), "one", "ten");
  CHECK(ParamsOf<ActivitySSRecruitRewardParams>().rewardList.items.size() == 1);
}

TEST_CASE_FIXTURE(RecruitGame, "the results offer no free draw any more once a late reply has used it up") {
  GivenItems({{common, 20}});
  UpdateRecruitInfo({.id = Common, .freeTimes = 1});
  const Seen window = OpenPool(Common);
  window.Press("skip");
  window.Press("duoci");
  // Frees the buttons while the first draw is still unanswered, so that the free draw can follow
  // it.
  Wait(requestTimeout);
  window.Press("yici");
  Answer<Protocol3501>({.award = Prizes(10)});
  // The reply to the ten draws says nothing about the free one, so it is still offered, although
  // its request is on the way.
  CHECK(Seen(results).Text("recruit_btn1/btn_label") == "loc_commander_recruit_free");
  // This reply brings the new countdown of two hours. The results that are open already have to
  // drop the offer, or the button would promise a free draw that is gone.
  Answer<Protocol3501>({.award = Prizes(1), .recruitInfo = {{.id = Common, .refreshTime = Now() + 2h}}});
  CHECK(Seen(results).Text("recruit_btn1/btn_label").ends_with(" X1"));
}

TEST_CASE_FIXTURE(RecruitGame, "results of a size that has no layout leave the recruitment usable") {
  GivenItems({{common, 9}});
  const Seen window = OpenPool(Common);
  window.Press("duoci");
  Wait(1s);
  // Ten results were asked for, but three come, and there is no arrangement for three. The award
  // is given all the same, one error is recorded, and the book returns to rest.
  Answer<Protocol3501>({.award = Prizes(3)});
  CHECK(TakeErrors().size() == 1);
  CHECK_FALSE(IsWindowShow(results));
  CHECK(GetItemNum(prize) == 3);
  CHECK(window.Animation() == "idle");
}

TEST_CASE_FIXTURE(RecruitGame, "the reveal waits for the showcase of each hero of four stars, and of no other") {
  // Gives the animation for ten results a cue for each slot, since the reveal goes forward from
  // cue to cue. The reference changes the layout itself, so this has to happen before the window
  // opens.
  auto& cues = host::small::LayoutNode("ui_reward_commander_recruit.ani", "reward_anim").cues["10"];
  for (int slot = 1; slot <= 10; ++slot) cues.push_back(std::to_string(slot));
  Award award = Prizes(8);
  // The guard has the higher quality but 3 stars, the sergeant has 4. Only the sergeant may get a
  // showcase, so it is the stars that count.
  award.heroes = {{.heroId = 1, .modelId = guard, .star = 3}, {.heroId = 2, .modelId = sergeant, .star = 4}};
  OpenWindow(HeroesRewardParams{Common, award});
  Wait(5s);
  CHECK(Seen(showcase).Text("name_labe") == Local::GetCommanderName(sergeant));
  // One sound is played for each slot, so their number is also the last slot revealed. It has to
  // be the sergeant's: the reveal has stopped right at him.
  const int64_t revealed = CountSounds(host::ENUM_SOUND_INDEX::MUSIC_ITEM_SHOW);
  CHECK(Seen(results).Text(fmt::format("reward_anim/reward{}/name_label", revealed)) ==
        Local::GetCommanderName(sergeant));

  Seen(showcase).Press("*");
  Wait(5s);
  CHECK_FALSE(IsWindowShow(showcase));
  // Closing the showcase lets the remaining slots appear, all ten in the end, without a second
  // showcase for the guard.
  CHECK(CountSounds(host::ENUM_SOUND_INDEX::MUSIC_ITEM_SHOW) == 10);
}

TEST_CASE_FIXTURE(RecruitGame, "the showcase has the stars of the owned hero and closes once it has come in") {
  GivenHeroes({{.heroId = 1, .modelId = captain, .level = 1, .star = 7}});
  // Without the id of a hero the showcase takes the 5 stars with which the model starts. With hero
  // 1 below it takes his own 7, shown as 2 of the second round.
  CHECK(Open(HeroesShowParams{captain}).Animation("stars_level") == "star5");
  int closings = 0;
  const Seen window = Open(HeroesShowParams{captain, 1, [&] { ++closings; }});
  CHECK(window.Animation("stars_level") == "star2");
  // Too early: the showcase is still coming in, so it neither closes nor calls back.
  window.Press("*");
  CHECK(closings == 0);
  Wait(1s);
  window.Press("*");
  CHECK(closings == 1);
  CHECK_FALSE(IsWindowShow(showcase));
}

TEST_CASE_FIXTURE(RecruitGame, "a hero whom the tables lack is not presented as the one before him") {
  constexpr int64_t unknown = 99;
  // Opened first so that the captain's name is there to be left behind if the second opening fails
  // to replace it.
  Open(HeroesShowParams{captain});
  CHECK(Open(HeroesShowParams{unknown}).Text("name_labe") == Local::GetCommanderName(unknown));
}

TEST_CASE_FIXTURE(RecruitGame, "while the tutorial points at the single draw no other button acts") {
  GivenItems({{common, 20}});
  const Seen window = OpenPool(Common);
  // Without the animation a press that gets through sends its request at once.
  window.Press("skip");
  PushEvent(HostEvent::e_event_trigger_action_focus_recruit_one_button);
  window.Press("duoci");
  window.Press("yeqian", {.row = 1});
  window.Press("back");
  host::small::PressButton(window.Node("recruit_btn1"), "yici");
  // Had the button for ten draws got through, the first request would be of type 1.
  CHECK(Refuse<Protocol3501>() == Protocol3501{.id = Common, .recruitType = 0});
  // The refused draw still has to be made, so the lock stays and the window cannot be left.
  window.Press("back");
  CHECK_MESSAGE(CountEvents(HostEvent::e_event_trigger_event_hero_recruit_close) == 0, "it points there again");
  // Only the end of the tutorial gives the other buttons back.
  PushEvent(HostEvent::e_event_trigger_action_guide_end);
  window.Press("back");
  CHECK(CountEvents(HostEvent::e_event_trigger_event_hero_recruit_close) == 1);
}

TEST_CASE_FIXTURE(RecruitGame, "the preview lists rates, heroes by quality and items, and stays for the next opening") {
  GivenPools([](ct_hero_recruit& pool) {
    pool.title_show = "a,1%|b,2%|c,3%";
    // The captain is listed six times and the guard once, which makes seven heroes of quality 4. A
    // row holds six, so they need two rows. The sergeant is the only one of quality 3.
    pool.commander_show = "32,4|41,5|41,5|41,5|41,5|41,5|41,5|42,5";
    pool.item_show = "700,3";
  });
  OpenPool(Common).Press("reward");
  CloseWindow(WindowId::HeroesRecruit);
  const Seen window = OpenPool(Common), preview = window.At("rewardAnim");
  // Three rates, a heading, two rows of quality 4, another heading, one row of quality 3 and one
  // row of items make nine.
  REQUIRE(preview.RowCount() == 9);
  CHECK(Each(Numbers{0, 1, 2, 3, 6}, [&](int64_t row) { return preview.Row(row).Skin(); }) ==
        Texts{"view1", "view2", "view3", "orange", "pink"});
  CHECK(preview.Row(4).Shows("item6"));
  // The seventh hero stands alone in his row, so its second place is hidden.
  CHECK_FALSE(preview.Row(5).Shows("item2"));
  CHECK(preview.Row(8).Skin("item1") == "prop");
  // The window behind the preview stands still while it is covered.
  CHECK(window.Node().isPaused());
  const View list(preview.Node("slider"));
  ListAt(list).setScrollOffset(20);
  // A change of the items refreshes the window, and this must not throw the list back to its top.
  ModifyItemNum(700, 1);
  CHECK(GetScrollOffset(list) == 20);

  // Pool 4 has no preview. Turning to it has to hide the preview and set the window going again,
  // or it would stay paused.
  UpdateSRecruitInfo({{.id = SS}});
  CHECK_FALSE(OpenPool(SS).Shows("rewardAnim"));
  CHECK_FALSE(window.Node().isPaused());
  CHECK_FALSE(window.Shows("so"));
}

// Side views

TEST_CASE_FIXTURE(RecruitGame, "the wish list says how many draws it still takes") {
  // The list opens after 30 draws, so 7 leave 23 to go.
  Pool(Rare).totalTimes = 7;
  CHECK_FALSE(OpenPool(Common).Shows("wish_list"));
  const Seen window = OpenPool(Rare);
  CHECK(window.Text("wish_list/wish_label1") == "loc_recruit_wishlist_open(23)");
  window.Press("card");
  CHECK(LastToast() == "loc_recruit_wishlist_open_tips(23)");
}

TEST_CASE_FIXTURE(RecruitGame, "a wish that has come true is marked, and an empty slot is not") {
  const auto skins = [](const RecruitWish& wish) {
    Pool(Rare).wish = wish;
    const Seen view = OpenPool(Rare).At("wish_list");
    return std::vector{view.Skin("hero_card1"), view.Skin("hero_card2")};
  };
  CHECK(skins({.wishHero = {captain, guard}, .getDetail = {false, true}}) == Texts{"ordinary", "ordinary_select"});
  // The second slot has neither a hero nor an entry in getDetail, and has to count as empty, not
  // as fulfilled.
  CHECK(skins({.wishHero = {captain}, .getDetail = {true}}) == Texts{"ordinary_select", "unlocked"});
}

TEST_CASE_FIXTURE(RecruitGame, "an expired wish is fetched once, and a refusal stops no other countdown") {
  // The wish runs out before the free draw is due, so its request comes while the other countdown
  // is still going.
  Pool(Rare).wish = RecruitWish{.expireTime = Now() + 5s};
  Pool(Common).refreshTime = Now() + 10s;
  const Seen window = OpenPool(Common);
  Wait(6s);
  SUBCASE("refused") { Refuse<Protocol3500>(); }
  // The reply brings the expired wish back as it was. Without a limit of one request it would be
  // asked for again and again.
  SUBCASE("unchanged") { Answer<Protocol3500>({.recruitInfo = {Pool(Common), Pool(Rare)}}); }
  Wait(5s);
  CHECK(WaitingRequests().empty());
  // Eleven seconds have passed and the free draw was due after ten, so the button has turned
  // green.
  CHECK(window.Skin("recruit_btn1") == "green_xc1");
}

TEST_CASE_FIXTURE(RecruitGame, "the score fills its bar, and after the last exchange offers nothing") {
  // The full bar is 120 wide. 50 of 200 points fill 30, and 400 are cut off at the full width. In
  // the second round 250 of 500 fill 60. After both rounds the bar is full but there is nothing to
  // receive.
  const std::tuple<RecruitScore, double, std::string> cases[] = {
      {{50, 0}, 30, "ordinary"}, {{400, 0}, 120, "receive"}, {{250, 1}, 60, "ordinary"}, {{900, 2}, 120, "ordinary"}};
  for (const auto& [score, width, skin] : cases) {
    UpdateRecruitScore(score);
    const Seen view = OpenPool(Rare).At("integral_anim");
    CHECK(view.Node("exp_progress").getContentSize().width == width);
    CHECK(view.Skin() == skin);
  }
}

TEST_CASE_FIXTURE(RecruitGame, "the server hears of the end of the cumulative event once") {
  GivenDrive();
  const Seen window = OpenPool(Rare);
  CHECK(window.Text("accumulate_recruit/accumulate_label") == "loc_recruit_limited_countdown01:00:00");
  EventGame::EndEvent();
  Wait(1s);
  CHECK(Answer<Protocol2109>().activityId == driveId);
  CHECK_FALSE(window.Shows("accumulate_recruit"));

  // Lets the same event run once more. Its end has been reported already, and the second end must
  // not send another request.
  gActivityData.activities.at(driveId).startAt = Now();
  OpenPool(Rare);
  EventGame::EndEvent();
  Wait(1s);
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(RecruitGame,
                  "of a cumulative event that ended while the window was closed, the server hears nothing") {
  GivenDrive();
  OpenPool(Rare);
  CloseWindow(WindowId::HeroesRecruit);
  // With the window closed no countdown is running that could notice the end, and opening it
  // afterwards must not make up for that.
  EventGame::EndEvent();
  OpenPool(Rare);
  Wait(1s);
  CHECK(WaitingRequests().empty());

  // A new run of the event that ends before the player's eyes is reported as usual, so the silence
  // before has not switched the report off.
  GivenDrive();
  OpenPool(Rare);
  EventGame::EndEvent();
  Wait(1s);
  CHECK(WaitingRequests() == Numbers{2109});
}

// Pools 4 and 5

struct ChestPools : RecruitGame {
  // A pool that is ready for use: the captain is chosen, an hour is left, and the next free chest
  // comes after 90 seconds, so until then a draw costs keys.
  static SpecialRecruitPoolState Running(int64_t poolId) {
    return {.id = poolId, .nextFreeCd = 90s, .hopeModelId = captain, .endTime = Now() + 1h};
  }
};

TEST_CASE_FIXTURE(ChestPools, "a chest needs a featured hero and keys, and a refusal leaves its buttons working") {
  // The chest is free but no hero has been chosen. The hero is asked for first, even when nothing
  // has to be paid.
  UpdateSRecruitInfo({{.id = SSS, .isFree = true, .endTime = Now() + 1h}});
  const Seen window = OpenPool(SSS);
  window.Press("one");
  CHECK(LastToast() == "loc_activity_choose_main_reward_first");
  UpdateSRecruitInfo({Running(SSS)});
  // Several draws from pool 5 are five and cost five keys, although the button is called "ten".
  // Four are one too few.
  GivenItems({{SSS_Recruit_ItemId, 4}});
  window.Press("ten");
  CHECK(LastToast() == "loc_commander_item_not_enough");

  ModifyItemNum(SSS_Recruit_ItemId, 1);  // from the mall
  CHECK(window.Text("sss/unbox_btn_anim2/btn_label").ends_with("{C=#ffffff}X5"));
  window.Press("ten");
  // The keys are not spent by a refusal, so the same five serve for the next press.
  Refuse<Protocol3501>();
  CHECK(window.Shows("sss"));
  window.Press("ten");
  // A reply without an award takes no keys either. Only the last one, which brings five prizes,
  // does, and leaves none.
  Answer<Protocol3501>({});
  window.Press("ten");
  Answer<Protocol3501>({.award = Prizes(5)});
  CHECK(GetItemNum(SSS_Recruit_ItemId) == 0);
}

TEST_CASE_FIXTURE(ChestPools, "an opening chest takes no tap and no news until it has shown its award") {
  UpdateSRecruitInfo({Running(SS)});
  GivenItems({{SS_Recruit_ItemId, 3}});
  const Seen window = OpenPool(SS);
  window.Press("one");
  SpecialRecruitPoolState soonFree = Running(SS);
  // The next free chest is due almost at once, while this one is still opening, so the panel has
  // something new to show that must wait.
  soonFree.nextFreeCd = 100ms;
  Answer<Protocol3501>({.award = Prizes(1), .sRecruitInfo = soonFree});
  // The chest is still opening, so the tap must not send a second request.
  window.Press("one");
  ServerSends(23501, Message23501{.id = SS, .log = RecruitLog{"Ingrid", prize, 2}});
  CHECK(window.At("ss").RowCount("tips/slider") == 1);
  Wait(3s);
  CHECK(WaitingRequests().empty());
  REQUIRE(IsWindowShow(chestResults));
  TouchOutside();
  Wait(1s);
  // With the results closed the panel catches up with the free chest that came due meanwhile.
  CHECK(window.Text("ss/unbox_btn_anim1/btn_label") == "loc_free");

  // This chest is free, so of three keys two remain after both draws. With the window gone there
  // is no animation to wait for, and the results open with the reply.
  window.Press("one");
  CloseWindow(WindowId::HeroesRecruit);
  Answer<Protocol3501>({.award = Prizes(1)});
  CHECK(IsWindowShow(chestResults));
  CHECK(GetItemNum(SS_Recruit_ItemId) == 2);
  CHECK(GetItemNum(prize) == 2);
}

TEST_CASE_FIXTURE(ChestPools, "the free chest is counted from the arrival of the pool, not from its first showing") {
  UpdateSRecruitInfo({Running(SS)});
  // The countdown runs although no window shows it: of 90 seconds 30 are left.
  Wait(60s);
  const Seen panel = OpenPool(SS).At("ss");
  CHECK(panel.Text("unbox_labei1") == "00:00:30");
  Wait(29s);
  // 89 seconds have passed, one too few. Two more go past the 90.
  CHECK_FALSE(GetSRecruitInfo(SS)->isFree);
  Wait(2s);
  CHECK(panel.Text("unbox_labei1") == "loc_activity_recruit(1)");
  CHECK(panel.Skin("unbox_btn_anim1") == "green_xc1");
  // The pool turns free by the player's own clock; the server is not asked.
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(ChestPools, "a missing pool and an ended SS round are asked for once; the SSS round never") {
  OpenPool(SS);
  // The server has no such pool. The window has to accept this and not ask again every second.
  Answer<Protocol3500>({});
  Wait(2s);
  CHECK(WaitingRequests().empty());

  UpdateSRecruitInfo({{.id = SS, .endTime = Now() - 1s}, {.id = SSS, .endTime = Now() - 1s}});
  Wait(2s);
  // The server sends the ended round back unchanged, and once more there must be no second
  // question. That one reply empties the list also shows that nothing was asked for pool 5.
  Answer<Protocol3500>({.sRecruitInfo = {*GetSRecruitInfo(SS)}});
  Wait(2s);
  OpenPool(SSS);
  Wait(2s);
  CHECK(WaitingRequests().empty());
  CHECK_FALSE(GetSRecruitInfo(SSS)->isFree);
}

TEST_CASE_FIXTURE(ChestPools, "a chest that is opening shows its award whatever the player does meanwhile") {
  UpdateSRecruitInfo({Running(SS)});
  GivenItems({{SS_Recruit_ItemId, 1}});
  const Seen window = OpenPool(SS);
  window.Press("one");
  Answer<Protocol3501>({.award = Prizes(1)});
  // Stops in the middle of the opening: the award has been given, but its window is not there yet.
  Wait(100ms);
  REQUIRE_FALSE(IsWindowShow(chestResults));
  SUBCASE("the switch for its animation") { window.Press("skip"); }
  // The event that any closing popup sends. The window must not take it for the closing of its own
  // results, which are still to come.
  SUBCASE("another popup that closes") { PushEvent(EVENT_TYPE::e_event_type_lua_view_goback); }
  SUBCASE("another tab") { window.Press("yeqian", {.row = 0}); }
  SUBCASE("back") { window.Press("back"); }
  // Time enough for the animation to end, if it is still playing. Whichever way the player took,
  // the results come and can be closed.
  Wait(5s);
  CHECK(IsWindowShow(chestResults));
  TouchOutside();
  CHECK_FALSE(IsWindowShow(chestResults));
}

TEST_CASE_FIXTURE(ChestPools, "the award of an opening chest does not follow the player into another scene") {
  UpdateSRecruitInfo({Running(SS)});
  GivenItems({{SS_Recruit_ItemId, 1}});
  OpenPool(SS).Press("one");
  Answer<Protocol3501>({.award = Prizes(1)});
  // The change of scene comes after the reply, so the prize is the player's already; only its
  // display is dropped.
  host::small::EnterScene(host::SCENE_TYPE::SCENE_WORLD_MAP);
  Wait(5s);
  CHECK_FALSE(IsWindowShow(chestResults));
  CHECK(GetItemNum(prize) == 1);
}

TEST_CASE_FIXTURE(RecruitGame, "an event ends by its own time, not when the records lose it") {
  GivenDrive();
  OpenPool(Rare);
  // Takes the event out of the records while its countdown is running. A missing record must not
  // pass for an ended event, or the server would hear of an end that has not come.
  const auto events = std::exchange(gActivityData.activities, {});
  Wait(1s);
  CHECK(WaitingRequests().empty());
  // Back in the records, the event is watched again, and its real end is reported.
  gActivityData.activities = events;
  EventGame::EndEvent();
  Wait(1s);
  CHECK(Answer<Protocol2109>().activityId == driveId);
}

}  // namespace
}  // namespace game
