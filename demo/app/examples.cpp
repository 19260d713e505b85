/*
 * Keeps the examples by window and name, and opens them. Examples objects fill the registry before
 * main; ExamplesOf later adds the plain opener and the pages of a hub, and Open runs one in a turn
 * of the host.
 */
#include "demo/app/examples.h"
#include "core/guard.h"
#include "core/scenes.h"
#include "demo/app/pages.h"
#include "demo/app/scene.h"
#include "host/globle_func.h"
#include "host/small/runtime.h"
#include "records/worldmap/data_slg_server.h"

namespace demo {
namespace {

// The map is made on first use, because the Examples objects of other files register during static
// initialisation, whose order across files is not fixed.
std::map<game::WindowId, std::map<std::string, Example>>& Registered() {
  static std::map<game::WindowId, std::map<std::string, Example>> examples;
  return examples;
}

void OpenPlainly(game::WindowId window) {
  const auto scene = SceneOf(static_cast<int64_t>(window));
  if (!scene) return game::OpenWindow(window);
  // The scene is already there, so closing what covers it is enough.
  if (game::IsWindowShow(window)) return game::CloseAllWindows();
  if (scene == host::SCENE_TYPE::SCENE_SLG_UNION) return game::EnterSLGMap();
  game::ReplaceScene(*scene);
}

}  // namespace

Examples::Examples(std::initializer_list<Example> examples) {
  for (const Example& example : examples) {
    if (Registered()[example.window].emplace(example.name, example).second) continue;
    throw std::logic_error(
        fmt::format("window {} has two examples named \"{}\"", static_cast<int>(example.window), example.name));
  }
}

std::vector<Example> ExamplesOf(game::WindowId window) {
  std::vector<Example> examples;
  // The map sorts by name, so "" comes first. The plain opener is added before the pages, which
  // keeps the usual example in front for hubs too.
  for (const auto& [name, example] : Registered()[window]) examples.push_back(example);
  if (examples.empty()) examples.emplace_back(window, [window] { OpenPlainly(window); });
  for (const game::ActivityPagePlace& page : game::GetActivityPages()) {
    if (page.hub != window || Registered()[window].contains(std::string(page.key))) continue;
    examples.emplace_back(window, std::string(page.key), [page] { OpenPage(page); });
  }
  return examples;
}

void Open(const Example& example) { host::small::RunTurn("an example", game::Guarded("an example", example.open)); }

void Says::Show() const { host::GlobleFunc::ShowNormalMessageOnMessageLayer(text); }

}  // namespace demo
