/// The small host alone, on the shared world map, whose one window is a layer of the scene.
#pragma once
#include "host/small/screen/camera.h"
#include "host/small/screen/windows.h"
#include "tests/host/stores.h"

namespace host {

struct MapScene : Stores {
  static constexpr int64_t mapId = 620;
  static constexpr Point middle{360, 180};

  struct Map : ScriptLayer {
    Map() {
      PlaceInScene();
      addChild(root = NEAnimNode::createNodeFromFile("map.ani"));
    }
    void callbackOnUpdate(double) override {
      if (onUpdate) onUpdate();
    }
    std::function<void()> onUpdate;
  };

  MapScene() {
    small::sceneWindows.make = [this](int64_t id) { return id == mapId ? map = std::make_shared<Map>() : nullptr; };
    small::EnterScene(SCENE_TYPE::SCENE_SLG_UNION);
  }

  std::shared_ptr<Map> map;
};

}  // namespace host
