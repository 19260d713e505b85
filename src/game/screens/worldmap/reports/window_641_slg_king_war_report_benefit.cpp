/*
 * Builds the page that sets the troop bonuses of the player's side against those of the other. The
 * constructor copies one troop record for each side out of the report, and UpdateUI turns the two
 * into a flat list: a row of names, then for each bonus group a heading and one row per kind. The
 * kinds and their wording come from GetSLGBenefitKinds and FormatSLGBenefit, so a kind added to a
 * group there appears here by itself.
 */
#include <utility>
#include "core/text/localization.h"
#include "screens/worldmap/slg_benefits.h"
#include "shared/worldmap/window_641_slg_king_war_report.h"
#include "ui/lists/mixed_list.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr const char* rowLayout = "event_building_fortrees_popup_muster_details_increase.ani";
constexpr double rowHeight = 25;

/// The first troop of a side stands for it. A side that the report lacks has no name and no bonus.
SLGPvpReportSide GetSide(const SLGPvpReport& report, bool hasAttacked) {
  const auto found = std::ranges::find(report.troop, hasAttacked, &SLGPvpReportSide::atk);
  return found == report.troop.end() ? SLGPvpReportSide() : *found;
}

// A type that the side lacks counts as 0, so its row still appears, as "+0.00%", and can be
// compared.
double GetBenefit(const SLGPvpReportSide& side, int64_t buffType) {
  const double* fraction = side.benefit.find(buffType);
  return fraction ? *fraction : 0;
}

MixedRow NamesRow(const PlayerText& own, const PlayerText& other) {
  return {rowLayout, rowHeight, [=](const Row& row) {
            row.Play("", "attribute");
            row.Text("name_label1", own);
            row.Text("attribute_label1", tr("loc_activity_slg_king_war_battle_log_compare"));
            row.Text("name_label2", other);
          }};
}

MixedRow HeadingRow(const char* key) {
  return {rowLayout, rowHeight, [key](const Row& row) {
            row.Play("", "name");
            row.Text("increase_name_label", tr(key));
          }};
}

// The skin tells how the own value stands to the other: 0.05 against 0.03 gives "rise" with
// "+5.00%" and "+3.00%". The raw fractions are compared, so two values that read alike after
// rounding can still get "rise" or "drop".
MixedRow ValueRow(const char* nameKey, double own, double other) {
  return {rowLayout, rowHeight, [=](const Row& row) {
            row.Play("", "add");
            row.Skin("", own == other ? "ordinary" : own > other ? "rise" : "drop");
            row.Text("add_name_label", tr(nameKey));
            row.Text("add_number_label", FormatSLGBenefit(own));
            row.Text("provider_name_label", FormatSLGBenefit(other));
          }};
}

/// The bonuses of the player's side beside those of the other.
class BenefitPage final : public Screen {
 public:
  BenefitPage(WindowBase& window, const SLGPvpReport& report)
      : Screen(window), own_(GetSide(report, report.selfAtkSide)), other_(GetSide(report, !report.selfAtkSide)) {}

 private:
  void UpdateUI() override {
    std::vector<MixedRow> rows = {NamesRow(own_.player->name, other_.player->name)};
    // With 3 kinds for hp, 3 for attack and 1 for shield, the list comes to 1 row of names, 3
    // headings and 7 values, 11 rows in all.
    const auto addGroup = [&](SLGBenefitGroup group, const char* headingKey) {
      rows.push_back(HeadingRow(headingKey));
      for (const auto& [buffType, nameKey] : GetSLGBenefitKinds(group))
        rows.push_back(ValueRow(nameKey, GetBenefit(own_, buffType), GetBenefit(other_, buffType)));
    };
    addGroup(SLGBenefitGroup::Hp, "loc_hp_no_pic");
    addGroup(SLGBenefitGroup::Attack, "loc_hero_type_atk");
    addGroup(SLGBenefitGroup::Shield, "loc_rank_def_expedition");
    Skin("", "increase");
    Show("slider_increase", true);
    list_.Show(std::move(rows));
  }

  const SLGPvpReportSide own_;
  const SLGPvpReportSide other_;
  MixedList list_{*this, "slider_increase"};
};

}  // namespace

std::shared_ptr<Screen> MakeSLGBattleBenefitPage(WindowBase& window, const SLGPvpReport& report) {
  return std::make_shared<BenefitPage>(window, report);
}

}  // namespace game
