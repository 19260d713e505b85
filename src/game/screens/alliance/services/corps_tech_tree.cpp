/*
 * Builds the columns of the technology tree from the table rows of level 0. Rows are grouped by
 * tier, SpreadOut gives each technology a height, and ListLinesInto joins the heights of
 * prerequisites to those of the tier they lead to. DropCoveringLines then thins the lines, and
 * their columns go between those of the tiers. The alliance's levels decide merely whether a line
 * counts as met.
 */
#include "screens/alliance/services/corps_tech_tree.h"
#include <algorithm>
#include <cmath>
#include <map>
#include "core/tables.h"
#include "records/alliance/data_corps_tech.h"
#include "screens/alliance/services/corps_tech_look.h"

namespace game {
namespace {

// Ids hold tier, technology and level: 20304 / 10'000 gives tier 2, and 20304 / 100 * 100 gives
// 20300, the technology's row of level 0.
constexpr int64_t idsInTier = 10'000, idsInTech = 100;

/// By technology.
using Heights = std::map<int64_t, double>;

/// The layout has columns for one, two and four; each is spread evenly around the centre.
void SpreadOut(const std::vector<int64_t>& techIds, Heights& heights) {
  const double distance = techIds.size() == 2 ? 136 : 68;
  // Four technologies stand at 102, 34, -34 and -102, two at 68 and -68, a single one at 0.
  double y = distance * static_cast<double>(techIds.size() - 1) / 2;
  for (const int64_t techId : techIds) {
    heights[techId] = y;
    y -= distance;
  }
}

/// Three for each prerequisite of each technology of the tier.
std::vector<TechLine> ListLinesInto(const std::vector<int64_t>& techIds, const Heights& heights) {
  std::vector<TechLine> lines;
  for (const int64_t techId : techIds) {
    for (const ct_corps_tech* needed : GetCorpsTechPrerequisites(techId)) {
      const int64_t neededId = needed->id / idsInTech * idsInTech;
      const double* from = FindOrNull(heights, neededId);
      if (!from) continue;
      const double to = heights.at(techId);
      const AllianceTechState* state = GetTechById(neededId);
      const bool isMet = state && state->level >= needed->level;
      lines.push_back({TechLine::Outgoing, *from, isMet});
      lines.push_back({TechLine::Vertical, (*from + to) / 2, isMet, std::abs(to - *from)});
      lines.push_back({TechLine::Incoming, to, isMet});
    }
  }
  std::ranges::stable_sort(lines, {}, &TechLine::kind);
  return lines;
}

bool IsOutermost(const TechLine& line, const std::vector<TechLine>& all) {
  const auto isFurtherOut = [&](const TechLine& other) {
    return other.kind == line.kind && (line.y > 0 ? other.y > line.y : other.y < line.y);
  };
  return line.y != 0 && std::ranges::none_of(all, isFurtherOut);
}

/// A line that is not met is left out where it would lie over another.
std::vector<TechLine> DropCoveringLines(const std::vector<TechLine>& all) {
  std::vector<TechLine> kept;
  for (const TechLine& line : all) {
    const auto isThere = [&](const TechLine& other) { return other.kind == line.kind && other.y == line.y; };
    // One technology leading to four has verticals with middles at 51, 17, -17 and -51. If not
    // met, those at 17 and -17 are dropped, as the longer ones run over them; a middle at 0 never
    // counts as outermost. Horizontal lines just need a height that no kept line of their kind
    // has.
    const bool hasRoom = line.kind == TechLine::Vertical ? IsOutermost(line, all) : std::ranges::none_of(kept, isThere);
    if (line.isMet || hasRoom) kept.push_back(line);
  }
  return kept;
}

}  // namespace

std::vector<TechColumn> MakeCorpsTechTree() {
  std::map<int64_t, std::vector<int64_t>> tiers;
  for (const ct_corps_tech* row : Table<ct_corps_tech>().rows(&ct_corps_tech::level, 0))
    tiers[row->id / idsInTier].push_back(row->id);
  Heights heights;
  for (const auto& [tier, techIds] : tiers) SpreadOut(techIds, heights);

  std::vector<TechColumn> columns;
  for (const auto& [tier, techIds] : tiers) {
    if (!columns.empty()) columns.push_back({.lines = DropCoveringLines(ListLinesInto(techIds, heights))});
    const bool isSpecial = techIds.size() == 1 && IsSpecialCorpsTech(Table<ct_corps_tech>().at(techIds.front()));
    columns.push_back({.techIds = techIds, .isSpecial = isSpecial});
  }
  return columns;
}

}  // namespace game
