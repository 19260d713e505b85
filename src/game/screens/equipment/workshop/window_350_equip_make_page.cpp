/*
 * Gives the workshop's pages their common list, selection and detail panel. A page supplies a
 * function that lists ids and, where needed, its own IconOf; the ids may be models or owned
 * pieces, and this code tells them apart only through IconOf. UpdateUI first drops ids without an
 * icon, then settles the selection, and then calls DrawSelected or shows the empty state. The
 * other Draw methods are tools for DrawSelected. The ids are listed anew only by ListAnew and
 * Fetch, so a plain redraw keeps their order.
 */
#include "screens/equipment/workshop/window_350_equip_make_page.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/player/data_resource.h"
#include "shared/equipment/equip_icon.h"
#include "shared/equipment/equip_tips.h"
#include "shared/icons/icons.h"
#include "shared/tips/tips.h"
#include "tables/ct_hero_equipment.h"
#include "tables/ct_hero_equipment_addition.h"

namespace game {
namespace {

constexpr ListLayout listLayout{
    .row = "ui_package_prop_equip_2line_left.ani", .rowHeight = 52, .cells = 2, .cell = "prop_equip_anim"};

}  // namespace

// The entries are made from the parameters and not from the members, so they do not depend on the
// order in which the members are declared.
WorkshopPage::WorkshopPage(WindowBase& window, EntriesOf* list, int64_t sortIdx)
    : Screen(window),
      listEntries_(list),
      sortIdx_(sortIdx),
      entries_(list(sortIdx)),
      list_(*this, "slider_equip", listLayout, &WorkshopPage::DrawEntry) {
  OnButton("fujia", [this](const Button& button) { ShowAllAdditions(button.view); });
  RedrawOn({EVENT_TYPE::e_event_type_equip_upgrade_change});
}

// By default an id is an owned piece, and a missing record gives no icon. A page that lists models
// must override this.
std::optional<EquipIcon> WorkshopPage::IconOf(int64_t id) const {
  const Equip* piece = GetEquipDataById(id);
  return piece ? std::optional(ToEquipIcon(*piece)) : std::nullopt;
}

void WorkshopPage::ListAnew() {
  entries_ = listEntries_(sortIdx_);
  list_.ScrollToTop();
  Redraw();
}

// Lists the ids like ListAnew, but neither scrolls to the top nor asks for a redraw.
void WorkshopPage::Fetch() {
  entries_ = listEntries_(sortIdx_);
  selection_.EndWithItem();
}

void WorkshopPage::UpdateUI() {
  // Must come before the selection is settled, so that DrawSelected is not called for a piece that
  // has gone.
  std::erase_if(entries_, [this](int64_t id) { return !IconOf(id); });
  const int64_t* selected = selection_.Follow(entries_, std::identity());
  // 0 stands for no selection, and ShowAllAdditions relies on that.
  selectedId_ = selected ? *selected : 0;
  list_.Show(entries_);
  if (selected) return DrawSelected(selectedId_);
  if (!entries_.empty()) return;  // the panel stays as it was
  Skin("", "empty");
  Text("empty_label", tr(EmptyKey()));
}

void WorkshopPage::DrawEntry(int64_t id, const Row& cell) {
  std::optional<EquipIcon> icon = IconOf(id);
  // The record can go between listing and drawing, so the cell is hidden and not drawn from a
  // missing icon.
  if (!icon) return cell.Show("", false);
  icon->isSelected = selection_.Is(id);
  ShowEquipIcon(cell, *icon);
  cell.OnButton("equip", [this, id] {
    // Pressing the selected entry again does nothing, so OnSelect does not reset what the page has
    // scrolled.
    if (selection_.Is(id)) return;
    selection_.Select(id);
    OnSelect();
    Redraw();
  });
}

std::optional<int64_t> WorkshopPage::GetAdditionBag(const ct_hero_equipment& model) {
  // Only the part before the first comma is the bag: "12,5" gives 12.
  return ParseNumber(split(model.init_addition, ",")[0]);
}

void WorkshopPage::ShowAllAdditions(const View& button) const {
  // Going through IconOf yields the model for both kinds of page, whether the id is a model's or a
  // piece's.
  const std::optional<EquipIcon> icon = selectedId_ != 0 ? IconOf(selectedId_) : std::nullopt;
  const std::optional<int64_t> bag =
      icon ? GetAdditionBag(Table<ct_hero_equipment>().at(icon->equipModelId)) : std::nullopt;
  if (bag) ShowEquipTotalAdditionAttrTips(button, *bag, {12, 21});
}

void WorkshopPage::DrawMaterials(const char* headingKey, const std::vector<Amount>& items, bool isPrice) {
  const View strip = At("material_anim");
  Text("material_label", tr(headingKey));
  // The skin is chosen by the number of items, so three of them use "prop3". The layout must have
  // a skin for each count that occurs.
  strip.Skin("", fmt::format("prop{}", items.size()));
  int64_t place = 0;
  for (const Amount& item : items) {
    // Places are counted from 1, so the increment comes before the use.
    UpdateItemIcon(
        strip.At("item", ++place),
        {.itemId = item.id, .count = item.count, .skin = "reward", .countIsRed = isPrice && !HasEnough(item)});
  }
  // The handler keeps its own copy of the items, since callers pass a temporary list. Button ids
  // start at 1, so button 1 shows items[0].
  Row(*this).OnButton("item", {std::ssize(items), "material_anim/item"}, [strip, items](const Button& cell) {
    const Amount& item = items[cell.id - 1];
    ShowItemTips(strip.At("item", cell.id), item.id, item.count);
  });
}

void WorkshopPage::DrawMainButton(std::string_view label) const {
  Skin("ordinary_btn_anim", "blue_kc1");
  Text("ordinary_btn_anim/btn_label", label);
}

void WorkshopPage::DrawHead(const View& panel, const ct_hero_equipment& model, std::string_view name,
                            const char* attrsKey) {
  UpdateEquipTypeSkin(panel.At("equip_type_anim"), model.type);
  panel.Text("equip_type_unit", GetEquipTypeText(model));
  panel.Text("equip_type_name", name);
  panel.Text("attribute_label", tr(attrsKey));
  panel.Text("add_label", tr("loc_hero_equipment_addition"));
}

void WorkshopPage::DrawAdditions(const View& panel, const Equip& piece, const Equip* compared) {
  ShowEquipAdditionLines(panel, "add_label", piece, [&](const View& line, const auto& addition) {
    // An addition is marked when the compared piece lacks it. Without a compared piece nothing is
    // marked.
    ShowMarkedEquipAddition(line, addition, compared && !HasEquipAddition(*compared, addition.id));
  });
  // The layout gives these buttons no ids, so each has a handler of its own.
  for (int64_t position = 1; position <= int64_t{maxEquipAdditions}; ++position) {
    // The piece is copied into the handler, because the reference may no longer be valid when the
    // button is pressed.
    Row(panel.At("add_btn", position), *this).OnButton("add", [piece, position](const Button& button) {
      if (const auto* addition = GetEquipAdditionAt(piece, position)) {
        ShowEquipAdditionAttrTips(button.view, addition->id, {-3, 20});
      }
    });
  }
}

}  // namespace game
