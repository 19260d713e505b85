/*
 * Drives the pages of two alliance wars with made-up server answers and reads back skins, texts
 * and the requests that buttons leave. A test opens the page with a record of the event, or with
 * none, and then feeds it newer ones. The look depends on that record and on the shared gCorpsData
 * together, so a change to the alliance is followed by a new fetch before the page is checked.
 * Further tests announce a second event of the same kind, to see that requests and map data stay
 * with the right one.
 */
#include "protocol/module_46_table_war.h"
#include "protocol/module_47_scrum_war.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_battle4.h"
#include "tables/ct_corps.h"
#include "tables/ct_corps_config.h"
#include "tests/screens/events/hubs/page_game.h"

namespace game {
namespace {

/// The player leads an alliance. Signing up takes 5 members, 3 of them active.
struct WarPageGame : PageGame {
  // The player counts as a member through a corpsId other than 0 and as the leader through an
  // ownerId equal to playerId. Tests overwrite one or the other to get the looks of an ordinary
  // member or of a player without an alliance.
  WarPageGame(std::string key, int64_t kind) : PageGame(WindowId::ActivityMain, std::move(key), {.module_id = kind}) {
    GivenRows<ct_corps>({{"Middle", "flag.png", 0}});
    GivenRows<ct_corps_config>({{43, "5,3"}, {61, "5,3"}});
    gCorpsData.corpsId = 7;
    gCorpsData.corpsInfo.ownerId = playerId;
  }
};

struct CardWarPageGame : WarPageGame {
  CardWarPageGame() : WarPageGame("rockover_battle", ActivityType::rockoverBattle) {}
  // Builds stage 1, where members is the count the alliance has now, set against the 5 needed. The
  // 3 active ones just meet their rule: SignUp(4, false) shows a red 4/5 beside a green second
  // requirement.
  static ActivityRecord SignUp(int64_t members, bool isSignedUp) {
    return {.tableWar = TableWarDetail{.stage = 1,
                                       .applyStage = TableWarApplyStage{isSignedUp, AllianceApplyRule{members, 3}}}};
  }
};

struct ScufflePageGame : WarPageGame {
  ScufflePageGame() : WarPageGame("corps_scuffle", ActivityType::corpsBattle4) {}
};

}  // namespace

TEST_CASE_FIXTURE(CardWarPageGame, "the card war's page tells in each stage where the player stands") {
  const auto matching = [](bool applied, bool takesPart) {
    return TableWarDetail{.stage = 2, .matchStage = TableWarMatchStage{applied, takesPart}};
  };
  const auto battle = [](std::optional<bool> isMatched, bool takesPart) {
    return TableWarDetail{.stage = 3, .battleStage = TableWarBattleStage{isMatched, takesPart}};
  };
  struct Case {
    TableWarDetail war;
    std::string skin;
    int tip;
  };
  const Seen page = OpenPage();
  // Not having applied outranks taking part: matching(false, true) gives tip 3. In the battle a
  // missing isMatched is read the same way, while false means applied but without an opponent, tip
  // 6. A player who does not take part gets tip 5 in both stages.
  for (const Case& stage :
       {Case{{.stage = 1}, "join_leader", 1}, Case{matching(true, true), "match_wait", 0},
        Case{matching(true, false), "match_not_have", 5}, Case{matching(false, true), "match_not_join", 3},
        Case{battle({}, true), "match_not_join", 3}, Case{battle(false, true), "match_not_have", 6},
        Case{battle(true, false), "match_not_have", 5}, Case{battle(true, true), "vs", 0}}) {
    Refetch({.tableWar = stage.war});
    CHECK(page.Skin() == stage.skin);
    // A tip of 0 stands for an empty label, not for a text with the number 0.
    CHECK(page.Text("open_label") == (stage.tip ? fmt::format("loc_corps_table_member_tips_{}", stage.tip) : ""));
  }
  gCorpsData.corpsInfo.ownerId = 2;
  Refetch(SignUp(5, false));
  CHECK(page.Skin() == "join_ordinary");
  gCorpsData.corpsId = 0;
  Refetch(SignUp(5, false));
  CHECK(page.Skin() == "join_unlocked");
  gCorpsData.corpsId = 7;
  // The event itself makes the page ask for its record again, so the waiting request is answered
  // here without a Refetch.
  PushEvent(EVENT_TYPE::e_event_type_is_has_corps_change);
  AnswerHub(SignUp(5, false));
  CHECK(page.Skin() == "join_ordinary");
}

TEST_CASE_FIXTURE(CardWarPageGame, "the server's word of a new stage lets the card war's page follow") {
  const Seen page = OpenPage(SignUp(5, true));
  // The message carries no stage. It only causes a fetch, and the new stage arrives with the hub's
  // answer.
  ServerSends(24602, Message24602{});
  AnswerHub({.tableWar = TableWarDetail{.stage = 2, .matchStage = TableWarMatchStage{true, true}}});
  CHECK(page.Skin() == "match_wait");
  CHECK(page.Text("title_label") == "loc_corps_war_stage_match");
}

TEST_CASE_FIXTURE(CardWarPageGame, "an alliance that is too small cannot sign up for the card war, but can withdraw") {
  const Seen page = OpenPage(SignUp(4, false));
  CHECK(Texts{page.Skin("require_anim1"), page.Text("require_anim1/number_label"), page.Skin("require_anim2"),
              page.Skin("entry_anim")} == Texts{"red", "4/5", "green", "grey_kc1"});
  // The size is checked before anything is sent: the press ends in a toast and no request waits.
  page.Press("baoming");
  CHECK(LastToast() == "loc_corps_war_settle_fail_tips");
  CHECK(WaitingRequests().empty());

  // Four members are still too few, but an alliance that has signed up may withdraw, which is
  // operation 2. Signing up is operation 1.
  Refetch(SignUp(4, true));
  page.Press("baoming");
  CHECK(Answer<Protocol4602>().operation == 2);
  Refetch(SignUp(5, false));
  page.Press("baoming");
  CHECK(Answer<Protocol4602>().operation == 1);
  CHECK(page.Skin("entry_anim") == "red_xc1");
}

TEST_CASE_FIXTURE(CardWarPageGame, "of two card wars, a page signs up for its own") {
  Announce({.activity_id = eventId - 1, .module_id = ActivityType::rockoverBattle});
  Fetch(SignUp(5, false), eventId - 1);
  const Seen page = OpenPage(SignUp(5, false));
  // No record is fetched between the two presses, so the answer to the first must mark this event
  // as signed up. If the mark went to the other event, the second press would send 1 again.
  for (const int64_t operation : {1, 2}) {
    page.Press("baoming");
    CHECK(Answer<Protocol4602>().operation == operation);
  }
}

TEST_CASE_FIXTURE(CardWarPageGame, "the card war's page shows both sides of a battle, and counts down to 0") {
  const TableWarBattleStage sides{true, true, TableWarSide{.score = 30}, TableWarSide{.score = 10}};
  // The timing is a start and a length: 24h after the epoch is 2 January 1970, and 90s later it is
  // 00:01:30. Both have long passed, so the countdown stands at 0 and does not go negative.
  const Seen page =
      OpenPage({.tableWar = TableWarDetail{.stage = 3, .stateTiming = TimingRecord{24h, 90s}, .battleStage = sides}});
  CHECK(page.Text("vs_label") == "loc_corps_table_battle_notice(1970/01/02  00:00:00,1970/01/02  00:01:30)");
  // The scores 30 and 10 share a width of 348: three quarters are 261, one quarter is 87.
  CHECK(page.Node("progress_bar_blue").getContentSize().width == 261);
  CHECK(page.Node("progress_bar_red").getContentSize().width == 87);
  CHECK(page.Text("time_label") == "loc_corps_table_battle_countdown(00:00:00)");
}

TEST_CASE_FIXTURE(ScufflePageGame, "the scuffle's page has a look for each state") {
  using enum ScrumWarState;
  const std::vector<AllianceSummary> three(3, {.alliId = 1, .name = "Iron", .zoneId = 4});
  const Seen states = OpenPage().At("res_anim");
  CHECK(states.Skin() == "unlocked");
  for (const auto& [war, skin] :
       std::vector<std::pair<ScrumWarDetail, std::string>>{{{.state = APPLYING}, "leader"},
                                                           {{.state = MATCHING}, "activation"},
                                                           {{.state = MATCHING, .matchOver = true}, "vs"},
                                                           {{.state = FINISHED, .alliance = three}, "settlement"},
                                                           {{.state = FIGHTING, .alliance = three}, "fight"}}) {
    Refetch({.scrumWar = war});
    CHECK(states.Skin() == skin);
    CHECK_FALSE(Page().Says("请加入军团"));
    CHECK(Page().Says("报名中") == (war.state == APPLYING));
    // A state that is over may make the page ask again. The request is answered with the same
    // record, so that none is left over for the next round.
    Wait(1s);
    if (!WaitingRequests().empty()) AnswerHub({.scrumWar = war});  // these states ended long ago
  }
  // The last round's record is still shown. It names three alliances, so the fourth place is empty
  // and its rank has no name.
  CHECK(Texts{states.Text("corps_anim3/name_label3"), states.Skin("corps_anim4"), states.Text("rank4/name_label1")} ==
        Texts{"战区4", "empty", "loc_guild_none"});
  // Having no alliance outranks the state of the war: FIGHTING now looks unlocked.
  gCorpsData.corpsId = 0;
  Refetch({.scrumWar = ScrumWarDetail{.state = FIGHTING}});
  CHECK(states.Skin() == "unlocked");
  CHECK(Page().Says("请加入军团"));
}

TEST_CASE_FIXTURE(ScufflePageGame,
                  "of two scuffles, a page leads onto the map of its own, where all that follows happens") {
  const auto fight = [](int64_t region) {
    return ActivityRecord{.scrumWar = ScrumWarDetail{.state = ScrumWarState::FIGHTING, .regionId = region}};
  };
  Announce({.activity_id = eventId - 1, .module_id = ActivityType::corpsBattle4});
  Fetch(fight(11), eventId - 1);
  OpenPage(fight(22)).Press("zhandou");
  CHECK(Answer<Protocol4700>().regionId == 22);
  // No region is passed here, so it has to come from the choice made when the page led onto the
  // map: 22, not the 11 of the other event.
  RequestOccupyPoint(3);
  CHECK(Answer<Protocol4705>().regionId == 22);
  EnterCorpBattle4Map();  // back from a battle
  CHECK(Answer<Protocol4700>().regionId == 22);
}

TEST_CASE_FIXTURE(ScufflePageGame, "the map of a scuffle begins without the holders of the last visit") {
  const ActivityRecord fight{.scrumWar = ScrumWarDetail{.state = ScrumWarState::FIGHTING}};
  Announce({.activity_id = eventId - 1, .module_id = ActivityType::corpsBattle4});
  OpenPage(fight).Press("zhandou");
  Answer<Protocol4700>({.point = {{.id = 1, .occupier = ScuffleOccupier{.alliId = 7}}}});
  // Without a holder in place the final check would pass even if nothing were cleared.
  REQUIRE(gCorpsBattle4Data.point.size() == 1);

  int64_t event = eventId;
  SUBCASE("to the same one") {}
  SUBCASE("to that of another event") { event = eventId - 1; }
  // The event keeps its id and gets a new start, so comparing ids alone would not tell the two
  // runs apart.
  SUBCASE("to that of an earlier run") {
    Wait(lifetime);
    RequestAllActivity();
    Answer<Protocol2100>({.activities = {{.activityId = eventId, .startAt = Now(), .duration = lifetime}}});
  }
  ChooseScuffle(event);
  CHECK(gCorpsBattle4Data.point.empty());
}

TEST_CASE_FIXTURE(ScufflePageGame, "the scuffle's page fetches after a sign-up, and once when its state is over") {
  ScrumWarDetail war{.state = ScrumWarState::APPLYING, .timing = TimingRecord{Now(), 10s}};
  const Seen page = OpenPage({.scrumWar = war});
  CHECK(page.Text("res_anim/require_anim2/number_label") == "0/3");
  page.Press("baoming");
  CHECK(Answer<Protocol4708>().operation == 1);
  war.applied = true;
  AnswerHub({.scrumWar = war});
  CHECK(page.Skin("res_anim/entry_anim") == "yellow_kc1");

  // The state ends after exactly 10s, yet the fetch comes up to 2s later. Its answer repeats the
  // state that is over, and the 5s after it show that this does not set off a fetch again and
  // again.
  Wait(10s);
  CHECK(WaitingRequests().empty());
  Wait(2s);
  AnswerHub({.scrumWar = war});
  Wait(5s);
  CHECK(WaitingRequests().empty());
}

}  // namespace game
