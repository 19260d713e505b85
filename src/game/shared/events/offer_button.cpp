/*
 * Draws the button of an offer or of a purchase by recharge id. Both entry points choose a colour
 * and a price text, then share one helper that lets the sold-out state override them.
 */
#include "shared/events/offer_button.h"
#include "core/text/localization.h"
#include "records/events/config_activity_model.h"
#include "shared/icons/cost_text.h"

namespace game {
namespace {

void DrawButton(const View& button, std::string_view colour, const std::string& price, bool isSoldOut,
                const OfferLook& look) {
  button.Skin("", fmt::format("{}{}", isSoldOut ? "grey" : colour, look.skins));
  // A sold-out button still shows its price when the look names no text for that state.
  button.Text("btn_label", isSoldOut && !look.soldOutKey.empty() ? tr(look.soldOutKey) : price);
}

}  // namespace

std::string GetOfferTxt(const Offer& offer, std::string_view freeKey) {
  // Tested before the recharge id, so a free offer shows the free text even if it has one.
  if (offer.IsFree()) return tr(freeKey);
  return offer.rechargeId > 0 ? GetRechargeCfgPriceTxt(offer.rechargeId)
                              : GetPriceText(offer.price, {.red = AmountColor::Red, .marksResources = false});
}

void ShowOfferButton(const View& button, const Offer& offer, bool isSoldOut, const OfferLook& look) {
  DrawButton(button, offer.IsFree() ? "green" : "yellow", GetOfferTxt(offer, look.freeKey), isSoldOut, look);
}

void ShowPayButton(const View& button, int64_t rechargeId, bool isSoldOut, const OfferLook& look) {
  DrawButton(button, "yellow", GetRechargeCfgPriceTxt(rechargeId), isSoldOut, look);
}

}  // namespace game
