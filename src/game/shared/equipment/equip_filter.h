/// The drop-down over lists of equipment, which show every piece (1) or those of type 1 to 3 (2 to 4). `sortIdx` is
/// that choice, here and in the windows; nothing is sorted by it.
#pragma once
#include <algorithm>
#include "records/equipment/data_equip.h"
#include "ui/controls/drop_down.h"

namespace game {

struct ct_hero_equipment;

inline constexpr int64_t everyEquipType = 1;

DropDownLayout GetEquipFilterLayout();
bool IsEquipListed(const ct_hero_equipment& model, int64_t sortIdx);
/// The player's pieces that pass the filter, in order of arrival. Good until the store changes.
std::vector<const Equip*> GetListedEquips(int64_t sortIdx);

/// The ids of the pieces by a key, the lowest first: what a list can keep while the store changes.
template <class KeyOf> std::vector<int64_t> SortedEquipIds(std::vector<const Equip*> pieces, KeyOf keyOf) {
  std::ranges::stable_sort(pieces, {}, [&](const Equip* piece) { return keyOf(*piece); });
  std::vector<int64_t> equipIds;
  equipIds.reserve(pieces.size());
  for (const Equip* piece : pieces) equipIds.push_back(piece->id);
  return equipIds;
}
/// The key that puts the highest score first.
inline std::pair<int64_t, int64_t> BestScoreFirst(const Equip& piece) { return {-piece.score, piece.cfgId}; }

}  // namespace game
