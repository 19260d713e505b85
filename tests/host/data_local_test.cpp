/*
 * Checks how a text key becomes the text that is shown. DataLocal::initLocalMap fills the texts
 * from the table of the language in force, and translate looks up the key and puts in the
 * arguments. A new choice of language is followed by another initLocalMap before its texts are
 * read.
 */
#include "host/small/data_local.h"
#include "host/files.h"
#include "host/game_script_handler.h"
#include "host/small/log.h"
#include "host/small/td.h"

namespace host {
namespace {
using GameScriptHandler::translate;

TEST_CASE("arguments go to their places, and other braces stay") {
  small::Reset();
  // Arguments are put in once, and the result is not searched again. A number beyond the
  // arguments, one too long for an integer and an unclosed brace stay as they are, while {{0}}
  // keeps its outer pair.
  const std::pair<std::string, std::string> cases[] = {
      {"{1} of {0}, {1}", "{0} of one, {0}"},  // the second argument looks like a place itself
      {"{C=#ff0000}{0}{N}", "{C=#ff0000}one{N}"},
      {"{{0}} {2} {} {-1} {0x} {99999999999999999999} {0", "{one} {2} {} {-1} {0x} {99999999999999999999} {0"},
      {"{", "{"}};
  for (const auto& [text, expected] : cases) {
    small::language.texts["loc_text"] = text;
    CHECK(translate("loc_text", {"one", "{0}"}) == expected);
  }
}

TEST_CASE("a key without a text shows itself and its arguments, and is noted") {
  small::Reset();
  CHECK(translate("loc_a", {}) == "loc_a");
  // The arguments follow in parentheses, so their values are not lost with the text.
  CHECK(translate("loc_b", {"5", "x"}) == "loc_b(5,x)");
  CHECK(small::language.missingKeys == std::set<std::string, std::less<>>{"loc_a", "loc_b"});
}

TEST_CASE("the texts are those of the chosen language, else of the stored choice, else of the device") {
  small::Reset();
  small::SetTable("ct_local_en", "key,value\nloc_day,day\nloc_only,English\nloc_day,again\n", "en.csv");
  small::SetTable("ct_local_de", "key,value\nloc_day,Tag\n", "de.csv");
  small::SetTable("ct_local_fr", "key,value\nloc_day,jour\n", "fr.csv");
  DataLocal::initLocalMap();
  CHECK(translate("loc_day", {}) == "day");
  CHECK(small::log.Contains("en.csv, line 4: loc_day has a text already"));

  engine::Settings::setString("userLanguageKey", "de");
  DataLocal::initLocalMap();
  CHECK(translate("loc_day", {}) == "Tag");
  // There is no fallback to the English table: a key that the German one lacks shows itself.
  CHECK(translate("loc_only", {}) == "loc_only");

  // This choice outranks the stored "de", while getLanguageCode still gives "en".
  DataLocal::SetLanguage("fr");
  DataLocal::initLocalMap();
  CHECK(translate("loc_day", {}) == "jour");
  CHECK(DataLocal::getLanguageCode() == "en");

  DataLocal::SetLanguage("xx");
  DataLocal::initLocalMap();
  // A language without a table is logged, and the texts loaded before it stay in use.
  CHECK(translate("loc_day", {}) == "jour");
  CHECK(small::log.Contains("there is no table ct_local_xx"));
}

}  // namespace
}  // namespace host
