/// An edit box over a node of the layout:
///
///   TextInput name_{*this, {.area = "input_bg", .font = "name_label", .maxLength = 14}};
///   void OnOpen() override { name_.SetText(""); }
///   void UpdateUI() override { Text("number_label", name_.Counter()); }
///
/// The screen is redrawn whenever the player begins to type, changes the text or ends. While he types, a touch outside
/// does not close the window: it is meant for the keyboard.
#pragma once
#include "ui/view.h"

namespace host::engine {
class EditBox;
}

namespace game {

enum class Keyboard {
  Text,
  Line,    // one line, without suggestions, ended by "done"
  Number,  // digits and a decimal point
};

struct TextInputLayout {
  const char* area;       // the node that it covers
  const char* font;       // the label whose font, size and colour it takes, and which is hidden for it
  int64_t maxLength = 0;  // in characters of any width; 0 for no limit
  Keyboard keyboard = Keyboard::Text;
  bool isCentred = false;
  bool keepsLabel = false;  // the label stays, as a hint or a counter
  Size size = {};           // in place of the area's
};

class TextInput {
 public:
  TextInput(Screen& screen, const TextInputLayout& layout);
  TextInput(const TextInput&) = delete;
  ~TextInput();

  /// Always UTF-8, as requests carry nothing else: any other byte, as a paste may bring, is the replacement character.
  std::string Text() const;
  bool IsEmpty() const { return Text().empty(); }
  void SetText(std::string_view text);
  void SetPlaceHolder(std::string_view text);
  void SetMaxLength(int64_t characters);
  /// From the first touch of the box until a moment after the return key.
  bool IsEditing() const { return !typing_.expired(); }

  // These two count as GetStringCharCount does, so a text that the box takes may still be too long.

  bool IsTooLong() const;
  /// "12/20"
  std::string Counter() const;

  /// For what only one window needs, such as another colour.
  host::engine::EditBox& Box() const { return *box_; }

  // For the player's typing, where a redraw is not enough.
  Action onChange;
  Action onReturn;

 private:
  void Listen();
  void BeginTyping();
  void EndTypingSoon();

  Screen& screen_;
  const std::shared_ptr<host::engine::EditBox> box_;
  std::weak_ptr<const void> typing_;
};

}  // namespace game
