/// How to open the windows that take parameters, for `open` and for the test that opens every window. Each area keeps
/// its own in demo/app/examples/<area>.cpp:
///
///     const Examples examples = {
///         {WindowId::ConfirmDialog, [] { OpenWindow(ConfirmDialogParams{.content = "Go?", .onOK = Says("gone")}); }},
///         {WindowId::ConfirmDialog, "one_button", [] { OpenWindow(ConfirmDialogParams{.buttons = {"OK"}}); }},
///     };
#pragma once
#include "core/windows.h"

namespace demo {

/// It runs in the logged-in demo, so it may read records and tables, or send a request whose reply opens the window.
struct Example {
  Example(game::WindowId window, game::Action open) : Example(window, "", std::move(open)) {}
  Example(game::WindowId window, std::string name, game::Action open)
      : window(window), name(std::move(name)), open(std::move(open)) {}

  game::WindowId window;
  std::string name;  // one word; "" for the usual one
  game::Action open;
};

/// Registers them before main. Two of a window with one name raise an error.
struct Examples {
  Examples(std::initializer_list<Example> examples);
};
/// The usual one first. A window that has none gets one that opens it without parameters or, if it is a scene's own,
/// one that enters the scene. Where that takes a request or a battle first, it needs an example that does so.
/// A hub also has one for each of its pages, named by the page's key, unless it was given one of that name.
std::vector<Example> ExamplesOf(game::WindowId window);
/// In a turn of the host, as a tap would.
void Open(const Example& example);

/// For a callback among the parameters, whatever it is given: a toast shows that it has run.
struct Says {
  explicit Says(std::string text) : text(std::move(text)) {}
  void operator()(const auto&...) const { Show(); }
  void Show() const;
  std::string text;
};

}  // namespace demo
