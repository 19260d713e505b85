/*
 * Checks the typed tables that the game reads from the host's CSV files. Each case fills tables
 * through GivenRows, AddRows, GivenTable or a file of its own, and then asks Table for rows by
 * key, column, order or position. Later cases cover cells and headers that do not fit the schema,
 * and what a refresh does to rows and caches already handed out.
 */
#include "tests/support/tables.h"
#include "host/small/files.h"
#include "host/small/td.h"
#include "tables/ct_animation_data.h"
#include "tables/ct_entity_level_common.h"
#include "tables/ct_hero_color.h"
#include "tables/ct_hero_equipment_forge.h"
#include "tables/ct_maze_data.h"
#include "tables/ct_reservation.h"
#include "tables/ct_shop.h"
#include "tables/ct_shop_goods.h"

namespace game {
namespace {

// Starts each case with the schema's tables present but without rows. Reset takes the host's
// tables away, so they have to be provided after it.
struct EmptyTables {
  EmptyTables() {
    host::small::Reset();
    ResetAll();
    host::small::ProvideSchemaTables();
  }
};

using Numbers = std::vector<int64_t>;
Numbers IdsOf(RowList<ct_shop_goods> rows) {
  Numbers ids;
  for (const ct_shop_goods* row : rows) ids.push_back(row->id);
  return ids;
}

// Asks the compiler whether row accepts such a key, so that a wrong key can be checked as false
// instead of breaking the build.
template <class Row, class... Key> constexpr bool kTakesKey = requires(const Key&... key) { Table<Row>().row(key...); };
enum class ShopId { Black = 2 };
// An enum may stand for a whole number, and char[5] is the type of the literal "tank" with its
// closing zero.
static_assert(kTakesKey<ct_shop, int> && kTakesKey<ct_shop, ShopId> && kTakesKey<ct_entity_level_common, char[5], int>);
// The number of parts must be that of the table's key: two are too many for ct_shop, too few for
// ct_hero_color, and none is no key.
static_assert(!kTakesKey<ct_shop, int, int> && !kTakesKey<ct_hero_color, int, int> && !kTakesKey<ct_shop>);
// The kind must fit as well: no fraction or text for a number, no number for a text.
static_assert(!kTakesKey<ct_shop, double> && !kTakesKey<ct_shop, std::string> && !kTakesKey<ct_animation_data, int>);
static_assert(!kTakesKey<ct_reservation, int> && !kTakesKey<ct_reservation>);

TEST_CASE_FIXTURE(EmptyTables, "A row is found by its key, of one part or several, numbers or texts") {
  // The name holds a quote, a comma and a line break, each with a meaning in CSV, and must come
  // back whole. Negative ids and 0 are keys like others.
  GivenRows<ct_shop>({{.id = 2, .name = "a \"black\",\nmarket"}, {.id = -7}, {.id = 0}});
  GivenRows<ct_entity_level_common>({{"tank", 1, 0.1}, {"tank", 2, 1e12}, {"jeep", 2, 5}, {"", 2, 6}});

  CHECK(Table<ct_shop>().at(ShopId::Black).name == "a \"black\",\nmarket");
  CHECK(Table<ct_shop>().at(-7).id == -7);
  // row gives a null pointer for an absent key, where at raises an error.
  CHECK(Table<ct_shop>().row(0));
  CHECK_FALSE(Table<ct_shop>().row(3));

  const auto& levels = Table<ct_entity_level_common>();
  CHECK(levels.at("tank", 1).hp == 0.1);
  CHECK(levels.at(std::string("tank"), 2).hp == 1e12);
  CHECK(levels.at("", 2).hp == 6);
  // Both parts occur, "jeep" with level 2 and level 1 with "tank", but not together.
  CHECK_THROWS_WITH(levels.at("jeep", 1), "ct_entity_level_common has no row with entity_id \"jeep\", level 1");
}

TEST_CASE_FIXTURE(EmptyTables, "Keys that differ in one part never stand for each other") {
  std::vector<ct_hero_color> rows;
  // Numbers 0 to 1023 become 16 qualities, 32 stars and 2 values of awake, each combination once;
  // 131 gives 2, 1 and 1.
  for (int64_t number = 0; number < 1024; ++number) rows.push_back({number / 64, number / 2 % 32, number % 2});
  GivenRows<ct_hero_color>(rows);

  const auto& table = Table<ct_hero_color>();
  // Compares addresses, so finding another row with equal contents would not do.
  CHECK(std::ranges::all_of(table, [&](auto& row) { return table.row(row.quality, row.star, row.awake) == &row; }));
  // The first two parts exist and only the last does not, so a key that ignored it would be found.
  CHECK(std::ranges::none_of(table, [&](auto& row) { return table.row(row.quality, row.star, 2); }));
}

TEST_CASE_FIXTURE(EmptyTables, "Rows are listed by a column's value, by an order and by position") {
  const auto& none = Table<ct_shop_goods>();
  CHECK(none.rows(&ct_shop_goods::shop_id, 1).empty());
  CHECK(none.sortedBy(&ct_shop_goods::id).empty());
  CHECK_FALSE(none.row(0));

  // The ids stand in falling order, so a list in the table's order cannot be mistaken for a sorted
  // one.
  GivenRows<ct_shop_goods>({{.shop_id = 5, .id = 40, .goods = "b", .shop_item_order = 2},
                            {.shop_id = 1, .id = 30, .goods = "a", .shop_item_order = 9}});
  AddRows<ct_shop_goods>({{.shop_id = 5, .id = 20, .goods = "b", .shop_item_order = 2},
                          {.shop_id = 5, .id = 10, .goods = "c", .shop_item_order = 1}});
  const auto& goods = Table<ct_shop_goods>();
  CHECK(IdsOf(goods.rows(&ct_shop_goods::shop_id, 5)) == Numbers{40, 20, 10});
  // Goods 40 and 20 share the order 2 and keep their places in the table, behind 10 with the order
  // 1.
  CHECK(IdsOf(goods.rows(&ct_shop_goods::shop_id, 5, &ct_shop_goods::shop_item_order)) == Numbers{10, 40, 20});
  CHECK(IdsOf(goods.rows(&ct_shop_goods::goods, "b")) == Numbers{40, 20});
  // Values below, between and above those present, which are 1 and 5.
  for (const int64_t absent : {0, 3, 6}) CHECK(goods.rows(&ct_shop_goods::shop_id, absent).empty());
  CHECK(IdsOf(goods.sortedBy(&ct_shop_goods::goods)) == Numbers{30, 40, 20, 10});

  // Positions begin at 0, so with four rows 3 is the last and 4 is outside.
  CHECK(goods.rowAt(3)->id == 10);
  CHECK_FALSE(goods.rowAt(4));
  CHECK_FALSE(goods.rowAt(-1));

  GivenRows<ct_animation_data>({{"high", 0.5}, {"low", -1.5}, {"middle", -0.5}});
  CHECK(Table<ct_animation_data>().sortedBy(&ct_animation_data::top_point_y).front()->animation == "low");
}

TEST_CASE_FIXTURE(EmptyTables, "Tables of one kind are found by name") {
  GivenRows<ct_maze_data>("ct_maze_data1", {{.id = 1, .npc_id = 11}});
  GivenRows<ct_maze_data>("ct_maze_data2", {{.id = 1, .npc_id = 22}});
  CHECK(FindTable<ct_maze_data>("ct_maze_data1")->at(1).npc_id == 11);
  CHECK(FindTable<ct_maze_data>("ct_maze_data2")->at(1).npc_id == 22);
  CHECK_FALSE(FindTable<ct_maze_data>("ct_maze_data3"));

  // A table without rows is still a table, so it is found, unlike one that does not exist.
  GivenRows<ct_maze_data>("ct_maze_data3", {});
  CHECK(FindTable<ct_maze_data>("ct_maze_data3"));
}

TEST_CASE_FIXTURE(EmptyTables, "Columns that the schema cannot name are read by name") {
  // The file has columns that the row type has no field for, puts one of them first and leaves out
  // atk.
  GivenTable("ct_entity_level_common", "range,entity_id,level,hp,rate,ai\n3,tank,1,100,2,7\n4,tank,2,120,2.5,guard\n");
  const auto& levels = Table<ct_entity_level_common>();
  // Six columns of the file and atk, which is missing there but belongs to the schema.
  CHECK(levels.columnCount() == 7);
  // The kind of an extra column is decided by all its cells: rate is a fraction because of the 2.5
  // below, and ai is a text because of "guard", although this row holds 2 and 7. The missing atk
  // reads as 0.
  const TableColumns expected{{"level", 1}, {"hp", 100.0}, {"atk", 0.0}, {"range", 3}, {"rate", 2.0}, {"ai", "7"}};
  CHECK(levels.columns(levels.at("tank", 1)) == expected);
  CHECK(levels.text(levels.at("tank", 2), "ai") == "guard");
  const ct_entity_level_common copy = levels.at("tank", 1);
  // The extra columns are found through the row's place in the table, so a copy has none.
  CHECK_THROWS(levels.columns(copy));

  GivenTable("ct_hero_equipment_forge", "id,gear_weight_3\n1,40\n");
  const auto& forge = Table<ct_hero_equipment_forge>();
  CHECK(forge.integer(forge.at(1), "gear_weight_3") == 40);
  // A column that the file does not have reads as 0.
  CHECK(forge.integer(forge.at(1), "gear_weight_4") == 0);
}

TEST_CASE_FIXTURE(EmptyTables, "Absurd cells are held within what formulas can bear") {
  GivenTable("ct_entity_level_common",
             "entity_id,level,hp,atk,range\ntank,9223372036854775807,1e308,-1e308,-9223372036854775808\n");
  // Fetched by position, because the level is part of the key and has itself been changed by the
  // limit.
  const ct_entity_level_common& tank = *Table<ct_entity_level_common>().rowAt(0);
  constexpr auto largest = static_cast<double>(codec::largestQuantity);
  CHECK(tank.level == codec::largestQuantity);
  CHECK(tank.hp == largest);
  CHECK(tank.atk == -largest);
  CHECK(Table<ct_entity_level_common>().integer(tank, "range") == -codec::largestQuantity);
}

TEST_CASE_FIXTURE(EmptyTables, "Ids stand in the first column, as for the host, when none is called so") {
  // "ID" is not "id", so no column has the expected name and the first one serves as the key.
  host::small::PutFile("tables/ct_shop.csv", "ID,name,skin\n2,loc_shop,red\n");
  CHECK(host::TD::getTable("ct_shop")->row(2)->strValue("skin") == "red");
  CHECK(Table<ct_shop>().at(2).skin == "red");
}

TEST_CASE_FIXTURE(EmptyTables, "A table that does not fit its schema is read as far as it goes") {
  // Replaces the file and has it read again. The unloading is needed because a refresh keeps
  // tables that the host still holds.
  const auto provide = [](std::string csv) {
    host::small::PutFile("tables/ct_shop.csv", std::move(csv));
    host::TD::unloadTable("ct_shop");
    RefreshTables();
  };
  // Columns are found by their names, so their order and the additional remark do no harm and
  // nothing is reported.
  provide("remark,name,id,skin\nfor the host,loc_shop,1,red\n");
  CHECK(Table<ct_shop>().at(1).skin == "red");
  CHECK(host::small::log.console.empty());

  provide("id,name\n1,loc_shop\n");
  CHECK(Table<ct_shop>().at(1).name == "loc_shop");
  CHECK(Table<ct_shop>().at(1).skin.empty());
  CHECK(host::small::log.Contains("tables/ct_shop.csv, line 1, column \"skin\": it is missing"));

  provide("id,skin,name\n1,red,\n2,green,\n1,blue,\n");
  CHECK(Table<ct_shop>().at(1).skin == "red");
  CHECK(Table<ct_shop>().at(2).skin == "green");
  CHECK(host::small::log.Contains("line 4, column \"id\": the key (id 1) is that of tables/ct_shop.csv, line 2"));

  // An unreadable key is an error, raised when the table is asked for and not at the refresh.
  provide("id,skin,name\n1,,\n2.5,,\n");
  CHECK_THROWS_WITH(Table<ct_shop>(), "tables/ct_shop.csv, line 3, column \"id\": \"2.5\" is not a whole number");

  // The tables of the fixture are gone after this, so not even an empty ct_shop is left.
  host::small::Reset();
  ResetAll();
  CHECK_THROWS_WITH(Table<ct_shop>(), "there is no table ct_shop");
}

TEST_CASE_FIXTURE(EmptyTables, "A refresh reads only what the host has dropped, and old rows stay readable") {
  // A text of this length is stored outside the string object, so the old row must keep that
  // memory alive as well.
  GivenRows<ct_shop>({{.id = 1, .name = "a name that is too long to stand inside a string"}});
  GivenRows<ct_shop_goods>({{.id = 1}});
  const ct_shop* shop = Table<ct_shop>().row(1);
  const ct_shop_goods* goods = Table<ct_shop_goods>().row(1);

  GivenRows<ct_shop>({{.id = 1, .name = "new"}});
  CHECK(Table<ct_shop>().at(1).name == "new");
  CHECK(shop->name.ends_with("inside a string"));
  // The same address shows that the goods were not read again when only the shops had changed.
  CHECK(Table<ct_shop_goods>().row(1) == goods);
}

TEST_CASE_FIXTURE(EmptyTables, "A table cache is made once for each load") {
  TableCache<size_t> cache;
  int calls = 0;
  // Counts its own runs, to tell a stored value from one made anew.
  const auto countShops = [&] { return ++calls, Table<ct_shop>().size(); };
  CHECK(cache.Get(countShops) == 0);
  CHECK(cache.Get(countShops) == 0);
  GivenRows<ct_shop>({{.id = 1}});
  CHECK(cache.Get(countShops) == 1);
  // One run for the empty table and one after the new load; the second Get was served from the
  // cache.
  CHECK(calls == 2);
}

}  // namespace
}  // namespace game
