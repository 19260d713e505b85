#pragma once
#include "screens/events/recruit/recruit_event_window.h"
#include "shared/recruitment/recruit_chest.h"

namespace game {

struct RecruitDrawRules {
  ChestPrices prices;    // as they are shown; a draw takes one key of the kind, whatever their counts say
  int64_t severalDraws;  // of the second button
  int64_t finalRewardConfig;
  std::string_view timeColour;
};

/// The first tab of both limited recruit events: the chest with its two buttons, the wish hero and the next milestone.
class RecruitDrawPage : public RecruitEventPage {
 protected:
  RecruitDrawPage(RecruitEventWindow& window, const RecruitDrawRules& rules);
  void UpdateUI() override;

 private:
  /// Counts down to the next free draw, which comes nearer only while this tab is shown.
  void OnUpdate(double elapsed) override;
  void RecruitFromChest(const Amount& keys);

  const RecruitDrawRules rules_;
  RecruitChest chest_{*this, "box/light"};
  milliseconds countedUntil_;  // server time
};

}  // namespace game
