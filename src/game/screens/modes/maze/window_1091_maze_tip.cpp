/*
 * Shows a tip that describes a cell or an item or, if it was given a cell id, offers to act on
 * that cell. OnOpen() limits the amount, sets the knob and notes the layer. UpdateUI() then fills
 * in the texts, fits the panel to them and places the window, in this order, because the later
 * steps measure what the earlier ones have set. Dragging changes share_, from which GetAmount()
 * derives both the number shown and the one that Confirm() passes to the callback.
 */
#include "screens/modes/maze/window_1091_maze_tip.h"
#include "core/enums.h"
#include "core/rounding.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "records/modes/data_maze.h"
#include "tables/ct_maze.h"
#include "tables/ct_maze_data.h"
#include "ui/drag.h"
#include "ui/tip.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr const char* panel = "node";
constexpr const char* consumeButton = "btn_consume_anim";
constexpr KnobLayout knob{.button = "tuodong", .knob = "slider_anim", .fill = "exp_progress", .track = 136};

/// One of the things that the panel shows below each other.
struct PanelLine {
  std::vector<const char*> nodes;  // the first is placed, and the others keep their distance from it
  double height;
  // 1 for a node placed by its top edge, 0 for one placed by its bottom edge.
  double anchorY;
};

/// Describes a cell or an item, and asks how much energy to spend on a cell.
class WindowMazeTip final : public Window<MazeTipParams> {
 public:
  WindowMazeTip() : Window("reichtreasure_tips.ani") {
    SetZOrderLayer(2);
    SetCloseableMask(true);
    SetClickBoundBoxEmpty();
    OnButton("queren", [this] { Confirm(); });
    OnKnobDrag(*this, knob, [this](double share) {
      // With a maximum of 1 there is nothing to choose, so the share stays and the redraw puts the
      // knob back.
      if (params.maxEnergy > 1) share_ = share;
      Redraw();
    });
    RedrawOn({EVENT_TYPE::e_event_type_maze_update_ui});
    ClosesOn(EVENT_TYPE::e_event_type_maze_reset_ui);  // the next layer has cells with the same ids
  }

 private:
  bool IsForAction() const { return params.cellId.has_value(); }
  bool AsksForAmount() const { return IsForAction() && GetMazeEnergyAgainst(params.cellType); }
  bool IsSlab() const { return params.cellType == MazeCellType::block1 || params.cellType == MazeCellType::block2; }
  // Spreads the track over 1 to maxEnergy. With a maximum of 11, a share of 0 gives 1, 0.5 gives 1
  // + 5 = 6 and 1 gives 11. It relies on OnOpen() having raised the maximum to at least 1.
  int64_t GetAmount() const {
    return 1 + static_cast<int64_t>(RoundDown(share_ * static_cast<double>(params.maxEnergy - 1)));
  }

  void OnOpen() override {
    params.maxEnergy = std::max<int64_t>(params.maxEnergy, 1);
    // A single possible amount puts the knob at the far end; otherwise it starts at the lowest
    // amount.
    share_ = params.maxEnergy == 1 ? 1 : 0;
    layer_ = gDataMaze.levelId;
    if (!IsForAction())
      Play("", "desc");
    else if (AsksForAmount())
      Play("", "multiple");
    else if (IsSlab() || IsMazeItem(params.cellType))
      Play("", "single");
  }

  void UpdateUI() override {
    const ct_maze& kind = Table<ct_maze>().at(params.cellType);
    Text("name_label", tr(kind.name));
    Text("desc_label", IsMazeMonster(kind.id) ? tr(kind.des, kind.reduce_boss_hp) : tr(kind.des));
    if (IsForAction()) DrawAction();
    FitPanel();
    PlaceAtTap();
  }

  void DrawAction() {
    const bool isItem = IsMazeItem(params.cellType);
    const char* energy =
        CostsMazeAttacks(params.cellType) ? "{T=rich/btn_consume_12_boom.png}x" : "{T=rich/btn_consume_12_shovel.png}x";
    Skin(consumeButton, isItem ? "green0" : "blue0");
    At(consumeButton).Text("btn_label", isItem ? tr("loc_maze_pickup") : energy + std::to_string(GetAmount()));
    // A slab has no amount to choose, so there is no knob or range to fill in.
    if (IsSlab()) return;
    Text("multiple_label", fmt::format("{}{}/{}", tr("loc_maze_multi_act"), GetAmount(), params.maxEnergy));
    Text("number_label", GetAmount());
    ShowKnob(*this, knob, share_);
  }

  // The order here is the order on the panel, from top to bottom. Labels count with the height of
  // their text, so a long description makes the panel grow.
  std::vector<PanelLine> ListLines() const {
    const auto text = [this](const char* label) {
      return PanelLine{{label}, TextSize(label).height, AnchorOf(label).y};
    };
    const auto part = [this](std::vector<const char*> nodes, const char* sizeNode) {
      return PanelLine{std::move(nodes), SizeOf(sizeNode).height, AnchorOf(sizeNode).y};
    };
    std::vector<PanelLine> lines = {text("name_label"), text("desc_label")};
    if (AsksForAmount()) lines.push_back(part({knob.knob, "bar", knob.fill, "number_label"}, "slider_anim/slider_btn"));
    if (IsForAction()) lines.push_back(part({consumeButton}, "btn_consume_anim/btn_consume"));
    if (AsksForAmount()) lines.push_back(text("multiple_label"));
    return lines;
  }

  /// The panel opens away from the board's right and upper edges.
  void FitPanel() {
    constexpr int64_t firstRightColumn = 8, lastTopRow = 1;
    constexpr double spaceAbove = 15, gap = 5;
    const ct_maze_data* cell = IsForAction() ? GetMazeCellCfg(*params.cellId) : nullptr;
    // A cell at pos_x 9, pos_y 1 gets the anchor {1, 1}, so the panel extends to the left and
    // downwards. Without a cell it is {1, 0}: to the left and upwards.
    Anchor(panel,
           {!cell || cell->pos_x >= firstRightColumn ? 1.0 : 0.0, cell && cell->pos_y <= lastTopRow ? 1.0 : 0.0});

    const std::vector<PanelLine> lines = ListLines();
    // The part that isn't lines. Five lines with an amount have four gaps of 5; together with the
    // 15 above, that leaves 15 of the 50 below the last line.
    double height = AsksForAmount() ? 50 : 35;
    for (const PanelLine& line : lines) height += line.height;
    Height(panel, height);

    // Counted from the panel's lower edge. Two lines of 20 and 40 make a height of 95: the first
    // hangs from 80, the second from 80 - 20 - 5 = 55 and ends at 15.
    double top = height - spaceAbove;
    for (const PanelLine& line : lines) {
      const double y = FromScreen("", OnScreen(panel, {0, top - line.height * (1 - line.anchorY)})).y;
      // The distance from where the node stands now, so a redraw with nothing changed moves it by
      // 0 instead of shifting it further.
      const double lift = y - PositionOf(line.nodes.front()).y;
      for (const char* node : line.nodes) Move(node, {0, lift});
      top -= line.height + gap;
    }
  }

  void PlaceAtTap() {
    TipRoom room;
    // Reserves room only on the sides towards which the window extends from the tapped point.
    if (AnchorOf().x == 1) room.left = SizeOf().width;
    if (AnchorOf().y == 0) room.above = SizeOf().height;
    const Offset point = KeepOnScreen(params.position, room);
    const Offset center = GetScreenCenter();
    // Positions count from the middle of the screen: a point at 500 with the centre at 400 becomes
    // 100.
    Place("", {point.x - center.x, point.y - center.y});
  }

  void Confirm() {
    // The alliance may have gone on without a word, while the connection was lost.
    if (!params.callBack || layer_ != gDataMaze.levelId) return GoBack();
    const int64_t amount = GetAmount();
    const auto energy = GetMazeEnergyAgainst(params.cellType);
    // Types without an energy pass straight through. If the check fails, the tip stays open. The
    // callback and the amount are copied, as they are used after closing.
    if (!energy || CheckMazeEnergy(*energy, amount)) CloseAfter([act = params.callBack, amount] { act(amount); });
  }

  double share_ = 0;   // of the track, where the knob stands
  int64_t layer_ = 0;  // whose cell it is
};

}  // namespace
REGISTER_WINDOW(MazeTip, WindowMazeTip);

}  // namespace game
