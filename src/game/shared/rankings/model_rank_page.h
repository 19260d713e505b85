/// The leaderboard of one model of hero or of equipment, on this server and in the world.
#pragma once
#include "records/tasks/data_rank.h"
#include "shared/rankings/rank_row.h"
#include "ui/lists/list.h"

namespace game {

struct ModelRank {
  int64_t rankId;  // shown first; the other rankings of its type have a tab, too
  int64_t modelId;
  std::map<std::pair<int64_t, int64_t>, RankStore::ModelBoard> RankStore::* boards;  // where the record has it …
  void (*request)(int64_t rankId, int64_t modelId, Action onDone);                   // … and what fetches it
  const char* rowLayout;
  void (*drawScore)(const RankEntry&, const Row&, RankLine);  // what follows the place, the player and the alliance
};
/// Draws into the window's own layout.
std::shared_ptr<Screen> MakeModelRankPage(WindowBase& window, const ModelRank& rank);

}  // namespace game
