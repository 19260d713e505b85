/*
 * Drives the editing of one layout: buildings are dragged from the store into the scene, sent back
 * singly or all together, or shifted as a whole, and the result is saved or given up. While
 * editing, the scene is ahead of the layout; TakeScenePlaces carries its places over, and a redraw
 * then shows the store and the save button accordingly. Window and scene work together through
 * events and through gCityLayoutData.viewState, which holds the mode. The store stays empty until
 * e_event_game_init has come and ArrangeLayoutScene has counted the buildings. Saving and
 * cancelling both end in ReturnToSlots.
 */
#include <cmath>
#include <utility>
#include "core/text/localization.h"
#include "core/window_201_confirm_dialog.h"
#include "host/event_classes.h"
#include "records/city/data_city_layout.h"
#include "screens/city/layout/layout_scene.h"
#include "screens/city/sideways_list.h"
#include "shared/icons/building_icon.h"
#include "ui/drag.h"
#include "ui/screen_edges.h"
#include "ui/timer.h"
#include "ui/window.h"

namespace game {
namespace {

using enum host::EVENT_TYPE;
using Mode = CityLayoutMode;

/// Absent for an empty frame.
using StoreItem = std::optional<StoredBuildings>;

// The step of each arrow button, one unit along x or y. Opposite buttons undo each other: "zuoxia"
// takes 1 from x and "youshang" adds it.
constexpr std::pair<const char*, host::Point> directions[] = {
    {"zuoxia", {-1, 0}}, {"zuoshang", {0, 1}}, {"youshang", {1, 0}}, {"youxia", {0, -1}}};

// The strip spans the safe area whatever it holds: 1000 of safe width gives 990, room for 15 whole
// items.
ListLayout FitStoreList(const View& area) {
  constexpr double itemWidth = 64, height = 100, margins = 10;
  return FitSidewaysList(area, {GetSafeAreaSize().width - margins, height}, "icon_build_btn_formation_editing.ani",
                         itemWidth);
}

// Rounds down below zero too: (12.7, -0.5) becomes (12, -1), where dropping the fraction would
// give 0 for y.
host::Point WholePoint(const Drag& drag) { return {std::floor(drag.position.x), std::floor(drag.position.y)}; }

bool IsCurrentLayoutInUse() {
  const CityLayout* layout = getCityLayoutById(gCityLayoutData.curCityLayoutId);
  return layout && layout->isUse;
}

// The flag is set before the return, so that it already stands when the main city comes up.
void ReturnToSlots() {
  gCityLayoutData.openCityLayoutView = true;
  ReturnToMainCity();
}

// The picture is made while the layout scene is still there, before ReturnToSlots leaves it.
// useCityLayout is raised only if the saved layout is the one in use.
void OnSaved() {
  CreateCityLayoutPNG();
  if (IsCurrentLayoutInUse()) gCityLayoutData.useCityLayout = true;
  ReturnToSlots();
  Inform("loc_base_composition_save_succ_tips");
}

/// The controls of the layout scene, and the store of the buildings that have no place in it.
class WindowCityLayoutEdit final : public WindowBase {
 public:
  WindowCityLayoutEdit() : WindowBase("ui_formation_editing.ani") {
    LetTouchesThrough();
    CoverScreen(At("camera_mask"));
    PlaceAtEdges(*this, {"left_top", "right"});
    WriteCaptions();
    ConnectButtons();
    OnDragOut(*this, "slider",
              {.onBegin = [this](const Drag& drag) { BeginDrag(drag); },
               .onMove = [this](const Drag& drag) { MoveDrag(drag); },
               .onEnd = [this](const Drag&) { EndDrag(); }});
    OnEvent(e_event_game_init, [this] { OnSceneReady(); });
    // A tap on the floor ends the preview. In the other modes this handler ignores it.
    OnEvent(e_event_click_scene_floor, [this] {
      if (gCityLayoutData.viewState == Mode::Preview) SetMode(Mode::Normal, "Push");
    });
    OnEvent<host::event_select_build>([this](const auto& selection) {
      // BeginDrag leaves the delete mode only after it has pushed its event. Should the new
      // building be selected in between, isDragging_ keeps it from going straight back to the
      // store.
      const bool deletes = gCityLayoutData.viewState == Mode::Delete && !isDragging_;
      if (deletes && StoreLayoutBuilding(selection.m_nBuildID)) RefreshSoon();
    });
    OnEvent(e_event_city_layout_put_building_back, [this] { RefreshSoon(); });
    OnEvent(e_event_city_layout_reset_pos, [this] {
      if (ResetSelectedLayoutBuilding()) RefreshSoon();
    });
  }

 private:
  void WriteCaptions() {
    Text("left_top/title_label", tr("loc_base_composition_edit_mode"));
    Text("hint_label", tr("loc_base_composition_drag_to_place"));
    Text("right/delete_anim/btn_label", tr("loc_base_composition_delete_mode_on"));
    Text("right/remove_anim/btn_label", tr("loc_base_composition_all_back"));
    Text("right/move_anim/btn_label", tr("loc_base_composition_all_move"));
    Text("right/camera_anim/btn_label", tr("loc_base_composition_preview"));
    Text("cancel_anim/btn_label", tr("loc_pop_button_cancel"));
    Text("save_anim/btn_label", tr("loc_base_composition_save_edit"));
    Text("confirm_anim/btn_label", tr("loc_button_confirm"));
  }

  void ConnectButtons() {
    OnButton("delete", [this] { ToggleDeleteMode(); });
    OnButton("remove", [this] { AskToStoreAll(); });
    OnButton("move", [this] { SetMode(Mode::MoveAll, "move"); });
    OnButton("camera", [this] { SetMode(Mode::Preview, "empty"); });
    OnButton("queren", [this] { Play("", "Push"); });
    OnButton("quxiao", [this] { Cancel(); });
    OnButton("baocun", [this] { Save(); });
    OnButton("zhankai", [this] {
      isPanelOpen_ = !isPanelOpen_;
      Play("right", isPanelOpen_ ? "open" : "retraction");
    });
    for (const auto& direction : directions) {
      OnButton(direction.first, [step = direction.second] { MoveAllLayoutBuildings(step); });
    }
  }

  void OnOpen() override {
    // Zero means that the scene is not ready yet; UpdateUI then shows no frames.
    buildingCount_ = 0;
    isPanelOpen_ = true;
    isDragging_ = false;
    touchedBuilding_.reset();
    SetMode(Mode::Normal, "Push");
  }

  void OnSceneReady() {
    OpenWindow(WindowId::SwitchSceneCloud);
    buildingCount_ = ArrangeLayoutScene();
    Redraw();
  }

  // Drawing

  void UpdateUI() override {
    Skin("save_anim", CanSave() ? "blue0_xc1" : "grey0_xc1");
    if (buildingCount_ == 0) return store_.Show({});
    const std::vector<StoredBuildings> groups = getAllStoreBuilding();
    std::vector<StoreItem> items(groups.begin(), groups.end());
    // One frame for each building of the layout: with 40 buildings and 3 groups in the store, 37
    // empty frames follow the groups.
    items.resize(static_cast<size_t>(buildingCount_));
    store_.Show(std::move(items));
  }

  void DrawItem(const StoreItem& group, const Row& item) {
    item.Play("", group ? "idle" : "frame");
    if (!group) return;
    ShowBuildingPicture(item.At("build_anim"), group->buildData);
    item.Text("level_label", tr("loc_guild_tech_level") + TextOf(group->buildData.level));
    item.Text("number_label", fmt::format("x{}", group->count));
    // The press notes the building for the drag that may follow. Without a noted building
    // BeginDrag does nothing.
    item.OnButton("icon", Gesture::Press, [this, id = group->buildData.id] { touchedBuilding_ = id; });
    // A tap places nothing; it tells the player to drag. The view is copied, because the row
    // reference ends with DrawItem.
    item.OnButton("icon", [this, id = group->buildData.id, view = View(item)] {
      view.Play("", "up");
      touchedBuilding_ = id;
      Warn("loc_base_composition_drag_to_place");
    });
  }

  /// The host needs a moment to take a building out of its scene.
  void RefreshSoon() {
    // The places are taken before the redraw, since CanSave counts those of the layout, not those
    // of the scene.
    refresh_.Start(10ms, [this] {
      TakeScenePlaces();
      Redraw();
    });
  }

  // Modes. They do not redraw: the store must not change under a finger that drags from it.

  void SetMode(Mode mode, const char* animation = nullptr) {
    // Without an animation the controls stay as they are, as when a drag ends the delete mode. The
    // skin is set at each change, so that leaving the delete mode by another button also clears
    // its mark.
    gCityLayoutData.viewState = mode;
    Skin("right/delete_anim", mode == Mode::Delete ? "delete_select" : "delete");
    if (animation) Play("", animation);
  }

  void ToggleDeleteMode() {
    const bool isOn = gCityLayoutData.viewState != Mode::Delete;
    SetMode(isOn ? Mode::Delete : Mode::Normal);
    Text("right/delete_anim/btn_label",
         tr(isOn ? "loc_base_composition_delete_mode_on" : "loc_base_composition_delete_mode_off"));
  }

  void AskToStoreAll() {
    SetMode(Mode::AllBack);
    const Action storeAll = WhileOpen([this] {
      // The selection is dropped first, as the selected building is about to leave the scene with
      // the others.
      PushEvent(e_event_game_city_unselect_building);
      StoreAllLayoutBuildings();
      RefreshSoon();
    });
    OpenWindow(ConfirmDialogParams{.content = tr("loc_base_composition_all_back_content"),
                                   .onOK = storeAll,
                                   .title = tr("loc_base_composition_all_back_title")});
  }

  // A drag out of the store

  void BeginDrag(const Drag& drag) {
    if (!touchedBuilding_) return;
    isDragging_ = true;
    PushEvent(host::event_city_layout_create_new_building{*touchedBuilding_, WholePoint(drag)});
    if (gCityLayoutData.viewState == Mode::Delete) SetMode(Mode::Normal);
  }

  void MoveDrag(const Drag& drag) {
    if (touchedBuilding_) PushEvent(host::event_city_layout_touch_move_from_ui{WholePoint(drag)});
  }

  // The end of the touch is pushed before the selection is read, because the outcome of the drop
  // decides. A placed building is taken into the layout through RefreshSoon; a blocked one is
  // merely unselected. The drag state is cleared last, so a selection reported during these steps
  // still counts as part of the drag.
  void EndDrag() {
    if (touchedBuilding_) PushEvent(e_event_city_layout_touch_end_from_ui);
    const LayoutSelection dropped = GetLayoutSelection();
    if (dropped == LayoutSelection::Blocked) PushEvent(e_event_game_city_unselect_building);
    if (dropped == LayoutSelection::Placed) RefreshSoon();
    isDragging_ = false;
    touchedBuilding_.reset();
  }

  // The ways out

  void Cancel() {
    const Action leave = WhileOpen([this] {
      // A pending refresh would take the scene's places into the layout again after it has been
      // restored.
      refresh_.Stop();
      RestoreCityLayout();
      ReturnToSlots();
    });
    if (!isCityLayoutMapChange()) return leave();
    OpenWindow(ConfirmDialogParams{.content = tr("loc_base_composition_cancel_confirm_content"),
                                   .onOK = leave,
                                   .title = tr("loc_base_composition_cancel_confirm_title")});
  }

  /// The layout in use has to place every building.
  bool CanSave() const {
    // A layout that is not saved yet or not in use may be incomplete. For the one in use, 39
    // places of 40 buildings are refused and 40 pass.
    const CityLayout* layout = getCityLayoutById(gCityLayoutData.curCityLayoutId);
    return !layout || !layout->isUse || std::ssize(layout->detail) >= buildingCount_;
  }

  void Save() {
    // A blocked selection, a ruin in the way and missing buildings share one message.
    if (GetLayoutSelection() == LayoutSelection::Blocked || IsRuinInTheWay() || !CanSave()) {
      return Warn("loc_base_composition_continue_edit_tips");
    }
    // Taken here and not through RefreshSoon, so that the request has the latest places. Moving
    // all buildings does not refresh, so its steps would otherwise be missing.
    TakeScenePlaces();
    RequestSaveCityLayout(WhileOpen(OnSaved));
  }

  int64_t buildingCount_ = 0;  // in the scene and in the store, once the scene is ready
  bool isPanelOpen_ = true;
  std::optional<int64_t> touchedBuilding_;  // in the store; a drag takes this one
  bool isDragging_ = false;
  Timer refresh_{*this};
  List<StoreItem> store_{*this, "slider", FitStoreList(At("slider")), &WindowCityLayoutEdit::DrawItem};
};

}  // namespace
REGISTER_WINDOW(CityLayoutEdit, WindowCityLayoutEdit);

}  // namespace game
