/// What a battle tells the server while it runs and when it ends, and the way back from it.
#pragma once
#include "records/battle/data_battle.h"

namespace game {

// While it runs. Nobody waits for the replies.

/// Sends an input of the player, with the record id of the battle's configuration. To be called for each.
void RequestBattleOperationSync(int64_t recordId, const BattleOperation& operation);
/// To be called whenever the number of stars changes.
void RequestSyncBattleStarToServer(int64_t battleStar);
/// Sends how the battle stands. To be called every ten seconds.
void FreshBattleSyncToServer(const BattleFinishRecord& state);

// The end

namespace detail {
using TakeFinishReply = std::function<void(const std::function<bool()>& take)>;
void AwaitBattleFinish(std::function<void(const TakeFinishReply& onReply)> send);
}  // namespace detail

/// Sends the finish request of any feature's battle. `take` stores the reply and runs what opens the result window; it
/// answers false for a reply that holds no result. Then, or when the request is refused or never answered, the player
/// may send it again or leave the battle. One result is taken at most, and none once he has left; a second finish is
/// not sent while the first is unsettled. A quiet one does not block the screen.
template <class Request> void SendBattleFinish(const Request& request,
                                               std::function<bool(const typename Request::Reply&)> take,
                                               bool isQuiet = false) {
  const auto send = isQuiet ? SendQuietly<Request> : SendRequest<Request>;
  detail::AwaitBattleFinish([=](const detail::TakeFinishReply& onReply) {
    send(request, [=](const typename Request::Reply& reply) { onReply([&] { return take(reply); }); });
  });
}

// `onDone` opens the result window, which gives the award in `battleResultData`. The battles of the alliance wars, the
// arena, the mine and the expedition end with requests of their own.

void RequestPveBattleFinish(const BattleFinishRecord& record, Action onDone);
void RequestPvpBattleFinish(const BattleFinishRecord& record, Action onDone);
void RequestBeatSelfBattleFinish(int64_t battleStar, Action onDone);

// The way back

struct BattleExit {
  bool isUnfought = false;           // left during the preparation, without a finish
  bool isContinueChallenge = false;  // of the hero arena: on to the next rivals
};
/// Goes back to where a battle of this kind is started, and fetches on the way what it has changed on the server. A map
/// that the server does not grant any more is replaced by the city. A second call in one battle does nothing.
void QuitBattle(const BattleKind& kind, const BattleExit& exit = {});
/// Leaves the battle for where `goSomewhere` leads, at once or in the replies to its requests. When that is nowhere,
/// the player goes to the city.
void LeaveBattle(const Action& goSomewhere);

}  // namespace game
