/*
 * Shows how many sweeps are left in an expedition land, with the sweep reward of the last level
 * passed, and requests a sweep. The label and the check before the request read the same counter
 * of the land.
 */
#include <algorithm>
#include "core/text/localization.h"
#include "records/modes/data_expedition.h"
#include "screens/modes/expedition/expedition_view.h"
#include "screens/modes/expedition/windows_expedition.h"
#include "tables/ct_expedition_information.h"
#include "ui/window.h"

namespace game {
namespace {

/// It stays open for further sweeps.
class WindowExpeditionWipe final : public Window<ExpeditionWipeParams> {
 public:
  WindowExpeditionWipe() : Window("confirm_window_reward_fast_pass.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(expeditionPopupBox.width, expeditionPopupBox.height);
    Title("loc_button_swap");
    Text("tips_label", tr("loc_expedition_sweep_desc"));
    Text("confirm_anim/btn_label", tr("loc_button_swap"));
    ClosesOn("guanbi");
    OnButton("confirm", [this] { Sweep(); });
  }

 private:
  int64_t SweepsLeft() const { return GetExpeditionLand(params.expeditionType).sweep; }

  void OnOpen() override { Play("", "Push"); }

  void UpdateUI() override {
    Text("number_label", tr("loc_expedition_swap_times", SweepsLeft()));
    const auto levels = GetExpeditionLevels(params.expeditionType);
    // The number of passed levels serves as a position counted from 1: after 5 passed levels,
    // levels[4] is shown. The cap keeps the index inside the list, and with no level passed none
    // is drawn.
    const int64_t passed = std::min<int64_t>(GetPassedExpeditionLevels(params.expeditionType), std::ssize(levels));
    if (passed > 0) ShowExpeditionLevel(*this, levels[passed - 1]->order, levels[passed - 1]->sweep_item_reward);
  }

  void Sweep() {
    if (SweepsLeft() <= 0) return Warn("loc_expedition_sweep_not_enough");
    RequestExpeditionSweep(params.expeditionType, ThenRedraw());
  }
};

}  // namespace
REGISTER_WINDOW(ExpeditionWipe, WindowExpeditionWipe);

}  // namespace game
