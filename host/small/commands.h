/// What the game layer has told the stores and the simulations to do.
#pragma once
#include <fmt/format.h>
#include <deque>
#include <string>
#include <string_view>
#include <vector>
#include "host/small/runtime.h"

namespace host::small {

struct Commands {
  /// The last thousand, each written like its call: "trainSoldier(7, 101)", "GameLogAction(a, b)", "GameExit()".
  std::deque<std::string> given;
  size_t total = 0;  // ever given

  bool Contains(std::string_view command) const;
  /// Those of one operation, in order.
  std::vector<std::string> Named(std::string_view operation) const;
  void Add(std::string command);
};
extern Commands& commands;

template <class... Arguments> void Record(std::string_view operation, const Arguments&... arguments) {
  const std::vector<std::string> texts{fmt::format("{}", arguments)...};
  commands.Add(fmt::format("{}({})", operation, fmt::join(texts, ", ")));
}

}  // namespace host::small
