/*
 * Keeps a list of the windows that cover the whole screen and sends the events that hide or show
 * the HUD and the city. It holds weak references, so a window can go without signing off.
 */
#include "ui/full_screen.h"
#include "ui/window.h"

namespace game {
namespace {

using Life = std::weak_ptr<Screen*>;
struct FullScreenWindows : std::vector<Life> {};
FullScreenWindows& fullScreenWindows = NewRecord<FullScreenWindows>(Owner::Device);

/// Null when it has gone.
const WindowBase* WindowOf(const Life& life) {
  const auto window = life.lock();
  return window ? static_cast<const WindowBase*>(*window) : nullptr;
}

bool IsAnyShownBut(const WindowBase& closed) {
  return std::ranges::any_of(fullScreenWindows, [&closed](const Life& life) {
    const WindowBase* window = WindowOf(life);
    // The closing window is left out, whether or not it still counts as shown.
    return window && window != &closed && IsWindowShow(window->OnGetWindowType());
  });
}

}  // namespace

void TakeWholeScreen(const WindowBase& window) {
  std::erase_if(fullScreenWindows, [](const Life& life) { return life.expired(); });
  fullScreenWindows.push_back(window.Life());
}

void HideHudBehind(const WindowBase& opened) {
  // Windows that have gone turn into null in this search and so match nothing.
  if (std::ranges::find(fullScreenWindows, &opened, WindowOf) == fullScreenWindows.end()) return;
  PushEvent(EVENT_TYPE::e_event_type_hide_hud_ui);
  PushEvent(host::EVENT_TYPE::e_event_type_hide_city_map);
}

void ShowHudAfter(const WindowBase& closed) {
  // The HUD stays hidden while another such window is shown.
  if (IsAnyShownBut(closed)) return;
  PushEvent(EVENT_TYPE::e_event_type_show_hud_ui);
  PushEvent(host::EVENT_TYPE::e_event_type_show_city_map);
}

}  // namespace game
