/// The words that every feature speaks.
#pragma once
#include <chrono>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>
#include "codec/player_text.h"
#include "core/window_ids.h"

namespace host {
struct Event;
}

namespace game {

using codec::PlayerText;
using std::chrono::milliseconds;
using std::chrono::seconds;
using namespace std::chrono_literals;
using Action = std::function<void()>;

/// Whose a record is. A login's ends when the next one loads, also that of the same player. What is the device's
/// outlasts a change of player: tables, textures, requests on their way.
enum class Owner { Login, Player, Device };
void AddRecordReset(Owner owner, void (*reset)());

/// Makes the one record of a feature: `HeroStore& gHeroData = NewRecord<HeroStore>();` in its source, and `extern` in
/// its header. Made in the header, it would be compiled again by every file that includes that.
/// There is no other lasting state.
template <class Record> Record& NewRecord(Owner owner = Owner::Player) {
  static Record& record = *new Record{};  // never destroyed: what it holds may refer to a host that is gone by then
  AddRecordReset(owner, [] { record = Record{}; });
  return record;
}
/// Empties every record, for a reload of the game and between tests.
void ResetAll();
/// Empties every record but the device's. The dispatcher does so when another player has logged in, before any feature
/// hears of him. When the same player logs in again, as after a lost connection, his records stay until each is fetched
/// anew: an open window goes on showing them, and sends what it would have sent.
void ResetPlayerRecords();
/// Empties those of the login alone.
void ResetLoginRecords();

struct ServerMessage;  // for the push handlers: core/network.h

/// A number of an item (id 100 and above) or of a resource (id below 100), as prices, costs and tables name it.
struct Amount {
  int64_t id = 0;
  int64_t count = 0;
  bool operator==(const Amount&) const = default;
};
/// Adds it to the entry of its id, or as a new last one. A count that is not above 0 adds nothing.
void AddAmount(std::vector<Amount>& totals, const Amount& amount);

/// A reward, as icons and lists show it.
struct RewardEntry {
  int64_t rewardId = 0;                // a resource below 100, an item from 100 on
  std::optional<int64_t> rewardCount;  // absent shows no amount
  std::string skin = {};               // of an item's icon
};
/// A hero as a reward.
struct RewardHero {
  int64_t heroModelId = 0;
  int64_t star = 0;
  int64_t level = 0;
  int64_t stage = 0;
};

/// For every divisor that is not a constant: 0 raises an error, where `/` would end the process. They round down and
/// up, also below 0.
int64_t FloorDiv(int64_t number, int64_t divisor);
int64_t CeilDiv(int64_t number, int64_t divisor);

/// What a map holds under the key, or null.
template <class Map> auto* FindOrNull(Map& map, const typename Map::key_type& key) {
  const auto found = map.find(key);
  return found == map.end() ? nullptr : &found->second;
}

/// Whether something is open to the player, and what it takes while it is not.
struct Unlock {
  bool isUnlock = false;
  std::string condition;
};

}  // namespace game
