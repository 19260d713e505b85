/// The fixture of the maze's tests.
#pragma once
#include "records/modes/data_maze.h"
#include "tables/ct_battle_config.h"
#include "tables/ct_maze.h"
#include "tables/ct_maze_data.h"
#include "tables/ct_maze_map.h"
#include "tables/ct_maze_map_cell.h"
#include "tests/support/screens.h"

namespace game {

/// Five layers without cells. Of at most 20 moves one comes back in 30 minutes, of 10 attacks one in an hour.
struct MazeGame : Game {
  MazeGame() {
    for (int64_t id = 5; id >= 1; --id) AddRows<ct_maze_map>({{.id = id, .bosshp = 100 * id}});
    GivenRows<ct_battle_config>({{.id = 260, .value = "30"},
                                 {.id = 261, .value = "60"},
                                 {.id = 262, .value = "20"},
                                 {.id = 263, .value = "10"}});
  }
};

}  // namespace game
