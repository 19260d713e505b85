/*
 * Folds a flat set of needs into one tree for each layout and prints it with indentation.
 * PrintLayouts walks each need's path through At, which merges names that differ in their final
 * number, and Print writes the result. ListLayouts first gets the needs by playing, either for one
 * window or for the whole game.
 */
#include "demo/app/layouts/list.h"
#include <map>
#include "demo/app/console.h"
#include "demo/app/layouts/names.h"
#include "demo/app/screen.h"
#include "demo/app/words.h"

namespace demo {
namespace {

/// A node, or a skin and the like of one. Those that differ in their number alone are one entry.
struct Entry {
  bool isOwn = false;
  int64_t first = 0, last = 0;
  std::map<std::string, Entry> uses;  // each kind, with the names below it
  std::map<std::string, Entry> below;
};
constexpr char numbered = '#';  // ends their names

// Finds or makes the entry for a name. "slot12" has the stem "slot" and the number 12, so it is
// kept as "slot#". If "slot1" comes next, it finds the same entry and widens the range to 1-12.
// Gaps are not recorded, and what lies below the merged nodes is merged as well.
Entry& At(std::map<std::string, Entry>& entries, const std::string& name) {
  const std::string stem = name.substr(0, name.find_last_not_of("0123456789") + 1);
  const std::optional<int64_t> number = ToInteger(name.substr(stem.size()));
  if (!number) return entries[name];
  const auto [place, isNew] = entries.try_emplace(stem + numbered);
  Entry& entry = place->second;
  entry.first = isNew ? *number : std::min(entry.first, *number);
  entry.last = isNew ? *number : std::max(entry.last, *number);
  return entry;
}

/// "slot1-12*"
std::string ToText(std::string name, const Entry& entry) {
  if (name.ends_with(numbered)) {
    name.pop_back();
    name += std::to_string(entry.first);
    if (entry.last > entry.first) name += fmt::format("-{}", entry.last);
  }
  return name + (entry.isOwn ? "*" : "");
}

void Print(std::ostream& output, const std::string& name, const Entry& node, size_t depth = 0) {
  output << std::string(2 * depth, ' ') << ToText(name, node);
  for (const auto& [kind, uses] : node.uses) {
    std::vector<std::string> names;
    for (const auto& [used, entry] : uses.below) names.push_back(ToText(used, entry));
    // A use without a name, such as a text, leaves a blank behind its kind, which Trim removes.
    output << "  " << Trim(fmt::format("{} {}", ToText(kind, uses), fmt::join(names, ", ")));
  }
  output << '\n';
  for (const auto& [child, entry] : node.below) Print(output, child, entry, depth + 1);
}

}  // namespace

void PrintLayouts(std::ostream& output, const LayoutNeeds& needs, std::string_view word) {
  std::map<std::string, Entry> layouts;
  for (const LayoutNeed& need : needs) {
    if (need.layout.find(word) == need.layout.npos) continue;
    Entry* entry = &layouts[need.layout];
    for (const std::string& name : Split(need.path, '/')) entry = &At(entry->below, name);
    if (!need.kind.empty()) entry = &At(At(entry->uses, need.kind).below, need.name);
    // A use without a name is not marked, as its line in own.txt would be that of the node. Merged
    // names give the same line without their numbers, so a later one does not change the mark.
    if (need.kind.empty() || !need.name.empty()) entry->isOwn = IsOwnName(need);
  }
  for (const auto& [name, layout] : layouts) Print(output, name, layout);
}

void ListLayouts(std::ostream& output, std::string_view word) {
  // A stream without a buffer discards what the console writes, which keeps the listing clean. It
  // must outlive the console.
  std::ostream nowhere(nullptr);
  Console console(nowhere, {.showsWindows = false});
  if (const auto failure = console.Start()) Fail("{}", *failure);
  if (ToInteger(word))
    return PrintLayouts(output, FindLayoutNeeds(console, static_cast<game::WindowId>(WindowNamed(word))));
  PrintLayouts(output, FindLayoutNeeds(console), word);
}

}  // namespace demo
