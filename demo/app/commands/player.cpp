#include "host/small/player.h"
#include "core/localization.h"
#include "demo/app/console.h"
#include "player/data_item.h"
#include "player/data_resource.h"

namespace demo {
namespace {

void PrintWallet(Console& console, Arguments&) {
  const host::small::Player& player = host::small::player;
  const game::ResourceStore& resources = game::gResourceData;
  Printer& printer = console.printer;
  printer.Print(fmt::format("{}, level {}", player.name, player.level), Style::Strong);
  printer.Print(fmt::format("  gold {}, wood {}, oil {}, iron {}, diamonds {},", player.gold, player.wood, player.oil,
                            player.iron, player.diamond));
  printer.Print(fmt::format("  medals {}, munitions {}, tokens {}, contribution {}", player.badge,
                            resources.munitionNum, resources.tokenCoin, resources.contributionNum));
  for (const auto& [itemId, item] : game::gItemData.items) {
    printer.Print(fmt::format("  {} x {} ({})", item.count, game::Local::GetItemName(itemId), itemId));
  }
}

const Commands commands = {{.name = "wallet", .help = "the player's resources and items", .run = PrintWallet}};

}  // namespace
}  // namespace demo
