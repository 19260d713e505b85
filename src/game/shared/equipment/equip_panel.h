/// The lines that describe a piece of equipment, the same in its tip, the workshop, the forge and the popups.
#pragma once
#include "records/equipment/data_equip.h"
#include "shared/equipment/equip_icon.h"

namespace game {

/// How often the experience of a piece in an upgrade slot is drawn.
inline constexpr milliseconds equipProgressPeriod = 500ms;

/// With its level and its wearer.
EquipIcon ToEquipIcon(const Equip& piece, bool isSelected = false);
/// "Field Rifle  Lv.3"
std::string GetEquipNameWithLevel(const Equip& piece);
/// The same into a label, in the colour of its quality.
void ShowEquipNameWithLevel(const View& label, const Equip& piece);

// Hit points and attack

/// Rich text for each of the two.
struct EquipAttrTexts {
  std::string hp, attack;
};
/// "+12.500%  (+10.000%~+17.000%)", in the colour and with the grade of each gear. `rangeColor` is a tag.
EquipAttrTexts DescribeEquipAttrsInRange(const EquipAttr& values, std::string_view rangeColor);
/// Into the panel's two lines, each behind its name.
void ShowEquipAttrs(const View& panel, const EquipAttrTexts& texts);

// Additions

/// From 1; null where the piece has none.
const ct_hero_equipment_addition* GetEquipAdditionAt(const Equip& piece, int64_t position);

using DrawEquipAddition = std::function<void(const View& line, const ct_hero_equipment_addition& addition)>;
/// The nodes `line` followed by 1 to `places`. Those without an addition are hidden; the first then says "none".
void ShowEquipAdditionLines(const View& panel, std::string_view line, const Equip& piece, const DrawEquipAddition& draw,
                            int64_t places = maxEquipAdditions);
/// As ShowEquipAddition, for a line whose name is rich text and can carry the mark "new".
void ShowMarkedEquipAddition(const View& line, const ct_hero_equipment_addition& addition, bool isNew);
/// At whatever position.
bool HasEquipAddition(const Equip& piece, int64_t additionId);

}  // namespace game
