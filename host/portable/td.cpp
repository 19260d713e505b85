/*
 * Keeps loaded tables by name, so that repeated requests share one Table. A request for an unknown
 * name goes to the current source, and what that answers is wrapped and stored. A missing table is
 * not remembered, so the next request asks the source again.
 */
#include "host/portable/td.h"
#include "host/files.h"
#include "host/logger.h"

namespace host {
namespace {

// Both members share the same contents. They are held here as well so that getTable() can change
// the id column of a table already loaded.
struct LoadedTable {
  std::shared_ptr<TableContents> contents;
  std::shared_ptr<Table> table;
};

struct Store {
  portable::TableSource source = portable::ReadTableFile;
  std::map<std::string, LoadedTable, std::less<>> loaded;
};

Store& TheStore() {
  static Store& store = *new Store;  // never destroyed: a window may read a table as the application ends
  return store;
}

}  // namespace

std::shared_ptr<TableContents> portable::ReadTableFile(std::string_view name) {
  const std::string path = fmt::format("tables/{}.csv", name);
  if (!engine::Files::exists(path)) return nullptr;
  std::vector<Csv> whole;
  whole.push_back(ReadCsv(engine::Files::read(path), path));
  // Taken before the next statement moves the parsed file away.
  const std::string origin = fmt::format("{}, line {}", path, whole.front().headerLine);
  return std::make_shared<TableContents>(origin, std::vector<std::string>{}, std::move(whole));
}

// A fresh Store also drops the loaded tables, but those that callers still hold live on.
void portable::SetTableSource(TableSource source) { TheStore() = {.source = source}; }

std::shared_ptr<Table> TD::getTable(std::string_view name, std::string_view keyColumn) {
  Store& store = TheStore();
  auto found = store.loaded.find(name);
  if (found == store.loaded.end()) {
    const auto contents = store.source(name);
    if (!contents) {
      logger::log(logger::Level::Debug, fmt::format("the host has no table {}", name));
      return nullptr;
    }
    found = store.loaded.emplace(name, LoadedTable{contents, std::make_shared<Table>(contents)}).first;
  }
  const auto& [contents, table] = found->second;
  // Changes the id column for everyone who holds this table. An empty name keeps the column chosen
  // earlier.
  if (!keyColumn.empty()) contents->idColumn = contents->PositionOf(keyColumn);
  return table;
}

void TD::unloadTable(std::string_view name) { TheStore().loaded.erase(std::string(name)); }

}  // namespace host
