/*
 * Offers more marches for the alliance war through the shared purchase window. OpenBuyMarchWindow
 * supplies the title, count, limit, cost and request, and the window adds the icon and the look of
 * the button. The events it listens to redraw the offer while it is open.
 */
#include "screens/alliance/war/window_764_corps_battle_buy_mobility.h"
#include "core/text/localization.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_battle.h"
#include "records/alliance/data_corps_battle_field.h"
#include "shared/shopping/allowance_window.h"

namespace game {
namespace {

class WindowCorpsBattleBuyMobility final : public AllowanceWindow<CorpsBattleBuyMobilityParams> {
 public:
  WindowCorpsBattleBuyMobility() : AllowanceWindow("confirm_window_single_prop_buy.ani") {
    RedrawOn({EVENT_TYPE::e_event_type_corps_battle_player_refresh, EVENT_TYPE::e_event_type_maze_update_ui,
              EVENT_TYPE::e_event_type_items_updated});  // the player may be able to pay now
  }

 private:
  void DrawOffer() override {
    const View icon = At("popup_anim");
    icon.Skin("", "reward");
    icon.Picture("resIcon", "ui_package/pack_icon_march_token.png");  // every kind of energy has the same
    for (const char* part : {"amount", "info", "new", "reddot", "hero"}) icon.Show(part, false);

    // Reaching the limit is enough: with a limit of 5, the offer is open at 4 bought and sold out
    // at 5.
    const bool isSoldOut = params.hasBuyNum() >= params.maxBuyNum;
    Skin("buy_anim", isSoldOut ? "grey_xc1" : "blue_xc1");
    if (isSoldOut) Text("buy_anim/btn_label", tr("loc_corps_war_button_soldout"));
  }
};

}  // namespace
REGISTER_WINDOW(CorpsBattleBuyMobility, WindowCorpsBattleBuyMobility);

// The number bought is passed as a function, so each redraw reads the present count from the
// record. The limit is a plain number and stays as it was at opening.
void OpenBuyMarchWindow() {
  OpenWindow(CorpsBattleBuyMobilityParams{
      .title = tr("loc_corps_war_battle_buy_act_title"),
      .hasBuyNum = [] { return gCorpsBattleData.player.actBought; },
      .maxBuyNum = GetMobilityBuyLimit(),
      .buyCostRes = GetCorpsConstList(CORPS_CONST_KEY::corps_battle_buymobility_cost_in_fight),
      .energyType = RecoverTimeType::corps_battle_march,
      .callback = RequestBuyMobility});
}

}  // namespace game
