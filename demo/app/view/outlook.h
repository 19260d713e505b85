/// What is in front after each command: in whole when it has come there, and otherwise the lines that have changed.
#pragma once
#include <map>
#include "demo/app/view/printer.h"

namespace demo {

/// Whether a line has changed when only a time such as 12:00:05 has. A HUD's clocks would do so with every command.
enum class Clocks { Count, Ignored };

/// Of two trees as DescribeWindow writes them: the lines that are new or other, each below the names of the nodes that
/// it stands in, and a last line for the nodes that have gone. Empty when nothing differs.
std::string DescribeChanges(std::string_view before, std::string_view after, Clocks clocks = Clocks::Count);

class Outlook {
 public:
  void PrintChanges(Printer& printer);
  /// After a login. It names the buttons of the HUD; the rest of that, and the city, are for `show`.
  void Restart(Printer& printer);

 private:
  void PrintScene(Printer& printer);

  std::string sceneName_, sceneTree_;     // when it was last uncovered
  std::map<int64_t, std::string> trees_;  // of what was in front the last time, and of the scene's own windows
};

}  // namespace demo
