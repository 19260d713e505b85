/// The slots of the wheels and the cells of the board game whose reward the player chooses.
#pragma once
#include "core/core.h"

namespace game {

struct OptionalSlot {
  int64_t slotId;  // as RequestTurnTableChangeReward takes it
  std::vector<RewardEntry> rewards;
  int64_t selected = 0;  // the place in `rewards` that is picked at first, from 0
};
/// Lets the player choose and tells the server. `onChosen` stores the choice in the event's details, and redraws.
void ChooseSlotReward(int64_t activityId, const OptionalSlot& slot, std::function<void(int64_t selected)> onChosen);

}  // namespace game
