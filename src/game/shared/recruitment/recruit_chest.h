/// Drawing from a chest. The SS and the SSS event and the recruitment pools 4 and 5 have the same nodes for it. What
/// they tell about their draws is in shared/recruitment/recruit_progress.h, what others have won in
/// shared/events/winner_log.h.
#pragma once
#include "records/events/data_activity.h"
#include "shared/recruitment/held_award.h"
#include "ui/view.h"

namespace game {

/// The pictures of the keys, for a price.
inline constexpr std::string_view silverKeyIcon = "rich/btn_consume_12_draw_key_silver.png",
                                  goldKeyIcon = "rich/btn_consume_12_draw_key_gold.png";
struct ChestPrices {
  std::string_view keyIcon;
  Amount single, several;
};
/// The texts of a panel that never change.
void ShowChestCaptions(const View& panel, int64_t severalDraws);
/// The caption of the single draw: the wait for the free one, while there is any.
void ShowFreeDrawWait(const View& panel, milliseconds wait);
/// Writes the prices on the two buttons of a panel; keys that the player lacks are red.
void ShowChestPrices(const View& panel, const ChestPrices& prices, bool isSingleFree);
/// The draws that are left until the final reward. That row of ct_activity_config says how many it takes.
void ShowDrawsToFinalReward(const View& panel, int64_t configId, int64_t floorTimes);
/// The box with the next milestone of a RecruitProgress. Once all are claimed it shows the last one, full and without a
/// dot.
void ShowNextMilestone(const View& box, const std::vector<ActivityGoal>& milestones);
/// The hero that the draws are for. 0 shows that none is chosen.
void ShowWishHero(const View& slot, int64_t heroModelId);

/// The node "box" of a panel, and a member of it.
class RecruitChest {
 public:
  /// `lights` is the path of the seven lights, without their numbers. The chest is shut at first.
  RecruitChest(Screen& panel, std::string_view lights);

  /// The continuation of a draw: opens it in the colour of the award, and then shows the award in window 961. The
  /// player has paid, so he sees that window also when he has left the panel meanwhile.
  std::function<void(const Award&)> ThenOpen(bool isSingleDraw, bool skipsAnimation);
  /// For when that window has gone back. A chest that is still opening goes on.
  void Shut();
  /// From the reply until Shut. With IsOnItsWay, it tells that a draw is under way.
  bool IsOpen() const { return isOpen_; }

 private:
  void Open(const Award& award, bool isSingleDraw, bool skipsAnimation);
  void ShowAward();
  void Light(std::string_view colour) const;

  Screen& panel_;
  const std::string lights_;
  bool isOpen_ = false;
  HeldAward unseen_;  // while it is opening
};

}  // namespace game
