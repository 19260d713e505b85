/// The small host's end of the connection. It has no socket: a test or the stand-in server plays the other end.
#pragma once
#include <deque>
#include "host/game_script_handler.h"
#include "host/small/runtime.h"

namespace host::small {

struct SentRequest {
  std::string bytes;  // a google.protobuf.Any
  GameScriptHandler::OnReply onReply;
};

struct Network {
  std::deque<SentRequest> waiting;                  // sent and not answered, the oldest first
  std::function<void(SentRequest request)> server;  // when set, it takes each request instead
  std::function<void()> onPlayerDataFetch;          // sends what the server answers to requestAllPlayerData
  /// Is told when the city has begun, changed or ended a construction or an upgrade, and sends the queues.
  std::function<void(int64_t buildingId)> onBuildOrder;
  int64_t playerDataFetches = 0, worldMapFetches = 0;
};
extern Network& network;

// What the server sends; each is a turn.

void DeliverReply(const SentRequest& request, std::string_view reply);
void DeliverRefusal(int64_t requestNumber, int64_t code);
void DeliverMessage(int64_t id, std::string_view payload, int64_t code = 0);

/// What else GameScriptHandler answers and was told.
struct Bridge {
  double unsafeMargin = 0;  // at the left and at the right
  std::optional<int64_t> battleVersion = 1;
  bool isBuildingMenuLocked = false;
};
extern Bridge& bridge;

}  // namespace host::small
