// Whether the random player finds what has been hidden for him. windows_test.cpp sets him on the game.
#include "core/logger.h"
#include "demo/app/random/mischief.h"
#include "demo/app/random/player.h"
#include "demo/app/random/texts.h"
#include "demo/app/server/answers.h"
#include "host/platform.h"
#include "host/small/world/scenes.h"
#include "protocol/module_24_shop.h"
#include "protocol/module_34_hero.h"
#include "records/player/data_resource.h"
#include "tests/support/screens.h"
#include "ui/host_window.h"

namespace game {
namespace {

using doctest::Contains;

/// Springs when one of its buttons is pressed after another. It stays until the moves are over.
struct Trap final : WindowBase {
  // Nothing sets `isArmed` back, so other buttons may be pressed between "arm" and "fire"; "fire"
  // alone does nothing. The shortest way to any spring is therefore two presses. The back key is
  // refused at first, so that the moves cannot simply leave the window before it has sprung.
  explicit Trap(const std::function<void(Trap&)>& spring) : WindowBase("trap.ani") {
    SetAcceptBackKey(false);
    OnButton("harmless", [] {});
    OnButton("arm", [this] { isArmed = true; });
    OnButton("fire", [this, spring] {
      if (isArmed) spring(*this);
    });
  }
  // One request for each second once a spring has made it restless: the 60 in an idle minute that
  // the case below expects.
  void OnSecond() override {
    if (isRestless) SendQuietly(Protocol2400{});
  }
  // With `isShut` set, the window stays open even after the back key is accepted.
  void GoBack() override {
    if (!isShut) WindowBase::GoBack();
  }
  // Only a single update longer than 30 seconds makes the back key work. Many short ones never add
  // up to it, since nothing is summed here.
  void OnUpdate(double elapsed) override {
    constexpr double longLeap = 30;  // the idle minute
    if (elapsed > longLeap) SetAcceptBackKey(true);
  }
  // Set by the "arm" button or by a spring, and never cleared here. Each trap starts with all of
  // them false.
  bool isArmed = false, isRestless = false, isShut = false;
};

// A started console whose output is dropped. `nowhere` has to stay in front of `console`, which is
// initialised with it.
struct Trapped {
  // A stream without a buffer fails at each write, and so swallows the text.
  std::ostream nowhere{nullptr};
  demo::Console console{nowhere, {.showsWindows = false}};
  Trapped() { REQUIRE(console.Start().value_or("") == ""); }

  // Opens a new trap alone in the main city, plays the plan on it and returns the outcome after
  // `Shorten`. The counts of commands in the tests are of that shortened way.
  demo::Outcome Play(const std::function<void(Trap&)>& spring, const demo::Plan& plan) {
    constexpr int64_t number = 9000;
    auto& factory = host::WindowFactory::callbackOnCreateWindow;
    // While the scene is entered, the factory yields no windows at all; `usual` keeps the real one
    // for later.
    const auto usual = std::exchange(factory, [&](int64_t) { return std::shared_ptr<host::ScriptLayer>(); });
    host::small::EnterScene(host::SCENE_TYPE::SCENE_MAIN_CITY);  // without its own windows, and the last trap
    // Whatever number is asked for, a trap comes. The lambda refers to `spring`, so it must not
    // stay installed after this call; the usual factory is put back as soon as the window is open,
    // and windows that the moves open are again the game's own.
    factory = [&](int64_t) { return HostWindow::Adopt(std::make_shared<Trap>(spring), WindowId{number}, false); };
    OpenWindow(WindowId{number});
    factory = usual;
    TakeErrors();
    return demo::Shorten(console, demo::PlayAtRandom(console, plan), demo::Patience::Endless);
  }
};

TEST_CASE_FIXTURE(Trapped, "the random player finds each kind of fault, and the shortest way to it") {
  // Thrown from a delayed call and not from the button's handler, so that it is the host that has
  // to catch it.
  const auto raiseToHost = [](Trap&) { host::platform::delay(0, [] { throw std::runtime_error("unguarded"); }); };
  // Packs one type of message and unpacks it as another. The result does not matter, only that the
  // mismatch is noticed.
  const auto readAnotherKind = [](Trap&) {
    host::pb::decodeAny<Protocol3404Reply>(host::pb::encodeAny(Protocol2402Reply{}));
  };
  const std::string markup(demo::markOfPlayers);
  // `fault` is only a part of the expected text. Two commands are "arm" and "fire"; the three
  // cases with a third command show their fault only after something more has happened, such as an
  // idle minute or an attempt to leave.
  const struct {
    std::function<void(Trap&)> spring;
    const char* fault;
    size_t commands;
  } cases[] = {
      {[](Trap&) { logger::error("it broke"); }, "the game has logged an error: it broke", 2},
      {raiseToHost, "the host caught an error", 2},
      {[](Trap&) { gResourceData.tokenCoin = -1; }, "the player has -1 tokens", 2},
      {[](Trap&) { host::GlobleFunc::AddWindowLoding(); }, "the screen is still blocked", 3},
      {[](Trap& trap) { trap.isRestless = true; }, "an idle minute has sent 60 requests", 3},
      {[](Trap& trap) { trap.isShut = true; }, "window 9000 cannot be left", 3},
      {[&](Trap& trap) { trap.Text("label", markup); }, "a mark that a player has written works in window 9000", 2},
      {readAnotherKind, "a message was read as another kind", 2},
  };
  for (const auto& [spring, fault, commands] : cases) {
    const demo::Outcome outcome = Play(spring, {.honestMoves = 30});
    CHECK(outcome.fault.c_str() == Contains(fault));
    // The message lists the commands, so that a wrong count shows which way was found.
    CHECK_MESSAGE(outcome.commands.size() == commands, fmt::to_string(fmt::join(outcome.commands, "; ")));
  }
}

// The spring is the same as in the first case above, where it is a fault. A server that sends
// spoiled data may well make the game log errors, so here the outcome must be empty.
TEST_CASE_FIXTURE(Trapped, "a logged error is no finding with a server that is not honest") {
  const demo::Plan mutating{.manner = demo::Manner::Mutating, .furtherMoves = 30};
  CHECK(Play([](Trap&) { logger::error("it broke"); }, mutating).fault == "");
}

// `std::abort` would end the test program if it ran in this process. The note must have left the
// copy before that, so it cannot be held back until the function returns.
TEST_CASE("a crash ends the copy alone, and is told with what came before and with names in its stack") {
  const demo::Ending ending = demo::RunInCopy([](const demo::Tell& tell) {
    tell("before");
    std::abort();
  });
  CHECK(ending.notes == std::vector<std::string>{"before"});
  CHECK(ending.crash.c_str() == Contains("Aborted"));
  CHECK(ending.details.c_str() == Contains("demo::RunInCopy"));
}

TEST_CASE_FIXTURE(Trapped, "a plan is played the same way every time") {
  const demo::Plan plan{.seed = 7,
                        .examples = demo::ExamplesOf(WindowId::ShopList),
                        .manner = demo::Manner::Inventing,
                        .furtherMoves = 25};
  const std::vector<std::string> commands = demo::PlayAtRandom(console, plan).commands;
  // Two empty or very short lists would be equal too, and prove nothing.
  CHECK(commands.size() > 20);
  CHECK(demo::PlayAtRandom(console, plan).commands == commands);
}

TEST_CASE_FIXTURE(Game, "a server that is ahead names unknown rows in front of the known ones, or in their place") {
  const auto& type = *demo::FindMessageType("Protocol3400Reply");
  const auto truth = demo::Json::parse(R"({"heroes": [{"heroId": 5, "modelId": 401, "skinId": 4011}]})");
  using Heroes = std::vector<std::array<bool, 3>>;  // whether each number is as it was
  // `Ahead` puts two rows before the true one, the first with only its model known, the second
  // with only its skin. `FarAhead` leaves no row whole: the last still has hero 5, but neither
  // model 401 nor skin 4011.
  const std::pair<demo::Manner, Heroes> cases[] = {
      {demo::Manner::Ahead, {{false, true, false}, {false, false, true}, {true, true, true}}},
      {demo::Manner::FarAhead, {{false, false, false}, {false, false, false}, {true, false, false}}},
  };
  for (const auto& [manner, expected] : cases) {
    // Built anew for each manner, because `Spoil` changes the answer in place.
    demo::Answer answer{.reply = demo::MessageFromJson(type, truth, {}, "")};
    demo::Mischief(manner, 1).Spoil(answer);
    Heroes heroes;
    for (const HeroRecord& hero : host::pb::decodeAny<Protocol3400Reply>(demo::Wrap(*answer.reply)).heroes)
      heroes.push_back({hero.heroId == 5, hero.modelId == 401, hero.skinId == 4011});
    CHECK(heroes == expected);
  }
}

TEST_CASE_FIXTURE(Game, "each server that is not honest has all its kinds of trouble") {
  const auto& type = *demo::FindMessageType("Protocol2402Reply");
  const auto truth = demo::Json::parse(R"({"award": {"items": [{"itemId": 1001, "count": 5}]}})");
  std::set<std::string> seen;
  for (const demo::Manner manner : {demo::Manner::Unreliable, demo::Manner::Mutating, demo::Manner::Inventing}) {
    // One for all the rounds, so that its draws go on; with the same seed in each round they would
    // begin again.
    demo::Mischief mischief(manner, 1);
    for (int time = 0; time < 1000; ++time) {
      demo::Answer answer{.reply = demo::MessageFromJson(type, truth, {}, "")};
      mischief.Spoil(answer);
      const auto reply = host::pb::decodeAny<Protocol2402Reply>(demo::Wrap(*answer.reply));
      const std::vector<ItemRecord> items = reply.award ? reply.award->items : std::vector<ItemRecord>();
      // The truth is one item, 1001, five times; each line tells one departure from it. "below 0"
      // and "huge" ask for the true id as well, so that an unknown id is not counted as a wrong
      // number.
      const std::pair<const char*, bool> troubles[] = {
          {"late", answer.delay > 0s},
          {"twice", answer.comesTwice},
          {"never", answer.isSilent},
          {"refused", answer.refusal.has_value()},
          {"cut off", answer.percentSent < 100},
          {"of another kind", answer.impostor != nullptr},
          {"empty", !reply.award},
          {"doubled", items.size() == 2 && items[0] == items[1] && items[0].count == 5},
          {"unknown id", !items.empty() && items[0].itemId > 1001},
          {"below 0", !items.empty() && items[0].itemId == 1001 && items[0].count < 0},
          {"huge", !items.empty() && items[0].itemId == 1001 && items[0].count >= INT32_MAX}};
      for (const auto& [name, isMet] : troubles) {
        if (isMet) seen.insert(fmt::format("{} {}", demo::NameOf(manner), name));
      }
    }
  }
  // Each of these has to come at least once in the 1000 answers of its manner. What else was seen
  // is not checked, so another trouble in `seen` fails nothing.
  for (const char* trouble :
       {"unreliable late", "unreliable twice", "unreliable never", "unreliable refused", "unreliable cut off",
        "unreliable empty", "unreliable of another kind", "mutating empty", "mutating doubled", "mutating unknown id",
        "mutating below 0", "mutating huge", "inventing unknown id", "inventing huge"}) {
    CHECK_MESSAGE(seen.contains(trouble), std::string(trouble));
  }
}

TEST_CASE_FIXTURE(Game, "made-up messages have players' marks where players write, and nowhere else") {
  // Shared by all 100 messages, while the forger is new for each, so that the messages can differ.
  demo::Dice dice(1);
  std::string written, others;
  for (int time = 0; time < 100; ++time) {
    const auto line = demo::NewMessage(*demo::FindMessageType("ChatSystemLine"));
    demo::Forger().MakeUp(*line, dice);
    // Fields are read by name through protobuf's reflection. `FindFieldByName` gives null for a
    // name that the message lacks, so these must follow any renaming.
    const auto* access = line->GetReflection();
    const auto& type = *line->GetDescriptor();
    others += access->GetString(*line, type.FindFieldByName("cfgId"));
    const auto* params = type.FindFieldByName("params");
    for (int index = 0; index < access->FieldSize(*line, params); ++index)
      written += access->GetRepeatedString(*line, params, index);
  }
  CHECK(written.find(demo::markOfPlayers) != written.npos);
  CHECK(others.find(demo::markOfPlayers) == others.npos);
}

}  // namespace
}  // namespace game
