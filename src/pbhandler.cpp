#include "pbhandler.h"
#include <utility>
#include "alliance/card_war/data_corps_card.h"
#include "alliance/data_corps.h"
#include "alliance/rally/data_corps_rally.h"
#include "alliance/scuffle/data_corps_battle4.h"
#include "alliance/war/data_corps_battle.h"
#include "arena/heroes/data_hero_arena.h"
#include "army/air_command/data_air_command.h"
#include "army/formation/data_embattle.h"
#include "army/troops/data_elite_army.h"
#include "battle/data_battle.h"
#include "city/data_building.h"
#include "city/layout/data_city_layout.h"
#include "city/queues/data_build_task.h"
#include "core/among.h"
#include "core/guard.h"
#include "core/jump_func.h"
#include "core/logger.h"
#include "core/network.h"
#include "core/scenes.h"
#include "equipment/data_equip.h"
#include "events/data_activity.h"
#include "heroes/data_hero.h"
#include "host/data_player.h"
#include "modes/expedition/data_expedition.h"
#include "modes/maze/data_maze.h"
#include "modes/mine/data_ore.h"
#include "player/data_attribute_buff.h"
#include "player/data_player.h"
#include "shop/store/data_shop.h"
#include "social/chat/data_chat.h"
#include "social/mail/data_mail.h"
#include "tasks/book/data_task.h"
#include "tasks/ranks/data_rank.h"
#include "worldmap/data_slg.h"
#include "worldmap/data_slg_server.h"

namespace game {
namespace {

constexpr int64_t fullPlayerData = 11100;
constexpr int64_t ignoredMessages[] = {12300, 12900, 12901};

template <class Operation> struct Entry {
  const char* name;
  Operation* run;
};
#define ENTRY(operation) {#operation, operation}

/// Mail and the card war are not among them: they outlast a reconnection.
constexpr Entry<void()> clearOperations[] = {
    ENTRY(ClearCorpsData),       ENTRY(ClearCorpsBattleData),  ENTRY(ClearTaskData),
    ENTRY(ClearHeroData),        ENTRY(ClearEquipData),        ENTRY(ClearHeroArenaData),
    ENTRY(ClearChatData),        ENTRY(ClearAirCommandData),   ENTRY(ClearPayActivityCommandData),
    ENTRY(ClearGVEData),         ENTRY(ClearShopData),         ENTRY(ClearBuildTaskData),
    ENTRY(ClearPlayerCache),     ENTRY(ClearEmbattleData),     ENTRY(ClearRankData),
    ENTRY(ClearRankRedData),     ENTRY(ClearJumpData),         ENTRY(ClearPvpSeasonData),
    ENTRY(ClearCityLayoyutData), ENTRY(ClearEliteArmyData),    ENTRY(ClearExpeditionData),
    ENTRY(ClearOreData),         ENTRY(ClearAttributeData),    ENTRY(ClearDataMaze),
    ENTRY(ClearSLGData),         ENTRY(ClearCorpsBattle4Data),
};

constexpr Entry<void(const ServerMessage&)> pushHandlers[] = {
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
Login& gLogin = NewRecord<Login>(Owner::Device);

/// Asks the host, not the message, which may be unreadable or refused.
bool HasPlayerChanged() {
  const std::optional<int64_t> playerId = host::DataPlayer::GetPlayerID();
  return playerId && std::exchange(gLogin.playerId, playerId).value_or(*playerId) != *playerId;
}

}  // namespace

void DispatchServerMessage(int64_t id, int64_t second, std::string_view payload, int64_t code) {
  if (IsAmong(id, ignoredMessages)) return;
  logger::debug("msg recv: {}, {}", id, second);
  const bool isAnotherPlayer = HasPlayerChanged();
  if (isAnotherPlayer) RunGuarded("forgetting the earlier player", ResetPlayerRecords);
  // No loading queue follows the fetch on the way back from a battle, so nothing would fill the records again.
  const bool isLogin = id == fullPlayerData && !IsRefetchingPlayerData();
  if (isAnotherPlayer || isLogin) {
    for (const auto& clear : clearOperations) RunGuarded(clear.name, clear.run);
  }
  const ServerMessage message{.id = id, .code = code, .payload = payload};
  for (const auto& handler : pushHandlers) RunGuarded(handler.name, [&] { handler.run(message); });
}

}  // namespace game
