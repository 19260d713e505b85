/*
 * Lists the gifts of one activity and sends a purchase when a row's button is pressed. A redraw
 * reads the gifts again and hands them to the list, which calls back to draw a row for each. The
 * price of a gift decides its label, its skin and its way of payment: a recharge id above 0 leads
 * to a money payment, anything else to a gift request.
 */
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/events/data_offers.h"
#include "records/events/payment.h"
#include "shared/events/activity_page.h"
#include "shared/events/offer_button.h"
#include "shared/events/reward_row.h"
#include "shared/icons/cost_text.h"

namespace game {
namespace {

using Gift = ActivityOffer<ct_activity_universal_gift>;

Offer OfferOf(const ct_activity_universal_gift& cfg) {
  return {.rechargeId = cfg.recharge_id, .price = ToAmount(cfg.price)};
}

/// Unlike other gifts, these may have several resources.
std::vector<RewardEntry> ContentsOf(const ct_activity_universal_gift& cfg) {
  // Both columns become one list, resources first, through a single parse. An empty column leaves
  // a bare separator at one end.
  return ParseRewardList(cfg.res_reward + "|" + cfg.item_reward);
}

std::string GetButtonText(const Offer& offer, bool isSoldOut) {
  // Free is tested first, so selling out rewords just the free label. A priced gift that is sold
  // out keeps its price and turns grey instead.
  if (offer.IsFree()) return tr(isSoldOut ? "loc_shop_item_name_month_card_reward_got" : "loc_free");
  return offer.rechargeId > 0 ? GetOfferTxt(offer) : GetPriceText(offer.price, {.red = AmountColor::SoftRed});
}

/// The gifts of a festival, for money, for a resource or for nothing.
class PageLimitGift final : public ActivityPage {
 public:
  explicit PageLimitGift(const ActivityPageContext& page) : ActivityPage(page) {
    ShowCountdown("giftpack_time", TimeLeftIn(timeutils::FormatTimePeriod4));
  }

 private:
  void UpdateUI() override {
    Text("giftpack_label", tr("loc_holiday_gift_desc"));
    gifts_.Show(GetLimitGifts(activityId));
  }

  void DrawGift(const Gift& gift, const Row& row) {
    const ct_activity_universal_gift& cfg = *gift.cfg;
    const View line = row.At("res_anim");
    line.Text("desc_label", tr(cfg.title));
    ShowRewardIcons(row, ContentsOf(cfg), rewardRowPlaces);
    // A buy_nums of 0 hides the counter. Otherwise it tells what is left: with 5 allowed and 2
    // bought, the text gets 3 and 5.
    line.Show("number_label", cfg.buy_nums != 0);
    line.Text("number_label", tr("loc_shop_limited", cfg.buy_nums - gift.buyCount, cfg.buy_nums));

    const Offer offer = OfferOf(cfg);
    const bool isPaid = offer.rechargeId > 0;
    line.Play("btn_anim", isPaid ? "Push" : "effect");
    line.Skin("btn_anim", gift.isSoldOut ? "grey0" : isPaid ? "yellow0" : "green0_effect");
    line.Text("btn_anim/btn_label", GetButtonText(offer, gift.isSoldOut));
    row.OnButton("queren", [this, isSoldOut = gift.isSoldOut, id = cfg.id, offer] {
      if (!isSoldOut) Buy(id, offer);
    });
  }

  /// Whether the player has the price is for the server to say.
  void Buy(int64_t giftId, const Offer& offer) const {
    if (offer.rechargeId > 0) {
      return RequestMoneyPay(
          {.activityId = activityId, .rechargeType = RECHARGE_TYPE::RECHARGE_LIMIT_GIFT, .goodsId = giftId},
          offer.rechargeId);
    }
    // Id and count must both be positive to make a price. Otherwise an empty Amount goes out, and
    // the callback leaves the city view alone.
    const bool costsResource = offer.price.id > 0 && offer.price.count > 0;
    RequestActivityGift({.activityId = activityId, .id = giftId, .count = 1}, costsResource ? offer.price : Amount{},
                        [costsResource] {
                          if (costsResource) PushEvent(host::EVENT_TYPE::e_event_ctype_refresh_maincity_ui);
                        });
  }

  List<Gift> gifts_{*this, "slider_giftpack", {.row = rowLayout.c_str(), .rowHeight = 77}, &PageLimitGift::DrawGift};
};

[[maybe_unused]] const bool isRegistered =
    RegisterActivityPage<PageLimitGift>({.hub = WindowId::ActivityMain2, .key = "giftpack"});

}  // namespace
}  // namespace game
