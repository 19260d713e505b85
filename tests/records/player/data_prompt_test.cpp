/*
 * These tests decide when the game may interrupt the player with a rebate, a rating or a
 * registration prompt. Each one sets the conditions, such as guide, level, build, time or daily
 * score, delivers a server message where one is needed, and then checks both the returned bool and
 * the window shown. The fixture starts with the conditions met, so a test only has to break the
 * one it is about.
 */
#include "records/player/data_prompt.h"
#include "core/timeutils.h"
#include "host/small/platform.h"
#include "host/small/world/scenes.h"
#include "protocol/module_11_player.h"
#include "records/player/data_item.h"
#include "records/player/window_203_custom_reward.h"
#include "records/tasks/data_task.h"
#include "tables/ct_function_unlock.h"
#include "tests/support/screens.h"

namespace game {
namespace {

using host::small::build;
constexpr int64_t gift = 501;

struct Prompts : Game {
  Prompts() {
    for (const WindowId window : {WindowId::PayRebate, WindowId::PayRebateBack, WindowId::Appointment,
                                  WindowId::PlayerComment, WindowId::CustomReward})
      StandInFor(window);
    GivenRows<ct_function_unlock>({{.ID = FUNC_UNLOCK_TYPE::payRebate, .unlock = 1, .unlock_para = 1, .open = 1}});
    build.operatingSystem = "ios";
    gTaskData.dailyTask.totalScore = 100;
  }

  static void GivenRating(const Protocol1162Reply& state) {
    RequestPlayerComment(CommentReport::Loading);
    CHECK(Answer<Protocol1162>(state).type == 1);
  }
  const Award award{.items = {{.itemId = gift, .count = 2}}};
};

TEST_CASE_FIXTURE(Prompts, "the rebate is offered once in a login, and whenever the player asks") {
  // The guide beats even a forced opening. A refusal for this reason must not use up the offer of
  // the login, since the first subcase still gets it afterwards.
  host::small::player.isInGuide = true;
  CHECK_FALSE(OpenPayRebateWindow(/*isForced=*/true));
  CHECK_FALSE(OpenAppointmentView());
  host::small::player.isInGuide = false;

  SUBCASE("open") {
    CHECK(OpenPayRebateWindow());
    CHECK(IsWindowShow(WindowId::PayRebate));
  }
  // doctest runs the body once for each subcase. In this run the locked attempt counts as the
  // offer of the login, so the unforced call below fails even though the level is back at 1.
  SUBCASE("locked at that moment") {
    host::small::player.level = 0;
    CHECK_FALSE(OpenPayRebateWindow());
    host::small::player.level = 1;
  }
  CHECK_FALSE(OpenPayRebateWindow());
  CHECK(OpenPayRebateWindow(/*isForced=*/true));
}

TEST_CASE_FIXTURE(Prompts, "the rebate can be collected while something of it is left") {
  // Before the first message there is nothing to collect. After that either part is enough: an
  // amount of 50 with commonClaimed set, or a message that leaves commonClaimed at its default.
  CHECK_FALSE(OpenPayRebateReceiveWindow());
  ServerSends(21140, Message21140{.amount = 0, .commonClaimed = true});
  CHECK_FALSE(OpenPayRebateReceiveWindow());
  ServerSends(21140, Message21140{.amount = 50, .commonClaimed = true});
  CHECK(OpenPayRebateReceiveWindow());
  ServerSends(21140, Message21140{});
  CHECK(OpenPayRebateReceiveWindow());
  CHECK(IsWindowShow(WindowId::PayRebateBack));
}

TEST_CASE_FIXTURE(Prompts, "only builds of stores with reviews ask for a rating") {
  GivenRating({.openPanel = true});
  // One answer from the server serves the whole table, so the prompt for the city may open
  // repeatedly. On android the outcome depends on publisher, channel and isOverSeas together: the
  // same publisher and channel ask with the flag and stay silent without it.
  const struct {
    std::string system, publisher, channel;
    bool isOverSeas, asks;
  } builds[] = {{"ios", "dulm", "", false, true},
                {"win32", "fendral", "", false, true},
                {"win32", "dulm", "", false, false},
                {"android", "morvak", "plohet", true, true},
                {"android", "morvak", "plohet", false, false},
                {"android", "morvak", "pvktru", true, false},
                {"android", "morvak_overseas", "pvktru", true, true}};
  for (const auto& each : builds) {
    INFO(each.system, " ", each.publisher, " ", each.channel);
    build = {.operatingSystem = each.system,
             .publisherName = each.publisher,
             .channelName = each.channel,
             .isOverSeas = each.isOverSeas};
    CHECK(OpenPlayerComment(CommentStage::InCity) == each.asks);
  }
}

TEST_CASE_FIXTURE(Prompts, "each of the three rating prompts waits for its turn") {
  using enum CommentStage;
  const seconds now = timeutils::Now();
  // The first number of the state selects the stage: 0 for InCity, 1 for OnWorldMap, 2 for
  // AfterStarUp, and 3 for none. The second is compared with the clock: exactly 48 hours is still
  // too early and one millisecond more is enough. The row with exactly 48 hours needs a clock that
  // stands still between reading now and the call.
  const struct {
    Protocol1162Reply state;
    CommentStage stage;
    bool opens;
  } cases[] = {{{0, 0ms, false}, InCity, false},
               {{0, 0ms, true, /*awarded=*/true}, InCity, false},
               {{1, 0ms, true}, InCity, false},
               {{1, now - 48h, true}, OnWorldMap, false},
               {{1, now - 48h - 1ms, true}, OnWorldMap, true},
               {{1, now - 48h - 1ms, true}, OnWorldMap, false},  // no battle since the last one
               {{2, now - 72h, true}, AfterStarUp, false},
               {{2, now - 73h, true}, AfterStarUp, true},
               {{3, 0ms, true}, AfterStarUp, false}};
  // Set once for the whole table. The first prompt on the world map uses it up, which is why the
  // same row fails when repeated, while the prompt after a star-up opens without it.
  gPromptData.playerComment = true;
  for (const auto& each : cases) {
    INFO("case ", &each - cases);
    GivenRating(each.state);
    CHECK(OpenPlayerComment(each.stage) == each.opens);
  }
  CHECK(IsWindowShow(WindowId::PlayerComment));

  GivenRating({.openPanel = true});
  gTaskData.dailyTask.totalScore = 99;
  CHECK_FALSE(OpenPlayerComment(InCity));
}

TEST_CASE_FIXTURE(Prompts, "the reward for a rating is shown only when there is something in it") {
  int done = 0;
  // The callback has to run for an empty award too, or a caller waiting for it would hang; hence
  // done reaches 2 although only one window opens.
  RequestPlayerCommentReward([&] { ++done; });
  Answer<Protocol1132>({.award = Award{}});
  CHECK_FALSE(IsWindowShow(WindowId::CustomReward));
  RequestPlayerCommentReward([&] { ++done; });
  Answer<Protocol1132>({.award = award});
  CHECK(IsWindowShow(WindowId::CustomReward));
  CHECK(done == 2);
}

TEST_CASE_FIXTURE(Prompts, "the reward for registering is claimed once, and left to the caller to show") {
  std::vector<Award> given;
  RequestAppointmentState();
  Answer<Protocol1127>({.isShow = true});
  CHECK(gPromptData.offersAppointmentReward);

  // The second tap comes while the first request is still waiting and must not add another 1128.
  // The screen stays unblocked meanwhile, so such a tap is possible in play.
  for (int tap = 0; tap < 2; ++tap) RequestAppointmentReward([&](const Award& claimed) { given.push_back(claimed); });
  REQUIRE(WaitingRequests() == Numbers{1128});
  CHECK_FALSE(IsScreenBlocked());
  Answer<Protocol1128>({.award = award});
  CHECK(given == std::vector{award});
  CHECK(GetItemNum(gift) == 2);
  CHECK_FALSE(gPromptData.offersAppointmentReward);
  CHECK(CountEvents(EVENT_TYPE::e_event_type_update_home_activity_icon) == 1);
  CHECK_FALSE(IsWindowShow(WindowId::CustomReward));
}

}  // namespace
}  // namespace game
