/*
 * Shows the player's level with the progress to the next one, a daily box, and the privileges and
 * gift of a level that can be paged through. Two levels are at work: the reached one comes from
 * the activity and drives the progress and the locks, and the browsed one is kept in a record
 * outside the page. Paging changes the browsed level and then redraws. A tick each second renews
 * just the box label, which counts down after a claim.
 */
#include <cmath>
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "host/globle_func.h"
#include "records/events/config_activity_model.h"
#include "records/events/payment.h"
#include "screens/events/activity_openers.h"
#include "screens/shop/mall/window_935_pay_score_tips.h"
#include "shared/events/activity_page.h"
#include "shared/events/offer_button.h"
#include "shared/icons/reward_icons.h"
#include "ui/controls/progress_bar.h"
#include "ui/lists/list_scroll.h"

namespace game {
namespace {

// A type of its own, so that the record made from it below is distinct from those of other
// choices.
struct BrowsedLevel : HubChoice {};
BrowsedLevel& browsedLevel = NewRecord<BrowsedLevel>();

using host::GlobleFunc::FormatThousand;
using Privilege = const ct_vip_level*;

void DrawPrivilege(const Privilege& privilege, const Row& row) {
  // Without a second part, the description gets an empty value instead of reading past the end.
  const std::vector<std::string> buff = split(privilege->buff, ",");  // its type and its value
  row.Text("new_label", tr("loc_server_new"));
  row.Skin("", privilege->is_new == 1 ? "new" : "ordinary");
  row.Text("privilege_label", tr(privilege->desc, buff.size() > 1 ? buff[1] : ""));
}

/// The level that the player's purchases have earned, a box a day, and the privileges and the gift of each level.
class PageVip final : public ActivityPage {
 public:
  explicit PageVip(const ActivityPageContext& page) : ActivityPage(page) {
    // UpdateUI returns early until the level data is there, so the labels are blanked here to keep
    // the layout's own texts from showing.
    for (const char* label : {"vip_label", "recharge_number_label", "bonusbox_anim/reward_label", "res_anim/vip_label",
                              "res_anim/prop_label", "res_anim/unlocked_label", "res_anim/number_label"}) {
      Text(label, "");
    }
    OnButton("lingqu", [this] { ClaimBox(); });
    OnButton("goumai", [this] { BuyGift(); });
    OnButton("shang", [this] { Browse(-1); });
    OnButton("xia", [this] { Browse(+1); });
    OnButton("chongzhi", [] { OpenPayShopView(); });
    OnButton("vip", [] { OpenWindow(PayScoreTipsParams{.descStr = tr("loc_recharge_score_intro")}); });
  }

 private:
  const VipDetail& Vip() const { return *GetActivity().vip; }
  // Falls back to the player's own level as long as no browsed level is stored.
  int64_t Browsed() const { return browsedLevel.Get(*this).value_or(Vip().level); }

  /// From the first look on, the browsed level stays where it is, also when the player's rises.
  void OnFetched() override {
    if (GetActivity().vip) browsedLevel.Set(*this, Browsed());
  }

  void UpdateUI() override {
    if (!GetActivity().vip) return;
    DrawBox();
    // The reached level goes to the progress display, the browsed one to the gift. Either part is
    // skipped if the table lacks its level.
    if (const ct_vip* reached = GetVipByLevel(Vip().level)) DrawLevel(*reached);
    DrawPrivileges();
    if (const ct_vip* browsed = GetVipByLevel(Browsed())) DrawGift(*browsed);
  }

  void OnSecond() override {
    if (GetActivity().vip) DrawBoxLabel();
  }

  void DrawBox() const {
    Skin("bonusbox_anim", Vip().todayAward ? "ordinary" : "receive");
    // A claimed box is held still, an unclaimed one keeps playing its effect.
    Vip().todayAward ? Hold("bonusbox_anim", "Push", 0) : KeepPlaying("bonusbox_anim", "effect");
    DrawBoxLabel();
  }

  void DrawBoxLabel() const {
    const seconds untilTomorrow = timeutils::GetTimeLeft(timeutils::GetSpanDayTimeStamp(timeutils::Now()));
    Text("bonusbox_anim/reward_label",
         Vip().todayAward ? timeutils::FormatDaysAndTime(untilTomorrow) : tr("loc_achievement_claim"));
  }

  void DrawLevel(const ct_vip& reached) const {
    constexpr double barWidth = 292;
    // Spending is rounded up to whole points, so 1499.5 counts as 1500. If the level starts at
    // 1000 and the next at 3000, the player has gained 500 of 2000 and needs 1500 more. A total
    // below the level's start counts as 0 gained.
    const auto points = static_cast<int64_t>(std::ceil(Vip().totalPrice));
    const int64_t gained = std::max<int64_t>(points - reached.exp, 0);
    // No row for the next level means the top is reached. There is then no span to measure, and
    // the method returns before the bar.
    const ct_vip* next = GetVipByLevel(reached.id + 1);
    KeepPlaying("grade_anim", reached.anim);
    Text("grade_anim/lv_label", reached.id);
    if (!next) {
      Text("vip_label", tr("loc_vip_level_max"));
      return Text("recharge_number_label", FormatThousand(gained) + "/-");
    }
    const int64_t span = next->exp - reached.exp;
    Text("vip_label", tr("loc_vip_next_level_tips", FormatThousand(next->exp - points), next->id));
    Text("recharge_number_label", FormatThousand(gained) + "/" + FormatThousand(span));
    DrawProgressBar(At("progress_bar"), barWidth, gained, span);
  }

  // The browsed level

  bool CanBrowseDown() const { return Browsed() > 0; }
  // The limit is the show_level of the reached level, which need not equal that level. With a
  // show_level of 8, level 7 may still go up and level 8 may not.
  bool CanBrowseUp() const {
    const ct_vip* reached = GetVipByLevel(Vip().level);
    return reached && Browsed() < reached->show_level;
  }

  void Browse(int64_t step) {
    // Tests the limits again, so a press beyond either end changes nothing.
    if (!(step < 0 ? CanBrowseDown() : CanBrowseUp())) return;
    browsedLevel.Set(*this, Browsed() + step);
    // The lists belong to the level just left, so they are reset before the redraw fills them with
    // the new one.
    BeginListsAnew(At("res_anim"));
    Redraw();
  }

  // Just the privileges are raised to level 1. The arrows and the gift still follow the browsed
  // level, which can be 0.
  void DrawPrivileges() {
    const int64_t level = std::max<int64_t>(Browsed(), 1);  // level 0 has none, and shows what the first would bring
    Text("res_anim/vip_label", tr("loc_vip_privilege", level));
    Show("page_up", CanBrowseDown());
    Show("page_down", CanBrowseUp());
    privileges_.Show(GetVipBuffByLevel(level));
  }

  // Reaching a level opens its gift: at level 3, gift 3 is open and gift 4 is locked.
  bool IsLocked(const ct_vip& gift) const { return gift.id > Vip().level; }
  bool IsSoldOut(const ct_vip& gift) const { return Vip().gifts.get(gift.id) >= gift.buy_nums; }

  void DrawGift(const ct_vip& gift) {
    const View panel = At("res_anim");
    panel.Skin("", IsLocked(gift) ? "unlocked" : "ordinary");
    panel.Text("prop_label", tr("loc_vip_package", gift.id));
    if (IsLocked(gift))
      panel.Text("unlocked_label", tr("loc_vip_package_buy_tips", gift.id));
    else
      panel.Text("number_label", tr("loc_vip_package_buy_limited", Vip().gifts.get(gift.id), gift.buy_nums));
    // The button reflects selling out but not the lock, so BuyGift has to refuse a locked gift
    // itself.
    ShowPayButton(panel.At("recharge_btn"), gift.recharge_id, IsSoldOut(gift), {.skins = "_xc1"});
    giftContents_.Show(GetRewardListByCfg(gift));
  }

  void BuyGift() const {
    const ct_vip* gift = GetVipByLevel(Browsed());
    if (!gift || IsLocked(*gift) || IsSoldOut(*gift)) return;
    RequestMoneyPay({.activityId = activityId, .rechargeType = RECHARGE_TYPE::RECHARGE_VIP, .goodsId = gift->id},
                    gift->recharge_id);
  }

  // The flag is set in the local record by the request's callback, and then the redraw swaps the
  // claim text for the countdown. The callback holds the id and a redraw action, not the page, and
  // skips the flag if the record is gone.
  void ClaimBox() {
    if (Vip().todayAward) return;
    RequestGetReward({.actId = activityId}, [id = activityId, redraw = ThenRedraw()] {
      if (VipDetail* vip = EditActivity(id, &Activity::vip)) vip->todayAward = true;
      redraw();
    });
  }

  List<Privilege> privileges_{
      *this, "res_anim/slider_vip", {.row = "vip_activity_privilege_res.ani", .rowHeight = 32}, DrawPrivilege};
  List<RewardEntry> giftContents_{
      *this, "res_anim/slider_prop", {.row = "special_sale_reward_prop_res_btn.ani", .rowHeight = 32}, DrawNamedReward};
};

[[maybe_unused]] const bool isRegistered =
    RegisterActivityPage<PageVip>({.hub = WindowId::WelfareMain, .key = "vip", .layout = "vip_activity_ui.ani"});

}  // namespace
}  // namespace game
