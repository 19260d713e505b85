/*
 * Turns the events that say where the player has come from into the window he should find open
 * again. The part keeps no state: its constructor ties each event to an opener once, and whatever
 * a handler needs travels inside the event. Openers that may follow a replay are given an action
 * to run afterwards, and that action pushes one more event for the reports.
 */
#include "records/alliance/data_corps_battle.h"
#include "records/alliance/data_corps_rally.h"
#include "records/arena/data_hero_arena.h"
#include "records/army/window_899_player_info_embattle.h"
#include "records/battle/data_battle.h"
#include "records/modes/data_expedition.h"
#include "records/modes/data_ore.h"
#include "screens/alliance/rally/rally_openers.h"
#include "screens/arena/heroes/hero_arena_openers.h"
#include "screens/arena/season/season_openers.h"
#include "screens/battle/instances/instance_openers.h"
#include "screens/events/activity_openers.h"
#include "screens/hud/main/window_200_hud.h"
#include "shared/guide/guide_focus.h"

namespace game {
namespace {

using enum EVENT_TYPE;

/// Who comes back from a replay is shown the reports again, once their window is there.
Action ReopeningLog(bool isReplayBack) {
  // The flag is copied, so the action can outlive the event. For false it is still a callable
  // action that does nothing, which spares the callers a test.
  return [isReplayBack] {
    if (isReplayBack) PushEvent(e_event_type_replay_finish_openlog);
  };
}

Action OpeningEvent(int64_t activityType) {
  // The id is copied because the handler runs long after the constructor that asked for it has
  // returned.
  return [activityType] { OpenActivityMainView({.activityType = activityType}); };
}

void ReturnToArena(const HeroArenaBattleBack& back) {
  // A replay is looked at first, and isContinueChallenge then plays no part.
  if (back.isReplayBack) return RequestOpenHeroArenaWindow(ReopeningLog(true));
  OpenHeroArenaWindow(back.isContinueChallenge);
}

void ReturnToFormations(const ShowEmbattleWindow& back) {
  // A model id of 0 or less means that no new building is waiting, and the formations open
  // instead.
  back.newBuildingModelId > 0 ? GuideToBuild(back.newBuildingModelId) : OpenEmbattleWindow();
}

void ReturnFromVisit(const VisitBackOpenWindow& back) {
  // An empty windowId is unequal to HeroArena and fails the next test too, so nothing opens.
  if (back.windowId == WindowId::HeroArena) return OpenHeroArenaWindow();
  if (back.windowId) OpenWindow(*back.windowId);
}

class Returns final : public HudPart {
 public:
  explicit Returns(WindowBase& hud) : HudPart(hud) {
    constexpr int64_t woodenStake = 2;  // row of ct_instance_list
    OnEvent<ShowSeasonWindow>([](const auto& back) { OpenPvpUI(ReopeningLog(back.isReplayBack)); });
    OnEvent<OreMainWindow>([](const auto& back) { OpenOreMainWindow(ReopeningLog(back.isReplayBack)); });
    OnEvent<HeroArenaBattleBack>(ReturnToArena);
    OnEvent<ShowEmbattleWindow>(ReturnToFormations);
    OnEvent<VisitBackOpenWindow>(ReturnFromVisit);
    OnEvent<JumpSceneBack>([](const auto& back) {
      if (back.callback) back.callback();
    });
    OnEvent(e_event_type_city_layout_window, [] { OpenWindow(WindowId::CityLayoutChange); });
    OnEvent(e_event_type_instance_boss_window, [] { OpenInstanceList(woodenStake); });
    OnEvent(e_event_type_show_warlord_detail_window, OpenWarLordUI);
    OnEvent(e_event_type_show_corps_battle_main_window, [] { OpenCorpsBattleMainWindow(); });
    // The chapter event is passed on as the callback of the request, not pushed beside it.
    OnEvent(e_event_type_expedition_main_window,
            [] { RequestOpenExpedition([] { PushEvent(e_event_type_expedition_chapter_window); }); });
    OnEvent(e_event_type_gve_rally_battle_end_open_rally_map, OpenRallyMapWindowFromBattle);
    // OpeningEvent runs here, once, and the handler it returns is what gets registered.
    OnEvent(e_event_type_activity_boss_window, OpeningEvent(ActivityType::bossChallenge));
    OnEvent(e_event_type_corps_card_window, OpeningEvent(ActivityType::rockoverBattle));
    OnEvent(e_event_type_corps_battle4_window, OpeningEvent(ActivityType::corpsBattle4));
  }
};

}  // namespace

std::shared_ptr<HudPart> MakeHudReturns(WindowBase& hud) { return std::make_shared<Returns>(hud); }

}  // namespace game
