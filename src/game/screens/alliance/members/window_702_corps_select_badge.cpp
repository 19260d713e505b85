/*
 * Lets the player compose a badge from two grids, one for each layer, or roll it at random. The
 * choice lives in badge_, which taps and rolls change before a redraw moves the highlight and the
 * preview. Confirming hands the two ids to the opener's callback. For an alliance still to be
 * founded this happens at once and free of charge; for an existing one the price is checked and
 * the server asked first.
 */
#include "screens/alliance/members/window_702_corps_select_badge.h"
#include "records/alliance/data_corps.h"
#include "records/alliance/data_corps_manage.h"
#include "screens/alliance/corps_drawing.h"
#include "screens/alliance/members/corps_badge.h"
#include "shared/alliance/corps_flag.h"
#include "shared/icons/cost_text.h"
#include "ui/lists/list.h"
#include "ui/texture_pool.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t cellsInLine = 5;

/// A row of one of the two grids.
struct Line {
  // A pointer to the member of CorpsBadge that this line sets. It lets one drawing function serve
  // both grids.
  int64_t CorpsBadge::* layer;
  std::vector<int64_t> ids = {};
  bool isLast = false;
};

// Cuts the ids into lines of five in their order: 12 ids give lines of 5, 5 and 2, and the third
// is marked as last. No ids give no lines.
std::vector<Line> ToLines(int64_t CorpsBadge::* layer, const std::vector<int64_t>& ids) {
  std::vector<Line> lines;
  for (const int64_t id : ids) {
    if (lines.empty() || std::ssize(lines.back().ids) == cellsInLine) lines.push_back({layer});
    lines.back().ids.push_back(id);
  }
  if (!lines.empty()) lines.back().isLast = true;
  return lines;
}

Amount GetChangePrice() { return GetCorpsDiamondPrice(CORPS_CONST_KEY::modify_flag_cost_diamond); }

/// Composes a badge from a grid of backgrounds and one of patterns.
class WindowCorpsSelectBadge final : public Window<CorpsSelectBadgeParams> {
 public:
  WindowCorpsSelectBadge() : Window("popup_badge_revise_corps.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(460, 320);
    Title("loc_guild_flag");
    Text("bg_badge_label", tr("loc_guild_far"));
    Text("pattern_badge_label", tr("loc_guild_near"));
    Text("badge_label", tr("loc_guild_flag"));
    Skin("confirm_btn", "blue_kc1");
    ClosesOn("guanbi");
    OnButton("confirm", [this] { Confirm(); });
    OnButton("zidong", [this] {
      // The present badge is the fallback, so a layer without rows keeps its choice.
      badge_ = dice_.Roll(badge_);
      Redraw();
    });
    RedrawOn({EVENT_TYPE::e_event_type_items_updated});  // the player may be able to pay now
  }

 private:
  using Self = WindowCorpsSelectBadge;

  void OnOpen() override {
    // The window works on a copy, so closing it without confirming leaves the opener's badge as it
    // was.
    badge_ = {params.curMidId, params.curIconId};
    backs_.ScrollToTop();
    fronts_.ScrollToTop();
  }

  void UpdateUI() override {
    // While founding, the button only saves, as the badge is part of the new alliance. Later it
    // names the price of the change.
    Text("confirm_btn/btn_label", params.isCreate ? tr("loc_guild_create_save") : GetCorpsPriceText(GetChangePrice()));
    backs_.Show(ToLines(&CorpsBadge::back, GetCorpsBadgeBacks()));
    fronts_.Show(ToLines(&CorpsBadge::front, GetCorpsBadgeFronts()));
    DrawCorpsBadge(At("badge_anim"), badge_);
  }

  // The last line is 8 higher than the others.
  double HeightOf(const Line& line) const { return line.isLast ? 60 : 52; }

  void DrawLine(const Line& line, const Row& row) {
    for (int64_t place = 0; place < cellsInLine; ++place) {
      // Cells count from 1 and ids from 0, so place 0 is cell 1.
      const Row cell = row.Cell("", place + 1);
      const bool isFilled = place < std::ssize(line.ids);
      // Cells beyond the ids of a short last line are hidden: with 2 ids, cells 3 to 5 show
      // nothing.
      cell.Show("badge_bg", isFilled);
      // The chosen cell is held at -1 and the others at 0. isFilled must be tested first, or the
      // index would run past the ids.
      cell.Hold("", "Push", isFilled && line.ids[place] == badge_.*line.layer ? -1 : 0);
      if (!isFilled) continue;
      const int64_t id = line.ids[place];
      cell.Picture("badge_bg", GetBadgePicture(id), CommanderTexPool);
      // A finger that slips off chooses nothing, and the redraw puts the cell back to its held
      // state.
      cell.OnButton("xuanze", Gesture::SlipOff, ThenRedraw());
      // Layer and id are captured by value, because the line is only lent for the drawing.
      cell.OnButton("xuanze", [this, layer = line.layer, id] {
        badge_.*layer = id;
        Redraw();
      });
    }
  }

  void Confirm() {
    // The badge is copied at the press, so a choice made while the server answers does not change
    // what the opener receives.
    const auto handOver = WhileOpen([this, badge = badge_] {
      CloseAfter([&] {
        if (params.callback) params.callback(badge.back, badge.front);
      });
    });
    if (params.isCreate) return handOver();
    // The opener hears of the new badge through handOver, which is passed on with the request
    // instead of being called here. If the player cannot pay, nothing is sent and the window stays
    // open.
    if (CheckResourceEnough({GetChangePrice()})) RequestModifyCorpsFlag(badge_.back, badge_.front, handOver);
  }

  CorpsBadge badge_;
  CorpsBadgeDice dice_;
  List<Line> backs_{
      *this, "bg_slider", {.row = "popup_badge_revise_corps_bg_line.ani"}, &Self::DrawLine, &Self::HeightOf};
  List<Line> fronts_{
      *this, "pattern_slider", {.row = "popup_badge_revise_corps_pattern_line.ani"}, &Self::DrawLine, &Self::HeightOf};
};

}  // namespace

REGISTER_WINDOW(CorpsSelectBadge, WindowCorpsSelectBadge);

}  // namespace game
