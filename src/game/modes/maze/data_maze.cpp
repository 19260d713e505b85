/*
 * Defines the maze's shared store, a record obtained from NewRecord.
 */
#include "modes/maze/data_maze.h"

namespace game {

MazeStore& gDataMaze = NewRecord<MazeStore>();

}  // namespace game
