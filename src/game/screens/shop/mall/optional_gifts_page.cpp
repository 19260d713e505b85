/*
 * Draws a mall page of up to four boxes, each with three fixed contents and some slots that the
 * player fills himself. The selected place is kept outside the page, and the contents, the price,
 * the slot picker and the purchase find their box through it. A tap on a slot opens a picker,
 * whose choice is sent as a request and followed by a redraw. Buy goes on to payment only once the
 * slots are filled. The score and its milestones are drawn by the base class.
 */
#include <utility>
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/events/data_offers.h"
#include "screens/shop/mall/score_bar_page.h"
#include "shared/events/offer_button.h"
#include "shared/icons/icons.h"
#include "shared/recruitment/window_1051_turn_table_widget.h"
#include "shared/tips/tips.h"
#include "ui/controls/countdown.h"

namespace game {
namespace {

struct Remembered {
  size_t barRow = 0;  // where the score bar begins
  // A place counted from 1, not a config id. It may point past the boxes of another event, which
  // SelectedPlace makes up for.
  int64_t box = 1;
};
// Lies outside the page, so a new page takes up the box and the bar position of the last one. The
// base class holds a reference to barRow.
Remembered& remembered = NewRecord<Remembered>();

constexpr int64_t boxCount = 4;
constexpr int64_t fixedPlaces = 3;  // diamonds, score and an item stand before the slots

int64_t CountIn(std::string_view amount) { return ToAmount(amount).count; }

void DrawFixedPlace(const View& place, const char* skin, int64_t count) {
  place.Skin("", skin);
  place.Text("number_label", count);
}

// A null `chosen` means an empty slot. Both marks are hidden then, so that neither stays on from a
// reward drawn in the same place before.
void DrawSlot(const View& icon, const RewardEntry* chosen) {
  if (chosen) {
    UpdateRewardIcon(icon, {chosen->rewardId, chosen->rewardCount, "reward"});
    return;
  }
  icon.Skin("", "insert");
  icon.Show("reddot", false);
  icon.Show("new", false);
}

/// Sells four boxes, whose slots the player fills before he buys one. Once the event is over it stays as it is.
class PageOptionalGift final : public ScoreBarPage {
 public:
  explicit PageOptionalGift(const ActivityPageContext& page) : ScoreBarPage(page, remembered.barRow) {
    // An event that is over, or has no box this month, writes none of them.
    for (const char* label : {"time_label", "residue_label", "buy_anim/btn_label"}) Text(label, "");
    Text("desc_label", tr("loc_optional_desc"));
    ShowCountdown("sale_time",
                  [](seconds left) { return tr("loc_optional_times", timeutils::FormatDaysAndTime(left)); });
    OnButton("box", {.count = boxCount, .node = "box_anim"}, [this](const Button& box) { Select(box.id); });
    OnButton("mai", [this] { Buy(); });
    OnButton("prop", [this] { ExplainFixedItem(); });
  }

 private:
  // The base class asks this on every tap on a milestone, so its rewards stop reacting together
  // with the boxes when the event ends.
  bool TakesTaps() const override { return GetActivityIsOpen(activityId); }

  /// Null for a place without one, and for all once the event is over.
  const ct_recharge_optional* FindBox(int64_t place) const {
    const std::vector<const ct_recharge_optional*> boxes = GetRechargeOptional(activityId);
    // Places count from 1 and the vector from 0: with two boxes, place 2 reads boxes[1] and place
    // 3 gives null. Callers have to pass at least 1.
    return TakesTaps() && place <= std::ssize(boxes) ? boxes[place - 1] : nullptr;
  }
  /// The choice may come from an event with more boxes.
  int64_t SelectedPlace() const { return FindBox(remembered.box) ? remembered.box : 1; }
  // Null only when the event is over or has no boxes. With 4 remembered and two boxes on offer,
  // place 1 is used, but the 4 itself is left as it is until the next tap on a box.
  const ct_recharge_optional* SelectedBox() const { return FindBox(SelectedPlace()); }

  void UpdateUI() override {
    if (!TakesTaps()) return;
    const OptionalGiftDetail& details = *GetActivity().optionalGift;
    Text("name_label", tr(GetCfg().title));
    // Emptied first, because the countdown is started only while time is left for the score.
    Text("time_label", "");
    if (timeutils::GetTimeLeft(details.scoreEndTime) > 0s)
      ShowTimeLeft(*this, At("time_label"), {.end = details.scoreEndTime});
    DrawScore(details.score);
    DrawScoreBar();
    for (int64_t place = 1; place <= boxCount; ++place) DrawBox(place);
    if (const ct_recharge_optional* box = SelectedBox()) {
      DrawContents(*box);
      DrawPrice(*box, details.details.find(box->id));
    }
  }

  void DrawBox(int64_t place) {
    const ct_recharge_optional* box = FindBox(place);
    const View node = At("box_anim", place);
    node.Show("", box != nullptr);
    if (!box) return;
    const bool isSoldOut = IsOptionalGiftSoldOut(activityId, *box);
    if (place == SelectedPlace())
      node.Skin("", isSoldOut ? "select_receive" : "select");
    else
      node.Skin("", isSoldOut ? "receive" : "ordinary");
    node.Skin("box", fmt::format("box{}", place));
    node.Text("rebate_anim/rebate_label", tr("loc_buyout_discount", box->rebate_percent));
    node.Text("receive_label", tr("loc_corps_war_button_soldout"));
  }

  void DrawContents(const ct_recharge_optional& box) {
    DrawFixedPlace(At("prop1"), "diamond", CountIn(box.res_reward));
    DrawFixedPlace(At("prop2"), "integral", box.score);
    DrawFixedPlace(At("prop3"), "box", CountIn(box.item_reward));
    const std::map<int64_t, RewardEntry> chosen = GetChosenRewards(activityId, box);
    // Slot 1 is drawn in prop4, behind the fixed places. The loop ends at the slots of this box or
    // at the last place the layout has, whichever comes first.
    for (int64_t slot = 1; slot <= box.select_num && Has(fmt::format("prop{}", fixedPlaces + slot)); ++slot) {
      const Row place(At("prop", fixedPlaces + slot), *this);
      DrawSlot(place.At("item1"), FindOrNull(chosen, slot));
      place.OnButton("item", [this, slot] { ChooseFor(slot); });
    }
  }

  void DrawPrice(const ct_recharge_optional& box, const OptionalGift* bought) {
    // Without a purchase record nothing has been bought: a limit of 5 shows 5, and after two
    // purchases 3.
    Text("residue_label", tr("loc_package_limited", box.buy_nums - (bought ? bought->buyCount : 0)));
    ShowOfferButton(At("buy_anim"), {box.recharge_id}, IsOptionalGiftSoldOut(activityId, box), {.skins = "_xc1"});
  }

  void Select(int64_t place) {
    // A tap on a place without a box, or after the end of the event, must not change what is
    // remembered.
    if (!FindBox(place)) return;
    remembered.box = place;
    Redraw();
  }

  void ExplainFixedItem() const {
    const ct_recharge_optional* box = SelectedBox();
    const std::vector<RewardEntry> items = ParseRewardList(box ? box->item_reward : "");
    // The list is empty without a selected box or without an item in it, and front() may not be
    // called on it then.
    if (!items.empty()) ShowRewardItemView(At("prop3"), items.front());
  }

  void Buy() const {
    const ct_recharge_optional* box = SelectedBox();
    // A sold out box ignores the tap silently, while one with empty slots tells the player what is
    // missing.
    if (!box || IsOptionalGiftSoldOut(activityId, *box)) return;
    if (!IsOptionalGiftFilled(activityId, *box)) return Inform("loc_optional_buy_tips");
    RequestMoneyPay({.activityId = activityId, .rechargeType = RECHARGE_TYPE::RECHARGE_OPTIONAL, .goodsId = box->id},
                    box->recharge_id);
  }

  /// A slot that only another box has is still on the screen. Filled, it would keep this box from ever being bought.
  void ChooseFor(int64_t slot) {
    const ct_recharge_optional* box = SelectedBox();
    if (!box || slot > box->select_num) return;
    const std::map<int64_t, RewardEntry> chosen = GetChosenRewards(activityId, *box);
    const RewardEntry* present = FindOrNull(chosen, slot);
    TurnTableWidgetParams picker;
    std::vector<OptionalChoice> choices;
    for (const OptionalGoods& goods : GetOptionalChoices(*box)) {
      // Taken before the goods are added, so the size of `choices` is their own index: the third
      // goods get 2. Only the reward id is compared, not the count.
      if (present && present->rewardId == goods.reward.rewardId) picker.itemIndexList.push_back(std::ssize(choices));
      picker.rewardList.push_back(goods.reward);
      choices.push_back({.giftId = box->id, .slot = slot, .goodsId = goods.goodsId});
    }
    // `choices` runs parallel to the picker's rewardList, so the picked index finds the goods to
    // request. The callback holds copies instead of the page. The picker is closed only when the
    // request has been answered, after the redraw.
    picker.callBack = [id = activityId, choices, redraw = ThenRedraw()](const auto& picked, Action close) {
      RequestActivityOptionalGift(id, choices.at(picked.at(0)), [redraw, close = std::move(close)] {
        redraw();
        close();
      });
    };
    OpenWindow(picker);
  }
};

// The initializer registers the page, and nothing needs to read the constant. The layout's name
// comes from the event's param1 column.
[[maybe_unused]] const bool isRegistered = RegisterActivityPage<PageOptionalGift>(
    {.hub = WindowId::PayMall, .key = "special_packs", .layoutIn = &ct_activity::param1});

}  // namespace
}  // namespace game
