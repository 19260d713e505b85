/// Reading the wire format's primitives from bytes that nobody vouches for.
#pragma once
#include <algorithm>
#include "codec/varint.h"

namespace codec {

/// The bytes of one message that are still to be read; they lie within a PaddedCopy.
///
/// A tag and a number are read without a look at the end. That it was passed shows afterwards, in ReadDelimited() or
/// RequireNoOverrun(), and the padding takes the few bytes too many. Everything is inlined, and functions that are not
/// take an Input by value: then the compiler keeps `next` in a register.
struct Input {
  const Byte* next;
  const Byte* end;

  bool empty() const { return next >= end; }
  size_t size() const { return static_cast<size_t>(end - next); }
  std::string_view text() const { return {reinterpret_cast<const char*>(next), size()}; }

  [[gnu::always_inline]] uint32_t ReadTag() { return static_cast<uint32_t>(ReadVarint(longestTagOrLength)); }

  [[gnu::always_inline]] uint64_t ReadVarint(size_t longest = longestVarint) {
    if (*next < oneByteLimit) [[likely]] {  // most numbers of a game are small
      return *next++;
    }
    const Varint varint = ReadLongVarint(next);
    if (varint.length > longest) Refuse("a number without an end", next);
    next += varint.length;
    return varint.value;
  }

  template <class Value> [[gnu::always_inline]] Value ReadFixed() {
    next += sizeof(Value);
    return Load<Value>(next - sizeof(Value));
  }

  /// A length, and that many bytes.
  [[gnu::always_inline]] Input ReadDelimited() {
    const auto length = static_cast<int64_t>(ReadVarint(longestTagOrLength));
    if (length > end - next) Refuse("a length beyond the end", std::min(next, end));
    next += length;
    return {next - length, next};
  }

  [[gnu::always_inline]] void RequireNoOverrun() const {
    if (next > end) Refuse("cut off within a value", end);
  }

  static constexpr size_t longestTagOrLength = 5;
};

/// Bytes with zeros behind them. Copying them is cheaper than a look at the end before each one.
class PaddedCopy {
 public:
  explicit PaddedCopy(std::string_view bytes) {
    copy_.reserve(bytes.size() + padding);
    copy_.append(bytes).append(padding, '\0');
  }

  Input input() const {
    const auto* first = reinterpret_cast<const Byte*>(copy_.data());
    return {first, first + copy_.size() - padding};
  }

 private:
  static constexpr size_t padding = Input::longestTagOrLength + longestVarint;  // the most that is read unchecked

  std::string copy_;
};

}  // namespace codec
