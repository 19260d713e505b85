// The leaderboards, tables of rank rewards and lists of tasks of all areas.
#include "demo/app/examples.h"
#include "records/alliance/data_corps_battle.h"
#include "records/arena/data_hero_arena.h"
#include "records/events/data_activity_games.h"
#include "records/events/data_activity_recruit.h"
#include "records/modes/data_maze.h"
#include "records/modes/data_ore.h"
#include "records/tasks/data_rank.h"
#include "screens/arena/heroes/window_464_hero_arena_last_rank.h"
#include "screens/events/popups/windows_activity.h"
#include "screens/events/ranks/activity_rank.h"
#include "screens/events/ranks/window_1102_boss_rank.h"
#include "screens/events/ranks/window_1103_boss_rank_reward.h"
#include "screens/events/ranks/window_965_activity_loop_rank_reward.h"
#include "screens/events/ranks/window_966_activity_loop_rank.h"
#include "screens/modes/maze/window_1092_maze_log.h"
#include "screens/modes/maze/window_1095_maze_rank_reward.h"
#include "screens/tasks/book/window_1050_common_task_reward.h"
#include "screens/tasks/ranks/rank_openers.h"
#include "screens/tasks/ranks/window_296_reward_tips_list.h"

namespace demo {
namespace {

using namespace game;

// The power ranking is both requested and used as a key into gRankData by OpenAchievers, so the
// two places must keep the same id.
constexpr int64_t powerRanking = 1, heroRanking = 10004, equipRanking = 10013;
// An event's id goes into the request as well as into the params of its window. Sharing one
// constant keeps the fetched event and the shown event the same.
constexpr int64_t sss = 1901, recurring = 2701, treasure = 3021, wheel = 3051, boss = 3131, north = 3303;

/// For the continuation of a request.
Action Opens(WindowId window) {
  // The window id is copied into the action, which may run long after Opens has returned.
  return [=] { OpenWindow(window); };
}
// Takes the window from the params type unless one is given. The second argument is needed where
// two windows share a type, as ActivitySSSRankReward does with ActivityLoopRankRewardParams. A
// plain WindowId still picks the overload above, because a non-template function wins an equal
// match.
template <class Params> Action Opens(const Params& params, WindowId window = Params::window) {
  return [=] { OpenWindow(params, window); };
}
/// With the details of its event.
template <class Params> Action OpensFetched(const Params& params) {
  // Works only for params that have an actId. That id is requested first, and the window opens in
  // the continuation: CorpsRewardParams{treasure, 1} requests 3021 and then opens with the same
  // params.
  return [=] { RequestActivityById(params.actId, Opens(params)); };
}
// Puts two requests before the opening: the event itself, then its ranking. The given action runs
// last, as the continuation of the second request.
Action WithSSSRank(Action open) {
  // Both lambdas copy the action, so it survives until the second continuation runs.
  return [=] { RequestActivityById(sss, [=] { RequestActivitySSSRank(sss, open); }); };
}

// Must run as the continuation of RequestRankGoals for the same ranking, because it reads the
// result from gRankData and makes no request itself.
void OpenAchievers() {
  OpenWindow(RewardTipsListParams{gRankData.rankRewardData[powerRanking][101].role, GetScreenCenter()});
}
// The window is handed GetTurntableRewardCfg itself rather than a result of calling it here. The
// wheel event has been requested by the time this runs.
void OpenWheelGoals() { OpenWindow(CommonTaskRewardParams{wheel, GetTurntableRewardCfg}); }
void OpenLoopRank() { OpenActivityLoopRankView(recurring, LoopRankRange::Players); }
// The reply reaches the window only through its params, so this opener takes it as an argument,
// unlike the windows opened by id alone.
void OpenLastRank(const Protocol4003Reply& reply) { OpenWindow(HeroArenaLastRankParams{reply}); }
void OpenMazeLog(const Protocol4404Reply& reply) { OpenWindow(MazeLogParams{reply}); }

// BossRankReward and MazeRankReward open straight from their params, without a request. Both boss
// reward windows take BossRankRewardParams, so the one for the north event names its window and
// asks for the ranking of alliances.
const Examples examples = {
    {WindowId::PlayerRank, [] { OpenRank(powerRanking); }},
    {WindowId::PlayerRank, "heroes", [] { OpenRank(heroRanking); }},
    {WindowId::PlayerRankByHero, [] { OpenRankByHero(heroRanking, 401); }},
    {WindowId::PlayerRankReward, [] { OpenRankReward(powerRanking); }},
    {WindowId::RewardTipsList, [] { RequestRankGoals(powerRanking, OpenAchievers); }},
    {WindowId::EquipRank, [] { OpenRankByEquip(equipRanking, 4); }},

    {WindowId::CommonTaskReward, [] { RequestActivityById(wheel, OpenWheelGoals); }},
    {WindowId::CorpsReward, OpensFetched(CorpsRewardParams{treasure, 1})},
    {WindowId::CorpsReward, "short", OpensFetched(CorpsRewardParams{treasure, 2})},
    {WindowId::SelfReward, OpensFetched(SelfRewardParams{treasure})},
    {WindowId::ActivityLoopTask, OpensFetched(ActivityLoopTaskParams{recurring})},
    {WindowId::ActivityLoopRank, [] { RequestActivityById(recurring, OpenLoopRank); }},
    {WindowId::ActivityLoopRankReward, OpensFetched(ActivityLoopRankRewardParams{recurring})},
    {WindowId::ActivitySSSRank, WithSSSRank(Opens(ActivitySSSRankParams{sss}))},
    {WindowId::ActivitySSSRankReward,
     WithSSSRank(Opens(ActivityLoopRankRewardParams{sss}, WindowId::ActivitySSSRankReward))},
    {WindowId::ActivityBossScore, OpensFetched(ActivityBossScoreParams{boss})},
    {WindowId::BossRank, [] { OpenActivityRank(boss); }},
    {WindowId::BossRankReward, Opens(BossRankRewardParams{{.actId = boss}, 4})},
    {WindowId::ActivityNorthReward, OpensFetched(ActivityNorthRewardParams{north})},
    {WindowId::BossRank2, [] { OpenActivityRank(north); }},
    {WindowId::BossRankReward2,
     Opens(BossRankRewardParams{{.actId = north, .rankType = RankKind::Alliances}, 1}, WindowId::BossRankReward2)},

    {WindowId::CorpsBattleReward, [] { RequestCorpsBattleData(Opens(WindowId::CorpsBattleReward)); }},

    {WindowId::HeroArenaReward, [] { RequestHeroArenaData(Opens(WindowId::HeroArenaReward)); }},
    {WindowId::HeroArenaLastRank, [] { RequestHeroArenaLastRank(OpenLastRank); }},
    {WindowId::HeroArenaAreaRank, [] { RequestHeroArenaData(Opens(WindowId::HeroArenaAreaRank)); }},

    {WindowId::MazeLog, [] { RequestMazeLog(OpenMazeLog); }},
    {WindowId::MazeTaskReward, [] { RequestMazeData(Opens(WindowId::MazeTaskReward)); }},
    {WindowId::MazeRank, [] { RequestMazeRank(RankRange::Server, Opens(WindowId::MazeRank)); }},
    {WindowId::MazeRankReward, Opens(MazeRankRewardParams{RankRange::Server, 2})},
    {WindowId::OreRank, [] { RequestOreRankList(Opens(WindowId::OreRank)); }},
    {WindowId::OreRankReward, [] { RequestOreRankList(Opens(WindowId::OreRankReward)); }},
    {WindowId::OreTask, [] { RequestOreTaskList(Opens(WindowId::OreTask)); }},
};

}  // namespace
}  // namespace demo
