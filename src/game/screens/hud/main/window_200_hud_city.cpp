/*
 * Runs the buttons for building, the queues and the computer opponents' map, and the switch that
 * shows heroes on their camps. The switch is kept in the settings and handed on to the host, which
 * has to be told of each change. Two flags let the tutorial block building and the map; opening
 * the window sets both back. Using either button ends the guide step that pointed at it.
 */
#include "core/scenes.h"
#include "core/settings.h"
#include "core/text/localization.h"
#include "core/window_970_switch_scene_cloud.h"
#include "host/data_library.h"
#include "host/data_player.h"
#include "host/data_world_map.h"
#include "records/city/building_catalogue.h"
#include "screens/city/queues/window_949_build_queue_task.h"
#include "screens/hud/main/window_200_hud.h"
#include "shared/guide/guide_focus.h"

namespace game {
namespace {

using HostEvent = host::EVENT_TYPE;

constexpr const char* garrisonSwitch = "right_center/garrison_anim";
constexpr std::string_view garrisonSetting = "Show_Garrison_Hero";

// The heroes are shown until the player switches them off, as a missing setting reads as true.
bool ShowsGarrisonHeroes() { return Settings::getBool(PlayerKey(garrisonSetting), true); }

/// How many buildings can be built, as the tabs of the building list count them.
int64_t CountBuildingsToBuild() {
  int64_t count = 0;
  // Entries with a tab of 0 or less add nothing. Three entries on tabs 1, 0 and 2, each with 1 to
  // build, give 2.
  for (const CatalogueEntry& entry : GetBuildingCatalogue()) count += entry.tab > 0 ? entry.Buildable() : 0;
  return count;
}

class City final : public HudPart {
 public:
  explicit City(WindowBase& hud) : HudPart(hud) {
    if (IsInScene(host::SCENE_TYPE::SCENE_MAIN_CITY)) At(HudButton::Stages).Text("name_label", tr("loc_stage"));
    At(HudButton::Build).Show("reddot", false);  // its number stands alone
    OnHudButton(HudButton::Build, "jianzao", [this] { Build(); });
    OnHudButton(HudButton::Stages, "ditu", [this] { LeaveForStages(); });
    OnHudButton("right_center/queue_anim", "gongren", ToggleQueueOverview);
    OnHudButton(garrisonSwitch, "buzhen", [this] { SetShowGarrisonHeroes(!ShowsGarrisonHeroes()); });

    RedrawOn({EVENT_TYPE::e_event_type_on_hud_update, EVENT_TYPE::e_event_up_history_num,
              HostEvent::e_event_building_build_start, HostEvent::e_event_building_upgrade_complete});
    // Starting a new building and starting an upgrade are separate events with differently named
    // ids, but both lead to the same check.
    OnEvent<host::event_building_net_start_building>([](const auto& start) { CheckSpeedUpGuide(start.m_buildingId); });
    OnEvent<host::event_building_upgrade_start>([](const auto& start) { CheckSpeedUpGuide(start.m_lBuildingId); });
    OnEvent<host::event_trigger_action_set_world_map_button_enable>(
        [this](const auto& order) { enableWorldButton_ = order.m_worldButtonEnable; });
    OnEvent<host::event_trigger_action_set_building_button_enable>([this](const auto& order) {
      enableBuildButton_ = order.m_buildingButtonEnable;
      Redraw();
    });
  }

 private:
  void OnOpen() override {
    enableBuildButton_ = enableWorldButton_ = true;
    // The host keeps its own value, so the saved choice is passed to it at each opening.
    host::DataPlayer::SetShowGarrisonHero(ShowsGarrisonHeroes());
  }

  void UpdateUI() override {
    Skin(garrisonSwitch, ShowsGarrisonHeroes() ? "open" : "close");
    // One number for two things: new entries in the battle history plus new areas on the map.
    DrawHudCount(At(HudButton::Stages),
                 host::DataBattleHistory::GetnewHistoryNum() + host::DataWorldMap::GetNewAreaNum());
    DrawBuildCount();
  }

  /// The number also changes when a construction is cancelled, and when the tutorial ends.
  void OnSecond() override { DrawBuildCount(); }
  void DrawBuildCount() {
    // During the tutorial the count is taken as 0, which hides the number.
    const int64_t toBuild = host::DataPlayer::IsInGuideStatus() ? 0 : CountBuildingsToBuild();
    At(HudButton::Build).Show("amount", toBuild > 0);
    At(HudButton::Build).Text("amount", toBuild);
  }

  // Saves before redrawing, because UpdateUI reads the setting again to choose the skin of the
  // switch.
  void SetShowGarrisonHeroes(bool shows) {
    Settings::setBool(PlayerKey(garrisonSetting), shows);
    host::DataPlayer::SetShowGarrisonHero(shows);
    Redraw();
  }

  // The step is saved only when there was a focus to release, so a press outside the tutorial
  // records nothing.
  void FinishGuideStep() {
    if (OwnWindow().ReleaseGuideFocus(/*locksScreen=*/true)) host::DataCountRecord::saveGuideStepValue(1);
  }

  void Build() {
    if (!enableBuildButton_) return;
    FinishGuideStep();
    PushEvent(HostEvent::e_event_game_city_unselect_building);
    OpenWindow(WindowId::BuildingList);
  }

  void LeaveForStages() {
    if (!enableWorldButton_) return;
    // The callback runs later, when this part may be gone. Only the guide step uses the part, so
    // it alone is wrapped in WhileOpen; the change of scene follows in any case.
    OpenWindow(SwitchSceneCloudParams{.callBack = [finishStep = WhileOpen([this] { FinishGuideStep(); })] {
      finishStep();
      // Has to be set before the scene is entered, so that the map is brought up to date on this
      // visit.
      if (host::DataPlayer::IsInGuideStatus()) host::DataWorldMap::SetNeedUpdateWorldMap(true);
      EnterWorldMapScene();
    }});
  }

  bool enableBuildButton_ = true, enableWorldButton_ = true;  // by the tutorial
};

}  // namespace

std::shared_ptr<HudPart> MakeHudCity(WindowBase& hud) { return std::make_shared<City>(hud); }

}  // namespace game
