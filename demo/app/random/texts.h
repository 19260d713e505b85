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

/// No text of ours has it. Where it stands unbroken in a label, players can draw on each other's screens.
inline constexpr std::string_view markOfPlayers = "{S=4321}";

/// What players write, the random one and those in the server's messages.
inline std::string TextOfPlayer(Dice& dice) {
  if (dice.OneIn(3)) return OddText(dice);
  return std::string(markOfPlayers) + dice.Pick({"Dmitri", ",9,99999,1", "{N}{T=../a.png}"});
}

/// As a paste may bring it: no UTF-8.
inline constexpr std::string_view brokenText = "Dmitri\xF0\x9F \xC3(";

}  // namespace demo
