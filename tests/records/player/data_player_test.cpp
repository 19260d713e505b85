/*
 * Texts, wrapping and the reported code are checked after each change of language, with the device
 * set to a language that has no row here.
 */
#include "records/player/data_player.h"
#include "core/text/localization.h"
#include "host/small/data_local.h"
#include "host/small/screen/display.h"
#include "tables/ct_local_title.h"
#include "tests/support/game.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(Game,
                  "a chosen language replaces the device's, brings its texts and wrapping, and outlasts a login") {
  // Wrapping at spaces follows is_word, which the second row leaves unset.
  GivenRows<ct_local_title>({{.type = "de", .is_word = 1}, {.type = "ja"}});
  GivenTable("ct_local_de", "key,value\nloc_gold,Gold\n");
  GivenTable("ct_local_ja", "key,value\nloc_gold,金\n");
  host::small::language.ofDevice = "fr";
  CHECK(GetLanguageCode() == "fr");

  UpdateLanguageCode("de");
  CHECK(tr("loc_gold") == "Gold");
  CHECK(host::small::display.wrapsAtSpaces);

  UpdateLanguageCode("ja");
  CHECK(tr("loc_gold") == "金");
  CHECK_FALSE(host::small::display.wrapsAtSpaces);

  // An empty code must not undo the choice, and neither must the reset of the player's records.
  UpdateLanguageCode("");
  ResetPlayerRecords();
  CHECK(GetLanguageCode() == "ja");
}

}  // namespace
}  // namespace game
