/*
 * Checks how the host passes from one scene to the next: the loading steps in between, the closing
 * and release of windows, and the notice that a scene is uncovered. Stage supplies windows that
 * write each close and release into happened, where loading steps leave their names too, so one
 * list shows the order of it all. A switch takes effect only when the host is settled, except
 * through small::EnterScene, after which the tests go on at once.
 */
#include "host/small/world/scenes.h"
#include "host/battle.h"
#include "host/event_classes.h"
#include "host/small/screen/windows.h"

namespace host {
namespace {

using Texts = std::vector<std::string>;
using enum SCENE_TYPE;

constexpr int32_t stepDone = 20001;
constexpr int64_t first = 9101, second = 9102;

WindowManager& Windows() { return WindowManager::GetCurrentWindowManager(); }
SCENE_TYPE CurrentScene() { return SceneManager::GetCurScene()->GetSceneType(); }

/// The host without a game layer, in a scene without windows. Its windows note what happens to them.
struct Stage {
  // Refers to the stage, so it must not outlive it. The note is written before onClose runs, so
  // windows opened from there appear later in the list.
  struct Window : ScriptLayer {
    explicit Window(Stage& stage) : stage(stage) {}
    void callbackOnCloseWindow() override {
      stage.happened.push_back(fmt::format("close {}", GetWindowID()));
      if (stage.onClose) stage.onClose(GetWindowID());
    }
    void callbackOnRelease() override { stage.happened.push_back(fmt::format("release {}", GetWindowID())); }
    Stage& stage;
  };

  Stage() {
    small::Reset();
    WindowFactory::callbackOnCreateWindow = [this](int64_t id) {
      return id >= first ? std::make_shared<Window>(*this) : nullptr;
    };
    small::EnterScene(SCENE_LOGIN);
  }
  ~Stage() {
    // The factory's callback is shared by the whole host and holds this stage, so it has to go
    // before the stage does.
    WindowFactory::callbackOnCreateWindow = nullptr;
    small::Reset();
  }

  void QueueStep(const std::string& name, int32_t waitEvent) {
    // The name is copied into the step, as it runs long after this call has returned.
    SceneManager::PushLoadingCommand(5, name, waitEvent, [=, this] { happened.push_back(name); });
  }

  Texts happened;
  std::function<void(int64_t id)> onClose;
};

TEST_CASE_FIXTURE(Stage, "a switch waits for its steps, and one that is cut short leaves nothing for the next") {
  QueueStep("fetch", stepDone);
  QueueStep("build", SceneManager::noWaitEvent);
  SceneManager::ReplaceScene(SCENE_WORLD_MAP);
  small::Settle();
  // "fetch" has run, but its event has not come, so "build" and the switch itself are still
  // waiting.
  CHECK(CurrentScene() == SCENE_LOADING);
  Windows().OpenWindow(first);
  LoadingScene::SetSaveParam(Event::Make(event_create_battle_scene{std::make_shared<ScriptGameBattle>()}));

  Texts expected = {"fetch", "close 9101", "release 9101"};
  SUBCASE("its event comes") {
    EventManager::PushEvent_Immiditly({.m_Event = stepDone});
    // Once the event comes, "build" runs between "fetch" and the closing of the window.
    expected.insert(expected.begin() + 1, "build");
  }
  SUBCASE("cut short") { SceneManager::ReplaceSceneNotLoading(SCENE_WORLD_MAP); }
  small::Settle();
  CHECK(CurrentScene() == SCENE_WORLD_MAP);
  // The battle saved for the loading scene must not turn up in the world map, whichever way it was
  // reached.
  CHECK_FALSE(SceneManager::GetCurScene()->GetGameBattle());

  // If "build" were still queued after the cut, this second switch would run it and the list would
  // be longer than expected.
  SceneManager::ReplaceScene(SCENE_LOGIN);
  small::Settle();
  CHECK(CurrentScene() == SCENE_LOGIN);
  CHECK(happened == expected);
}

TEST_CASE_FIXTURE(Stage, "a window that opens while the scene is left is closed before it is released") {
  Windows().OpenWindow(first);
  SUBCASE("once") {
    onClose = [](int64_t id) {
      if (id == first) Windows().OpenWindow(second);
    };
    small::EnterScene(SCENE_WORLD_MAP);
    // The second window is opened while the first is closing. Both must hear of their closing
    // before either is released.
    CHECK(happened == Texts{"close 9101", "close 9102", "release 9101", "release 9102"});
  }
  SUBCASE("without end") {
    // Each closing opens the same window again, so the host has to break off by itself; the check
    // below asks that none is left.
    onClose = [](int64_t id) { Windows().OpenWindow(id); };
    small::EnterScene(SCENE_WORLD_MAP);
  }
  CHECK(small::AllOpenWindows().empty());
}

TEST_CASE_FIXTURE(Stage, "the scene is announced as uncovered only when it is, and only to itself") {
  Windows().OpenWindow(first);
  int64_t expected = 0;
  SUBCASE("the last window closes") {
    Windows().CloseWindow(first);
    expected = 1;
  }
  SUBCASE("another takes its place") {
    Windows().CloseWindow(first);
    // The new window opens before the host settles, so the scene was never really uncovered and
    // nothing is announced.
    Windows().OpenWindow(second);
  }
  // The window closes here because its scene ends, and the next scene must not receive the notice.
  SUBCASE("the scene is left") { SceneManager::ReplaceScene(SCENE_WORLD_MAP); }
  small::Settle();
  const auto isAnnouncement = [](const Event& event) {
    return event.Is(EVENT_TYPE::e_event_close_view_back_first_scene_view);
  };
  CHECK(std::ranges::count_if(small::events.delivered, isAnnouncement) == expected);
}

}  // namespace
}  // namespace host
