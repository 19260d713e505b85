/*
 * Shows the reports of the world map as a list of pages with the open one beside it. Open picks a
 * page from the current list, keeps a copy of it in open_ and reports it as read; UpdateUI then
 * draws the title and the rows for that copy. A mail update opens the same page again, which
 * replaces the copy with the newer one. Taps in a battle report leave through actions_, either to
 * the window for the details or to a tile on the map.
 */
#include <utility>
#include "core/text/dates.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/social/data_mail.h"
#include "records/worldmap/data_slg_report.h"
#include "records/worldmap/data_slg_server.h"
#include "screens/social/mail/window_210_mail.h"
#include "screens/social/mail/window_210_mail_row.h"
#include "shared/worldmap/slg_report_rows.h"
#include "ui/window.h"

namespace game {
namespace {

/// The page of a kind stays the same one when it gets a newer report.
bool IsSamePage(const SLGReportPage& one, const SLGReportPage& other) {
  // Battles between players have a page each and are told apart by their id, so Pvp 4 and Pvp 9
  // differ. For the other kinds the id is ignored: Monster 4 and Monster 9 are the same page.
  return one.pageType == other.pageType && (one.pageType != SLGReportType::Pvp || one.reportId == other.reportId);
}

std::string GetTitle(const SLGReportPage& page) {
  switch (page.pageType) {
    case SLGReportType::Monster: return tr("loc_slg_monster_report_1");
    case SLGReportType::Resource: return tr("loc_slg_resource_report_1");
    case SLGReportType::AssembleMonster: return tr("loc_slg_monster_assemble_report_1");
    case SLGReportType::Pvp: break;
  }
  // A battle between players is titled by its outcome, with texts whose keys are named for
  // monsters.
  return tr(page.isWin ? "loc_slg_monster_report_succ" : "loc_slg_monster_report_fail");
}

/// A page is dated in UTC, though the reports on it have local times.
timeutils::Date GetDate(const SLGReportPage& page) {
  // The time is rounded down to whole seconds first, so 12.9 seconds become 12.
  return timeutils::TimeStampToUTCDate(std::chrono::floor<seconds>(page.time));
}

template <class Report>
std::vector<MixedRow> RowsOf(const std::vector<Report>& reports, MixedRow (*make)(const Report&)) {
  std::vector<MixedRow> rows;
  for (const Report& report : reports) rows.push_back(make(report));
  return rows;
}

/// The pages of the map's reports, and beside their list the one that is open. To open a page is to read it.
class ReportPage final : public Screen {
 public:
  ReportPage(WindowBase& window, std::function<void(const SLGReportChoice&)> openDetails)
      : Screen(window),
        actions_{.openDetails = std::move(openDetails), .goTo = [this](const MapTile& tile) { GoTo(tile); }} {
    // The window's openDetails remembers the choice beyond this page, while goTo is bound to the
    // page because it also closes the window.
    OnButton("shanchu", [this] { ClearRead(); });
    OnEvent(EVENT_TYPE::e_event_type_mail_update, [this] { Open(open_); });
    Open(std::nullopt);
  }

 private:
  /// Opens the page or, when none is wanted or that one has been cleared, the first. This is not left to the drawing,
  /// as it sends a request.
  void Open(std::optional<SLGReportPage> wanted) {
    const std::vector<SLGReportPage> pages = GetSLGAllReport();
    auto found = std::ranges::find_if(pages, [&](const auto& page) { return wanted && IsSamePage(page, *wanted); });
    // Without a wanted page nothing matches, so this takes the first. In an empty list begin() is
    // end(), which is why the check for empty must come before `found` is read.
    if (found == pages.end()) found = pages.begin();
    Redraw();
    if (pages.empty()) return open_.reset();

    // Compared with the former open_, so this has to precede the assignment. An update of the page
    // that is open keeps both scroll positions.
    if (!IsOpen(*found)) {
      reports_.ScrollToTop();
      if (found == pages.begin()) envelopes_.ScrollToTop();
    }
    // Assigned even for the same page, to take over its new time and read state.
    open_ = *found;
    if (!open_->isRead) SendMsgReportRead(*open_);
  }

  bool IsOpen(const SLGReportPage& page) const { return open_ && IsSamePage(page, *open_); }

  void UpdateUI() override {
    envelopes_.Show(GetSLGAllReport());
    DrawEnvelopeCount(*this, envelopes_.Items().size());
    Show("translate_anim", false);
    if (!open_) return;
    // This replaces the skin that DrawEnvelopeCount has just set, so it has to come after it.
    Skin("", "slg");
    Text("title_label", GetTitle(*open_));
    Text("time_label", FormatSLGReportTime(GetDate(*open_)));
    reports_.Show(MakeRows(*open_));
  }

  void DrawRow(const SLGReportPage& page, const Row& row) {
    DrawEnvelope(row, {.title = GetTitle(page),
                       .date = FormatDay(GetDate(page), '/'),
                       .isRead = page.isRead,
                       .isSelected = IsOpen(page),
                       .hasDot = page.showRed,
                       .onSelect = [this, page] { Open(page); }});
  }

  // The first three kinds list all the reports of their kind, whichever page.reportId is. A battle
  // is looked up by its id, and one that is no longer recorded gives no rows.
  std::vector<MixedRow> MakeRows(const SLGReportPage& page) const {
    switch (page.pageType) {
      case SLGReportType::Monster: return RowsOf(GetSLGMonsterReport(), MakeMonsterReportRow);
      case SLGReportType::Resource: return RowsOf(GetSLGResourceReport(), MakeResourceReportRow);
      case SLGReportType::AssembleMonster: return RowsOf(GetSLGAssembleMonsterReport(), MakeRallyReportRow);
      case SLGReportType::Pvp: break;
    }
    const SLGPvpReport* battle = FindOrNull(gSLGData.pvpReport, page.reportId);
    return battle ? MakePvpReportRows(*battle, page.isWin, actions_) : std::vector<MixedRow>();
  }

  void GoTo(const MapTile& tile) {
    MoveSLGCameraToTile({.tile = tile});
    OwnWindow().GoBack();
  }

  void ClearRead() {
    if (GetSLGAllReport().empty()) return OptMail(reportTab, MailOperation::DeleteAll);
    // The open page may be among the deleted ones, so the first of those left is opened after the
    // reply.
    RequestSLGMonsterReport(/*deleteRead=*/true, WhileOpen([this] { Open(std::nullopt); }));
  }

  const PvpReportActions actions_;
  std::optional<SLGReportPage> open_;  // absent while there is no page
  List<SLGReportPage> envelopes_{*this, envelopeListNode, envelopeLayout, &ReportPage::DrawRow};
  MixedList reports_{*this, "slider_slg"};
};

}  // namespace

std::shared_ptr<Screen> MakeMailReportPage(WindowBase& window,
                                           std::function<void(const SLGReportChoice&)> openDetails) {
  return std::make_shared<ReportPage>(window, std::move(openDetails));
}

}  // namespace game
