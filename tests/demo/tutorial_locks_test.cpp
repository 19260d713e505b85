// The tutorial locks the screen after a tap on what it points at, and the building menu while it points there: see
// "What time does to a screen". Its next step frees them; this is about the step that never comes.
#include "core/events.h"
#include "core/network.h"
#include "demo/app/screen.h"
#include "demo/app/server/answers.h"
#include "demo/app/server/messages.h"
#include "demo/app/view/buttons.h"
#include "host/event_classes.h"
#include "host/small/player.h"
#include "host/small/screen/input.h"
#include "host/small/screen/windows.h"
#include "tests/demo/sweep.h"

namespace demo {
namespace {

namespace small = host::small;
using namespace std::chrono_literals;

struct Pointing {
  std::string name;
  host::Event event;
};

template <class... Carried> void AddFirstPlaces(std::vector<Pointing>& all, const char* name, Carried... carried) {
  (all.push_back({name, game::MakeEvent(carried)}), ...);
}

/// All that the host's guide asks for by itself; a node of the layout can be anything, and locks nothing.
std::vector<Pointing> AllPointings() {
  using enum host::EVENT_TYPE;
  std::vector<Pointing> all;
  const std::pair<const char*, host::EVENT_TYPE> buttons[] = {
      {"the air command's repair", e_event_trigger_action_focus_air_command_fix_button},
      {"the building list", e_event_trigger_action_focus_building_list_button},
      {"the way out of the garrison", e_event_trigger_action_focus_garrison_close_button},
      {"the recruitment", e_event_trigger_action_focus_hero_recruit_button},
      {"the attack on a historical point", e_event_trigger_action_focus_history_point_attack_button},
      {"the task book", e_event_trigger_action_focus_hud_task_button},
      {"the attack on a point", e_event_trigger_action_focus_pve_point_attack_button},
      {"the way out of the recruitment", e_event_trigger_action_focus_recruit_close_button},
      {"a single draw", e_event_trigger_action_focus_recruit_one_button},
      {"the results of a draw", e_event_trigger_action_focus_recruit_result_sure_button},
      {"the attack on the world map", e_event_trigger_action_focus_world_map_attack_button},
      {"the world map", e_event_trigger_action_focus_world_map_button}};
  for (const auto& [name, event] : buttons) all.push_back({name, host::Event::Make(event)});
  using namespace host;
  AddFirstPlaces(all, "a building in the list", event_trigger_action_focus_building_in_building_list{1});
  AddFirstPlaces(all, "a soldier", event_trigger_action_focus_soldier_in_soldier_list{1});
  AddFirstPlaces(all, "a chapter's task", event_trigger_action_focus_chapter_task_button{1});
  AddFirstPlaces(all, "a hero for the garrison", event_trigger_action_focus_garrison_hero{0},
                 event_trigger_action_focus_garrison_hero{1});
  AddFirstPlaces(all, "the building menu", event_trigger_action_focus_building_operation_button{1},
                 event_trigger_action_focus_building_operation_button{2});
  AddFirstPlaces(all, "a card of the battle", event_trigger_action_focus_army_head{1});
  AddFirstPlaces(all, "a weapon of the battle", event_trigger_action_focus_weapon_icon{1});
  return all;
}

host::GuideLayer& Guide() {
  auto& manager = host::WindowManager::GetCurrentWindowManager();
  return static_cast<host::GuideLayer&>(*manager.GetWindowByID(host::WINDOW_TYPE::LAYER_SCENE_TRIGGER));
}

void Send(const host::Event& event) {
  small::RunTurn("the guide", [&] { host::EventManager::PushEvent_Immiditly(event); });
}
void Send(host::EVENT_TYPE event) { Send(host::Event::Make(event)); }

/// The button at which it points, or within that.
void TapFocus() {
  const auto focus = Guide().getFocusButtonNode();
  const auto isFocused = [&](const ButtonPlace& place) {
    return place.node == focus.get() || place.node->getParent() == focus.get() || place.standsFor == focus.get();
  };
  for (const auto& window : small::OpenWindows()) {
    for (const ButtonPlace& place : ListButtons(*window)) {
      if (isFocused(place) && place.takesTaps) {
        small::PressButton(*place.node, place.type, place.id.value_or(0));
        return;
      }
    }
  }
}

/// Answers whether the tutorial has reason to go on: it waits for what a tap without a request has led to.
struct Way {
  const char* name;
  bool (*walk)(Session& session);
};

bool TapWithServer(Session& session, const std::function<void(const small::SentRequest& sent)>& server) {
  bool hasAsked = false;
  small::network.server = [&](const small::SentRequest& sent) {
    hasAsked = true;
    server(sent);
  };
  TapFocus();
  session.Wait(game::requestTimeout + 3s);
  return !hasAsked;
}

void Refuse(const small::SentRequest& sent) {
  const int64_t number = NumberOf(*Unwrap(sent.bytes)->GetDescriptor());
  small::Schedule(1ms, [number] { small::DeliverRefusal(number, 1); });
}

constexpr Way ways[] = {
    {"skip it",
     [](Session&) {
       Send(host::EVENT_TYPE::e_event_type_skip_guide);
       return false;
     }},
    {"end it",
     [](Session&) {
       Send(host::EVENT_TYPE::e_event_trigger_action_guide_end);
       return false;
     }},
    {"tap and end it",
     [](Session& session) {
       TapFocus();
       session.Settle();
       Send(host::EVENT_TYPE::e_event_trigger_action_guide_end);
       return false;
     }},
    {"tap, and the server refuses", [](Session& session) { return TapWithServer(session, Refuse); }},
    {"tap, and no answer comes", [](Session& session) { return TapWithServer(session, [](const auto&) {}); }},
};

std::string FindLock() {
  if (Guide().isLockScreen()) return "the screen stays locked";
  if (!Guide().getFocusButtonNode() && small::bridge.isBuildingMenuLocked) return "the building menu stays locked";
  return "";
}

std::string TryPointing(Console& console, const Pointing& pointing) {
  for (const Way& way : ways) {
    const Ending ending = RunInCopy([&](const Tell& tell) {
      Send(pointing.event);
      const bool goesOn = way.walk(console.session);
      tell(goesOn ? "" : FindLock());
    });
    const std::string lock = ending.notes.empty() ? ending.crash : ending.notes.front();
    if (!lock.empty()) return fmt::format("let the tutorial point at {}, {}: {}", pointing.name, way.name, lock);
  }
  return "";
}

bool PointsInto(const Example& example) {
  const auto focus = Guide().getFocusButtonNode();
  const auto window =
      host::WindowManager::GetCurrentWindowManager().GetWindowByID(static_cast<int64_t>(example.window));
  const host::engine::Node* node = focus.get();
  while (node && node != window.get()) node = node->getParent();
  return node != nullptr;
}

std::string TryTutorial(Console& console, const Example& example) {
  static const std::vector<Pointing> all = AllPointings();
  small::player.isInGuide = true;
  for (const Pointing& pointing : all) {
    Send(pointing.event);
    const bool isPossible = PointsInto(example);
    Send(host::EVENT_TYPE::e_event_trigger_action_guide_end);
    Guide().cleanFocusState();
    if (!isPossible) continue;
    if (std::string fault = TryPointing(console, pointing); !fault.empty()) return fault;
  }
  return "";
}

[[maybe_unused]] const bool areListed =
    ListsTests([](const AddTest& add) { AddSweep(add, __FILE__, "stays locked by no tutorial", TryTutorial); });

}  // namespace
}  // namespace demo
