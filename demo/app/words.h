/// Reading what a person has typed, and listing things for one.
#pragma once
#include <chrono>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace demo {

std::string_view Trim(std::string_view text);
std::string ToLower(std::string_view text);
inline bool IsSameWord(std::string_view one, std::string_view other) { return ToLower(one) == ToLower(other); }
/// Leaves out empty pieces.
std::vector<std::string> Split(std::string_view text, char separator);
/// Nothing unless the whole text is one.
std::optional<int64_t> ToInteger(std::string_view text);
std::optional<double> ToReal(std::string_view text);
/// "2", "0.5s", "90m", "3h", "2d"; never below 0.
std::optional<std::chrono::milliseconds> ToDuration(std::string_view text);
/// "a, b, c", or "none".
std::string Enumerate(const std::vector<std::string>& names);

}  // namespace demo
