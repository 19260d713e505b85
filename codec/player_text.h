/// The type of the fields that the schema marks as `written_by_player`.
#pragma once
#include <concepts>
#include <string>
#include <string_view>

namespace codec {

/// What a player has written, such as a name or a message. A label reads marks like {S=20} in its text, and a player
/// may write those, too. So this never turns into a string by itself: whatever draws it breaks its marks first, and
/// only a request, or the box in which the player changes his text, takes it `raw`.
struct PlayerText {
  std::string raw{};

  PlayerText() = default;
  explicit PlayerText(std::string_view text) : raw(text) {}
  PlayerText(const char* literal) : raw(literal) {}

  bool empty() const { return raw.empty(); }
  bool operator==(const PlayerText&) const = default;
  bool operator==(const std::convertible_to<std::string_view> auto& text) const {
    return raw == std::string_view(text);
  }
};

}  // namespace codec
