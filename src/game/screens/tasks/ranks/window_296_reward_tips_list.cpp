/*
 * Shows who reached a goal of a ranking first, as a tip at a spot that the caller chooses. All it
 * draws comes from the parameters, so it requests nothing itself.
 */
#include "screens/tasks/ranks/window_296_reward_tips_list.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "shared/rankings/rank_row.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t placeCount = 5;

std::string FormatMoment(seconds time) {
  const timeutils::Date date = timeutils::TimeStampToDate(time);
  return fmt::format("{:02}-{:02}-{:02} {:2}:{:2}:{:2}", date.year, date.month, date.day, date.hour, date.min,
                     date.sec);
}

void DrawAchiever(const View& slot, int64_t place, const RankGoalAchiever& achiever) {
  ShowRankPlace(slot, place);
  ShowRankHead(slot, achiever.player);
  slot.Text("name_label", achiever.player ? TextOf(achiever.player->name) : tr("loc_commander_battle_nobody"));
  slot.Text("time_label", achiever.player ? FormatMoment(achiever.time) : "");
}

/// The first five players who have reached a goal, as a tip.
class WindowRewardTipsList final : public Window<RewardTipsListParams> {
 public:
  WindowRewardTipsList() : Window("tips_reward_ranking_list.ani") {
    SetCloseableMask(true);
    Text("info_label", tr("loc_rank_top5_player"));
  }

 private:
  void OnOpen() override {
    const Offset origin = OnScreen();
    // The position arrives in screen coordinates, while Move takes an offset from where the window
    // stands. For a target x of 300 and an origin of 50, it moves by 250.
    Move("", {params.pos.x - origin.x, params.pos.y - origin.y});
    SetClickBoundBox(*this);
  }

  void UpdateUI() override {
    const std::vector<RankGoalAchiever>& achievers = params.playerList;
    // All five places are drawn even for a shorter list. With three achievers, places 4 and 5 get
    // an empty one, which shows the text for nobody and no time.
    for (int64_t place = 1; place <= placeCount; ++place)
      DrawAchiever(At("player_anim", place), place,
                   place <= std::ssize(achievers) ? achievers[place - 1] : RankGoalAchiever{});
  }
};

}  // namespace
REGISTER_WINDOW(RewardTipsList, WindowRewardTipsList);

}  // namespace game
