/*
 * Starts the game through GameLayer::main and checks what a failed start does, what a new start
 * clears and who gets the crash reporter. The remaining cases cover what the start relies on:
 * loading steps that run one after another during a change of scene, the order in which pushed and
 * queued events are delivered, and an action of the guide.
 */
#include "startup.h"
#include "core/logger.h"
#include "core/scenes.h"
#include "host/small/platform.h"
#include "host/small/world/scenes.h"
#include "protocol/module_11_player.h"
#include "records/player/data_guide.h"
#include "tests/support/screens.h"

namespace game {
namespace {

using host::SCENE_TYPE;

/// A record that cannot be made anew while the test says so, which is how a start goes wrong here.
struct Fragile {
  // Set only around the call of main. It must be false again before another case starts, or that
  // start would fail too.
  static inline bool isBroken = false;
  Fragile() {
    if (isBroken) throw std::runtime_error("damaged");
  }
};
// The first record is made here, while the flag is still false, so registering it succeeds and
// only the renewal during a start can throw.
[[maybe_unused]] Fragile& fragile = NewRecord<Fragile>();

TEST_CASE_FIXTURE(Game, "a start that fails shows the log and restarts, except in a debug build") {
  for (const bool isDebug : {false, true}) {
    host::small::Reset();
    Fragile::isBroken = true;
    GameLayer::main({.isDebugBuild = isDebug, .isDebugLaunch = isDebug});
    Fragile::isBroken = false;
    CHECK(TakeErrors() == Texts{"the start: damaged"});
    CHECK(host::small::log.Contains(isDebug ? "launch error" : "update error"));
    CHECK(host::small::device.logsShown == 1);
    // Outside a debug build the storage is cleared once more and the game restarts; a debug build
    // stays where it is, with the log shown.
    CHECK(host::small::device.storageClears == (isDebug ? 1 : 2));
    CHECK(host::small::device.restarts == (isDebug ? 0 : 1));
  }
}

TEST_CASE_FIXTURE(Game, "a start frees the screen from the requests of the run before") {
  SendRequest(Protocol1170{});
  SendQuietly(Protocol1170{});
  // Of the three calls only this one may leave its mark: the count of 1 after the start is the
  // host's own block.
  host::GlobleFunc::AddWindowLoding();  // the host's own
  GameLayer::main();
  CHECK(host::small::indicator.count == 1);
}

TEST_CASE_FIXTURE(Game, "only phones start the crash reporter") {
  for (const std::string system : {"android", "ios", "mac", "win32"}) {
    // Empties the crash report of the round before, so a version found on mac or win32 could only
    // come from this start.
    host::small::Reset();
    host::small::build.operatingSystem = system;
    host::small::build.majorVersion = 3;
    host::small::build.minorVersion = 14;
    GameLayer::main();
    CHECK(IsInScene(SCENE_TYPE::SCENE_LOGIN));
    CHECK(host::small::crashReport.userValues["client_version"] ==
          (system == "android" || system == "ios" ? "3.14" : ""));
  }
}

TEST_CASE_FIXTURE(Game, "a change of scene runs its steps in order and delivers its event on arrival") {
  Texts& steps = host::small::sceneHistory.loadingSteps;
  // The first step is done only when its event arrives, the second fails at once. The numbers do
  // not order the steps: 10 comes last because it was queued last.
  QueueLoadingStep(15, "start", pveBattleStarted, [] {});
  QueueLoadingStep(20, "broken", std::nullopt, [] { logger::error("no file"); });
  QueuePlayerDataFetch();
  OpenWindow(WindowId::TempReplace);
  ReplaceScene(SCENE_TYPE::SCENE_REPLAY, OreMainWindow{.isReplayBack = true});
  CHECK(IsInScene(SCENE_TYPE::SCENE_MAIN_CITY));

  Wait(1s);
  // A second has passed and still only the first step has run, since the others wait for its
  // event.
  CHECK(steps == Texts{"15 start"});
  PushEvent(pveBattleStarted);
  // The event given to ReplaceScene is held back until the new scene is there, or its listeners
  // would act in the old one.
  CHECK_FALSE(LastEvent<OreMainWindow>());
  Wait(1s);
  CHECK(steps.back() == "10 Fetching Player Data");
  // The broken step costs one error and no more; the fetch after it still ran and the scene was
  // reached.
  CHECK(TakeErrors() == Texts{"no file"});
  CHECK(IsInScene(SCENE_TYPE::SCENE_REPLAY));
  CHECK(LastEvent<OreMainWindow>().value().isReplayBack);
  CHECK(host::LoadingScene::GetLastSceneID() == SCENE_TYPE::SCENE_MAIN_CITY);
}

TEST_CASE_FIXTURE(Game, "an event is delivered before its push returns, a queued one after the callback") {
  constexpr EventId outer{1}, inner{2}, queued{3}, afterPush{4};
  host::small::events.listeners.push_back([&](const host::Event& event) {
    // Reacts to the outer event alone, otherwise the inner push would call it again without end.
    if (event.GetEvent() != outer.number) return;
    QueueEvent(queued);
    PushEvent(inner);
    throw std::runtime_error("a listener's own fault");
  });
  host::small::RunTurn("test", [&] {
    PushEvent(outer);
    PushEvent(afterPush);
  });
  // The inner event is delivered within the outer push, the queued one only after the turn's
  // callback has ended. The listener's exception becomes the one error and does not keep afterPush
  // from being pushed.
  CHECK(EventsAmong({outer, inner, queued, afterPush}) == std::vector{outer, inner, afterPush, queued});
  CHECK(TakeErrors().size() == 1);
}

TEST_CASE_FIXTURE(Game, "the guide's action 64 names a page and a building, or none where it has no number") {
  const auto& act = host::GameScriptHandler::callbackOnTriggerAction;
  CHECK_FALSE(act(64, 0, {"3", "1002"}));
  CHECK(gBuildingListTutorial.page == 3);
  CHECK(gBuildingListTutorial.buildingModelId == 1002);
  // "1,2" is a single text and no number, so both values from the call before must be emptied, not
  // kept.
  act(64, 0, {"1,2"});
  CHECK_FALSE(gBuildingListTutorial.page);
  CHECK_FALSE(gBuildingListTutorial.buildingModelId);
}

}  // namespace
}  // namespace game
