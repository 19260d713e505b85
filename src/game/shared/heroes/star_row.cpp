/*
 * Fills a row of five star nodes by handing each place to UpdateHeroStarAnim and then deciding
 * itself which places stay visible. The number of filled places that this yields also picks the
 * animation of a row whose stars come in one by one.
 */
#include "shared/heroes/star_row.h"
#include "core/tables.h"
#include "core/text/stringutils.h"
#include "host/enums.h"
#include "host/sound.h"
#include "shared/heroes/hero_icon.h"
#include "tables/ct_hero.h"
#include "tables/ct_item.h"

namespace game {

int64_t ShowStarRow(const View& row, int64_t star, const StarPlaces& places) {
  constexpr int64_t count = 5;
  // Star 7 fills 2 places, while star 10 fills 5 and not 0.
  const int64_t filled = star % count == 0 ? count : star % count;
  for (int64_t number = 1; number <= count; ++number) {
    const View place = row.At(fmt::format("{}{}{}", places.name, number, places.suffix));
    UpdateHeroStarAnim(place, number, {.star = star, .canRise = true});
    // Has to follow UpdateHeroStarAnim, which with canRise set has just made the place visible,
    // filled or not.
    place.Show("", places.showsEmpty || number <= filled);
  }
  return filled;
}

void PlayStarRow(const View& row, int64_t star) { row.Play("", "star" + std::to_string(ShowStarRow(row, star))); }

void SoundStarCue(std::string_view place, int64_t star) {
  // A cue whose name is not a number stays silent, as does one for a place beyond the star.
  const std::optional<int64_t> number = ParseNumber(place);
  if (number && *number <= star) host::SoundManager::PlayEffect(host::ENUM_SOUND_INDEX::MUSIC_STAR_SHOW);
}

int64_t GetShardStar(const ct_hero& model) {
  // A model whose shard has no row falls back to its initial star.
  const ct_item* shard = Table<ct_item>().row(model.shard_exchange_1);
  return shard ? shard->item_para3 : model.init_star;
}

}  // namespace game
