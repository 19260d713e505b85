/*
 * Follows links of the jump table and checks where they lead. Follow puts a single link into the
 * table and jumps to it; the link then opens its window, fetches data first, changes the scene, or
 * is refused with a toast. While a scene change is under way the link stays pending in
 * gJumpData.jumpId, and a call of JumpToManager without a number finishes it after the arrival.
 * The value -1 means that nothing is pending, which the cases check after success, refusal and
 * failure alike.
 */
#include "core/jump_func.h"
#include "core/scenes.h"
#include "host/event_classes.h"
#include "host/small/world/city.h"
#include "host/small/world/scenes.h"
#include "protocol/module_24_shop.h"
#include "protocol/module_36_task.h"
#include "records/city/data_build_task.h"
#include "records/city/window_301_item_speedup.h"
#include "records/player/data_guide.h"
#include "screens/army/troops/window_800_soldier_upgrade_list.h"
#include "screens/events/hubs/window_990_activity_main.h"
#include "screens/heroes/roster/window_410_hero_list.h"
#include "screens/shop/bag/window_955_source_jump.h"
#include "screens/shop/store/window_212_shop_list.h"
#include "screens/tasks/book/window_500_task.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_hero.h"
#include "tables/ct_item.h"
#include "tables/ct_jump.h"
#include "tests/support/screens.h"

namespace game {
namespace {

using host::SCENE_TYPE;
using namespace host::ENUM_BUILDING_MODEL_ID;
using enum EVENT_TYPE;
namespace small = host::small;

constexpr int64_t linkId = 7;
constexpr WindowId target = WindowId::Mail;

// Gives the target a parameter of its own, so that the cases can read back which number arrived.
struct NumberParams {
  static constexpr WindowId window = target;
  int64_t number;
};
void OpenWithNumber(int64_t number) { OpenWindow(NumberParams{number}); }
// Registers while the program's globals are initialised, so the target is known before a case
// runs. A second registration of the same window and name throws, as the first case checks.
[[maybe_unused]] const bool isJumpTarget = RegisterJumpTarget(target, "testNumber", OpenWithNumber);

/// Needs no function, no event and no scene.
ct_jump LinkTo(WindowId window, std::string parameter = "none,0") {
  return {.id = linkId,
          .function_id = -1,
          .activity_id = -1,
          .scene_id = -1,
          .ui_id = static_cast<int64_t>(window),
          .ui_para = std::move(parameter)};
}

struct Jumps : Game {
  Jumps() {
    // The only function in the table. Its level 15 returns in the toasts below, and a link that
    // depends on another function finds no row.
    GivenRows<ct_function_unlock>({{.ID = FUNC_UNLOCK_TYPE::heroEquip, .unlock = 1, .unlock_para = 15, .open = 1}});
  }
  static void Follow(const ct_jump& link) {
    if (link.ui_id > 0) StandInFor(static_cast<WindowId>(link.ui_id));
    GivenRows<ct_jump>({link});
    JumpToManager(link.id);
  }
};

TEST_CASE_FIXTURE(Jumps, "a link gives its number to the parameter that it names, and points at its node") {
  // The parameter is a name and a number parted by a comma: the name picks the registered opener,
  // and 3 is what it receives.
  ct_jump link = LinkTo(target, "testNumber,3");
  link.obj_name = "panel/button";
  link.arrow_direction = 2;
  Follow(link);
  CHECK(ParamsOf<NumberParams>().number == 3);
  CHECK(LastEvent<host::event_trigger_layer_set_focus_arrow>().value().m_arrowType == 2);
  CHECK(LastEvent<host::event_trigger_layer_focus_button>().value().m_pButtonNode.get() ==
        &Seen(target).Node("panel/button"));
  CHECK(gJumpData.jumpId == -1);

  // Without this the focus events of the first link would still be found by the last check on
  // them.
  ForgetEvents();
  Follow(LinkTo(target));
  CHECK_FALSE(FindStandInParams(target));
  CHECK_FALSE(small::log.Contains("loses its parameter"));
  // No opener is registered under "other", so the number is dropped and the log says so. The
  // "none,0" of the link before gives no such line.
  Follow(LinkTo(target, "other,3"));
  CHECK_FALSE(FindStandInParams(target));
  CHECK(small::log.Contains("loses its parameter"));
  CHECK_FALSE(LastEvent<host::event_trigger_layer_focus_button>());
  CHECK_THROWS(RegisterJumpTarget(target, "testNumber", OpenWithNumber));
}

TEST_CASE_FIXTURE(Jumps, "a link whose function or event is closed says so and goes nowhere") {
  struct Case {
    int64_t function, event;
    std::string toast;
  };
  // Events 0 and 5 get the same entry, yet only 5 counts as open, so an entry does not suffice for
  // event 0. Event 6 gets none here.
  gActivityData.activities[0].duration = gActivityData.activities[5].duration = -1s;
  for (const auto& [function, event, toast] :
       {Case{41, 5, "loc_function_unlock_player_level(15)"}, Case{-1, 0, "loc_activity_not_open"},
        Case{-1, 6, "loc_activity_not_open"}, Case{-1, 5, ""}}) {
    small::toasts.clear();
    ct_jump link = LinkTo(WindowId::ActivityMain);
    link.function_id = function;
    link.activity_id = event;
    Follow(link);
    CHECK(LastToast() == toast);
    CHECK(IsWindowShow(WindowId::ActivityMain) == toast.empty());
    CHECK(gJumpData.jumpId == -1);
  }
  CHECK(ParamsOf<ActivityMainParams>().activityId == 5);
}

TEST_CASE_FIXTURE(Jumps, "a link into another scene opens its window there, once") {
  // The first round ends on the world map, so the link to the main city in the second also needs a
  // change of scene.
  for (const SCENE_TYPE scene : {SCENE_TYPE::SCENE_WORLD_MAP, SCENE_TYPE::SCENE_MAIN_CITY}) {
    ct_jump link = LinkTo(target);
    link.scene_id = static_cast<int64_t>(scene);
    Follow(link);
    // Following the link only starts the change of scene; the window has to wait for the arrival.
    CHECK_FALSE(IsWindowShow(target));
    Wait();
    REQUIRE(IsInScene(scene));
    JumpToManager();
    CHECK(IsWindowShow(target));
    CloseWindow(target);
    // The call before used up the pending link, so this one finds nothing to do and the closed
    // window stays closed.
    JumpToManager();
    CHECK_FALSE(IsWindowShow(target));
  }
}

TEST_CASE_FIXTURE(Jumps, "the pending link, followed again, opens its window without waiting for the scene") {
  ct_jump link = LinkTo(target);
  link.scene_id = 5;
  Follow(link);
  // The first call leaves the link pending. Following the same link again opens the window without
  // any Wait, and nothing is pending afterwards.
  Follow(link);
  CHECK(IsWindowShow(target));
  CHECK(gJumpData.jumpId == -1);
}

TEST_CASE_FIXTURE(Jumps, "a faulty link does not stay pending") {
  ct_jump link = LinkTo(target);
  link.scene_id = 99;
  // An unknown scene does not throw, unlike the missing function, the missing row and the missing
  // number below. In all four ways nothing may stay pending, or a later arrival would follow a
  // faulty link.
  Follow(link);
  CHECK(gJumpData.jumpId == -1);
  link.scene_id = static_cast<int64_t>(SCENE_TYPE::SCENE_SLG_UNION);  // whose function the table lacks
  CHECK_THROWS(Follow(link));
  CHECK(gJumpData.jumpId == -1);
  CHECK_THROWS(JumpToManager(linkId + 1));
  CHECK(gJumpData.jumpId == -1);
  // One parameter lacks the comma, the other the number after it; both are refused before the
  // window opens.
  for (const char* parameter : {"page", "page,"}) {
    CHECK_THROWS_WITH(Follow(LinkTo(target, parameter)), doctest::Contains("has no number"));
  }
  CHECK(gJumpData.jumpId == -1);
  CHECK_FALSE(IsWindowShow(target));
  CHECK_FALSE(TakeErrors().empty());
}

TEST_CASE_FIXTURE(Jumps, "a link to a building's window leads to the building list while the building is missing") {
  for (const auto& [window, model] : {std::pair(WindowId::SoldierUpgradeList, BUILDING_MODEL_ID_SoldierCenter),
                                      std::pair(WindowId::EliteArmyEquip, BUILDING_MODEL_ID_ELITE_ARMY)}) {
    // Restarts the count for each round, so that the 1 checked at its end stands for this round's
    // jump without the building.
    ForgetEvents();
    Follow(LinkTo(window, "tab,2"));
    CHECK_FALSE(IsWindowShow(window));
    CHECK(gUnforcedGuideData.unforcedGuideBuildingModelId == model);
    // The building's number is made to differ from its model, so that the check on buildId can
    // tell the two apart.
    small::city.buildings.push_back({.id = model + 1, .modelId = model, .level = 1});
    Follow(LinkTo(window, "tab,2"));
    CHECK(IsWindowShow(window));
    // Still 1: with the building in place, the second jump goes to the window and no longer points
    // at the building list.
    CHECK(CountEvents(e_event_type_task_focus_building_list_button) == 1);
  }
  CHECK(ParamsOf<SoldierUpgradeListParams>().buildId == BUILDING_MODEL_ID_SoldierCenter + 1);
  CHECK(ParamsOf<SoldierUpgradeListParams>().tabIndex == SoldierUpgradeTab::EquipChip);
}

TEST_CASE_FIXTURE(Jumps,
                  "the links to a shop and to the tasks fetch these first, and then open the tab that they name") {
  Follow(LinkTo(WindowId::ShopList, "ShopType,3"));
  CHECK_FALSE(IsWindowShow(WindowId::ShopList));
  // The window opens only when this answer arrives, and the shop named by the link must not be
  // lost while the request is under way.
  Answer<Protocol2400>();
  CHECK(ParamsOf<ShopListParams>().shopId == 3);

  Follow(LinkTo(WindowId::Task, "pageIndex,2"));
  CHECK_FALSE(IsWindowShow(WindowId::Task));
  Answer<Protocol3600>();
  CHECK(ParamsOf<TaskParams>().pageIndex == 2);
}

TEST_CASE_FIXTURE(Jumps, "the link to a speed-up leads to the work that runs or, without any, to the building list") {
  StandInFor(WindowId::BuildingList);
  Follow(LinkTo(WindowId::ItemSpeedup, ""));
  CHECK(IsWindowShow(WindowId::BuildingList));
  CHECK_FALSE(IsWindowShow(WindowId::ItemSpeedup));

  // One task in a queue is enough for the link to find running work, and its building 12 becomes
  // the window's id.
  UpdateBuildTaskData({{.queue = BUILD_TASK::BUILD_QUEUE_FREE, .bid = 12}});
  Follow(LinkTo(WindowId::ItemSpeedup, ""));
  CHECK(ParamsOf<ItemSpeedupParams>().id == 12);
}

TEST_CASE_FIXTURE(Jumps, "the jump to a building shows it in the city or, while it is missing, where it is built") {
  using Focus = host::event_trigger_action_move_and_select_building;
  JumpToBuild(BUILDING_MODEL_ID_Radar);
  CHECK(CountEvents(e_event_type_task_focus_building_list_button) == 1);
  CHECK_FALSE(LastEvent<Focus>());

  small::city.buildings.push_back({.id = 3, .modelId = BUILDING_MODEL_ID_Radar, .level = 1});
  // Leaving the city first makes the jump show that it also changes the scene.
  small::EnterScene(SCENE_TYPE::SCENE_WORLD_MAP);
  JumpToBuild(BUILDING_MODEL_ID_Radar);
  // The event is there before the arrival, since it is read ahead of the Wait.
  CHECK(LastEvent<Focus>().value().m_buildingModelId == BUILDING_MODEL_ID_Radar);
  CHECK(CountEvents(e_event_type_task_focus_building_list_button) == 1);
  Wait();
  CHECK(IsInScene(SCENE_TYPE::SCENE_MAIN_CITY));
}

TEST_CASE_FIXTURE(Jumps, "the link to a hero needs one, and for the equipment tab its function") {
  // The link names the hero's detail, but the window that opens is the hero list, which Follow
  // does not stand in for.
  StandInFor(WindowId::HeroList);
  Follow(LinkTo(WindowId::HeroDetail, "page,2"));
  CHECK(LastToast() == "loc_no_commander_tips");
  // With a hero present, the next refusal can only be due to the function of the equipment tab,
  // page 6.
  gHeroData.heroes.Put({{.heroId = 1}});
  Follow(LinkTo(WindowId::HeroDetail, "page,6"));
  CHECK(LastToast() == "loc_function_unlock_player_level(15)");
  CHECK_FALSE(IsWindowShow(WindowId::HeroList));

  Follow(LinkTo(WindowId::HeroDetail, "page,2"));
  CHECK(IsWindowShow(WindowId::HeroList));
  CHECK(LastEvent<ShowFirstHeroDetail>().value().tab == HeroDetailTab::UpgradeStar);
  Follow(LinkTo(WindowId::HeroDetail, ""));
  CHECK(LastEvent<ShowFirstHeroDetail>().value().tab == HeroDetailTab::Attribute);
  // Only the last two links count: the refused ones must not have sent the event.
  CHECK(CountEvents(e_event_type_jump_to_hero_detail_ui) == 2);
}

TEST_CASE_FIXTURE(Jumps, "the sources of an item are the links that the level allows, each once") {
  small::player.level = 10;
  StandInFor(WindowId::SourceJump);
  GivenRows<ct_hero>({{.hero_id = 100, .access = "-1"}});
  // At level 10 the entries give, in order: 4 needs 11 and is dropped; 9 needs 10 and stays, not
  // recommended; 4 needs 1 and stays, recommended; the second 9 is a repeat and is dropped; 5
  // needs 11 and is dropped. That leaves 9 and 4, and a repeat does not change the first entry's
  // mark.
  GivenRows<ct_item>({{.ID = 100, .access = "4|9|4|9|5", .apear_level = "11|10|1|1|11", .recommend = "0|0|1|1|1"},
                      {.ID = 101, .access = "shop", .apear_level = "1"},
                      {.ID = 102, .access = "4|5", .apear_level = "1"}});

  CHECK(GetJumpRebuildByType(SourceKind::Item, 100) == std::vector<JumpSource>{{9, false}, {4, true}});
  // The access "-1" stands for no source at all, so the call returns false and opens no window.
  CHECK_FALSE(OpenSourceJumpView(SourceKind::Hero, 100));
  CHECK_FALSE(IsWindowShow(WindowId::SourceJump));
  CHECK(OpenSourceJumpView(SourceKind::Item, 100));
  CHECK(ParamsOf<SourceJumpParams>().cfgType == SourceKind::Item);

  // "shop" is no number, and item 102 names two links but only one level. Both are errors, not
  // empty lists.
  CHECK_THROWS(GetJumpRebuildByType(SourceKind::Item, 101));
  CHECK_THROWS(GetJumpRebuildByType(SourceKind::Item, 102));
  CHECK(TakeErrors().size() == 2);
}

}  // namespace
}  // namespace game
