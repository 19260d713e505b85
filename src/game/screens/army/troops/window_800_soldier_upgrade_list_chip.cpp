// The armory's tab of chips.
#include <utility>
#include "core/config_data_model.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "host/data_building.h"
#include "records/player/data_attribute_buff.h"
#include "records/player/data_function_unlock.h"
#include "records/player/data_player.h"
#include "screens/army/troops/equip_board.h"
#include "screens/army/troops/window_800_soldier_upgrade_list.h"
#include "shared/icons/building_icon.h"
#include "shared/icons/icons.h"
#include "tables/ct_equip_chip.h"
#include "tables/ct_function_unlock.h"
#include "ui/window.h"

namespace game {
namespace {

// The row for the level that the player has reached at this position, or null if the table has
// none.
const ct_equip_chip* GetChip(int64_t position) { return GetEquipChipCfg(position, GetTechEquipLevelByPos(position)); }
// Null at the last level, which PieceOf passes on as having nothing to rise to.
const ct_equip_chip* GetNext(const ct_equip_chip& chip) { return GetEquipChipCfg(chip.position, chip.level + 1); }
BoardPiece PieceOf(const ct_equip_chip& chip) { return BoardPiece::Of(chip, GetNext(chip) != nullptr); }

std::vector<AttributeLine> ListAttributes(const ct_equip_chip& chip) {
  const auto percent = [](double value) { return fmt::format("{:.10g}%", value); };  // 0.3 - 0.1 is to read 0.2
  const ct_equip_chip* raised = GetNext(chip);
  const auto next =
      raised ? ParsePieceAttributes(raised->attribute_type, raised->attribute_value) : std::vector<PieceAttribute>();
  std::vector<AttributeLine> lines;
  for (const auto& [type, value] : ParsePieceAttributes(chip.attribute_type, chip.attribute_value)) {
    // One line is pushed for each attribute, so the count of lines so far is also the index of the
    // current attribute.
    const size_t place = lines.size();
    // Compared place by place, not searched by type: if the next level lists its attributes in
    // another order, the gain is left empty.
    const bool stays = place < next.size() && next[place].type == type;
    // The last text is the gain, not the next value: 5 now and 7.5 next give "5%" and "+2.5%".
    lines.push_back({tr(fmt::format("loc_army_attribute_{}", type)), percent(value),
                     stays ? "+" + percent(next[place].value - value) : ""});
  }
  return lines;
}

/// Until the day of the server on which the chips come; nothing from then on.
std::optional<seconds> GetTimeToUnlock() {
  const ct_function_unlock* function = GetFuncUnlockCfg(FUNC_UNLOCK_TYPE::equipChip);
  // A missing row and a day already reached look the same to the callers: no countdown.
  if (!function || gPlayerData.zoneDay >= function->unlock_para) return std::nullopt;
  constexpr std::chrono::days day(1);
  // Whole days left, less the part of today that has gone: unlocking on day 7, on day 5 with 18
  // hours gone, leaves 48 - 18 = 30 hours.
  return day * (function->unlock_para - gPlayerData.zoneDay) - timeutils::Now() % day;
}

class EquipChipPage final : public Screen {
 public:
  EquipChipPage(WindowBase& window, SoldierUpgradeListParams& params) : Screen(window), selected_(params.equipPos) {
    OnButton("queren", [this] { Upgrade(); });
    RedrawOn({EVENT_TYPE::e_event_type_items_updated});
  }

 private:
  void OnSecond() override {
    // While the countdown runs, the first test fails and isWaiting_ stays set. The first second
    // without a countdown clears it and redraws once, so that the page can change to its open
    // look; later seconds do nothing.
    if (!DrawCountdown() && std::exchange(isWaiting_, false)) Redraw();
  }

  bool DrawCountdown() const {
    const std::optional<seconds> left = GetTimeToUnlock();
    if (left) Text("unlocked_label", tr("loc_army_equip_unlock", timeutils::FormatDaysAndTime(*left)));
    return left.has_value();
  }

  void UpdateUI() override {
    const bool isOpen = IsFuncOpen(FUNC_UNLOCK_TYPE::equipChip);
    // Whether the page is open is asked of the function itself, not derived from the countdown.
    Skin("", isOpen ? "specifics" : "unlocked");
    DrawArmory();
    DrawCountdown();
    for (int64_t position = 1; position <= equipBoardPositions; ++position) DrawSlot(position, isOpen);

    const ct_equip_chip* chip = GetChip(selected_);
    // Without a row for the selected position, the slots are drawn but the panel of the selected
    // piece is left as it was.
    if (!chip) return;
    UpdateEquipChipIcon(At("prop0/item1"), *chip, {.level = chip->level});
    DrawSelectedPiece(*this, PieceOf(*chip));
    DrawPieceUpgrade(*this, PieceOf(*chip));
    DrawPieceAttributes(*this, "popup_research_institute_attribute_word.ani", ListAttributes(*chip));
  }

  void DrawArmory() const {
    constexpr int64_t armory = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_SoldierCenter;
    const int64_t level = host::DataBuilding::getFirstBuildingLevel(armory);
    ShowBuildingPicture(At("armorfactory"), {.modelId = armory, .level = level});
  }

  void DrawSlot(int64_t position, bool isOpen) {
    const Row slot = GetBoardSlot(*this, position);
    const ct_equip_chip* chip = GetChip(position);
    slot.Show("item1", chip != nullptr);
    if (!chip) return;

    // The lock goes before the selection, so no slot is highlighted while the chips are closed,
    // though a tap still changes the piece in the panel.
    const char* skin = !isOpen ? "lock" : position == selected_ ? "effects" : "reward";
    UpdateEquipChipIcon(slot.At("item1"), *chip,
                        {.level = chip->level, .redDot = PieceOf(*chip).CanRise(), .skin = skin});
    slot.OnButton("item", [this, position] {
      selected_ = position;
      Redraw();
    });
  }

  void Upgrade() {
    const ct_equip_chip* chip = GetChip(selected_);
    // The chip is looked up again at the tap, so the check uses the present level and not the one
    // last drawn.
    if (chip && CheckPieceUpgrade(PieceOf(*chip))) RequestEquipChipUp(selected_, ThenRedraw());
  }

  // Refers to equipPos in the window's params, so the selection outlives this page and is still
  // there when the player returns to the tab. The params must outlive the page.
  int64_t& selected_;
  // Set once, when the page is made; if no countdown runs then, OnSecond never asks for a redraw.
  bool isWaiting_ = GetTimeToUnlock().has_value();
};

}  // namespace

std::shared_ptr<Screen> MakeEquipChipPage(WindowBase& window, SoldierUpgradeListParams& params) {
  return std::make_shared<EquipChipPage>(window, params);
}

}  // namespace game
