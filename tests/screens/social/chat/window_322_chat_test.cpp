/*
 * Tests the full chat window: its tabs, lists, input box and the requests behind them. Messages
 * and applications come in through server pushes or the shared data, the window is opened on a
 * room, and its requests are answered, refused or left waiting by hand. That makes the order of
 * steps part of each test, since an answer needs its request first. Time is moved by Wait(), on
 * which the cooldown, the end of applications and the sliding of the window depend. The last tests
 * add a rally that a chat message calls to.
 */
#include "records/social/window_322_chat.h"
#include "core/timeutils.h"
#include "host/scroll_slider.h"
#include "host/small/platform.h"
#include "host/small/player.h"
#include "host/small/screen/display.h"
#include "records/alliance/data_corps_notice.h"
#include "records/alliance/data_corps_rally.h"
#include "records/player/data_transfer_zone.h"
#include "screens/alliance/rally/windows_rally.h"
#include "tables/ct_battle_config.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_player_frame.h"
#include "tests/screens/alliance/corps_screens_game.h"
#include "ui/lists/list_scroll.h"

namespace game {
namespace {

constexpr int64_t worldChannel = 0, allianceChannel = 2, privateChannel = 4;

/// Of level 15, and to wait 10 seconds between two messages.
struct ChatGame : CorpsScreensGame {
  ChatGame() {
    GivenRows<ct_battle_config>({{230, "10"}});
    // The lowest level that may write to the world: at 14 a message is refused.
    host::small::player.level = 15;
  }

  // Title 3 is the elite of the alliance, and the sender carries his alliance with him. The time
  // is the server's at the call, so a message made after a Wait() is newer.
  static ChatMessage Said(std::string_view text = "hello") {
    const ChatEnvelope sender{.id = 7,
                              .senderId = carol,
                              .senderName = "Carol",
                              .title = 3,
                              .sendTime = timeutils::ServerTime(),
                              .alliSimple = ToAllianceSummary(Alliance())};
    return {.baseChat = sender, .text = ChatText{PlayerText(text)}};
  }
  // The target stays 0 for world and alliance. For a private message it is the partner, for one
  // about a migration the chatId of the application.
  static void Arrives(int64_t channel, const ChatMessage& message = Said(), int64_t targetId = 0) {
    ServerSends(12960, Message12960{.channel = channel, .newMsg = message, .targetId = targetId});
  }
  // Membership comes first, for without it the alliance's tab shows its locked look. The request
  // for the members is answered, so that it does not wait among those a test looks for.
  static Seen OpenAlliance(CORPS_JOB_TYPE title, bool showsNotices = false) {
    BecomeMember(title);
    const Seen chat = Open(ChatParams{.room = {CHAT_TYPE::alliance}, .showCorpsNotice = showsNotices});
    Answer<Protocol3705>();
    return chat;
  }
  // Sends back the conversation that the client already holds. A message of Carol's must have
  // arrived before, or there is nothing to point to.
  static void AnswerConversations() { Answer<Protocol2903>({.group = {*GetPrivateChatByPlayerId(carol)}}); }
  static void Send(const Seen& chat, std::string_view text) {
    chat.Type(text);
    chat.Press("fasong");
  }
};

TEST_CASE_FIXTURE(ChatGame, "the list follows new messages, unless the player has scrolled up") {
  const Seen chat = Open(ChatParams{});
  // Fills the list to its limit of 200, with <199> as the last.
  for (size_t number = 0; number < maxChatMsgs; ++number) Arrives(worldChannel, Said(fmt::format("<{}>", number)));
  CHECK(chat.Says("<199>"));
  CHECK_FALSE(chat.Shows("tips_down"));
  CHECK(GetChatChannelRedPointNumType(CHAT_TYPE::world) == 0);

  host::GUIScrollSlider& list = ListAt(View(chat.Node("slider_world")));
  // Row 50 is <50>. Three arrivals push out <0> to <2>, so the same message becomes row 47, and
  // the list has to scroll back by the height of what has gone to keep it on top.
  list.jumpToRow(50);
  for (int more = 0; more < 3; ++more) Arrives(worldChannel);  // each pushes the oldest out
  // The player's own application to migrate draws the window again, yet it must not be counted as
  // a new line.
  ServerSends(21167,
              Message21167{.migrateIn = TransferApplication{.player = PlayerWithAlliance{PlayerSummary{playerId}}}});
  CHECK(View(*list.getRowsOnScreen().front().item).Node("desc_label").getString() == "<50>");
  CHECK(chat.Text("tips_down/number_label1") == "loc_chat_new_massage(3)");

  list.jumpToRow(199);
  CHECK_FALSE(chat.Shows("tips_down"));
  list.jumpToRow(0);
  Arrives(worldChannel, Said("newest"));
  chat.Press("tishi", {.id = 2});
  CHECK(chat.Says("newest"));
  CHECK_FALSE(chat.Shows("tips_down"));
}

TEST_CASE_FIXTURE(ChatGame, "whoever has read to the end stays there, however the lines above grow") {
  // The window opens at the end of these lines, so the player counts as having read them.
  for (int count = 0; count < 20; ++count) Arrives(worldChannel);
  const Seen chat = Open(ChatParams{});
  SUBCASE("by the time of a message that has grown old") {
    Wait(6min);
    Arrives(worldChannel);
    Wait(6min);
    chat.Type("an answer");
  }
  SUBCASE("by a translation") {
    host::small::build.isOverSeas = true;
    // The newest line grows by its translation and the end moves down. If the list did not follow,
    // the player would seem to have scrolled up, and the next message would only light the tip.
    RequestTranslateChatMsg(*gChatData.NewChatMsgData);
    Answer<Protocol2910>({.chat = {{"hola"}}});
  }
  Arrives(worldChannel, Said("newest"));
  CHECK(chat.Says("newest"));
  CHECK_FALSE(chat.Shows("tips_down"));
}

TEST_CASE_FIXTURE(ChatGame, "the world sees a sender's badge and the alliance his title; other tabs get dots") {
  const Seen chat = OpenAlliance(CORPS_JOB_TYPE::member);
  Arrives(allianceChannel);
  Arrives(worldChannel, Said("龍 Я \xF0\x9F\x98\x80"));
  // The names of the skins mislead: the alliance's tab, which is open here, uses world_chat and
  // puts the title before the name, and the world's tab below uses corps_chat.
  CHECK(chat.Row(0).Skin("player_head") == "world_chat");
  CHECK(chat.Row(0).Text("name_label") ==
        "loc_chat_corps_name(#488EE7,loc_guild_job_elite)loc_chat_server_name(Carol)");
  CHECK(chat.Shows("tag_anim1/notify"));
  CHECK_FALSE(chat.Shows("tag_anim2/notify"));

  chat.Press("yeqian", {.id = 1});
  CHECK(chat.Row(0).Skin("player_head") == "corps_chat");
  CHECK(chat.Row(0).Text("name_label") == "loc_chat_server_name(Carol)");
  CHECK_FALSE(chat.Shows("tag_anim1/notify"));
}

TEST_CASE_FIXTURE(ChatGame, "a sender never wears the ornament of the one whom his row has shown before") {
  GivenRows<ct_player_frame>({{.id = 1, .icon = "gold.png", .hanging = "crown.png"}, {.id = 2, .icon = "plain.png"}});
  const auto inFrame = [](int64_t frameId) {
    ChatMessage message = Said();
    message.baseChat.edit().headFrame = CosmeticRecord{frameId};
    return message;
  };
  Arrives(worldChannel, inFrame(1));
  const Seen chat = Open(ChatParams{});
  CHECK(chat.Row(0).Picture("player_head/frame_upper") == "crown.png");

  // The list is emptied and filled again, so the row is used a second time. The second frame has
  // no hanging part, and the crown must be taken off, not just left unset.
  ClearChatMsgByType(CHAT_TYPE::world);
  Arrives(worldChannel, inFrame(2));
  CHECK(chat.Row(0).Picture("player_head/frame_below") == "plain.png");
  CHECK(chat.Row(0).Picture("player_head/frame_upper") != "crown.png");
}

TEST_CASE_FIXTURE(ChatGame, "a list of applications has the block list's button, and no tip of the chat before") {
  AddTransferZoneApprove({.chatId = 96, .appliedCd = TimingRecord{timeutils::ServerTime(), 1h}});
  const Seen chat = Open(ChatParams{});
  // Puts the two nodes into the state that another tab could have left them in, so that the checks
  // see whether the change of tab sets them itself.
  View(chat.Node("tips_down")).Show("", true);
  // There is no conversation, hence no private tab, and the applications are the third.
  View(chat.Node("shield_anim")).Show("", false);
  chat.Press("yeqian", {.id = 3});
  CHECK(chat.Node("shield_anim").isVisible());
  CHECK_FALSE(chat.Node("tips_down").isVisible());
}

TEST_CASE_FIXTURE(ChatGame, "sending needs the level, a text and the cooldown, which a refusal does not start") {
  const Seen chat = OpenAlliance(CORPS_JOB_TYPE::member);
  chat.Press("fasong");
  Send(chat, std::string(45, 'x'));
  // Of the 45 letters 40 are sent. The text stays in the box after a refusal, so the next press
  // sends it again, at once.
  CHECK(Refuse<Protocol2901>().content.size() == 40);
  chat.Press("fasong");
  CHECK(Answer<Protocol2901>().channel == allianceChannel);
  // The message has gone and the box is empty. That is told rather than the cooldown, which is
  // running by now.
  chat.Press("fasong");

  chat.Press("yeqian", {.id = 1});
  // The cooldown of the alliance's message holds for the world too. At level 14 the level is then
  // named first, although the cooldown has not ended.
  Send(chat, "Я龍\xE9!");
  host::small::player.level = 14;
  chat.Press("fasong");
  CHECK(host::small::toasts.Texts() == Texts{"loc_chat_empty_massage", "loc_chat_empty_massage", "loc_chat_in_cd_tips",
                                             "loc_chat_level_limited_tips"});

  Arrives(privateChannel, Said(), carol);
  Open(ChatParams{.room = {CHAT_TYPE::private_, carol}});
  AnswerConversations();
  // The level is still 14 and there was no wait, so a private message is bound by neither.
  chat.Press("fasong");  // the world's box, with its text
  const Protocol2901 sent = Answer<Protocol2901>();
  // The lone byte E9 is not valid UTF-8 and is replaced, while the characters around it stay.
  CHECK(sent.content == "Я龍\uFFFD!");
  CHECK(sent.targetId == carol);
}

TEST_CASE_FIXTURE(ChatGame, "the next message can be written before the last one is known to have arrived") {
  const Seen chat = Open(ChatParams{});
  Send(chat, "first");
  // Past the timeout the box takes text again, although the first request is still open.
  Wait(requestTimeout + 1s);
  chat.Type("second");
  // The late answer must not empty the box, which holds the second text by now. It does start the
  // cooldown, hence the wait before the next press.
  CHECK(Answer<Protocol2901>().content == "first");
  Wait(10s);
  chat.Press("fasong");
  CHECK(Answer<Protocol2901>().content == "second");
}

TEST_CASE_FIXTURE(ChatGame, "a conversation is read while it is shown, and is shown again from the preview") {
  Numbers leftAt;
  const OnChatRoom note = [&](const ChatRoom& room) { leftAt.push_back(room.channelType); };
  Arrives(privateChannel, Said(), carol);
  const Seen chat = Open(ChatParams{.room = {CHAT_TYPE::private_, carol}, .callback = note});
  AnswerConversations();
  // The dot goes on while the conversation is open. The server is told that it has been read when
  // the window closes, with 2906.
  CHECK(chat.Shows("tag_anim3/notify"));
  CHECK(gChatData.readPartnerId == carol);
  // A point outside the window, where a touch closes it. During the slide it is ignored, or the
  // tap that opened the chat could close it again.
  host::small::TouchScreen({291, 100});
  CHECK(IsWindowShow(WindowId::Chat));  // it is still sliding in
  Wait(2s);
  host::small::TouchScreen({291, 100});
  CHECK(Answer<Protocol2906>().targetId == carol);
  CHECK(gChatData.readPartnerId == 0);

  // With keepsPartner the room without a partner leads back to the conversation last shown, and
  // without it to the list.
  Open(ChatParams{.room = {CHAT_TYPE::private_}, .keepsPartner = true});
  CHECK(chat.Skin() == "private_word");
  Open(ChatParams{.room = {CHAT_TYPE::private_}});
  CHECK(chat.Skin() == "private_list");
  chat.Press("guanbi", {.row = 0});
  // This was the only conversation, so the private tab goes with it and the world is shown.
  Seen(WindowId::ConfirmDialog).Press("confirm");
  Answer<Protocol2904>();
  CHECK(chat.Skin() == "world");
  CHECK_FALSE(chat.Shows("tag_anim3"));

  // The player is in no alliance and sees the locked look. On closing, the world is reported, not
  // a room he cannot use.
  Open(ChatParams{.room = {CHAT_TYPE::alliance}, .callback = note});
  CHECK(chat.Skin() == "corps_unlocked");
  chat.Press("shouqi");
  Wait(2s);
  CHECK(leftAt == Numbers{CHAT_TYPE::private_, CHAT_TYPE::world});
}

TEST_CASE_FIXTURE(ChatGame, "a conversation leads back to its place in the list") {
  for (int64_t partner = 1; partner <= 20; ++partner)
    Arrives(privateChannel, Said(fmt::format("<{}>", partner)), partner);
  const Seen chat = Open(ChatParams{.room = {CHAT_TYPE::private_}});
  // Taken and left unanswered, so the list stays as the messages have made it: partner 1 in row 0,
  // partner 16 in row 15.
  TakeRequest(2903);
  const auto readAndGoBack = [&](int64_t row) {
    chat.Row(row).Press("btn");
    Answer<Protocol2904>();
    Answer<Protocol2900>();
    CHECK(chat.Skin() == "private_word");
    chat.Press("fanhui");
  };
  // Row 2 lies on the first screen, so the list comes back at its top. Row 15 does not, and the
  // list must come back further down.
  readAndGoBack(2);
  CHECK(chat.Says("<1>"));
  readAndGoBack(15);
  CHECK(chat.Says("<16>"));

  const auto list = [&] { return View(chat.Node("slider_private_list")); };
  // Asks for more than the list can scroll and then reads back where it has really stopped. From
  // the last row it must return to exactly that offset.
  ListAt(list()).setScrollOffset(20 * 64);
  const double end = GetScrollOffset(list());
  readAndGoBack(19);
  CHECK(GetScrollOffset(list()) == end);
}

TEST_CASE_FIXTURE(ChatGame, "an open conversation fetches what was said while the connection was lost") {
  Arrives(privateChannel, Said("before"), carol);
  const Seen chat = Open(ChatParams{.room = {CHAT_TYPE::private_, carol}});
  AnswerConversations();
  PushEvent(loadingQueueFinished);
  // The reply has the old message along with the missed one, and takes the place of what the
  // client knew.
  CHECK(Answer<Protocol2900>({.messages = {Said("before"), Said("meanwhile")}}).targetId == carol);
  CHECK(chat.Says("meanwhile"));
}

TEST_CASE_FIXTURE(ChatGame, "a first whisper brings the private tab, also one during a lost connection") {
  const Seen chat = Open(ChatParams{});
  CHECK_FALSE(chat.Shows("tag_anim3"));
  SUBCASE("at once") { Arrives(privateChannel, Said(), carol); }
  SUBCASE("later") {
    // Here the conversation is not pushed but comes with the list that is fetched after the loss,
    // and the end of loading makes the window look again.
    RequestPrivateChatList();
    Answer<Protocol2903>({.group = {{.targetId = carol, .unread = 1, .player = PlayerWithAlliance{}}}});
    PushEvent(loadingQueueFinished);
  }
  CHECK(chat.Text("tag_anim3/name_label") == "loc_1v1_chat");
  CHECK(chat.Shows("tag_anim3/notify"));
  // The tab is added beside the open one; the player is not moved to it.
  CHECK(chat.Skin() == "world");
}

TEST_CASE_FIXTURE(ChatGame, "when the last application ends, the tab that moves up is shown") {
  const milliseconds now = timeutils::ServerTime();
  // His own application, which ends after 3 seconds, and another player's that he can vote on.
  // They make tabs 3 and 4.
  gTransferZoneData.transferZone = {
      {.id = 5, .type = "audit", .audit = TransferAudit{.chatId = 95, .cd = TimingRecord{now, 3s}}}};
  AddTransferZoneApprove({.chatId = 96, .appliedCd = TimingRecord{now, 1h}});
  const Seen chat = Open(ChatParams{.room = {CHAT_TYPE::migration, 95}});
  CHECK(Answer<Protocol2900>({.messages = {Said("welcome")}}).targetId == 95);
  CHECK(chat.Says("welcome"));
  CHECK(chat.Skin("tag_anim4") == "convert2");
  chat.Press("fanhui");
  CHECK(chat.Skin() == "convert_plea");

  // The first application has ended, so the other one moves from tab 4 to tab 3. What is shown
  // must go by the new tab and not by the look of the old one.
  Wait(5s);
  CHECK(chat.Skin() == "convert_examine");
  CHECK_FALSE(chat.Shows("tag_anim4"));
  chat.At("sort_anim").Press("dropdown");
  Seen(WindowId::FloatingLayer).Press("sort", {.id = 2});
  CHECK(Answer<Protocol1169>().vote == "reject");
  // The box for the whole list takes the new choice, while the one in the row reads as agreed.
  CHECK(chat.Text("sort_label") == "loc_chat_trans_application_disagree");
  CHECK(chat.Row(0).Text("res_anim/sort_anim/sort_label") == "loc_chat_trans_application_agree");
}

TEST_CASE_FIXTURE(ChatGame, "the votes stay where the player has scrolled to, until there is one more") {
  // The time is taken once, when the lambda is made, so the second fetch brings the very same 20
  // votes and nothing counts as new.
  const auto fetch = [now = timeutils::ServerTime()] {
    Protocol1167Reply reply;
    for (int64_t id = 1; id <= 20; ++id)
      reply.migrateIn.push_back({.base = TransferApplication{.chatId = id, .appliedCd = TimingRecord{now, 1h}}});
    RequestTransferServerInto();
    Answer<Protocol1167>(reply);
  };
  fetch();
  const Seen chat = Open(ChatParams{.room = {CHAT_TYPE::migration}});
  host::GUIScrollSlider& list = ListAt(View(chat.Node("slider_convert_examine")));
  const auto firstRow = [&] { return list.getRowsOnScreen().front().number; };
  // The window opens at the end of the votes, and this is the first row seen there.
  const auto end = firstRow();
  CHECK(end > 0);
  list.jumpToRow(0);
  fetch();  // as after a lost connection
  CHECK(firstRow() == 0);
  AddTransferZoneApprove({.chatId = 21, .appliedCd = TimingRecord{timeutils::ServerTime(), 1h}});
  // With 21 rows the last screen begins later than it did with 20.
  CHECK(firstRow() > end);
}

TEST_CASE_FIXTURE(ChatGame, "what the player has read about an application lights no dot when he leaves its chat") {
  constexpr int64_t migrationChannel = 5;
  AddTransferZoneApprove({.chatId = 96, .appliedCd = TimingRecord{timeutils::ServerTime(), 1h}});
  const Seen chat = Open(ChatParams{.room = {CHAT_TYPE::migration, 96}});
  Answer<Protocol2900>({.messages = {Said()}});
  // Arrives in the chat that is open, and so counts as read. The same push after the player has
  // left lights the dot.
  Arrives(migrationChannel, Said("welcome"), 96);
  CHECK(chat.Says("welcome"));
  chat.Press("yeqian", {.id = 1});
  CHECK_FALSE(chat.Shows("tag_anim3/notify"));
  Arrives(migrationChannel, Said(), 96);
  CHECK(chat.Shows("tag_anim3/notify"));
}

TEST_CASE_FIXTURE(ChatGame, "other tabs come and go without leading the player out of his conversation") {
  const milliseconds now = timeutils::ServerTime();
  // Ends during the wait below, so its tab goes while the conversation is open, and another comes
  // later. In between a new message draws the window again.
  AddTransferZoneApprove({.chatId = 96, .appliedCd = TimingRecord{now, 3s}});
  Arrives(privateChannel, Said(), carol);
  const Seen chat = Open(ChatParams{.room = {CHAT_TYPE::private_, carol}});
  AnswerConversations();
  chat.Type("only for you");

  Wait(5s);  // the vote ends
  Arrives(privateChannel, Said(), carol);
  CHECK(chat.Skin() == "private_word");
  AddTransferZoneApprove({.chatId = 97, .appliedCd = TimingRecord{timeutils::ServerTime(), 1h}});
  CHECK(chat.Skin() == "private_word");
  // The text must still be in the box and go to Carol, which shows that room and input have
  // survived the change of tabs.
  chat.Press("fasong");
  const Protocol2901 sent = Answer<Protocol2901>();
  CHECK(Numbers{sent.channel, sent.targetId} == Numbers{privateChannel, carol});
}

TEST_CASE_FIXTURE(ChatGame, "what was written for a chat that has gone is not sent to the next one") {
  Arrives(privateChannel, Said(), carol);
  const Seen chat = Open(ChatParams{.room = {CHAT_TYPE::private_, carol}});
  AnswerConversations();
  chat.Type("only for you");
  // The chat is taken away from under the player. Text he carries over himself is kept, as in the
  // test of sending, but here it was meant for Carol alone and is dropped.
  DeleteOnePrivatePlayer(carol);
  Answer<Protocol2904>();
  PushEvent(EVENT_TYPE::e_event_type_shield_list_change);
  CHECK(chat.Skin() == "world");
  chat.Press("fasong");
  CHECK(LastToast() == "loc_chat_empty_massage");
}

TEST_CASE_FIXTURE(ChatGame, "a translation is asked for until it has come") {
  host::small::build.isOverSeas = true;
  Arrives(worldChannel);
  const Seen chat = Open(ChatParams{});
  chat.Press("fanyi", {.row = 0});
  CHECK(chat.Row(0).Skin("translate_anim") == "circle");
  // A refusal gives the button back, so that the player can ask again.
  Refuse<Protocol2910>();
  CHECK(chat.Row(0).Skin("translate_anim") == "translate");
  chat.Press("fanyi", {.row = 0});
  Answer<Protocol2910>({.chat = {{"hallo"}}});
  CHECK(chat.Row(0).Text("desc_label") == "hello{N}{N}{N}hallo");
  // The translation is there, so a third press sends nothing.
  chat.Press("fanyi", {.row = 0});
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(ChatGame, "a row is as high as what it says, also once that is translated") {
  constexpr double fontSize = 20, margins = 24 + 13;
  host::small::LayoutNode("player_message_other_popup_chat.ani", "desc_label").fontSize = 20;
  Arrives(worldChannel);
  const std::shared_ptr<const ChatMsg> message = gChatData.NewChatMsgData;
  const Seen chat = Open(ChatParams{});
  const double line = chat.Row(0).Node("desc_label").getContentSize().height;
  // The height adds 1 for each full font size of text. This makes sure that four lines give 4, on
  // which the sum for the translated row rests.
  REQUIRE(std::floor(4 * line / fontSize) == 4);
  // With a line of 20, for example, the row is 20 + 1 + 37 + 4 = 62 high.
  CHECK(message->rowHeight == std::floor(line + 1 + margins + 4));
  // A typed tag is text and must not set the size, so the row is as high as that of a plain hello.
  Arrives(worldChannel, Said("{S=5000}hello"));  // he has typed it
  CHECK(gChatData.NewChatMsgData->rowHeight == message->rowHeight);

  host::small::build.isOverSeas = true;
  RequestTranslateChatMsg(*message);
  Answer<Protocol2910>({.chat = {{"hola"}}});
  Arrives(worldChannel, {.baseChat = Said().baseChat, .rally = ChatRally{.msg = "a{N}b{N}c{N}d{N}e{N}f"}});
  // The original, two empty lines and the translation make four lines. With a line of 20 that is
  // 80 + 4 + 37 + 10 = 131.
  CHECK(message->rowHeight == std::floor(4 * line + 4 + margins + 10));
  // A call to a rally has a fixed height, even with six lines of text.
  CHECK(gChatData.NewChatMsgData->rowHeight == 86);
}

TEST_CASE_FIXTURE(ChatGame, "the alliance's chat asks again who is online when a lost connection is back") {
  BecomeMember(CORPS_JOB_TYPE::leader);
  const Seen chat = Open(ChatParams{.room = {CHAT_TYPE::alliance}});
  // The first request is taken without an answer, as if lost, so the numbers below can only come
  // from the second one.
  TakeRequest(3705);
  PushEvent(loadingQueueFinished);
  const milliseconds now = timeutils::ServerTime();
  Answer<Protocol3705>({.members = {{.memberId = playerId, .lastLoginTime = now},
                                    {.memberId = carol, .lastLoginTime = now},
                                    {.memberId = 8, .lastLoginTime = now - 9h}}});
  // The player and Carol were there just now, and member 8 nine hours ago: two of three.
  CHECK(chat.Text("number_on_line") == "loc_chat_corps_online(2,3)");
}

TEST_CASE_FIXTURE(ChatGame, "a notice takes the authority, and its wide characters count twice") {
  // The limit is 4, counted in widths: 龍龍a is 2 + 2 + 1 = 5 and too long, 龍龍 is 4 and just fits.
  AddRows<ct_corps_config>({{63, "4"}});
  AddOneNewCorpsNotice({.id = 1, .content = "first"});
  const Seen chat = OpenAlliance(CORPS_JOB_TYPE::elite, /*showsNotices=*/true);
  CHECK_FALSE(chat.HasButton("fabu"));
  CHECK_FALSE(chat.HasButton("delete"));

  BecomeMember(CORPS_JOB_TYPE::leader);
  // The title alone changes nothing on the screen. The push makes the open window draw the
  // leader's buttons.
  PushEvent(EVENT_TYPE::e_event_type_corps_title_up_push);
  CHECK(chat.Skin() == "corps_notice_leader");
  chat.Press("fabu");
  const Seen input(WindowId::CustomInput);
  for (const char* text : {"", "龍龍a", "龍龍"}) {
    input.Type(text);
    // The empty text and the long one leave the input open for the next try. It closes once the
    // notice has been accepted.
    input.Press("confirm");
  }
  CHECK(host::small::toasts.Texts() == Texts{"loc_chat_empty_massage", "loc_corps_notice_too_long_tips"});
  CHECK(Answer<Protocol3730>().send == "龍龍");
  CHECK_FALSE(IsWindowShow(WindowId::CustomInput));
}

TEST_CASE_FIXTURE(ChatGame, "the notices stay where they were scrolled after a lost connection, and follow a new one") {
  Protocol3731Reply known;
  for (int64_t id = 1; id <= 20; ++id)
    known.announce.push_back({.id = id, .content = PlayerText(fmt::format("<{}>", id))});
  for (const AllianceNotice& notice : known.announce) AddOneNewCorpsNotice(notice);
  const Seen chat = OpenAlliance(CORPS_JOB_TYPE::member, /*showsNotices=*/true);
  CHECK(chat.Says("<20>"));

  // From here on only a new notice may move the list. Neither the same 20 fetched again nor the
  // loss of the last one is a reason to leave the top.
  ListAt(View(chat.Node("slider_corps_notice"))).jumpToRow(0);
  RequestCorpsNoticeList(/*markRead=*/false);
  Answer<Protocol3731>(known);
  PushEvent(loadingQueueFinished);
  CHECK(chat.Says("<1>"));
  ServerSends(23770, Message23770{.delete_ = 20});
  CHECK(chat.Says("<1>"));
  ServerSends(23770, Message23770{.announce = AllianceNotice{.id = 21, .content = "<21>"}});
  CHECK(chat.Says("<21>"));
}

/// The alliance's chat has a call to a rally of three, of which the player can be in one.
struct RallyCallGame : ChatGame {
  static constexpr int64_t rallyId = 80;
  // The rally has to be known before the call arrives, and both members below are already set when
  // this body runs.
  RallyCallGame() {
    GivenRows<ct_function_unlock>({{.ID = FUNC_UNLOCK_TYPE::corpsAssemble, .unlock = 1, .open = 1}});
    AddRows<ct_corps_config>({{CORPS_RALLY_KEY::member_max, "3"}, {CORPS_RALLY_KEY::join_max, "1"}});
    for (const WindowId window : {WindowId::CorpsGVETeamList, WindowId::CorpsGVETeamInfo}) StandInFor(window);
    gGVEData.rallyList = {rally};
    Arrives(allianceChannel, {.baseChat = Said().baseChat, .rally = ChatRally{rallyId, "come"}});
  }
  // Must stand before the rally, which is built from it, as members are initialised in the order
  // of declaration. It also stays the same through a test, so that the refusals can set an end to
  // exactly this time.
  const seconds now = timeutils::Now();
  const RallySummary rally{.rallyId = rallyId, .endAt = now + 1h, .joined = 2, .gve = RallyTarget{.endAt = now + 2h}};
};

TEST_CASE_FIXTURE(RallyCallGame, "a call leads to its rally, or tells why not") {
  const Seen chat = OpenAlliance(CORPS_JOB_TYPE::member);
  CHECK(chat.Row(0).Text("exp_label") == "2/3");
  // Each entry spoils one thing in an otherwise open rally and names the toast for it. An end that
  // equals the present time counts as over, and 3 of 3 is full. The player's own limit is 1, so
  // being in rally 79 is enough to refuse him.
  const std::pair<std::function<void(RallySummary&)>, std::string> refusals[] = {
      {[](auto&) { gGVEData.myJoinRallyIds = {79}; }, "loc_gve_tips_team_limited(1)"},
      {[](auto& held) { held.rallyId = 0; }, "loc_gve_tips_no_team"},
      {[&](auto& held) { held.gve.edit().endAt = now; }, "loc_gve_tips_battle_failed"},
      {[&](auto& held) { held.endAt = now; }, "loc_gve_tips_no_team"},
      {[](auto& held) { held.state = RallyState::Fight; }, "loc_gve_tips_start_battle"},
      {[](auto& held) { held.joined = 3; }, "loc_gve_tips_team_full"},
  };
  for (const auto& [spoil, toast] : refusals) {
    spoil(gGVEData.rallyList.front());
    chat.Press("", {.row = 0});
    CHECK(LastToast() == toast);
    // Puts the rally right again, so that the next case fails for its own reason only.
    gGVEData.rallyList = {rally};
    gGVEData.myJoinRallyIds.clear();
  }

  chat.Press("", {.row = 0});
  // The press first joins the rally and then fetches its details. The chat makes way only after
  // both answers.
  Answer<Protocol1851>();
  Answer<Protocol1852>({.rally = RallyDetail{.rally = rally}});
  CHECK_FALSE(IsWindowShow(WindowId::Chat));
  CHECK(IsWindowShow(WindowId::CorpsGVETeamList));
  CHECK(ParamsOf<CorpsGVETeamInfoParams>().rallyId == rallyId);
}

TEST_CASE_FIXTURE(RallyCallGame, "a player whom his rally no longer lists stays in the chat") {
  // The client believes that he has joined, so the call offers to look at the team and sends no
  // request to join.
  gGVEData.myJoinRallyIds = {rallyId};
  const Seen chat = OpenAlliance(CORPS_JOB_TYPE::member);
  CHECK(chat.Row(0).Text("rally_btn_anim/btn_label") == "loc_h3o_check_team");
  chat.Press("", {.row = 0});
  // The details name no members, so he is not among them. He is told that he was removed, and no
  // team window opens.
  Answer<Protocol1852>({.rally = RallyDetail{.rally = rally}});
  CHECK(LastToast() == "loc_gve_tips_kicked_out");

  gGVEData.rallyList.clear();
  // The rally has gone, and the message that calls to it stays but shows itself as expired.
  PushEvent(EVENT_TYPE::e_event_type_gve_rally_delete_rally);
  CHECK(chat.Row(0).Animation() == "expire_rally");
  // The details of the rally are pushed again, and the row must come back to life. The expired
  // look is therefore worked out from the known rallies and not kept in the message.
  ServerSends(21851, Message21851{.rally = RallyDetail{.rally = rally}});
  CHECK_MESSAGE(chat.Row(0).Animation() != "expire_rally", "the call may come before its rally");
}

}  // namespace
}  // namespace game
