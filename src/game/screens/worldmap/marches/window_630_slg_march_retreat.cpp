/*
 * Offers to call a march back with a recall item, or to buy one when none is owned. The button's
 * look and text follow the owned count and are redrawn when the items change. The window goes back
 * by itself if the march ends first.
 */
#include "screens/worldmap/marches/window_630_slg_march_retreat.h"
#include "core/text/localization.h"
#include "records/player/data_item.h"
#include "records/worldmap/data_slg_server.h"
#include "screens/worldmap/marches/slg_march_items.h"
#include "shared/icons/icons.h"
#include "shared/tips/tips.h"
#include "ui/window.h"

namespace game {
namespace {

class WindowSLGMarchRetreat final : public Window<SLGMarchRetreatParams> {
 public:
  WindowSLGMarchRetreat() : Window("slg_popup_army_callback.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    Title("loc_slg_recall");
    Text("desc_label", Local::GetItemDesc(SLGItem::Recall));
    ClosesOn("guanbi");
    OnButton("daoju", [this] { ShowRewardItemView(At("prop_anim"), GetOwnedItemEntry(SLGItem::Recall)); });
    OnButton("buy", [this] { Recall(params.marchId); });
    RedrawOn({EVENT_TYPE::e_event_type_items_updated});  // the server takes an item wherever there is one
    OnEvent<SlgMarchesGone>([this](const auto& gone) {
      if (gone.ended.contains(params.marchId)) GoBack();
    });
  }

 private:
  void UpdateUI() override {
    UpdateRewardIcon(At("prop_anim"), GetOwnedItemEntry(SLGItem::Recall));
    Skin("btn_anim", GetItemNum(SLGItem::Recall) > 0 ? "green_xc1" : "yellow_xc1");
    Text("btn_anim/btn_label", GetUseOrBuyText(SLGItem::Recall));
  }

  // The id is taken by value, so nothing after GoBack reads the window's params. The payment is
  // worked out at the press, and the request is sent only if it passes the check.
  void Recall(int64_t marchId) {
    GoBack();
    const SLGPayment payment = GetSLGPayment(SLGItem::Recall);
    if (CheckSLGPayment(payment)) RequestSLGRetreat(marchId, payment);
  }
};

}  // namespace
REGISTER_WINDOW(SLGMarchRetreat, WindowSLGMarchRetreat);

}  // namespace game
