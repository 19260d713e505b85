/*
 * Two sides of a transfer are covered: the player's own way to another server, and his votes on
 * others who want to come to his. Lists from the server replace what is held, while single answers
 * and pushed applications change one entry. Many results depend on time, so records are built
 * relative to the server's clock and the tests move it with Wait.
 */
#include "records/player/data_transfer_zone.h"
#include "core/timeutils.h"
#include "host/event_classes.h"
#include "records/player/data_player.h"
#include "tests/support/game.h"

namespace game {
namespace {

constexpr EventId applicationCame = EVENT_TYPE::e_event_type_push_msg_migrateIn;

// The start is moved back so that the fixed hour ends after the given time: 10min means begun 50
// minutes ago, and 0ms means ending right now.
TimingRecord EndingIn(milliseconds time) {
  return {.startTime = host::small::ServerTime() + time - 1h, .duration = 1h};
}

TransferApplication ApplicationOf(int64_t playerId, int64_t chatId, milliseconds timeLeft = 1h) {
  return {.player = PlayerWithAlliance{.player = PlayerSummary{.playerId = playerId}},
          .chatId = chatId,
          .appliedCd = EndingIn(timeLeft)};
}

void GivenZones(const Protocol1164Reply& reply) {
  RequestTransferServerList();
  Answer<Protocol1164>(reply);
}

Numbers IdsOf(const std::vector<TransferZone>& zones) {
  Numbers ids;
  for (const TransferZone& zone : zones) ids.push_back(zone.id);
  return ids;
}

/// "applicant:vote", as they are listed.
Texts Votes() {
  Texts votes;
  for (const MigrateInEntry& entry : GetTransferZoneApprove())
    votes.push_back(fmt::format("{}:{}", entry.base->player->player->playerId, entry.vote));
  return votes;
}

TEST_CASE_FIXTURE(Game, "the other servers are listed by their way of taking players") {
  gPlayerData.zoneId = 7;
  // The player's own server 7 is left out although it takes players directly, a way that is not
  // known lands in no list, and ids are sorted.
  GivenZones({.zone = {{9, "direct"}, {7, "direct"}, {4, "reject"}, {2, "direct"}, {5, "audit"}, {6, "unknown"}}});
  const TransferZoneLists lists = GetTransferZoneList();
  CHECK(IdsOf(lists.direct) == Numbers{2, 9});
  CHECK(IdsOf(lists.audit) == Numbers{5});
  CHECK(IdsOf(lists.reject) == Numbers{4});
}

TEST_CASE_FIXTURE(Game, "a server's state follows the application, and a free transfer ends when it is used up") {
  using enum TransferZoneState;
  // For a server with audit the chatId decides: a present 0 opens the transfer as for a direct
  // server, while another number or none at all counts as applied. Without an audit record the
  // player can still apply. On a direct server the record changes nothing.
  const std::vector<TransferZone> zones = {{1, "direct", {}, TransferAudit{.chatId = 57}},
                                           {2, "audit", {}, TransferAudit{.chatId = 0}},
                                           {3, "audit", {}, TransferAudit{.chatId = 57}},
                                           {4, "audit", {}, TransferAudit{}},
                                           {5, "audit"},
                                           {6, "reject"}};
  const auto states = [] {
    std::vector<TransferZoneState> all;
    for (const TransferZone& zone : gTransferZoneData.transferZone) all.push_back(GetTransferZoneState(zone));
    return all;
  };
  GivenZones({.zone = zones, .cd = EndingIn(10min), .free = true});
  CHECK(states() == std::vector{Free, Free, Applied, Applied, CanApply, Refused});
  // This answer carries neither free nor cd. The free transfer is thereby gone, but the waiting
  // time of the earlier answer has to stay.
  GivenZones({.zone = zones});
  CHECK(states() == std::vector{ForItems, ForItems, Applied, Applied, CanApply, Refused});
  CHECK(gTransferZoneData.transferZoneCd == timeutils::Now() + 10min);
}

TEST_CASE_FIXTURE(Game, "the player's applications are listed until their votes end, the last one first") {
  // Server 2 has an hour left but a chatId of 0, so it is not listed as an open application.
  GivenZones({.zone = {{1, "audit", {}, TransferAudit{.chatId = 51, .cd = EndingIn(1500ms)}},
                       {2, "audit", {}, TransferAudit{.chatId = 0, .cd = EndingIn(1h)}},
                       {3, "audit"}}});
  RequestTransferServerApply(1);
  // An answer without an audit leaves the record that server 1 already has, and so its end after
  // 1500 ms.
  Answer<Protocol1166>();
  RequestTransferServerApply(3);
  CHECK(Answer<Protocol1166>({.audit = TransferAudit{.chatId = 53, .cd = EndingIn(1min)}}).serverId == 3);

  // One millisecond before the end the vote is still listed; at the end itself it is gone.
  Wait(1499ms);
  CHECK(IdsOf(GetTransferZoneApply()) == Numbers{3, 1});
  Wait(1ms);
  CHECK(IdsOf(GetTransferZoneApply()) == Numbers{3});
}

TEST_CASE_FIXTURE(Game, "applications of others get the default vote until the player gives his own") {
  // The player's own application is neither announced nor listed.
  AddTransferZoneApprove(ApplicationOf(playerId, 50));
  CHECK(CountEvents(applicationCame) == 0);
  AddTransferZoneApprove(ApplicationOf(1, 51));
  CHECK(Votes() == Texts{"1:accept"});
  CHECK(CountEvents(applicationCame) == 1);

  RequestTransferServerInto();
  // The list replaces application 1, and the one with no time left is dropped at once. Its default
  // of reject applies to applications that come later, not to the vote it brings for player 2.
  Answer<Protocol1167>({.migrateIn = {{ApplicationOf(2, 52, 5min), "accept"}, {ApplicationOf(3, 53, 0ms), "accept"}},
                        .defaultVote = "reject"});
  AddTransferZoneApprove(ApplicationOf(4, 54));
  // It shares chat 54 with the one before and takes its place, so player 4 disappears.
  AddTransferZoneApprove(ApplicationOf(5, 54));
  CHECK(Votes() == Texts{"5:reject", "2:accept"});

  // A refused vote must leave the entry as it was; only the answered one below changes its vote.
  RequestTransferServerVote(2, "reject");
  Refuse<Protocol1168>();
  RequestTransferServerVote(5, "accept");
  CHECK(Answer<Protocol1168>() == Protocol1168{.playerId = 5, .vote = "accept"});
  CHECK(Votes() == Texts{"5:accept", "2:accept"});

  RequestTransferServerDefVote("accept");
  Answer<Protocol1169>();
  // The empty list clears the applications but names no default, so the vote just chosen has to
  // remain.
  RequestTransferServerInto();
  Answer<Protocol1167>();
  CHECK(Votes().empty());
  CHECK(gTransferZoneData.defaultVote == "accept");
}

TEST_CASE_FIXTURE(Game, "after a transfer the host loads the game anew") {
  RequestTransferServer(9);
  // A repeated request is dropped while the first is waiting. The reload must not start before the
  // answer either, as the next checks show.
  RequestTransferServer(9);
  CHECK(WaitingRequests() == Numbers{1165});
  CHECK_FALSE(LastEvent<host::event_reload_game>());
  CHECK(Answer<Protocol1165>().serverId == 9);
  CHECK(LastEvent<host::event_reload_game>().value().loadNow);
}

}  // namespace
}  // namespace game
