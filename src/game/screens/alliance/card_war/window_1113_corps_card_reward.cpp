/*
 * Lists the card war's rewards, one line for each outcome, with the alliance's share and that of a
 * member. The rows come from GetCorpsCardRewardCfg in the order of the outcomes, and a line
 * without a row is hidden.
 */
#include "core/text/stringutils.h"
#include "records/alliance/data_corps_card.h"
#include "records/player/data_resource.h"
#include "screens/alliance/war_outcome.h"
#include "shared/icons/reward_icons.h"
#include "tables/ct_corps_table_reward.h"
#include "ui/window.h"

namespace game {
namespace {

/// The rewards are lined up from the right, so the places that are left over are the first ones.
void DrawMemberRewards(const Row& line, const ct_corps_table_reward& cfg) {
  constexpr int64_t places = 4;
  std::vector<RewardEntry> rewards = ParseRewardList(cfg.member_reward);
  // The contribution is a column of its own in the table; put in front, it takes the rightmost
  // place.
  if (cfg.single_contribution > 0)
    rewards.insert(rewards.begin(), {ResourceIcon::Contribution, cfg.single_contribution});
  for (int64_t index = 0; index < places; ++index) {
    // Places count from 1 at the left. Two rewards fill places 4 and 3, and places 2 and 1 are
    // hidden; a fifth reward would not be drawn.
    const Row place = line.Cell("prop_anim", places - index);
    place.Show("", index < std::ssize(rewards));
    if (index < std::ssize(rewards)) ShowRewardIcon(place, rewards[index], {.icon = ""});
  }
}

/// What the card war pays for each outcome.
class WindowCorpsCardReward final : public WindowBase {
 public:
  WindowCorpsCardReward() : WindowBase("corps_rockover_battle_reward_preview_popup.ani") {
    ShowWarOutcomeHeads(*this);
    ClosesOn("guanbi");
  }

 private:
  void UpdateUI() override {
    const std::vector<const ct_corps_table_reward*> rows = GetCorpsCardRewardCfg();
    for (int64_t outcome = 1; outcome <= warOutcomeCount; ++outcome) {
      const Row line(At("weekly_res", outcome), *this);
      line.Show("", outcome <= std::ssize(rows));
      if (outcome > std::ssize(rows)) continue;
      // Outcomes count from 1 and rows from 0; the test above keeps the index within the list.
      const ct_corps_table_reward& cfg = *rows[outcome - 1];
      ShowWarOutcome(line, outcome, {.score = cfg.corps_score, .goods = cfg.corps_goods});
      DrawMemberRewards(line, cfg);
    }
  }
};

}  // namespace
REGISTER_WINDOW(CorpsCardReward, WindowCorpsCardReward);

}  // namespace game
