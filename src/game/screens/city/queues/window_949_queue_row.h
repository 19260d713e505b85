/// A queue in the overview, on either tab.
#pragma once
#include "ui/lists/list.h"

namespace game {

inline constexpr ListLayout queueRowLayout{.row = "popup_worker_state_show_res_btn.ani", .rowHeight = 44};

struct QueueAction {
  const char* caption = "";
  Action run = {};  // without it the button is hidden
};

struct QueueWork {
  const char* icon = "time";
  std::string name = {};
  std::optional<milliseconds> finish = {};
  std::optional<milliseconds> queueExpires = {};  // from then on the name says so
};

void DrawIdleQueue(const Row& row, const char* icon, const QueueAction& action = {});
void DrawBusyQueue(Screen& page, const Row& row, const QueueWork& work, const QueueAction& action);
/// Draws a queue that the player does not own. `obtain` is for its button.
void DrawLockedQueue(const Row& row, Action obtain);

}  // namespace game
