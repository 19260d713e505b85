#include "codec/binding.h"
#include <fmt/format.h>
#include <algorithm>
#include <charconv>
#include "codec/descriptors.h"

namespace codec {

EnumNumbers::EnumNumbers(std::span<const EnumName> names, const EnumDescriptor& descriptor) : descriptor_(descriptor) {
  std::vector<int32_t> paired;
  for (const auto& [name, number] : names) {
    if (const std::optional<int32_t> onWire = descriptor.NumberOf(name)) {
      fromWire_.emplace(*onWire, number);
      toWire_.emplace(number, *onWire);
      paired.push_back(number);
    }
  }
  // The other side may use the number of one of our values for a value that we do not name. That must not pass for
  // ours: it gets a number that no value has, and its own one on the way back.
  int32_t unused = INT32_MIN;
  for (const int32_t number : paired) {
    if (fromWire_.emplace(number, unused).second) toWire_.emplace(unused++, number);
  }
}

bool EnumNumbers::Differ() const {
  return std::ranges::any_of(toWire_, [](const auto& numbers) { return numbers.first != numbers.second; });
}

int32_t EnumNumbers::FromWire(int32_t number) const {
  const auto found = fromWire_.find(number);
  return found == fromWire_.end() ? number : found->second;
}

int32_t EnumNumbers::ToWire(int32_t number) const {
  if (const auto found = toWire_.find(number); found != toWire_.end()) return found->second;
  const bool isUnset = number == 0;  // a "…_NONE" that only the schema has
  if (!isUnset && fromWire_.contains(number)) {
    Refuse(fmt::format("{} lacks our value {} and gives its number to another", descriptor_.name, number));
  }
  return number;
}

std::string EnumNumbers::NameFromWire(int32_t number) const {
  return descriptor_.NameOf(number).value_or(std::to_string(number));
}

int32_t EnumNumbers::NameToWire(std::string_view name) const {
  if (name.empty()) return 0;
  if (const std::optional<int32_t> number = descriptor_.NumberOf(name)) return *number;
  int32_t number = 0;
  const char* const end = name.data() + name.size();
  if (const auto [stop, error] = std::from_chars(name.data(), end, number); error != std::errc() || stop != end) {
    Refuse(fmt::format("{} has no value \"{}\"", descriptor_.name, name));
  }
  return number;
}

const Field* Binding::Find(uint32_t tag) const {
  const auto isBefore = [&](const Field& field) { return NumberOf(field.tag) < NumberOf(tag); };
  const Field& field = *std::partition_point(fields.begin(), fields.end() - 1, isBefore);
  if (NumberOf(field.tag) != NumberOf(tag) || field.coding == Coding::None) return nullptr;
  // A list of numbers may come packed or not, whatever the descriptor says.
  const bool fits = WireTypeOf(tag) == field.wireType || (field.shape == Shape::List && field.IsPackedBy(tag));
  return fits ? &field : nullptr;
}

}  // namespace codec
