// What the tutorial has the windows do. Where it points then is printed like everything else.
#include "core/events.h"
#include "demo/app/console.h"
#include "demo/app/words.h"
#include "host/event_classes.h"
#include "host/small/runtime.h"

namespace demo {
namespace {

using enum host::EVENT_TYPE;
using HidePart = host::event_trigger_action_hide_show_main_city_ui_by_part;

// A name to type and the event for it. std::function lets one table hold plain functions as well
// as the lambdas that carry an event type.
struct Target {
  std::string_view name;
  std::function<host::Event(int64_t number)> point;
};

// For events whose first field is the number. The braces refuse a narrowing conversion, so an
// event with a smaller integer field there does not compile.
template <class Focus> host::Event PointAt(int64_t number) { return game::MakeEvent(Focus{number}); }
// For events that need no more than their type: the number is accepted and ignored, so guide draw
// 5 does the same as guide draw.
auto PointAt(host::EVENT_TYPE event) {
  return [event](int64_t) { return host::Event::Make(event); };
}

// Must stand above commands, whose details call TargetNames while they are initialised: such
// objects of one file are initialised in the order of their definitions. Rows made from an event
// type ignore the number, rows made from the template put it into the event, and hide passes it as
// the part to hide.
const Target targets[] = {
    {"building-list", PointAt(e_event_trigger_action_focus_building_list_button)},
    {"world-map", PointAt(e_event_trigger_action_focus_world_map_button)},
    {"recruitment", PointAt(e_event_trigger_action_focus_hero_recruit_button)},
    {"task-book", PointAt(e_event_trigger_action_focus_hud_task_button)},
    {"draw", PointAt(e_event_trigger_action_focus_recruit_one_button)},
    {"recruitment-exit", PointAt(e_event_trigger_action_focus_recruit_close_button)},
    {"drawn", PointAt(e_event_trigger_action_focus_recruit_result_sure_button)},
    {"garrison-exit", PointAt(e_event_trigger_action_focus_garrison_close_button)},
    {"aircraft", PointAt(e_event_trigger_action_focus_air_command_fix_button)},
    {"level", PointAt(e_event_trigger_action_focus_pve_point_attack_button)},
    {"historic-level", PointAt(e_event_trigger_action_focus_history_point_attack_button)},
    {"hide", [](int64_t part) { return game::MakeEvent(HidePart{.m_iUIPartId = part, .m_bHide = true}); }},
    {"garrison-hero", PointAt<host::event_trigger_action_focus_garrison_hero>},
    {"building", PointAt<host::event_trigger_action_focus_building_in_building_list>},
    {"operation", PointAt<host::event_trigger_action_focus_building_operation_button>},
    {"soldier", PointAt<host::event_trigger_action_focus_soldier_in_soldier_list>},
    {"task", PointAt<host::event_trigger_action_focus_chapter_task_button>},
    {"battle-card", PointAt<host::event_trigger_action_focus_army_head>},
    {"battle-weapon", PointAt<host::event_trigger_action_focus_weapon_icon>},
};

std::vector<std::string> TargetNames() {
  std::vector<std::string> names;
  for (const Target& target : targets) names.emplace_back(target.name);
  return names;
}

void PointGuide(Console&, Arguments& arguments) {
  const std::string name = arguments.TakeWord("the target");
  const Target* target = std::ranges::find(targets, name, &Target::name);
  // Past this line target points into the table; its end must not be dereferenced.
  if (target == std::end(targets)) Fail("the tutorial points at {}", Enumerate(TargetNames()));
  // Without a number the target gets 1: guide garrison-hero is the same as guide garrison-hero 1,
  // and guide hide hides part 1.
  const int64_t number = arguments.IsEmpty() ? 1 : arguments.TakeNumber("its number");
  arguments.RequireEnd();
  host::small::RunTurn("the tutorial", [&] { host::EventManager::PushEvent_Immiditly(target->point(number)); });
}

const Commands commands = {
    {.name = "guide",
     .arguments = "TARGET [N]",
     .help = "the tutorial points at a button of an open window",
     .details = "guide draw\nguide garrison-hero 2\nThe targets are " + Enumerate(TargetNames()) + ".",
     .run = PointGuide,
     .acts = true},
};

}  // namespace
}  // namespace demo
