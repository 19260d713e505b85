/*
 * Plays through the mine's windows by pressing nodes and answering requests by hand, then checks
 * what is drawn, kept in gOreData or sent. MineWindows fills the tables; Open brings up the map,
 * Enter goes from it into a land, and Tap opens the popup of one of that land's points. Numbers
 * such as 4302 name requests that are still waiting, so an empty list shows that a press has sent
 * nothing. Message 24300 is news that the server sends unasked. The reports need no map and are
 * opened by OpenReports.
 */
#include "core/timeutils.h"
#include "host/small/screen/display.h"
#include "records/army/window_899_player_info_embattle.h"
#include "records/modes/data_ore.h"
#include "records/player/data_player.h"
#include "screens/modes/mine/ore_land.h"
#include "screens/modes/mine/window_771_ore_point_info.h"
#include "tables/ct_battle_config.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_mine.h"
#include "tables/ct_mine_craze.h"
#include "tests/support/battles.h"
#include "tests/support/screens.h"

namespace game {
namespace {

namespace small = host::small;

// Rounded up to whole milliseconds, because a wait cut short would end while the map still moves,
// and presses are ignored until it stands.
constexpr auto animationTime = std::chrono::ceil<milliseconds>(small::animationTime);

// Gives the cases a common start and helpers that join a press to the replies it waits for, so
// that a case spells out just the requests it is about.
struct MineWindows : Game {
  static constexpr int64_t rival = 2002;

  MineWindows() {
    GivenRows<ct_function_unlock>({{.ID = FUNC_UNLOCK_TYPE::ore, .unlock = 1, .open = 1}});
    // The last column is the land. The second one gives land 1 its 04:00:00 in the popup, and the
    // 4 that begins land 3's row is its yield per minute before magnification.
    GivenRows<ct_mine>({{1, 4, 0, 1}, {2, 6, 500, 2}, {4, 8, 501, 3}});
    GivenRows<ct_mine_craze>({{.production_magnification = 2, .id = 1}, {.production_magnification = 3, .id = 2}});
    GivenRows<ct_battle_config>({{.id = 249, .value = "5"},
                                 {.id = 250, .value = "30"},
                                 {.id = 251, .value = "10"},
                                 {.id = 252, .value = "60"},
                                 {.id = 254, .value = "3"},
                                 {.id = 255}});
    // Reaches the 500 in land 2's row and misses the 501 in land 3's by one, so the first test
    // finds the two lands drawn differently.
    gPlayerData.maxPower = 500;
    // The formation window is replaced, so the tests read the parameters it was opened with and
    // call its callback themselves instead of playing through it.
    StandInFor(WindowId::PlayerInfoEmbattle);
  }

  static milliseconds Now() { return timeutils::ServerTime(); }
  // Each holding lasts one hour from its start, and `since` moves that start into the past: 1h -
  // 5s leaves five seconds, and 2h makes a holding that ended an hour ago. The 55 is the amount
  // gathered so far according to the server.
  static MinePoint Held(int64_t land, int64_t id, int64_t holder = playerId, seconds since = 0s, int64_t attack = 0) {
    const PlayerWithAlliance player{.player = PlayerSummary{.playerId = holder, .name = "Ben", .serverId = 7}};
    return {land, id, MineOccupier{player, TimingRecord{Now() - since, 1h}, 55, attack}};
  }
  // The map's data comes in two replies, the mine's state and then the formation. The latter puts
  // heroes 31 and 32 into places 4 and 5, which the test of the healing countdown relies on.
  static Seen Open(const Protocol4310Reply& reply = {.gatherCount = MineCounter{1}}) {
    OpenOreMainWindow();
    Answer<Protocol4310>(reply);
    Answer<Protocol4300>({.attack = {{4, 31}, {5, 32}}});
    return Seen(WindowId::OreMain);
  }
  // Looks the node up anew at each call, so a test can use it before and after the map has changed
  // its land.
  static Seen OnMap(std::string_view node) { return Seen(WindowId::OreMain).At("map").At(node); }
  // Waits for the animation after the reply, since a press made while the map moves would be lost.
  // For land 3 this arrives at page 1.
  static void Enter(int64_t land, const Protocol4302Reply& reply = {}) {
    OnMap(fmt::format("land{}", land)).Press("qianwang");
    Answer<Protocol4302>(reply);
    Wait(animationTime);
  }
  // For a press that should bring up a popup. Where none may open, a test presses "jianzhu" itself
  // and checks that the window is missing.
  static Seen Tap(std::string_view point) {
    OnMap(point).Press("jianzhu");
    return Seen(WindowId::OrePointInfo);
  }
  // Checks the wording before it agrees, so a dialog that names the wrong lands fails the test
  // even if the right request follows.
  static void Confirm(std::string_view question) {
    CHECK(Seen(WindowId::ConfirmDialog).Says(question));
    Seen(WindowId::ConfirmDialog).Press("confirm");
  }
};

TEST_CASE_FIXTURE(MineWindows, "the mine's map goes into a land and back, but not while it moves") {
  const Seen window = Open({.gather = Held(2, ownOrePlaceId)});
  CHECK(OnMap("land2").Text("name_label") == "loc_armoury_2{C=#77E24D}loc_armoury_occupying");
  CHECK(Texts{OnMap("land2").Animation(), OnMap("land3").Animation()} == Texts{"ordinary", "unlocked"});
  CHECK(OnMap("land1").Text("fight_number_label") == "loc_guild_none");
  Wait(animationTime);
  CHECK(CountEvents(host::EVENT_TYPE::e_event_trigger_event_enter_ore_main_ui) == 1);

  OnMap("land2").Press("qianwang");
  // Land 2 has no pages to turn, so it asks for page 0, whereas land 3 counts its pages from 1.
  CHECK(Answer<Protocol4302>().page == 0);
  window.Press("back");
  // The map is still on its way into the land, so the press on "back" did nothing and the player
  // stays in land 2.
  CHECK(gOreData.lastLand == 2);
  CHECK(window.Skin() == "common");
  Wait(animationTime);
  window.Press("back");
  CHECK(gOreData.lastLand == 0);
  CHECK(window.Animation("map") == "land2_return");
  // Pressed during the way back: lastLand is already 0, but the map must stand still before
  // another land can be entered.
  OnMap("land1").Press("qianwang");
  CHECK(WaitingRequests().empty());

  // Ignored for the same reason. After the wait the same press closes the window, as there is no
  // land left to go back from.
  window.Press("back");
  CHECK(IsWindowShow(WindowId::OreMain));
  Wait(animationTime);
  window.Press("back");
  CHECK_FALSE(IsWindowShow(WindowId::OreMain));
}

TEST_CASE_FIXTURE(MineWindows,
                  "the pages of the last land go round, and the player comes back to the one he has left") {
  // A leftover that entering from the overview must not use: land 3 opens at page 1. The page is
  // taken up again when the window is reopened inside the land, as at the end of this test.
  gOreData.lastPage = 7;
  const Seen window = Open();
  Enter(3);
  CHECK(gOreData.lastPage == 1);
  window.Press("double");  // which is this one
  window.Press("shang");
  // Back from page 1 leads to the last page, 24, and forward from 24 leads to 1 again.
  CHECK(Answer<Protocol4302>({.currCrazePage = 0}).page == 24);
  window.Press("double");  // which is none
  window.Press("xia");
  CHECK(Answer<Protocol4302>({.currCrazePage = 2}).page == 1);
  CHECK(window.Shows("double_number"));
  CHECK_FALSE(window.Shows("double_time"));

  window.Press("double");
  Answer<Protocol4302>({.currCrazePage = 2, .currCrazeEndAt = Now() + 3s});
  CHECK(window.Shows("double_time"));
  CHECK(OnMap("build3_anim6").Animation() == "effect");
  // The end lies three seconds ahead, so it has passed by now, and the window has asked once for
  // the page that it shows, without a press.
  Wait(10s);
  CHECK(WaitingRequests() == Numbers{4302});
  CHECK(Answer<Protocol4302>().page == 2);

  // Closed while inside land 3, so the next opening goes straight there and asks for page 2
  // without a press on the land.
  CloseWindow(WindowId::OreMain);
  Open();
  CHECK(Answer<Protocol4302>().page == 2);
  CHECK(window.Text("back_anim/btn_label") == "loc_armoury_3_page(2)");
}

TEST_CASE_FIXTURE(MineWindows, "the next page that produces more is asked for until the server has named it") {
  Open();
  Enter(3, {.currCrazeEndAt = Now() + 5s});
  // After six seconds in all, the five that the reply left are over and a request is waiting,
  // which is then refused.
  Wait(2s);
  Wait(4s);
  Refuse<Protocol4302>();
  // A refusal is not repeated at once: after five seconds nothing has been sent, and after twelve
  // the request is there again.
  Wait(5s);
  CHECK(WaitingRequests().empty());
  Wait(7s);
  // An end that already lies in the past ends the asking. Were it taken as a page that has just
  // run out, each such reply would bring another request.
  Answer<Protocol4302>({.currCrazeEndAt = Now() - 1s});
  Wait(1min);
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(MineWindows, "a page turns when it is known who holds its points") {
  gPlayerData.maxPower = 501;
  const Seen window = Open();
  Enter(3);
  window.Press("xia");
  // The label keeps the old page until the reply comes, so the page number and the points on the
  // map belong together.
  CHECK(window.Text("back_anim/btn_label") == "loc_armoury_3_page(1)");
  // A page holds six points, so id 7 is the first one of page 2 and is drawn at build3_anim1.
  Answer<Protocol4302>({.point = {Held(3, 7, rival)}});
  CHECK(window.Text("back_anim/btn_label") == "loc_armoury_3_page(2)");
  Tap("build3_anim1");
  CHECK(IsWindowShow(WindowId::OrePointInfo));
  CloseWindow(WindowId::OrePointInfo);

  PushEvent(loadingQueueFinished);  // of a connection that has come back
  // The points are not answered after the reconnection. Those already on the map have to stay
  // usable, also when one of them is drawn anew.
  Answer<Protocol4310>();
  PushEvent(OrePointRefresh{1});
  Tap("build3_anim1");
  CHECK(IsWindowShow(WindowId::OrePointInfo));
}

TEST_CASE_FIXTURE(MineWindows,
                  "while a page turns, the mine fetches its points anew, and not those of the one before") {
  gPlayerData.maxPower = 501;
  const Seen window = Open();
  Enter(3);
  window.Press("xia");
  PushEvent(loadingQueueFinished);
  Answer<Protocol4310>();
  Answer<Protocol4300>();
  // One request comes from the press and one from the reconnection. Both must name page 2; if the
  // second asked for page 1, its reply could put the old points under the new page.
  CHECK(Answer<Protocol4302>().page == 2);
  CHECK(Answer<Protocol4302>().page == 2);
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(MineWindows, "each tap turns a page, also before the points of the last one have come") {
  const Seen window = Open();
  Enter(3);
  window.Press("xia");
  window.Press("xia");
  CHECK(Answer<Protocol4302>().page == 2);
  // Counts from page 3, which was asked for last, and not from page 2, which has just arrived.
  // Otherwise this tap would ask for page 3 a second time.
  window.Press("xia");
  CHECK(Answer<Protocol4302>().page == 3);
  CHECK(Answer<Protocol4302>().page == 4);
  CHECK(window.Text("back_anim/btn_label") == "loc_armoury_3_page(4)");
}

TEST_CASE_FIXTURE(MineWindows, "when a page is refused, the player goes on from the one that he sees") {
  const Seen window = Open();
  Enter(3);
  window.Press("xia");
  Refuse<Protocol4302>();
  Tap("build3_anim1");
  CHECK(IsWindowShow(WindowId::OrePointInfo));
  CloseWindow(WindowId::OrePointInfo);
  // The refused turn has not moved the count, so this asks for page 2 again and not for page 3.
  window.Press("xia");
  CHECK(Answer<Protocol4302>().page == 2);
}

TEST_CASE_FIXTURE(MineWindows, "a page that comes after all, when it was given up, can be used") {
  const Seen window = Open();
  Enter(3);
  window.Press("xia");
  // Long enough for the window to stop waiting for the page. The reply that follows must still
  // leave points that can be tapped.
  Wait(21s);
  Answer<Protocol4302>();
  Tap("build3_anim1");
  CHECK(IsWindowShow(WindowId::OrePointInfo));
}

TEST_CASE_FIXTURE(MineWindows, "a point shows who holds it") {
  const Seen window = Open({.gather = Held(3, 2)});
  // The skin of the point, the skin of its base and its label, compared together so that a
  // mismatch between them shows up.
  const auto lookOf = [](const char* node) {
    const Seen point = OnMap(node);
    return Texts{point.Skin(), point.Skin("base_anim"), point.Text("name_label")};
  };
  // On land 1 the first node is the player's own place, so ids start at the second: id 1 is
  // build1_anim2 and id 2 is build1_anim3. The entry for id 2 has no holder and is drawn as
  // ruined. On land 3 the ids of page 1 match the node numbers.
  Enter(1, {.point = {Held(1, 1, rival, 0s, 2), {.type = 1, .id = 2}}});
  CHECK(lookOf("build1_anim1") == Texts{"green", "blue", "loc_armoury_1_empty"});
  CHECK(lookOf("build1_anim2") == Texts{"red", "red", "loc_armoury_others(7,Ben)"});
  CHECK(lookOf("build1_anim3") == Texts{"white", "white", "loc_armoury_1_ruined"});
  CHECK(OnMap("build1_anim2").Shows("lose_label"));
  OnMap("build1_anim2").Press("jianzhu");
  CHECK(LastToast() == "loc_armoury_lose_tips");
  CHECK_FALSE(IsWindowShow(WindowId::OrePointInfo));
  // Open gave no refreshes here, so the press ends in a toast and no request is sent.
  window.Press("shuaxin");
  CHECK(LastToast() == "刷新次数已用完");
  CHECK(WaitingRequests().empty());

  window.Press("back");
  Wait(animationTime);
  Enter(3, {.point = {Held(3, 2, playerId, 10min)}});
  CHECK(lookOf("build3_anim1") == Texts{"white", "blue", "loc_armoury_3_empty"});
  CHECK(lookOf("build3_anim2").back().starts_with("loc_armoury_mine(00:"));
  // The rival now holds the player's point, so his gathering is over: the point turns red and the
  // panel with his progress goes away too.
  ServerSends(24300, Message24300{Held(3, 2, rival)});
  Wait(2s);
  CHECK(lookOf("build3_anim2") == Texts{"red", "red", "loc_armoury_others(7,Ben)"});
  CHECK_FALSE(window.Shows("collect_tips"));
}

TEST_CASE_FIXTURE(MineWindows, "the player's gathering counts on from what the server has said, until he gives it up") {
  const Seen panel = Open({.gather = Held(3, 8, playerId, 30min - 1s)}).At("collect_tips");
  // Id 8 lies on page 2, so with this page marked its yield is magnified.
  gOreData.isDoublePageKnown = true;
  gOreData.curDoublePage = 2;
  // Until the first second has passed, the panel shows the figures of the record itself, 55 and
  // one hour.
  CHECK(Texts{panel.Text("number_label"), panel.Text("time_label")} == Texts{"55", "01:00:00"});
  Wait(1s);
  // Now 30 of the 60 minutes are over: 30 times 4 a minute times the magnification 3 is 360, and
  // half an hour is left.
  CHECK(Texts{panel.Text("number_label"), panel.Text("time_label")} == Texts{"360", "00:30:00"});
  CHECK(panel.Node("exp_progress").getContentSize().width == 64);
  // News of somebody else's point on the same page, which must not replace the player's own
  // gathering in the panel.
  ServerSends(24300, Message24300{Held(3, 9, rival)});
  PushEvent(OrePointRefresh{8});  // which draws it anew
  CHECK(Texts{panel.Text("number_label"), panel.Text("time_label")} == Texts{"360", "00:30:00"});

  panel.Press("guanbi");
  Confirm("loc_armoury_leave_mine_tips(loc_armoury_3)");
  CHECK(WaitingRequests() == Numbers{4306});
}

TEST_CASE_FIXTURE(MineWindows, "only the counter of what the player looks at comes back") {
  const Seen window = Open({.refreshCount = MineCounter{3, Now() + 2s}, .atkCount = MineCounter{9, Now() + 2s}});
  Wait(3s);
  // Both counters were due after two seconds, but on the overview just the refreshes go up, from 3
  // to 4. In land 3 it is the other way round: the challenges go from 9 to 10.
  CHECK(Numbers{gOreData.refresh.remain, gOreData.challenge.remain} == Numbers{4, 9});
  Enter(3);
  Wait(1s);
  CHECK(Numbers{gOreData.refresh.remain, gOreData.challenge.remain} == Numbers{4, 10});
  CHECK(window.Text("recovery_label") == "loc_armoury_war_times_revloc_armoury_recovery_max");
}

TEST_CASE_FIXTURE(MineWindows, "a gathering that only the server gives back is not refused after its time") {
  const Seen window = Open({.gatherCount = MineCounter{0, Now() + 3s}});
  Wait(4s);
  // The window does not add the gathering itself when the time is up but asks for the mine's state
  // again. The new due time, an hour ahead, keeps it from asking once more within the next minute.
  Answer<Protocol4310>({.gatherCount = MineCounter{1, Now() + 1h}});
  Answer<Protocol4300>();
  CHECK(gOreData.gather.remain == 1);
  Wait(1min);
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(MineWindows, "a counter that is full waits for nothing") {
  // Five is the full count, so the hour given with it is disregarded and the label shows the
  // maximum instead of a countdown.
  const Seen window = Open({.refreshCount = MineCounter{5, Now() + 1h}});
  Enter(1);
  Wait(2s);
  CHECK(window.Text("recovery_label") == "loc_armoury_recovery_countdownloc_armoury_recovery_max");
}

TEST_CASE_FIXTURE(MineWindows, "the formation's button counts down until its last hero is healed") {
  const seconds now = timeutils::Now();
  // Hero 99 is not in the formation, so his hour does not count yet. Of 31 and 32 the later one
  // decides, which gives four seconds.
  gHeroData.woundHeroes = {{31, 0, now, 2s}, {32, 0, now, 4s}, {99, 0, now, 1h}};
  const Seen window = Open();
  CHECK(window.Text("soldier_add/name_label2") == "00:00:04");
  CHECK(window.Shows("soldier_add/reddot"));
  // Puts hero 99 into the formation. One second later the button follows his hour and shows
  // 00:59:59, so the formation is read again as time goes on.
  gOreData.attackList[5] = 99;
  Wait(1s);
  CHECK(window.Text("soldier_add/name_label2") == "00:59:59");
  gOreData.attackList[5] = 32;
  Wait(3s);
  CHECK(window.Text("soldier_add/name_label2") == "loc_troops_setting");
  // Heroes 31 and 32 are healed after four seconds and taken off the list, which leaves hero 99.
  CHECK(gHeroData.woundHeroes.size() == 1);
}

TEST_CASE_FIXTURE(MineWindows, "to gather elsewhere, the player is asked and leaves his point first") {
  Open({.gather = Held(3, 2), .gatherCount = MineCounter{0}});
  Enter(1);
  const Seen popup = Tap("build1_anim1");
  CHECK(popup.Animation() == "collect");
  CHECK(popup.Text("time_label") == "04:00:00");
  popup.Press("caiji");
  // Without a gathering left, the toast comes before the question, so the player is not asked to
  // give up a point for nothing.
  CHECK(LastToast() == "loc_armoury_attack_max");

  gOreData.gather.remain = 1;
  popup.Press("caiji");
  Seen(WindowId::ConfirmDialog).Press("quxiao");
  CHECK_MESSAGE(IsWindowShow(WindowId::OrePointInfo), "he has not chosen anything yet");
  popup.Press("caiji");
  Confirm("loc_armoury_change_mine_tips(loc_armoury_3,loc_armoury_1)");
  // The new gathering is not requested together with the leaving. Its request, 4303, follows once
  // 4306 has been answered.
  CHECK(WaitingRequests() == Numbers{4306});
  Answer<Protocol4306>();
  CHECK_MESSAGE(!IsWindowShow(WindowId::OrePointInfo), "another tap would end the gathering that this one begins");
  CHECK(Answer<Protocol4303>().type == 1);
}

TEST_CASE_FIXTURE(MineWindows,
                  "who is about to leave his point is not asked again, or he would end his next gathering") {
  const Seen panel = Open({.gather = Held(3, 2), .gatherCount = MineCounter{2}}).At("collect_tips");
  Enter(1);
  Tap("build1_anim1").Press("caiji");
  // The request to leave is now waiting. Each of the two subcases tries to ask again during that
  // time, from the popup and from the panel.
  Confirm("loc_armoury_change_mine_tips(loc_armoury_3,loc_armoury_1)");
  SUBCASE("on the map") { Tap("build1_anim1").Press("caiji"); }
  SUBCASE("in the panel") { panel.Press("guanbi"); }
  CHECK_FALSE(IsWindowShow(WindowId::ConfirmDialog));
  Answer<Protocol4306>();
  // Exactly one request to gather follows. A second 4306 here would end the gathering that it
  // begins.
  CHECK(WaitingRequests() == Numbers{4303});
  CHECK_FALSE(IsScreenBlocked());
}

TEST_CASE_FIXTURE(MineWindows, "a late reply to leaving a point costs nobody the gathering that he has begun since") {
  const auto isAskedAt = [&](const char* point) {
    Tap(point).Press("caiji");
    return Seen(WindowId::ConfirmDialog);
  };
  Open({.gather = Held(3, 2), .gatherCount = MineCounter{2}});
  Enter(1);
  isAskedAt("build1_anim1").Press("confirm");
  // Taken out of the queue so that its reply can be delivered later. After the timeout the player
  // is free to ask again.
  const small::SentRequest late = TakeRequest(4306);
  Wait(requestTimeout);
  const Seen question = isAskedAt("build1_anim1");
  SUBCASE("as that reply leads him there, while he is asked once more") {
    small::DeliverReply(late, host::pb::encodeAny(Protocol4306Reply{}));
    Answer<Protocol4303>({.gatherCount = MineCounter{1}});
    ServerSends(24300, Message24300{Held(1, ownOrePlaceId)});
    // The question dates from before the new gathering, so agreeing to it must not send 4306 any
    // more.
    question.Press("confirm");
  }
  SUBCASE("as he has asked once more, and was led there by that") {
    question.Press("confirm");
    Answer<Protocol4306>();
    Answer<Protocol4303>({.gatherCount = MineCounter{1}});
    ServerSends(24300, Message24300{Held(1, ownOrePlaceId)});
    // The second attempt has already done the job, so this reply must not start another gathering.
    small::DeliverReply(late, host::pb::encodeAny(Protocol4306Reply{}));
  }
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(MineWindows, "who taps a point again before his gathering there begins is not led away") {
  Open({.gatherCount = MineCounter{2}});
  Enter(1);
  Tap("build1_anim1").Press("caiji");
  // Opened before the reply, so it still offers the point as free when the gathering there has
  // begun. Its press then just closes it.
  const Seen popup = Tap("build1_anim1");
  Answer<Protocol4303>({.gatherCount = MineCounter{1}});
  ServerSends(24300, Message24300{Held(1, ownOrePlaceId)});
  popup.Press("caiji");
  CHECK_FALSE(IsWindowShow(WindowId::ConfirmDialog));
  CHECK_FALSE(IsWindowShow(WindowId::OrePointInfo));
}

TEST_CASE_FIXTURE(MineWindows, "who gathers since the connection was lost is not asked to leave his point for itself") {
  Open({.gatherCount = MineCounter{2}});
  Enter(1);
  PushEvent(loadingQueueFinished);
  Answer<Protocol4310>({.gather = Held(1, ownOrePlaceId), .gatherCount = MineCounter{1}});
  Tap("build1_anim1").Press("caiji");  // on a map that still shows it as free
  CHECK_FALSE(IsWindowShow(WindowId::ConfirmDialog));
  CHECK_FALSE(IsWindowShow(WindowId::OrePointInfo));
}

TEST_CASE_FIXTURE(MineWindows, "who gathers already can move on, although the reply to that start was lost") {
  Open({.gatherCount = MineCounter{2}});
  Enter(1);
  Tap("build1_anim1").Press("caiji");
  // Drops the request, so the start is known just from the server's message. The reply still owed
  // must not keep the player from leaving.
  TakeRequest(4303);
  ServerSends(24300, Message24300{Held(1, ownOrePlaceId)});
  LeaveOrePoint({}, /*nextLand=*/3);
  Confirm("loc_armoury_change_mine_tips(loc_armoury_1,loc_armoury_3)");
  CHECK(WaitingRequests() == Numbers{4306});
}

TEST_CASE_FIXTURE(MineWindows, "a gathering can be given up although the reply to its start is late or lost") {
  const Seen panel = Open({.gatherCount = MineCounter{2}}).At("collect_tips");
  Enter(1);
  Tap("build1_anim1").Press("caiji");
  ServerSends(24300, Message24300{Held(1, ownOrePlaceId)});
  panel.Press("guanbi");
  Confirm("loc_armoury_leave_mine_tips(loc_armoury_1)");
  // The start is still unanswered, and the request to leave goes out beside it.
  CHECK(WaitingRequests() == Numbers{4303, 4306});
}

TEST_CASE_FIXTURE(MineWindows, "who seizes a point leaves his own, even if he has none, and who loots keeps it") {
  Open();
  Enter(3, {.point = {Held(3, 1, rival)}});
  const Seen popup = Tap("build3_anim1");
  CHECK(popup.Animation() == "fight");
  // 480 an hour is 4 a minute times 60, magnified by 2.
  CHECK(popup.Text("speed_label").ends_with("}loc_armoury_speed_per_hour(480)"));
  // The holder is unchanged, so the popup stays usable. A different rival would close it at the
  // next press, as a later test shows.
  ServerSends(24300, Message24300{Held(3, 1, rival, 10s)});  // the same rival, whom somebody else has looted
  popup.Press("qiang");
  Answer<Protocol4300>();
  CHECK(ParamsOf<PlayerInfoEmbattleParams>().emBattleType == EmBattleType::Ore);
  CloseWindow(WindowId::PlayerInfoEmbattle);
  // Seizing sends 4306 first although the player holds no point. If that is refused, nothing
  // follows; once it is answered, the formation is fetched. Looting above fetched the formation
  // straight away.
  popup.Press("zhanling");
  Refuse<Protocol4306>();
  CHECK(WaitingRequests().empty());
  popup.Press("zhanling");
  Answer<Protocol4306>();
  CHECK(WaitingRequests() == Numbers{4300});
}

TEST_CASE_FIXTURE(MineWindows, "who chooses another rival before the formation opens attacks that one") {
  GivenBattle();
  Open();
  Enter(3, {.point = {Held(3, 1, rival), Held(3, 2, rival + 1)}});
  for (const char* point : {"build3_anim1", "build3_anim2"}) Tap(point).Press("qiang");
  for (int replies = 0; replies < 2; ++replies) Answer<Protocol4300>({.attack = {{4, 31}}});
  // Both choices wait for a formation of their own. The attack must go to id 2, chosen last, even
  // though the first reply belongs to the earlier choice.
  ParamsOf<PlayerInfoEmbattleParams>().callback();
  CHECK(Answer<Protocol4304>().id == 2);
}

TEST_CASE_FIXTURE(MineWindows, "a rival whom a search has replaced below the popup is not attacked unseen") {
  const Seen window = Open({.refreshCount = MineCounter{3}});
  Enter(1, {.point = {Held(1, 1, rival)}});
  window.Press("shuaxin");
  const Seen popup = Tap("build1_anim2");
  // The search was sent before the popup opened, and its reply puts another rival on the same
  // point. The press then closes the popup instead of attacking somebody the player has not seen.
  Answer<Protocol4302>({.point = {Held(1, 1, rival + 1)}});
  popup.Press("qiang");
  CHECK(WaitingRequests().empty());
  CHECK_FALSE(IsWindowShow(WindowId::OrePointInfo));
}

TEST_CASE_FIXTURE(MineWindows, "a point's popup closes when the holding that it shows is over") {
  Open();
  Enter(1, {.point = {Held(1, 1, rival, 1h - 5s), Held(1, 2, rival, 2h)}});
  Tap("build1_anim2");
  Wait(6s);
  CHECK_FALSE(IsWindowShow(WindowId::OrePointInfo));
  // This holding was over before the popup opened, so no end falls into the time it is shown and
  // it stays.
  Tap("build1_anim3");
  Wait(2s);
  CHECK(IsWindowShow(WindowId::OrePointInfo));
}

TEST_CASE_FIXTURE(MineWindows, "a point's popup stands left of it, unless the screen ends there") {
  small::LayoutNode("munition_sfactory_build_btn_tips.ani", "board").size = host::Size{200, 100};
  const struct {
    // The corner lies 30 beside the point. From 400 the board, 200 wide, reaches from 370 back to
    // 170. From 100 it would begin at -130, so it stands to the right, from 130 to 330, and its
    // lower edge moves down from 350 to 260.
    Offset point, corner;
    double anchorX;
    host::Point inside, outside;
  } cases[] = {{{400, 100}, {370, 100}, 1, {180, 190}, {380, 150}},
               {{100, 350}, {130, 260}, 0, {320, 270}, {120, 270}}};
  for (const auto& [point, corner, anchorX, inside, outside] : cases) {
    OpenWindow(OrePointInfoParams{1, 1, OrePointState::Free, false, point});
    const Seen popup(WindowId::OrePointInfo);
    CHECK(popup.Node("board").getAnchorPoint().x == anchorX);
    // The popup's position is relative to the middle of the screen, while the cases are given from
    // its corner.
    CHECK(popup.Node().getPosition().x + GetScreenCenter().x == corner.x);
    CHECK(popup.Node().getPosition().y + GetScreenCenter().y == corner.y);
    small::TouchScreen(inside);
    CHECK(IsWindowShow(WindowId::OrePointInfo));
    small::TouchScreen(outside);
    CHECK_FALSE(IsWindowShow(WindowId::OrePointInfo));
  }
}

// Reports

MineReportBattle Battle(int64_t attacker, int64_t defender, int64_t winner) {
  const auto side = [](int64_t id) {
    return PlayerWithAlliance{.player = PlayerSummary{.playerId = id, .name = PlayerText(std::to_string(id))}};
  };
  return {.winnerId = winner, .attacker = side(attacker), .defender = side(defender)};
}

// The window is opened by the callback of the request, so 4307 has to be answered before the
// window can be looked up.
Seen OpenReports(const std::vector<ZULMineRecord>& reports) {
  RequestOreIntelligence([] { OpenWindow(WindowId::OreReport); });
  Answer<Protocol4307>({reports});
  return Seen(WindowId::OreReport);
}

TEST_CASE_FIXTURE(MineWindows, "a gathering's report says how it has ended") {
  const auto lost = Battle(rival, playerId, rival), won = Battle(rival, playerId, playerId);
  // The outcome is the card's animation, its skin and its label. Type 1 follows the winner. Type 2
  // is a failure, and a battle makes it "open". Type 3 stays "empty" even with a battle, though a
  // lost one turns it into a failure.
  const struct {
    int64_t type;
    std::optional<MineReportBattle> battle;
    Texts outcome;
  } cases[] = {
      {3, {}, {"victory", "empty", "loc_armoury_obtain_finish"}},
      {2, {}, {"fail", "empty", "loc_armoury_obtain_over"}},
      {2, lost, {"fail", "open", "loc_armoury_obtain_over"}},
      {1, lost, {"fail", "open", "loc_battle_log_you_lose"}},
      {1, won, {"victory", "open", "loc_battle_log_you_win"}},
      {3, lost, {"fail", "empty", "loc_armoury_obtain_finish"}},
  };
  for (const auto& [type, battle, outcome] : cases) {
    ZULMineRecord report{.recordId = 1, .recordAt = Now() - 1h - 5s, .type = type};
    if (battle) report.battle = *battle;
    const Seen card = OpenReports({report}).Row(0).At("res_anim");
    const Seen shown = card.At("settle_accounts_btn");
    // Victory and failure have labels of their own, so the expected animation decides which one is
    // read.
    CHECK(Texts{shown.Animation(), shown.Skin(), shown.Text(outcome[0] == "fail" ? "fail_label" : "win_label")} ==
          outcome);
    CHECK(card.Text("log_time_label") == "loc_report_time(1loc_hour_long5loc_second_long)");
    CHECK(card.Skin("build_icon") == "build1");
  }
}

TEST_CASE_FIXTURE(MineWindows, "a report unfolds to its battle with the player's side first, and stays so") {
  MineReportBattle defence = Battle(rival, playerId, rival), attack = Battle(playerId, rival, playerId);
  // Both battles give troops to the attacker alone, so the side on which the one row appears tells
  // whether the sides were swapped.
  defence.attackArmies = attack.attackArmies = {{.ctArmyId = 101, .count = 30}};
  const LeaveMessage message{"mine"};
  const Seen window = OpenReports({{.recordId = 1, .type = 1, .battle = defence, .leaveMsg = message},
                                   {.recordId = 2, .battle = attack, .leaveMsg = message}});
  for (const bool isDefence : {true, false}) {
    window.Row(0).Press("xiangqing");
    const Seen log = window.Row(0).At("res_anim/battle_log");
    CHECK(Texts{log.Text("player_label1"), log.Text("player_label2")} == Texts{"1001", "2002"});
    // The player is on the first side in both. As the defender he has his rival's troops opposite
    // in slider2; as the attacker he has his own in slider1.
    CHECK(Numbers{log.RowCount("slider1"), log.RowCount("slider2")} == (isDefence ? Numbers{0, 1} : Numbers{1, 0}));
    CHECK(log.Shows("leave_word_anim") == isDefence);
    CHECK(log.Shows("play_label"));
    CHECK_FALSE(log.Shows("play_anim"));
    window.Press("tag", {.id = 2});
  }
  window.Press("tag", {.id = 1});
  window.Row(0).Press("du");
  CHECK(Answer<Protocol1518>().reportId == 1);
  CHECK(gOreData.gatherLogList.front().leaveMsg->read);
  CloseWindow(WindowId::OreReport);
  // Fetched and opened again during the same visit, the report is still unfolded. Closing the
  // mine's main window folds it, as the next test shows.
  CHECK(OpenReports({{.recordId = 1, .type = 1, .battle = defence}}).Row(0).At("res_anim").Skin() == "open");
  CHECK(OpenReports({}).Skin() == "empty");
}

TEST_CASE_FIXTURE(MineWindows, "a report that was unfolded is folded again on the next visit to the mine") {
  const ZULMineRecord report{.recordId = 1, .type = 1, .battle = Battle(rival, playerId, rival)};
  Open();
  OpenReports({report}).Row(0).Press("xiangqing");
  CloseWindow(WindowId::OreReport);
  CloseWindow(WindowId::OreMain);
  Open();
  CHECK(OpenReports({report}).Row(0).At("res_anim").Skin() == "ordinary");
}

TEST_CASE_FIXTURE(MineWindows, "the mine's new reports and places are there once a lost connection is back") {
  const ZULMineRecord defence{.recordId = 1, .type = 1, .battle = Battle(rival, playerId, rival)};
  const Seen reports = OpenReports({defence});
  reports.Row(0).Press("xiangqing");
  PushEvent(loadingQueueFinished);
  Answer<Protocol4307>({{defence, {.recordId = 2, .recordAt = Now(), .type = 3}}});
  CHECK(reports.RowCount() == 2);
  // The new report comes first and moves the old one to row 1. The unfolded state moves along, so
  // it belongs to the report and not to the row.
  CHECK(reports.Row(1).At("res_anim").Skin() == "open");
  CloseWindow(WindowId::OreReport);

  OpenWindow(WindowId::OreRank);
  const Seen ranking(WindowId::OreRank);
  PushEvent(loadingQueueFinished);
  Answer<Protocol4308>({.rank = {{.rank = 1}}});
  // An empty reply follows the one with a row, and the list must keep that row.
  Answer<Protocol4308>();
  CHECK(ranking.RowCount("slider_res") == 1);
}

}  // namespace
}  // namespace game
