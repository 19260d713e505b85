// The maze and the mine. Their leaderboards and lists of tasks are in ranks.cpp.
#include "demo/app/examples.h"
#include "records/modes/data_maze.h"
#include "records/modes/data_ore.h"
#include "screens/modes/maze/maze_openers.h"
#include "screens/modes/maze/window_1091_maze_tip.h"
#include "screens/modes/mine/window_771_ore_point_info.h"

namespace demo {
namespace {

using namespace game;

// The tip is opened by the continuation of RequestMazeData, not by this function. Without a cell
// id, as for the shovel, std::nullopt goes into the params.
Action OpensMazeTip(int64_t cellType, std::optional<int64_t> cellId, int64_t maxEnergy = 1) {
  // Captured by value, since the action outlives this call. The screen centre is read when the tip
  // opens, not when the list is built.
  const auto open = [=] { OpenWindow(MazeTipParams{cellType, GetScreenCenter(), cellId, maxEnergy, Says("done")}); };
  return [=] { RequestMazeData(open); };
}

Action OpensLand(int64_t land, int64_t page = 1) {
  return [=] {
    // OpenOreMainWindow gets no arguments here, so land and page are stored in gOreData before the
    // call: OpensLand(3, 2) leaves land 3 and page 2 there.
    gOreData.lastLand = land;
    gOreData.lastPage = page;
    OpenOreMainWindow();
  };
}

/// On the page on which Alice gathers.
Action OpensPoint(int64_t pointId, OrePointState state) {
  const auto open = [=] { OpenWindow(OrePointInfoParams{3, pointId, state, true, GetScreenCenter()}); };
  // The steps are nested to keep their order: main window, then page 2 of type 3, then the popup
  // of the point.
  return [=] { OpenOreMainWindow([=] { RequestEnterOreData({.type = 3, .page = 2}, open); }); };
}

// Building this list only creates the actions.
const Examples examples = {
    {WindowId::MazeMain, OpenMazeView},
    {WindowId::MazeTip, OpensMazeTip(MazeCellType::monster1, 323, 3)},
    {WindowId::MazeTip, "slab", OpensMazeTip(MazeCellType::block1, 310)},
    {WindowId::MazeTip, "item", OpensMazeTip(MazeCellType::shovel, std::nullopt)},

    {WindowId::OreMain, OpensLand(0)},
    {WindowId::OreMain, "land", OpensLand(1)},
    {WindowId::OreMain, "pages", OpensLand(3, 2)},
    {WindowId::OrePointInfo, OpensPoint(7, OrePointState::Occupied)},
    {WindowId::OrePointInfo, "own", OpensPoint(8, OrePointState::OwnGathering)},
    {WindowId::OrePointInfo, "free", OpensPoint(9, OrePointState::Free)},
    {WindowId::OreReport, [] { RequestOreIntelligence([] { OpenWindow(WindowId::OreReport); }); }},
};

}  // namespace
}  // namespace demo
