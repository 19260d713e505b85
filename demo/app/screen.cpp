#include "demo/app/screen.h"
#include "core/windows.h"
#include "demo/app/looks.h"
#include "demo/app/words.h"
#include "host/scenes.h"
#include "host/small/globle_func.h"
#include "host/small/node_tree.h"
#include "host/small/windows.h"
#include "ui/buttons.h"

namespace demo {
namespace {

namespace small = host::small;

std::string ButtonsOf(const host::engine::Node& node) {
  const auto* layout = dynamic_cast<const host::NEAnimNode*>(&node);
  const auto types = layout ? game::GetButtonTypes(*layout) : std::vector<std::string>();
  return types.empty() ? "" : fmt::format("[{}]", fmt::join(types, "] ["));
}

void PrintIndicator(Printer& printer) {
  if (small::indicator.count > 0) printer.Print("The screen is blocked: a reply is awaited.", Style::Warning);
}

}  // namespace

std::string NameOfWindow(int64_t windowId) {
  const std::string_view name = game::GetWindowName(static_cast<game::WindowId>(windowId));
  return name.empty() ? std::to_string(windowId) : fmt::format("{} {}", windowId, name);
}

int64_t WindowNamed(std::string_view word) {
  for (const game::WindowId window : game::GetRegisteredWindows()) {
    const auto number = static_cast<int64_t>(window);
    if (ToInteger(word) == number || IsSameWord(word, game::GetWindowName(window))) return number;
  }
  throw std::runtime_error(fmt::format("there is no window {}; windows lists them", word));
}

std::shared_ptr<host::ScriptLayer> OpenWindowNamed(std::string_view word) {
  const int64_t number = ToInteger(word) ? *ToInteger(word) : WindowNamed(word);
  for (const auto& window : small::OpenWindows()) {
    if (window->GetWindowID() == number) return window;
  }
  throw std::runtime_error(fmt::format("window {} is not open", NameOfWindow(number)));
}

std::string NameOfScene() {
  const host::Scene* scene = host::SceneManager::GetCurScene();
  if (!scene) return "none";
  switch (scene->GetSceneType()) {
    using enum host::SCENE_TYPE;
    case SCENE_LOGIN: return "login";
    case SCENE_MAIN_CITY: return "city";
    case SCENE_LOADING: return "loading";
    case SCENE_BATTLE: return "battle";
    case SCENE_WORLD_MAP: return "map of computer opponents";
    case SCENE_REPLAY: return "replay";
    case SCENE_VISIT_CITY: return "another player's city";
    case SCENE_CITY_LAYOUT: return "city layout";
    case SCENE_CORPS_BATTLE: return "alliance war";
    case SCENE_SELECT_NATION: return "choice of the nation";
    case SCENE_CORPS_CARD: return "card war";
    case SCENE_SLG_UNION: return "world map";
    case SCENE_CORPS_BATTLE4: return "scuffle";
  }
  return std::to_string(static_cast<int>(scene->GetSceneType()));
}

std::string DescribeWindow(host::ScriptLayer& window) {
  constexpr std::string_view bareNode = "node\n";  // the root of a window without a layout
  std::string text;
  if (!window.isVisible()) return text;
  for (const auto& child : window.getChildren()) {
    const std::string tree = small::DescribeTree(*child, ButtonsOf, IsInLookOfParent);
    if (tree == bareNode) continue;
    for (const std::string& line : Split(tree, '\n')) text += "  " + line + '\n';
  }
  return text;
}

void PrintWindow(Printer& printer, host::ScriptLayer& window) {
  const std::string tree = DescribeWindow(window);
  const std::string title = "Window " + NameOfWindow(window.GetWindowID());
  if (tree.empty()) return printer.Print(title + " (shows nothing)", Style::Faint);
  printer.Print(title, Style::Strong);
  printer.Print(tree);
}

void PrintScreen(Printer& printer) {
  const auto windows = small::OpenWindows();
  printer.Print(fmt::format("Scene: {}{}", NameOfScene(), windows.empty() ? ", without windows" : ""), Style::Strong);
  for (const auto& window : windows) PrintWindow(printer, *window);
  PrintIndicator(printer);
}

std::shared_ptr<host::ScriptLayer> TopWindow() {
  const auto windows = small::OpenWindows();
  const auto top = std::find_if(windows.rbegin(), windows.rend(), [](auto& open) { return !open->IsDefaultShow(); });
  return top == windows.rend() ? nullptr : *top;
}

void PrintTopWindow(Printer& printer) {
  if (const auto top = TopWindow())
    PrintWindow(printer, *top);
  else
    printer.Print(fmt::format("Scene: {}, and no window covers it", NameOfScene()), Style::Faint);
  PrintIndicator(printer);
}

}  // namespace demo
