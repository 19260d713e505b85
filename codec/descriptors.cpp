/*
 * Indexes the messages and enumerations of serialized descriptor sets by full name, nested ones
 * included. Add() parses a set and passes each file to AddFile(), which stores it in files_ and
 * then walks its declarations. The entries in messages_ and enums_ point into the stored files, so
 * a file's old entries go before its content is replaced.
 */
#include "codec/descriptors.h"
#include <fmt/format.h>
#include <climits>
#include "codec/wire.h"

namespace codec {
namespace {

std::string FullName(std::string_view scope, const std::string& name) {
  return scope.empty() ? name : fmt::format("{}.{}", scope, name);
}

/// A field names its type with a dot in front.
template <class Types> const typename Types::mapped_type* Find(const Types& types, std::string_view name) {
  // ".google.protobuf.Any" and "google.protobuf.Any" find the same entry.
  if (name.starts_with('.')) name.remove_prefix(1);
  const auto found = types.find(std::string(name));
  return found == types.end() ? nullptr : &found->second;
}

}  // namespace

const google::protobuf::FieldDescriptorProto* MessageDescriptor::FindField(std::string_view fieldName) const {
  for (const auto& field : proto->field()) {
    if (field.name() == fieldName) return &field;
  }
  return nullptr;
}

std::optional<int32_t> EnumDescriptor::NumberOf(std::string_view valueName) const {
  for (const auto& value : proto->value()) {
    if (value.name() == valueName) return value.number();
  }
  return std::nullopt;
}

std::optional<std::string> EnumDescriptor::NameOf(int64_t number) const {
  for (const auto& value : proto->value()) {
    // Where several names share a number, the first one declared is the answer.
    if (value.number() == number) return value.name();
  }
  return std::nullopt;
}

void Descriptors::Add(std::string_view descriptorSet) {
  google::protobuf::FileDescriptorSet set;
  // ParseFromArray() takes its size as an int, so a larger one must be stopped before it is
  // narrowed.
  if (descriptorSet.size() > INT_MAX || !set.ParseFromArray(descriptorSet.data(), descriptorSet.size())) {
    Refuse("protobuf cannot parse these bytes");
  }
  for (File& file : *set.mutable_file()) AddFile(std::move(file));
}

const MessageDescriptor* Descriptors::FindMessage(std::string_view name) const { return Find(messages_, name); }

const EnumDescriptor* Descriptors::FindEnum(std::string_view name) const { return Find(enums_, name); }

void Descriptors::AddFile(File&& newFile) {
  const auto [place, isFirstVersion] = files_.try_emplace(newFile.name());
  File& file = place->second;
  if (!isFirstVersion) {
    // A file is known by its address, which stays the same because a std::map does not move its
    // nodes.
    const auto isOfThisFile = [&](const auto& entry) { return entry.second.file == &file; };
    std::erase_if(messages_, isOfThisFile);
    std::erase_if(enums_, isOfThisFile);
  }
  // Comes before the indexing, since the entries must point into the stored file and not into
  // `newFile`.
  file = std::move(newFile);
  for (const auto& message : file.message_type()) AddMessage(message, file.package(), file);
  for (const auto& enumeration : file.enum_type()) AddEnum(enumeration, file.package(), file);
}

void Descriptors::AddMessage(const google::protobuf::DescriptorProto& message, std::string_view scope,
                             const File& file) {
  const std::string name = FullName(scope, message.name());
  // A name that is already there, even from another file, now means this message.
  messages_[name] = {.name = name, .file = &file, .proto = &message};
  // The full name becomes the scope: "C" within "a.B" is entered as "a.B.C".
  for (const auto& nested : message.nested_type()) AddMessage(nested, name, file);
  for (const auto& enumeration : message.enum_type()) AddEnum(enumeration, name, file);
}

void Descriptors::AddEnum(const google::protobuf::EnumDescriptorProto& enumeration, std::string_view scope,
                          const File& file) {
  const std::string name = FullName(scope, enumeration.name());
  enums_[name] = {.name = name, .file = &file, .proto = &enumeration};
}

}  // namespace codec
