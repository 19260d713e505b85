/*
 * Checks how the host's calls at the start and during play turn into events, console lines, scenes
 * and the blocking of the screen. The calls come through the small host or straight to a callback,
 * some of them inside a turn, and the cases then read the recorded events, the console and the
 * open windows.
 */
#include "core/logger.h"
#include "core/scenes.h"
#include "host/small/platform.h"
#include "host/small/screen/display.h"
#include "host/small/world/scenes.h"
#include "tests/support/screens.h"

namespace game {
namespace {

namespace small = host::small;
using namespace host::GameScriptHandler;
using enum EVENT_TYPE;

TEST_CASE_FIXTURE(Game, "a pause and a resume become one event each; a memory warning only frees textures") {
  ForgetEvents();
  small::WarnOfLowMemory();
  CHECK(small::textures.unusedRemovals == 1);
  CHECK(small::events.delivered.empty());
  small::Pause();
  small::Resume();
  // The whole sequence is compared, so a doubled event or a resume before the pause fails as well
  // as a missing one.
  const Events both = {e_event_type_runtime_pause, e_event_type_runtime_resume};
  CHECK(EventsAmong(both) == both);
}

TEST_CASE_FIXTURE(Game, "an error is printed and raises; a fatal line is only printed") {
  CHECK_THROWS_WITH(logger::error("row {}", 1), "row 1");
  CHECK(small::log.console.back() == "[E] row 1");
  // Unlike error, fatal returns to its caller, so no exception is expected here, and only one of
  // the two lines ends up among the errors.
  logger::fatal("row {}", 2);
  CHECK(small::log.console.back() == "[F] row 2");
  CHECK(TakeErrors().size() == 1);
}

TEST_CASE_FIXTURE(Game, "only a failed purchase takes the blocking indicator down") {
  host::GlobleFunc::AddWindowLoding();  // as the store does
  // The paid result has to come first: after the failed one there would be no indicator left that
  // it could wrongly remove.
  callbackOnMakePurchaseResult(true, "paid");
  CHECK(IsScreenBlocked());
  callbackOnMakePurchaseResult(false, "cancelled");
  CHECK_FALSE(IsScreenBlocked());
}

TEST_CASE_FIXTURE(Game, "the host's call for the choice of a nation loads its scene and shows it") {
  small::RunTurn("test", callbackOnInitSelectNation);
  CHECK(IsInScene(host::SCENE_TYPE::SCENE_SELECT_NATION));
}

TEST_CASE_FIXTURE(Game, "the start of the city tells of the elite troops and, outside an audit, opens nothing") {
  // Counting beforehand limits the check to windows that the callback itself opens.
  const size_t windows = small::AllOpenWindows().size();
  small::RunTurn("test", callbackOnGameCityInit);
  CHECK(CountEvents(host::EVENT_TYPE::e_event_type_sync_elite_data_to_c) == 1);
  CHECK(small::AllOpenWindows().size() == windows);
  CHECK(WaitingRequests().empty());
}

}  // namespace
}  // namespace game
