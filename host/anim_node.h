/// Layouts: the named nodes of a ".ani" file, with their skins, animations and buttons.
#pragma once
#include <optional>
#include "host/enums.h"
#include "host/node.h"

namespace host {

class NEAnimNode : public engine::Label {
 public:
  struct State;
  NEAnimNode();
  ~NEAnimNode() override;

  static constexpr int64_t lastFrame = -1;

  /// An empty name makes an empty node. The nodes of a file have the z-order 0, so what is added lies in front of them.
  /// The anchor point of the new node is {0, 0}, whatever its size: the origin of the file stands where it is placed.
  static std::shared_ptr<NEAnimNode> createNodeFromFile(std::string_view file);
  /// Replaces everything below the node, and forgets its skin and animation, unless it shows that file already.
  void changeFile(std::string_view file);
  /// Empty for a node that is only a part of a layout.
  const std::string& getFile() const;
  /// "a/b" is b below a below this node, "" this node. A name is a child's, or else that of a node in one of the groups
  /// that only arrange the children; those are NEAnimNodes, too. Null when the layout lacks it: no skin or animation
  /// takes a node away, and it stays the same object until changeFile().
  NEAnimNode* getNodeByName(std::string_view path);

  /// Takes the place of the running animation, whose end then never comes. One that holds stays at the frame and
  /// has no end; what loops inside it goes on, which is how idle and glowing effects are shown.
  void playAnimation(std::string_view name, int64_t frame = 0, bool hold = false, std::function<void()> onEnd = {});
  struct Animation {
    std::string name;
    int64_t frame = 0;
    bool isHeld = false;
  };
  /// The last one that was played, also when it is over.
  const Animation& getAnimation() const;
  /// What the file says about the node.
  struct SharedData {
    bool hasAnimationNamed(std::string_view name) const;
    /// Of a figure that turns: how many directions it can face, in the skins "F1", "F2", …
    int64_t getSkinCount() const;
    const NEAnimNode& node;
  };
  SharedData sharedData() const;

  /// Whatever was set at a node outlasts skins and animations: what is hidden stays hidden, and a bar keeps its width.
  /// But setVisible(true) brings back nothing that they leave out. With an empty name the node has no skin.
  void useSkin(std::string_view name);
  const std::string& getCurrentSkinName() const;
  /// A node shows either an image or one of its layout's frame textures. With an empty name it shows neither:
  /// tables lack pictures, and nodes are used again.
  void changeTextureName(std::string_view image);
  const std::string& getTextureName() const;
  /// By the number that the file gives it, not by its place in a list: around an icon it is 100 plus the quality.
  void changeTexture(int64_t index);
  std::optional<int64_t> getTextureIndex() const;

  /// Of the buttons at and below the node.
  void setEnabled(bool enabled);
  bool isEnabled() const;
  /// Of the same buttons. With false a touch also reaches what lies behind, so that a map can be dragged by them; a
  /// tap is still theirs alone.
  void setSwallowTouches(bool swallow);
  std::string buttonType, buttonID;
  Point touchLocation;  // of a button: where on the screen its last event happened

  /// For the buttons at and below the node that have no nearer one. A tap is TouchDown, TouchUpInside and Click. What a
  /// TouchDown begins goes on until a TouchUp, so each needs one: TouchUpOutside when the finger is lifted elsewhere
  /// or has scrolled a list, and when the system takes the touch away.
  std::function<void(NEAnimNode& button, NEButtonEvent event)> callbackButton;
  /// For the animations of this node and of every node below it, and for the cues inside them.
  std::function<void(NEAnimNode& node, std::string_view animation)> callbackAnimEnd;
  std::function<void(NEAnimNode& node, std::string_view unused, std::string_view value)> callbackAnimEvent;

 private:
  const std::unique_ptr<State> state_;
};

namespace NEAnimManager {
void removeUnusedTextures();
void setAutoRemoveTexture(bool isAutomatic);
void setAutoRemoveSharedAnimData(bool isAutomatic);
/// A set of sprite frames stays loaded until each who has used it has given it back.
void useSpriteframesFromPath(std::string_view path);
void unuseSpriteframesFromPath(std::string_view path);
}  // namespace NEAnimManager

namespace NEParticleManager {
/// The node with which particles move unless they name another.
void setNodeSpaceTarget(engine::Node& node);
}  // namespace NEParticleManager

namespace LWLabelNumChange {
/// Counts the number that a label shows, with or without thousands separators.
engine::Action create(double seconds, int64_t from, int64_t to, bool separators = false);
}  // namespace LWLabelNumChange

}  // namespace host
