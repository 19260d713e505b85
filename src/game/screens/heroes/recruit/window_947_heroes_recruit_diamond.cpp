/*
 * Offers two purchases of recruit tickets, one for each type of draw, and takes the diamonds for
 * them. Both rows are drawn from the current offer, which decides between the discounted and the
 * ordinary look. A tap leads to Buy, which checks the diamonds, asks the player, and checks the
 * price again before the request. The update event then redraws the rows with the new offer.
 */
#include "core/rounding.h"
#include "core/settings.h"
#include "core/text/localization.h"
#include "records/heroes/data_hero_recruit.h"
#include "records/player/data_resource.h"
#include "shared/dialogs/window_207_confirm_today_not_prompt.h"
#include "shared/icons/cost_text.h"
#include "shared/icons/reward_icons.h"
#include "ui/refreshing_popup.h"

namespace game {
namespace {

using enum RecruitType;

/// As the texts name it: the price in tenths of the full one.
int64_t GetDiscountFigure() { return static_cast<int64_t>(RoundDown(GetRecruitTicketPercentage() / 10)); }

// The price is fixed at the tap and is the one that the question names. If it was 150 at the tap
// and the offer has risen to 300 when the player agrees, nothing is sent, so nobody pays more than
// they agreed to.
void Buy(RecruitType type) {
  const int64_t price = GetRecruitTicketOffer(type).price;
  if (!HasEnough({ResourceIcon::Diamond, price})) return OpenWindow(WindowId::DiamondNotEnough);
  const Action buy = [=] {
    // The late reply to an earlier purchase may have ended the discount.
    if (GetRecruitTicketOffer(type).price == price) RequestRecruitTicket(type, price);
  };
  // Both types share this one setting, so turning the question off for the day turns it off for
  // both.
  ConfirmOncePerDay({.setting = PlayerKey("recruit_tip_time_"),
                     .content = tr("loc_recruit_item_buy_confirm", price, CountDraws(type)),
                     .onOK = buy,
                     .title = tr("loc_shop_buy_item_title")});
}

// The two skins have different labels. The discounted one shows the full price beside the reduced
// one and is finished there; the ordinary one puts the price on its confirm button.
void DrawPrice(const View& button, const RecruitTicketOffer& offer) {
  button.Skin("", offer.isDiscounted ? "discount" : "ordinary");
  if (offer.isDiscounted) {
    button.Text("diamond_btn/cost_label", offer.fullPrice);
    return button.Text("diamond_btn/number_label", offer.price);
  }
  button.Skin("confirm_btn", "yellow0");
  button.Text("confirm_btn/btn_label",
              fmt::format("{{T={}}}{}", GetResourcesIconPathByIdx(ResourceType::Diamond), offer.price));
}

void DrawOffer(const Row& node, RecruitType type) {
  const RecruitTicketOffer offer = GetRecruitTicketOffer(type);
  node.Show("banner", offer.isDiscounted);
  // The figure does not depend on the type of draw: a percentage of 50 reads as 5, and one of 85
  // as 8.
  node.Text("banner/banner_label", tr("loc_buy_recruit_item_first_off_slogan", GetDiscountFigure()));
  node.Show("discount", offer.isDiscounted);
  node.Text("discount/discount_label", tr("loc_buy_recruit_item_first_off_corner", GetDiscountFigure()));
  DrawPrice(node.At("btn_anim"), offer);
  const RewardEntry tickets{offer.tickets.id, offer.tickets.count};
  // Drawing the icon also returns the text for the label, so one call serves both.
  node.Text("prop_label", ShowRewardIcon(node, tickets, {.icon = "prop_anim", .button = "daoju"}));
  node.OnButton("queren", [type] { Buy(type); });
}

/// Sells the tickets of pool 2 for diamonds: those of one draw, cheaper once a day, and those of many.
class WindowHeroesRecruitDiamondLayer final : public RefreshingPopup<WindowBase> {
 public:
  WindowHeroesRecruitDiamondLayer() : RefreshingPopup("ui_5discount_commander_recruit.ani") {
    // This button belongs to the window and not to a row, so its type is fixed here. The rows set
    // up "queren" for themselves, with their own type.
    OnButton("zhekou", [] { Buy(Single); });
    RedrawOn({EVENT_TYPE::e_event_type_commander_recruit_updated});
  }

 private:
  void UpdateUI() override {
    Text("desc_label", tr("loc_buy_recruit_item_first_off", GetDiscountFigure()));
    DrawOffer(Row(At("res_anim1"), *this), Single);
    DrawOffer(Row(At("res_anim2"), *this), Multi);
  }
};

}  // namespace
REGISTER_WINDOW(HeroesRecruitDiamond, WindowHeroesRecruitDiamondLayer);

}  // namespace game
