/// Makes a struct's TypeInfo from the C++ types of its members. For generated .cc files.
#pragma once
#include <cstddef>
#include <type_traits>
#include "codec/types.h"

// A struct that holds the standard library's containers need not have "standard layout"; it has offsets all the same.
#pragma GCC diagnostic ignored "-Winvalid-offsetof"

namespace codec {

// Builds constexpr tables from which code that knows only a struct's address can find, read and
// fill its members. DescribeMember() takes the shape and the access functions from the Container
// specialization that fits the member's type, and the kind and size from DescribeElement(). For a
// map the element is an item, which ItemType() describes with DescribeMember() again. That circle
// is why this function is declared ahead of its body.
template <class Value, bool isQuantity> constexpr Element DescribeElement();

/// The shape of a member of this type, its elements, and the access to them.
template <class Type> struct Container {
  using Value = Type;
  static constexpr Shape shape = Shape::Single;
};

template <class Type, bool isQuantity = false> constexpr Member DescribeMember(std::string_view name, size_t offset) {
  using Traits = Container<Type>;
  // `Value` is the type within the container, so the element of an optional or a list describes
  // what it holds.
  Member member{name, static_cast<uint32_t>(offset), Traits::shape,
                DescribeElement<typename Traits::Value, isQuantity>(), nullptr};
  // The general Container has no `access`, so its name may only be compiled for the other shapes.
  if constexpr (Traits::shape != Shape::Single) member.access = &Traits::access;
  return member;
}

template <class Message> std::string& UnknownFieldsOf(void* message) {
  return static_cast<Message*>(message)->unknownFields;
}

/// A variable of this type enters the structs of one file into AllTypes().
struct Registration {
  Registration(std::initializer_list<const TypeInfo*> types) { AllTypes().insert(AllTypes().end(), types); }
};

// Optional members

template <class Holder> const void* ValueOrNull(const void* address) {
  // The address points at the value within the holder, not at a copy, so it lasts no longer than
  // the value does.
  const auto& holder = *static_cast<const Holder*>(address);
  return holder ? &*holder : nullptr;
}

template <class Type> struct Container<std::optional<Type>> {
  using Value = Type;
  static constexpr Shape shape = Shape::Optional;
  static void* Emplace(void* address) {
    auto& optional = *static_cast<std::optional<Value>*>(address);
    // A value that is already there is kept as it is, not reset.
    return optional ? &*optional : &optional.emplace();
  }
  static constexpr Access access{.emplace = Emplace, .get = ValueOrNull<std::optional<Value>>};
};

template <class Holder, class Message> struct MessageHolder {
  using Value = Message;
  static constexpr Shape shape = Shape::Optional;
  static void* Emplace(void* holder) { return &static_cast<Holder*>(holder)->edit(); }
  static constexpr Access access{.emplace = Emplace, .get = ValueOrNull<Holder>};
};
template <class Message> struct Container<Sub<Message>> : MessageHolder<Sub<Message>, Message> {};
template <class Message> struct Container<Box<Message>> : MessageHolder<Box<Message>, Message> {};

// Lists and maps

template <class Type> struct Container<std::vector<Type>> {
  static_assert(!std::is_same_v<Type, bool>, "elements need addresses: a list of bool is a std::vector<uint8_t>");
  using Value = Type;
  static constexpr Shape shape = Shape::List;
  static void* Extend(void* address, size_t count) {
    auto& list = *static_cast<std::vector<Value>*>(address);
    // The new elements are value-initialized. Resizing may move the list, which makes addresses
    // from earlier calls invalid. With 3 elements and a count of 2 the list grows to 5, and the
    // answer is the address of element 3.
    list.resize(list.size() + count);
    return list.data() + list.size() - count;
  }
  static std::span<const char> Bytes(const void* address) {
    const auto& list = *static_cast<const std::vector<Value>*>(address);
    // Counts bytes, not elements: three int64_t make 24. Whoever walks them steps by the element's
    // size.
    return {reinterpret_cast<const char*>(list.data()), list.size() * sizeof(Value)};
  }
  static constexpr Access access{.extend = Extend, .bytes = Bytes};
};

template <class Key, class Mapped> struct Container<Map<Key, Mapped>> {
  using Type = Map<Key, Mapped>;
  using Value = Item<Key, Mapped>;
  using Items = Container<std::vector<Value>>;
  static constexpr Shape shape = Shape::Map;
  static void* Extend(void* map, size_t count) { return Items::Extend(&static_cast<Type*>(map)->items_, count); }
  static std::span<const char> Bytes(const void* map) { return Items::Bytes(&static_cast<const Type*>(map)->items_); }
  // Extend() appends without regard to keys, while the map's lookups search by order. So this must
  // run after the last Extend() and before the map is used.
  static void Settle(void* map) { static_cast<Type*>(map)->Settle(); }
  static constexpr Access access{.extend = Extend, .bytes = Bytes, .settle = Settle};
};

// Elements

/// A mark on a map is for its values: a key is an id.
template <class MapItem, bool isQuantity> const TypeInfo& ItemType() {
  // Static, because `type` keeps only a view of this array and is handed out by reference.
  static constexpr Member members[]{
      DescribeMember<decltype(MapItem::first)>("key", offsetof(MapItem, first)),
      DescribeMember<decltype(MapItem::second), isQuantity>("value", offsetof(MapItem, second))};
  static constexpr TypeInfo type{.name = "map item", .members = members};
  return type;
}

template <class Value, bool isQuantity> constexpr Element DescribeElement() {
  constexpr uint32_t size = sizeof(Value);
  if constexpr (std::is_same_v<Value, int64_t> || std::is_same_v<Value, std::chrono::milliseconds> ||
                std::is_same_v<Value, std::chrono::seconds>) {
    static_assert(size == sizeof(int64_t));
    // Durations count as quantities even without the mark; a plain int64_t does so only with it.
    return {Kind::Integer, size, isQuantity || !std::is_same_v<Value, int64_t>};
  } else if constexpr (std::is_same_v<Value, double>) {
    return {Kind::Real, size, isQuantity};
  } else if constexpr (std::is_same_v<Value, bool> || std::is_same_v<Value, uint8_t>) {
    return {Kind::Bool, size};
  } else if constexpr (std::is_enum_v<Value>) {
    // The value passed serves only to choose the overload of CodecNames() by its type.
    return {.kind = Kind::Enum, .size = size, .names = [] { return CodecNames(Value{}); }};
  } else if constexpr (std::is_same_v<Value, std::string> || std::is_same_v<Value, PlayerText>) {
    return {Kind::Text, size};
  } else if constexpr (requires { Value::CodecType(); }) {
    // Stores the function, not its result, so a message can hold its own type without needing its
    // own finished table.
    return {.kind = Kind::Message, .size = size, .message = Value::CodecType};
  } else {
    // What is left must be a map's item. Any other type, such as int32_t, fails to compile in
    // ItemType(), since it has no `first`.
    return {.kind = Kind::Message, .size = size, .message = ItemType<Value, isQuantity>};
  }
}

}  // namespace codec
