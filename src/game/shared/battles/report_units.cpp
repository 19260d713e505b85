/*
 * Draws one side of a battle report as a sideways list: heroes, then the elite if there is one,
 * then the armies. ListUnits puts the three kinds into one vector of variants, so that a single
 * list can hold them. UpdateArmyList gives each card a width by its place and a drawing function
 * by its type. All kinds share one card layout, and a skin selects the part for each.
 */
#include "shared/battles/report_units.h"
#include <algorithm>
#include <variant>
#include "core/config_model_group.h"
#include "shared/heroes/hero_icon.h"
#include "shared/heroes/hero_tips.h"
#include "shared/icons/battle_icons.h"

namespace game {
namespace {

using Unit = std::variant<BattleHero, BattleElite, BattleArmy>;

std::vector<Unit> ListUnits(const ReportUnits& units) {
  // Heroes must come first, as UpdateArmyList gives the hero width to the first cards by their
  // number.
  std::vector<Unit> all(units.heroes.begin(), units.heroes.end());
  if (units.elite.modelId > 0) all.emplace_back(units.elite);
  all.insert(all.end(), units.armies.begin(), units.armies.end());
  return all;
}

void DrawHero(const Row& card, const BattleHero& hero, ReportHeroTip tip) {
  const View head = card.At("head_card_anim");
  card.Skin("", "hero");
  ShowHeroHeadIcon(head, {.heroModelId = hero.modelId, .level = hero.level, .star = hero.star, .isAwake = hero.awaken});
  if (tip == ReportHeroTip::None) return;
  // The handler owns a copy of the hero, since the tap may come after the report's units are gone.
  // The tip gets a pointer to that copy, which lives as long as the handler.
  card.OnButton("hero", [head, hero, tip] {
    ShowHeroTips(head, hero.modelId, {.reportHero = &hero, .isRight = tip == ReportHeroTip::Right});
  });
}

void DrawTroops(const View& face, int64_t modelId, int64_t nation, int64_t count) {
  DrawTroopBattleIcon(face.At("card_icon"), modelId, nation);
  face.Text("number_label", fmt::format("x{}", count));
}

// An elite takes the nation of the whole side, while DrawArmy uses the one that its army brings.
void DrawElite(const View& card, const BattleElite& elite, int64_t nation) {
  const View face = card.At("elite_card_anim");
  card.Skin("", "elite");
  face.Show("elite", true);
  face.Skin("emblem_anim", GetNationName(nation));
  DrawTroops(face, elite.modelId, nation, elite.fightCount);
}

void DrawArmy(const View& card, const BattleArmy& army) {
  card.Skin("", "army");
  DrawTroops(card.At("army_card_anim"), army.ctArmyId, army.nation, army.count);
}

}  // namespace

void UpdateArmyList(const Row& row, std::string_view path, const ReportUnits& units, const UnitStrip& strip) {
  std::vector<Unit> cards = ListUnits(units);
  std::vector<double> widths(cards.size(), strip.cardWidth);
  // Two heroes, an elite and an army with a cardWidth of 40 and a heroCardWidth of 50 give 50, 50,
  // 40, 40. Without a heroCardWidth all get 40.
  std::fill_n(widths.begin(), units.heroes.size(), strip.heroCardWidth.value_or(strip.cardWidth));
  // Copies the nation and the tip, so that drawing a card later does not depend on `units` or
  // `strip`.
  const auto draw = [nation = units.nation, tip = strip.heroTip](const Unit& unit, const Row& card) {
    if (const auto* hero = std::get_if<BattleHero>(&unit)) return DrawHero(card, *hero, tip);
    if (const auto* elite = std::get_if<BattleElite>(&unit)) return DrawElite(card, *elite, nation);
    // Only an army is left here. A fourth kind in Unit would need its own branch above, or
    // std::get would throw.
    DrawArmy(card, std::get<BattleArmy>(unit));
  };
  row.ShowList(path, {.row = strip.card, .isSideways = true}, std::move(cards), draw, std::move(widths));
}

}  // namespace game
