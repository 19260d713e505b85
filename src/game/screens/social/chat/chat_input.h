/// A box in which the player writes to a chat. What he has not sent stays in it, also while its window is closed.
#pragma once
#include "records/social/data_chat.h"
#include "ui/controls/text_input.h"

namespace game {

class ChatInput {
 public:
  /// It covers the node `area`, in the font of the label.
  ChatInput(Screen& screen, const char* area, const char* label);

  void Show(bool visible) const;
  void Clear();
  /// Sends the text, or tells why not. The box is emptied once the server has taken the text.
  void SendTo(const ChatRoom& room);

 private:
  Screen& screen_;
  TextInput box_;
};

}  // namespace game
