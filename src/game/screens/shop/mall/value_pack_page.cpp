/*
 * Shows value packs in a sideways list above the score bar of the base class. UpdateUI draws the
 * score as soon as the event has details, but fills the two lists only once HasMovedIn is true.
 * Each cell is drawn by the shared DrawPackCell, which gets a purchase action with the ids it
 * needs.
 */
#include "core/timeutils.h"
#include "records/events/data_offers.h"
#include "screens/shop/mall/pack_cell.h"
#include "screens/shop/mall/score_bar_page.h"

namespace game {
namespace {

struct Remembered {
  size_t barRow = 0;  // where the score bar begins
};
// Outlives the page, as the base class requires of the row it refers to.
Remembered& remembered = NewRecord<Remembered>();

/// Sells a row of packs, some of them for nothing.
class PageValuePack final : public ScoreBarPage {
 public:
  explicit PageValuePack(const ActivityPageContext& page) : ScoreBarPage(page, remembered.barRow) {
    ShowCountdown("time_label", timeutils::FormatDaysAndTime);
  }

 private:
  void UpdateUI() override {
    const auto& details = GetActivity().superGift;
    if (!details) return;
    DrawScore(details->score);
    if (!HasMovedIn()) return;
    packs_.Show(GetGiftTotalByActivityId(activityId));
    DrawScoreBar();
  }

  void DrawPack(const ValuePack& pack, const Row& cell) {
    // The ids are copied, so a tap does not depend on the pack that was passed in for drawing.
    DrawPackCell(*this, cell, pack,
                 [this, id = pack.cfg->id, rechargeId = pack.cfg->recharge_id] { Buy(id, rechargeId); });
  }

  /// Nothing is counted here: the mall fetches the event when the goods have come.
  void Buy(int64_t packId, int64_t rechargeId) const {
    // A pack without a recharge id costs nothing and is requested directly, past the payment.
    if (rechargeId == 0) return RequestFreePack(activityId, packId);
    RequestMoneyPay({.activityId = activityId, .rechargeType = RECHARGE_TYPE::RECHARGE_SUPER, .goodsId = packId},
                    rechargeId);
  }

  List<ValuePack> packs_{*this,
                         "slider_value_pack",
                         {.row = "value_pack_res_btn_activity.ani", .rowHeight = 140, .isSideways = true},
                         &PageValuePack::DrawPack};
};

[[maybe_unused]] const bool isRegistered = RegisterActivityPage<PageValuePack>(
    {.hub = WindowId::PayMall, .key = "value_pack", .layout = "value_pack_activity_ui.ani"});

}  // namespace
}  // namespace game
