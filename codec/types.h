/// All that the header of a generated struct needs.
#pragma once
#include <chrono>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>
#include "codec/map.h"
#include "codec/player_text.h"
#include "codec/type_info.h"

namespace codec {

/// A message within a message, which may be absent: `if (reply.hero) Use(*reply.hero);`
///
/// Reading through an absent one gives the defaults, so `reply.hero->level` is safe whatever the server sent. `->` and
/// `*` only ever read, and a look never makes it present; to write, say `reply.hero.edit().level = 3`.
template <class Message> class Sub {
 public:
  Sub() = default;
  Sub(std::nullopt_t) {}
  Sub(Message message) : message_(std::move(message)), present_(true) {}

  bool has_value() const { return present_; }
  explicit operator bool() const { return present_; }
  const Message& operator*() const { return message_; }
  const Message* operator->() const { return &message_; }
  operator std::optional<Message>() const { return present_ ? std::optional(message_) : std::nullopt; }

  /// Makes it present, and keeps what it holds.
  Message& edit() {
    present_ = true;
    return message_;
  }
  void reset() { *this = Sub(); }

  bool operator==(const Sub& other) const { return present_ == other.present_ && message_ == other.message_; }

 private:
  Message message_{};
  bool present_ = false;
};

/// A Sub on the heap, for a message that holds its own type. Copies are deep.
template <class Message> class Box {
 public:
  Box() = default;
  Box(std::nullopt_t) {}
  Box(Message message) : message_(std::make_unique<Message>(std::move(message))) {}
  Box(const Box& other) : message_(other ? std::make_unique<Message>(*other) : nullptr) {}
  Box(Box&&) noexcept = default;
  Box& operator=(Box other) noexcept {
    message_.swap(other.message_);
    return *this;
  }

  bool has_value() const { return message_ != nullptr; }
  explicit operator bool() const { return has_value(); }
  const Message& operator*() const {
    static const Message defaults{};
    return message_ ? *message_ : defaults;
  }
  const Message* operator->() const { return &**this; }

  Message& edit() {
    if (!message_) message_ = std::make_unique<Message>();
    return *message_;
  }
  void reset() { message_.reset(); }

  bool operator==(const Box& other) const { return *this && other ? **this == *other : !*this && !other; }

 private:
  std::unique_ptr<Message> message_;
};

/// A field that the schema itself declares as google.protobuf.Any: the wrapper, not opened. Where the schema names a
/// message and only the server's descriptor has an Any, the codec wraps and unwraps by itself.
struct AnyValue {
  std::string type_url{};
  std::string value{};

  bool operator==(const AnyValue&) const = default;
  static const TypeInfo& CodecType();
};

}  // namespace codec
