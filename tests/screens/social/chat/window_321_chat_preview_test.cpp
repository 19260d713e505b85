/*
 * Tests the few lines of chat that lie over the main screen. Messages are pushed as the server
 * would send them, touches are given as points on the screen, and the checks read the lines, the
 * tips and the parameters with which the full chat is opened. Alliance membership is set before
 * the screen is entered, because the page shown first depends on it. The lists of messages live in
 * the shared chat data, not in the preview.
 */
#include "host/scroll_slider.h"
#include "host/small/screen/display.h"
#include "records/alliance/data_corps.h"
#include "records/social/data_chat.h"
#include "records/social/window_322_chat.h"
#include "tests/screens/hud/hud_game.h"
#include "ui/lists/list_scroll.h"

namespace game {
namespace {

namespace small = host::small;

constexpr WindowId Preview = WindowId::ChatPreview;
constexpr int64_t worldChannel = 0, allianceChannel = 2, privateChannel = 4;  // as the server numbers them

struct PreviewGame : HudGame {
  PreviewGame() {
    StandInFor(WindowId::Chat);
    // A low list, so that a few lines already overflow it and can be scrolled.
    small::LayoutNode("chat_specifics_hud.ani", "slider").size = host::Size{200, 39};
  }

  void Arrives(int64_t channel, std::string text) {
    // Each message gets a new id, and its sender is always player 2. A private message also names
    // him as the partner of the conversation.
    const ChatEnvelope envelope{.id = ++lastId, .senderId = 2, .senderName = "Carol", .sendTime = small::ServerTime()};
    ServerSends(12960, Message12960{.channel = channel,
                                    .newMsg = ChatMessage{envelope, ChatText{PlayerText(text)}},
                                    .targetId = channel == privateChannel ? 2 : 0});
  }

  // A point on the screen, counted from the middle of the list, so that a drag can be given by its
  // distance alone.
  static host::Point OnLines(double x = 0, double y = 0) {
    const host::Point middle = small::MiddleOf(Seen(Preview).Node("slider"));
    return {middle.x + x, middle.y + y};
  }

  int64_t lastId = 0;
};

TEST_CASE_FIXTURE(PreviewGame,
                  "a member begins on the alliance's page, swipes between the two, and loses it on leaving") {
  gCorpsData.corpsId = 7;
  const Seen preview = Enter({Preview});
  Arrives(worldChannel, "all");
  Arrives(privateChannel, "you");
  Arrives(allianceChannel, "us");
  CHECK(preview.Says("loc_chat_preview_player(Carol)us"));
  // The alliance's page holds only its own line. The private one does not appear there but lights
  // a tip.
  CHECK(preview.RowCount() == 1);
  CHECK(preview.Shows("tips_private"));

  // One more than the 15 that still count as a tap in the test of taps below, so this is a swipe.
  small::DragScreen(OnLines(), OnLines(16));
  CHECK(preview.Row(1).Says("loc_1v1_chat_preview(Carol"));
  // Opening the preview again must not throw the player back to the alliance's page.
  OpenWindow(Preview);
  CHECK(preview.RowCount() == 2);
  small::DragScreen(OnLines(), OnLines(-16));
  CHECK(preview.RowCount() == 1);

  gCorpsData.corpsId = 0;
  // Without an alliance its page goes, and the lines of the other page, world and private, are
  // shown in its place.
  PushEvent(EVENT_TYPE::e_event_type_is_has_corps_change);
  CHECK(preview.RowCount() == 2);
  CHECK_FALSE(preview.Shows("cut_anim1"));
}

TEST_CASE_FIXTURE(PreviewGame, "a member has his alliance's lines before him again when he comes back from a battle") {
  gCorpsData.corpsId = 7;
  Enter({Preview});
  Arrives(allianceChannel, "us");
  small::EnterScene(host::SCENE_TYPE::SCENE_BATTLE);
  CHECK(Enter({Preview}).Says("us"));
}

TEST_CASE_FIXTURE(PreviewGame, "a new notice of the alliance is told at once") {
  gCorpsData.corpsId = 7;
  const Seen preview = Enter({Preview});
  ServerSends(23770, Message23770{.announce = AllianceNotice{.id = 1, .sender = PlayerSummary{.name = "Carol"}}});
  CHECK(preview.Says("loc_corps_notice_preview(Carol)"));
}

TEST_CASE_FIXTURE(PreviewGame, "a tap opens the chat where it was left, and a touch on a popup does not") {
  gCorpsData.corpsId = 7;
  const Seen preview = Enter({Preview});
  // The popup lies over the lines, so a touch at the same point must not reach them.
  OpenWindow(WindowId::Privacy);
  small::TouchScreen(OnLines());
  CloseWindow(WindowId::Privacy);
  // Neither 5 down nor 500 across is a tap, but 15 across with 4 down is.
  small::DragScreen(OnLines(), OnLines(0, 5));
  small::DragScreen(OnLines(), OnLines(500));
  CHECK_FALSE(IsWindowShow(WindowId::Chat));

  small::DragScreen(OnLines(), OnLines(15, 4));
  CHECK(ParamsOf<ChatParams>().room == ChatRoom{CHAT_TYPE::alliance});
  // The chat reports where it was left. The next opening keeps the channel but not the partner, so
  // the room asked for has none.
  ParamsOf<ChatParams>().callback({CHAT_TYPE::private_, 2});
  CHECK(preview.Animation("cut_anim1") == "Release");
  preview.Press("liaotian");
  CHECK(ParamsOf<ChatParams>().room == ChatRoom{CHAT_TYPE::private_});
}

TEST_CASE_FIXTURE(PreviewGame, "who has scrolled up keeps his place and is told of new lines, until he gets there") {
  const Seen preview = Enter({Preview});
  host::GUIScrollSlider& list = ListAt(View(preview.Node("slider")));
  const auto tip = [&] { return preview.Shows("tips_down") ? preview.Text("tips_down/number_label2") : ""; };
  for (int line = 0; line < 6; ++line) Arrives(worldChannel, "old");
  // The end of the list: six lines are 78 high and the view shows 39 of them.
  CHECK(list.getScrollOffset() == 39);

  small::ScrollList(list, -20);
  Arrives(worldChannel, "new");
  // The event can come without a message, and then it must neither raise the count nor be read
  // through the null pointer.
  gChatData.NewChatMsgData = nullptr;  // as for an application to migrate
  PushEvent(EVENT_TYPE::e_event_type_chat_add_one_msg);
  CHECK(tip() == "loc_chat_new_massage(1)");
  CHECK(list.getScrollOffset() == 19);
  small::ScrollList(list, 100);
  CHECK(tip() == "");

  small::ScrollList(list, -20);
  Arrives(worldChannel, "newest");
  // The tip lies on the lines, so one touch could mean both. It has to lead to the end of the list
  // and not open the chat.
  small::TouchScreen(OnLines(), {&preview.Node(), "tishi", 2});
  CHECK(tip() == "");
  CHECK(preview.Says("newest"));
  CHECK_FALSE(IsWindowShow(WindowId::Chat));
}

TEST_CASE_FIXTURE(PreviewGame, "no new line is told of that the player will not find") {
  const Seen preview = Enter({Preview});
  for (int line = 0; line < 6; ++line) Arrives(worldChannel, "old");
  small::ScrollList(ListAt(View(preview.Node("slider"))), -20);
  // Player 2, the sender of these lines, is blocked while the list is scrolled up. His next
  // message is not shown, so a tip would promise a line that cannot be found.
  gChatData.shieldMap[2] = {};
  Arrives(worldChannel, "from a blocked player");
  CHECK_FALSE(preview.Shows("tips_down"));
}

}  // namespace
}  // namespace game
