/*
 * Merges messages so that list entries with the same id become one instead of standing side by
 * side. Merge descends into submessages and lists, pairs their entries through FindOrAddEntry, and
 * leaves plain fields and maps to MergeFrom. Change hands the JSON down along with the message
 * made from it, because the message alone does not show a written 0.
 */
#include "demo/app/server/changes.h"
#include <google/protobuf/util/message_differencer.h>

namespace demo {
namespace {

using Field = google::protobuf::FieldDescriptor;

// The id is the field declared first, whatever its name. A new entry is blank until the caller
// merges the wanted one into it, id included.
Message& FindOrAddEntry(Message& message, const Field* list, const Message& wanted) {
  const auto& reflection = *message.GetReflection();
  const std::vector ids = {wanted.GetDescriptor()->field(0)};
  google::protobuf::util::MessageDifferencer byId;
  for (int place = 0; place < reflection.FieldSize(message, list); ++place) {
    Message* entry = reflection.MutableRepeatedMessage(&message, list, place);
    if (byId.CompareWithFields(*entry, wanted, ids, ids)) return *entry;
  }
  return *reflection.AddMessage(&message, list);
}

/// `written` is the JSON of `added`, and tells a 0 from nothing.
void Merge(Message& into, const Message& added, const Json* written) {
  const auto& reflection = *into.GetReflection();
  if (written) {
    for (const auto& [name, value] : written->items()) {
      const Field* field = into.GetDescriptor()->FindFieldByName(name);
      // Plain fields, lists of plain values and maps are emptied before the merge, so [1, 2]
      // replaces [3] instead of following it. Messages and lists of messages are emptied only if
      // written as {} or [].
      if (field && (!field->message_type() || field->is_map() || value.empty())) reflection.ClearField(&into, field);
    }
  }
  // Holds what MergeFrom is to do at the end. Fields merged by recursion are cleared from it, or
  // their list entries would be added a second time.
  const auto rest = std::unique_ptr<Message>(added.New());
  rest->CopyFrom(added);
  std::vector<const Field*> fields;
  reflection.ListFields(added, &fields);
  for (const Field* field : fields) {
    if (!field->message_type() || field->is_map()) continue;
    const Json* value = written && written->contains(field->name()) ? &written->at(field->name()) : nullptr;
    if (!field->is_repeated())
      Merge(*reflection.MutableMessage(&into, field), reflection.GetMessage(added, field), value);
    for (int index = 0; field->is_repeated() && index < reflection.FieldSize(added, field); ++index) {
      const Message& entry = reflection.GetRepeatedMessage(added, field, index);
      // The message was made from this JSON, so an entry and its text have the same index.
      Merge(FindOrAddEntry(into, field, entry), entry, value ? &value->at(static_cast<size_t>(index)) : nullptr);
    }
    reflection.ClearField(rest.get(), field);
  }
  into.MergeFrom(*rest);
}

}  // namespace

void MergeById(Message& into, const Message& added) { Merge(into, added, nullptr); }

void Change(Message& message, const Json& fields, const Variables& variables, const std::string& path) {
  Merge(message, *MessageFromJson(*message.GetDescriptor(), fields, variables, path), &fields);
}

}  // namespace demo
