/// The engine's nodes besides layouts and lists, and its touch listeners.
#pragma once
#include "host/node.h"

namespace host::engine {

class Sprite : public Node {
 public:
  struct State;
  Sprite();
  ~Sprite() override;

  static std::shared_ptr<Sprite> create(std::string_view texture);
  const std::string& getTexture() const;
  /// The part of the texture that is shown, which gives the sprite its size.
  void setTextureRect(Rect rect);
  Rect getTextureRect() const;
  /// Whether the texture is repeated, with nearest filtering, where the rectangle is larger than it.
  void setTextureRepeat(bool repeat);
  bool isTextureRepeated() const;

 private:
  const std::unique_ptr<State> state_;
};

class ColorLayer : public Node {
 public:
  static std::shared_ptr<ColorLayer> create(uint32_t rgba, Size size);
};

class EditBox : public Node {
 public:
  struct State;
  EditBox();
  ~EditBox() override;

  static constexpr int64_t inputAny = 0, inputDecimal = 5, inputSingleLine = 6;
  static constexpr int64_t returnDefault = 0, returnDone = 1;

  static std::shared_ptr<EditBox> create(Size size);
  /// The mode, the maximum length and onChanged concern only what the player types.
  void setText(std::string_view text);
  const std::string& getText() const;
  void setPlaceHolder(std::string_view text);
  const std::string& getPlaceHolder() const;
  void setFont(std::string_view name, double size);
  const std::string& getFontName() const;
  double getFontSize() const;
  void setFontColor(uint32_t rgba);
  uint32_t getFontColor() const;
  /// The placeholder has the font of the text.
  void setPlaceHolderColor(uint32_t rgba);
  uint32_t getPlaceHolderColor() const;
  void setTextCentred(bool centred);
  bool isTextCentred() const;
  /// Whether the keyboard predicts words, and learns those that are typed.
  void setSuggestionsEnabled(bool enabled);
  bool areSuggestionsEnabled() const;
  /// 0 for no limit.
  void setMaxLength(int64_t characters);
  int64_t getMaxLength() const;
  void setInputMode(int64_t mode);
  int64_t getInputMode() const;
  void setReturnType(int64_t type);
  int64_t getReturnType() const;

  std::function<void()> onBegin;
  std::function<void(std::string_view text)> onChanged;
  std::function<void()> onReturn;  // the editing has ended: by the return key, or as the keyboard was put away

 private:
  const std::unique_ptr<State> state_;
};

/// Its children stand on an area that scrolls up and down behind it, and whose top is shown at first.
class ScrollView : public Node {
 public:
  struct State;
  ScrollView();
  ~ScrollView() override;

  static std::shared_ptr<ScrollView> create(Size size);
  /// The area is never lower than the view.
  void setInnerHeight(double height);
  double getInnerHeight() const;
  /// From the top.
  void setScrollOffset(double offset);
  double getScrollOffset() const;
  void setBounceEnabled(bool enabled);
  bool isBounceEnabled() const;
  void setScrollBarEnabled(bool enabled);
  bool isScrollBarEnabled() const;

 private:
  const std::unique_ptr<State> state_;
};

class TileLayer : public Node {
 public:
  struct State;
  TileLayer();
  ~TileLayer() override;

  bool hasTileAt(int64_t cellX, int64_t cellY) const;
  /// The lower left corner of the box around the cell's diamond; also for cells outside the map.
  Point positionAt(int64_t cellX, int64_t cellY) const;

 private:
  const std::unique_ptr<State> state_;
};

/// Isometric: cell (0, 0) is its top corner, x runs down to the right and y down to the left.
class TileMap : public Node {
 public:
  struct State;
  TileMap();
  ~TileMap() override;

  static std::shared_ptr<TileMap> create(std::string_view file);
  const std::string& getFile() const;
  /// In cells.
  Size mapSize() const;
  /// Null when the file has no such layer.
  TileLayer* layer(std::string_view name) const;

 private:
  const std::unique_ptr<State> state_;
};

class SkeletalAnimation : public Node {
 public:
  struct State;
  SkeletalAnimation();
  ~SkeletalAnimation() override;

  /// Its texture, named like the atlas but with ".png", stays in the cache until it is removed from there.
  static std::shared_ptr<SkeletalAnimation> create(std::string_view skeleton, std::string_view atlas, double scale);
  const std::string& getSkeleton() const;
  void setAnimation(std::string_view name, bool loop);
  const std::string& getAnimation() const;
  bool isLooping() const;

 private:
  const std::unique_ptr<State> state_;
};

/// It lies behind the layout and lets touches through.
class VideoPlayer : public Node {
 public:
  struct State;
  VideoPlayer();
  ~VideoPlayer() override;

  static constexpr int64_t eventPaused = 1, eventCompleted = 3;

  static std::shared_ptr<VideoPlayer> create(Size size);
  /// Without controls, and in the film's own aspect ratio.
  void play(std::string_view file);
  const std::string& getFile() const;
  /// Whether the system's player reacts to the player's touches and keys.
  void setUserInputEnabled(bool enabled);
  bool isUserInputEnabled() const;

  std::function<void(int64_t code)> onEvent;

 private:
  const std::unique_ptr<State> state_;
};

class WebView : public Node {
 public:
  struct State;
  WebView();
  ~WebView() override;

  /// Null on a system that has none.
  static std::shared_ptr<WebView> create(Size size);
  /// The page is scaled to fit and does not bounce.
  void load(std::string_view url);
  void stop();
  const std::string& getUrl() const;
  bool isLoading() const;

 private:
  const std::unique_ptr<State> state_;
};

/// Is offered the touches of the screen, one at a time, while its node is shown: all but those that something in front
/// of it keeps, such as a window that takes touches.
class TouchListener {
 public:
  struct State;
  TouchListener();
  ~TouchListener();

  /// The node owns it. One that swallows keeps the touches that it takes from all that lies behind.
  static std::shared_ptr<TouchListener> create(Node& node, bool swallow);
  bool isSwallowing() const;

  /// True takes the touch: only then come the other two.
  std::function<bool(const Touch& touch)> onBegan;
  std::function<void(const Touch& touch)> onMoved, onEnded;

 private:
  const std::unique_ptr<State> state_;
};

}  // namespace host::engine
