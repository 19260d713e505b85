/*
 * Asks the player to confirm an expedition level and shows the reward for its first victory. The
 * stars already won there decide both the text and the skin of that reward. Confirming leads to
 * the arraying window for the same level and expedition type.
 */
#include "core/tables.h"
#include "core/text/localization.h"
#include "records/modes/data_expedition.h"
#include "screens/modes/expedition/expedition_view.h"
#include "screens/modes/expedition/window_486_expedition_arraying.h"
#include "screens/modes/expedition/windows_expedition.h"
#include "tables/ct_expedition_information.h"
#include "ui/window.h"

namespace game {
namespace {

class WindowExpeditionAttack final : public Window<ExpeditionAttackParams> {
 public:
  WindowExpeditionAttack() : Window("expedition_confirm_window_barrier_reward.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(expeditionPopupBox.width, expeditionPopupBox.height);
    Title("loc_expedition_reward_title");
    Text("confirm_anim/btn_label", tr("loc_button_challenge"));
    ClosesOn("guanbi");
    OnButton("confirm", [this] {
      // The inner lambda reads params through this, so it has to run while the window still
      // exists.
      CloseAfter([this] { OpenWindow(ExpeditionArrayingParams{params.levelId, params.expeditionType}); });
    });
  }

 private:
  void OnOpen() override { Play("", "Push"); }

  void UpdateUI() override {
    const ct_expedition_information& level = Table<ct_expedition_information>().at(params.levelId);
    // One star is enough to count as passed; with 0 stars the first reward is still to be won.
    const bool isPassed = GetExpeditionLevelStars(params.expeditionType, level.id) > 0;
    Text("tips_label", tr(isPassed ? "loc_expedition_reward_obtained" : "loc_expedition_victory_get"));
    ShowExpeditionLevel(*this, level.order, level.first_item_reward, isPassed ? "reward_complete" : "reward");
  }
};

}  // namespace
REGISTER_WINDOW(ExpeditionAttack, WindowExpeditionAttack);

}  // namespace game
