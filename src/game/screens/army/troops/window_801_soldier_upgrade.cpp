/*
 * Shows one technology, either as information or with the cost and time of its next level, and
 * starts the upgrade at once for diamonds or over time. Each drawing and each check builds a fresh
 * Technology from the model id, so nothing about level or limit is kept between them. The presence
 * of a next Research decides between the cost panel and a text, and the same test guards both
 * upgrade buttons.
 */
#include "screens/army/troops/window_801_soldier_upgrade.h"
#include "core/config_model_group.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "host/data_army.h"
#include "host/data_library.h"
#include "host/data_player.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "screens/army/troops/technology_limit.h"
#include "screens/army/troops/troop_popup.h"
#include "shared/icons/cost_text.h"
#include "tables/ct_item.h"
#include "ui/buttons.h"
#include "ui/texture_pool.h"

namespace game {
namespace {

using namespace host::Technology_Upgrade_LimitType;
using host::DataPlayer::GetNationType;
namespace Technologies = host::DataArmyTechnology;

/// What a level takes.
struct Research {
  std::vector<Amount> cost;
  seconds time;
};

// A snapshot made from the model id alone. The order of the fields matters: kind is worked out
// from modelId, and level calls IsWeapon(), which reads kind, so kind must stay above level.
struct Technology {
  int64_t modelId;
  EntityKind kind = static_cast<EntityKind>(host::DataNation::GetTypeByGroupID(modelId));
  int64_t level = IsWeapon() ? host::DataSupportWeapon::getTechnologyLevelByModelId(modelId) : GetArmyLevel(modelId);
  int64_t limit = Technologies::GetTechUpgradeLimitTypeByGroupId(modelId);

  bool IsWeapon() const { return kind == EntityKind::SupportWeapon; }

  /// Nothing when no next level is offered. The other limits are refused before this window opens.
  std::optional<Research> Next() const {
    // Any other limit still yields a cost.
    if (limit == kTechnologyUpgrade_MaxLevel || limit == kTechnologyUpgrade_LimitByBurracksLevel) return std::nullopt;
    if (kind == EntityKind::Building) {
      // Buildings have a table of their own, with a cost in gold only. A missing row for the next
      // level counts as no next level.
      const auto row = host::DataBuilding::GetBuildingDataByGroupID(modelId, GetNationType(), level + 1);
      if (!row) return std::nullopt;
      return Research{{{ResourceIcon::Gold, row->intValue("build_cost_gold")}}, seconds(row->intValue("levelup_time"))};
    }
    const auto entity = GetEntityDataModel(modelId, GetNationType(), level + 1);
    if (!entity) return std::nullopt;
    Research research{SplitItemRewards(entity->cost_res), entity->levelup_time};
    // Weapons cost items besides resources. They are added after them, and so take the later
    // places in the panel.
    if (IsWeapon()) std::ranges::copy(SplitItemRewards(entity->cost_item), std::back_inserter(research.cost));
    return research;
  }

  std::string NoteKey() const {
    if (!IsWeapon()) return GetModelLook(modelId).note;
    // Unlike Next(), this reads the row of the current level; a missing row gives an empty key.
    const auto row = host::DataSupportWeapon::GetWeaponDataByGroupID(modelId, GetNationType(), level);
    return row ? row->strValue("note") : "";
  }
};

// Leaves base resources out, as the host handles those. Having exactly the count is enough: 5 held
// for a cost of 5 is not lacking.
bool IsLackingItem(const Amount& part) { return !IsBaseResource(part.id) && GetItemNum(part.id) < part.count; }

void DrawCostPart(const View& place, const Amount& part) {
  const bool isResource = IsBaseResource(part.id);
  place.Skin("", isResource ? GetResourcesSkinName(part.id) : "drawing");
  // The item table is not asked about a resource, and an item without a row gets no picture,
  // though its count is still written.
  if (const ct_item* item = isResource ? nullptr : Table<ct_item>().row(part.id))
    place.Picture("drawing_icon", item->item_icon, CommanderBGTexPool);
  place.Text("number_label", part.count);
  host::DataLibrary::setResourceRelatedLabelColor(
      place.Node("number_label"), isResource ? IsEnoughByResType(part.id, part.count) : !IsLackingItem(part));
}

/// The host takes the resources and deals with a shortage of them.
class WindowSoldierUpgrade final : public Window<SoldierUpgradeParams> {
 public:
  WindowSoldierUpgrade() : Window("popup_801.ani") {
    SetNeedMask(true);
    Scale("specifics_item/icon", 1.5);
    ClosesOn("fanhui");
    // Closes the armory behind this window too, whereas "fanhui" closes this one alone.
    OnButton("guanbi", [this] { CloseWithArmory(); });
    OnButtonShownBy(*this, "diamond_anim", "zuanshi", [this] {
      // The window stays open after this, and the events below redraw it with the new level.
      if (CheckResearch()) Technologies::agreeDirectUpgrade(params.modelId);
    });
    OnButtonShownBy(*this, "time_anim", "shijian", [this] {
      if (!CheckResearch()) return;
      Technologies::startUpgrade(params.modelId);
      CloseWithArmory();
    });
    RedrawOn({host::EVENT_TYPE::e_event_player_data_modify, host::EVENT_TYPE::e_event_army_technology_modify,
              EVENT_TYPE::e_event_gm_upgrade_success, EVENT_TYPE::e_event_type_items_updated});
    ClosesOn(EVENT_TYPE::e_event_type_resource_not_enough_close);
  }

 private:
  bool IsUpgrade() const { return params.windowType == SoldierUpgradeParams::Type::Upgrade; }

  void UpdateUI() override {
    const Technology technology{params.modelId};
    const ArmyLook look = GetModelLook(params.modelId);
    const bool isAtTop = technology.limit == kTechnologyUpgrade_MaxLevel;
    TitleText(isAtTop ? tr("loc_level_max_title", look.name)
                      : tr("loc_diamond_upgrade_title", look.name, technology.level + 1));
    ShowModelIcon(At("specifics_item/icon"), params.modelId, look.model_icon);
    Text("specifics_item/lv_label", tr("loc_hero_level", technology.level));
    // At the top level the slots are asked for as plain information, since there is no next level
    // to compare with.
    ShowInfoSlots(At("info_icon"), {.groupId = params.modelId,
                                    .nation = GetNationType(),
                                    .level = technology.level,
                                    .isUpgrade = IsUpgrade() && !isAtTop});

    // Empty for the Info type too, so that it gets the "info" skin and a text below.
    const std::optional<Research> research = IsUpgrade() ? technology.Next() : std::nullopt;
    Skin("", research ? "research" : "info");
    Text("describe_label", tr(IsUpgrade() ? "loc_elite_levelup_required" : "loc_armyhiskill_title"));
    if (research) return DrawResearch(*research);
    // Reached without research: the Info type shows the note, the top level its own text, and the
    // remaining cases the label of their limit.
    Text("specifics_label", !IsUpgrade() ? tr(technology.NoteKey())
                            : isAtTop    ? tr("loc_level_max_content")
                                         : GetTechnologyLimitTexts(params.modelId, technology.limit).label);
  }

  void DrawResearch(const Research& research) const {
    const View panel = At("res_anim");
    panel.Show("", !research.cost.empty());
    // The panel has a skin for each number of parts, named by that number: two costs choose "2"
    // and fill places 1 and 2. A free level hides the panel.
    if (!research.cost.empty()) panel.Skin("", TextOf(research.cost.size()));
    for (int64_t number = 1; const Amount& part : research.cost) DrawCostPart(panel.At("res_anim", number++), part);

    const Amount diamonds{ResourceIcon::Diamond, Technologies::getDirectUpgradeCostDiamond(params.modelId)};
    Text("diamond_anim/btn_label", tr("loc_finish") + "{N}" + GetPriceText(diamonds, {.red = AmountColor::Red}));
    Text("time_anim/btn_label",
         tr("loc_update") + "{N}{T=rich/btn_consume_11_time.png}" + timeutils::FormatDaysAndTime(research.time));
  }

  /// Tells the player what stands in the way.
  bool CheckResearch() const {
    // Built again at the tap, as level, limit or stock may have changed since the drawing.
    const Technology technology{params.modelId};
    const std::optional<Research> research = IsUpgrade() ? technology.Next() : std::nullopt;
    // Without a next level the tap is ignored with no message.
    if (!research) return false;
    const char* refusal = nullptr;
    // Only one refusal is shown, and a soldier center under upgrade comes before missing items.
    // Resources are not checked here.
    if (host::DataBuilding::isSoldierCenterUpgrade())
      refusal = technology.IsWeapon() ? "loc_remind_11" : "loc_remind_09";
    else if (std::ranges::any_of(research->cost, IsLackingItem))
      refusal = "loc_commander_item_not_enough";
    if (refusal) Warn(refusal);
    return !refusal;
  }

  void CloseWithArmory() {
    GoBack();
    CloseWindow(WindowId::SoldierUpgradeList);
  }
};

}  // namespace

REGISTER_WINDOW(SoldierUpgrade, WindowSoldierUpgrade);

}  // namespace game
