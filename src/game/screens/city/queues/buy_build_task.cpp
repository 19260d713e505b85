/*
 * Sells the diamond queue: the price check offers diamonds to a player who has too few, and the
 * purchase runs it once more after the player's consent.
 */
#include "screens/city/queues/buy_build_task.h"
#include "core/text/localization.h"
#include "core/window_201_confirm_dialog.h"
#include "core/windows.h"
#include "records/city/data_build_task.h"
#include "records/player/data_resource.h"
#include "shared/icons/cost_text.h"

namespace game {

bool CheckBuildTaskPrice() {
  if (HasEnough({ResourceIcon::Diamond, GetBuildTaskPrice()})) return true;
  OpenWindow(WindowId::DiamondNotEnough);
  return false;
}

void AskToBuyBuildTask(Action onBought) {
  // The doubled braces print as single ones: a price of 50 gives "{T=path}50".
  const std::string price =
      fmt::format("{{T={}}}{}", GetResourcesIconPathByIdx(ResourceIcon::Diamond), GetBuildTaskPrice());
  const Action buy = [onBought = std::move(onBought)] {
    // Price and diamonds may have changed while the dialog was open.
    if (CheckBuildTaskPrice()) RequestBuyBuildTask(onBought);
  };
  OpenWindow(ConfirmDialogParams{
      .content = tr("loc_queue_confirm", price), .onOK = buy, .title = tr("loc_title_tips"), .buttons = {price}});
}

}  // namespace game
