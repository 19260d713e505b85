/*
 * Shows the latest chat lines on the HUD and leads from there into the chat window. A new message,
 * a swipe or a change of alliance first tells scroll_ whether to go to the end or to count a line,
 * and then asks for a redraw, in which UpdateUI hands the lines of the current page to scroll_.
 * That order matters, as scroll_ settles its offset while it draws. The page is kept in
 * showsAlliance_, and the player's choice in gLoginData, from where the next opening takes it up
 * again.
 */
#include "screens/social/chat/window_321_chat_preview.h"
#include <cmath>
#include "core/own_player.h"
#include "core/text/localization.h"
#include "host/data_player.h"
#include "records/alliance/data_corps.h"
#include "records/player/data_function_unlock.h"
#include "records/player/data_login.h"
#include "records/player/data_transfer_zone.h"
#include "records/social/data_chat.h"
#include "records/social/window_322_chat.h"
#include "screens/social/chat/chat_scroll.h"
#include "screens/social/chat/chat_text.h"
#include "shared/hud/hud_part.h"
#include "ui/drag.h"
#include "ui/lists/list.h"
#include "ui/screen_edges.h"

namespace game {
namespace {

// The list and HeightOf share this number, because ChatScroll adds up HeightOf to find the end of
// the list: ten lines make 130. If the two differed, it would scroll to the wrong place.
constexpr double rowHeight = 13;
double HeightOf(const ChatLine& /*line*/) { return rowHeight; }

std::string GetPreviewText(const ChatMsg& message) {
  const PlayerText& sender = message.baseChat->senderName;
  // A line of the game comes first, as it has no sender to name. message.cfg is read for each
  // message, so it must be set on those of players too, with an empty cfgId.
  if (!message.cfg->cfgId.empty()) return tr("loc_chat_preview_corps") + GetChatSystemText(*message.cfg);
  if (message.rally) return tr("loc_chat_preview_player", sender) + TextOf(message.rally->msg);
  if (message.equip) return tr("loc_hero_equipment_share_review", sender, GetChatEquipName(*message.equip));
  switch (message.room.channelType) {
    case CHAT_TYPE::private_: return tr("loc_1v1_chat_preview", sender, message.text->content);
    case CHAT_TYPE::allianceNotice: return tr("loc_corps_notice_preview", sender);
    default: return tr("loc_chat_preview_player", sender) + TextOf(message.text->content);
  }
}

void DrawLine(const ChatLine& line, const Row& row) {
  // Every row has the same height, so a long message has to stay on one line; this width is meant
  // never to be reached.
  constexpr double withoutWrapping = 10'000;
  row.WrapAt("chat_label", withoutWrapping);
  row.Text("chat_label", GetPreviewText(*line.message));
}

/// The first page has the world's chat and private messages; a member has a second one for his alliance.
class WindowChatPreview final : public Window<ChatPreviewParams> {
 public:
  WindowChatPreview() : Window("chat_specifics_hud.ani") {
    LetTouchesThrough();
    HidesWithHud(host::DataPlayer::IsInGuideStatus);
    Show("tips_up", false);
    Show("chat_anim/notify", false);
    Text("chat_anim/num", 0);
    Text("tips_private/messages_label", tr("loc_1v1_chat_new_massage"));

    OnButton("liaotian", [this] { OpenChatWindow(); });
    OnButton("private", [] { OpenWindow(ChatParams{.room = {CHAT_TYPE::private_}}); });
    OnButton("tishi", {.count = 1, .first = 2}, [this](const Button&) { ShowNewest(); });
    OnButton("tishi", Gesture::Press, [this] { isClickNewMsg_ = true; });
    // The flag outlasts the release by one turn of the loop, so that EndTouch, which runs at the
    // same release, still finds it set and does not open the chat.
    OnButton("tishi", Gesture::Release, [this] { RunLater(0ms, [this] { isClickNewMsg_ = false; }); });
    OnDrag({.onEnd = [this](const Drag& touch) { EndTouch(touch); }});

    OnEvent(EVENT_TYPE::e_event_type_chat_add_one_msg, [this] { AddMessage(); });
    OnEvent(EVENT_TYPE::e_event_type_update_private_chat_red_point, [this] { DrawTips(); });
    OnEvent(EVENT_TYPE::e_event_type_shield_list_change, [this] { ShowNewest(); });
    // A player without an alliance cannot stay on its page. One who has just joined stays where he
    // is and gets the dots.
    OnEvent(EVENT_TYPE::e_event_type_is_has_corps_change, [this] { IsHasCorps() ? Redraw() : TurnTo(false); });
    OnEvent<host::event_trigger_action_set_chat_visible>([this](const auto& order) { Show("", order.m_bVisible); });
  }

 private:
  void OnOpen() override {
    PlayHudAnimation(*this, params.animationName);
    const Offset corner = GetSafeAreaEdge({-1, -1});
    Place("left_bottom", {corner.x + params.offsetX, corner.y});
    Show("decorat", params.offsetX > 0);

    isClickNewMsg_ = false;
    TurnTo(!gLoginData.isWorldChatChosen);
    Fetch();
  }

  void Fetch() override {
    if (!IsFuncOpen(FUNC_UNLOCK_TYPE::transferZone)) return;
    // For the chat window's tabs of the migration, which are drawn at this event. The second pushes it by itself.
    RequestTransferServerList([] { PushEvent(EVENT_TYPE::e_event_type_push_msg_migrateIn); });
    RequestTransferServerInto();
  }

  void UpdateUI() override {
    for (const int64_t number : {1, 2}) {
      const View dot = At("cut_anim", number);
      dot.Show("", IsHasCorps());
      // The comparison holds for the dot of the current page: on the world's page showsAlliance_
      // is false, so dot 1 plays "Release" and dot 2 "Push".
      dot.KeepPlaying("", showsAlliance_ == (number == 2) ? "Release" : "Push");
    }
    scroll_.Show(GetChatMsgListByType({showsAlliance_ ? CHAT_TYPE::previewAlliance : CHAT_TYPE::preview}));
    DrawTips();
  }

  void DrawTips() {
    Show("tips_down", scroll_.Unseen() > 0);
    Text("tips_down/number_label2", tr("loc_chat_new_massage", scroll_.Unseen()));
    Show("tips_private", GetPrivateChatRedPointNum() > 0);
  }

  void TurnTo(bool alliance) {
    // Without an alliance the remembered choice is left alone, so losing the alliance puts the
    // player on the world's page without counting as his own choice.
    if (IsHasCorps()) gLoginData.isWorldChatChosen = !alliance;
    showsAlliance_ = alliance && IsHasCorps();
    ShowNewest();
  }

  void ShowNewest() {
    scroll_.GoToNewest();
    Redraw();
  }

  bool IsOnPage(const ChatMsg& message) const {
    // Decides whether a message counts as new on this page. The player's own whispers do not, nor
    // does anything from somebody he has blocked.
    const int64_t channel = message.room.channelType;
    if (IsChatMsgShielded(message) || (channel == CHAT_TYPE::private_ && IsOwnPlayer(message.baseChat->senderId)))
      return false;
    if (showsAlliance_) return channel == CHAT_TYPE::alliance || channel == CHAT_TYPE::allianceNotice;
    return channel == CHAT_TYPE::world || channel == CHAT_TYPE::private_;
  }

  void AddMessage() {
    const auto& message = gChatData.NewChatMsgData;
    // A message for elsewhere leaves the list as it is, but it may be a whisper that changes the
    // private tip.
    if (!message || !IsOnPage(*message)) return DrawTips();
    scroll_.Add();
    Redraw();
  }

  /// A swipe over the lines turns the page, a tap opens the chat.
  void EndTouch(const Drag& touch) {
    constexpr double shortestSwipe = 15, longestTap = 5;
    if (host::DataPlayer::IsInGuideStatus()) return;
    if (!Contains("slider", touch.start) || !Contains("slider", touch.position)) return;
    // Distance across is judged first, then distance down. A touch that moves 20 across turns the
    // page, one of 10 across and 2 down opens the chat, and one of 10 across and 8 down does
    // neither.
    if (std::abs(touch.Distance().x) > shortestSwipe) return TurnTo(!showsAlliance_);
    if (std::abs(touch.Distance().y) < longestTap && !isClickNewMsg_) OpenChatWindow();
  }

  void OpenChatWindow() {
    const int64_t pageChannel = showsAlliance_ ? CHAT_TYPE::alliance : CHAT_TYPE::world;
    // The chat window calls this when the player leaves it, by which time the preview may have
    // closed; Life() lets RunIfOpen tell. The preview then turns to the page of the chat he has
    // left.
    const auto comeBack = [life = Life(), this](const ChatRoom& room) {
      RunIfOpen(life, [&] {
        wasInPrivateChat_ = room.channelType == CHAT_TYPE::private_;
        TurnTo(room.channelType == CHAT_TYPE::alliance);
      });
    };
    // After a private chat the window opens there again, and keepsPartner brings back the same
    // conversation.
    OpenWindow(ChatParams{
        .room = {wasInPrivateChat_ ? CHAT_TYPE::private_ : pageChannel}, .keepsPartner = true, .callback = comeBack});
  }

  List<ChatLine> list_{*this, "slider", {.row = "word_chat_hud.ani", .rowHeight = rowHeight}, DrawLine};
  // Declared after list_, to which it holds a reference.
  ChatScroll scroll_{*this, "slider", list_, HeightOf, [this] { DrawTips(); }};
  bool showsAlliance_ = false;
  bool wasInPrivateChat_ = false;  // when the player last left the chat window, also in an earlier opening
  bool isClickNewMsg_ = false;     // the touch is on the tip of those messages, and so no tap on the lines
};

}  // namespace
REGISTER_WINDOW(ChatPreview, WindowChatPreview);

}  // namespace game
