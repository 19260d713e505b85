#include "core/text/localization.h"
#include "records/events/activity_lists.h"
#include "records/events/payment.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/events/activity_page.h"
#include "shared/events/offer_button.h"
#include "shared/events/reward_row.h"

namespace game {
namespace {

using Gift = ct_activity_inifite_cheque;

constexpr std::string_view board = "res_anim_cheque";
constexpr int64_t slots = 6, slotsInSight = 3;

/// A chain of gifts that are taken one after the other. The board has two halves: one is in sight, and the other holds
/// the next group, to which it slides when the player gets there.
class PageCheque final : public ActivityPage {
 public:
  explicit PageCheque(const ActivityPageContext& page) : ActivityPage(page) {
    Hold(board, "res1", 0);
    OnButton("xinxi", ShowsRules("loc_infinite_cheque_info"));
  }

 private:
  const Gift* Current() const { return Table<Gift>().row(GetActivity().infiniteCheque->cfgId); }

  /// The group that was left is drawn once more, so that the player sees it go.
  void OnFetched() override {
    const Gift* current = Current();
    if (!current) return;
    const bool hasMovedOn = group_ && *group_ != current->group_id;
    const int64_t firstGroup = hasMovedOn ? *group_ : current->group_id;
    group_ = current->group_id;

    gifts_ = GetActivityCheque(activityId);
    std::erase_if(gifts_, [&](const Gift* gift) { return gift->group_id < firstGroup; });
    firstSlot_ = showsSecondHalf_ ? slotsInSight : 0;
    if (!hasMovedOn || std::ssize(gifts_) <= slotsInSight) return;
    Play(board, showsSecondHalf_ ? "res2" : "res1");
    showsSecondHalf_ = !showsSecondHalf_;
  }

  void UpdateUI() override {
    Text("name_label_cheque", tr(GetCfg().title));
    Text("desc_label_cheque", tr(GetCfg().content_main));
    for (int64_t index = 0; index < std::min<int64_t>(std::ssize(gifts_), slots); ++index)
      DrawGift(*gifts_[index], Row(At(board).At("res_anim", (firstSlot_ + index) % slots + 1), *this));
  }

  ClaimState StateOf(const Gift& gift) const {
    const Gift* current = Current();
    if (!current) return ClaimState::NotReached;
    return ToClaimState(gift.order <= current->order,
                        gift.order < current->order || GetActivity().infiniteCheque->claimed);
  }

  void DrawGift(const Gift& gift, const Row& slot) {
    const ClaimState state = StateOf(gift);
    slot.Text("name_label", tr(gift.title));
    ShowOfferButton(slot.At("recharge_btn"), {.rechargeId = gift.recharge_id}, state == ClaimState::Claimed,
                    {.skins = "_xc1", .freeKey = "loc_activity_gift_name_1"});
    slot.Show("lock", state == ClaimState::NotReached);
    slot.Skin("", gift.skin);
    ShowPackContents(slot, "slider", GetRewardListByCfg(gift));
    slot.OnButton("chongzhi", [this, gift] { Take(gift); });
  }

  void Take(const Gift& gift) const {
    const ClaimState state = StateOf(gift);
    if (state == ClaimState::Claimed) return Inform("loc_infinite_claimed_tips");
    if (state == ClaimState::NotReached) return Inform("loc_infinite_unlock_tips");
    if (gift.recharge_id == 0) return RequestGetReward({.actId = activityId, .id = gift.id});
    RequestMoneyPay(
        {.activityId = activityId, .rechargeType = RECHARGE_TYPE::RECHARGE_INFINITE_CHEQUE, .goodsId = gift.id},
        gift.recharge_id);
  }

  std::optional<int64_t> group_;  // of the current gift, as it was last fetched
  std::vector<const Gift*> gifts_;
  int64_t firstSlot_ = 0;  // of the first of them, from 0
  bool showsSecondHalf_ = false;
};

[[maybe_unused]] const bool isRegistered =
    RegisterActivityPage<PageCheque>({.hub = WindowId::ActivityMain2, .key = "infinite_cheque"});

}  // namespace
}  // namespace game
