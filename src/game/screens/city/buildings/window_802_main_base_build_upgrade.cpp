/*
 * Draws the window that raises the headquarters by one level: what the level unlocks, what it
 * still requires, the change in stats, the costs and the time. Fetch keeps a copy of the building,
 * from which the title, stats and costs are drawn, while the two lists go by the player's
 * headquarters level. UpdateUI picks the skin of the whole window from whether each list is empty,
 * then fills the rest. Both order buttons end in Order, which checks the prerequisites once more,
 * calls the host and closes the window.
 */
#include "screens/city/buildings/window_802_main_base_build_upgrade.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "host/data_army.h"
#include "host/data_player.h"
#include "host/event_classes.h"
#include "host/scene_game.h"
#include "records/city/config_building.h"
#include "records/city/data_building.h"
#include "records/player/data_resource.h"
#include "screens/city/buildings/headquarters_level.h"
#include "shared/guide/guide_focus.h"
#include "shared/icons/building_icon.h"
#include "shared/icons/cost_text.h"
#include "tables/ct_new_buildings.h"
#include "ui/window.h"

namespace game {
namespace {

namespace DataBuilding = host::DataBuilding;
using host::DataPlayer::GetNationType;

constexpr ListLayout entryLayout{.row = "res_deblocking_btn_main_base_upgrade.ani", .isSideways = true};

// The present level counts as at least 1, so a level of 0 gives 2 just as 1 does, and 7 gives 8.
int64_t GetNextLevel() { return std::max<int64_t>(DataBuilding::GetPlayerHQLevel(), 1) + 1; }

/// The skin for a stat, whose `key` is its kind less INFOTIP_BASE; null for one that the window has no picture of.
const char* GetStatSkin(int64_t key) {
  switch (key) {
    case 1: return "hp";
    case 2: return "xp";
    case 8: return "oil";
    case 13: return "energy";
    case 24: return "iron";
    case 2022: return "ce";
    default: return nullptr;
  }
}

// Writes each stat as its present value, an arrow and the value one level on. The kinds come from
// level_info, separated by '|', and their number picks the skin: three kinds give the skin
// attribute3 and fill the slots attribute1 to attribute3.
void DrawStats(const View& block, const ZULBuilding& headquarters, const ct_new_buildings& level) {
  host::Stats now = DataBuilding::getBuildingInfoData(headquarters.modelId, GetNationType(), headquarters.level);
  host::Stats next = DataBuilding::getBuildingInfoData(headquarters.modelId, GetNationType(), headquarters.level + 1);
  const std::vector<int64_t> kinds = ParseNumbers(level.level_info, '|');
  block.Skin("", fmt::format("attribute{}", kinds.size()));
  int64_t number = 0;
  for (const int64_t kind : kinds) {
    // The number advances before the check below, so a kind that is skipped leaves its own slot
    // alone and the later kinds keep theirs.
    const std::string slot = fmt::format("attribute{}", ++number);
    // The host's stats are indexed by the kind less the base, but getInfoKeyByID further down
    // takes the whole kind.
    const int64_t key = kind - host::ENUM_INFOTIP_TYPE::INFOTIP_BASE;
    if (!GetStatSkin(key) || !block.Has(slot)) continue;
    block.Skin(slot, GetStatSkin(key));
    block.At(slot).Text("name_label", tr(host::DataArmy::getInfoKeyByID(kind)));
    block.At(slot).Text("number_label",
                        TextOf(now[key]) + "{T=rich/arrow_left_yellow_8.png}" + "{C=#83f735}" + TextOf(next[key]));
  }
}

// The number of costs names the timeline and the slots: two costs play res2 and fill the first and
// second slot under res.
void DrawCosts(const View& block, const ct_new_buildings& level) {
  constexpr uint32_t brown = 0x603F28FF, red = 0xFF0000FF;
  const std::vector<Amount> costs = GetBuildingCosts(level);
  block.Play("", fmt::format("res{}", costs.size()));
  int64_t number = 0;
  for (const Amount& cost : costs) {
    const View slot = block.At("res", ++number);
    slot.Skin("", GetResourcesSkinName(cost.id));
    slot.Text("number_label", cost.count);
    // The colour is set in both cases, because a redraw after the player has gathered enough must
    // turn a red number brown again.
    slot.Color("number_label", HasEnough(cost) ? brown : red);
  }
}

// Draws the picture for both lists. A building is shown at level 1 in build_anim; the other kinds
// use a flat icon from the army data of the player's nation, where an Army needs ".png" added to
// its battle_icon and the rest take their icon as it is. One of the two nodes is shown, or neither
// if there is no army data.
void DrawEntry(const View& row, int64_t groupId, EntityKind kind) {
  const bool isBuilding = kind == EntityKind::Building;
  row.Show("build_anim", isBuilding);
  row.Show("icon", !isBuilding);
  if (isBuilding) return ShowBuildingPicture(row.At("build_anim"), {.modelId = groupId, .level = 1});
  const auto shown = host::DataArmy::GetArmyCountryData(groupId, GetNationType());
  if (!shown) return row.Show("icon", false);
  row.Picture("icon", kind == EntityKind::Army ? shown->strValue("battle_icon") + ".png" : shown->strValue("icon"));
}

void DrawUnlock(const HeadquartersUnlock& unlock, const Row& row) {
  row.Skin("", "deblocking");
  DrawEntry(row, unlock.groupId, unlock.kind);
  row.Text("number_label", "x1");
  // The prerequisites share this row layout and do write a level here, so the label is blanked
  // instead of left out.
  row.Text("level_label", "");
  row.Show("new", unlock.isNew);
  row.Text("new/new_label", tr("loc_base_upgrade_new"));
}

/// It checks no price: the host does, when it is handed the order.
class WindowMainBaseBuildUpgrade final : public Window<MainBaseBuildUpgradeParams> {
 public:
  WindowMainBaseBuildUpgrade() : Window("popup_main_base_upgrade.ani") {
    SetNeedMask(true);
    Text("unlock_label", tr("loc_unlock"));
    Text("no_unlock_label", tr("loc_base_levelup_no_unlock"));
    Text("required_label", tr("loc_base_levelup_required"));
    Text("no_required_label", tr("loc_base_levelup_required_finished"));
    ClosesOn("guanbi");
    // Order takes a plain function pointer, so that both ways to upgrade, by time and by diamonds,
    // pass through the same check.
    OnButton("shijian", [this] { Order(DataBuilding::upgradeOneBuilding); });
    OnButton("zuanshi", [this] { Order(DataBuilding::agreeUseDiamondToDirectUpgrade); });
    RedrawOn({host::EVENT_TYPE::e_event_player_data_modify, host::EVENT_TYPE::e_event_building_upgrade_complete});
  }

 private:
  void OnOpen() override { Fetch(); }
  // The result is empty if no building has the id; UpdateUI tests for that before it reads the
  // copy.
  void Fetch() override { headquarters_ = GetBuildingDataByBuildingId(params.m_lBuildingId); }

  void UpdateUI() override {
    // Without a building, or at its highest level, there is no next level to draw, and the window
    // is left as it is.
    if (!headquarters_ || headquarters_->level >= DataBuilding::getBuildingMaxLevel(headquarters_->modelId)) return;
    const std::vector<HeadquartersUnlock> unlocks = GetHeadquartersUnlocks(GetNextLevel());
    const std::vector<Prerequisite> unmet = GetUnmetPrerequisites(GetNextLevel());
    // The first half of the skin's name tells whether the level unlocks anything, the second
    // whether a condition is left. Three unlocks and no unmet prerequisite give deblocking_no; no
    // unlocks and one unmet prerequisite give no_condition.
    if (unmet.empty()) {
      Skin("", unlocks.empty() ? "no_no" : "deblocking_no");
    } else {
      Skin("", unlocks.empty() ? "no_condition" : "deblocking_condition");
    }
    DrawHeadquarters(*headquarters_);
    // Grey is only a look and leaves the handlers of the buttons attached; it is Order that turns
    // the click down.
    Skin("finish_anim", unmet.empty() ? "blue_kc1" : "grey_kc1");
    Skin("upgrade_anim", unmet.empty() ? "green_kc1" : "grey_kc1");
    prerequisites_.Show(unmet);
    prerequisites_.ScrollToTop();
    unlocks_.Show(unlocks);
    unlocks_.ScrollToTop();
  }

  // Needs the table rows of two levels and draws nothing if either is absent. Going from level 5
  // to 6, row 5 names the building and lists its stats, while row 6 gives the costs and the time,
  // and the picture is that of level 6.
  void DrawHeadquarters(const ZULBuilding& headquarters) {
    const int64_t nextLevel = headquarters.level + 1;
    const ct_new_buildings* now = GetBuildingRow(headquarters.modelId, headquarters.level);
    const ct_new_buildings* next = GetBuildingRow(headquarters.modelId, nextLevel);
    if (!now || !next) return;
    Skin("nation_anim", GetNationName(GetNationType()));
    TitleText(tr("loc_diamond_upgrade_title", GetBuildingName(now), nextLevel));
    Text("level_label", headquarters.level);
    Text("next_level_label", nextLevel);
    ShowBuildingPicture(At("build_anim"), {.modelId = headquarters.modelId, .level = nextLevel});
    Hold("build_anim", "ui_build_arrowout", 0);
    DrawStats(At("attribute_anim"), headquarters, *now);
    DrawCosts(At("res_anim"), *next);

    // The diamond price is asked of the host at each drawing, whereas the time is the next row's
    // levelup_time, counted in seconds.
    const std::string price = TextOf(DataBuilding::getBuildingDirectLevelUpCostDiamond(headquarters.id));
    const std::string time = timeutils::FormatDaysAndTime(seconds(next->levelup_time));
    Text("finish_anim/btn_label", tr("loc_finish") + "{N}" + "{T=rich/diamond_12.png}" + price);
    Text("upgrade_anim/btn_label", tr("loc_update") + "{N}" + "{T=rich/btn_consume_11_time.png}" + time);
  }

  // Fills the same row layout as DrawUnlock. The picture is that of level 1 whatever level is
  // needed, so the label has to name the level. isToBeBuilt decides the caption here and the route
  // in LeadTo, which keeps the two in step.
  void DrawPrerequisite(const Prerequisite& needed, const Row& row) {
    row.Skin("", "new_built");
    DrawEntry(row, needed.groupId, EntityKind::Building);
    row.Text("number_label", fmt::format("x{}", needed.count));
    row.Text("level_label", tr("loc_hero_level", needed.level));
    row.Show("new", false);
    row.Text("btn_anim/btn_label",
             tr(needed.isToBeBuilt ? "loc_base_levelup_button_new" : "loc_base_levelup_button_goto"));
    // The prerequisite is captured by value, so a later click does not depend on the list that
    // this row was drawn from.
    row.OnButton("xinjian", [this, needed] { LeadTo(needed); });
  }

  // Either route closes this window once the guide or the menu has been started. If no building of
  // the group is found, nothing happens and the window stays open.
  void LeadTo(const Prerequisite& needed) {
    if (needed.isToBeBuilt) {
      GuideToBuild(needed.groupId);
      GoBack();
    } else if (const auto building = FindHighestBuilding(needed.groupId)) {
      OpenOneBuildingMenu(building->GetObjID());
      GoBack();
    }
  }

  // The prerequisites are fetched again at the click, so the decision does not rest on what was
  // last drawn. With one unmet, the call returns before the host hears of it and the window stays
  // open.
  void Order(void (*upgrade)(int64_t buildingId)) {
    if (!GetUnmetPrerequisites(GetNextLevel()).empty()) return;
    upgrade(params.m_lBuildingId);
    GoBack();
  }

  std::optional<ZULBuilding> headquarters_;  // as of the opening
  List<HeadquartersUnlock> unlocks_{*this, "slider_unlock", entryLayout, DrawUnlock};
  List<Prerequisite> prerequisites_{*this, "slider_required", entryLayout,
                                    &WindowMainBaseBuildUpgrade::DrawPrerequisite};
};

}  // namespace
REGISTER_WINDOW(MainBaseBuildUpgrade, WindowMainBaseBuildUpgrade);

// Takes nothing but the building's id from the event, which is why Fetch has to look the building
// up.
MainBaseBuildUpgradeParams MainBaseBuildUpgradeParams::From(const host::Event& event) {
  return {event.As<host::event_building_info>().m_lBuildingId};
}

}  // namespace game
