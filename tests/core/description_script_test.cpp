/*
 * Runs short Lua scripts against a record and checks the text that they leave in data. Run and
 * ErrorOf are the two ways in: one returns the text, the other the message of the error that the
 * script must raise. The script sees the record under the name of its kind, hero or elite. The
 * later cases check the limits around a script: what it can reach, what it can leave behind, and
 * how many steps and how much memory it may use.
 */
#include "core/text/description_script.h"

namespace game {
namespace {

// Has one value of each kind that the scripts read: a whole number, a fraction, a text and a list
// of records. Lua counts from 1, so hero.buff[2].time is 8.
const ScriptRecord hero = {
    {"atk", {int64_t{1200}}},
    {"rate", {0.125}},
    {"name", {"Ada"}},
    {"buff",
     {std::vector<ScriptValue>{{ScriptRecord{{"time", {int64_t{3}}}}}, {ScriptRecord{{"time", {int64_t{8}}}}}}}},
};

std::string Run(const std::string& script) { return ExecuteHeroSkillDescLuaScript(script, hero); }

// A script that runs without an error gives a text too, so the check on the reason fails and shows
// what the script produced.
std::string ErrorOf(const std::string& script) {
  try {
    return "no error, but " + Run(script);
  } catch (const std::runtime_error& error) {
    return error.what();
  }
}

void CheckFailures(std::initializer_list<std::string> scripts, const char* reason) {
  for (const std::string& script : scripts) {
    const std::string error = ErrorOf(script);
    CHECK_MESSAGE(error.find(reason) != error.npos, script, ": ", error);
  }
}

TEST_CASE("a description builds its text from the record with text, number and table operations") {
  // The + joins texts but adds where both sides read as numbers, so "1" + 2 is 3. Inserting 3, 1
  // and 2 at the front gives 2, 1, 3; sorted and without its last item, that is 1-2. The length of
  // a text counts bytes, 6 for two Chinese characters. A script that sets no data gives an empty
  // text.
  const std::pair<std::string, std::string> cases[] = {
      {R"(data = hero.name .. " deals " .. math.floor(hero.atk * hero.rate))", "Ada deals 150"},
      {R"(data = ("%.1f%%"):format(params.rate * 100) -- a comment)", "12.5%"},
      {R"(if #hero.buff > 1 then data = hero.buff[2].time end)", "8"},
      {R"(data = "for " + hero.buff[1].time + "s, " + ("1" + 2))", "for 3s, 3"},
      {R"(local t = {} for n in ("3,1,2"):gmatch("[^,]+") do table.insert(t, 1, n) end
          table.sort(t) table.remove(t) data = table.concat(t, "-"))",
       "1-2"},
      {R"(data = (" " .. ("ab "):rep(70)):match("^%s*(.-)%s*$"):gsub("[a-zA-Z0-9]+ ", ""))", "ab"},
      {R"(data = ("x"):rep(300):find("a-b-c-d-e-f", 1, true) or #"指挥")", "6"},
      {R"(local sum = 0 for n = 1, 5000 do sum = sum + n end data = sum)", "12502500"},
      {"local unused = 1", ""},
      {"", ""}};
  for (const auto& [script, text] : cases) CHECK(Run(script) == text);
}

TEST_CASE("a description writes a whole number without a fraction, and cuts one off where it asks for that") {
  // Whole numbers are given as doubles here, and 5.0 must still read as 5. 1200 * 1.333 is 1599.6,
  // which %d cuts to 1599 instead of raising an error.
  const ScriptRecord skill{{"atk", {1200.0}}, {"time", {5.0}}, {"share", {2.5}}, {"para", {int64_t{26}}}};
  const std::pair<const char*, const char*> cases[] = {{"data = 'Burns for ' .. hero.time .. ' s'", "Burns for 5 s"},
                                                       {"data = hero.share .. '%'", "2.5%"},
                                                       {"data = hero.atk * hero.para / 100", "312"},
                                                       {"data = string.format('%d', hero.atk * 1.333)", "1599"}};
  for (const auto& [script, text] : cases) CHECK(ExecuteHeroSkillDescLuaScript(script, skill) == text);
}

TEST_CASE("a kept script reads the record of each run, under the name of its kind") {
  // Exactly one of the two names is set in a run. The same script runs three times, so a record
  // kept from an earlier run would show.
  const std::string script = "data = (hero and 'hero ' or 'elite ') .. (hero or elite).atk";
  CHECK(Run(script) == "hero 1200");
  CHECK(ExecuteHeroSkillDescLuaScript(script, {{"atk", {int64_t{5}}}}) == "hero 5");
  CHECK(ExecuteEliteSkillDescLuaScript(script, {{"atk", {2.5}}}) == "elite 2.5");
}

TEST_CASE("a faulty description raises an error that names its line") {
  // The second line fails in three ways: while parsing, on indexing a missing value and by the
  // script's own error.
  CheckFailures({"data = 1\ndata = = 2", "data = 1\ndata = hero.none.time", "\nerror('mine')"}, "description:2:");
  CheckFailures({"data = {}"}, "leaves a table in data");
  // The error raised is a table, which has no text to pass on.
  CheckFailures({"error({})"}, "no reason");
  // The second script begins like precompiled Lua, which is refused as well.
  CheckFailures({"return 'mine'", "\x1bLua"}, "description:");
}

TEST_CASE("a description reaches nothing outside, and leaves nothing to the next") {
  // This is the full list of what pairs finds in _ENV, so a function added to the environment has
  // to be added here too.
  CHECK(Run(R"(local names = {} for name in pairs(_ENV) do names[#names + 1] = name end
               table.sort(names) data = table.concat(names, " "))") ==
        "assert error ipairs math next pairs select string table tonumber tostring type unpack");
  CHECK(Run("data = tostring(string.dump or ('').dump or math.random)") == "nil");

  // Reads a global, a library function and a field of the record, the three things that the script
  // in between overwrites.
  const std::string look = "data = tostring(left) .. ('a'):upper() .. hero.buff[1].time";
  CHECK(Run(look) == "nilA3");
  Run("left = 1 string.upper = string.lower hero.buff[1].time = 0");
  CHECK(Run(look) == "nilA3");
}

TEST_CASE("a description that would not end is stopped, also inside a library function") {
  std::string holes = "local t = {";  // a table whose length reads as 2^29
  // Sets only the 30 keys that are powers of 2. Since 2^29 is set and the next key is not, Lua may
  // take 2^29 as the length, and the assert makes sure that it did. Shifting or sorting such a
  // table takes hundreds of millions of steps with hardly any memory.
  for (int power = 29; power >= 0; --power) holes += fmt::format("[{}] = 1, ", 1 << power);
  holes += "} assert(#t == 2^29) ";

  // Counting Lua's own instructions is not enough, because one call into a library can run for
  // ages. So beside plain loops and recursion there are patterns that backtrack, long searches,
  // comparisons of long texts and the repetition of an empty text, which uses no memory and so can
  // be stopped only by its steps.
  CheckFailures({"while true do end", "::again:: goto again", "local function f() return f() end f()",
                 "local function f() return 1 + f() end f()", "data = (''):rep(2^31 - 1)",
                 "data = ('a'):rep(200):find(('a*'):rep(20) .. 'b')",
                 "data = ('a'):rep(40):match(('a?'):rep(40) .. ('a'):rep(40))",
                 "data = ('a'):rep(200):gsub(('[]a].-'):rep(9) .. 'b', '')", "data = ('('):rep(30000):find('%b()')",
                 "data = ('a'):rep(30000):find(('a'):rep(15000) .. 'b', 1, true)",
                 "data = ('a'):rep(30000):gsub('', ('%0'):rep(15000))",
                 "for _ in ('a'):rep(200):gmatch(('.-'):rep(9) .. 'b') do end",
                 "local search = ('a'):rep(1000):gmatch('.-b') while true do search() end",
                 "local a, b = ('\\0'):rep(30000), ('\\0'):rep(30000) while a <= b do end",
                 holes + "table.insert(t, 1, 0)", holes + "table.remove(t, 1)", holes + "table.sort(t, tonumber)"},
                "too many steps");
}

TEST_CASE("a description that takes too much memory is stopped") {
  // One large text, one that doubles, and many small ones kept alive by a growing chain of tables.
  CheckFailures({"data = ('x'):rep(1000000)", "data = 'x' while true do data = data .. data end",
                 "local x = ('x'):rep(1500) while true do data = {data, x .. 1, x .. 2} end"},
                "not enough memory");
  // Here the depth of the nesting stops the parser before the memory runs out.
  CheckFailures({"data = " + std::string(100'000, '(')}, "C levels");
  // A stopped script must not use up the allowance of the next.
  CHECK(Run("data = 'still fine'") == "still fine");
}

}  // namespace
}  // namespace game
