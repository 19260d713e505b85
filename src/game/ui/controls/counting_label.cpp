/*
 * Writes amounts with separators, and counts from the number read back out of the label's own
 * text.
 */
#include "ui/controls/counting_label.h"
#include "core/text/stringutils.h"
#include "host/anim_node.h"
#include "host/globle_func.h"

namespace game {
namespace {

constexpr int64_t countingTag = 1000;
constexpr double countingSeconds = 1.4;

}  // namespace

void ShowAmount(const View& label, int64_t amount) {
  label.Node().stopAction(countingTag);
  label.Text("", host::GlobleFunc::FormatThousand(amount));
}

void CountToAmount(const View& label, int64_t amount) {
  // A text that is no number falls back to the new amount, so the count starts where it ends.
  const int64_t shown = FormatThousandToNumber(label.Node().getString()).value_or(amount);
  ShowAmount(label, shown);
  label.Node().runAction(host::LWLabelNumChange::create(countingSeconds, shown, amount, /*separators=*/true),
                         countingTag);
}

}  // namespace game
