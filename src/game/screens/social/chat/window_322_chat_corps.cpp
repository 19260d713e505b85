/*
 * Builds what the chat window shows on the alliance's tab: a page for players without an alliance,
 * the list of notices, and the frame with the alliance's name, the two inner tabs and the pinned
 * notice. Pages and frame read the alliance's records at each redraw and keep almost nothing
 * themselves. Deleting, unpinning, translating and publishing go out as requests. Drawing and
 * translating a notice are shared by the pinned one and the rows of the list, so the nodes of both
 * need children of the same names.
 */
#include "core/tables.h"
#include "core/text/dates.h"
#include "core/text/player_lines.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "core/window_201_confirm_dialog.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_notice.h"
#include "records/social/translation.h"
#include "screens/social/chat/chat_pages.h"
#include "shared/alliance/corps_flag.h"
#include "shared/dialogs/window_222_custom_input.h"
#include "shared/icons/translate_button.h"
#include "tables/ct_corps_config.h"
#include "ui/buttons.h"
#include "ui/lists/list.h"
#include "ui/lists/scroll_page.h"

namespace game {
namespace {

// The one test for the publish button, the delete buttons and WriteNotice, so that they agree.
bool MayPublish() { return GetAuthorityByType(CORPS_AUTHORITY_TYPE::notice); }

// One notice

void DrawNotice(const CorpsNotice& notice, const View& node) {
  // The sender must be set. A translation takes the place of the original here, unlike in a chat
  // bubble, where it stands below.
  const timeutils::Date date = timeutils::TimeStampToDate(floor<seconds>(notice.createdAt));
  node.Text("name_label", tr("loc_corps_notice"));
  node.Text("player_name_label", notice.sender->name);
  node.Text("tiame_label", FormatDayAndClock(date, '-'));
  DrawTranslateButton(node.At("translate_anim"), !notice.content2.empty());

  ScrollPage page(node.At("slider"));
  const View text = page.AddText("corps_notice_chat_word.ani", "desc_label",
                                 BreakMarksByLine(notice.content2.empty() ? notice.content : notice.content2));
  // Takes the height of the text off the page again: a text 200 high is followed by a space of
  // -200, which leaves nothing to scroll.
  page.AddSpace(-text.TextSize("desc_label").height);  // a long text is cut off: the finger is for the list around it
}

// Works with the id and not with the notice, because the list may have been replaced before the
// translation arrives. The translation is stored before onDone, whose redraw reads it from the
// record.
void TranslateNotice(int64_t noticeId, const View& node, Action onDone) {
  const Protocol2910 text{.alliAnnounce = TranslateAllianceAnnouncement{.alliId = gCorpsData.corpsId, .id = noticeId}};
  OverSeasTranslateStr(node.At("translate_anim"), text, [noticeId, onDone](const Translation& translation) {
    SetCorpsNoticeTranslation(noticeId, translation.text);
    onDone();
  });
}

void AskToDelete(int64_t noticeId) {
  OpenWindow(ConfirmDialogParams{.content = tr("loc_corps_notice_delete_content"),
                                 .onOK = [noticeId] { RequestCorpsOperation({.delete_ = noticeId}); },
                                 .title = tr("loc_corps_notice_delete_title"),
                                 .buttons = {tr("loc_confirm"), tr("loc_cancel")}});
}

void WriteNotice() {
  constexpr int64_t maxLengthRow = 63, usualLength = 100;
  if (!MayPublish()) return;
  const ct_corps_config* row = Table<ct_corps_config>().row(maxLengthRow);
  // The limit comes from the table; without that row it is 100.
  const int64_t maxLength = row ? ToNumber(row->value) : usualLength;
  // An empty or overlong text gives a warning and leaves the input window open, so the player can
  // go on with what he wrote. At a limit of 100, a length of 100 passes and 101 does not. The
  // window is closed from the callback of the request, not at the tap.
  const auto publish = [maxLength](const std::string& text) {
    const int64_t length = GetStringCharCount(text);
    if (length == 0) return Warn("loc_chat_empty_massage");
    if (length > maxLength) return Warn("loc_corps_notice_too_long_tips");
    RequestCorpsOperation({.send = text}, [] { PushEvent(EVENT_TYPE::e_event_type_close_input_window); });
  };
  OpenWindow(CustomInputParams{.title = tr("loc_corps_notice"),
                               .onOK = publish,
                               .maxLength = maxLength,
                               .defaultText = tr("loc_corps_notice_type_in_tips")});
}

/// For a player who has no alliance.
class NoCorpsPage final : public Screen {
 public:
  explicit NoCorpsPage(WindowBase& window) : Screen(window) {
    Skin("", "corps_unlocked");
    Text("unlock_label", tr("loc_chat_no_corps"));
    Text("unlock_btn/btn_label", tr("loc_chat_join_button"));
    OnButton("jiesuo", [this] {
      // The chat window is left before the alliance's is opened.
      OwnWindow().GoBack();
      OpenCorps();
    });
  }
};

/// The alliance's name, the choice between its chat and its notices and, above the chat, the pinned notice.
class CorpsChatFrame final : public Screen {
 public:
  CorpsChatFrame(WindowBase& window, bool showsNotices, std::function<void(bool)> choose)
      : Screen(window), showsNotices_(showsNotices) {
    // The buttons are numbered from 1, and the second stands for the notices. The frame does not
    // switch by itself: choose leads to a new frame, which is why showsNotices_ is const.
    OnButton("tag", {.count = 2, .node = "corps_tag_anim"},
             [choose](const Button& tab) { choose(tab.id == noticeTab); });
    OnButton("juntuan", [this] {
      OwnWindow().GoBack();
      OpenCorps();
    });
    OnButtonShownBy(*this, "announce_notice_anim", "fabu", [] { WriteNotice(); });
    OnButtonShownBy(*this, "notice_res_anim", "close", [this] {
      // The pinned notice is looked up at the tap, as it may have changed or gone since it was
      // drawn. If there is none, nothing is sent.
      if (const CorpsNotice* pinned = FindPinned()) RequestCorpsOperation({.untop = pinned->id}, ThenRedraw());
    });
    OnButtonShownBy(*this, "notice_res_anim/translate_anim", "fanyi", [this] {
      if (const CorpsNotice* pinned = FindPinned()) TranslateNotice(pinned->id, At("notice_res_anim"), ThenRedraw());
    });
    // A message changes no more than the numbers on the two tabs, so the rest of the frame is not
    // drawn again.
    OnEvent(EVENT_TYPE::e_event_type_chat_add_one_msg, [this] { DrawTabs(); });
  }

 private:
  static constexpr int64_t chatTab = 1, noticeTab = 2;

  // Gives null on the notices' page, where the pinned one is hidden, and this also stops its two
  // buttons from acting.
  const CorpsNotice* FindPinned() const { return showsNotices_ ? nullptr : GetTopCorpsNoticeData(); }

  void UpdateUI() override {
    const AllianceInfo& alliance = gCorpsData.corpsInfo;
    Text("corps_btn/btn_label", alliance.name);
    Text("number_on_line", tr("loc_chat_corps_online", gCorpsData.onlineMemberNum, alliance.curNum));
    Show("announce_notice_anim", MayPublish());
    DrawTabs();
    const CorpsNotice* pinned = FindPinned();
    Show("notice_res_anim", pinned != nullptr);
    if (pinned) DrawNotice(*pinned, At("notice_res_anim"));
    UpdateCorpsFlag(At("corps_btn/badge_anim"), &alliance);
  }

  void DrawTabs() const {
    DrawTab(chatTab, "loc_chat_corps", GetChatChannelRedPointNumType(CHAT_TYPE::alliance));
    DrawTab(noticeTab, "loc_corps_notice", GetUnReadCorpsNoticeNum());
  }

  void DrawTab(int64_t number, const char* nameKey, int64_t unread) const {
    // True for the tab in front: with the notices open it holds for number 2 only. That tab is
    // selected and has no badge, however many are unread.
    const bool isShown = showsNotices_ == (number == noticeTab);
    const View tab = At("corps_tag_anim", number);
    tab.Hold("", "Push", 0);
    tab.Skin("", isShown ? "select" : "ordinary");
    tab.Text("name_label", tr(nameKey));
    tab.Show("notice", !isShown && unread > 0);
    tab.Text("notice/num_label", unread);
  }

  const bool showsNotices_;
};

/// All notices, the newest at the end.
class CorpsNoticePage final : public Screen {
 public:
  explicit CorpsNoticePage(WindowBase& window) : Screen(window) {}

 private:
  void UpdateUI() override {
    std::vector<CorpsNotice> notices = gCorpsData.noticeList;
    // Sorts a copy, so the record keeps its own order. Notices of the same time stay in the order
    // in which they came.
    std::ranges::stable_sort(notices, {}, &CorpsNotice::createdAt);
    list_.Show(std::move(notices));
    // Without a notice the id counts as 0, which is never above shownId_, so an empty list is not
    // asked for its last row.
    const int64_t newestId = GetLastCorpsNoticeId().value_or(0);
    if (newestId > shownId_) list_.ScrollTo(list_.Items().size() - 1);
    // Never goes down: if notice 7 is deleted and 6 is the last, it stays 7, and the list does not
    // jump to 6. Notice 8 moves it again.
    shownId_ = std::max(shownId_, newestId);
  }

  void DrawRow(const CorpsNotice& notice, const Row& row) {
    row.Skin("", MayPublish() ? "delete" : "ordinary");
    DrawNotice(notice, row);
    // The button acts after this call has ended, so it keeps the id and a View of its own instead
    // of references to the notice and the row.
    OnButtonShownBy(row, "translate_anim", "fanyi",
                    [this, id = notice.id, node = View(row)] { TranslateNotice(id, node, ThenRedraw()); });
    // Goes with the "delete" skin chosen above by the same test.
    if (MayPublish()) row.OnButton("delete", [id = notice.id] { AskToDelete(id); });
  }

  List<CorpsNotice> list_{
      *this, "slider_corps_notice", {.row = "corps_notice_chat_res.ani", .rowHeight = 120}, &CorpsNoticePage::DrawRow};
  int64_t shownId_ = 0;  // the newest so far; the list goes to a newer one
};

}  // namespace

std::shared_ptr<Screen> MakeNoCorpsPage(WindowBase& window) { return std::make_shared<NoCorpsPage>(window); }
std::shared_ptr<Screen> MakeCorpsNoticePage(WindowBase& window) { return std::make_shared<CorpsNoticePage>(window); }

std::shared_ptr<Screen> MakeCorpsChatFrame(WindowBase& window, bool showsNotices, std::function<void(bool)> choose) {
  return std::make_shared<CorpsChatFrame>(window, showsNotices, std::move(choose));
}

}  // namespace game
