/*
 * Keeps a list of the rebates still to be claimed and shows one of them under each tab. ListKinds
 * reads that list anew, goes back to the first tab and either redraws or closes; it runs on
 * opening, after a claim and when a fetch finds another list. Tabs count from 1 and kinds_ from 0,
 * and Shown() translates between them. Percentage, hero and item come from the battle
 * configuration, the diamonds from gPromptData.
 */
#include <cmath>
#include "core/config_data_model.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/player/data_prompt.h"
#include "records/shop/data_pay_rebate.h"
#include "screens/shop/mall/pay_rebate_terms.h"
#include "shared/heroes/hero_icon.h"
#include "shared/heroes/hero_tips.h"
#include "shared/icons/icons.h"
#include "shared/tips/tips.h"
#include "tables/ct_hero.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t tabCount = 2;
constexpr int64_t percentageRow = 236, giftHeroRow = 237, giftItemRow = 238;  // of ct_battle_config

// The configured value is text, so it is turned into a number here; it serves as the key into
// ct_hero.
int64_t GetGiftHero() { return ToNumber(GetBattleCfgValue(giftHeroRow)); }
RewardEntry GetGiftItem() { return {ToNumber(GetBattleCfgValue(giftItemRow)), 1, "reward"}; }

/// Hands out the rebate's diamonds and the gift for everybody, a tab for each that is left. It closes after the last.
class WindowPayRebateBackLayer final : public WindowBase {
 public:
  WindowPayRebateBackLayer() : WindowBase("ui_recharge_rebate_receive.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    WriteRebateTerms(*this);
    Text("title_label", tr("loc_test_gift_title"));
    Text("tag_anim1/name_label", tr("loc_function_recharge_return"));
    Text("tag_anim2/name_label", tr("loc_test_gift"));
    Text("receive_anim/btn_label", tr("loc_report_button_2"));
    ClosesOn("guanbi");
    // The kind is read at the tap. After the claim ListKinds drops what was taken and moves to
    // what remains, or closes.
    OnButton("lingqu", [this] { RequestPayRebate(Shown(), WhileOpen([this] { ListKinds(); })); });
    OnButton("tips", {.count = 2}, [this](const Button& gift) {
      // The buttons are numbered from 1: the first is the hero, the second the item.
      gift.id == 1 ? ShowHeroTips(At("hero_card"), GetGiftHero()) : ShowRewardItemView(At("prop_anim"), GetGiftItem());
    });
    OnButton("tag", {.count = tabCount, .node = "tag_anim"}, [this](const Button& tab) { Select(tab.id); });
    // When the finger slides off a tab, the other one, which is not selected, goes back to its
    // pushed look. Choosing 2 or 1 this way relies on tabCount being 2.
    OnButton("tag", Gesture::SlipOff, [this] { At("tag_anim", tabIndex_ == 1 ? 2 : 1).Play("", "Push"); });
  }

 private:
  void OnOpen() override { ListKinds(); }

  void Fetch() override {
    if (!HasPayRebateToReceive()) return GoBack();
    // An unchanged list is left alone, as ListKinds would throw the player back from the second
    // tab to the first.
    if (GetRebatesToClaim() != kinds_) ListKinds();
  }

  void ListKinds() {
    kinds_ = GetRebatesToClaim();
    tabIndex_ = 1;
    // Redraws only with something in the list, because UpdateUI calls Shown(), which needs an
    // entry.
    kinds_.empty() ? GoBack() : Redraw();
  }

  // Tab 1 is kinds_[0]. With an empty list or a tab beyond its end, at() throws.
  RebateKind Shown() const { return kinds_.at(tabIndex_ - 1); }

  void Select(int64_t tab) {
    // The second test keeps tabIndex_ within the list: with one kind left, tab 2 is ignored.
    if (tab == tabIndex_ || tab > std::ssize(kinds_)) return;
    tabIndex_ = tab;
    Redraw();
  }

  void UpdateUI() override {
    Skin("", Shown() == RebateKind::Diamonds ? "rebate" : "head");
    for (int64_t tab = 1; tab <= tabCount; ++tab) {
      // With a single kind left, tab 1 stays and tab 2 is hidden.
      At("tag_anim", tab).Show("", tab <= std::ssize(kinds_));
      At("tag_anim", tab).Play("", tab == tabIndex_ ? "Release" : "Push");
    }
    Show("receive", false);  // the mark of a claimed kind, which has no tab any more
    Show("receive_anim", true);
    DrawEquation();
    DrawGift();
  }

  void DrawEquation() {
    // Kept as text for the label with the percent sign, and turned into a number only for the
    // product below.
    const std::string percentage = GetBattleCfgValue(percentageRow);
    const int64_t diamonds = gPromptData.payRebateDiamond;
    Text("diamond_label", tr("loc_recharge_num"));
    Text("diamond_number", diamonds);
    Text("notation_label1", "X");
    Text("scale_label", tr("loc_recharge_back_para"));
    Text("scale_number", percentage + "%");
    Text("notation_label2", "=");
    Text("settlement_label", tr("loc_recharge_back_diamond_num"));
    // Rounded down to whole diamonds: 333 at 150 percent is 333 * 150 / 100 = 499.5, shown as 499.
    Text("settlement_number", TextOf(std::floor(static_cast<double>(diamonds) * ToReal(percentage) / 100)));
  }

  void DrawGift() {
    // at() requires the configured hero to have a row in the table.
    const ct_hero& model = Table<ct_hero>().at(GetGiftHero());
    Show("hero_card/number_label", false);
    ShowHeroHeadIcon(At("hero_card"), {.heroModelId = model.hero_id, .level = 1, .star = model.init_star});
    UpdateRewardIcon(At("prop_anim"), GetGiftItem());
  }

  std::vector<RebateKind> kinds_;
  // Counts from 1, like the ids of the tab buttons; at most the size of kinds_ while something is
  // drawn.
  int64_t tabIndex_ = 1;
};

}  // namespace
REGISTER_WINDOW(PayRebateBack, WindowPayRebateBackLayer);

}  // namespace game
