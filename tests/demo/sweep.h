/// What holds for every window is a sweep: a test for each of them, which looks at all its examples.
#pragma once
#include "demo/app/examples.h"
#include "demo/app/world_copy.h"
#include "tests/support/started_console.h"

namespace demo {

/// What it finds wrong, with the commands that show it; "" for nothing. It runs in a copy of the world, in which the
/// example has just been opened.
using Check = std::function<std::string(Console& console, const Example& example)>;
/// `promise` ends the test's name: "outlasts a reconnection".
void AddSweep(const AddTest& add, const char* file, std::string_view promise, const Check& check);

/// Null when it is not open.
std::shared_ptr<host::ScriptLayer> FindOpen(game::WindowId window);

/// Presses one button of each type in the example's window, at one moment: no reply comes between two of them, unless
/// the window has closed and is opened again. A question is answered with yes. Answers what each has sent. With
/// `apart`, each finds the window as it was opened, and its replies come so much later than those to the one before.
std::vector<std::string> PressAll(Session& session, const Example& example, std::chrono::milliseconds apart = {});

/// The types of those buttons that send something at once.
std::vector<std::string> ListSenders(Session& session, const Example& example);

/// Presses the first button of the type, and answers a question with yes.
void PressAndConfirm(const Example& example, const std::string& type);

}  // namespace demo
