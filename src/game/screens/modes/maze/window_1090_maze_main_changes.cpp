// What the player sees and hears when a member of the alliance has acted on a cell.
#include "core/enums.h"
#include "core/own_player.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/toast.h"
#include "host/enums.h"
#include "host/sound.h"
#include "records/modes/data_maze.h"
#include "screens/modes/maze/window_1090_maze_main_board.h"
#include "tables/ct_maze.h"
#include "tables/ct_maze_data.h"
#include "ui/motion.h"

namespace game {
namespace {

// Picked up items have one sound each, whether or not anything is left; types not listed here,
// such as the entrance, stay silent.
std::optional<int64_t> GetSoundOfBlow(int64_t cellType, bool isGone) {
  using namespace host::ENUM_SOUND_INDEX;
  using namespace game::ENUM_SOUND_INDEX;
  switch (cellType) {
    case MazeCellType::monster1:
    case MazeCellType::monster2: return isGone ? MUSIC_DEAD_SOLDIER_2 : MUSIC_FIRE_ARMY_BAZOOKA;
    case MazeCellType::monster3: return isGone ? MUSIC_FIRE_ARMY_MACHINE_GUN : MUSIC_FIRE_ARMY_BAZOOKA;
    case MazeCellType::rock: return isGone ? MUSIC_REMOVE_BUILD_STONE : sound_remove_build_stone;
    case MazeCellType::shovel: return sound_pickup_shovel;
    case MazeCellType::map: return sound_pickup_map;
    case MazeCellType::detector: return sound_pickup_detector;
    default: return std::nullopt;
  }
}

// Only blows against monsters and rocks are put into words. Picking up an item gets its sound but
// no toast.
void TellOfBlow(int64_t cellType, bool isGone, const PlayerText& actor) {
  const bool isMonster = IsMazeMonster(cellType);
  if (!isMonster && cellType != MazeCellType::rock) return;
  const std::string name = tr(Table<ct_maze>().at(cellType).name);
  // The player's own blows are recognised by name, the only thing about the actor that is passed
  // in. They get texts without an actor.
  if (actor == GetOwnName()) {
    if (isMonster) return Inform(isGone ? "loc_maze_atk_tips" : "loc_maze_atk_succ_tips", name);
    return Inform(isGone ? "loc_maze_remove_succ_tips" : "loc_maze_remove_tips", name);
  }
  if (isMonster && isGone) return Inform("loc_maze_other_atk_tips", name, actor);  // the one that names him last
  if (isMonster) return Inform("loc_maze_other_atk_succ_tips", actor, name);
  Inform(isGone ? "loc_maze_other_remove_succ_tips" : "loc_maze_other_remove_tips", actor, name);
}

// Brings the box to the state that DrawCell() would give an uncovered cell, but by way of an
// animation. An empty cell has its obstacle hidden, as DrawObstacle() does.
void PlayUncovering(const View& box, int64_t cellType) {
  host::SoundManager::PlayEffect(ENUM_SOUND_INDEX::sound_remove_build_stone);
  box.Show("mask", false);
  box.Play("", cellType == MazeCellType::monster3 ? "open_boss" : "open_obstacle");
  if (cellType == MazeCellType::kongdi) box.Show("obstacle_anim", false);
}

/// Takes away what is gone once it has been seen to go. A cell that is drawn anew meanwhile ends this before.
void PlayEnd(const View& box, int64_t cellType) {
  // The obstacle has to be visible for its end to be seen, even if an earlier drawing has hidden
  // it.
  box.Show("obstacle_anim", true);
  box.Show("mask", true);
  // The box is captured by value, because the animation ends long after this call has returned.
  PlayToEnd(box.At("obstacle_anim"), "dead", [box, cellType] {
    // The entrance and the exit survive their own "dead" animation; anything else disappears here
    // for good.
    box.Show("obstacle_anim", cellType == MazeCellType::enter || cellType == MazeCellType::exit);
    box.Show("mask", false);
  });
}

void PlayLoss(const View& word, int64_t cellType, int64_t hitPoints) {
  const char* key = cellType == MazeCellType::rock ? "loc_maze_stone_cost_tips" : "loc_maze_hp_cost_tips";
  PlayMazeWord(word, tr(key, hitPoints));
}

}  // namespace

void PlayMazeWord(const View& word, std::string_view text) {
  word.Show("", true);
  word.Text("tips_label", text);
  word.Play("", "Animation");
}

void PlayMazeChange(const View& box, const ct_maze_data& cell, const MazeCellUpdate& change) {
  // Uncovering is not a blow: it has its own sound, and neither a toast nor a loss of points
  // follows.
  if (change.isOpen) return PlayUncovering(box, cell.npc_id);

  // Read from the record as it stands now, as the change itself only tells the difference. It
  // picks the animation, the toast and the sound alike, so the three agree.
  const bool isGone = GetMazeCellStateById(cell.id).progressCurNum <= 0;
  isGone ? PlayEnd(box, cell.npc_id) : box.Play("obstacle_anim", "effect");
  TellOfBlow(cell.npc_id, isGone, change.player.name);
  if (const auto sound = GetSoundOfBlow(cell.npc_id, isGone)) host::SoundManager::PlayEffect(*sound);
  // A change without a difference in points raises no number.
  if (change.diffHp != 0) PlayLoss(box.At("obstacle_anim/word_anim"), cell.npc_id, change.diffHp);
}

}  // namespace game
