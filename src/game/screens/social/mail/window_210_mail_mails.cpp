/*
 * Shows the mails of one type as a list with the open mail beside it, and sends what the player
 * does with them to the server. OpenSelected follows the selection through the current list and
 * hands its mail to Open, which marks it as read and asks for a player's profile where one is
 * needed; then a redraw is requested. UpdateUI draws from the records and from what Open has left
 * in openMailId_ and profile_, and sends nothing itself. A mail update leads back to OpenSelected,
 * so the same steps run repeatedly and have to skip what is already asked for or drawn.
 */
#include <utility>
#include "core/network.h"
#include "core/text/localization.h"
#include "records/alliance/data_corps_tech.h"
#include "screens/social/mail/mail_text.h"
#include "screens/social/mail/window_210_mail.h"
#include "screens/social/mail/window_210_mail_row.h"
#include "shared/dialogs/storage_question.h"
#include "shared/icons/award_entry.h"
#include "shared/icons/translate_button.h"
#include "shared/players/player_icons.h"
#include "shared/players/window_901_player_info_main.h"
#include "ui/lists/scroll_page.h"
#include "ui/lists/selection.h"
#include "ui/texture_pool.h"
#include "ui/web_page.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr ListLayout awardLayout{.row = "btn_package_prop_scaling8.ani", .rowHeight = 38, .isSideways = true};

void DrawAwardCell(const AwardEntry& entry, const Row& cell) {
  constexpr double heroScale = 0.75, goodsScale = 0.82;
  ShowAwardIcon(cell, entry);
  cell.Scale("item1", entry.kind == AwardEntry::Hero ? heroScale : goodsScale);
}

/// The mails of one type, and beside their list the one that is open. To open a mail is to read it.
class MailPage final : public Screen {
 public:
  MailPage(WindowBase& window, int64_t mailType) : Screen(window), mailType_(mailType) {
    OnButton("shouqu", [this] { CollectAll(); });
    OnButton("shanchu", [this] { OptMail(mailType_, MailOperation::DeleteAll); });
    OnButton("delete", [this] { DeleteOpenMail(); });
    // The button sits in a nested node, so that node is wrapped as a row of this page. The handler
    // is set once here, while UpdateUI decides whether the node is visible.
    Row(At("translate_anim"), *this).OnButton("fanyi", [this] { Translate(); });
    OnEvent(EVENT_TYPE::e_event_type_mail_update, [this] { OpenSelected(); });
    OpenSelected();
  }

 private:
  struct DrawnContent {
    int64_t mailId = 0;
    std::string text, link;
    bool operator==(const DrawnContent&) const = default;
  };

  void Fetch() override {
    selection_.EndWithItem();
    OpenSelected();
  }

  // Choosing

  /// Null on an empty page, and after one that has gone during a lost connection.
  const Mail* ShownMail() const { return openMailId_ ? FindMail(mailType_, *openMailId_) : nullptr; }

  // A tap only moves the selection. The opening goes through OpenSelected, as it does after an
  // update, so both follow the same rules.
  void Select(int64_t mailId) {
    selection_.Select(mailId);
    OpenSelected();
  }

  /// Opens the selected mail. This is not left to the drawing, as it sends requests.
  void OpenSelected() {
    // The list is held here by value, so the mail found in it stays valid while Open sends its
    // requests.
    const std::vector<Mail> mails = GetMailList(mailType_);
    const std::optional<int64_t> before = openMailId_;
    if (const Mail* mail = selection_.Follow(mails, &Mail::mailId)) Open(*mail);
    // The list jumps to its top only if another mail was opened and it is the first. If mail 7 is
    // first and stays open through an update, the scroll position is kept; if 7 is gone and 9 is
    // opened in its place at the top, the list scrolls.
    if (selection_.Position() == 0 && openMailId_ != before) envelopes_.ScrollToTop();
    Redraw();
  }

  void Open(const Mail& mail) {
    // As long as the record says unread, each pass asks again.
    if (mail.IsUnread()) OptMail(mailType_, MailOperation::Read, mail.mailId);
    // The exchange stores the new id and returns the old one. With 5 open, opening 5 gives true
    // and opening 8 gives false; at first there is no id, which gives false too. For another mail
    // drawnAward_ is dropped, so its award list starts afresh even if both awards are equal.
    const bool wasOpen = std::exchange(openMailId_, mail.mailId) == mail.mailId;
    if (!wasOpen) drawnAward_.reset();
    // Repeated updates of the same mail must not send a second request. For another mail a request
    // under way does not count, as it may be about somebody else.
    if (wasOpen && (profile_ || IsOnItsWay<Protocol1121>())) return;  // a refused one is asked for again
    // Cleared before the new request, so that the former player is not shown while the reply is
    // awaited.
    profile_.reset();
    if (GetMailKind(mail) != MailKind::Player) return;
    const auto onProfile = [this, mailId = mail.mailId](const Protocol1121Reply& profile) {
      if (openMailId_ != mailId) return;  // the player has moved on to another mail
      profile_ = profile;
      Redraw();
    };
    RequestMailPlayer(mail, WhileOpen(onProfile));
  }

  // Drawing

  void UpdateUI() override {
    envelopes_.Show(GetMailList(mailType_));
    // This sets the window's skin to "empty" or "word", and DrawPanel may then set "reward" on the
    // same window. Drawn later, the count would undo the panel's skin.
    DrawEnvelopeCount(*this, envelopes_.Items().size());
    const Mail* mail = ShownMail();
    if (!mail) {
      // Without a mail the labels and the text are drawn empty, or those of the last one would
      // remain.
      DrawHeading({}, "");
      DrawContent(At("slider_word"), {}, "");
      return Show("translate_anim", false);
    }

    const MailText text = DescribeMail(*mail);
    const bool hasPanel = GetMailKind(*mail) != MailKind::Text;
    DrawHeading(text, GetMailDate(*mail));
    DrawContent(At(hasPanel ? "slider_reward" : "slider_word"), *mail, text.content);
    if (hasPanel) DrawPanel(Row(At("report_anim"), *this), *mail);
    Show("translate_anim", false);  // which the panel's skin may show
    if (IsMailTranslatable(*mail)) DrawTranslateButton(At("translate_anim"), mail->translation.has_value());
  }

  // The handlers keep the id and not the mail, since the record may have changed or gone by the
  // time of the tap.
  void DrawRow(const Mail& mail, const Row& row) {
    const int64_t mailId = mail.mailId;
    DrawEnvelope(row, {.title = GetMailListTitle(mail),
                       .date = GetMailDate(mail),
                       .isRead = !mail.IsUnread(),
                       .isSelected = selection_.Is(mailId),
                       .hasDot = mail.HasAwardToCollect(),
                       .onSelect = [this, mailId] { Select(mailId); },
                       .onCollect = mail.HasAwardToCollect() ? [this, mailId] { Collect(mailId); } : Action()});
  }

  void DrawHeading(const MailText& text, std::string_view date) {
    Picture("bunner_bg",
            mailType_ == MailType::System ? "ui_popup_common_big_bg/bunner_mail_common.png"
                                          : "ui_popup_common_big_bg/bunner_mail_alliance.png",
            CommanderTexPool);
    Text("title_label", text.title);
    Text("name_label", text.sender);
    Text("time_label", date);
  }

  /// Only what has changed: a page that is made anew begins at its top, and the player may be reading.
  void DrawContent(const View& area, const Mail& mail, const std::string& content) {
    constexpr double linkHeight = 40;
    const DrawnContent drawn{mail.mailId, content, mail.linkUrl};
    // The id, the text and the link are compared together. An update that leaves all three alone
    // returns here and keeps the reading position, while a translation changes the text under the
    // same id and so builds the page anew.
    if (std::exchange(drawn_, drawn) == drawn) return;
    ScrollPage text(area);
    text.AddText("word_anim_mail_popup.ani", "info_label", content).Play("", "idle");
    if (mail.linkUrl.empty()) return;
    const Row link(text.AddFooter("btn_collect_reward_common_ui.ani", linkHeight), *this);
    link.Play("", "confirm");
    link.Text("btn/btn_label", tr("loc_task_button_goto"));
    link.OnButton("confirm", [this] { FollowLink(); });
  }

  // A mail of kind Text does not get here, as UpdateUI asks for a panel only for other kinds.
  void DrawPanel(const Row& panel, const Mail& mail) {
    Skin("", "reward");
    switch (GetMailKind(mail)) {
      case MailKind::Reward: return DrawAward(panel, mail);
      case MailKind::Player: return DrawPlayer(panel);
      case MailKind::Technology: return DrawTechnology(panel, GetMailTechnology(mail));
    }
  }

  /// The award of a mail with a link waits for the link here, though not at its envelope.
  void DrawAward(const Row& panel, const Mail& mail) {
    using enum AwardEntry::Kind;
    panel.Play("", "reward");
    panel.Text("reward_label", tr("loc_mail_rewards"));
    if (std::exchange(drawnAward_, *mail.award) != *mail.award)  // or it would begin at its start again
      panel.ShowList("slider", awardLayout, ListAward(*mail.award, {Resource, Item, Hero}), DrawAwardCell);

    const Row button = panel.At("reward_btn");
    button.Play("", mail.IsAwardCollected() ? "collect" : "confirm");
    // Grey as long as the award is there but the link is unopened; once the award is collected the
    // button is green0 again under its "collect" animation.
    button.Skin("btn", mail.HasAwardToCollect() && mail.HasUnopenedLink() ? "grey0" : "green0");
    button.Text("btn/btn_label", tr("loc_achievement_claim"));
    button.Text("collect_label", tr("loc_shop_item_name_month_card_reward_got"));
    // Whether the link is still waiting is kept as it was at the drawing, so the button starts to
    // work with the first redraw after the link was opened.
    button.OnButton("confirm", [this, mailId = mail.mailId, isWaiting = mail.HasUnopenedLink()] {
      if (!isWaiting) Collect(mailId);
    });
  }

  void DrawPlayer(const Row& panel) {
    panel.Play("", "player");
    // These parts are hidden until the profile has come, and again whenever Open has reset it.
    for (const char* part : {"player_head", "name_label", "look_player_anim"}) panel.Show(part, profile_.has_value());
    if (!profile_) return;
    UpdatePlayerHeadAndFrame(panel.At("player_head"),
                             HeadAndFrame{.headId = profile_->headIcon->cfgId, .frameId = profile_->headFrame->cfgId});
    panel.Text("player_head/lv_label", tr("loc_hero_level", profile_->level));
    panel.Text("name_label", profile_->name);
    panel.Text("look_player_anim/btn_label", tr("loc_guild_join_info_button"));
    // The handler has its own copy of the profile, so it opens the player who was drawn even if
    // profile_ is reset meanwhile.
    panel.At("look_player_anim").OnButton("wanjia", [profile = profile_] {
      OpenWindow(PlayerInfoMainParams{.playerData = profile});
    });
  }

  void DrawTechnology(const Row& panel, const MailTechnology& technology) {
    panel.Play("", "technology");
    panel.Text("technology_label", technology.text);
    panel.Picture("technology_icon/technology_icon", technology.icon, CommanderTexPool);
    panel.Text("look_technology_anim/btn_label", tr("loc_guild_join_info_button"));
    panel.At("look_technology_anim").OnButton("keji", [this] { OpenTechnologies(); });
  }

  // Acting. The server may have changed a mail since it was drawn, so each of these asks the record.

  void Collect(int64_t mailId) {
    const Mail* mail = FindMail(mailType_, mailId);
    if (!mail || !mail->HasAwardToCollect()) return;
    // The answer to the question may come later, so the action holds the type and the id by value
    // and needs neither the page nor the mail.
    CollectWithQuestion(*mail->award, [type = mailType_, mailId] { OptMail(type, MailOperation::Collect, mailId); });
  }

  /// The question about the storage is for the open mail's award alone.
  void CollectAll() {
    // Checked before the question, so that nobody is asked about an award when there is nothing to
    // collect.
    if (GetMailRewardNum(mailType_) == 0) return Warn("loc_mail_no_rewards");
    const Mail* mail = ShownMail();
    CollectWithQuestion(mail ? *mail->award : Award(),
                        [type = mailType_] { OptMail(type, MailOperation::CollectAll); });
  }

  void DeleteOpenMail() {
    const Mail* mail = ShownMail();
    if (!mail) return;
    // A mail whose award is still uncollected is kept, and the player is told why.
    if (mail->HasAwardToCollect()) return Warn("loc_mail_delete_rewards_tips");
    OptMail(mailType_, MailOperation::Delete, mail->mailId);
  }

  void FollowLink() {
    const Mail* mail = ShownMail();
    // The link counts as opened only if the web page did open. After a failure nothing is sent,
    // and the award goes on waiting.
    if (!mail || !OpenWebPage(mail->linkUrl)) return;
    if (mail->HasUnopenedLink()) OptMail(mailType_, MailOperation::OpenLink, mail->mailId);
  }

  void Translate() {
    const Mail* mail = ShownMail();
    if (!mail) return;
    // The request and its answer carry the type and the id, so a translation that arrives after
    // another mail was opened is still stored with its own mail.
    const TranslateMail text{.mailId = mail->mailId, .type = mailType_};
    OverSeasTranslateStr(At("translate_anim"), {.mail = text}, [text](const Translation& translation) {
      SetMailTranslation(text.type, text.mailId, translation);
    });
  }

  void OpenTechnologies() {
    if (!IsHasCorps()) return OpenWindow(WindowId::CorpsJoinOrCreate);
    // The window opens from the reply, once the technologies have arrived.
    RequestCorpsTech(WhileOpen([] { OpenWindow(WindowId::CorpsTech); }));
  }

  const int64_t mailType_;
  Selection<int64_t> selection_;
  // It keeps its value when the mail disappears, so the mail has to be looked up through ShownMail
  // each time.
  std::optional<int64_t> openMailId_;  // the selected one, once it was opened
  DrawnContent drawn_;
  std::optional<Award> drawnAward_;           // of the open mail
  std::optional<Protocol1121Reply> profile_;  // of the player whom the open mail is about, once it has come
  List<Mail> envelopes_{*this, envelopeListNode, envelopeLayout, &MailPage::DrawRow};
};

}  // namespace

std::shared_ptr<Screen> MakeMailPage(WindowBase& window, int64_t mailType) {
  return std::make_shared<MailPage>(window, mailType);
}

}  // namespace game
