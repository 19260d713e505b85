#include "demo/app/random/referee.h"
#include <utility>
#include "core/network.h"
#include "host/small/globle_func.h"
#include "host/small/player.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"

namespace demo {
namespace {

namespace small = host::small;
using namespace std::chrono_literals;

constexpr auto longestBlock = game::requestTimeout + 1s;

/// A record like any feature's: what it still holds of an earlier player, they all hold.
struct Witness {
  std::optional<int64_t> playerId;
};
Witness& gWitness = game::NewRecord<Witness>();

/// One that has reached the host, or the end of the memory. The small host's city and the stand-in server are protected
/// in the same way as the game, but their errors are their own.
bool IsFault(std::string_view error) {
  constexpr std::string_view caught = "the host caught an error in ";
  if (!error.starts_with(caught)) return error.ends_with("std::bad_alloc");
  error.remove_prefix(caught.size());
  return !error.starts_with(Server::nameInLog) && !error.starts_with("the city:");
}

std::optional<std::string> FindDebt() {
  const small::Player& player = small::player;
  const game::ResourceStore& store = game::gResourceData;
  const std::pair<const char*, int64_t> resources[] = {{"gold", player.gold},
                                                       {"wood", player.wood},
                                                       {"oil", player.oil},
                                                       {"iron", player.iron},
                                                       {"diamonds", player.diamond},
                                                       {"medals", player.badge},
                                                       {"munitions", store.munitionNum},
                                                       {"tokens", store.tokenCoin},
                                                       {"contribution", store.contributionNum}};
  for (const auto& [name, count] : resources) {
    if (count < 0) return fmt::format("the player has {} {}", count, name);
  }
  for (const auto& [itemId, item] : game::gItemData.items) {
    if (item.count < 0) return fmt::format("the player has {} of item {}", item.count, itemId);
  }
  return std::nullopt;
}

std::optional<std::string> FindInheritance() {
  const auto earlier = std::exchange(gWitness.playerId, small::player.id);
  if (!earlier || earlier == small::player.id) return std::nullopt;
  return fmt::format("the records of player {} have outlasted the login of another", *earlier);
}

}  // namespace

std::optional<std::string> Referee::FindFault(const std::vector<std::string>& errors) {
  if (const auto error = std::ranges::find_if(errors, IsFault); error != errors.end()) return *error;
  for (const auto& fault : {FindLastingBlock(), FindDebt(), FindInheritance()}) {
    if (fault) return fault;
  }
  return std::nullopt;
}

std::optional<std::string> Referee::FindLastingBlock() {
  if (small::indicator.count <= 0) lastFree_ = small::Elapsed();
  if (small::Elapsed() - std::max(lastFree_, server_.LastRequestTime()) < longestBlock) return std::nullopt;
  return fmt::format("the screen is still blocked {} s after the last request", longestBlock.count());
}

}  // namespace demo
