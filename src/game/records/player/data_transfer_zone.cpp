/*
 * Handles moves to other zones from both sides: the zones the player may move or apply to, and the
 * applications of others on which his side votes. The replies fill gTransferZoneData; the getters
 * copy from it, and sort and filter their copies, so changing a result does not change the store.
 * A zone's state follows from its type and from the `audit` that an application leaves in it.
 * Applications drop out of the getters' lists when their vote ends, though they stay in the store
 * until a request replaces them.
 */
#include "records/player/data_transfer_zone.h"
#include <algorithm>
#include "core/events.h"
#include "core/network.h"
#include "core/own_player.h"
#include "core/timeutils.h"
#include "host/event_classes.h"
#include "host/game_script_handler.h"
#include "records/player/data_player.h"

namespace game {

TransferZoneStore& gTransferZoneData = NewRecord<TransferZoneStore>();

namespace {

// `type` of a TransferZone
constexpr std::string_view takesAtOnce = "direct", takesAfterVote = "audit", takesNobody = "reject";

/// The applications whose vote is not over, the one that ends last in front.
template <class Application> std::vector<Application> StillRunning(std::vector<Application> applications) {
  const auto endOf = [](const Application& application) { return EndOfVote(application); };
  // Read once, so that all applications are measured against the same moment.
  const milliseconds now{host::GameNetRequest::getServerTime()};
  // A vote that ends exactly now is over. With ends at 4000, 9000 and 7000 and the time at 4000,
  // the result is 9000, 7000.
  std::erase_if(applications, [&](const Application& application) { return endOf(application) <= now; });
  std::ranges::stable_sort(applications, std::greater{}, endOf);
  return applications;
}

// Both `player` links must be present; they are followed without a test.
int64_t ApplicantOf(const TransferApplication& application) { return application.player->player->playerId; }

}  // namespace

// Needs an `audit` with a `cd`. GetTransferZoneApply passes only zones in the state Applied, which
// implies the `audit`.
milliseconds EndOfVote(const TransferZone& application) { return timeutils::GetExactEnd(*application.audit->cd); }
milliseconds EndOfVote(const MigrateInEntry& application) {
  return timeutils::GetExactEnd(*application.base->appliedCd);
}

TransferZoneLists GetTransferZoneList() {
  std::vector<TransferZone> zones = gTransferZoneData.transferZone;
  std::ranges::stable_sort(zones, {}, &TransferZone::id);
  TransferZoneLists lists;
  for (const TransferZone& zone : zones) {
    // The player's own zone is no destination. A zone of an unknown type lands in none of the
    // three lists.
    if (zone.id == gPlayerData.zoneId) continue;
    if (zone.type == takesAtOnce) lists.direct.push_back(zone);
    if (zone.type == takesAfterVote) lists.audit.push_back(zone);
    if (zone.type == takesNobody) lists.reject.push_back(zone);
  }
  return lists;
}

TransferZoneState GetTransferZoneState(const TransferZone& zone) {
  // Decides only how a permitted move is paid for; whether it is permitted depends on the type and
  // the vote below.
  const auto canMove = gTransferZoneData.transferZoneFree ? TransferZoneState::Free : TransferZoneState::ForItems;
  if (zone.type == takesAtOnce) return canMove;
  // Unknown types are refused along with "reject".
  if (zone.type != takesAfterVote) return TransferZoneState::Refused;
  if (!zone.audit) return TransferZoneState::CanApply;
  // A chatId of 0 marks a vote that was won, so the zone then counts like one that takes players
  // at once. Any other number means that the vote is still open.
  const bool hasPassed = zone.audit->chatId == 0;  // which an absent one has not
  return hasPassed ? canMove : TransferZoneState::Applied;
}

std::vector<TransferZone> GetTransferZoneApply() {
  std::vector<TransferZone> applied;
  for (const TransferZone& zone : gTransferZoneData.transferZone) {
    if (GetTransferZoneState(zone) == TransferZoneState::Applied) applied.push_back(zone);
  }
  return StillRunning(std::move(applied));
}

std::vector<MigrateInEntry> GetTransferZoneApprove() {
  std::vector<MigrateInEntry> entries;
  for (const auto& [chatId, entry] : gTransferZoneData.migrateIn) entries.push_back(entry);
  return StillRunning(std::move(entries));
}

// Requests

void RequestTransferServerList(Action onDone) {
  SendQuietly(Protocol1164{}, [=](const Protocol1164Reply& reply) {
    gTransferZoneData.transferZone = reply.zone;
    // Without a `cd` in the reply the stored end stays. One that has already passed is stored as
    // 0.
    if (reply.cd) {
      const seconds end = timeutils::GetEndTime(*reply.cd);
      gTransferZoneData.transferZoneCd = timeutils::Now() < end ? end : 0s;
    }
    gTransferZoneData.transferZoneFree = reply.free;
    if (onDone) onDone();
  });
}

void RequestTransferServer(int64_t serverId) {
  SendOnce(Protocol1165{.serverId = serverId},
           [](const Protocol1165Reply&) { QueueEvent(host::event_reload_game{.loadNow = true}); });
}

void RequestTransferServerApply(int64_t serverId, Action onDone) {
  SendRequest(Protocol1166{.serverId = serverId}, [=](const Protocol1166Reply& reply) {
    for (TransferZone& zone : gTransferZoneData.transferZone) {
      // Storing the `audit` is what turns CanApply into Applied without fetching the list again. A
      // reply without one leaves the zone as it was.
      if (zone.id == serverId && reply.audit) zone.audit = reply.audit;
    }
    if (onDone) onDone();
  });
}

void RequestTransferServerInto(Action onDone) {
  SendQuietly(Protocol1167{}, [=](const Protocol1167Reply& reply) {
    // Remembered before the clearing, so that listeners also hear of a list that has just become
    // empty. Empty before and after sends nothing.
    const bool hadAny = !gTransferZoneData.migrateIn.empty();
    gTransferZoneData.migrateIn.clear();
    // Keyed by chatId: of two entries with the same one, the later stays.
    for (const MigrateInEntry& entry : reply.migrateIn) gTransferZoneData.migrateIn[entry.base->chatId] = entry;
    if (reply.defaultVote) gTransferZoneData.defaultVote = *reply.defaultVote;
    if (hadAny || !reply.migrateIn.empty()) PushEvent(EVENT_TYPE::e_event_type_push_msg_migrateIn);
    if (onDone) onDone();
  });
}

void RequestTransferServerVote(int64_t playerId, std::string_view vote, Action onDone) {
  // The request owns a copy of the text, and the callback copies the request. The view in `vote`
  // may no longer be valid when the reply arrives.
  const Protocol1168 request{.playerId = playerId, .vote = std::string(vote)};
  SendRequest(request, [=] {
    // The map is keyed by chat, not by player, so all entries are searched, and each one of this
    // applicant gets the vote.
    for (auto& [chatId, entry] : gTransferZoneData.migrateIn) {
      if (ApplicantOf(*entry.base) == playerId) entry.vote = request.vote;
    }
    if (onDone) onDone();
  });
}

void RequestTransferServerDefVote(std::string_view vote, Action onDone) {
  const Protocol1169 request{.vote = std::string(vote)};
  SendRequest(request, [=] {
    // Applies to applications that are added from now on; entries already in the map keep their
    // vote.
    gTransferZoneData.defaultVote = request.vote;
    if (onDone) onDone();
  });
}

void AddTransferZoneApprove(const TransferApplication& application) {
  if (IsOwnPlayer(ApplicantOf(application))) return;
  // A known chatId is overwritten, and its vote returns to the default.
  gTransferZoneData.migrateIn[application.chatId] = {.base = application, .vote = gTransferZoneData.defaultVote};
  PushEvent(EVENT_TYPE::e_event_type_push_msg_migrateIn);
}

}  // namespace game
