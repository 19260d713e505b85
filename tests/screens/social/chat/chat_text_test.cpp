/*
 * Checks the functions that turn chat data into text, without opening a window. The tables or the
 * server's time are set first, since the results depend on them. Most expected values are a text
 * key with its arguments in brackets, so a wrong argument shows up whatever the language.
 */
#include "screens/social/chat/chat_text.h"
#include "core/timeutils.h"
#include "host/small/runtime.h"
#include "records/equipment/equip_quality.h"
#include "tables/ct_corps_tech.h"
#include "tables/ct_hero_equipment.h"
#include "tests/records/equipment/equipment.h"
#include "tests/support/demo_game.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(EquipmentGame, "a shared piece is named in its colour, and one that the tables lack not at all") {
  // Read from the table, so that the test holds when the piece is renamed.
  const std::string name = Table<ct_hero_equipment>().at(1).name;
  CHECK(GetChatBubbleText({{.equip = Piece(1, 1, 6, 6)}}) ==
        "loc_hero_equipment_share_word(" + GetEquipNameQualityRichColor(3) + "[" + name + "])");
  CHECK(GetChatBubbleText({{.equip = EquipRecord{.cfgId = 999}}}) == "loc_hero_equipment_share_word()");
}

TEST_CASE_FIXTURE(Game, "the game's own lines name titles and technologies, whatever the server puts there") {
  GivenRows<ct_corps_tech>({{.id = 101, .name = "armour"}});
  // Notice 1 passes its parameters on as they are, while others turn an id into a name: in notice
  // 4 the second parameter 101 becomes armour. An id that is not found, or a parameter that is
  // missing, leaves its place empty.
  const std::tuple<int, std::vector<PlayerText>, std::string> cases[] = {
      {1, {"Carol", "101"}, "(Carol,101)"},
      {4, {"Carol", "101"}, "(Carol,armour)"},
      {5, {"101"}, "(armour)"},
      {6, {"Carol", "2"}, "(Carol,loc_guild_job_co_leader)"},
      {7, {"Carol", "77"}, "(Carol,)"},
      {4, {"Carol"}, "(Carol,)"}};
  for (const auto& [number, params, arguments] : cases) {
    const std::string key = fmt::format("loc_chat_corps_notice_{}", number);
    CHECK(GetChatSystemText({key, params}) == key + arguments);
  }
}

TEST_CASE_FIXTURE(DemoGame, "a time has as much of its date as differs from today's") {
  const auto at = [](const timeutils::Date& date) { return timeutils::DateToTimeStamp(date); };
  // Half past midnight, so that days and hours disagree: midnight of the 2nd is more than 24 hours
  // ago and still yesterday, while 23:59 of the 1st, one minute earlier, already needs its date.
  host::small::SetServerTime(at({2031, 1, 3, 0, 30}));
  CHECK(GetSendTimeStr(at({2031, 1, 3, 0, 0})) == "00:00");
  CHECK(GetSendTimeStr(at({2031, 1, 2, 0, 0})) == "Yesterday 00:00");
  CHECK(GetSendTimeStr(at({2031, 1, 1, 23, 59})) == "01-01 23:59");
  CHECK(GetSendTimeStr(at({2030, 12, 31, 9, 5})) == "2030-12-31 09:05");
}

}  // namespace
}  // namespace game
