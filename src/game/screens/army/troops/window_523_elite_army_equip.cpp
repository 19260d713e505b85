/*
 * Shows a board of equipment slots and, beside it, the details of the selected piece. The selected
 * position is the one state kept here; slots, icon, cost and attributes are read anew from the
 * equipment data at each redraw. A tap on a slot moves the selection and redraws, and the upgrade
 * button sends a request for that position once the checks pass, then redraws.
 */
#include "core/text/localization.h"
#include "host/data_building.h"
#include "records/army/data_elite_army.h"
#include "screens/army/troops/equip_board.h"
#include "screens/army/troops/troop_popup.h"
#include "shared/icons/icons.h"
#include "tables/ct_equip_elite.h"

namespace game {
namespace {

// Needs a piece whose cfg is set, as it is dereferenced here; a missing next row tells the board
// that no further level exists.
BoardPiece PieceOf(const EliteEquip& equip) { return BoardPiece::Of(*equip.cfg, equip.next != nullptr); }

void DrawIcon(const View& icon, const ct_equip_elite& row, std::string_view skin, bool hasDot = false) {
  // Steps back from the row of the current level to that of level 1, so ids must run on by level:
  // id 205 at level 5 gives 201.
  UpdateEliteArmyEquipIcon(icon, row.id - (row.level - 1), {.level = row.level, .redDot = hasDot, .skin = skin});
}

std::vector<AttributeLine> ListAttributes(const EliteEquip& equip) {
  const auto percent = [](double value) { return fmt::format("{:.2f}%", value); };
  const auto next = equip.next ? ParsePieceAttributes(equip.next->attribute_type, equip.next->attribute_value)
                               : std::vector<PieceAttribute>();
  std::vector<AttributeLine> lines;
  for (const auto& [type, value] : ParsePieceAttributes(equip.cfg->attribute_type, equip.cfg->attribute_value)) {
    // Matched by type, so the next level may list its attributes in another order. The full next
    // value is shown, not the gain, and a type that the next level lacks gets an empty text.
    const auto raised = std::ranges::find(next, type, &PieceAttribute::type);
    lines.push_back({tr(fmt::format("loc_elite_equip_attribute_{}", type)), percent(value),
                     raised != next.end() ? percent(raised->value) : ""});
  }
  return lines;
}

/// The equipment that all elite troops share.
class WindowEliteArmyEquip final : public TroopPopup<WindowBase> {
 public:
  WindowEliteArmyEquip() : TroopPopup("elite_army_base_equip_specifics_popup.ani") {
    Text("consume_label", tr("loc_hero_star_up_cost"));
    ClosesOn("guanbi");
    OnButton("queren", [this] { Upgrade(); });
    RedrawOn({EVENT_TYPE::e_event_type_items_updated});
    OnAnimationEnd("Push", [] { PushEvent(host::EVENT_TYPE::e_event_trigger_event_enter_elite_equip_ui); });
  }

 private:
  void OnOpen() override {
    // An earlier selection is dropped before the first drawing.
    selected_ = 1;
    Play("", "Push");
  }

  void UpdateUI() override {
    TitleText(host::DataBuilding::GetBuildingName(host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_ELITE_ARMY));
    for (int64_t position = 1; position <= eliteEquipPositions; ++position) DrawSlot(position);
    if (const EliteEquip equip = GetEliteArmyEquipDataByIdx(selected_); equip.cfg) DrawSelected(equip);
  }

  void DrawSlot(int64_t position) {
    const Row slot = GetBoardSlot(*this, position);
    const EliteEquip equip = GetEliteArmyEquipDataByIdx(position);
    slot.Show("", equip.cfg != nullptr);
    // Has to come before the lines below, which dereference cfg.
    if (!equip.cfg) return;

    const bool isSelected = position == selected_;
    const char* skin = equip.isUnlock ? (isSelected ? "effects" : "reward") : (isSelected ? "lock_select" : "lock");
    // A locked piece gets no red dot, even if its cost could be paid.
    DrawIcon(slot.At("item1"), *equip.cfg, skin, equip.isUnlock && PieceOf(equip).CanRise());
    slot.OnButton("item", [this, position] {
      selected_ = position;
      Redraw();
    });
  }

  void DrawSelected(const EliteEquip& equip) {
    DrawIcon(At("prop0/item1"), *equip.cfg, equip.isUnlock ? "reward" : "lock");
    DrawSelectedPiece(*this, PieceOf(equip));
    Skin("", equip.isUnlock ? "specifics" : "unlocked");
    // A locked piece ends here, so its panel gets the unlock level but neither cost nor
    // attributes.
    if (!equip.isUnlock) return Text("unlocked_label", tr("loc_elite_equip_unlock_tips", equip.cfg->unlock_level));

    DrawPieceUpgrade(*this, PieceOf(equip));
    DrawPieceAttributes(*this, "elite_army_base_equip_specifics_popup_attribute_word.ani", ListAttributes(equip));
  }

  void Upgrade() {
    // Read again at the tap, as the piece may have changed since it was drawn.
    const EliteEquip equip = GetEliteArmyEquipDataByIdx(selected_);
    if (equip.isUnlock && CheckPieceUpgrade(PieceOf(equip))) RequestEliteArmyEquipUpgrade(selected_, ThenRedraw());
  }

  int64_t selected_ = 1;
};

}  // namespace

REGISTER_WINDOW(EliteArmyEquip, WindowEliteArmyEquip);

}  // namespace game
