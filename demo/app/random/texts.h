#pragma once
#include <string>
#include "demo/app/random/dice.h"

namespace demo {

/// What a player may type or a server send, and nobody expects: empty, very long, in mixed scripts, with markup.
inline std::string OddText(Dice& dice) {
  if (dice.OneIn(12)) return std::string(1500, 'W');
  return dice.Pick<const char*>({"", "", "   ", "Carol", "7", "0", "-1", "99999999999999999999", "1.5e300", "1,2|3",
                                 "101,9223372036854775807", "坦克 Танк دبابة 탱크 🙂",
                                 "{C=#FF0000}red{N}{T=../a.png}{S=999}", "{C=#", "{0} {} %s %n", R"({"a": [1, null]})",
                                 "<b>'; --\\"});
}

}  // namespace demo
