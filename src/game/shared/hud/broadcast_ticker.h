/// Lets the server's announcements pass through a label from right to left, one at a time. Each is taken out of the
/// player's queue, so of two tickers only one shows it.
#pragma once
#include "ui/view.h"

namespace game {

class BroadcastTicker {
 public:
  /// A label of its screen's own layout, which stands where a message begins.
  explicit BroadcastTicker(const View& label) : label_(label), start_(label.PositionOf()) {}

  bool IsRunning() const { return endX_.has_value(); }
  // Both answer whether a message is passing now.
  bool TakeNextMessage();
  bool Advance(double elapsedSeconds);

 private:
  const View label_;
  const Offset start_;
  std::optional<double> endX_;  // of the message that passes
};

}  // namespace game
