/// Messages as the stand-in server makes and reads them. It uses protobuf's own reflection, not the game's codec, so
/// the two check each other.
#pragma once
#include <google/protobuf/message.h>
#include <chrono>
#include <memory>
#include <nlohmann/json.hpp>

namespace demo {

using Json = nlohmann::ordered_json;
using Message = google::protobuf::Message;
using MessageType = google::protobuf::Descriptor;

/// Null when the schema has none of the name.
const MessageType* FindMessageType(const std::string& name);
/// The numbers of all that the server may send by itself, rising.
const std::vector<int64_t>& ServerMessageIds();
std::unique_ptr<Message> NewMessage(const MessageType& type);
/// By the schema's mark.
bool IsWrittenByPlayer(const google::protobuf::FieldDescriptor& field);
/// The first sentence of its comment in the schema.
std::string PurposeOf(const MessageType& type);

/// With comments. An error begins with `path`.
Json ParseJson(std::string_view text, const std::string& path);

/// What the values that begin with "$" are taken from.
struct Variables {
  const Message* request = nullptr;  // null for a message that the server sends by itself
  int64_t playerId = 0;
  std::chrono::milliseconds now{0}, start{0};
};
/// A mistake raises an error that names the field, starting from `path`.
std::unique_ptr<Message> MessageFromJson(const MessageType& type, const Json& fields, const Variables& variables,
                                         const std::string& path);

/// Into a google.protobuf.Any, and out of one.
std::string Wrap(const Message& message);
std::unique_ptr<Message> Unwrap(const std::string& bytes);

/// On one line, without the fields that are empty: `heroId: 7 count: 2`.
std::string DescribeFields(const Message& message);

}  // namespace demo
