/*
 * Opens the formation, healing, troop and elite unit windows for fixed buildings, heroes and
 * units. Many examples only put an id into the window's parameters. Two kinds need more: the
 * arena's ready window opens after a rival has been offered and challenged, and the expedition's
 * formation window needs the current expedition type set in gExpeditionData.
 */
#include "demo/app/examples.h"
#include "records/arena/data_hero_arena.h"
#include "records/army/window_899_player_info_embattle.h"
#include "records/modes/data_expedition.h"
#include "screens/army/air_command/window_453_support_weapon_unlock.h"
#include "screens/army/formation/window_897_hero_heal.h"
#include "screens/army/troops/window_510_assembly_area_change_army.h"
#include "screens/army/troops/window_512_assembly_area_army_info.h"
#include "screens/army/troops/window_520_elite_army_list.h"
#include "screens/army/troops/window_521_elite_army_info.h"
#include "screens/army/troops/window_522_elite_army_upgrade.h"
#include "screens/army/troops/window_800_soldier_upgrade_list.h"
#include "screens/army/troops/window_801_soldier_upgrade.h"
#include "screens/modes/expedition/window_486_expedition_arraying.h"

namespace demo {
namespace {

using namespace game;

// Of Alice
constexpr int64_t fullBarracks = 2, halfEmptyBarracks = 3, eliteCamp = 9, woundedHero = 6;
// These ids are not interchangeable: 101 is passed as an armyId, 510 and 511 as an eliteId and
// 3001 as a weaponModelId. SoldierUpgradeParams takes both 101 and 3001 in the same place.
constexpr int64_t riflemen = 101, heavyTank = 510, rocketBattery = 511, airStrike = 3001;

// The first request has no callback, so nothing here waits for its reply. The chain runs on from
// the refresh: its callback challenges the first rival offered, and the reply to that opens the
// window.
void ChallengeFirstRival() {
  RequestHeroArenaData();
  RequestHeroArenaRefreshRival([] {
    // Calling front() on an empty list is undefined behaviour, so without rivals the example ends
    // here and no window opens.
    if (gHeroArenaData.offeredRivals.empty()) return;
    RequestHeroArenaChallengeRival(gHeroArenaData.offeredRivals.front(),
                                   [] { OpenWindow(WindowId::HeroArenaBattleReady); });
  });
}

// The level and the type have to belong together. The table pairs 108 with Hero, 204 with Soldier
// and 301 with Defend.
void PrepareExpedition(int64_t levelId, int64_t type) {
  // The type is kept in two places, here and in the window's parameters. Setting both from one
  // argument before the window opens keeps them equal.
  gExpeditionData.curExpeditionType = type;
  OpenWindow(ExpeditionArrayingParams{.levelId = levelId, .expeditionType = type});
}

// The formation window comes in three forms: without options, with a callback for the battle, and
// with the arena defence tab chosen. The expedition's troop list fills its parameters by position,
// so their order matters there.
const Examples examples = {
    {WindowId::PlayerInfoEmbattle, [] { OpenEmbattleWindow(); }},
    {WindowId::PlayerInfoEmbattle, "battle", [] { OpenEmbattleWindow({.callback = Says("the battle starts")}); }},
    {WindowId::PlayerInfoEmbattle, "arena", [] { OpenEmbattleWindow({.curSelectTab = EmbattleTab::ArenaDefense}); }},
    {WindowId::HeroHeal, [] { OpenWindow(HeroHealParams{.heroId = woundedHero}); }},
    {WindowId::HeroHeal, "elite", [] { OpenWindow(HeroHealParams{.eliteId = rocketBattery}); }},
    {WindowId::HeroArenaBattleReady, ChallengeFirstRival},
    {WindowId::ExpeditionArraying, [] { PrepareExpedition(108, ExpeditionType::Hero); }},
    {WindowId::ExpeditionArraying, "troops", [] { PrepareExpedition(204, ExpeditionType::Soldier); }},
    {WindowId::ExpeditionArraying, "defence", [] { PrepareExpedition(301, ExpeditionType::Defend); }},

    {WindowId::AssemblyAreaChangeArmy, [] { OpenWindow(AssemblyAreaChangeArmyParams{.buildId = halfEmptyBarracks}); }},
    {WindowId::AssemblyAreaArmyList, [] { OpenTroopList({.buildId = fullBarracks}); }},
    {WindowId::AssemblyAreaArmyList, "expedition", [] { OpenTroopList({fullBarracks, true, {riflemen}}); }},
    {WindowId::AssemblyAreaArmyInfo, [] { OpenWindow(AssemblyAreaArmyInfoParams{.armyId = riflemen}); }},
    {WindowId::EliteArmyList, [] { OpenWindow(EliteArmyListParams{.buildId = eliteCamp}); }},
    {WindowId::EliteArmyInfo, [] { OpenWindow(EliteArmyInfoParams{.eliteId = heavyTank}); }},
    {WindowId::EliteArmyUpgrade, [] { OpenWindow(EliteArmyUpgradeParams{.eliteId = heavyTank}); }},
    {WindowId::SoldierUpgradeList, [] { OpenWindow(SoldierUpgradeListParams{}); }},
    {WindowId::SoldierUpgradeList, "chips",
     [] { OpenWindow(SoldierUpgradeListParams{0, SoldierUpgradeTab::EquipChip}); }},
    {WindowId::SoldierUpgrade, [] { OpenWindow(SoldierUpgradeParams{SoldierUpgradeParams::Type::Upgrade, riflemen}); }},
    {WindowId::SoldierUpgrade, "weapon",
     [] { OpenWindow(SoldierUpgradeParams{SoldierUpgradeParams::Type::Upgrade, airStrike}); }},
    {WindowId::SoldierUpgrade, "info",
     [] { OpenWindow(SoldierUpgradeParams{SoldierUpgradeParams::Type::Info, airStrike}); }},

    {WindowId::SupportWeaponUnlock, [] { OpenWindow(SupportWeaponUnlockParams{.weaponModelId = airStrike}); }},
};

}  // namespace
}  // namespace demo
