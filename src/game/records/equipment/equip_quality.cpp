/*
 * Turns a quality into its colours, skin names and picture paths, all read from one table through
 * LookOf. The place in the table is the quality less 1, and additions count from its end, so a new
 * row also shifts their colours.
 */
#include "records/equipment/equip_quality.h"
#include <fmt/core.h>

namespace game {
namespace {

struct QualityLook {
  int64_t rgb;
  const char* colorSkin;
  const char* grade;
};
constexpr QualityLook qualityLooks[] = {
    {0x77da4b, "green", "c"},  {0x6bc9ff, "blue", "b"}, {0xbc8aff, "purple", "a"},
    {0xf88c2c, "orange", "s"}, {0xee5454, "red", "ss"}, {0xffda2b, "gold", "sss"},
};

const QualityLook& LookOf(int64_t quality) {
  // Checked before indexing; 0, negative or too large numbers get the first row.
  return qualityLooks[quality >= 1 && quality <= std::ssize(qualityLooks) ? quality - 1 : 0];
}

/// The three levels of an addition have the colours of the three best qualities.
int64_t QualityOfAddition(int64_t level) {
  constexpr int64_t levels = 3;
  // With six qualities, levels 1, 2 and 3 become 6 - 3 + level, that is 4, 5 and 6. Other levels
  // become 4.
  return std::ssize(qualityLooks) - levels + (level >= 1 && level <= levels ? level : 1);
}

}  // namespace

int64_t GetEquipNameQualityColor(int64_t quality) {
  constexpr int64_t opaque = 0xff;
  // The opacity is the lowest byte: 0x77da4b becomes 0x77da4bff.
  return LookOf(quality).rgb << 8 | opaque;
}
// Doubled braces print as single ones: quality 1 gives {C=#77da4b}.
std::string GetEquipNameQualityRichColor(int64_t quality) { return fmt::format("{{C=#{:06x}}}", LookOf(quality).rgb); }
std::string GetEquipNameQualitySkin(int64_t quality) { return LookOf(quality).colorSkin; }
std::string GetEquipQualitySkin(int64_t quality) { return LookOf(quality).grade; }

std::string GetEquipGearQualityIconPath(int64_t quality) {
  return fmt::format("rich/level_label_hero_{}_09.png", LookOf(quality).grade);
}
std::string GetEquipGearQualityBigIconPath(int64_t quality) {
  return fmt::format("rich/level_label_hero_{}_11.png", LookOf(quality).grade);
}

int64_t GetEquipAdditionAttrColor(int64_t level) { return GetEquipNameQualityColor(QualityOfAddition(level)); }
std::string GetEquipAdditionAttrRichColor(int64_t level) {
  return GetEquipNameQualityRichColor(QualityOfAddition(level));
}

}  // namespace game
