/*
 * Shows what the player owns and sets the player's level. The wallet is put together from three
 * stores: the host's player record, the game's resource data and its item data. Raising the level
 * writes to the host's record and then, inside a turn, pushes the event for experience that has
 * finished flying, so that the game can react to it.
 */
#include "host/small/player.h"
#include "core/events.h"
#include "core/text/localization.h"
#include "demo/app/console.h"
#include "host/enums.h"
#include "host/event_classes.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"

namespace demo {
namespace {

void PrintWallet(Console& console, Arguments&) {
  const host::small::Player& player = host::small::player;
  const game::ResourceStore& resources = game::gResourceData;
  Printer& printer = console.printer;
  printer.Print(fmt::format("{}, level {}", player.name, player.level), Style::Strong);
  printer.Print(fmt::format("  gold {}, wood {}, oil {}, iron {}, diamonds {},", player.gold, player.wood, player.oil,
                            player.iron, player.diamond));
  // Medals come from the host's record, the other three from the game's own store.
  printer.Print(fmt::format("  medals {}, munitions {}, tokens {}, contribution {}", player.badge,
                            resources.munitionNum, resources.tokenCoin, resources.contributionNum));
  for (const auto& [itemId, item] : game::gItemData.items) {
    printer.Print(fmt::format("  {} x {} ({})", item.count, game::Local::GetItemName(itemId), itemId));
  }
}

/// As the host does when a reward has brought enough experience.
void RaiseLevel(Console&, Arguments& arguments) {
  // Written before the event goes out, so that its handlers can read the new level.
  host::small::player.level = arguments.TakeNumber("the level");
  arguments.RequireEnd();
  host::small::RunTurn("flying experience", [] {
    game::PushEvent(host::event_fly_resource_item_move_end{host::resourceFlyItemType::kResourceFlyItemType_exp});
  });
}

const Commands commands = {
    {.name = "wallet", .help = "the player's resources and items", .run = PrintWallet},
    {.name = "level", .arguments = "LEVEL", .help = "the player reaches it", .run = RaiseLevel, .acts = true},
};

}  // namespace
}  // namespace demo
