/// Feeding a hero with experience items: a tap gives one, a held finger more and more. What is fed counts on the screen
/// at once, and goes to the server in one request when the finger lets go.
#pragma once
#include <array>
#include "records/heroes/data_hero_growth.h"
#include "ui/placed.h"
#include "ui/timer.h"

namespace game {

struct HeroExp {
  int64_t level = 1;
  int64_t exp = 0;  // towards the next one
};

/// A member of the page that opens it, which it redraws.
class ExpItemPopup {
 public:
  ExpItemPopup(Screen& screen, WindowBase& window, int64_t heroId)
      : screen_(screen), window_(window), heroId_(heroId), repeat_(screen) {}

  void Open(const View& button);
  /// Where the hero will be with what the server has not confirmed yet; absent when there is no such thing. What it has
  /// refused counts only until the popup closes.
  std::optional<HeroExp> Preview() const;

  /// For the tutorial, while the popup is open and until HideFromGuide.
  void PointAtFirstItem() const;
  void HideFromGuide() { isKnownToGuide_ = false; }

 private:
  /// False once the player has touched something else, also when that has opened a tip in its place.
  bool IsOpen() const;
  void DrawItem(size_t slot) const;
  void Press(size_t slot);
  void Release(size_t slot);
  void FeedBatch(size_t slot);
  int64_t Feed(size_t slot, bool isBatch);
  void Send(size_t slot, int64_t count);
  void OnFed();

  Screen& screen_;
  WindowBase& window_;  // for what outlasts the page
  const int64_t heroId_;
  std::optional<Kept> popup_;
  bool isKnownToGuide_ = false;
  std::array<int64_t, heroExpItems.size()> shownCounts_{};  // without what was fed
  std::optional<HeroExp> preview_;
  std::shared_ptr<int64_t> levelBefore_;  // the next reply, for all requests that are on their way together

  // The press that is going on
  Timer repeat_;
  bool isTap_ = false;   // until the first batch
  int64_t pending_ = 0;  // fed, and not sent yet
};

}  // namespace game
