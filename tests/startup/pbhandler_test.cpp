#include "protocol/module_11_player.h"
#include "records/alliance/data_corps_card.h"
#include "records/player/data_item.h"
#include "records/player/data_player.h"
#include "records/social/data_notice.h"
#include "tests/support/game.h"

namespace game {
namespace {

namespace small = host::small;

TEST_CASE_FIXTURE(Game, "the dispatcher drops the ignored messages without a word") {
  for (const int64_t id : {12300, 12900, 12901}) {
    small::log.console.clear();
    small::DeliverMessage(id, "", /*code=*/5);
    CHECK(small::log.console.empty());
  }
  small::DeliverMessage(12301, "");
  CHECK(small::log.Contains("[D] msg recv: 12301, "));
}

TEST_CASE_FIXTURE(Game, "handlers are given a message in their order, and the error of one spares the others") {
  const std::vector<std::string> readers = {"CorpsPushHandler", "PlayerPushHandler", "BuildTaskPushHandler",
                                            "EliteArmyPushHandler", "AttributeHandler"};
  small::DeliverMessage(11101, "\xFF\xFF");  // no summary, so each of them fails
  std::vector<std::string> failed;
  for (const std::string& error : std::exchange(small::log.errors, {})) {
    const std::string handler = error.substr(0, error.find(':'));
    if (std::ranges::count(readers, handler) > 0) failed.push_back(handler);
  }
  CHECK(failed == readers);
}

TEST_CASE_FIXTURE(Game, "his own full data, which comes after each lost connection and battle, empties no record") {
  UpdatePlayerItems({{.itemId = 101, .count = 3}}, {});
  ServerSends(11100, Message11100{});
  ServerSends(11101, Message11101{});
  CHECK(GetItemNum(101) == 3);
}

TEST_CASE_FIXTURE(Game, "another player inherits only the device's records, even when his summary is unreadable") {
  ServerSends(11101, Message11101{.playerInfo = PlayerInfo{.power = 500}});
  gCorpsCard.atkCount = 3;
  gNoticeData.notices.emplace_back();

  small::player.id = playerId + 1;
  small::DeliverMessage(11101, "\xff\xff");
  CHECK_FALSE(TakeErrors().empty());
  CHECK(gCorpsCard.atkCount == 0);
  CHECK(gPlayerData.power == 0);
  CHECK(gNoticeData.notices.size() == 1);
}

}  // namespace
}  // namespace game
