/// The messages and enumerations of the loaded descriptor sets, by their full names.
#pragma once
#include <google/protobuf/descriptor.pb.h>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>

namespace codec {

struct MessageDescriptor {
  std::string name;  // "google.protobuf.Any"
  const google::protobuf::FileDescriptorProto* file;
  const google::protobuf::DescriptorProto* proto;

  bool IsProto3() const { return file->syntax() == "proto3"; }
  bool IsMapItem() const { return proto->options().map_entry(); }
  const google::protobuf::FieldDescriptorProto* FindField(std::string_view fieldName) const;
};

struct EnumDescriptor {
  std::string name;
  const google::protobuf::FileDescriptorProto* file;
  const google::protobuf::EnumDescriptorProto* proto;

  std::optional<int32_t> NumberOf(std::string_view valueName) const;
  std::optional<std::string> NameOf(int64_t number) const;
};

/// Not protobuf's DescriptorPool, which cannot replace a file and refuses a whole one for an import that is missing or
/// a name that another has too. Here sets come in any order and any number of times, and the latest word counts.
class Descriptors {
 public:
  /// Refuses bytes that are no descriptor set, and is then unchanged.
  void Add(std::string_view descriptorSet);

  /// Null when there is none. Good until the next Add().
  const MessageDescriptor* FindMessage(std::string_view name) const;
  const EnumDescriptor* FindEnum(std::string_view name) const;

 private:
  using File = google::protobuf::FileDescriptorProto;

  void AddFile(File&& newFile);
  void AddMessage(const google::protobuf::DescriptorProto& message, std::string_view scope, const File& file);
  void AddEnum(const google::protobuf::EnumDescriptorProto& enumeration, std::string_view scope, const File& file);

  std::map<std::string, File> files_;  // what the others point into
  std::unordered_map<std::string, MessageDescriptor> messages_;
  std::unordered_map<std::string, EnumDescriptor> enums_;
};

}  // namespace codec
