/*
 * Checks how camera events move the scene's layer. A test pushes an event, lets frames pass where
 * the move takes time, and then reads the camera, the map window's transform and the counts of the
 * events that came back. A move without a transition time is complete as soon as it has been
 * pushed.
 */
#include "host/battle.h"
#include "tests/host/map_scene.h"

namespace host {
namespace {

using namespace std::chrono_literals;
using enum EVENT_TYPE;
using enum SCENE_TYPE;
using small::camera;

// Bits of m_nModifyFlag: both is position | zoom. What the flag leaves out is ignored, whatever
// the event's other fields hold.
constexpr int64_t position = 1, zoom = 2, both = 3;

TEST_CASE_FIXTURE(MapScene, "The scene's layer follows the camera, and every scene begins with it in its place") {
  const auto popup = WindowManager::GetCurrentWindowManager().OpenWindow(9000);
  WindowManager::GetCurrentWindowManager().CloseWindow(mapId);
  small::SetCamera({{100, 50}, 2});
  WindowManager::GetCurrentWindowManager().OpenWindow(mapId);
  CHECK(small::AllOpenWindows().front() == map);
  // The camera moved while the window was closed, and the layer has to take that over on opening.
  // A point 10 to the right of the camera lands 20 from the middle at scale 2.
  CHECK(map->convertToWorldSpace({110, 50}) == Point{middle.x + 20, middle.y});

  small::SetCamera({{-8, 0}, 0.5});
  CHECK(map->convertToNodeSpace({0, 0}) == CurrentGame().WorldToRenderPosition({0, 0}));
  CHECK(popup->getScale() == 1);

  CurrentGame().SetCameraInputLock(true);
  // The zoom has a second to run when the scene changes. Neither it nor the lock may reach into
  // the new scene, whose scale is still 1 after two seconds.
  Push(event_scene_camera{.m_fTransitionTime = 1, .m_nModifyFlag = zoom, .m_fCameraZoom = 3});
  small::EnterScene(SCENE_SLG_UNION);
  small::Advance(2s);
  CHECK(map->convertToWorldSpace({10, 0}) == Point{middle.x + 10, middle.y});
  CHECK_FALSE(camera.isInputLocked);
}

TEST_CASE_FIXTURE(MapScene, "Each kind of move names its target in its own way") {
  small::SetCamera({{40, 40}, 2});
  Point expected{3, 5};
  SUBCASE("a render position") {
    Push(event_scene_camera{
        .m_nModifyFlag = position, .m_fCameraZoom = 9, .m_posBase = {3, 5}, .isRenderPosition = true});
  }
  SUBCASE("a shift of the map") {
    // A shift of the map is the camera's position negated, (-3, -5) for (3, 5), and the scale of 2
    // does not enter into it.
    Push(event_scene_camera{.m_bInSLG = true, .m_nModifyFlag = position, .m_posBase = {-3, -5}});
  }
  SUBCASE("a place on the ground") {
    Push(event_scene_camera{.m_nModifyFlag = position, .m_posBase = {3, 5}});
    expected = CurrentGame().GetRenderPosition(3, 0, 5);
  }
  SUBCASE("where it is on the screen") {
    // The screen point is worked out with the camera as it stands before the move, which is also
    // how the move has to read it.
    Push(event_corps_battle_map_move{0, both, 2, map->convertToWorldSpace({3, 5})});
  }
  SUBCASE("none") {
    // A zoom of 0 keeps the scale. This move changes nothing and still gives the same events as
    // the others.
    Push(event_scene_camera{.m_nModifyFlag = zoom, .m_fCameraZoom = 0, .m_posBase = {3, 5}});
    expected = {40, 40};
  }
  CHECK(camera.position == expected);
  CHECK(camera.scale == 2);
  CHECK(Count(e_event_scene_do_change_camera) == 1);
  CHECK(Count(e_event_scene_camera_end) == 2);
}

TEST_CASE_FIXTURE(MapScene, "A move glides with an event in every frame, and only the last one ends") {
  Push(event_scene_camera{true, 5, position, 0, {1000, 1000}});
  // This move replaces the longer one before it, which is dropped without an end event. After 30
  // frames, half of its second, x is 600 / 2 = 300 and the scale 1 + (3 - 1) / 2 = 2.
  Push(event_scene_camera{true, 1, both, 3, {-600, 0}});
  small::AdvanceFrames(30);
  CHECK(camera.position.x == doctest::Approx(300).epsilon(0.001));
  CHECK(map->getScale() == doctest::Approx(2).epsilon(0.001));
  CHECK(Count(e_event_scene_camera_changed) == 30);
  CHECK(Count(e_event_scene_camera_end) == 0);

  small::Advance(10s);
  CHECK(camera.position == Point{600, 0});
  CHECK(Last<event_scene_do_change_camera>().m_fCurScale == 3);
  // The ten seconds add a single event to the 30: the step that passes the end sets the target and
  // reports it once.
  CHECK(Count(e_event_scene_camera_changed) == 31);
  CHECK(Count(e_event_scene_camera_end) == 1);
}

TEST_CASE_FIXTURE(MapScene, "A camera that is sent after its target in every frame catches up with it") {
  // Each push restarts the half second from where the camera is. At an even pace a frame covers a
  // thirtieth of the remaining way, so 180 frames leave about 0.2 percent of it, and no move gets
  // to its end.
  map->onUpdate = [] { Push(event_scene_camera{true, 0.5, position, 0, {-1000, 0}}); };
  small::AdvanceFrames(180);
  CHECK(camera.position.x == doctest::Approx(1000).epsilon(0.01));
  CHECK(Count(e_event_scene_camera_end) == 0);
}

TEST_CASE_FIXTURE(MapScene, "The place that a tap hits in a battle moves with the camera") {
  const auto battle = std::make_shared<ScriptGameBattle>();
  small::EnterScene(SCENE_BATTLE, Event::Make(event_create_battle_scene{battle}));
  CHECK(battle->WorldToLogicPosition({30, 40}) == Vector{30, 0, 40});
  Push(event_scene_camera{.m_nModifyFlag = position, .m_posBase = {7, 9}});
  // A place is laid out in x and z, with y at 0. Once the camera has moved to (7, 9), that is what
  // lies under the middle of the screen.
  CHECK(battle->WorldToLogicPosition(middle) == Vector{7, 0, 9});
}

}  // namespace
}  // namespace host
