#include "screens/social/chat/chat_scroll.h"
#include "core/among.h"
#include "host/scroll_slider.h"
#include "ui/lists/list_scroll.h"
#include "ui/window.h"

namespace game {

ChatScroll::ChatScroll(Screen& screen, std::string_view path, List<ChatLine>& list,
                       std::function<double(const ChatLine&)> heightOf, Action onSeen)
    : list_(list), slider_(ListAt(screen.At(path))), heightOf_(std::move(heightOf)), onSeen_(std::move(onSeen)) {
  OnScrolled(screen, path, [this] { FollowPlayer(); });
}

void ChatScroll::GoToNewest() {
  unseen_ = 0;
  goesToEnd_ = true;
}

void ChatScroll::Add() {
  if (goesToEnd_ || IsAtEnd()) return GoToNewest();
  ++unseen_;
}

void ChatScroll::Show(std::vector<ChatLine> lines) {
  const double end = GetEndOffset(lines);
  const double offset = goesToEnd_ || IsAtEnd() ? end : GetSameOffset(lines);
  if (!lines.empty()) goesToEnd_ = false;  // a chat that is still being fetched begins at its end, too
  isDrawing_ = true;
  list_.Show(std::move(lines));
  slider_.setScrollOffset(offset);
  end_ = end;
  isDrawing_ = false;
}

/// The distance from the start of the list to that message, or to its end for one that is not there.
double ChatScroll::GetDistanceTo(const std::vector<ChatLine>& lines, const ChatMsg* message) const {
  double distance = 0;
  for (const ChatLine& line : lines) {
    if (message && line.message.get() == message) break;
    distance += heightOf_(line);
  }
  return distance;
}

double ChatScroll::GetEndOffset(const std::vector<ChatLine>& lines) const {
  return std::max(GetDistanceTo(lines, nullptr) - slider_.getContentSize().height, 0.0);
}

/// Where the first message in sight stays in its place, although a full chat has dropped its oldest.
double ChatScroll::GetSameOffset(const std::vector<ChatLine>& lines) const {
  for (const host::GUIScrollSlider::Row& row : slider_.getRowsOnScreen()) {
    const std::shared_ptr<const ChatMsg>& message = list_.Items().at(static_cast<size_t>(row.number)).message;
    if (!message || !IsAmong(message, lines, &ChatLine::message)) continue;
    const double moved = GetDistanceTo(lines, message.get()) - GetDistanceTo(list_.Items(), message.get());
    return std::max(slider_.getScrollOffset() + moved, 0.0);
  }
  return slider_.getScrollOffset();  // none of them is left: the chat has been fetched anew
}

bool ChatScroll::IsAtEnd() const {
  constexpr double slack = 4;
  return slider_.getScrollOffset() + slack >= end_;
}

void ChatScroll::FollowPlayer() {
  if (unseen_ == 0 || isDrawing_ || !IsAtEnd()) return;
  unseen_ = 0;
  onSeen_();
}

}  // namespace game
