/*
 * Widgets that draw nothing: they keep what they were given and work out sizes and positions, so
 * that layout and touches can be followed without a screen. The create functions take sizes from
 * the caller or from the small host's defaults, as no image, map or skeleton is opened here.
 * Textures that would be loaded are noted in small::textures.cached.
 */
#include "host/widgets.h"
#include "host/small/display.h"

namespace host::engine {
namespace {

template <class Widget> std::shared_ptr<Widget> CreateWithSize(Size size) {
  auto widget = std::make_shared<Widget>();
  widget->setContentSize(size);
  return widget;
}

}  // namespace

std::shared_ptr<Sprite> Sprite::create(std::string_view texture) {
  auto sprite = std::make_shared<Sprite>();
  sprite->texture_ = texture;
  // Stands in for the size of the image until the caller sets another rectangle, which also
  // resizes the node.
  sprite->setTextureRect({0, 0, small::defaultLayoutSize.width, small::defaultLayoutSize.height});
  small::textures.cached.emplace(texture);
  return sprite;
}

void Sprite::setTextureRect(Rect rect) {
  textureRect_ = rect;
  setContentSize(rect.width, rect.height);
}

std::shared_ptr<ColorLayer> ColorLayer::create(uint32_t rgba, Size size) {
  auto layer = CreateWithSize<ColorLayer>(size);
  layer->setColor(rgba);
  return layer;
}

std::shared_ptr<EditBox> EditBox::create(Size size) { return CreateWithSize<EditBox>(size); }

void EditBox::setFont(std::string_view name, double size) {
  fontName_ = name;
  fontSize_ = size;
}

std::shared_ptr<ScrollView> ScrollView::create(Size size) { return CreateWithSize<ScrollView>(size); }
double ScrollView::getInnerHeight() const { return std::max(innerHeight_, getContentSize().height); }
void ScrollView::setScrollOffset(double offset) { offset_ = std::clamp(offset, 0.0, maxOffset()); }
// Limited once more on reading, as the greatest offset may have shrunk since this one was stored.
double ScrollView::getScrollOffset() const { return std::min(offset_, maxOffset()); }
// At offset 0 the children are moved down by the whole of maxOffset(), which brings the top of the
// content into view. With a maxOffset() of 300 the shift runs from -300 to 0.
Point ScrollView::childShift() const { return {0, getScrollOffset() - maxOffset()}; }

bool TileLayer::hasTileAt(int64_t cellX, int64_t cellY) const {
  const bool isOnMap = cellX >= 0 && cellX < cells_.width && cellY >= 0 && cellY < cells_.height;
  // In a filled layer the exceptions are the holes; in an unfilled one they are the only tiles.
  return isOnMap && isFilled_ != exceptions_.contains({cellX, cellY});
}

// The lower left corner of the box around a diamond-shaped tile. On a map of 10 by 10 cells of 100
// by 50, cell (0, 0) is at (450, 450), the top, cell (9, 0) at (900, 225) and cell (9, 9) at (450,
// 0).
Point TileLayer::positionAt(int64_t cellX, int64_t cellY) const {
  return {cellSize_.width / 2 * (cells_.height + cellX - cellY - 1),
          cellSize_.height / 2 * (cells_.width + cells_.height - cellX - cellY - 2)};
}

// Whatever file is named, the cells and layers come from small::display. The size is that of the
// diamond: 10 by 10 cells of 100 by 50 make 1000 by 500.
std::shared_ptr<TileMap> TileMap::create(std::string_view file) {
  const auto& [cells, cellSize, layers] = small::display.tileMap;
  const double diagonal = (cells.width + cells.height) / 2;
  auto map = CreateWithSize<TileMap>({diagonal * cellSize.width, diagonal * cellSize.height});
  map->file_ = file;
  map->cells_ = cells;
  for (const auto& [name, facts] : layers) {
    auto layer = CreateWithSize<TileLayer>(map->getContentSize());
    layer->setName(name);
    layer->cells_ = cells;
    layer->cellSize_ = cellSize;
    layer->isFilled_ = facts.isFilled;
    layer->exceptions_ = facts.exceptions;
    map->addChild(std::move(layer));
  }
  return map;
}

// A child of that name that is no tile layer gives null.
TileLayer* TileMap::layer(std::string_view name) const { return dynamic_cast<TileLayer*>(getChildByName(name)); }

std::shared_ptr<SkeletalAnimation> SkeletalAnimation::create(std::string_view skeleton, std::string_view atlas,
                                                             double scale) {
  auto figure = CreateWithSize<SkeletalAnimation>(small::defaultNodeSize);
  figure->skeleton_ = skeleton;
  figure->setScale(scale);
  // The texture is taken to lie beside the atlas: "hero.atlas" notes "hero.png".
  small::textures.cached.insert(std::filesystem::path(atlas).replace_extension(".png").string());
  return figure;
}

void SkeletalAnimation::setAnimation(std::string_view name, bool loop) {
  animation_ = name;
  isLooping_ = loop;
}

std::shared_ptr<VideoPlayer> VideoPlayer::create(Size size) { return CreateWithSize<VideoPlayer>(size); }

// Null where the display is set to have no web view, so callers must check.
std::shared_ptr<WebView> WebView::create(Size size) {
  return small::display.hasWebView ? CreateWithSize<WebView>(size) : nullptr;
}

// Nothing is fetched; the view merely counts as loading from here on.
void WebView::load(std::string_view url) {
  url_ = url;
  isLoading_ = true;
}

// The listener is added after those that the node already has.
std::shared_ptr<TouchListener> TouchListener::create(Node& node, bool swallow) {
  auto listener = std::make_shared<TouchListener>();
  listener->isSwallowing_ = swallow;
  node.touchListeners_.push_back(listener);
  return listener;
}

}  // namespace host::engine
