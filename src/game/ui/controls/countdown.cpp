/*
 * Keeps a label's remaining time up to date. ShowTimeLeft writes it at once and hands the screen a
 * step for every second, which first compares the label with the text it wrote last.
 */
#include "ui/controls/countdown.h"
#include "core/text/localization.h"
#include "host/anim_node.h"
#include "ui/window.h"

namespace game {
namespace {

seconds Left(const TimeLeft& timeLeft) {
  return std::visit([](auto end) { return timeutils::GetTimeLeft(end); }, timeLeft.end);
}

std::string Write(const View& label, const TimeLeft& timeLeft) {
  const std::string time = timeLeft.format(Left(timeLeft));
  const std::string text = timeLeft.prefix + (timeLeft.key.empty() ? time : tr(timeLeft.key, time));
  label.Text("", text);
  return text;
}

}  // namespace

void ShowTimeLeft(Screen& screen, const View& label, TimeLeft timeLeft) {
  std::string written = Write(label, timeLeft);
  screen.EverySecond(label, [timeLeft = std::move(timeLeft), written = std::move(written)](const View& node) mutable {
    if (node.Node().getString() != written) return false;  // as in a row that now shows another item
    written = Write(node, timeLeft);
    // Tested after the writing, so the text for 0 still gets onto the label.
    return Left(timeLeft) > 0s;
  });
}

}  // namespace game
