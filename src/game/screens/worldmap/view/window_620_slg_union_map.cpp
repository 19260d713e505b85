#include "screens/worldmap/view/window_620_slg_union_map.h"
#include "screens/worldmap/view/window_620_battles.h"
#include "screens/worldmap/view/window_620_camera.h"
#include "screens/worldmap/view/window_620_clicks.h"
#include "screens/worldmap/view/window_620_decorations.h"
#include "screens/worldmap/view/window_620_marches.h"
#include "screens/worldmap/view/window_620_placing.h"
#include "screens/worldmap/view/window_620_selection.h"
#include "screens/worldmap/view/window_620_units.h"
#include "shared/worldmap/slg_easy_mode.h"

namespace game {
namespace {

/// Every opening makes the map anew, and quitting drops it: no late reply, timer or frame finds anything to touch.
class WindowSLGUnionMap final : public WindowBase, public FillsScene {
 public:
  WindowSLGUnionMap() : WindowBase("") {
    OnEvent(EVENT_TYPE::e_event_type_slg_quit, [this] { ClearAllObject(); });
    OnEvent(EVENT_TYPE::e_event_type_slg_update_tile_layer_visible, [this] {
      if (view_) view_->tiles.UpdateTileLayerVisible();
    });
  }

 private:
  void OnOpen() override {
    ClearAllObject();
    frameRate_.emplace();
    view_ = std::make_unique<SLGMapView>(*this);
    // They hear events and frames in this order. The camera chooses the view level for all, units push decorations
    // aside, and a selection follows its march within the same frame.
    AddPart(view_->camera);
    AddPart(view_->units);
    AddPart(view_->decorations);
    AddPart(view_->marches);
    AddPart(view_->selection);
    AddPart(view_->battles);
    AddPart(view_->placing);
    AddPart(view_->clicks);
    view_->marches->TakeUpdate();
  }

  template <class Part> void AddPart(std::shared_ptr<Part>& part) {
    parts.push_back(part = std::make_shared<Part>(*view_));
  }

  void OnUpdate(double) override {
    if (frameRate_) frameRate_->CountFrame();
  }

  void OnClose() override { ClearAllObject(); }

  void ClearAllObject() {
    parts.clear();
    view_.reset();
    frameRate_.reset();
  }

  std::unique_ptr<SLGMapView> view_;
  std::optional<SLGFrameRateWatch> frameRate_;
};

}  // namespace
REGISTER_WINDOW(SLGUnionMap, WindowSLGUnionMap);

}  // namespace game
