/*
 * Builds a two-column table at each UpdateUI, the price text beside the score, with one line per
 * product in the order in which GetRechargeGoodsScore returns them, under the intro that the
 * opener passes in params.
 */
#include "screens/shop/mall/window_935_pay_score_tips.h"
#include "core/text/localization.h"
#include "host/globle_func.h"
#include "records/events/config_activity_model.h"
#include "shared/events/rule_list.h"
#include "ui/window.h"

namespace game {
namespace {

/// Lists every price with the score that it earns.
class WindowPayScoreTips final : public Window<PayScoreTipsParams> {
 public:
  WindowPayScoreTips() : Window(RuleList::windowLayout) {
    Title("loc_recharge_score_rules_title");
    ClosesOn("guanbi");
  }

 private:
  void UpdateUI() override {
    RuleTable table{.intro = params.descStr, .heading = {tr("loc_recharge_score_money"), tr("loc_recharge_score")}};
    for (const ct_recharge_goods* product : GetRechargeGoodsScore()) {
      // The price is looked up by the product's id, while the score is widened to int64_t for
      // FormatThousand.
      table.lines.push_back({GetRechargeCfgPriceTxt(product->id),
                             host::GlobleFunc::FormatThousand(static_cast<int64_t>(product->score))});
    }
    rules_.ShowTable(table);
  }

  RuleList rules_{*this};
};

}  // namespace
REGISTER_WINDOW(PayScoreTips, WindowPayScoreTips);

}  // namespace game
