/*
 * Drives the report tab of the mail window through the requests it sends and the texts it shows.
 * OpenWith answers the report request first, then opens the window and presses the third tab, so
 * the tests start with the first page on screen. From there they press envelopes or reports and
 * answer the read, claim and delete requests that follow. Report times are set relative to one
 * fixed midnight, which settles both the order of the list and the dates expected.
 */
#include "host/anim_node.h"
#include "host/small/http.h"
#include "records/worldmap/data_slg_report.h"
#include "shared/worldmap/window_641_slg_king_war_report.h"
#include "tables/ct_player_frame.h"
#include "tables/ct_slg_monster.h"
#include "tables/ct_slg_monster_assemble.h"
#include "tables/ct_slg_resource.h"
#include "tests/records/worldmap/map_game.h"
#include "tests/support/time_zone.h"

namespace game {
namespace {

struct MailReports : MapGame {
  // Midnight UTC at the start of 2024-03-08. A report one second older is therefore dated
  // 2024/03/07 23:59:59.
  static constexpr milliseconds day = std::chrono::days(19'790);

  MailReports() {
    GivenRows<ct_player_frame>({{.id = 10000}});
    GivenRows<ct_slg_monster>({{.id = 1}});
    GivenRows<ct_slg_monster_assemble>({{.id = 1, .type = 1}, {.id = 3, .type = 3}});
    GivenRows<ct_slg_resource>({{.model = "mine.ani", .id = 1}});
    // The limit for the claiming test: 400 fits into an empty store, but 601 more would make 1001.
    host::small::player.maxGold = 1000;
  }

  // Takes the reply by value, so it can add the address prefix that the detail files are fetched
  // with.
  static Seen OpenWith(Protocol6030Reply reports) {
    reports.pvpReportDetailUrlPrefix = "http://reports.example.com";
    RequestSLGMonsterReport();
    Answer<Protocol6030>(reports);
    const Seen window = Open(WindowId::Mail);
    window.Press("tag", {.id = 3});
    return window;
  }
  static Seen Envelope(int64_t row) { return Seen(WindowId::Mail).Row(row, "slider_envelope"); }
  static Seen Report(int64_t row) { return Seen(WindowId::Mail).Row(row, "slider_slg"); }

  static Award Gold(int64_t count) { return {.resources = {{ZULResourceType::GOLD, count}}}; }
  /// The enemy has attacked, and is listed last. The higher its id, the lower it stands in the list.
  static SLGPvpReport Defence(int64_t id, bool isRead = true) {
    // The winner is the enemy, so the player sees a defeat. His troop comes first and the
    // attacker's second, which lets a test remove the attacker with pop_back.
    return {.reportId = id,
            .time = day - id * 1s,
            .read = isRead,
            .winnerId = enemy,
            .detailUri = "1.bin",
            .troop = {{.player = PlayerSummary{.playerId = playerId, .name = "Alice"}, .pos = MapTile{1, 2}},
                      {.atk = true,
                       .player = PlayerSummary{.playerId = enemy, .name = "Ingrid"},
                       .initHp = 9000,
                       .hurtHp = 500,
                       .lostHp = 2000}}};
  }
};

TEST_CASE_FIXTURE(MailReports, "only the page that is shown is read, also after clearing") {
  const Seen window =
      OpenWith({.pvpReport = {Defence(1, false), Defence(2, false), Defence(3, false), Defence(4, false)}});
  // Answer returns the request that it has answered. Report 1 is the newest, so its page is open
  // from the start, and reading it leaves three of the four unread.
  CHECK(Answer<Protocol6062>().reportId == 1);
  CHECK(window.Text("tag_anim3/notify/num") == "3");
  CHECK(window.Text("time_label") == "2024/03/07  23:59:59");
  Envelope(2).Press("youjian");
  CHECK(Answer<Protocol6062>().reportId == 3);

  window.Press("shanchu");
  CHECK(Answer<Protocol6030>().delete_);
  // Reports 1 and 3 were read and are gone. Reports 2 and 4 stay and move up to rows 0 and 1.
  CHECK(window.RowCount("slider_envelope") == 2);
  while (!WaitingRequests().empty()) CHECK(Answer<Protocol6062>().reportId == 2);
  // Report 4 is listed but was not opened, so the clearing must not have marked it as read.
  CHECK(Envelope(1).Shows("reddot"));
}

TEST_CASE_FIXTURE(MailReports, "a page is dated in UTC, and the reports on it in the device's time") {
  // In a POSIX zone the sign counts westwards, so -8 lies eight hours ahead of UTC: 23:00 on the
  // 7th becomes 07:00 on the 8th.
  const InZone eightHoursAhead("CST-8");
  const Seen window = OpenWith({.monsterReport = {{.reportId = 1, .time = day - 1h, .cfgId = 1}}});
  CHECK(Envelope(0).Text("time_label") == "2024/03/07");
  CHECK(window.Text("time_label") == "2024/03/07  23:00:00");
  CHECK(Report(0).Text("time_label") == "2024/03/08  07:00:00");
}

TEST_CASE_FIXTURE(MailReports, "a rally's report has its reward or its reason, and a score for an alliance's boss") {
  OpenWith(
      {.assembleMonsterReport = {
           {.reportId = 2, .time = day, .cfgId = 3, .award = Gold(5), .score = 70, .troop = {{}, {.lostHp = 1200}}},
           {.reportId = 1, .cfgId = 1, .notAward = "up_to_limit", .costEnergy = 20}}});
  CHECK(Report(0).Skin("prop_anim") == "prop1");
  // The same label holds the score for a boss of type 3 and the energy spent for a rally of type
  // 1, as the last check shows.
  CHECK(Report(0).Text("brawn_number_label") == "loc_corps_table_score(70)");
  CHECK(Report(0).Row(1, "report").Text("lose_number_label") == "1,200");
  CHECK(Report(1).Text("fail_label") == "loc_slg_monster_assemble_report_2");
  CHECK(Report(1).Text("brawn_number_label") == "{T=rich/icon_slg_brawn_20.png}-20");
}

TEST_CASE_FIXTURE(MailReports, "what was gathered is claimed once, after a question if the stores cannot hold it") {
  OpenWith({.resourceReport = {{.reportId = 1, .cfgId = 1, .award = Gold(400)}}});
  Answer<Protocol6062>();
  Report(0).Press("lingqu");
  Answer<Protocol6031>({.award = Gold(400)});
  CHECK(host::small::player.gold == 400);
  CHECK(Report(0).Skin() == "receive");
  CHECK_FALSE(Report(0).HasButton("lingqu"));
  // The claim has opened the reward window, which is closed before the second claim starts.
  CloseWindow(WindowId::CustomReward);

  ServerSends(26005, Message26005{.resourceReport = {{.reportId = 2, .time = day, .cfgId = 1, .award = Gold(601)}}});
  Answer<Protocol6062>();
  Report(0).Press("lingqu");
  // Nothing may be sent while the question is open, since 400 + 601 is one more than the limit of
  // 1000.
  CHECK(WaitingRequests().empty());
  Seen(WindowId::ConfirmDialog).Press("confirm");
  CHECK(Answer<Protocol6031>().reportId == 2);
}

TEST_CASE_FIXTURE(MailReports, "the attacker stands first, also in a report that lacks him") {
  SLGPvpReport oneSided = Defence(2);
  oneSided.troop.pop_back();
  OpenWith({.pvpReport = {Defence(1), oneSided}});
  CHECK(Report(0).Skin() == "fail");
  CHECK(Report(0).Text("player_name_label1").ends_with("Ingrid"));
  CHECK(Report(0).Node("player_name_label1").getTextColor() == 0xCB2121FF);
  // What is left of the attacker's 9000 after 500 hurt and 2000 lost.
  CHECK(Report(4).Text("damage_name_label3") == "6,500");
  CHECK_FALSE(Report(5).Shows("morale_label"));

  Envelope(1).Press("youjian");
  // The attacker's side stays blank instead of being filled with the defender, who keeps the
  // second place and his coordinates.
  CHECK(Report(0).Text("player_name_label1") == "");
  Report(0).Press("coordinate", {.id = 2});
  CHECK_FALSE(IsWindowShow(WindowId::Mail));
  // The jump is checked only after the map has been reached, as pressing the coordinates first
  // closes the mail window.
  ArriveOnMap();
  CHECK(gSLGData.jumpTileParam->tile == MapTile{1, 2});
}

TEST_CASE_FIXTURE(MailReports, "the details open when their file has come, on whichever tab the player is by then") {
  StandInFor(WindowId::SLGKingWarReport);
  // The key must equal the prefix from OpenWith, a slash and the detailUri from Defence, or the
  // download finds no answer.
  host::small::http.answers["http://reports.example.com/1.bin"] = {
      .body = host::pb::encode(ZULMapPvpReportDetail{.round = {{.tick = 1}}})};
  const Seen window = OpenWith({.pvpReport = {Defence(1)}});
  Report(6).Press("btn", {.id = 2});
  // Leaves the tab while the file is still on its way. The button's id 2 must be remembered until
  // then, as it decides on the Benefit tab.
  window.Press("tag", {.id = 1});
  CHECK_FALSE(IsWindowShow(WindowId::SLGKingWarReport));
  Wait(1s);
  CHECK(ParamsOf<SLGKingWarReportParams>().tabIndex == SLGReportTab::Benefit);
}

TEST_CASE_FIXTURE(MailReports, "details that were seen do not open again with another download") {
  StandInFor(WindowId::SLGKingWarReport);
  host::small::http.answers["http://reports.example.com/1.bin"] = {
      .body = host::pb::encode(ZULMapPvpReportDetail{.round = {{.tick = 1}}})};
  const Seen window = OpenWith({.pvpReport = {Defence(1)}});
  Report(6).Press("btn", {.id = 2});
  Wait(1s);
  CloseWindow(WindowId::SLGKingWarReport);
  // The event does not say here which file has come, so the window must have forgotten its own
  // request once the details were shown.
  PushEvent(host::EVENT_TYPE::e_event_resouce_download_success);
  CHECK_FALSE(IsWindowShow(WindowId::SLGKingWarReport));
}

}  // namespace
}  // namespace game
