/// How far the stand-in server can be trusted.
#pragma once
#include <optional>
#include <string_view>

namespace demo {

enum class Manner {
  Honest,
  Unreliable,  // its answers come late, twice, never, refused, empty or cut off
  Mutating,    // a few of their fields are dropped, doubled, unknown or huge
  Inventing,   // they are made up from the descriptors
};
inline constexpr Manner manners[] = {Manner::Honest, Manner::Unreliable, Manner::Mutating, Manner::Inventing};

constexpr std::string_view NameOf(Manner manner) {
  constexpr std::string_view names[] = {"honest", "unreliable", "mutating", "inventing"};
  return names[static_cast<size_t>(manner)];
}

}  // namespace demo
