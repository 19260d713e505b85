// Looking at alliances.
#include "records/alliance/data_corps.h"

namespace game {
namespace {

// Either part may be missing, and what was held then stays; the event is sent regardless.
void StoreOwnAlliance(const Protocol3700Reply& reply) {
  if (reply.alliance) SetCorpsInfo(*reply.alliance);
  if (reply.mine) gCorpsData.selfTitle = static_cast<CORPS_JOB_TYPE>(reply.mine->title);
  PushEvent(EVENT_TYPE::e_event_type_corps_info_update);
}

}  // namespace

// For the player's own alliance the reply is stored and `onReply` waits for the red points as
// well; for another one nothing is stored and it runs at once.
void RequestCorpsInfo(int64_t allianceId, OnAlliance onReply) {
  SendRequest(Protocol3700{.allianceId = allianceId}, [allianceId, onReply](const Protocol3700Reply& reply) {
    // Copies the alliance, because `finish` may run after a second request, when this reply is
    // gone.
    const auto finish = [onReply, alliance = *reply.alliance] {
      if (onReply) onReply(alliance);
    };
    if (allianceId == gCorpsData.corpsId) StoreOwnAlliance(reply);
    // Asked anew: the reply may have named another alliance as the player's.
    if (allianceId == gCorpsData.corpsId) return RequestCorpsRedPointInfo(finish);
    finish();
  });
}

void RequestCorpsRedPointInfo(Action onDone) {
  SendRequest(Protocol3728{}, [onDone](const Protocol3728Reply& reply) {
    SetCorpsRedPointInfo(reply.redPoints);
    gCorpsData.canReceiveGiftIdList = reply.alliGiftIds;
    gCorpsData.todayHasReceiveGiftNum = reply.alncGiftClaim;
    PushEvent(EVENT_TYPE::e_event_type_corps_update_red_point);
    if (onDone) onDone();
  });
}

void RequestCorpsMemberList(Action onDone, bool isQuiet) {
  const Protocol3705 request{.allianceId = gCorpsData.corpsId};
  // The id asked for travels with the callback: if the player has changed alliance by the time the
  // reply comes, the members are not stored. `onDone` runs either way.
  const auto store = [request, onDone](const Protocol3705Reply& reply) {
    // No alliance is without members: an empty list is one that was left out.
    if (!reply.members.empty() && request.allianceId == gCorpsData.corpsId) SetCorpsMembers(reply.members);
    if (onDone) onDone();
  };
  isQuiet ? SendQuietly(request, store) : SendRequest(request, store);
}

// Hands the members to the caller and leaves the record alone. `onReply` is called unchecked, so
// it must not be empty.
void RequestOtherCorpsMembers(int64_t allianceId, std::function<void(const std::vector<AllianceMember>&)> onReply) {
  SendRequest(Protocol3705{.allianceId = allianceId},
              [onReply](const Protocol3705Reply& reply) { onReply(reply.members); });
}

void RequestCorpsList(OnAlliances onReply) {
  SendRequest(Protocol3701{}, [onReply](const Protocol3701Reply& reply) { onReply(reply.alliance); });
}

void RequestSearchCorps(std::string_view name, OnAlliances onReply) {
  SendRequest(Protocol3702{.allianceName = std::string(name)},
              [onReply](const Protocol3702Reply& reply) { onReply(reply.alliance); });
}

}  // namespace game
