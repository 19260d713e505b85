/*
 * Fills in one queue row for both tabs, in an idle, a busy or a locked look. All three go through
 * DrawFrame, which sets the skin, icon and button before the labels are written. A busy row goes
 * on changing after the call, through a countdown and a check of the queue's expiry each second.
 */
#include "screens/city/queues/window_949_queue_row.h"
#include "core/text/localization.h"
#include "ui/controls/countdown.h"
#include "ui/window.h"

namespace game {
namespace {

void DrawFrame(const Row& row, const char* look, const char* icon, const QueueAction& action) {
  row.Skin("", look);
  row.Skin("icon_anim", icon);
  // Hidden in each look. The gathering page shows it again after the row has been drawn.
  row.Show("res_anim", false);
  row.Show("btn_anim", action.run != nullptr);
  if (!action.run) return;
  row.Text("btn_anim/btn_label", tr(action.caption));
  row.OnButton("anniu", action.run);
}

std::string FormatWorkLeft(seconds left) {
  return left > 0s ? timeutils::FormatDaysAndTime(left) : tr("loc_queue_empty");
}

}  // namespace

void DrawIdleQueue(const Row& row, const char* icon, const QueueAction& action) {
  DrawFrame(row, "ordinary", icon, action);
  row.Text("state_label", tr("loc_queue_empty"));
  row.Text("time_label", tr("loc_queue_empty"));
}

void DrawBusyQueue(Screen& page, const Row& row, const QueueWork& work, const QueueAction& action) {
  DrawFrame(row, "activation", work.icon, action);
  // Stays in place when the work has no finish time. Otherwise the countdown takes over the label.
  row.Text("time_label", "00:00:00");
  if (work.finish) ShowTimeLeft(page, row.At("time_label"), {.end = *work.finish, .format = FormatWorkLeft});

  // Tells whether the name may still change: true only while an expiry lies ahead. It holds a copy
  // of the work, because it is used after this call has ended.
  const auto writeName = [work](const View& label) {
    const bool hasExpired = work.queueExpires && timeutils::GetTimeLeft(*work.queueExpires) == 0s;
    label.Text("", hasExpired ? tr("loc_queue_out_time") : work.name);
    return work.queueExpires && !hasExpired;
  };
  // Writes the name at once, so the row does not depend on the first tick for it.
  writeName(row.At("name_label"));
  page.EverySecond(row.At("name_label"), writeName);
}

void DrawLockedQueue(const Row& row, Action obtain) {
  DrawFrame(row, "ordinary", "unlocked", {"loc_activate", std::move(obtain)});
  row.Text("state_label", tr("loc_avatar_unlock"));
}

}  // namespace game
