/*
 * Shows the messages of one chat room and keeps the view up to date as new ones come in.
 * `UpdateUI` hands the room's lines to `ChatScroll`, which works on the list; `HeightOf` gives the
 * height of a line and `DrawLine` fills its row. A line is a time, a system notice or a message,
 * and a message is a rally, a piece of equipment or plain text. Measuring and drawing take these
 * cases apart separately, so a new kind of line needs both. Events add a message, jump to the
 * newest or redraw.
 */
#include <cmath>
#include "core/network.h"
#include "core/own_player.h"
#include "core/timeutils.h"
#include "host/anim_node.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_rally.h"
#include "records/social/translation.h"
#include "screens/alliance/rally/rally_openers.h"
#include "screens/social/chat/chat_actions.h"
#include "screens/social/chat/chat_pages.h"
#include "screens/social/chat/chat_scroll.h"
#include "screens/social/chat/chat_text.h"
#include "shared/equipment/equip_tips.h"
#include "shared/icons/translate_button.h"
#include "shared/players/player_icons.h"
#include "ui/controls/progress_bar.h"
#include "ui/lists/list.h"

namespace game {
namespace {

bool IsOwn(const ChatMsg& message) { return IsOwnPlayer(message.baseChat->senderId); }
// A message from a player has an empty `cfgId`. Test this before drawing a bubble or a sender,
// since notices have a layout of their own.
bool IsSystemLine(const ChatMsg& message) { return !message.cfg->cfgId.empty(); }

// What a row shows

void DrawSystemLine(const ChatSystemLine& line, const View& row) {
  const bool isArrival = line.cfgId == "loc_chat_corps_notice_1", isDeparture = line.cfgId == "loc_chat_corps_notice_2";
  row.Skin("", isArrival ? "green" : isDeparture ? "red" : "blue");
  row.Text("desc_label", GetChatSystemText(line));
}

/// The world sees of which alliance he is, and his alliance his title.
void DrawSender(const ChatMsg& message, const View& row) {
  const ChatEnvelope& sender = *message.baseChat;
  // An `alliId` of 0 stands for no alliance. Such a sender gets the plain head, and the badge is
  // left alone.
  const bool hasBadge = message.room.channelType == CHAT_TYPE::world && sender.alliSimple->alliId != 0;
  const View head = row.At("player_head");
  const PlayerSummary player{.level = sender.senderLv, .headIcon = sender.headIcon, .headFrame = sender.headFrame};
  UpdatePlayerHead(head, player, hasBadge ? "corps_chat" : "world_chat");
  if (hasBadge) UpdateAllianceIconAndName(head.At("badge_anim"), &*sender.alliSimple);

  // The title is an index into the colour table, so 0, negative values and values past the end
  // give no title. With a table of six entries, 1 to 5 would pass.
  const bool hasTitle = message.room.channelType == CHAT_TYPE::alliance && sender.title > 0 &&
                        sender.title < std::ssize(CORPS_JOB_RICH_COLOR);
  const std::string title =
      hasTitle ? tr("loc_chat_corps_name", CORPS_JOB_RICH_COLOR[sender.title], GetCorpsJobName(sender.title)) : "";
  row.Text("name_label", title + tr("loc_chat_server_name", sender.senderName));
}

// Measuring and drawing both ask here for the label, so that they put the text into the same one.
const char* LabelOf(const ChatMsg& message) { return message.equip ? "equip_label" : "desc_label"; }

struct Bubble {
  double lines;
  double height;
};
// The line count is the text height divided by the font size, rounded down, and each line adds one
// unit to the bubble. A text 25 high in size 10 counts as 2 lines and gives 25 + 24 + 2 = 51.
Bubble GetBubble(const View& label, double textHeight) {
  constexpr double margins = 24;
  const double lines = std::floor(textHeight / static_cast<double>(label.Node().getFontSize()));
  return {lines, textHeight + margins + lines};
}

void DrawBubble(const ChatMsg& message, const View& row) {
  constexpr double width = 175;
  const View label = row.At(LabelOf(message));
  // The text has to be set before `TextSize` is asked, or the background would get the height of
  // the row's previous text.
  label.Text("", GetChatBubbleText(message));
  row.Width("bubble_bg", width);
  row.Height("bubble_bg", GetBubble(label, label.TextSize("").height).height);
}

/// `row` is one that is never shown.
double MeasureRow(const ChatMsg& message, const View& row) {
  constexpr double rallyHeight = 86, nameHeight = 13, singleLineExtra = 4, translateButtonHeight = 10;
  // A rally has the same height whether it is open or over, so the stored height stays right when
  // its state changes.
  if (message.rally) return rallyHeight;
  // One row serves to measure message after message, so the skin is set anew each time, before the
  // label is looked up.
  row.Hold("", message.equip ? "equip" : "talk", 0);
  const View label = row.At(LabelOf(message));
  label.Text("", GetChatBubbleText(message));
  const Bubble bubble = GetBubble(label, (message.equip ? label.TextSize("") : label.SizeOf()).height);
  // A single line gets 4 units more. Text 12 high in size 10 makes a bubble of 12 + 24 + 1 = 37,
  // so the row is 37 + 13 + 4 = 54 high, or 64 with the translate button.
  return std::floor(bubble.height + nameHeight + (bubble.lines == 1 ? singleLineExtra : 0) +
                    (IsShowTranslateAni() ? translateButtonHeight : 0));
}

void DrawRally(const ChatMsg& message, const View& row) {
  constexpr double barWidth = 133;
  const RallySummary* rally = GetRallyDataById(message.rally->rallyId);
  // The null test comes first because the other two read the rally. A rally counts as over from
  // the very second of `endAt`. Past the early return below, `rally` is never null.
  const bool isOver = !rally || rally->state == RallyState::Fight || rally->gve->endAt <= timeutils::Now();
  row.Hold("", isOver ? "expire_rally" : "battle_rally", 0);
  row.Text("desc_label", GetChatBubbleText(message));
  if (isOver) return row.Text("expire_label", tr("loc_gve_tips_no_team"));

  const int64_t mostMembers = GetCorpsConstValue(CORPS_RALLY_KEY::member_max);
  DrawProgressBar(row.At("exp_progress"), barWidth, rally->joined, mostMembers);
  row.Text("exp_label", fmt::format("{}/{}", rally->joined, mostMembers));
  // The invitation is for other players' rallies: one text if the player has joined, another if
  // not. The player's own message shows the team info text instead.
  const char* invitation = GetIsJoinRally(rally->rallyId) ? "loc_h3o_check_team" : "loc_h3o_goto_team";
  row.Text("rally_btn_anim/btn_label", tr(IsOwn(message) ? "loc_h3o_team_info" : invitation));
}

void DrawText(const ChatMsg& message, const View& row) {
  // `content2` holds the translation, and as long as it is empty the message counts as not
  // translated.
  const bool isTranslated = !message.content2.empty();
  row.Hold("", "talk", 0);
  // Own messages and those of others use different layouts but both come through here, so each
  // optional part is looked for before it is touched.
  if (row.Has("translate_anim")) DrawTranslateButton(row.At("translate_anim"), isTranslated);
  if (row.Has("decorat")) row.Show("decorat", isTranslated);
  DrawBubble(message, row);
}

/// Beside the panel, at the top of the screen.
void ShowSharedEquip(const View& button, const EquipRecord& equip) {
  constexpr double panelWidth = 290;
  // Anchor {0, 1} is the upper left corner of the tips, so they start at x 290 and hang down from
  // the top edge.
  ShowEquipTips(
      button, equip,
      {.worldPos = Offset{panelWidth, GetScreenSize().height}, .anchorPoint = Offset{0, 1}, .isTouchEndClose = true});
}

/// Where a channel's messages stand in the layout.
struct Place {
  const char* skin;
  const char* list;
};

// The page skin and the name of its list belong together. World and migration chats have different
// skins but share a list name, and a channel without a case is shown like the world chat.
Place PlaceOf(const ChatRoom& room) {
  switch (room.channelType) {
    case CHAT_TYPE::alliance: return {"corps", "slider_corps"};
    case CHAT_TYPE::migration: return {"convert_chat", "slider_world"};
    case CHAT_TYPE::private_: return {"private_word", "slider_private_word"};
    default: return {"world", "slider_world"};
  }
}

/// The messages of one chat.
class ChatMessagePage final : public Screen {
 public:
  ChatMessagePage(WindowBase& window, const ChatRoom& room) : Screen(window), room_(room) {
    using enum EVENT_TYPE;
    Skin("", PlaceOf(room).skin);
    if (room.channelType == CHAT_TYPE::world) {
      Text("world_channel", tr("loc_chat_servers_title"));
      Text("channel_number", tr("loc_chat_servers_show", "1"));
    }
    OnButton("tishi", {.count = 1, .first = 2}, [this](const Button&) { ShowNewest(); });
    OnEvent(e_event_type_chat_add_one_msg, [this] { AddMessage(); });
    OnEvent(e_event_type_shield_list_change, [this] { ShowNewest(); });
    RedrawOn({e_event_type_gve_rally_add_new_rally, e_event_type_gve_update_rally_detail,
              e_event_type_gve_rally_team_fail, e_event_type_gve_rally_delete_rally});
  }

 private:
  using Self = ChatMessagePage;
  using Message = std::shared_ptr<const ChatMsg>;

  void UpdateUI() override {
    if (room_.channelType == CHAT_TYPE::private_) DrawPartner();
    scroll_.Show(GetChatMsgListByType(room_, /*showTime=*/true));
    // This comes after `Show` because the tip reads the unseen count from the scroll. The scroll
    // also calls `DrawTip` itself, through the callback it gets below.
    DrawTip();
  }

  void DrawPartner() const {
    // Without a conversation for this partner the pointer is null: the name stays blank and the
    // online mark is hidden.
    const PrivateChatEntry* conversation = GetPrivateChatByPlayerId(room_.targetId);
    Text("player_name_label", conversation ? TextOf(conversation->player->player->name) : "");
    Show("player_state", conversation != nullptr);
    // The skin names mislead: "no" is for a partner who is online, "off" for one who is not.
    if (conversation) Skin("player_state", conversation->online ? "no" : "off");
  }

  void DrawTip() const {
    Show("tips_down", scroll_.Unseen() > 0);
    Text("tips_down/number_label1", tr("loc_chat_new_massage", scroll_.Unseen()));
  }

  // Rows

  double HeightOf(const ChatLine& line) {
    constexpr double ofTime = 12, ofSystemLine = 24;
    if (!line.message) return ofTime;
    if (IsSystemLine(*line.message)) return ofSystemLine;
    // The row is made on first need and kept for the life of the page. It has the layout for other
    // players' messages, and own messages are measured on it too.
    if (!measuring_) measuring_ = host::NEAnimNode::createNodeFromFile("player_message_other_popup_chat.ani");
    // The height is stored in the message itself, with 0 for not yet measured, so a message is
    // laid out once and not on each drawing. A text that changes later keeps the old height unless
    // the field is set back to 0.
    double& height = line.message->rowHeight;
    if (height == 0) height = MeasureRow(*line.message, View(*measuring_));
    return height;
  }

  void DrawLine(const ChatLine& line, const Row& row) {
    // The cases stand in the same order as in `HeightOf`; a line without a message must be caught
    // first, as the tests below read the message.
    if (!line.message) return row.Load("", "time_popup_chat.ani").Text("time_label", GetSendTimeStr(line.sendTime));
    if (IsSystemLine(*line.message))
      return DrawSystemLine(*line.message->cfg, row.Load("", "tips_messages_3type_chat.ani"));
    row.Load("", IsOwn(*line.message) ? "player_message_own_popup_chat.ani" : "player_message_other_popup_chat.ani");
    DrawMessage(line.message, row);
  }

  void DrawMessage(const Message& message, const Row& row) {
    if (message->rally) {
      DrawRally(*message, row);
      row.OnButton(
          "", [this, id = message->rally->rallyId] { GoToRally(id, WhileOpen([this] { OwnWindow().GoBack(); })); });
    } else if (message->equip) {
      row.Hold("", "equip", 0);
      DrawBubble(*message, row);
      // Capturing the shared pointer keeps the equipment alive as long as the button can be
      // pressed, even if the chat drops the message.
      row.OnButton("equip", [message](const Button& button) { ShowSharedEquip(button.view, *message->equip); });
    } else {
      DrawText(*message, row);
      // The press comes after this method has returned, so the callback holds the message and its
      // own copy of the view, not the `row` reference.
      if (IsShowTranslateAni()) row.OnButton("fanyi", [this, message, view = View(row)] { Translate(*message, view); });
    }
    DrawSender(*message, row);
    if (!IsOwn(*message))
      row.OnButton("player", [message, head = View(row).At("player_head")] { ShowOtherPlayerTips(head, *message); });
  }

  /// However the request ends, the drawing takes the button out of its waiting.
  void Translate(const ChatMsg& message, const View& row) {
    // A message that already has its translation needs no new request.
    if (!message.content2.empty()) return Redraw();
    if (row.Has("translate_anim")) row.Skin("translate_anim", "circle");
    AfterRequestsOf("a translation", [&] { RequestTranslateChatMsg(message, ThenRedraw()); }, ThenRedraw());
  }

  void AddMessage() {
    // The event brings no message along; the newest one is read from the shared chat data. It may
    // be missing, belong to another room or come from a blocked player, and then neither the count
    // nor the drawing changes.
    const Message& message = gChatData.NewChatMsgData;
    if (!message || message->room != room_ || IsChatMsgShielded(*message)) return;
    // The scroll hears of the new message before the redraw, so that `UpdateUI` already works with
    // it.
    scroll_.Add();
    Redraw();
  }

  void ShowNewest() {
    scroll_.GoToNewest();
    Redraw();
  }

  // Keep the order of these fields: `list_` and `scroll_` read `room_` while they are being built,
  // and `scroll_` takes `list_`.
  const ChatRoom room_;
  List<ChatLine> list_{*this, PlaceOf(room_).list, {.row = ""}, &Self::DrawLine, &Self::HeightOf};
  ChatScroll scroll_{*this, PlaceOf(room_).list, list_, std::bind_front(&Self::HeightOf, this), [this] { DrawTip(); }};
  std::shared_ptr<host::NEAnimNode> measuring_;  // a row that is never shown
};

}  // namespace

std::shared_ptr<Screen> MakeChatMessagePage(WindowBase& window, const ChatRoom& room) {
  return std::make_shared<ChatMessagePage>(window, room);
}

}  // namespace game
