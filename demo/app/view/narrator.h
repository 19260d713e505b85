/// Tells what happens in a session, in the order in which it does: the steps of the start, requests, toasts, windows
/// that open and close, and what the log has to complain of. What happens during a command is kept for its end,
/// where it is not pushed out of sight by a window.
#pragma once
#include "demo/app/session.h"
#include "demo/app/view/printer.h"
#include "host/node.h"

namespace demo {

class Narrator {
 public:
  /// With `isVerbose` the whole log is shown.
  Narrator(Session& session, Printer& printer, bool isVerbose);
  ~Narrator();
  Narrator(const Narrator&) = delete;

  /// The host announces neither toasts nor windows: this looks what is new. It does so every frame by itself.
  void CatchUp();
  /// Ends a command with what has happened.
  void SumUp();

 private:
  struct Line {
    std::string text;
    Style style;
    bool isAside = false;
  };

  /// Behind the word for its kind: "  toast     Not enough gold".
  void Report(std::string_view kind, std::string_view text, Style style = Style::Plain);
  void PrintKept();
  void OnStep(Session::Step step);
  void OnExchange(const Exchange& exchange);
  void OnLogLine(std::string_view line);
  void PrintProgress(std::string_view text, Style style);
  void CatchUpWithHost();
  void CatchUpWithArrow();
  void CatchUpWithWindows();

  Session& session_;
  Printer& printer_;
  const bool isVerbose_;
  const host::small::TimerId frames_;

  Session::Step step_ = Session::Step::Main;
  int64_t loadingRequests_ = 0;
  std::vector<Line> kept_;
  std::weak_ptr<host::engine::Node> pointedAt_;  // by the guide's arrow, until that has been told

  // What has been told
  size_t toasts_ = 0, commands_ = 0, pages_ = 0, tips_ = 0;
  std::string clipboard_;
  std::vector<int64_t> windows_;
  std::string scene_;
};

}  // namespace demo
