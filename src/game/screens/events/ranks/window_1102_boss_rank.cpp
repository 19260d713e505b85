/*
 * Draws an event's leaderboard through EventRankWindow and adds only the choice of row kind and
 * score caption for each kind of event. OpenActivityRank fetches the board first and opens the
 * window from the answer, so the window starts with its data at hand.
 */
#include "screens/events/ranks/window_1102_boss_rank.h"
#include "screens/events/ranks/event_rank_window.h"

namespace game {
namespace {

/// Ranks the players of an event; the alliances in that of the artillery.
class WindowBossRank final : public EventRankWindow {
 public:
  WindowBossRank() : EventRankWindow(WindowId::BossRankReward) {}

 private:
  BoardLook GetLook(int64_t eventKind) const override {
    using namespace ActivityType;
    if (eventKind == eventArtillery) return {RowKind::Alliance};
    const bool hasConditions = eventKind == festivalTurnTable || eventKind == millionaire;
    return {hasConditions ? RowKind::Condition : RowKind::Player, usualScoreKey};
  }
};

}  // namespace
REGISTER_WINDOW(BossRank, WindowBossRank);

void OpenActivityRank(int64_t activityId, int64_t rankRange) {
  const int64_t kind = Table<ct_activity>().at(activityId).module_id;
  const bool ranksAlliancesToo = kind == ActivityType::northBattlefield || kind == ActivityType::kingWar;
  const RankBoard board{
      .actId = activityId, .rankRange = rankRange, .rankType = ranksAlliancesToo ? RankKind::Players : 0};
  // The answer comes after this function has returned, so the board and the flag are captured by
  // value.
  RequestActivityRank(board, [=](const ActivityRank& rankData) {
    OpenWindow(BossRankParams{board, rankData}, ranksAlliancesToo ? WindowId::BossRank2 : WindowId::BossRank);
  });
}

}  // namespace game
