/*
 * Checks the helpers for texts on pairs of result and expectation, then splitting by pattern, then
 * reading by bytes and as yes or no. Patterns, character classes and positions follow Lua: %d is a
 * digit, % escapes, and positions begin at 1.
 */
#include "core/text/string_extensions.h"

namespace game::strings {
namespace {

using Texts = std::vector<std::string>;

// The second argument of trim is a set of characters, not a text: "%d,a-c" takes "1,b" and "2,a"
// off the ends, and "^%d" takes off all but digits. A suffix counts towards the length in
// truncate, so "abcde" with "..." is cut at 6 because 5 + 3 is more. The ensure functions add only
// what does not overlap: "hellowo" and "world" share "wo".
TEST_CASE("texts are trimmed, filled, cut, joined and escaped") {
  const std::pair<std::string, std::string_view> cases[] = {
      {repeat("ab", 3), "ababab"},
      {repeat("ab", -1), ""},
      {trim(" \t\v a b\r\n\f"), "a b"},
      {trim("  "), ""},
      {trim("1,b x 2,a", "%d,a-c"), " x "},
      {trim("ab12c", "^%d"), "12"},
      {trimstart("00700", "0"), "700"},
      {trimend("00700", "0"), "007"},
      {trimend(" a ", ""), " a "},
      {padstart("7", 3, "0"), "007"},
      {padstart("ab", 5, "xy"), "yxyab"},
      {padstart("abc", 2), "abc"},
      {padstart("a", 3, ""), "a"},
      {padend("ab", 5, "xy"), "abxyx"},
      {padend("abc", 2), "abc"},
      {truncate("abcdefgh", 6), "abcdef"},
      {truncate("abcdefgh", 6, "..."), "abc..."},
      {truncate("abcde", 6, "..."), "abc..."},
      {truncate("abc", 6, "..."), "abc"},
      {truncate("abcdefgh", 3, "..."), "abc"},
      {ensurestart("world", "hellowo"), "helloworld"},
      {ensurestart("abcdef", "xyab"), "xyabcdef"},
      {ensurestart("aab", "aa"), "aab"},
      {ensureend("abc", "cde"), "abcde"},
      {ensureend("abc", "x"), "abcx"},
      {ensureend("abc", ""), "abc"},
      {esc(R"(a"b'c\)"), R"(a\"b\'c\\)"},
      {unesc(R"(a\"b\\c\)"), R"(a"b\c)"},
      {escregex("5% (a.b)"), "5%% %(a%.b%)"},
      {unescregex("5%% %(a%.b%)"), "5% (a.b)"},
  };
  for (const auto& each : cases) CHECK(each.first == std::string(each.second));
}

TEST_CASE("a pattern splits at each match, and one that cannot raises an error") {
  // Matches at the very start and end leave empty pieces there.
  CHECK(splitpattern("1a22b333", "%d+") == Texts{"", "a", "b", ""});
  // The limit counts pieces, so the second keeps the rest unsplit.
  CHECK(splitpattern("a, b,c", ",%s*", 2) == Texts{"a", "b,c"});
  CHECK(splitpattern("a.*b", escpattern(".*")) == Texts{"a", "b"});
  CHECK(splitpattern("", "%d") == Texts{""});
  // This pattern can match nothing at all, and an empty match would never move the split forward.
  CHECK_THROWS_AS(splitpattern("abc", "%d*"), std::invalid_argument);
  CHECK_THROWS_AS(splitpattern("abc", "[a"), std::invalid_argument);
}

TEST_CASE("a text is read by its bytes, as a blank, and as yes or no") {
  CHECK(byteAt("abc", 1) == 'a');
  CHECK(byteAt("abc", -1) == 'c');
  CHECK(byteAt("abc", -3) == 'a');
  // Just outside the valid positions, which are 1 to 3 and -3 to -1.
  for (const int64_t outside : {0, 4, -4}) CHECK_FALSE(byteAt("abc", outside));
  CHECK(totable("ab") == Texts{"a", "b"});
  CHECK(totable("").empty());
  CHECK(isblank(" \n"));
  CHECK_FALSE(isblank(" a"));
  CHECK(tobool("YES") == true);
  CHECK(tobool("Off") == false);
  // Neither yes nor no is a third result, distinct from false.
  CHECK_FALSE(tobool("maybe").has_value());
}

}  // namespace
}  // namespace game::strings
