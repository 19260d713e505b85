/*
 * Shows how far a troop has healed and takes diamonds or medkits to speed it up. Prices, bar and
 * time left are worked out from the troop's record at each call, so they follow the healing
 * without any copy to keep in step. Diamonds are priced for all the time left, medkits for as much
 * of it as the player's stock covers. The window goes back when the troop is at full hit points.
 */
#include "screens/worldmap/marches/window_626_slg_healing.h"
#include "core/enums.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "host/data_player.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "records/worldmap/data_slg_server.h"
#include "shared/dialogs/shortage_rows.h"
#include "shared/icons/cost_text.h"
#include "shared/icons/icons.h"
#include "ui/window.h"

namespace game {
namespace {

// Rows of ct_slg_config: the seconds of healing that one of them pays for.
constexpr int64_t diamondRateRow = 304, medkitRateRow = 305;
constexpr int64_t diamondButton = 1;  // the other one takes medkits

// A troop that is gone counts as not healing, so a medkit payment answered after that ends with
// the finishing message.
bool IsHealing(int64_t troopId) {
  const SLGTroopRecord* troop = GetSLGTroopById(troopId);
  return troop && troop->state == SLGTroopState::treating;
}

class WindowSLGHealing final : public Window<SLGHealingParams> {
 public:
  WindowSLGHealing() : Window("popup_626.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(366, 248);
    Title("loc_slg_heal_desc_1");
    Text("desc_label", tr("loc_slg_heal_desc_2"));
    Text("treatment_label", tr("loc_slg_heal_desc_3"));
    ClosesOn("guanbi");
    RedrawOn({EVENT_TYPE::e_event_type_items_updated});
    OnButton("btn", {.count = 2, .node = "btn_anim"}, [this](const Button& button) {
      // The medkit count is worked out at the press, not taken from the label, so it fits the time
      // left and the stock of that moment.
      if (button.id == diamondButton) return HealWithDiamonds();
      HealWithMedkits(MedkitPrice().count);
    });
  }

 private:
  void OnOpen() override {
    diamondRate_ = ToCount(GetSLGCfgById(diamondRateRow));
    medkitRate_ = ToCount(GetSLGCfgById(medkitRateRow));
  }

  /// A troop that is gone has nothing to heal.
  SLGTroopHp Hp() const {
    const SLGTroopRecord* troop = GetSLGTroopById(params.troopId);
    return troop ? GetSLGTroopHp(*troop) : SLGTroopHp{};
  }
  // Rounded up, so a started unit is paid in full: 601 seconds at a rate of 300 cost 3 diamonds.
  Amount DiamondPrice() const { return {ResourceIcon::Diamond, CeilDiv(Hp().healingLeft.count(), diamondRate_)}; }
  /// As many as it takes or as the player has, but at least one.
  Amount MedkitPrice() const {
    // With 601 seconds left at a rate of 300, 3 medkits are needed. A player with 2 is offered 2,
    // and one with none still sees a price of 1, which HealWithMedkits then refuses.
    const int64_t needed = CeilDiv(Hp().healingLeft.count(), medkitRate_);
    return {SLGItem::Medkit, std::max<int64_t>(std::min(needed, GetItemNum(SLGItem::Medkit)), 1)};
  }

  void UpdateUI() override {
    DrawProgress();
    const int64_t owned = GetItemNum(SLGItem::Medkit);
    Skin("", owned > 0 ? "treatment" : "buy");
    Show("slider_treatment", owned > 0);
    Show("slider_buy", owned <= 0);
    if (owned > 0)
      medkits_.Show({owned});
    else
      sources_.Show(GetJumpRebuildByType(SourceKind::Item, SLGItem::Medkit));
  }

  void OnUpdate(double /*elapsed*/) override {
    // Healing can also end by time alone, without a payment, so the end is looked for on each
    // update.
    if (const SLGTroopHp hp = Hp(); hp.current >= hp.maximum) return GoBack();
    DrawProgress();
  }

  void DrawProgress() {
    constexpr double barWidth = 280;
    const SLGTroopHp hp = Hp();
    Width("exp_progress", hp.Share() * barWidth);
    Text("exp_label", timeutils::FormatDaysAndTime(hp.healingLeft));
    Text("btn_anim1/btn_label", GetPriceText(DiamondPrice(), {.prefix = " "}));
    Text("btn_anim2/btn_label", GetPriceText(MedkitPrice(), {.icon = "rich/btn_consume_11_medkit.png", .prefix = " "}));
  }

  void DrawMedkits(int64_t owned, const Row& cell) {
    UpdateRewardIcon(cell.At("item1"), {.rewardId = SLGItem::Medkit, .rewardCount = owned});
    // A press on the item itself spends a single medkit, whereas the button spends the count from
    // MedkitPrice.
    cell.OnButton("item", [this] { HealWithMedkits(1); });
  }
  void DrawSource(const JumpSource& source, const Row& row) { DrawShortageSource(row, source, *this); }

  void HealWithDiamonds() {
    const Amount price = DiamondPrice();
    if (!HasEnough(price)) return host::DataPlayer::askPlayerWhetherBuyDiamond();
    RequestSLGTreatment(params.troopId, price, Finishing());
  }

  void HealWithMedkits(int64_t count) {
    if (GetItemNum(SLGItem::Medkit) <= 0) return Warn("loc_slg_heal_desc_4");
    // One payment may not cover all the time left, so the troop's state is looked up when the
    // answer arrives: still under treatment means a redraw, otherwise the healing is finished. The
    // captures are copies, so the answer needs no member of a window that may have closed.
    RequestSLGTreatment(params.troopId, {SLGItem::Medkit, count},
                        [troopId = params.troopId, redraw = ThenRedraw(), finish = Finishing()] {
                          IsHealing(troopId) ? redraw() : finish();
                        });
  }

  /// The player is told also when the window has closed already, at the full hit points.
  Action Finishing() {
    return [close = WhileOpen([this] { GoBack(); })] {
      close();
      Inform("loc_slg_heal_desc_5");
    };
  }

  List<int64_t> medkits_{*this,
                         "slider_treatment",
                         {.row = "btn_package_prop_single.ani", .isSideways = true},
                         &WindowSLGHealing::DrawMedkits};
  List<JumpSource> sources_{*this, "slider_buy", sourceRowLayout, &WindowSLGHealing::DrawSource};
  // The rates are divisors, so they start at 1 rather than 0 until OnOpen reads the table.
  int64_t diamondRate_ = 1;
  int64_t medkitRate_ = 1;
};

}  // namespace
REGISTER_WINDOW(SLGHealing, WindowSLGHealing);

}  // namespace game
