/*
 * Writes styled text to the console and remembers part of it without the styling: Print adds to
 * what is remembered and then goes through PrintAside, which does the output for both.
 */
#include "demo/app/view/printer.h"
#include <fmt/color.h>
#include <ostream>

namespace demo {
namespace {

fmt::text_style LookOf(Style style) {
  switch (style) {
    case Style::Plain: break;
    case Style::Faint: return fmt::emphasis::faint;
    case Style::Strong: return fmt::emphasis::bold;
    case Style::Good: return fg(fmt::terminal_color::green);
    case Style::Warning: return fg(fmt::terminal_color::yellow);
    case Style::Error: return fg(fmt::terminal_color::red) | fmt::emphasis::bold;
  }
  return {};
}

}  // namespace

void Printer::Print(std::string_view text, Style style) {
  remembered_.append(text).push_back('\n');
  PrintAside(text, style);
}

void Printer::PrintAside(std::string_view text, Style style) {
  // std::endl ends the line below, so a tree that brings its own line end leaves no empty line
  // behind.
  if (text.ends_with('\n')) text.remove_suffix(1);
  output_ << Styled(text, style) << std::endl;
}

std::string Printer::Styled(std::string_view text, Style style) const {
  return hasColours_ ? fmt::format(LookOf(style), "{}", text) : std::string(text);
}

}  // namespace demo
