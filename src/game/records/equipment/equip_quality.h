/// The colours, skins and pictures that tell the quality of a piece of equipment.
#pragma once
#include "core/core.h"

namespace game {

// By quality, 1 to 6. Anything else looks like 1.

int64_t GetEquipNameQualityColor(int64_t quality);          // RGBA
std::string GetEquipNameQualityRichColor(int64_t quality);  // the same as a tag
std::string GetEquipNameQualitySkin(int64_t quality);       // "green" to "gold"
std::string GetEquipQualitySkin(int64_t quality);           // "c" to "sss"
std::string GetEquipGearQualityIconPath(int64_t quality);   // for an image tag
std::string GetEquipGearQualityBigIconPath(int64_t quality);

/// By the level of an addition, 1 to 3.
int64_t GetEquipAdditionAttrColor(int64_t level);
std::string GetEquipAdditionAttrRichColor(int64_t level);

}  // namespace game
