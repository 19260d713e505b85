/// A battle between players in the mailbox. The attacker is side 1 and the defender side 2, whichever is the player's.
#include <array>
#include <deque>
#include <utility>
#include "core/text/localization.h"
#include "host/globle_func.h"
#include "records/heroes/data_hero.h"
#include "shared/equipment/equip_tips.h"
#include "shared/equipment/worn_pieces.h"
#include "shared/heroes/hero_icon.h"
#include "shared/heroes/hero_tips.h"
#include "shared/players/player_icons.h"
#include "shared/worldmap/slg_map_icons.h"
#include "shared/worldmap/slg_report_rows.h"

namespace game {
namespace {

using host::GlobleFunc::FormatThousand;
using Sides = std::array<SLGPvpReportSide, 2>;

/// A side that the report lacks is empty, and the other keeps its place.
Sides GetSides(const SLGPvpReport& report) {
  // A deque lets the attacker go to the front whatever the order in the report: a defender
  // followed by an attacker still comes out as attacker, defender.
  std::deque<SLGPvpReportSide> sides;
  for (const SLGPvpReportSide& side : report.troop) side.atk ? sides.push_front(side) : sides.push_back(side);
  // A lone defender would otherwise slide into the first place and be taken for the attacker.
  if (sides.size() == 1 && !sides.front().atk) sides.push_front({.atk = true});
  // Fills up the place of a missing defender, and drops whatever goes beyond two sides.
  sides.resize(2);
  return {sides[0], sides[1]};
}

/// All rows have one layout, and an animation for each kind.
MixedRow ReportRow(const char* animation, double height, std::function<void(const Row&)> draw) {
  // The animation is played at each drawing and before `draw`, so a row that is used again for
  // another kind changes over first. `animation` is kept as a bare pointer and must outlive the
  // row, as a literal does.
  return {"slg_mail_event_building_fortrees_report.ani", height, [animation, draw = std::move(draw)](const Row& row) {
            row.Play("", animation);
            draw(row);
          }};
}

// Who has fought

constexpr std::string_view heroCard = "head_card_anim";

// Fills a slot from the hero as the report has it, not from the player's own heroes, since half of
// those shown belong to the opponent. The handlers copy the hero and the views, because they run
// long after the drawing.
void DrawHero(const Row& slot, const BattleHero& hero) {
  const View card = slot.At(heroCard);
  ShowSquareHeroCard(card, {.heroModelId = hero.modelId,
                            .level = hero.level,
                            .star = hero.star,
                            .isAwake = hero.awaken,
                            .skinName = "activate"});
  ShowWornPieces(slot, hero);
  slot.OnButton("hero", [card, hero] { ShowHeroTips(card, hero.modelId, {.star = hero.star}); });
  // The button's id is the number of the equipment slot. It finds both the piece and the icon
  // beside which the tip opens, and a slot without a piece opens nothing.
  slot.OnButton("icon", {heroEquipSlots, "icon_anim"}, [place = View(slot), hero](const Button& button) {
    if (const EquipRecord* piece = FindWornPiece(hero, button.id))
      ShowEquipTips(place.At("icon_anim", button.id), *piece, {.anchorPoint = Offset{1, 1}});
  });
}

// An empty hero is passed on so that the equipment slots are drawn without pieces as well.
void DrawNoHero(const View& slot) {
  slot.Skin(heroCard, "to_activated");
  slot.At(heroCard).Skin("card_bottom", "blue");
  ShowWornPieces(slot, {});
}

// `number` is 1 for the attacker and 2 for the defender, and picks the nodes of that half of the
// row. `isOwn` changes nothing but the colour of the name.
void DrawSide(const Row& row, int64_t number, const SLGPvpReportSide& side, bool isOwn) {
  constexpr uint32_t ownColor = 0x80522BFF, enemyColor = 0xCB2121FF;
  constexpr int64_t heroSlots = 5;
  const View name = row.At("player_name_label", number);
  name.Text("", GetSLGNameWithServer(side.player ? &*side.player : nullptr));
  name.Color("", isOwn ? ownColor : enemyColor);
  UpdatePlayerHeadAndFrame(row.At("player_anim", number), *side.player);
  row.At("fight_label", number).Text("", FormatThousand(side.player->power));
  row.At("coordinate_label", number).Text("", tr("loc_slg_map_coordinate", side.pos->x, side.pos->y));
  // Places are counted from 1 and heroes from 0. With three heroes, places 1 to 3 take hero[0] to
  // hero[2], and 4 and 5 are drawn empty.
  for (int64_t place = 1; place <= heroSlots; ++place) {
    const Row slot = row.At(number == 1 ? "equip1_anim" : "equip_anim", place);
    place <= std::ssize(side.hero) ? DrawHero(slot, side.hero[place - 1]) : DrawNoHero(slot);
  }
}

// The result is told by the caller and is not worked out from the figures of the two sides.
void DrawOutcome(const View& row, bool isWin) {
  row.Skin("", isWin ? "win" : "fail");
  row.Text(isWin ? "win_label" : "fail_label", tr(isWin ? "loc_guild_friend_war_win" : "loc_failure"));
  row.Text("damage_name_label1", tr("loc_activity_slg_king_war_battle_log_alias"));
  row.Text("hp_name_label1", tr("loc_hp_no_pic"));
  row.Text("damage_name_label2", tr("loc_activity_slg_king_war_battle_log_enemy"));
}

// Exactly one side is the player's, so the second gets the opposite of `hasPlayerAttacked`. Just
// `goTo` is copied from the actions, which need not outlive this call.
MixedRow HeaderRow(const Sides& sides, bool hasPlayerAttacked, bool isWin, const PvpReportActions& actions) {
  return ReportRow("report1", 304, [sides, hasPlayerAttacked, isWin, goTo = actions.goTo](const Row& row) {
    DrawOutcome(row, isWin);
    DrawSide(row, 1, sides[0], hasPlayerAttacked);
    DrawSide(row, 2, sides[1], !hasPlayerAttacked);
    // Buttons 1 and 2 belong to the coordinates of the attacker and the defender, hence the step
    // down by one when the tile is looked up.
    row.OnButton("coordinate", {2, "coordinate_label"},
                 [tiles = std::array{sides[0].pos, sides[1].pos}, goTo](const Button& side) {
                   if (const auto& tile = tiles[side.id - 1]) goTo(*tile);
                 });
  });
}

// What came of it

int64_t GetHpLeft(const SLGPvpReportSide& side) { return side.initHp - side.lostHp - side.hurtHp; }

// `figureOf` may be a field of the side or a function of it, as std::invoke takes both. The two
// figures are worked out here, so the row keeps two numbers and not the sides with their heroes.
// `nameKey` is kept as a pointer and has to be a literal or live as long.
MixedRow FigureRow(const char* nameKey, const Sides& sides, auto figureOf) {
  const int64_t first = std::invoke(figureOf, sides[0]), second = std::invoke(figureOf, sides[1]);
  return ReportRow("report2", 20, [=](const Row& row) {
    row.Text("hp_name_label2", tr(nameKey));
    row.Text("damage_name_label3", FormatThousand(first));
    row.Text("damage_name_label4", FormatThousand(second));
  });
}

MixedRow ScoreRow(const SLGPvpReportSide& side) {
  return ReportRow("report3", 38, [side](const Row& row) {
    row.Text("integral_label", tr("loc_slg_monster_report_7") + FormatThousand(side.score));
    row.Text("morale_label", tr("loc_slg_monster_report_8") + FormatThousand(side.defense));
    row.Show("morale_label", !side.atk);
  });
}

MixedRow ButtonRow(int64_t reportId, const PvpReportActions& actions) {
  return ReportRow("report4", 46, [reportId, openDetails = actions.openDetails](const Row& row) {
    row.Text("report_btn_anim1/btn_label", tr("loc_battle_log_title"));
    row.Text("report_btn_anim2/btn_label", tr("loc_slg_monster_assemble_info_6"));
    // The button's id is cast straight to the tab, so buttons 1 and 2 must stay in step with the
    // values of SLGReportTab.
    row.OnButton("btn", {2, "report_btn_anim"}, [reportId, openDetails](const Button& button) {
      openDetails({.tab = static_cast<SLGReportTab>(button.id), .reportId = reportId});
    });
  });
}

}  // namespace

// Puts the sides in order once and builds the rows from top to bottom out of them. The figures are
// strength at the start, hurt, lost and what is left, the last being derived: 1000 less 250 hurt
// and 100 lost leaves 650.
std::vector<MixedRow> MakePvpReportRows(const SLGPvpReport& report, bool isWin, const PvpReportActions& actions) {
  const Sides sides = GetSides(report);
  return {HeaderRow(sides, report.selfAtkSide, isWin, actions),
          FigureRow("loc_slg_hp", sides, &SLGPvpReportSide::initHp),
          FigureRow("loc_slg_monster_report_3", sides, &SLGPvpReportSide::hurtHp),
          FigureRow("loc_slg_monster_report_4", sides, &SLGPvpReportSide::lostHp),
          FigureRow("loc_slg_monster_report_5", sides, GetHpLeft),
          ScoreRow(sides[0]),
          ButtonRow(report.reportId, actions)};
}

}  // namespace game
