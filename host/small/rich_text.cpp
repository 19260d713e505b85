/*
 * Measures text with marks in braces and turns it into plain text, without a font: glyph sizes
 * follow from the font size alone. MeasureText() and PlainText() both eat the text from the front
 * through TakeToken(), which tries a mark first and then takes one UTF-8 character. MeasureText()
 * passes the glyphs to a Typesetter, which breaks the lines and adds up their size.
 */
#include "host/small/rich_text.h"
#include <charconv>
#include <filesystem>
#include <utility>

namespace host::small {
namespace {

// `value` is a view into the text that was given, so a token must not outlive it.
struct Token {
  enum class Kind { Character, Picture, FontSize, NewLine, Paint } kind;
  std::string_view value{};
};
using Kind = Token::Kind;

std::optional<Kind> KindOfMark(char letter) {
  switch (letter) {
    case 'T': return Kind::Picture;
    case 'S': return Kind::FontSize;
    // Both of these take no room and leave nothing in the plain text.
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
  // Longer than "{T=", so that text[1] and text[2] exist and something follows them.
  if (text.size() <= valueStart || text[2] != '=') return std::nullopt;
  const auto kind = KindOfMark(text[1]);
  const size_t end = text.find('}');
  // The text is still untouched here, so the caller can read the brace as a character.
  if (!kind || end == std::string_view::npos) return std::nullopt;
  // The three bytes before the value are no '}', so `end` is at least 3 and the length cannot
  // wrap. "{S=24}x" gives the value "24" and leaves "x".
  const Token mark{*kind, text.substr(valueStart, end - valueStart)};
  text.remove_prefix(end + 1);
  return mark;
}

// The text must not be empty. At least one byte is taken, which is what ends the callers' loops.
Token TakeToken(std::string_view& text) {
  if (text.front() == '{') {
    if (const auto mark = TakeMark(text)) return *mark;
  }
  const std::string_view character = TakeCharacter(text);
  return {character.front() == '\n' ? Kind::NewLine : Kind::Character, character};
}

bool IsWide(std::string_view character) {
  constexpr unsigned char firstWideLeadByte = 0xE3;  // from U+3000 on
  // The cast matters where char is signed, as lead bytes would be negative there. "中" starts with
  // 0xE4 and is wide, "é" with 0xC3 and is not.
  return static_cast<unsigned char>(character.front()) >= firstWideLeadByte;
}

/// Fills lines and keeps the size of all of them.
class Typesetter {
 public:
  explicit Typesetter(const TextStyle& style) : style_(style) {}

  void AddSpace(Size space) {
    // Without wrapping at spaces, a space is a glyph like others and belongs to the word.
    if (!style_.wrapsAtSpaces) return Add(space);
    EndWord();
    gap_ += space.width;
  }

  // With a line width of 50, a settled 30, a gap of 10 and a word of 10, another 10 would make 60.
  // The line ends at 30, and the word goes on below with a width of 20. A glyph wider than an
  // empty line is still placed, as there is nothing to move.
  void Add(Size glyph) {
    if (IsFull(glyph) && settled_.width > 0) EndLine(settled_);  // the word moves to the next line
    if (IsFull(glyph) && word_.width > 0) NewLine(0);            // and is cut when it is longer than that
    word_ = {word_.width + glyph.width, std::max(word_.height, glyph.height)};
  }

  /// What follows may go to the next line without what came before.
  void EndWord() {
    if (word_.width == 0) return;
    // The gap counts as part of the line once a word follows it.
    settled_ = {settled_.width + std::exchange(gap_, 0) + word_.width, std::max(settled_.height, word_.height)};
    word_ = {};
  }

  void NewLine(double heightIfEmpty) {
    EndWord();
    // Spaces carry no height, so a line of spaces alone also takes heightIfEmpty.
    EndLine({settled_.width + gap_, settled_.height > 0 ? settled_.height : heightIfEmpty});
  }

  Size Total() const { return total_; }

 private:
  bool IsFull(Size next) const {
    // A line width of 0 or less means no limit, and a line that fits exactly is not full.
    return style_.lineWidth > 0 && settled_.width + gap_ + word_.width + next.width > style_.lineWidth;
  }

  void EndLine(Size line) {
    // Trailing spaces may run over the edge but do not widen the text: 45 and a gap of 10 count as
    // 50 on a line of 50. A glyph that is too wide by itself keeps its width.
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

// The text must not be empty. Bytes of the form 10xxxxxx belong to the character before them; a
// stray one at the front is taken as a character.
std::string_view TakeCharacter(std::string_view& text) {
  const auto continues = [](char byte) { return (static_cast<unsigned char>(byte) & 0xC0) == 0x80; };
  size_t length = 1;
  while (length < text.size() && continues(text[length])) ++length;
  const std::string_view character = text.substr(0, length);
  text.remove_prefix(length);
  return character;
}

Size MeasureText(std::string_view text, const TextStyle& style) {
  // Without this, the closing NewLine() would give empty text the height of one line.
  if (text.empty()) return {};
  Typesetter lines(style);
  double fontSize = style.fontSize;
  while (!text.empty()) {
    const auto [kind, value] = TakeToken(text);
    if (kind == Kind::FontSize) {
      int size = 0;
      std::from_chars(value.data(), value.data() + value.size(), size);
      // A value that is unreadable, zero or negative returns to the style's size, so "{S=}" ends a
      // change of size.
      fontSize = size > 0 ? size : style.fontSize;
    } else if (kind == Kind::NewLine) {
      lines.NewLine(fontSize);
    } else if (kind == Kind::Picture || (kind == Kind::Character && IsWide(value))) {
      // Ending the word on both sides allows a line break before and after a wide glyph or
      // picture.
      lines.EndWord();
      lines.Add({fontSize, fontSize});
      lines.EndWord();
    } else if (kind == Kind::Character) {
      // At size 20 without a line limit, "Hi 中" is 10 + 10 + 10 + 20 = 50 wide and 20 high.
      const Size glyph{fontSize / 2, fontSize};
      value.front() == ' ' ? lines.AddSpace(glyph) : lines.Add(glyph);
    }
  }
  // Ends the last line, so "a\n" at size 20 is two lines and 40 high.
  lines.NewLine(fontSize);
  return lines.Total();
}

std::string PlainText(std::string_view text) {
  std::string plain;
  while (!text.empty()) {
    const auto [kind, value] = TakeToken(text);
    if (kind == Kind::Character) plain += value;
    if (kind == Kind::NewLine) plain += '\n';
    // A picture "icons/gold.png" becomes "[gold]".
    if (kind == Kind::Picture) plain += fmt::format("[{}]", std::filesystem::path(value).stem().string());
  }
  return plain;
}

}  // namespace host::small
