/// The two buttons that draw from pools 1 to 3. The recruitment has them, and so have its results.
#pragma once
#include "records/heroes/data_hero_recruit.h"
#include "ui/view.h"

namespace game {

/// The ticket's icon and its count, red when the bag has too few; or that the draw is free.
std::string GetRecruitPriceText(const RecruitPrice& price);

/// The screen's "time_label", which counts down to the next free draw.
class FreeRecruitCountdown {
 public:
  explicit FreeRecruitCountdown(Screen& screen) : screen_(screen) {}
  void Draw(int64_t poolId);
  /// Whether it has run out since it was drawn. Then the screen is to be drawn again.
  bool HasEnded() const;

 private:
  Screen& screen_;
  std::optional<milliseconds> end_;
};

/// False, with a toast, when the roster could not take the heroes of that draw.
bool CheckRoomForRecruits(RecruitType type);
/// Offers the tickets where they are sold, and otherwise says that they are missing.
void TellTicketsAreMissing(bool areSold);

}  // namespace game
