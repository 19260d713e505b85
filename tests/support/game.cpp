/*
 * Starts the game layer afresh for each test and plays the server for it. Requests wait in the
 * host's queue until TakeRequest removes one. Delivered events are kept twice, in the host's own
 * list and in `seen`, which a listener added by the constructor fills; ForgetEvents has to empty
 * both.
 */
#include "tests/support/game.h"
#include "core/text/stringutils.h"
#include "host/small/td.h"
#include "host/small/world/scenes.h"
#include "host/windows.h"
#include "startup.h"
#include "tests/support/screens.h"

namespace game {
namespace {

/// With what they have carried, which the host itself lets go.
struct SeenEvents {
  std::vector<host::Event> all;
};
SeenEvents& seen = host::small::NewState<SeenEvents>();

// The number is the rest of the type's name: "Protocol2402" gives 2402. std::size counts the
// closing zero of the literal, hence the - 1.
int64_t NumberOf(const host::small::SentRequest& request) {
  return ToNumber(host::pb::TypeNameOf(request.bytes).substr(std::size("Protocol") - 1));
}

}  // namespace

Game::Game() {
  host::small::Reset();
  host::small::ProvideSchemaTables();
  host::WindowFactory::callbackOnCreateWindow = nullptr;
  GameLayer::main();
  host::small::player.id = playerId;
  host::GameScriptHandler::callbackOnGameCityInit = nullptr;
  host::small::EnterScene(host::SCENE_TYPE::SCENE_MAIN_CITY);

  GameLayer::atStartup();
  host::GameScriptHandler::callbackOnGameInit();
  LoadSchemas();
  // It wraps the window factory that is set at this moment, so it must come after the startup
  // calls above.
  InstallStandIns();
  host::small::events.listeners.push_back([](const host::Event& event) { seen.all.push_back(event); });
}

Game::~Game() {
  // Read before the reset. FAIL_CHECK goes on after a failure, so every error is reported and the
  // cleanup still runs.
  for (const std::string& error : TakeErrors()) FAIL_CHECK("logged: ", error);
  host::small::Reset();
  ResetAll();
}

Numbers WaitingRequests() {
  Numbers numbers;
  for (const auto& request : host::small::network.waiting) numbers.push_back(NumberOf(request));
  return numbers;
}

host::small::SentRequest TakeRequest(int64_t number) {
  auto& waiting = host::small::network.waiting;
  const auto found = std::ranges::find(waiting, number, NumberOf);
  const bool wasSent = found != waiting.end();
  // This throws when nothing was found, so the end iterator is never read below.
  REQUIRE_MESSAGE(wasSent, "Protocol", number, " was not sent");
  // A copy, because erase() destroys the element.
  const host::small::SentRequest request = *found;
  waiting.erase(found);
  return request;
}

void Wait(milliseconds time) {
  if (time > 0ms)
    host::small::Advance(time);
  else
    host::small::Settle();
}

bool IsScreenBlocked() { return host::small::indicator.count > 0; }

int64_t CountEvents(EventId event) { return std::ranges::count(seen.all, event.number, &host::Event::m_Event); }

// Repeats stay: if A, C, A were delivered, asking for A and B gives A, A.
Events EventsAmong(const Events& events) {
  Events found;
  // `seen` has an event only after those that a window pushes in answer to it.
  for (const host::Event& event : host::small::events.delivered) {
    if (std::ranges::count(events, EventId(event.m_Event)) > 0) found.emplace_back(event.m_Event);
  }
  return found;
}

void ForgetEvents() {
  seen.all.clear();
  host::small::events.delivered.clear();
}

// The pointer leads into `seen.all`, so it holds only until another event arrives or
// ForgetEvents() is called.
const host::Event* FindLastEvent(EventId event) {
  const auto found = std::ranges::find(seen.all.rbegin(), seen.all.rend(), event.number, &host::Event::m_Event);
  return found == seen.all.rend() ? nullptr : &*found;
}

}  // namespace game
