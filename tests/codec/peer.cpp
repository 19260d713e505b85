/*
 * Runs protobuf's own library beside the host's codec, so that tests can compare the two. Start
 * puts one descriptor set into the Peer's pool and into pb, which makes both ends agree on the
 * types. New then makes dynamic messages from that pool, and writing, parsing, random filling and
 * comparing go through them. The reset and the load act on state outside the Peer, so a Peer made
 * later replaces what an earlier one gave to pb.
 */
#include "tests/codec/peer.h"
#include <google/protobuf/any.pb.h>
#include <google/protobuf/compiler/parser.h>
#include <google/protobuf/io/tokenizer.h>
#include <google/protobuf/io/zero_copy_stream_impl_lite.h>
#include <google/protobuf/text_format.h>
#include <google/protobuf/util/message_differencer.h>
#include <fstream>
#include <sstream>
#include "host/pb.h"
#include "host/small/runtime.h"

namespace host {
namespace {

namespace protobuf = google::protobuf;
using protobuf::FieldDescriptor;
using protobuf::Reflection;
using Random = std::mt19937_64;

template <class Number> Number RandomNumber(Random& random) {
  using Limits = std::numeric_limits<Number>;
  // 127 and 128 are the last varint of one byte and the first of two. For an unsigned type the -1
  // is its maximum.
  constexpr Number edges[]{0, 1, static_cast<Number>(-1), 127, 128, Limits::min(), Limits::max()};
  if (random() % 2) return edges[random() % std::size(edges)];
  const uint64_t bits = random();
  // The shift is by 0 to 63, so the numbers differ in length and not only in value: a shift by 60
  // leaves 4 bits, at most 15. Plain random bits would nearly always give the longest varints. The
  // cast keeps the low bits, so a signed result may be negative.
  return static_cast<Number>(bits >> random() % 64);
}

std::string RandomText(Random& random) {
  // The endings take 0, 2, 6 and 4 bytes in UTF-8. They are whole characters because a proto3
  // string must be valid UTF-8. With no letters before it, the first one gives an empty text.
  const char* const endings[]{"", "é", "英雄", "😀"};
  const std::string start(random() % 12, 'a');
  return start + endings[random() % std::size(endings)];
}

// Declared early because AddValue and Fill call each other.
void Fill(protobuf::Message& message, Random& random, int depth);

void AddValue(protobuf::Message& message, const FieldDescriptor* field, Random& random, int depth) {
  const Reflection& access = *message.GetReflection();
  const bool isList = field->is_repeated();
  // For one type the setter and the adder have the same signature, so a single call can choose
  // between them at run time.
  const auto put = [&](auto set, auto add, auto value) { (access.*(isList ? add : set))(&message, field, value); };
  using R = Reflection;
  switch (field->cpp_type()) {
    case FieldDescriptor::CPPTYPE_INT32: return put(&R::SetInt32, &R::AddInt32, RandomNumber<int32_t>(random));
    case FieldDescriptor::CPPTYPE_INT64: return put(&R::SetInt64, &R::AddInt64, RandomNumber<int64_t>(random));
    case FieldDescriptor::CPPTYPE_UINT32: return put(&R::SetUInt32, &R::AddUInt32, RandomNumber<uint32_t>(random));
    case FieldDescriptor::CPPTYPE_UINT64: return put(&R::SetUInt64, &R::AddUInt64, RandomNumber<uint64_t>(random));
    // A whole number divided by 7 mostly has a fraction, and it is never NaN, which would not
    // equal itself after the round trip.
    case FieldDescriptor::CPPTYPE_FLOAT: return put(&R::SetFloat, &R::AddFloat, RandomNumber<int32_t>(random) / 7.0f);
    case FieldDescriptor::CPPTYPE_DOUBLE: return put(&R::SetDouble, &R::AddDouble, RandomNumber<int32_t>(random) / 7.0);
    case FieldDescriptor::CPPTYPE_BOOL: return put(&R::SetBool, &R::AddBool, random() % 2 == 0);
    // Gives -1 to 8, so a negative number, sent as a varint of ten bytes, occurs too.
    case FieldDescriptor::CPPTYPE_ENUM: return put(&R::SetEnumValue, &R::AddEnumValue, int(random() % 10) - 1);
    case FieldDescriptor::CPPTYPE_STRING: return put(&R::SetString, &R::AddString, RandomText(random));
    case FieldDescriptor::CPPTYPE_MESSAGE:
      // Ends the recursion for types that contain themselves. The items of a map are messages as
      // well, so at depth 0 maps stay empty.
      if (depth == 0) return;
      return Fill(*(isList ? access.AddMessage(&message, field) : access.MutableMessage(&message, field)), random,
                  depth - 1);
  }
}

void Fill(protobuf::Message& message, Random& random, int depth) {
  const protobuf::Descriptor& type = *message.GetDescriptor();
  for (int index = 0; index < type.field_count(); ++index) {
    const FieldDescriptor* field = type.field(index);
    const uint64_t most = field->is_map() ? 1 : field->is_repeated() ? 3 : 1;  // a map's keys might repeat
    // The draw of 0 to 3 is cut to the field's limit: a list gets 0 to 3 items, while a single
    // field is set for 1, 2 and 3 and left out for 0.
    for (uint64_t count = std::min(random() % 4, most); count > 0; --count) AddValue(message, field, random, depth);
  }
}

}  // namespace

std::string ReadBytes(const std::filesystem::path& path) {
  std::ostringstream bytes;
  // A file that cannot be opened gives an empty string, not an exception.
  bytes << std::ifstream(path, std::ios::binary).rdbuf();
  return bytes.str();
}

std::string DescriptorSetOf(const std::string& declarations, const std::string& fileName) {
  const std::string text = R"(syntax = "proto3"; package sample; import "google/protobuf/any.proto";)" + declarations;
  protobuf::io::ArrayInputStream stream(text.data(), static_cast<int>(text.size()));
  protobuf::io::Tokenizer tokenizer(&stream, nullptr);
  protobuf::FileDescriptorProto parsed;
  REQUIRE(protobuf::compiler::Parser().Parse(&tokenizer, &parsed));
  // The parser sees only text, so the file's name has to be set before the pool builds it.
  parsed.set_name(fileName);

  protobuf::FileDescriptorSet set;
  // Any's file comes first, here and in the pool, because an import resolves only against a file
  // that is already built.
  protobuf::Any::descriptor()->file()->CopyTo(set.add_file());
  protobuf::DescriptorPool pool;  // gives the fields the full names of their types, as protoc does
  pool.BuildFile(set.file(0));
  const protobuf::FileDescriptor* file = pool.BuildFile(parsed);
  REQUIRE(file);
  // Taken from the built file and not from parsed, whose type names are still unresolved.
  file->CopyTo(set.add_file());
  return set.SerializeAsString();
}

std::string Wrap(const std::string& typeName, const std::string& bytes, const std::string& prefix) {
  protobuf::Any any;
  any.set_type_url(prefix + typeName);
  any.set_value(bytes);
  return any.SerializeAsString();
}

Peer::Peer() { Start(ReadBytes(small::ResourceDirectory() / "tests/samples.proto.pb")); }

Peer::Peer(const std::string& declarations) { Start(DescriptorSetOf(declarations)); }

void Peer::Start(const std::string& descriptorSet) {
  protobuf::FileDescriptorSet set;
  REQUIRE(set.ParseFromString(descriptorSet));
  for (const protobuf::FileDescriptorProto& file : set.file()) REQUIRE(pool_.BuildFile(file));
  small::Reset();
  // pb gets the same bytes as the pool, and only after the reset, which starts the host anew.
  REQUIRE(pb::load(descriptorSet));
}

// The caller owns the message, but its type lives in the factory and the pool, so it must not
// outlive the Peer.
std::unique_ptr<Peer::Message> Peer::New(const std::string& type) {
  const protobuf::Descriptor* descriptor = pool_.FindMessageTypeByName("sample." + type);
  REQUIRE(descriptor);
  return std::unique_ptr<Message>(factory_.GetPrototype(descriptor)->New());
}

std::string Peer::Write(const std::string& type, const std::string& text) {
  const auto message = New(type);
  REQUIRE(protobuf::TextFormat::ParseFromString(text, message.get()));
  return message->SerializeAsString();
}

std::string Peer::Read(const std::string& type, const std::string& bytes) {
  const auto message = Parse(type, bytes);
  return message ? message->ShortDebugString() : "(refused)";
}

std::unique_ptr<Peer::Message> Peer::Parse(const std::string& type, const std::string& bytes) {
  const protobuf::LogSilencer silence;  // it reports every malformed text
  auto message = New(type);
  return message->ParseFromString(bytes) ? std::move(message) : nullptr;
}

// The generator has its default seed and moves on with each call: messages differ within one Peer
// but repeat in the next one.
std::string Peer::WriteRandom(const std::string& type, int depth) {
  const auto message = New(type);
  Fill(*message, random_, depth);
  return message->SerializeAsString();
}

// Compares parsed messages, not bytes. It is also false when protobuf refuses either side, so two
// broken texts never count as equal.
bool Peer::AreEqual(const std::string& type, const std::string& bytes, const std::string& otherBytes) {
  const auto message = Parse(type, bytes), other = Parse(type, otherBytes);
  return message && other && protobuf::util::MessageDifferencer::Equals(*message, *other);
}

}  // namespace host
