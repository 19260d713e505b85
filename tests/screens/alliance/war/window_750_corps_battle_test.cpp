/*
 * Checks the war's main window, which shows one layout per situation, chosen by the stage, the
 * enrolment, the match and the score. The cases feed it replies to Protocol4201, either through
 * Open, which answers the window's own request, or through Fetch, as if another part of the game
 * had asked. Page then looks up the layout that is current at that moment. The later cases let
 * seconds pass, because the window extrapolates the scores and repeats its request by a clock of
 * its own.
 */
#include "host/anim_node.h"
#include "tests/screens/alliance/war/war_screens_game.h"

namespace game {
namespace {

using namespace CorpsBattleStage;

// Adds replies for the enrolment and for given scores to the war fixture, and reaches the layout
// inside the window.
struct WarMainGame : WarScreensGame {
  // Opening sends the request that is answered here. Inside this fixture the name hides other
  // functions called Open, which is why a case that needs no reply uses OpenWindow.
  static void Open(const Protocol4201Reply& reply) {
    OpenCorpsBattleMainWindow();
    Answer<Protocol4201>(reply);
  }
  static void Tick(int times) {
    for (int time = 0; time < times; ++time) Wait(1s);
  }
  /// The layout of the stage.
  static Seen Page() {
    // A change of stage replaces the layout, so it is looked up on each call, and a result should
    // not be kept across such a change. Exactly one child proves that the former layout has been
    // removed.
    const auto& children = Seen(WindowId::CorpsBattle).Node().getChildren();
    REQUIRE(children.size() == 1);
    return Seen(View(dynamic_cast<host::NEAnimNode&>(*children.front())));
  }
  // The number of members is always sufficient; only the active ones decide whether the alliance
  // may enrol.
  static Protocol4201Reply Enrolment(int64_t activeMembers, bool hasApplied = false) {
    return {.stage = Apply,
            .stageTiming = For(3600s),
            .rule = AllianceApplyRule{.memberNum = 30, .activeNum = activeMembers},
            .applyStage = AvaApplyStage{hasApplied}};
  }
  static Protocol4201Reply WithScores(int64_t stage, int64_t own, int64_t other, int64_t speed = 0) {
    Protocol4201Reply reply = Fighting(stage);
    AvaPrepareStage& sides = reply.prepareStage.edit();
    // Both sides get the same speed and the present moment as the time of their score, from which
    // the window counts on.
    for (const auto& [side, score] : {std::pair{&sides.mine.edit(), own}, {&sides.other.edit(), other}}) {
      side->score = score;
      side->scoreSpeed = speed;
      side->scoredAt = timeutils::ServerTime();
    }
    return reply;
  }
};

TEST_CASE_FIXTURE(WarMainGame, "the war's main window in each stage, for who has no battle to look at") {
  // MatchedWithoutHim means that the alliance has an opponent but the reply names no sides for
  // this player. Applied without a match is an alliance that found no opponent.
  enum Standing { NotApplied, Applied, MatchedWithoutHim };
  struct Case {
    int64_t stage;
    Standing standing;
    std::string title, skin, timeLabel, openLabel;
  };
  // The stage lasts an hour, and the next enrolment is a day, an hour, a minute and a second away.
  const std::string nextEnrolment = "loc_corps_war_next_enroll_countdown(1loc_day 01:01:01)";
  // The notices join weekday and time without a space: loc_weekday_22:00 is weekday 2 at 2:00, the
  // start of Apply.
  const Case cases[] = {
      {Truce, NotApplied, "rest", "ordinary", "enroll_notice(loc_weekday_22:00,loc_weekday_32:30)",
       "loc_corps_war_enroll_countdown(01:00:00)"},
      {Apply, NotApplied, "enroll", "ordinary", "enroll_over_countdown(01:00:00)", "loc_corps_war_member_tips_1"},
      {Apply, Applied, "enroll", "ordinary", "enroll_over_countdown(01:00:00)", "loc_corps_war_member_tips_2"},
      {Match, Applied, "match", "activation", "prepare_begin_countdown(01:00:00)", ""},
      {Match, NotApplied, "match", "ordinary", "enroll_failed_tips", nextEnrolment},
      {Prepare, NotApplied, "prepare", "ordinary", "enroll_failed_tips", nextEnrolment},
      {Prepare, MatchedWithoutHim, "prepare", "ordinary", "over_time_tips",
       "loc_corps_war_next_enroll_countdown(01:00:00)"},
      {Battle, Applied, "battle", "ordinary", "match_failed_tips", nextEnrolment},
      {Crazy, NotApplied, "battle", "ordinary", "enroll_failed_tips", nextEnrolment},
      {Settle, Applied, "settle", "ordinary", "match_failed_tips", nextEnrolment},
      {Settle, MatchedWithoutHim, "settle", "ordinary", "over_time_tips", ""},
  };
  for (const Case& one : cases) {
    CAPTURE(one.stage);
    CAPTURE(one.standing);
    // The flag in the store is set along with the reply, so that both tell the same story.
    // MatchedWithoutHim counts as having applied.
    const bool hasApplied = war.isApply = one.standing != NotApplied;
    Open({.stage = one.stage,
          .stageTiming = For(3600s),
          .applyStage = AvaApplyStage{hasApplied},
          .matchStage = AvaMatchStage{hasApplied, 90061s},
          .prepareStage = AvaPrepareStage{.matchResult = one.standing == MatchedWithoutHim, .cd = 90061s}});
    const Seen page = Page();
    CHECK(page.Text("title_label") == "loc_corps_war_stage_" + one.title);
    CHECK(page.Skin() == one.skin);
    CHECK(page.Text("next_time_label") == "loc_corps_war_" + one.timeLabel);
    CHECK(page.Text("open_label") == one.openLabel);
    // The general notice appears after Truce, except in the activation layout, which has the
    // introduction in its place.
    CHECK(page.Says("loc_corps_war_notice_content") == (one.stage != Truce && one.skin != "activation"));
    CHECK(page.Says("loc_corps_war_prepare_intro") == (one.skin == "activation"));
    CHECK(page.Shows("map_anim"));
    // The button exists for the whole of Apply, for a member who is not the leader too, and in no
    // other stage.
    CHECK(page.HasButton("baoming") == (one.stage == Apply));
    CHECK_FALSE(page.HasButton("beizhan"));
  }
}

TEST_CASE_FIXTURE(WarMainGame, "the war's main window in each stage, for who takes part") {
  struct Case {
    int64_t stage, otherScore;
    std::string skin, strip, schedule, countdown, button;
  };
  // Battle and Crazy share one schedule, from the start of stage 5 on weekday 5 to the end of
  // stage 6 on weekday 7 at 6:30.
  const std::string battle = "battle_notice(loc_weekday_55:00,loc_weekday_76:30)";
  const std::string settlement = "settle_notice(loc_weekday_77:00,loc_weekday_17:30)";
  // The player's alliance always has 500, so 499, 500 and 501 for the other give victory, draw and
  // defeat. An empty button means that the whole ready_anim is hidden.
  const Case cases[] = {
      {Prepare, 0, "vs", "", "prepare_notice(loc_weekday_4 4:00,loc_weekday_5 4:30)",
       "loc_corps_war_prepare_countdown01:00:00", "goto_prepare"},
      {Battle, 0, "fight", "stage1", battle, "loc_corps_war_battle_stage1_countdown01:00:00", "enter"},
      {Crazy, 0, "fight", "stage2", battle, "loc_corps_war_battle_stage2_countdown01:00:00", "enter"},
      {Settle, 499, "win", "stage3", settlement, "", ""},
      {Settle, 500, "draw", "stage3", settlement, "", ""},
      {Settle, 501, "fail", "stage3", settlement, "", ""},
  };
  for (const Case& one : cases) {
    CAPTURE(one.skin);
    Open(WithScores(one.stage, 500, one.otherScore));
    const Seen page = Page();
    CHECK(page.Skin() == one.skin);
    CHECK(page.Skin("stage_word") == one.strip);
    CHECK(page.Text("ready_name_label") == "loc_corps_war_" + one.schedule);
    CHECK(page.Text("ready_time_label") == one.countdown);
    CHECK(page.Shows("ready_anim") == !one.button.empty());
    if (!one.button.empty()) CHECK(page.Text("ready_anim/btn_label") == "loc_corps_war_button_" + one.button);
    CHECK_FALSE(page.Shows("map_anim"));
  }
}

TEST_CASE_FIXTURE(WarMainGame, "an alliance on the right side of the field is the red one") {
  // The colour follows the headquarters: base 25 is red. The opponent is shown by its server, 9,
  // and not by its name.
  Open(Fighting(Battle, /*isLeft=*/false));
  CHECK(Page().Text("red_name_label") == "Iron");
  CHECK(Page().Text("red_number_label") == "loc_corps_war_member(30)");
  CHECK(Page().Text("blue_name_label") == "loc_corps_war_enemy_corps(9)");
}

TEST_CASE_FIXTURE(WarMainGame, "the leader enrols an alliance that is large enough, and withdraws it") {
  BeLeader();
  // Thirty members are enough, but 9 active ones miss the 10 required. The button is grey, and the
  // press is refused without asking the server.
  Open(Enrolment(9));
  CHECK(Page().Skin("require_anim1") == "green");
  CHECK(Page().Skin("require_anim2") == "red");
  CHECK(Page().Text("require_anim2/number_label") == "9/10");
  CHECK(Page().Skin("entry_anim") == "grey_kc1");
  Page().Press("baoming");
  CHECK(LastToast() == "loc_corps_war_settle_fail_tips");
  CHECK(WaitingRequests().empty());

  Open(Enrolment(10));
  CHECK(Page().Skin("entry_anim") == "blue_kc1");
  Page().Press("baoming");
  // Operation 1 enrols and 2 withdraws. After the reply the same button turns red and serves for
  // the withdrawal.
  CHECK(Answer<Protocol4202>().operation == 1);
  CHECK(LastToast() == "loc_corps_war_settle_succ_tips");
  CHECK(Page().Skin("entry_anim") == "red_kc1");
  CHECK_FALSE(Page().Shows("entry_anim/reddot"));

  // Withdrawing does not depend on the requirements: 9 active members are too few to enrol, yet
  // the request is sent.
  Open(Enrolment(9, /*hasApplied=*/true));
  Page().Press("baoming");
  CHECK(Answer<Protocol4202>().operation == 2);
  CHECK(LastToast() == "loc_corps_war_settle_cancel_tips");
}

TEST_CASE_FIXTURE(WarMainGame, "a member loses the enrolment's dot by looking at it") {
  Fetch(Enrolment(10));
  REQUIRE(IsShowCorpsBattleRedPoint());
  // Events from the fetch above must not count, since exactly one refresh is expected from opening
  // the window.
  ForgetEvents();
  OpenWindow(WindowId::CorpsBattle);
  CHECK_FALSE(IsShowCorpsBattleRedPoint());
  CHECK(CountEvents(EVENT_TYPE::e_event_type_corps_battle_red_point_refresh) == 1);
}

TEST_CASE_FIXTURE(WarMainGame, "the scores grow up to their cap, and are fetched every tenth second") {
  Open(WithScores(Crazy, 500, 990, 4));
  CHECK(Page().Node("exp_progress_blue").getContentSize().width == 55);
  // Eight seconds at 4 each add 32: 500 becomes 532, while 990 would become 1022 and stops at
  // 1000.
  Tick(8);
  CHECK(Page().Text("integral_label_blue") == "532");
  CHECK(Page().Text("integral_label_red") == "1000");
  CHECK(WaitingRequests().empty());
  // The ninth tick sends the first request. Its refusal does not end the cycle, and the next one
  // follows ten ticks later.
  Tick(1);
  Refuse<Protocol4201>();
  Tick(10);
  // The fetched 700 replaces the extrapolated value.
  Answer<Protocol4201>(WithScores(Crazy, 700, 990));
  CHECK(Page().Text("integral_label_blue") == "700");
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(WarMainGame, "no fetch of the scores follows that of the battlefield, whose troop it would move") {
  Open(Fighting(Battle));
  // One more tick would send the request for the scores. Entering the battlefield just before that
  // must suppress it, so that only Protocol4205 is on its way.
  Tick(8);
  Page().Press("beizhan");
  Tick(1);
  CHECK(IsOnItsWay<Protocol4205>());
  CHECK_FALSE(IsOnItsWay<Protocol4201>());
}

TEST_CASE_FIXTURE(WarMainGame, "a new stage is shown, whoever has fetched it") {
  Open(Fighting(Prepare));
  CHECK(Page().Skin() == "vs");
  Fetch(Fighting(Battle));  // as the city's clock does, or the player's data after a lost connection
  CHECK(Page().Skin() == "fight");
  // The change of stage may also arrive with the window's own periodic request.
  Tick(9);
  Answer<Protocol4201>(Fighting(Settle));
  CHECK(Page().Shows("reward"));
}

TEST_CASE_FIXTURE(WarMainGame, "at a stage's end the window waits for the next, whose reward is claimed once") {
  Protocol4201Reply ending = Fighting(Crazy);
  // The stage ends after three seconds, and the thirty ticks cover several times the usual
  // interval. A finished stage is not asked about again.
  ending.stageTiming = For(3s);
  Open(ending);
  Tick(30);
  CHECK(WaitingRequests().empty());

  // The server's announcement of the new stage is what makes the window fetch once more.
  ServerSends(24203, Message24203{.stage = Settle});
  Answer<Protocol4201>(Fighting(Settle));
  CHECK(Page().Shows("reward"));
  Page().Press("box");
  // The reply alone removes the reward and its button, so a second claim cannot be pressed.
  Answer<Protocol4218>();
  CHECK_FALSE(Page().Shows("reward"));
  CHECK_FALSE(Page().HasButton("box"));
}

}  // namespace
}  // namespace game
