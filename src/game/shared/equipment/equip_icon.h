/// How a piece of equipment looks: its icons and its name. The colours of its quality are in equip_quality.h.
#pragma once
#include "protocol/common.h"
#include "records/equipment/equip_quality.h"
#include "ui/view.h"

namespace game {

struct Equip;  // records/equipment/data_equip.h
struct ct_hero_equipment;
struct ct_hero_equipment_addition;

/// What an icon shows. A model of which the player has no piece has quality 0.
struct EquipIcon {
  int64_t equipModelId;               // row of ct_hero_equipment
  int64_t quality = 0;                // 1 to 6
  std::optional<int64_t> level = {};  // absent shows none
  int64_t heroId = 0;                 // the wearer, whose head is shown
  bool isForge = false;
  bool showType = false;  // a corner for attack, defense or balanced
  bool isSelected = false;
  bool isCanMake = false;  // the workshop's mark
};
/// The full icon, with a frame in the colour of the quality.
void ShowEquipIcon(const View& icon, const EquipIcon& equip);
/// The picture alone, with quality and forge effect.
void ShowEquipPicture(const View& icon, const EquipIcon& equip);
/// The compact icon: without the frame and the workshop's mark.
void ShowSmallEquipIcon(const View& icon, const EquipIcon& equip);

/// The icon and the name of an addition, in the colour of its level. A count above 1 stands behind the name.
void ShowEquipAddition(const View& word, const ct_hero_equipment_addition& addition, int64_t count = 1);
/// Says "none" in the place of an addition.
void ShowNoEquipAddition(const View& word);

/// The translated name, which says whether the piece is forged.
std::string GetEquipName(const EquipRecord& equip);
/// "Type: attack"
std::string GetEquipTypeText(const EquipRecord& equip);
std::string GetEquipTypeText(const ct_hero_equipment& model);
/// The score and the grade of the quality, as rich text.
std::string GetEquipScoreText(const Equip& equip);
/// For rich text: an arrow up when `value` is the higher one, down when it is the lower; nothing between equals.
std::string GetEquipCompareMark(double value, double compared);

/// Gives the corner of an icon the skin for a `type` of ct_hero_equipment.
void UpdateEquipTypeSkin(const View& corner, int64_t type);

}  // namespace game
