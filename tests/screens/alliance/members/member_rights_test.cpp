/*
 * Tests what a member may do to another one, and the bubble that offers it. GetRightsOver gives
 * the rights from both titles, the authority table and the time since the last login; the bubble
 * picks its set of buttons by the operation worked out from the same member. Buttons with
 * consequences open the CorpsConfirm window first, and the request goes out after that has been
 * confirmed. BecomeMember has to come first, as everything is seen from the player's own title.
 */
#include "screens/alliance/members/member_rights.h"
#include "core/timeutils.h"
#include "screens/alliance/members/window_710_corps_bubble.h"
#include "tests/screens/alliance/corps_screens_game.h"

namespace game {
namespace {

using enum CORPS_JOB_TYPE;

// The operation is worked out at the moment of opening, so the player's title has to be set before
// this is called.
Seen OpenBubble(const AllianceMember& other, Offset position = {}) {
  return Open(CorpsBubbleParams{.operationType = GetOperationOn(other), .member = other, .position = position});
}

TEST_CASE_FIXTURE(CorpsScreensGame, "what a title may do to each other one, and the buttons for it") {
  struct Case {
    MemberRights rights = {};
    std::string buttons = "btn2";
  };
  // A pair that is not listed means no rights and the plain "btn2". That covers equal and higher
  // titles, and also an elite over a member, although the table gives the elite `promote`.
  const std::map<std::pair<CORPS_JOB_TYPE, CORPS_JOB_TYPE>, Case> allowed = {
      {{leader, assistant}, {{.canDemote = true, .canKick = true, .canHandOver = true}, "btn5_demote"}},
      {{leader, elite},
       {{.canPromote = true, .canDemote = true, .canKick = true, .canHandOver = true}, "btn6_transfer"}},
      {{leader, member}, {{.canPromote = true, .canKick = true, .canHandOver = true}, "btn5_promotion"}},
      {{assistant, elite}, {{.canDemote = true, .canKick = true}, "btn4_demote"}},
      {{assistant, member}, {{.canPromote = true, .canKick = true}, "btn4_promotion"}},
  };
  for (const CORPS_JOB_TYPE own : {leader, assistant, elite, member}) {
    for (const CORPS_JOB_TYPE his : {leader, assistant, elite, member}) {
      CAPTURE(static_cast<int>(own));
      CAPTURE(static_cast<int>(his));
      BecomeMember(own);
      const Case expected = allowed.contains({own, his}) ? allowed.at({own, his}) : Case{};
      CHECK(GetRightsOver(Member(carol, his)) == expected.rights);
      CHECK(OpenBubble(Member(carol, his)).Animation() == expected.buttons);
    }
  }

  // The row has `kick` but no `promote`, and the leader loses every right. In the table used above
  // it is the other way round, and he may kick.
  GivenRows<ct_corps_authority>({{.id = 1, .kick = 1}});
  BecomeMember(leader);
  CHECK(GetRightsOver(Member(carol, member)) == MemberRights{});
}

TEST_CASE_FIXTURE(CorpsScreensGame, "a leader can be replaced once he has been away for more than the limit") {
  BecomeMember(member);
  AllianceMember absent = Member(carol, leader);
  // The limit is 60 minutes and whole minutes count: 60 minutes and 59 seconds are still 60, which
  // is not more than the limit. One second more makes 61.
  absent.lastLoginTime = timeutils::Now() - 60min - 59s;
  CHECK_FALSE(GetRightsOver(absent).canReplace);
  absent.lastLoginTime -= 1s;

  // The price is 300. With 299 the amount is red and confirming offers diamonds instead of sending
  // 3717; with exactly 300 the request goes out.
  for (const int64_t diamonds : {299, 300}) {
    host::small::player.diamond = diamonds;
    OpenBubble(absent).Press("qudai");
    const Seen question(WindowId::CorpsConfirm);
    CHECK(question.Node().getAnimation().frame == 0);  // each opening plays it from there
    // Leaves the animation at frame 9, so that the check above means something in the second pass:
    // the new opening has to put it back to 0.
    question.Node().playAnimation("replace_leader", /*frame=*/9);
    CHECK(question.Text("consume_btn/btn_label").ends_with(diamonds < 300 ? "{C=#ff6d5a}300" : "{C=#ffffff}300"));
    question.Press("shiyong");
    CHECK_FALSE(IsWindowShow(WindowId::CorpsConfirm));
    CHECK(WaitingRequests() == (diamonds < 300 ? Numbers{} : Numbers{3717}));
  }
  CHECK(WasOfferedDiamonds());
}

TEST_CASE_FIXTURE(CorpsScreensGame, "a question keeps its member when the bubble is opened for another") {
  BecomeMember(leader);
  OpenBubble(Member(carol, elite, "Carol")).Press("tichu");
  CHECK_FALSE(IsWindowShow(WindowId::CorpsBubble));
  // The bubble now belongs to Dmitri while the question about Carol is still open. Confirming must
  // remove Carol, so the question cannot take its member from the bubble.
  OpenBubble(Member(dmitri, member));
  Seen(WindowId::CorpsConfirm).Press("confirm");
  CHECK(Answer<Protocol3719>().memberId == carol);

  CHECK_FALSE(Seen(WindowId::CorpsBubble).HasButton("jiangji"));  // there is no lower title
}

TEST_CASE_FIXTURE(CorpsScreensGame, "the bubble stays on the screen") {
  BecomeMember(member);
  // This first opening is there to get at the nodes and give the background a known size. The
  // second one is the opening under test.
  const View bubble(OpenBubble(Member(carol, member)).Node());
  bubble.Width("bubble_bg", 120);
  bubble.Height("bubble_bg", 90);
  bubble.Place("bubble_bg", {0, 10});
  OpenBubble(Member(carol, member), {GetScreenSize().width - 5, 3});
  const Offset place = bubble.PositionOf("node2"), onScreen = bubble.OnScreen("", place);
  // Opened 5 from the right edge, a background 120 wide is moved left until it just fits. The
  // asked height of 3 becomes 80, which is the background's 90 less its own offset of 10.
  CHECK(onScreen.x == GetScreenSize().width - 120);
  CHECK(onScreen.y == 80);
}

}  // namespace
}  // namespace game
