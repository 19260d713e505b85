/*
 * Starts battles through the game's own requests and steers them by events that it feeds to the
 * host. Whatever has to wait for a later moment goes through OnNext, which holds an action until
 * one awaited event and then hands it to the host to run after the callback. The scene and battle
 * hooks are built on that, and the tutorial on them.
 */
#include "demo/app/battles.h"
#include <nlohmann/json.hpp>
#include <utility>
#include "core/scenes.h"
#include "core/tables.h"
#include "host/event_classes.h"
#include "host/game_script_handler.h"
#include "host/small/world/battle.h"
#include "host/small/world/scenes.h"
#include "records/arena/data_hero_arena.h"
#include "records/modes/data_expedition.h"
#include "tables/ct_expedition_information.h"

namespace demo {
namespace {

using namespace game;
using enum host::EVENT_TYPE;
namespace small = host::small;

/// After the delivery, as the host's own guide would.
void OnNext(host::EVENT_TYPE awaited, Action run) {
  // The listener stays in the list; emptying the action is what makes it run only once. It sits
  // behind a shared pointer so that the const lambda can empty it and copies of the lambda see
  // that it is gone.
  small::events.listeners.push_back([awaited, waiting = std::make_shared<Action>(std::move(run))](const auto& event) {
    if (event.Is(awaited) && *waiting) small::AfterCallback(std::exchange(*waiting, {}));
  });
}

void GuideTheAttack() {
  PushEvent(e_event_trigger_action_set_battle_to_guide_mode);
  PushEvent(e_event_trigger_event_enter_battle);
  PushEvent(host::event_trigger_action_add_attack_unit_at_point{.m_armyIndex = 1, .m_placePos = {10, 12}});
  PushEvent(host::event_trigger_action_add_attack_unit_at_point{.m_armyIndex = 2, .m_placePos = {14, 10}});
  PushEvent(host::event_use_support_weapon{.m_nWeaponID = 1, .m_posTargetPos = {.x = 20, .z = 20}});
  // Good for one end only, so each guided battle has to subscribe anew.
  OnNext(host::event_trigger_event_battle_end::event, [] { PushEvent(e_event_trigger_action_do_battle_end); });
}

}  // namespace

void ProvideBattleScript() {
  // Counted in ticks, 30 to the second. Full energy thus takes 120 ticks, or four seconds.
  constexpr int64_t twoSeconds = 60;
  constexpr int64_t heavyTank = 510, rocketBattery = 511;  // models of demo/army/
  small::battleScript.ticksBetweenBlows = twoSeconds;
  small::battleScript.ticksToFullEnergy = 2 * twoSeconds;
  small::battleScript.levels["zhucheng_defend"].level.unitSettings = {
      {.num = 3, .groupID = heavyTank, .sourceBuildingID = 901, .level = 1},
      {.num = 2, .groupID = rocketBattery, .sourceBuildingID = 902, .level = 1}};
}

void ChallengeFirstRival(Action onChallenged) {
  RequestHeroArenaData();
  // The rival is picked inside the callback, because the offer is to be read after the refresh and
  // not when the request is made. The lambda copies onChallenged, which would otherwise be gone by
  // then.
  RequestHeroArenaRefreshRival(
      [=] { RequestHeroArenaChallengeRival(gHeroArenaData.offeredRivals.at(0), onChallenged); });
}

void FightExpeditionLevel(int64_t levelId) {
  // Stored before the request goes out, so that it is in place when the reply is handled.
  gExpeditionData.curExpeditionType = Table<ct_expedition_information>().at(levelId).type;
  RequestExpeditionStartBattle(levelId);
}

void FightCityAs(int64_t pvpType) {
  SendBattleStart(Protocol1506{}, [pvpType](const Protocol1506Reply& reply) {
    BattleStart start = ToBattleStart({BattleMode::PVP, pvpType}, GetCityLevelName(reply.enemyPlayer->nation), reply);
    nlohmann::json configuration = nlohmann::json::parse(start.battleJson.text.value());
    // The type has to go in twice: into the kind above and into the configuration's text, which is
    // parsed, changed and written back before the launch.
    configuration["pvpType"] = pvpType;
    start.battleJson.text = configuration.dump();
    LaunchBattle(std::move(start));
  });
}

void PlayTutorialBattle() {
  // Subscribes first, since a listener misses an event that is raised before it is added.
  OnEnteringBattle(GuideTheAttack);
  host::GameScriptHandler::callbackOnFirstBattle();
}

void EndBattleWith(int64_t stars) {
  constexpr double allStars = 3;
  const auto battle = host::SceneManager::GetCurScene()->GetGameBattle();
  if (!battle) return;
  small::Emit(*battle, "on_battle_start");  // before that, an expedition counts no stars
  // The state and the events carry the same rate: 2 stars give 2 / 3, and 3 give 1.
  const double rate = host::BattleWorld::State::Of(*battle).destroyRate = static_cast<double>(stars) / allStars;
  small::Emit(*battle, "on_update_team_status_done", {{"destroy_rate", rate}});
  if (stars > 0) small::Emit(*battle, "on_add_star_destroy_hq_done", {{"stars", stars}, {"destroy_rate", rate}});
  small::EndBattle(*battle, stars > 0);
}

void OnEnteringScene(Action run) { OnNext(e_event_scene_enter, std::move(run)); }

void OnEnteringBattle(Action run) {
  // The next scene uses up the wait, whichever it is. If the city comes first, the action is
  // dropped and does not run in a later battle.
  OnEnteringScene([run = std::move(run)] {
    if (IsInScene(host::SCENE_TYPE::SCENE_BATTLE) && host::SceneManager::GetCurScene()->GetGameBattle()) run();
  });
}

}  // namespace demo
