#include "shared/tasks/claim_all_button.h"
#include "core/text/localization.h"
#include "ui/window.h"

namespace game {

ClaimAllButton::ClaimAllButton(Screen& screen, std::function<bool()> canClaim, Action claim)
    : screen_(screen), canClaim_(std::move(canClaim)) {
  screen.Text("btn_anim/btn_label", tr("loc_claim_all"));
  Row(screen).OnButton("yijian", [canClaim = canClaim_, claim = std::move(claim)] {
    if (canClaim()) claim();
  });
}

void ClaimAllButton::Draw() const { screen_.Skin("btn_anim", canClaim_() ? "green_xc1" : "grey_xc1"); }

}  // namespace game
