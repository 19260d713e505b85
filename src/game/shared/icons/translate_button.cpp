/*
 * Takes a translation from the tap to the reply, with the button's skin as the only record of how
 * far it has come. ReadTranslation picks the text out of the reply for the caller.
 */
#include "shared/icons/translate_button.h"
#include "core/network.h"
#include "host/anim_node.h"
#include "host/platform.h"

namespace game {
namespace {

// The button's skin is its state.
constexpr std::string_view offered = "translate", running = "circle", done = "complete";

Translation ReadTranslation(const Protocol2910Reply& reply) {
  const PlayerText& title = reply.mailTitle->translated;
  // The first part that is there wins. Without one, the first chat entry counts, or an empty text
  // if there is none.
  for (const auto* part : {&reply.alliAnnounce, &reply.reportMsg, &reply.mail, &reply.alliNotice}) {
    if (*part) return {(*part)->translated, title};
  }
  return {reply.chat.empty() ? PlayerText() : reply.chat.front().translated, title};
}

}  // namespace

void DrawTranslateButton(const View& button, bool isTranslated) {
  button.Show("", IsShowTranslateAni());
  button.Skin("", isTranslated ? done : offered);
}

void OverSeasTranslateStr(const View& button, const Protocol2910& text, OnTranslation onReply) {
  const std::string& state = button.Node().getCurrentSkinName();
  if (state == running || state == done) return;
  button.Skin("", running);
  // By then the button may have gone, or have been drawn for another text.
  const auto stopRunning = [life = button.Node().weak_from_this()](std::string_view skin) {
    const auto node = std::static_pointer_cast<host::NEAnimNode>(life.lock());
    if (node && node->getCurrentSkinName() == running) node->useSkin(skin);
  };
  const auto send = [&] {
    // Copies what it needs, since the reply can come after the return. onReply runs even if the
    // button has gone.
    SendRequest(text, [=](const Protocol2910Reply& reply) {
      stopRunning(done);
      if (onReply) onReply(ReadTranslation(reply));
    });
  };
  // Back to `offered`, so that another tap can ask again.
  AfterRequestsOf("a translation", send, [=] { stopRunning(offered); });
}

}  // namespace game
