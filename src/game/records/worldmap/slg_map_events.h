/// What the events about the shared world map carry: each only says what the last message of the server has changed.
#pragma once
#include <set>
#include "core/events.h"
#include "protocol/module_60_slg.h"

namespace game {

/// The unit is in the record as it is now. A reply names all that are in sight, and most are as they were.
struct SLGUnitUpdate {
  int64_t unitId = 0;
  bool isChanged = false;  // also for one that was not known
  bool operator==(const SLGUnitUpdate&) const = default;
};
struct SlgUnitsNamed {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_type_slg_update_part_units;
  std::vector<SLGUnitUpdate> units;
};
/// Units that have left their old tiles, which others may have taken. It comes before SlgUnitsNamed.
struct SlgUnitsMoved {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_type_slg_delete_unit_pos_cache;
  std::vector<int64_t> unitIds;
};
struct SlgUnitsRemoved {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_type_slg_update_remove_units;
  std::vector<int64_t> unitIds;
};
/// All others are out of sight.
struct SlgUnitsInSight {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_type_slg_check_cur_units;
  std::vector<int64_t> unitIds;
};
/// Players who are new or other than they were.
struct SlgPlayersChanged {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_type_slg_player_update;
  std::vector<int64_t> playerIds;
};
/// Marches to be taken off the map.
struct SlgMarchesGone {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_type_slg_remove_march;
  std::set<int64_t> ended;
  std::set<int64_t> outOfSight;  // still on their way
};

/// The server has told the state of automatic joining.
inline const EventId slgAutoJoinTold = NewEvent();

/// The bars of a fighter, or damage that is to float over him.
template <class Entry> struct SLGBattleEntry : Entry {
  int64_t tgtUnitId = 0;  // the unit that is fought over
};
struct SlgBlows {
  static constexpr EVENT_TYPE event = EVENT_TYPE::e_event_type_slg_battle_events;
  std::vector<SLGBattleEntry<SLGBattleObj>> bars;
  std::vector<SLGBattleEntry<SLGBattleHurt>> damage;
};

}  // namespace game
