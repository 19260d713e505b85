/// What an application brings along: tables, texts and the game library, joined from the fragments of all areas.
#pragma once
#include <set>
#include <string>

namespace demo {

/// Hands them to the small host. Nothing is parsed before the game asks for it.
void ProvideDemoData();
/// The names of the tables that have rows.
std::set<std::string> DemoTables();

}  // namespace demo
