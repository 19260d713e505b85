/*
 * Shows one gift per page, with a row of dots that marks the page. The selection is kept as a
 * gift's id, and UpdateUI follows it through each new list, scrolls to its place and draws the
 * dots from that place. The arrows change the selection, while pushes, purchases and expiry come
 * in as events; all of them end in RedrawOrClose, which leaves the window when no gift remains.
 */
#include <numeric>
#include "core/text/localization.h"
#include "records/events/data_offers.h"
#include "shared/icons/reward_icons.h"
#include "ui/controls/countdown.h"
#include "ui/lists/list_scroll.h"
#include "ui/lists/selection.h"
#include "ui/texture_pool.h"
#include "ui/window.h"

namespace game {
namespace {

// It is both the length of a dot's row and the factor in CentreDots, so that the list is just as
// wide as its dots.
constexpr double dotWidth = 13;

/// Lets the list at the node be as wide as its dots, in the middle of where it stands.
void CentreDots(const View& node, size_t count) {
  constexpr double height = 20, margins = 100;
  // Five dots take 5 * 13 = 65, so the list starts at -32.5 from the node. A long row is cut to
  // the safe area less 100.
  const double width = std::min(dotWidth * static_cast<double>(count), GetSafeAreaSize().width - margins);
  PlaceList(node, {-width / 2, -height / 2}, {width, height});
}

// Both ids are needed: goodsId is the id of the opened gift itself, and rechargeId names the price
// from its configuration.
void Buy(int64_t goodsId, int64_t rechargeId) {
  RequestMoneyPay({.rechargeType = RECHARGE_TYPE::RECHARGE_CONDITION_GIFT, .goodsId = goodsId}, rechargeId);
}

/// Offers the gifts that a condition has opened, a page for each. It closes when the last is sold out or over.
class WindowConditionGiftLayer final : public WindowBase {
 public:
  WindowConditionGiftLayer() : WindowBase("popup_trigger_gift_pack_activity.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    OnButton("xia", [this] { TurnPage(+1); });
    OnButton("shang", [this] { TurnPage(-1); });
    OnEvent(EVENT_TYPE::e_event_type_condition_gift_push, [this] { RedrawOrClose(); });
    OnEvent(EVENT_TYPE::e_event_type_update_home_activity_icon, [this] { RedrawOrClose(); });
  }

 private:
  void OnOpen() override {
    // Forgets the page of the last visit before the first drawing.
    shown_ = {};
    RedrawOrClose();
  }

  void Fetch() override { RedrawOrClose(); }

  void UpdateUI() override {
    const std::vector<ConditionGift> gifts = GetConditionGiftData();
    // Must come before ScrollTo and the drawing of the dots, since both read the position that
    // results from it.
    shown_.Follow(gifts, &ConditionGift::id);
    gifts_.Show(gifts);
    gifts_.ScrollTo(shown_.Position());
    // The dots need no data but their place, so their list is simply 0, 1, 2 and so on, one for
    // each gift.
    std::vector<size_t> places(gifts.size());
    std::iota(places.begin(), places.end(), 0);
    CentreDots(At("slider_dot"), places.size());
    dots_.Show(places);
  }

  void DrawGift(const ConditionGift& gift, const Row& sheet) {
    const ct_recharge_condition_gift& cfg = Table<ct_recharge_condition_gift>().at(gift.giftId);
    sheet.Picture("bg_trigger_gift_pack", cfg.image_bg);
    // Hidden when there is no image; the picture is set only if one is configured.
    sheet.Show("role_trigger_gift_pack", !cfg.image_icon.empty());
    if (!cfg.image_icon.empty()) sheet.Picture("role_trigger_gift_pack", cfg.image_icon, CommanderTexPool);
    sheet.Text("name_label", tr(cfg.content_main));
    sheet.Text("desc_label", tr(cfg.content_sub, cfg.price_value));
    // What is left to buy: with maxNum 3 and buyNum 1 the label is given 2.
    sheet.Text("number_label", tr("loc_package_limited", gift.maxNum - gift.buyNum));
    sheet.Text("rebate_anim/rebate_label", tr("loc_buyout_discount", cfg.rebate_percent));
    sheet.Text("recharge_btn/btn_label", GetRechargeCfgPriceTxt(cfg.recharge_id));
    // The end is reckoned from the gift's own start, so gifts opened at different times each run
    // out on their own.
    ShowTimeLeft(*this, sheet.At("time_label"), {.end = gift.startAt + gift.duration, .key = "loc_badarmy_time_left"});
    ShowRewardStrip(sheet, "slider_prop", GetRewardListByCfg(cfg), {.iconWidth = 55});
    sheet.OnButton("queren", [id = gift.id, rechargeId = cfg.recharge_id] { Buy(id, rechargeId); });
    sheet.OnButton("guanbi", [this] { GoBack(); });
  }

  void DrawDot(size_t place, const Row& dot) { dot.Skin("", place == shown_.Position() ? "select" : "ordinary"); }

  void OnSecond() override {
    // Acts only when gifts have gone or none was drawn. A larger number is left to the push event,
    // which redraws by itself.
    if (!gifts_.Items().empty() && GetConditionGiftData().size() >= gifts_.Items().size()) return;
    PushEvent(EVENT_TYPE::e_event_type_update_home_activity_icon);
  }

  void RedrawOrClose() { GetConditionGiftData().empty() ? GoBack() : Redraw(); }

  void TurnPage(int64_t step) {
    const std::vector<ConditionGift>& gifts = gifts_.Items();
    if (gifts.empty()) return GoBack();  // the last one ran out just before it was drawn
    // Position() is unsigned, so it is cast before the step is added; otherwise -1 from the first
    // page would wrap to a huge number.
    const int64_t count = std::ssize(gifts), next = static_cast<int64_t>(shown_.Position()) + step;
    // Adding count keeps the remainder from being negative. With three gifts, back from page 0
    // gives (-1 + 3) % 3 = 2, the last; on from page 2 gives (3 + 3) % 3 = 0, the first.
    shown_.Select(gifts[(next + count) % count].id);
    RedrawOrClose();
  }

  List<ConditionGift> gifts_{
      *this,
      "slider",
      {.row = "popup_trigger_gift_pack_activity_res.ani", .rowHeight = 580, .isSideways = true, .canScroll = false},
      &WindowConditionGiftLayer::DrawGift};
  List<size_t> dots_{*this,
                     "slider_dot",
                     {.row = "popup_trigger_gift_pack_activity_dot.ani",
                      .rowHeight = dotWidth,
                      .isSideways = true,
                      .canScroll = false},
                     &WindowConditionGiftLayer::DrawDot};
  Selection<int64_t> shown_;  // one that is pushed meanwhile doesn't slip under the player's finger
};

}  // namespace
REGISTER_WINDOW(ConditionGift, WindowConditionGiftLayer);

}  // namespace game
