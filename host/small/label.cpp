#include "host/node.h"
#include "host/small/display.h"
#include "host/small/rich_text.h"

namespace host::engine {

void Label::setWordWrap(bool atSpaces) { small::display.wrapsAtSpaces = atSpaces; }

std::string_view Label::getFontName() const { return "default"; }

void Label::setString(std::string_view text) {
  text_ = text;
  measure();
}

// A node of a layout that has no text yet keeps the size that the layout gave it.
void Label::setFontSize(int64_t size) {
  fontSize_ = size;
  if (!text_.empty()) measure();
}

void Label::setWidth(double width) {
  lineWidth_ = width;
  if (!text_.empty()) measure();
}

void Label::measure() {
  m_realSize = small::MeasureText(text_, {static_cast<double>(fontSize_), lineWidth_, small::display.wrapsAtSpaces});
  setContentSize(m_realSize);
}

}  // namespace host::engine
