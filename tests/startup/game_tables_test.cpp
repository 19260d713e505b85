/*
 * Puts small CSV tables among the host's files and checks what a table reload refreshes, what it
 * keeps and what it survives. PutTables spreads one word over three tables, so that a second
 * reload shows which of them were read again. The other cases cover a damaged model library, the
 * report of the client's version, the indexes and damaged tables. In each of them the files or the
 * build's settings are in place before the call that reads them.
 */
#include "game_tables.h"
#include "core/config_data_model.h"
#include "core/text/localization.h"
#include "host/data_local.h"
#include "host/small/files.h"
#include "host/small/log.h"
#include "host/small/platform.h"
#include "host/small/screen/display.h"
#include "host/small/td.h"
#include "tables/ct_shop.h"
#include "tests/support/game.h"

namespace game {
namespace {

// One word goes into a battle value, a shop's name and an English text, so a later lookup tells by
// itself which generation of the files it came from.
void PutTables(std::string_view word) {
  host::small::PutFile("tables/ct_battle_config.csv", fmt::format("id,value\n1,{}\n", word));
  host::small::PutFile("tables/ct_shop.csv", fmt::format("id,skin,name\n1,,{}\n", word));
  host::small::PutFile("tables/ct_local_en.csv", fmt::format("key,value\nloc_word,{}\n", word));
}

TEST_CASE_FIXTURE(Game, "A reload reads the texts and the battle configuration afresh and keeps the other tables") {
  PutTables("old");
  OnGameReloadTable();
  CHECK(GetBattleCfgValue(1) == "old");
  CHECK(tr("loc_word") == "old");

  PutTables("new");
  OnGameReloadTable();
  CHECK(GetBattleCfgValue(1) == "new");
  CHECK(tr("loc_word") == "new");
  // This is the case's first look at the shop, made when the file already says "new"; the old name
  // must therefore stem from the first reload.
  CHECK(Table<ct_shop>().at(1).name == "old");

  host::small::PutFile("tables/ct_local_de.csv", "key,value\nloc_word,alt\n");
  // The row for de sets is_word, which the last check of the case finds again in the display as
  // wrapping at spaces.
  host::small::PutFile("tables/ct_local_title.csv", "type,is_word\nde,1\n");
  host::engine::Settings::setString("userLanguageKey", "de");
  host::DataLocal::SetLanguage("de");
  OnGameReloadTable();
  // The language stays the same between the two reloads, so "neu" shows that the current
  // language's file is read again as well.
  host::small::PutFile("tables/ct_local_de.csv", "key,value\nloc_word,neu\n");
  OnGameReloadTable();
  CHECK(tr("loc_word") == "neu");
  CHECK(host::small::display.wrapsAtSpaces);
}

TEST_CASE_FIXTURE(Game, "A damaged game library costs the models, not the texts") {
  PutTables("new");
  host::small::PutFile("client.sd", "\xFF");
  OnGameReloadTable();
  CHECK(TakeErrors().size() == 1);
  CHECK(tr("loc_word") == "new");
}

TEST_CASE_FIXTURE(Game, "A reload tells the client's version, on phones also to the crash reporter") {
  host::small::build = {.operatingSystem = "win32", .majorVersion = 3, .minorVersion = 14};
  host::small::crashReport = {};
  OnGameReloadTable();
  CHECK(host::small::log.Contains("++++ ClientVersion:3.14"));
  CHECK(host::small::log.Contains("++++ ct_battle_config.bd is not Exist"));
  // The report was emptied above, and the second half changes nothing but the operating system, so
  // the phone alone accounts for the version that appears there.
  CHECK(host::small::crashReport.version.empty());

  host::small::build.operatingSystem = "ios";
  OnGameReloadTable();
  CHECK(host::small::crashReport.version == "3.14");
  CHECK(host::small::crashReport.userValues["client_version"] == "3.14");
}

TEST_CASE_FIXTURE(Game, "Every index names columns of the schema, and only overseas builds index the communities") {
  GivenTable("ct_hero_star", "quality,star,max_level\n4,1,10\n4,2,20\n");
  BuildTableIndexes();
  // The key is quality and star: of the two rows with quality 4, star 2 picks the one with
  // max_level 20.
  CHECK(host::TD::getTable("ct_hero_star")->row(4, 2)->intValue("max_level") == 20);
  // A lookup by columns without an index throws, which is how the case sees that this index was
  // not built.
  CHECK_THROWS(host::TD::getTable("ct_activity_community")->rowsStr("publisher", "dulm"));

  host::small::build.isOverSeas = true;
  BuildTableIndexes();
  CHECK_NOTHROW(host::TD::getTable("ct_activity_community")->rowsStr("publisher", "dulm"));
}

TEST_CASE_FIXTURE(Game, "A damaged table is logged and stops neither the reload nor the indexes") {
  // The quote opened in the header is never closed, which makes this table unreadable, while
  // ct_push is still sound at the reload.
  host::small::PutFile("tables/ct_country_model.csv", "id,\"type\n");
  host::small::PutFile("tables/ct_push.csv", "id,type_team\n1,7\n");
  OnGameReloadTable();
  host::small::PutFile("tables/ct_push.csv", "");
  BuildTableIndexes();
  // The file is empty by now, so the one row found is the one read before, and its index still
  // works.
  CHECK(host::TD::getTable("ct_push")->rowsInt("type_team", 7).size() == 1);
  CHECK(TakeErrors().size() == 2);
}

TEST_CASE_FIXTURE(Game, "The demo's tables fit the schema, and no two of its areas give the same row") {
  for (const std::string& name : host::small::AddTableFragments(host::small::ResourceDirectory() / "demo")) {
    CHECK_NOTHROW(UntypedTable(*codec::FindTableType(name), name, host::TD::getTable(name)));
  }
}

}  // namespace
}  // namespace game
