/*
 * Turns ranked entries and reward bands into the rows of a leaderboard, and words what an empty
 * place or a reward asks for.
 */
#include "screens/events/ranks/activity_rank.h"
#include "core/text/localization.h"
#include "ui/controls/tabs.h"

namespace game {

void DrawRankKindTab(const View& place, int64_t kind, bool isSelected) {
  const View tab = place.At("tag_big_anim");
  DrawTab(tab, isSelected);
  tab.Text("name_label", tr(kind == RankKind::Players ? "loc_rank_person" : "loc_rank_corp"));
}

std::vector<RankRow> SortRankData(const std::vector<RankEntry>& entries, const std::vector<RankBand>& bands) {
  constexpr int64_t lastShownPlace = 1000;  // nobody looks further down for a free one
  std::map<int64_t, RankRow> byPlace;
  for (const RankEntry& entry : entries) byPlace[entry.rank] = {.rank = entry.rank, .entry = entry};
  // The entries are already in the map and try_emplace leaves taken places alone, so bands fill
  // only the gaps. With places 1 and 3 held and a band from 1 to 4, rows 2 and 4 are added.
  for (const RankBand& band : bands) {
    if (!band.isShowEmptyPlace) continue;
    // This limits only the empty places; a ranked entry beyond 1000 keeps its row.
    const int64_t last = std::min(band.lastPlace, lastShownPlace);
    for (int64_t place = std::max<int64_t>(band.firstPlace, 1); place <= last; ++place)
      byPlace.try_emplace(place, RankRow{.rank = place, .rankBaseline = band.rankBaseline});
  }
  std::vector<RankRow> rows;
  rows.reserve(byPlace.size());
  for (auto& [place, row] : byPlace) rows.push_back(std::move(row));
  return rows;
}

std::string FormatRankBaseline(int64_t score) { return tr("loc_activity_loop_rank_request", score); }

std::string FormatLowestBaseline(const std::vector<RankBand>& bands) {
  // The last band counts as the lowest, so the bands must come from the best place downwards.
  return bands.empty() ? "" : FormatRankBaseline(bands.back().rankBaseline);
}

}  // namespace game
