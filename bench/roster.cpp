/*
 * Makes heroes and their equipment out of table rows, and writes the equipment tables from which
 * the pieces take their ids. MakeHeroes yields heroes without pieces; GrowAndEquip then changes
 * one hero in place and appends its pieces to a list that several heroes can share. The length of
 * that list supplies the next piece's id, so callers should pass the same list for all heroes of a
 * roster.
 */
#include "bench/roster.h"
#include "host/small/td.h"
#include "records/equipment/data_equip.h"
#include "records/heroes/data_hero_attributes.h"
#include "tables/ct_hero_equipment.h"
#include "tables/ct_hero_equipment_addition.h"

namespace game {

std::vector<HeroRecord> MakeHeroes(int64_t count) {
  std::vector<HeroRecord> heroes;
  // Levels run from 1 to 20 and start over: hero 19 has level 20, hero 20 has level 1.
  for (int64_t heroId = 1; heroId <= count; ++heroId) {
    const ct_hero& model = Pick<ct_hero>(heroId);
    heroes.push_back({.heroId = heroId, .modelId = model.hero_id, .level = 1 + heroId % 20, .star = model.init_star});
  }
  return heroes;
}

void PutEquipmentTables() {
  std::string gears = "id,gear,hp_init_addition,atk_init_addition,hp_raise_addition,atk_raise_addition\n";
  std::string additions = "id,buff_type,buff_para,power\n", resonance = "id,buff_id,buff_para,power\n";
  // Odd ids raise attack, even ones health. The placeholders join digits instead of multiplying:
  // id 3 gets the buff_para 35 in the additions, and the power 30 in the resonance.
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
    // With six pieces per hero, the second hero's begin at 7. The remainders below spread the
    // values: piece 14 has level 5, health gear 15 and attack gear 2.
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

}  // namespace game
