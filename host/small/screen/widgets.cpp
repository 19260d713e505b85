/*
 * Keeps the properties of the engine's widgets in memory, so that what was set can be read back;
 * nothing here draws, plays or loads. Each widget but ColorLayer owns a State that its constructor
 * makes, and its setters and getters work on that. The create() functions also set up what reaches
 * beyond the State: the size, a cached texture name, a node's listeners, a map's layers.
 * ScrollView and TileLayer work some results out anew on each call.
 */
#include "host/widgets.h"
#include "host/small/screen/display.h"
#include "host/small/screen/node_state.h"

namespace host::engine {
namespace {

template <class Widget> std::shared_ptr<Widget> CreateWithSize(Size size) {
  auto widget = std::make_shared<Widget>();
  widget->setContentSize(size);
  return widget;
}

}  // namespace

// Sprite

struct Sprite::State {
  std::string texture;
  Rect textureRect;
  bool isRepeated = false;
};

Sprite::Sprite() : state_(std::make_unique<State>()) {}
// Defaulted here and not in the class, as std::unique_ptr needs the complete State to delete it.
// The same goes for the other widgets below.
Sprite::~Sprite() = default;

std::shared_ptr<Sprite> Sprite::create(std::string_view texture) {
  auto sprite = std::make_shared<Sprite>();
  sprite->state_->texture = texture;
  // The image is not read, so the sprite takes the default layout size until setTextureRect() is
  // called with another.
  sprite->setTextureRect({0, 0, small::defaultLayoutSize.width, small::defaultLayoutSize.height});
  small::textures.cached.emplace(texture);
  return sprite;
}

void Sprite::setTextureRect(Rect rect) {
  state_->textureRect = rect;
  setContentSize(rect.width, rect.height);
}

const std::string& Sprite::getTexture() const { return state_->texture; }
Rect Sprite::getTextureRect() const { return state_->textureRect; }
void Sprite::setTextureRepeat(bool repeat) { state_->isRepeated = repeat; }
bool Sprite::isTextureRepeated() const { return state_->isRepeated; }

// ColorLayer

std::shared_ptr<ColorLayer> ColorLayer::create(uint32_t rgba, Size size) {
  auto layer = CreateWithSize<ColorLayer>(size);
  layer->setColor(rgba);
  return layer;
}

// EditBox

struct EditBox::State {
  std::string text, placeHolder, fontName;
  double fontSize = 0;
  uint32_t fontColor = white, placeHolderColor = white;
  bool isTextCentred = false, areSuggestionsEnabled = true;
  int64_t maxLength = 0, inputMode = inputAny, returnType = returnDefault;
};

EditBox::EditBox() : state_(std::make_unique<State>()) {}
EditBox::~EditBox() = default;

std::shared_ptr<EditBox> EditBox::create(Size size) { return CreateWithSize<EditBox>(size); }

void EditBox::setFont(std::string_view name, double size) {
  state_->fontName = name;
  state_->fontSize = size;
}

void EditBox::setText(std::string_view text) { state_->text = text; }
const std::string& EditBox::getText() const { return state_->text; }
void EditBox::setPlaceHolder(std::string_view text) { state_->placeHolder = text; }
const std::string& EditBox::getPlaceHolder() const { return state_->placeHolder; }
const std::string& EditBox::getFontName() const { return state_->fontName; }
double EditBox::getFontSize() const { return state_->fontSize; }
void EditBox::setFontColor(uint32_t rgba) { state_->fontColor = rgba; }
uint32_t EditBox::getFontColor() const { return state_->fontColor; }
void EditBox::setPlaceHolderColor(uint32_t rgba) { state_->placeHolderColor = rgba; }
uint32_t EditBox::getPlaceHolderColor() const { return state_->placeHolderColor; }
void EditBox::setTextCentred(bool centred) { state_->isTextCentred = centred; }
bool EditBox::isTextCentred() const { return state_->isTextCentred; }
void EditBox::setSuggestionsEnabled(bool enabled) { state_->areSuggestionsEnabled = enabled; }
bool EditBox::areSuggestionsEnabled() const { return state_->areSuggestionsEnabled; }
void EditBox::setMaxLength(int64_t characters) { state_->maxLength = characters; }
int64_t EditBox::getMaxLength() const { return state_->maxLength; }
void EditBox::setInputMode(int64_t mode) { state_->inputMode = mode; }
int64_t EditBox::getInputMode() const { return state_->inputMode; }
void EditBox::setReturnType(int64_t type) { state_->returnType = type; }
int64_t EditBox::getReturnType() const { return state_->returnType; }

// ScrollView

struct ScrollView::State {
  double innerHeight = 0, offset = 0;
  bool isBounceEnabled = false, isScrollBarEnabled = true;
};

namespace {
// An inner height of 1000 in a view 300 high gives 700. It is never negative, as getInnerHeight()
// is never below the view's height, and std::clamp needs that.
double MaxOffset(const ScrollView& view) { return view.getInnerHeight() - view.getContentSize().height; }
}  // namespace

// The shift is worked out at each call, so it follows later changes of size and offset. With y
// upwards and a largest offset of 700, offset 0 moves the children down by 700, which brings the
// top of the content into view, and offset 700 leaves them where they are.
ScrollView::ScrollView() : state_(std::make_unique<State>()) {
  Node::State::Of(*this).childShift = [this] { return Point{0, getScrollOffset() - MaxOffset(*this)}; };
}
// The Node base outlives state_, which the function reads, so the function goes first.
ScrollView::~ScrollView() { Node::State::Of(*this).childShift = nullptr; }

std::shared_ptr<ScrollView> ScrollView::create(Size size) { return CreateWithSize<ScrollView>(size); }
void ScrollView::setInnerHeight(double height) { state_->innerHeight = height; }
double ScrollView::getInnerHeight() const { return std::max(state_->innerHeight, getContentSize().height); }
// With a largest offset of 700, 900 is kept as 700 and -5 as 0. The limit is that of the moment,
// so the size and the inner height belong before the offset.
void ScrollView::setScrollOffset(double offset) { state_->offset = std::clamp(offset, 0.0, MaxOffset(*this)); }
// When the inner height shrinks after the offset was set, the answer is less but the stored value
// stays: 700 reads as 200 while the largest offset is 200, and as 700 again once there is room.
double ScrollView::getScrollOffset() const { return std::min(state_->offset, MaxOffset(*this)); }
void ScrollView::setBounceEnabled(bool enabled) { state_->isBounceEnabled = enabled; }
bool ScrollView::isBounceEnabled() const { return state_->isBounceEnabled; }
void ScrollView::setScrollBarEnabled(bool enabled) { state_->isScrollBarEnabled = enabled; }
bool ScrollView::isScrollBarEnabled() const { return state_->isScrollBarEnabled; }

// TileLayer and TileMap

struct TileLayer::State {
  static State& Of(const TileLayer& layer) { return *layer.state_; }

  Size cells, cellSize;
  small::TileLayerFacts tiles;
};

TileLayer::TileLayer() : state_(std::make_unique<State>()) {}
TileLayer::~TileLayer() = default;

// The exceptions turn the rule round: in a filled layer they are the holes, in an unfilled one the
// only tiles. A cell off the map has no tile in either.
bool TileLayer::hasTileAt(int64_t cellX, int64_t cellY) const {
  const auto& [cells, cellSize, tiles] = *state_;
  const bool isOnMap = cellX >= 0 && cellX < cells.width && cellY >= 0 && cellY < cells.height;
  return isOnMap && tiles.isFilled != tiles.exceptions.contains({cellX, cellY});
}

// Gives the lower left corner of the cell's bounding box. On a map of 10 by 10 cells of 100 by 50,
// cell (0, 0) is at (450, 450), the top; (9, 9) at (450, 0), the bottom; (0, 9) at (0, 225), the
// left; and (9, 0) at (900, 225), the right.
Point TileLayer::positionAt(int64_t cellX, int64_t cellY) const {
  const auto& [cells, cellSize, tiles] = *state_;
  return {cellSize.width / 2 * (cells.height + cellX - cellY - 1),
          cellSize.height / 2 * (cells.width + cells.height - cellX - cellY - 2)};
}

struct TileMap::State {
  std::string file;
  Size cells;
};

TileMap::TileMap() : state_(std::make_unique<State>()) {}
TileMap::~TileMap() = default;

std::shared_ptr<TileMap> TileMap::create(std::string_view file) {
  // The layout comes from the display, whatever the file is; the name is only kept for getFile().
  const auto& [cells, cellSize, layers] = small::display.tileMap;
  // Each cell along either side adds half a tile to the width and the height: 20 by 10 cells of
  // 100 by 50 span 15 tiles each way, so 1500 by 750.
  const double diagonal = (cells.width + cells.height) / 2;
  auto map = CreateWithSize<TileMap>({diagonal * cellSize.width, diagonal * cellSize.height});
  *map->state_ = {std::string(file), cells};
  for (const auto& [name, tiles] : layers) {
    auto layer = CreateWithSize<TileLayer>(map->getContentSize());
    layer->setName(name);
    TileLayer::State::Of(*layer) = {cells, cellSize, tiles};
    map->addChild(std::move(layer));
  }
  return map;
}

const std::string& TileMap::getFile() const { return state_->file; }
Size TileMap::mapSize() const { return state_->cells; }
TileLayer* TileMap::layer(std::string_view name) const { return dynamic_cast<TileLayer*>(getChildByName(name)); }

// SkeletalAnimation

struct SkeletalAnimation::State {
  std::string skeleton, animation;
  bool isLooping = false;
};

SkeletalAnimation::SkeletalAnimation() : state_(std::make_unique<State>()) {}
SkeletalAnimation::~SkeletalAnimation() = default;

std::shared_ptr<SkeletalAnimation> SkeletalAnimation::create(std::string_view skeleton, std::string_view atlas,
                                                             double scale) {
  auto figure = CreateWithSize<SkeletalAnimation>(small::defaultNodeSize);
  figure->state_->skeleton = skeleton;
  figure->setScale(scale);
  // The image is taken to lie beside the atlas under the same name: ui/hero.atlas puts ui/hero.png
  // among the cached textures.
  small::textures.cached.insert(std::filesystem::path(atlas).replace_extension(".png").string());
  return figure;
}

void SkeletalAnimation::setAnimation(std::string_view name, bool loop) {
  state_->animation = name;
  state_->isLooping = loop;
}

const std::string& SkeletalAnimation::getSkeleton() const { return state_->skeleton; }
const std::string& SkeletalAnimation::getAnimation() const { return state_->animation; }
bool SkeletalAnimation::isLooping() const { return state_->isLooping; }

// VideoPlayer

struct VideoPlayer::State {
  std::string file;
  bool isUserInputEnabled = true;
};

VideoPlayer::VideoPlayer() : state_(std::make_unique<State>()) {}
VideoPlayer::~VideoPlayer() = default;

std::shared_ptr<VideoPlayer> VideoPlayer::create(Size size) { return CreateWithSize<VideoPlayer>(size); }
void VideoPlayer::play(std::string_view file) { state_->file = file; }
const std::string& VideoPlayer::getFile() const { return state_->file; }
void VideoPlayer::setUserInputEnabled(bool enabled) { state_->isUserInputEnabled = enabled; }
bool VideoPlayer::isUserInputEnabled() const { return state_->isUserInputEnabled; }

// WebView

struct WebView::State {
  std::string url;
  bool isLoading = false;
};

WebView::WebView() : state_(std::make_unique<State>()) {}
WebView::~WebView() = default;

// Null on a display without a web view, so callers have to test the result.
std::shared_ptr<WebView> WebView::create(Size size) {
  return small::display.hasWebView ? CreateWithSize<WebView>(size) : nullptr;
}

// The whole State is replaced. isLoading then stays true until stop(), as nothing here ends a load
// by itself.
void WebView::load(std::string_view url) { *state_ = {.url = std::string(url), .isLoading = true}; }
void WebView::stop() { state_->isLoading = false; }
const std::string& WebView::getUrl() const { return state_->url; }
bool WebView::isLoading() const { return state_->isLoading; }

// TouchListener

struct TouchListener::State {
  bool isSwallowing = false;
};

TouchListener::TouchListener() : state_(std::make_unique<State>()) {}
TouchListener::~TouchListener() = default;

std::shared_ptr<TouchListener> TouchListener::create(Node& node, bool swallow) {
  auto listener = std::make_shared<TouchListener>();
  listener->state_->isSwallowing = swallow;
  Node::State::Of(node).touchListeners.push_back(listener);
  return listener;
}

bool TouchListener::isSwallowing() const { return state_->isSwallowing; }

}  // namespace host::engine
