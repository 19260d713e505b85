/*
 * Checks the alliance's main window with its pages of members, applications and settings, and how
 * it follows the player's title. A test gives the player a title, opens the window, moves between
 * pages with the "tga" buttons and answers the requests this causes. Further changes then arrive
 * as server messages, as events or as a new fetch, and the window must redraw or leave a page that
 * the player may no longer see. Where a test has subcases, doctest runs it again from the top for
 * each, so shared lines before and after them hold for both paths.
 */
#include "core/timeutils.h"
#include "host/anim_node.h"
#include "host/small/platform.h"
#include "protocol/module_29_chat.h"
#include "screens/alliance/members/window_705_corps_member.h"
#include "tables/ct_player_frame.h"
#include "tests/screens/alliance/corps_screens_game.h"

namespace game {
namespace {

using enum CORPS_JOB_TYPE;

// The members stand deliberately out of display order. The lists sort by title, then by higher
// power, then by later login: Alice has title 2, "strong" has 2000 power, and the three with 1000
// follow as one hour ago, nine hours ago and no login time. The leader is shown apart from the
// rows.
std::vector<AllianceMember> SixMembers() {
  const milliseconds now = timeutils::ServerTime();
  return {{.memberId = 4, .memberName = "online", .title = 4, .power = 1000},
          {.memberId = 5, .memberName = "long ago", .title = 4, .power = 1000, .lastLoginTime = now - 9h},
          {.memberId = 6, .memberName = "lately", .title = 4, .power = 1000, .lastLoginTime = now - 1h},
          {.memberId = 2, .memberName = "leader", .title = 1},
          {.memberId = 7, .memberName = "strong", .title = 4, .power = 2000},
          {.memberId = Game::playerId, .memberName = "Alice", .title = 2}};
}

TEST_CASE_FIXTURE(CorpsScreensGame, "both lists of members have one order, and only the own marks the player") {
  constexpr uint32_t green = 0x35AF14FF;
  BecomeMember(member);
  const Seen own = Open(WindowId::CorpsMain);
  own.Press("tga", {.id = 2});
  // The press comes before the reply with the members, when there is no leader to show, and must
  // do no harm.
  own.Press("chakan");  // no leader is known yet
  CHECK_FALSE(own.Shows("tga3"));
  // The reply lists the player with title 2, and that alone brings up the third tab, though he
  // began as a plain member.
  Answer<Protocol3705>({.members = SixMembers()});
  CHECK(own.Shows("tga3"));
  const Seen visited = Open(CorpsMemberParams{Alliance(8), SixMembers()});

  for (const Seen& window : {own, visited}) {
    CHECK(window.Text("members/leader_anim/name_label") == "leader");
    CHECK(Column(window, "name_label") == Texts{"Alice", "strong", "lately", "long ago", "online"});
    // Row 2 is "lately" and row 4 is "online", whose missing login time is what turns the label
    // green.
    CHECK(window.Row(2).Node("login_label").getTextColor() != green);
    CHECK(window.Row(4).Node("login_label").getTextColor() == green);
  }
  CHECK(own.Row(1).Text("fight_label") == "loc_player_ce(2,000)");
  CHECK(visited.Row(1).Text("fight_label") == "loc_player_ce(2000)");
  CHECK(own.Row(0).Node("name_label").getTextColor() == green);
  CHECK(visited.Row(0).Node("name_label").getTextColor() != green);

  // Row 0 is the player himself, for whom no bubble opens; in the visited list row 1 is somebody
  // else.
  own.Press("confirm", {.row = 0});
  CHECK_FALSE(IsWindowShow(WindowId::CorpsBubble));
  visited.Press("confirm", {.row = 1});
  CHECK(Seen(WindowId::CorpsBubble).Animation() == "btn2");
}

TEST_CASE_FIXTURE(CorpsScreensGame, "a member without a frame does not wear that of the one whose row he takes") {
  GivenRows<ct_player_frame>({{.id = 1, .icon = "gold.png"}});
  BecomeMember(leader);
  const Seen window = Open(WindowId::CorpsMain);
  window.Press("tga", {.id = 2});
  AllianceMember framed{.memberId = 4, .title = 3};
  framed.headFrame = CosmeticRecord{1};
  Answer<Protocol3705>({.members = {framed}});
  CHECK(window.Row(0).Picture("player_anim/frame_below") == "gold.png");

  // The new member lands in the row that showed the gold frame. Rows are reused, so the default
  // picture has to be set explicitly, or gold.png would stay.
  SetCorpsMembers({{.memberId = 5, .title = 4}});
  PushEvent(EVENT_TYPE::e_event_type_corps_update_member_list);
  CHECK(window.Row(0).Picture("player_anim/frame_below") == "player_head_frame/frame_10000.png");
}

TEST_CASE_FIXTURE(CorpsScreensGame, "a demotion takes the player off the applications") {
  BecomeMember(assistant);
  SetCorpsMembers(SixMembers());
  SetCorpsRedPointInfo({{CORPS_RED_POINT_TYPE::apply, 3}});
  const Seen window = Open(WindowId::CorpsMain);
  CHECK(window.Shows("tga3/notify"));
  // Opening the tab clears its dot at once, and the empty page stands until the reply comes.
  window.Press("tga", {.id = 3});
  CHECK_FALSE(window.Shows("tga3/notify"));
  CHECK(window.Skin() == "apply_list_no");
  Answer<Protocol3718>({.apply = {{.applicantId = 11}, {.applicantId = 12}, {.applicantId = 13}}});
  // A second press on the open tab must not fetch the applications again.
  window.Press("tga", {.id = 3});
  CHECK(WaitingRequests().empty());
  // Applications are laid out two to a row. Three of them fill row 0 and half of row 1, whose
  // second place stays hidden.
  CHECK_FALSE(window.Row(1).Shows("res_anim2"));

  // The id picks the place within the row, so place 2 of row 0 is applicant 12. Once he is
  // refused, two remain and fit in one row.
  window.Press("shenqing", {.id = 2, .row = 0});
  Seen(WindowId::CorpsBubble).Press("jujue");
  const Protocol3713 sent = Answer<Protocol3713>();
  CHECK(sent.applicantId == 12);
  CHECK_FALSE(sent.join);
  CHECK(window.RowCount() == 1);

  // A bubble is left open on purpose: the demotion must close it together with the page it belongs
  // to.
  window.Press("shenqing", {.id = 1, .row = 0});
  ServerSends(13767, Message13767{.member = Member(playerId, elite)});
  CHECK(window.Skin() == "list_entrance");
  CHECK_FALSE(window.Shows("tga3"));
  CHECK_FALSE(IsWindowShow(WindowId::CorpsBubble));
}

TEST_CASE_FIXTURE(CorpsScreensGame, "the applications come and go with the player's title, however he hears of it") {
  BecomeMember(member);
  SetCorpsRedPointInfo({});
  const Seen window = Open(WindowId::CorpsMain);
  CHECK_FALSE(window.Shows("tga3"));
  // Fetching the alliance takes two replies, 3700 with the player's own record and then 3728. The
  // new title in the first brings up the tab.
  RequestCorpsInfo(corpsId);
  Answer<Protocol3700>({.alliance = Alliance(), .mine = Member(playerId, leader)});
  Answer<Protocol3728>();
  CHECK(window.Shows("tga3"));

  // The player stands on the applications page before either way of losing the title, so the
  // window also has to move him back to the entrance.
  window.Press("tga", {.id = 3});
  Answer<Protocol3718>();
  SUBCASE("by a message") {
    ServerSends(13762, Message13762{.newOwner = Member(carol, leader), .oldOwner = Member(playerId, member)});
  }
  SUBCASE("by a fetch") {
    RequestCorpsInfo(corpsId);
    Answer<Protocol3700>({.alliance = Alliance(), .mine = Member(playerId, member)});
    Answer<Protocol3728>();
  }
  CHECK(window.Skin() == "list_entrance");
  CHECK_FALSE(window.Shows("tga3"));
}

TEST_CASE_FIXTURE(CorpsScreensGame, "members and applications are those of now once a lost connection is back") {
  BecomeMember(leader);
  const Seen window = Open(WindowId::CorpsMain);
  SUBCASE("members") {
    window.Press("tga", {.id = 2});
    Answer<Protocol3705>({.members = {Member(carol, elite)}});
    // The end of the loading queue stands for the restored connection and makes the window fetch
    // its page anew. Of the six members five are rows, as the leader has a place of his own.
    PushEvent(loadingQueueFinished);
    Answer<Protocol3705>({.members = SixMembers()});
    CHECK(window.RowCount() == 5);
  }
  SUBCASE("applications, also when the tap on the tab was lost") {
    window.Press("tga", {.id = 3});
    // The request is taken but never answered, as if lost. The fetch after reconnecting must fill
    // the page nonetheless.
    TakeRequest(Protocol3718::protocolNumber);
    PushEvent(loadingQueueFinished);
    Answer<Protocol3718>({.apply = {{.applicantId = 11}, {.applicantId = 12}}});
    CHECK(window.Skin() == "apply_list");
    CHECK(window.Text("applications/number_label") == "2");
  }
}

TEST_CASE_FIXTURE(CorpsScreensGame, "only the last member dismisses, by the exact word") {
  BecomeMember(leader);
  const Seen window = Open(WindowId::CorpsMain);
  window.Press("tuichu");
  CHECK(LastToast() == "loc_guild_cant_dismiss_tips");

  // With one member left, the same button asks for the word instead of refusing.
  gCorpsData.corpsInfo.curNum = 1;
  window.Press("tuichu");
  const Seen question(WindowId::CorpsConfirm);
  question.Type("loc_guild_dismiss");
  CHECK(question.Skin("confirm_btn") == "blue_xc1");
  question.Press("quxiao");

  window.Press("tuichu");  // it begins empty again
  // One word differs in case, the other has a space at its end. The skin is checked before typing,
  // so the first round proves that the field was emptied and the second that the wrong case did
  // not enable the button.
  for (const char* word : {"LOC_guild_dismiss", "loc_guild_dismiss "}) {
    CHECK(question.Skin("confirm_btn") == "grey_xc1");
    question.Type(word);
    question.Press("confirm");
  }
  CHECK(LastToast() == "loc_guild_dismiss_tips");
  CHECK(WaitingRequests().empty());
  question.Type("loc_guild_dismiss");
  question.Press("confirm");
  Answer<Protocol3707>();
  CHECK_FALSE(IsWindowShow(WindowId::CorpsMain));
}

TEST_CASE_FIXTURE(CorpsScreensGame, "the translation of the notice outlasts a new dot, but not a new notice") {
  host::small::build.isOverSeas = true;
  BecomeMember(member);
  SetCorpsRedPointInfo({{CORPS_RED_POINT_TYPE::help, 0}});
  const Seen window = Open(WindowId::CorpsMain);
  window.Press("fanyi");
  CHECK(Answer<Protocol2910>({.alliNotice = TranslatedText{"translated"}}).alliNotice->alliId == corpsId);
  // Only the dot changes here. The window redraws the number but has to keep the translated text.
  UpdateCorpsOneRedPoint({CORPS_RED_POINT_TYPE::help, 2});
  CHECK(window.Text("entries/help_anim/notify/num") == "2");
  CHECK(window.Says("translated"));

  // The event alone is enough to drop the translation and to offer translating again.
  PushEvent(EVENT_TYPE::e_event_type_corps_modify_info_success);
  CHECK_FALSE(window.Says("translated"));
  CHECK(window.Skin("profile/translate_anim") == "translate");
}

}  // namespace
}  // namespace game
