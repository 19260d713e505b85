/*
 * Joins the configured parts of an air command chapter with the player's progress in
 * gAirCommandData, and derives from them the aircraft's level and the next weapon to come. Nothing
 * is cached, so results follow the shared data at each call.
 */
#include "screens/army/air_command/air_part.h"
#include <fmt/format.h>
#include "core/enums.h"
#include "core/row_or_blank.h"
#include "core/tables.h"
#include "core/text/stringutils.h"
#include "host/data_player.h"
#include "records/player/data_item.h"
#include "shared/icons/icons.h"
#include "tables/ct_air_command.h"

namespace game {

bool AirPart::IsFuel() const { return cost.id == Air_Command_Oil_ItemId; }
bool AirPart::IsAffordable() const { return GetItemNum(cost.id) >= cost.count; }

AirPart GetAirPart(int64_t number, int64_t chapterId) {
  constexpr int64_t weaponReward = 1;
  const ct_air_command& row = RowOrBlank<ct_air_command>(chapterId, number);
  // Progress is known for the current chapter alone. Before the tasks arrive the list can be too
  // short, and the part then gets an empty task.
  const bool hasTask = chapterId == gAirCommandData.chapterId && number <= std::ssize(gAirCommandData.tasks);
  return {.cost = ToAmount(row.item_cost),
          .reward = ToAmount(row.reward),
          .givesWeapon = row.reward_type == weaponReward,
          .icon = row.icon,
          .task = hasTask ? gAirCommandData.tasks[number - 1] : AirTask{}};
}

bool HasAirChapter(int64_t chapterId) { return Table<ct_air_command>().row(chapterId, 1) != nullptr; }

int64_t GetAircraftLevel() {
  int64_t level = 0;
  for (int64_t number = 1; number <= airPartsInChapter; ++number) {
    const AirPart part = GetAirPart(number);
    // Parts 1 and 2 built give level 2, but one fuel part in the chapter already means 5.
    if (part.IsFuel()) return airPartsInChapter;  // only a whole aircraft is fuelled
    level += part.IsBuilt();
  }
  return level;
}

std::optional<NextAirWeapon> GetNextAirWeapon() {
  constexpr int64_t lastChapter = 19;
  // In the weapon's own chapter its last part gives the weapon, so there is nothing to announce.
  if (GetAirPart(airPartsInChapter).givesWeapon) return std::nullopt;

  // Starts five too low to leave out the weapon's own chapter. With 2 parts built it is -7; a
  // weapon at part 5 of the next chapter adds 10, which leaves 3. With all 5 built it comes to 0,
  // and nothing is returned.
  int64_t partsLeft = -airPartsInChapter;
  for (const AirTask& task : gAirCommandData.tasks) partsLeft -= task.state > AirPartState::NotBuilt;
  for (int64_t chapterId = gAirCommandData.chapterId; chapterId <= lastChapter && HasAirChapter(chapterId);
       ++chapterId) {
    for (int64_t number = 1; number <= airPartsInChapter; ++number) {
      ++partsLeft;
      if (const AirPart part = GetAirPart(number, chapterId); part.givesWeapon)
        return partsLeft > 0 ? std::optional(NextAirWeapon{part.reward.id, partsLeft}) : std::nullopt;
    }
  }
  return std::nullopt;
}

void DrawAirReward(const View& place, const AirPart& part, std::string_view EntityData::* weaponPicture) {
  if (part.givesWeapon) {
    place.Load("", "super_weapon_airport.ani");
    if (const auto weapon = GetEntityDataModel(part.reward.id, host::DataPlayer::GetNationType()))
      place.Picture("icon", fmt::format("{}.png", (*weapon).*weaponPicture));
    return;
  }
  const bool isClaimable = part.task.state == AirPartState::Claimable;
  place.Load("", "ui_package_prop.ani").Hold("", isClaimable ? "effects" : "Push", 0);
  // Claimable has to be tested first, because a claimable part counts as built too.
  const char* skin = isClaimable ? "effects" : part.IsBuilt() ? "collected" : "reward";
  UpdateItemIcon(place, {.itemId = part.reward.id, .count = part.reward.count, .skin = skin});
}

}  // namespace game
