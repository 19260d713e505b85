#pragma once

namespace game {

/// Every HUD calls it each second. After a midnight, also one that has passed in a battle, the first call announces
/// that a day of the server has begun, counts it, and fetches its timed events and what the server counts by the day.
void FollowServerDay();

}  // namespace game
