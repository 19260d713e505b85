/*
 * Writes a leaderboard's fixed texts and tab names, and draws a list whose length is taken from
 * findRows_ at each Show while each row is fetched again through it when drawn.
 */
#include "shared/rankings/leaderboard.h"
#include "core/text/localization.h"
#include "ui/window.h"

namespace game {

void ShowLeaderboardTexts(const View& window, std::string_view emptyText) {
  window.Text("award_box/name_label", tr("loc_rank_reward"));
  window.Text("empty_label", emptyText);
}

std::vector<std::string> GetRankRangeNames(bool hasWorld) {
  std::vector<std::string> names = {tr("loc_rank_server")};
  if (hasWorld) names.push_back(tr("loc_rank_world"));
  return names;
}

RankList::RankList(Screen& screen, std::string_view path, const ListLayout& layout, FindRows findRows, DrawEntry draw)
    : ListBase(screen, path, layout, {.draw = [this](size_t index, const Row& row) { DrawRow(index, row); }}),
      screen_(screen),
      findRows_(std::move(findRows)),
      draw_(std::move(draw)) {}

void RankList::Show(const RankEntry* own) {
  Refresh(findRows_().size());
  draw_(own ? *own : RankEntry{}, Row(screen_.At("own_anim"), screen_), RankLine::Own);
}

void RankList::DrawRow(size_t index, const Row& row) const {
  const std::span<const RankEntry> rows = findRows_();
  // The rows may have become fewer since Refresh counted them: with 5 counted and 3 left, indexes
  // 3 and 4 are hidden instead of being read past the end.
  if (index < rows.size()) return draw_(rows[index], row, RankLine::Listed);
  row.Show("", false);
}

}  // namespace game
