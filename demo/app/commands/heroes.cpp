/*
 * Prints the player's heroes as a table, strongest first, under a line with their count, the
 * capacity and the total power. PrintRoster sorts pointers to the heroes by fight value; then
 * Describe turns each into a row, and Remarks adds what is special about it.
 */
#include "core/text/localization.h"
#include "demo/app/console.h"
#include "records/heroes/data_hero_attributes.h"
#include "records/heroes/data_hero_red_points.h"
#include "records/heroes/hero_quality.h"
#include "shared/heroes/hero_icon.h"

namespace demo {
namespace {

using namespace game;

// Heading and rows share this format so that the columns line up. The last field has no width, for
// remarks of any length.
constexpr std::string_view columns = "  {:>4}  {:<18} {:<7} {:>5} {:>5} {:>5} {:>7} {:>8} {:>7}{}";

std::string Remarks(const Hero& hero) {
  std::vector<std::string_view> remarks;
  if (GetHeroIsAwakeByHeroData(hero)) remarks.push_back("awake");
  if (hero.isLock) remarks.push_back("locked");
  if (hero.symbiosis) remarks.push_back("in symbiosis");
  if (CheckIsWoundHero(hero.heroId)) remarks.push_back("wounded");
  if (IsShowHeroRedPoint(hero)) remarks.push_back("can grow");
  // The two blanks come with the remarks, so a hero without them gets no trailing space.
  return remarks.empty() ? "" : fmt::format("  {}", fmt::join(remarks, ", "));
}

std::string Describe(const Hero& hero) {
  const HeroState state = ToHeroState(hero);
  return fmt::format(columns, hero.heroId, Local::GetCommanderName(hero.modelId),
                     GetHeroQualityName(state.heroConfig->quality), hero.level, hero.star, hero.stage,
                     GetHeroTotalHpValue(state), GetHeroTotalSecondAtk(state), GetHeroFightValue(state), Remarks(hero));
}

void PrintRoster(Console& console, Arguments&) {
  // A multimap, because heroes of equal power must not displace each other.
  std::multimap<int64_t, const Hero*, std::greater<>> byPower;
  int64_t totalPower = 0;
  // emplace returns the new entry, whose key is the power just worked out: 300, 500 and 300 add up
  // to 1100 and are printed as 500, 300, 300.
  for (const Hero& hero : gHeroData.heroes) totalPower += byPower.emplace(GetHeroFightValue(hero), &hero)->first;

  Printer& printer = console.printer;
  printer.Print(fmt::format("Heroes {}/{}, power {}", byPower.size(), gHeroData.capacity, totalPower), Style::Strong);
  printer.Print(
      fmt::format(columns, "id", "name", "quality", "level", "stars", "stage", "health", "damage/s", "power", ""),
      Style::Faint);
  for (const auto& [power, hero] : byPower) printer.Print(Describe(*hero));
}

const Commands commands = {
    {.name = "roster", .help = "the heroes with their power", .run = PrintRoster},
};

}  // namespace
}  // namespace demo
