/*
 * Checks text for well-formed UTF-8 and builds the error that the codec throws. The check eats the
 * text from the front, a word at a time where it is plain ASCII and a character at a time
 * elsewhere.
 */
#include "codec/wire.h"
#include <fmt/format.h>
#include <algorithm>
#include "codec/varint.h"

namespace codec {
namespace {

/// A row of the Unicode standard's table of well-formed byte sequences.
struct Sequence {
  Byte lowestFirst, highestFirst;
  Byte lowestSecond, highestSecond;
  size_t length;
};
constexpr Sequence sequences[]{
    {0xC2, 0xDF, 0x80, 0xBF, 2}, {0xE0, 0xE0, 0xA0, 0xBF, 3}, {0xE1, 0xEC, 0x80, 0xBF, 3}, {0xED, 0xED, 0x80, 0x9F, 3},
    {0xEE, 0xEF, 0x80, 0xBF, 3}, {0xF0, 0xF0, 0x90, 0xBF, 4}, {0xF1, 0xF3, 0x80, 0xBF, 4}, {0xF4, 0xF4, 0x80, 0x8F, 4},
};

bool IsContinuation(Byte byte) { return (byte & 0xC0) == 0x80; }

/// How many bytes the first character of the text takes; 0 when it is malformed.
size_t CharacterLength(std::string_view text) {
  const Byte first = text[0];
  if (first < 0x80) return 1;
  for (const Sequence& sequence : sequences) {
    // The rows' ranges do not overlap, so one row at most decides. 0xC0, 0xC1 and 0xF5 upwards fit
    // none and end in 0.
    if (first < sequence.lowestFirst || first > sequence.highestFirst) continue;
    if (text.size() < sequence.length) return 0;
    const Byte second = text[1];
    // E0 9F 80 is refused here as overlong, because 0x9F lies below 0xA0.
    if (second < sequence.lowestSecond || second > sequence.highestSecond) return 0;
    return std::all_of(text.begin() + 2, text.begin() + sequence.length, IsContinuation) ? sequence.length : 0;
  }
  return 0;
}

}  // namespace

bool IsUtf8(std::string_view text) {
  while (!text.empty()) {
    // The size comes first, or Load would read past the end of a short text.
    const bool startsWithAsciiWord = text.size() >= wordSize && !(Load<uint64_t>(text.data()) & highBits);
    const size_t length = startsWithAsciiWord ? wordSize : CharacterLength(text);
    if (length == 0) return false;
    text.remove_prefix(length);
  }
  return true;
}

// Prepends, because the innermost step arrives first: "level", then 3, then "heroes" make
// ".heroes[3].level".
void Refusal::InMember(std::string_view name) { path = fmt::format(".{}{}", name, path); }

void Refusal::InElement(size_t index) { path = fmt::format("[{}]{}", index, path); }

void Refuse(std::string_view reason, const Byte* at) {
  Refusal refusal{std::string(reason)};
  refusal.at = at;
  throw refusal;
}

}  // namespace codec
