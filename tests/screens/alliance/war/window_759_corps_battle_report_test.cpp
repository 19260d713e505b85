/*
 * Checks the war report window, whose tabs each show a part of the answer to request 4206. The
 * fixture supplies table rows and two sides whose players share a name but not an id, and OpenTab
 * opens the window, presses a tab and answers its request. The tests then read the rows, leave and
 * reopen tabs, or signal a reconnect, to see what is kept, what is asked again and from whose side
 * a battle is told. The replies end up in the shared record `war`, so data from an earlier answer
 * is still there while a new one is awaited.
 */
#include "core/timeutils.h"
#include "records/social/data_chat.h"
#include "tables/ct_corps.h"
#include "tables/ct_corps_war_point.h"
#include "tables/ct_hero.h"
#include "tests/records/alliance/battlefield_game.h"
#include "tests/support/time_zone.h"
#include "ui/lists/list_scroll.h"

namespace game {
namespace {

struct WarReportGame : BattlefieldGame {
  // Tab numbers start at 1, while the request's infoType is one less: the report tab 2 asks for
  // type 1.
  static constexpr int64_t reportTab = 2, logTab = 3, point = 7;
  // Brown is expected for the player's own name and red for the opponent's, which tells the two
  // namesakes apart.
  static constexpr uint32_t brown = 0x5A3C2CFF, red = 0xDB1717FF;
  /// A namesake on another server.
  const BattleReportSide enemy{.player = PlayerSummary{.playerId = ingrid, .name = "Alice", .serverId = 9},
                               .alliance = AllianceSummary{.alliId = enemyId, .name = "Wolves"},
                               .heroes = {{.modelId = 20}}};
  const BattleReportSide own{.player = PlayerSummary{.playerId = playerId, .name = "Alice"},
                             .alliance = AllianceSummary{.alliId = corpsId, .name = "Iron"}};

  // The place in a report comes from the point's "120,340", which is split into x and y. Hero 20
  // needs its row because the enemy side brings it along.
  WarReportGame() {
    GivenRows<ct_corps>({{"Middle", "flag.png", 0}});
    GivenRows<ct_corps_war_point>({{.id = point, .pos = "120,340"}});
    GivenRows<ct_hero>({{.hero_id = 20, .quality = 2}});
  }

  static Seen Report() { return Seen(WindowId::CorpsBattleReport); }
  // Works only when the press really sends 4206, as Answer needs a waiting request. A press on the
  // tab that is already chosen sends none.
  static Seen OpenTab(int64_t tab, const Protocol4206Reply& reply) {
    OpenWindow(WindowId::CorpsBattleReport);
    Report().Press("tag", {.id = tab});
    CHECK(Answer<Protocol4206>(reply).infoType == tab - 1);
    return Report();
  }
  static Seen Battle(int64_t row) { return Report().Row(row, "slider_report").At("res_anim"); }
  static milliseconds At(std::string_view utc) { return timeutils::ToUnixTimeStamp(utc); }
};

}  // namespace

TEST_CASE_FIXTURE(WarReportGame, "the war report opens with the overview that is there, and fetches each other tab") {
  // The first player is left empty on purpose: the rank is the row's place in the list, so Alice
  // in row 1 has rank 2.
  war.view = {.memberNum = 6, .score = 900, .players = {{}, {.playerInfo = *own.player, .attackNum = 4}}};
  OpenWindow(WindowId::CorpsBattleReport);
  CHECK(WaitingRequests().empty());
  CHECK(Texts{Report().Skin(), Report().Text("enter_war_number"), Report().Text("integral_number")} ==
        Texts{"overview", "6", "900"});
  const Seen member = Report().Row(1, "slider_player");
  CHECK(Texts{member.Text("ranking_label"), member.Text("player_name"), member.Text("player_attack_number")} ==
        Texts{"2", "Alice", "4"});

  CHECK(OpenTab(reportTab, {}).Skin() == "empty");
  Report().Press("tag", {.id = reportTab});
  CHECK(WaitingRequests().empty());
  Report().Press("tag", {.id = 1});
  // The old overview stays visible while the new one is on its way, so 900 is shown until the
  // reply brings 950.
  CHECK(Report().Text("integral_number") == "900");
  Answer<Protocol4206>({.view = AvaOverview{.score = 950}});
  CHECK(Report().Text("integral_number") == "950");
}

TEST_CASE_FIXTURE(WarReportGame, "the war report's chosen tab is asked for again when a lost connection is back") {
  OpenWindow(WindowId::CorpsBattleReport);
  Report().Press("tag", {.id = reportTab});
  // Takes the request away without a reply, as a broken connection would. The tab has to be asked
  // for again once loading is finished.
  TakeRequest(4206);
  PushEvent(loadingQueueFinished);
  // Nine reports make the list longer than its window. Without that the offset could not rise
  // above 0 and the check on keeping it would prove nothing.
  const std::vector<AvaBattleReport> reports(9, {.pointId = point, .attacker = own, .defender = enemy});
  CHECK(Answer<Protocol4206>({.report = reports}).infoType == reportTab - 1);
  CHECK(Report().RowCount("slider_report") == 9);

  const View list(Report().Node("slider_report"));
  // Called for its effect: reaching the last row scrolls the list.
  Report().Row(8, "slider_report");
  const double offset = GetScrollOffset(list);
  CHECK(offset > 0);
  PushEvent(loadingQueueFinished);
  Answer<Protocol4206>({.report = reports});
  CHECK(GetScrollOffset(list) == offset);
}

TEST_CASE_FIXTURE(WarReportGame, "a battle of the war is told from the player's side, also against a namesake") {
  const std::vector<BattleArmy> troops = {{.ctArmyId = 101, .count = 5}};
  // Both reports carry `true` for a victory of the attacker. The player attacks in the first,
  // which makes it a win, and defends in the second, which makes it a defeat.
  OpenTab(reportTab, {.report = {{1, point, At("2030-03-05 07:08:09"), own, enemy, troops, true, 2},
                                 {2, point, {}, enemy, own, troops, true}}});
  const Seen attack = Battle(0);
  CHECK(attack.Text("name_label") ==
        "loc_corps_war_point_name_7{C=#83FF31}(x:120, y:340)   {C=#ffffff}3/5    07:08:09");
  CHECK(Texts{attack.Skin(), attack.Text("win_label"), attack.Skin("star")} ==
        Texts{"win", "loc_commander_battle_atk_win", "star2"});
  // The enemy alliance is named by its server, 9, and not by its own name "Wolves".
  CHECK(Texts{attack.Text("unionlabel1"), attack.Text("unionlabel2")} == Texts{"Iron", "loc_corps_war_enemy_corps(9)"});
  CHECK(attack.Node("player_label1").getTextColor() == brown);
  // The attacker is on the left, and the troops belong to him: own has no hero and one troop, so 1
  // row; the enemy has one hero, so 1 row.
  CHECK(Numbers{attack.RowCount("slider1"), attack.RowCount("slider2")} == Numbers{1, 1});
  CHECK_FALSE(attack.Shows("not_have_label"));

  const Seen defence = Battle(1);
  CHECK(Texts{defence.Skin(), defence.Text("fail_label")} == Texts{"fail", "loc_commander_battle_def_lose"});
  CHECK(defence.Text("unionlabel1") == "loc_corps_war_enemy_corps(9)");
  CHECK(defence.Node("player_label1").getTextColor() == red);
  CHECK(defence.Node("player_label2").getTextColor() == brown);
  // With the enemy attacking, his hero and the troop make 2 rows. The player's side has neither,
  // so its list is empty and the label for that case appears.
  CHECK(Numbers{defence.RowCount("slider1"), defence.RowCount("slider2")} == Numbers{2, 0});
  CHECK(defence.Shows("not_have_label"));
}

TEST_CASE_FIXTURE(WarReportGame, "a war report without its players shows nothing of the one that had its row") {
  OpenTab(reportTab, {.report = {{.reportId = 1, .attacker = own, .defender = enemy}}});
  Report().Press("tag", {.id = logTab});
  Answer<Protocol4206>();
  Report().Press("tag", {.id = reportTab});
  // On return to the tab the earlier report is drawn at once, before the request is answered. This
  // fills the row that the next reply uses again.
  CHECK(Battle(0).Says("Alice"));
  // This report has a point but no defender. The position proves that the row was drawn anew, and
  // the name from its former content must be gone.
  Answer<Protocol4206>({.report = {{.reportId = 2, .pointId = point, .attacker = own}}});
  CHECK(Battle(0).Says("x:120"));
  CHECK_FALSE(Battle(0).Says("Alice"));
}

TEST_CASE_FIXTURE(WarReportGame, "an attacker's message in the war is read once, and not shown of a blocked player") {
  const Protocol4206Reply reply{
      .report = {{.reportId = 5, .attacker = enemy, .defender = own, .leaveMsg = LeaveMessage{"Boo"}}}};
  OpenTab(reportTab, reply);
  CHECK(Battle(0).Skin("leave_word_anim") == "unread1");
  Battle(0).Press("du");
  // The first press marks the message as read without waiting for a reply, so the second one sends
  // nothing and a single 1518 is left.
  Battle(0).Press("du");
  CHECK(war.report[0].leaveMsg->read);
  CHECK(WaitingRequests() == Numbers{1518});

  // The block is looked up by the sender's id when the row is drawn: the same unread message in
  // the same reply now has no sign.
  gChatData.shieldMap[ingrid] = {};
  OpenTab(reportTab, reply);
  CHECK_FALSE(Battle(0).Shows("leave_word_anim"));
}

TEST_CASE_FIXTURE(WarReportGame, "the war's log has the days of UTC and the device's time of day") {
  // In the POSIX form of a zone the sign is reversed, so "-2" means two hours ahead of UTC.
  const InZone twoHoursAhead("XXX-2");
  // The entries come unsorted and have to be shown newest first. 23:50 UTC on 5 March is 01:50 on
  // the device, but it stays under 3/5 because days are split by UTC.
  OpenTab(logTab, {.logs = {{At("2030-03-05 23:50:00"), "loc_corps_war_self_atk", {"Carol", "7"}},
                            {At("2030-03-06 00:20:00"), "loc_other", {"Carol", "7"}},
                            {At("2030-03-06 00:10:00"), "loc_corps_war_self_lose_point", {"Ingrid", "7"}}}});
  Texts lines;
  for (int64_t index = 0; index < Report().RowCount("slider_log"); ++index) {
    const Seen row = Report().Row(index, "slider_log");
    // The row's animation names its kind, and the label to read is that name plus "_label". The
    // decoration that closes each day has no text and becomes "-".
    lines.push_back(row.Animation() == "decorate" ? "-" : row.Text(row.Animation() + "_label"));
  }
  // The "7" is turned into the point's name and position only for the known texts. Their order
  // differs: the attack has the player first, the lost point has him last, and "loc_other" gets no
  // values.
  CHECK(lines == Texts{"3/6", "[02:20:00]loc_other",
                       "[02:10:00]loc_corps_war_self_lose_point(loc_corps_war_point_name_7,120,340,Ingrid)", "-", "3/5",
                       "[01:50:00]loc_corps_war_self_atk(Carol,loc_corps_war_point_name_7,120,340)", "-"});
}

}  // namespace game
