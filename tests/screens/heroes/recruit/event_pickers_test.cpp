// The choice of heroes and rewards, and the results of an event's draw.
#include "core/timeutils.h"
#include "records/events/data_activity_recruit.h"
#include "records/player/data_player.h"
#include "screens/heroes/recruit/window_941_show_hero.h"
#include "screens/heroes/recruit/windows_hero_choice.h"
#include "shared/recruitment/window_1051_turn_table_widget.h"
#include "shared/recruitment/window_1053_common_recruit_reward.h"
#include "tables/ct_hero_recruit_sp_unlock.h"
#include "tests/screens/heroes/recruit/recruit_game.h"

namespace game {
namespace {

using RecruitPool::SS;
constexpr int64_t eventId = EventGame::eventId;
constexpr auto wentBack = EVENT_TYPE::e_event_type_lua_view_goback;

TEST_CASE_FIXTURE(RecruitGame, "a featured hero can be chosen from his day on, and the pool then shows him") {
  // The last value is the day from which a hero can be chosen. On day 1 the captain (0) and the
  // medic (1) are open, while the guard has to wait for day 3.
  GivenRows<ct_hero_recruit_sp_unlock>({{SS, 1, captain, 0}, {SS, 2, guard, 3}, {SS, 3, medic, 1}});
  UpdateSRecruitInfo({{.id = SS, .isFree = true, .endTime = Now() + 48h}});
  gPlayerData.zoneDay = 1;
  const Seen pool = OpenPool(SS);
  pool.Press("qiehuan");
  const Seen list(WindowId::ChangeHeroList2);
  // Day 3 begins at the second midnight from now. At 20:00 there are 4 hours to the first one, and
  // the label has to show 28 hours.
  const seconds toMidnight = 24h - timeutils::Now() % 24h;
  CHECK(list.Row(1).Text("hero_card/time_label") ==
        tr("loc_commander_recruit_unlock_preview", timeutils::FormatDaysAndTime(24h + toMidnight)));
  // The captain's shards give 7 stars, and the count starts anew after five, so two stars are lit
  // and the third is not.
  CHECK(list.Row(0).Shows("hero_card/star_level/star_anim2"));
  CHECK_FALSE(list.Row(0).Shows("hero_card/star_level/star_anim3"));
  // The guard is still locked: the tap on him leaves the captain selected.
  list.Row(1).Press("hero");
  CHECK(list.Row(0).Skin("hero_card") == "select");

  list.Row(2).Press("hero");
  list.Press("queren");
  Seen(WindowId::ChangeHeroSure2).Press("confirm");
  CHECK(Answer<Protocol3507>() == Protocol3507{.id = SS, .hopeModelId = medic});
  CHECK(LastToast() == "loc_activity_change_rewards_tips");
  CHECK_FALSE(IsWindowShow(WindowId::ChangeHeroSure2));
  CHECK_FALSE(IsWindowShow(WindowId::ChangeHeroList2));
  CHECK(pool.Skin("ss/wish_hero") == "ordinary");
  // Opened afresh, the list marks the medic, so the choice was kept in the pool's record and not
  // just in the closed window.
  CHECK(Open(ChangeHeroList2Params{SS}).Row(2).Skin("hero_card") == "select");
}

TEST_CASE_FIXTURE(RecruitGame, "each kind of event sends and keeps its own choice of a hero") {
  // Runs the whole choice for one kind of event and leaves its request waiting, since the kinds
  // differ in the protocol they send and in where they keep the hero.
  const auto choose = [](int64_t kind, const ActivityRecord& details) {
    EventGame::GivenEvent(kind, details);
    const Seen list = Open(ChangeHeroListParams{eventId, {captain, guard}});
    list.Press("queren");
    // The first press comes before any tap on a hero. Only the special sale has a hero already,
    // the captain, and so only there the confirmation opens.
    CHECK(IsWindowShow(WindowId::ChangeHeroSure) == (kind == ActivityType::specialSale));
    list.Row(1).Press("hero");
    list.Press("queren");
    Seen(WindowId::ChangeHeroSure).Press("confirm");
  };
  SUBCASE("the daily sign-in") {
    choose(ActivityType::dailySign, {});
    CHECK(Answer<Protocol2105>() == Protocol2105{.actId = eventId, .modelId = guard});
  }
  SUBCASE("the special sale, which starts from its present choice") {
    choose(ActivityType::specialSale, {.buyout = BuyoutDetail{.selectHeroId = captain}});
    CHECK(Answer<Protocol2113>() == Protocol2113{.activityId = eventId, .id = guard});
    CHECK(ReadActivity(eventId).buyout->selectHeroId == guard);
  }
  SUBCASE("a limited recruit event") {
    choose(ActivityType::sssActivity, {.sssGift = SSSGiftDetail{}});
    Answer<Protocol2113>();
    CHECK(EditRecruitDraws(eventId)->hopeModelId == guard);
  }
  // doctest runs the test case once for each subcase, so these checks hold for each kind of event.
  // Two windows have closed by now, but a single event for going back may be sent.
  CHECK_FALSE(IsWindowShow(WindowId::ChangeHeroSure));
  CHECK_FALSE(IsWindowShow(WindowId::ChangeHeroList));
  CHECK(CountEvents(EVENT_TYPE::e_event_type_activity_change_hero_update) == 1);
  CHECK(CountEvents(wentBack) == 1);
}

TEST_CASE_FIXTURE(RecruitGame, "the row of candidates is as wide as they need, within the screen") {
  const auto widthOf = [](size_t count) {
    // The parentheses matter: Numbers(count, captain) is a list of count captains, whereas braces
    // would make a list of two numbers.
    const Seen list = Open(ChangeHeroListParams{eventId, Numbers(count, captain)});
    return list.Node("slider").getChildren().front()->getContentSize().width;
  };
  CHECK(widthOf(2) == 252);
  // Twenty candidates would need more than the screen has, so the width stops at 100 less than the
  // safe area and the rest has to be scrolled.
  CHECK(widthOf(20) == GetSafeAreaSize().width - 100);
}

TEST_CASE_FIXTURE(RecruitGame, "the preview of a hero starts its stars anew at the sixth") {
  // Ten stars are five of the second round and six stars are the first of it.
  CHECK(Open(ShowHeroParams{captain, 10}).Animation("stars_level") == "star5");
  const Seen window = Open(ShowHeroParams{captain, 6});
  CHECK(window.Animation("stars_level") == "star1");
  CHECK(window.Skin("quality_frame_anim") == "red");
}

TEST_CASE_FIXTURE(RecruitGame, "the confirmation of a hero leaves its closing to whoever asked") {
  // Holds the action for closing that the window hands over, so that the test decides when to call
  // it.
  Action close;
  const auto agree = [&](int64_t modelId, const Action& closeIt) {
    CHECK(modelId == medic);
    close = closeIt;
  };
  Open(CommonHeroSureParams{medic, agree}).Press("confirm");
  CHECK(IsWindowShow(WindowId::CommonHeroSure));
  close();
  CHECK_FALSE(IsWindowShow(WindowId::CommonHeroSure));
}

TEST_CASE_FIXTURE(RecruitGame, "a pick beyond the limit drops the oldest, and only a full choice is handed over") {
  Numbers handedOver;
  Action close;
  // Seven rewards fill a row of five and two places of the next. The picks to start with are 1 and
  // 3, counted from 0; 99 has no reward and is left out.
  const Seen window = Open(TurnTableWidgetParams{.rewardList = std::vector<RewardEntry>(7, {prize, 1}),
                                                 .itemIndexList = {1, 3, 99},
                                                 .pickCount = 2,
                                                 .callBack = [&](const Numbers& picked, const Action& closeIt) {
                                                   handedOver = picked;
                                                   close = closeIt;
                                                 }});
  CHECK_FALSE(window.Row(1).Shows("node5/item3"));
  // Place 1 of row 1 is index 5. With 1 and 3 picked already that makes three, one above the
  // limit, so 1 goes and 3 and 5 remain.
  window.Press("*", {.id = 1, .row = 1});
  window.Press("confirm");
  CHECK(handedOver == Numbers{3, 5});
  CHECK(window.Row(1).Skin("node5/item1/item_prop") == "reward_complete");

  // Place 4 of row 0 is index 3, which is picked, so this tap takes it back. One pick is left
  // where two are needed, and nothing is handed over.
  window.Press("*", {.id = 4, .row = 0});
  window.Press("confirm");
  CHECK(LastToast() == "loc_choose_reward_empty");
  CHECK(IsWindowShow(WindowId::TurnTableWidget));
  close();
  CHECK_FALSE(IsWindowShow(WindowId::TurnTableWidget));
}

TEST_CASE_FIXTURE(RecruitGame, "an event's results stay until they have come in, but draw again at once") {
  int draws = 0;
  // Only the button for several draws has a callback, so the press on the single one adds nothing
  // to the count.
  const Seen window =
      Open(CommonRecruitRewardParams{.rewardList = Prizes(5), .several = {.callback = [&] { ++draws; }}});
  // While the results are still coming in, the button already draws again but leaves the window
  // open; the touch outside is ignored as well.
  window.Press("duoci");
  window.Press("yici");
  TouchOutside();
  CHECK(draws == 1);
  CHECK(CountEvents(wentBack) == 0);
  Wait(1s);
  // Now that the results are in, the same button also closes the window, which sends the event for
  // going back.
  window.Press("duoci");
  CHECK(draws == 2);
  CHECK(CountEvents(wentBack) == 1);
  CHECK_FALSE(IsWindowShow(WindowId::CommonRecruitReward));
}

TEST_CASE_FIXTURE(RecruitGame, "an event's results of any other size are shown and can be closed at once") {
  // The layout has ten cells: twelve prizes fill them all without an error, seven and three leave
  // the rest hidden, and none leaves every cell hidden.
  for (const size_t count : {12, 7, 3, 0}) {
    const Seen window = Open(CommonRecruitRewardParams{.rewardList = Prizes(count)});
    for (size_t cell = 1; cell <= 10; ++cell)
      CHECK(window.Shows(fmt::format("reward_anim/reward{}", cell)) == (cell <= count));
    // No waiting is needed here, unlike with five results, which must come in first.
    TouchOutside();
    CHECK_FALSE(IsWindowShow(WindowId::CommonRecruitReward));
  }
}

}  // namespace
}  // namespace game
