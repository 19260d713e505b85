/*
 * Runs the task button and the rows below it. The tasks are not kept here: each UpdateUI asks the
 * source for them, counts the claimable ones for the button and hands the rest of the work to the
 * list. Two flags carry the state, and `showsRows_` follows `isUnfolded_` only once the unfolding
 * animation has ended.
 */
#include "screens/alliance/war_task_strip.h"
#include <algorithm>
#include <utility>
#include "core/text/stringutils.h"
#include "host/data_player.h"

namespace game {
namespace {

bool IsClaimable(const HudTask& entry) { return entry.task.state == TaskState::Claimable; }

std::string GetTitle(const HudTask& entry) {
  constexpr int64_t widestTitle = 18;
  std::string title = GetTaskName(entry.cfg);
  const int64_t goal = GetTaskMaxProgressById(entry.cfg);
  // Progress is capped at the goal, so 12 of 10 reads 10/10. The count is added before the
  // shortening and takes its share of the widest title.
  if (!IsClaimable(entry)) title += fmt::format("（{}/{}）", std::min(entry.task.progress, goal), goal);
  return Shorten(title, widestTitle);
}

}  // namespace

WarTaskStrip::WarTaskStrip(WindowBase& window, Source source)
    : HudPart(window),
      source_(std::move(source)),
      list_(*this, "btn_task/slider", {.row = "bottom_frame_task_hud_btn.ani", .rowHeight = 38},
            &WarTaskStrip::DrawTask) {
  OnEvent(source_.changedOn, [this] {
    if (source_.foldsWhenEmpty && source_.tasks().empty()) Fold();
    Redraw();
  });
}

void WarTaskStrip::OnOpen() {
  // Unfold does not clear this flag, so without this line rows left from an earlier opening would
  // show before the animation ends.
  showsRows_ = false;
  Unfold();
}

void WarTaskStrip::Toggle() { isUnfolded_ ? Fold() : Unfold(); }

void WarTaskStrip::Unfold() {
  // Set before the animation, so that a Toggle while it plays folds the strip.
  isUnfolded_ = true;
  PlayThen("btn_task", "Push", [this] {
    showsRows_ = true;
    Redraw();
  });
}

void WarTaskStrip::Fold() {
  // Both flags fall at once: the rows are hidden without waiting for the animation.
  isUnfolded_ = showsRows_ = false;
  Play("btn_task", "Release");
  Redraw();
}

void WarTaskStrip::UpdateUI() {
  std::vector<HudTask> tasks = source_.tasks();
  const int64_t claimable = std::ranges::count_if(tasks, IsClaimable);
  Show("btn_task/btn_task/reddot", claimable > 0);
  Text("btn_task/btn_task/amount", claimable);
  Show("btn_task/slider", showsRows_);
  if (showsRows_) list_.Show(std::move(tasks));
}

void WarTaskStrip::DrawTask(const HudTask& entry, const Row& row) {
  constexpr uint32_t green = 0xA6E761FF, orange = 0xFFC248FF, white = 0xFFFFFFFF;
  const bool canClaim = IsClaimable(entry);
  const View frame = row.At("frame_task");
  frame.Text("name_label", GetTitle(entry));
  frame.Text("desc_label", GetTaskDescById(entry.cfg));
  frame.Color("name_label", canClaim ? green : orange);
  frame.Color("desc_label", canClaim ? green : white);
  frame.Show("lihe_anim", canClaim);
  row.OnButton("task", [this, canClaim, taskId = entry.task.taskId] {
    if (canClaim && !host::DataPlayer::IsInGuideStatus()) source_.claim(taskId);
  });
}

}  // namespace game
