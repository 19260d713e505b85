/// The engine's nodes besides layouts and lists, and its touch listeners.
#pragma once
#include <set>
#include <utility>
#include "host/node.h"

namespace host::engine {

class Sprite : public Node {
 public:
  static std::shared_ptr<Sprite> create(std::string_view texture);
  const std::string& getTexture() const { return texture_; }
  /// The part of the texture that is shown, which gives the sprite its size.
  void setTextureRect(Rect rect);
  Rect getTextureRect() const { return textureRect_; }
  /// Whether the texture is repeated, with nearest filtering, where the rectangle is larger than it.
  void setTextureRepeat(bool repeat) { isRepeated_ = repeat; }
  bool isTextureRepeated() const { return isRepeated_; }

 private:
  std::string texture_;
  Rect textureRect_;
  bool isRepeated_ = false;
};

class ColorLayer : public Node {
 public:
  static std::shared_ptr<ColorLayer> create(uint32_t rgba, Size size);
};

class EditBox : public Node {
 public:
  static constexpr int64_t inputAny = 0, inputDecimal = 5, inputSingleLine = 6;
  static constexpr int64_t returnDefault = 0, returnDone = 1;

  static std::shared_ptr<EditBox> create(Size size);
  /// The mode, the maximum length and onChanged concern only what the player types.
  void setText(std::string_view text) { text_ = text; }
  const std::string& getText() const { return text_; }
  void setPlaceHolder(std::string_view text) { placeHolder_ = text; }
  const std::string& getPlaceHolder() const { return placeHolder_; }
  void setFont(std::string_view name, double size);
  const std::string& getFontName() const { return fontName_; }
  double getFontSize() const { return fontSize_; }
  void setFontColor(uint32_t rgba) { fontColor_ = rgba; }
  uint32_t getFontColor() const { return fontColor_; }
  /// The placeholder has the font of the text.
  void setPlaceHolderColor(uint32_t rgba) { placeHolderColor_ = rgba; }
  uint32_t getPlaceHolderColor() const { return placeHolderColor_; }
  void setTextCentred(bool centred) { isTextCentred_ = centred; }
  bool isTextCentred() const { return isTextCentred_; }
  /// Whether the keyboard predicts words, and learns those that are typed.
  void setSuggestionsEnabled(bool enabled) { areSuggestionsEnabled_ = enabled; }
  bool areSuggestionsEnabled() const { return areSuggestionsEnabled_; }
  /// 0 for no limit.
  void setMaxLength(int64_t characters) { maxLength_ = characters; }
  int64_t getMaxLength() const { return maxLength_; }
  void setInputMode(int64_t mode) { inputMode_ = mode; }
  int64_t getInputMode() const { return inputMode_; }
  void setReturnType(int64_t type) { returnType_ = type; }
  int64_t getReturnType() const { return returnType_; }

  std::function<void()> onBegin;
  std::function<void(std::string_view text)> onChanged;
  std::function<void()> onReturn;

 private:
  std::string text_, placeHolder_, fontName_;
  double fontSize_ = 0;
  uint32_t fontColor_ = white, placeHolderColor_ = white;
  bool isTextCentred_ = false, areSuggestionsEnabled_ = true;
  int64_t maxLength_ = 0, inputMode_ = inputAny, returnType_ = returnDefault;
};

/// Its children stand on an area that scrolls up and down behind it, and whose top is shown at first.
class ScrollView : public Node {
 public:
  static std::shared_ptr<ScrollView> create(Size size);
  /// The area is never lower than the view.
  void setInnerHeight(double height) { innerHeight_ = height; }
  double getInnerHeight() const;
  /// From the top.
  void setScrollOffset(double offset);
  double getScrollOffset() const;
  void setBounceEnabled(bool enabled) { isBounceEnabled_ = enabled; }
  bool isBounceEnabled() const { return isBounceEnabled_; }
  void setScrollBarEnabled(bool enabled) { isScrollBarEnabled_ = enabled; }
  bool isScrollBarEnabled() const { return isScrollBarEnabled_; }

 private:
  Point childShift() const override;
  double maxOffset() const { return getInnerHeight() - getContentSize().height; }

  double innerHeight_ = 0, offset_ = 0;
  bool isBounceEnabled_ = false, isScrollBarEnabled_ = true;
};

class TileLayer : public Node {
 public:
  bool hasTileAt(int64_t cellX, int64_t cellY) const;
  /// The lower left corner of the box around the cell's diamond; also for cells outside the map.
  Point positionAt(int64_t cellX, int64_t cellY) const;

 private:
  friend class TileMap;
  Size cells_, cellSize_;
  bool isFilled_ = false;
  std::set<std::pair<int64_t, int64_t>> exceptions_;
};

/// Isometric: cell (0, 0) is its top corner, x runs down to the right and y down to the left.
class TileMap : public Node {
 public:
  static std::shared_ptr<TileMap> create(std::string_view file);
  const std::string& getFile() const { return file_; }
  /// In cells.
  Size mapSize() const { return cells_; }
  /// Null when the file has no such layer.
  TileLayer* layer(std::string_view name) const;

 private:
  std::string file_;
  Size cells_;
};

class SkeletalAnimation : public Node {
 public:
  /// Its texture, named like the atlas but with ".png", stays in the cache until it is removed from there.
  static std::shared_ptr<SkeletalAnimation> create(std::string_view skeleton, std::string_view atlas, double scale);
  const std::string& getSkeleton() const { return skeleton_; }
  void setAnimation(std::string_view name, bool loop);
  const std::string& getAnimation() const { return animation_; }
  bool isLooping() const { return isLooping_; }

 private:
  std::string skeleton_, animation_;
  bool isLooping_ = false;
};

/// It lies behind the layout and lets touches through.
class VideoPlayer : public Node {
 public:
  static constexpr int64_t eventPaused = 1, eventCompleted = 3;

  static std::shared_ptr<VideoPlayer> create(Size size);
  /// Without controls, and in the film's own aspect ratio.
  void play(std::string_view file) { file_ = file; }
  const std::string& getFile() const { return file_; }
  /// Whether the system's player reacts to the player's touches and keys.
  void setUserInputEnabled(bool enabled) { isUserInputEnabled_ = enabled; }
  bool isUserInputEnabled() const { return isUserInputEnabled_; }

  std::function<void(int64_t code)> onEvent;

 private:
  std::string file_;
  bool isUserInputEnabled_ = true;
};

class WebView : public Node {
 public:
  /// Null on a system that has none.
  static std::shared_ptr<WebView> create(Size size);
  /// The page is scaled to fit and does not bounce.
  void load(std::string_view url);
  void stop() { isLoading_ = false; }
  const std::string& getUrl() const { return url_; }
  bool isLoading() const { return isLoading_; }

 private:
  std::string url_;
  bool isLoading_ = false;
};

/// Is offered every touch of the screen, one at a time, while its node is shown.
class TouchListener {
 public:
  /// The node owns it. One that swallows keeps the touches that it takes from all that lies behind.
  static std::shared_ptr<TouchListener> create(Node& node, bool swallow);
  bool isSwallowing() const { return isSwallowing_; }

  /// True takes the touch: only then come the other two.
  std::function<bool(const Touch& touch)> onBegan;
  std::function<void(const Touch& touch)> onMoved, onEnded;

 private:
  bool isSwallowing_ = false;
};

}  // namespace host::engine
