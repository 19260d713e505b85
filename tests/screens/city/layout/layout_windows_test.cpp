/*
 * Drives the windows that list the city layouts and the editor scene by pressing buttons and
 * dragging buildings, then checks both the requests that go out and the layout data behind them.
 * The fixture adds the buildings, opens the layouts and answers the request for them, so a test
 * starts in the list or, through Edit, in the editor. The editor works directly on the places in
 * gCityLayoutData, while placement.removed holds the ids that lie in the store. A save sends the
 * whole set of places as one Protocol1215 request.
 */
#include "host/scroll_slider.h"
#include "host/small/screen/camera.h"
#include "records/city/data_city_layout.h"
#include "tests/screens/city/city_game.h"

namespace game {
namespace {

using host::small::placement;

/// The headquarters, two towers and a barracks. Layout 1 is in use, layout 2 lacks the towers, slot 3 is locked.
struct LayoutGame : CityGame {
  // The barracks, id 4, has no place here, and the layout counts as complete all the same.
  // Building 3 stands at x 63, from where one more step would leave the ground.
  const CityPlaces complete{{1, {10, 10}}, {2, {20, 10}}, {3, {63, 10}}};

  LayoutGame() {
    GivenModel(tower);
    GivenTable("ct_battle_config", "id,value\n243,\"1,4,20\"\n");
    city.buildings.insert(city.buildings.end(),
                          {{.id = 2, .modelId = tower, .level = 1, .x = 2},
                           {.id = 3, .modelId = tower, .level = 1, .x = 3},
                           {.id = 4, .modelId = BUILDING_MODEL_ID_AttackArmy, .level = 1, .x = 4}});
    gotoOpenCityLayout();
    // Layout 2 knows only the headquarters at {5, 5}, which later tests use as occupied ground.
    Answer<Protocol1214>({.mapData = {{1, {.isUse = true, .detail = complete}}, {2, {.detail = {{1, {5, 5}}}}}}});
  }

  // The id has to be set before the scene is entered, since the editor opens on that layout. The
  // window is looked up after the wait, when the change of scene is over.
  static Seen Edit(int64_t layoutId) {
    gCityLayoutData.curCityLayoutId = layoutId;
    EnterScene(host::SCENE_TYPE::SCENE_CITY_LAYOUT);
    Wait(3s);
    return Seen(WindowId::CityLayoutEdit);
  }

  // Adding 0.5 gives the centre of a cell, so {5, 5} is aimed at as 5.5, 5.5. The camera comes
  // first because the screen position of the target depends on it. The drag starts at the height
  // of the first store item but at the x of the target, so it runs straight along the screen's
  // vertical.
  static void DragFromStore(const Seen& editor, host::Point cell) {
    host::small::SetCamera({GetSceneGame()->GetRenderPosition(cell.x + 0.5, 0, cell.y + 0.5 - 8)});
    host::NEAnimNode& item = editor.Row(0).Node();
    const host::Point target = host::small::ToScreen(GetSceneGame()->GetRenderPosition(cell.x + 0.5, 0, cell.y + 0.5));
    host::small::DragScreen({target.x, host::small::MiddleOf(item).y}, target, {&item, "icon"});
    Wait(100ms);
  }
};

TEST_CASE_FIXTURE(LayoutGame, "a layout is copied into an open slot, and only a complete one is used") {
  const Seen window(WindowId::CityLayoutChange);
  window.Press("shiyong");
  CHECK(LastToast() == "loc_base_composition_in_use_tips");
  window.Row(2).Press("xuanze");
  CHECK(LastToast() == "loc_hqlevel_need(20)");
  window.Row(1).Press("xuanze");
  window.Press("shiyong");
  CHECK(LastToast() == "loc_base_composition_cant_use_by_editing");
  window.Press("fuzhi");
  CHECK(LastToast() == "loc_base_composition_cant_copy_by_editing");

  window.Row(0).Press("xuanze");
  // Copying takes two steps: this button starts the choice of a target, and the next open row
  // pressed becomes it. A locked row is refused without ending the choice.
  window.Press("fuzhi");
  CHECK(window.Skin() == "cancel");
  window.Row(2).Press("xuanze");
  CHECK(LastToast() == "loc_base_composition_locked");
  window.Row(1).Press("xuanze");
  Confirm();
  CHECK(Answer<Protocol1215>() == Protocol1215{.layoutId = 2, .detail = complete});
  CHECK(window.Skin() == "ordinary");

  window.Press("shiyong");
  CHECK(Answer<Protocol1216>().layoutId == 2);
  CHECK(window.Row(1).Says("loc_base_composition_in_use"));
  CHECK(city.Building(2)->x == 20);
}

TEST_CASE_FIXTURE(LayoutGame, "buildings are dragged from the store onto free ground, which ends the delete mode") {
  const Seen editor = Edit(2);
  CHECK(placement.removed == std::set<int64_t>{2, 3, 4});
  CHECK(editor.RowCount() == 3);
  // Both towers share one row, because the store counts by model.
  CHECK(editor.Row(0).Text("number_label") == "x2");
  CHECK(editor.Row(1).Animation() == "frame");

  editor.Press("delete");
  // The headquarters stands on this cell, so the tower returns and the count stays at 2, yet the
  // drag has ended the delete mode.
  DragFromStore(editor, {5, 5});
  CHECK(gCityLayoutData.viewState == CityLayoutMode::Normal);
  CHECK(editor.Row(0).Text("number_label") == "x2");
  DragFromStore(editor, {8, 9});
  CHECK(editor.Row(0).Text("number_label") == "x1");

  editor.Press("baocun");
  CHECK(Answer<Protocol1215>() == Protocol1215{.layoutId = 2, .detail = {{1, {5, 5}}, {2, {8, 9}}}});
  CHECK(gCityLayoutData.openCityLayoutView);
  CHECK_FALSE(gCityLayoutData.useCityLayout);
}

TEST_CASE_FIXTURE(LayoutGame,
                  "the layout in use is not saved with a building in the store, and cancelling restores it") {
  const Seen editor = Edit(1);
  editor.Press("delete");
  Tap(2);
  Wait(100ms);
  CHECK(editor.Skin("save_anim") == "grey0_xc1");
  editor.Press("baocun");
  CHECK(LastToast() == "loc_base_composition_continue_edit_tips");
  CHECK(WaitingRequests().empty());

  editor.Press("quxiao");
  Confirm();
  Wait(3s);
  CHECK(IsInScene(host::SCENE_TYPE::SCENE_MAIN_CITY));
  // Edits reach the layout's places before any save, so cancelling has to bring tower 2 back.
  CHECK(getCityLayoutById(1)->detail == complete);
}

TEST_CASE_FIXTURE(LayoutGame, "the ruin of the alliance building stays in the scene, and is saved where it stands") {
  city.buildings.push_back({.id = 5, .modelId = BUILDING_MODEL_ID_ArmyGroup, .level = 1, .x = 30, .y = 30});
  city.objects[5].armyGroupState = host::ARMY_GROUP_STATE::kArmyGroupState_Ruined;
  SUBCASE("in a layout without a place for it") {
    const Seen editor = Edit(2);
    // The ruin, id 5, is not put into the store although layout 2 has no place for it.
    CHECK(placement.removed == std::set<int64_t>{2, 3, 4});
    editor.Press("baocun");
    CHECK(Answer<Protocol1215>().detail == CityPlaces{{1, {5, 5}}, {5, {30, 30}}});
  }
  SUBCASE("in the layout in use, which is complete all the same") {
    const Seen editor = Edit(1);
    CHECK(editor.Skin("save_anim") == "blue0_xc1");
    editor.Press("baocun");
    CHECK(Answer<Protocol1215>().detail.size() == complete.size() + 1);
  }
  SUBCASE("when all are stored, or a tap is to store it") {
    const Seen editor = Edit(2);
    editor.Press("remove");
    Confirm();
    editor.Press("delete");
    Tap(5);
    Wait(100ms);
    CHECK(LastToast() == "loc_base_composition_tips1");
    CHECK(getCityLayoutById(2)->detail == CityPlaces{{5, {30, 30}}});
  }
  SUBCASE("when it was dropped on another building") {
    const Seen editor = Edit(2);
    Tap(5);
    // The drop aims at the centre of the headquarters' cell, and the ruin goes back to {30, 30}.
    host::small::DragSelectionTo(host::small::ToScreen(GetSceneGame()->GetRenderPosition(5.5, 0, 5.5)));
    host::small::DropSelection();
    Wait(100ms);
    editor.Press("baocun");
    CHECK(Answer<Protocol1215>().detail == CityPlaces{{1, {5, 5}}, {5, {30, 30}}});
  }
  SUBCASE("but not on a building that the layout has there") {
    // This has to precede Edit, so that the editor opens with the headquarters and the ruin
    // claiming the same cell.
    gCityLayoutData.mapData[2].detail[1] = {30, 30};
    const Seen editor = Edit(2);
    editor.Press("baocun");
    CHECK(LastToast() == "loc_base_composition_continue_edit_tips");
    CHECK(WaitingRequests().empty());
  }
}

TEST_CASE_FIXTURE(LayoutGame, "moving all leaves behind what would leave the ground, and the city follows the save") {
  const Seen editor = Edit(1);
  editor.Press("move");
  // One step adds 1 to x: 10 becomes 11 and 20 becomes 21, while 63 stays.
  editor.Press("youshang");
  editor.Press("queren");
  editor.Press("baocun");
  CHECK(Answer<Protocol1215>().detail == CityPlaces{{1, {11, 10}}, {2, {21, 10}}, {3, {63, 10}}});
  CHECK(gCityLayoutData.useCityLayout);
}

}  // namespace
}  // namespace game
