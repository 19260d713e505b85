/// A player who owns much, in the demo's world.
#pragma once
#include "demo/app/session.h"

namespace game {

inline constexpr int64_t heroCount = 500, itemCount = 2000, pieceCount = 300, mailCount = 1000;

/// Up to the login scene, with the tables that the large replies need.
void StartForLargePlayer(demo::Session& session);
/// The bag, the heroes and the mail, for the next login.
void GiveLargeReplies(demo::Server& server);

}  // namespace game
