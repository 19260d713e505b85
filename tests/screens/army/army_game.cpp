/*
 * Sets up a small army world for window tests and moves a finger over their line-ups. The
 * constructor writes the models first, then the tables of buildings, troops and heroes, and last
 * puts the headquarters into the shared city. The tables hang together by numbers: a model's id
 * times 10 is its data row at level 1, and the next number is level 2, as 110 and 111 for infantry
 * 11. Tests then add buildings and wounds, timed from the clock of that moment. LineupHand gives
 * the layout fixed places, from which its pulls take their touch points.
 */
#include "tests/screens/army/army_game.h"
#include "core/timeutils.h"
#include "host/small/screen/display.h"
#include "records/heroes/data_hero_attributes.h"
#include "tables/ct_battle_config.h"
#include "tables/ct_country_model.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_hero_level.h"
#include "tables/ct_hero_star.h"
#include "tables/ct_host_stat.h"
#include "tables/ct_item.h"
#include "tables/ct_new_army.h"
#include "tables/ct_new_army_country.h"
#include "tables/ct_new_buildings.h"
#include "tables/ct_new_elite_army.h"
#include "tables/ct_new_weapon.h"

namespace game {
namespace {

namespace small = host::small;

void GivenModels() {
  using namespace host::ENUM_COUNTRY_GID_GROUP;
  std::vector<ct_country_model> models;
  std::vector<ct_new_army_country> looks;
  const auto add = [&](int64_t type, std::initializer_list<int64_t> ids) {
    for (const int64_t id : ids) {
      models.push_back({.id = id, .type = type, .usa_data_id = id * 10, .usa_army_country_id = id, .soldier_type = 1});
      looks.push_back({.id = id, .icon = fmt::format("icon{}", id), .namekey = fmt::format("name{}", id)});
    }
  };
  add(COUNTRY_GID_GROUP_BUILDING, {ArmyGame::camp, ArmyGame::barracks, ArmyGame::eliteCamp, ArmyGame::armory});
  add(COUNTRY_GID_GROUP_ARMY, {ArmyGame::artillery, ArmyGame::tanks, ArmyGame::infantry});
  add(COUNTRY_GID_GROUP_ELITE_ARMY, {ArmyGame::elite, ArmyGame::lockedElite});
  add(COUNTRY_GID_GROUP_SUPPORTWEAPON, {ArmyGame::weapon});
  GivenRows<ct_country_model>(models);
  GivenRows<ct_new_army_country>(looks);
}

void GivenRoster() {
  constexpr int64_t types[] = {1, 2, 3, 1, 2, 1, 1};
  std::vector<ct_hero> models;
  std::vector<HeroRecord> heroes;
  std::string heads = "id\n";
  for (int64_t id = 1; id <= std::ssize(types); ++id) {
    models.push_back({.hero_id = 100 + id, .quality = 1});
    models.back().type = types[id - 1];
    // This falls from 80 for hero 1 to 20 for hero 7, which puts their strengths in the order of
    // their ids.
    models.back().hp = 90 - 10 * id;
    models.back().hp_para = 1;
    heads += fmt::format("{}\n", 100 + id);
    heroes.push_back({.heroId = id, .modelId = 100 + id, .level = 1, .star = 1});
  }
  // It has the model, level and star of hero 1, so the two differ by id alone.
  heroes.push_back({.heroId = 8, .modelId = 101, .level = 1, .star = 1});
  GivenRows<ct_hero>(models);
  GivenTable("ct_player_head", heads);
  GivenRows<ct_hero_level>({{.quality = 1, .level = 1}});
  GivenRows<ct_hero_star>({{.quality = 1, .star = 1}});
  GivenTable("ct_hero_config", "id,value\n14,6\n15,5\n16,1\n17,\n18,\n19,\n20,\n21,\n22,\n");
  UpdateHeroesData({.heroes = heroes});
}

}  // namespace

ArmyGame::ArmyGame() {
  using namespace host::ENUM_INFOTIP_TYPE;
  GivenModels();
  // Position n in unlock_level is the headquarters level for the nth building of its kind. At
  // level 5 that allows three camps, for 1, 3 and 5, and two barracks, for 2 and 4.
  GivenRows<ct_new_buildings>(
      {{.id = camp * 10, .unlock_level = "1|3|5|7|9", .levelup_time = 100},
       {.id = barracks * 10, .unlock_level = "2|4|6|8", .levelup_time = 100, .population = 10},
       {.id = barracks * 10 + 1, .levelup_time = 400, .population = 20, .build_cost_gold = 60},
       {.id = eliteCamp * 10, .unlock_level = "4", .unlock = 2, .unlock_para = 10, .levelup_time = 100},
       {.id = armory * 10}});
  GivenRows<ct_new_army>({{.id = 110, .sequence = 1, .cost_train_res = "1,5"},
                          {.id = 111, .levelup_time = 90, .cost_train_res = "1,5", .cost_res = "1,300"},
                          {.id = 120, .sequence = 2, .cost_train_res = "1,40"},
                          {.id = 130, .sequence = 3, .unlock_level = 9}});
  GivenRows<ct_host_stat>({{infantry, 0, INFOTIP_UNIT_TRAINTIME, 10},
                           {tanks, 0, INFOTIP_UNIT_TRAINTIME, 20},
                           {tanks, 0, INFOTIP_UNIT_PERSONSIZE, 3}});
  // A bar separates the costs: 500 of resource 1, which is gold, and 200 of resource 2, which is
  // wood.
  GivenRows<ct_new_elite_army>({{.id = 5100}, {.id = 5101, .cost_res = "1,500|2,200"}, {.id = 5110}});
  GivenRows<ct_new_weapon>({{.id = 310, .note = "bombs", .model_icon = "model", .icon = "icon"},
                            {.id = 311, .cost_item = "900,2", .cost_res = "1,70"}});
  GivenRows<ct_battle_config>({{222, "10"}, {223, "10"}, {256, "510,2"}});
  GivenTable("ct_item", "ID,item_price\n140640001,5\n900,0\n");
  GivenRows<ct_function_unlock>({{.ID = FUNC_UNLOCK_TYPE::heroArena, .unlock = 1, .unlock_para = 1, .open = 1},
                                 {.ID = FUNC_UNLOCK_TYPE::equipChip, .unlock = 2, .unlock_para = 3, .open = 1}});
  GivenRoster();
  // Build makes a building of level 1; the reference is used at once, before another Build can
  // move the building.
  Build(1, host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Base).level = 5;
  small::player.maxGold = small::player.maxWood = 1000;
}

ZULBuilding& ArmyGame::Build(int64_t id, int64_t modelId, int64_t state, seconds left) {
  // With nothing left, completeTime is 0 and not the present time. Otherwise the end is fixed from
  // the server's clock at this call, so a test sets its time first.
  const milliseconds end = left > 0s ? timeutils::ServerTime() + left : 0ms;
  return small::city.buildings.emplace_back(
      ZULBuilding{.id = id, .modelId = modelId, .level = 1, .state = state, .completeTime = end});
}

WoundedHeroRecord ArmyGame::Wound(int64_t id, seconds duration) {
  return {.id = id, .remain = 20, .startAt = timeutils::Now(), .duration = duration};
}

// The id has to be in the roster, 1 to 8, as the record found is dereferenced at once.
int64_t ArmyGame::PowerOf(int64_t heroId) { return GetHeroFightValue(*GetHeroDataByHeroId(heroId)); }

LineupHand::LineupHand(WindowId window, const char* layout, std::string slot, std::string slotButton)
    : window(window), slot(std::move(slot)), slotButton(std::move(slotButton)) {
  // With the anchor at zero, position is the node's corner. Slot 1 then covers x from -240 to -200
  // and slot 2 starts at -180, so the slots do not overlap, and the list ends below them at y =
  // -70.
  const auto put = [layout](const std::string& path, host::Point position, host::Size size) {
    small::LayoutNodeFacts& node = small::LayoutNode(layout, path);
    node.position = position;
    node.size = size;
    node.anchor = host::Point{};
  };
  put("slider", {-300, -170}, {600, 100});
  for (int64_t number = 1; number <= lineupSlots; ++number) {
    // The parameter slot has been moved from by now, so the member has to be named with this.
    put(this->slot + std::to_string(number), {static_cast<double>(number) * 60 - 300, 50}, {40, 40});
    put(this->slot + std::to_string(number) + "/hero_btn", {}, {40, 40});
  }
}

host::Point LineupHand::On(int64_t slotNumber) const { return small::MiddleOf(Slot(slotNumber).Node()); }
host::Point LineupHand::OnList() const { return small::MiddleOf(Seen(window).Node("slider")); }

void LineupHand::PullFromSlot(int64_t number, host::Point to) const {
  small::BeginTouch(On(number), {&Slot(number).Node(), slotButton});
  // The detour takes the finger off the slot first, so a pull back onto the same slot is still a
  // drag.
  small::MoveTouch(nowhere);
  small::MoveTouch(to);
}

// The touch starts in the middle of the list wherever the item lies; the node handed over says
// which hero is meant.
void LineupHand::PullFromList(const Seen& item, host::Point to) const {
  small::BeginTouch(OnList(), {&item.Node(), "hero"});
  small::MoveTouch(to);
}

}  // namespace game
