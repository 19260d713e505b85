/*
 * Keeps the loaded tables and finds them by row type, or by type and name. A refresh clears both
 * lookups but not the tables, so the next request asks the host again and reuses a table already
 * read from the same source.
 */
#include "core/tables.h"
#include "core/logger.h"
#include "host/td.h"

namespace game {
namespace {

struct Tables {
  /// Also those that a reload has replaced, as an open window may still hold their rows.
  std::vector<std::unique_ptr<const UntypedTable>> all;
  int64_t generation = 1;

  // What was asked for in this generation
  std::unordered_map<const codec::TableType*, const UntypedTable*> byType;
  // std::less<> allows a search by string_view without building a string.
  std::map<const codec::TableType*, std::map<std::string, const UntypedTable*, std::less<>>> byName;
};
Tables& gTables = NewRecord<Tables>(Owner::Device);

const UntypedTable* Load(const codec::TableType& type, std::string_view name, detail::NewTable make) {
  const std::shared_ptr<const host::Table> source = host::TD::getTable(name);
  if (!source) return nullptr;
  for (const auto& table : gTables.all) {
    if (table->IsReadFrom(*source, type)) return table.get();
  }
  std::unique_ptr<const UntypedTable> table(make(name, source));
  return gTables.all.emplace_back(std::move(table)).get();
}

}  // namespace

const UntypedTable& detail::RequireTable(const codec::TableType& type, NewTable make) {
  // A reference into the map, so the next line fills the entry. After a failure it stays null, and
  // the next call tries again.
  const UntypedTable*& table = gTables.byType[&type];
  if (!table) table = Load(type, type.name, make);
  if (!table) logger::error("there is no table {}", type.name);
  return *table;
}

const UntypedTable* detail::FindTable(const codec::TableType& type, std::string_view name, NewTable make) {
  auto& tables = gTables.byName[&type];
  auto found = tables.find(name);
  // Null is stored, too: an absent table is not looked for again until RefreshTables.
  if (found == tables.end()) found = tables.emplace(name, Load(type, name, make)).first;
  return found->second;
}

void RefreshTables() {
  gTables.byType.clear();
  gTables.byName.clear();
  ++gTables.generation;
}

int64_t TableGeneration() { return gTables.generation; }

}  // namespace game
