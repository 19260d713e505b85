/*
 * Reads the layers of a badge from ct_corps by their type, picks one back and one front from them
 * at random, and draws the pair on an emblem.
 */
#include "screens/alliance/members/corps_badge.h"
#include "core/tables.h"
#include "core/timeutils.h"
#include "shared/alliance/corps_flag.h"
#include "tables/ct_corps.h"
#include "ui/texture_pool.h"

namespace game {
namespace {

std::vector<int64_t> LayersOf(std::string_view type) {
  std::vector<int64_t> ids;
  for (const ct_corps* row : Table<ct_corps>().rows(&ct_corps::Type, type)) ids.push_back(row->ID);
  return ids;
}

}  // namespace

std::vector<int64_t> GetCorpsBadgeBacks() { return LayersOf("Middle"); }
std::vector<int64_t> GetCorpsBadgeFronts() { return LayersOf("Foreground"); }

// Two dice built at the same count of server time roll the same sequence.
CorpsBadgeDice::CorpsBadgeDice() : random_(static_cast<uint32_t>(timeutils::ServerTime().count())) {}

CorpsBadge CorpsBadgeDice::Roll(CorpsBadge otherwise) {
  const auto pick = [&](const std::vector<int64_t>& ids, int64_t fallback) {
    // The distribution includes both ends, hence size - 1. The empty check must come first, as 0 -
    // 1 would wrap around to a huge index.
    return ids.empty() ? fallback : ids[std::uniform_int_distribution<size_t>(0, ids.size() - 1)(random_)];
  };
  // Braces evaluate from left to right, so the back takes its random number before the front.
  // Swapping them would change what a given seed rolls.
  return {pick(GetCorpsBadgeBacks(), otherwise.back), pick(GetCorpsBadgeFronts(), otherwise.front)};
}

void DrawCorpsBadge(const View& emblem, CorpsBadge badge) {
  emblem.Picture("emblem_mid", GetBadgePicture(badge.back), CommanderTexPool);
  emblem.Picture("emblem_front", GetBadgePicture(badge.front), CommanderTexPool);
}

}  // namespace game
