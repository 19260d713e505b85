/// A delayed call that can be taken back or started anew. One that never is needs only Screen::RunLater.
#pragma once
#include "ui/view.h"

namespace game {

/// A member of its screen: `Timer refresh_{*this};` It stops when the window is closed or opened anew, and when it
/// goes.
class Timer {
 public:
  explicit Timer(Screen& screen) : screen_(screen) {}
  Timer(const Timer&) = delete;

  /// Both take the place of whatever it was waiting for. What they run may stop it or start it again.
  void Start(milliseconds delay, Action run);
  void Repeat(milliseconds period, Action run);  // for the first time after one period
  void Stop() { waiting_.reset(); }
  bool IsRunning() const { return waiting_ && !opening_.expired(); }

 private:
  Screen& screen_;
  std::shared_ptr<const Action> waiting_;  // the host's delay cannot be taken back: it finds this gone
  std::weak_ptr<const void> opening_;
};

}  // namespace game
