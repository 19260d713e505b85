/// The button that translates what players and the operators have written.
#pragma once
#include "protocol/module_29_chat.h"
#include "records/social/translation.h"
#include "ui/view.h"

namespace game {

/// Draws the button beside a text; hidden where there is no translation.
void DrawTranslateButton(const View& button, bool isTranslated = false);

using OnTranslation = std::function<void(const Translation& translation)>;
/// Asks the server to translate a text. One part of the request names it: `{.mail = TranslateMail{mailId, mailType}}`.
/// The button shows that it runs. A tap on it then, or once the text is translated, does nothing. `onReply` keeps the
/// translation and draws again.
void OverSeasTranslateStr(const View& button, const Protocol2910& text, OnTranslation onReply);

}  // namespace game
