/*
 * Resolves paths inside a layout to nodes and passes reads and changes on to them, converting
 * between the host's geometry types and the game's Offset and Size. Nearly all calls go through
 * Node(), which throws for an unknown path, so the methods built on it need no check of their own.
 * A view refers to its node by a plain pointer and does not keep it alive, so it must not be used
 * after the node is gone. The free functions at the end measure the screen and its safe area.
 */
#include "ui/view.h"
#include "core/text/localization.h"
#include "host/anim_node.h"
#include "host/game_script_handler.h"
#include "ui/texture_pool.h"

namespace game {
namespace {

/// In the words of whoever makes the layout: its file, and the whole path there.
std::string DescribeMissing(const host::engine::Node* node, std::string path) {
  // Climbs from the node itself and puts each name in front: "label", looked for from "row" inside
  // "list", becomes "list/row/label".
  for (; node; node = node->getParent()) {
    const auto* layout = dynamic_cast<const host::NEAnimNode*>(node);
    // Asked before the name is added, so the root of the layout stays out of the path. The nearest
    // layout with a file ends the climb.
    if (layout && !layout->getFile().empty())
      return fmt::format("the layout \"{}\" has no node \"{}\"", layout->getFile(), path);
    if (!node->getName().empty()) path = fmt::format("{}/{}", node->getName(), path);
  }
  return fmt::format("there is no node \"{}\"", path);
}

}  // namespace

host::NEAnimNode& View::Node(std::string_view path) const {
  // An empty path means the view's own node, which is how calls such as Show("", true) work.
  if (path.empty()) return *node_;
  if (host::NEAnimNode* node = node_->getNodeByName(path)) return *node;
  throw std::runtime_error(DescribeMissing(node_, std::string(path)));
}

View View::At(std::string_view path) const { return View(Node(path)); }
// The number is joined on without a separator: "item" and 3 look for "item3".
View View::At(std::string_view path, int64_t number) const { return At(fmt::format("{}{}", path, number)); }
// Goes around Node(), so that a missing path is an answer here and not an exception.
bool View::Has(std::string_view path) const { return node_->getNodeByName(path) != nullptr; }

View View::Parent() const {
  // The cast gives null both at the top of the tree and below a parent that is another kind of
  // node; both raise the error.
  if (auto* parent = dynamic_cast<host::NEAnimNode*>(node_->getParent())) return View(*parent);
  throw std::runtime_error("the node is no part of a layout");
}

void View::Text(std::string_view path, std::string_view text) const { Node(path).setString(text); }
void View::Text(std::string_view path, int64_t number) const { Text(path, std::to_string(number)); }
// Takes a key to be translated, while TitleText() takes the finished text. Both need a
// "title/title_label" in the layout, or Node() throws.
void View::Title(const char* key) const { TitleText(tr(key)); }
void View::TitleText(std::string_view text) const { Text("title/title_label", text); }
void View::Show(std::string_view path, bool visible) const { Node(path).setVisible(visible); }
void View::Enable(std::string_view path, bool takesTaps) const { Node(path).setEnabled(takesTaps); }
void View::Skin(std::string_view path, std::string_view skin) const { Node(path).useSkin(skin); }
void View::Play(std::string_view path, std::string_view animation) const { Node(path).playAnimation(animation); }
void View::Color(std::string_view path, uint32_t rgba) const { Node(path).setTextColor(rgba); }
void View::Tint(std::string_view path, uint32_t rgba) const { Node(path).setColor(rgba); }
void View::WrapAt(std::string_view path, double width) const { Node(path).setWidth(width); }
void View::Anchor(std::string_view path, Offset anchor) const { Node(path).setAnchorPoint(anchor.x, anchor.y); }
void View::Scale(std::string_view path, double factor) const { Node(path).setScale(factor); }
void View::Turn(std::string_view path, double degreesClockwise) const { Node(path).setRotation(degreesClockwise); }
void View::Place(std::string_view path, Offset position) const { Node(path).setPosition(position.x, position.y); }

void View::Picture(std::string_view path, std::string_view image) const { Picture(path, image, EverydayTexPool); }

void View::Picture(std::string_view path, std::string_view image, TexturePool& pool) const {
  // The node is given only the image's name, so the pool loads the texture first.
  pool.LoadTextureFromFrame(image);
  Node(path).changeTextureName(image);
}

void View::KeepPlaying(std::string_view path, std::string_view animation) const {
  // An animation that already has this name is left alone, so repeated calls do not set it back to
  // its start. One that is held is played after all.
  const auto& last = Node(path).getAnimation();
  if (last.name != animation || last.isHeld) Play(path, animation);
}

void View::Hold(std::string_view path, std::string_view animation, int64_t frame) const {
  Node(path).playAnimation(animation, frame, /*hold=*/true);
}

void View::Width(std::string_view path, double width) const {
  host::NEAnimNode& node = Node(path);
  // The host sets both measures at once, so the other one is read back and passed on unchanged.
  node.setContentSize(width, node.getContentSize().height);
}

void View::Height(std::string_view path, double height) const {
  host::NEAnimNode& node = Node(path);
  node.setContentSize(node.getContentSize().width, height);
}

void View::Move(std::string_view path, Offset distance) const {
  // Relative to the present place, so repeated calls add up: from (10, 20), a distance of (5, -3)
  // leads to (15, 17).
  const Offset position = PositionOf(path);
  Place(path, {position.x + distance.x, position.y + distance.y});
}

void View::PlaceAfter(std::string_view path, std::string_view other, double gap) const {
  const host::NEAnimNode& first = Node(other);
  // With the other node at x 40, 100 wide, and a gap of 8, this one goes to x 148 and keeps its y.
  // Anchors and scale are not reckoned in.
  Place(path, {first.getPosition().x + first.getContentSize().width + gap, Node(path).getPosition().y});
}

View View::Add(std::string_view path, std::string_view layout, int64_t zOrder, std::string_view name) const {
  const auto added = host::NEAnimNode::createNodeFromFile(layout);
  // FindAdded() looks for this name below its own view's node, so ask it from a view of the node
  // at this path.
  if (!name.empty()) added->setName(name);
  Node(path).addChild(added, zOrder);
  return View(*added);
}

std::optional<View> View::FindAdded(std::string_view name) const {
  auto* added = dynamic_cast<host::NEAnimNode*>(node_->getChildByName(name));
  return added ? std::optional(View(*added)) : std::nullopt;
}

void View::Remove() const { node_->removeFromParent(); }

View View::Load(std::string_view path, std::string_view layout) const {
  const View view = At(path);
  // Changes the file of the node that already stands there, whereas Add() puts a new child below
  // it.
  view.Node().changeFile(layout);
  return view;
}

Offset View::OnScreen(std::string_view path, Offset point) const {
  const host::Point onScreen = Node(path).convertToWorldSpace({point.x, point.y});
  return {onScreen.x, onScreen.y};
}

Offset View::FromScreen(std::string_view path, Offset onScreen) const {
  const host::Point point = Node(path).convertToNodeSpace({onScreen.x, onScreen.y});
  return {point.x, point.y};
}

bool View::Contains(std::string_view path, Offset onScreen) const {
  // Once the point is in the node's own coordinates, the box simply starts at (0, 0) and has the
  // content size.
  const Offset point = FromScreen(path, onScreen);
  const Size size = SizeOf(path);
  return host::RectUtils::containsPoint({0, 0, size.width, size.height}, {point.x, point.y});
}

Offset View::PositionOf(std::string_view path) const {
  const host::Point position = Node(path).getPosition();
  return {position.x, position.y};
}

Offset View::AnchorOf(std::string_view path) const {
  const host::Point anchor = Node(path).getAnchorPoint();
  return {anchor.x, anchor.y};
}

Size View::SizeOf(std::string_view path) const {
  const host::Size size = Node(path).getContentSize();
  return {size.width, size.height};
}

Size View::TextSize(std::string_view path) const {
  // Another measure than in SizeOf(), which reads the content size.
  const host::Size size = Node(path).m_realSize;
  return {size.width, size.height};
}

Size GetScreenSize() {
  const host::Size size = host::engine::Screen::visibleSize();
  return {size.width, size.height};
}

Offset GetScreenCenter() { return {GetScreenSize().width / 2, GetScreenSize().height / 2}; }
// Only the width is that of the safe area; the height is the whole screen's.
Size GetSafeAreaSize() { return {host::GameScriptHandler::getSafeRect().width, GetScreenSize().height}; }

Size GetUnsafeMargins() {
  const host::Rect safeArea = host::GameScriptHandler::getSafeRect();
  // Both sides together: a screen 2400 wide with a safe width of 2200 gives 200.
  return {GetScreenSize().width - safeArea.width, GetScreenSize().height - safeArea.height};
}

}  // namespace game
