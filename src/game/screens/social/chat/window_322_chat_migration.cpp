/*
 * Lists applications to move between servers on two pages that share a template: those the player
 * has made, and those he votes on. Each page's `UpdateUI` fetches its records and passes them to
 * `ShowApplications`, and the list calls `DrawRow` for each row. The shared part supplies the
 * countdown and the chat button, and in `OnSecond` it tells the opener through `links_.onShrunk`
 * when a vote has run out. Votes go out as requests that are handed a redraw.
 */
#include "core/own_player.h"
#include "core/timeutils.h"
#include "records/player/data_transfer_zone.h"
#include "screens/social/chat/chat_pages.h"
#include "shared/players/player_icons.h"
#include "shared/tips/tips.h"
#include "ui/controls/countdown.h"
#include "ui/lists/list.h"

namespace game {
namespace {

constexpr const char* rowLayout = "convert_server_chat_res_btn.ani";

// These words go into the requests and are also what `GetVoteText` compares with, so both
// directions change together here.
const char* ToVote(bool isAgreed) { return isAgreed ? "accept" : "reject"; }

std::string GetVoteText(std::string_view vote) {
  // Any word other than "accept" reads as a refusal, including an empty one. The comparison is of
  // the characters, not of pointers, because `vote` is a string view.
  return tr(vote == ToVote(true) ? "loc_chat_trans_application_agree" : "loc_chat_trans_application_disagree");
}

std::string GetTallyText(int64_t acceptances, int64_t needed) {
  return tr("loc_chat_trans_application_pass_state", fmt::format("{}/{}", acceptances, needed));
}

/// A list of applications to move to another server, each with a chat and a vote that runs out.
template <class Application> class MigrationPage : public Screen {
 protected:
  // The list gets a pointer to a virtual method, so its calls reach the `DrawRow` of the derived
  // page. No row may be drawn before the derived part is built, as `DrawRow` has no body here.
  MigrationPage(WindowBase& window, ChatListLinks links, const char* list, double rowHeight)
      : Screen(window),
        links_(std::move(links)),
        list_(*this, list, {.row = rowLayout, .rowHeight = rowHeight}, &MigrationPage::DrawRow) {
    Show(list, true);
    RedrawOn({EVENT_TYPE::e_event_type_chat_add_one_msg});
  }

  virtual void DrawRow(const Application& application, const Row& row) = 0;

  void ShowApplications(std::vector<Application> applications) {
    // The sizes are compared before `Show`, which takes the new vector and replaces the old items.
    // If 2 rows are shown and 3 arrive, the list scrolls to index 2. The first drawing starts from
    // an empty list, so it also goes to the end. As `hasMore` means at least one item, the
    // subtraction below can't wrap round.
    const bool hasMore = applications.size() > list_.Items().size();
    list_.Show(std::move(applications));
    if (hasMore) list_.ScrollTo(list_.Items().size() - 1);
  }

  void DrawCountdown(const View& label, const Application& application) {
    // The countdown ends at the same `EndOfVote` that `OnSecond` tests, so the label and the
    // removal of the row agree.
    ShowTimeLeft(*this, label, {.end = EndOfVote(application), .key = "loc_chat_trans_application_countdown"});
  }

  void DrawChatButton(const Row& row, int64_t chatId, const PlayerText& applicant) {
    row.Show("res_anim/chat_anim/reddot", GetChatTransferIsRed(chatId));
    // The id and the name are copied into the callback, since the application may have left the
    // list by the time the button is pressed.
    row.OnButton("liaotian", [this, chatId, applicant] { links_.show({CHAT_TYPE::migration, chatId}, applicant); });
  }

 private:
  void OnSecond() final {
    const auto isOver = [](const Application& application) {
      return EndOfVote(application) <= timeutils::ServerTime();
    };
    // The page doesn't drop the row itself but leaves that to its opener. As long as an ended
    // application stays in the list, each further call reports it again.
    if (std::ranges::any_of(list_.Items(), isOver)) links_.onShrunk();
  }

  const ChatListLinks links_;
  List<Application> list_;
};

/// The servers to which the player has applied.
class TransferApplyPage final : public MigrationPage<TransferZone> {
 public:
  TransferApplyPage(WindowBase& window, ChatListLinks links)
      : MigrationPage(window, std::move(links), "slider_convert_plea", 64) {
    Skin("", "convert_plea");
  }

 private:
  void UpdateUI() override { ShowApplications(GetTransferZoneApply()); }

  void DrawRow(const TransferZone& zone, const Row& row) override {
    const View card = row.At("res_anim");
    // Both pages load the same row layout, and the skin picks the kind of card: "plea" here,
    // "examine" for the votes. The row heights of 64 and 117 given to the base go with these
    // skins.
    row.Skin("", "plea");
    card.Text("zone_label", tr("loc_commander_battle_server2", zone.id));
    UpdatePlayerHead(card.At("player_head_anim"), *zone.top1->player);
    card.Text("rate_label", GetTallyText(zone.audit->acceptCount, zone.audit->voteMax));
    DrawCountdown(card.At("countdown_label"), zone);
    // An application without a chat passes the id 0. The applicant on this page is the player, so
    // the chat gets his own name.
    DrawChatButton(row, zone.audit->chatId.value_or(0), GetOwnName());
  }
};

/// Those who want to come to the player's server, with his vote on each and the one that new applications get.
class TransferApprovePage final : public MigrationPage<MigrateInEntry> {
 public:
  TransferApprovePage(WindowBase& window, ChatListLinks links)
      : MigrationPage(window, std::move(links), "slider_convert_examine", 117) {
    Skin("", "convert_examine");
    Text("convert_examine_label", tr("loc_chat_trans_application_initial"));
    Text("sort_anim/align/label1/sort_label", GetVoteText(ToVote(true)));
    Text("sort_anim/align/label2/sort_label", GetVoteText(ToVote(false)));
    // Wrapping this part in a `Row` ties "dropdown" to the page's own control; the cards have a
    // button of the same name.
    Row(At("sort_anim"), *this).OnButton("dropdown", [this] { ChooseDefaultVote(); });
  }

 private:
  void UpdateUI() override {
    // The default is read again on each drawing, so the redraw after a changed vote brings the new
    // text.
    Text("sort_label", GetVoteText(gTransferZoneData.defaultVote));
    ShowApplications(GetTransferZoneApprove());
  }

  void DrawRow(const MigrateInEntry& entry, const Row& row) override {
    const TransferApplication& application = *entry.base;
    const PlayerSummary& applicant = *application.player->player;
    const View card = row.At("res_anim"), allianceName = card.At("corps_name_label");
    row.Skin("", "examine");
    UpdatePlayerHead(card.At("player_head_anim"), applicant);
    UpdateAllianceIconAndName(card.At("badge_design_corps"), &*application.player->alliance, &allianceName);
    card.Text("name_label", applicant.name);
    card.Text("pass_label", GetTallyText(application.acceptCount, application.voteMax));
    DrawCountdown(card.At("time_label"), entry);
    card.Text("fight_label", tr("loc_expedition_power") + TextOf(applicant.power));
    card.Text("select_label", tr("loc_chat_trans_application_my_choice"));
    card.Text("sort_anim/sort_label", GetVoteText(entry.vote));
    DrawChatButton(row, application.chatId, applicant.name);
    // `entry` and the references taken from it serve only this drawing; the callback gets copies
    // of the view and the id.
    row.OnButton("dropdown", [this, card, id = applicant.playerId] { ChooseVote(card.At("sort_anim"), id); });
  }

  void ChooseVote(const View& button, int64_t applicantId) {
    // The menu calls this after `ChooseVote` has returned, so the id and the redraw are held by
    // value. Here `isAgreed` becomes the word that the request sends.
    const auto vote = [applicantId, redraw = ThenRedraw()](bool isAgreed) {
      RequestTransferServerVote(applicantId, ToVote(isAgreed), redraw);
    };
    ShowTransferServerAgree(button, {.skin = "down", .callback = vote, .offsetPos = {0, -8}});
  }

  void ChooseDefaultVote() {
    const auto vote = [redraw = ThenRedraw()](bool isAgreed) {
      RequestTransferServerDefVote(ToVote(isAgreed), redraw);
    };
    // This menu opens the other way from those on the cards: skin "up" and a shift of 18 instead
    // of "down" and -8.
    ShowTransferServerAgree(At("sort_anim"), {.skin = "up", .callback = vote, .offsetPos = {0, 18}});
  }
};

}  // namespace

std::shared_ptr<Screen> MakeTransferApplyPage(WindowBase& window, ChatListLinks links) {
  return std::make_shared<TransferApplyPage>(window, std::move(links));
}

std::shared_ptr<Screen> MakeTransferApprovePage(WindowBase& window, ChatListLinks links) {
  return std::make_shared<TransferApprovePage>(window, std::move(links));
}

}  // namespace game
