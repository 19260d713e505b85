/*
 * Lets the player pick one of the open languages and reloads the game in it. A press on a row only
 * changes chosen_ and the ticks; the confirm button sends the choice. The language code is updated
 * in the answer to that request and not before.
 */
#include "core/network.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "host/event_classes.h"
#include "records/player/data_player.h"
#include "screens/player/account/tick.h"
#include "tables/ct_local_title.h"
#include "ui/lists/list.h"
#include "ui/window.h"

namespace game {
namespace {

/// Every text on the screen was made in the old language, so the game is loaded anew.
void RequestChangeLanguage(const std::string& code) {
  // The code is captured by value, so the answer does not depend on the window or its chosen_.
  SendOnce(Protocol1109{.language = code}, [code](const auto&...) {
    EndIfTooLate("load the game anew");
    // Comes before the reload is queued, so that the new start finds the new language.
    UpdateLanguageCode(code);
    QueueEvent(host::event_reload_game{.loadNow = true});
  });
}

class WindowChangeLanguage final : public WindowBase {
 public:
  WindowChangeLanguage() : WindowBase("popup_9003.ani") {
    Title("loc_change_language_title");
    Text("confirm_btn/btn_label", tr("loc_login_error_ok_1"));
    ClosesOn("guanbi");
    OnButton("queren", [this] { RequestChangeLanguage(chosen_); });
  }

 private:
  // Begins with the current language, so its row carries the tick.
  void OnOpen() override { chosen_ = GetLanguageCode(); }

  void UpdateUI() override {
    std::vector<ct_local_title> offered;
    for (const ct_local_title* language : Table<ct_local_title>().sortedBy(&ct_local_title::order)) {
      // Languages that are not open are left out, and the rest keep the table's order.
      if (language->is_open == 1) offered.push_back(*language);
    }
    list_.Show(std::move(offered));
  }

  void DrawLanguage(const ct_local_title& language, const Row& row) {
    row.Text("name_label", language.name);
    DrawTick(row.At("tick_anim"), language.type == chosen_);
    row.OnButton("duigou", [this, code = language.type] {
      chosen_ = code;
      Redraw();
    });
  }

  std::string chosen_;
  List<ct_local_title> list_{*this, "slider", "popup_9003_row.ani", &WindowChangeLanguage::DrawLanguage};
};

}  // namespace
REGISTER_WINDOW(ChangeLanguage, WindowChangeLanguage);

}  // namespace game
