#include "shared/heroes/star_row.h"
#include "core/text/stringutils.h"
#include "host/enums.h"
#include "host/sound.h"
#include "shared/icons/icons.h"

namespace game {

int64_t ShowStarRow(const View& row, int64_t star) {
  constexpr int64_t places = 5;
  const int64_t filled = star % places == 0 ? places : star % places;
  for (int64_t place = 1; place <= places; ++place) {
    const View node = row.At("star_anim", place);
    UpdateHeroStarAnim(node, place, {.star = star, .canRise = true});
    node.Show("", place <= filled);
  }
  return filled;
}

void PlayStarRow(const View& row, int64_t star) { row.Play("", "star" + std::to_string(ShowStarRow(row, star))); }

void SoundStarCue(std::string_view place, int64_t star) {
  const std::optional<int64_t> number = ParseNumber(place);
  if (number && *number <= star) host::SoundManager::PlayEffect(host::ENUM_SOUND_INDEX::MUSIC_STAR_SHOW);
}

}  // namespace game
