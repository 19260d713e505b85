/// Through messages of any type.
#pragma once
#include <google/protobuf/descriptor.h>
#include "demo/app/server/messages.h"

namespace demo {

// ListFields gives only what is set: lists with at least one entry and singular fields that are
// present. The vector is taken beforehand, so callers may change the message while they go through
// it.
inline std::vector<const google::protobuf::FieldDescriptor*> FilledFields(const Message& message) {
  std::vector<const google::protobuf::FieldDescriptor*> fields;
  message.GetReflection()->ListFields(message, &fields);
  return fields;
}

/// Visits the message and all messages inside it, the outer ones first.
template <class Whole, class Visit> void ForEachMessage(Whole& message, const Visit& visit) {
  // As the visit comes before the fields are listed, an entry that the visitor removes is not
  // entered any more.
  visit(message);
  const auto* access = message.GetReflection();
  for (const google::protobuf::FieldDescriptor* field : FilledFields(message)) {
    if (!field->message_type()) continue;
    // A map counts as repeated here, so its entries are visited as messages of their own.
    for (int index = 0; index < (field->is_repeated() ? access->FieldSize(message, field) : 1); ++index) {
      if constexpr (std::is_const_v<Whole>) {
        ForEachMessage(field->is_repeated() ? access->GetRepeatedMessage(message, field, index)
                                            : access->GetMessage(message, field),
                       visit);
      } else {
        ForEachMessage(field->is_repeated() ? *access->MutableRepeatedMessage(&message, field, index)
                                            : *access->MutableMessage(&message, field),
                       visit);
      }
    }
  }
}

}  // namespace demo
