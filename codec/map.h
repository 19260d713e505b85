/// The map of a message.
#pragma once
#include <algorithm>
#include <cstddef>
#include <initializer_list>
#include <stdexcept>
#include <utility>
#include <vector>

namespace codec {

/// Not std::pair, with which clang refuses a message that holds a map of its own type.
template <class Key, class Value> struct Item {
  Key first{};
  Value second{};

  bool operator==(const Item& other) const { return first == other.first && second == other.second; }
};

/// Items in the order of their keys, in one piece of memory: the map of a message is small, built once and read often.
/// As with a vector, adding or erasing an item moves the others.
template <class Key, class Value> class Map {
 public:
  using key_type = Key;
  using mapped_type = Value;
  using value_type = Item<Key, Value>;

  Map() = default;
  Map(std::initializer_list<value_type> items) : items_(items) { Settle(); }

  auto begin() const { return items_.begin(); }
  auto end() const { return items_.end(); }
  /// For changing values, never keys.
  auto begin() { return items_.begin(); }
  auto end() { return items_.end(); }
  size_t size() const { return items_.size(); }
  bool empty() const { return items_.empty(); }

  bool contains(const Key& key) const { return find(key) != nullptr; }
  /// Null when there is none.
  const Value* find(const Key& key) const {
    const size_t place = PlaceOf(key);
    return place < size() && items_[place].first == key ? &items_[place].second : nullptr;
  }
  Value* find(const Key& key) { return const_cast<Value*>(std::as_const(*this).find(key)); }
  /// Raises when there is none.
  const Value& at(const Key& key) const {
    if (const Value* value = find(key)) return *value;
    throw std::out_of_range("a message's map lacks the key that was asked for");
  }
  Value& at(const Key& key) { return const_cast<Value&>(std::as_const(*this).at(key)); }
  Value get(const Key& key, Value fallback = {}) const {
    const Value* value = find(key);
    return value ? *value : fallback;
  }

  /// Adds the key when it is not there.
  Value& operator[](const Key& key) {
    if (Value* value = find(key)) return *value;
    return items_.insert(begin() + PlaceOf(key), value_type{key})->second;
  }
  /// False when there was none.
  bool erase(const Key& key) {
    if (!contains(key)) return false;
    items_.erase(begin() + PlaceOf(key));
    return true;
  }
  void clear() { items_.clear(); }

  bool operator==(const Map& other) const { return items_ == other.items_; }  // "= default" needs a complete Value

 private:
  template <class> friend struct Container;  // the decoder appends items as they come, and settles them afterwards

  size_t PlaceOf(const Key& key) const {
    return std::partition_point(begin(), end(), [&](const value_type& item) { return item.first < key; }) - begin();
  }

  /// Sorts the items; of those with the same key the last one stays.
  void Settle() {
    constexpr size_t few = 32;
    if (size() <= few) {
      SortByInsertion();
    } else {
      std::stable_sort(begin(), end(), [](const value_type& a, const value_type& b) { return a.first < b.first; });
    }
    const auto sameKey = [](const value_type& a, const value_type& b) { return a.first == b.first; };
    items_.erase(begin(), std::unique(items_.rbegin(), items_.rend(), sameKey).base());
  }

  /// For a handful of items, std::stable_sort spends most of its time on asking for memory.
  void SortByInsertion() {
    for (auto next = begin(); next != end(); ++next) {
      value_type item = std::move(*next);
      auto place = next;
      for (; place != begin() && item.first < place[-1].first; --place) *place = std::move(place[-1]);
      *place = std::move(item);
    }
  }

  std::vector<value_type> items_;
};

}  // namespace codec
