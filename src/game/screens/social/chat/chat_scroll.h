/// How a list of chat lines scrolls: it follows the newest line, unless the player has scrolled up to read. Then what
/// he reads stays in its place, and the lines that come meanwhile are counted.
#pragma once
#include "records/social/data_chat.h"
#include "ui/lists/list.h"

namespace game {

class ChatScroll {
 public:
  /// For the list at `path`. `onSeen` runs when the player has come down to the lines that were counted.
  ChatScroll(Screen& screen, std::string_view path, List<ChatLine>& list,
             std::function<double(const ChatLine&)> heightOf, Action onSeen);

  ChatScroll(const ChatScroll&) = delete;

  // Before the screen is drawn again

  void GoToNewest();
  /// There is another line.
  void Add();

  /// Whoever draws the screen hands its lines over here, in place of the list.
  void Show(std::vector<ChatLine> lines);
  int64_t Unseen() const { return unseen_; }

 private:
  double GetDistanceTo(const std::vector<ChatLine>& lines, const ChatMsg* message) const;
  double GetEndOffset(const std::vector<ChatLine>& lines) const;
  double GetSameOffset(const std::vector<ChatLine>& lines) const;
  bool IsAtEnd() const;
  void FollowPlayer();

  List<ChatLine>& list_;
  host::GUIScrollSlider& slider_;
  const std::function<double(const ChatLine&)> heightOf_;
  const Action onSeen_;
  double end_ = 0;  // the offset of the end as it was drawn; a line that is translated since has another height
  int64_t unseen_ = 0;
  bool goesToEnd_ = true;
  bool isDrawing_ = false;  // the list moves, but not by the player
};

}  // namespace game
