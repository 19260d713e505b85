/// The leaderboards of the timed events and what their places bring.
#pragma once
#include "records/events/data_activity.h"
#include "shared/rankings/rank_rewards.h"

namespace game {

/// `rankType` of a board, where an event has both.
namespace RankKind {
inline constexpr int64_t Players = 1, Alliances = 2;
}
/// The tab of a kind, in the column beside a leaderboard.
void DrawRankKindTab(const View& place, int64_t kind, bool isSelected);

/// What the places of the board bring, in the order of the table; nothing for a kind of event without a leaderboard.
std::vector<RankBand> GetActCommonRankReward(const RankBoard& board);

/// A line of a leaderboard.
struct RankRow {
  int64_t rank = 0;
  std::optional<RankEntry> entry = {};  // absent for a place that nobody holds …
  int64_t rankBaseline = 0;             // … and that asks for this score
};
/// The rows of a leaderboard by their place: all who are ranked, and the empty places that the bands list. Of two with
/// one place the later stays.
std::vector<RankRow> SortRankData(const std::vector<RankEntry>& entries, const std::vector<RankBand>& bands);
/// What an empty place asks for …
std::string FormatRankBaseline(int64_t score);
/// … and what it takes to be rewarded at all; nothing without bands.
std::string FormatLowestBaseline(const std::vector<RankBand>& bands);

}  // namespace game
