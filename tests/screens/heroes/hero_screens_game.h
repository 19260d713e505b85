/// A player with every function of the heroes, 1,000 of each resource and 100 diamonds, and small round tables.
#pragma once
#include "core/text/localization.h"
#include "host/small/commands.h"
#include "records/heroes/data_hero_growth.h"
#include "screens/heroes/detail/window_411_hero_detail.h"
#include "screens/heroes/roster/window_410_hero_list.h"
#include "tests/records/heroes/hero_game.h"
#include "tests/support/screens.h"

namespace game {

/// A model's number is its quality and then its type. Those of quality 3 and 4 rise; only the captain has a second
/// skill, a bond, an awakening from 6 stars and a second skin. Every level takes 250 experience, skills rise at level
/// 3, and a star allows twice as many levels and 2 stages. The highest star is 7.
struct HeroScreensGame : HeroGame {
  static constexpr int64_t recruit = 11, sentry = 12, corporal = 21, sergeant = 32, captain = 41, medic = 43;
  static constexpr int64_t manual = heroExpItems[1];  // 100 experience
  static constexpr int64_t fiveStarItem = 140340501, stageItem = 140410001, rebornItem = 500, shard = 600, prize = 700;
  static constexpr int64_t plainSkin = 410, coat = 411, bond = 9;

  HeroScreensGame();

  /// Untrained, unless it is given a level.
  static HeroRecord Young(int64_t heroId, int64_t modelId, int64_t star, int64_t level = 1) {
    return {.heroId = heroId, .modelId = modelId, .level = level, .star = star, .initStar = star};
  }
  static HeroRecord Locked(HeroRecord hero) {
    hero.isLock = true;
    return hero;
  }
  static Award Prize(int64_t count) { return {.items = {{prize, count}}}; }
  static void SendOnMarch(int64_t heroId);

  static Seen OpenList(HeroListPage page = HeroListPage::HeroList);
  static Seen OpenDetail(int64_t heroId, HeroDetailTab tab = HeroDetailTab::Attribute);
  /// A label of each cell that is shown in the first list.
  static Texts Cells(const Seen& window, int64_t perRow, std::string_view label);

  static bool WasOfferedDiamonds() { return host::small::commands.Contains("askPlayerWhetherBuyDiamond()"); }
  /// What the confirmation asks.
  static std::string Question() { return Seen(WindowId::ConfirmDialog).Text("replace_label"); }
  static void Agree() { Seen(WindowId::ConfirmDialog).Press("confirm"); }
  /// Waits for its animation, and touches the screen.
  static void Dismiss();

  host::small::Player& wallet = host::small::player;
};

}  // namespace game
