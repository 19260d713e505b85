/*
 * Notes what the player would be shown, and checks and formats texts. Messages, tips and the
 * loading indicator are not drawn but written into shared state, where they can be looked up
 * later. The word filter has separate tests for listed words, refused characters and emoji, the
 * last two going through the text character by character in HasCharacter(). The rest turns numbers
 * and times into text and measures distances.
 */
#include "host/small/globle_func.h"
#include <cmath>
#include "host/utf8.h"

namespace host::small {
Toasts& toasts = NewState<Toasts>();
Indicator& indicator = NewState<Indicator>();
Anchors& anchors = NewState<Anchors>();
WordList& wordFilter = NewState<WordList>();
}  // namespace host::small

namespace host {
namespace {

constexpr utf8::Range controlCharacters[] = {{0x00, 0x1F}, {0x7F, 0x9F}};
constexpr utf8::Range emoji[] = {
    {0x20E3, 0x20E3},    // makes a key of the digit before it
    {0x231A, 0x231B},    // watch and hourglass
    {0x23E9, 0x23FA},    // player's buttons and clocks
    {0x2600, 0x27BF},    // symbols and dingbats
    {0x2B05, 0x2B55},    // arrows, squares and stars
    {0xFE0F, 0xFE0F},    // makes a picture of the character before it
    {0x1F000, 0x1FAFF},  // faces, flags and pictographs
};

bool IsAmong(char32_t character, const auto& ranges) {
  return std::ranges::any_of(ranges, [character](utf8::Range range) { return range.contains(character); });
}

// The test is a plain function pointer, so a lambda given here cannot capture; it reads the shared
// word list instead. The loop ends because TakeCharacter() shortens the text.
bool HasCharacter(std::string_view text, bool (*isSought)(char32_t)) {
  while (!text.empty()) {
    if (isSought(utf8::TakeCharacter(text))) return true;
  }
  return false;
}

}  // namespace

std::vector<std::string> small::Toasts::Texts() const {
  std::vector<std::string> texts;
  for (const Toast& toast : *this) texts.push_back(toast.text);
  return texts;
}

void GlobleFunc::ShowWarningMessageOnMessageLayer(std::string_view text, bool) {
  small::toasts.push_back({.text = std::string(text), .isWarning = true});
}
void GlobleFunc::ShowNormalMessageOnMessageLayer(std::string_view text) {
  small::toasts.push_back({.text = std::string(text)});
}
void GlobleFunc::AddWindowLoding() { ++small::indicator.count; }
void GlobleFunc::RemoveWindowLoding() {
  // Calls are counted: after two of AddWindowLoding() the screen stays blocked until the second
  // removal. One removal too many is ignored, so it cannot cancel a later call.
  if (small::indicator.count > 0) --small::indicator.count;
}
void GlobleFunc::AddGameTip(int64_t tipId, NEAnimNode& node, int64_t) {
  small::anchors.gameTips.push_back({tipId, &node});
}
void GlobleFunc::RegisterResouceInfo(int64_t flyType, NEAnimNode& node) { small::anchors.flyTargets[flyType] = &node; }

std::string GlobleFunc::FormatThousand(int64_t value) { return FormatThousand(std::to_string(value)); }

std::string GlobleFunc::FormatThousand(std::string_view value) {
  constexpr size_t groupSize = 3;
  const size_t first = value.starts_with('-') || value.starts_with('+') ? 1 : 0;
  size_t end = std::min(value.find_first_not_of("0123456789", first), value.size());
  std::string text(value);
  // From right to left, so that a comma does not shift the places still to come. "-1234567.5" has
  // first = 1 and end = 8; commas go in at 5 and then at 2, which gives "-1,234,567.5".
  while (end > first + groupSize) {
    end -= groupSize;
    text.insert(end, 1, ',');
  }
  return text;
}

std::string GlobleFunc::FormatThousandDecimal(double value) {
  // A finite value has a point here, at which the stripping of zeros stops: 100 becomes "100.00",
  // then "100." and then "100".
  std::string text = fmt::format("{:.2f}", value);
  while (text.ends_with('0')) text.pop_back();
  if (text.ends_with('.')) text.pop_back();
  return text == "-0" ? "0" : FormatThousand(text);
}

std::string StringFunc::formateRestTime(int64_t seconds) {
  // A time that is over shows as 00:00:00. 93784 seconds are one day and 7384 seconds, thus "1d
  // 02:03:04".
  const std::chrono::seconds rest(std::max<int64_t>(seconds, 0));
  const auto days = std::chrono::floor<std::chrono::days>(rest);
  const std::chrono::hh_mm_ss clock(rest - days);
  return fmt::format("{}{:02}:{:02}:{:02}", days.count() > 0 ? fmt::format("{}d ", days.count()) : "",
                     clock.hours().count(), clock.minutes().count(), clock.seconds().count());
}

bool WordFilter::IsHaveInvalidWord(std::string_view text, std::string_view) {
  // The parameter is unsigned because std::tolower() is undefined for most negative values, which
  // a plain char may have.
  const auto lower = [](unsigned char byte) { return std::tolower(byte); };
  return std::ranges::any_of(small::wordFilter.invalidWords, [&](const std::string& word) {
    return !std::ranges::search(text, word, {}, lower, lower).empty();
  });
}

bool WordFilter::IsHaveUnaviliableWord(std::string_view text) {
  // A tab or a line break is refused too, as both lie in the first range of control characters.
  return HasCharacter(text, [](char32_t character) {
    return character == utf8::invalid || IsAmong(character, controlCharacters) ||
           small::wordFilter.unavailableCharacters.find(character) != std::u32string::npos;
  });
}

bool WordFilter::IsHaveEmoji(std::string_view text) {
  return HasCharacter(text, [](char32_t character) { return IsAmong(character, emoji); });
}

double CameraBase::GetDistance(const Vector& one, const Vector& other) {
  return std::hypot(one.x - other.x, one.y - other.y, one.z - other.z);
}

}  // namespace host
