/*
 * Shows what one alliance technology gives at each of its levels. The parameters carry the
 * technology's id, from which UpdateUI makes the consecutive row ids of its levels, and the list
 * calls DrawLevel to turn each id into a line.
 */
#include "screens/alliance/services/window_714_corps_tech_effect.h"
#include <numeric>
#include "core/tables.h"
#include "records/alliance/data_corps_tech.h"
#include "screens/alliance/services/corps_tech_look.h"
#include "ui/lists/list.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr ListLayout rowLayout{.row = "popup_technology_grade_specifics_corps_res.ani", .rowHeight = 20};

void DrawLevel(const int64_t& rowId, const Row& row) {
  const ct_corps_tech& level = Table<ct_corps_tech>().at(rowId);
  row.Text("level_label", tr("loc_guild_tech_level") + TextOf(level.level));
  row.Text("addition_label", "+" + FormatCorpsTechEffect(level.number, level));
}

/// What a technology of the alliance gives at each level.
class WindowCorpsTechEffect final : public Window<CorpsTechEffectParams> {
 public:
  WindowCorpsTechEffect() : Window("popup_technology_grade_specifics_corps.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(362, 250);
    Title("loc_guild_tech_info");
    Text("tech_level_label", tr("loc_guild_tech_level"));
    ClosesOn("guanbi");
  }

 private:
  void UpdateUI() override {
    Text("level_addition_label", tr(Table<ct_corps_tech>().at(params.techId).content));
    // The levels follow the technology's own id in the table: techId 100 with a maxLevel of 3
    // gives the rows 101, 102 and 103. The row of techId itself only supplies the caption above.
    std::vector<int64_t> rowIds(CorpsTech(params.techId).maxLevel);
    std::iota(rowIds.begin(), rowIds.end(), params.techId + 1);
    list_.Show(std::move(rowIds));
  }

  List<int64_t> list_{*this, "slider", rowLayout, DrawLevel};
};

}  // namespace

REGISTER_WINDOW(CorpsTechEffect, WindowCorpsTechEffect);

}  // namespace game
