/*
 * Shows the token packs of an event as a sideways list, with the number of cards the player owns
 * above it. UpdateUI hands the packs to the list, which draws each through DrawPack. No purchase
 * is made here: a tap on a pack passes the event and the pack's id to another window.
 */
#include "core/text/localization.h"
#include "host/globle_func.h"
#include "records/events/config_activity_model.h"
#include "screens/events/popups/window_973_activity_token_card.h"
#include "screens/events/popups/window_974_activity_token_buy.h"
#include "shared/events/activity_page.h"

namespace game {
namespace {

/// Lists the packs of tokens. They are bought in a window of their own, where a coupon can be added.
class PageTokenMoney final : public ActivityPage {
 public:
  explicit PageTokenMoney(const ActivityPageContext& page) : ActivityPage(page) {
    Text("card_case_anim/btn_label", tr("loc_token_bag_button"));
    // Opens the cards for viewing, without a choice to make.
    OnButton("kabao", [] { OpenWindow(ActivityTokenCardParams{.isChoice = false}); });
  }

 private:
  void UpdateUI() override {
    Text("name_label", tr(GetCfg().title));
    Text("desc_label", tr(GetCfg().content_main));
    Text("card_case_label", tr("loc_token_own", ReadOpenActivity(activityId).tokenMall->card.size()));
    packs_.Show(GetActivityTokenMall(activityId));
  }

  void DrawPack(const ct_recharge_token_mall* pack, const Row& row) {
    const Row card = row.At("res_anim");
    card.Picture("pic", pack->icon);
    card.Text("desc_label", tr(pack->name));
    card.Text("number_label", "{T=rich/btn_consume_20_warticket.png}" + host::GlobleFunc::FormatThousand(pack->token));
    card.Text("btn_anim/btn_label", GetRechargeCfgPriceTxt(pack->recharge_id));
    // Keeps the pack's id rather than the pointer, as the id is all the window needs.
    row.OnButton("goumai", [this, id = pack->id] { OpenWindow(ActivityTokenBuyParams{activityId, id}); });
  }

  // Takes the page and its member function, so rows are drawn with access to activityId.
  List<const ct_recharge_token_mall*> packs_{
      *this,
      "slider_warticket",
      {.row = "warticket_activity_res_btn.ani", .rowHeight = 150, .isSideways = true},
      &PageTokenMoney::DrawPack};
};

[[maybe_unused]] const bool isRegistered = RegisterActivityPage<PageTokenMoney>(
    {.hub = WindowId::PayMall, .key = "warticket", .layout = "warticket_activity_ui.ani"});

}  // namespace
}  // namespace game
