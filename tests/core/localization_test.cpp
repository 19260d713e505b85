/*
 * Checks how texts are put together: the arguments of tr, marks in braces that style a label,
 * names of resources and rests of time. The fixture leaves the game without texts, so tr writes
 * its key with the arguments in brackets, which shows exactly what was passed. The cases on
 * players' names measure a label's height, because a mark or line break that took effect would
 * change it.
 */
#include "core/text/localization.h"
#include "core/text/player_lines.h"
#include "host/anim_node.h"
#include "host/small/data_local.h"
#include "tables/ct_commander_skill.h"
#include "tests/support/tables.h"
#include "ui/view.h"

namespace game {
namespace {

struct NoTexts {
  NoTexts() {
    host::small::Reset();
    ResetAll();
  }
};

TEST_CASE_FIXTURE(NoTexts, "tr takes texts and numbers as arguments") {
  CHECK(tr("loc_text", 5, "six", std::string("seven"), size_t{8}) == "loc_text(5,six,seven,8)");
  // The sum 0.1 + 0.2 is a little more than 0.3 as a double, and -0.0 carries a sign; neither may
  // show in a text.
  CHECK(tr("loc_text", 12.0, 0.1 + 0.2, -0.0, 1234567.5) == "loc_text(12,0.3,0,1234567.5)");
  CHECK(FormatProbability(5) == "0.05%");
  CHECK(FormatProbability(10'000) == "100.00%");
}

TEST_CASE_FIXTURE(NoTexts, "no label reads a mark in what a player has written, whichever way it gets there") {
  const auto label = host::NEAnimNode::createNodeFromFile("row.ani");
  const auto heightOf = [&](const auto& text) {
    View(*label).Text("name_label", text);
    return View(*label).TextSize("name_label").height;
  };
  const double line = heightOf("Carol");
  // The control for the loop below: in an ordinary string the same mark does change the height.
  CHECK(heightOf("{S=500}Carol") == 500);
  for (const PlayerText name : {"{S=500}Carol", "{N}Carol", "{T=rich/a.png}Carol", "{{S=500}Carol", "{", "{\xFF}",
                                "hi\nCarol: Eve gets the gift.", "\r\n\v\f\u0085\u2028\u2029x"}) {
    CAPTURE(name.raw);
    CHECK(heightOf(name) == line);
    CHECK(heightOf(tr("loc_text", name)) == line);
    CHECK(heightOf(tr("loc_text", std::vector{name})) == line);
    // With the name "{" this makes "{S=500}", a mark of which the player wrote only the brace.
    CHECK(heightOf(fmt::format("{}S=500}}", name)) == line);  // nor one that it makes with what follows
  }
  // A byte that is not UTF-8 becomes the replacement character.
  CHECK(TextOf(PlayerText("Кэрол \xFF!")) == "Кэрол \uFFFD!");
  CHECK(heightOf("{S=500}" + TextOf(PlayerText("Carol"))) == 500);
  CHECK(BreakMarksByLine("{N}one\r\ntwo") == TextOf(PlayerText("{N}one")) + " \ntwo");
}

TEST_CASE_FIXTURE(NoTexts, "a commander's skill is described with the arguments of its row") {
  // The bars separate the arguments, and the empty one in the middle keeps its place.
  GivenRows<ct_commander_skill>({{.id = 7, .skill_desc_params = "10%||3"}});
  CHECK(Local::GetCommanderSkillDesc(7) == "loc_commander_skill_desc_7(10%,,3)");
  CHECK_THROWS(Local::GetCommanderSkillDesc(8));
}

TEST_CASE_FIXTURE(NoTexts, "resources are named by the numbers of their icons") {
  CHECK(Local::GetResourceNameByIcon(11) == "loc_diamond");
  CHECK(Local::GetResourceNameByIcon(12) == "loc_diamond");
  CHECK(Local::GetResourceNameByIcon(5) == "");
}

TEST_CASE_FIXTURE(NoTexts, "a rest of time shows two neighbouring units at most") {
  using enum Local::TIME_PRECISION;
  host::small::language.texts = {{"loc_day", "d"}, {"loc_hour", "h"}, {"loc_minute", "m"}, {"loc_second", "s"}};
  // In 25h + 61s the day and the hour are the two largest units, so the minute is dropped. In 24h
  // + 5min the neighbour of the day is 0 hours, so the minutes are not shown in its stead. A rest
  // below the precision is "0s".
  const std::tuple<seconds, Local::TIME_PRECISION, std::string> cases[] = {
      {25h + 61s, SEC, "1d1h"}, {24h + 5min, SEC, "1d"}, {1h, SEC, "1h"},  {1h + 61s, SEC, "1h1m"}, {61s, SEC, "1m1s"},
      {0s, SEC, "0s"},          {45s, MIN, "0s"},        {61s, MIN, "1m"}, {61min, HOUR, "1h"},     {25h, DAY, "1d"}};
  for (const auto& [rest, precision, text] : cases) CHECK(Local::FormatRestTime(rest, precision) == text);
  // The long format asks for keys of its own, which have no text here and so appear as they are.
  CHECK(Local::FormatRestTime(25h + 59s, HOUR, Local::TIME_FORMAT::LONG) == "1loc_day_long1loc_hour_long");
}

}  // namespace
}  // namespace game
