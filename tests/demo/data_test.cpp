// The files of all areas under demo/, also those that no session reads.
#include "demo/app/data.h"
#include "demo/app/server/server.h"
#include "host/td.h"
#include "tests/support/game.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(Game, "every answer of the stand-in server fits the schema") {
  for (const std::string& mistake : demo::Server().CheckFiles()) FAIL_CHECK(mistake);
}

TEST_CASE_FIXTURE(Game, "the demo's tables and texts fit the schema, and no key is there twice") {
  demo::ProvideDemoData();
  host::small::log.onPrint = [](std::string_view line) { FAIL_CHECK(line); };  // a player's client only warns
  for (const std::string& name : demo::DemoTables()) {
    const auto load = [&] {
      if (const auto source = host::TD::getTable(name)) UntypedTable(*codec::FindTableType(name), name, source);
    };
    CHECK_NOTHROW(load());
  }
  host::small::log.onPrint = nullptr;
}

}  // namespace
}  // namespace game
