#include "core/text/localization.h"
#include "records/alliance/data_corps_card.h"
#include "ui/window.h"

namespace game {
namespace {

/// The banner of a new round, which passes by itself.
class WindowCorpsCardClear final : public WindowBase {
 public:
  WindowCorpsCardClear() : WindowBase("corps_rockover_battle_which_round_show.ani") { LetTouchesThrough(); }

 private:
  void OnOpen() override {
    PlayThen("", "Animation", [this] { GoBack(); });
  }
  void UpdateUI() override { Text("number_label", tr("loc_corps_table_round", gCorpsCard.clearNum)); }
};

}  // namespace
REGISTER_WINDOW(CorpsCardClear, WindowCorpsCardClear);

}  // namespace game
