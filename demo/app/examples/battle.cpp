// A battle's windows are reached through a battle, as only that leads out of them again.
#include "host/small/world/battle.h"
#include "core/scenes.h"
#include "demo/app/battles.h"
#include "demo/app/examples.h"
#include "host/event_classes.h"
#include "host/small/world/world_map.h"
#include "records/arena/data_hero_arena.h"
#include "records/battle/data_battle.h"
#include "records/battle/data_battle_report.h"
#include "records/modes/data_expedition.h"
#include "screens/army/formation/window_211_battle_hero_army.h"
#include "screens/battle/instances/instance_openers.h"
#include "screens/battle/instances/window_914_wooden_stake.h"
#include "screens/modes/expedition/windows_expedition.h"
#include "shared/battles/window_916_battle_leave_message.h"
#include "ui/view.h"

namespace demo {
namespace {

using namespace game;
using namespace BattlePvpType;
namespace small = host::small;

// The level decides which HUD its battle is listed under: 204 leads to BattleHud and 108 to
// HeroArenaBattleHud.
constexpr int64_t heroLevel = 108, troopLevel = 204;  // of the expedition

void FightWarlord() { RequestPveStartBattle({.pveType = BattlePveType::WarLord, .passId = 3}); }
void FightStake() { RequestPveStartBattle({.pveType = BattlePveType::InstanceBoss}); }
// The start of the fight is handed over as the step that follows the challenge. The HeroArenaVS
// example uses the same function with another step, which opens a window instead.
void FightInArena() { ChallengeFirstRival(RequestHeroArenaStartFight); }
// bind_front stores the type and starts nothing. The fight begins when the returned action is
// called, so the result can also be wrapped in Ends.
Action Against(int64_t pvpType) { return std::bind_front(FightCityAs, pvpType); }
Action InExpedition(int64_t levelId) { return std::bind_front(FightExpeditionLevel, levelId); }

/// The player's first hero and first squad are sent in and fall, so that there are losses to show.
void SufferLosses() {
  constexpr double fatal = 1e9;
  // The current scene must already be a battle with its game battle made, as both are used without
  // a check. That is why this is run from OnEnteringBattle and not right after a fight is
  // requested.
  const auto battle = host::SceneManager::GetCurScene()->GetGameBattle();
  // Both lists belong to the attacking side. Each unit found in them is hit, so the losses grow
  // with the number of units sent in by then.
  for (const auto list : {small::BattleList::AttackerHeroes, small::BattleList::AttackerSquads}) {
    for (host::BattleEntity* attacker : host::BattleWorld::State::Of(*battle).lists[list]) {
      PushEvent(host::event_scene_clicked{.m_posClick = {30, 30}});
      small::Damage(*battle, *attacker, fatal);
    }
  }
}

// Turns an action that starts a fight into one that also ends it. Ends(FightWarlord, 2) sets the
// hook, starts the fight, and on entering lets the attackers fall and ends the battle with 2
// stars. Zero stars serve as the defeat.
Action Ends(Action fight, int64_t stars) {
  return [=] {
    // Losses come before the end, because the result is to show them.
    OnEnteringBattle([stars] {
      SufferLosses();
      EndBattleWith(stars);
    });
    // Started last, so that the hook is already in place when the battle is entered.
    fight();
  };
}

/// No battle ends in this window by itself.
void ShowExpeditionResult() {
  // The finish is reported by hand and the window opens on the reply. The 2 stars are written
  // twice, in the request and in the window's parameters, and have to be changed together.
  OnEnteringBattle([] {
    RequestExpeditionBattleFinish({.battleStar = 2}, [] { OpenWindow(ExpeditionBattleResultParams{.starNum = 2}); });
  });
  FightExpeditionLevel(troopLevel);
}

/// Of Alice's map: see players.cpp.
Action TapsLevel(int64_t pointId) {
  // The screen's centre is read at the moment of the tap, so it fits the screen size of that
  // moment, not the one at the time the table was built.
  return [pointId] { small::TapLevel(pointId, {GetScreenCenter().x, GetScreenCenter().y}); };
}

// The names Match, Ore, CorpsWar, CorpsCard and Corps4Battle come from BattlePvpType. Each battle
// type used with Ends stands beside the result window it should lead to, so a changed type may
// need another WindowId.
const Examples examples = {
    {WindowId::BattleHud, FightWarlord},
    {WindowId::BattleHud, "match", Against(Match)},
    {WindowId::BattleHud, "stake", FightStake},
    {WindowId::BattleHud, "expedition", InExpedition(troopLevel)},
    {WindowId::BattleHud, "tutorial", PlayTutorialBattle},
    {WindowId::HeroArenaBattleHud, FightInArena},
    {WindowId::HeroArenaBattleHud, "expedition", InExpedition(heroLevel)},
    {WindowId::ReplayHud, [] { RequestBattleReplayByID(7001); }},
    {WindowId::HeroArenaVS, [] { ChallengeFirstRival([] { OpenWindow(WindowId::HeroArenaVS); }); }},

    {WindowId::BattleResult, Ends(FightWarlord, 2)},
    {WindowId::BattleResult, "defeat", Ends(Against(Match), 0)},
    {WindowId::BattleResult, "match", Ends(Against(Match), 3)},
    {WindowId::BattleResult, "mine", Ends(Against(Ore), 1)},
    {WindowId::BattleResult, "expedition", Ends(InExpedition(heroLevel), 3)},
    {WindowId::BossBattleResult, Ends(FightStake, 3)},
    {WindowId::CorpsBattleResult, Ends(Against(CorpsWar), 2)},
    {WindowId::CorpsCardBattleResult, Ends(Against(CorpsCard), 2)},
    {WindowId::CorpsCard4BattleResult, Ends(Against(Corps4Battle), 1)},
    {WindowId::HeroArenaBattleResult, Ends(FightInArena, 3)},
    {WindowId::HeroArenaBattleResult, "defeat", Ends(FightInArena, 0)},
    {WindowId::ExpeditionBattleResult, ShowExpeditionResult},
    {WindowId::BattleLeaveMessage,
     [] { OpenWindow(BattleLeaveMessageParams{.pvpType = Match, .reportId = 7001, .callback = Says("sent")}); }},

    {WindowId::WarLordList, OpenWarLordUI},
    {WindowId::WoodenStake, OpenWoodenStake},
    {WindowId::WorldMapBox, TapsLevel(5)},
    {WindowId::WorldMapBox, "held", TapsLevel(4)},
    {WindowId::WorldMapBox, "historic", TapsLevel(11)},
    {WindowId::WorldMapBox, "out_of_reach", TapsLevel(12)},
    {WindowId::BattleHeroArmy, [] { OpenWindow(BattleHeroArmyParams{.animationName = "enter"}); }},
};

}  // namespace
}  // namespace demo
