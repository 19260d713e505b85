/*
 * Reads numbers and durations from text and does the small string work around that. Text that is
 * not a number as a whole gives an empty optional, so callers need no exception handling for it.
 */
#include "demo/app/words.h"
#include <cctype>
#include <charconv>
#include <ranges>

namespace demo {
namespace {

template <class Number> std::optional<Number> Parse(std::string_view text) {
  Number number{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // "12x" stops before the x and "" holds no number, so both give nothing.
  return error == std::errc() && end == text.data() + text.size() ? std::optional(number) : std::nullopt;
}

}  // namespace

std::string_view Trim(std::string_view text) {
  constexpr std::string_view blanks = " \t\r\n";
  const size_t first = text.find_first_not_of(blanks);
  return first == text.npos ? "" : text.substr(first, text.find_last_not_of(blanks) - first + 1);
}

std::string ToLower(std::string_view text) {
  std::string lower(text);
  // tolower is undefined for a negative char, hence the way through unsigned char.
  for (char& letter : lower) letter = static_cast<char>(std::tolower(static_cast<unsigned char>(letter)));
  return lower;
}

std::vector<std::string> Split(std::string_view text, char separator) {
  std::vector<std::string> pieces;
  for (const auto piece : std::views::split(text, separator)) {
    if (!piece.empty()) pieces.emplace_back(piece.begin(), piece.end());
  }
  return pieces;
}

std::optional<int64_t> ToInteger(std::string_view text) { return Parse<int64_t>(text); }
std::optional<double> ToReal(std::string_view text) { return Parse<double>(text); }

std::optional<std::chrono::milliseconds> ToDuration(std::string_view text) {
  using namespace std::chrono;
  constexpr std::pair<char, seconds> units[] = {{'s', 1s}, {'m', 1min}, {'h', 1h}, {'d', days(1)}};
  constexpr years longest{100};  // the host's clock counts microseconds

  const auto* unit = std::ranges::find_if(units, [text](const auto& known) { return text.ends_with(known.first); });
  const bool hasUnit = unit != std::end(units);
  const auto count = Parse<double>(hasUnit ? text.substr(0, text.size() - 1) : text);
  // Put this way round, the test also turns away NaN, which from_chars accepts.
  if (!count || !(*count >= 0)) return std::nullopt;
  // "90m" gives 90 * 60 s = 5400 s. "5ms" loses only its s, and "5m" is no number, so it is
  // refused.
  const duration<double> time = *count * (hasUnit ? unit->second : 1s);
  // The limit is tested before rounding, as infinity or a huge count would not fit into whole
  // milliseconds.
  return time <= longest ? std::optional(round<milliseconds>(time)) : std::nullopt;
}

std::string Enumerate(const std::vector<std::string>& names) {
  return names.empty() ? "none" : fmt::format("{}", fmt::join(names, ", "));
}

}  // namespace demo
