/*
 * Builds the main HUD window: picks its skin by scene, pins its regions to the screen edges and
 * creates the parts that draw and react. The scene is read once, in the constructor, so skin and
 * set of parts hold for the life of the window. Opening is passed on to the parts, while the
 * window itself turns tutorial and task events into a focus on one of its buttons.
 */
#include "screens/hud/main/window_200_hud.h"
#include <utility>
#include "core/config_model_group.h"
#include "core/scenes.h"
#include "host/anim_node.h"
#include "host/data_player.h"
#include "shared/guide/guide_focus.h"
#include "ui/screen_edges.h"

namespace game {
namespace {

using HostEvent = host::EVENT_TYPE;

/// By the numbers under which the tutorial hides and shows them.
constexpr std::pair<int64_t, const char*> guideRegions[] = {
    {0, "left_center"},       {2, "left_bottom"},       {3, "right_bottom"},        {104, HudButton::Build},
    {109, HudButton::Stages}, {111, HudButton::Heroes}, {112, HudButton::Alliance}, {113, HudButton::Bag},
    {114, "talk_di_left"},    {115, "talk_di_right"},   {116, "right_top"}};

/// The main buttons of the game. The window places its parts and lets the tutorial at them; all else is theirs.
class WindowHUD final : public WindowBase {
 public:
  WindowHUD() : WindowBase("ui_hud_200.ani") {
    LetTouchesThrough();
    HidesWithHud();
    if (IsInScene(host::SCENE_TYPE::SCENE_MAIN_CITY)) Skin("", "city_hud");
    if (IsInScene(host::SCENE_TYPE::SCENE_SLG_UNION)) Skin("", "slg_hud");
    PlaceAtEdges(*this, {"left_bottom", "right_bottom", "left_center", "right_center", "right_top"});

    parts = {
        MakeHudBelongings(*this),  MakeHudAlliance(*this), MakeHudCity(*this),        MakeHudActivityBar(*this),
        MakeHudCompetition(*this), MakeHudMarquee(*this),  MakeHudMapControls(*this), MakeHudSkipGuide(*this),
        MakeHudClock(*this),       MakeHudReturns(*this),
    };
    // Only the shared world map gets the march strip, so the layout needs its slider in that scene
    // alone.
    if (IsInScene(host::SCENE_TYPE::SCENE_SLG_UNION)) parts.push_back(MakeHudMarchStrip(*this));

    // A level and a day bring functions, buildings and events.
    RedrawOn({EVENT_TYPE::e_event_type_player_level_up, EVENT_TYPE::e_event_type_span_day_activity});
    OnEvent(HostEvent::e_event_maincity_scene_switch_head, EnterCity);
    ListenToTutorial();
    ListenToTasks();
  }

  // Empty on purpose of the override: a request to go back does nothing to the HUD.
  void GoBack() override {}

 private:
  void OnOpen() override { OpenHudParts(parts); }

  // Loads the icons of the player's nation before it announces the entry, so that whatever answers
  // the event can already use them.
  static void EnterCity() {
    const std::string_view nation = GetNationName(host::DataPlayer::GetNationType());
    host::NEAnimManager::useSpriteframesFromPath(fmt::format("ui_icon_{}", nation));
    PushEvent(HostEvent::e_event_trigger_event_enter_main_scene);
  }

  void ListenToTutorial() {
    // Returns a handler that looks the button up when the event fires, not when it is registered.
    // The names are constants, so the stored pointer stays valid.
    const auto focus = [this](const char* button) { return [this, button] { TakeGuideFocus(At(button)); }; };
    OnEvent(HostEvent::e_event_trigger_action_focus_building_list_button, focus(HudButton::Build));
    OnEvent(HostEvent::e_event_trigger_action_focus_world_map_button, focus(HudButton::Stages));
    OnEvent(HostEvent::e_event_trigger_action_focus_hero_recruit_button, focus(HudButton::Recruit));
    OnEvent<host::event_trigger_action_hide_show_main_city_ui_by_part>([this](const auto& order) {
      // An order for part 104 with m_bHide set hides "build_anim"; the same order without it shows
      // the button again. A number that is not in the table changes nothing.
      for (const auto& [partId, region] : guideRegions) {
        if (partId == order.m_iUIPartId) Show(region, !order.m_bHide);
      }
    });
  }

  /// Lets tasks point at buttons. Their arrow, unlike the tutorial's, leaves the other buttons to the player.
  void ListenToTasks() {
    // Direction and offset are copied into the handler, as this call is long over when a task
    // fires it.
    const auto point = [this](const char* button, int64_t direction, Offset offset = {}) {
      return [=, this] { FocusOneButton(At(button), direction, offset); };
    };
    OnEvent(EVENT_TYPE::e_event_type_task_focus_building_list_button, point(HudButton::Build, 1));
    OnEvent(EVENT_TYPE::e_event_type_task_focus_world_map_button, point(HudButton::Stages, 2));
    OnEvent(EVENT_TYPE::e_event_type_task_guide_commander, point(HudButton::Heroes, 0, {0, 22}));
  }
};

}  // namespace
REGISTER_WINDOW(HUD, WindowHUD);

}  // namespace game
