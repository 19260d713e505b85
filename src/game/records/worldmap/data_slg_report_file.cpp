/// The files with the rounds of the battles between players, which are fetched once and kept on the device.
#include <utility>
#include "core/downloads.h"
#include "core/guard.h"
#include "core/logger.h"
#include "host/codecs.h"
#include "host/files.h"
#include "host/pb.h"
#include "host/resource_manager.h"
#include "records/worldmap/data_slg_report.h"

namespace game {
namespace {

namespace Files = host::engine::Files;
namespace Downloads = host::ResourceManager;

/// One for each address: on another server, or for another player, the same name is another battle.
std::string FolderFor(std::string_view address) { return fmt::format("slgPVPReport/{}/", host::codecs::md5(address)); }

/// Nothing for a file that is damaged. An empty one decodes, but tells of no battle.
std::optional<ZULMapPvpReportDetail> ReadDetail(const std::string& file) {
  ZULMapPvpReportDetail detail;
  RunGuarded(file, [&] { detail = host::pb::decode<ZULMapPvpReportDetail>(Files::read(file)); });
  if (detail == ZULMapPvpReportDetail{}) return std::nullopt;
  return detail;
}

}  // namespace

std::optional<ZULMapPvpReportDetail> FetchSLGPvpReportDetail(const SLGPvpReport& report) {
  Downloads::cleanDownloadQueue();
  const std::string lastDownload = std::exchange(gSLGData.pvpReportInDownload, "");
  const std::string address = gSLGData.pvpReportDetailUrlPrefix + "/" + report.detailUri;
  const std::string folder = FolderFor(address);
  const std::optional<std::string> path = GetCachedFilePath(folder, address);
  if (!path) {
    logger::warn("report {} names no file", report.reportId);
    return std::nullopt;
  }

  const std::string& file = *path;
  if (Files::exists(file)) {
    if (std::optional<ZULMapPvpReportDetail> detail = ReadDetail(file)) return detail;
    Files::remove(file);
    // It has only just come. The end of each download leads back here, so the player has to ask for the next one.
    if (file == lastDownload) return std::nullopt;
  }
  if (Downloads::updateUrlCachedFile(address, /*md5=*/"", Downloads::getDownloadPath(folder))) {
    gSLGData.pvpReportInDownload = file;
    Downloads::downloadResourceFiles();
  }
  return std::nullopt;
}

}  // namespace game
