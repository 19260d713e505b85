#include "demo/app/examples.h"
#include "demo/app/screen.h"
#include "tests/support/demo_game.h"

namespace game {
namespace {

namespace small = host::small;

/// Whether it was open at some time: a tip may be gone again before everything has come to rest, and a window that
/// closes as it opens leaves only its object.
bool OpenAndDraw(DemoGame& game, const demo::Example& example) {
  const auto hasObject = [&] {
    return host::WindowManager::GetCurrentWindowManager().m_WindowList.contains(static_cast<int64_t>(example.window));
  };
  const bool hadObject = hasObject();
  demo::Open(example);
  bool wasOpen = IsWindowShow(example.window) || (hasObject() && !hadObject);
  const small::TimerId watch = small::EveryFrame([&](double) { wasOpen |= IsWindowShow(example.window); });
  game.Settle();
  small::Cancel(watch);
  return wasOpen;
}

void CheckExample(DemoGame& game, const demo::Example& example) {
  INFO("./run, then: open ", static_cast<int>(example.window), " ", example.name);
  const bool hasOpened = OpenAndDraw(game, example);
  const bool lacksOtherFeature =
      std::ranges::any_of(small::log.errors, [](auto& error) { return demo::UnbuiltIn(error).has_value(); });
  CHECK_MESSAGE((hasOpened || lacksOtherFeature), "it has not opened; demo/app/examples/ says how windows do");

  small::RunTurn("closing", [&] { CloseWindow(example.window); });
  game.Settle();
  CHECK_MESSAGE(!IsWindowShow(example.window), "it has not closed");
  CHECK_MESSAGE(!IsScreenBlocked(), "it has left the screen blocked");
  for (const std::string& error : TakeErrors()) FAIL_CHECK("logged: ", error);
}

TEST_CASE("every window opens with each of its examples, draws and closes") {
  std::optional<DemoGame> game;
  for (const WindowId window : GetRegisteredWindows()) {
    for (const demo::Example& example : demo::ExamplesOf(window)) {
      // A login for each would be most of the test's time: there is one only after something has been left behind.
      if (!game || demo::NameOfScene() != "city" || demo::TopWindow() || IsScreenBlocked()) game.emplace();
      for (const std::string& error : TakeErrors()) FAIL("logged at the login: ", error);
      CheckExample(*game, example);
    }
  }
}

}  // namespace
}  // namespace game
