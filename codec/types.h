// What a message struct's header needs: nothing but containers and one forward declaration.
#pragma once
#include <algorithm>
#include <chrono>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <vector>
namespace codec {
struct TypeInfo;
struct EnumName;
template <class E> struct EnumNames;  // names(): each enumeration's, by the generator

// How a struct's table is found. Map items have a case of their own, in table.h.
template <class T> struct TypeOf {
  static const TypeInfo& get() { return T::CodecType(); }
};

// A sorted vector of pairs: the map of a reply is read often, built once, and small.
// (A plain struct, not std::pair: a map of a message that holds itself doesn't compile with pair on clang.)
template <class K, class V> struct Item {
  K first{};
  V second{};
  bool operator==(const Item& other) const { return first == other.first && second == other.second; }
};
template <class K, class V> struct Map {
  std::vector<Item<K, V>> items;
  auto begin() const { return items.begin(); }
  auto end() const { return items.end(); }
  size_t size() const { return items.size(); }
  bool empty() const { return items.empty(); }
  V& operator[](const K& key) {
    auto place = items.begin() + (lower_bound(key) - items.begin());
    if (place == items.end() || key < place->first) place = items.insert(place, Item<K, V>{key});
    return place->second;
  }
  const V* find(const K& key) const {  // null when there is none
    auto place = lower_bound(key);
    return place != items.end() && place->first == key ? &place->second : nullptr;
  }
  // Sorts items that were added in any order; the last one of a key counts.
  void settle() {
    if (items.size() > 32) std::stable_sort(items.begin(), items.end(), [](auto& a, auto& b) { return a.first < b.first; });
    else sort_few();
    auto same = [](auto& a, auto& b) { return a.first == b.first; };
    items.erase(items.begin(), std::unique(items.rbegin(), items.rend(), same).base());
  }
  bool operator==(const Map& other) const { return items == other.items; }  // "= default" needs V complete on clang

 private:
  void sort_few() {  // as most maps have; std::stable_sort would ask for memory
    for (auto next = items.begin(); next != items.end(); ++next) {
      auto item = std::move(*next);
      auto place = next;
      for (; place != items.begin() && item.first < place[-1].first; --place) *place = std::move(place[-1]);
      *place = std::move(item);
    }
  }
  auto lower_bound(const K& key) const {
    return std::lower_bound(items.begin(), items.end(), key, [](auto& item, auto& k) { return item.first < k; });
  }
};

// An optional that may hold its own enclosing type.
template <class T> class Box {
  std::unique_ptr<T> value;

 public:
  Box() = default;
  Box(T content) : value(std::make_unique<T>(std::move(content))) {}
  Box(const Box& other) : value(other.value ? std::make_unique<T>(*other.value) : nullptr) {}
  Box(Box&&) noexcept = default;
  Box& operator=(Box other) noexcept {
    value = std::move(other.value);
    return *this;
  }
  explicit operator bool() const { return value != nullptr; }
  T& emplace() { return *(value = std::make_unique<T>()); }
  T& operator*() const { return *value; }
  T* operator->() const { return value.get(); }
};

// A sub-message that may be absent: reading through it then gives the defaults, never undefined behaviour.
template <class T> struct Sub : std::optional<T> {
  using std::optional<T>::optional;
  using std::optional<T>::operator->;
  const T* operator->() const {
    static const T none{};
    return this->has_value() ? &**this : &none;
  }
};

// An Any whose type the struct doesn't fix: unwrap it later with Codec::decode_as(type, value, ...).
struct AnyValue {
  std::string type_url, value;
  static const TypeInfo& CodecType();
};
}  // namespace codec
