/*
 * Lists the speed-up items and spends them, one per tap, on the piece that lies in upgrade slot
 * `params.slot`. A tap on an owned item runs through Use, which checks the gain against the
 * piece's progress, and then Send, directly or after a confirmation; an item that is not owned
 * leads to its sources instead. The events named in the constructor redraw the window, while a
 * timer refreshes the progress text alone. Use and Send each ask for the slot's progress again,
 * since it can change between drawing, asking and sending.
 */
#include "screens/equipment/workshop/window_353_equip_upgrade_speed.h"
#include "core/enums.h"
#include "core/jump_func.h"
#include "core/text/localization.h"
#include "core/window_201_confirm_dialog.h"
#include "host/globle_func.h"
#include "host/sound.h"
#include "records/player/data_item.h"
#include "shared/equipment/equip_panel.h"
#include "shared/icons/cost_text.h"
#include "shared/icons/icons.h"
#include "tables/ct_item.h"
#include "ui/timer.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr ListLayout listLayout{.row = "confirm_window_equip_upgrade_speed_res.ani", .rowHeight = 48};

/// All that there are; those that the player owns come first.
std::vector<int64_t> SortSpeedItemData() {
  std::vector<int64_t> itemIds;
  for (const ct_item& item : Table<ct_item>()) {
    if (item.item_type == "equip_speedup") itemIds.push_back(item.ID);
  }
  // False sorts before true, so an owned item of rank 5 stands before a missing one of rank 1.
  // Within each group the rank decides, and equal ranks keep the order of the table.
  std::ranges::stable_sort(
      itemIds, {}, [](int64_t id) { return std::pair(GetItemNum(id) <= 0, Table<ct_item>().at(id).item_rank); });
  return itemIds;
}

/// An item is worth so many seconds in a slot, at the present speed.
int64_t GetExpOf(int64_t itemId) {
  constexpr int64_t secondsPerMinute = 60;
  // Multiplies before it divides, so that parts of a minute count: 90 seconds at 10 points a
  // minute give 900 / 60 = 15. What remains below a whole point is dropped.
  return Table<ct_item>().at(itemId).item_para3 * GetEquipUpgradeExpSpeedAndMaxLevel().expPerMinute / secondsPerMinute;
}

/// Spends speed-up items on the piece in an upgrade slot. When the slot is emptied, it keeps what it has shown last.
class WindowEquipUpgradeSpeed final : public Window<EquipUpgradeSpeedParams> {
 public:
  WindowEquipUpgradeSpeed() : Window("confirm_window_equip_upgrade_speed.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(366, 248);
    Title("loc_hero_equipment_levelup");
    ClosesOn("guanbi");
    RedrawOn({EVENT_TYPE::e_event_type_equip_upgrade_change, EVENT_TYPE::e_event_type_update_one_equip_data,
              EVENT_TYPE::e_event_type_items_updated});
  }

 private:
  void OnOpen() override {
    Play("", "Animation");
    live_.Repeat(equipProgressPeriod, [this] { DrawProgress(); });
  }

  void UpdateUI() override {
    const Equip* piece = GetEquipDataById(GetEquipIdInUpgradeSlot(params.slot));
    // An empty slot has no piece to draw, but the rows are still redrawn, as the owned counts may
    // have changed.
    if (!piece) return items_.Redraw();
    EquipIcon icon = ToEquipIcon(*piece);
    icon.level.reset();  // it stands behind the name
    ShowEquipIcon(At("prop_equip"), icon);
    ShowEquipNameWithLevel(At("name_label"), *piece);
    DrawProgress();
    // Sorted anew each time, because an item whose last copy was spent has to move behind the
    // owned ones.
    items_.Show(SortSpeedItemData());
  }

  void DrawProgress() const {
    if (const auto progress = GetEquipUpgradeProgress(params.slot)) {
      Text("exp_label", tr("loc_hero_equipment_exp", progress->exp, progress->levelExp));
    }
  }

  void DrawItem(int64_t itemId, const Row& row) {
    const int64_t owned = GetItemNum(itemId);
    UpdateItemIcon(row.At("prop"), {.itemId = itemId, .count = owned, .skin = "reward"});
    row.Text("prop_name_label", Local::GetItemName(itemId));
    row.Color("prop_name_label", GetItemQualityColor(Table<ct_item>().at(itemId).item_quality));
    row.Text("prop_desc_label",
             tr("loc_hero_equipment_speedup_item_exp", host::GlobleFunc::FormatThousand(GetExpOf(itemId))));
    row.Hold("prop_btn_anim", "Push", 0);
    row.Skin("prop_btn_anim", owned > 0 ? "green0" : "blue0");
    row.Text("prop_btn_anim/btn_label", tr(owned > 0 ? "loc_bag_use" : "loc_way_to_obtain"));
    // Keeps the count that the row was drawn with, so a tap does what the button's label says.
    row.OnButton("btn", [this, itemId, owned] {
      if (owned > 0) return Use(itemId);
      OpenSourceJumpView(SourceKind::Item, itemId);
    });
  }

  void Use(int64_t itemId) {
    const std::optional<EquipUpgradeProgress> progress = GetEquipUpgradeProgress(params.slot);
    if (!progress) return;
    if (progress->isMaxLevel) return Warn("loc_hero_equipment_max_level_tips");
    const EquipExpCheck check = EquipUpgradeTryAddExp(params.slot, GetExpOf(itemId));
    // Only None goes out without a question; for other results the check supplies the text of the
    // dialog.
    if (check.excess == EquipExpExcess::None) return Send(itemId);
    OpenWindow(ConfirmDialogParams{.content = check.warning,
                                   .onOK = WhileOpen([this, itemId] { Send(itemId); }),
                                   .title = tr("loc_hero_equipment_exp_over_title")});
  }

  void Send(int64_t itemId) {
    const std::optional<EquipUpgradeProgress> progress = GetEquipUpgradeProgress(params.slot);
    if (!progress || progress->isMaxLevel) return;  // emptied or filled up while the player was asked
    // One copy goes out per request, so spending three takes three taps. The sound and the redraw
    // wait in the callback.
    RequestEquipUpgradeSpeed(params.slot, {{itemId, 1}}, WhileOpen([this] {
                               host::SoundManager::PlayEffect(ENUM_SOUND_INDEX::sound_hero_equip_speed);
                               Redraw();
                             }));
  }

  List<int64_t> items_{*this, "slider", listLayout, &WindowEquipUpgradeSpeed::DrawItem};
  Timer live_{*this};
};

}  // namespace
REGISTER_WINDOW(EquipUpgradeSpeed, WindowEquipUpgradeSpeed);

}  // namespace game
