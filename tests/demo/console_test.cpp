/*
 * Plays text commands against a small made-up window, the stall, and checks what the console
 * prints and how it fails. AtStall starts a console that writes into a string, replaces the window
 * factory so that one number opens the stall, and hands back the output and failure of each
 * script. Other tests drive a bare session or console, or give two descriptions of a screen
 * straight to the functions that compare and shorten them. Hooks such as the window factory are
 * global, so the order in which a test starts the session, sets them and opens windows matters.
 */
#include "demo/app/console.h"
#include <sstream>
#include "core/guard.h"
#include "core/logger.h"
#include "core/network.h"
#include "demo/app/screen.h"
#include "demo/app/view/numbered_lines.h"
#include "host/event.h"
#include "host/globle_func.h"
#include "host/small/world/scenes.h"
#include "host/widgets.h"
#include "protocol/module_24_shop.h"
#include "ui/host_window.h"

namespace game {
namespace {

using doctest::Contains;

// The scripts below write this number out, as in "press tab id 3 in 9000", so both change
// together.
constexpr int64_t stallNumber = 9000;

// Goes through the host's own function, so that a script can look for the text with "expect
// toast".
void Toast(const std::string& text) { host::GlobleFunc::ShowNormalMessageOnMessageLayer(text); }

/// Has one of everything that a command can act on.
struct Stall final : WindowBase {
  Stall() : WindowBase("stall.ani") {
    SetCloseableMask(true);
    Text("title", "Stall");
    // The three buttons get the ids 1 to 3; several failure texts below list exactly these.
    OnButton("tab", {.count = 3}, [](const Button& button) { Toast(fmt::format("tab {}", button.id)); });
    // The window leaves only when the reply has come, so a delayed answer keeps the stall on the
    // screen meanwhile.
    OnButton("buy", [this] { SendRequest(Protocol2402{.goodsId = 5}, WhileOpen([this](const auto&) { Leave(); })); });
    OnButton("break", [] { logger::error("it broke"); });
    const auto box = host::engine::EditBox::create({100, 20});
    // The angle brackets make a leading space visible: typing " two  words" must give "typed < two
    // words>".
    box->onChanged = [](std::string_view text) { Toast(fmt::format("typed <{}>", text)); };
    Node("name").addChild(box);
  }
  void Leave() {
    // GoBack waits for the end of the animation, so "closed 9000" in the output shows that a
    // command waits for animations too.
    PlayThen("", "vanish", [this] { GoBack(); });
  }
  void UpdateUI() override {
    std::vector<int64_t> goods;
    // Forty goods in rows of two cells make 20 rows, 0 to 19. Good 31 is in row 15 at cell2, since
    // 2 * 15 + 1 = 31.
    for (int64_t good = 0; good < 40; ++good) goods.push_back(good);
    grid.Show(goods);
  }
  void DrawGood(int64_t good, const Row& cell) {
    // The full stop closes the number: without it, a search for "good 3" would also find "good
    // 31".
    cell.Text("label", fmt::format("good {}.", good));
    cell.OnButton("pick", [good] { Toast(fmt::format("picked {}.", good)); });
  }
  // As a member with an initializer, the grid is built after WindowBase and before the body of the
  // constructor runs.
  List<int64_t> grid{*this, "grid", {.row = "row.ani", .cells = 2, .cell = "cell"}, &Stall::DrawGood};
};

// An empty failure means that the script ran to its end or to its "exit".
struct Played {
  std::string output, failure;
};

/// With the stall open, in a city without windows of its own.
class AtStall {
 public:
  explicit AtStall(const demo::Console::Options& options = {}) : console_(output_, options) {
    // Has to be set before Start, which enters the city.
    host::small::sceneWindows.make = [](int64_t) { return nullptr; };
    REQUIRE(console_.Start().value_or("") == "");
    auto& factory = host::WindowFactory::callbackOnCreateWindow;
    // The init capture copies the factory before the assignment replaces it. Through the
    // reference, the lambda would call itself without end for every other number. The copy still
    // builds windows such as ConfirmDialog.
    factory = [usual = factory](int64_t number) {
      if (number != stallNumber) return usual(number);
      return HostWindow::Adopt(std::make_shared<Stall>(), WindowId{stallNumber}, false);
    };
    // Clears away what the start has opened, so that the stall is the only window that the scripts
    // begin with.
    CloseAllWindows();
    host::WindowManager::GetCurrentWindowManager().OpenWindow(stallNumber);
  }

  /// The output is that of these commands alone.
  Played Play(const std::string& commands) {
    // Only the text is reset. The console lives on, so a popup that one script opens is still
    // there for the next script at the same stall.
    output_.str("");
    std::istringstream input(commands);
    std::string failure = console_.Play(input).value_or("");
    return {output_.str(), std::move(failure)};
  }

 private:
  // Declared before console_, because members are built in this order and the console is given the
  // stream.
  std::ostringstream output_;
  demo::Console console_;
};

// Each call gets a stall of its own, which is gone when the call returns; nothing carries over
// between two calls.
Played Play(const std::string& commands, const demo::Console::Options& options = {}) {
  return AtStall(options).Play(commands);
}

TEST_CASE("the start shows its steps in their order and ends in the city") {
  std::ostringstream output;
  CHECK(demo::Console(output, {}).Start().value_or("") == "");
  size_t position = 0;
  // Each search begins where the last one hit, so a step that is printed too early is not found
  // and the test stops there.
  for (const char* step : {"  0%", "(main)", "(atStartup)", "(callbackOnGameInit)", "(callbackOnGameReloadTable)",
                           "Message11100", "Message11101", "(callbackOnGameLoading)", "100%", "Scene: city", "Try:"}) {
    position = output.str().find(step, position);
    REQUIRE_MESSAGE(position != std::string::npos, std::string(step));
  }
  // No escape character may appear, as this output does not go to a terminal.
  CHECK(output.str().find('\033') == std::string::npos);
}

TEST_CASE("the city is entered only after event 1000, however late that comes") {
  demo::Session session;
  session.Start();
  // Event 1000 now depends on a reply, so the two answers below decide when it comes, or whether
  // it does.
  host::GameScriptHandler::callbackOnGameLoading = [] {
    SendRequest(Protocol2402{}, [](const auto&) { host::EventManager::PushEvent({.m_Event = 1000}); });
  };
  // Alice's reply is late but comes, so her login ends in the city. Bob falls through to the
  // second answer, which is silence, so his login throws and leaves him at the login scene.
  session.server.Replace("Protocol2402", R"([{"player": "Alice", "delay": 15}, {"silence": true}])");

  session.Login("Alice");
  CHECK(demo::NameOfScene() == "city");
  CHECK_THROWS_WITH(session.Login("Bob"), Contains("no event 1000"));
  CHECK(demo::NameOfScene() == "login");
}

TEST_CASE("commands reach buttons, rows out of sight, lists and edit boxes") {
  // An expectation does not use up what it finds, so the same toast can be expected twice; after
  // the next press it is no longer found. Good 31 is out of sight at first, yet a press by row and
  // cell reaches it. "playerba" is enough to open PlayerBag. "exit" ends the script, or "nonsense"
  // would make it fail.
  CHECK(Play(R"(
    expect [tab id 3] [buy]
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
    open playerba
    expect PlayerBag
    help press
    expect press TYPE
    exit
    nonsense)")
            .failure == "");
}

TEST_CASE("a command waits for replies and animations, but not for what the server delays") {
  const Played prompt = Play("answer 2402 {}\npress buy");
  CHECK(prompt.output.c_str() == Contains("> press buy\n"));
  CHECK(prompt.output.c_str() == Contains("  request   Protocol2402 {goodsId: 5}"));
  CHECK(prompt.output.c_str() == Contains("  closed    9000\n"));

  // The press returns while the reply is still 5 away, so the stall is still shown. A further
  // press then fails, whereas "wait 5" lets the reply arrive and the window close.
  const std::string slowPurchase = "answer 2402 {\"delay\": 5}\npress buy\nexpect Stall\n";
  CHECK(Play(slowPurchase + "press tab").failure.c_str() == Contains("the screen is blocked"));
  CHECK(Play(slowPurchase + "wait 5\nexpect closed 9000").failure == "");
}

TEST_CASE("a button behind a popup is pressed only when its window is named") {
  // One stall serves all three scripts, so the dialog from the first still covers the tabs and the
  // edit box in the others.
  AtStall stall;
  CHECK(stall.Play("open ConfirmDialog\npress tab id 3").failure.c_str() ==
        Contains("is in window 9000, which is out of reach"));
  CHECK(stall.Play("type hello").failure.c_str() == Contains("no edit box"));
  CHECK(stall.Play("press tab id 3 in 9000\nexpect toast tab 3").failure == "");
}

TEST_CASE("a tab's button is printed with its id, beside its caption") {
  CHECK(Play("open Task\nexpect btn_anim2 animation Push [xuanze id 2] Daily").failure == "");
}

TEST_CASE("a double tap, and a command before the reply, reach the game while a request is on its way") {
  const std::string output = Play("answer 2402 {}\npress buy twice").output;
  // The first and the last hit differ only if there are at least two requests; with none, both are
  // npos and the check fails as well.
  CHECK(output.find("request") != output.rfind("request"));
  CHECK(Play("quickly press buy\nexpect is blocked\nclose\nexpect no is blocked").failure == "");
}

TEST_CASE("a command prints the lines that have changed, and then what has happened") {
  const std::string output = Play("wait 0\nscroll row 1\npress tab id 3").output;
  // The comparison runs to the end of the output, so nothing more may be printed after the toast.
  CHECK(output.substr(output.find("> press")) == "> press tab id 3\nWindow 9000 is as it was\n  toast     tab 3\n");
  CHECK(output.substr(output.find("> scroll")).find("Stall") == std::string::npos);

  // Row 1 changes to the very text that row 0 already has, so lines must be compared by their
  // place in the tree and not by their words alone.
  const char* before =
      "  a.ani  skin x\n    title  \"A\"\n    list  2 of 2\n      row 0\n        n  \"1\"\n"
      "        badge\n          dot  skin red\n      row 1\n        n  \"2\"\n";
  const char* after =
      "  a.ani  skin x\n    title  \"A\"\n    list  2 of 2\n      row 0\n        n  \"1\"\n"
      "      row 1\n        n  \"1\"\n";
  // Parents are repeated without their values, only to show where the change is. Of the lost
  // branch only its top, the badge, is named, not the dot in it.
  CHECK(demo::DescribeChanges(before, after) ==
        "  a.ani\n    list\n      row 1\n        n  \"1\"\n  gone: list/row 0/badge\n");
}

TEST_CASE("a newcomer on a map does not make news of its namesakes, nor does a HUD's clock") {
  const std::string before = "  map\n    city.ani  tile 1 1\n      name  \"A\"\n    time  \"01:39:58\"\n";
  // The newcomer stands before its namesake and pushes it down. The tile tells the two apart, so
  // A, who has not moved, is not reported.
  const std::string after =
      "  map\n    city.ani  tile 2 2\n      name  \"B\"\n    city.ani  tile 1 1\n      name  \"A\"\n"
      "    time  \"01:39:57\"\n";
  const std::string newcomer = "  map\n    city.ani  tile 2 2\n      name  \"B\"\n";
  CHECK(demo::DescribeChanges(before, after, demo::Clocks::Ignored) == newcomer);
  CHECK(demo::DescribeChanges(before, after) == newcomer + "    time  \"01:39:57\"\n");
}

TEST_CASE("a change on a map is told with its place, and many empty places with one line") {
  const std::string before = "  map\n    city.ani  tile 1 1  [build]\n      name  \"A\"\n";
  // The tile stays on the parent's line because it tells the place, while the unchanged "[build]"
  // is left out.
  CHECK(demo::DescribeChanges(before, "  map\n    city.ani  tile 1 1  [build]\n      name  \"B\"\n") ==
        "  map\n    city.ani  tile 1 1\n      name  \"B\"\n");

  // Slots 7 to 10 are alike and become one line. Slot 11 has a child and stays apart, or the name
  // "A" would seem to belong to all of them.
  CHECK(demo::JoinNumberedLines(
            "  map\n    slot7  skin empty\n    slot8  skin empty\n    slot9  skin empty\n"
            "    slot10  skin empty\n    slot11  skin empty\n      name  \"A\"\n    day1\n    day2\n") ==
        "  map\n    slot7-10  skin empty\n    slot11  skin empty\n      name  \"A\"\n    day1\n    day2\n");
}

TEST_CASE("a node that gets or loses a neighbour is not said to have gone") {
  // An only child is written on its parent's line, as "corner/map", so its path looks different
  // once it has a neighbour.
  const std::string alone = "  hud.ani\n    corner/map\n",
                    inCompany = "  hud.ani\n    corner\n      map\n      search\n";
  CHECK(demo::DescribeChanges(alone, inCompany) == inCompany);
  CHECK(demo::DescribeChanges(inCompany, alone) == alone);
}

TEST_CASE("the HUD is told by its buttons at the start, and not again when a popup has gone") {
  std::ostringstream output;
  demo::Console console(output, {});
  REQUIRE(console.Start().value_or("") == "");
  std::istringstream commands("open ConfirmDialog\nclose\n");
  REQUIRE(console.Play(commands).value_or("") == "");
  // The bracket right after the title opens the list of buttons.
  CHECK(output.str().find("Window 200 HUD  [") != std::string::npos);
  CHECK(output.str().find("map_anim") == std::string::npos);
}

TEST_CASE("on a map time passes in real frames, and a long time in a leap") {
  demo::Session session;
  session.Start();
  int64_t frames = 0;
  host::small::EveryFrame([&](double) { ++frames; });
  host::WindowFactory::callbackOnCreateWindow = nullptr;
  // Returns the frames counted during the wait and sets the counter back to 0, so that each
  // measurement stands alone.
  const auto framesOf = [&](milliseconds time) {
    const auto start = host::small::Elapsed();
    session.Wait(time);
    CHECK(host::small::Elapsed() - start == time);
    return std::exchange(frames, 0);
  };
  CHECK(framesOf(30s) == 30);
  host::small::EnterScene(host::SCENE_TYPE::SCENE_SLG_UNION);
  // 30 seconds at 60 frames each make 1800; before the map was entered, it was one frame a second.
  CHECK(framesOf(30s) == 1800);
  // At 60 frames a second, 5 hours would take 1,080,000 frames.
  CHECK(framesOf(5h) < 200);
  session.hasRealFrames = false;
  CHECK(framesOf(30s) == 30);
}

TEST_CASE("a piped session ends at the first failure, with its line and its reason") {
  const std::pair<const char*, const char*> cases[] = {
      {"dance", "there is no command \"dance\""},
      {"back now", "\"now\" is not understood"},
      {"press tab thrice", "\"thrice\" is not understood"},
      {"press tab id", "the id is missing"},
      {"press tab", "has several: tab id 1, tab id 2, tab id 3"},
      {"press tab id 9", "has it only as tab id 1, tab id 2, tab id 3"},
      {"server nasty", "a server is honest"},
      {"press sell", "in reach are: tab, buy, break, pick"},
      {"press pick row 1", "has several: pick row 1 at cell1, pick row 1 at cell2"},
      {"press pick row 20", "has it only as pick row 0 at cell1"},
      {"press tab in 9001", "window 9001 is not open"},
      {"press break", "the game has logged an error: it broke"},
      {"open Nowhere", "there is no window Nowhere"},
      {"open shop", "212 ShopList, 213 ShopBuy"},
      {"help dance", "there is no command"},
      {"scroll row 20", "the list has 20 rows"},
      {"wait -1", "a time is written like"},
      {"fight expedition 9999", "the expedition has no level 9999"},
      {"login Eve", "\"Eve\" is none of Alice, Bob"},
      {"answer 2402 {\"reply\": {\"prize\": 1}}", "has no field \"prize\""},
      {"expect Palace", "neither on the screen"},
      {"expect no Stall", "is on the screen"},
  };
  // All cases share one stall, so a command that fails must leave it open and in reach for the
  // next one.
  AtStall stall;
  for (const auto& [command, reason] : cases) {
    const Played played = stall.Play(fmt::format("# first\n{}\nwallet\n", command));
    CHECK(played.failure.c_str() == Contains(fmt::format("line 2, {}: ", command).c_str()));
    CHECK(played.failure.c_str() == Contains(reason));
    CHECK(played.output.find("> wallet") == std::string::npos);
  }
}

TEST_CASE("on a terminal a failure is shown and the session goes on") {
  // The last press comes after two failures, so its toast proves that the session went on.
  const Played played = Play("dance\npress break\npress tab id 1\n", {.isInteractive = true});
  CHECK(played.failure == "");
  CHECK(played.output.c_str() == Contains("there is no command"));
  CHECK(played.output.c_str() == Contains("  error     it broke\n"));
  CHECK(played.output.c_str() == Contains("tab 1"));
}

TEST_CASE("the whole log is shown only when it is asked for") {
  // The same command runs in both checks, so only the option can account for the difference.
  CHECK(Play("open Mail").output.find("[D] window factory") == std::string::npos);
  CHECK(Play("open Mail", {.isVerbose = true}).output.c_str() == Contains("[D] window factory"));
}

}  // namespace
}  // namespace game
