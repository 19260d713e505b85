/*
 * Takes announcements from the player's queue and moves the label left until the text is well past
 * its start. endX_ carries the state: it is set while a message passes, and Advance takes the next
 * message once that position is reached or when none is set.
 */
#include "shared/hud/broadcast_ticker.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "records/player/data_player.h"
#include "tables/ct_broadcast.h"

namespace game {

bool BroadcastTicker::TakeNextMessage() {
  constexpr double wayBeyondText = 400;
  endX_.reset();
  // The pop belongs to the loop's step, so it runs after a message is taken as well as after one
  // without a row is skipped.
  for (std::deque<Broadcast>& queue = gPlayerData.hoserRaceLamp; !endX_ && !queue.empty(); queue.pop_front()) {
    const ct_broadcast* row = Table<ct_broadcast>().row(queue.front().broadId);
    if (!row) continue;
    label_.Place("", start_);
    label_.Text("", tr(row->content, queue.front().param));
    // A label that starts at 600 with a text 200 wide ends at 600 - 200 - 400 = 0, which takes 12
    // seconds at 50 units per second.
    endX_ = start_.x - label_.TextSize("").width - wayBeyondText;
  }
  return IsRunning();
}

bool BroadcastTicker::Advance(double elapsedSeconds) {
  constexpr double unitsPerSecond = 50;
  if (!endX_ || label_.PositionOf().x <= *endX_) return TakeNextMessage();
  label_.Move("", {-unitsPerSecond * elapsedSeconds, 0});
  return true;
}

}  // namespace game
