/// How the points of the scuffle are shown, wherever they appear.
#pragma once
#include "records/alliance/data_corps_battle4.h"
#include "tables/ct_activity_corps_scrum_map.h"

namespace game {

/// "camp", "resource", "factory" or "hq": the skin of its building, and the beginning of its nodes' and buttons' names.
std::string_view GetScuffleKindName(ScufflePointType type);
inline ScufflePointType GetScuffleKind(const ct_activity_corps_scrum_map& point) {
  return static_cast<ScufflePointType>(point.type);
}

}  // namespace game
