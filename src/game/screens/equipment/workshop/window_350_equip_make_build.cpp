/*
 * Lists the models that pass the filter and makes a piece of the selected one. A press on the main
 * button first looks for a lacking material, then has the resources checked, and only then sends
 * the request with the diamonds to be spent. The same material and resource tests decide the order
 * of the list and the mark on each icon. Drawing, selection and the list itself come from
 * WorkshopPage, which is given SortMakeEquipData.
 */
#include <utility>
#include "core/jump_func.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/player/data_resource.h"
#include "screens/equipment/workshop/window_350_equip_make.h"
#include "screens/equipment/workshop/window_350_equip_make_page.h"
#include "screens/equipment/workshop/window_351_equip_get.h"
#include "shared/equipment/equip_filter.h"
#include "shared/icons/cost_text.h"
#include "tables/ct_hero_equipment.h"
#include "tables/ct_hero_equipment_gear_addition.h"
#include "ui/lists/mixed_list.h"

namespace game {
namespace {

using Model = ct_hero_equipment;
using Gear = ct_hero_equipment_gear_addition;

/// The first of which the player has too few.
std::optional<int64_t> FindLackingMaterial(const Model& model) {
  for (const Amount& material : SplitItemRewards(model.materials)) {
    if (!HasEnough(material)) return material.id;
  }
  return std::nullopt;
}

// Both kinds of cost must be covered. A model without resource costs passes the second test, since
// all_of is true for an empty list.
bool CanMake(const Model& model) {
  const auto isHeld = [](const Amount& cost) { return IsEnoughByResType(cost.id, cost.count); };
  return !FindLackingMaterial(model) && std::ranges::all_of(SplitItemRewards(model.res), isHeld);
}

/// Those that can be made come first.
std::vector<int64_t> SortMakeEquipData(int64_t sortIdx) {
  std::vector<std::pair<bool, int64_t>> keys;
  for (const Model& model : Table<Model>()) {
    // The flag is negated because false sorts before true, and ids break ties. If 2 and 3 can be
    // made but 1 cannot, the order is 2, 3, 1.
    if (IsEquipListed(model, sortIdx)) keys.emplace_back(!CanMake(model), model.id);
  }
  std::ranges::sort(keys);
  std::vector<int64_t> modelIds;
  for (const auto& key : keys) modelIds.push_back(key.second);
  return modelIds;
}

std::string GetMakeLabel(const Model& model) {
  const std::vector<Amount> cost = SplitItemRewards(model.res);
  // The label has room for the first resource only. CanMake and the check on pressing still take
  // all of them.
  if (cost.empty()) return tr("loc_hero_equipment_build");
  const PriceLook look{.prefix = " ", .red = AmountColor::SoftRed, .hasSeparators = true};
  return tr("loc_hero_equipment_build") + "{N}" + GetPriceText(cost.front(), look);
}

/// What a new piece can have, from the worst gear to the best.
EquipAttrTexts DescribeRanges(const Model& model) {
  // These are row ids in the gear table. Both rows must exist, as they are read without a check.
  constexpr int64_t worstGear = 1, bestGear = 15;
  const Gear &worst = Table<Gear>().at(worstGear), &best = Table<Gear>().at(bestGear);
  const auto describe = [&](double initial, double Gear::* addition) {
    // The addition is a fraction on top of the initial value: 2 with an addition of 0.5 gives 2 *
    // 1.5, shown as 3.000. The doubled braces make fmt print the colour tag as it stands.
    return fmt::format("{}+ {:.3f}%{{C=#FFFFFF}} ~ {}{:.3f}%", GetEquipNameQualityRichColor(worst.quality),
                       initial * (1 + worst.*addition), GetEquipNameQualityRichColor(best.quality),
                       initial * (1 + best.*addition));
  };
  return {describe(model.hp_init, &Gear::hp_init_addition), describe(model.atk_init, &Gear::atk_init_addition)};
}

std::vector<MixedRow> PrepareEquipAdditionData(std::optional<int64_t> additionBagId) {
  const auto drawTitle = [](const Row& row) { row.Text("forge_add_label", tr("loc_hero_equipment_addition_info")); };
  std::vector<MixedRow> rows = {{"ui_commander_equip_right_add_word1.ani", 12, drawTitle}};
  // Without a bag the list is just its title.
  if (!additionBagId) return rows;
  for (const EquipWordPair& words : GetEquipWordsOfBag(*additionBagId)) {
    // The words are bound by value, because the row is drawn after this loop has ended.
    rows.push_back({equipWordRow.row, equipWordRow.rowHeight, std::bind_front(DrawEquipWords, Offset{-15, 10}, words)});
  }
  return rows;
}

/// Every model of equipment, with what a new piece of it costs and can have.
class EquipBuildPage final : public WorkshopPage {
 public:
  EquipBuildPage(WindowBase& window, int64_t sortIdx) : WorkshopPage(window, SortMakeEquipData, sortIdx) {
    OnButton("queren", [this] { EquipMake(); });
    // New item counts change the marks and the red numbers. The order stays until the models are
    // listed again, so rows do not jump under the player's finger.
    RedrawOn({EVENT_TYPE::e_event_type_items_updated});
  }

 private:
  const char* EmptyKey() const override { return "loc_guild_none"; }
  // Runs only for a new selection, so an ordinary redraw leaves the additions scrolled where they
  // were.
  void OnSelect() override { additions_.ScrollToTop(); }

  std::optional<EquipIcon> IconOf(int64_t modelId) const override {
    // There is an icon for each listed model, whether or not it can be made, so WorkshopPage drops
    // none of them.
    return EquipIcon{.equipModelId = modelId, .isCanMake = CanMake(Table<Model>().at(modelId))};
  }

  void DrawSelected(int64_t modelId) override {
    const Model& model = Table<Model>().at(modelId);
    const View panel = At("right_anim");
    // Also brings the panel back from the "empty" skin that WorkshopPage sets when the list has no
    // entries.
    Skin("", "forge");
    ShowEquipPicture(At("equip_icon"), {.equipModelId = modelId});
    DrawMaterials("loc_hero_equipment_build_item", SplitItemRewards(model.materials), /*isPrice=*/true);
    DrawMainButton(GetMakeLabel(model));
    DrawHead(panel, model, "{C=#ffffff}" + tr(model.name) + "  Lv.1", "loc_hero_equipment_init_attribute");
    panel.Text("attribute_num_label", tr("loc_hero_equipment_init_attribute_num"));
    ShowEquipAttrs(panel, DescribeRanges(model));
    additions_.Show(PrepareEquipAdditionData(GetAdditionBag(model)));
  }

  void EquipMake() {
    const Model* model = Table<Model>().row(SelectedId());
    if (!model) return;
    // A lacking material ends the press here, with a way to get it if there is one. Diamonds are
    // considered for resources only, in the step below.
    if (const std::optional<int64_t> lacking = FindLackingMaterial(*model)) {
      if (!OpenSourceJumpView(SourceKind::Item, *lacking)) WarnText("打造材料不足");
      return;
    }
    // The handler keeps the model's id and receives the number of diamonds, which goes into the
    // request.
    CheckResourceEnough(SplitItemRewards(model->res),
                        WhileOpen([this, modelId = model->id](int64_t diamonds) { Send(modelId, diamonds); }));
  }

  /// The piece is paid for, so it is presented also when the player has left the page.
  void Send(int64_t modelId, int64_t diamonds) {
    // The redraw comes from the window and the handler holds no pointer to this page, so it can
    // run after the page has been replaced. A null result opens nothing but still redraws.
    RequestEquipMake(modelId, diamonds, [redraw = OwnWindow().ThenRedraw()](const Equip* made) {
      if (made) OpenWindow(EquipGetParams{.equip = *made});
      redraw();
    });
  }

  MixedList additions_{*this, "right_anim/slider_add"};
};

}  // namespace

std::shared_ptr<Screen> MakeEquipBuildPage(WindowBase& window, int64_t sortIdx) {
  return std::make_shared<EquipBuildPage>(window, sortIdx);
}

}  // namespace game
