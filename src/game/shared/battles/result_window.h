/// What the windows have in common that tell the end of a battle, whichever feature it was fought for.
#pragma once
#include "protocol/common.h"
#include "ui/window.h"

namespace game {

void PlayStarSound(std::string_view cue);

/// A result with stars, which sound as they land. It lies over the paused battle and goes with that scene: only its
/// buttons lead out, by QuitBattle of records/battle/data_battle_finish.h.
template <class Base> class ResultWindow : public Base {
 protected:
  explicit ResultWindow(const char* layout) : Base(layout) {
    this->SetAcceptBackKey(false);
    this->OnAnimationCue("", PlayStarSound);
  }
};

/// Plays the stars as they land, or the defeat, with their music.
void PlayOutcome(const View& result, int64_t starNum);
void PlayOutcomeMusic(bool isWin);

/// Writes the share that was destroyed, in whole percent and rounded up. `gap` stands between the words and the number.
void ShowDestruction(const View& result, double rate, std::string_view gap = "");

inline constexpr int64_t resultItemPlaces = 6;
/// Shows the items in the places of the node "prop_anim". A tap on one explains it.
void ShowResultItems(Screen& result, const std::vector<ItemRecord>& items, bool tipHasCount = false);
/// The same where "prop_anim" has a skin for each number of items. Without any it is hidden.
void ShowItemReward(Screen& result, const std::vector<ItemRecord>& items);

/// What the attacker writes on the defender's report. A member of its window, which empties it at every opening.
class ReportMessage {
 public:
  /// The dialog begins with what was sent before. `pvpType` is a BattlePvpType.
  void Write(Screen& result, int64_t pvpType, int64_t reportId);
  /// Whether the player's VIP level allows one.
  static bool IsAllowed();

 private:
  std::string sent_;
};

}  // namespace game
