/*
 * Shows a scrolling text of rules under a title, and makes actions that open it. ShowsRules suits
 * a button handler: it opens the window with fresh params at each call.
 */
#include "shared/dialogs/window_208_custom_rule.h"
#include "core/text/localization.h"
#include "ui/window.h"

namespace game {
namespace {

/// Explains an event, a mode or a feature.
class WindowCustomRule final : public Window<CustomRuleParams> {
 public:
  WindowCustomRule() : Window("popup_common_rule_explain_small.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(366, 248);
    ClosesOn("guanbi");
  }

 private:
  void OnOpen() override { Play("", "idle"); }

  void UpdateUI() override {
    TitleText(params.title.empty() ? tr("loc_intro") : params.title);
    ShowScrollText(At("slider"), "popup_common_rule_explain_small_word_anim.ani", "infoLabel", params.content);
  }
};

}  // namespace
REGISTER_WINDOW(CustomRule, WindowCustomRule);

Action ShowsRules(const char* contentKey, const char* titleKey) {
  // The keys are copied into strings, so the pointers need not live on, but neither may be null.
  // Translation waits until the action runs.
  return [content = std::string(contentKey), title = std::string(titleKey)] {
    OpenWindow(CustomRuleParams{.content = tr(content), .title = tr(title)});
  };
}

}  // namespace game
