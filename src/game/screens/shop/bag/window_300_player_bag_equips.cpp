/*
 * Draws the equipment page of the bag: a grid of pieces and a panel for the selected one. UpdateUI
 * gets the pieces, lets the selection follow them, keeps a copy of the selected piece and then
 * fills the grid and the panel. Taps on cells change the selection and redraw, while the lock and
 * share buttons act on the copy. The selection itself lives in the window's BagChoice and so
 * outlasts the page.
 */
#include <fmt/core.h>
#include "core/text/localization.h"
#include "screens/shop/bag/window_300_player_bag.h"
#include "shared/equipment/equip_panel.h"
#include "shared/equipment/equip_tips.h"
#include "tables/ct_hero_equipment_addition.h"
#include "tables/ct_hero_equipment_gear_addition.h"
#include "ui/lists/mixed_list.h"
#include "ui/window.h"

namespace game {
namespace {

void DrawIcon(const View& icon, const Equip& piece, bool isSelected) {
  ShowEquipIcon(icon, {.equipModelId = piece.cfgId,
                       .quality = piece.quality,
                       .heroId = piece.heroId,
                       .showType = true,
                       .isSelected = isSelected});
}

std::string DescribeAttribute(double value, double raise, int64_t gearQuality) {
  return "{W=0.8}" + DescribeEquipAttrWithRaise(value, raise, gearQuality, "  {W=0}{C=#603F28}",
                                                GetEquipGearQualityBigIconPath(gearQuality));
}

// Health and attack are graded separately: each takes the quality of its own gear row, so the two
// lines can differ in quality.
void DrawBaseAttributes(const Equip& piece, const Row& row) {
  const EquipAttr values = GetEquipBaseAttrValue(piece);
  row.Text("initial_lable", tr("loc_hero_equipment_attribute"));
  row.Text("attribute_name1", tr("loc_commander_initial_hp"));
  row.Text("attribute_number1", DescribeAttribute(values.curHp, values.hpRaise, values.curHpGearCfg->quality));
  row.Text("attribute_name2", tr("loc_commander_initial_atk"));
  row.Text("attribute_number2", DescribeAttribute(values.curAtk, values.atkRaise, values.curAtkGearCfg->quality));
}

void DrawAdditionsHeading(const Row& row) { row.Text("add_label1", tr("loc_hero_equipment_addition")); }

void DrawAddition(int64_t additionId, const Row& row) {
  const ct_hero_equipment_addition& addition = Table<ct_hero_equipment_addition>().at(additionId);
  ShowEquipAddition(row, addition);
  row.Text("addition_describe", tr(addition.desc, addition.buff_para));
}

// Additions without a table row are skipped here, which lets DrawAddition look its row up without
// a check. If none remain, a single placeholder row is returned, so the heading above never stands
// alone.
std::vector<MixedRow> GetAdditionRows(const Equip& piece) {
  constexpr const char* layout = "equip_package_attribute_add2.ani";
  constexpr double height = 32;
  std::vector<MixedRow> rows;
  for (const int64_t additionId : piece.Additions()) {
    if (!Table<ct_hero_equipment_addition>().row(additionId)) continue;
    rows.push_back({layout, height, std::bind_front(DrawAddition, additionId)});
  }
  if (rows.empty()) rows.push_back({layout, height, ShowNoEquipAddition});
  return rows;
}

/// The pieces of equipment, and beside them the selected one with its attributes.
class BagEquipPage final : public Screen {
 public:
  // What stays the same for every piece is set once here. The handlers take no piece with them but
  // read selected_ when they are tapped, so they need not be set again after each selection.
  BagEquipPage(WindowBase& window, BagChoice& choice) : Screen(window), selection_(choice.equip) {
    Text("resLabel", tr("loc_hero_equipment_bag_empty"));
    panel_.Skin("", "equip");
    panel_.OnButton("lock", [this] { ToggleLock(); });
    panel_.OnButton("fenxiang", [this] { Share(); });
    RedrawOn({EVENT_TYPE::e_event_type_equip_lock_change});
    grid_.ScrollTo(selection_.Position());
  }

 private:
  void Select(int64_t equipId) {
    selection_.Select(equipId);
    Redraw();
  }

  // Asks for the opposite of the lock state that was drawn. Nothing changes on the page until the
  // lock event makes it redraw.
  void ToggleLock() {
    if (selected_) RequestEquipLock(selected_->id, !selected_->lock);
  }

  void Share() {
    if (selected_) ShowEquipShareTips(panel_.At("share_btn_anim"), selected_->id, {8, -8});
  }

  /// The bag closes last, so it stays when what the button leads to fails.
  void Leave(const Button& button) {
    // The number follows the order of the labels in DrawButtons: 1 is the upgrade, and 2 leads to
    // the heroes, where the piece can be worn.
    constexpr int64_t upgradeButton = 1;
    button.id == upgradeButton ? RequestOpenEquipUpgradeUI() : OpenWindow(WindowId::HeroList);
    OwnWindow().GoBack();
  }

  void UpdateUI() override {
    const std::vector<Equip> pieces = GetBagEquips();
    const Equip* piece = selection_.Follow(pieces, &Equip::id);
    // A copy is kept because the list is local to this call, while the buttons are tapped long
    // after it.
    selected_ = piece ? std::optional(*piece) : std::nullopt;
    grid_.Show(pieces);
    // Without a selected piece the hint replaces the panel, and the return below keeps the drawing
    // methods from reading a piece that is not there.
    Show("resLabel", !piece);
    panel_.Show("", piece != nullptr);
    if (!piece) return;

    DrawAttributes(*piece);
    DrawPanel(*piece);
  }

  void DrawCell(const Equip& piece, const Row& cell) {
    cell.Load("", "ui_package_prop_equip.ani");
    // The id is captured by value, as the handler runs after this call and must not hold on to the
    // reference.
    cell.OnButton("item", [this, id = piece.id] { Select(id); });
    cell.OnButton("item", Gesture::SlipOff, [this] { grid_.Redraw(); });
    DrawIcon(cell, piece, selection_.Is(piece.id));
  }

  void DrawPanel(const Equip& piece) {
    panel_.Text("prop_equip_name", GetEquipName(piece));
    panel_.Color("prop_equip_name", GetEquipNameQualityColor(piece.quality));
    panel_.Text("prop_equip_level", GetEquipScoreText(piece));
    panel_.Text("prop_equip_unit", GetEquipTypeText(piece));
    panel_.Skin("lock_btn_anim", piece.lock ? "lock" : "open");
    // The mark of selection belongs to the grid. The panel's icon shows the selected piece anyway
    // and goes without it.
    DrawIcon(panel_.At("prop_equip_icon"), piece, /*isSelected=*/false);
  }

  // Builds the panel as one scrolling list: base attributes, heading, additions, then the buttons,
  // which scroll along. With two additions the rows are 94 + 18 + 2 * 32 + 40 = 216 high; with
  // none the placeholder makes it 184. The piece is bound by value, so a row can be drawn after
  // this call has ended.
  void DrawAttributes(const Equip& piece) {
    std::vector<MixedRow> rows = {
        {"equip_package_attribute_initial.ani", 94, std::bind_front(DrawBaseAttributes, piece)},
        {"equip_package_attribute_add1.ani", 18, DrawAdditionsHeading}};
    std::ranges::move(GetAdditionRows(piece), std::back_inserter(rows));
    rows.push_back({"equip_package_attribute_btn.ani", 40, [this](const Row& row) { DrawButtons(row); }});
    attributes_.Show(std::move(rows));
    // This happens on each redraw, so a changed lock brings the list back to its top just as a new
    // selection does.
    attributes_.ScrollToTop();
  }

  void DrawButtons(const Row& row) {
    row.Text("attribute_btn1/btn_label", tr("loc_hero_equipment_upgrade"));
    row.Text("attribute_btn2/btn_label", tr("loc_hero_equipment_wear"));
    // The count must match the attribute_btn nodes labelled above; the button's id tells Leave
    // which one was tapped.
    row.OnButton("btn", {.count = 2, .node = "attribute_btn"}, [this](const Button& button) { Leave(button); });
  }

  // Refers to the caller's BagChoice, which must outlive the page.
  Selection<int64_t>& selection_;
  std::optional<Equip> selected_;  // as it was drawn: the buttons act on what the player sees

  const Row panel_{At("res_specifics"), *this};
  List<Equip> grid_{*this, "slider", bagGridLayout, &BagEquipPage::DrawCell};
  MixedList attributes_{*this, "res_specifics/slider_equip"};
};

}  // namespace

std::shared_ptr<Screen> MakeBagEquipPage(WindowBase& window, BagChoice& choice) {
  return std::make_shared<BagEquipPage>(window, choice);
}

}  // namespace game
