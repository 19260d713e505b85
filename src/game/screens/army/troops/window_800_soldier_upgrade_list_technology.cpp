// The armory's tab of technologies.
#include "core/config_model_group.h"
#include "core/text/localization.h"
#include "host/data_army.h"
#include "screens/army/troops/technology_limit.h"
#include "screens/army/troops/troop_popup.h"
#include "screens/army/troops/window_800_soldier_upgrade_list.h"
#include "screens/army/troops/window_801_soldier_upgrade.h"
#include "shared/guide/guide_focus.h"
#include "ui/texture_pool.h"

namespace game {
namespace {

using host::Technology_Upgrade_LimitType::kTechnologyUpgrade_Feasible;
using Line = std::vector<int64_t>;  // of technologies

// Also the number of node pairs, item_anim and item_btn, that DrawLine goes through in each row,
// so the row's layout has to agree with it.
constexpr size_t tilesInLine = 4;

/// A tile's button lies beside it and has no id, so the tiles cannot be the cells of a list.
std::vector<Line> CutIntoLines(const std::vector<int64_t>& modelIds) {
  std::vector<Line> lines;
  for (const int64_t modelId : modelIds) {
    // The test for an empty list must come first, as back() needs an element. Nine ids give lines
    // of 4, 4 and 1, and no ids give no line at all.
    if (lines.empty() || lines.back().size() == tilesInLine) lines.emplace_back();
    lines.back().push_back(modelId);
  }
  return lines;
}

EntityKind KindOf(int64_t modelId) { return static_cast<EntityKind>(host::DataNation::GetTypeByGroupID(modelId)); }

void DrawTile(const View& tile, int64_t modelId, int64_t limit) {
  const ArmyLook look = GetModelLook(modelId);
  const bool isFeasible = limit == kTechnologyUpgrade_Feasible;
  tile.Skin("", isFeasible ? "pingshi" : "huise");
  CommanderTexPool.LoadTextureFromFrame(look.model_icon);
  ShowModelIcon(tile.At("icon"), modelId, look.model_icon);
  tile.Text("name_label", look.name);
  // The name gives way to the text of the limit while the technology cannot be upgraded.
  tile.Show("name_label", isFeasible);
  tile.Text("unlock_label", GetTechnologyLimitTexts(modelId, limit).label);
  // Written only for a feasible technology; otherwise the label keeps whatever it held.
  if (isFeasible) tile.Text("res_consume", tr("loc_hero_level", GetArmyLevel(modelId)));
}

/// `limit` is the one that its tile shows.
void OpenUpgrade(int64_t modelId, int64_t limit) {
  using enum EntityKind;
  if (limit != kTechnologyUpgrade_Feasible) {
    // A limit without a toast text makes the tap do nothing. The same holds below for kinds other
    // than the three named.
    if (const std::string reason = GetTechnologyLimitTexts(modelId, limit).toast; !reason.empty()) WarnText(reason);
  } else if (const EntityKind kind = KindOf(modelId); kind == Army || kind == Building || kind == SupportWeapon) {
    OpenWindow(SoldierUpgradeParams{.windowType = SoldierUpgradeParams::Type::Upgrade, .modelId = modelId});
  }
}

class SoldierTechnologyPage final : public Screen {
 public:
  SoldierTechnologyPage(WindowBase& window, const SoldierUpgradeListParams& params) : Screen(window), params_(params) {
    // The buttons keep the limit that was read at drawing, so a change in the technologies has to
    // redraw the tiles to renew it.
    RedrawOn({host::EVENT_TYPE::e_event_army_technology_modify});
  }

 private:
  void UpdateUI() override {
    Skin("", "institute");
    list_.Show(CutIntoLines(host::DataArmyTechnology::GetShowTechVector()));
  }

  void DrawLine(const Line& line, const Row& row) {
    // Goes through all places even in a short line, so that the rest are hidden: a line of one id
    // hides tiles 2 to 4 and their buttons.
    for (size_t place = 0; place < tilesInLine; ++place) {
      // Nodes are numbered from 1, while the line is indexed from 0.
      const auto number = static_cast<int64_t>(place) + 1;
      const Row tile = row.At("item_anim", number), button = row.At("item_btn", number);
      tile.Show("", place < line.size());
      button.Show("", place < line.size());
      // Past this point line[place] is valid; an unused place has no id to read.
      if (place >= line.size()) continue;

      const int64_t modelId = line[place];
      const int64_t limit = host::DataArmyTechnology::GetTechUpgradeLimitTypeByGroupId(modelId);
      DrawTile(tile, modelId, limit);
      // Within this loop `place` is a node and hides the index of the same name outside.
      for (const Row& place : {tile, button}) {  // either may hold them
        place.OnButton("item", [modelId, limit] { OpenUpgrade(modelId, limit); });
        place.OnButton("xinxi", [this, modelId] { OpenInfo(modelId); });
      }
      // A level-up is drawn while its window covers the tile.
      if (modelId == params_.sliderId && !IsWindowShow(WindowId::SoldierUpgrade)) FocusOneButton(tile);
    }
  }

  void OpenInfo(int64_t modelId) const {
    const EntityKind kind = KindOf(modelId);
    if (kind == EntityKind::Building) {
      // A buildId of 0 stands for no particular armory, and the first one is taken instead. The
      // params are read at the tap, so a building id that changed after drawing counts.
      const int64_t armoryId = params_.buildId != 0 ? params_.buildId : GetFirstArmoryId();
      host::DataBuilding::OpenInfoWindow(modelId, armoryId, GetArmyLevel(modelId), true);
    } else if (kind == EntityKind::Army || kind == EntityKind::SupportWeapon) {
      // The same window as for an upgrade, but the Info type makes it show the note instead of the
      // cost.
      OpenWindow(SoldierUpgradeParams{.windowType = SoldierUpgradeParams::Type::Info, .modelId = modelId});
    }
  }

  // Refers to the window's own params, which must outlive the page; the page reads them and does
  // not change them.
  const SoldierUpgradeListParams& params_;
  List<Line> list_{*this,
                   "slider",
                   {.row = "popup_research_institute_item_line.ani", .rowHeight = 152},
                   &SoldierTechnologyPage::DrawLine};
};

}  // namespace

std::shared_ptr<Screen> MakeSoldierTechnologyPage(WindowBase& window, const SoldierUpgradeListParams& params) {
  return std::make_shared<SoldierTechnologyPage>(window, params);
}

}  // namespace game
