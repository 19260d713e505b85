/// A row of stars that has only the filled ones: one to five, as each sixth star starts the row anew.
#pragma once
#include "ui/view.h"

namespace game {

/// Answers how many of its places it has filled.
int64_t ShowStarRow(const View& row, int64_t star);
/// The same for one whose stars come in one by one.
void PlayStarRow(const View& row, int64_t star);
/// For the cues of that animation, which name each place. Rewards that come in one by one sound the same.
void SoundStarCue(std::string_view place, int64_t star);

}  // namespace game
