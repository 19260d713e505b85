/// The texts of labels, read without a font.
#pragma once
#include <string>
#include <string_view>
#include "host/types.h"

namespace host::small {

struct TextStyle {
  double fontSize = 0;
  double lineWidth = 0;  // 0: any
  bool wrapsAtSpaces = false;
};
/// A picture or a character of East Asia is a square of the font size, any other character half as wide. A line is as
/// high as its largest font.
Size MeasureText(std::string_view text, const TextStyle& style);

/// What a player reads: no marks, "\n" for a new line and "[gold]" for the picture "rich/gold.png".
std::string PlainText(std::string_view text);

}  // namespace host::small
