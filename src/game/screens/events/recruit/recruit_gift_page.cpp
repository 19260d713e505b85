// The last tab of both limited recruit events. Each has a table of gifts, with the same columns.
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/events/config_activity_model.h"
#include "records/events/data_activity_recruit.h"
#include "records/player/data_resource.h"
#include "screens/events/recruit/recruit_event_window.h"
#include "screens/shop/store/window_962_buy_many.h"
#include "shared/events/offer_button.h"
#include "shared/icons/reward_icons.h"

namespace game {
namespace {

// Values of the buy_type column. Buy caps the count by what is left for anything but Unlimited,
// and DescribeLimit has a text for the two limited kinds alone.
enum BuyType { Unlimited = 0, PerEvent = 1, PerDay = 2 };

// Cfg is the row type of the event's gift table, and the reader passed in supplies its rows, so
// both events share one page. A table has to offer the columns that are read here; rebate_percent
// may be absent.
template <class Cfg> class PageRecruitGifts final : public RecruitEventPage {
 public:
  using Gift = ActivityOffer<Cfg>;
  using ReadGifts = std::vector<Gift> (*)(int64_t activityId);

  PageRecruitGifts(RecruitEventWindow& window, const ListLayout& rows, ReadGifts read)
      : RecruitEventPage(window), read_(read), gifts_(*this, "slider_time_gift", rows, &PageRecruitGifts::DrawGift) {
    ShowCountdown("time_gift_label", "loc_activity_gift_title_ss");
  }

 private:
  // A recharge id above zero sends Buy to an order; otherwise the price counts, in diamonds.
  static Offer OfferOf(const Cfg& cfg) { return {cfg.recharge_id, ToAmount(cfg.price)}; }
  // With buy_nums 5 and buyCount 2 this gives 3. It has no meaning for an Unlimited gift, so
  // callers look at buy_type first.
  static int64_t CountLeft(const Gift& gift) { return gift.cfg->buy_nums - gift.buyCount; }

  static std::string DescribeLimit(const Gift& gift) {
    switch (gift.cfg->buy_type) {
      case PerEvent: return tr("loc_activity_gift_activity_limited", CountLeft(gift));
      case PerDay: return tr("loc_activity_gift_daily_limited", CountLeft(gift));
      default: return "";
    }
  }

  // Reads the gifts anew on each redraw, so the counts and the sold-out state come from the
  // records and not from a copy kept here.
  void UpdateUI() override { gifts_.Show(read_(activityId)); }

  void DrawGift(const Gift& gift, const Row& row) {
    const Cfg& cfg = *gift.cfg;
    row.Text("desc_label", tr(cfg.title));
    row.Text("number_label", DescribeLimit(gift));
    // Decided at compile time: for a table without this column the block drops out, and the rebate
    // nodes of the row are left alone.
    if constexpr (requires { cfg.rebate_percent; }) {
      row.Show("rebate_anim", cfg.rebate_percent > 0);
      row.Text("rebate_anim/rebate_label", tr("loc_activity_gift_slogan", cfg.rebate_percent));
    }
    ShowRewardStrip(row, "slider_prop", GetRewardListByCfg(cfg));

    const Offer offer = OfferOf(cfg);
    // Sold out is asked first, so a free gift that was already taken shows "receive" and not
    // "collect".
    row.Skin("btn_anim", gift.isSoldOut ? "receive" : offer.IsFree() ? "collect" : "recharge");
    row.Text("btn_anim/btn_label", gift.isSoldOut ? tr("loc_growth_fund_dimond_back") : GetOfferTxt(offer));
    row.Text("btn_anim/desc_label", tr("loc_growth_fund_button_already_buy"));
    // The handler takes its own copy of the gift, because it runs long after this call and its
    // reference. A sold-out gift gets no handler.
    if (!gift.isSoldOut) row.OnButton("queren", [this, gift] { Buy(gift); });
  }

  // Takes one of three ways: an order for a recharge, an immediate request for a free gift, or a
  // window that asks how many to buy for diamonds.
  void Buy(const Gift& gift) {
    const Offer offer = OfferOf(*gift.cfg);
    if (offer.rechargeId > 0) return OrderRecruitEventGift(activityId, gift.cfg->id, offer.rechargeId);
    // Shared by the free and the diamond way. The second argument is the total price: 3 gifts at
    // 50 diamonds pass 150.
    const auto take = WhileOpen([this, id = gift.cfg->id, diamonds = offer.price.count](int64_t count) {
      RequestRecruitEventGift({.activityId = activityId, .id = id, .count = count}, count * diamonds, ThenRefresh());
    });
    if (offer.IsFree()) return take(1);

    constexpr int64_t mostAtOnce = 99;
    const bool hasLimit = gift.cfg->buy_type != Unlimited;
    // The window that asks for the count shows one item, so the first reward stands for the whole
    // gift; a gift without rewards passes id 0.
    const std::vector<RewardEntry> rewards = GetRewardListByCfg(*gift.cfg);
    // With 5 allowed and 2 bought, maxCount and residueTimes are both 3. An unlimited gift passes
    // 99 and -1.
    OpenWindow(BuyManyParams{.goods = {rewards.empty() ? 0 : rewards.front().rewardId, 1},
                             .price = {ResourceIcon::Diamond, offer.price.count},
                             .maxCount = hasLimit ? CountLeft(gift) : mostAtOnce,
                             .residueTimes = hasLimit ? CountLeft(gift) : -1,
                             .callback = take});
  }

  const ReadGifts read_;
  List<Gift> gifts_;
};

}  // namespace

std::shared_ptr<Screen> MakeActivitySSGiftPage(RecruitEventWindow& window) {
  constexpr ListLayout rows{.row = "ss_time_gift_res.ani", .rowHeight = 75};
  return std::make_shared<PageRecruitGifts<ct_recharge_ss_gift>>(window, rows, GetActivitySSGift);
}

std::shared_ptr<Screen> MakeActivitySSSGiftPage(RecruitEventWindow& window) {
  constexpr ListLayout rows{.row = "sss_time_gift_res.ani", .rowHeight = 78};
  return std::make_shared<PageRecruitGifts<ct_activity_universal_gift>>(window, rows, GetActivitySSSGift);
}

}  // namespace game
