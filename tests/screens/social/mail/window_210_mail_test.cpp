/*
 * Plays through the mail window as a player would: the fixture puts system and alliance mails in
 * place, opens the window, presses buttons and answers the requests that result. Grant and Refuse
 * settle a waiting operation, and an empty WaitingRequests proves that a press has sent nothing.
 * Much of it concerns timing, such as mails that arrive, replies that are lost and windows that
 * close while a request is under way. A mail must be known before the window opens, unless its
 * arrival is what is tested.
 */
#include "host/scroll_slider.h"
#include "host/small/platform.h"
#include "protocol/module_29_chat.h"
#include "records/alliance/data_corps.h"
#include "screens/social/mail/mail_text.h"
#include "shared/players/window_901_player_info_main.h"
#include "tables/ct_corps_tech.h"
#include "tables/ct_hero.h"
#include "tables/ct_item.h"
#include "tables/ct_mail.h"
#include "tests/records/social/mail_game.h"
#include "ui/lists/list_scroll.h"

namespace game {
namespace {

namespace small = host::small;
using enum MailOperation;
using MailAwardStatus::Collected, MailAwardStatus::ToCollect;

// The template of each kind has the kind's number.
constexpr int64_t freeText = 20;

// Each test gets a fresh mailbox with one template per kind, and a free text template of its own.
// Template keys differ, so a title shows which template was used.
struct Mailbox : MailGame {
  Mailbox() {
    GivenRows<ct_mail>({{.title = "note", .sender = "staff", .content = "text", .type = MailKind::Text, .id = 1},
                        {.title = "gift", .content = "text", .type = MailKind::Reward, .id = 2},
                        {.title = "member", .content = "text", .type = MailKind::Player, .id = 3},
                        {.title = "research", .content = "text", .type = MailKind::Technology, .id = 4},
                        {.title = "news", .content = "text", .type = MailKind::Text, .id = freeText}});
  }

  /// A mail that was read. The lower its id, the higher it stands in the list.
  static MailRecord Note(int64_t id, int64_t templateId = MailKind::Text, std::vector<PlayerText> param = {}) {
    // Without arguments a mail carries its own id, so text(2) on the screen tells that mail 2 is
    // open.
    if (param.empty()) param = {PlayerText(std::to_string(id))};
    return {.mailId = id,
            .templateId = templateId,
            .param = param,
            .status = MailStatus::Read,
            .createTime = std::chrono::days(19'790) - id * 1s};
  }
  // Already read but not collected, unless told otherwise, so opening it sends no read request
  // that a test would have to answer.
  static MailRecord Gift(int64_t id, const Award& award, int64_t awardStatus = ToCollect) {
    MailRecord mail = Note(id, MailKind::Reward);
    mail.award = award;
    mail.awardStatus = awardStatus;
    return mail;
  }
  static MailRecord Unread(MailRecord mail) {
    mail.status = MailStatus::Unread;
    return mail;
  }
  static MailRecord Linked(MailRecord mail, std::string address) {
    mail.linkUrl = std::move(address);
    return mail;
  }

  static Seen OpenWith(std::vector<MailRecord> systemMails, std::vector<MailRecord> allianceMails = {}) {
    GivenMail(std::move(systemMails), std::move(allianceMails));
    return Open(WindowId::Mail);
  }
  static Seen Envelope(int64_t row) { return Seen(WindowId::Mail).Row(row, "slider_envelope"); }
  // The collect button and the link button are both called confirm, so each helper also names the
  // part of the window to press in.
  static void PressCollect() { Seen(WindowId::Mail).Press("confirm", {.at = "reward_btn"}); }
  static void PressLink() { Seen(WindowId::Mail).At("slider_reward").Press("confirm"); }
};

// The list

TEST_CASE_FIXTURE(Mailbox, "an opening, a tab and a tap each read the one mail that they open") {
  // Given in reverse to show that the window sorts: mail 1 is a second newer than mail 2 and
  // stands on top.
  const Seen window = OpenWith({Unread(Note(2)), Unread(Note(1))}, {Unread(Gift(3, Gold(5)))});
  CHECK(window.Text("tag_anim1/notify/num") == "2");
  Grant(system, Read, 1);
  CHECK(window.Text("tag_anim1/notify/num") == "1");
  CHECK(window.Text("number_label") == "loc_mail_capacity2/100");
  CHECK(window.Text("name_label") == "staff");
  CHECK(window.Text("time_label") == "2024-03-07");
  CHECK(window.Says("text(1)"));
  CHECK(Envelope(1).Skin("envelope_anim") == "unread");

  Envelope(1).Press("youjian");
  Grant(system, Read, 2);
  // The open mail is tapped again on purpose. The window has a youjian button of its own, which
  // opens the rules, and a tap on an envelope must not reach it.
  Envelope(1).Press("youjian");
  CHECK_FALSE(IsWindowShow(WindowId::CustomRule));
  CHECK(window.Says("text(2)"));
  CHECK(Envelope(0).Skin("envelope_anim") == "read");
  CHECK(Envelope(1).Skin() == "select");
  CHECK_FALSE(window.Shows("tag_anim1/notify"));

  window.Press("tag", {.id = alliance});
  Grant(alliance, Read, 3);
  CHECK(window.Skin() == "reward");
  CHECK(window.Picture("bunner_bg").ends_with("alliance.png"));
  // The mail is read by now, but an award that waits still counts towards the number on the tab.
  CHECK(window.Text("tag_anim2/notify/num") == "1");  // for its award

  window.Press("guanbi");
  OpenWindow(WindowId::Mail);
  // Reopening starts at the first tab and its first mail, not where the player left. That mail was
  // read before, so nothing is sent.
  CHECK(window.Says("text(1)"));
  CHECK(window.Skin() == "word");
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(Mailbox,
                  "an envelope shortens a long title, and keeps nothing of the mail that it has shown before") {
  std::vector<MailRecord> mails = {Gift(1, Gold(5)), Note(2), Note(3)};
  mails[1].title = {"1234567890"};
  mails[2].title = {"12345678901"};
  const Seen window = OpenWith(mails);
  CHECK(Envelope(1).Text("title_label") == "note(1234567890)");
  // The limit applies to the finished title, not to the argument. note(1234567890) has 16
  // characters and stays whole; one digit more makes 17, and the first 16 are kept, followed by
  // two dots.
  CHECK(Envelope(2).Text("title_label") == "note(12345678901..");
  CHECK(Envelope(0).Shows("reddot"));

  MailArrives(system, Note(0));
  CHECK_MESSAGE(window.RowCount("slider_envelope") == 3, "the list does not move under the player's finger");
  // The row still stands for mail 2, although the new mail would have pushed it down. Only this
  // tap brings the list up to date, and mail 2 moves to row 2.
  Envelope(1).Press("youjian");
  CHECK(window.Says("text(2)"));
  CHECK(Envelope(2).Skin() == "select");
  // Row 0 was drawn for the gift and now shows mail 0, so the gift's dot and collect button must
  // have been taken away.
  CHECK_FALSE(Envelope(0).Shows("reddot"));
  CHECK_FALSE(Envelope(0).HasButton("jiangli"));
}

TEST_CASE_FIXTURE(Mailbox, "after a deletion the next mail is open, then the last, then none") {
  const Seen window = OpenWith({Note(1), Note(2), Unread(Note(3))});
  Envelope(1).Press("youjian");
  window.Press("delete");
  Grant(system, Delete, 2);
  // Mail 3 moves into the place of mail 2 and opens by itself, which reads it. After it goes there
  // is no next one, so the last one left, mail 1, opens.
  Grant(system, Read, 3);
  window.Press("delete");
  Grant(system, Delete, 3);
  CHECK(window.Says("text(1)"));

  window.Press("shanchu");
  Grant(system, DeleteAll);
  CHECK(window.Skin() == "empty");
  CHECK_FALSE(window.Says("text(1)"));
  // With no mail open, deleting does nothing, while collecting everything only tells the player
  // that there are no rewards.
  window.Press("delete");
  window.Press("shouqu");
  CHECK(small::toasts.Texts() == Texts{"loc_mail_no_rewards"});
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(Mailbox, "a deletion whose reply was lost leaves no mail open that a second tap would delete") {
  const Seen window = OpenWith({Note(1), Note(2), Unread(Note(3))});
  Envelope(1).Press("youjian");
  window.Press("delete");
  // Takes the request away without an answer. The mails given next lack mail 2, as if the server
  // had carried out the deletion before the connection broke.
  TakeRequest(Protocol2201::protocolNumber);
  GivenMail({Note(1), Unread(Note(3))});
  PushEvent(loadingQueueFinished);
  PushEvent(EVENT_TYPE::e_event_type_mail_update);  // as when the map's reports have come, too
  Wait(requestTimeout);
  // The window must not open mail 3 in place of mail 2 here, since a player who taps delete again
  // would then lose a mail that he has not seen.
  CHECK_FALSE(window.Says("text(2)"));
  CHECK(window.Text("title_label") == "");
  window.Press("delete");
  CHECK(WaitingRequests().empty());

  Envelope(1).Press("youjian");
  Grant(system, Read, 3);
  CHECK(window.Says("text(3)"));
}

TEST_CASE_FIXTURE(Mailbox, "the first mail that has come during a lost connection is opened") {
  const Seen window = OpenWith({});
  GivenMail({Unread(Note(1))});
  // The list was empty when the window opened, so nothing is displaced and the new mail may open
  // without a tap.
  PushEvent(loadingQueueFinished);
  Grant(system, Read, 1);
  CHECK(window.Says("text(1)"));
}

TEST_CASE_FIXTURE(Mailbox, "a mail that arrives does not take the place of the open one") {
  const Seen window = OpenWith({Note(1), Gift(2, Gold(5)), Note(3)});
  Envelope(1).Press("youjian");
  PressCollect();
  // Arrives between the collect request and its reply. The window must hold on to mail 2 by its
  // identity, as row 1 belongs to mail 1 afterwards.
  MailArrives(system, Unread(Note(0)));
  Grant(system, Collect, 2);
  CHECK(window.Says("text(2)"));
  CHECK(Envelope(2).Skin() == "select");

  window.Press("delete");
  Grant(system, Delete, 2);
  // The order is now 0, 1, 3, so the next mail after the deleted one is 3.
  CHECK(window.Says("text(3)"));
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(Mailbox, "news of other things leave a mail where the player reads it") {
  std::vector<MailRecord> mails;
  for (int64_t id = 1; id <= 20; ++id) mails.push_back(Note(id));
  const Seen window = OpenWith(mails);
  host::GUIScrollSlider& envelopes = ListAt(View(window.Node("slider_envelope")));
  // The node itself is kept for comparison: finding the same one after the update proves that the
  // text was not built anew, which would lose the place of reading.
  const auto page = window.Node("slider_word").getChildren().back();
  small::ScrollList(envelopes, 40);
  PushEvent(EVENT_TYPE::e_event_type_mail_update);
  CHECK(envelopes.getScrollOffset() == 40);
  CHECK(window.Node("slider_word").getChildren().back() == page);
}

TEST_CASE_FIXTURE(Mailbox, "a mail is not deleted with its award, even one that has come since it was drawn") {
  const Seen window = OpenWith({Note(1)});
  // Has the id of the open note and replaces it, while the screen still shows the old one. The
  // deletion has to look at the current record, not at what was drawn.
  MailArrives(system, Gift(1, Gold(5)));
  window.Press("delete");
  CHECK(LastToast() == "loc_mail_delete_rewards_tips");
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(Mailbox, "a mail of an unknown template shows no other's text, and can be collected") {
  MailRecord unknown = Gift(2, Gold(5));
  // No template has this id, so there is no text to show, but the award belongs to the mail and
  // does not depend on the template.
  unknown.templateId = 404;
  const Seen window = OpenWith({Note(1), unknown});
  Envelope(1).Press("youjian");
  CHECK_FALSE(window.Says("text(1)"));
  Envelope(1).Press("jiangli");
  Grant(system, Collect, 2);
}

// Awards

TEST_CASE_FIXTURE(Mailbox, "an award lists resources, items and heroes, each with its tip") {
  GivenRows<ct_item>({{.ID = 5001, .item_quality = 4}});
  GivenRows<ct_hero>({{.hero_id = 301, .quality = 1}});
  const Seen window = OpenWith({Gift(1, {.items = {{5001, 2}},
                                         .heroes = {{.modelId = 301, .star = 6}},
                                         .resources = {{ZULResourceType::DIAMOND, 50}},
                                         .exp = 7})});
  const Seen panel = window.At("report_anim");
  // The resource, the item and the hero have a row each, in this order, and the experience has
  // none.
  CHECK(panel.RowCount() == 3);
  CHECK(panel.Row(0).Picture("item1/resIcon") == "ui_package/pack_icon_diamond.png");
  CHECK(panel.Row(2).Node("item1").getFile() == "popup_consume_material_hero_small_card_item.ani");
  panel.Row(1).Press("item");
  CHECK(Seen(WindowId::FloatingLayer).Says("loc_item_name_5001"));
}

TEST_CASE_FIXTURE(Mailbox,
                  "a long award stays where the player has scrolled it, and that of another mail begins at its start") {
  Award award;
  for (int64_t itemId = 1; itemId <= 20; ++itemId) award.items.push_back({itemId, 1});
  const Seen window = OpenWith({Gift(1, award), Gift(2, award)});
  // Looks the list up at each call, so the test holds no reference to a node that an update or
  // another mail might have replaced.
  const auto rewards = [&]() -> host::GUIScrollSlider& { return ListAt(View(window.Node("report_anim/slider"))); };
  small::ScrollList(rewards(), 150);
  PushEvent(EVENT_TYPE::e_event_type_mail_update);
  CHECK(rewards().getScrollOffset() == 150);
  Envelope(1).Press("youjian");
  CHECK(rewards().getScrollOffset() == 0);
}

TEST_CASE_FIXTURE(Mailbox, "an award is collected once, also after a refusal and when the window closes meanwhile") {
  const Seen window = OpenWith({Gift(1, Gold(30))});
  PressCollect();
  Refuse<Protocol2201>();
  // A refusal must make the button usable again, or the award could not be collected until the
  // window is reopened.
  CHECK(window.Animation("report_anim/reward_btn") == "confirm");
  CHECK(Envelope(0).HasButton("jiangli"));
  CHECK(small::player.gold == 0);

  PressCollect();
  // The first press is still waiting for its reply, so neither the second one nor the envelope's
  // button may send another request.
  PressCollect();
  Envelope(0).Press("jiangli");
  window.Press("guanbi");
  // The reply arrives with the window closed. The gold and the reward window must not depend on
  // the mail window being there.
  Grant(system, Collect, 1, {.award = Gold(30)});
  CHECK(small::player.gold == 30);
  CHECK(IsWindowShow(WindowId::CustomReward));

  OpenWindow(WindowId::Mail);
  CHECK(window.Animation("report_anim/reward_btn") == "collect");
  PressCollect();
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(Mailbox, "the collect button belongs to the open mail") {
  // Only mail 1 has something to collect. Mail 2 was collected and mail 3 never had an award, so
  // the button must do nothing there instead of falling back on mail 1.
  OpenWith({Gift(1, Gold(30)), Gift(2, Gold(30), Collected), Note(3, MailKind::Reward)});
  for (const int64_t row : {1, 2}) {
    Envelope(row).Press("youjian");
    PressCollect();
    CHECK(WaitingRequests().empty());
  }
}

TEST_CASE_FIXTURE(Mailbox, "the storage is asked about for the mail that is collected, or for all by the open one") {
  const Seen window = OpenWith({Gift(1, Gold(1)), Gift(2, Gold(storage + 1))});
  // Goes out without a question although mail 2 would overflow the storage, because only the award
  // of the open mail is looked at.
  window.Press("shouqu");
  Refuse<Protocol2201>();

  // Here mail 1 is still open, but the question is about mail 2, whose own button was pressed.
  Envelope(1).Press("jiangli");
  Seen(WindowId::ConfirmDialog).Press("quxiao");
  Envelope(1).Press("youjian");
  window.Press("shouqu");
  CHECK(WaitingRequests().empty());
  Seen(WindowId::ConfirmDialog).Press("confirm");
  Grant(system, CollectAll);
}

// Links

TEST_CASE_FIXTURE(Mailbox, "an award waits for its mail's link, which is reported once") {
  const Seen window = OpenWith({Linked(Gift(1, Gold(5)), "https://example.com/survey")});
  CHECK(window.Skin("report_anim/reward_btn/btn") == "grey0");
  PressCollect();
  CHECK(WaitingRequests().empty());

  // The test runs once from its start for each subcase, so both begin with a link that was not
  // opened yet.
  SUBCASE("in the open mail") {
    PressLink();
    Grant(system, OpenLink, 1);
    // A second press opens the page again but needs no second report to the server.
    PressLink();
    CHECK(small::device.openedUrls == Texts(2, "https://example.com/survey"));
    CHECK(window.Skin("report_anim/reward_btn/btn") == "green0");
    PressCollect();
  }
  // The button at the envelope does not wait for the link and asks for the award straight away.
  SUBCASE("but not at its envelope") { Envelope(0).Press("jiangli"); }
  Grant(system, Collect, 1);
}

TEST_CASE_FIXTURE(Mailbox, "a link that is no web address is neither opened nor reported") {
  // An address with another scheme must not be handed to the device, and reporting it would
  // release the award without a page having been seen.
  OpenWith({Linked(Gift(1, Gold(5)), "file:///etc/passwd")});
  PressLink();
  CHECK(small::device.openedUrls.empty());
  CHECK(WaitingRequests().empty());
}

// Players and technologies

TEST_CASE_FIXTURE(Mailbox, "a profile fills only the mail that has asked for it") {
  StandInFor(WindowId::PlayerInfoMain);
  const Seen window = OpenWith({Note(1, MailKind::Player, {"1003"}), Note(2, MailKind::Player, {"1004"})});
  Envelope(1).Press("youjian");
  // The first mail asked for this profile, but the second is open when the reply comes. Filling it
  // in would show Carol in Dave's mail.
  CHECK(Answer<Protocol1121>({.playerId = 1003, .name = "Carol"}).playerId == 1003);
  CHECK_FALSE(window.Says("Carol"));
  // The button leads to a profile, so it stays hidden until the right one has come.
  CHECK_FALSE(window.HasButton("wanjia"));

  CHECK(Answer<Protocol1121>({.playerId = 1004, .name = "Dave", .level = 9}).playerId == 1004);
  CHECK(window.Text("report_anim/name_label") == "Dave");
  CHECK(window.Text("report_anim/player_head/lv_label") == "loc_hero_level(9)");
  window.Press("wanjia");
  CHECK(ParamsOf<PlayerInfoMainParams>().playerData.value().playerId == 1004);

  Envelope(0).Press("youjian");
  CHECK_FALSE(window.Says("Dave"));
  // The tab changes while the profile for mail 1 is under way, so its late reply must not write
  // into the alliance's page.
  window.Press("tag", {.id = alliance});
  Answer<Protocol1121>({.playerId = 1003, .name = "Carol"});
  CHECK_FALSE(window.Says("Carol"));
}

TEST_CASE_FIXTURE(Mailbox, "a refused profile is asked for again at the next update, one on its way is not") {
  OpenWith({Note(1, MailKind::Player, {"1003"})});
  PushEvent(EVENT_TYPE::e_event_type_mail_update);
  Refuse<Protocol1121>();
  // Refusing one request leaves none, which shows that the update before it did not ask a second
  // time.
  CHECK(WaitingRequests().empty());
  PushEvent(EVENT_TYPE::e_event_type_mail_update);
  CHECK(WaitingRequests() == Numbers{1121});
}

TEST_CASE_FIXTURE(Mailbox, "a technology leads a player without an alliance to the search for one") {
  StandInFor(WindowId::CorpsJoinOrCreate);
  GivenRows<ct_corps_tech>({{.id = 10102, .icon = "tech/armour", .name = "armour"}});
  const Seen window = OpenWith({Note(1, MailKind::Technology, {"10100", "2"})});
  // Base 10100 and level 2 make row 10102, from which both the name and the icon are taken.
  CHECK(window.Text("report_anim/technology_label") == "armourloc_hero_level(2)");
  CHECK(window.Picture("report_anim/technology_icon/technology_icon") == "tech/armour.png");

  gCorpsData.corpsId = 5;
  window.Press("keji");
  CHECK_FALSE(IsWindowShow(WindowId::CorpsJoinOrCreate));
  gCorpsData.corpsId = 0;
  window.Press("keji");
  CHECK(IsWindowShow(WindowId::CorpsJoinOrCreate));
}

// Translation

TEST_CASE_FIXTURE(Mailbox, "only a free text is offered for translation, and only where the build has it") {
  const Seen window = OpenWith({Note(1, freeText), Note(2)});
  CHECK_FALSE(window.HasButton("fanyi"));
  small::build.isOverSeas = true;
  // The build flag is read when a mail is drawn, so another one is opened first. Mail 2 has the
  // same kind as the free text, which shows that the kind alone does not bring up the button.
  Envelope(1).Press("youjian");
  CHECK_FALSE(window.HasButton("fanyi"));
  Envelope(0).Press("youjian");
  CHECK(window.HasButton("fanyi"));
}

TEST_CASE_FIXTURE(Mailbox, "a translation is asked for again after a refusal, and then stays with its mail") {
  small::build.isOverSeas = true;
  const Seen window = OpenWith({Note(1, freeText)});
  window.Press("fanyi");
  // A press during the wait must not send another request; the circle marks that one is under way.
  window.Press("fanyi");
  CHECK(window.Skin("translate_anim") == "circle");
  CHECK(Refuse<Protocol2910>().mail->mailId == 1);
  CHECK(window.Skin("translate_anim") == "translate");

  window.Press("fanyi");
  const Protocol2910Reply reply{.mail = TranslatedText{.translated = "Guten Tag"},
                                .mailTitle = TranslatedText{.translated = "Neues"}};
  SUBCASE("in the open window") { CHECK(Answer<Protocol2910>(reply).mail->type == system); }
  // The translation has to be stored with the mail, not in the window, or it would be lost here
  // and asked for again.
  SUBCASE("when the window closes meanwhile") {
    window.Press("guanbi");
    Answer<Protocol2910>(reply);
    OpenWindow(WindowId::Mail);
  }
  CHECK(window.Says("Guten Tag"));
  CHECK(window.Text("title_label") == "Neues");
  CHECK(Envelope(0).Text("title_label") == "Neues");
  // The text is translated already, so the button has nothing left to ask for.
  window.Press("fanyi");
  CHECK(WaitingRequests().empty());
}

// The frame

TEST_CASE_FIXTURE(Mailbox, "the tab of the reports leaves the open mail alone") {
  const Seen window = OpenWith({Note(1), Note(2)});
  window.Press("tag", {.id = 3});
  CHECK(window.Node("tag_anim3").getAnimation().frame == -1);
  CHECK(window.Skin() == "empty");
  CHECK_FALSE(window.HasButton("delete"));
  // The same button now acts on the shown tab: the request must name type 3 and leave the system
  // mails alone.
  window.Press("shanchu");
  Grant(3, DeleteAll);

  window.Press("youjian");
  CHECK(Seen(WindowId::CustomRule).Says("loc_mail_intro"));
}

}  // namespace
}  // namespace game
