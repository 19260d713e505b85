/*
 * Enters a scene in which one window is built through the host's factory callback, then zooms and
 * drags its map. The vector made records which windows the callback was asked for.
 */
#include "host/small/screen/camera.h"
#include "host/small/world/scenes.h"
#include "tests/support/blank_window.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(Game,
                  "a map lies below the HUD and follows a drag, and only the windows that a test names are real") {
  std::vector<WindowId> made;
  const auto map = std::make_shared<BlankWindow>();
  host::WindowFactory::callbackOnCreateWindow = [&](int64_t number) {
    return HostWindow::Adopt(map, made.emplace_back(static_cast<WindowId>(number)), /*fillsScene=*/true);
  };
  UseRealWindows({WindowId::SLGUnionMap});
  host::small::EnterScene(host::SCENE_TYPE::SCENE_SLG_UNION);
  CHECK(made == std::vector{WindowId::SLGUnionMap});
  CHECK(host::small::AllOpenWindows().size() > 1);
  CHECK(host::small::AllOpenWindows().front()->root.get() == &map->Node());

  map->Place("city", {100, 0});
  host::small::Zoom(2);
  host::small::DragScreen({300, 100}, {260, 100});
  // The city's 100 is doubled to 200 by the zoom, and the drag from 300 to 260 takes 40 off: 160
  // right of the centre.
  CHECK(map->OnScreen("city").x == GetScreenCenter().x + 2 * 100 - 40);
}

}  // namespace
}  // namespace game
