/// Tips that are a text and nothing else.
#include "core/tables.h"
#include "core/text/localization.h"
#include "host/anim_node.h"
#include "host/globle_func.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_battle.h"
#include "shared/tips/recovery_countdown.h"
#include "shared/tips/tip_layouts.h"
#include "shared/tips/tips.h"
#include "tables/ct_tips.h"

namespace game {
namespace {

/// `arrow_direction` of ct_tips, by where the box stands. Each is a quarter turn further than the one before.
namespace BoxSide {
constexpr int64_t Below = 0, Left = 1, Above = 2, Right = 3;
}

// A box anchor is in fractions of the box, so {1, 0.3} is on its right edge, three tenths of the
// way up.
struct ArrowPlace {
  Offset boxAnchor;
  Offset shift;  // of the tip from the point at which its arrow points
};

// Takes `arrow_deviation` as the arrow's place along the edge that faces the target, and fixes the
// other coordinate at that edge. For a box below, a deviation of 0.5 and an arrow 20 long give the
// anchor {0.5, 1} and the shift {0, -10}. A direction outside the four is treated as Below.
ArrowPlace PlaceOfArrow(const ct_tips& row, double arrowLength) {
  const double along = row.arrow_deviation, half = arrowLength / 2;
  switch (row.arrow_direction) {
    case BoxSide::Left: return {{1, along}, {0, -half}};
    case BoxSide::Above: return {{along, 0}, {0, half}};
    case BoxSide::Right: return {{0, along}, {half, 0}};
    case BoxSide::Below:
    default: return {{along, 1}, {0, -half}};
  }
}

/// Stands where the countdown would, while none runs.
std::string GetMobilityHint() {
  // Before the battle is past Prepare, even a full value gets the text about no recovery.
  const bool isFull =
      gCorpsBattleData.stage > CorpsBattleStage::Prepare &&
      gCorpsBattleData.player.actValue >= GetCorpsConstValue(CORPS_CONST_KEY::corps_battle_mobility_max);
  return tr(isFull ? "loc_corps_war_battle_act_tips_max" : "loc_corps_war_battle_act_tips_no_recovery");
}

}  // namespace

void ShowDescTips(const View& parent, const DescTips& tips) {
  const Tip tip("tips_item_specifics_popup.ani");
  tip.Play("", "tips_word");
  if (tips.bgWidth) tip.Width("tips_bg", *tips.bgWidth);
  if (tips.bgAnchorPoint) tip.Anchor("tips_bg", *tips.bgAnchorPoint);
  // The width is read after the optional override, so the wrapping and centring below follow
  // `bgWidth`. `addHeight` is split evenly: 20 gives a gap of 10 at the label and a margin of 10.
  const double width = tip.SizeOf("tips_bg").width, margin = tips.addHeight / 2;
  tip.WrapAt("descLabel", width - tips.addWidth);
  tip.Text("descLabel", tips.desc);
  // The board is fitted last, when the label already has its wrap width and its text.
  tip.FitBoard("tips_bg", {{.label = "descLabel", .gap = margin, .x = width / 2}}, margin);
  tip.ShowBeside(parent, {.offsetPos = tips.offsetPos, .board = "tips_bg"});
}

// Fills the arrow tip from the row `tipsId`, and shows nothing if there is no such row. The tip is
// placed by where its arrow points, not by its own middle.
void showGameTips(const View& parent, int64_t tipsId, std::optional<RecoverTimeType> tipType) {
  constexpr double quarterTurn = 90, spaceAbove = 10, spaceBelow = 30, indent = 3;
  const ct_tips* row = Table<ct_tips>().row(tipsId);
  if (!row) return;
  Tip tip(TipLayout::Arrow);
  tip.Play("", "arrow");
  const ArrowPlace place = PlaceOfArrow(*row, tip.SizeOf("arrow").height);
  // The direction doubles as the number of quarter turns, so Above, which is 2, turns the arrow by
  // 180 degrees. Renumbering BoxSide would break this.
  tip.Node("arrow").setRotation(quarterTurn * row->arrow_direction);
  tip.Anchor("node", place.boxAnchor);
  tip.Width("node", row->ui_width);
  tip.Anchor("tips_label", {0.5, 1});
  // The hint is handed to the text of whichever tip is shown, not just to those about mobility.
  tip.Text("tips_label", tr(row->tips_key, GetMobilityHint(), 0));
  tip.FitBoard("node", {{.label = "tips_label", .gap = spaceAbove, .x = row->ui_width / 2 + indent}}, spaceBelow);
  if (tipType) AddRecoveryCountdown(tip, *tipType);
  // `arrow_top_x` and `arrow_top_y` are offsets from the parent's place on the screen, and the
  // shift then makes room for half the arrow.
  const Offset origin = parent.OnScreen();
  tip.ShowAt({origin.x + row->arrow_top_x, origin.y + row->arrow_top_y}, {.offsetPos = place.shift, .levels = 1});
}

void ShowInfoTips(const View& parent, int64_t infoId) {
  // Looks for the info among the rows of its sheet by `model_id`, and passes on the id of the row
  // itself. The first match ends the search; without one nothing is shown.
  for (const ct_tips* row : Table<ct_tips>().rows(&ct_tips::sheet_id, host::ENUM_SHEET_ID::SHEET_ID_CT_INFO)) {
    if (row->model_id == infoId) return host::GlobleFunc::AddGameTip(row->id, parent.Node());
  }
}

}  // namespace game
