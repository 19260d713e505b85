/// Where the small host's tables come from. A table is the fragments that it was given here, joined; without any it is
/// the file "tables/<name>.csv". All are CSV with a header row, and nothing is read before the table is asked for.
#pragma once
#include <filesystem>
#include <set>
#include <string>
#include <string_view>
#include <vector>
#include "host/td.h"

namespace host::small {

/// From now on a table of the schema that has neither fragments nor a file exists all the same, without rows.
void ProvideSchemaTables();

/// Adds rows to a table and unloads it. A fragment may leave out columns, whose cells are then empty; it may name only
/// those that the schema knows of the table. Errors name `origin` as the file.
void AddTableFragment(std::string_view table, std::string csv, std::string origin);
/// The same in place of all earlier fragments.
void SetTable(std::string_view table, std::string csv, std::string origin);
/// Adds every "tables/<table>.csv" anywhere under the directory, in the order of their paths, and answers the names of
/// these tables. A file that is named after no table of the schema raises an error.
std::vector<std::string> AddTableFragments(const std::filesystem::path& directory);

/// The names of the tables that were read since the last call.
std::set<std::string> TakeLoadedTables();

}  // namespace host::small
