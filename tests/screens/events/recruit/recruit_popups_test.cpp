/*
 * Opens the popups around recruiting directly from their parameters and checks what they make of
 * tables and records: milestones and their claims, the chances of drops, a draw's result and the
 * end of a celebration. The tips popup is given only an event or pool id and reads the draws from
 * the stored records, so these have to be in place before it opens. Closing is checked through the
 * go-back event.
 */
#include "host/small/screen/display.h"
#include "host/small/sound.h"
#include "records/events/config_activity_model.h"
#include "records/player/data_recruit.h"
#include "screens/events/popups/window_972_activity_wish_big.h"
#include "screens/events/popups/windows_activity.h"
#include "screens/events/recruit/window_991_recruit_ss_tips.h"
#include "shared/recruitment/recruit_progress.h"
#include "shared/recruitment/window_961_activity_ss_recruit_reward.h"
#include "tables/ct_hero_recruit_sp.h"
#include "tables/ct_hero_recruit_sp_progress.h"
#include "tables/ct_hero_recruit_sp_unlock.h"
#include "tests/screens/events/recruit/recruit_event_game.h"

namespace game {
namespace {

constexpr EventId wentBack = EVENT_TYPE::e_event_type_lua_view_goback;

struct RecruitTipsGame : RecruitEventGame {
  // The parameter type decides which window opens, since it carries the window's id. The wait lets
  // the window settle before it is read.
  template <class Params> static Seen OpenPopup(const Params& params) {
    OpenWindow(params);
    Wait();
    return Seen(Params::window);
  }
  static Seen OpenTips(const SSRecruit& draws) {
    GivenRecruitEvent({.ssGift = {{.recruit = draws}}});
    return OpenPopup(ActivitySSTipsParams{eventId});
  }
  static std::string DropLine(const Seen& window, int64_t row) {
    return window.Row(row, "slider_preview").Text("specifics_label");
  }
};

TEST_CASE_FIXTURE(RecruitTipsGame, "draws beyond an event's last milestone count towards the same ones again") {
  GivenSSMilestones({10, 30, 60});
  // At 60 the count starts over, so 10 are missing again. 130 draws are two full runs of 60 and 10
  // more, which leaves 20 to the milestone at 30.
  for (const auto& [progress, missing] : {std::pair(0, 10), {10, 20}, {45, 15}, {60, 10}, {130, 20}}) {
    CAPTURE(progress);
    GivenRecruitEvent({.ssGift = {{.recruit = {{.round = 2, .progress = progress}}}}});
    CHECK(GetActivityRecruitProgress(eventId).nextDiffNum == missing);
    // Each pass sets the same event up afresh, from an empty table.
    GivenRows<ct_activity>({});
  }
}

TEST_CASE_FIXTURE(RecruitTipsGame, "the bar reaches each slot with its milestone") {
  GivenSSMilestones({10, 20, 30, 40});
  const Seen window = OpenTips({});
  CHECK(window.Skin() == "progress4");
  CHECK_FALSE(window.Shows("prop_anim5"));
  // The slots are put at uneven distances, so a bar that simply grew with the number of draws
  // would give other widths than those below.
  window.Node("exp_progress").setPosition(5, 0);
  for (const auto& [slot, x] : {std::pair(1, 15), {2, 25}, {3, 55}, {4, 9000}})
    window.Node(fmt::format("prop_anim{}", slot)).setPosition(x, 0);
  const auto widthAt = [&](int64_t progress) {
    Fetch({.ssGift = {{.recruit = {{.progress = progress}}}}});
    return OpenPopup(ActivitySSTipsParams{eventId}).Node("exp_progress").getContentSize().width;
  };
  // The width is the distance from the bar's start at 5, plus 2. The 20th draw ends at slot 2: 25
  // - 5 + 2 = 22. The 25th is halfway between slots 2 and 3, at 40, which makes 37.
  CHECK(widthAt(0) == 2);
  CHECK(widthAt(20) == 22);
  CHECK(widthAt(25) == 37);
  CHECK(widthAt(40) < 9000);
}

TEST_CASE_FIXTURE(RecruitTipsGame, "whoever comes back from the drops sees the milestones, however many there are") {
  // Three milestones use the layout for four, six the general one. Coming back from the drops has
  // to choose between them again.
  for (const auto& [times, skin] : {std::pair(Numbers{10, 20, 30}, "progress4"), {{1, 2, 3, 4, 5, 6}, "progress"}}) {
    GivenSSMilestones(times);
    const Seen window = OpenTips({});
    window.Press("tag", {.id = 2});
    CHECK(window.Skin() == "preview");
    window.Press("tag", {.id = 1});
    CHECK(window.Skin() == skin);
    CloseWindow(WindowId::ActivitySSTips);
    GivenRows<ct_activity>({});
  }
}

TEST_CASE_FIXTURE(RecruitTipsGame, "a glowing milestone claims all, and then there is nothing left") {
  GivenSSMilestones({10, 20, 30, 40, 50});
  const Seen window = OpenTips({.progress = 30, .claimed = {1}});
  const auto skins = [&] {
    return Each(Numbers{1, 2, 3, 4}, [&](int64_t slot) { return window.Skin(fmt::format("prop_anim{}/item1", slot)); });
  };
  // The first milestone is claimed, those at 20 and 30 are reached and glow, and 40 is still ahead
  // of the 30 draws.
  CHECK(skins() == Texts{"reward_complete", "effects", "effects", "reward"});
  window.Press("item", {.at = "prop_anim3"});
  // A progressId of 0 asks for all that is due, not for the milestone that was pressed.
  CHECK(Answer<Protocol2115>({.recruit = SSRecruit{.progress = 30, .claimed = {1, 2, 3}}}).progressId == 0);
  CHECK(window.Skin("receive_anim") == "grey_xc1");
  window.Press("lingqu");
  CHECK(LastToast() == "loc_claim_all_no_reward_tips");
  window.Press("item", {.at = "prop_anim3"});
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(RecruitTipsGame, "an event's drops stand nine to a row, with the shards of the wish hero") {
  // The first drop names no item, and this one turns into shards of the wish hero. Its weight is 3
  // of 12 in all, the other nine having 1 each, hence 25 percent.
  std::vector<ct_recharge_ss_recruit> drops{{.activity_id = eventId, .weight = 3, .item_num = 5}};
  for (int64_t order = 1; order <= 9; ++order)
    drops.push_back({.activity_id = eventId, .order = order, .weight = 1, .item_id = blueItem, .item_num = 1});
  GivenRows<ct_recharge_ss_recruit>(drops);
  const Seen window = OpenTips({.hopeModelId = wishHero});
  window.Press("tag", {.id = 2});
  CHECK(window.RowCount("slider_preview") == 16);
  CHECK(DropLine(window, 1) == "loc_activity_rules_content_ss");
  // Ten drops need two rows of icons. Row 4 is the second and holds only the tenth.
  CHECK(window.Row(4).Shows("prop_anim1"));
  CHECK_FALSE(window.Row(4).Shows("prop_anim2"));
  CHECK(DropLine(window, 6) == "loc_item_name_1402x5  :    {C=#419305}25.00%");
  window.Press("guanbi");
  CHECK(CountEvents(wentBack) == 1);
}

TEST_CASE_FIXTURE(RecruitTipsGame, "a pool's popup follows the pool into its next round") {
  constexpr int64_t pool = RecruitPool::SS;
  GivenRows<ct_hero_recruit_sp_progress>({{.id = 1, .recruit_type = pool, .times = 50, .round = "1,1"},
                                          {.id = 2, .recruit_type = pool, .times = 10, .round = "2,9"}});
  GivenRows<ct_hero_recruit_sp>({{.recruit_type = pool, .item_num = 5, .show_weight = 1}});
  GivenRows<ct_hero_recruit_sp_unlock>({{.recruit_type = pool, .hero_id = firstHero}});
  // 57 draws are 7 more than the 50 of round 1. They count towards the 10 that rounds 2 to 9 ask
  // for, so 3 are missing.
  UpdateSRecruitInfo({{.id = pool, .round = 1, .progress = 57, .endTime = Now() + 3s}});
  const Seen window = OpenPopup(RecruitSSTipsParams{pool});
  CHECK(window.Text("receive_label") == "loc_activity_recruit_process_preview(3)");
  CHECK(window.Text("time_label") == "loc_recruit_process_reset_countdown00:00:03");
  for (int second = 0; second < 5; ++second) Wait(1s);
  CHECK(window.Text("time_label") != "loc_recruit_process_reset_countdown00:00:00");
  window.Press("lingqu");
  CHECK(Answer<Protocol3506>().id == pool);
  window.Press("tag", {.id = 2});
  CHECK(DropLine(window, 3) == "loc_item_name_1401 x5  :    {C=#419305}100.00%");

  // The drops are still on view when the round changes. After the event the same row names the
  // shards of the new wish hero, where the first unlocked hero stood in default of a wish.
  UpdateSRecruitInfo({{.id = pool, .round = 2, .hopeModelId = wishHero}});
  PushEvent(EVENT_TYPE::e_event_type_commander_recruit_updated);
  Wait();
  CHECK(window.Text("number_label1") == "loc_h3o_reward_times(10)");
  CHECK(DropLine(window, 3).starts_with("loc_item_name_1402"));
}

TEST_CASE_FIXTURE(RecruitTipsGame, "a result of any size closes, but not during its intro") {
  // One and two items have intros of their own; five and twelve share the one for ten.
  for (const auto& [count, intro] : {std::pair(1, "into1"), {2, "into2"}, {5, "into10"}, {12, "into10"}}) {
    CAPTURE(count);
    ForgetEvents();
    const Seen window = OpenPopup(ActivitySSRecruitRewardParams{Items(Numbers(count, blueItem))});
    CHECK(window.Animation() == intro);
    CHECK(window.Shows("prop_icon/reward6") == (count >= 6));
    TouchOutside();
    CHECK(CountEvents(wentBack) == 0);
    Wait(5s);
    TouchOutside();
    CHECK_FALSE(IsWindowShow(WindowId::ActivitySSRecruitReward));
    CHECK(CountEvents(wentBack) == 1);
  }
  // Without items there is no intro to wait for, and the first touch closes the window.
  OpenPopup(ActivitySSRecruitRewardParams{});
  TouchOutside();
  CHECK_FALSE(IsWindowShow(WindowId::ActivitySSRecruitReward));
}

TEST_CASE_FIXTURE(RecruitTipsGame, "each revealed item has its sound") {
  // Four numbered cues meet three items: the spare one and the one without a number must stay
  // silent.
  host::small::LayoutNode("ui_reward_unbox_activity.ani", "prop_icon").cues["10"] = {"1", "2", "3", "4", "shine"};
  OpenPopup(ActivitySSRecruitRewardParams{Items(Numbers(3, blueItem))});
  Wait(5s);
  CHECK(std::ranges::count(host::small::sounds.effects, host::ENUM_SOUND_INDEX::MUSIC_STAR_SHOW) == 3);
}

TEST_CASE_FIXTURE(RecruitTipsGame, "the wishing pool's chances are those of each row's first reward") {
  // The rows are given in reverse and listed by order. A weight of 1 out of 4 makes 25 percent,
  // and the second reward of that row, 105, is left out of its line.
  GivenRows<ct_activity_wishing_pool>(
      {{.activity_id = eventId, .order = 2, .weight = 3, .item_reward = "103,1"},
       {.activity_id = eventId, .order = 1, .weight = 1, .item_reward = "102,4|105,1"}});
  const Seen window = OpenPopup(ActivityWishTipsParams{eventId});
  CHECK(window.RowCount("slider_preview") == 5);
  CHECK(DropLine(window, 3) == "loc_item_name_102 x4  :    {C=#419305}25.00%");
}

TEST_CASE_FIXTURE(RecruitTipsGame, "the pool is handed over once, however its celebration ends") {
  host::small::LayoutNode("wishing_festival_activity_reward.ani", "").cues["Animation"] = {"fly"};
  int handovers = 0;
  OpenPopup(ActivityWishBigParams{[&] { ++handovers; }});
  CHECK(handovers == 0);
  // The handover comes while the window is still up. The loop also ends if the window closes, so a
  // missing handover fails a check and does not run on without end.
  SUBCASE("by itself") {
    while (handovers == 0 && IsWindowShow(WindowId::ActivityWishBig)) Wait(20ms);
    CHECK(IsWindowShow(WindowId::ActivityWishBig));
    Wait(5s);
  }
  SUBCASE("by a touch") { TouchOutside(); }
  CHECK_FALSE(IsWindowShow(WindowId::ActivityWishBig));
  CHECK(handovers == 1);
  CHECK(CountEvents(wentBack) == 1);
}

}  // namespace
}  // namespace game
