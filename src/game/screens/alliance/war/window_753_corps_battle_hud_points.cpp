/*
 * Fills the HUD's list of points and the sign of the bonus that they bring. Each draw collects the
 * clickable points other than headquarters from pointList and hands them to the list, whose rows
 * are written by DrawPoint, then picks the look of the bonus by its level. A button in a row
 * pushes a CorpsBattlePointFocus with the id of that row's point. The panel remembers the stage it
 * last drew, so that the list jumps to its top only after an opening or a change of stage.
 */
#include <algorithm>
#include <utility>
#include "core/row_or_blank.h"
#include "core/text/localization.h"
#include "records/alliance/data_corps_battle_field.h"
#include "screens/alliance/war/corps_battle_point.h"
#include "screens/alliance/war/window_753_corps_battle_hud.h"
#include "tables/ct_corps_war_point.h"

namespace game {
namespace {

struct Look {
  const char* skin;
  const char* text;
};

// The index is the bonus level, from 0 to 3, so the order of the entries matters.
constexpr Look bonusLooks[] = {{"unlocked", "loc_corps_war_buff_unactivated"},
                               {"upgrade1", "loc_corps_war_buff_upgradeable"},
                               {"upgrade2", "loc_corps_war_buff_upgradeable"},
                               {"max", "loc_corps_war_buff_maxlevel"}};

Look LookOf(CorpsPointState state) {
  if (state == CorpsPointState::Own) return {"own", "loc_corps_war_point_state_1"};
  if (state == CorpsPointState::Free) return {"battle", "loc_corps_war_point_state_3"};
  // Whatever state is neither Own nor Free ends here as the enemy's.
  return {"enemy", "loc_corps_war_point_state_2"};
}

void DrawPoint(const int64_t& pointId, const Row& row) {
  // May be null when the record has no such point; the row is still drawn, with 0 defenders.
  const AvaPoint* point = GetPointData(pointId);
  const Look look = LookOf(GetPointState(pointId));
  row.Skin("", look.skin);
  row.Text("state_label", tr(look.text));
  row.Skin("icon_anim", GetCorpsPointColor(pointId));
  row.Skin("icon_anim/build", RowOrBlank<ct_corps_war_point>(pointId).icon);
  row.Text("stronghold_label", GetCorpsPointName(pointId) + GetCorpsPointCoordinates(pointId));
  row.Text("people_number", tr("loc_corps_war_point_defender_num", point ? point->memberCount : 0));
  row.OnButton("chakan", [pointId] { PushEvent(CorpsBattlePointFocus{pointId}); });
}

class PointPanel final : public CorpsBattlePanel {
 public:
  explicit PointPanel(WindowBase& hud) : CorpsBattlePanel(hud) {}

 private:
  void OnOpen() override { shownStage_ = 0; }

  void DrawPanel() override {
    DrawList();
    DrawBonus();
  }

  void DrawList() {
    std::vector<int64_t> listed;
    for (const auto& [pointId, point] : gCorpsBattleData.pointList) {
      if (!gCorpsBattleData.IsHeadquarters(pointId) && CheckPointCanClick(pointId)) listed.push_back(pointId);
    }
    // The size is read before the list is moved away below, after which it could not be relied on.
    Text("stronghold_occupy/number_label",
         tr("loc_corps_war_self_point", CountPoints(CorpsPointState::Own), listed.size()));
    list_.Show(std::move(listed));
    // The exchange stores the current stage and yields the earlier one, so it compares and
    // remembers at once. After an opening, stage 2 is compared with 0 and the list scrolls up; the
    // next redraw compares 2 with 2 and leaves the player's place alone.
    if (std::exchange(shownStage_, gCorpsBattleData.stage) != gCorpsBattleData.stage) list_.ScrollToTop();
  }

  void DrawBonus() {
    // Keeps the index inside the table: with four looks, a level of 5 takes entry 3 and a level of
    // -1 takes entry 0.
    const int64_t level = std::clamp<int64_t>(GetBenefitsLevel(), 0, std::ssize(bonusLooks) - 1);
    const bool canStillGrow = gCorpsBattleData.stage == CorpsBattleStage::Prepare;
    const View bonus = At("defense_attribute");
    // At level 0 the sign is shown only during the preparation; in later stages it needs a level
    // above 0.
    bonus.Show("", canStillGrow || level > 0);
    bonus.Skin("", bonusLooks[level].skin);
    bonus.Show("name_label", canStillGrow);
    bonus.Text("name_label", tr(bonusLooks[level].text));
  }

  int64_t shownStage_ = 0;  // 0 at an opening
  List<int64_t> list_{*this,
                      "stronghold_occupy/slider",
                      {.row = "stronghold_occupy_state_show_corps_battle_res.ani", .rowHeight = 43},
                      DrawPoint};
};

}  // namespace

std::shared_ptr<HudPart> MakeCorpsBattlePointPanel(WindowBase& hud) { return std::make_shared<PointPanel>(hud); }

}  // namespace game
