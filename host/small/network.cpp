/*
 * Connects the game layer to whatever plays the server. Requests go out through sendRequest to a
 * server function or a queue, and the Deliver functions bring answers back, each inside RunTurn.
 * Fetching player data, syncing the world map and renaming bypass that path: AnswerSoon schedules
 * their effect and then the event that reports their end.
 */
#include "host/small/network.h"
#include "host/data_library.h"
#include "host/event.h"
#include "host/node.h"
#include "host/small/player.h"

namespace host::small {
Network& network = NewState<Network>();
Bridge& bridge = NewState<Bridge>();
}  // namespace host::small

namespace host {
namespace {
/// A request of the host's own, which always succeeds in the next frame.
void AnswerSoon(EVENT_TYPE done, std::function<void()> apply) {
  small::Schedule({}, [done, apply = std::move(apply)] {
    // The change is made before the event goes out, so listeners already see the new state. An
    // empty function means that there is nothing to change.
    if (apply) apply();
    EventManager::PushEvent_Immiditly(Event::Make(done));
  });
}

struct Renaming {
  bool isOnItsWay = false;
};
Renaming& renaming = small::NewState<Renaming>();
}  // namespace

void GameScriptHandler::sendRequest(std::string request, OnReply onReply) {
  small::SentRequest sent{std::move(request), std::move(onReply)};
  if (small::network.server)
    small::network.server(std::move(sent));
  else
    small::network.waiting.push_back(std::move(sent));
}

Rect GameScriptHandler::getSafeRect() {
  const Size screen = engine::Screen::visibleSize();
  const double margin = small::bridge.unsafeMargin;
  // The margin is taken off on both sides: a screen 1000 wide with a margin of 40 leaves 920,
  // starting at 40.
  return {.x = margin, .width = screen.width - 2 * margin, .height = screen.height};
}

std::optional<int64_t> GameScriptHandler::getBattleVersion() { return small::bridge.battleVersion; }
void GameScriptHandler::setLockBuildingMenu(bool locked) { small::bridge.isBuildingMenuLocked = locked; }

int64_t GameNetRequest::getServerTime() { return small::ServerTime().count(); }

void GameNetRequest::requestAllPlayerData() {
  ++small::network.playerDataFetches;
  AnswerSoon(EVENT_TYPE::e_event_fetch_player_data_done, small::network.onPlayerDataFetch);
}

void GameNetRequest::DoSyncWorldMapData() {
  ++small::network.worldMapFetches;
  AnswerSoon(EVENT_TYPE::e_event_fetch_worldmap_done, {});
}

void GameNetRequest::requestForChangeName() {
  // The exchange sets the flag and returns its old value. A second call while one is under way is
  // dropped and gets no event of its own.
  if (std::exchange(renaming.isOnItsWay, true)) return;
  AnswerSoon(EVENT_TYPE::e_event_change_name_end, [] {
    // Cleared before the closing event, so a listener may start the next renaming at once.
    renaming = {};
    using ENUM_BATTLE_CONFIG_KEY::BATTLE_CONFIG_RENAME_COST_DIAMOND;
    // The first renaming is free, since hasRenamed is set only after this check; later ones cost
    // diamonds.
    if (small::player.hasRenamed) {
      DataPlayer::useDiamond(DataLibrary::getBattleConfigDataIntValue(BATTLE_CONFIG_RENAME_COST_DIAMOND));
      EventManager::PushEvent(Event::Make(EVENT_TYPE::e_event_ctype_refresh_maincity_ui));
    }
    // The new name is read from logName when the answer arrives, not when the request is made.
    small::player.name = small::player.logName;
    small::player.hasRenamed = true;
  });
}

void small::DeliverReply(const SentRequest& request, std::string_view reply) {
  RunTurn("the continuation of a request", [&] { request.onReply(0, 0, reply); });
}

void small::DeliverRefusal(int64_t requestNumber, int64_t code) {
  // The refusal of request 1103 is reported under the id 11103.
  constexpr int64_t firstOutcomeId = 10000;
  RunTurn("callbackOnResponseError",
          [&] { GameScriptHandler::callbackOnResponseError(firstOutcomeId + requestNumber, code); });
}

void small::DeliverMessage(int64_t id, std::string_view payload, int64_t code) {
  RunTurn("callbackOnResp", [&] { GameScriptHandler::callbackOnResp(id, 0, payload, code); });
}

}  // namespace host
