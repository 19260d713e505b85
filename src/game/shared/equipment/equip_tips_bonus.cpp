/// The tips about what equipment gives: additions, forged gears, resonance and a hero's total.
#include "core/text/localization.h"
#include "host/anim_node.h"
#include "records/equipment/data_equip.h"
#include "records/heroes/data_hero.h"
#include "records/heroes/data_hero_attributes.h"
#include "records/heroes/hero_bonus.h"
#include "shared/equipment/equip_panel.h"
#include "shared/equipment/equip_tips.h"
#include "tables/ct_hero_equipment_addition.h"
#include "tables/ct_hero_equipment_resonance.h"
#include "ui/lists/scroll_page.h"
#include "ui/texture_pool.h"

namespace game {
namespace {

/// Puts all words in sight: the board grows with them.
void StackWords(const Tip& tip, const std::vector<EquipWordPair>& rows) {
  // Rows are laid from the top down: y starts at the slider's height and drops by one row before
  // each placement. With a height of 100 and rows of 20, the first stands at 80 and the second at
  // 60.
  double y = tip.SizeOf("slider").height;
  for (const EquipWordPair& words : rows) {
    const Row row(tip.Add("slider", equipWordRow.row), std::nullopt);
    y -= equipWordRow.rowHeight;
    row.Anchor("", {0, 0});
    row.Place("", {0, y});
    DrawEquipWords({-6, 10}, words, row);
  }
  // The board gets exactly the height of the added rows, so three rows of 20 add 60 and an empty
  // list changes nothing.
  tip.Height("board_node", tip.SizeOf("board_node").height + equipWordRow.rowHeight * static_cast<double>(rows.size()));
}

std::vector<EquipWordPair> GetWornWords(const Hero& hero) {
  std::vector<EquipWordPair> rows;
  // Each entry hands its count to the word, so an addition counted twice takes one cell with a 2
  // behind its name and not two cells.
  for (const auto& [additionId, count] : GetHeroEquipAdditions(hero)) {
    AddEquipWord(rows, {additionId, count});
  }
  return rows;
}

// The board is measured as it stands at this call, so a tip must be filled, resized and anchored
// before it comes here.
void ShowOnScreen(const Tip& tip, const View& parent, Offset offsetPos, int levels) {
  tip.ShowAt(KeepBoardOnScreen(parent.OnScreen("", offsetPos), tip.At("board_node")),
             {.tipsBg = "board_node", .levels = levels});
}

// Only the lower end carries a plus sign: 10 and 17 give "+10.000%~17.000%".
std::string DescribeRange(double least, double most) { return fmt::format("+{:.3f}%~{:.3f}%", least, most); }

}  // namespace

void ShowEquipAdditionAttrTips(const View& parent, int64_t additionId, Offset offsetPos) {
  const ct_hero_equipment_addition* addition = Table<ct_hero_equipment_addition>().row(additionId);
  // Tested before the tip is created, so an unknown addition opens nothing.
  if (!addition) return;
  const Tip tip("tips_commander_equip_addition_describe.ani");
  tip.Picture("addition_icon", addition->icon, CommanderTexPool);
  tip.Text("name_label", tr(addition->name));
  tip.Color("name_label", GetEquipAdditionAttrColor(addition->level));
  tip.Text("desc_label", tr(addition->desc, addition->buff_para));
  ShowOnScreen(tip, parent, offsetPos, /*levels=*/3);
}

void ShowEquipTotalAdditionAttrTips(const View& parent, int64_t additionBagId, Offset offsetPos) {
  std::vector<EquipWordPair> rows = GetEquipWordsOfBag(additionBagId);
  // A bag that yields no words opens no tip. The test has to come before the rows are moved into
  // the list below.
  if (rows.empty()) return;
  const Tip tip("tips_commander_equip_addition.ani");
  tip.Text("name_label", tr("loc_hero_equipment_addition_list"));
  // bind_front fixes the offset as the first argument of DrawEquipWords, which leaves the words
  // and the row for the list to supply.
  tip.ShowList("slider", equipWordRow, std::move(rows), std::bind_front(DrawEquipWords, Offset{-11, 10}));
  ShowOnScreen(tip, parent, offsetPos, /*levels=*/1);
}

void ShowEquipForgeAttrTips(const View& parent, const EquipRecord& equip, int64_t level, Offset offsetPos) {
  // Ranges are shown for these three qualities side by side, whatever quality the piece itself
  // has. Each label name exists under both views, so one entry serves health and attack.
  constexpr std::pair<int64_t, const char*> labelsByQuality[] = {
      {4, "attribute_num1"}, {5, "attribute_num1_1"}, {6, "attribute_num1_1_1"}};
  if (!IsEquipInTables(equip)) return;
  const Tip tip("tips_attribute_equip_upgrade_forge.ani");
  const View health = tip.At("res_anim1"), attack = tip.At("res_anim2");
  health.Text("name_label", tr("loc_commander_initial_hp"));
  attack.Text("name_label", tr("loc_commander_initial_atk"));
  for (const auto& [quality, label] : labelsByQuality) {
    // The range is worked out for the `level` that the caller passes, not for the level stored in
    // the piece.
    const EquipAttrRange range = GetEquipForgeBaseAttrValue(equip, quality, level);
    health.Text(label, DescribeRange(range.minHp, range.maxHp));
    attack.Text(label, DescribeRange(range.minAtk, range.maxAtk));
  }
  // This tip stands exactly at the point taken from the parent. It does not go through
  // ShowOnScreen, which would shift it to keep the board in sight.
  tip.ShowAt(parent.OnScreen("", offsetPos), {.tipsBg = "board"});
}

void ShowEquipResonanceTips(const View& parent, int64_t heroId, Offset offsetPos, std::optional<Offset> anchorPoint) {
  constexpr int64_t highestLevel = 6;
  const Hero* hero = GetHeroDataByHeroId(heroId);
  if (!hero) return;
  // One number decides the colour of every line: with 3 reached, levels 1 to 3 are green and 4 to
  // 6 are grey.
  const int64_t reached = GetHeroEquipResonance(*hero);
  const Tip tip("tips_commander_equip_resonate.ani");
  tip.Text("resonate_name", tr("loc_hero_equipment_resonance"));
  ScrollPage lines(tip.At("slider"));
  for (int64_t level = 1; level <= highestLevel; ++level) {
    const ct_hero_equipment_resonance* row = Table<ct_hero_equipment_resonance>().row(level);
    // A level without a row is skipped together with its spacing, so it leaves no gap in the list.
    if (!row) continue;
    const std::string text = (level <= reached ? "{C=#71d02b}" : "{C=#d2d2d2}") + tr(row->desc, row->buff_para);
    lines.AddText("tips_commander_equip_resonate_word.ani", "resonate_desc_label", text).Skin("", "ordinary");
    lines.AddSpace(6);
  }
  lines.AddSpace(4);
  if (anchorPoint) tip.Anchor("board", *anchorPoint);
  tip.ShowAt(parent.OnScreen("", offsetPos), {.tipsBg = "board", .levels = 1});
}

void ShowHeroEquipTotalAttrTips(const View& parent, int64_t heroId, Offset offsetPos,
                                std::optional<Offset> anchorPoint) {
  const Hero* hero = GetHeroDataByHeroId(heroId);
  if (!hero) return;
  const Tip tip("tips_commander_equip_add_overview.ani");
  tip.Text("name_label", tr("loc_hero_equipment_total"));
  tip.Text("attribute_label", tr("loc_hero_equipment_total_attribute"));
  tip.Text("attribute_label_1", tr("loc_commander_initial_hp"));
  tip.Text("attribute_number_1", fmt::format("+{:.3f}%", GetHeroEquipAddAttr(*hero, HeroAttribute::Hp)));
  tip.Text("attribute_label_2", tr("loc_commander_initial_atk"));
  tip.Text("attribute_number_2", fmt::format("+{:.3f}%", GetHeroEquipAddAttr(*hero, HeroAttribute::Attack)));
  tip.Text("add_label", tr("loc_hero_equipment_total_addition"));

  const std::vector<EquipWordPair> rows = GetWornWords(*hero);
  // The skin follows from the worn words, and the text for the empty state is written only when
  // there are none.
  tip.Skin("", rows.empty() ? "empty" : "ordinary");
  if (rows.empty()) tip.Text("empty_label", tr("loc_recommend_label3_7"));
  // Must run before ShowOnScreen, which needs the final height of the board to place it. With no
  // rows the board keeps the height of its layout.
  StackWords(tip, rows);
  if (anchorPoint) tip.Anchor("board_node", *anchorPoint);
  ShowOnScreen(tip, parent, offsetPos, /*levels=*/1);
}

}  // namespace game
