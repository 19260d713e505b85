/// What is in front after each command: in whole when it has come there, and otherwise the lines that have changed.
#pragma once
#include <map>
#include "demo/app/printer.h"

namespace demo {

/// Of two trees as DescribeWindow writes them: the lines that are new or other, each below the names of the nodes that
/// it stands in, and a last line for the nodes that have gone. Empty when nothing differs.
std::string DescribeChanges(std::string_view before, std::string_view after);

class Outlook {
 public:
  void PrintChanges(Printer& printer);
  /// After a login: its windows are new, and the city is for `show`.
  void Restart();

 private:
  void PrintScene(Printer& printer);

  std::string sceneName_, sceneTree_;     // when it was last uncovered
  std::map<int64_t, std::string> trees_;  // of the windows that were in front the last time
};

}  // namespace demo
