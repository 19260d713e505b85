#include "codec/binding.h"
#include <iostream>
#include <google/protobuf/descriptor.pb.h>
namespace codec {
namespace {
using google::protobuf::FieldDescriptor;

struct Match {
  Kind kind;
  FieldDescriptor::Type type;
  Coding coding;
  WireType wire_type;
};
constexpr Match matches[]{
    {Kind::Integer, FieldDescriptor::TYPE_INT32, Coding::Int32, Varint},
    {Kind::Integer, FieldDescriptor::TYPE_INT64, Coding::Int64, Varint},
    {Kind::Integer, FieldDescriptor::TYPE_UINT32, Coding::UInt32, Varint},
    {Kind::Integer, FieldDescriptor::TYPE_UINT64, Coding::Int64, Varint},
    {Kind::Integer, FieldDescriptor::TYPE_SINT32, Coding::ZigZag32, Varint},
    {Kind::Integer, FieldDescriptor::TYPE_SINT64, Coding::ZigZag64, Varint},
    {Kind::Integer, FieldDescriptor::TYPE_FIXED32, Coding::Fixed32, FourBytes},
    {Kind::Integer, FieldDescriptor::TYPE_SFIXED32, Coding::SignedFixed32, FourBytes},
    {Kind::Integer, FieldDescriptor::TYPE_FIXED64, Coding::Fixed64, EightBytes},
    {Kind::Integer, FieldDescriptor::TYPE_SFIXED64, Coding::Fixed64, EightBytes},
    {Kind::Integer, FieldDescriptor::TYPE_ENUM, Coding::Int32, Varint},
    {Kind::Real, FieldDescriptor::TYPE_FLOAT, Coding::Float, FourBytes},
    {Kind::Real, FieldDescriptor::TYPE_DOUBLE, Coding::Fixed64, EightBytes},
    {Kind::Bool, FieldDescriptor::TYPE_BOOL, Coding::Bool, Varint},
    {Kind::Enum, FieldDescriptor::TYPE_ENUM, Coding::Enum, Varint},
    {Kind::Text, FieldDescriptor::TYPE_STRING, Coding::Text, Delimited},
    {Kind::Text, FieldDescriptor::TYPE_BYTES, Coding::Bytes, Delimited},
    {Kind::Text, FieldDescriptor::TYPE_ENUM, Coding::EnumName, Varint},
    {Kind::Message, FieldDescriptor::TYPE_MESSAGE, Coding::Message, Delimited},
};

Shape shape_of(const FieldDescriptor& field) {
  return field.is_map() ? Shape::Map : field.is_repeated() ? Shape::List : Shape::Single;
}

// Names decide which numbers belong together; a number without a name on either side stays as it is.
EnumNumbers pair_numbers(std::span<const EnumName> names, const google::protobuf::EnumDescriptor& descriptor) {
  EnumNumbers numbers{{}, {}, &descriptor};
  for (auto& [name, number] : names)
    if (auto value = descriptor.FindValueByName(std::string(name))) {
      numbers.to_struct.emplace(value->number(), number);
      numbers.to_wire.emplace(number, value->number());
    }
  // The server may use one of our numbers for a value that we do not name. It must not pass for ours: it gets a number
  // that no value has, and its own one on the way back.
  int32_t stranger = INT32_MIN;
  for (auto [number, wire] : std::map(numbers.to_wire))
    if (numbers.to_struct.emplace(number, stranger).second) numbers.to_wire.emplace(stranger++, number);
  return numbers;
}
}  // namespace

const Field* Binding::find(uint32_t tag) const {
  auto before = [](const Field& field, uint32_t number) { return field.tag >> 3 < number; };
  auto field = std::lower_bound(fields.begin(), fields.end() - 1, tag >> 3, before);
  return field->tag >> 3 == tag >> 3 && field->accepts(tag) ? &*field : nullptr;
}

void Binder::add_descriptor_set(std::string_view bytes) {
  google::protobuf::FileDescriptorSet set;
  if (!set.ParseFromArray(bytes.data(), int(bytes.size()))) throw Refusal("not a descriptor set");
  for (auto& file : set.file()) {
    google::protobuf::FileDescriptorProto known;
    if (!database.FindFileByName(file.name(), &known)) {
      if (!database.Add(file)) throw Refusal(file.name() + ": a name is defined twice");
    } else if (known.SerializeAsString() != file.SerializeAsString()) {  // shared imports come with every set
      throw Refusal(file.name() + ": two different versions");
    }
  }
}

const Binding& Binder::bind(std::string_view type_name, const TypeInfo& type) {
  auto descriptor = pool.FindMessageTypeByName(std::string(type_name));
  if (!descriptor) throw Refusal("unknown type '" + std::string(type_name.substr(0, 100)) + "'");
  if (auto known = find(type, *descriptor)) return *known;
  std::lock_guard one_at_a_time(building);
  Bindings built;
  auto& binding = build(type, *descriptor, built);
  for (auto& [key, made] : built)
    if (!made->missing.empty()) std::clog << key.second->full_name() << " has no field" << made->missing << '\n';
  std::unique_lock publish(mutex);  // only now, so that nobody ever sees a half-built one
  bindings.merge(built);
  return binding;
}

const Binding* Binder::find(const TypeInfo& type, const Descriptor& descriptor) const {
  std::shared_lock read(mutex);
  auto known = bindings.find({&type, &descriptor});
  return known == bindings.end() ? nullptr : known->second.get();
}

const Binding& Binder::build(const TypeInfo& type, const Descriptor& descriptor, Bindings& built) {
  if (auto known = find(type, descriptor)) return *known;
  auto [place, added] = built.try_emplace({&type, &descriptor}, nullptr);
  if (!added) return *place->second;  // a type that holds itself
  auto& binding = *(place->second = std::make_unique<Binding>());
  binding.unknown_fields = type.unknownFields;
  for (auto& member : type.members) {
    if (auto field = descriptor.FindFieldByName(std::string(member.name))) binding.fields.push_back(bind_member(member, *field, built));
    else binding.missing += " " + std::string(member.name);
  }
  std::sort(binding.fields.begin(), binding.fields.end(), [](auto& a, auto& b) { return a.tag < b.tag; });
  binding.fields.push_back({.tag = UINT32_MAX});
  return binding;
}

Field Binder::bind_member(const Member& member, const FieldDescriptor& descriptor, Bindings& built) {
  auto& element = member.element;
  auto match = std::find_if(std::begin(matches), std::end(matches), [&](auto& m) { return m.kind == element.kind && m.type == descriptor.type(); });
  auto shape = member.shape == Shape::Optional ? Shape::Single : member.shape;
  if (match == std::end(matches) || shape != shape_of(descriptor))
    throw Refusal(descriptor.full_name() + " is " + (descriptor.is_repeated() ? "repeated " : "") + descriptor.type_name() + ": the struct's member cannot hold it");
  Field field{.coding = match->coding, .shape = member.shape, .wire_type = match->wire_type, .offset = member.offset, .size = element.size, .access = member.access};
  field.tag = uint32_t(descriptor.number()) << 3 | (descriptor.is_packed() ? Delimited : match->wire_type);
  field.always_written = descriptor.is_required() || descriptor.containing_type()->options().map_entry();
  if (element.kind == Kind::Message) bind_message(field, element, descriptor, built);
  if (descriptor.enum_type()) bind_enum(field, element, descriptor);
  return field;
}

void Binder::bind_message(Field& field, const Element& element, const FieldDescriptor& descriptor, Bindings& built) {
  field.type = &element.message();
  if (descriptor.message_type()->full_name() == "google.protobuf.Any" && field.type->name != "google.protobuf.Any") field.coding = Coding::Any;
  else field.message = &build(*field.type, *descriptor.message_type(), built);
}

void Binder::bind_enum(Field& field, const Element& element, const FieldDescriptor& descriptor) {
  if (element.kind == Kind::Integer) return;
  auto names = element.names ? element.names() : std::span<const EnumName>();
  auto numbers = std::make_unique<EnumNumbers>(pair_numbers(names, *descriptor.enum_type()));
  bool differ = std::any_of(numbers->to_wire.begin(), numbers->to_wire.end(), [](auto& pair) { return pair.first != pair.second; });
  if (element.kind == Kind::Enum && differ) field.coding = Coding::RenumberedEnum;
  field.numbers = enums.emplace_back(std::move(numbers)).get();
}
}  // namespace codec
