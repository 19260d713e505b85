/// What the console writes.
#pragma once
#include <iosfwd>
#include <string>
#include <string_view>

namespace demo {

enum class Style { Plain, Faint, Strong, Good, Warning, Error };

class Printer {
 public:
  Printer(std::ostream& output, bool hasColours) : output_(output), hasColours_(hasColours) {}

  /// One line or several.
  void Print(std::string_view text, Style style = Style::Plain);
  /// This is not remembered.
  void PrintAside(std::string_view text, Style style);

  /// What was printed since Forget(), without colours.
  const std::string& Remembered() const { return remembered_; }
  void Forget() { remembered_.clear(); }

 private:
  std::string Styled(std::string_view text, Style style) const;

  std::ostream& output_;
  const bool hasColours_;
  std::string remembered_;
};

}  // namespace demo
