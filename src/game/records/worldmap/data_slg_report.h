/// The reports of the shared world map, as the mailbox lists them: one page for each kind, and one for each battle
/// between players. The reports themselves are in the map's record.
#pragma once
#include "protocol/game_data.h"
#include "records/worldmap/data_slg.h"

namespace game {

enum class SLGReportType { Monster, Resource, AssembleMonster, Pvp };

struct SLGReportPage {
  SLGReportType pageType;
  int64_t reportId = 0;  // the newest one of the page; of a battle between players the only one
  int64_t mapId = 0;     // of that report
  milliseconds time{0};
  bool isRead = false;
  bool showRed = false;  // also for rewards that wait
  bool isWin = false;    // battles between players
};
/// The newest first, as are the reports of a page.
std::vector<SLGReportPage> GetSLGAllReport();
std::vector<SLGMonsterReport> GetSLGMonsterReport();
std::vector<SLGMonsterReport> GetSLGAssembleMonsterReport();
/// Without those that have gathered nothing.
std::vector<SLGResourceReport> GetSLGResourceReport();
int64_t GetSLGMailRedDotNum();

/// Marks the page as read, also on the server.
void SendMsgReportRead(const SLGReportPage& page);
/// Fetches the reports of all kinds. With `deleteRead` it deletes them instead, but for what is unread or has a reward
/// to claim.
void RequestSLGMonsterReport(bool deleteRead = false, Action onDone = {});
/// Claims what was gathered. `onAward` shows it; the award may be empty.
void RequestSLGReportReward(int64_t reportId, std::function<void(const Award&)> onAward = {});

/// The rounds of a battle between players. Nothing while its file is not on the device: that is then fetched, and
/// e_event_resouce_download_success says when to ask again. A file that cannot be read is deleted.
std::optional<ZULMapPvpReportDetail> FetchSLGPvpReportDetail(const SLGPvpReport& report);

/// Adds new ones, for data_slg_server.cpp.
void UpdateSLGReports(const Message26005& reports);

}  // namespace game
