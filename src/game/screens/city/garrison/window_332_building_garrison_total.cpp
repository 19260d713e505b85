/*
 * Shows the buildings of one model with their garrisons, followed by the plots where more could be
 * built, and changes all garrisons of that model at once. Select stores the tab's model in
 * modelId_, and UpdateUI rebuilds both lists from it. DrawPlot then decides what a click does:
 * build, open the garrison window or explain why the plot is locked. The two buttons send the
 * whole model's changes as one map from building to hero, and the events given to RedrawOn bring
 * the outcome to the screen.
 */
#include <utility>
#include "core/config_model_group.h"
#include "core/logger.h"
#include "core/network.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "host/data_building.h"
#include "host/data_player.h"
#include "records/city/config_building.h"
#include "records/city/data_building.h"
#include "records/city/data_building_garrison.h"
#include "records/heroes/data_hero.h"
#include "screens/city/garrison/garrison_card.h"
#include "screens/city/garrison/window_331_building_garrison.h"
#include "shared/icons/building_icon.h"
#include "tables/ct_garrison.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr ListLayout tabLayout{.row = "tag_big_btn_common2.ani", .rowHeight = 45};
constexpr ListLayout plotLayout{
    .row = "ui_build_hero_arraying_list_res_line.ani", .rowHeight = 120, .cells = 5, .cell = "res_anim"};

using HeroesByBuilding = std::map<int64_t, int64_t>;

/// The models that take a garrison, in the order that the first row of each names.
std::vector<int64_t> ListGarrisonModels() {
  std::vector<int64_t> models;
  std::map<int64_t, int64_t> orders;
  for (const ct_garrison& row : Table<ct_garrison>()) {
    // emplace refuses a model that is already there, so only its first row sets the order, and the
    // model is listed once.
    if (orders.emplace(row.model_id, row.order).second) models.push_back(row.model_id);
  }
  // Each model in the list has its entry in orders, so this lookup adds none. Models of equal
  // order stay as the table has them.
  std::ranges::stable_sort(models, {}, [&](int64_t modelId) { return orders[modelId]; });
  return models;
}

/// The buildings of the model, the highest first and of those the oldest.
std::vector<ZULBuilding> ListBuildings(int64_t modelId) {
  std::vector<ZULBuilding> buildings = GetBuildingsByModelID(modelId);
  // A building still being placed neither takes up a plot nor is given a hero by PlanGarrisons.
  std::erase_if(buildings, IsBeingPlaced);
  // The negated level puts the highest first in an ascending sort. Level 5 with id 9, level 3 with
  // id 2 and level 5 with id 4 become ids 4, 9 and 2, the lower id counting as the older.
  std::ranges::sort(buildings, {}, [](const ZULBuilding& building) { return std::pair(-building.level, building.id); });
  return buildings;
}

/// A building that stands, or one that may.
struct Plot {
  // CanBuild and Locked plots have no building yet. Their record carries just the model and level
  // 1, enough for the picture and the build order.
  enum class Kind { Built, CanBuild, Locked } kind;
  ZULBuilding building;
  // Stays 0 for a plot that is built; GetLockText names it for one that is locked.
  int64_t headquartersNeeded = 0;
};

// Each entry of the unlock levels is the headquarters level that one more copy needs, and the
// copies that stand use up the first entries. With two built, levels 1, 4, 8 and 12 and a
// headquarters of 9, the third plot can be built and the fourth is locked. Once as many stand as
// there are entries, no plot is added.
std::vector<Plot> ListPlots(int64_t modelId) {
  std::vector<Plot> plots;
  for (ZULBuilding& building : ListBuildings(modelId)) plots.push_back({Plot::Kind::Built, std::move(building)});
  const std::vector<int64_t> levels = GetBuildingUnlockLevels(modelId);
  for (size_t copy = plots.size(); copy < levels.size(); ++copy) {
    const bool isAllowed = levels[copy] <= host::DataBuilding::GetPlayerHQLevel();
    plots.push_back(
        {isAllowed ? Plot::Kind::CanBuild : Plot::Kind::Locked, {.modelId = modelId, .level = 1}, levels[copy]});
  }
  return plots;
}

HeroesByBuilding GetGarrisons(int64_t modelId) {
  HeroesByBuilding heroes;
  for (const ZULBuilding& building : GetBuildingsByModelID(modelId)) {
    // A building without a hero is left out, so that a model with no garrisons gives an empty map,
    // which ChangeGarrisons relies on to send nothing.
    if (building.garrisonHero->heroId > 0) heroes[building.id] = building.garrisonHero->heroId;
  }
  return heroes;
}

/// The best heroes go to the highest buildings. Those who garrison another model stay there.
HeroesByBuilding PlanGarrisons(int64_t modelId) {
  const HeroesByBuilding present = GetGarrisons(modelId);
  std::vector<GarrisonCandidate> candidates = GetGarrisonCandidates(modelId);
  // Drops the heroes who garrison a building of another model. Those in this model's buildings
  // remain candidates, so the plan may move them from one to another.
  std::erase_if(candidates, [&](const GarrisonCandidate& candidate) {
    const auto isHe = [&](const auto& garrison) { return garrison.second == candidate.hero->heroId; };
    return FindGarrisonedBuilding(*candidate.hero) && std::ranges::none_of(present, isHe);
  });

  HeroesByBuilding planned;
  auto next = candidates.begin();
  for (const ZULBuilding& building : ListBuildings(modelId)) {
    // Candidates are taken in the order that GetGarrisonCandidates gives, and a building whose
    // garrison is locked uses none up. With two unlocked buildings and five candidates, the first
    // two are planned; with one candidate, only the highest unlocked building gets a hero.
    if (next != candidates.end() && IsGarrisonUnlocked(building)) planned[building.id] = (next++)->hero->heroId;
  }
  return planned;
}

// An empty map means that there is nobody to take out, or no pair of free hero and unlocked
// building, and no request is sent.
void ChangeGarrisons(GarrisonChange change, const HeroesByBuilding& heroes) {
  if (heroes.empty()) return logger::debug("no garrison to change");
  RequestBuildingGarrison(change, heroes);
}

// Used for two cases: a plot that the headquarters level still locks, and a building that stands
// but is not yet ready for a garrison, where the text names the level it needs.
std::string GetLockText(const Plot& plot) {
  if (plot.kind == Plot::Kind::Locked) return tr("loc_upgradehq_unlock", plot.headquartersNeeded);
  return tr("loc_building_garrison_unlock", GetGarrisonLevel(plot.building.modelId));
}

void DrawGarrison(const ZULBuilding& building, const View& cell) {
  const bool hasHero = FindGarrisonHero(building) != nullptr;
  const GarrisonAttrAdd add = GetGarrisonBonus(building);
  cell.Skin("", hasHero ? "ordinary" : "arraying");
  if (hasHero) ShowGarrisonHero(cell.At("hero_card"), building);
  // Without a hero the label is written as a plain +0%, whatever the bonus holds.
  cell.Text("hp_label", hasHero ? GarrisonAttrText(add.hp) : "+0%");
  cell.Text("damage_label", hasHero ? GarrisonAttrText(add.damage) : "+0%");
}

/// The garrisons of all buildings, a model on each tab.
class WindowBuildingGarrisonTotal final : public WindowBase {
 public:
  WindowBuildingGarrisonTotal() : WindowBase("ui_build_hero_arraying_list.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(600, 310);
    Title("loc_building_garrison_choose_building");
    Text("btn_anim1/btn_label", tr("loc_building_garrison_quick_down"));
    Text("btn_anim2/btn_label", tr("loc_building_garrison_quick_up"));
    ClosesOn("guanbi");
    OnButton("btn", {.count = 2, .node = "btn_anim"}, [this](const Button& button) {
      // The first button takes out all heroes of the model, the second puts in the planned ones.
      // modelId_ is read at the click, so the change applies to the tab selected at that moment.
      if (button.id == 1) return ChangeGarrisons(GarrisonChange::Remove, GetGarrisons(modelId_));
      if (IsOnItsWay<Protocol1225>()) return;  // who is on his way to another tab's buildings still looks free
      ChangeGarrisons(GarrisonChange::Garrison, PlanGarrisons(modelId_));
    });
    RedrawOn({EVENT_TYPE::e_event_type_building_garrison_update, EVENT_TYPE::e_event_type_hero_redpoint_upgrade,
              host::EVENT_TYPE::e_event_building_upgrade_complete});
  }

 private:
  void OnOpen() override {
    const std::vector<int64_t> models = ListGarrisonModels();
    tabs_.ScrollToTop();
    // With no model in the table, 0 is selected, the same value that modelId_ starts with.
    Select(models.empty() ? 0 : models.front());
    Play("", "Push");
  }

  // The model must be stored before the redraw, which takes both the highlighted tab and the plots
  // from it. The plots scroll back because another model has a list of its own.
  void Select(int64_t modelId) {
    modelId_ = modelId;
    plots_.ScrollToTop();
    Redraw();
  }

  void UpdateUI() override {
    tabs_.Show(ListGarrisonModels());
    plots_.Show(ListPlots(modelId_));
  }

  void DrawModelTab(int64_t modelId, const Row& row) {
    const bool isSelected = modelId == modelId_;
    row.Play("tag_big_anim", isSelected ? "Push" : "Release");
    row.Skin("tag_big_anim", isSelected ? "select" : "ordinary");
    row.Text("tag_big_anim/btn_label", GetBuildingName(GetBuildingRow(modelId)));
    row.OnButton("dayeqian", [this, modelId] { Select(modelId); });
  }

  void DrawPlot(const Plot& plot, const Row& cell) {
    const bool isBuilt = plot.kind == Plot::Kind::Built;
    cell.Play("", "Push");
    ChangeBuildingAnim(cell.At("build_anim"), plot.building);
    // The level 1 of a plot without a building serves its picture only, so no level is written for
    // it.
    if (isBuilt) cell.Text("level_label", tr("loc_hero_level", plot.building.level));

    if (plot.kind == Plot::Kind::CanBuild) {
      cell.Skin("", "build");
      cell.OnButton("res", [this, modelId = plot.building.modelId] { Build(modelId); });
    } else if (isBuilt && IsGarrisonUnlocked(plot.building)) {
      DrawGarrison(plot.building, cell);
      // The window gets the id alone and reads the building itself, so it does not depend on this
      // plot, which the next redraw replaces.
      cell.OnButton("res", [id = plot.building.id] { OpenWindow(BuildingGarrisonParams{.buildingId = id}); });
    } else {
      // What is left is a locked plot, or a building that cannot take a garrison yet. The click
      // repeats the reason that the cell already shows.
      const std::string reason = GetLockText(plot);
      cell.Skin("", isBuilt ? "unlocked" : "build_unlocked");
      cell.Text("unlock_label", reason);
      cell.OnButton("res", [reason] { WarnText(reason); });
    }
  }

  // Hands the host an order for a level 1 building of the player's nation and closes the window
  // without touching the plots.
  void Build(int64_t modelId) {
    host::DataBuilding::AddPlayerBuilding(modelId, host::DataPlayer::GetNationType(), 1);
    GoBack();
  }

  int64_t modelId_ = 0;  // of the selected tab
  List<int64_t> tabs_{*this, "slider_tag", tabLayout, &WindowBuildingGarrisonTotal::DrawModelTab};
  List<Plot> plots_{*this, "slider", plotLayout, &WindowBuildingGarrisonTotal::DrawPlot};
};

}  // namespace
REGISTER_WINDOW(BuildingGarrisonTotal, WindowBuildingGarrisonTotal);

}  // namespace game
