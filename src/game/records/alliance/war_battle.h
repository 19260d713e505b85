/// The end of a battle in any of the alliance's wars.
#pragma once
#include "records/battle/data_battle_finish.h"

namespace game {

/// Sends the end of a battle, and keeps the reply in `result`, a member of a record, before `onDone` opens the result
/// window.
template <class Request>
void SendWarBattleFinish(const Request& request, typename Request::Reply& result, Action onDone) {
  SendBattleFinish(request, [&result, onDone = std::move(onDone)](const typename Request::Reply& reply) {
    result = reply;
    if (onDone) onDone();
    return true;
  });
}

}  // namespace game
