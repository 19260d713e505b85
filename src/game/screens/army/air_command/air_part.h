/// The parts of the air command's chapters, as its windows show them.
#pragma once
#include "core/config_model_group.h"
#include "records/army/data_air_command.h"
#include "ui/view.h"

namespace game {

inline constexpr int64_t airPartsInChapter = 5;

struct AirPart {
  Amount cost;
  Amount reward;  // an item, or the model group of a support weapon
  bool givesWeapon;
  std::string icon;
  AirTask task;  // empty in any chapter but the current one

  /// Whether the part fuels the aircraft. Any other one repairs it.
  bool IsFuel() const;
  bool IsBuilt() const { return task.state != AirPartState::NotBuilt; }
  bool IsAffordable() const;
};

/// `number` runs from 1 to 5. A part that ct_air_command lacks is blank.
AirPart GetAirPart(int64_t number, int64_t chapterId = gAirCommandData.chapterId);
bool HasAirChapter(int64_t chapterId);
/// How far the aircraft is restored, from 0 to 5.
int64_t GetAircraftLevel();

struct NextAirWeapon {
  int64_t weaponId;
  int64_t partsLeft;  // to build before its own chapter begins
};
/// Nothing when no weapon is to come, or the player is in its chapter or at the door of it.
std::optional<NextAirWeapon> GetNextAirWeapon();

/// Draws what the part gives. For a weapon, `weaponPicture` is the column that names its picture.
void DrawAirReward(const View& place, const AirPart& part,
                   std::string_view EntityData::* weaponPicture = &EntityData::model_icon);

}  // namespace game
