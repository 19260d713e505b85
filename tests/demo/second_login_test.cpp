#include "core/scenes.h"
#include "demo/app/examples.h"
#include "demo/app/screen.h"
#include "demo/app/world_copy.h"
#include "tests/support/demo_game.h"

namespace game {
namespace {

/// Opens every window that belongs to no scene, and answers for each what was shown, asked for and logged.
std::vector<std::string> Tour(demo::Session& session, const demo::Tell& tell) {
  std::vector<std::string> sights;
  for (const WindowId window : GetRegisteredWindows()) {
    if (demo::SceneOf(static_cast<int64_t>(window))) continue;
    tell("");
    const auto& requests = session.server.Requests();
    const auto asked = std::ssize(requests);
    demo::Open(demo::ExamplesOf(window).front());
    session.Settle();
    std::string& sight = sights.emplace_back(demo::NameOfWindow(static_cast<int64_t>(window)) + "\n");
    if (const auto top = demo::TopWindow()) sight += demo::DescribeWindow(*top);
    sight +=
        fmt::format("{}\n{}", fmt::join(requests.begin() + asked, requests.end(), " "), fmt::join(TakeErrors(), "\n"));
    host::small::RunTurn("going home", [] {
      CloseAllWindows();
      if (demo::NameOfScene() != "city") ReplaceScene(host::SCENE_TYPE::SCENE_MAIN_CITY);
    });
    if (demo::NameOfScene() != "city") session.Settle();
  }
  return sights;
}

/// So that no reply covers up what the records still hold.
void RefuseEverything(demo::Server& server) {
  for (const auto& file : demo::FilesOfAreas(demo::DemoDirectory(), "replies", ".json")) {
    if (const std::string name = file.stem(); name.starts_with("Protocol")) server.Replace(name, R"({"refuse": 1})");
  }
}

/// In a copy of the process: the examples are written for Alice, and may leave anything behind for Bob.
std::vector<std::string> SightsOfBob(bool followsAlice) {
  const demo::Ending ending = demo::RunInCopy([=](const demo::Tell& tell) {
    demo::Session session;
    session.hasRealFrames = false;
    session.Start();
    if (followsAlice) {
      session.Login("Alice");
      Tour(session, tell);
    }
    host::small::SetServerTime(std::chrono::years(70));
    RefuseEverything(session.server);
    const auto& requests = session.server.Requests();
    const auto asked = std::ssize(requests);
    session.Login("Bob");
    tell(fmt::format("the login\n{}", fmt::join(requests.begin() + asked, requests.end(), " ")));
    for (const auto& hud : host::small::AllOpenWindows()) tell("the HUD\n" + demo::DescribeWindow(*hud));
    for (const std::string& sight : Tour(session, tell)) tell(sight);
  });
  REQUIRE_MESSAGE(ending.crash.empty(), ending.crash, "\n", ending.details);
  std::vector<std::string> sights = ending.notes;
  std::erase(sights, "");
  return sights;
}

// It names no record, so it also finds a new one, one that is wrongly the device's, and what is kept beside the
// records.
TEST_CASE("no window shows a second player anything of the first, who has been in all of them") {
  const std::vector<std::string> asFirst = SightsOfBob(false), asSecond = SightsOfBob(true);
  REQUIRE(asFirst.size() > 100);
  REQUIRE(asSecond.size() == asFirst.size());
  for (size_t index = 0; index < asFirst.size(); ++index) CHECK(asSecond[index] == asFirst[index]);
}

}  // namespace
}  // namespace game
