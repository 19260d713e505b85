/*
 * Keeps the register of window classes and opens and closes windows through the host's manager.
 * AddWindow() fills the register, and InstallWindowFactory() gives the host the function that
 * makes a window from its number. Opening and closing first ask whether the reply being handled
 * has come too late.
 */
#include "core/windows.h"
#include "core/guard.h"
#include "core/logger.h"
#include "core/network.h"
#include "host/enums.h"
#include "host/platform.h"
#include "ui/host_window.h"

namespace game {
namespace {

struct WindowClass {
  // Only a view, so the text must live as long as the register, as a literal does.
  std::string_view name;
  WindowMaker make;
  bool fillsScene;
};

/// Filled before main and never changed after it.
std::map<WindowId, WindowClass>& WindowClasses() {
  // Made at the first call, so registrations before main work in whatever order the files are
  // initialized.
  static std::map<WindowId, WindowClass> classes;
  return classes;
}

host::WindowManager& Manager() { return host::WindowManager::GetCurrentWindowManager(); }
int64_t NumberOf(WindowId window) { return static_cast<int64_t>(window); }

std::shared_ptr<host::ScriptLayer> CreateWindow(int64_t number) {
  logger::debug("window factory create window: {}", number);
  const bool isDevelopment = host::ClientVersion::getPublishVersion() == 0;
  if (number == host::WINDOW_TYPE::LAYER_DEBUG_UI && isDevelopment) return nullptr;  // the host keeps its own

  const auto found = WindowClasses().find(static_cast<WindowId>(number));
  // Null tells that the number has no class in this register.
  if (found == WindowClasses().end()) return nullptr;
  return HostWindow::Adopt(found->second.make(), found->first, found->second.fillsScene);
}

void Open(WindowId window, const host::Event& event, bool showsGain = false) {
  // The inner call leaves out showsGain, so it takes the ordinary way below and does not come back
  // here.
  if (showsGain && IsReplyTooLate())
    return RunAsAwaited([&] { Open(window, event); });  // with all that it opens itself
  EndIfTooLate(fmt::format("open window {}", NumberOf(window)));
  // The register is consulted only if the host returns no layer, so a window that the host opens
  // by itself needs no entry.
  if (const auto layer = Manager().OpenWindow(NumberOf(window), event))
    layer->SetLastWindowID(-1);
  else if (!WindowClasses().contains(window))
    throw std::logic_error(fmt::format("there is no window {}", NumberOf(window)));
}

}  // namespace

bool AddWindow(WindowId window, std::string_view name, WindowMaker make, bool fillsScene) {
  if (!WindowClasses().emplace(window, WindowClass{name, make, fillsScene}).second) {
    throw std::logic_error(fmt::format("window {} is registered twice", NumberOf(window)));
  }
  // A result lets the call initialize a variable, and so run before main.
  return true;
}

void InstallWindowFactory() {
  host::WindowFactory::callbackOnCreateWindow = Guarded("callbackOnCreateWindow", CreateWindow);
}

std::vector<WindowId> GetRegisteredWindows() {
  std::vector<WindowId> windows;
  // The map is sorted, so the list comes in ascending order of the numbers.
  for (const auto& [window, windowClass] : WindowClasses()) windows.push_back(window);
  return windows;
}

std::string_view GetWindowName(WindowId window) {
  const auto found = WindowClasses().find(window);
  return found == WindowClasses().end() ? "" : found->second.name;
}

// For a reply that comes too late, only what shows a gain opens, and nothing closes: the player looks at something
// else.

void OpenWindow(WindowId window) { Open(window, {}); }

void OpenWindowWith(WindowId window, std::any params, bool showsGain) {
  Open(window,
       {.m_Event = EventId(host::EVENT_TYPE::e_event_script).number,
        .tableAddress = std::make_shared<const std::any>(std::move(params))},
       showsGain);
}

void CloseWindow(WindowId window) {
  if (!IsReplyTooLate()) Manager().CloseWindow(NumberOf(window));
}
void CloseAllWindows() {
  if (!IsReplyTooLate()) Manager().ResetWindow();
}
bool IsWindowShow(WindowId window) { return Manager().IsWindowShow(NumberOf(window)); }

}  // namespace game
