/*
 * Puts the host's edit box over a node, styled after a label, and turns its callbacks into redraws
 * of the screen. Whether the player types is a token that the screen owns and the box only
 * watches. It is made when the editing begins and dropped a moment after it ends, or with the box.
 */
#include "ui/controls/text_input.h"
#include "core/guard.h"
#include "core/text/stringutils.h"
#include "host/anim_node.h"
#include "host/widgets.h"
#include "ui/window.h"

namespace game {
namespace {

using host::engine::EditBox;

/// The touch that puts the keyboard away ends after the editing does.
constexpr milliseconds lastTouchTime = 100ms;

std::shared_ptr<EditBox> AddBoxOver(const host::NEAnimNode& area, Size size) {
  // A width of 0 or less means the area's own size. The height alone does not count.
  const auto box = EditBox::create(size.width > 0 ? host::Size{size.width, size.height} : area.getContentSize());
  box->setAnchorPoint(area.getAnchorPoint());
  box->setPosition(area.getPosition());
  area.getParent()->addChild(box, area.getZOrder());  // beside it, as the area may be the label that is hidden
  return box;
}

void ChooseKeyboard(EditBox& box, Keyboard keyboard) {
  if (keyboard == Keyboard::Text) return;
  box.setInputMode(keyboard == Keyboard::Number ? EditBox::inputDecimal : EditBox::inputSingleLine);
  box.setSuggestionsEnabled(false);
  box.setReturnType(EditBox::returnDone);
}

}  // namespace

TextInput::TextInput(Screen& screen, const TextInputLayout& layout)
    : screen_(screen), box_(AddBoxOver(screen.Node(layout.area), layout.size)) {
  const host::NEAnimNode& label = screen.Node(layout.font);
  box_->setFont(label.getFontName(), static_cast<double>(label.getFontSize()));
  box_->setFontColor(label.getTextColor());
  box_->setPlaceHolderColor(label.getTextColor());
  box_->setTextCentred(layout.isCentred);
  box_->setMaxLength(layout.maxLength);
  ChooseKeyboard(*box_, layout.keyboard);
  if (!layout.keepsLabel) screen.Show(layout.font, false);
  Listen();
}

TextInput::~TextInput() {
  // Only if the token is still this box's own, as another box may have begun to type since.
  if (IsEditing()) screen_.Typing().reset();
  box_->removeFromParent();
}

void TextInput::Listen() {
  const auto thenRedraw = [&screen = screen_](Action step) {
    return Guarded("an edit box", [life = screen.Life(), &screen, step = std::move(step)](const auto&...) {
      // The step and the redraw are skipped once the screen is no longer open, as the host may
      // call late.
      Screen::RunIfOpen(life, [&] {
        step();
        screen.Redraw();
      });
    });
  };
  box_->onBegin = thenRedraw([this] { BeginTyping(); });
  box_->onChanged = thenRedraw([this] {
    if (onChange) onChange();
  });
  box_->onReturn = thenRedraw([this] {
    EndTypingSoon();
    if (onReturn) onReturn();
  });
}

// The screen holds the token and this box a weak reference to it. When another box begins, its
// token replaces this one, and IsEditing turns false here without a call.
void TextInput::BeginTyping() { typing_ = screen_.Typing() = std::make_shared<const bool>(); }

void TextInput::EndTypingSoon() {
  // The token is captured as it is now. If typing begins again within the 100 ms, the old one has
  // expired and the new one is left alone.
  screen_.RunLater(lastTouchTime, [&screen = screen_, typing = typing_] {
    if (typing.expired()) return;  // the player types again, here or in another box
    screen.Typing().reset();
    screen.Redraw();
  });
}

std::string TextInput::Text() const { return ToValidUtf8(box_->getText()); }
void TextInput::SetText(std::string_view text) { box_->setText(text); }
void TextInput::SetPlaceHolder(std::string_view text) { box_->setPlaceHolder(text); }
void TextInput::SetMaxLength(int64_t characters) { box_->setMaxLength(characters); }

bool TextInput::IsTooLong() const {
  // With a limit of 14, a count of 14 passes and 15 is too long.
  return box_->getMaxLength() > 0 && GetStringCharCount(Text()) > box_->getMaxLength();
}

std::string TextInput::Counter() const {
  return fmt::format("{}/{}", GetStringCharCount(Text()), box_->getMaxLength());
}

}  // namespace game
