/*
 * Runs the chat window: its tabs, the page below them, the input fields and the requests for
 * messages. What the player does changes a few fields that say where he is; Arrange then compares
 * them with the records, picks a Content and builds another page only if that differs from the one
 * on show. Refresh is Arrange with a redraw that comes in any case, and most changes end in it.
 * Thus a new way to move sets its fields first and calls Refresh last. Conversations are marked as
 * read before the tab or the partner changes, since the request is made from those same fields.
 */
#include "records/social/window_322_chat.h"
#include <utility>
#include "core/among.h"
#include "core/jump_func.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_notice.h"
#include "records/player/data_transfer_zone.h"
#include "screens/social/chat/chat_input.h"
#include "screens/social/chat/chat_pages.h"
#include "ui/controls/tabs.h"
#include "ui/lists/list_scroll.h"

namespace game {
namespace {

// There is one place for each value of Tab, enough for when all of them are shown.
constexpr TabsLayout tabsLayout{.node = "tag_anim",
                                .button = "yeqian",
                                .label = "name_label",
                                .look = {.frame = TabFrame::Release, .hasSkins = false},
                                .places = 5};

/// The first two are always there. The others come and go, and move up.
enum class Tab { World, Alliance, Applications, Votes, Private };

// What is fixed about a tab: the channel whose chats it holds, the key of its name and the skin of
// its button.
struct TabKind {
  int64_t channel;
  const char* nameKey;
  const char* skin = "ordinary";
};

const TabKind& KindOf(Tab tab) {
  // Indexed by the value of Tab, so the rows must stand in the order of the enum. Two tabs share
  // the migration's channel, so a channel alone does not tell which tab is meant.
  static constexpr TabKind kinds[] = {{CHAT_TYPE::world, "loc_chat_servers"},
                                      {CHAT_TYPE::alliance, "loc_chat_corps"},
                                      {CHAT_TYPE::migration, "loc_chat_trans_massage", "convert1"},
                                      {CHAT_TYPE::migration, "loc_chat_trans_apply", "convert2"},
                                      {CHAT_TYPE::private_, "loc_1v1_chat"}};
  return kinds[static_cast<size_t>(tab)];
}

// Lists the tabs that the records call for now, in the order of the enum. The result can change
// with any message or answer, which is why shownTabs_ keeps the state that was last arranged.
std::vector<Tab> ListTabs() {
  std::vector<Tab> tabs = {Tab::World, Tab::Alliance};
  if (!GetTransferZoneApply().empty()) tabs.push_back(Tab::Applications);
  if (!GetTransferZoneApprove().empty()) tabs.push_back(Tab::Votes);
  if (!gChatData.privateChatList.empty()) tabs.push_back(Tab::Private);
  return tabs;
}

int64_t CountUnread(Tab tab) {
  switch (tab) {
    case Tab::World: return GetChatChannelRedPointNumType(CHAT_TYPE::world);
    case Tab::Alliance:
      // The tab covers both the chat and the notices, so its badge adds the two up: 3 messages and
      // 2 notices show 5.
      return IsHasCorps() ? GetChatChannelRedPointNumType(CHAT_TYPE::alliance) + GetUnReadCorpsNoticeNum() : 0;
    case Tab::Applications: return GetTransferZoneApplyRedPointNum();
    case Tab::Votes: return GetTransferZoneApproveRedPointNum();
    case Tab::Private: return GetPrivateChatRedPointNum();
  }
  return 0;
}

/// What stands below the tabs.
struct Content {
  // Arrange compares kind and room to decide whether the page can stay. ChooseContent does not
  // return Nothing, so a content_ reset to it makes the next Arrange build a page.
  enum Kind { Nothing, Messages, NoCorps, Notices, Applications, Votes, Conversations, Blocked } kind = Nothing;
  ChatRoom room = {};  // of the messages or the notices
  bool operator==(const Content&) const = default;
};

/// The chat panel at the left edge. It keeps where the player is, and has the page for that.
class WindowChat final : public Window<ChatParams> {
 public:
  WindowChat() : Window("popup_322.ani") {
    constexpr double width = 290;
    // The offset moves the box from the middle of the screen to the left edge. With the centre at
    // x = 240 it is 145 - 240 = -95, and the box reaches from -240 to 50 around the centre.
    SetClickBoundBoxSizeCenter(width, GetScreenSize().height, {width / 2 - GetScreenCenter().x, 0});
    Place("node", {FromScreen("", {}).x, PositionOf("node").y});
    Text("world_channel", tr("loc_chat_servers_title"));
    Text("return_label", tr("loc_commander_battle_end"));

    OnAnimationEnd("Push", [this] { SetCloseableMask(true); });
    // The button only starts the slide outwards; the window goes back when that animation has
    // ended.
    OnAnimationEnd("Release", [this] { GoBack(); });
    OnButton("shouqi", [this] { Play("", "Release"); });
    OnButton("fasong", [this] { Send(); });
    OnButton("fanhui", [this] { StepBack(); });
    OnButton("pignbi", [this] {
      // The list of blocked players is fetched before it is shown, and the player can move on
      // until the answer comes. The copy of content_ tells whether he is still where he asked.
      const auto toggle = [this, asked = content_] {
        if (content_ == asked) ToggleBlocked();  // else he has turned to a conversation meanwhile
      };
      RequestShieldList(/*withPlayers=*/true, WhileOpen(toggle));
    });
    Listen();
  }

  void GoBack() override {
    // Tells the caller which channel was left. The migration's tabs, and the alliance's for a
    // player without one, count as the world's.
    const bool isKept = tab_ == Tab::Private || (tab_ == Tab::Alliance && IsHasCorps());
    const ChatRoom room{isKept ? KindOf(tab_).channel : CHAT_TYPE::world};
    CloseAfter([this, room] {
      if (params.callback) params.callback(room);
    });
  }

 private:
  void Listen() {
    using enum EVENT_TYPE;
    OnEvent(e_event_type_chat_add_one_msg, [this] { FollowMessage(); });
    OnEvent(e_event_type_update_private_chat_red_point, [this] { DrawTabs(); });
    OnEvent<ChatSkipToPrivate>([this](const ChatSkipToPrivate& order) { ShowPartner(order.partnerId); });
    // These can change the tabs, the page or the rights of the player, so everything is arranged
    // and drawn again. The three above have narrower handlers.
    for (const EVENT_TYPE event :
         {e_event_type_push_msg_migrateIn, e_event_type_shield_list_change, e_event_type_is_has_corps_change,
          e_event_type_add_corps_notice, e_event_type_delete_corps_notice, e_event_type_update_corps_notice,
          e_event_type_corps_title_up_push, e_event_type_corps_title_down_push,
          e_event_type_corps_replace_leader_success}) {
      OnEvent(event, [this] { Refresh(); });
    }
  }

  void OnOpen() override {
    const ChatRoom& room = params.room;
    SetCloseableMask(false);  // until it has slid in
    // With keepsPartner the conversation of the last opening stays; otherwise a target of 0 leads
    // to the list of conversations.
    if (room.channelType == CHAT_TYPE::private_ && !params.keepsPartner) partnerId_ = room.targetId;
    showsNotices_ = params.showCorpsNotice;
    showsBlocked_ = false;
    migrationChatId_ = 0;
    listOffset_ = 0;
    // The window object can be opened again, and OnClose has cleared its parts. Emptying content_
    // makes Arrange build the page even for the same room as last time.
    content_ = {};
    // GoToChannel leaves tab_ alone if the channel has no tab, so the world's is set beforehand.
    tab_ = Tab::World;
    GoToChannel(room.channelType);
    Arrange();
    Play("", "Push");
    if (room.channelType == CHAT_TYPE::migration && room.targetId != 0) ShowMigrationChat(room.targetId, "");
    FetchFor(room.channelType);
  }

  void OnClose() override {
    // Has to come while tab_ and partnerId_ still name the conversation. After that the record is
    // told that no conversation is being read.
    MarkConversationRead();
    gChatData.readPartnerId = 0;
    parts.clear();
  }

  // Drawing

  void UpdateUI() override {
    if (content_.kind == Content::Notices)  // first, as a skin may show what is hidden below
      Skin("", GetAuthorityByType(CORPS_AUTHORITY_TYPE::notice) ? "corps_notice_leader" : "corps_notice_member");
    DrawTabs();
    const bool hasMessages = content_.kind == Content::Messages;
    const bool isOfAlliance = content_.room.channelType == CHAT_TYPE::alliance;
    // The two inputs take turns: the alliance's chat has its own, the other chats share one, and
    // pages without messages show neither.
    input_.Show(hasMessages && !isOfAlliance);
    corpsInput_.Show(hasMessages && isOfAlliance);
    if (hasMessages || content_.kind == Content::Applications || content_.kind == Content::Votes)
      Show("shield_anim", true);  // elsewhere the skin decides
    Show("tips_up", false);
    if (!hasMessages) Show("tips_down", false);  // it counts for the chat that the player has left
  }

  void DrawTabs() {
    std::vector<std::string> names;
    for (const Tab tab : shownTabs_) names.push_back(tr(KindOf(tab).nameKey));
    // Tabs counts its buttons from 1, PlaceOfTab from 0.
    tabs_.Draw(names, PlaceOfTab() + 1);
    int64_t number = 0;
    for (const Tab tab : shownTabs_) {
      const View button = tabs_.At(++number);
      button.Skin("", KindOf(tab).skin);
      // The tab in front needs no badge, as its messages are in sight. The private one keeps it,
      // because there may be unread conversations beside the open one.
      DrawBadge(button, tab != tab_ || tab == Tab::Private ? CountUnread(tab) : 0);
    }
  }

  // Where the player is

  /// Among the shown tabs; behind the last for one that has gone.
  int64_t PlaceOfTab() const { return std::ranges::find(shownTabs_, tab_) - shownTabs_.begin(); }

  // Turns the fields into one answer. The list of blocked players goes before any tab; within a
  // tab, a target other than 0 means a single chat and 0 the list of them.
  Content ChooseContent() const {
    if (showsBlocked_) return {Content::Blocked};
    const int64_t channel = KindOf(tab_).channel;
    switch (tab_) {
      case Tab::World: break;
      case Tab::Alliance:
        if (!IsHasCorps()) return {Content::NoCorps};
        return {showsNotices_ ? Content::Notices : Content::Messages, {channel}};
      case Tab::Applications:
      case Tab::Votes:
        if (migrationChatId_ != 0) return {Content::Messages, {channel, migrationChatId_}};
        return {tab_ == Tab::Votes ? Content::Votes : Content::Applications};
      case Tab::Private:
        return partnerId_ != 0 ? Content{Content::Messages, {channel, partnerId_}} : Content{Content::Conversations};
    }
    return {Content::Messages, {channel}};
  }

  std::shared_ptr<Screen> MakePage(const Content& content) {
    const ChatListLinks links{.show =
                                  [this](const ChatRoom& room, const PlayerText& applicant) {
                                    room.channelType == CHAT_TYPE::private_
                                        ? ShowPartner(room.targetId)
                                        : ShowMigrationChat(room.targetId, applicant);
                                  },
                              .onShrunk = [this] { Refresh(); }};
    switch (content.kind) {
      case Content::Nothing: break;
      case Content::Messages: return MakeChatMessagePage(*this, content.room);
      case Content::NoCorps: return MakeNoCorpsPage(*this);
      case Content::Notices: return MakeCorpsNoticePage(*this);
      case Content::Applications: return MakeTransferApplyPage(*this, links);
      case Content::Votes: return MakeTransferApprovePage(*this, links);
      // The remembered offset is used up here, so a list that is opened later in some other way
      // begins at its top.
      case Content::Conversations: return MakePrivateListPage(*this, links, std::exchange(listOffset_, 0));
      case Content::Blocked: return MakeShieldListPage(*this);
    }
    return nullptr;
  }

  /// Brings tabs and page into line with the records, and tells the record what the player reads now.
  void Arrange() {
    // Taken before shownTabs_ is replaced, since afterwards the lost tab has no place. If
    // Applications goes from World, Alliance, Applications, Private, its place 2 now belongs to
    // Private, and the player lands there. Had it been the last tab, place 2 would be past the end
    // and World is taken.
    const auto place = static_cast<size_t>(PlaceOfTab());
    shownTabs_ = ListTabs();
    if (!IsAmong(tab_, shownTabs_)) MoveTo(place < shownTabs_.size() ? shownTabs_[place] : Tab::World);
    // What is in front counts as read. On the notices the alliance's messages are out of sight, so
    // their number stays.
    if (tab_ == Tab::World || (tab_ == Tab::Alliance && !showsNotices_))
      ClearChatChannelRedPointNumType(KindOf(tab_).channel);
    const Content content = ChooseContent();
    if (content.room.channelType == CHAT_TYPE::migration) gChatData.chatTransferZoneRed.erase(content.room.targetId);
    // A partner without a conversation in the records is not reported as being read.
    const bool isReading = content.room.channelType == CHAT_TYPE::private_ && GetPrivateChatByPlayerId(partnerId_);
    gChatData.readPartnerId = isReading ? partnerId_ : 0;
    // The same content keeps its page, and with it the state that the page holds, such as how far
    // it is scrolled. Nothing is drawn then; callers that need it redraw by themselves.
    if (content == content_) return;

    page = MakePage(content);
    parts.clear();
    // The frame around the alliance's page is given showsNotices_ once. Changing between chat and
    // notices changes the kind of content, so a new frame is made each time.
    if (content.room.channelType == CHAT_TYPE::alliance)
      parts = {MakeCorpsChatFrame(*this, showsNotices_, [this](bool notices) { ShowNotices(notices); })};
    content_ = content;
    Redraw();
  }

  /// The player's tab has gone, and he has not chosen this one: what he has written was for somebody else.
  void MoveTo(Tab tab) {
    tab_ = tab;
    migrationChatId_ = 0;
    input_.Clear();
  }

  void Refresh() {
    // Arrange draws only for new content, but the records behind the same page may have changed as
    // well.
    Arrange();
    Redraw();
  }

  /// The page adds the message by itself. A first whisper brings its tab.
  void FollowMessage() {
    Arrange();
    DrawTabs();
  }

  /// Goes to the channel's first tab, if it has one.
  void GoToChannel(int64_t channel) {
    const std::vector<Tab> tabs = ListTabs();
    // For the migration's channel this finds Applications before Votes, if both are shown.
    const auto found = std::ranges::find(tabs, channel, [](Tab tab) { return KindOf(tab).channel; });
    if (found != tabs.end()) tab_ = *found;
  }

  void ChooseTab(int64_t number) {
    // Before tab_ changes, as it looks there for the conversation being left. partnerId_ is kept,
    // so the private tab later comes back to that conversation.
    MarkConversationRead();
    // The number refers to the buttons as they were drawn, so it is looked up in shownTabs_ and
    // not in a fresh list, where the tabs may have moved.
    tab_ = shownTabs_[static_cast<size_t>(number - 1)];
    showsBlocked_ = false;
    migrationChatId_ = 0;
    Refresh();
    FetchFor(KindOf(tab_).channel);
  }

  void FetchFor(int64_t channel) {
    if (channel == CHAT_TYPE::alliance && IsHasCorps()) RequestCorpsMemberList(ThenRedraw(), /*isQuiet=*/true);
    if (channel == CHAT_TYPE::private_) RequestPrivateChatList(WhileOpen([this] { Refresh(); }));
  }

  /// The world's and the alliance's messages come by themselves.
  void Fetch() override {
    // Brings content_ up to date first, as the request below is for the room that it names.
    Arrange();
    const int64_t channel = content_.room.channelType;
    if (content_.kind == Content::Messages && (channel == CHAT_TYPE::private_ || channel == CHAT_TYPE::migration))
      RequestChatData(content_.room, ThenRedraw());
    if (channel == CHAT_TYPE::alliance) FetchFor(channel);  // who is online
  }

  void ShowPartner(int64_t partnerId) {
    // The offset can only be read while the list is on show; Refresh replaces that page with the
    // conversation.
    if (content_.kind == Content::Conversations) listOffset_ = GetScrollOffset(At("slider_private_list"));
    GoToChannel(CHAT_TYPE::private_);
    partnerId_ = partnerId;
    Refresh();
  }

  void ShowMigrationChat(int64_t chatId, const PlayerText& applicant) {
    if (!applicant.empty()) Text("world_channel", tr("loc_chat_trans_application", applicant));
    migrationChatId_ = chatId;
    // Messages of a migration chat opened earlier go first, so that they do not stand under this
    // one until the answer arrives.
    ClearChatMsgByType(CHAT_TYPE::migration);
    Refresh();
    RequestChatData({CHAT_TYPE::migration, chatId}, ThenRedraw());
  }

  void ShowNotices(bool notices) {
    showsNotices_ = notices;
    Refresh();
    // This request also marks the notices as read, so it is sent only when the player turns to
    // them.
    if (notices) RequestCorpsNoticeList(/*markRead=*/true, ThenRedraw());
  }

  void ToggleBlocked() {
    showsBlocked_ = !showsBlocked_;
    Refresh();
  }

  void StepBack() {
    // One step back at a time: first the blocked players are hidden, and only without them is a
    // conversation or migration chat left for its list. The mark comes first because partnerId_
    // may be set to 0 below.
    MarkConversationRead();
    if (showsBlocked_)
      showsBlocked_ = false;
    else if (tab_ == Tab::Private)
      partnerId_ = 0;
    else
      migrationChatId_ = 0;
    Refresh();
  }

  void MarkConversationRead() const {
    if (tab_ == Tab::Private && partnerId_ != 0) RequestChatRead(partnerId_);
  }

  void Send() {
    // Lists, notices and blocked players have no room to send to. The room is that of the page on
    // show, and the input is chosen by the same test by which UpdateUI shows it.
    if (content_.kind != Content::Messages) return;
    (content_.room.channelType == CHAT_TYPE::alliance ? corpsInput_ : input_).SendTo(content_.room);
  }

  Tabs tabs_{*this, tabsLayout, [this](int64_t number) { ChooseTab(number); }};
  ChatInput input_{*this, "word_bg_world", "word_world"};  // of all chats but the alliance's
  ChatInput corpsInput_{*this, "word_bg_corps", "word_corps"};

  std::vector<Tab> shownTabs_ = {Tab::World};  // as of the last Arrange
  Tab tab_ = Tab::World;
  int64_t partnerId_ = 0;        // on the private tab, 0 for its list; it outlasts an opening
  int64_t migrationChatId_ = 0;  // the same on a migration's tab, until the tab is left
  bool showsNotices_ = false;    // on the alliance's tab
  bool showsBlocked_ = false;    // in place of any tab's page
  Content content_;              // of the page
  double listOffset_ = 0;        // of the private tab's list, when the player left it for a conversation
};

void OpenAtChannel(int64_t channel) { OpenWindow(ChatParams{.room = {channel}}); }

void OpenAtTab(int64_t number) {
  const std::vector<Tab> tabs = ListTabs();
  // Numbers start at 1 and follow the tabs shown at present. With World, Alliance and Private, 3
  // opens the private chats, while 0 or 4 opens the world's.
  OpenAtChannel(KindOf(number >= 1 && number <= std::ssize(tabs) ? tabs[number - 1] : Tab::World).channel);
}

// Exists for its initializer, which registers both targets at start-up. The second is registered
// only if the first call returns true.
[[maybe_unused]] const bool isJumpTarget = RegisterJumpTarget(WindowId::Chat, "pageIdx", OpenAtTab) &&
                                           RegisterJumpTarget(WindowId::Chat, "pageType", OpenAtChannel);

}  // namespace

REGISTER_WINDOW(Chat, WindowChat);

}  // namespace game
