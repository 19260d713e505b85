/// A row of stars: one to five are filled, as each sixth star starts the row anew in another colour.
#pragma once
#include "ui/view.h"

namespace game {

struct ct_hero;

/// The five places are named after their number. Those that are not filled are hidden, or stay as outlines.
struct StarPlaces {
  std::string_view name = "star_anim";
  std::string_view suffix = "";
  bool showsEmpty = false;
};
/// Answers how many it has filled.
int64_t ShowStarRow(const View& row, int64_t star, const StarPlaces& places = {});
/// The same for one whose stars come in one by one.
void PlayStarRow(const View& row, int64_t star);
/// For the cues of that animation, which name each place. Rewards that come in one by one sound the same.
void SoundStarCue(std::string_view place, int64_t star);

/// The stars that a hero of the model has when it is made of shards.
int64_t GetShardStar(const ct_hero& model);

}  // namespace game
