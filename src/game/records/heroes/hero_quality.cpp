/*
 * Maps a star to a quality, and a quality to the name, skin, background and colour of its look.
 */
#include "records/heroes/hero_quality.h"

namespace game {

namespace {

struct QualityLook {
  const char* name = "";
  const char* skin = "";
  const char* background = "";
  int64_t color = 0;
};

QualityLook GetQualityLook(int64_t quality) {
  static constexpr std::array<QualityLook, 6> looks{{
      {"C", "c", "green", 0x8AD653FF},
      {"B", "b", "blue", 0x65B1FFFF},
      {"A", "a", "pink", 0xC088FFFF},
      {"S", "s", "orange", 0xFF8E29FF},
      {"SS", "ss", "red", 0xFF5B4AFF},
      {"SSS", "sss", "gold", 0xFFE746FF},
  }};
  // Any other quality gets the blank look: empty names and colour 0.
  return quality >= 1 && quality <= std::ssize(looks) ? looks[quality - 1] : QualityLook();
}

}  // namespace

int64_t GetHeroQualityByStar(int64_t star) {
  constexpr std::array<int64_t, 5> firstStars{3, 4, 5, 6, 11};  // of the qualities from 2 on
  // Counts the first stars at or below `star`: 2 gives 1, 5 gives 1 + 3 = 4, those from 6 to 10
  // give 5, and 11 or more gives 6.
  return 1 + (std::ranges::upper_bound(firstStars, star) - firstStars.begin());
}

std::string GetHeroQualityName(int64_t quality) { return GetQualityLook(quality).name; }
std::string GetHeroQualitySkinName(int64_t quality) { return GetQualityLook(quality).skin; }
std::string GetHeroQualityBgSkinName(int64_t quality) { return GetQualityLook(quality).background; }
int64_t GetHeroQualityColor4B(int64_t quality) { return GetQualityLook(quality).color; }

}  // namespace game
