/// The three views of the selected commander, each a page at the right panel of window 400.
#pragma once
#include "ui/view.h"

namespace game {

enum class CommanderView { Details, LevelUp, StageUp };

/// What the player has chosen in the window; its pages come and go.
struct CommanderChoice {
  int64_t commanderId = 0;
  std::function<void(CommanderView)> showView;
};

/// How far a commander has come. One that the player does not own is shown at his best.
struct CommanderProgress {
  int64_t level;
  int64_t stage;
  bool canLevelUp;
  bool canStageUp;
};
CommanderProgress GetCommanderProgress(int64_t commanderId);

std::shared_ptr<Screen> MakeCommanderPanel(WindowBase& window, CommanderView view, const CommanderChoice& choice);

}  // namespace game
