/*
 * Shortens a tree by writing a run of neighbouring lines that count up by one as a single line.
 * ReadLine cuts each line around the number that ends its name; then a scan from the top extends
 * each run as far as it goes.
 */
#include "demo/app/view/numbered_lines.h"
#include "demo/app/words.h"

namespace demo {
namespace {

constexpr size_t fewest = 4;

struct Line {
  std::string text;
  size_t indent;
  std::string name, rest;  // before and after its number
  std::optional<int64_t> number;
};

Line ReadLine(const std::string& text) {
  const size_t indent = text.find_first_not_of(' ');
  const size_t end = std::min(text.find("  ", indent), text.size());
  const size_t digits = text.find_last_not_of("0123456789", end - 1) + 1;
  // "slot3  skin empty" gives the name "slot", the number 3 and the rest "  skin empty". A name
  // that does not end in a digit gives no number.
  return {text, indent, text.substr(0, digits), text.substr(end), ToInteger(text.substr(digits, end - digits))};
}

}  // namespace

std::string JoinNumberedLines(std::string_view tree) {
  std::vector<Line> lines;
  for (const std::string& text : Split(tree, '\n')) lines.push_back(ReadLine(text));
  const auto canJoin = [&](size_t index) {
    const bool hasBelow = index + 1 < lines.size() && lines[index + 1].indent > lines[index].indent;
    return lines[index].number && !hasBelow && lines[index].rest.find('[') == std::string::npos;
  };
  const auto isNext = [&](size_t index) {
    const Line &line = lines[index], &before = lines[index - 1];
    // The line before has passed canJoin itself, so its number is there to read.
    return canJoin(index) && line.name == before.name && line.rest == before.rest && *line.number == *before.number + 1;
  };

  std::string joined;
  for (size_t first = 0, next = 0; first < lines.size(); first = next) {
    for (next = first + 1; canJoin(first) && next < lines.size() && isNext(next);) ++next;
    // With slot1 to slot3 only the first is written now, and the scan goes on from the second.
    if (next - first < fewest) next = first + 1;
    const Line& line = lines[first];
    joined += next == first + 1 ? line.text
                                : fmt::format("{}{}-{}{}", line.name, *line.number, *lines[next - 1].number, line.rest);
    joined += '\n';
  }
  return joined;
}

}  // namespace demo
