/*
 * Decides whether a needed name is in own.txt by turning the need into a line of that file and
 * looking it up. The same lines serve to find names in neither list and entries that no need
 * matches any more.
 */
#include "demo/app/layouts/names.h"
#include "demo/app/folders.h"
#include "demo/app/words.h"

namespace demo {
namespace {

std::set<std::string> ReadLines(const char* file) {
  const std::vector<std::string> lines = Split(ReadFile(DemoDirectory() / "layouts" / file), '\n');
  return {lines.begin(), lines.end()};
}

const std::set<std::string>& OwnNames() {
  // Read at the first call and kept, so a later change to the file goes unnoticed during the run.
  static const std::set<std::string> names = ReadLines("own.txt");
  return names;
}

/// A button's id is one, too.
std::string WithoutNumbers(std::string text) {
  // The parameter is unsigned because isdigit is undefined for negative values, which a plain char
  // can have.
  std::erase_if(text, [](unsigned char letter) { return std::isdigit(letter) || letter == ' '; });
  return text;
}

/// "popup_411.ani/left/tag_anim", and behind that a skin of it. A layout keeps its number, which is that of a window.
std::string OwnLine(const LayoutNeed& need) {
  // The need's kind is not part of the line, so a skin and an animation of one name on one node
  // share an entry.
  std::string line = need.layout;
  for (const std::string& part : {need.path, need.name}) line += (part.empty() ? "" : "/") + WithoutNumbers(part);
  return line;
}

std::string LastName(const LayoutNeed& need) {
  if (!need.name.empty()) return WithoutNumbers(need.name);
  return WithoutNumbers(need.path.empty() ? need.layout : need.path.substr(need.path.rfind('/') + 1));
}

}  // namespace

bool IsOwnName(const LayoutNeed& need) { return OwnNames().contains(OwnLine(need)); }

std::set<std::string> FindNewNames(const LayoutNeeds& needs) {
  const std::set<std::string> names = ReadLines("game.txt");
  std::set<std::string> found;
  for (const LayoutNeed& need : needs) {
    const std::string name = LastName(need);
    // A name of digits alone is empty by now and counts as neither new nor known.
    if (!name.empty() && !names.contains(name) && !IsOwnName(need)) found.insert(OwnLine(need));
  }
  return found;
}

std::set<std::string> FindUnusedNames(const LayoutNeeds& needs) {
  std::set<std::string> names = OwnNames();
  for (const LayoutNeed& need : needs) names.erase(OwnLine(need));
  return names;
}

}  // namespace demo
