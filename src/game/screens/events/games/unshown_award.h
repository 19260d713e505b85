/// What a game has given while its page is still playing it out. The award is applied already; it waits here so that
/// the player sees it once, even if he changes the tab meanwhile and comes back.
#pragma once
#include "core/core.h"
#include "protocol/common.h"

namespace game {

/// `opening` is that of the page's hub: once that closes, the award is not shown any more. One that comes only after
/// that is shown at once.
void KeepAwardWhileHubIsOpen(int64_t activityId, std::weak_ptr<const void> opening, Award award);
/// It waits until the player comes back to the page, however late.
void KeepAwardForReturn(int64_t activityId, Award award);
/// For the end of the play, and for a page that has just been made.
std::optional<Award> TakeUnshownAward(int64_t activityId);

}  // namespace game
