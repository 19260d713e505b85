/// What a player would see, in words.
#pragma once
#include "demo/app/printer.h"
#include "host/windows.h"

namespace demo {

/// "201 ConfirmDialog"
std::string NameOfWindow(int64_t windowId);
/// By its number, or by its name in capital or small letters. Raises an error when no such window is built.
int64_t WindowNamed(std::string_view word);
/// Raises an error unless it is open.
std::shared_ptr<host::ScriptLayer> OpenWindowNamed(std::string_view word);
/// "city"
std::string NameOfScene();

/// The visible nodes that say something, with the buttons that answer.
std::string DescribeWindow(host::ScriptLayer& window);
void PrintWindow(Printer& printer, host::ScriptLayer& window);
/// The scene and all its open windows, the lowest first.
void PrintScreen(Printer& printer);
/// The highest of those that do not belong to the scene; null for none.
std::shared_ptr<host::ScriptLayer> TopWindow();
void PrintTopWindow(Printer& printer);

}  // namespace demo
