/*
 * Shows the score rewards of the period along a progress bar, and lets the player claim them.
 * UpdateUI takes the rewards from the table in row order, draws each at its numbered place and
 * gathers the highest score, which the bar then needs for its scale. A tap goes to ClaimOrExplain,
 * which looks the reward up again by its id.
 */
#include <algorithm>
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/arena/data_hero_arena.h"
#include "screens/arena/heroes/window_461_hero_arena.h"
#include "shared/icons/icons.h"
#include "shared/tips/tips.h"
#include "tables/ct_wrestle_score_reward.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t rewardPlaces = 7;

/// The layout has its first two marks at fixed scores, and spreads the others up to the highest.
double GetBarWidth(int64_t score, int64_t highest) {
  constexpr int64_t firstMark = 50, secondMark = 100;
  constexpr double widthAtFirst = 18, widthAtSecond = 55, restOfWidth = 185;
  const auto share = [](int64_t part, int64_t whole) {
    return part >= whole ? 1 : static_cast<double>(std::max<int64_t>(part, 0)) / static_cast<double>(whole);
  };
  // A score of 25 is half of the first mark and gives half of 18, which is 9. A negative score
  // gives 0.
  if (score <= firstMark) return share(score, firstMark) * widthAtFirst;
  if (score <= secondMark) return share(score, secondMark) * widthAtSecond;
  // With a highest score of 300, a score of 150 is 50 of the remaining 200: 55 + 0.25 * 185 =
  // 101.25. At or above the highest the bar stops at 240. If the highest is 100 or less, `share`
  // returns 1 before it could divide by zero.
  return widthAtSecond + share(score - secondMark, highest - secondMark) * restOfWidth;
}

Amount GetItem(const ct_wrestle_score_reward& reward) { return ToAmount(reward.item_reward); }

const char* GetRewardSkin(ClaimState state) {
  if (state == ClaimState::Claimed) return "reward_complete";
  return state == ClaimState::Claimable ? "effects" : "reward";
}

/// The left column: what the points of the period bring.
class ArenaScoreRewards final : public Screen {
 public:
  explicit ArenaScoreRewards(WindowBase& window) : Screen(window) {
    Text("integral_get_label", tr("loc_commander_battle_score"));
  }

 private:
  void UpdateUI() override {
    const int64_t score = gHeroArenaData.selfInfo.rewardScore;
    int64_t highest = 0;
    for (int64_t number = 1; number <= rewardPlaces; ++number) {
      const Row place(At("prop_anim", number), *this);
      // Places count from 1 and rows from 0. Where the table has fewer than seven rows, the places
      // left over are hidden.
      const ct_wrestle_score_reward* reward = Table<ct_wrestle_score_reward>().rowAt(number - 1);
      place.Show("", reward != nullptr);
      if (!reward) continue;
      DrawReward(*reward, place);
      highest = std::max(highest, reward->score);
    }
    Text("number_integral_own", score);
    // Has to wait for the end of the loop, when `highest` covers all the rewards shown.
    Width("exp_progress", GetBarWidth(score, highest));
  }

  void DrawReward(const ct_wrestle_score_reward& reward, const Row& place) {
    const ClaimState state = GetHeroArenaScoreRewardState(reward);
    const Amount item = GetItem(reward);
    UpdateItemIcon(place, {.itemId = item.id, .count = item.count, .skin = GetRewardSkin(state)});
    // Both cases set the animation, because the same place is drawn again after a claim and must
    // then stop playing the effects.
    state == ClaimState::Claimable ? place.KeepPlaying("", "effects") : place.Hold("", "Push", 0);
    place.Text("number_label", reward.score);
    place.OnButton("daoju", [this, id = reward.id, icon = View(place)] { ClaimOrExplain(id, icon); });
  }

  void ClaimOrExplain(int64_t rewardId, const View& icon) {
    const ct_wrestle_score_reward& reward = Table<ct_wrestle_score_reward>().at(rewardId);
    // The state is read anew at the tap. A reward that cannot be claimed, or no longer, shows its
    // item's tips instead.
    if (GetHeroArenaScoreRewardState(reward) == ClaimState::Claimable)
      return RequestHeroArenaDrawScoreReward(rewardId, ThenRedraw());
    const Amount item = GetItem(reward);
    ShowItemTips(icon, item.id, item.count);
  }
};

}  // namespace

std::shared_ptr<Screen> MakeArenaScoreRewards(WindowBase& window) {
  return std::make_shared<ArenaScoreRewards>(window);
}

}  // namespace game
