/// What the codec knows of a generated struct: its members by name, place and type.
#pragma once
#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace codec {

struct TypeInfo;

/// No time and no quantity that is read lies beyond ± this, so sums of them and products with a price or a unit cannot
/// overflow. In milliseconds it is the year 2248.
inline constexpr int64_t largestQuantity = int64_t{1} << 43;
constexpr int64_t BoundQuantity(int64_t number) { return std::clamp(number, -largestQuantity, largestQuantity); }

struct EnumName {
  std::string_view name;
  int32_t number;
};

enum class Kind : uint8_t {
  Integer,  // int64_t, or a duration that holds one
  Real,     // double
  Bool,     // one byte
  Enum,     // int32_t
  Text,     // std::string
  Message,
};

/// The type of a member, or of the values that it holds.
struct Element {
  Kind kind;
  uint32_t size;
  bool isQuantity = false;                         // an Integer or a Real that is held within largestQuantity
  const TypeInfo& (*message)() = nullptr;          // of a Message; a function, because a type may hold itself
  std::span<const EnumName> (*names)() = nullptr;  // of an Enum
};

/// The elements of a Map are messages with the members `key` and `value`, as on the wire.
enum class Shape : uint8_t { Single, Optional, List, Map };

/// How to reach into a container of which only the address is known.
struct Access {
  // Optional
  void* (*emplace)(void* optional) = nullptr;          // its value, made if absent
  const void* (*get)(const void* optional) = nullptr;  // null when absent
  // List and Map
  void* (*extend)(void* list, size_t count) = nullptr;  // adds that many elements and answers the first of them
  std::span<const char> (*bytes)(const void* list) = nullptr;
  // Map
  void (*settle)(void* map) = nullptr;  // to be called when the elements that `extend` added are filled
};

struct Member {
  std::string_view name;  // as in the schema: without the underscore behind a keyword
  uint32_t offset;
  Shape shape;
  Element element;
  const Access* access;  // null for a Single
};

/// What `CodecType()` of a generated struct answers.
struct TypeInfo {
  std::string_view name;  // as in the schema
  std::span<const Member> members;
  std::string_view file;                                   // that declares it: "common.proto"
  std::string& (*unknownFields)(void* message) = nullptr;  // only where the schema says `keeps_unknown`
};

/// Every generated struct of the program.
inline std::vector<const TypeInfo*>& AllTypes() {
  static std::vector<const TypeInfo*> types;
  return types;
}

}  // namespace codec
