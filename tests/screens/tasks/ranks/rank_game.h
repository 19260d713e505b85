/// What the tests of leaderboards, rank rewards and task lists share.
#pragma once
#include "protocol/common.h"
#include "tables/ct_item.h"
#include "tests/support/screens.h"

namespace game {

/// Of a player without an alliance, whose name is "P" and his id.
inline RankEntry Ranked(int64_t rank, int64_t playerId, int64_t score = 0) {
  return {
      .rank = rank,
      .score = score,
      .player = PlayerSummary{.playerId = playerId, .name = PlayerText(fmt::format("P{}", playerId)), .serverId = 7}};
}

/// A label of each row.
inline Texts Column(const Seen& window, std::string_view list, std::string_view label) {
  Texts texts;
  for (int64_t row = 0; row < window.RowCount(list); ++row) texts.push_back(window.Row(row, list).Text(label));
  return texts;
}

/// Items 101 to 108, of each as many as its last digit says.
inline constexpr const char* eightItems = "101,1|102,2|103,3|104,4|105,5|106,6|107,7|108,8";
inline void GivenEightItems() {
  for (int64_t id = 101; id <= 108; ++id) AddRows<ct_item>({{.ID = id}});
}
/// The counts on the visible icons "prop_anim1" to "prop_anim6", a digit each: "876543". Counts begin with 2, as an
/// icon need not show a 1.
inline std::string IconCounts(const Seen& row) {
  std::string counts;
  for (int place = 1; place <= 6; ++place) {
    const std::string path = fmt::format("prop_anim{}", place);
    if (!row.Shows(path)) continue;
    char shown = '1';
    for (char digit = '2'; digit <= '9'; ++digit) {
      if (row.At(path).Says(std::string(1, digit))) shown = digit;
    }
    counts += shown;
  }
  return counts;
}

}  // namespace game
