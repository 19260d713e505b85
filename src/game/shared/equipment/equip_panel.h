/// The lines that describe a piece of equipment, the same in its tip, the workshop, the forge and the popups.
#pragma once
#include "records/equipment/data_equip.h"
#include "shared/equipment/equip_icon.h"
#include "ui/lists/list.h"

namespace game {

/// How often the experience of a piece in an upgrade slot is drawn.
inline constexpr milliseconds equipProgressPeriod = 500ms;

/// The piece's icon, with its level and its wearer.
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
/// "+12.500%  (+0.250% a level)". `tag` stands between the two, with its spaces; the icon is that of the gear's
/// quality.
std::string DescribeEquipAttrWithRaise(double value, double raise, int64_t quality, std::string_view tag,
                                       std::string_view icon);
/// Writes health and attack into the panel's two lines, each behind its name.
void ShowEquipAttrs(const View& panel, const EquipAttrTexts& texts);

// Additions

/// The addition at that position, from 1; null where the piece has none.
const ct_hero_equipment_addition* GetEquipAdditionAt(const Equip& piece, int64_t position);

using DrawEquipAddition = std::function<void(const View& line, const ct_hero_equipment_addition& addition)>;
/// The nodes `line` followed by 1 to `places`. Those without an addition are hidden; the first then says "none".
void ShowEquipAdditionLines(const View& panel, std::string_view line, const Equip& piece, const DrawEquipAddition& draw,
                            int64_t places = maxEquipAdditions);
/// As ShowEquipAddition, for a line whose name is rich text and can carry the mark "new".
void ShowMarkedEquipAddition(const View& line, const ct_hero_equipment_addition& addition, bool isNew);
/// An addition in a list of names, of which `equipWordRow` has two side by side.
struct EquipWord {
  int64_t additionId;
  int64_t count = 1;
};
using EquipWordPair = std::vector<EquipWord>;
inline constexpr ListLayout equipWordRow{.row = "tips_commander_equip_addition_word_btn.ani", .rowHeight = 20};
void AddEquipWord(std::vector<EquipWordPair>& rows, const EquipWord& word);
/// Every addition that a bag can give.
std::vector<EquipWordPair> GetEquipWordsOfBag(int64_t additionBagId);
/// A tap on one explains it, in a tip that stands `tipOffset` from it.
void DrawEquipWords(Offset tipOffset, const EquipWordPair& words, const Row& row);

/// Whether the piece has the addition, at whatever position.
bool HasEquipAddition(const Equip& piece, int64_t additionId);

}  // namespace game
