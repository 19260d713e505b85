/*
 * Drives the windows for joining, viewing and founding an alliance by pressing buttons, typing
 * text and answering requests in the server's place. The tests open a window with its parameters,
 * then compare its skin and texts and look at which requests wait. A window handle reads what the
 * window shows at that moment, so one taken earlier still serves after the window was opened again
 * with other parameters.
 */
#include "screens/alliance/members/window_703_corps_join.h"
#include "protocol/module_11_player.h"
#include "records/player/data_player.h"
#include "screens/alliance/members/window_701_corps_create.h"
#include "screens/alliance/members/window_706_corps_list.h"
#include "shared/players/window_707_corps_info.h"
#include "tests/screens/alliance/corps_screens_game.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(CorpsScreensGame, "a search takes the place of the recommended alliances until an empty one") {
  const Seen window = Open(CorpsJoinParams{{Alliance(1), Alliance(2)}});
  window.Press("sousuo");
  CHECK(WaitingRequests().empty());

  // The spaces are kept: the name goes out exactly as typed, untrimmed.
  window.Type(" x ");
  window.Press("sousuo");
  CHECK(Answer<Protocol3702>().allianceName == " x ");
  CHECK(window.Skin() == "no_result");
  // While a search without results is shown, this button sends nothing. The request for alliance 0
  // goes out only after the two recommended rows are back.
  window.Press("chuangjian");
  CHECK(WaitingRequests().empty());

  window.Type("");
  window.Press("sousuo");
  CHECK(window.Skin() == "search");
  CHECK(window.RowCount() == 2);
  window.Press("chuangjian");
  CHECK(Answer<Protocol3703>({.alliance = Alliance()}).allianceId == 0);
  CHECK_FALSE(IsWindowShow(WindowId::CorpsJoin));
}

TEST_CASE_FIXTURE(CorpsScreensGame, "with nothing to recommend, founding is offered, but not to a member") {
  const Seen list = Open(CorpsListParams{});
  CHECK(list.Skin() == "no_result");
  CHECK(list.Text("no_guild_label").empty());

  // With no recommended alliances, the button that sent a request in the test above opens the
  // founding window instead, and the joining window closes.
  Open(CorpsJoinParams{}).Press("chuangjian");
  CHECK_FALSE(IsWindowShow(WindowId::CorpsJoin));
  CHECK(Seen(WindowId::CorpsCreate).Says("loc_guild_creat_title"));
}

TEST_CASE_FIXTURE(CorpsScreensGame, "a member's list groups the thousands, and its buttons only show an alliance") {
  AllianceInfo other = Alliance(8);
  other.totalPower = 1'234'567;
  CHECK(Open(CorpsJoinParams{{other}}).Says("loc_player_ce(1234567)"));
  const Seen list = Open(CorpsListParams{{other}});
  CHECK(list.Says("loc_player_ce(1,234,567)"));
  // The button shares its name with the one that joins, but here it must open the alliance's
  // details without a request. Those details show the power ungrouped again.
  list.Press("jiaru", {.row = 0});
  CHECK(WaitingRequests().empty());
  CHECK(Seen(WindowId::CorpsInfo).Says("loc_player_ce(1234567)"));
}

TEST_CASE_FIXTURE(CorpsScreensGame, "an alliance offers joining to a player of its server who has none") {
  AllianceInfo other = Alliance(8);
  other.examine = true;
  other.zoneId = 3;
  const Seen info = Open(CorpsInfoParams{other});
  CHECK(info.Skin() == "see_specifics");

  Open(CorpsInfoParams{});  // one that is gone
  for (const char* button : {"chengyuan", "jiaru"}) info.Press(button);
  CHECK(WaitingRequests().empty());
  CHECK_FALSE(info.Says("Iron"));

  // Joining is on offer only when the alliance's zone is the player's own, so giving him zone 3
  // turns the same alliance from view-only into joinable.
  gPlayerData.zoneId = 3;
  Open(CorpsJoinParams{{other}}).Press("confirm", {.row = 0});
  CHECK(info.Skin() == "join_specifics");
  info.Press("jiaru");
  Answer<Protocol3712>({.result = true});
  CHECK_FALSE(IsWindowShow(WindowId::CorpsInfo));
  CHECK_FALSE(IsWindowShow(WindowId::CorpsJoin));
  CHECK(Open(CorpsInfoParams{other}).Skin() == "see_specifics");

  // The successful reply had put the player into an alliance. Clearing the id takes him out again,
  // so that a refused request can be seen to leave joining on offer.
  gCorpsData.corpsId = 0;
  Open(CorpsInfoParams{other}).Press("jiaru");
  Answer<Protocol3712>({.result = false});
  CHECK(info.Skin() == "join_specifics");
  ServerSends(13765, Message13765{.result = true, .alliance = other});  // the leader has agreed
  CHECK(info.Skin() == "see_specifics");
}

TEST_CASE_FIXTURE(CorpsScreensGame,
                  "the ways into an alliance close once the player is in one, and its settings once he is not") {
  const auto logIn = [](int64_t allianceId) {
    ServerSends(11100, Message11100{});
    ServerSends(11101, Message11101{.playerInfo = PlayerInfo{.allianceId = allianceId}});
  };
  Open(WindowId::CorpsJoinOrCreate);
  Open(CorpsJoinParams{{Alliance(8)}});
  // A login without an alliance must leave the window open; only the one that brings an alliance
  // closes the ways in.
  logIn(0);
  CHECK(IsWindowShow(WindowId::CorpsJoin));
  logIn(8);
  CHECK_FALSE(IsWindowShow(WindowId::CorpsJoin));
  CHECK_FALSE(IsWindowShow(WindowId::CorpsJoinOrCreate));

  Open(CorpsCreateParams{.isCreate = false}).Press("xiugai");
  CHECK(IsWindowShow(WindowId::CorpsSelectBadge));
  logIn(0);
  CHECK_FALSE(IsWindowShow(WindowId::CorpsSelectBadge));
  CHECK_FALSE(IsWindowShow(WindowId::CorpsCreate));
}

}  // namespace
}  // namespace game
