/// The quality of a hero, from 1 to 6: the letters and colours by which players know it. A model has its own, in
/// ct_hero.
#pragma once
#include "core/core.h"

namespace game {

int64_t GetHeroQualityByStar(int64_t star);
std::string GetHeroQualityName(int64_t quality);        // "C" to "SSS"
std::string GetHeroQualitySkinName(int64_t quality);    // "c" to "sss"
std::string GetHeroQualityBgSkinName(int64_t quality);  // "green" to "gold"
int64_t GetHeroQualityColor4B(int64_t quality);         // of texts, 0xRRGGBBAA

}  // namespace game
