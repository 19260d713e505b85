/// How far the stand-in server can be trusted.
#pragma once
#include <optional>
#include <string_view>

namespace demo {

enum class Manner {
  Honest,
  Unreliable,  // its answers come late, twice, never, refused, empty, cut off or of another kind
  Mutating,    // a few of their fields are dropped, doubled, unknown or huge
  Inventing,   // they are made up from the descriptors
  Ahead,       // honest, and after an update: it also names rows that our tables lack
  FarAhead,    // it names hardly any others
  MovedOn,     // honest, and the same player has gone on playing on another device
};
/// That of the random player.
inline constexpr Manner manners[] = {Manner::Honest, Manner::Unreliable, Manner::Mutating, Manner::Inventing};
inline constexpr Manner allManners[] = {Manner::Honest, Manner::Unreliable, Manner::Mutating, Manner::Inventing,
                                        Manner::Ahead,  Manner::FarAhead,   Manner::MovedOn};

constexpr bool IsHonest(Manner manner) { return manner == Manner::Honest || manner >= Manner::Ahead; }

constexpr std::string_view NameOf(Manner manner) {
  constexpr std::string_view names[] = {"honest", "unreliable", "mutating", "inventing",
                                        "ahead",  "far-ahead",  "moved-on"};
  return names[static_cast<size_t>(manner)];
}

}  // namespace demo
