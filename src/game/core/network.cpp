#include "core/network.h"
#include <utility>
#include "core/among.h"
#include "core/guard.h"
#include "core/logger.h"
#include "core/scenes.h"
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
  std::shared_ptr<Batch> outer;  // the one within which this was begun, and which waits for it as for one request
};

/// The host's continuation and the timeout share it, so it outlasts its place in the table.
struct Request {
  int64_t number = 0;
  std::string bytes;
  bool blocksScreen = false;
  std::optional<int64_t> playerId;  // who has sent it
  std::weak_ptr<const bool> run;    // expires when the game starts anew
  std::shared_ptr<Batch> batch;
  PlayerPlace askedFrom = {};  // where the player was left when it was sent
  bool isTooLate = false;      // from the start, when a reply that came too late has sent it
  bool isAnswered = false;
};

struct Network {
  std::vector<std::shared_ptr<Request>> onTheirWay;  // the oldest first
  std::shared_ptr<Batch> batch;                      // what is sent right now joins it
  bool isReplyTooLate = false;
  std::shared_ptr<const bool> run = std::make_shared<const bool>();
};
/// A new start forgets the requests on their way, and nobody would free the screen from them any more. Registered
/// before the record: resets run in that order, and the record's own forgets them.
void FreeScreen();
[[maybe_unused]] const bool isScreenFreed = (AddRecordReset(Owner::Device, FreeScreen), true);
Network& gNetwork = NewRecord<Network>(Owner::Device);

void FreeScreen() {
  for (const auto& request : gNetwork.onTheirWay) {
    if (request->blocksScreen) host::GlobleFunc::RemoveWindowLoding();
  }
}

bool RunInBatch(std::shared_ptr<Batch> batch, std::string_view name, const Action& work) {
  auto outer = std::exchange(gNetwork.batch, std::move(batch));
  const bool isDone = RunGuarded(name, work);
  gNetwork.batch = std::move(outer);
  return isDone;
}

void FinishOne(Batch& batch) {
  if (--batch.unfinished > 0) return;
  RunInBatch(batch.outer, "what follows a batch of requests", batch.onEnded);
  if (batch.outer) FinishOne(*batch.outer);
}

/// However a request ends, it ends here. It leaves the table before `handle` runs, which may send the next of its kind.
/// False when `handle` raised an error.
bool End(const std::shared_ptr<Request>& request, const Action& handle = {}) {
  const bool wasAwaited = std::erase(gNetwork.onTheirWay, request) > 0;
  const auto batch = std::exchange(request->batch, nullptr);
  const bool isHandled = !handle || RunInBatch(batch, fmt::format("the reply to Protocol{}", request->number), handle);
  if (!wasAwaited) return isHandled;
  if (request->blocksScreen) host::GlobleFunc::RemoveWindowLoding();
  if (batch) FinishOne(*batch);
  return isHandled;
}

bool IsOfCurrentPlayer(const Request& request) {
  return !request.run.expired() && request.playerId == host::DataPlayer::GetPlayerID();
}

class LatenessScope {
 public:
  explicit LatenessScope(bool isTooLate) : before_(std::exchange(gNetwork.isReplyTooLate, isTooLate)) {}
  ~LatenessScope() { gNetwork.isReplyTooLate = before_; }
  LatenessScope(const LatenessScope&) = delete;

 private:
  const bool before_;
};

bool IsTooLate(const std::shared_ptr<Request>& request) {
  const bool isGivenUp = !IsAmong(request, gNetwork.onTheirWay);
  return request->isTooLate || (isGivenUp && request->askedFrom != GetPlayerPlace());
}

void TakeReply(const std::shared_ptr<Request>& request, const Action& handle) {
  if (std::exchange(request->isAnswered, true)) {
    logger::warn("Protocol{} was answered twice", request->number);
  } else if (!IsOfCurrentPlayer(*request)) {
    logger::warn("the reply to Protocol{} belongs to an earlier login", request->number);
    End(request);
  } else {
    const LatenessScope scope(IsTooLate(request));
    // One that was given up has been reported as failed already. A second report would hit the player's next attempt.
    const bool isAwaited = IsAmong(request, gNetwork.onTheirWay);
    if (!End(request, handle) && isAwaited) TellOfFailedRequest(firstOutcomeId + request->number);
  }
}

void GiveUp(const std::shared_ptr<Request>& request) {
  if (!IsAmong(request, gNetwork.onTheirWay)) return;
  logger::warn("no reply to Protocol{}", request->number);
  End(request);
  TellOfFailedRequest(firstOutcomeId + request->number);
}

std::shared_ptr<Request> Begin(int64_t number, std::string bytes, bool blocksScreen) {
  const auto request = std::make_shared<Request>(Request{.number = number,
                                                         .bytes = std::move(bytes),
                                                         .blocksScreen = blocksScreen,
                                                         .playerId = host::DataPlayer::GetPlayerID(),
                                                         .run = gNetwork.run,
                                                         .batch = gNetwork.batch,
                                                         .isTooLate = gNetwork.isReplyTooLate});
  gNetwork.onTheirWay.push_back(request);
  AtCallbackEnd("the place of a request", [request] { request->askedFrom = GetPlayerPlace(); });
  if (request->batch) ++request->batch->unfinished;
  if (blocksScreen) host::GlobleFunc::AddWindowLoding();
  host::platform::delay(static_cast<double>(requestTimeout.count()),
                        Guarded("the timeout of a request", [request] { GiveUp(request); }));
  return request;
}

std::shared_ptr<Request> FindOldest(int64_t number) {
  const auto found = std::ranges::find(gNetwork.onTheirWay, number, &Request::number);
  return found == gNetwork.onTheirWay.end() ? nullptr : *found;
}

bool IsSameOnItsWay(std::string_view bytes) {  // they begin with the name of the request
  return IsAmong(bytes, gNetwork.onTheirWay, &Request::bytes);
}

}  // namespace

bool IsReplyTooLate() { return gNetwork.isReplyTooLate; }

void EndIfTooLate(std::string_view step) {
  if (!IsReplyTooLate()) return;
  logger::warn("the reply has come too late to {}", step);
  throw EndOfStep{};
}

void RunAsAwaited(const Action& run) {
  const LatenessScope inTime(false);
  run();
}

bool network::IsOnItsWay(int64_t number) { return FindOldest(number) != nullptr; }

bool IsAnyOnItsWay() { return !gNetwork.onTheirWay.empty(); }

bool network::Send(int64_t number, std::string bytes, Manner manner, std::function<void(std::string_view)> onReply) {
  if (manner.yieldsTo == YieldsTo::SameRequest && IsSameOnItsWay(bytes)) return false;
  if (manner.yieldsTo == YieldsTo::SameNumber && IsOnItsWay(number)) return false;

  logger::debug("[请求] Protocol{} 数据: {} bytes", number, bytes.size());
  const auto request = Begin(number, bytes, manner.blocksScreen);
  host::GameScriptHandler::sendRequest(
      std::move(bytes),
      Guarded("a reply", [request, onReply = std::move(onReply)](int64_t, int64_t, std::string_view reply) {
        TakeReply(request, [&] { onReply(reply); });
      }));
  return true;
}

void AfterRequestsOf(std::string_view name, const Action& send, Action onEnded) {
  constexpr int64_t sendItself = 1;
  const auto batch =
      std::make_shared<Batch>(Batch{.unfinished = sendItself, .onEnded = std::move(onEnded), .outer = gNetwork.batch});
  if (batch->outer) ++batch->outer->unfinished;
  RunInBatch(batch, name, send);
  FinishOne(*batch);
}

void GiveUpRequests() {
  for (const auto& request : std::vector(gNetwork.onTheirWay)) GiveUp(request);
}

void EndRefusedRequest(int64_t messageId) {
  const auto request = messageId > firstOutcomeId ? FindOldest(messageId - firstOutcomeId) : nullptr;
  if (!request) return;  // one of the host's own
  logger::warn("Protocol{} was refused", request->number);
  End(request);
}

}  // namespace game
