/// The popup in which a point of a war's map gets a symbol and a few words.
#pragma once
#include <utility>
#include "ui/window.h"

namespace game {

/// The popup's form, which starts empty.
std::shared_ptr<Screen> MakePointMarkForm(WindowBase& window,
                                          std::function<void(int64_t symbol, std::string text)> confirm);

/// The window that derives from it draws the point, in its UpdateUI.
template <class Params> class PointMarkWindow : public Window<Params> {
 protected:
  PointMarkWindow() : Window<Params>("popup_symbol_corps_battle.ani") {
    this->SetCloseableMask(true);
    this->ClosesOn("guanbi");
  }
  /// Takes what the player has confirmed: a symbol, from 1, and a text. The window closes afterwards.
  virtual void Mark(int64_t /*symbol*/, std::string /*text*/) {}

 private:
  void OnOpen() final {
    this->page = MakePointMarkForm(*this, [this](int64_t symbol, std::string text) {
      Mark(symbol, std::move(text));
      this->GoBack();
    });
  }
};

}  // namespace game
