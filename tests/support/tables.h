/// The rows that a test needs, with only the cells that matter to it:
///   GivenRows<ct_hero>({{.hero_id = 1, .hp = 100}, {.hero_id = 2}});
/// They go through the host's store, so the host's own modules see them, too.
#pragma once
#include "core/tables.h"

namespace game {

/// Replaces the table by CSV with a header row, for columns that the schema does not name. It may leave out others.
void GivenTable(std::string_view name, std::string csv);
/// Keeps the rows that were given before.
void AddToTable(std::string_view name, std::string csv);

std::string RowsAsCsv(const codec::TableType& type, const void* rows, size_t count);

/// Written in braces, or a vector.
template <class Row> struct RowsOf {
  RowsOf(std::initializer_list<Row> rows) : csv(RowsAsCsv(Row::kTable, rows.begin(), rows.size())) {}
  RowsOf(const std::vector<Row>& rows) : csv(RowsAsCsv(Row::kTable, rows.data(), rows.size())) {}
  std::string csv;
};

template <class Row> void GivenRows(const RowsOf<Row>& rows) { GivenTable(Row::kTable.name, rows.csv); }
template <class Row> void AddRows(const RowsOf<Row>& rows) { AddToTable(Row::kTable.name, rows.csv); }
/// For one of the tables of a kind: `GivenRows<ct_maze_data>("ct_maze_data3", {…})`.
template <class Row> void GivenRows(std::string_view name, const RowsOf<Row>& rows) { GivenTable(name, rows.csv); }
template <class Row> void AddRows(std::string_view name, const RowsOf<Row>& rows) { AddToTable(name, rows.csv); }

}  // namespace game
