/*
 * Answers the host's questions by translating the game's records into the host's own types. Each
 * answer is worked out anew from the global records when the host asks, and nothing is cached
 * here. The questions about the own city read the camp, elite and cosmetic records; those about a
 * visited city all start from gVisitData.owner, which is empty while nobody is visited.
 * InstallHostQueries has to run before the host can get any of these answers.
 */
#include "host_queries.h"
#include <span>
#include "core/guard.h"
#include "core/logger.h"
#include "host/game_queries.h"
#include "host/game_script_handler.h"
#include "records/army/data_air_command.h"
#include "records/army/data_elite_army.h"
#include "records/battle/data_battle.h"
#include "records/equipment/data_equip.h"
#include "records/heroes/data_hero_skin.h"
#include "records/player/data_commander.h"
#include "records/player/data_cosmetic.h"
#include "records/player/data_function_unlock.h"
#include "records/player/data_hero_camp.h"
#include "records/player/data_player_profile.h"
#include "records/player/data_visit.h"
#include "records/social/data_mail.h"
#include "screens/battle/instances/instance_openers.h"
#include "screens/shop/store/window_212_shop_list.h"
#include "shared/heroes/hero_icon.h"

namespace game {
namespace {

// The player's city

std::vector<host::CampHeroes> GetOccupiedCamps() {
  // A hero without garrison data becomes a blank entry, so a camp still has both its places
  // filled.
  const auto describe = [](int64_t heroId) { return GetGarrisonHeroData(heroId).value_or(host::CampHero{}); };
  std::vector<host::CampHeroes> camps;
  for (const auto& [buildingId, camp] : gHeroCampData.garrisonListCache) {
    // A camp is left out only if both places are empty. With attacker 12 and defender 0 it is
    // reported, the attacker before the defender.
    if (camp.attackHeroId <= 0 && camp.defenseHeroId <= 0) continue;
    logger::debug("camp {}: hero {} attacks, hero {} defends", buildingId, camp.attackHeroId, camp.defenseHeroId);
    camps.push_back({buildingId, describe(camp.attackHeroId), describe(camp.defenseHeroId)});
  }
  return camps;
}

host::EliteArmyData DescribeElite(int64_t eliteId) {
  if (eliteId == 0) return {};
  const auto troop = gEliteArmyData.troops.find(eliteId);
  // An elite that is set in the garrison but has no entry among the troops counts as level 1: id 7
  // without a troop gives id 7, level 1.
  return {.eliteArmyId = eliteId, .level = troop == gEliteArmyData.troops.end() ? 1 : troop->second.level};
}

std::vector<host::EliteArmyGarrison> GetEliteGarrison() {
  const EliteGarrison& garrison = gEliteArmyData.eliteGarrison;
  // The outer braces make the list and the inner ones its single entry, attacker first. The list
  // has this one entry even when both places are empty.
  return {{DescribeElite(garrison.atkEliteId), DescribeElite(garrison.defEliteId)}};
}

int64_t GetOwnCastleSkin() {
  const int64_t cfgId = gCosmeticData.useCastleSkin.cfgId;
  // An id of 0 stands for no skin chosen, and the host is given the default one instead.
  return cfgId != 0 ? cfgId : defaultSkinId;
}

int64_t GetShopIconState() { return CheckShopRedState() ? 1 : 0; }

void DrawHeroHead(host::NEAnimNode& node, int64_t heroModelId, int64_t star, int64_t level, bool isAwake,
                  std::string_view skinName) {
  HeroIcon icon{.heroModelId = heroModelId, .level = level, .star = star, .isAwake = isAwake};
  // An empty name leaves the icon's own default in place rather than overwriting it with an empty
  // one.
  if (!skinName.empty()) icon.skinName = skinName;
  ShowHeroHeadIcon(View(node), icon);
}

bool IsArenaBattle() { return gBattleData.battleData.kind.IsOfHeroesAlone(); }

// The visited city

/// In the order of their camps.
std::span<const CampHero> GetVisitedDefenders() {
  // The span does not own the heroes: it points into the visit's record, so use it up before that
  // record can change.
  if (!gVisitData.owner) return {};
  return gVisitData.owner->defense;
}

std::vector<host::VisitHero> GetVisitedHeroes() {
  // Numbers the heroes from 1. The size is read before the new hero is added, so the first gets 0
  // + 1 and the third 2 + 1. GetVisitedHeroIndex has to count in the same way.
  std::vector<host::VisitHero> heroes;
  for (const CampHero& hero : GetVisitedDefenders()) {
    heroes.push_back({.heroId = hero.heroId,
                      .buildId = hero.bid,
                      .heroBaseIndex = std::ssize(heroes) + 1,
                      .heroDataId = hero.modelId,
                      .heroLv = hero.level,
                      .heroStage = hero.stage,
                      .heroStar = hero.star,
                      .heroHP = hero.hp,
                      .heroAttack = hero.attack,
                      .skinModelName = GetHeroSkinModelName({.modelId = hero.modelId, .skinId = hero.skinId})});
  }
  return heroes;
}

int64_t GetVisitedHeroIndex(int64_t buildingId) {
  const std::span<const CampHero> defenders = GetVisitedDefenders();
  const auto found = std::ranges::find(defenders, buildingId, &CampHero::bid);
  // The position counted from 1, which equals heroBaseIndex in GetVisitedHeroes as both walk the
  // same list. The third defender gives 2 + 1 = 3, and 0 means that no defender belongs to this
  // building.
  return found == defenders.end() ? 0 : found - defenders.begin() + 1;
}

std::vector<host::EliteArmyData> GetVisitedElite() {
  // With nobody visited a blank elite is used, so the host gets a list of one entry in either
  // case.
  const ProfileElite elite = gVisitData.owner ? *gVisitData.owner->elite : ProfileElite{};
  return {{.eliteArmyId = elite.modelId, .level = elite.level}};
}

int64_t GetVisitedCastleSkin() {
  const auto& profile = gVisitData.owner;
  // The default skin stands in only when there is no visited player; otherwise the id is passed on
  // as GetWornSkin gives it.
  return profile ? GetWornSkin(*profile->curSkins, CosmeticKind::CastleSkin).cfgId : defaultSkinId;
}

}  // namespace

void InstallHostQueries() {
  // A lambda, because IsFuncOpen also takes showTip, which the host does not supply.
  INSTALL_CALLBACK(callbackGetFunctionIsUnlock, [](int64_t functionId) { return IsFuncOpen(functionId); });
  // The lambda returns by value, so the host receives a copy of the list and not the record's own.
  INSTALL_CALLBACK(callbackGetUserHeroes, [] { return gCommanderData.heroes; });
  INSTALL_CALLBACK(callbackGetPlayerGarrisonHeroDatas, GetOccupiedCamps);
  INSTALL_CALLBACK(callbackGetEliteArmyGrrrisonData, GetEliteGarrison);
  INSTALL_CALLBACK(callbackHeroCampGarrisonState, CheckHeroCampGarrisonState);
  INSTALL_CALLBACK(callbackOnGetPlayerCastleSkinId, GetOwnCastleSkin);
  INSTALL_CALLBACK(callbackUpdateHeroHead, DrawHeroHead);
  INSTALL_CALLBACK(callbackIsArenaBattle, IsArenaBattle);

  INSTALL_CALLBACK(callbackGetVisitHeroList, GetVisitedHeroes);
  INSTALL_CALLBACK(callbackHeroCampHeroIndex, GetVisitedHeroIndex);
  INSTALL_CALLBACK(callbackGetVisitEliteArmyList, GetVisitedElite);
  INSTALL_CALLBACK(callbackOnGetVisitCastleSkinId, GetVisitedCastleSkin);

  INSTALL_CALLBACK(callbackOnAirCommandIsMax, [] { return gAirCommandData.isPass; });
  INSTALL_CALLBACK(callbackOnGetMailIconIsShow, CheckMailIconShow);
  INSTALL_CALLBACK(callbackOnGetInstanceIconIsShow, CheckIconShowByWarLord);
  INSTALL_CALLBACK(callbackOnGetShopIconState, GetShopIconState);
  // The host expects a plain number, and the enumeration does not convert to one by itself.
  INSTALL_CALLBACK(callbackOnGetEquipBuildingIconState, [] { return static_cast<int64_t>(GetEquipUpgradeStatus()); });

  // What two of these icons lead to
  INSTALL_CALLBACK(callbackOnOpenInstanceList, [] { OpenInstanceList(); });
  INSTALL_CALLBACK(callbackOnOpenShopList, [] { OpenShopList(); });
}

}  // namespace game
