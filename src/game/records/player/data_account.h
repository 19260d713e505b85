/// What the player's account has beside the game: gift codes, the community's pages, its binding, notifications.
#pragma once
#include "core/core.h"
#include "protocol/common.h"

namespace game {

/// Redeems a gift code and shows the award. A reply without one runs no `onDone`.
void RequestExchangeReward(std::string_view cdKey, Action onDone = {});
enum class SocialShare { Opened = 1, ClaimReward = 2 };
/// `channelId` is a row of ct_activity_community. The award may be empty, and only that of a claim is applied.
void RequestShareSocialReward(SocialShare kind, int64_t channelId, std::function<void(const Award&)> onAward = {});
/// Tells the server that the account is bound.
void RequestBindAccount(Action onDone = {});

// Notifications

struct PushSwitches {
  std::map<int64_t, bool> states;  // by row of ct_push; one that is not there is true
};
extern PushSwitches& gPushSwitches;
/// Fetches them.
void RequestPushSwitches(Action onDone = {});
void SavePushSwitches(const std::map<int64_t, bool>& states);

}  // namespace game
