/// The demo's players, as far as the host keeps them. The rest comes from the replies of the stand-in server.
#pragma once
#include <string>
#include <vector>

namespace demo {

struct Player {
  std::string_view name;
  int64_t id, nation;
  void (*fillStores)();
};

/// Who logs in unless another is asked for.
inline constexpr std::string_view firstPlayer = "Alice";

std::vector<std::string> PlayerNames();
/// In capital or small letters; null for a stranger.
const Player* FindPlayer(std::string_view name);
/// What a real host does with the player's full data. Nothing of the player before is left.
void FillHostStores(const Player& player);

}  // namespace demo
