/// How a struct's members lie on the wire: found out once from the loaded descriptors, then only followed.
#pragma once
#include <map>
#include <memory>
#include <vector>
#include "codec/type_info.h"
#include "codec/wire.h"

namespace codec {

struct Binding;
struct EnumDescriptor;

/// How one value travels. Every integer member has 64 bits, whatever its field has.
enum class Coding : uint8_t {
  None,
  // As a varint
  Int32,
  UInt32,
  Int64,
  ZigZag32,
  ZigZag64,
  Bool,
  Enum,            // both sides give its values the same numbers
  RenumberedEnum,  // they do not
  EnumAsName,      // the member is a text
  // As four or eight bytes
  Fixed32,
  SignedFixed32,
  Fixed64,  // also a double
  Float,
  // Behind a length
  Text,
  Bytes,
  Message,
  WrappedMessage,  // the field is a google.protobuf.Any, the member the message in it
};

/// Between an enumeration's numbers in the schema and on the wire. Names decide which belong together; a number that
/// has a name on one side only, or on none, keeps its value.
class EnumNumbers {
 public:
  EnumNumbers(std::span<const EnumName> names, const EnumDescriptor& descriptor);

  bool Differ() const;
  int32_t FromWire(int32_t number) const;
  /// Refuses a value that the other side lacks and would take for another one.
  int32_t ToWire(int32_t number) const;

  /// The digits of a number without a name.
  std::string NameFromWire(int32_t number) const;
  int32_t NameToWire(std::string_view name) const;

 private:
  const EnumDescriptor& descriptor_;
  std::map<int32_t, int32_t> fromWire_, toWire_;
};

/// Nearly all of a game's data are integers that travel as they are: alone, in lists, or as both halves of a map. Such
/// a field gets a tight loop of its own, which hands whatever is unusual in it back to the general one.
enum class Shortcut : uint8_t {
  None,
  Integer,     // a Single whose tag is one byte
  Int64List,   // packed
  IntegerMap,  // its items lie in memory as IntegerItem
};
/// From 0 up to here, int32, uint32 and int64 all look the same on the wire.
inline constexpr uint64_t largestPlainInteger = INT32_MAX;

struct IntegerItem {
  static constexpr uint32_t keyTag = MakeTag(1, WireType::Varint);
  static constexpr uint32_t valueTag = MakeTag(2, WireType::Varint);
  uint64_t key, value;

  bool IsPlain() const { return (key | value) <= largestPlainInteger; }
};

struct Field {
  uint32_t tag = 0;  // as it is written
  Coding coding = Coding::None;
  Shape shape = Shape::Single;
  WireType wireType = WireType::Varint;  // of one value: a packed list has another one in its tag
  bool isAlwaysWritten = false;          // also when it is zero
  bool isQuantity = false;
  Shortcut shortcut = Shortcut::None;
  uint32_t offset = 0;  // of the member in its struct
  uint32_t size = 0;    // of one value in the struct
  const Access* access = nullptr;
  const Binding* message = nullptr;      // with Coding::Message
  std::unique_ptr<EnumNumbers> numbers;  // with the codings of enumerations
  const Member* member = nullptr;

  /// Whether this tag announces all values of a list in one piece.
  bool IsPackedBy(uint32_t otherTag) const {
    return WireTypeOf(otherTag) == WireType::Delimited && wireType != WireType::Delimited;
  }
};

struct Binding {
  /// By number, and then one with the highest tag and no coding: a search needs no check for the end.
  std::vector<Field> fields;
  std::string& (*unknownFields)(void* message) = nullptr;
  /// Some member must not stay 0 when its field is left out: the wire's 0 is another value of its enumeration.
  bool hasOtherDefaults = false;
  std::vector<std::string_view> missing;  // members that the descriptor lacks

  bool HasFields() const { return fields.size() > 1; }
  bool IsFinished() const { return !fields.empty() && fields.back().coding == Coding::None; }
  /// Null for a field to be treated as unknown.
  const Field* Find(uint32_t tag) const;
};

}  // namespace codec
