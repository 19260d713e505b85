#include "screens/events/popups/window_1054_common_rule_slider.h"
#include "host/enums.h"
#include "host/sound.h"
#include "shared/events/rule_list.h"
#include "ui/window.h"

namespace game {
namespace {

/// Lists the chances of a draw, as its page has worded them.
class WindowCommonRuleSlider final : public Window<CommonRuleSliderParams> {
 public:
  WindowCommonRuleSlider() : Window(RuleList::windowLayout) {
    SetNeedMask(true);
    SetCloseableMask(true);
    Title("loc_activity_weight_show_title_ss");
    ClosesOn("guanbi");
  }

 private:
  void OnOpen() override { host::SoundManager::PlayEffect(host::ENUM_SOUND_INDEX::MUSIC_CARD_BUY); }
  void UpdateUI() override { lines_.ShowTexts(params.words); }

  RuleList lines_{*this};
};

}  // namespace
REGISTER_WINDOW(CommonRuleSlider, WindowCommonRuleSlider);

}  // namespace game
