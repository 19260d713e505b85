#pragma once
#include "records/heroes/data_hero.h"
#include "records/player/data_item.h"
#include "tables/ct_hero.h"
#include "tables/ct_hero_config.h"
#include "tests/support/game.h"

namespace game {

/// The game with the settings of heroes: the highest star is 6, and each awakened model of the handbook adds 5 levels
/// and 1 stage.
struct HeroGame : Game {
  HeroGame() { GivenSettings({}); }

  /// In place of or beside the usual ones.
  static void GivenSettings(std::map<int64_t, std::string> settings) {
    settings.insert({{14, "6"}, {15, "5"}, {16, "1"}});
    std::vector<ct_hero_config> rows;
    for (const auto& [id, value] : settings) rows.push_back({.id = id, .value = value});
    GivenRows<ct_hero_config>(rows);
  }

  /// Replaces the roster, as the login does.
  static void GivenHeroes(std::vector<HeroRecord> heroes) { UpdateHeroesData({.heroes = std::move(heroes)}); }
  static void GivenItems(const std::vector<ItemRecord>& items) { UpdatePlayerItems(items, {}); }

  static const Hero& Owned(int64_t heroId) {
    const Hero* hero = GetHeroDataByHeroId(heroId);
    REQUIRE_MESSAGE(hero, "hero ", heroId, " is not in the roster");
    return *hero;
  }

  static Numbers RosterIds() {
    Numbers ids;
    for (const Hero& hero : gHeroData.heroes) ids.push_back(hero.heroId);
    return ids;
  }
};

}  // namespace game
