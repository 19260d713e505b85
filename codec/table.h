// What the codec and the table rows know of a struct: its members by name, place and type.
// Only generated .cc files and the codec itself include this.
#pragma once
#include <cstddef>
#include <type_traits>
#include "codec/types.h"
namespace codec {
enum class Kind : uint8_t { Integer, Real, Bool, Enum, Text, Message };
enum class Shape : uint8_t { Single, Optional, List, Map };

struct EnumName {
  std::string_view name;
  int32_t number;
};

// The type of a member, or of the elements that it holds.
struct Element {
  Kind kind;
  uint32_t size;
  const TypeInfo& (*message)() = nullptr;
  std::span<const EnumName> (*names)() = nullptr;
};

// How to reach into a container of which only the address is known.
struct Access {
  void* (*emplace)(void* optional) = nullptr;           // its value, made if absent
  const void* (*get)(const void* optional) = nullptr;   // null when absent
  void* (*extend)(void* list, size_t count) = nullptr;  // adds that many; the first new one
  std::span<const char> (*bytes)(const void* list) = nullptr;
  void (*settle)(void* map) = nullptr;                  // after its entries were read in any order
};

struct Member {
  std::string_view name;
  uint32_t offset;
  Shape shape;
  Element element;
  const Access* access;
};

struct TypeInfo {
  std::string_view name;  // as in the schema
  std::span<const Member> members;
  std::string& (*unknown_fields)(void* message) = nullptr;  // only where the schema says keeps_unknown
};

inline std::vector<const TypeInfo*>& all_types() {  // every generated struct, for tests
  static std::vector<const TypeInfo*> types;
  return types;
}

template <class T> constexpr Element element() {
  if constexpr (std::is_same_v<T, bool> || std::is_same_v<T, uint8_t>) return {Kind::Bool, 1};
  else if constexpr (std::is_same_v<T, int64_t> || requires { typename T::period; }) return {Kind::Integer, 8};  // a duration is one, too
  else if constexpr (std::is_same_v<T, double>) return {Kind::Real, 8};
  else if constexpr (std::is_enum_v<T>) return {Kind::Enum, 4, nullptr, &EnumNames<T>::names};
  else if constexpr (std::is_same_v<T, std::string>) return {Kind::Text, sizeof(T)};
  else return {Kind::Message, sizeof(T), &TypeOf<T>::get};
}

template <class T> inline constexpr Access optional_access{
    .emplace = [](void* optional) -> void* { auto& value = *static_cast<T*>(optional); return value ? &*value : &value.emplace(); },
    .get = [](const void* optional) -> const void* { auto& value = *static_cast<const T*>(optional); return value ? &*value : nullptr; }};

template <class T> void* extend(std::vector<T>& list, size_t count) {
  size_t old = list.size();
  if (old && list.capacity() - old < count) list.reserve(std::max(old * 2, old + count));  // many short runs stay cheap
  list.resize(old + count);
  return list.data() + old;
}
template <class T> std::span<const char> bytes(const std::vector<T>& list) {
  return {reinterpret_cast<const char*>(list.data()), list.size() * sizeof(T)};
}
template <class T> inline constexpr Access list_access{
    .extend = [](void* list, size_t count) { return extend(*static_cast<std::vector<T>*>(list), count); },
    .bytes = [](const void* list) { return bytes(*static_cast<const std::vector<T>*>(list)); }};
template <class K, class V> inline constexpr Access map_access{
    .extend = [](void* map, size_t count) { return extend(static_cast<Map<K, V>*>(map)->items, count); },
    .bytes = [](const void* map) { return bytes(static_cast<const Map<K, V>*>(map)->items); },
    .settle = [](void* map) { static_cast<Map<K, V>*>(map)->settle(); }};

// On the wire a map is a list of messages with the fields `key` and `value`, so its items get a table like any struct.
template <class K, class V> struct TypeOf<Item<K, V>> {
  static const TypeInfo& get();
};

template <class T> struct Describe {
  static constexpr Member member(std::string_view name, uint32_t offset) { return {name, offset, Shape::Single, element<T>(), nullptr}; }
};
template <class T, class Value> struct DescribeOptional {
  static constexpr Member member(std::string_view name, uint32_t offset) { return {name, offset, Shape::Optional, element<Value>(), &optional_access<T>}; }
};
template <class T> struct Describe<std::optional<T>> : DescribeOptional<std::optional<T>, T> {};
template <class T> struct Describe<Sub<T>> : DescribeOptional<Sub<T>, T> {};
template <class T> struct Describe<Box<T>> : DescribeOptional<Box<T>, T> {};
template <class T> struct Describe<std::vector<T>> {
  static_assert(!std::is_same_v<T, bool>, "a list of bool is a std::vector<uint8_t>: its elements need addresses");
  static constexpr Member member(std::string_view name, uint32_t offset) { return {name, offset, Shape::List, element<T>(), &list_access<T>}; }
};
template <class K, class V> struct Describe<Map<K, V>> {
  static constexpr Member member(std::string_view name, uint32_t offset) { return {name, offset, Shape::Map, element<Item<K, V>>(), &map_access<K, V>}; }
};
template <class T> constexpr Member member(std::string_view name, size_t offset) { return Describe<T>::member(name, static_cast<uint32_t>(offset)); }

template <class K, class V> const TypeInfo& TypeOf<Item<K, V>>::get() {
  using T = Item<K, V>;
  static constexpr Member members[]{member<K>("key", offsetof(T, first)), member<V>("value", offsetof(T, second))};
  static constexpr TypeInfo type{"", members};
  return type;
}

template <class T> std::string& unknown_fields(void* message) { return static_cast<T*>(message)->unknown_fields; }
}  // namespace codec
