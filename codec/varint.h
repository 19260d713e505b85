// Numbers of variable length: seven bits to a byte, the lowest first, and the highest bit set on all but the last byte.
// Up to eight bytes are handled as one word: a loop over them would often guess wrong where it ends, which costs more.
#pragma once
#include <bit>
#include <cstdint>
#include <cstring>
namespace codec {
using Byte = uint8_t;

template <class T> T load(const void* from) {
  T value;
  std::memcpy(&value, from, sizeof value);
  return value;
}
template <class T> void store(void* to, T value) { std::memcpy(to, &value, sizeof value); }

constexpr uint64_t more_bits = 0x8080808080808080;

// From eight bytes with seven bits each to 56 bits, and back.
inline uint64_t join_sevens(uint64_t word) {
  word = (word & 0x007F007F007F007F) | (word & 0x7F007F007F007F00) >> 1;
  word = (word & 0x00003FFF00003FFF) | (word & 0x3FFF00003FFF0000) >> 2;
  return (word & 0x000000000FFFFFFF) | (word & 0x0FFFFFFF00000000) >> 4;
}
inline uint64_t split_sevens(uint64_t value) {
  value = (value & 0x000000000FFFFFFF) | (value & 0x00FFFFFFF0000000) << 4;
  value = (value & 0x00003FFF00003FFF) | (value & 0x0FFFC0000FFFC000) << 2;
  return (value & 0x007F007F007F007F) | (value & 0x3F803F803F803F80) << 1;
}

struct LongVarint {
  uint64_t value;
  int length;  // 0 when malformed
};
// Reads up to ten bytes, whether or not the number ends before.
inline LongVarint read_long_varint(const Byte* from) {
  auto word = load<uint64_t>(from);
  if (uint64_t ends = ~word & more_bits) [[likely]] {
    uint64_t up_to_first_end = ends ^ (ends - 1);
    return {join_sevens(word & up_to_first_end & ~more_bits), (std::countr_zero(ends) + 1) / 8};
  }
  uint64_t low = join_sevens(word & ~more_bits), ninth = from[8], tenth = from[9];
  if (ninth < 0x80) return {low | ninth << 56, 9};
  return {low | (ninth & 0x7F) << 56 | tenth << 63, tenth < 0x80 ? 10 : 0};
}

// Writes so that the number ends before `end`, and returns its first byte. Up to ten bytes before `end` are overwritten.
inline Byte* write_long_varint(uint64_t value, Byte* end) {
  if (value >> 56) [[unlikely]] {
    Byte* first = end -= value >> 63 ? 10 : 9;
    for (; value >= 0x80; value >>= 7) *end++ = Byte(value | 0x80);
    *end = Byte(value);
    return first;
  }
  int length = (std::bit_width(value) + 6) / 7, bits_before = 64 - length * 8;
  uint64_t word = (split_sevens(value) | more_bits) << bits_before;
  store(end - 8, word & ~(1ull << 63));  // the last byte says that it is the last
  return end - length;
}

// How many numbers end between the two places. Up to seven bytes behind are read, too.
inline size_t count_varints(const Byte* from, const Byte* to) {
  size_t count = 0;
  for (; from < to; from += 8) {
    uint64_t ends = (~load<uint64_t>(from) & more_bits) >> 7;
    if (to - from < 8) ends &= (1ull << (to - from) * 8) - 1;
    count += ends * 0x0101010101010101 >> 56;  // the sum of the eight bytes
  }
  return count;
}
}  // namespace codec
