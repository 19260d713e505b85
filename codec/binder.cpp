/*
 * Matches the descriptions of C++ structs with protobuf descriptors, and keeps for each pair of
 * type and message a Binding that says where every field lies and how it is coded. Bind starts the
 * work, Build goes through the members, and BindMember returns to Build for nested messages. New
 * bindings remain drafts until the whole tree is accepted, so a refusal leaves nothing half-built
 * among the known ones. A member that the message lacks leads to a warning, one that cannot hold
 * its field to a refusal.
 */
#include "codec/binder.h"
#include <fmt/format.h>
#include <algorithm>
#include "codec/varint.h"

namespace codec {
namespace {

using FieldProto = google::protobuf::FieldDescriptorProto;

/// A kind of member, a type of field that it can hold, and how.
struct Match {
  Kind kind;
  FieldProto::Type type;
  Coding coding;
  WireType wireType;
};
// BindMember refuses any pair that is not listed. No pair occurs twice, so the order is free. An
// enumeration suits three kinds of member: an integer takes its number, an enum its value, and a
// text its name.
constexpr Match matches[]{
    {Kind::Integer, FieldProto::TYPE_INT32, Coding::Int32, WireType::Varint},
    {Kind::Integer, FieldProto::TYPE_INT64, Coding::Int64, WireType::Varint},
    {Kind::Integer, FieldProto::TYPE_UINT32, Coding::UInt32, WireType::Varint},
    {Kind::Integer, FieldProto::TYPE_UINT64, Coding::Int64, WireType::Varint},
    {Kind::Integer, FieldProto::TYPE_SINT32, Coding::ZigZag32, WireType::Varint},
    {Kind::Integer, FieldProto::TYPE_SINT64, Coding::ZigZag64, WireType::Varint},
    {Kind::Integer, FieldProto::TYPE_FIXED32, Coding::Fixed32, WireType::FourBytes},
    {Kind::Integer, FieldProto::TYPE_SFIXED32, Coding::SignedFixed32, WireType::FourBytes},
    {Kind::Integer, FieldProto::TYPE_FIXED64, Coding::Fixed64, WireType::EightBytes},
    {Kind::Integer, FieldProto::TYPE_SFIXED64, Coding::Fixed64, WireType::EightBytes},
    {Kind::Integer, FieldProto::TYPE_ENUM, Coding::Int32, WireType::Varint},
    {Kind::Real, FieldProto::TYPE_FLOAT, Coding::Float, WireType::FourBytes},
    {Kind::Real, FieldProto::TYPE_DOUBLE, Coding::Fixed64, WireType::EightBytes},
    {Kind::Bool, FieldProto::TYPE_BOOL, Coding::Bool, WireType::Varint},
    {Kind::Enum, FieldProto::TYPE_ENUM, Coding::Enum, WireType::Varint},
    {Kind::Text, FieldProto::TYPE_STRING, Coding::Text, WireType::Delimited},
    {Kind::Text, FieldProto::TYPE_BYTES, Coding::Bytes, WireType::Delimited},
    {Kind::Text, FieldProto::TYPE_ENUM, Coding::EnumAsName, WireType::Varint},
    {Kind::Message, FieldProto::TYPE_MESSAGE, Coding::Message, WireType::Delimited},
};

const Match* FindMatch(Kind kind, FieldProto::Type type) {
  for (const Match& match : matches) {
    if (match.kind == kind && match.type == type) return &match;
  }
  return nullptr;
}

bool IsRepeated(const FieldProto& proto) { return proto.label() == FieldProto::LABEL_REPEATED; }

uint32_t TagOf(const FieldProto& proto, WireType wireType, const MessageDescriptor& message) {
  // A tag keeps the wire type in its lowest three bits, and a larger number would not fit into the
  // other 29.
  if (proto.number() < 1 || proto.number() > google::protobuf::FieldDescriptor::kMaxNumber) {
    Refuse(fmt::format("{}.{} has the number {}", message.name, proto.name(), proto.number()));
  }
  // An explicit option wins over the syntax's default. For field 5, a list of int32, the tag is 42
  // when packed and 40 when not. Lists of strings or messages are Delimited either way, so the
  // default does not alter their tags.
  const bool isPacked =
      IsRepeated(proto) && (proto.options().has_packed() ? proto.options().packed() : message.IsProto3());
  return MakeTag(proto.number(), isPacked ? WireType::Delimited : wireType);
}

// Both members must be plain integers at the very offsets of IntegerItem, because the shortcut
// treats the items as that struct whatever their own type is.
bool IsIntegerItem(const Binding& item) {
  if (!item.IsFinished()) return false;  // then its value is a message, which holds this very map
  const auto isAt = [&](uint32_t tag, size_t offset) {
    const Field* field = item.Find(tag);
    return field && field->shortcut == Shortcut::Integer && field->offset == offset;
  };
  return isAt(IntegerItem::keyTag, offsetof(IntegerItem, key)) &&
         isAt(IntegerItem::valueTag, offsetof(IntegerItem, value));
}

Shortcut ShortcutFor(const Field& field) {
  const bool isPlain = field.coding == Coding::Int32 || field.coding == Coding::UInt32 || field.coding == Coding::Int64;
  // Numbers up to 15 qualify: 15 gives the tag 120, while 16 gives 128, which takes a second byte.
  // An Optional member does not, as it is no bare integer.
  if (isPlain && field.shape == Shape::Single && field.tag < oneByteLimit) return Shortcut::Integer;
  if (field.coding == Coding::Int64 && !field.isQuantity && field.IsPackedBy(field.tag)) return Shortcut::Int64List;
  if (field.shape == Shape::Map && field.message && IsIntegerItem(*field.message)) return Shortcut::IntegerMap;
  return Shortcut::None;
}

// Tells whether a field that is absent from the bytes, which stands for zero, means something
// other than zero or empty in the struct: the name of number 0, or the different number that it
// has there. BindEnum must have set `numbers` by then.
bool HasOtherDefault(const Field& field) {
  if (field.shape != Shape::Single) return false;
  return field.coding == Coding::EnumAsName ||
         (field.coding == Coding::RenumberedEnum && field.numbers->FromWire(0) != 0);
}

/// Brings the fields into the order that Binding promises.
void Arrange(std::vector<Field>& fields, const MessageDescriptor& message) {
  // Compared by number and not by tag, since tags 40 and 42 are both field 5. Sorting makes
  // duplicates neighbours, which adjacent_find relies on.
  const auto number = [](const Field& field) { return NumberOf(field.tag); };
  std::ranges::sort(fields, {}, number);
  if (const auto twice = std::ranges::adjacent_find(fields, {}, number); twice != fields.end()) {
    Refuse(fmt::format("{} has two fields with the number {}", message.name, number(*twice)));
  }
  // The end mark has a tag that no field can have, as there is no wire type 7. Its number equals
  // the highest one allowed, so it must come after the search for duplicates, or a field with that
  // number would be refused.
  fields.push_back({.tag = UINT32_MAX});
}

/// Read as the expected type, a message of another kind would pass for an empty one.
void RequireKinship(const Binding& binding, const TypeInfo& type, std::string_view messageName) {
  // One common field is enough. A message of the type's own name, or a type without members, needs
  // none.
  const bool isRelated = messageName == type.name || type.members.empty() || binding.HasFields();
  if (!isRelated) Refuse(fmt::format("{} has none of its fields", messageName));
}

}  // namespace

void Binder::AddDescriptorSet(std::string_view bytes) {
  descriptors_.Add(bytes);
  // The bindings point to descriptors and were made from the earlier set. References that Bind has
  // returned end here, so callers have to bind again.
  bindings_.clear();
}

const Binding& Binder::Bind(const TypeInfo& type, std::string_view messageName) {
  drafts_.clear();  // what a refusal has left behind
  const Binding& binding = Build(type, RequireMessage(messageName));
  RequireKinship(binding, type, messageName);
  // Comes after the check, so that a refused message adds no warnings, and before the merge, which
  // takes the drafts away.
  WarnOfMissingFields();
  // Merging moves the map's nodes without copying them, so the returned reference and the pointers
  // between bindings remain valid. Build looks among the known bindings first, so no key is in
  // both maps and every draft moves.
  bindings_.merge(drafts_);
  return binding;
}

const Binding& Binder::Build(const TypeInfo& type, const MessageDescriptor& message) {
  if (const auto known = bindings_.find({&type, &message}); known != bindings_.end()) return known->second;
  // Entered before its members are bound: a type with a list of its own kind comes back with the
  // same pair, finds this entry, and the recursion ends.
  const auto [draft, isNew] = drafts_.try_emplace({&type, &message});
  Binding& binding = draft->second;
  if (!isNew) return binding;  // perhaps unfinished yet: a type may hold itself

  for (const Member& member : type.members) {
    if (const FieldProto* proto = message.FindField(member.name)) {
      binding.fields.push_back(BindMember(member, *proto, message));
    } else {
      binding.missing.push_back(member.name);
    }
  }
  binding.unknownFields = type.unknownFields;
  binding.hasOtherDefaults = std::ranges::any_of(binding.fields, HasOtherDefault);
  Arrange(binding.fields, message);
  return binding;
}

Field Binder::BindMember(const Member& member, const FieldProto& proto, const MessageDescriptor& message) {
  const Match* match = FindMatch(member.element.kind, proto.type());
  // Descriptors know nothing of Optional, so such a member takes a single field. Otherwise the
  // shapes must be equal: a list does not accept a single field, nor a single member a repeated
  // one.
  if (!match || ShapeOf(proto) != (member.shape == Shape::Optional ? Shape::Single : member.shape)) {
    Refuse(fmt::format("{}.{} is {}{}, which the struct's member cannot hold", message.name, proto.name(),
                       IsRepeated(proto) ? "repeated " : "", FieldProto::Type_Name(proto.type())));
  }
  // For a packed list the tag says Delimited, while `wireType` keeps that of one element. The key
  // and value of a map's item are written even when they are zero.
  Field field{
      .tag = TagOf(proto, match->wireType, message),
      .coding = match->coding,
      .shape = member.shape,
      .wireType = match->wireType,
      .isAlwaysWritten = proto.label() == FieldProto::LABEL_REQUIRED || message.IsMapItem(),
      .isQuantity = member.element.isQuantity,
      .offset = member.offset,
      .size = member.element.size,
      .access = member.access,
      .member = &member,
  };
  if (field.coding == Coding::Text && !message.IsProto3()) field.coding = Coding::Bytes;  // only proto3 demands UTF-8
  if (field.coding == Coding::Message) BindMessage(field, proto);
  if (field.coding == Coding::Enum || field.coding == Coding::EnumAsName) BindEnum(field, proto);
  // Has to be last, because it judges by the coding and the nested binding, which the steps above
  // may still change.
  field.shortcut = ShortcutFor(field);
  return field;
}

void Binder::BindMessage(Field& field, const FieldProto& proto) {
  const TypeInfo& type = field.member->element.message();
  // Descriptors write type names in full with a leading dot. A member that is itself the wrapper's
  // struct is bound like any other message; for the rest `message` stays unset, which is why
  // ShortcutFor tests it.
  if (proto.type_name() == fmt::format(".{}", any::typeName) && type.name != any::typeName) {
    field.coding = Coding::WrappedMessage;  // bound when a wrapper names its type
  } else {
    field.message = &Build(type, RequireMessage(proto.type_name()));
  }
}

void Binder::BindEnum(Field& field, const FieldProto& proto) const {
  const EnumDescriptor* descriptor = descriptors_.FindEnum(proto.type_name());
  if (!descriptor) Refuse(fmt::format("no descriptor has the enumeration {:?}", proto.type_name()));
  // A text member has no names of its own to offer, so only the descriptor's count.
  const auto names = field.coding == Coding::Enum ? field.member->element.names() : std::span<const EnumName>();
  field.numbers = std::make_unique<EnumNumbers>(names, *descriptor);
  if (field.numbers->Differ()) field.coding = Coding::RenumberedEnum;
}

// In a descriptor a map is a repeated field of item messages, and only the element's type tells it
// from a list.
Shape Binder::ShapeOf(const FieldProto& proto) const {
  if (!IsRepeated(proto)) return Shape::Single;
  const MessageDescriptor* element = descriptors_.FindMessage(proto.type_name());
  return element && element->IsMapItem() ? Shape::Map : Shape::List;
}

const MessageDescriptor& Binder::RequireMessage(std::string_view name) const {
  if (const MessageDescriptor* message = descriptors_.FindMessage(name)) return *message;
  constexpr size_t longestQuote = 100;  // the name may be anything that a wrapper held
  Refuse(fmt::format("no descriptor has the message {:?}", name.substr(0, longestQuote)));
}

// Looks at the drafts alone, so known bindings are not gone through again. The texts in `warned_`
// outlive a new descriptor set, and binding the same pair anew does not repeat its warning.
void Binder::WarnOfMissingFields() {
  for (const auto& [key, binding] : drafts_) {
    const auto& [type, message] = key;
    for (const std::string_view name : binding.missing) {
      std::string warning =
          fmt::format("{}.{} does not travel: the descriptor of {} has no such field", type->name, name, message->name);
      if (warned_.insert(warning).second) warnings_.push_back(std::move(warning));
    }
  }
}

}  // namespace codec
