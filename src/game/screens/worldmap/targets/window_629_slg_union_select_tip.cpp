/*
 * Lists the marches and units at a tapped place so that the player can pick one. An entry holds
 * either a march or a unit, and both drawing and choosing branch on that. The rows share one
 * layout whose skin changes with the kind, and the board grows with their number up to a limit. A
 * choice closes the list and then either selects the march through an event or opens the unit's
 * card.
 */
#include "screens/worldmap/targets/window_629_slg_union_select_tip.h"
#include "core/text/localization.h"
#include "records/worldmap/data_slg.h"
#include "screens/worldmap/slg_openers.h"
#include "shared/players/player_icons.h"
#include "shared/worldmap/slg_map_icons.h"
#include "tables/ct_slg_map_building.h"
#include "tables/ct_slg_monster.h"
#include "tables/ct_slg_monster_assemble.h"
#include "tables/ct_slg_resource.h"
#include "ui/placed.h"
#include "ui/window.h"

namespace game {
namespace {

using Entry = decltype(SLGUnionSelectTipParams::tipsList)::value_type;

constexpr double rowHeight = 65;

void DrawMarch(const View& row, const SLGMarchRecord& march) {
  const bool isCart = march.action == SLGAtkType::gather;
  row.Text("name_label", tr("loc_slg_troop_name", GetSLGPlayerName(march.senderId)));
  row.Skin("", isCart ? "car" : "army");
  // A cart shows no hero, and a march without heroes is skipped, since front() needs at least one.
  if (!isCart && !march.hero.empty()) UpdateHeroHead(row.At("army_card"), march.hero.front());
}

void DrawCity(const View& row, const PlayerSummary* known) {
  const PlayerSummary owner = known ? *known : PlayerSummary{};
  row.Text("name_label", tr("loc_slg_castle_name", owner.name));
  row.Skin("", "city");
  UpdatePlayerHeadAndFrame(row.At("player_anim"), owner, "world_chat");
  // An unknown owner gets a blank here, so that the level of the default summary is not shown as
  // his.
  row.Text("player_anim/lv_label", known ? tr("loc_hero_level", owner.baseLevel) : "");
}

// A template because the two monster tables have separate row types with the same field names. A
// missing row leaves the layout as it is.
template <class Monster> void DrawMonster(const View& row, const Monster* monster) {
  if (!monster) return;
  row.Text("name_label", tr(monster->name, monster->level));
  row.Picture("npc_anim/npc_icon", monster->icon);
  row.Text("npc_anim/lv_label", "");
  row.Skin("", "npc");
}

void DrawResource(const View& row, const ct_slg_resource* resource) {
  if (!resource) return;
  row.Text("name_label", tr(resource->name, resource->level));
  // The first Skin belongs to the model just loaded, the one below to the row itself.
  row.Load("resource_anim", resource->model).Skin("", "ui_build_ui1");
  row.Skin("", "resource");
}

void DrawFront(const View& row, const ct_slg_map_building* front) {
  if (!front) return;
  row.Text("name_label", tr(front->name));
  row.Load("build_anim", front->res_slg).Skin("", "ui_build_ui1");
  row.Skin("", "build");
}

void DrawUnit(const View& row, const SLGUnitRecord& unit) {
  using namespace SLGObjectType;
  // The types are tested one after the other; a type without a line here leaves its row undrawn,
  // though it can still be pressed.
  if (unit.type == city) DrawCity(row, GetSLGPlayerById(unit.city->pid));
  if (unit.type == monster) DrawMonster(row, GetMonsterById(unit.monster->cfgId));
  if (unit.type == assembleMonster) DrawMonster(row, GetAssembleMonsterById(unit.assembleMonster->cfgId));
  if (unit.type == placementBoss) DrawMonster(row, GetAssembleMonsterById(unit.placementBoss->cfgId));
  if (unit.type == resource) DrawResource(row, GetSLGResourceCfgById(unit.resource->cfgId));
  if (unit.type == front) DrawFront(row, GetSLGBuildingCfgById(unit.front->cfgId));
}

class WindowSLGUnionSelectTip final : public Window<SLGUnionSelectTipParams> {
 public:
  WindowSLGUnionSelectTip() : Window("slg_tips_all_listing.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxEmpty();
  }

 private:
  void UpdateUI() override {
    // The heights below are meant for two rows and change by 65 for each row more or less. Three
    // rows give a board of 160 + 65 = 225, four would give 290 and are held at 256, and a single
    // row gives 95.
    const double beyondTwoRows = static_cast<double>(std::ssize(params.tipsList) - 2) * rowHeight;
    Height("board_node", std::min(160 + beyondTwoRows, 256.0));
    PlaceBoardAtPoint(At("board_node"), params.worldPos);

    // A list fills its node, and this one is only as high as its rows.
    listArea_.emplace(At("slider"), "");
    listArea_->Width("", SizeOf("slider").width);
    // The base of 130 is exactly two rows of 65. Three rows take 195, and four would need 260 but
    // get 230.
    listArea_->Height("", std::min(130 + beyondTwoRows, 230.0));
    Row(*listArea_, *this)
        .ShowList("", {.row = "slg_tips_all_listing_res_btn.ani", .rowHeight = rowHeight}, params.tipsList,
                  [this](const Entry& entry, const Row& row) { DrawEntry(entry, row); });
  }

  void DrawEntry(const Entry& entry, const Row& row) {
    // The entry is captured by value, so the handler has its own copy and does not rely on the
    // reference passed for drawing.
    row.OnButton("res", [this, entry] { Choose(entry); });
    if (const auto* march = std::get_if<SLGMarchRecord>(&entry)) return DrawMarch(row.At("res_anim"), *march);
    // Marches have returned above, so this must be a unit; std::get would throw for a third kind
    // of entry.
    DrawUnit(row.At("res_anim"), std::get<SLGUnitRecord>(entry));
  }

  void Choose(const Entry& entry) {
    GoBack();
    if (const auto* march = std::get_if<SLGMarchRecord>(&entry)) return PushEvent(SlgSelectMarch{march->id});
    // The card opens at the same world position that placed this list.
    OpenSLGMapTip(std::get<SLGUnitRecord>(entry), params.worldPos);
  }

  // Empty until the first drawing; each UpdateUI replaces the area with a new one.
  std::optional<Placed> listArea_;
};

}  // namespace
REGISTER_WINDOW(SLGUnionSelectTip, WindowSLGUnionSelectTip);

}  // namespace game
