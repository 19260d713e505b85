/// Comma-separated values with a header row, quoted as in RFC 4180.
#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace host::small {

struct Csv {
  std::string origin;
  std::vector<std::string_view> columns;
  size_t headerLine = 1;
  std::vector<std::string_view> cells;  // row by row, one for each column
  std::vector<size_t> rowLines;         // where each row begins
  std::unique_ptr<std::string> text;    // what the views point into
};

/// Skips a byte order mark and empty lines. An error names `origin`, the line and the column.
Csv ReadCsv(std::string text, std::string origin);
/// The text as a cell that is read back as it is.
std::string QuoteCsv(std::string_view text);

}  // namespace host::small
