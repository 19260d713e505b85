/*
 * Shows two lists about other players: the private conversations and the blocked ones. On each
 * drawing a page copies its records out of `gChatData`, sorts them by time and hands them to its
 * list, which draws them row by row. Nothing is edited in place: buttons send requests or call the
 * opener's links, and the pages draw afresh when the data has changed.
 */
#include <utility>
#include "core/own_player.h"
#include "core/window_201_confirm_dialog.h"
#include "host/scroll_slider.h"
#include "screens/social/chat/chat_actions.h"
#include "screens/social/chat/chat_pages.h"
#include "screens/social/chat/chat_text.h"
#include "shared/players/player_icons.h"
#include "ui/controls/tabs.h"
#include "ui/lists/list.h"
#include "ui/lists/list_scroll.h"

namespace game {
namespace {

// Both lists use this layout and height; the skin set for each row, "private" or "shield", tells
// them apart.
constexpr ListLayout rowLayout{.row = "private_chat_player_list_res.ani", .rowHeight = 64};

// The head's skin and the badge depend on the same test, so the badge is filled only in the skin
// meant for alliance members. An `alliId` of 0 means that the partner has none.
void DrawPartnerHead(const PlayerWithAlliance& partner, const View& head) {
  const bool hasBadge = partner.alliance->alliId != 0;
  UpdatePlayerHead(head, *partner.player, hasBadge ? "corps_chat" : "world_chat");
  if (hasBadge) UpdateAllianceIconAndName(head.At("badge_anim"), &*partner.alliance);
}

/// The private conversations, the one with the newest message first.
class PrivateListPage final : public Screen {
 public:
  PrivateListPage(WindowBase& window, ChatListLinks links, double offset)
      : Screen(window), links_(std::move(links)), offset_(offset) {
    Skin("", "private_list");
    Text("private_list_label", tr("loc_1v1_chat_list"));
    RedrawOn({EVENT_TYPE::e_event_type_chat_add_one_msg, EVENT_TYPE::e_event_type_update_private_chat_red_point});
  }

 private:
  void UpdateUI() override {
    std::vector<PrivateChatEntry> conversations;
    for (const auto& [partnerId, conversation] : gChatData.privateChatList) conversations.push_back(conversation);
    // Sorts by the time of the last message, downwards: times 100, 300 and 200 come out as 300,
    // 200, 100. Conversations with equal times keep the order in which they were copied, so they
    // don't swap places between drawings.
    std::ranges::stable_sort(conversations, std::greater{},
                             [](const PrivateChatEntry& entry) { return entry.lastMsg->baseChat->sendTime; });
    list_.Show(std::move(conversations));
    // The position can only be restored once the list has its items, so this follows `Show`. The
    // exchange leaves 0 behind, so later drawings don't pull the player back to the old place.
    if (offset_ > 0) ListAt(At("slider_private_list")).setScrollOffset(std::exchange(offset_, 0));
  }

  void DrawConversation(const PrivateChatEntry& conversation, const Row& row) {
    const PlayerSummary& partner = *conversation.player->player;
    const View head = row.At("player_head_anim");
    row.Skin("", "private");
    DrawPartnerHead(*conversation.player, head);
    row.Skin("player_state", conversation.online ? "no" : "off");
    row.Text("player_name", partner.name);
    row.Text("word_label", conversation.lastMsg->text->content);
    row.Text("countdown_label", conversation.lastMsg ? GetSendTimeStr(conversation.lastMsg->baseChat->sendTime) : "");
    DrawBadge(row, conversation.unread);

    // The callbacks take the id by value, because the next `Show` replaces the items to which
    // `conversation` refers.
    row.OnButton("btn", [this, id = conversation.targetId] { Open(id); });
    row.OnButton("guanbi", [this, id = conversation.targetId] { AskToDelete(id); });
    // The player gets no tips about himself. `partner` is a reference, but capturing it by value
    // copies the whole record, so the tips don't depend on the list's items.
    if (!IsOwnPlayer(partner.playerId))
      row.OnButton("player", [head, partner] { ShowPrivatePlayerTips(head, partner); });
  }

  void Open(int64_t partnerId) {
    // The chat is fetched first and shown from the callback, so that it opens with its messages at
    // hand. `WhileOpen` ties that callback to this page, which may have been closed in the
    // meantime.
    FetchPrivateChat(partnerId, WhileOpen([this, partnerId] { links_.show({CHAT_TYPE::private_, partnerId}, ""); }));
  }

  void AskToDelete(int64_t partnerId) {
    // Nothing is deleted until the player confirms. The dialog outlives this call, so `erase`
    // carries the id and the wrapped `onShrunk` with it, and the opener learns of the shorter list
    // through the latter.
    const auto erase = [partnerId, onDone = WhileOpen(links_.onShrunk)] { DeleteOnePrivatePlayer(partnerId, onDone); };
    OpenWindow(ConfirmDialogParams{.content = tr("loc_1v1_chat_delete_content"),
                                   .onOK = erase,
                                   .title = tr("loc_1v1_chat_delete_title"),
                                   .buttons = {tr("loc_confirm"), tr("loc_cancel")}});
  }

  const ChatListLinks links_;
  double offset_;  // until the first drawing
  List<PrivateChatEntry> list_{*this, "slider_private_list", rowLayout, &PrivateListPage::DrawConversation};
};

using Blocked = std::pair<int64_t, ShieldEntry>;  // with the player's id

void DrawBlocked(const Blocked& blocked, const Row& row) {
  const PlayerWithAlliance& who = blocked.second.player;
  const View allianceName = row.At("corps_name_label");
  row.Skin("", "shield");
  UpdatePlayerHeadAndFrame(row.At("player_head_anim"), *who.player);
  UpdateAllianceIconAndName(row.At("badge_design_corps"), &*who.alliance, &allianceName);
  row.Text("player_name", who.player->name);
  row.Text("relieve_anim/btn_label", tr("loc_player_unblock"));
  // The row isn't removed here. It goes when the block list itself has changed and the page is
  // drawn again.
  row.OnButton("jiecu",
               [id = blocked.first, name = who.player->name] { RequestShieldPlayer(id, name, /*isBlocked=*/false); });
}

/// The blocked players, the latest first.
class ShieldListPage final : public Screen {
 public:
  explicit ShieldListPage(WindowBase& window) : Screen(window) {
    Skin("", "shield_list");
    Text("shield_list_label", tr("loc_player_block_list"));
    Text("shield_list_empty", tr("loc_player_block_no_player"));
    OnEvent(EVENT_TYPE::e_event_type_shield_list_change, [this] { list_.ScrollToTop(); });  // the window draws again
  }

 private:
  void UpdateUI() override {
    // The map's entries have constant keys and can't be moved about; copying them into `Blocked`
    // pairs makes them sortable.
    std::vector<Blocked> blocked(gChatData.shieldMap.begin(), gChatData.shieldMap.end());
    std::ranges::stable_sort(blocked, std::greater{}, [](const Blocked& one) { return one.second.banAt; });
    // This has to be asked before the next line moves the vector away.
    Show("shield_list_empty", blocked.empty());
    list_.Show(std::move(blocked));
  }

  List<Blocked> list_{*this, "slider_shield_list", rowLayout, DrawBlocked};
};

}  // namespace

std::shared_ptr<Screen> MakePrivateListPage(WindowBase& window, ChatListLinks links, double offset) {
  return std::make_shared<PrivateListPage>(window, std::move(links), offset);
}

std::shared_ptr<Screen> MakeShieldListPage(WindowBase& window) { return std::make_shared<ShieldListPage>(window); }

}  // namespace game
