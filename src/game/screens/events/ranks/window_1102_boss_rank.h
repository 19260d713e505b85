#pragma once
#include "records/events/data_activity.h"

namespace game {

/// The leaderboard of an event. Window 1121 takes the same, for events that rank players and alliances.
/// OpenActivityRank fetches the first tab and chooses the window.
struct BossRankParams {
  static constexpr WindowId window = WindowId::BossRank;
  RankBoard board;        // the first tab …
  ActivityRank rankData;  // … and who is on it
};

/// Fetches a leaderboard and opens the window that its event has for it. Where players and alliances are ranked, it
/// starts with the players. The SSS event and the recurring event have operations of their own.
void OpenActivityRank(int64_t activityId, int64_t rankRange = RankRange::Server);

}  // namespace game
