/*
 * Edits the power and the switch that are stored for one type of rally. Opening copies both into
 * the window. The switch is written back at each press, while the typed power stays in the field
 * until the confirm button stores it and sends the request.
 */
#include "screens/worldmap/rallies/window_634_slg_assemble_set_fight.h"
#include "core/row_or_blank.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "records/worldmap/data_slg_server.h"
#include "tables/ct_slg_monster_assemble.h"
#include "ui/controls/text_input.h"
#include "ui/window.h"

namespace game {
namespace {

/// The keyboard has a decimal point: a fraction is cut off, and "." or "1.2.3" is no number.
std::optional<int64_t> ParsePower(std::string_view text) {
  const auto points = std::ranges::count(text, '.');
  const auto digits = std::ranges::count_if(text, [](char each) { return each >= '0' && each <= '9'; });
  // Digits and points together have to make up the whole text. "12.5" has three digits and one
  // point in four characters and gives 12; "12a" has two digits in three characters and is
  // refused.
  if (digits == 0 || points > 1 || digits + points != std::ssize(text)) return std::nullopt;
  return ToCount(text.substr(0, text.find('.')));
}

class WindowSLGAssembleSetFight final : public Window<SLGAssembleSetFightParams> {
 public:
  WindowSLGAssembleSetFight() : Window("confirm_window_fighting_limitation.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    Title("loc_slg_monster_assemble_power_1");
    Text("name_label", tr("loc_slg_monster_assemble_power_2"));
    Text("desc_label", tr("loc_slg_monster_assemble_power_3"));
    Text("tick_label", tr("loc_slg_monster_assemble_power_4"));
    Text("number_label", tr("loc_slg_monster_assemble_power_5"));
    Text("confirm_anim/btn_label", tr("loc_login_error_ok_1"));
    ClosesOn("guanbi");
    OnButton("tick", [this] { FlipSwitch(); });
    OnButton("confirm", [this] { Save(); });
  }

 private:
  void OnOpen() override {
    // The settings are kept by type and not by cfgId, so table rows of the same type share them.
    rallyType_ = RowOrBlank<ct_slg_monster_assemble>(params.cfgId).type;
    const int64_t power = GetAssemblePower(rallyType_);
    // Zero leaves the field empty, which lets UpdateUI show the hint in its place.
    power_.SetText(power > 0 ? TextOf(power) : "");
    isOpen_ = GetAssemblePowerIsOpen(rallyType_);
  }

  void UpdateUI() override {
    Show("number_label", power_.IsEmpty() && !power_.IsEditing());
    Skin("tick_anim", isOpen_ ? "activation" : "not_activation");
  }

  /// It counts at once. The server learns of it with the next power that is saved.
  void FlipSwitch() {
    isOpen_ = !isOpen_;
    SetAssemblePowerIsOpen(rallyType_, isOpen_);
    Redraw();
  }

  void Save() {
    const std::optional<int64_t> power = ParsePower(power_.Text());
    // Text that is no number stores nothing and leaves the window open.
    if (!power) return;
    SetAssemblePower(rallyType_, *power);
    SetAssemblePowerIsOpen(rallyType_, isOpen_);  // a connection that came back has brought the server's
    // The request is given the type but no values, so both are stored before it.
    RequestSetAssemblePower(rallyType_);
    GoBack();
  }

  int64_t rallyType_ = 0;
  bool isOpen_ = false;
  // Nine characters allow at most 999999999, far within an int64_t.
  TextInput power_{
      *this,
      {.area = "input_bg", .font = "number_label", .maxLength = 9, .keyboard = Keyboard::Number, .keepsLabel = true}};
};

}  // namespace
REGISTER_WINDOW(SLGAssembleSetFight, WindowSLGAssembleSetFight);

}  // namespace game
