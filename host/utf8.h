/// The characters of a text in UTF-8.
#pragma once
#include <bit>
#include <string_view>

namespace host::utf8 {

/// Stands for a byte that begins no character.
inline constexpr char32_t invalid = 0xFFFD;

/// Takes the first character off a text that is not empty; one byte, if the text does not begin with a valid one.
inline char32_t TakeCharacter(std::string_view& text) {
  constexpr char32_t smallestOfLength[] = {0, 0, 0x80, 0x800, 0x10000};
  const std::string_view bytes = text;
  const auto first = static_cast<unsigned char>(bytes.front());
  const auto length = static_cast<size_t>(std::countl_one(first));
  text.remove_prefix(1);
  if (length == 0) return first;
  if (length == 1 || length >= std::size(smallestOfLength) || length > bytes.size()) return invalid;

  char32_t character = first & (0x7F >> length);
  for (const char next : bytes.substr(1, length - 1)) {
    if ((next & 0xC0) != 0x80) return invalid;
    character = character << 6 | (next & 0x3F);
  }
  const bool isSurrogate = character >= 0xD800 && character <= 0xDFFF;
  if (character < smallestOfLength[length] || character > 0x10FFFF || isSurrogate) return invalid;
  text.remove_prefix(length - 1);
  return character;
}

/// Both ends belong to it.
struct Range {
  char32_t first, last;
  bool contains(char32_t character) const { return character >= first && character <= last; }
};

}  // namespace host::utf8
