/*
 * Shows the tiers of a first purchase as tabs and their three days as boxes, and lets the player
 * pay or claim. The selected tab and day are the window's only state, and drawing, buying and
 * claiming go by them. Opening, a payment and a change of day all fetch the event again. Each
 * answer, like each selection, ends in RedrawOrClose, which either redraws or leaves when the
 * offer is gone.
 */
#include "screens/shop/mall/window_931_first_pay_activity.h"
#include <array>
#include <cmath>
#include "core/jump_func.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/events/data_offers.h"
#include "screens/events/activity_openers.h"
#include "screens/shop/mall/window_935_pay_score_tips.h"
#include "shared/icons/reward_icons.h"
#include "ui/controls/countdown.h"
#include "ui/texture_pool.h"
#include "ui/window.h"

namespace game {
namespace {

using Tier = ct_recharge_first;
using enum FirstRewardState;

// These match the numbered nodes of the layout. A fifth tier in the config would get no tab.
constexpr int64_t tierCount = 4, dayCount = 3;
// Each day has a column of its own in the config. Day 1 is at index 0, so readers subtract 1 from
// the day.
constexpr std::array specialRewardOfDay = {&Tier::special_reward_day1, &Tier::special_reward_day2,
                                           &Tier::special_reward_day3};
constexpr std::array rewardsOfDay = {&Tier::item_reward_day1, &Tier::item_reward_day2, &Tier::item_reward_day3};

/// Whether a single purchase buys the tier. Then `add_price` is the product, and otherwise the amount to recharge.
bool IsBoughtAtOnce(const Tier& tier) { return tier.recharge_type == 0; }

std::string GetTierValue(const Tier& tier) {
  // Here add_price holds a product id, whose price text is looked up. In the other kind it is an
  // amount, shown without its fraction: 30.9 gives 30.
  return IsBoughtAtOnce(tier) ? GetRechargeCfgPriceTxt(static_cast<int64_t>(tier.add_price))
                              : TextOf(std::floor(tier.add_price));
}

/// The midnight at which a day of a tier can be claimed.
milliseconds GetBeginOfDay(const FirstRechargeTab& bought, int64_t day) {
  // Day 1 is the day of purchase itself. Bought on the 10th at 15:00, day 1 began on the 10th at
  // 0:00, and day 3 begins on the 12th at 0:00, by the clock in which `time` is counted.
  return std::chrono::floor<std::chrono::days>(bought.time) + std::chrono::days(day - 1);
}

/// Four tiers of a first purchase, each of which pays out on three days. It closes when nothing is left in it.
class WindowFirstPayActivity final : public Window<FirstPayActivityParams> {
 public:
  WindowFirstPayActivity() : Window("popup_initial_recharge_activity.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    ClosesOn("guanbi");
    OnButton("queren", [this] { Act(); });
    OnButton("info", [] { OpenWindow(PayScoreTipsParams{.descStr = tr("loc_recharge_score_intro")}); });
    for (int64_t tab = 1; tab <= tierCount; ++tab) {
      TabAt(tab).OnButton("tag", [this, tab] { Select(tab, 1); });
      // A finger that slips off puts the tab back to the pose DrawTab gives to those not selected.
      // The selected tab keeps its own.
      TabAt(tab).OnButton("tag", Gesture::SlipOff, [this, tab] {
        if (tab != tabIndex_) TabAt(tab).Play("", "Push");
      });
    }
    for (int64_t day = 1; day <= dayCount; ++day)
      BoxAt(day).OnButton("baoxiang", [this, day] { Select(tabIndex_, day); });
    OnEvent(EVENT_TYPE::e_event_type_pay_success, [this] { Fetch(); });
    // A new day can turn a reward from Later into Claimable.
    OnEvent(EVENT_TYPE::e_event_type_span_day_time_stamp, [this] { Fetch(); });
  }

 private:
  Row TabAt(int64_t tab) { return {At("tag", tab).At("res_anim"), *this}; }
  Row BoxAt(int64_t day) { return {At("box", day).At("res_anim"), *this}; }

  const Tier* FindTier(int64_t tab) const {
    const std::vector<const Tier*> tiers = GetRechargeFirstCfg(params.actId);
    // Tabs count from 1. A tab beyond the configured tiers gives null and is hidden by DrawTab.
    return tab <= std::ssize(tiers) ? tiers[tab - 1] : nullptr;
  }
  FirstRewardState StateOf(const Tier& tier, int64_t day) const {
    return GetFirstRewardState(params.actId, tier.id, day);
  }

  void OnOpen() override {
    // Each opening begins at the first tier and day, not at the last selection.
    tabIndex_ = dayIndex_ = 1;
    Fetch();
  }

  void UpdateUI() override {
    for (int64_t tab = 1; tab <= tierCount; ++tab) DrawTab(tab);
    const Tier* tier = FindTier(tabIndex_);
    if (!tier) return;
    DrawTier(*tier);
    DrawRewards(*tier);
    DrawAction(*tier);
    for (int64_t day = 1; day <= dayCount; ++day) DrawBox(day, StateOf(*tier, day));
  }

  void DrawTab(int64_t tab) {
    const Tier* tier = FindTier(tab);
    const View node = TabAt(tab);
    node.Show("", tier != nullptr);
    if (!tier) return;
    bool hasClaimable = false;
    // The red dot stands for the whole tier: one claimable day of the three is enough, even if
    // another day is selected.
    for (int64_t day = 1; day <= dayCount; ++day) hasClaimable |= StateOf(*tier, day) == Claimable;
    node.Play("", tab == tabIndex_ ? "Release" : "Push");
    node.Text("name_label", tr(tier->tab_name, GetTierValue(*tier)));
    node.Show("reddot", hasClaimable);
  }

  void DrawTier(const Tier& tier) {
    const Activity* event = GetActivityByModuleId(ActivityType::firstpay);
    // Without the event's data the progress begins at 0. The fraction is cut off as in
    // GetTierValue, so both numbers of the progress text match in form.
    const double recharged = event ? std::floor(event->firstRecharge->addPrice) : 0;
    Picture("bg", tier.ui, CommanderTexPool);
    Text("name_label", tr(tier.title, GetTierValue(tier)));
    Text("desc_label", tr("loc_first_recharge_package_worth", tier.price_value));
    Show("integral_number_label", tabIndex_ != 1);
    Text("integral_number_label", tr("loc_first_recharge_progress", recharged, GetTierValue(tier)));
  }

  void DrawRewards(const Tier& tier) {
    const Row places(At("reward_anim"), *this);
    // The columns are picked by the selected day. The special reward has a place of its own,
    // hidden when the day has none, and the ordinary rewards fill up to four others.
    const std::vector<RewardEntry> special = ParseRewardList(tier.*specialRewardOfDay[dayIndex_ - 1]);
    places.Show("prop", !special.empty());
    if (!special.empty()) ShowRewardIcon(places.At("prop"), special.front());
    ShowRewardIcons(places, ParseRewardList(tier.*rewardsOfDay[dayIndex_ - 1]), {.place = "prop", .count = 4});
  }

  void DrawAction(const Tier& tier) {
    const View button = At("recharge_btn");
    const auto draw = [&](const char* skin, const char* key) {
      button.Skin("", skin);
      button.Text("btn_label", tr(key));
    };
    switch (StateOf(tier, dayIndex_)) {
      case NotBought:
        return draw("yellow_xc1",
                    IsBoughtAtOnce(tier) ? "loc_first_recharge_button_6yuan" : "loc_first_recharge_button_else");
      case Claimed: return draw("grey_xc1", "loc_shop_item_name_month_card_reward_got");
      case Claimable: return draw("green_xc1", "loc_report_button_2");
      case Later:
        // Only the skin is set here, as the label shows a countdown instead of a fixed text. It
        // ends when the selected day begins, counted from the time of purchase.
        button.Skin("", "blue_xc1");
        return ShowTimeLeft(*this, button.At("btn_label"),
                            {.end = GetBeginOfDay(*GetFirstPayTabData(params.actId, tier.id), dayIndex_)});
    }
  }

  void DrawBox(int64_t day, FirstRewardState state) {
    const View box = BoxAt(day);
    box.Play("", day == dayIndex_ ? "Release" : "Push");
    box.Skin("", state == Claimed ? "receive" : state == Claimable ? "unclaimed" : "ordinary");
    box.Text("receive_label", tr("loc_growth_fund_state_already_get"));
    box.Text("time_label", tr("loc_first_recharge_days", day));
  }

  void RedrawOrClose() {
    const ct_activity* offered = GetFirstPayCfg(/*isForced=*/true);
    // Asks anew whether a first purchase is still offered, since the last claim may have used it
    // up.
    if (!offered || !GetFirstActivityIsOpen(offered->activity_id)) return GoBack();
    Redraw();
  }
  Action ThenRedrawOrClose() {
    return WhileOpen([this] { RedrawOrClose(); });
  }

  void Fetch() override {
    // An event that is over is not requested any more, and the window closes at once.
    GetActivityIsOpen(params.actId) ? RequestActivityById(params.actId, ThenRedrawOrClose()) : GoBack();
  }

  // Switching a tab always passes day 1, while a day box keeps the tab. Nothing is fetched, but a
  // selection also closes the window if the offer has ended.
  void Select(int64_t tab, int64_t day) {
    tabIndex_ = tab;
    dayIndex_ = day;
    RedrawOrClose();
  }

  void Act() {
    const Tier* tier = FindTier(tabIndex_);
    if (!tier) return;
    const FirstRewardState state = StateOf(*tier, dayIndex_);
    if (state == Claimable) return Claim(tier->id);
    // Claimed and Later have nothing to do, so the tap ends here.
    if (state != NotBought) return;
    // Such a tier is reached by recharging an amount, so there is no single product to buy, and
    // the mall opens instead.
    if (!IsBoughtAtOnce(*tier)) return OpenPayShopView();
    RequestMoneyPay({.activityId = params.actId, .rechargeType = RECHARGE_TYPE::RECHARGE_FIRST, .goodsId = tier->id},
                    static_cast<int64_t>(tier->add_price));
  }

  /// The HUD's icon follows the fetched details, also when the window has been closed meanwhile.
  void Claim(int64_t tierId) {
    const Action onFetched = [redraw = ThenRedrawOrClose()] {
      redraw();
      PushEvent(EVENT_TYPE::e_event_type_update_home_activity_icon);
    };
    // The claim is followed by a fetch, and only its answer redraws. The event id is copied, so
    // this chain does not need the window.
    RequestGetReward({.actId = params.actId, .id = tierId, .index = dayIndex_},
                     [actId = params.actId, onFetched] { RequestActivityById(actId, onFetched); });
  }

  int64_t tabIndex_ = 1, dayIndex_ = 1;
};

// Lets a jump open this window with the event's id, read under the key "actId".
[[maybe_unused]] const bool isJumpTarget = RegisterJumpTarget(
    WindowId::FirstPayActivity, "actId", [](int64_t id) { OpenWindow(FirstPayActivityParams{.actId = id}); });

}  // namespace
REGISTER_WINDOW(FirstPayActivity, WindowFirstPayActivity);

}  // namespace game
