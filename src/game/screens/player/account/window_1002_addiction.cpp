/*
 * Tells the player about the limit on playing time, as a warning or as the closing of the game.
 * The back key is refused and no close button is bound here, so the confirm button decides: after
 * a warning it clears the notice and goes back, otherwise it exits the client.
 */
#include "records/player/window_1002_addiction.h"
#include "core/text/localization.h"
#include "host/data_library.h"
#include "records/player/data_prompt.h"
#include "ui/window.h"

namespace game {
namespace {

class WindowAddiction final : public Window<AddictionParams> {
 public:
  WindowAddiction() : Window("popup_1002.ani") {
    SetAcceptBackKey(false);
    Play("", "Error");
    Title("loc_prevent_addiction_title");
    Text("confirm_btn/btn_label", tr("loc_button_confirm"));
    OnButton("queren", [this] {
      if (!params.warning) return host::DataLibrary::DoExit();
      gPromptData.playTimeNotice.reset();
      GoBack();
    });
  }

 private:
  void UpdateUI() override {
    Text("desc_label", tr(params.warning ? "loc_addiction_warning_content" : "loc_addiction_closing_content"));
  }
};

}  // namespace
REGISTER_WINDOW(Addiction, WindowAddiction);

}  // namespace game
