/*
 * Chooses skin and caption of the button that buys an offer: a free text, a recharge price or a
 * price in resources.
 */
#include "events/pages/offer_button.h"
#include "core/text/localization.h"
#include "events/config_activity_model.h"
#include "ui/icons/cost_text.h"

namespace game {

std::string GetOfferTxt(const Offer& offer, std::string_view freeKey) {
  if (offer.IsFree()) return tr(freeKey);
  return offer.rechargeId > 0 ? GetRechargeCfgPriceTxt(offer.rechargeId) : GetResShowTxt2(offer.price);
}

void ShowOfferButton(const View& button, const Offer& offer, bool isSoldOut, const OfferLook& look) {
  // Sold out is tested first, so even a free offer turns grey.
  const std::string_view colour = isSoldOut ? "grey" : offer.IsFree() ? "green" : "yellow";
  // Without a `soldOutKey` a sold-out button still shows its price or free text.
  const bool saysSoldOut = isSoldOut && !look.soldOutKey.empty();
  button.Skin("", fmt::format("{}{}", colour, look.skins));
  button.Text("btn_label", saysSoldOut ? tr(look.soldOutKey) : GetOfferTxt(offer, look.freeKey));
}

}  // namespace game
