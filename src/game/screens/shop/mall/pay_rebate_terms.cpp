/*
 * Writes the same six localized texts into whichever window it is given, which therefore needs
 * labels of these names in its layout.
 */
#include "screens/shop/mall/pay_rebate_terms.h"
#include "core/text/localization.h"

namespace game {

void WriteRebateTerms(const View& window) {
  window.Text("reward_label1", tr("loc_recharge_back_title1"));
  window.Text("reward_label2", tr("loc_recharge_back_title2"));
  window.Text("desc_label", tr("loc_recharge_back_hero_alias"));
  window.Text("name_label", tr("loc_recharge_back_hero_name"));
  window.Text("car_label", tr("loc_recharge_back_hero_weapon"));
  window.Text("tips_label", tr("loc_recharge_back_tips"));
}

}  // namespace game
