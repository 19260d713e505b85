/// Numbers of variable length: seven bits to a byte, the lowest first, and the high bit set on all but the last byte.
///
/// Up to eight bytes are handled as one word. In a loop over them the processor would often guess wrong where it ends,
/// which costs more than the arithmetic here. The price: these functions touch bytes next to the number, for which
/// their callers keep room.
#pragma once
#include "codec/wire.h"

namespace codec {

inline constexpr size_t wordSize = sizeof(uint64_t);
inline constexpr uint64_t highBits = 0x8080808080808080;
inline constexpr uint64_t oneByteLimit = 0x80;  // numbers below it are their own single byte
inline constexpr size_t longestVarint = 10;

/// From eight bytes with seven bits each to 56 bits.
inline uint64_t JoinSevens(uint64_t word) {
  word = (word & 0x007F007F007F007F) | (word & 0x7F007F007F007F00) >> 1;
  word = (word & 0x00003FFF00003FFF) | (word & 0x3FFF00003FFF0000) >> 2;
  return (word & 0x000000000FFFFFFF) | (word & 0x0FFFFFFF00000000) >> 4;
}

inline uint64_t SplitSevens(uint64_t value) {
  value = (value & 0x000000000FFFFFFF) | (value & 0x00FFFFFFF0000000) << 4;
  value = (value & 0x00003FFF00003FFF) | (value & 0x0FFFC0000FFFC000) << 2;
  return (value & 0x007F007F007F007F) | (value & 0x3F803F803F803F80) << 1;
}

struct Varint {
  uint64_t value;
  size_t length;  // more than longestVarint when it has no end
};

/// Looks at up to ten bytes, wherever the number ends.
inline Varint ReadLongVarint(const Byte* from) {
  const auto word = Load<uint64_t>(from);
  if (const uint64_t ends = ~word & highBits) [[likely]] {
    const uint64_t upToFirstEnd = ends ^ (ends - 1);
    return {JoinSevens(word & upToFirstEnd), static_cast<size_t>(std::countr_zero(ends) + 1) / 8};
  }
  const uint64_t ninth = from[8], tenth = from[9];
  const uint64_t value = JoinSevens(word) | (ninth & 0x7F) << 56;
  if (ninth < oneByteLimit) return {value, 9};
  return {value | tenth << 63, tenth < oneByteLimit ? longestVarint : longestVarint + 1};
}

/// Writes a number other than 0 so that it ends at `end`, and answers its start. Overwrites up to ten bytes.
inline Byte* PrependLongVarint(uint64_t value, Byte* end) {
  if (value >> 56) [[unlikely]] {
    Byte* start = end - (value >> 63 ? 10 : 9);
    Byte* next = start;
    for (; value >= oneByteLimit; value >>= 7) *next++ = static_cast<Byte>(value | 0x80);
    *next = static_cast<Byte>(value);
    return start;
  }
  constexpr uint64_t allButLastHighBit = highBits >> 8;
  const size_t length = (static_cast<uint32_t>(std::bit_width(value)) * 9 + 64) / 64;  // bits / 7, rounded up
  Store(end - wordSize, SplitSevens(value) << (wordSize - length) * 8 | allButLastHighBit);
  return end - length;
}

/// How many numbers end in this range. Looks at up to seven bytes behind it.
inline size_t CountVarints(const Byte* from, const Byte* to) {
  size_t count = 0;
  for (; from < to; from += wordSize) {
    uint64_t ends = (~Load<uint64_t>(from) & highBits) >> 7;
    if (const size_t left = to - from; left < wordSize) ends &= (uint64_t{1} << left * 8) - 1;
    count += ends * 0x0101010101010101 >> 56;  // the sum of the eight bytes
  }
  return count;
}

// The "sint" types keep small negative numbers short: 0, -1, 1, -2 travel as 0, 1, 2, 3.

inline uint64_t ToZigZag(int64_t value) {
  return static_cast<uint64_t>(value) << 1 ^ static_cast<uint64_t>(value >> 63);
}
inline int64_t FromZigZag(uint64_t value) { return static_cast<int64_t>(value >> 1 ^ -(value & 1)); }

}  // namespace codec
