/// The frame of a leaderboard: its tabs, its list and its empty state. The rows are made of shared/rankings/rank_row.h.
#pragma once
#include <span>
#include "shared/rankings/rank_row.h"
#include "ui/controls/tabs.h"
#include "ui/lists/list.h"

namespace game {

// The popup that most leaderboards share

inline constexpr const char* leaderboardLayout = "ranking_list_popup_common1.ani";
inline constexpr ListLayout leaderboardRows{.row = "ranking_list_popup_common1_res.ani", .rowHeight = 46};
inline constexpr Size wideLeaderboardBox{553, 333};
inline constexpr Offset leaderboardBubbleOffset{.x = -130};

/// The fixed texts: that of the reward box, and what an empty board says.
void ShowLeaderboardTexts(const View& window, std::string_view emptyText = "");

/// A tab's number is its RankRange.
constexpr TabsLayout GetRankRangeTabs(TabFrame frame = TabFrame::None, const char* button = "tab") {
  return {.node = "tab_anim", .button = button, .label = "tag_label", .look = {.frame = frame}, .places = 2};
}
std::vector<std::string> GetRankRangeNames(bool hasWorld = true);

/// The rows of a board that a record holds. It copies none, so a long board opens as fast as a short one. Each is
/// looked up when it comes into sight, and left out if the record has lost it by then.
class RankList : public ListBase {
 public:
  using FindRows = std::function<std::span<const RankEntry>()>;
  using DrawEntry = std::function<void(const RankEntry&, const Row&, RankLine)>;

  RankList(Screen& screen, std::string_view path, const ListLayout& layout, FindRows findRows, DrawEntry draw);
  /// Also draws the player's own row, "own_anim" of the screen. Null draws that with an empty entry.
  void Show(const RankEntry* own);
  bool IsEmpty() const { return findRows_().empty(); }

 private:
  void DrawRow(size_t index, const Row& row) const;

  Screen& screen_;
  const FindRows findRows_;
  const DrawEntry draw_;
};

/// For FindRows: what a map of boards holds under the key, or no rows.
template <class Boards>
std::span<const RankEntry> FindRankRows(const Boards& boards, const typename Boards::key_type& key) {
  const std::vector<RankEntry>* rows = FindOrNull(boards, key);
  return rows ? std::span(*rows) : std::span<const RankEntry>();
}

}  // namespace game
