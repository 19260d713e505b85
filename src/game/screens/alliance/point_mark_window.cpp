/*
 * Provides a form in which the player picks a symbol and types a short text for a mark, then
 * passes both to the callback given by the opener. Picking a symbol stores it and redraws, so that
 * the chosen one stands out. Changes to the text go through CutText, which applies a stricter
 * count than the box does.
 */
#include "screens/alliance/point_mark_window.h"
#include <algorithm>
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "screens/alliance/war/corps_battle_point.h"
#include "ui/controls/text_input.h"

namespace game {
namespace {

// The counter is capped at this as well, so a text that counts 21 still reads 20/20.
constexpr int64_t longestText = 20;

class PointMarkForm final : public Screen {
 public:
  using Confirm = std::function<void(int64_t symbol, std::string text)>;

  PointMarkForm(WindowBase& window, Confirm confirm) : Screen(window), confirm_(std::move(confirm)) {
    Title("loc_corps_war_set_mark");
    Text("name_label", tr("loc_corps_war_choose_logo"));
    Text("desc_label", tr("loc_corps_war_type_text"));
    Text("confirm_anim/btn_label", tr("loc_corps_war_button_mark"));
    input_.onChange = input_.onReturn = [this] { CutText(); };
    OnButton("symbol", {.count = corpsMarkCount, .node = "symbol"}, [this](const Button& symbol) {
      symbol_ = symbol.id;
      Redraw();
    });
    OnButton("queren", [this] { Send(); });
  }

 private:
  void UpdateUI() override {
    for (int64_t symbol = 1; symbol <= corpsMarkCount; ++symbol) {
      // A symbol for which the layout has no node is passed over.
      if (!Has(fmt::format("symbol{}", symbol))) continue;
      const View button = At("symbol", symbol);
      button.Skin("", symbol == symbol_ ? "select" : "ordinary");
      button.Skin("symbol", GetCorpsMarkSkin(symbol));
    }
    // A wide last character may step over the limit.
    Text("number_label", fmt::format("{}/{}", std::min(GetStringCharCount(input_.Text()), longestText), longestText));
  }

  /// The box counts characters of any width as one.
  void CutText() {
    // Written back only if something was cut, so typing within the limit leaves the box untouched.
    const std::string cut = CutToCharCount(input_.Text(), longestText);
    if (cut != input_.Text()) input_.SetText(cut);
  }

  void Send() const {
    // With both missing, the player hears of the symbol first. The check also has to precede the
    // dereference below.
    if (!symbol_) return Warn("loc_corps_war_no_mark_tips");
    if (input_.IsEmpty()) return Warn("loc_corps_war_no_massage_tips");
    confirm_(*symbol_, input_.Text());
  }

  const Confirm confirm_;
  TextInput input_{*this, {.area = "board_node", .font = "info_label", .maxLength = longestText}};
  // Empty until the first pick, so no symbol is preselected.
  std::optional<int64_t> symbol_;
};

}  // namespace

std::shared_ptr<Screen> MakePointMarkForm(WindowBase& window, std::function<void(int64_t, std::string)> confirm) {
  return std::make_shared<PointMarkForm>(window, std::move(confirm));
}

}  // namespace game
