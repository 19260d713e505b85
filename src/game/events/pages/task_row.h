#pragma once
#include "core/enums.h"
#include "ui/list.h"

namespace game {

/// The button of a task that leads nowhere: it offers the claim, or says that the task is not done or was claimed.
/// It is the row's "res_anim/btn_anim". `claim` runs on "queren", and only for a claimable task.
void ShowTaskClaim(const Row& row, ClaimState state, Action claim, const char* claimKey = "loc_guild_gift_get");

}  // namespace game
