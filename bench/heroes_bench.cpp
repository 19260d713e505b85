#include <benchmark/benchmark.h>
#include "bench/roster.h"
#include "core/network.h"
#include "core/windows.h"
#include "demo/app/data.h"
#include "demo/app/players.h"
#include "demo/app/session.h"
#include "host/small/log.h"
#include "host/small/player.h"
#include "records/equipment/data_equip.h"
#include "records/heroes/data_hero_attributes.h"
#include "records/heroes/data_hero_growth.h"
#include "records/heroes/data_hero_red_points.h"
#include "records/heroes/data_hero_skin.h"
#include "records/player/data_cosmetic.h"
#include "records/player/data_hero_camp.h"
#include "records/player/data_player.h"
#include "tables/ct_skin_castle.h"

namespace game {
namespace {

/// Alice in the demo's world, with every skin, a handbook, a VIP level and a roster of that size.
std::vector<HeroRecord> StartWithHeroes(int64_t count) {
  host::small::Reset();
  ResetAll();
  LoadSchemas();
  demo::ProvideDemoData();
  demo::FillHostStores(*demo::FindPlayer(demo::firstPlayer));

  for (const ct_hero_skin& skin : Table<ct_hero_skin>()) UpdateHeroSkinList({{.id = skin.id, .level = 1}});
  for (const ct_skin_castle& skin : Table<ct_skin_castle>()) {
    UpdateCosmeticData(CosmeticKind::CastleSkin, {.cfgId = skin.id});
  }
  for (const ct_hero& model : Table<ct_hero>()) {
    gHeroData.books[model.hero_id] = {.modelId = model.hero_id, .states = {{.star = model.init_star}}};
  }
  gHeroData.booksAddHpPro = gHeroData.booksAddAtkPro = 8;
  gPlayerData.vipLv = 3;

  return MakeHeroes(count);
}

constexpr int64_t camps = 5;

/// With the first ten heroes.
std::vector<CampRecord> FiveCamps() {
  std::vector<CampRecord> garrison;
  for (int64_t camp = 1; camp <= camps; ++camp) {
    garrison.push_back({.bid = camp, .attackHeroId = camps + camp, .defenseHeroId = camp});
  }
  return garrison;
}

void HeroPower(benchmark::State& state) {
  std::vector<HeroRecord> heroes = StartWithHeroes(state.range(0));
  PutEquipmentTables();
  std::vector<EquipRecord> pieces;
  for (HeroRecord& hero : heroes) GrowAndEquip(hero, pieces);
  UpdatePlayerEquips(pieces);
  UpdateHeroesData({.heroes = heroes});

  for (auto _ : state) {
    for (const Hero& hero : gHeroData.heroes) benchmark::DoNotOptimize(GetHeroFightValue(hero));
  }
  state.SetItemsProcessed(state.iterations() * state.range(0));
}
BENCHMARK(HeroPower)->Arg(1000)->Unit(benchmark::kMicrosecond);

/// Every dot that the HUD, the hero list and the hero details can ask for, of every hero. The player can pay for
/// anything but lacks the material, which is the slow case: no dot ends the HUD's search early.
void HeroDots(benchmark::State& state) {
  constexpr int64_t plenty = 1'000'000;
  std::vector<HeroRecord> heroes = StartWithHeroes(state.range(0));
  for (HeroRecord& hero : heroes) hero.isLock = true;
  for (HeroRecord& hero : std::span(heroes).first(2 * camps)) {  // their next level needs friends with more stars
    for (const int64_t id : GetHeroFriendshipIds(Table<ct_hero>().at(hero.modelId))) hero.friendships[id] = 1;
  }
  UpdateHeroesData({.heroes = heroes});
  UpdateCampRecords(FiveCamps());
  host::small::player.gold = host::small::player.wood = plenty;
  if (IsShowHudHeroRedPoint()) return state.SkipWithError("a dot is on, so the slow case is not measured");

  for (auto _ : state) {
    int64_t lit = IsShowHudHeroRedPoint() + IsShowCollectionRedPoint() + CanComposeHero();
    for (const Hero& hero : gHeroData.heroes) {
      lit += IsShowHeroRedPoint(hero) + IsShowHeroUpgradeRedPoint(hero, false) + IsShowHeroStageRedPoint(hero, false) +
             IsShowHeroStarRedPoint(hero, false) + IsShowHeroFriendshipRedPoint(hero);
    }
    benchmark::DoNotOptimize(lit);
  }
}
BENCHMARK(HeroDots)->Arg(500)->Unit(benchmark::kMicrosecond);

/// In the demo's city, with ten of the heroes in camps: the list opens on the roster, and closes.
void HeroList(benchmark::State& state) {
  demo::Session session;
  session.Start();
  session.Login(demo::firstPlayer);
  UpdateHeroesData({.heroes = MakeHeroes(state.range(0))});
  UpdateCampRecords(FiveCamps());
  for (auto _ : state) {
    host::small::RunTurn("opening", [] { OpenWindow(WindowId::HeroList); });
    host::small::RunTurn("closing", [] { CloseWindow(WindowId::HeroList); });
  }
  for (const std::string& error : host::small::TakeErrors()) state.SkipWithError(error.c_str());
}
BENCHMARK(HeroList)->Arg(500)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
