#pragma once
#include "core/enums.h"
#include "ui/lists/list.h"

namespace game {

/// The button of a task that leads nowhere: it offers the claim, or says that the task is not done or was claimed.
/// It is the row's "res_anim/btn_anim", which has the button itself below it under the same name. Only a claimable
/// task answers "queren".
void ShowTaskClaim(const Row& row, ClaimState state, Action claim, const char* claimKey = "loc_guild_gift_get");

}  // namespace game
