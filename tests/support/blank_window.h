/// A window without a feature, for a test of a page or of another part:
///   BlankWindow& window = OpenBlankWindow(WindowId::Task);
///   window.page = MakeSomePage(window);
#pragma once
#include "tests/support/screens.h"
#include "ui/host_window.h"

namespace game {

struct BlankWindow final : WindowBase {
  BlankWindow() : WindowBase("blank.ani") {}
  using WindowBase::page, WindowBase::parts;
};

/// It takes the place of that window. The host holds it until the scene changes.
inline BlankWindow& OpenBlankWindow(WindowId id) {
  const auto window = std::make_shared<BlankWindow>();
  auto& factory = host::WindowFactory::callbackOnCreateWindow;
  const auto usual =
      std::exchange(factory, [&](int64_t) { return HostWindow::Adopt(window, id, /*fillsScene=*/false); });
  OpenWindow(id);
  factory = usual;
  return *window;
}

}  // namespace game
