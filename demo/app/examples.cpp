#include "demo/app/examples.h"
#include "core/guard.h"
#include "host/globle_func.h"
#include "host/small/runtime.h"

namespace demo {
namespace {

std::map<game::WindowId, std::map<std::string, Example>>& Registered() {
  static std::map<game::WindowId, std::map<std::string, Example>> examples;
  return examples;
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
  for (const auto& [name, example] : Registered()[window]) examples.push_back(example);
  if (examples.empty()) examples.emplace_back(window, [window] { game::OpenWindow(window); });
  return examples;
}

void Open(const Example& example) { host::small::RunTurn("an example", game::Guarded("an example", example.open)); }

void Says::Show() const { host::GlobleFunc::ShowNormalMessageOnMessageLayer(text); }

}  // namespace demo
