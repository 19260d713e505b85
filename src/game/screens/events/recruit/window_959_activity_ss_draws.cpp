/*
 * Adds a list of winners to the shared draw page, which gets the prices and numbers of the SS
 * event as its rules. The list is redrawn with the page, and also by itself when the event for the
 * log arrives.
 */
#include "core/enums.h"
#include "screens/events/recruit/recruit_draw_page.h"
#include "shared/events/winner_log.h"

namespace game {
namespace {

// Ten draws cost ten of the item that one draw costs, so there is no discount.
constexpr RecruitDrawRules ssRules{.prices = {silverKeyIcon, {SS_Recruit_ItemId, 1}, {SS_Recruit_ItemId, 10}},
                                   .severalDraws = 10,
                                   .finalRewardConfig = 14,
                                   .timeColour = "{C=#6CFF38}"};

/// The chest, and the notable draws of all players.
class PageSSDraws final : public RecruitDrawPage {
 public:
  explicit PageSSDraws(RecruitEventWindow& window) : RecruitDrawPage(window, ssRules) {
    OnEvent(EVENT_TYPE::e_event_ss_recruit_log, [this] { DrawWinners(); });
  }

 private:
  void UpdateUI() override {
    RecruitDrawPage::UpdateUI();
    DrawWinners();
  }

  void DrawWinners() {
    std::vector<std::string> lines;
    // An activity without a log still passes an empty list on, which replaces the lines shown
    // before.
    if (const auto* wins = FindOrNull(gActivityData.ssLog, activityId)) {
      for (const SSRecruitLog& win : *wins) lines.push_back(DescribeWin(win.playerName, {win.itemId, win.itemNum}));
    }
    winners_.Show(lines);
  }

  WinnerLog winners_{*this};
};

}  // namespace

std::shared_ptr<Screen> MakeActivitySSRecruitPage(RecruitEventWindow& window) {
  return std::make_shared<PageSSDraws>(window);
}

}  // namespace game
