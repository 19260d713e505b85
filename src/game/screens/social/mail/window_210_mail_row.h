/// The list of envelopes on every page of the mailbox.
#pragma once
#include "ui/lists/list.h"

namespace game {

inline constexpr std::string_view envelopeListNode = "slider_envelope";
inline constexpr ListLayout envelopeLayout{.row = "tag_envelope_btn_mail_popup.ani", .rowHeight = 52};

struct Envelope {
  std::string title;  // a long one is shortened
  std::string date;
  bool isRead;
  bool isSelected;
  bool hasDot;
  Action onSelect;        // by a tap, unless it is selected already
  Action onCollect = {};  // with one, the row has the icon of an award
};
void DrawEnvelope(const Row& row, const Envelope& envelope);

/// How full the page is. The window gets its skin "empty" or "word", which the open envelope may change.
void DrawEnvelopeCount(const View& window, size_t count);

}  // namespace game
