/*
 * Switches between scenes and delivers events. SceneManager queues a switch until after the
 * current callback; it then goes straight to EnterScene, or first through the loading scene, whose
 * steps run one by one and may wait for an event. EnterScene leaves the old scene, shows the new
 * one, starts its battle and opens its windows before it announces the arrival. An event passes
 * through the open windows, the battle, the host's own reaction, the city and the listeners, in
 * that order. `stage` holds what these paths share.
 */
#include "host/small/world/scenes.h"
#include <utility>
#include "host/event_classes.h"
#include "host/game_queries.h"
#include "host/game_script_handler.h"
#include "host/small/reload.h"
#include "host/small/screen/camera.h"
#include "host/small/screen/scene_touch.h"
#include "host/small/screen/windows.h"
#include "host/small/world/battle.h"
#include "host/small/world/city.h"

namespace host::small {
SceneHistory& sceneHistory = NewState<SceneHistory>();
SceneWindows& sceneWindows = NewState<SceneWindows>();
Events& events = NewState<Events>();
}  // namespace host::small

namespace host {

// `game` and `battle` are empty in the loading scene. Elsewhere `battle` is filled only for a
// battle or a replay.
struct Scene::State {
  SCENE_TYPE type;
  std::shared_ptr<SceneGame> game = {};
  std::shared_ptr<ScriptGameBattle> battle = {};
};

namespace {

constexpr size_t rememberedEvents = 1000;

// With `noWaitEvent` the next step follows without waiting. Otherwise React resumes the steps when
// the event comes.
struct LoadingStep {
  std::string name;
  int32_t waitEvent;
  std::function<void()> action;
};
struct Destination {
  SCENE_TYPE scene;
  Event event;
};

// The loading scene has a window manager of its own, so its windows can be released apart from
// those of the scene it leads to. Whether `destination` is set decides which of the two is
// current.
struct Stage {
  std::unique_ptr<Scene> current;
  SCENE_TYPE last = SCENE_TYPE::SCENE_LOGIN;
  std::unique_ptr<WindowManager> windows = std::make_unique<WindowManager>();
  std::unique_ptr<WindowManager> loadingWindows = std::make_unique<WindowManager>();
  std::vector<std::shared_ptr<ScriptScene>> scripts;
  small::TimerId frames = 0;

  std::deque<LoadingStep> steps;
  std::optional<Destination> destination;  // while the loading scene is shown
  int32_t awaitedEvent = SceneManager::noWaitEvent;
  Event saveParam;
};
Stage& stage = small::NewState<Stage>();

void Push(EVENT_TYPE event) { EventManager::PushEvent_Immiditly(Event::Make(event)); }
// Returns a pointer of its own, which keeps the battle alive during a callback even if the scene
// is replaced meanwhile.
std::shared_ptr<ScriptGameBattle> CurrentBattle() { return stage.current ? stage.current->GetGameBattle() : nullptr; }

// Destroys the former scene. LeaveScene has to come first, as it still needs that scene's type and
// battle.
void Show(Scene::State scene) {
  small::ResetCamera(scene.type);
  small::ForgetSceneTouch();
  stage.current = std::make_unique<Scene>(std::make_unique<Scene::State>(std::move(scene)));
}

void RunFrame(double seconds) {
  small::GlideCamera();
  if (const auto battle = CurrentBattle()) {
    // The battle moves on before its callback and the windows are told, so they see the state of
    // this frame.
    small::RunBattle(*battle, seconds);
    small::Call("callbackOnUpdate", battle->callbackOnUpdate, seconds);
  }
  small::ForEachOpenWindow("callbackOnUpdate", [seconds](ScriptLayer& window) { window.callbackOnUpdate(seconds); });
}

void AnnounceArrival(SCENE_TYPE scene) {
  Push(EVENT_TYPE::e_event_game_init);
  Push(EVENT_TYPE::e_event_scene_enter);
  if (scene == SCENE_TYPE::SCENE_WORLD_MAP) Push(EVENT_TYPE::e_event_worldmap_scene_switch_head);
  if (scene == SCENE_TYPE::SCENE_SLG_UNION) Push(EVENT_TYPE::e_event_slg_scene_switch_head);
  if (scene == SCENE_TYPE::SCENE_CORPS_BATTLE) Push(EVENT_TYPE::e_event_corps_battle_scene_switch_head);
  if (scene == SCENE_TYPE::SCENE_MAIN_CITY) {
    small::Call("callbackOnGameCityInit", GameScriptHandler::callbackOnGameCityInit);
    Push(EVENT_TYPE::e_event_maincity_scene_switch_head);
  }
}

void LeaveScene() {
  // Passing through the loading scene doesn't count as leaving one: on the way from the city
  // through loading to a battle, `last` remains the city.
  if (!stage.current || stage.current->GetSceneType() == SCENE_TYPE::SCENE_LOADING) return;
  // Sent while the windows are still open and the battle is still current, so both hear of it.
  Push(EVENT_TYPE::e_event_scene_exit);
  small::ReleaseWindows(*stage.windows);
  if (const auto battle = CurrentBattle()) small::Call("callbackOnRelease", battle->callbackOnRelease);
  stage.last = stage.current->GetSceneType();
}

/// When its steps are done, or when a switch without loading cuts them short: the rest must not run at a later one.
void LeaveLoadingScene() {
  if (!stage.destination) return;
  stage.steps.clear();
  stage.awaitedEvent = SceneManager::noWaitEvent;
  Push(EVENT_TYPE::e_event_loading_window_close);
  small::ReleaseWindows(*stage.loadingWindows);
  // Last, so that during the closing event the current window manager is still that of the loading
  // scene.
  stage.destination.reset();
}

/// One that was saved for a switch that ends elsewhere is dropped.
std::shared_ptr<ScriptGameBattle> TakeBattle(SCENE_TYPE scene, const Event& event) {
  const Event saved = std::exchange(stage.saveParam, {});
  if (scene != SCENE_TYPE::SCENE_BATTLE && scene != SCENE_TYPE::SCENE_REPLAY) return nullptr;
  // A battle that comes with the switch itself is preferred to a saved one.
  const Event& carrier = event.Is(event_create_battle_scene::event) ? event : saved;
  return carrier.Is(event_create_battle_scene::event) ? carrier.As<event_create_battle_scene>().game_battle : nullptr;
}

/// Each step is a callback of its own, so a switch that it asks for comes before the next one.
void RunLoadingSteps() {
  // A callback queued earlier may arrive when the loading is over or a step is waiting; it must
  // then do nothing.
  if (!stage.destination || stage.awaitedEvent != SceneManager::noWaitEvent) return;
  if (stage.steps.empty()) {
    // A copy, because EnterScene resets the destination while it still uses the event.
    const Destination destination = *stage.destination;
    return small::EnterScene(destination.scene, destination.event);
  }
  // Taken out of the queue before it runs, since the action may itself push steps.
  const LoadingStep step = std::move(stage.steps.front());
  stage.steps.pop_front();
  small::sceneHistory.loadingSteps.push_back(step.name);
  stage.awaitedEvent = step.waitEvent;  // first, as the action itself may push it
  small::Call(step.name, step.action);
  if (step.waitEvent == SceneManager::noWaitEvent) small::AfterCallback(RunLoadingSteps);
}

/// What the host itself does about an event.
void React(const Event& event) {
  if (event.GetEvent() == stage.awaitedEvent) {
    // Cleared at once, so that a second event of the same kind doesn't resume the steps again.
    stage.awaitedEvent = SceneManager::noWaitEvent;
    small::AfterCallback(RunLoadingSteps);
  }
  if (event.Is(event_trigger_layer_focus_button::event)) {
    small::SetGuideFocus(event.As<event_trigger_layer_focus_button>().m_pButtonNode);
  }
  if (event.Is(event_reload_game::event) && event.As<event_reload_game>().loadNow) small::AskForReload();
}

}  // namespace

void EventManager::PushEvent_Immiditly(const Event& event, int64_t /*delivery*/) {
  // Keeps the latest 1000 events: the next one pushes out the oldest.
  if (small::events.delivered.size() == rememberedEvents) small::events.delivered.pop_front();
  small::events.delivered.push_back({.m_Event = event.m_Event, .fields = event.fields});

  small::ForEachOpenWindow("callbackDoEvent", [&](ScriptLayer& window) { window.callbackDoEvent(event); });
  if (const auto battle = CurrentBattle()) small::Call("callbackDoEvent", battle->callbackDoEvent, event);
  React(event);
  small::Protect("the city", [&] { small::CarryOut(event); });
  // By index, as a listener may add others while it runs, which could invalidate an iterator. The
  // size is read each time, so those added hear this event too.
  for (size_t index = 0; index < small::events.listeners.size(); ++index) {
    small::Call("a listener of events", small::events.listeners[index], event);
  }
}

void EventManager::PushEvent(Event event) {
  // The event moves into the callback, so it doesn't depend on the caller's copy.
  small::AfterCallback([event = std::move(event)] { PushEvent_Immiditly(event); });
}

std::vector<int64_t> small::DefaultWindows(SCENE_TYPE scene) {
  const auto withHud = [](std::vector<int64_t> windows) {
    // Added behind the scene's own windows, so these open after them.
    windows.insert(windows.end(), {205, 200, 204, 215, 321, 898, 900});
    return windows;
  };
  switch (scene) {
    case SCENE_TYPE::SCENE_MAIN_CITY: return withHud({WINDOW_TYPE::LAYER_CITY_BUILDING_MENU});
    case SCENE_TYPE::SCENE_WORLD_MAP: return withHud({452});
    case SCENE_TYPE::SCENE_SLG_UNION: return withHud({620});
    case SCENE_TYPE::SCENE_BATTLE:
      // The script is asked on each entry whether this is an arena battle, which has another
      // window.
      return {small::Call("callbackIsArenaBattle", GameScriptHandler::callbackIsArenaBattle)
                  ? 470
                  : WINDOW_TYPE::WINDOW_BATTLE_HUD};
    case SCENE_TYPE::SCENE_REPLAY: return {919};
    case SCENE_TYPE::SCENE_VISIT_CITY: return {WINDOW_TYPE::WINDOW_CITY_VISIT};
    case SCENE_TYPE::SCENE_CITY_LAYOUT: return {WINDOW_TYPE::LAYER_CITY_BUILDING_MENU, 984};
    case SCENE_TYPE::SCENE_CORPS_BATTLE: return {752, 753};
    case SCENE_TYPE::SCENE_SELECT_NATION: return {WINDOW_TYPE::WINDOW_SELECTNATION_UI};
    case SCENE_TYPE::SCENE_CORPS_CARD: return {1110, 1111};
    case SCENE_TYPE::SCENE_CORPS_BATTLE4: return {1200, 1201};
    // Scenes not named above, such as the login, open no windows by themselves.
    default: return {};
  }
}

void small::EnterScene(SCENE_TYPE scene, const Event& event) {
  // After a loading scene this call does nothing, and without one the next does nothing. Both must
  // precede Show, which replaces the scene they look at.
  LeaveScene();
  LeaveLoadingScene();
  // Registered once, on the first entry. The same callback serves the scenes that follow.
  if (!stage.frames) stage.frames = EveryFrame(RunFrame);
  sceneHistory.loaded.insert(scene);
  Show({scene, MakeSceneGame(scene), TakeBattle(scene, event)});

  for (const auto& script : stage.scripts) {
    if (Call("callbackGetSceneType", script->callbackGetSceneType) != scene) continue;
    Call("callbackLoadCustomResource", script->callbackLoadCustomResource);
  }
  if (const auto battle = CurrentBattle()) {
    Call("callbackOnInitialize", battle->callbackOnInitialize);
    // Only after the script has initialized its battle.
    BeginBattle(*battle);
  }
  const auto& make = sceneWindows.make ? sceneWindows.make : WindowFactory::callbackOnCreateWindow;
  // The loading is over by now, so these windows belong to the scene. They open before the arrival
  // is announced and therefore hear of it.
  for (const int64_t windowId : DefaultWindows(scene)) OpenDefaultWindow(*stage.windows, windowId, make);
  AnnounceArrival(scene);
  // An event that carries a battle has done its work in TakeBattle and is not sent on. A number of
  // 0 means that no event was given.
  if (event.GetEvent() != 0 && !event.Is(event_create_battle_scene::event)) EventManager::PushEvent_Immiditly(event);
}

void small::ForgetScriptScenes() {
  stage.scripts.clear();
  stage.steps.clear();
  ReleaseWindows(*stage.loadingWindows);
}

WindowManager& WindowManager::GetCurrentWindowManager() {
  return stage.destination ? *stage.loadingWindows : *stage.windows;
}

Scene::Scene(std::unique_ptr<State> state) : state_(std::move(state)) {}
Scene::~Scene() = default;

SCENE_TYPE Scene::GetSceneType() const { return state_->type; }
const std::shared_ptr<SceneGame>& Scene::GetGame() const { return state_->game; }
const std::shared_ptr<ScriptGameBattle>& Scene::GetGameBattle() const { return state_->battle; }

void Scene::TakeScreenshot(std::string_view file, Size /*size*/) const {
  small::sceneHistory.screenshots.emplace_back(file);
}

// The stage keeps the script scene as well, so it lives on until ForgetScriptScenes even if the
// caller drops it.
std::shared_ptr<ScriptScene> ScriptScene::create() {
  return stage.scripts.emplace_back(std::make_shared<ScriptScene>());
}

void SceneManager::ShowFirstScene() { small::EnterScene(SCENE_TYPE::SCENE_LOGIN); }
const Scene* SceneManager::GetCurScene() { return stage.current.get(); }
void SceneManager::LoadScene(SCENE_TYPE scene) { small::sceneHistory.loaded.insert(scene); }
void SceneManager::UnloadScene(SCENE_TYPE scene) { small::sceneHistory.loaded.erase(scene); }

void SceneManager::ShowScene(SCENE_TYPE scene) {
  // Checked at once, while the switch itself waits for the end of the callback. EnterScene marks a
  // scene as loaded too, so one visited before passes unless it was unloaded.
  if (!small::sceneHistory.loaded.contains(scene)) throw std::logic_error("a scene was shown before it was loaded");
  ReplaceSceneNotLoading(scene);
}

void SceneManager::ReplaceScene(SCENE_TYPE scene, Event event) {
  small::AfterCallback([destination = Destination{scene, std::move(event)}] {
    LeaveScene();
    Show({SCENE_TYPE::SCENE_LOADING});
    // Set only after the old scene has been left: from here on, newly opened windows go to the
    // loading scene.
    stage.destination = destination;
    // Runs the steps pushed so far. If there are none, the destination is entered right away.
    RunLoadingSteps();
  });
}

void SceneManager::ReplaceSceneNotLoading(SCENE_TYPE scene, Event event, bool /*isBehindCloud*/) {
  small::AfterCallback([scene, event = std::move(event)] { small::EnterScene(scene, event); });
}

void SceneManager::PushLoadingCommand(int64_t step, std::string label, int32_t waitEvent,
                                      std::function<void()> action) {
  // Steps run in the order in which they were pushed. The number only becomes part of the name: 3
  // and "map" give "3 map".
  stage.steps.push_back({fmt::format("{} {}", step, label), waitEvent, std::move(action)});
}

WindowManager& LoadingScene::GetWindowManager() { return *stage.loadingWindows; }
SCENE_TYPE LoadingScene::GetLastSceneID() { return stage.last; }
// Lasts until the next EnterScene, which takes it away whether or not it uses it.
void LoadingScene::SetSaveParam(Event event) { stage.saveParam = std::move(event); }

}  // namespace host
