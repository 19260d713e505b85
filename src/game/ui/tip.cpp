/*
 * Opens a layout as a tip in one of the floating windows. The Show methods settle a position, or
 * none for the centre, and Open passes it with the root node and the place's settings to the
 * window that ChooseLayer picks. FitBoard belongs before ShowBeside, which measures the board to
 * keep it on the screen.
 */
#include "ui/tip.h"
#include "core/windows.h"
#include "host/anim_node.h"
#include "ui/window_202_floating_layer.h"

namespace game {
namespace {

constexpr std::array layers = {WindowId::FloatingLayer, WindowId::SecondFloatingLayer, WindowId::ThirdFloatingLayer};

/// The first window for tips that is free, or else the highest that is allowed.
WindowId ChooseLayer(int levels) {
  // Levels are held between 1 and the number of layers. The search ends before `highest`, which is
  // therefore the answer when all below it are shown: with 2 levels and the first in use it is the
  // second, free or not.
  const auto highest = layers.begin() + std::clamp<ptrdiff_t>(levels, 1, layers.size()) - 1;
  return *std::find_if_not(layers.begin(), highest, IsWindowShow);
}

// Asks for room only where the board extends from its anchor: its width to the left when anchored
// at its right edge, its height upwards when anchored at its bottom. KeepOnScreen ignores the
// sides left without a value.
TipRoom RoomFor(const View& board) {
  TipRoom room;
  if (board.AnchorOf().x == 1) room.left = board.SizeOf().width;
  if (board.AnchorOf().y == 0) room.above = board.SizeOf().height;
  return room;
}

/// A layout may have the label inside the board or beside it.
void PlaceOnBoard(const View& label, const View& board, std::optional<double> x, double y) {
  // Goes by way of the screen, since board and label may have different parents. Without an x the
  // 0 is only a filler, and the label keeps its own.
  const Offset onScreen = board.OnScreen("", {x.value_or(0), y});
  const host::Point point = label.Parent().Node().convertToNodeSpace({onScreen.x, onScreen.y});
  label.Place("", {x ? point.x : label.PositionOf().x, point.y});
}

}  // namespace

Tip::Tip(const char* layout) : Tip(host::NEAnimNode::createNodeFromFile(layout)) {}
Tip::Tip(std::shared_ptr<host::NEAnimNode> root) : Row(View(*root), std::nullopt), root_(std::move(root)) {}

// The labels must have their texts already. Adds up the height from below, then walks down again
// from the top: with 10 below and texts of 20 and 30, each after a gap of 5, the board is 70 high
// and their lower edges lie at 45 and 10. The anchor's share of the height is added to that.
void Tip::FitBoard(std::string_view board, std::initializer_list<TipText> texts, double spaceBelow) const {
  double y = spaceBelow;
  for (const TipText& text : texts) y += text.gap + TextSize(text.label).height;
  Height(board, y);
  for (const TipText& text : texts) {
    const double height = TextSize(text.label).height;
    y -= text.gap + height;
    PlaceOnBoard(At(text.label), At(board), text.x, y + height * AnchorOf(text.label).y);
  }
}

void Tip::ShowBeside(const View& parent, const TipPlace& place) const {
  Open(KeepOnScreen(parent.OnScreen("", place.offsetPos), RoomFor(At(place.board))), place);
}

void Tip::ShowAt(Offset position, const TipPlace& place) const {
  Open(Offset{position.x + place.offsetPos.x, position.y + place.offsetPos.y}, place);
}

void Tip::ShowCentred(const TipPlace& place) const { Open(std::nullopt, place); }

void Tip::Open(std::optional<Offset> position, const TipPlace& place) const {
  OpenWindow(FloatingLayerParams{.node = root_,
                                 .position = position,
                                 .tipsBg = std::string(place.tipsBg),
                                 .isTouchEndClose = place.isTouchEndClose,
                                 .countdown = countdown_},
             ChooseLayer(place.levels));
}

// With 200 needed on the left, an x of 150 becomes 200. If the screen is too low for both, `below`
// wins over `above`, as it is applied last.
Offset KeepOnScreen(Offset point, const TipRoom& room) {
  if (room.left) point.x = std::max(point.x, *room.left);
  if (room.above) point.y = std::min(point.y, GetScreenSize().height - *room.above);
  if (room.below) point.y = std::max(point.y, *room.below);
  return point;
}

}  // namespace game
