/// Operations on texts that std::string lacks. The game itself calls none of them yet: they are there for new features.
/// Lengths and positions count bytes; core/text/stringutils.h has what counts characters, and the plain split.
///
/// A pattern is one of the description scripts' language ("%d+"), and a set is the inside of a character class there
/// ("%s,a-f"). A malformed one raises an error.
#pragma once
#include "core/core.h"

/// A namespace of their own keeps `truncate` and `isblank` apart from the C library's.
namespace game::strings {

/// "" for a count that is not above 0.
std::string repeat(std::string_view text, int64_t count);
/// Positions count from 1 or, backwards from the end, from -1. Nothing outside the text.
std::optional<char> byteAt(std::string_view text, int64_t position);
/// Each byte as a text.
std::vector<std::string> totable(std::string_view text);
/// As the plain split, at each match of the pattern. A match of no bytes raises an error.
std::vector<std::string> splitpattern(std::string_view text, std::string_view pattern, size_t limit = 0);

inline constexpr std::string_view whiteSpaceSet = "%s";
std::string trim(std::string_view text, std::string_view set = whiteSpaceSet);
std::string trimstart(std::string_view text, std::string_view set = whiteSpaceSet);
std::string trimend(std::string_view text, std::string_view set = whiteSpaceSet);
/// Empty, or only white space.
bool isblank(std::string_view text);

/// Brings a shorter text to the length. A fill that does not fit is cut at its outer end: "ab", 5, "xy" gives "yxyab".
std::string padstart(std::string_view text, size_t length, std::string_view fill = " ");
std::string padend(std::string_view text, size_t length, std::string_view fill = " ");
/// Cuts to the length. With an ellipsis that leaves room, a text longer than that room ends in it.
std::string truncate(std::string_view text, size_t length, std::optional<std::string_view> ellipsis = {});

/// Joins the two, and writes once what they share where they meet: "world", "hellowo" gives "helloworld".
std::string ensurestart(std::string_view text, std::string_view prefix);
std::string ensureend(std::string_view text, std::string_view suffix);

/// Puts the escape before each of the special characters.
std::string esc(std::string_view text, char escape = '\\', std::string_view specials = "\"'\\");
/// Takes each escape out and keeps what follows it.
std::string unesc(std::string_view text, char escape = '\\');
/// The pattern that matches just this text.
inline std::string escpattern(std::string_view text) { return esc(text, '%', "().%+-*?[]^$"); }
inline std::string unescpattern(std::string_view text) { return unesc(text, '%'); }
inline constexpr auto& escregex = escpattern;
inline constexpr auto& unescregex = unescpattern;

/// 1 and 0, true and false, on and off, yes and no, y and n, in capital or small letters; nothing for another text.
std::optional<bool> tobool(std::string_view text);

}  // namespace game::strings
