/*
 * Runs a HUD button that opens the troop setting, or the team formation in the union scene. The
 * time of the last recovery is the state that the label and the red dot share. Opening, fetching
 * and the troop events go through Refresh, which works that time out before it redraws. The tick
 * of each second refreshes only once that time has passed, and otherwise just updates the dot.
 */
#include "core/network.h"
#include "core/scenes.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "host/data_player.h"
#include "host/event_classes.h"
#include "records/army/data_elite_army.h"
#include "records/army/data_embattle.h"
#include "records/army/window_899_player_info_embattle.h"
#include "records/player/data_function_unlock.h"
#include "screens/worldmap/marches/window_623_slg_team_formation.h"
#include "ui/controls/countdown.h"
#include "ui/window.h"

namespace game {
namespace {

using enum host::SCENE_TYPE;

/// When the last of those who attack from the city is well again; 0 when all are.
milliseconds GetLastRecovery() {
  // The later end wins: heroes well at 100 s and an elite troop at 160 s give 160 s. Without a
  // wounded elite troop the heroes' end stands alone.
  const milliseconds heroes = GetHealingEnd(EmBattleType::Camp);
  const int64_t eliteId = gEliteArmyData.eliteGarrison.atkEliteId;
  const WoundedHeroRecord* elite = eliteId > 0 ? GetEliteArmyWoundedDataById(eliteId) : nullptr;
  return elite ? std::max<milliseconds>(heroes, elite->startAt + elite->duration) : heroes;
}

void FetchUnknownLineups() {
  // Sends nothing while the arena is locked or when its line-ups are already here.
  if (IsFuncOpen(FUNC_UNLOCK_TYPE::heroArena) && !gEmbattleData.isRequestHeroArenaFormation) RequestArenaList();
}

void OpenTroopSetting() {
  // A tap during the guide does nothing.
  if (host::DataPlayer::IsInGuideStatus()) return;
  if (IsInScene(SCENE_SLG_UNION)) return OpenWindow(SLGTeamFormationParams{.teamIdx = 1});
  // Without the arena's line-ups, the city's troops can still be set.
  AfterRequestsOf("the troop setting", FetchUnknownLineups, [] { OpenEmbattleWindow(); });
}

/// The HUD's button of the troop setting. While attackers are wounded, its label counts down to their recovery.
class WindowEmbattleEntrance final : public WindowBase {
 public:
  WindowEmbattleEntrance() : WindowBase("ui_hud_btn_upper_common.ani") {
    using enum EVENT_TYPE;
    LetTouchesThrough();
    HidesWithHud();
    Play("", "enter");
    Skin("", IsInScene(SCENE_SLG_UNION) ? "slg" : IsInScene(SCENE_WORLD_MAP) ? "map" : "hud");
    Place("right_center", {GetSafeAreaSize().width / 2 - 1, 0});

    Row(At("arraying_anim"), *this).OnButton("buzhen", OpenTroopSetting);
    OnEvent<host::event_trigger_action_hide_show_main_city_ui_by_part>([this](const auto& order) {
      constexpr int64_t ownPart = 3;
      if (order.m_iUIPartId == ownPart) Show("arraying_anim", !order.m_bHide);
    });
    for (const EventId event :
         {e_event_type_player_garrison_update, e_event_type_hero_wound_refresh, e_event_type_embattle_red_point_refresh,
          e_event_type_elite_army_heal_success, e_event_type_elite_army_wound_refresh}) {
      // A plain redraw would not do, as it would count down to the old recovery time.
      OnEvent(event, [this] { Refresh(); });
    }
  }

 private:
  void OnOpen() override { Refresh(); }
  void Fetch() override { Refresh(); }

  void OnSecond() override {
    // The first test matters: 0 means that nobody is wounded, and it would otherwise count as a
    // time long past and refresh every second.
    if (recovery_ > 0ms && recovery_ <= timeutils::ServerTime()) Refresh();
    DrawDot();
  }

  void Refresh() {
    // Comes before the recovery is worked out, so that wounds which have already ended do not
    // count.
    DropHealedWounds();
    recovery_ = GetLastRecovery();
    Redraw();
  }

  void UpdateUI() override {
    const View label = At("arraying_anim/name_label2");
    if (IsSomebodyWounded())
      ShowTimeLeft(*this, label, {.end = recovery_});
    else
      label.Text("", tr("loc_troops_setting"));
    DrawDot();
  }

  /// Camps and barracks change in many windows, and with time.
  void DrawDot() {
    // The dot never shows in the union scene. Elsewhere a wound, the camps or the barracks are
    // each reason enough.
    Show("arraying_anim/reddot",
         !IsInScene(SCENE_SLG_UNION) &&
             (IsSomebodyWounded() || CheckEmbattleHeroRedState(EmBattleType::Camp) || CheckEmbattleBarrackRedState()));
  }
  bool IsSomebodyWounded() const { return recovery_ > 0ms; }

  milliseconds recovery_{};
};

}  // namespace

REGISTER_WINDOW(EmbattleEntrance, WindowEmbattleEntrance);

}  // namespace game
