/*
 * Parses comma-separated text inside its own buffer: a read pointer runs ahead while a write
 * pointer packs the bare cells behind it, and the end of each cell is noted as an offset. The
 * header must be read before the rows, because its column count is the width by which a cell is
 * later found in the flat list of offsets.
 */
#include "host/portable/csv.h"
#include <stdexcept>

namespace host::portable {
namespace {

constexpr std::string_view byteOrderMark = "\xEF\xBB\xBF";

/// Works in place: the cells move to the front of the text as they are read.
class Reader {
 public:
  explicit Reader(Csv& csv)
      : csv_(csv), next_(csv.text.data()), end_(next_ + csv.text.size()), written_(csv.text.data()) {
    // Cell bounds are 32-bit offsets.
    if (csv.text.size() > std::numeric_limits<uint32_t>::max()) Fail("the file is too large");
    if (csv.text.starts_with(byteOrderMark)) next_ += byteOrderMark.size();
  }

  void ReadHeader() {
    if (!FindRecord()) return;
    csv_.headerLine = recordLine_;
    std::vector<std::string> names(ReadRecord());
    for (size_t column = 0; column < names.size(); ++column) names[column] = csv_.Cell(0, column);
    // The header's text stays in the buffer, and the rows begin behind it. For "id,name" followed
    // by "1,Bo" the bounds 0, 2, 6 shrink to 6, and the row adds 7 and 9.
    csv_.cellBounds = {csv_.cellBounds.back()};
    for (column_ = 0; column_ < names.size(); ++column_) {
      if (names[column_].empty()) Fail("the column has no name");
      if (std::ranges::count(names, names[column_]) > 1) Fail(fmt::format("\"{}\" is there twice", names[column_]));
    }
    csv_.columns = std::move(names);
  }

  void ReadRows() {
    const size_t width = csv_.columns.size();
    while (FindRecord()) {
      csv_.rowLines.push_back(recordLine_);
      const size_t count = ReadRecord();
      // The error names the first missing column, or the number of the first surplus one.
      column_ = std::min(count, width);
      if (count != width) Fail(fmt::format("the row has {} cells for {} columns", count, width));
    }
  }

 private:
  bool Skip(char character) {
    if (next_ == end_ || *next_ != character) return false;
    ++next_;
    return true;
  }
  bool IsAtCellEnd() const { return next_ == end_ || *next_ == ',' || *next_ == '\n' || *next_ == '\r'; }

  bool FindRecord() {
    // Only "\n" counts, so "\r\n" is one line.
    for (; next_ != end_ && (*next_ == '\n' || *next_ == '\r'); ++next_) line_ += *next_ == '\n';
    recordLine_ = line_;
    return next_ != end_;
  }

  /// Answers the number of its cells.
  size_t ReadRecord() {
    column_ = 0;
    do {
      // A comma at the end of a record still leads here once more and gives an empty last cell.
      Skip('"') ? ReadQuotedCell() : ReadPlainCell();
      csv_.cellBounds.push_back(written_ - csv_.text.data());
      ++column_;
    } while (Skip(','));
    return column_;
  }

  void ReadPlainCell() {
    while (!IsAtCellEnd()) *written_++ = *next_++;
  }

  void ReadQuotedCell() {
    while (true) {
      if (next_ == end_) Fail("a quote stays open");
      const char character = *next_++;
      // A doubled quote stands for one and the cell goes on; a single one closes it.
      if (character == '"' && !Skip('"')) break;
      line_ += character == '\n';
      *written_++ = character;
    }
    if (!IsAtCellEnd()) Fail("there is text behind the closing quote");
  }

  [[noreturn]] void Fail(std::string_view reason) const {
    // While the header is being read no names are stored yet, so the column is given by its
    // number, from 1.
    const std::string column =
        column_ < csv_.columns.size() ? fmt::format("\"{}\"", csv_.columns[column_]) : std::to_string(column_ + 1);
    throw std::runtime_error(fmt::format("{}, line {}, column {}: {}", csv_.origin, recordLine_, column, reason));
  }

  Csv& csv_;
  const char* next_;
  const char* const end_;
  char* written_;
  size_t line_ = 1;
  size_t recordLine_ = 1;  // a record with line breaks in its cells is known by its first line
  size_t column_ = 0;
};

}  // namespace

std::string_view Csv::Cell(size_t row, size_t column) const {
  // Works only because every row has exactly as many cells as there are columns.
  const size_t cell = row * columns.size() + column;
  return {text.data() + cellBounds[cell], text.data() + cellBounds[cell + 1]};
}

Csv ReadCsv(std::string text, std::string origin) {
  Csv csv{.origin = std::move(origin), .text = std::move(text)};
  Reader reader(csv);
  reader.ReadHeader();
  reader.ReadRows();
  return csv;
}

std::string QuoteCsv(std::string_view text) {
  std::string cell = "\"";
  // Each quote is doubled: a"b becomes "a""b".
  for (const char character : text) cell.append(character == '"' ? 2 : 1, character);
  return cell + '"';
}

}  // namespace host::portable
