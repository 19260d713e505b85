/*
 * Exercises the mailbox of map reports: how replies and pushes merge into pages, what counts as
 * new, what a deletion leaves, and how the replay of a battle is downloaded and shown. The first
 * tests feed gSLGData through the answer to Protocol6030 or push 26005 and read it back through
 * the getters, with last read ids held in Settings. ReplayGame adds a simulated HTTP server and
 * knows where a download is stored, so its tests can plant or damage that file between two
 * attempts.
 */
#include "records/worldmap/data_slg_report.h"
#include "core/settings.h"
#include "host/codecs.h"
#include "host/resource_manager.h"
#include "host/small/http.h"
#include "screens/worldmap/slg_openers.h"
#include "tests/records/worldmap/map_game.h"

namespace game {
namespace {

using enum EVENT_TYPE;
namespace Files = host::engine::Files;

// A report is as many minutes into the day as its id says.

SLGMonsterReport Fight(int64_t id) { return {.reportId = id, .mapId = 1, .time = id * 1min}; }
SLGResourceReport Gathering(int64_t id, bool claimed) {
  const Award gold{.resources = {{.type = ZULResourceType::GOLD, .count = 50}}};
  return {.reportId = id, .mapId = 1, .time = id * 1min, .award = gold, .claimed = claimed};
}
SLGPvpReport Battle(int64_t id, bool read = false) {
  return {.reportId = id, .mapId = 2, .time = id * 1min, .read = read};
}

// Keeps the order of the list, so comparing the result checks the sorting as well.
template <class List> Numbers ReportIds(const List& list) {
  Numbers ids;
  for (const auto& entry : list) ids.push_back(entry.reportId);
  return ids;
}

// Monster fights share one page under their newest id, so 7 stands for 3 and 7, while battles 8
// and 1 get a page each. Resource report 9 has neither map nor award and gets no page, although it
// is the newest. Pages run from new to old.
TEST_CASE_FIXTURE(MapGame, "each kind of report has one page and each battle its own, which is new until it is read") {
  RequestSLGMonsterReport();
  Answer<Protocol6030>({.monsterReport = {Fight(3), Fight(7)},
                        .resourceReport = {Gathering(4, /*claimed=*/false), {.reportId = 9, .time = 9min}},
                        .pvpReport = {Battle(1), Battle(8)}});
  ServerSends(26005, Message26005{.assembleMonsterReport = {Fight(5)}});
  CHECK(ReportIds(GetSLGAllReport()) == Numbers{8, 7, 5, 4, 1});
  CHECK(ReportIds(GetSLGMonsterReport()) == Numbers{7, 3});
  CHECK(GetSLGMailRedDotNum() == 5);

  // Answer returns the request it has answered, so `sent` shows that a page is reported by its
  // kind, its map and the id of its newest report.
  std::vector<Protocol6062> sent;
  for (const SLGReportPage& page : GetSLGAllReport()) {
    SendMsgReportRead(page);
    sent.push_back(Answer<Protocol6062>());
  }
  CHECK(sent ==
        std::vector<Protocol6062>{{"pvp", 2, 8}, {"monster", 1, 7}, {"gve", 1, 5}, {"resource", 1, 4}, {"pvp", 2, 1}});
  CHECK(Settings::getInteger("AssembleReportLastId") == 5);
  CHECK(GetSLGMailRedDotNum() == 1);  // the gold still waits

  RequestSLGReportReward(4);
  // The second tap comes before the answer and must send nothing. Otherwise a request would still
  // be waiting after the single answer below.
  RequestSLGReportReward(4);
  Answer<Protocol6031>({*Gathering(4, false).award});
  CHECK(WaitingRequests().empty());
  CHECK(host::small::player.gold == 50);
  CHECK(GetSLGMailRedDotNum() == 0);

  // Id 10 lies above the last read id 7, so the monster page turns new again.
  ServerSends(26005, Message26005{.monsterReport = {Fight(10)}});
  CHECK(GetSLGMailRedDotNum() == 1);
}

TEST_CASE_FIXTURE(MapGame, "deleting keeps what is unread or has a reward to claim") {
  // The ids straddle the last read ids set below, and read and claimed are mixed, so that each
  // reason to keep a report occurs alone.
  ServerSends(26005, Message26005{.monsterReport = {Fight(7), Fight(5), Fight(3)},
                                  .resourceReport = {Gathering(9, true),
                                                     Gathering(8, false),
                                                     Gathering(6, true),
                                                     Gathering(5, false),
                                                     Gathering(4, true),
                                                     {.reportId = 10}},
                                  .assembleMonsterReport = {Fight(1), Fight(2)},
                                  .pvpReport = {Battle(1, /*read=*/true), Battle(2)}});
  Settings::setInteger("monsterReportLastId", 5);
  Settings::setInteger("resourceReportLastId", 6);
  RequestSLGMonsterReport(/*deleteRead=*/true);
  // The answer to a deletion is not stored: Fight(99) does not appear in the record afterwards.
  CHECK(Answer<Protocol6030>({.monsterReport = {Fight(99)}}).delete_);
  CHECK(IdsOf(gSLGData.monsterReport) == Numbers{7});
  // With 6 as the last read id, 8 and 9 are unread and stay, even though 9 is claimed. 5 is read
  // but its gold still waits, so it stays too, while 4 and 6 are read and claimed and go.
  CHECK(IdsOf(gSLGData.resourceReport) == Numbers{5, 8, 9});
  // No last id is set for this kind, so both reports count as unread.
  CHECK(IdsOf(gSLGData.assembleMonsterReport) == Numbers{1, 2});
  CHECK(IdsOf(gSLGData.pvpReport) == Numbers{2});
}

TEST_CASE_FIXTURE(MapGame, "a battle is won when the winner stands on the player's side") {
  // Each push reuses report id 1 and so replaces the one before; front() is then the report just
  // sent. The player is not among the troops himself: selfAtkSide says which side is his, and the
  // winner is looked up among the fighters.
  const auto isWin = [](bool hasAttacked, int64_t winner) {
    SLGPvpReport report{.reportId = 1, .winnerId = winner, .selfAtkSide = hasAttacked};
    report.troop = {{.atk = hasAttacked, .player = PlayerSummary{.playerId = ally}},
                    {.atk = !hasAttacked, .player = PlayerSummary{.playerId = enemy}}};
    ServerSends(26005, Message26005{.pvpReport = {report}});
    return GetSLGAllReport().front().isWin;
  };
  for (const bool hasAttacked : {true, false}) {
    CHECK(isWin(hasAttacked, ally));
    CHECK_FALSE(isWin(hasAttacked, enemy));
    // A winner id of 0 matches no fighter, so the battle is not won from either side.
    CHECK_FALSE(isWin(hasAttacked, 0));
  }
}

struct ReplayGame : MapGame {
  ReplayGame() {
    StandInFor(WindowId::SLGKingWarReport);
    RequestSLGMonsterReport();
    Answer<Protocol6030>({.pvpReportDetailUrlPrefix = "http://reports.example.com"});
  }

  static void ServerHas(std::string bytes, const std::string& name = "day/1.bin") {
    host::small::http.answers["http://reports.example.com/" + name] = {.body = std::move(bytes)};
  }
  /// Asks again after each download, as the mailbox does.
  static bool Opens(std::string name = "day/1.bin") {
    CloseWindow(WindowId::SLGKingWarReport);
    // A successful download only raises an event and the window needs another request, so the loop
    // repeats until a round passes without one. ForgetEvents makes the count cover the current
    // round alone.
    do {
      ForgetEvents();
      ReplaySLGBattleRecord(SLGReportTab::Benefit, {.detailUri = name});
      Wait(1s);
      // Ends the test if a bad file were fetched endlessly, which would otherwise keep this loop
      // running.
      REQUIRE(Downloads() < 10);
    } while (CountEvents(host::EVENT_TYPE::e_event_resouce_download_success) > 0);
    return IsWindowShow(WindowId::SLGKingWarReport);
  }
  static size_t Downloads() { return host::small::http.requests.size(); }

  // The folder is named after the hash of the whole address, so day/1.bin and night/1.bin do not
  // overwrite each other.
  const std::string folder = fmt::format("slgPVPReport/{}/", host::codecs::md5("http://reports.example.com/day/1.bin"));
  const std::string file = host::ResourceManager::getDownloadPath(folder) + "1.bin";
  const std::string rounds = host::pb::encode(ZULMapPvpReportDetail{.round = {{.tick = 1}, {.tick = 2}}});
};

TEST_CASE_FIXTURE(ReplayGame, "the file of a battle is fetched once") {
  CHECK_FALSE(Opens());
  ServerHas(rounds);
  CHECK(Opens());
  CHECK(Opens());
  // One download failed and one succeeded; the last opening was served from the stored file.
  CHECK(Downloads() == 2);
  CHECK(ParamsOf<SLGKingWarReportParams>().reportDetails.round.size() == 2);
  CHECK(ParamsOf<SLGKingWarReportParams>().tabIndex == SLGReportTab::Benefit);
}

TEST_CASE_FIXTURE(ReplayGame, "files of the same name are different battles") {
  ServerHas(rounds);
  ServerHas(host::pb::encode(ZULMapPvpReportDetail{.round = {{.tick = 7}}}), "night/1.bin");
  CHECK(Opens());
  CHECK(Opens("night/1.bin"));
  CHECK(ParamsOf<SLGKingWarReportParams>().reportDetails.round.at(0).tick == 7);
  CHECK(Opens());
  CHECK(ParamsOf<SLGKingWarReportParams>().reportDetails.round.size() == 2);
}

TEST_CASE_FIXTURE(ReplayGame, "a damaged file is fetched anew, but not over and over") {
  ServerHas(rounds);
  // One byte short, the message can no longer be decoded. This logs one error, and the file is
  // fetched again within the same Opens.
  Files::write(file, rounds.substr(0, rounds.size() - 1));
  CHECK(Opens());
  CHECK(TakeErrors().size() == 1);

  ServerHas("");
  Files::write(file, "");
  CHECK_FALSE(Opens());
  // The first part took one download and this one adds a single further attempt. The unusable file
  // is removed afterwards, so a later request can start afresh.
  CHECK(Downloads() == 2);
  CHECK_FALSE(Files::exists(file));
  ServerHas(rounds);
  CHECK(Opens());
}

TEST_CASE_FIXTURE(ReplayGame, "a report that names no file fetches and opens nothing") {
  // The length 3 is needed for the last name, because the literal would otherwise end at its zero
  // byte and read as plain "a".
  for (const std::string& name : Texts{"", ".", "..", "a/..", "a\\..", "a/", {"a\0b", 3}}) {
    CHECK_FALSE(Opens(name));
  }
  CHECK(Downloads() == 0);
}

}  // namespace
}  // namespace game
