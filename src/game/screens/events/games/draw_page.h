#pragma once
#include "core/guard.h"
#include "records/player/data_award.h"
#include "shared/events/activity_page.h"
#include "shared/recruitment/held_award.h"

namespace game {

/// The page of a game that plays how a draw was won before it shows the award.
class DrawPage : public ActivityPage {
 protected:
  using ActivityPage::ActivityPage;

  /// For the reply to a draw. A player who has left the page meanwhile sees the award at once.
  std::function<void(const Protocol2114Reply&)> ThenPlayOut(std::function<void(const Protocol2114Reply&)> play) {
    const auto playOut = WhileOpenOrRefetch([this, play = std::move(play)](const Protocol2114Reply& reply) {
      const bool isPlaying = won.IsHeld();
      won.Hold(*reply.award);
      if (isPlaying) return Redraw();  // the reply to an earlier draw was late
      if (!RunGuarded("the play of a draw", [&] { play(reply); })) ShowResult();
    });
    return [life = Life(), playOut](const Protocol2114Reply& reply) {
      if (life.expired()) ShowAward(*reply.award);
      playOut(reply);
    };
  }

  /// Ends the play and shows what was won.
  virtual void ShowResult() = 0;

  HeldAward won{[](const Award& award) { ShowAward(award); }};
};

}  // namespace game
