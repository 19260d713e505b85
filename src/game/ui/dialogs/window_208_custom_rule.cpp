/*
 * Shows a title and a scrolling text, both taken from the window's parameters, over a mask that
 * closes it. The layout is set up once in the constructor, while UpdateUI fills in the texts at
 * each drawing, with a general title where none was given.
 */
#include "ui/dialogs/window_208_custom_rule.h"
#include "core/localization.h"
#include "ui/window.h"

namespace game {
namespace {

/// Explains an event, a mode or a feature.
class WindowCustomRule final : public Window<CustomRuleParams> {
 public:
  WindowCustomRule() : Window("popup_common_rule_explain_small.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(366, 248);
    OnButton("guanbi", [this] { GoBack(); });
  }

 private:
  void OnOpen() override { Play("", "idle"); }

  void UpdateUI() override {
    Text("title/title_label", params.title.empty() ? tr("loc_intro") : params.title);
    ShowScrollText(At("slider"), "popup_common_rule_explain_small_word_anim.ani", "infoLabel", params.content);
  }
};

}  // namespace
REGISTER_WINDOW(CustomRule, WindowCustomRule);

}  // namespace game
