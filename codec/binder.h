/// Pairs the members of structs with the fields of descriptors, by name.
#pragma once
#include <set>
#include "codec/binding.h"
#include "codec/descriptors.h"

namespace codec {

class Binder {
 public:
  /// Ends the life of every binding.
  void AddDescriptorSet(std::string_view bytes);
  const Descriptors& descriptors() const { return descriptors_; }

  /// The binding of a struct to the message of that name, made at the first call. Refuses a name that no descriptor
  /// has, a message of another kind, and a member that cannot hold its field.
  const Binding& Bind(const TypeInfo& type, std::string_view messageName);

  /// About members without a field. Each is handed out once, however often the descriptors are loaded.
  std::vector<std::string> TakeWarnings() { return std::exchange(warnings_, {}); }

 private:
  using FieldProto = google::protobuf::FieldDescriptorProto;
  using Bindings = std::map<std::pair<const TypeInfo*, const MessageDescriptor*>, Binding>;

  const Binding& Build(const TypeInfo& type, const MessageDescriptor& message);
  Field BindMember(const Member& member, const FieldProto& proto, const MessageDescriptor& message);
  void BindMessage(Field& field, const FieldProto& proto);
  void BindEnum(Field& field, const FieldProto& proto) const;
  Shape ShapeOf(const FieldProto& proto) const;
  const MessageDescriptor& RequireMessage(std::string_view name) const;
  void WarnOfMissingFields();

  Descriptors descriptors_;
  Bindings bindings_;
  Bindings drafts_;  // of the Bind() in progress: they point to each other, so they count all together or not at all
  std::set<std::string> warned_;
  std::vector<std::string> warnings_;
};

}  // namespace codec
