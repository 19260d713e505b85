/// What an application brings along: tables, texts and the game library, joined from the fragments of all areas.
#pragma once
#include <string>
#include <vector>

namespace demo {

/// Hands them to the small host and answers the names of the tables that have rows. Nothing is parsed before the game
/// asks for it.
std::vector<std::string> ProvideDemoData();

}  // namespace demo
