/*
 * Fills one cell with a value pack: its skin, contents, price, remaining purchases and time left.
 * It decides once whether the pack is sold out and uses that for the skin, the offer button and
 * the tap, and it leaves the purchase itself to the caller's action.
 */
#include "screens/shop/mall/pack_cell.h"
#include <utility>
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "shared/events/offer_button.h"
#include "shared/events/reward_row.h"
#include "ui/controls/countdown.h"

namespace game {

void DrawPackCell(Screen& screen, const Row& cell, const ValuePack& pack, Action buy) {
  const ct_recharge_super& cfg = *pack.cfg;
  const bool isSoldOut = !CanBuyPack(pack.data), hasScore = cfg.score > 0;
  const Row card = cell.At("res_anim");
  // A pack without a score counts as "gratis": sold out, it gets "gratis_grey".
  card.Skin("", fmt::format("{}{}", hasScore ? "ordinary" : "gratis", isSoldOut ? "_grey" : ""));
  card.Picture("pic_icon", cfg.ui);
  card.Show("ribbon", cfg.visible == 1);
  card.Show("first", cfg.rebate_percent > 0);
  card.Text("first/first_label", tr("loc_package_worth", cfg.rebate_percent));
  card.Text("desc_label", tr("loc_package_slogan"));
  card.Text("diamond_label", fmt::format("x{}", ToAmount(cfg.res_reward).count));
  card.Text("integral_label", hasScore ? fmt::format("+{}", cfg.score) : "");
  card.Text("number_label", tr("loc_package_limited", cfg.buy_nums - pack.data.buyCount));
  ShowTimeLeft(screen, card.At("time_label"),
               {.end = pack.data.endTime, .prefix = tr("loc_countdown") + " {C=#D9851F}"});
  ShowPackContents(card, "slider_prop", ParseRewardList(cfg.item_reward));
  ShowOfferButton(card.At("recharge_btn"), {.rechargeId = cfg.recharge_id}, isSoldOut);
  // The tap keeps the state from this drawing, so the cell has to be drawn again after a purchase.
  card.OnButton("chaozhi", [isSoldOut, buy = std::move(buy)] {
    if (!isSoldOut) buy();
  });
}

}  // namespace game
