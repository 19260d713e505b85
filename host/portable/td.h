/// The store behind TD::getTable(). Unless it is given another source, a table is the file "tables/<name>.csv".
#pragma once
#include "host/portable/table.h"

namespace host::portable {

/// Answers null when there is no such table.
using TableSource = std::shared_ptr<TableContents> (*)(std::string_view name);

/// Through engine::Files.
std::shared_ptr<TableContents> ReadTableFile(std::string_view name);
/// Unloads every table. It may be called before main.
void SetTableSource(TableSource source);

}  // namespace host::portable
