/*
 * Works on texts byte by byte, with Lua's string.find as the matcher for patterns and sets. Each
 * Pattern opens a Lua state of its own and closes it at its end, so nothing is shared between
 * calls. Trimming and the blank test rest on LeadingRun, which needs no state for the usual white
 * space; padding rests on Filling, and ensurestart and ensureend on JoinOverlapping. A pattern
 * that Lua rejects surfaces as std::invalid_argument from FindIn.
 */
#include "core/text/string_extensions.h"
#include <lua.hpp>
#include <stdexcept>
#include "core/text/stringutils.h"

namespace game::strings {
namespace {

/// Borrows the matcher of the scripts' language. It runs no script.
class Pattern {
 public:
  // Offsets from 0, with the end behind the last byte: "%d+" in "ab12c" gives 2 and 4.
  struct Match {
    size_t begin, end;
  };

  explicit Pattern(std::string pattern) : pattern_(std::move(pattern)) {
    if (!state_) throw std::bad_alloc();
    // Leaves the library's table at the bottom of the stack, where FindIn looks for it.
    luaopen_string(state_.get());
  }

  std::optional<Match> FindIn(std::string_view text) {
    constexpr int library = 1, arguments = 2, results = 2;
    lua_State* const state = state_.get();
    // Drops what the last search left, so that the stack does not grow when one Pattern is used
    // many times.
    lua_settop(state, library);
    lua_getfield(state, library, "find");
    lua_pushlstring(state, text.data(), text.size());
    lua_pushlstring(state, pattern_.data(), pattern_.size());
    // Exactly two results are kept: captures are cut off, and the single nil of a failed search is
    // filled up to two, so that -2 holds it.
    if (lua_pcall(state, arguments, results, 0) != LUA_OK) {
      throw std::invalid_argument(fmt::format("\"{}\": {}", pattern_, lua_tostring(state, -1)));
    }
    if (lua_isnil(state, -2)) return std::nullopt;
    // Lua counts from 1 and includes the last byte: 3 and 4 become 2 and 4, so only the start is
    // shifted.
    return Match{static_cast<size_t>(lua_tointeger(state, -2) - 1), static_cast<size_t>(lua_tointeger(state, -1))};
  }

 private:
  const std::string pattern_;
  const std::unique_ptr<lua_State, decltype(&lua_close)> state_{luaL_newstate(), lua_close};
};

/// How many bytes at the start are of the set.
size_t LeadingRun(std::string_view text, std::string_view set) {
  if (set == whiteSpaceSet) return std::min(text.find_first_not_of(" \t\n\r\v\f"), text.size());  // no matcher needed
  // The star also accepts no bytes, so a text that starts outside the set still matches, with end
  // 0. An empty set is kept away, as "[]" does not close a class.
  return set.empty() ? 0 : Pattern(fmt::format("^[{}]*", set)).FindIn(text).value().end;
}

/// Whole fills that bring the text to the length or beyond it.
std::string Filling(std::string_view text, size_t length, std::string_view fill) {
  if (text.size() >= length || fill.empty()) return "";
  // Rounds up: 3 missing bytes and a fill of 2 give (3 + 2 - 1) / 2 = 2 fills. The callers cut the
  // surplus.
  return repeat(fill, static_cast<int64_t>((length - text.size() + fill.size() - 1) / fill.size()));
}

std::string JoinOverlapping(std::string_view left, std::string_view right) {
  // Starts at the longest possible overlap and shrinks. It stops at 0 at the latest, as every text
  // ends with the empty one.
  size_t overlap = std::min(left.size(), right.size());
  while (!left.ends_with(right.substr(0, overlap))) --overlap;
  return std::string(left).append(right.substr(overlap));
}

}  // namespace

std::string repeat(std::string_view text, int64_t count) {
  std::string repeated;
  for (; count > 0; --count) repeated += text;
  return repeated;
}

std::optional<char> byteAt(std::string_view text, int64_t position) {
  // Position 0 becomes index -1 and so gives nothing; -1 in a text of 3 bytes becomes 2.
  const int64_t index = position < 0 ? std::ssize(text) + position : position - 1;
  return index >= 0 && index < std::ssize(text) ? std::optional(text[index]) : std::nullopt;
}

std::vector<std::string> totable(std::string_view text) {
  // The plain split would give one empty piece for an empty text.
  return text.empty() ? std::vector<std::string>() : split(text, "");
}

std::vector<std::string> splitpattern(std::string_view text, std::string_view pattern, size_t limit) {
  if (pattern.empty()) return split(text, "", limit);
  Pattern separator{std::string(pattern)};
  std::vector<std::string> pieces;
  // A limit of 0 is never reached, so it means no limit. With 2, "a1b2c" at "%d" gives "a" and
  // "b2c".
  while (pieces.size() + 1 != limit) {
    const auto match = separator.FindIn(text);
    if (!match) break;
    // Such a match would take nothing off the text, and the loop would not end.
    if (match->begin == match->end) throw std::invalid_argument(fmt::format("\"{}\" matches the empty text", pattern));
    pieces.emplace_back(text.substr(0, match->begin));
    text.remove_prefix(match->end);
  }
  pieces.emplace_back(text);
  return pieces;
}

std::string trim(std::string_view text, std::string_view set) { return trimend(trimstart(text, set), set); }

std::string trimstart(std::string_view text, std::string_view set) {
  return std::string(text.substr(LeadingRun(text, set)));
}

std::string trimend(std::string_view text, std::string_view set) {
  // Turned around, the end becomes the start, where LeadingRun can count it. A set matches single
  // bytes, so the order does not matter.
  return std::string(text.substr(0, text.size() - LeadingRun(std::string(text.rbegin(), text.rend()), set)));
}

bool isblank(std::string_view text) { return LeadingRun(text, whiteSpaceSet) == text.size(); }

std::string padstart(std::string_view text, size_t length, std::string_view fill) {
  const std::string filling = Filling(text, length, fill);
  // Must come before the subtraction below, which would point outside an empty filling.
  if (filling.empty()) return std::string(text);
  return filling.substr(filling.size() + text.size() - length).append(text);
}

std::string padend(std::string_view text, size_t length, std::string_view fill) {
  return std::string(text).append(Filling(text, length, fill), 0, length - std::min(length, text.size()));
}

std::string truncate(std::string_view text, size_t length, std::optional<std::string_view> ellipsis) {
  // Room stays 0 without an ellipsis or with one that fills the length, which leads to the plain
  // cut. For "abcdef", 5 and "..." it is 2, which gives "ab...".
  const size_t room = ellipsis && ellipsis->size() < length ? length - ellipsis->size() : 0;
  if (room > 0 && text.size() > room) return std::string(text.substr(0, room)).append(*ellipsis);
  return std::string(text.substr(0, length));
}

std::string ensurestart(std::string_view text, std::string_view prefix) { return JoinOverlapping(prefix, text); }
std::string ensureend(std::string_view text, std::string_view suffix) { return JoinOverlapping(text, suffix); }

std::string esc(std::string_view text, char escape, std::string_view specials) {
  std::string escaped;
  for (const char character : text) {
    if (specials.find(character) != specials.npos) escaped += escape;
    escaped += character;
  }
  return escaped;
}

std::string unesc(std::string_view text, char escape) {
  std::string plain;
  bool isEscaped = false;
  for (const char character : text) {
    // An escape right after an escape is kept as a character, so a pair gives one. A lone escape
    // at the end is dropped.
    isEscaped = !isEscaped && character == escape;
    if (!isEscaped) plain += character;
  }
  return plain;
}

std::optional<bool> tobool(std::string_view text) {
  constexpr std::pair<std::string_view, std::string_view> words[] = {
      {"1", "0"}, {"true", "false"}, {"on", "off"}, {"yes", "no"}, {"y", "n"}};
  std::string word(text);
  // Changes ASCII letters only, whatever the locale. Spaces are not removed, so " on" is no word
  // here.
  for (char& letter : word) {
    if (letter >= 'A' && letter <= 'Z') letter += 'a' - 'A';
  }
  for (const auto& [yes, no] : words) {
    if (word == yes || word == no) return word == yes;
  }
  return std::nullopt;
}

}  // namespace game::strings
