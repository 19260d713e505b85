/// Monsters, rallies and gathering. Battles between players are in slg_report_rows_pvp.cpp.
#include "shared/worldmap/slg_report_rows.h"
#include <fmt/core.h>
#include "core/row_or_blank.h"
#include "core/tables.h"
#include "core/text/dates.h"
#include "core/text/localization.h"
#include "host/globle_func.h"
#include "records/player/data_award.h"
#include "records/social/data_mail.h"
#include "records/worldmap/data_slg_report.h"
#include "shared/dialogs/storage_question.h"
#include "shared/icons/reward_icons.h"
#include "shared/worldmap/slg_map_icons.h"
#include "tables/ct_slg_monster.h"
#include "tables/ct_slg_monster_assemble.h"
#include "tables/ct_slg_resource.h"

namespace game {
namespace {

using host::GlobleFunc::FormatThousand;

// The time comes in milliseconds and is rounded down to the second: 1999 becomes 1.
void DrawTimeAndPlace(const View& row, milliseconds time, const MapTile& tile) {
  row.Text("time_label", FormatSLGReportTime(timeutils::TimeStampToDate(std::chrono::floor<seconds>(time))));
  row.Text("coordinate_label", GetSLGTileText(tile));
}

// Fights against monsters

constexpr ListLayout troopRows{.row = "slg_mail_battle_report_res.ani", .rowHeight = 22, .canScroll = false};

// Used both for the height of the whole row and for the list inside it. The list can't scroll, so
// the two must agree.
double HeightOfTroops(const SLGMonsterReport& report) {
  return troopRows.rowHeight * static_cast<double>(report.troop.size());
}

// An unknown reason gives an empty text; the row still shows as failed.
std::string GetFailureText(std::string_view reason) {
  if (reason == "attack_failed") return tr("loc_slg_report_desc_1");
  if (reason == "energy_not_enough") return tr("loc_slg_report_desc_2");
  return reason == "up_to_limit" ? tr("loc_slg_monster_assemble_report_2") : "";
}

std::string GetEnergyText(const SLGMonsterReport& report) {
  return "{T=rich/icon_slg_brawn_20.png}-" + TextOf(report.costEnergy);
}

// An empty `notAward` is what marks a win. `award` is read only then, so a report with neither
// breaks the rule this relies on.
void DrawResult(const Row& row, const SLGMonsterReport& report) {
  row.Skin("", report.notAward.empty() ? "win" : "fail");
  if (!report.notAward.empty()) return row.Text("fail_label", GetFailureText(report.notAward));
  const std::vector<RewardEntry> rewards = convertRewardData(*report.award);
  // The skin is named by the number of rewards, so three need a skin `prop3`. A new number of
  // rewards needs its own skin in the animation.
  row.Skin("prop_anim", fmt::format("prop{}", rewards.size()));
  ShowRewardIcons(row, rewards, {.place = "prop_anim/item", .count = std::ssize(rewards), .look = {.icon = ""}});
}

void DrawTroop(const SLGReportTroop& troop, const Row& row) {
  row.Text("army_name_label", troop.player->player->name);
  row.Text("hp_number_label", FormatThousand(troop.initHp));
  row.Text("damage_number_label", FormatThousand(troop.hurtHp));
  row.Text("lose_number_label", FormatThousand(troop.lostHp));
}

// Writes the captions of the columns and then one line for each troop, by DrawTroop. The list is
// as high as its lines together, so none is cut off.
void DrawTroops(const Row& row, const SLGMonsterReport& report) {
  constexpr double width = 360;
  row.Text("army_name_label", tr("loc_slg_monster_report_2"));
  row.Text("hp_name_label", tr("loc_slg_hp"));
  row.Text("damage_name_label", tr("loc_slg_monster_report_3"));
  row.Text("lose_name_label", tr("loc_slg_monster_report_4"));
  // A row is used again only for a report of its height, so the list that it has made still fits.
  row.Width("report", width);
  row.Height("report", HeightOfTroops(report));
  row.ShowList("report", troopRows, report.troop, DrawTroop);
}

void DrawMonster(const View& row, const SLGMonsterReport& report) {
  const ct_slg_monster& monster = RowOrBlank<ct_slg_monster>(report.cfgId);
  row.Text("name_label", tr(monster.name, monster.level));
  row.Picture("res_anim/npc_icon", monster.ui_model);
  row.Text("brawn_number_label", GetEnergyText(report));
}

// Differs from DrawMonster in its table and in the last label: a boss of the alliance type shows
// the score reached, the others the energy spent.
void DrawRallyMonster(const View& row, const SLGMonsterReport& report) {
  const ct_slg_monster_assemble& monster = RowOrBlank<ct_slg_monster_assemble>(report.cfgId);
  row.Text("name_label", tr(monster.name, monster.level));
  row.Picture("res_anim/npc_icon", monster.icon);
  row.Text("brawn_number_label",
           monster.type == SLGBossType::Alliance ? tr("loc_corps_table_score", report.score) : GetEnergyText(report));
}

// Builds the row for both kinds of fight, which differ only in `drawTarget`. The height has to be
// known before anything is drawn: two troops give 110 + 2 * 22 = 154. The report is copied into
// the function, because drawing happens after this call, when the caller's report may be gone.
MixedRow MakeFightRow(const SLGMonsterReport& report, void (*drawTarget)(const View&, const SLGMonsterReport&)) {
  constexpr double headHeight = 110;
  return {"slg_mail_battle_report.ani", headHeight + HeightOfTroops(report), [report, drawTarget](const Row& row) {
            DrawResult(row, report);
            drawTarget(row, report);
            DrawTimeAndPlace(row, report.time, *report.point);
            DrawTroops(row, report);
          }};
}

// Gathering

std::string_view GetResourceSkin(ZULResourceType type) {
  switch (type) {
    case ZULResourceType::GOLD: return "gold";
    case ZULResourceType::WOOD: return "wood";
    case ZULResourceType::OIL: return "oil";
    case ZULResourceType::STEEL: return "iron";
    default: return "";
  }
}

// Hands the gathered resources to CollectWithQuestion and sends the request from its callback, not
// at the press itself. The award shown at the end is the one that comes with the answer, not the
// amount drawn in the row.
void Claim(int64_t reportId, const AwardResource& gathered) {
  CollectWithQuestion({.resources = {gathered}},
                      [reportId] { RequestSLGReportReward(reportId, [](const Award& award) { ShowAward(award); }); });
}

// Draws one gathering report in either of two skins, for a reward still waiting or one already
// claimed. Both button captions are written regardless, and the skin settles which state is seen.
void DrawGathering(const Row& row, const SLGResourceReport& report) {
  const ct_slg_resource& field = RowOrBlank<ct_slg_resource>(report.cfgId);
  const AwardResource gathered = report.award->resources.at(0);  // no other report is listed
  row.Skin("", report.claimed ? "receive" : "ordinary");
  row.Text("receive_anim/btn_label", tr("loc_guild_gift_get"));
  row.Text("receive_label", tr("loc_shop_item_name_month_card_reward_got"));
  // The model is held at the start of its animation, so the list shows a still picture of the
  // field.
  row.Load("res_anim", field.model).Hold("", "ui_build_arrowout", 0);
  row.Text("name_label", tr(field.name, field.level));
  DrawTimeAndPlace(row, report.time, *report.point);

  const std::string_view skin = GetResourceSkin(gathered.type);
  row.Show("resource_icon_anim", !skin.empty());
  if (!skin.empty()) row.Skin("resource_icon_anim", skin);
  row.Text("resource_number_label", "X " + FormatThousand(gathered.count));
  // A claimed report gets no handler, so it can't ask for its reward from here a second time. The
  // function keeps copies of the id and the amount, not a reference to the report.
  if (!report.claimed) row.OnButton("lingqu", [reportId = report.reportId, gathered] { Claim(reportId, gathered); });
}

}  // namespace

std::string FormatSLGReportTime(const timeutils::Date& date) { return FormatDayAndClock(date, '/', "  "); }

// The `cfgId` of these two reports points into different tables, so each needs its own drawing
// function. Swapping them would show the wrong monster.
MixedRow MakeMonsterReportRow(const SLGMonsterReport& report) { return MakeFightRow(report, DrawMonster); }
MixedRow MakeRallyReportRow(const SLGMonsterReport& report) { return MakeFightRow(report, DrawRallyMonster); }

// Has one resource and no list of troops, so its height is fixed, unlike that of a fight.
MixedRow MakeResourceReportRow(const SLGResourceReport& report) {
  return {"slg_mail_collect_report.ani", 74, [report](const Row& row) { DrawGathering(row, report); }};
}

}  // namespace game
