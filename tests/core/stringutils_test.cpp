/*
 * Checks how texts from tables become pieces, numbers, amounts and rewards, and how texts are
 * measured and cut for display. Text that is no number mostly reads as 0 instead of raising an
 * error, and quantities are held within codec::largestQuantity. Widths count one or two per
 * character, and cutting goes by the same widths.
 */
#include "core/text/stringutils.h"
#include "codec/type_info.h"

namespace game {
namespace {
using Texts = std::vector<std::string>;
using Numbers = std::vector<int64_t>;

// A limit of 0 means none; otherwise it is the number of pieces, so 2 turns "1|2|3|4" into "1" and
// "2|3|4". Separators are matched from the left, which leaves the third colon of "a:::b::" with
// the b. An empty separator gives single characters.
TEST_CASE("split keeps empty pieces, and with a limit the rest") {
  struct Case {
    const char *text, *separator;
    size_t limit;
    Texts pieces;
  };
  for (const Case& test : {Case{"a,,b,", ",", 0, {"a", "", "b", ""}},
                           {",a", ",", 0, {"", "a"}},
                           {"", ",", 0, {""}},
                           {"abc", ",", 0, {"abc"}},
                           {"1|2|3|4", "|", 2, {"1", "2|3|4"}},
                           {"1|2|3|4", "|", 1, {"1|2|3|4"}},
                           {"x.y", ".", 9, {"x", "y"}},
                           {"a:::b::", "::", 0, {"a", ":b", ""}},
                           {"abc", "", 0, {"a", "b", "c"}}}) {
    CAPTURE(test.text);
    CHECK(split(test.text, test.separator, test.limit) == test.pieces);
  }
}

// 9007199254740993 is 2^53 + 1, which a double cannot hold, so whole numbers must not be read by
// way of one. Fractions are rounded down, -2.5 to -3, and 1e30 does not fit 64 bits and gives 0.
TEST_CASE("a number is the whole text or nothing") {
  const std::pair<const char*, int64_t> cases[] = {
      {"12", 12}, {" +7\r\n", 7}, {"-3", -3},    {"9007199254740993", 9007199254740993},
      {"2.9", 2}, {"-2.5", -3},   {"1e3", 1000}, {"", 0},
      {" ", 0},   {"12x", 0},     {"1 2", 0},    {"+-1", 0},
      {"nan", 0}, {"1e30", 0}};
  for (const auto& [text, number] : cases) CHECK(ToNumber(text) == number);
  CHECK(ToReal(" 0.25") == 0.25);
  CHECK(ToReal("+2.5e3\n") == 2500);
  for (const char* text : {"inf", "nan", "1e999", "0x10", "1,5", "1.5.2", "1e", "++1", "-", "."}) {
    CAPTURE(text);
    CHECK(ToReal(text) == 0);
  }
  CHECK(FormatThousandToNumber("-1,002,500") == -1'002'500);
  CHECK(FormatThousandToNumber("0") == 0);
  CHECK_FALSE(FormatThousandToNumber(""));
  CHECK_FALSE(FormatThousandToNumber("2,5k"));
}

TEST_CASE("the lists of the tables are read in their order") {
  // An unreadable piece becomes 0 and keeps its place, so the positions of the others do not
  // shift.
  CHECK(ParseNumbers("3|x|-1", '|') == Numbers{3, 0, -1});
  CHECK(ParseNumbers("").empty());
  constexpr int64_t largest = codec::largestQuantity;
  // The first three fit 64 bits and are then held at the largest quantity; 1e308 does not fit and
  // is already 0 before that.
  CHECK(ParseNumbers("9223372036854775807,-9223372036854775808,1e18,1e308,nan") ==
        Numbers{largest, -largest, largest, 0, 0});
  // This list, unlike ParseNumbers, keeps only numbers above 0.
  CHECK(SplitNumberArray("3,0,5,-1,x") == Numbers{3, 5});
  CHECK(ParseAmount("5,0") == Amount{5, 0});
  CHECK_FALSE(ParseAmount(""));
  // A missing count reads as 0, and the empty piece after the last bar gives no reward.
  CHECK(SplitItemRewards("1001,2|1002,0|7|") == std::vector<Amount>{{1001, 2}, {1002, 0}, {7, 0}});
  CHECK(SplitItemRewards("").empty());

  const std::vector<RewardEntry> rewards = ParseRewardList("1001,2|7");
  REQUIRE(rewards.size() == 2);
  CHECK(rewards[0].rewardId == 1001);
  CHECK(rewards[0].rewardCount == 2);
  CHECK_FALSE(rewards[1].rewardCount);
}

TEST_CASE("ideographs, hiragana and Hangul are twice as wide, and a text is cut between characters") {
  // The text of four escapes stands on the borders of the ideographs: U+4DFF and U+A000 count 1,
  // U+4E00 and U+9FFF count 2, together 6.
  const std::pair<const char*, int64_t> widths[] = {
      {"", 0},        {"ab", 2}, {"指挥", 4}, {"あア", 3}, {"한", 2}, {"，é😀", 3}, {"\u4DFF\u4E00\u9FFF\uA000", 6},
      {"\xe6\x8c", 2}};
  for (const auto& [text, width] : widths) CHECK(GetStringCharCount(text) == width);

  // A character that begins before the limit is kept whole: "ab" fills 2 of 3, so the ideograph
  // still comes in and the result is 4 wide.
  CHECK(CutToCharCount("ab指", 3) == "ab指");
  CHECK(CutToCharCount("a指b", 3) == "a指");
  CHECK(CutToCharCount("é😀x", 2) == "é😀");
  CHECK(CutToCharCount("ab", 5) == "ab");
  CHECK(CutToCharCount("ab", 0) == "");

  CHECK(Shorten("ab指", 4) == "ab指");
  // The width is 5, over the limit of 4, so the text is cut; the dots come on top of the limit.
  CHECK(Shorten("ab指c", 4) == "ab指...");
  CHECK(Shorten("a指挥官", 4, "..") == "a指挥..");
}

}  // namespace
}  // namespace game
