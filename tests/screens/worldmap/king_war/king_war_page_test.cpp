/*
 * Plays the page of the king war: the countdown of its state with the fronts on the first tab,
 * score goals on the second and gifts on the third. Each case opens the page with a record from
 * War and lets time pass or sends a newer record through the hub. When a state or an occupation
 * should be over, the page asks the hub again, and the next state comes from the reply, not from
 * the clock.
 */
#include "core/timeutils.h"
#include "protocol/module_60_slg.h"
#include "records/alliance/data_corps.h"
#include "tables/ct_activity_kingwar_score.h"
#include "tables/ct_item.h"
#include "tables/ct_slg_map_building.h"
#include "tests/screens/events/hubs/page_game.h"

namespace game {
namespace {

// Gives one building whose time is 10 and two score goals, 31 and 30, on either side of the score
// that War sets. The player starts as leader, the title that may hand out gifts.
struct KingWar : PageGame {
  static constexpr int64_t gift = 500;

  KingWar() : PageGame(WindowId::ActivityMain, "event_fortrees", {.module_id = ActivityType::kingWar}) {
    GivenRows<ct_item>({{.ID = gift}});
    GivenRows<ct_slg_map_building>({{.id = 1, .name = "fort", .reward = "500,1", .time = 10}});
    GivenRows<ct_activity_kingwar_score>({{.id = 1, .activity_id = eventId, .task_type = 330, .para2 = "31"},
                                          {.id = 2, .activity_id = eventId, .task_type = 330, .para2 = "30"}});
    gCorpsData.selfTitle = CORPS_JOB_TYPE::leader;
  }

  /// With one front, which somebody begins to take now.
  static ActivityRecord War(const char* state, seconds left = 600s, int64_t giftsLeft = 2) {
    // The times start when War is called, so a record that is kept and sent again later has
    // already run down.
    const FrontScrambleOccupier occupier{.timing = TimingRecord{.startTime = timeutils::Now()}};
    // Of the cap of 3 gifts, those not left count as assigned: the default of 2 left gives 1
    // assigned.
    return {.frontScramble = FrontScrambleDetail{.state = state,
                                                 .stateTiming = TimingRecord{.startTime = Now(), .duration = left},
                                                 .front = {{.cfgId = 1, .occupier = occupier}},
                                                 .score = 30,
                                                 .package = {{.pkgId = gift, .cap = 3, .assigned = 3 - giftsLeft}}}};
  }
  Seen Tab(int64_t tab) const { return Page().At(fmt::format("tag_anim{}/tag_anim", tab)); }
};

TEST_CASE_FIXTURE(KingWar, "the end of a state lets the hub fetch the war, and again if that came too early") {
  const ActivityRecord match = War("match", 10s);
  const Seen page = OpenPage(match);
  Wait(500ms);
  CHECK(page.Skin("slider_anim") == "empty");
  CHECK(page.Text("fortrees_time_label") == "loc_activity_slg_king_war_match_countdown(00:00:06)");
  Wait(5s);
  CHECK(WaitingRequests().empty());
  Wait(1s);
  // This is the same record, whose 10 seconds are over. The page therefore asks again, but not at
  // once: nothing after 2 seconds, a request after 4. After the next stale reply the pause is
  // longer, with nothing after 8 seconds and a request after 10.
  AnswerHub(match);
  Wait(2s);
  CHECK(WaitingRequests().empty());
  CHECK(page.Text("fortrees_time_label") == "");
  Wait(2s);
  AnswerHub(match);
  Wait(8s);
  CHECK(WaitingRequests().empty());

  Wait(2s);
  AnswerHub(War("match", 100s));
  CHECK(page.Text("fortrees_time_label") == "loc_activity_slg_king_war_match_countdown(00:01:38)");
  Refetch(War("fight"));
  CHECK(page.Text("fortrees_time_label") == "loc_activity_slg_king_war_battle_countdown(00:09:58)");
  CHECK(page.Skin("slider_anim") == "battle");
}

TEST_CASE_FIXTURE(KingWar,
                  "an occupation that should have ended is fetched, and an event that is over keeps its page") {
  const Seen page = OpenPage(War("fight"));
  // Looks the row up anew on each call, so the checks after a reply do not hold on to an old one.
  const auto front = [&] { return page.Row(0, "slider_anim").At("battle_anim"); };
  // The wait is longer than the building's time of 10, yet the label stays at 9 seconds, because
  // the server has not confirmed the occupation. The reply with occupied set changes the text and
  // ends the fetching.
  for (int second = 0; second < 12; ++second) Wait(1s);
  CHECK(front().Text("exp_label") == "loc_activity_slg_king_war_sheet1_tips_4(00:00:09)");
  CHECK(View(front().Node()).SizeOf("exp_progress").width == 225);
  ActivityRecord taken = War("fight");
  taken.frontScramble.edit().front.front().occupier.edit().occupied = true;
  AnswerHub(taken);
  CHECK(front().Text("exp_label") == "loc_activity_slg_king_war_sheet1_tips_5");
  Wait(1min);
  CHECK(WaitingRequests().empty());

  EndEvent();
  // The hub no longer sends the war, but the page keeps its last details, so the front and both
  // goals can still be seen.
  Refetch({});
  CHECK(front().Text("battle_name_label") == "fort");
  Tab(2).Press("yeqian");
  CHECK(page.RowCount("slider_anim") == 2);
}

TEST_CASE_FIXTURE(KingWar, "a score that equals its goal is claimed, and the tab outlasts the hub") {
  OpenPage(War("fight"));
  CHECK(Tab(2).Shows("reddot"));
  Tab(2).Press("yeqian");
  // The page is left and opened again without another press on the tab; the goals that it shows
  // prove that the second tab was remembered.
  PressBackKey();
  const Seen page = OpenPage(War("fight"));
  CHECK(page.Row(0, "slider_anim").Text("reward_anim/number_label") == "{C=#6CFF38}30{C=#78513A}/30");
  // Row 1 is the goal of 31, one point short. Goal 30 has moved above it although its config row
  // comes second.
  page.Row(1, "slider_anim").Press("queren");
  CHECK(WaitingRequests().empty());
  page.Row(0, "slider_anim").Press("queren");
  CHECK(Answer<Protocol2102>() == Protocol2102{.actId = eventId, .id = 2});
}

TEST_CASE_FIXTURE(KingWar, "gifts are refused by the state, then by their number, then by the title") {
  const Seen page = OpenPage(War("fight"));
  CHECK(Tab(3).Shows("reddot"));
  Tab(3).Press("yeqian");
  gCorpsData.selfTitle = CORPS_JOB_TYPE::assistant;
  // The first war breaks all three conditions, the second two and the third only the title. Each
  // refusal therefore shows which check comes first.
  const std::pair<ActivityRecord, const char*> cases[] = {
      {War("fight", 600s, 0), "loc_activity_slg_king_war_gift_share_tips"},
      {War("settle", 600s, 0), "loc_activity_slg_king_war_1_tips_3"},
      {War("settle"), "loc_activity_slg_king_war_1_tips_2"}};
  for (const auto& [war, refusal] : cases) {
    Refetch(war);
    page.Press("fenpei");
    CHECK(LastToast() == refusal);
    CHECK_FALSE(Tab(3).Shows("reddot"));
  }
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(KingWar, "the leader chooses no more members than there are gifts") {
  const Seen page = OpenPage(War("settle"));
  Tab(3).Press("yeqian");
  // Two quick taps may send only one request for the members.
  for (int taps = 0; taps < 2; ++taps) page.Press("fenpei");
  Protocol6060Reply members;
  for (const int64_t id : {1, 2, 3, 4})
    members.item.push_back({.player = PlayerSummary{.playerId = id}, .assigned = id == 4});
  CHECK(Answer<Protocol6060>(members) == Protocol6060{.actId = eventId, .pkgId = gift});

  CHECK(WaitingRequests().empty());  // a second reply would take the ticks away
  const Seen window(WindowId::KingGiftAllocation);
  // Nobody is ticked yet, so there is nothing to send. Member 4 already has a gift and gets no box
  // to tick.
  window.Press("fenpei");
  CHECK(WaitingRequests().empty());
  CHECK_FALSE(window.Row(3).HasButton("tick"));
  // Two gifts are left, so the third tick is refused. The next loop clears row 0 and then ticks
  // row 2, which leaves members 2 and 3.
  for (const int64_t row : {0, 1, 2}) window.Row(row).Press("tick");
  CHECK(LastToast() == "loc_activity_slg_king_war_1_tips_3");
  for (const int64_t row : {0, 2}) window.Row(row).Press("tick");
  window.Press("fenpei");
  CHECK(Answer<Protocol6061>().playerId == Numbers{2, 3});
  CHECK_FALSE(IsWindowShow(WindowId::KingGiftAllocation));

  // Handing out gifts makes the hub fetch the war again, and the window then takes the number left
  // from that reply.
  AnswerHub(War("settle", 600s, 1));
  page.Press("fenpei");
  Answer<Protocol6060>(members);
  CHECK(Seen(WindowId::KingGiftAllocation).Text("gift_number_label") == "loc_activity_slg_king_war_sheet3_tips_7(1)");
}

}  // namespace
}  // namespace game
