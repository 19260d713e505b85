/*
 * Sends the requests about the player's account and applies the awards that come back. The
 * notification switches in gPushSwitches are the one state it keeps.
 */
#include "records/player/data_account.h"
#include "core/network.h"
#include "protocol/module_11_player.h"
#include "records/player/data_award.h"

namespace game {

PushSwitches& gPushSwitches = NewRecord<PushSwitches>();

void RequestExchangeReward(std::string_view cdKey, Action onDone) {
  SendOnce(Protocol1163{.cdKey = std::string(cdKey)}, [=](const Protocol1163Reply& reply) {
    if (!reply.award) return;
    ShowAward(*reply.award);  // the popup is up before the counters rise
    HandleRewardData(*reply.award);
    if (onDone) onDone();
  });
}

void RequestShareSocialReward(SocialShare kind, int64_t channelId, std::function<void(const Award&)> onAward) {
  const Protocol1129 request{.type = static_cast<int64_t>(kind), .channelId = channelId};
  const auto onReply = [=](const Protocol1129Reply& reply) {
    // An award that comes with a mere opening is passed to `onAward` but not added to the player's
    // goods.
    if (kind == SocialShare::ClaimReward && reply.shareAward) HandleRewardData(*reply.shareAward);
    if (onAward) onAward(*reply.shareAward);
  };
  if (kind == SocialShare::ClaimReward)
    SendOnceQuietly(request, onReply);
  else
    SendQuietly(request, onReply);
}

void RequestBindAccount(Action onDone) {
  SendQuietly(Protocol1131{}, [=](const Protocol1131Reply&) {
    if (onDone) onDone();
  });
}

void RequestPushSwitches(Action onDone) {
  SendQuietly(Protocol1124{}, [=](const Protocol1124Reply& reply) {
    // The reply is merged in: a switch that it does not name keeps its stored state.
    for (const auto& [pushId, state] : reply.closed) gPushSwitches.states[pushId] = state;
    if (onDone) onDone();
  });
}

// Sends the given states without waiting for an answer, and leaves gPushSwitches as it is.
void SavePushSwitches(const std::map<int64_t, bool>& states) {
  Protocol1125 request;
  for (const auto& [pushId, state] : states) request.all[pushId] = state;
  SendQuietly(request);
}

}  // namespace game
