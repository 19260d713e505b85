#pragma once

namespace game {

/// Whether wounded heroes and elite troops are kept from a battle, or fight in it like the healthy.
enum class Wounds { Matter, Ignored };

}  // namespace game
