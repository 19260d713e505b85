// How a struct's members lie on the wire: found out once from the loaded descriptors, then only followed.
#pragma once
#include <map>
#include <mutex>
#include <shared_mutex>
#include <stdexcept>
#include <google/protobuf/descriptor.h>
#include <google/protobuf/descriptor_database.h>
#include "codec/types.h"
namespace codec {
// Why bytes or a struct cannot be taken. It never leaves the codec, whose callers get a Status.
struct Refusal : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// How one value travels. All integer members have 64 bits; a field of 32 bits carries only the lower ones.
enum class Coding : uint8_t {
  None, Int32, UInt32, Int64, ZigZag32, ZigZag64, Fixed32, SignedFixed32, Fixed64, Float,
  Bool, Enum, RenumberedEnum, EnumName, Text, Bytes, Message, Any,
};

// The wire type in the lowest three bits of a tag.
enum WireType : uint8_t { Varint = 0, EightBytes = 1, Delimited = 2, GroupStart = 3, GroupEnd = 4, FourBytes = 5 };

// An enumeration's numbers in the schema and on the wire, where the two differ.
struct EnumNumbers {
  std::map<int32_t, int32_t> to_struct, to_wire;
  const google::protobuf::EnumDescriptor* descriptor;
};

struct Binding;
struct Field {
  uint32_t tag = 0;  // as the descriptor's own writer would write it
  Coding coding = Coding::None;
  Shape shape = Shape::Single;
  WireType wire_type = Varint;  // of one value: a packed list has another one in its tag
  bool always_written = false;  // even when zero
  uint32_t offset = 0;
  uint32_t size = 0;            // of one value in the struct
  const Access* access = nullptr;
  const Binding* message = nullptr;
  const EnumNumbers* numbers = nullptr;
  const TypeInfo* type = nullptr;

  bool packed() const { return (tag & 7) == Delimited && wire_type != Delimited; }
  bool accepts(uint32_t other) const {  // a list of numbers may come packed or not, whatever the descriptor says
    return other == tag || (shape == Shape::List && wire_type != Delimited && ((other & 7) == wire_type || (other & 7) == Delimited));
  }
};

struct Binding {
  std::vector<Field> fields;  // by number, then one with the highest tag and no coding: a search needs no check for the end
  std::string& (*unknown_fields)(void* message) = nullptr;
  std::string missing;        // members that the descriptor lacks; they keep their defaults

  const Field* find(uint32_t tag) const;  // null: to be treated as unknown
};

class Binder {
 public:
  void add_descriptor_set(std::string_view bytes);
  const Binding& bind(std::string_view type_name, const TypeInfo&);

 private:
  using Descriptor = google::protobuf::Descriptor;
  using FieldDescriptor = google::protobuf::FieldDescriptor;
  using Bindings = std::map<std::pair<const TypeInfo*, const Descriptor*>, std::unique_ptr<Binding>>;

  const Binding* find(const TypeInfo&, const Descriptor&) const;
  const Binding& build(const TypeInfo&, const Descriptor&, Bindings& built);
  Field bind_member(const Member&, const FieldDescriptor&, Bindings& built);
  void bind_enum(Field&, const Element&, const FieldDescriptor&);
  void bind_message(Field&, const Element&, const FieldDescriptor&, Bindings& built);

  google::protobuf::SimpleDescriptorDatabase database;
  google::protobuf::DescriptorPool pool{&database};
  mutable std::shared_mutex mutex;
  std::mutex building;
  Bindings bindings;
  std::vector<std::unique_ptr<EnumNumbers>> enums;
};
}  // namespace codec
