/// The engine's tree of nodes, what happens to a node over time, and texts. Colours are 0xRRGGBBAA.
#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>
#include "host/types.h"

namespace host::engine {

class Node;

inline constexpr uint32_t white = 0xFFFFFFFF;

/// What a node does, step by step. It is a plain value: any number of nodes may run the same one.
struct Action {
  static Action delay(double seconds);
  static Action call(std::function<void()> run);
  static Action moveTo(double seconds, Point position);
  static Action scaleTo(double seconds, double scale);
  static Action widthTo(double seconds, double width);
  static Action sequence(std::vector<Action> actions);

  /// Brings the node to where it is after a share of a step, from 0 to 1.
  using Change = std::function<void(double progress)>;
  struct Step {
    double seconds = 0;
    std::function<Change(Node&)> begin{};  // a step starts from what the steps before it have left
    std::function<void()> then{};
  };
  std::vector<Step> steps;
};

/// A parent owns its children. The host holds a node while it calls back for it, so a handler may remove it.
class Node : public std::enable_shared_from_this<Node> {
 public:
  /// Here and in every class of the host: all that the object keeps, which each host defines for itself.
  struct State;
  Node();
  Node(const Node&) = delete;
  Node& operator=(const Node&) = delete;
  virtual ~Node();

  static std::shared_ptr<Node> create();

  // The tree

  /// A child of another node moves here.
  void addChild(std::shared_ptr<Node> child, int64_t zOrder = 0);
  void removeChild(Node& child);
  void removeAllChildren();
  /// The end of the node, unless somebody else holds it.
  void removeFromParent();
  Node* getParent() const;
  /// From back to front: by their z-order, then as they were added. Good until a child is added or removed.
  const std::vector<std::shared_ptr<Node>>& getChildren() const;
  Node* getChildByName(std::string_view name) const;
  Node* getChildByTag(int64_t tag) const;
  void setZOrder(int64_t zOrder);
  int64_t getZOrder() const;
  void setName(std::string_view name);
  const std::string& getName() const;
  void setTag(int64_t tag);
  int64_t getTag() const;

  // Place and look

  /// Of the anchor point, from the parent's lower left corner.
  void setPosition(double x, double y);
  void setPosition(Point position);
  Point getPosition() const;
  /// In shares of the size; the node is scaled and turned around it. {0, 0} at first, but not inside a layout.
  void setAnchorPoint(double x, double y);
  void setAnchorPoint(Point anchor);
  Point getAnchorPoint() const;
  /// The node's own picture takes it, too: so a bar is filled, and a board fits its text.
  void setContentSize(double width, double height);
  void setContentSize(Size size);
  Size getContentSize() const;
  void setScale(double scale);
  double getScale() const;
  /// Clockwise.
  void setRotation(double degrees);
  double getRotation() const;
  void setColor(uint32_t rgba);
  uint32_t getColor() const;
  void setVisible(bool visible);
  /// Whatever the nodes above it are.
  bool isVisible() const;
  /// Between the screen and the node's own space, which starts at its lower left corner.
  Point convertToNodeSpace(Point point) const;
  Point convertToWorldSpace(Point point) const;
  /// The upright rectangle that it covers in its parent.
  Rect boundingBox() const;

  // Time. Nothing is called back before the next frame, and all of it ends with the node: a callback may refer to
  // its node, and should not hold it. It goes on while the node is hidden.

  void runAction(Action action, int64_t tag = 0);
  void stopAction(int64_t tag);
  /// Leaves what was scheduled, and the animation of a layout.
  void stopAllActions();
  /// Takes the place of a call that still waits under the same key, if it has one.
  void scheduleOnce(std::function<void()> run, double seconds, std::string_view key = "");
  void unschedule(std::string_view key);
  /// Holds this node's actions, scheduled calls and animation, also those to come; its children go on.
  void pause();
  void resume();
  bool isPaused() const;

 private:
  const std::unique_ptr<State> state_;
};

/// A text, as large as it is drawn. It reads the marks {C=#RRGGBB} (colour), {T=image}, {S=size}, {W=width} (of the
/// outline) and {N} (new line). Blanks around a value don't count.
class Label : public Node {
 public:
  struct State;
  Label();
  ~Label() override;

  /// For all labels: whether a line that is full breaks at its last space rather than at any character.
  static void setWordWrap(bool atSpaces);

  /// The content size becomes that of the text, also where a layout has given the node another one: what stands beside
  /// or below a text is placed by that.
  void setString(std::string_view text);
  const std::string& getString() const;
  void setTextColor(uint32_t rgba);
  uint32_t getTextColor() const;
  void setFontSize(int64_t size);
  int64_t getFontSize() const;
  std::string_view getFontName() const;
  /// Of a line; 0 for lines of any length.
  void setWidth(double width);
  double getWidth() const;

  /// Of the text as it is drawn, and right as soon as that is set: labels that nobody sees measure the rows of lists.
  Size m_realSize;

 private:
  const std::unique_ptr<State> state_;
};

namespace Screen {
/// Its origin is the lower left corner.
Size visibleSize();
}  // namespace Screen

namespace TextureCache {
void removeTexture(std::string_view key);
}

}  // namespace host::engine
