/*
 * Turns the rows of an event's wishing pool into drops and hands them to a shared drop table for
 * display.
 */
#include "records/events/config_activity_model.h"
#include "screens/events/popups/windows_activity.h"
#include "screens/events/recruit/drop_table.h"
#include "ui/refreshing_popup.h"

namespace game {
namespace {

/// What a wish can bring, and how likely that is.
class WindowActivityWishTips final : public RefreshingPopup<Window<ActivityWishTipsParams>> {
 public:
  WindowActivityWishTips() : RefreshingPopup(DropTable::windowLayout) {
    Skin("", "preview");
    // The layout comes from DropTable and has two tags that this window doesn't use.
    Show("tag_anim1", false);
    Show("tag_anim2", false);
    Title("loc_activity_process_reward");
  }

 private:
  void UpdateUI() override {
    std::vector<Drop> drops;
    for (const ct_activity_wishing_pool* row : GetActivityWishing(params.actId)) {
      const std::vector<RewardEntry> rewards = GetRewardListByCfg(*row);
      // Only the first reward of a row is listed, with the row's weight. A row without rewards is
      // passed over, as it has no front().
      if (!rewards.empty()) drops.push_back({rewards.front(), row->weight});
    }
    drops_.Show(drops);
  }

  DropTable drops_{*this};
};

}  // namespace
REGISTER_WINDOW(ActivityWishTips, WindowActivityWishTips);

}  // namespace game
