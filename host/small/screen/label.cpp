/*
 * Keeps a label's text and style, and derives its size from them. Measure() runs when the text is
 * set, and when font size or line width change while there is text; it writes the result both to
 * m_realSize and to the node's content size.
 */
#include "host/node.h"
#include "host/small/screen/display.h"
#include "host/small/screen/rich_text.h"

namespace host::engine {

struct Label::State {
  std::string text;
  uint32_t textColor = white;
  int64_t fontSize = 12;
  double lineWidth = 0;
};

namespace {

void Measure(Label& label) {
  const small::TextStyle style{static_cast<double>(label.getFontSize()), label.getWidth(),
                               small::display.wrapsAtSpaces};
  label.m_realSize = small::MeasureText(label.getString(), style);
  label.setContentSize(label.m_realSize);
}

}  // namespace

Label::Label() : state_(std::make_unique<State>()) {}
// Stands here because std::unique_ptr needs the complete State to destroy it.
Label::~Label() = default;

// One setting for all labels. Those already measured keep their size until their text, font size
// or width is set again.
void Label::setWordWrap(bool atSpaces) { small::display.wrapsAtSpaces = atSpaces; }

void Label::setString(std::string_view text) {
  state_->text = text;
  // An empty text is measured too, so clearing a label replaces the size that it had.
  Measure(*this);
  small::TellLayoutUse(*this, "text");
}

// A node of a layout that has no text yet keeps the size that the layout gave it.
void Label::setFontSize(int64_t size) {
  state_->fontSize = size;
  if (!state_->text.empty()) Measure(*this);
}

void Label::setWidth(double width) {
  state_->lineWidth = width;
  if (!state_->text.empty()) Measure(*this);
}

const std::string& Label::getString() const { return state_->text; }
void Label::setTextColor(uint32_t rgba) { state_->textColor = rgba; }
uint32_t Label::getTextColor() const { return state_->textColor; }
int64_t Label::getFontSize() const { return state_->fontSize; }
std::string_view Label::getFontName() const { return "default"; }
double Label::getWidth() const { return state_->lineWidth; }

}  // namespace host::engine
