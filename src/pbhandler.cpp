/*
 * Passes a message from the server to the push handlers in the table, one after the other; a
 * handler is not chosen by the id but gets whatever comes through. Before that,
 * DispatchServerMessage drops the ignored ids, has the records emptied if the player has changed,
 * and prepares the connection's state when a login begins. gLogin carries the player's id from one
 * call to the next.
 */
#include "pbhandler.h"
#include <utility>
#include "core/among.h"
#include "core/guard.h"
#include "core/logger.h"
#include "core/network.h"
#include "core/scenes.h"
#include "game_loading.h"
#include "host/data_player.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_battle.h"
#include "records/alliance/data_corps_battle4.h"
#include "records/alliance/data_corps_card.h"
#include "records/alliance/data_corps_rally.h"
#include "records/arena/data_hero_arena.h"
#include "records/army/data_elite_army.h"
#include "records/battle/data_battle.h"
#include "records/city/data_build_task.h"
#include "records/city/data_building_garrison.h"
#include "records/equipment/data_equip.h"
#include "records/events/data_activity.h"
#include "records/heroes/data_hero.h"
#include "records/modes/data_maze.h"
#include "records/modes/data_ore.h"
#include "records/player/data_attribute_buff.h"
#include "records/player/data_login.h"
#include "records/player/data_player.h"
#include "records/shop/data_shop.h"
#include "records/social/data_chat.h"
#include "records/social/data_mail.h"
#include "records/tasks/data_rank.h"
#include "records/tasks/data_task.h"
#include "records/worldmap/data_slg_server.h"

namespace game {
namespace {

// These are dropped before anything else happens: they are not logged and do not trigger the check
// for another player.
constexpr int64_t ignoredMessages[] = {12300, 12900, 12901};

struct PushHandler {
  const char* name;
  void (*run)(const ServerMessage& message);
};
#define ENTRY(operation) {#operation, operation}

// The order of the entries is the order of the calls. A handler that is missing here gets no
// messages.
constexpr PushHandler pushHandlers[] = {
    ENTRY(TaskPushHandler),         ENTRY(CorpsPushHandler),     ENTRY(PlayerPushHandler),
    ENTRY(HeroPushHandler),         ENTRY(EquipPushHandler),     ENTRY(HeroArenaPushHandler),
    ENTRY(BuildingPushHandler),     ENTRY(ChatPushHandler),      ENTRY(CorpsRallyPushHandler),
    ENTRY(CorpsBattlePushHandler),  ENTRY(IAPPushHandler),       ENTRY(BattlePushHandler),
    ENTRY(MailPushHandler),         ENTRY(ActivityPushHandler),  ENTRY(BuildTaskPushHandler),
    ENTRY(ShopPushHandler),         ENTRY(AddictionPushHandler), ENTRY(RankPushHandler),
    ENTRY(EliteArmyPushHandler),    ENTRY(AttributeHandler),     ENTRY(OrePushHandler),
    ENTRY(MazePushHandler),         ENTRY(CorpsCardPushHandler), ENTRY(SLGPushHandler),
    ENTRY(CorpsBattle4PushHandler),
};
#undef ENTRY

struct Login {
  std::optional<int64_t> playerId;  // whom the records belong to
};
// Kept for the device and not for the player, since it has to outlast the change of player that it
// detects.
Login& gLogin = NewRecord<Login>(Owner::Device);

/// Whether another player has logged in since the last call. Asks the host, not the message, which may be unreadable or
/// refused.
bool TakePlayerChange() {
  const std::optional<int64_t> playerId = host::DataPlayer::GetPlayerID();
  // If 7 is stored and the host says 9, this stores 9 and returns true; the next call compares 9
  // with 9 and returns false. The very first id is compared with itself and is no change. Without
  // an id from the host the stored one stays.
  return playerId && std::exchange(gLogin.playerId, playerId).value_or(*playerId) != *playerId;
}

}  // namespace

void DispatchServerMessage(int64_t id, int64_t unused, std::string_view payload, int64_t code) {
  if (IsAmong(id, ignoredMessages)) return;
  logger::debug("msg recv: {}, {}", id, unused);
  // Has to come before the handlers, or the new player's first data would be wiped together with
  // the old.
  if (TakePlayerChange()) RunGuarded("forgetting the earlier player", ResetPlayerRecords);
  if (id == loginBegins) {
    // The fetch on the way back from a battle brings it, too, but none of a login's other messages.
    if (IsFetchingPlayerData()) return;
    RunGuarded("the end of a lost connection", EndLostConnection);
    // Replaces the whole struct, so members not named here return to their defaults. It is done
    // before the handlers run, which therefore see the new flags with this same message.
    gConnectionData = {.isAllianceOld = true,
                       .areCampsOld = true,
                       .areSpecialPoolsOld = true,
                       .areTasksOld = true,
                       .areMapReportsOld = true,
                       .areOreTasksOld = true};
  }
  const ServerMessage message{.id = id, .code = code, .payload = payload};
  for (const auto& handler : pushHandlers) RunGuarded(handler.name, [&] { handler.run(message); });
}

}  // namespace game
