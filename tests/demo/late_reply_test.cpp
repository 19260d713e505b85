// A reply that comes after the game has given its request up, when the player has gone elsewhere: see "What time does
// to a screen" in the README. `latency` delays replies in ./run.
#include <map>
#include <set>
#include <utility>
#include "core/among.h"
#include "core/network.h"
#include "core/scenes.h"
#include "demo/app/scene.h"
#include "demo/app/screen.h"
#include "host/small/globle_func.h"
#include "host/small/player.h"
#include "host/small/screen/windows.h"
#include "records/equipment/data_equip.h"
#include "records/events/data_activity_welfare.h"
#include "records/heroes/data_hero.h"
#include "records/modes/data_ore.h"
#include "records/player/data_commander.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "tests/demo/sweep.h"

namespace demo {
namespace {

namespace small = host::small;
using game::IsAmong;
using namespace std::chrono_literals;

constexpr auto latency = 10min;  // by then all buttons have been pressed

// What is meant to come late, too

/// These only bring records up to date, after what he has done.
const std::string fetches[] = {"Protocol1115", "Protocol1851", "Protocol1852", "Protocol2101", "Protocol2900",
                               "Protocol3700", "Protocol3705", "Protocol3728", "Protocol3731", "Protocol3902",
                               "Protocol4201", "Protocol4300", "Protocol6008", "Protocol6030"};
/// One order in two requests: who leaves his point of the mine for another one stops there first.
const std::string secondHalf = "Protocol4303";
/// Some of what this one shows is kept by the server alone.
constexpr int64_t award = 203;
/// Icons of these fly to their counters, which is enough where he has used an item for them.
const std::string cityGoods = "gold, wood, oil and iron";

/// Whatever an award or a growth can raise.
std::map<std::string, int64_t> ListBelongings() {
  const small::Player& player = small::player;
  std::map<std::string, int64_t> owned{{cityGoods, player.gold + player.wood + player.oil + player.iron},
                                       {"levels", player.level},
                                       {"VIP levels", game::GetVipLevel()},
                                       {"diamonds", player.diamond},
                                       {"medals", player.badge},
                                       {"munitions", game::gResourceData.munitionNum},
                                       {"tokens", game::gResourceData.tokenCoin}};
  for (const auto& [itemId, item] : game::gItemData.items) owned[fmt::format("item {}", itemId)] = item.count;
  for (const auto& [skinId, skin] : game::gHeroData.heroSkins) owned[fmt::format("hero skin {}", skinId)] = skin.level;
  for (const game::Equip& piece : game::gEquipData.equips)
    owned[fmt::format("piece {}", piece.id)] = 1 + piece.lvl + piece.forge;
  for (const auto& one : game::gCommanderData.heroes) owned[fmt::format("commander {}", one.heroId)] = 1 + one.stage;
  for (const game::Hero& hero : game::gHeroData.heroes) {
    int64_t growth = 1 + hero.level + hero.star + hero.stage;
    for (const auto& [road, level] : hero.awakes) growth += level;
    for (const auto& [bond, level] : hero.friendships) growth += level;
    owned[fmt::format("hero {}", hero.heroId)] = growth;
  }
  return owned;
}

/// Where the player is, and what he has and has been told.
struct Moment {
  std::string scene = NameOfScene();
  std::set<int64_t> windows;
  std::map<std::string, int64_t> owned = ListBelongings();
  size_t news = small::toasts.size() + openings + game::gOreData.announcedReports.size();  // a dot tells of these
  size_t requests;

  static inline size_t openings = 0;

  explicit Moment(const Session& session) : requests(session.server.Requests().size()) {
    for (const auto& window : small::AllOpenWindows()) windows.insert(window->GetWindowID());
  }
};

void GoElsewhere(Session& session) {
  small::RunTurn("going elsewhere", [] {
    game::CloseAllWindows();
    game::ReplaceScene(host::SCENE_TYPE::SCENE_WORLD_MAP);
  });
  session.Settle();
}

/// "" when a late reply has told him what he has won, and led him nowhere.
std::string Judge(const Session& session, const Moment& before, const Moment& after) {
  std::string outcome;
  if (after.scene != before.scene) outcome += "\n  he is led to the " + after.scene;
  std::set<std::string> gains;
  for (const auto& [name, count] : after.owned) {
    const auto old = before.owned.find(name);
    if (count > (old == before.owned.end() ? 0 : old->second)) gains.insert(name);
  }
  for (const int64_t window : after.windows) {
    if (gains.empty() && window != award && !before.windows.contains(window))
      outcome += "\n  opened " + NameOfWindow(window);
  }
  gains.erase(cityGoods);
  if (!gains.empty() && after.news == before.news)
    outcome += fmt::format("\n  nothing tells him of {}", fmt::join(gains, ", "));
  for (const int64_t window : before.windows) {
    if (!after.windows.contains(window)) outcome += "\n  closed " + NameOfWindow(window);
  }
  const auto& requests = session.server.Requests();
  for (size_t index = before.requests; index < requests.size(); ++index) {
    if (!IsAmong(requests[index], fetches) && requests[index] != secondHalf) outcome += "\n  sent " + requests[index];
  }
  return outcome;
}

/// What becomes of the player by the late replies to all that the window's buttons send, one press after the other.
std::string AnswerLate(Console& console, const Example& example) {
  constexpr auto apart = 1s;
  Session& session = console.session;
  session.server.latency = latency;
  const size_t before = session.server.Requests().size();
  const auto firstArrival = small::Elapsed() + latency;
  const std::vector<std::string> presses = PressAll(session, example, apart);
  if (session.server.Requests().size() == before) return "";
  const auto lastArrival = small::Elapsed() + std::exchange(session.server.latency, 0s);
  small::Advance(game::requestTimeout);
  GoElsewhere(session);
  small::Advance(firstArrival - small::Elapsed() - apart / 2);

  small::windowWatch.onOpen = [](int64_t, const host::Event&) { ++Moment::openings; };
  std::string outcome;
  while (small::Elapsed() < lastArrival) {
    const Moment start(session);
    small::Advance(apart);
    outcome += Judge(session, start, Moment(session));
    small::RunTurn("closing what has opened", game::CloseAllWindows);
  }
  if (outcome.empty()) return "";
  return fmt::format("latency 40; press a button; latency 0; wait 20; press ditu in HUD; wait 20{}\n  {}", outcome,
                     fmt::join(presses, "\n  "));
}

// Beside a reply in time

/// By window and button. What he has bought or used items for does not begin without him, and the way out of a battle
/// fetches what it has brought.
const std::string unfinished[] = {"209 shiyong", "910 queren", "946 mai"};

/// What one press brings and costs him: " -300 diamonds +1 item 7". Before a late reply he goes elsewhere.
std::string ChangeBy(Session& session, const Example& example, const std::string& button, bool isLate) {
  constexpr auto tooLate = game::requestTimeout + 10s;
  std::map<std::string, int64_t> changes;
  for (const auto& [name, count] : ListBelongings()) changes[name] = -count;
  if (isLate) session.server.latency = tooLate;
  PressAndConfirm(example, button);
  session.Settle();
  if (isLate) {
    session.server.latency = 0s;
    GoElsewhere(session);
    small::Advance(tooLate);
  }
  for (const auto& [name, count] : ListBelongings()) changes[name] += count;
  std::string text;
  for (const auto& [name, change] : changes) {
    if (change != 0) text += fmt::format(" {:+} {}", change, name);
  }
  return text;
}

std::string CompareChanges(Console& console, const Example& example) {
  Session& session = console.session;
  const auto changeBy = [&](const std::string& button, bool isLate) {
    const Ending ending = RunInCopy([&](const Tell& tell) { tell(ChangeBy(session, example, button, isLate)); });
    return ending.LastWord();
  };
  for (const std::string& button : ListSenders(session, example)) {
    if (IsAmong(fmt::format("{} {}", static_cast<int>(example.window), button), unfinished)) continue;
    const std::string inTime = changeBy(button, /*isLate=*/false);
    if (inTime.empty()) continue;
    if (const std::string late = changeBy(button, /*isLate=*/true); late != inTime)
      return fmt::format(
          "latency 30; quickly press {}; latency 0; wait 20; press ditu in HUD; wait 10; wallet\n"
          "  in time:{}\n  late:   {}",
          button, inTime, late);
  }
  return "";
}

[[maybe_unused]] const bool areListed = ListsTests([](const AddTest& add) {
  AddSweep(add, __FILE__, "leads nobody away by a late reply", AnswerLate);
  AddSweep(add, __FILE__, "pays and gives by a late reply what it does by one in time", CompareChanges);
});

}  // namespace
}  // namespace demo
