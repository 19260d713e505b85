/*
 * Parses CSV text in one pass, the header first, since the rows are checked against its width.
 * Cells are views into the text that the Csv owns, and quoted ones are unescaped inside that text
 * instead of being copied. Malformed input raises an error with the origin, line and column.
 */
#include "host/small/csv.h"
#include <stdexcept>

namespace host::small {
namespace {

constexpr std::string_view kByteOrderMark = "\xEF\xBB\xBF";

class Reader {
 public:
  explicit Reader(Csv& csv) : csv_(csv), next_(csv.text->data()), end_(next_ + csv.text->size()) {
    if (csv.text->starts_with(kByteOrderMark)) next_ += kByteOrderMark.size();
  }

  void ReadHeader() {
    // Text that is empty or has nothing but line breaks gives no columns, and then no rows either.
    if (!FindRecord()) return;
    csv_.headerLine = recordLine_;
    std::vector<std::string_view> names;
    ReadRecord(names);
    // Counts with the member so that Fail() knows the column. The names are not stored yet, so it
    // gives a number: "id,,name" fails at column 2.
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
      const size_t count = ReadRecord(csv_.cells);
      // Points Fail() at the first missing or surplus cell. With the columns id and name, the row
      // "7" is blamed on "name" and the row "7,a,b" on column 3.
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
    // Skips blank lines, which are therefore no rows. Only '\n' counts as a line, so "\r\n" is not
    // counted twice.
    for (; next_ != end_ && (*next_ == '\n' || *next_ == '\r'); ++next_) line_ += *next_ == '\n';
    recordLine_ = line_;
    return next_ != end_;
  }

  /// Answers the number of its cells.
  size_t ReadRecord(std::vector<std::string_view>& cells) {
    column_ = 0;
    do {
      // Runs at least once and again after every comma, so "a," has two cells, the last one empty.
      cells.push_back(Skip('"') ? ReadQuotedCell() : ReadPlainCell());
      ++column_;
    } while (Skip(','));
    return column_;
  }

  // A quote that is not the cell's first character is ordinary text here.
  std::string_view ReadPlainCell() {
    const char* const start = next_;
    while (!IsAtCellEnd()) ++next_;
    return {start, next_};
  }

  /// Takes the quoting out in place, which only shortens the cell.
  std::string_view ReadQuotedCell() {
    char* const start = next_;
    char* written = start;
    while (true) {
      if (next_ == end_) Fail("a quote stays open");
      const char character = *next_++;
      // A second quote right behind the first is skipped and one is written; a single quote ends
      // the cell. The text "a""b" in its quotes becomes a"b.
      if (character == '"' && !Skip('"')) break;
      // Keeps the line numbers of later records right when a cell spans lines.
      line_ += character == '\n';
      *written++ = character;
    }
    if (!IsAtCellEnd()) Fail("there is text behind the closing quote");
    return {start, written};
  }

  [[noreturn]] void Fail(std::string_view reason) const {
    const std::string column =
        column_ < csv_.columns.size() ? fmt::format("\"{}\"", csv_.columns[column_]) : std::to_string(column_ + 1);
    throw std::runtime_error(fmt::format("{}, line {}, column {}: {}", csv_.origin, recordLine_, column, reason));
  }

  Csv& csv_;
  // Must stay declared before end_, whose initialiser reads it.
  char* next_;
  char* const end_;
  size_t line_ = 1;
  size_t recordLine_ = 1;  // a record with line breaks in its cells is known by its first line
  size_t column_ = 0;
};

}  // namespace

Csv ReadCsv(std::string text, std::string origin) {
  // The text lies on the heap because the cells point into it: moving the Csv does not move the
  // characters, even of a short string.
  Csv csv{.origin = std::move(origin), .text = std::make_unique<std::string>(std::move(text))};
  Reader reader(csv);
  reader.ReadHeader();
  reader.ReadRows();
  return csv;
}

std::string QuoteCsv(std::string_view text) {
  std::string cell = "\"";
  // Doubles each quote, which ReadQuotedCell() undoes. Commas and line breaks need no more than
  // the enclosing quotes.
  for (const char character : text) cell.append(character == '"' ? 2 : 1, character);
  return cell + '"';
}

}  // namespace host::small
