#include "screens/social/mail/window_210_mail_row.h"
#include <fmt/core.h>
#include "core/text/localization.h"
#include "core/text/stringutils.h"

namespace game {

void DrawEnvelope(const Row& row, const Envelope& envelope) {
  constexpr int64_t titleWidth = 16;
  row.Skin("", envelope.isSelected ? "select" : "ordinary");
  row.Hold("envelope_anim", "Push", 0);
  row.Skin("envelope_anim", envelope.isSelected ? "select" : envelope.isRead ? "read" : "unread");
  row.Text("title_label", Shorten(envelope.title, titleWidth, ".."));
  row.Text("time_label", envelope.date);
  row.Show("reddot", envelope.hasDot);
  // The selected row takes its tap too, or the window's own button of that type would.
  row.OnButton("youjian", envelope.isSelected ? Action([] {}) : envelope.onSelect);

  row.Show("reward_anim", envelope.onCollect != nullptr);
  if (!envelope.onCollect) return;
  row.Play("reward_anim", "Animation");
  row.At("reward_anim").OnButton("jiangli", envelope.onCollect);
}

void DrawEnvelopeCount(const View& window, size_t count) {
  constexpr int64_t capacity = 100;  // only shown: nothing here limits the list
  window.Skin("", count == 0 ? "empty" : "word");
  window.Text("number_label", fmt::format("{}{}/{}", tr("loc_mail_capacity"), count, capacity));
}

}  // namespace game
