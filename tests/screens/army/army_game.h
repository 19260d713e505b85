#pragma once
#include "host/small/world/city.h"
#include "records/army/data_embattle.h"
#include "tests/support/screens.h"

namespace game {

/// A city with headquarters of level 5 and nothing else, three troops, two elite troops and a roster.
///
/// The camps unlock at the levels 1, 3, 5, 7 and 9, the barracks at 2, 4, 6 and 8. Each is built in 100 s, and a
/// barracks has room for 10 at level 1 and for 20 at level 2.
///
/// The heroes 1 to 7 are of the models 101 to 107, each weaker than the one before; hero 8 is a twin of hero 1.
/// Heroes 2 and 5 defend, hero 3 assists, and the others attack.
struct ArmyGame : Game {
  static constexpr int64_t camp = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_MarshalCenter;
  static constexpr int64_t barracks = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_AttackArmy;
  static constexpr int64_t eliteCamp = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_ELITE_ARMY;
  static constexpr int64_t armory = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_SoldierCenter;
  static constexpr int64_t infantry = 11;      // size 1, 10 s and 5 gold each; it has a second level
  static constexpr int64_t tanks = 12;         // size 3, 20 s and 40 gold each
  static constexpr int64_t artillery = 13;     // needs headquarters level 9
  static constexpr int64_t elite = 510;        // has a second level, for 500 gold and 200 wood …
  static constexpr int64_t lockedElite = 511;  // … which unlocks this one
  static constexpr int64_t weapon = 31;        // has a second level, for 70 gold and 2 blueprints
  static constexpr int64_t medkit = 140640001, blueprint = 900;

  ArmyGame();

  /// Work that `state` names ends after `left`.
  static ZULBuilding& Build(int64_t id, int64_t modelId, int64_t state = host::BUILDING_STATE::kBuildingState_Normal,
                            seconds left = {});
  static WoundedHeroRecord Wound(int64_t id, seconds duration);
  static int64_t PowerOf(int64_t heroId);
};

/// A finger on a window with a line-up. The layout's slots and its list are given places of their own.
struct LineupHand {
  LineupHand(WindowId window, const char* layout, std::string slot, std::string slotButton);

  Seen Slot(int64_t number) const { return Seen(window).At(slot + std::to_string(number)); }
  host::Point On(int64_t slotNumber) const;
  host::Point OnList() const;
  static constexpr host::Point nowhere{5, 5};

  /// Both leave the finger down, at `to`.
  void PullFromSlot(int64_t number, host::Point to) const;
  void PullFromList(const Seen& item, host::Point to) const;

  WindowId window;
  std::string slot, slotButton;
};

}  // namespace game
