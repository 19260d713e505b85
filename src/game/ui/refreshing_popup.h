#pragma once
#include "ui/window.h"

namespace game {

/// A popup after which the screen below it refreshes, as the event hubs do. It dims that screen, and closes by its
/// "guanbi" or a touch outside. `Base` is WindowBase or a Window with its parameters.
template <class Base> class RefreshingPopup : public Base {
 public:
  void GoBack() override {
    Base::GoBack();
    PushEvent(EVENT_TYPE::e_event_type_lua_view_goback);
  }

 protected:
  explicit RefreshingPopup(const char* layout) : Base(layout) {
    this->SetNeedMask(true);
    this->SetCloseableMask(true);
    this->ClosesOn("guanbi");
  }
};

}  // namespace game
