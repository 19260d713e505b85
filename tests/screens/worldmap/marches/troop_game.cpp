/*
 * Fills the tables and builds the troops and items that the tests of marches start from. The
 * constructor sets the three troop levels to 0, and a test can write others afterwards.
 */
#include "tests/screens/worldmap/marches/troop_game.h"
#include "records/player/data_item.h"
#include "tables/ct_item.h"
#include "tables/ct_slg_config.h"

namespace game {

SLGTroopGame::SLGTroopGame() {
  GivenTroopLevels("0,0,0");
  GivenRows<ct_item>({{.ID = SLGItem::Recall, .item_price = 25},
                      {.ID = SLGItem::Medkit},
                      {.ID = speedUp, .item_price = 60},
                      {.ID = speedUp + 1, .item_price = 200},
                      {.ID = ration, .item_price = 20},
                      {.ID = ration + 1, .item_price = 90},
                      {.ID = ration + 2, .item_price = 170}});
}

SLGTroopRecord SLGTroopGame::Troop(int64_t troopId, Numbers heroIds, const char* state) {
  return {.troopId = troopId,
          .heroId = std::move(heroIds),
          .state = state,
          .props = SLGTroopProps{.power = 1000, .hpBase = SLGTroopPropParts{.hero = 1000}}};
}

SLGTroopRecord SLGTroopGame::Wounded(int64_t troopId, seconds healing, bool badly) {
  SLGTroopRecord troop = Troop(troopId, {troopId}, SLGTroopState::treating);
  // This is half of the 1000 that Troop gives. The treatment starts at the server time of the
  // call, so a later Wait eats into it.
  troop.damage = 500;
  troop.treating = SLGTroopTreating{.timing = TimingRecord{.startTime = timeutils::ServerTime(), .duration = healing},
                                    .badly = badly};
  return troop;
}

void SLGTroopGame::GivenTroopLevels(std::string_view levels) {
  // The levels go in quotes because their commas would otherwise split the CSV row into more
  // fields.
  GivenTable(ct_slg_config::kTable.name,
             fmt::format("id,value\n301,\"{}\"\n302,\"2,3,4,5\"\n304,60\n305,300\n", levels));
}

void SLGTroopGame::GivenItem(int64_t itemId, int64_t count) {
  UpdatePlayerItems({{.itemId = itemId, .count = count}}, {});
}

}  // namespace game
