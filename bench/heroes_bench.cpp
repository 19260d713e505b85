#include <benchmark/benchmark.h>
#include "demo/app/data.h"
#include "demo/app/players.h"
#include "equipment/data_equip.h"
#include "heroes/data_hero_attributes.h"
#include "heroes/data_hero_red_points.h"
#include "heroes/data_hero_skin.h"
#include "host/small/player.h"
#include "host/small/td.h"
#include "player/data_cosmetic.h"
#include "player/data_hero_camp.h"
#include "player/data_player.h"
#include "tables/ct_hero_equipment.h"
#include "tables/ct_hero_equipment_addition.h"
#include "tables/ct_skin_castle.h"

namespace game {
namespace {

/// Its rows in turn, over and over.
template <class Row> const Row& Pick(int64_t turn) { return *Table<Row>().rowAt(turn % std::ssize(Table<Row>())); }

/// Alice in the demo's world, with every skin, a handbook, a VIP level and a roster of that size.
std::vector<HeroRecord> StartWithHeroes(int64_t count) {
  host::small::Reset();
  ResetAll();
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

  std::vector<HeroRecord> heroes;
  for (int64_t heroId = 1; heroId <= count; ++heroId) {
    const ct_hero& model = Pick<ct_hero>(heroId);
    heroes.push_back({.heroId = heroId, .modelId = model.hero_id, .level = 1 + heroId % 20, .star = model.init_star});
  }
  return heroes;
}

void PutEquipmentTables() {
  std::string gears = "id,gear,hp_init_addition,atk_init_addition,hp_raise_addition,atk_raise_addition\n";
  std::string additions = "id,buff_type,buff_para,power\n", resonance = "id,buff_id,buff_para,power\n";
  for (int64_t id = 1; id <= 29; ++id) {
    const int64_t attribute = id % 2 == 0 ? HeroAttribute::Hp : HeroAttribute::Attack;
    gears += fmt::format("{0},{0},{1},{1},{1},{1}\n", id, 0.02 * static_cast<double>(id));
    additions += fmt::format("{0},\"{1},0\",{0}5,{0}\n", id, attribute);
    if (id <= 6) resonance += fmt::format("{0},\"{1},1\",{0},{0}0\n", id, attribute);
  }
  const auto put = [](std::string_view table, std::string csv) { host::small::SetTable(table, csv, "the benchmark"); };
  put("ct_hero_equipment", "id,hp_init,atk_init,hp_raise,atk_raise\n1,4,2,0.4,0.2\n2,2,4,0.2,0.4\n");
  put("ct_hero_equipment_config", "id,para\n4,\"0,9,2|10,19,4|20,58,6\"\n");
  put("ct_hero_equipment_gear_addition", gears);
  put("ct_hero_equipment_addition", additions);
  put("ct_hero_equipment_resonance", resonance);
  RefreshTables();
}

/// As far as its model can, and with six pieces of three additions each.
void GrowAndEquip(HeroRecord& hero, std::vector<EquipRecord>& pieces) {
  const ct_hero& model = Table<ct_hero>().at(hero.modelId);
  const HeroState grown = ToHeroState(model);
  hero.level = grown.level;
  hero.star = grown.star;
  hero.stage = grown.stage;
  hero.awakes = {{1, 7}, {2, 7}, {3, 7}, {AwakeRoad::Skill, 1}};
  for (const int64_t friendshipId : GetHeroFriendshipIds(model)) hero.friendships[friendshipId] = 2;

  const auto addition = [](int64_t turn) { return Pick<ct_hero_equipment_addition>(turn).id; };
  for (int64_t slot = 1; slot <= heroEquipSlots; ++slot) {
    const int64_t id = std::ssize(pieces) + 1;
    pieces.push_back({.id = id,
                      .cfgId = Pick<ct_hero_equipment>(id).id,
                      .lvl = 1 + id % 10,
                      .hpGear = 1 + id % 15,
                      .atkGear = 1 + id % 13,
                      .addition = {addition(id), addition(id + 1), addition(id + 2)},
                      .heroId = hero.heroId});
    hero.equips.push_back(id);
  }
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
  constexpr int64_t camps = 5, plenty = 1'000'000;
  std::vector<HeroRecord> heroes = StartWithHeroes(state.range(0));
  for (HeroRecord& hero : heroes) hero.isLock = true;
  std::vector<CampRecord> garrison;
  for (int64_t camp = 1; camp <= camps; ++camp) {
    garrison.push_back({.bid = camp, .attackHeroId = camps + camp, .defenseHeroId = camp});
  }
  for (HeroRecord& hero : std::span(heroes).first(2 * camps)) {  // their next level needs friends with more stars
    for (const int64_t id : GetHeroFriendshipIds(Table<ct_hero>().at(hero.modelId))) hero.friendships[id] = 1;
  }
  UpdateHeroesData({.heroes = heroes});
  GetPlayerGarrisonHeroList(garrison);
  host::small::player.gold = host::small::player.wood = plenty;
  if (IsShowHudHeroRedPoint()) return state.SkipWithError("a dot is on, so the slow case is not measured");

  for (auto _ : state) {
    int64_t lit = IsShowHudHeroRedPoint() + IsShowCollectionRedPoint() + IsShowComposeRedPoint();
    for (const Hero& hero : gHeroData.heroes) {
      lit += IsShowHeroRedPoint(hero) + IsShowHeroUpgradeRedPoint(hero, false) + IsShowHeroStageRedPoint(hero, false) +
             IsShowHeroStarRedPoint(hero, false) + IsShowHeroFriendshipRedPoint(hero);
    }
    benchmark::DoNotOptimize(lit);
  }
}
BENCHMARK(HeroDots)->Arg(500)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace game
