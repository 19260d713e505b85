/*
 * Builds the icon data and rich text that describe one piece of equipment and writes them into a
 * panel's nodes. Attribute texts are finished as strings first, so a caller can append to them
 * before ShowEquipAttrs puts them into the labels. Additions take two paths: those of a piece are
 * walked by position, while lists of names are packed into rows by AddEquipWord and drawn cell by
 * cell by DrawEquipWords. Nothing is kept between calls.
 */
#include "shared/equipment/equip_panel.h"
#include "core/among.h"
#include "core/text/localization.h"
#include "shared/equipment/equip_tips.h"
#include "tables/ct_hero_equipment_addition.h"
#include "tables/ct_hero_equipment_gear_addition.h"
#include "ui/texture_pool.h"

namespace game {
namespace {

// AddEquipWord fills rows up to this and DrawEquipWords draws as many cells, so the two must share
// it or words would be left out.
constexpr int64_t wordsInRow = 2;

}  // namespace

EquipIcon ToEquipIcon(const Equip& piece, bool isSelected) {
  return {.equipModelId = piece.cfgId,
          .quality = piece.quality,
          .level = piece.lvl,
          .heroId = piece.heroId,
          .isForge = piece.forge,
          .isSelected = isSelected};
}

std::string GetEquipNameWithLevel(const Equip& piece) {
  return GetEquipName(piece) + "  " + tr("loc_hero_level", piece.lvl);
}

void ShowEquipNameWithLevel(const View& label, const Equip& piece) {
  label.Text("", GetEquipNameWithLevel(piece));
  label.Color("", GetEquipNameQualityColor(piece.quality));
}

// Needs both gear rows in `values` to be set, since their quality picks the colour and the grade
// icon.
EquipAttrTexts DescribeEquipAttrsInRange(const EquipAttr& values, std::string_view rangeColor) {
  const auto describe = [&](double value, double least, double most, int64_t quality) {
    // Doubled braces come out as single ones, so a path "a.png" ends as the tag {T=a.png}.
    return fmt::format("{}+{:.3f}%{}  (+{:.3f}%~+{:.3f}%)  {{T={}}}", GetEquipNameQualityRichColor(quality), value,
                       rangeColor, least, most, GetEquipGearQualityIconPath(quality));
  };
  return {describe(values.curHp, values.minHp, values.maxHp, values.curHpGearCfg->quality),
          describe(values.curAtk, values.minAtk, values.maxAtk, values.curAtkGearCfg->quality)};
}

std::string DescribeEquipAttrWithRaise(double value, double raise, int64_t quality, std::string_view tag,
                                       std::string_view icon) {
  // The raise is formatted before it goes into the translated text, which fixes its three
  // decimals: 0.25 becomes "0.250".
  return fmt::format("{}+{:.3f}%{}({})  {{T={}}}", GetEquipNameQualityRichColor(quality), value, tag,
                     tr("loc_commander_levelup_addition", fmt::format("{:.3f}", raise)), icon);
}

void ShowEquipAttrs(const View& panel, const EquipAttrTexts& texts) {
  panel.Text("attribute_addition1/desc_label", tr("loc_commander_initial_hp"));
  panel.Text("attribute_addition1/number_label", texts.hp);
  panel.Text("attribute_addition2/desc_label", tr("loc_commander_initial_atk"));
  panel.Text("attribute_addition2/number_label", texts.attack);
}

const ct_hero_equipment_addition* GetEquipAdditionAt(const Equip& piece, int64_t position) {
  const std::span<const int64_t> additions = piece.Additions();
  // With two additions, position 3 gives null. Positions below 1 are not caught, so callers must
  // count from 1.
  if (position > std::ssize(additions)) return nullptr;
  return Table<ct_hero_equipment_addition>().row(additions[position - 1]);
}

void ShowEquipAdditionLines(const View& panel, std::string_view line, const Equip& piece, const DrawEquipAddition& draw,
                            int64_t places) {
  for (int64_t position = 1; position <= places; ++position) {
    const View place = panel.At(line, position);
    const ct_hero_equipment_addition* addition = GetEquipAdditionAt(piece, position);
    place.Show("", addition || position == 1);
    if (addition)
      draw(place, *addition);
    else if (position == 1)
      ShowNoEquipAddition(place);
  }
}

void ShowMarkedEquipAddition(const View& line, const ct_hero_equipment_addition& addition, bool isNew) {
  // The mark brings its own colour tag and stands last, so the name keeps the colour of its level.
  const std::string mark = isNew ? "  {C=#84FF00}" + tr("loc_server_new") : "";
  line.Skin("", "ordinary");
  line.Picture("addition_icon", addition.icon, CommanderTexPool);
  line.Text("addition_name", GetEquipAdditionAttrRichColor(addition.level) + tr(addition.name) + mark);
}

void AddEquipWord(std::vector<EquipWordPair>& rows, const EquipWord& word) {
  // Additions without a table row are dropped here, which lets DrawEquipWords fetch the row with
  // at().
  if (!Table<ct_hero_equipment_addition>().row(word.additionId)) return;
  // A row is opened only when a word is about to go in, so none is ever empty: three words give a
  // row of two and a row of one.
  if (rows.empty() || std::ssize(rows.back()) == wordsInRow) rows.emplace_back();
  rows.back().push_back(word);
}

std::vector<EquipWordPair> GetEquipWordsOfBag(int64_t additionBagId) {
  using Addition = ct_hero_equipment_addition;
  std::vector<EquipWordPair> rows;
  for (const Addition* addition : Table<Addition>().rows(&Addition::addition_bag_id, additionBagId)) {
    AddEquipWord(rows, {addition->id});
  }
  return rows;
}

void DrawEquipWords(Offset tipOffset, const EquipWordPair& words, const Row& row) {
  for (int64_t place = 1; place <= wordsInRow; ++place) {
    const Row cell = row.Cell("word_anim", place);
    // A row with a single word hides its second cell, and the next line keeps the index within
    // `words`.
    cell.Show("", place <= std::ssize(words));
    if (place > std::ssize(words)) continue;
    const EquipWord& word = words[place - 1];
    ShowEquipAddition(cell, Table<ct_hero_equipment_addition>().at(word.additionId), word.count);
    // The view and the id are captured by value, because the tap comes long after `words` and
    // `row` went out of scope.
    cell.OnButton("word", [view = View(cell), id = word.additionId, tipOffset] {
      ShowEquipAdditionAttrTips(view, id, tipOffset);
    });
  }
}

bool HasEquipAddition(const Equip& piece, int64_t additionId) {
  const std::span<const int64_t> additions = piece.Additions();
  return IsAmong(additionId, additions);
}

}  // namespace game
