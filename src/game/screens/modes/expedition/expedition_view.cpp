#include "screens/modes/expedition/expedition_view.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "shared/icons/reward_icons.h"
#include "ui/window.h"

namespace game {

void FitExpeditionToScreen(const View& window) {
  const double right = GetSafeAreaSize().width / 2, top = GetSafeAreaSize().height / 2;
  window.Width("mask", GetScreenSize().width);
  window.Height("mask", GetScreenSize().height);
  window.Place("left_top", {-right, top});
  window.Place("right_top", {right, top});
  window.Place("left_bottom", {-right, -top});
  window.Place("right_bottom", {right, -top});
}

void ShowExpeditionLevel(Screen& popup, int64_t order, std::string_view items, const char* iconSkin) {
  popup.Text("name_label", tr("loc_expedition_current_storey", order));
  ShowRewardStrip(Row(popup, popup), "slider_prop", GetRewardListByCfg2(items), {.skin = iconSkin, .isCentred = true});
}

}  // namespace game
