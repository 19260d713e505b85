/*
 * Opens the turntable reward picker for one slot and sends the pick to the server. Only the
 * request's callback runs `onChosen`, closes the picker and shows the toast.
 */
#include "screens/events/games/optional_slot.h"
#include "core/toast.h"
#include "core/windows.h"
#include "records/events/data_activity_games.h"
#include "shared/recruitment/window_1051_turn_table_widget.h"

namespace game {

void ChooseSlotReward(int64_t activityId, const OptionalSlot& slot, std::function<void(int64_t)> onChosen) {
  const auto save = [=, slotId = slot.slotId](const std::vector<int64_t>& picked, Action close) {
    // No pick, or a negative one, counts as place 0; {2, 5} gives 2.
    const int64_t selected = picked.empty() ? 0 : std::max<int64_t>(picked.front(), 0);
    RequestTurnTableChangeReward(activityId, slotId, selected, [=] {
      onChosen(selected);
      close();
      Inform("loc_activity_change_rewards_tips");
    });
  };
  OpenWindow(TurnTableWidgetParams{.rewardList = slot.rewards, .itemIndexList = {slot.selected}, .callBack = save});
}

}  // namespace game
