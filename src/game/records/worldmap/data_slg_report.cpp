/*
 * Keeps the reports of the shared world map, lists them as pages and tracks which were read.
 * Monster, resource and AssembleMonster reports have one page per kind, read when its newest
 * report is the one noted in the device's settings; each pvp report is a page with a flag of its
 * own. Replies and server messages are merged by report id into gSLGData, and pages are built from
 * there at each call. Reading, fetching and claiming take effect when the reply arrives and then
 * raise e_event_type_mail_update.
 */
#include "records/worldmap/data_slg_report.h"
#include "core/events.h"
#include "core/network.h"
#include "core/settings.h"
#include "records/player/data_award.h"
#include "records/player/data_login.h"

namespace game {
namespace {

// Ordered by report id, which ListNewestFirst relies on for reports with the same time.
template <class Report> using ReportMap = std::map<int64_t, Report>;

struct ReportKind {
  const char* serverName;
  /// The setting with the newest report that the page had when it was read. All players of the device share it.
  const char* readMarker;
};

// The markers are keys in the settings. With another key the old value would not be found, and the
// page would count as unread again.
ReportKind Describe(SLGReportType type) {
  switch (type) {
    case SLGReportType::Monster: return {"monster", "monsterReportLastId"};
    case SLGReportType::Resource: return {"resource", "resourceReportLastId"};
    case SLGReportType::AssembleMonster: return {"gve", "AssembleReportLastId"};
    case SLGReportType::Pvp: break;
  }
  return {"pvp", ""};  // each has a flag of its own
}

// Gives -1 if no page of this kind was read yet. Only for the kinds with a marker, so not for Pvp.
int64_t GetLastReadId(SLGReportType type) { return Settings::getInteger(Describe(type).readMarker, -1); }

// What differs between the kinds that share a page

bool IsListed(const SLGMonsterReport&) { return true; }
// A resource report that brought nothing is left out of the page, and so it cannot make it red
// either.
bool IsListed(const SLGResourceReport& report) { return !report.award->resources.empty(); }
bool HasRewardWaiting(const SLGMonsterReport&) { return false; }
bool HasRewardWaiting(const SLGResourceReport& report) { return !report.claimed; }

/// Of two reports with the same time, the one with the higher id is the newer.
template <class Report> std::vector<const Report*> ListNewestFirst(const ReportMap<Report>& reports) {
  // The pointers lead into `reports` and hold only as long as its entries stay.
  std::vector<const Report*> list;
  // Walks from the highest id down, and the stable sort keeps that order among equal times. Ids 4
  // and 7 at time 100 and id 9 at time 50 give 7, 4, 9.
  for (auto entry = reports.rbegin(); entry != reports.rend(); ++entry) {
    if (IsListed(entry->second)) list.push_back(&entry->second);
  }
  std::ranges::stable_sort(list, std::greater{}, &Report::time);
  return list;
}

// Copies, so that a caller may keep the list while new reports arrive.
template <class Report> std::vector<Report> CopyNewestFirst(const ReportMap<Report>& reports) {
  std::vector<Report> copies;
  for (const Report* report : ListNewestFirst(reports)) copies.push_back(*report);
  return copies;
}

// Pages

template <class Report>
void AddSharedPage(std::vector<SLGReportPage>& pages, SLGReportType type, const ReportMap<Report>& reports) {
  const std::vector<const Report*> list = ListNewestFirst(reports);
  if (list.empty()) return;
  const Report& newest = *list.front();
  // Only the newest report matters: with 7 noted as read, the arrival of 9 makes the whole page
  // unread.
  const bool isRead = newest.reportId == GetLastReadId(type);
  // Looks through all listed reports, so a page that was read stays red while an older reward is
  // unclaimed.
  const bool hasReward = std::ranges::any_of(list, [](const Report* report) { return HasRewardWaiting(*report); });
  pages.push_back({.pageType = type,
                   .reportId = newest.reportId,
                   .mapId = newest.mapId,
                   .time = newest.time,
                   .isRead = isRead,
                   .showRed = !isRead || hasReward});
}

// The winner need not be the player himself. It is enough that he is among the troops and on the
// side, attacking or defending, that the player was on.
bool HasOwnSideWon(const SLGPvpReport& report) {
  return std::ranges::any_of(report.troop, [&](const SLGPvpReportSide& side) {
    return side.player && side.player->playerId == report.winnerId && side.atk == report.selfAtkSide;
  });
}

SLGReportPage ToPage(const SLGPvpReport& report) {
  return {.pageType = SLGReportType::Pvp,
          .reportId = report.reportId,
          .mapId = report.mapId,
          .time = report.time,
          .isRead = report.read,
          .showRed = !report.read,
          .isWin = HasOwnSideWon(report)};
}

// For a shared page this notes the report that was newest when the page was made, so one that came
// in since still shows as unread. A pvp report is looked up again because it may be gone by now.
void UpdateSLGReportRed(const SLGReportPage& page) {
  if (page.pageType != SLGReportType::Pvp)
    Settings::setInteger(Describe(page.pageType).readMarker, page.reportId);
  else if (SLGPvpReport* report = FindOrNull(gSLGData.pvpReport, page.reportId))
    report->read = true;
  PushEvent(EVENT_TYPE::e_event_type_mail_update);
}

// Changes

template <class Report> void Merge(ReportMap<Report>& known, const std::vector<Report>& news) {
  // A report that is already known is replaced as a whole, with its `read` or `claimed` flag.
  for (const Report& report : news) known[report.reportId] = report;
}

/// The reply and the server's message have the same four lists.
template <class Lists> void MergeAll(const Lists& news) {
  Merge(gSLGData.monsterReport, news.monsterReport);
  Merge(gSLGData.resourceReport, news.resourceReport);
  Merge(gSLGData.assembleMonsterReport, news.assembleMonsterReport);
  Merge(gSLGData.pvpReport, news.pvpReport);
}

void TakeFetched(const Protocol6030Reply& reply) {
  // Reads the flag and resets it, so the old reports are cleared just once. This waits for the
  // reply, which leaves them on show until the new ones are there.
  if (std::exchange(gConnectionData.areMapReportsOld, false)) {
    gSLGData.monsterReport.clear();
    gSLGData.resourceReport.clear();
    gSLGData.assembleMonsterReport.clear();
    gSLGData.pvpReport.clear();
  }
  MergeAll(reply);
}

/// The one that was read last counts as read, with all before it.
template <class Report> void DropRead(ReportMap<Report>& reports, SLGReportType type) {
  const int64_t lastReadId = GetLastReadId(type);
  // Filled from the listed reports alone, so a resource report without resources is dropped even
  // if it is newer than the last one read.
  ReportMap<Report> kept;
  bool isRead = false;
  for (const Report* report : ListNewestFirst(reports)) {
    // Stays true for all older reports. With 9, 7, 4 in the list and 7 read last, 9 is kept, and 7
    // and 4 only if a reward waits. If the noted report is not in the list, all listed ones stay.
    isRead |= report->reportId == lastReadId;
    if (!isRead || HasRewardWaiting(*report)) kept[report->reportId] = *report;
  }
  // Only after the loop, whose pointers lead into the old map.
  reports = std::move(kept);
}

void DropAllRead() {
  DropRead(gSLGData.monsterReport, SLGReportType::Monster);
  DropRead(gSLGData.resourceReport, SLGReportType::Resource);
  DropRead(gSLGData.assembleMonsterReport, SLGReportType::AssembleMonster);
  std::erase_if(gSLGData.pvpReport, [](const auto& entry) { return entry.second.read; });
}

}  // namespace

std::vector<SLGReportPage> GetSLGAllReport() {
  std::vector<SLGReportPage> pages;
  AddSharedPage(pages, SLGReportType::Monster, gSLGData.monsterReport);
  AddSharedPage(pages, SLGReportType::Resource, gSLGData.resourceReport);
  AddSharedPage(pages, SLGReportType::AssembleMonster, gSLGData.assembleMonsterReport);
  for (const auto& [reportId, report] : gSLGData.pvpReport) pages.push_back(ToPage(report));
  // Being stable, the sort puts a shared page before a pvp page of the same time.
  std::ranges::stable_sort(pages, std::greater{}, &SLGReportPage::time);
  return pages;
}

std::vector<SLGMonsterReport> GetSLGMonsterReport() { return CopyNewestFirst(gSLGData.monsterReport); }
std::vector<SLGMonsterReport> GetSLGAssembleMonsterReport() { return CopyNewestFirst(gSLGData.assembleMonsterReport); }
std::vector<SLGResourceReport> GetSLGResourceReport() { return CopyNewestFirst(gSLGData.resourceReport); }
// Counts pages and not reports: three unread monster reports add 1, three unread pvp reports add
// 3.
int64_t GetSLGMailRedDotNum() { return std::ranges::count_if(GetSLGAllReport(), &SLGReportPage::showRed); }

void SendMsgReportRead(const SLGReportPage& page) {
  const Protocol6062 request{
      .type = Describe(page.pageType).serverName, .mapId = page.mapId, .reportId = page.reportId};
  // The page is captured by value, since the caller's may be gone when the reply comes. Until then
  // it stays unread.
  SendQuietly(request, [page](const Protocol6062Reply&) { UpdateSLGReportRed(page); });
}

void RequestSLGMonsterReport(bool deleteRead, Action onDone) {
  SendQuietly(Protocol6030{.delete_ = deleteRead}, [deleteRead, onDone](const Protocol6030Reply& reply) {
    // After a deletion the lists of the reply are not merged. The read reports are dropped here by
    // the client's own markers and flags, and areMapReportsOld keeps its value for the next plain
    // fetch.
    if (deleteRead)
      DropAllRead();
    else
      TakeFetched(reply);
    gSLGData.pvpReportDetailUrlPrefix = reply.pvpReportDetailUrlPrefix;
    PushEvent(EVENT_TYPE::e_event_type_mail_update);
    if (onDone) onDone();
  });
}

void RequestSLGReportReward(int64_t reportId, std::function<void(const Award&)> onAward) {
  SendOnceQuietly(Protocol6031{.reportId = reportId}, [reportId, onAward](const Protocol6031Reply& reply) {
    // Marked before any event goes out, so that a screen drawing on it no longer offers the
    // reward.
    if (SLGResourceReport* report = FindOrNull(gSLGData.resourceReport, reportId)) report->claimed = true;
    PushEvent(EVENT_TYPE::e_event_mail_data_modify);
    if (onAward) onAward(*reply.award);  // the popup is up before the counters rise
    HandleRewardData(*reply.award);
    PushEvent(EVENT_TYPE::e_event_type_mail_update);
  });
}

// Raises no event, unlike the requests, so whoever passes the message on has to tell the screens.
void UpdateSLGReports(const Message26005& reports) { MergeAll(reports); }

}  // namespace game
