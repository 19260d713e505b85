/*
 * Skins the dice with the faces of a throw, plays the animation for their number and then goes
 * back through the opener's callback.
 */
#include "screens/events/popups/window_1004_activity_monopoly_dice.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t mostDice = 5;

/// Shows a throw, and closes a second after it or at any touch.
class WindowActivityMonopolyDice final : public Window<ActivityMonopolyDiceParams> {
 public:
  WindowActivityMonopolyDice() : Window("anniversary1_millionaire_dice_eff.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxEmpty();
    ClosesOn(anyButton);
  }

  void GoBack() override { CloseAfter(params.callBack); }

 private:
  void OnOpen() override {
    const int64_t dice = std::ssize(params.richRollNumbers);
    // The animations used are "dice1" and "dice5". With another number nothing plays and no timer
    // starts, so the window waits for a touch.
    if (dice != 1 && dice != mostDice) return;
    PlayThen("", fmt::format("dice{}", dice), [this] { RunLater(1s, [this] { GoBack(); }); });
  }

  void UpdateUI() override {
    const std::vector<int64_t>& faces = params.richRollNumbers;
    // Dice count from 1 and faces from 0, so die 3 shows faces[2].
    for (int64_t die = 1; die <= std::min<int64_t>(std::ssize(faces), mostDice); ++die)
      At("dice_anim", die).Skin("", fmt::format("F{}", faces[die - 1]));
  }
};

}  // namespace
REGISTER_WINDOW(ActivityMonopolyDice, WindowActivityMonopolyDice);

}  // namespace game
