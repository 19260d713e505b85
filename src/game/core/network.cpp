#include "core/network.h"
#include <utility>
#include "core/guard.h"
#include "core/logger.h"
#include "host/data_player.h"
#include "host/game_script_handler.h"
#include "host/globle_func.h"
#include "host/platform.h"

namespace game {
namespace {

constexpr int64_t firstOutcomeId = 10000;

/// The requests that one call of AfterRequestsOf waits for.
struct Batch {
  int64_t unfinished = 0;
  Action onEnded;
  std::shared_ptr<Batch> outer;  // within which it was begun: that waits for it as for one request
};

/// The host's continuation and the timeout share it, so it outlasts its place in the table.
struct Request {
  int64_t number = 0;
  bool blocksScreen = false;
  std::optional<int64_t> playerId;  // who has sent it
  std::weak_ptr<const bool> run;    // of the game: over when the records are reset
  std::shared_ptr<Batch> batch;
  bool isAnswered = false;
};

struct Network {
  std::vector<std::shared_ptr<Request>> onTheirWay;  // the oldest first
  std::shared_ptr<Batch> batch;                      // what is sent right now joins it
  std::shared_ptr<const bool> run = std::make_shared<const bool>();
};
Network& gNetwork = NewRecord<Network>();

void RunInBatch(std::shared_ptr<Batch> batch, std::string_view name, const Action& work) {
  auto outer = std::exchange(gNetwork.batch, std::move(batch));
  RunGuarded(name, work);
  gNetwork.batch = std::move(outer);
}

void FinishOne(Batch& batch) {
  if (--batch.unfinished > 0) return;
  RunInBatch(batch.outer, "what follows a batch of requests", batch.onEnded);
  if (batch.outer) FinishOne(*batch.outer);
}

/// However a request ends, it ends here. It leaves the table before `handle` runs, which may send the next of its kind.
void End(const std::shared_ptr<Request>& request, const Action& handle = {}) {
  const bool wasAwaited = std::erase(gNetwork.onTheirWay, request) > 0;
  const auto batch = std::exchange(request->batch, nullptr);
  if (handle) RunInBatch(batch, fmt::format("the reply to Protocol{}", request->number), handle);
  if (!wasAwaited) return;
  if (request->blocksScreen) host::GlobleFunc::RemoveWindowLoding();
  if (batch) FinishOne(*batch);
}

bool IsOfCurrentPlayer(const Request& request) {
  return !request.run.expired() && request.playerId == host::DataPlayer::GetPlayerID();
}

void TakeReply(const std::shared_ptr<Request>& request, const Action& handle) {
  if (std::exchange(request->isAnswered, true)) {
    logger::warn("Protocol{} was answered twice", request->number);
  } else if (!IsOfCurrentPlayer(*request)) {
    logger::warn("the reply to Protocol{} belongs to an earlier login", request->number);
    End(request);
  } else {
    End(request, handle);
  }
}

void GiveUp(const std::shared_ptr<Request>& request) {
  if (std::ranges::find(gNetwork.onTheirWay, request) == gNetwork.onTheirWay.end()) return;
  logger::warn("no reply to Protocol{} within {} s", request->number, requestTimeout.count());
  End(request);
}

}  // namespace

void network::Send(int64_t number, std::string bytes, Manner manner, std::function<void(std::string_view)> onReply) {
  const auto isOfTheKind = [number](const auto& other) { return other->number == number && IsOfCurrentPlayer(*other); };
  if (manner.isOnce && std::ranges::any_of(gNetwork.onTheirWay, isOfTheKind)) return;

  logger::debug("[请求] Protocol{} 数据: {} bytes", number, bytes.size());
  const auto request = std::make_shared<Request>(Request{.number = number,
                                                         .blocksScreen = manner.blocksScreen,
                                                         .playerId = host::DataPlayer::GetPlayerID(),
                                                         .run = gNetwork.run,
                                                         .batch = gNetwork.batch});
  gNetwork.onTheirWay.push_back(request);
  if (request->batch) ++request->batch->unfinished;
  if (manner.blocksScreen) host::GlobleFunc::AddWindowLoding();

  host::platform::delay(static_cast<double>(requestTimeout.count()),
                        Guarded("the timeout of a request", [request] { GiveUp(request); }));
  host::GameScriptHandler::sendRequest(
      std::move(bytes),
      Guarded("a reply", [request, onReply = std::move(onReply)](int64_t, int64_t, std::string_view reply) {
        TakeReply(request, [&] { onReply(reply); });
      }));
}

void AfterRequestsOf(std::string_view name, const Action& send, Action onEnded) {
  constexpr int64_t sendItself = 1;
  const auto batch =
      std::make_shared<Batch>(Batch{.unfinished = sendItself, .onEnded = std::move(onEnded), .outer = gNetwork.batch});
  if (batch->outer) ++batch->outer->unfinished;
  RunInBatch(batch, name, send);
  FinishOne(*batch);
}

void EndRefusedRequest(int64_t messageId) {
  const auto found = std::ranges::find(gNetwork.onTheirWay, messageId - firstOutcomeId, &Request::number);
  if (found == gNetwork.onTheirWay.end()) return;  // one of the host's own
  const auto request = *found;
  logger::warn("Protocol{} was refused", request->number);
  End(request);
}

}  // namespace game
