/// Comma-separated values with a header row, quoted as in RFC 4180.
#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace host::portable {

struct Csv {
  std::string_view Cell(size_t row, size_t column) const;

  std::string origin;
  std::vector<std::string> columns;
  size_t headerLine = 1;
  std::vector<size_t> rowLines;  // where each row begins

  // Kept small: most of the time of loading a table goes into fresh memory.
  std::string text;                     // all cells row by row, without separators and quoting
  std::vector<uint32_t> cellBounds{0};  // where each begins in the text, and where the last one ends
};

/// Skips a byte order mark and empty lines. An error names `origin`, the line and the column.
Csv ReadCsv(std::string text, std::string origin);
/// The text as a cell that is read back as it is.
std::string QuoteCsv(std::string_view text);

}  // namespace host::portable
