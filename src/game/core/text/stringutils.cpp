/*
 * Cuts up the texts of table cells, reads numbers and pairs from them, and measures or shortens
 * texts by the width of their characters. Lists go through split, then ReadPair, ParseNumbers and
 * ToCount for each piece. ParseNumber reports an unreadable text as nothing, while the functions
 * built on ToNumber read it as 0. The functions that walk through characters share a view that
 * TakeCharacter shortens from the front until it is empty.
 */
#include "core/text/stringutils.h"
#include <charconv>
#include <cmath>
#include "codec/real.h"
#include "codec/type_info.h"
#include "host/utf8.h"

namespace game {
namespace {

/// The text without the white space around it and its plus sign.
std::string_view BareNumber(std::string_view text) {
  constexpr std::string_view whiteSpace = " \t\n\r\v\f";
  // For a text of white space alone, npos + 1 wraps to 0, which leaves the empty text.
  text = text.substr(0, text.find_last_not_of(whiteSpace) + 1);
  text.remove_prefix(std::min(text.find_first_not_of(whiteSpace), text.size()));
  // std::from_chars accepts no plus sign. "+-5" keeps its own, so that it is not passed on as -5.
  if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
  return text;
}

std::optional<int64_t> ReadWhole(std::string_view text) {
  int64_t number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // The whole text must be used up: "12.5" and "12a" fail here, as does a number beyond 64 bits.
  return error == std::errc{} && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

std::optional<RewardEntry> ReadPair(std::string_view text) {
  const std::vector<int64_t> numbers = ParseNumbers(text);
  // Happens for an empty text only, as split gives at least one piece. Numbers after the second
  // are ignored.
  if (numbers.empty()) return std::nullopt;
  return RewardEntry{.rewardId = numbers[0],
                     .rewardCount = numbers.size() > 1 ? std::optional(numbers[1]) : std::nullopt};
}

// A missing count becomes 0 here. Whoever must tell the two apart needs the RewardEntry.
Amount AmountOf(const RewardEntry& pair) { return {.id = pair.rewardId, .count = pair.rewardCount.value_or(0)}; }

int64_t TakeCharacterWidth(std::string_view& text) {
  constexpr host::utf8::Range ideographs{0x4E00, 0x9FFF}, hiragana{0x3040, 0x309F}, hangul{0xAC00, 0xD7AF};
  const char32_t character = host::utf8::TakeCharacter(text);
  // Characters outside these ranges count 1, katakana among them.
  return ideographs.contains(character) || hiragana.contains(character) || hangul.contains(character) ? 2 : 1;
}

}  // namespace

std::vector<std::string> split(std::string_view text, std::string_view separator, size_t limit) {
  std::vector<std::string> pieces;
  // A limit of 0 is never reached, so it means none. With 2, "a|b|c" gives "a" and "b|c".
  while (pieces.size() + 1 != limit) {
    const size_t end = separator.empty() ? 1 : text.find(separator);
    // Covers npos and, for an empty separator, the last byte, which then becomes the final piece.
    // So "a|" gives "a" and "", and an empty text gives one empty piece.
    if (end >= text.size()) break;
    pieces.emplace_back(text.substr(0, end));
    text.remove_prefix(end + separator.size());
  }
  pieces.emplace_back(text);
  return pieces;
}

std::optional<int64_t> ParseNumber(std::string_view text) {
  text = BareNumber(text);
  // Tried first because a double would lose digits above 2^53: 9007199254740993 would become
  // 9007199254740992.
  if (const auto whole = ReadWhole(text)) return whole;
  constexpr double beyondWholeNumbers = 0x1p63;
  const auto real = codec::ParseReal(text);
  // From 2^63 on, the cast below would have no defined result.
  if (!real || std::abs(*real) >= beyondWholeNumbers) return std::nullopt;
  // Rounds down, not towards 0: "2.9" gives 2, but "-1.5" gives -2.
  return static_cast<int64_t>(std::floor(*real));
}

int64_t ToNumber(std::string_view text) { return ParseNumber(text).value_or(0); }
int64_t ToCount(std::string_view text) { return codec::BoundQuantity(ToNumber(text)); }
double ToReal(std::string_view text) { return codec::BoundReal(codec::ParseReal(BareNumber(text)).value_or(0)); }

// They stand in cells of tables, and are bounded as the numbers there are.
std::vector<int64_t> ParseNumbers(std::string_view text, char separator) {
  std::vector<int64_t> numbers;
  if (text.empty()) return numbers;
  // An unreadable or empty piece still takes its place in the list, so positions match those in
  // the text.
  for (const std::string& piece : split(text, {&separator, 1})) numbers.push_back(ToCount(piece));
  return numbers;
}

std::vector<int64_t> SplitNumberArray(std::string_view text) {
  std::vector<int64_t> numbers = ParseNumbers(text);
  // Also drops pieces that were read as 0 for being unreadable, so positions no longer match the
  // text.
  std::erase_if(numbers, [](int64_t number) { return number <= 0; });
  return numbers;
}

std::optional<Amount> ParseAmount(std::string_view text) {
  const std::optional<RewardEntry> pair = ReadPair(text);
  return pair ? std::optional(AmountOf(*pair)) : std::nullopt;
}

Amount ToAmount(std::string_view text) { return ParseAmount(text).value_or(Amount{}); }

std::vector<Amount> SplitItemRewards(std::string_view text) {
  std::vector<Amount> amounts;
  for (const RewardEntry& pair : ParseRewardList(text)) amounts.push_back(AmountOf(pair));
  return amounts;
}

std::vector<RewardEntry> ParseRewardList(std::string_view text) {
  std::vector<RewardEntry> rewards;
  for (const std::string& piece : split(text, "|")) {
    // Empty pieces are skipped, so a "|" at the end adds no reward.
    if (std::optional<RewardEntry> pair = ReadPair(piece)) rewards.push_back(std::move(*pair));
  }
  return rewards;
}

std::optional<int64_t> FormatThousandToNumber(std::string_view text) {
  std::string digits(text);
  // Commas go wherever they stand: "1,234" gives 1234, and "1,2" gives 12.
  std::erase(digits, ',');
  return ParseNumber(digits);
}

std::string ToValidUtf8(std::string_view text) {
  std::string valid;
  while (!text.empty()) {
    const std::string_view before = text;
    const bool isValid = host::utf8::TakeCharacter(text) != host::utf8::invalid;
    // Valid characters are copied byte for byte, and each failed take leaves one replacement
    // character.
    valid += isValid ? before.substr(0, before.size() - text.size()) : "\uFFFD";
  }
  return valid;
}

int64_t GetStringCharCount(std::string_view text) {
  int64_t count = 0;
  while (!text.empty()) count += TakeCharacterWidth(text);
  return count;
}

std::string CutToCharCount(std::string_view text, int64_t limit) {
  std::string_view rest = text;
  // Tests before it takes, so a wide last character can pass the limit by 1: two ideographs at
  // limit 3 are both kept, with a width of 4.
  for (int64_t count = 0; count < limit && !rest.empty();) count += TakeCharacterWidth(rest);
  return std::string(text.substr(0, text.size() - rest.size()));
}

std::string Shorten(std::string_view text, int64_t limit, std::string_view ellipsis) {
  // The ellipsis comes on top of the limit: "abcdef", 3 and "..." give "abc...". A text exactly at
  // the limit stays whole.
  return GetStringCharCount(text) > limit ? CutToCharCount(text, limit).append(ellipsis) : std::string(text);
}

}  // namespace game
