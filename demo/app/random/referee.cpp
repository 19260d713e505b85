/*
 * Decides whether something has gone wrong, and says what in one sentence. FindFault looks through
 * the errors it is given first, then checks the state of the game: a blocked screen, debts,
 * records of an earlier player, marks in texts and misread messages. The first finding in that
 * order is the answer. Two checks compare with what an earlier call has stored, so they need calls
 * all through a play, before and after a login.
 */
#include "demo/app/random/referee.h"
#include <utility>
#include "core/network.h"
#include "demo/app/random/texts.h"
#include "demo/app/targets.h"
#include "host/small/globle_func.h"
#include "host/small/log.h"
#include "host/small/player.h"
#include "host/small/screen/windows.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"

namespace demo {
namespace {

namespace small = host::small;
using namespace std::chrono_literals;

// Longer than a request may take, so that one which runs out can still free the screen.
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
  // An error that the host did not catch counts only when memory has run out.
  if (!error.starts_with(caught)) return error.ends_with("std::bad_alloc");
  error.remove_prefix(caught.size());
  // With the opening words removed, the text begins with the place of the error: "the city: ..."
  // is passed over, other places count.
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
    // Zero is allowed. The amount is part of the sentence, but Outcome::Signature drops it, so
    // debts of 3 and of 500 gold are one finding.
    if (count < 0) return fmt::format("the player has {} {}", count, name);
  }
  for (const auto& [itemId, item] : game::gItemData.items) {
    if (item.count < 0) return fmt::format("the player has {} of item {}", item.count, itemId);
  }
  return std::nullopt;
}

std::optional<std::string> FindInheritance() {
  // The present id is stored at once, so one change is reported only once. If player 7 was noted
  // and 8 is in now, a 7 still found here means that the records were not begun anew. Had they
  // been, the witness would be empty and nothing would be reported.
  const auto earlier = std::exchange(gWitness.playerId, small::player.id);
  if (!earlier || earlier == small::player.id) return std::nullopt;
  return fmt::format("the records of player {} have outlasted the login of another", *earlier);
}

/// On the screen as it is now.
std::optional<std::string> FindMarkOfPlayers() {
  const auto hasMark = [](std::string_view text) { return text.find(markOfPlayers) != text.npos; };
  for (const auto& window : small::AllOpenWindows()) {
    for (const auto* label : InSight<host::engine::Label>({window})) {
      if (!hasMark(label->getString())) continue;
      return fmt::format("a mark that a player has written works in window {}, at {}",
                         NameOfWindow(window->GetWindowID()), PathOf(*label));
    }
  }
  const auto toast = std::ranges::find_if(small::toasts, hasMark, &small::Toast::text);
  if (toast == small::toasts.end()) return std::nullopt;
  return fmt::format("a mark that a player has written works in the toast \"{}\"", toast->text);
}

/// The schema knows every field. So a message in which the codec misses some was read as one of another kind.
std::optional<std::string> FindMisreading() {
  constexpr std::string_view warning = "does not travel";
  const auto& lines = small::log.console;
  // The whole log is searched each time, so a warning is found again for as long as its line is
  // kept.
  const auto found = std::ranges::find_if(lines, [=](const auto& line) { return line.find(warning) != line.npos; });
  return found == lines.end() ? std::nullopt : std::optional("a message was read as another kind: " + *found);
}

}  // namespace

std::optional<std::string> Referee::FindFault(const std::vector<std::string>& errors) {
  if (const auto error = std::ranges::find_if(errors, IsFault); error != errors.end()) return *error;
  // All five checks run before the loop starts, from left to right as in any braced list. So the
  // stored id and the time of the last free screen are brought up to date even when an earlier
  // check has found something, though not when an error was returned above.
  for (const auto& fault : {FindLastingBlock(), FindDebt(), FindInheritance(), FindMarkOfPlayers(), FindMisreading()}) {
    if (fault) return fault;
  }
  return std::nullopt;
}

std::optional<std::string> Referee::FindLastingBlock() {
  // Moves along with the clock while nothing blocks, and stands still from the moment something
  // does.
  if (small::indicator.count <= 0) lastFree_ = small::Elapsed();
  // Counts from the later of the two: free until second 10 with a last request at second 40, the
  // wait begins at 40. Each new request therefore puts the limit off.
  if (small::Elapsed() - std::max(lastFree_, server_.LastRequestTime()) < longestBlock) return std::nullopt;
  return fmt::format("the screen is still blocked {} s after the last request", longestBlock.count());
}

}  // namespace demo
