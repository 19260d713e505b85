#include "ui/tip.h"
#include "core/windows.h"
#include "host/anim_node.h"
#include "ui/window_202_floating_layer.h"

namespace game {
namespace {

constexpr std::array layers = {WindowId::FloatingLayer, WindowId::SecondFloatingLayer, WindowId::ThirdFloatingLayer};

/// The first that is free, or else the highest that is allowed.
WindowId ChooseLayer(int levels) {
  const auto highest = layers.begin() + std::clamp<ptrdiff_t>(levels, 1, layers.size()) - 1;
  return *std::find_if_not(layers.begin(), highest, IsWindowShow);
}

Offset KeepOnScreen(const View& board, Offset position) {
  const host::Point anchor = board.Node().getAnchorPoint();
  const Size size = board.SizeOf();
  if (anchor.x == 1) position.x = std::max(position.x, size.width);
  if (anchor.y == 0) position.y = std::min(position.y, GetScreenSize().height - size.height);
  return position;
}

}  // namespace

Tip::Tip(const char* layout) : Tip(host::NEAnimNode::createNodeFromFile(layout)) {}
Tip::Tip(std::shared_ptr<host::NEAnimNode> root) : Row(View(*root), std::nullopt), root_(std::move(root)) {}

void Tip::ShowBeside(const View& parent, const TipPlace& place) const {
  Open(KeepOnScreen(At(place.board), parent.OnScreen("", place.offsetPos)), place);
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

void CloseTip() {
  const auto highest = std::find_if(layers.rbegin(), layers.rend(), IsWindowShow);
  if (highest != layers.rend()) CloseWindow(*highest);
}

}  // namespace game
