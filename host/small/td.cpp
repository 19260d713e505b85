/*
 * Answers the table source's question for a table by name: from the fragments given for it, else
 * from its file, else as an empty table of the schema if that was asked for. Fragments are kept as
 * raw text and parsed when the table is loaded, so errors in their content show up only then.
 * Adding one unloads the table, which makes the next use join everything again.
 */
#include "host/small/td.h"
#include <fstream>
#include <stdexcept>
#include <utility>
#include "codec/table_type.h"
#include "host/portable/td.h"
#include "host/small/runtime.h"

namespace host {
namespace {

struct Fragment {
  std::string csv, origin;
};

struct Store {
  bool providesSchemaTables = false;
  std::map<std::string, std::vector<Fragment>, std::less<>> fragments;
  std::set<std::string> loaded;
};
Store& store = small::NewState<Store>();

/// Where columns may be left out, a mistyped one would pass for empty.
void RequireKnownColumns(const portable::Csv& fragment, const codec::TableType& type) {
  for (const std::string_view column : fragment.columns) {
    // A schema type with hasMoreColumns accepts any name.
    if (type.hasMoreColumns || type.FindColumn(column)) continue;
    throw std::runtime_error(fmt::format("{}, line {}, column \"{}\": the schema of {} has no such column",
                                         fragment.origin, fragment.headerLine, column, type.name));
  }
}

std::shared_ptr<TableContents> JoinFragments(std::string_view name, const std::vector<Fragment>& fragments) {
  const codec::TableType* type = codec::FindTableType(name);
  std::vector<portable::Csv> parts;
  for (const Fragment& fragment : fragments) {
    parts.push_back(portable::ReadCsv(fragment.csv, fragment.origin));
    if (type) RequireKnownColumns(parts.back(), *type);
  }
  // With a schema type its columns lead, so a table joined from no fragments still has them.
  // Without one the columns come from the fragments alone.
  std::vector<std::string> columns;
  if (type) {
    for (const codec::Column& column : type->columns) columns.emplace_back(column.name);
  }
  return std::make_shared<TableContents>(std::string(name), std::move(columns), std::move(parts));
}

std::shared_ptr<TableContents> Load(std::string_view name) {
  // Noted before the search, so names for which nothing is found are included.
  store.loaded.emplace(name);
  if (const auto given = store.fragments.find(name); given != store.fragments.end()) {
    return JoinFragments(name, given->second);
  }
  if (auto file = portable::ReadTableFile(name)) return file;
  const codec::TableType* type = codec::FindTableType(name);
  // The type found must bear exactly the name asked for; otherwise the table counts as absent.
  if (store.providesSchemaTables && type && type->name == name) return JoinFragments(name, {});
  return nullptr;
}

void StartAfresh() { portable::SetTableSource(Load); }
// Registers the source when the program starts, and hands the same function to OnReset so that a
// reset can install it again.
[[maybe_unused]] const bool isRegistered = (StartAfresh(), small::OnReset(StartAfresh), true);

std::vector<std::filesystem::path> FindFragmentFiles(const std::filesystem::path& directory) {
  std::vector<std::filesystem::path> files;
  for (const std::filesystem::path& file : std::filesystem::recursive_directory_iterator(directory)) {
    if (file.extension() == ".csv" && file.parent_path().filename() == "tables") files.push_back(file);
  }
  // Directory iteration has no fixed order. Sorting makes the order of the joined rows the same on
  // each run.
  std::ranges::sort(files);
  return files;
}

}  // namespace

namespace small {

void ProvideSchemaTables() { store.providesSchemaTables = true; }

void AddTableFragment(std::string_view table, std::string csv, std::string origin) {
  store.fragments[std::string(table)].push_back({std::move(csv), std::move(origin)});
  // Comes after the fragment is stored, so that the next load includes it.
  TD::unloadTable(table);
}

void SetTable(std::string_view table, std::string csv, std::string origin) {
  store.fragments.erase(std::string(table));
  AddTableFragment(table, std::move(csv), std::move(origin));
}

// For the directory "mods", the file "mods/a/tables/hero.csv" adds to the table "hero" with that
// path as its origin. An error ends the work midway, and the fragments added before it stay.
std::vector<std::string> AddTableFragments(const std::filesystem::path& directory) {
  std::set<std::string> tables;
  for (const auto& path : FindFragmentFiles(directory)) {
    const std::string table = path.stem();
    const std::string origin = directory.filename() / path.lexically_relative(directory);
    if (!codec::FindTableType(table)) throw std::runtime_error(origin + ": the schema has no such table");
    std::ifstream file(path, std::ios::binary);
    if (!file) throw std::runtime_error(origin + ": it cannot be read");
    AddTableFragment(table, std::string(std::istreambuf_iterator<char>(file), {}), origin);
    tables.insert(table);
  }
  return {tables.begin(), tables.end()};
}

// The exchange also empties the record, so each call starts a new span.
std::set<std::string> TakeLoadedTables() { return std::exchange(store.loaded, {}); }

}  // namespace small
}  // namespace host
