/*
 * Separate helpers that share no state: they lay out an icon with its number, fill a bar, compare
 * versions and show a tip.
 */
#include "ui/share_helper.h"
#include "core/text/localization.h"
#include "core/windows.h"
#include "host/anim_node.h"
#include "host/data_library.h"
#include "ui/tip.h"

namespace game {

// The number must be written first, as its width is measured here. An icon 30 wide and a number 50
// wide put the label at 32 and "resNode" at -41, half of the 82 they take together.
void AlignIconLabel(const View& view) {
  constexpr double gap = 2;
  const auto moveTo = [&](std::string_view path, double x) { view.Place(path, {x, view.Node(path).getPosition().y}); };
  const double labelX = view.SizeOf("resIcon").width + gap;
  moveTo("numberLabel", labelX);
  moveTo("resNode", -(labelX + view.SizeOf("numberLabel").width) / 2);
}

// Progress of 3 out of 4 fills 90 of 120. Negative progress leaves the bar empty, and a negative
// goal counts as reached too.
void DrawProgressBar(const View& bar, double fullWidth, int64_t progress, int64_t goal) {
  const double share = goal > 0 ? static_cast<double>(progress) / static_cast<double>(goal) : 1;
  bar.Width("", fullWidth * std::clamp(share, 0.0, 1.0));
}

// Equal numbers answer false, and so does a version that has no second number.
bool CheckUpVersion(int64_t number) {
  const std::vector<int64_t> version = host::DataLibrary::getClientVersionNumber();
  return version.size() > 1 && number < version[1];
}

void ShowBindAccountSuccessView() {
  Tip tip("popup_bind_successful_activity_ui.ani");
  tip.Title("loc_account_bind_succ_title");
  tip.Text("bind_label1", tr("loc_account_bind_succ_content"));
  tip.Text("bind_label2", tr("loc_account_bind_succ_tips"));
  tip.OnButton("guanbi", [] { CloseWindow(WindowId::FloatingLayer); });
  // With one level the tip goes to FloatingLayer even if that is in use, and this is the window
  // that "guanbi" closes.
  tip.ShowCentred({.levels = 1});
}

}  // namespace game
