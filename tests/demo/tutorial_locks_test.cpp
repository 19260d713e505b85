// The tutorial locks the screen after a tap on what it points at, and the building menu while it points there: see
// "What time does to a screen" in the README. Its next step frees them; this is about the step that never comes.
#include "core/events.h"
#include "core/network.h"
#include "demo/app/examples.h"
#include "demo/app/screen.h"
#include "demo/app/server/answers.h"
#include "demo/app/server/messages.h"
#include "demo/app/view/buttons.h"
#include "demo/app/world_copy.h"
#include "host/event_classes.h"
#include "host/small/player.h"
#include "host/small/screen/input.h"
#include "host/small/screen/windows.h"
#include "tests/support/started_console.h"

namespace demo {
namespace {

namespace small = host::small;
using namespace std::chrono_literals;

/// What the host's guide can ask a window to point at. Nodes that it names by themselves lock nothing.
struct Pointing {
  // Completes the test's name and the message of a failure.
  std::string at;
  game::WindowId window;
  host::Event event;
  std::string first = "";   // a command that brings it on the screen
  std::string button = "";  // its type there, where the demo presses it elsewhere
};

// Pairs each event of the guide with the window that has to be open for it. An entry gives a
// command where opening the window is not enough to bring the target up, and a button type where
// TapFocus has to press the focused node itself.
std::vector<Pointing> AllPointings() {
  using enum host::EVENT_TYPE;
  using enum game::WindowId;
  using game::MakeEvent, host::Event;
  return {
      {"the building list", HUD, Event::Make(e_event_trigger_action_focus_building_list_button)},
      {"the world map", HUD, Event::Make(e_event_trigger_action_focus_world_map_button)},
      {"the recruitment", HUD, Event::Make(e_event_trigger_action_focus_hero_recruit_button)},
      {"the task book", TaskPreview, Event::Make(e_event_trigger_action_focus_hud_task_button)},
      {"a single draw", HeroesRecruit, Event::Make(e_event_trigger_action_focus_recruit_one_button)},
      {"the way out of the recruitment", HeroesRecruit, Event::Make(e_event_trigger_action_focus_recruit_close_button)},
      {"the results of a draw", HeroesReward, Event::Make(e_event_trigger_action_focus_recruit_result_sure_button)},
      {"the way out of a garrison", HeroGarrisonList, Event::Make(e_event_trigger_action_focus_garrison_close_button)},
      {"a hero for a garrison", HeroGarrisonList, MakeEvent(host::event_trigger_action_focus_garrison_hero{1})},
      {"a building to build", BuildingList, MakeEvent(host::event_trigger_action_focus_building_in_building_list{1}),
       "", "building"},
      {"an operation of a building", BuildingMenu,
       MakeEvent(host::event_trigger_action_focus_building_operation_button{1}), "tap building 10", "operation"},
      {"a soldier", AssemblyAreaArmyList, MakeEvent(host::event_trigger_action_focus_soldier_in_soldier_list{1})},
      {"a task", Task, MakeEvent(host::event_trigger_action_focus_chapter_task_button{1})},
      {"a card of the battle", BattleHud, MakeEvent(host::event_trigger_action_focus_army_head{0}), "", "hero"},
  };
}

// The cast is not checked: the window with this id must be open and must be the guide's layer.
host::GuideLayer& Guide() {
  auto& manager = host::WindowManager::GetCurrentWindowManager();
  return static_cast<host::GuideLayer&>(*manager.GetWindowByID(host::WINDOW_TYPE::LAYER_SCENE_TRIGGER));
}

// Delivers the event at once, inside a turn of its own, so its handlers are through when this
// returns.
void Send(const host::Event& event) {
  small::RunTurn("the guide", [&] { host::EventManager::PushEvent_Immiditly(event); });
}
void Send(host::EVENT_TYPE event) { Send(host::Event::Make(event)); }

/// Taps the button at which it points, or within that. False when none answers there.
bool TapFocus(const Pointing& pointing) {
  // Must not be null here: the node is used without a check, which is why TryWays first makes sure
  // that the guide points at something.
  const auto focus = Guide().getFocusButtonNode();
  if (!pointing.button.empty()) {
    small::PressButton(static_cast<host::NEAnimNode&>(*focus), pointing.button, 1);
    // PressButton is not asked whether a button answered; the tap counts if the guide no longer
    // points at anything.
    return !Guide().getFocusButtonNode();
  }
  const auto isFocused = [&](const ButtonPlace& place) {
    // The guide may point at the button itself, at its parent, or at a node for which the button
    // stands.
    return place.node == focus.get() || place.node->getParent() == focus.get() || place.standsFor == focus.get();
  };
  for (const auto& window : small::AllOpenWindows()) {
    for (const ButtonPlace& place : ListButtons(*window)) {
      if (!isFocused(place) || !place.takesTaps) continue;
      small::PressButton(*place.node, place.type, place.id.value_or(0));
      // Stops at the first button that fits: one tap is wanted, and it may have changed the
      // windows that these loops walk through.
      return true;
    }
  }
  return false;
}

struct Way {
  const char* name;
  // A plain function pointer, which the lambdas below can become because they capture nothing; so
  // the table can be constexpr.
  std::string (*walk)(Session& session, const Pointing& pointing);  // answers what stays locked
};

std::string FindLock() {
  if (Guide().isLockScreen()) return "the screen stays locked";
  // A locked menu is right as long as the guide still points at something, so it counts as a fault
  // once the focus is gone. The screen has no such excuse.
  if (!Guide().getFocusButtonNode() && small::bridge.isBuildingMenuLocked) return "the building menu stays locked";
  return "";
}

std::string TapWithServer(Session& session, const Pointing& pointing,
                          const std::function<void(const small::SentRequest& sent)>& server) {
  // Set before the tap, so that the tap's own request already meets this server. It is not put
  // back, since each way runs in a copy that ends with it.
  small::network.server = server;
  if (!TapFocus(pointing)) return "no button answers there";
  // Longer than the timeout of a request, so that one without an answer has been given up before
  // the locks are looked at.
  session.Wait(game::requestTimeout + 3s);
  return FindLock();
}

void Refuse(const small::SentRequest& sent) {
  const int64_t number = NumberOf(*Unwrap(sent.bytes)->GetDescriptor());
  // Refuses a moment later, not while the request is still being sent. The number is copied
  // because `sent` need not live that long.
  small::Schedule(1ms, [number] { small::DeliverRefusal(number, 1); });
}

constexpr Way ways[] = {
    {"skip it",
     [](Session&, const Pointing&) {
       Send(host::EVENT_TYPE::e_event_type_skip_guide);
       return FindLock();
     }},
    {"end it",
     [](Session&, const Pointing&) {
       Send(host::EVENT_TYPE::e_event_trigger_action_guide_end);
       return FindLock();
     }},
    {"tap and end it",
     [](Session& session, const Pointing& pointing) {
       // The result is not looked at: if no button answers, the two ways below report it.
       TapFocus(pointing);
       session.Settle();
       Send(host::EVENT_TYPE::e_event_trigger_action_guide_end);
       return FindLock();
     }},
    {"tap, and the server refuses",
     [](Session& session, const Pointing& pointing) { return TapWithServer(session, pointing, Refuse); }},
    {"tap, and no answer comes",
     [](Session& session, const Pointing& pointing) { return TapWithServer(session, pointing, [](const auto&) {}); }},
};

/// In a copy of the world, in which the example is open.
std::string TryWays(Session& session, const Pointing& pointing) {
  // Sent once, before the copies are made, so that each way starts from the same state with the
  // guide pointing.
  Send(pointing.event);
  if (!Guide().getFocusButtonNode()) return "it points at nothing";
  for (const Way& way : ways) {
    const Ending ending = RunInCopy([&](const Tell& tell) { tell(way.walk(session, pointing)); });
    const std::string lock = ending.LastWord();
    // The first way that leaves a lock ends the search; those after it are not tried.
    if (!lock.empty()) return fmt::format("{}: {}", way.name, lock);
  }
  return "";
}

void TryPointing(const Pointing& pointing) {
  Console& console = StartedConsole();
  const Example example = ExamplesOf(pointing.window).front();
  const Ending ending = RunInCopy([&](const Tell& tell) {
    console.session.hasRealFrames = false;
    Open(example);
    console.session.Settle();
    // Comes after the window has settled, since the command works on what the window shows, like
    // "tap building 10" before the menu's operation.
    if (!pointing.first.empty()) console.PlayLine(pointing.first);
    // Set once the window is open and before the guide's event is sent, so the example opens as it
    // does outside the tutorial.
    small::player.isInGuide = true;
    tell(TryWays(console.session, pointing));
  });
  const std::string fault = ending.LastWord();
  CHECK_MESSAGE(fault.empty(), "./run, then: open ", static_cast<int>(pointing.window), " ", example.name, "; ",
                pointing.first, "; let the tutorial point at ", pointing.at, ", ", fault, "\n", ending.details);
}

[[maybe_unused]] const bool areListed = ListsTests([](const AddTest& add) {
  if (IsSanitized()) return;  // it looks for faults of meaning, and takes many minutes there
  for (const Pointing& pointing : AllPointings()) {
    // The lambda copies the pointing, because the list from AllPointings is gone when the test
    // runs.
    add(__FILE__, fmt::format("nothing stays locked after the tutorial has pointed at {}", pointing.at),
        [=] { TryPointing(pointing); });
  }
});

}  // namespace
}  // namespace demo
