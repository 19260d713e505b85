/*
 * Turns the last step of a link into an open window. JumpToView chooses by the window number in
 * `ui_id`: windows with a condition or parameter of their own have a case in its switch, and the
 * others go to JumpToOtherWindow. That one looks for a function registered under the window and
 * the name in `ui_para`, opens the window plainly if there is none, and then lets PointAtNode
 * focus a button. The map of registered functions is shared by RegisterJumpTarget, which fills it,
 * and JumpToOtherWindow, which reads it.
 */
#include "jump_targets.h"
#include "core/events.h"
#include "core/jump_func.h"
#include "core/logger.h"
#include "core/text/stringutils.h"
#include "core/toast.h"
#include "core/windows.h"
#include "host/enums.h"
#include "host/windows.h"
#include "records/arena/data_hero_arena.h"
#include "records/battle/data_battle.h"
#include "records/city/data_build_task.h"
#include "records/city/window_301_item_speedup.h"
#include "records/heroes/data_hero.h"
#include "records/player/data_function_unlock.h"
#include "screens/arena/heroes/hero_arena_openers.h"
#include "screens/arena/season/season_openers.h"
#include "screens/army/troops/window_800_soldier_upgrade_list.h"
#include "screens/battle/instances/instance_openers.h"
#include "screens/events/activity_openers.h"
#include "screens/events/hubs/window_989_activity_main2.h"
#include "screens/events/hubs/window_990_activity_main.h"
#include "screens/heroes/roster/window_410_hero_list.h"
#include "screens/shop/mall/window_930_pay_mall.h"
#include "screens/shop/store/window_212_shop_list.h"
#include "screens/tasks/book/window_500_task.h"
#include "screens/worldmap/slg_openers.h"
#include "shared/guide/guide_focus.h"
#include "tables/ct_jump.h"

namespace game {
namespace {

using namespace host::ENUM_BUILDING_MODEL_ID;

constexpr int64_t noWindow = -1;

using Parameter = std::pair<WindowId, std::string>;

/// Filled before main and never changed after it.
std::map<Parameter, std::function<void(int64_t)>>& RegisteredTargets() {
  // Built on the first call, so a registration that runs while other static variables are still
  // being set up finds a finished map.
  static std::map<Parameter, std::function<void(int64_t)>> targets;
  return targets;
}

// `ui_para` is a name and a number, joined by a comma.

std::string NameOf(const ct_jump& link) { return split(link.ui_para, ",").front(); }

// "tab,3" gives 3 and "tab" gives nothing. Anything after a second comma is not looked at.
std::optional<int64_t> FindNumber(const ct_jump& link) {
  const std::vector<std::string> pieces = split(link.ui_para, ",");
  return pieces.size() > 1 ? ParseNumber(pieces[1]) : std::nullopt;
}

int64_t NumberOf(const ct_jump& link) {
  const std::optional<int64_t> number = FindNumber(link);
  if (!number) logger::error("link {} has no number in its ui_para \"{}\"", link.id, link.ui_para);
  return *number;
}

/// Leads to work that can be sped up or, without any, to where some is begun.
void JumpToSpeedUp() {
  // An id of 0 means that no building is being worked on. Only then does the armory get its turn,
  // and the building list comes last.
  if (const int64_t buildingId = GetWorkingBuildId()) return OpenWindow(ItemSpeedupParams{.id = buildingId});
  if (!GuideToArmorySpeedUp()) OpenWindow(WindowId::BuildingList);
}

void JumpToArmory(const ct_jump& link) {
  if (!RequireBuilding(BUILDING_MODEL_ID_SoldierCenter)) return;
  // The link's number is the value of the tab itself, so renumbering SoldierUpgradeTab changes
  // where existing links lead.
  OpenWindow(SoldierUpgradeListParams{.buildId = GetFirstArmoryId(),
                                      .tabIndex = static_cast<SoldierUpgradeTab>(NumberOf(link))});
}

void JumpToEliteEquipment() {
  if (RequireBuilding(BUILDING_MODEL_ID_ELITE_ARMY)) OpenWindow(WindowId::EliteArmyEquip);
}

/// By way of the hero list, which knows which hero comes first.
void JumpToHeroDetail(const ct_jump& link) {
  // Without a hero there is no first one to show, so the player gets a hint and the list stays
  // closed.
  if (gHeroData.heroes.empty()) return Warn("loc_no_commander_tips");
  const std::optional<int64_t> number = FindNumber(link);
  // The number is optional here, hence FindNumber and not NumberOf: a link without one leads to
  // the attributes.
  const HeroDetailTab tab = number ? static_cast<HeroDetailTab>(*number) : HeroDetailTab::Attribute;
  if (tab == HeroDetailTab::HeroEquip && !IsFuncOpen(FUNC_UNLOCK_TYPE::heroEquip, /*showTip=*/true)) return;
  // The list must be open before the event is pushed, as it is the list that answers it.
  OpenWindow(WindowId::HeroList);
  PushEvent(ShowFirstHeroDetail{tab});
}

/// Points at nothing when the window has refused to open.
void PointAtNode(const ct_jump& link) {
  auto& manager = host::WindowManager::GetCurrentWindowManager();
  // A link without an `obj_name` has no button to point at.
  if (link.obj_name.empty() || !manager.IsWindowShow(link.ui_id)) return;
  if (const auto root = manager.GetWindowByID(link.ui_id)->root) {
    FocusOneButton(View(*root).At(link.obj_name), link.arrow_direction);
  }
}

void JumpToOtherWindow(WindowId window, const ct_jump& link) {
  // Read before the look-up, so a link to a window without registered targets needs a number as
  // well.
  const int64_t number = NumberOf(link);
  const auto target = RegisteredTargets().find({window, NameOf(link)});
  if (target != RegisteredTargets().end()) {
    // The registered function gets the number and opens the window itself, so OpenWindow is not
    // called on this branch.
    target->second(number);
  } else {
    // "none" is how a link says that it has no parameter, so nothing is lost and nothing is
    // logged.
    if (const std::string name = NameOf(link); name != "none")
      logger::warn("link {} loses its parameter: window {} has registered no \"{}\"", link.id, link.ui_id, name);
    OpenWindow(window);
  }
  // Comes last on both branches, because PointAtNode does nothing unless the window is already
  // shown.
  PointAtNode(link);
}

}  // namespace

// The result is true whenever the call returns, so a call can initialise a static variable and
// thereby run before main.
bool RegisterJumpTarget(WindowId window, std::string_view parameter, std::function<void(int64_t)> open) {
  // emplace leaves an existing entry alone and reports false, so a second registration throws and
  // does not silently replace the first.
  if (!RegisteredTargets().emplace(Parameter{window, parameter}, std::move(open)).second) {
    throw std::logic_error(fmt::format("window {} registers \"{}\" twice", static_cast<int>(window), parameter));
  }
  return true;
}

void JumpToView(const ct_jump& link) {
  if (link.ui_id == noWindow) return;
  const ActivityTab event{.activityId = link.activity_id};
  switch (const auto window = static_cast<WindowId>(link.ui_id)) {
    case WindowId::ShopList: return OpenShopList(NumberOf(link));
    case WindowId::ItemSpeedup: return JumpToSpeedUp();
    case WindowId::HeroDetail: return JumpToHeroDetail(link);
    case WindowId::HeroArena: return RequestOpenHeroArenaWindow();
    case WindowId::Task: return OpenTaskView(NumberOf(link));
    case WindowId::EliteArmyEquip: return JumpToEliteEquipment();
    case WindowId::PvpSeason: return OpenPvpUI([] { PushEvent(EVENT_TYPE::e_event_type_task_focus_pvp_match_button); });
    case WindowId::SLGMapMilitary: return OpenMilitaryView();
    case WindowId::SLGAutoAssemble: return OpenAutoMilitaryView();
    // A link without a number is valid here and passes 0.
    case WindowId::SLGSearchHud: return OpenSLGSearchView(FindNumber(link).value_or(0));
    case WindowId::SoldierUpgradeList: return JumpToArmory(link);
    case WindowId::WarLordList: return OpenWarLordUI();
    case WindowId::PayMall: return OpenWindow(PayMallParams{event});
    case WindowId::WelfareMain: return OpenWelfareMainView(event);
    case WindowId::ActivityMain2: return OpenWindow(ActivityMain2Params{event});
    case WindowId::ActivityMain: return OpenWindow(ActivityMainParams{event});
    default: return JumpToOtherWindow(window, link);
  }
}

}  // namespace game
