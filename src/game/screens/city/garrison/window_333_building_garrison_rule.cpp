/*
 * Explains what a garrison hero adds to one model of building, as a table with a row for each star
 * and a column for each quality. UpdateUI strings an introduction, a heading, the rules and a
 * closing row together in one list, where each row brings its own layout, height and drawing
 * function. The jump target registered at the end opens the same window from a bare model id.
 */
#include "screens/city/garrison/window_333_building_garrison_rule.h"
#include <cmath>
#include "core/jump_func.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "host/anim_node.h"
#include "records/city/data_building_garrison.h"
#include "tables/ct_garrison.h"
#include "ui/lists/mixed_list.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr const char* wordLayout = "popup_build_info_hero_arraying_explain_word.ani";
constexpr const char* numberLayout = "popup_build_info_hero_arraying_explain_number.ani";
constexpr double lineHeight = 21, closingHeight = 14;

struct QualityColumn {
  int64_t quality;
  const char* caption;
  const char* label;
};
// DrawHeading and DrawRule both walk this table, which keeps each caption above the numbers of its
// quality. The label1 that is absent here belongs to the star.
constexpr QualityColumn columns[] = {{3, "loc_building_garrison_info_class_3", "label2"},
                                     {4, "loc_building_garrison_info_class_4", "label3"},
                                     {5, "loc_building_garrison_info_class_5", "label4"},
                                     {6, "loc_building_garrison_info_class_6", "label5"}};

void DrawIntroduction(const View& row) { row.Text("desc_label", tr("loc_building_garrison_info")); }

// The list needs the height before the row exists, so the text is laid out on a node made only for
// measuring, by the same function that draws the real row. A text 50.6 high gives 70: the margins
// are added first, then the sum is rounded down.
double MeasureIntroduction() {
  constexpr double margins = 20;
  const auto hidden = host::NEAnimNode::createNodeFromFile(wordLayout);
  DrawIntroduction(View(*hidden));
  return std::floor(View(*hidden).TextSize("desc_label").height + margins);
}

void DrawHeading(const Row& row) {
  row.Play("", "title");
  row.Text("label1", tr("loc_collection_addition_star"));
  for (const QualityColumn& column : columns) row.Text(column.label, tr(column.caption));
}

// A star of 0 or less stands for an awakened hero, whose row shows a word in place of the number.
// The values are worked out for a sample hero of this star and each column's quality.
void DrawRule(int64_t modelId, int64_t star, const Row& row) {
  const bool isAwake = star <= 0;
  row.Play("", "number");
  row.Text("label1", isAwake ? tr("loc_hero_waken") : TextOf(star));
  for (const QualityColumn& column : columns) {
    const GarrisonHero hero{.star = star, .awake = isAwake, .quality = column.quality};
    row.Text(column.label, GarrisonAttrText(GetGarrisonAttrAdd(modelId, hero).hp));
  }
}

/// The hit points that heroes add to a model of building, by star and quality.
class WindowBuildingGarrisonRule final : public Window<BuildingGarrisonRuleParams> {
 public:
  WindowBuildingGarrisonRule() : Window("popup_build_info_hero_arraying_explain.ani") {
    Title("loc_intro");
    ClosesOn("guanbi");
  }

 private:
  void UpdateUI() override {
    const int64_t modelId = params.modelId;
    std::vector<MixedRow> rows = {{wordLayout, MeasureIntroduction(), DrawIntroduction},
                                  {numberLayout, lineHeight, DrawHeading}};
    for (const ct_garrison* rule : Table<ct_garrison>().rows(&ct_garrison::model_id, modelId)) {
      // Binds copies of the model and the star, so the row can be drawn after this loop without
      // its pointer to the rule.
      rows.push_back({numberLayout, lineHeight, std::bind_front(DrawRule, modelId, rule->star)});
    }
    rows.push_back({numberLayout, closingHeight, [](const Row& row) { row.Play("", "bottom"); }});
    list_.Show(std::move(rows));
  }

  MixedList list_{*this, "slider"};
};

// Initialising this constant registers the jump target when the program starts. Nobody reads the
// value, hence the attribute.
[[maybe_unused]] const bool isJumpTarget =
    RegisterJumpTarget(WindowId::BuildingGarrisonRule, "modelId",
                       [](int64_t id) { OpenWindow(BuildingGarrisonRuleParams{.modelId = id}); });

}  // namespace
REGISTER_WINDOW(BuildingGarrisonRule, WindowBuildingGarrisonRule);

}  // namespace game
