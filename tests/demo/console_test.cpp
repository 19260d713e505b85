#include "demo/app/console.h"
#include <sstream>
#include "core/guard.h"
#include "core/logger.h"
#include "core/network.h"
#include "demo/app/screen.h"
#include "host/event.h"
#include "host/globle_func.h"
#include "host/widgets.h"
#include "protocol/module_24_shop.h"
#include "ui/host_window.h"

namespace game {
namespace {

using doctest::Contains;

constexpr int64_t stallNumber = 9000;

void Toast(const std::string& text) { host::GlobleFunc::ShowNormalMessageOnMessageLayer(text); }

/// Has one of everything that a command can act on.
struct Stall final : WindowBase {
  Stall() : WindowBase("stall.ani") {
    SetCloseableMask(true);
    Text("title", "Stall");
    OnButton("tab", [](const Button& button) { Toast(fmt::format("tab {}", button.id)); });
    OnButton("buy", [this] { SendRequest(Protocol2402{.goodsId = 5}, WhileOpen([this](const auto&) { Leave(); })); });
    OnButton("break", [] { logger::error("it broke"); });
    OnButton("dream", [] {
      for (const char* name : {"A", "B", "A", "C", "D", "E", "F"}) {
        RunGuarded("a dream", [name] { throw std::logic_error(fmt::format("game::{} is not built yet", name)); });
      }
    });
    const auto box = host::engine::EditBox::create({100, 20});
    box->onChanged = [](std::string_view text) { Toast(fmt::format("typed <{}>", text)); };
    Node("name").addChild(box);
  }
  void Leave() {
    PlayThen("", "vanish", [this] { GoBack(); });
  }
  void UpdateUI() override {
    std::vector<int64_t> goods;
    for (int64_t good = 0; good < 40; ++good) goods.push_back(good);
    grid.Show(goods);
  }
  void DrawGood(int64_t good, const Row& cell) {
    cell.Text("label", fmt::format("good {}.", good));
    cell.OnButton("pick", [good] { Toast(fmt::format("picked {}.", good)); });
  }
  List<int64_t> grid{*this, "grid", {.row = "row.ani", .cells = 2, .cell = "cell"}, &Stall::DrawGood};
};

struct Played {
  std::string output, failure;
};

/// With the stall open. The output is that of the commands alone.
Played Play(const std::string& commands, const demo::Console::Options& options = {}) {
  std::ostringstream output;
  demo::Console console(output, options);
  REQUIRE(console.Start().value_or("") == "");
  host::WindowFactory::callbackOnCreateWindow = [](int64_t number) {
    return number == stallNumber ? HostWindow::Adopt(std::make_shared<Stall>(), WindowId{stallNumber}, false) : nullptr;
  };
  ResetWindow();
  host::WindowManager::GetCurrentWindowManager().OpenWindow(stallNumber);
  output.str("");
  std::istringstream input(commands);
  std::string failure = console.Play(input).value_or("");
  return {output.str(), std::move(failure)};
}

TEST_CASE("the start shows its steps in their order and ends in the city") {
  std::ostringstream output;
  CHECK(demo::Console(output, {}).Start().value_or("") == "");
  size_t position = 0;
  for (const char* step : {"  0%", "(main)", "(atStartup)", "(callbackOnGameInit)", "(callbackOnGameReloadTable)",
                           "Message11100", "Message11101", "(callbackOnGameLoading)", "100%", "Scene: city"}) {
    position = output.str().find(step, position);
    REQUIRE_MESSAGE(position != std::string::npos, std::string(step));
  }
  CHECK(output.str().find('\033') == std::string::npos);
}

TEST_CASE("the city is entered only after event 1000, however late that comes") {
  demo::Session session;
  session.Start();
  host::GameScriptHandler::callbackOnGameLoading = [] {
    SendRequest(Protocol2402{}, [](const auto&) { host::EventManager::PushEvent({.m_Event = 1000}); });
  };
  session.server.Replace("Protocol2402", R"([{"player": "Alice", "delay": 15}, {"silence": true}])");

  session.Login("Alice");
  CHECK(demo::NameOfScene() == "city");
  CHECK_THROWS_WITH(session.Login("Bob"), Contains("no event 1000"));
  CHECK(demo::NameOfScene() == "login");
}

TEST_CASE("commands reach buttons, rows out of sight, lists and edit boxes") {
  CHECK(Play(R"(
    expect [tab] [buy]
    press tab id 3  # a comment
    expect toast tab 3
    expect toast tab 3
    expect no good 31.
    press pick row 15 at cell2 in 9000
    expect picked 31.
    expect no tab 3
    scroll row 0
    scroll down
    expect good 10.
    expect no good 0.
    type " two  words"
    expect typed < two words>
    touch outside
    expect closed 9000
    expect no Stall
    quit
    nonsense)")
            .failure == "");
}

TEST_CASE("a command waits for replies and animations, but not for what the server delays") {
  const Played prompt = Play("answer 2402 {}\npress buy");
  CHECK(prompt.output.c_str() == Contains("> press buy\n"));
  CHECK(prompt.output.c_str() == Contains("  request   Protocol2402 {goodsId: 5}"));
  CHECK(prompt.output.c_str() == Contains("  closed    9000\n"));

  const std::string slowPurchase = "answer 2402 {\"delay\": 5}\npress buy\nexpect Stall\n";
  CHECK(Play(slowPurchase + "press tab").failure.c_str() == Contains("the screen is blocked"));
  CHECK(Play(slowPurchase + "wait 5\nexpect closed 9000").failure == "");
}

TEST_CASE("a piped session ends at the first failure, with its line and its reason") {
  const std::pair<const char*, const char*> cases[] = {
      {"dance", "there is no command \"dance\""},
      {"back now", "\"now\" is not understood"},
      {"press tab twice", "\"twice\" is not understood"},
      {"press tab id", "the id is missing"},
      {"press sell", "those on top are: tab, buy, break, dream, pick"},
      {"press pick row 1", "has several: pick row 1 at cell1, pick row 1 at cell2"},
      {"press pick row 20", "has it only as pick row 0 at cell1"},
      {"press tab in 9001", "window 9001 is not open"},
      {"press break", "the game has logged an error: it broke"},
      {"open Nowhere", "there is no window Nowhere"},
      {"scroll row 20", "the list has 20 rows"},
      {"wait -1", "a time is written like"},
      {"login Eve", "\"Eve\" is none of Alice, Bob"},
      {"answer 2402 {\"reply\": {\"prize\": 1}}", "has no field \"prize\""},
      {"expect Palace", "neither on the screen"},
      {"expect no Stall", "is on the screen"},
  };
  for (const auto& [command, reason] : cases) {
    const Played played = Play(fmt::format("# first\n{}\nhelp\n", command));
    CHECK(played.failure.c_str() == Contains(fmt::format("line 2, {}: ", command).c_str()));
    CHECK(played.failure.c_str() == Contains(reason));
    CHECK(played.output.find("> help") == std::string::npos);
  }
}

TEST_CASE("on a terminal a failure is shown and the session goes on") {
  const Played played = Play("dance\npress break\npress tab\n", {.isInteractive = true});
  CHECK(played.failure == "");
  CHECK(played.output.c_str() == Contains("there is no command"));
  CHECK(played.output.c_str() == Contains("  error     it broke\n"));
  CHECK(played.output.c_str() == Contains("tab 0"));
}

TEST_CASE("what is not built yet takes one line and fails nothing") {
  const Played played = Play("press dream");
  CHECK(played.failure == "");
  CHECK(played.output.c_str() == Contains("  not built A, B, C, D and 2 more\n"));
  CHECK(played.output.find("is not built yet") == std::string::npos);
  CHECK(Play("press dream", {.isVerbose = true}).output.c_str() == Contains("[E] a dream: game::F is not built yet"));
}

}  // namespace
}  // namespace game
