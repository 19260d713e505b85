/*
 * Reads label texts with marks in braces and gives either their size or their plain characters.
 * TakeToken cuts one token at a time off the front of the text, and both MeasureText and PlainText
 * loop over it until nothing is left, so they agree on what is a mark. MeasureText hands the size
 * of each glyph to a Typesetter, which breaks the lines and adds them up.
 */
#include "host/small/screen/rich_text.h"
#include <charconv>
#include <filesystem>
#include <utility>
#include "host/utf8.h"

namespace host::small {
namespace {

// The value is a view into the text being read and lives no longer than that text.
struct Token {
  enum class Kind { Letter, WideLetter, Space, Picture, FontSize, NewLine, Paint } kind;
  std::string_view value{};
};
using Kind = Token::Kind;

// One bound decides: é (U+00E9) is a letter, 中 (U+4E2D) a wide one.
Kind KindOfCharacter(char32_t character) {
  constexpr char32_t firstEastAsian = 0x2E80;
  if (character == '\n') return Kind::NewLine;
  if (character == ' ') return Kind::Space;
  return character >= firstEastAsian ? Kind::WideLetter : Kind::Letter;
}

std::optional<Kind> KindOfMark(char letter) {
  switch (letter) {
    case 'T': return Kind::Picture;
    case 'S': return Kind::FontSize;
    case 'C':
    case 'W': return Kind::Paint;
    default: return std::nullopt;
  }
}

/// Braces that make no mark are characters.
std::optional<Token> TakeMark(std::string_view& text) {
  constexpr std::string_view newLine = "{N}";
  constexpr size_t valueStart = std::string_view("{T=").size();
  if (text.starts_with(newLine)) {
    text.remove_prefix(newLine.size());
    return Token{Kind::NewLine};
  }
  // The check of the length comes first, as the next characters are read by index. Wherever this
  // function gives nothing, the text is untouched and TakeToken reads the brace as a character.
  if (text.size() <= valueStart || text[2] != '=') return std::nullopt;
  const auto kind = KindOfMark(text[1]);
  const size_t end = text.find('}');
  if (!kind || end == std::string_view::npos) return std::nullopt;
  // For "{S=20}ab" the brace is found at 5, so the value is the 2 characters from 3, "20", and
  // "ab" remains.
  const Token mark{*kind, text.substr(valueStart, end - valueStart)};
  text.remove_prefix(end + 1);
  return mark;
}

// The text must not be empty.
Token TakeToken(std::string_view& text) {
  if (text.front() == '{') {
    if (const auto mark = TakeMark(text)) return *mark;
  }
  const std::string_view before = text;
  const Kind kind = KindOfCharacter(utf8::TakeCharacter(text));
  // What was taken is found from the change in length, as one character may be several bytes.
  return {kind, before.substr(0, before.size() - text.size())};
}

// Reads the leading digits, so "20px" gives 20. No digits, a number too large for an int, zero or
// less give nothing, and the caller returns to the font size of the style.
std::optional<double> ParseFontSize(std::string_view value) {
  int size = 0;
  std::from_chars(value.data(), value.data() + value.size(), size);
  return size > 0 ? std::optional<double>(size) : std::nullopt;
}

/// Fills lines and keeps the size of all of them.
class Typesetter {
 public:
  explicit Typesetter(const TextStyle& style) : style_(style) {}

  // Without wrapping at spaces, a space is just another glyph of the word. Otherwise it waits in
  // gap_ until a word follows.
  void AddSpace(Size space) {
    if (!style_.wrapsAtSpaces) return Add(space);
    EndWord();
    gap_ += space.width;
  }

  /// A line may break before and after it.
  void AddAlone(Size glyph) {
    EndWord();
    Add(glyph);
    EndWord();
  }

  // With a line width of 100, 60 settled, a gap of 10 and a word of 20, a glyph of 20 would reach
  // 110. The line ends at 60 without the gap, and the word goes on to 40 on the next.
  void Add(Size glyph) {
    if (IsFull(glyph) && settled_.width > 0) EndLine(settled_);  // the word moves to the next line
    if (IsFull(glyph) && word_.width > 0) NewLine(0);            // and is cut when it is longer than that
    word_ = {word_.width + glyph.width, std::max(word_.height, glyph.height)};
  }

  void NewLine(double heightIfEmpty) {
    EndWord();
    // Spaces at the end count here, unlike at a break made by Add.
    EndLine({settled_.width + gap_, settled_.height > 0 ? settled_.height : heightIfEmpty});
  }

  Size Total() const { return total_; }

 private:
  /// What follows may go to the next line without what came before.
  void EndWord() {
    if (word_.width == 0) return;
    settled_ = {settled_.width + std::exchange(gap_, 0) + word_.width, std::max(settled_.height, word_.height)};
    word_ = {};
  }

  bool IsFull(Size next) const {
    return style_.lineWidth > 0 && settled_.width + gap_ + word_.width + next.width > style_.lineWidth;
  }

  // Leaves word_ alone, so an unfinished word carries over to the next line. Only a line with a
  // gap is cut to the line width; a single glyph wider than the line keeps its width.
  void EndLine(Size line) {
    const double width = style_.lineWidth > 0 && gap_ > 0 ? std::min(line.width, style_.lineWidth) : line.width;
    total_ = {std::max(total_.width, width), total_.height + line.height};
    settled_ = {};
    gap_ = 0;
  }

  TextStyle style_;
  Size total_;
  // The current line: what stays on it for sure, spaces, and the word that is being written.
  Size settled_;
  double gap_ = 0;
  Size word_;
};

}  // namespace

Size MeasureText(std::string_view text, const TextStyle& style) {
  if (text.empty()) return {};
  Typesetter lines(style);
  double fontSize = style.fontSize;
  while (!text.empty()) {
    const auto [kind, value] = TakeToken(text);
    switch (kind) {
      case Kind::Letter: lines.Add({fontSize / 2, fontSize}); break;
      case Kind::Space: lines.AddSpace({fontSize / 2, fontSize}); break;
      case Kind::WideLetter:
      case Kind::Picture: lines.AddAlone({fontSize, fontSize}); break;
      case Kind::NewLine: lines.NewLine(fontSize); break;
      case Kind::FontSize: fontSize = ParseFontSize(value).value_or(style.fontSize); break;
      case Kind::Paint: break;
    }
  }
  // Ends the last line, which no mark closes. At font size 20, "a\n" is thus 40 high: the line of
  // "a" and an empty one.
  lines.NewLine(fontSize);
  return lines.Total();
}

std::string PlainText(std::string_view text) {
  std::string plain;
  while (!text.empty()) {
    const auto [kind, value] = TakeToken(text);
    if (kind == Kind::Letter || kind == Kind::WideLetter || kind == Kind::Space) plain += value;
    if (kind == Kind::NewLine) plain += '\n';
    if (kind == Kind::Picture) plain += fmt::format("[{}]", std::filesystem::path(value).stem().string());
  }
  return plain;
}

}  // namespace host::small
