/// What a player would see, in words.
#pragma once
#include "demo/app/scene.h"
#include "demo/app/view/printer.h"

namespace demo {

using Windows = std::vector<std::shared_ptr<host::ScriptLayer>>;

/// "201 ConfirmDialog"
std::string NameOfWindow(int64_t windowId);
/// Finds a window by its number, its name in capital or small letters, or a part of that which no other has. Raises an
/// error when the game has no such window.
int64_t WindowNamed(std::string_view word);
/// The open window of that name, found in the same way. Raises an error when it is not open.
std::shared_ptr<host::ScriptLayer> FindOpenWindow(std::string_view word);

/// Whether the window lies in the scene or at its edges, and goes with it: the map, the HUD and its strips.
bool IsPartOfScene(const host::ScriptLayer& window);
/// The highest window that does not belong to the scene; null for none.
std::shared_ptr<host::ScriptLayer> TopWindow();
/// The windows that a finger reaches, from the top down to the first that has a mask or takes every touch.
Windows WindowsInReach();
/// The window that keeps a finger from the scene; null for none.
std::shared_ptr<host::ScriptLayer> CoverOfScene();

/// The visible nodes that say something, with the buttons that answer. Of a map, what is on the screen.
std::string DescribeWindow(host::ScriptLayer& window);
/// The same of a node in it, such as a row.
std::string DescribeNode(host::engine::Node& node);
/// What this prints is not remembered (printer.h): `expect` looks at the windows themselves.
void PrintWindow(Printer& printer, int64_t windowId, std::string_view tree);
/// The scene and all its open windows, the lowest first.
void PrintScreen(Printer& printer);
void PrintIndicator(Printer& printer);

}  // namespace demo
