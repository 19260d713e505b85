/// Tests that are found at run time, each of which plays in a copy of one started console (demo/app/world_copy.h): the
/// hundreds of sessions and windows then cost one login in each process.
#pragma once
#include <source_location>
#include "demo/app/console.h"

namespace demo {

/// For those tests alone, and only for copies. It goes before any other test begins.
Console& StartedConsole();

using AddTest = std::function<void(const std::string& file, const std::string& name, std::function<void()> run)>;
/// `list` is called at the beginning of main, when all windows have registered themselves.
bool ListsTests(void (*list)(const AddTest& add), const std::source_location& where = std::source_location::current());
void AddListedTests();

}  // namespace demo
