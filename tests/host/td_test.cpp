/*
 * Feeds small CSV texts to the table store and checks what it parses, how it finds rows and which
 * errors it gives. Texts come in as a table file, as named fragments that are joined, or from a
 * directory of areas. Tables are built when first asked for and then kept, so a changed file needs
 * an unload before it is seen. Bad structure fails when the table is fetched, a bad cell when it
 * is read as a number.
 */
#include "host/small/td.h"
#include <fstream>
#include "codec/table_type.h"
#include "host/small/files.h"
#include "tests/support/temporary_directory.h"

namespace host {
namespace {

struct FreshStore {
  FreshStore() { small::Reset(); }

  static std::shared_ptr<Table> FromFile(std::string csv) {
    small::PutFile("tables/ct_x.csv", std::move(csv));
    // Without the unload, a second call in the same test would get the table of the first.
    TD::unloadTable("ct_x");
    return TD::getTable("ct_x");
  }
};

TEST_CASE_FIXTURE(FreshStore, "A table file may have a byte order mark, either line end, empty lines and quotes") {
  const auto table = FromFile("\xEF\xBB\xBFid,\"text\",rate\r\n1,\"a,\"\"b\"\"\r\nc\",0.5\r\n\r\n2,,\n-3,5\" gun,1e3");
  REQUIRE(table->rowCount() == 3);
  CHECK(table->rowAt(0).strValue("text") == "a,\"b\"\r\nc");
  CHECK(table->rowAt(0).doubleValue("rate") == 0.5);
  CHECK(table->rowAt(1).intValue("rate") == 0);
  CHECK(table->rowAt(1).origin() == "tables/ct_x.csv, line 5");
  CHECK(table->rowAt(2).intValue("id") == -3);
  CHECK(table->rowAt(2).strValue("text") == "5\" gun");

  CHECK(table->columnName(0) == "id");
  // The header gives no types, so they follow from the cells: 1, 2 and -3 against 0.5 and 1e3.
  CHECK(table->columnType(0) == DataTDType::DATATYPE_INT);
  CHECK(table->columnType(1) == DataTDType::DATATYPE_STRING);
  CHECK(table->columnType(2) == DataTDType::DATATYPE_DOUBLE);
  CHECK_THROWS(table->rowAt(3));
  CHECK_THROWS(table->columnName(-1));
  CHECK_FALSE(FromFile("")->row(1));
}

TEST_CASE_FIXTURE(FreshStore, "A damaged table file is refused with its line and column") {
  const std::pair<const char*, std::string> cases[]{
      {"a,b\n1,\"x\n2,y\n", "line 2, column \"b\": a quote stays open"},
      {"a,b\n\"x\"y,1\n", "line 2, column \"a\": there is text behind the closing quote"},
      {"a,b\n1,2\n3\n", "line 3, column \"b\": the row has 1 cells for 2 columns"},
      {"a,b\n1,2,3\n", "line 2, column 3: the row has 3 cells for 2 columns"},
      {"a,b,a\n", "line 1, column 1: \"a\" is there twice"},
      {"\na,\n", "line 2, column 2: the column has no name"},
  };
  for (const auto& [csv, error] : cases) CHECK_THROWS_WITH(FromFile(csv), ("tables/ct_x.csv, " + error).c_str());

  // These cells load without complaint and fail when read. The last has twenty digits, too many
  // for an int64_t, and is refused rather than held to a limit.
  const auto table = FromFile("a\n12x\nnan\n99999999999999999999\n");
  CHECK_THROWS_WITH(table->rowAt(0).doubleValue("a"), "tables/ct_x.csv, line 2, column \"a\": \"12x\" is not a number");
  CHECK_THROWS(table->rowAt(1).doubleValue("a"));
  CHECK_THROWS(table->rowAt(2).intValue("a"));
  CHECK_THROWS_WITH(table->rowAt(0).strValue("b"),
                    "tables/ct_x.csv, line 1, column \"b\": the table has no such column");
}

TEST_CASE_FIXTURE(FreshStore, "Absurd cells are held within what formulas can bear") {
  const auto table = FromFile("a\n9223372036854775807\n-9223372036854775808\n1e308\n");
  CHECK(table->rowAt(0).intValue("a") == codec::largestQuantity);
  CHECK(table->rowAt(1).intValue("a") == -codec::largestQuantity);
  CHECK(table->rowAt(2).doubleValue("a") == static_cast<double>(codec::largestQuantity));
}

TEST_CASE_FIXTURE(FreshStore, "The host finds rows by id, by a second key and by an indexed column") {
  const auto table = FromFile("id,level,name\n7,1,jeep\n7,2,tank\n8,1,jeep\n9,,gun\n");
  std::ranges::reverse(table->m_rows);
  CHECK(table->row(7)->strValue("name") == "jeep");
  CHECK_FALSE(table->row(1));

  // Asking by two keys is an error until the index for them exists. After that, a pair that is not
  // there gives null.
  CHECK_THROWS(table->row(7, 2));
  table->createSubidIndex("level");
  CHECK(table->row(7, 2)->strValue("name") == "tank");
  CHECK_FALSE(table->row(8, 2));
  // With two names the first is the main key and the second the sub key; with one, as above, the
  // main key is the id.
  table->createSubidIndex("name", "id");
  CHECK(table->row("jeep", 8)->origin() == "tables/ct_x.csv, line 4");

  CHECK_THROWS(table->rowsInt("level", 1));
  table->createFieldIndex("level");
  table->createFieldIndex("name");
  CHECK(table->rowsInt("level", 1).size() == 2);
  // The empty level of row 9 is indexed as 0.
  CHECK(table->rowsInt("level", 0).at(0).intValue("id") == 9);
  CHECK(table->rowsStr("name", "jeep").at(1).intValue("id") == 8);
  CHECK(table->rowsStr("name", "ship").empty());

  CHECK(TD::getTable("ct_x", "name") == table);
  // The key column named in the call before stays with the table, so this lookup goes by name.
  CHECK(TD::getTable("ct_x")->row("gun")->intValue("id") == 9);
}

TEST_CASE_FIXTURE(FreshStore, "A loaded table is kept until it is unloaded") {
  const auto old = FromFile("id\n1\n");
  small::PutFile("tables/ct_x.csv", "id\n2\n");
  CHECK(TD::getTable("ct_x")->row(1));
  TD::unloadTable("ct_x");
  CHECK(TD::getTable("ct_x")->row(2));
  // The unload drops the store's hold on the table; whoever still has the pointer can go on
  // reading.
  CHECK(old->rowAt(0).intValue("id") == 1);
}

TEST_CASE_FIXTURE(FreshStore, "The schema's tables exist without rows once they are provided") {
  CHECK_FALSE(TD::getTable("ct_hero"));
  small::ProvideSchemaTables();
  for (const codec::TableType* type : codec::AllTableTypes()) CHECK(TD::getTable(type->name)->rowCount() == 0);
  CHECK(TD::getTable("ct_hero"));
  // A name outside the schema still gives null.
  CHECK_FALSE(TD::getTable("ct_maze_data1"));
}

TEST_CASE_FIXTURE(FreshStore, "Fragments are joined, each with its own columns and its own name in errors") {
  small::AddTableFragment("ct_mail", "title,id\nwelcome,1\n", "a.csv");
  small::AddTableFragment("ct_mail", "id,type\n\n2,x\n", "b.csv");
  const auto mail = TD::getTable("ct_mail");
  CHECK(mail->row(1)->strValue("title") == "welcome");
  // The first fragment has no type column, so its row reads as 0. No fragment has a sender, yet
  // the schema knows it, so it reads as empty.
  CHECK(mail->row(1)->intValue("type") == 0);
  CHECK(mail->row(2)->strValue("sender") == "");
  CHECK_THROWS_WITH(mail->row(2)->intValue("type"), "b.csv, line 3, column \"type\": \"x\" is not a whole number");

  // The misspelt column is noticed at the next fetch, not here. SetTable below then replaces all
  // the fragments, the bad one included.
  small::AddTableFragment("ct_mail", "id,titel\n", "c.csv");
  CHECK_THROWS_WITH(TD::getTable("ct_mail"),
                    "c.csv, line 1, column \"titel\": the schema of ct_mail has no such column");
  small::SetTable("ct_mail", "id\n3\n", "d.csv");
  CHECK(TD::getTable("ct_mail")->rowCount() == 1);
}

TEST_CASE_FIXTURE(FreshStore, "Fragments are gathered from every area of a directory") {
  const TemporaryDirectory directory;
  const std::filesystem::path demo = directory.path() / "demo";
  const auto write = [&](std::string_view path, std::string_view text) {
    std::filesystem::create_directories((demo / path).parent_path());
    // The temporary stream closes at the end of the statement, so the text is on disk before it is
    // read.
    std::ofstream(demo / path) << text;
  };
  write("shop/tables/ct_mail.csv", "id\n2\n");
  write("city/tables/ct_mail.csv", "id\n1\n");
  write("city/tables/ct_local_en.csv", "key,value\n");
  write("city/replies/Protocol1200.json", "{}");
  write("README.md", "");
  // The names come back sorted and once each. City's fragment goes before shop's although it was
  // written later, which makes shop's row the second.
  CHECK(small::AddTableFragments(demo) == std::vector<std::string>{"ct_local_en", "ct_mail"});
  CHECK(TD::getTable("ct_mail")->rowAt(1).origin() == "demo/shop/tables/ct_mail.csv, line 2");

  write("shop/tables/ct_male.csv", "");
  CHECK_THROWS_WITH(small::AddTableFragments(demo), "demo/shop/tables/ct_male.csv: the schema has no such table");
}

}  // namespace
}  // namespace host
