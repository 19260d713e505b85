/*
 * Draws a mall page with a fixed number of places for diamond packs and starts the payment for the
 * pack whose button is tapped. Drawing and buying both find the pack by its place through
 * FindPack, so the number of the place is all that joins a button to its pack.
 */
#include "core/text/localization.h"
#include "records/events/data_offers.h"
#include "shared/events/activity_page.h"
#include "shared/icons/cost_text.h"

namespace game {
namespace {

constexpr int64_t placeCount = 6;
constexpr const char* placeNode = "diamond_mall_res";

/// Sells six packs of diamonds. The first purchase of each brings a bonus.
class PageDiamondMall final : public ActivityPage {
 public:
  explicit PageDiamondMall(const ActivityPageContext& page) : ActivityPage(page) {
    OnButton("queren", {.count = placeCount, .node = placeNode}, [this](const Button& place) { Buy(place.id); });
  }

 private:
  // Places count from 1 and the list from 0, so place 3 reads packs[2]. A place past the end of
  // the list gives null; a place below 1 must not be passed.
  const ct_recharge_mall* FindPack(int64_t place) const {
    const std::vector<const ct_recharge_mall*> packs = GetRechargeTotalCfg(activityId);
    return place <= std::ssize(packs) ? packs[place - 1] : nullptr;
  }

  void UpdateUI() override {
    for (int64_t place = 1; place <= placeCount; ++place) {
      const ct_recharge_mall* pack = FindPack(place);
      // With four packs, places 5 and 6 are hidden. Packs after the sixth have no place and are
      // not shown.
      At(placeNode, place).Show("", pack != nullptr);
      if (pack) DrawPack(*pack, At(placeNode, place));
    }
  }

  void DrawPack(const ct_recharge_mall& pack, const View& cell) const {
    cell.Text("name_label", tr(pack.name));
    cell.Text("diamond_label",
              fmt::format("{{T={}}}{}", GetResourcesIconPathByIdx(ResourceType::Diamond), pack.diamond_count));
    cell.Show("first", HasFirstPurchaseBonus(activityId, pack.id));
    cell.Text("first/first_label", tr("loc_first_recharge_double_label", pack.first_extra));
    cell.Text("recharge_btn/btn_label", GetRechargeCfgPriceTxt(pack.recharge_id));
  }

  void Buy(int64_t place) const {
    const ct_recharge_mall* pack = FindPack(place);
    // The list is read again at the tap, so a pack that was drawn may no longer be at this place.
    if (!pack) return;
    // The payment uses the same recharge_id from which DrawPack takes the price, so the two belong
    // together.
    RequestMoneyPay({.activityId = activityId, .rechargeType = RECHARGE_TYPE::RECHARGE_DIAMOND, .goodsId = pack->id},
                    pack->recharge_id);
  }
};

// The initialiser registers the page when the program starts; the variable itself is not read.
[[maybe_unused]] const bool isRegistered = RegisterActivityPage<PageDiamondMall>(
    {.hub = WindowId::PayMall, .key = "diamond_mall", .layout = "buy_diamond_mall_activity_ui.ani"});

}  // namespace
}  // namespace game
