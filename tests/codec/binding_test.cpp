// The server declares its messages otherwise than our schema does: only the names are the same.
#include "codec/codec.h"
#include "host/logger.h"
#include "host/pb.h"
#include "host/small/runtime.h"
#include "samples/samples.h"
#include "tests/codec/peer.h"

namespace host {
namespace {

using namespace sample;

// 4,000,000,000 is too large for a signed number of 32 bits, so a fixed32 taken as signed would
// come out negative. The sint32 checks a negative number in zigzag form.
TEST_CASE("fields are bound by name, whatever their numbers and their types of integer") {
  Peer server("message HandedOn { sint32 level = 1; fixed32 id = 2000; }");
  const std::string bytes = server.Write("HandedOn", "id: 4000000000 level: -3");
  CHECK(pb::decode<HandedOn>(bytes) == HandedOn{.id = 4'000'000'000, .level = -3});
  CHECK(pb::encode(HandedOn{.id = 4'000'000'000, .level = -3}) == bytes);
}

TEST_CASE("a reply is read as the type that its wrapper names") {
  // The two messages have their numbers swapped: read by the layout of HandedOn, the same bytes
  // would give id 6 and level 5.
  Peer server("message HandedOn { int64 id = 1; int64 level = 2; }  message Other { int64 level = 1; int64 id = 2; }");
  const std::string bytes = Wrap("sample.Other", server.Write("Other", "id: 5 level: 6"));
  CHECK(pb::decodeAny<HandedOn>(bytes) == HandedOn{.id = 5, .level = 6});
}

TEST_CASE("a reply of another kind is refused: it would read as an empty one") {
  // HandedOn and Badge both have an int64 with the number 1, so the bytes alone would fit either.
  // Only the names of the fields tell them apart.
  Peer server("message HandedOn { int64 id = 1; }  message Badge { int64 owner = 1; }  message Tree {}");
  CHECK_THROWS_WITH(pb::decodeAny<HandedOn>(Wrap("sample.Badge", server.Write("Badge", "owner: 5"))),
                    "sample.HandedOn at byte 0: sample.Badge has none of its fields");
  CHECK_THROWS_WITH(pb::decodeAny<HandedOn>(""),
                    "sample.HandedOn at byte 0: this is no google.protobuf.Any: it names no type");
  CHECK_MESSAGE(pb::decodeAny<Tree>(Wrap("sample.Tree", "")) == Tree{}, "a server may know fewer fields of its own");
}

TEST_CASE("a wrapper within a message is replaced by what it holds, and made again for sending") {
  Peer server("message Parcel { google.protobuf.Any badge = 3; }  message Badge { int64 owner = 1; }");
  const std::string bytes = server.Write("Parcel", "badge { [type.googleapis.com/sample.Badge] { owner: 9 } }");
  CHECK(pb::decode<Parcel>(bytes).badge->owner == 9);
  CHECK(pb::encode(Parcel{.badge = Badge{.owner = 9}}) == bytes);
  // Byte 2 is where the wrapper's own bytes begin, after the tag and the length of `badge`.
  CHECK_THROWS_WITH(pb::decode<Parcel>(server.Write("Parcel", "badge { type_url: 'type.googleapis.com/Gone' }")),
                    R"(sample.Parcel.badge at byte 2: no descriptor has the message "Gone")");
}

TEST_CASE("the values of an enumeration are bound by name") {
  // The server numbers gold 0, iron 1 and bronze 2, while in our enumeration bronze is 1, gold is
  // 7 and iron is missing. `title` is a text and `owner` an integer on our side, though the server
  // declares both as Rank.
  Peer server(R"(
      enum Rank { RANK_GOLD = 0; RANK_IRON = 1; RANK_BRONZE = 2; }
      message Badge { Rank rank = 4; repeated Rank ranks = 5; Rank title = 6; Rank owner = 7; })");

  SUBCASE("in both directions") {
    const std::string bytes = server.Write("Badge", "rank: RANK_BRONZE ranks: [RANK_GOLD, RANK_BRONZE]");
    const Badge badge = pb::decode<Badge>(bytes);
    CHECK(badge.rank == Rank::RANK_BRONZE);
    CHECK(badge.ranks == std::vector{Rank::RANK_GOLD, Rank::RANK_BRONZE});
    CHECK(pb::encode(badge) == bytes);
  }
  SUBCASE("a field that is left out holds the value that the server numbers 0") {
    CHECK(pb::decode<Badge>("").rank == Rank::RANK_GOLD);
    CHECK(pb::decode<Badge>("").title == "RANK_GOLD");
    // Gold is the server's 0, and proto3 does not write a field that holds 0.
    CHECK(pb::encode(Badge{.rank = Rank::RANK_GOLD}).empty());
    // RANK_NONE is our own zero and unknown to this server. It is left out too, so the server will
    // read it as gold.
    CHECK(pb::encode(Badge{.rank = Rank::RANK_NONE}).empty());
  }
  SUBCASE("a number that we do not know survives, and never passes for one of our values") {
    const std::string bytes = server.Write("Badge", "ranks: [500, RANK_IRON, 7]");  // to us, 1 is bronze and 7 gold
    const Badge badge = pb::decode<Badge>(bytes);
    CHECK(badge.ranks.at(0) == Rank{500});
    // Iron arrives as 1, which is our bronze, and the last element as 7, which is our gold. Both
    // must stay nameless here and still be written back with their old numbers.
    CHECK(pb::enumName(badge.ranks.at(1)) == "");
    CHECK(pb::enumName(badge.ranks.at(2)) == "");
    CHECK(pb::encode(badge) == bytes);
  }
  SUBCASE("a text holds the name, an integer the number") {
    // A number without a name, such as -12, becomes its decimal text and is turned back into the
    // number when it is sent.
    for (const auto& [onWire, title] : {std::pair{"RANK_IRON", "RANK_IRON"}, {"-12", "-12"}}) {
      const std::string bytes = server.Write("Badge", fmt::format("title: {} owner: RANK_BRONZE", onWire));
      CHECK(pb::decode<Badge>(bytes).title == title);
      CHECK(pb::decode<Badge>(bytes).owner == 2);
      CHECK(pb::encode(Badge{.title = title, .owner = 2}) == bytes);
    }
    // Starts with digits but is neither a name nor a whole number, so it must not be sent as 12.
    CHECK_THROWS_WITH(pb::encode(Badge{.title = "12th"}), R"(sample.Badge.title: sample.Rank has no value "12th")");
  }
  SUBCASE("names and numbers are looked up on either side") {
    // Given the name of the enumeration as a text, the look-up uses the server's numbers, where
    // bronze is 2. Given the type Rank, it uses ours, where bronze is 1.
    CHECK(pb::enumName("sample.Rank", 2) == "RANK_BRONZE");
    CHECK(pb::enumNumber("sample.Rank", "RANK_GOLD") == 0);
    CHECK(!pb::enumName("sample.Rank", 7));
    CHECK(!pb::enumNumber("sample.Gone", "RANK_GOLD"));
    CHECK(pb::enumName(Rank{7}) == "RANK_GOLD");
    CHECK(pb::enumValue<Rank>("RANK_BRONZE") == Rank{1});
    CHECK(!pb::enumValue<Rank>("RANK_IRON"));
  }
}

TEST_CASE("a value that the server lacks is not sent as another one") {
  // Our bronze is 1, which is gold to this server. Sent as a bare number it would silently arrive
  // as gold.
  Peer server("enum Rank { RANK_NONE = 0; RANK_GOLD = 1; }  message Badge { Rank rank = 1; }");
  CHECK_THROWS_WITH(pb::encode(Badge{.rank = Rank::RANK_BRONZE}),
                    "sample.Badge.rank: sample.Rank lacks our value 1 and gives its number to another");
}

TEST_CASE("a record that is handed on keeps the fields that the schema does not name, and no other record does") {
  Peer server(R"(
      message HandedOn { string name = 1; int32 level = 2; repeated int32 parts = 3; HandedOn next = 4; int64 id = 5;
                         double x = 6; float y = 1000; }
      message Tree { string name = 1; int32 value = 2; })");
  for (int round = 0; round < 20; ++round) {
    const std::string sent = server.WriteRandom("HandedOn", 2);
    HandedOn record = pb::decode<HandedOn>(sent);
    record.level = 77;
    // In protobuf the last value of a single field wins, so appending a second `level` to the sent
    // bytes gives the same message with only the level replaced.
    CHECK(server.AreEqual("HandedOn", pb::encode(record), sent + server.Write("HandedOn", "level: 77")));
  }
  // Tree is not handed on, so the name is gone after decoding and only the value is written.
  CHECK(server.Read("Tree", pb::encode(pb::decode<Tree>(server.Write("Tree", "name: 'oak' value: 3")))) == "value: 3");
}

TEST_CASE("a member that the descriptor lacks keeps its default and is logged once, also across a reload") {
  const std::string declarations = "message HandedOn { int64 id = 2; }";
  Peer server(declarations);
  std::vector<std::string> warnings;
  logger::setAppender([&](logger::Level level, std::string_view message) {
    if (level == logger::Level::Warn) warnings.emplace_back(message);
  });

  CHECK(pb::decode<HandedOn>(server.Write("HandedOn", "id: 5")) == HandedOn{.id = 5});
  // Loads the same declarations again, after which the message is bound anew; the single warning
  // expected below shows that this does not repeat it.
  REQUIRE(pb::load(DescriptorSetOf(declarations)));
  CHECK(server.Read("HandedOn", pb::encode(HandedOn{.id = 5, .level = 6})) == "id: 5");

  small::Reset();  // the appender must not outlive `warnings`
  REQUIRE(warnings.size() == 1);
  CHECK(warnings[0] == "sample.HandedOn.level does not travel: the descriptor of sample.HandedOn has no such field");
}

TEST_CASE("a member that cannot hold its field is an error, every time and also for the messages around it") {
  // Each of these clashes with the struct, where `owner` is a single integer and `ranks` a list of
  // enumeration values.
  const char* const fields[]{"string owner", "double owner", "repeated int64 owner", "map<int32, int32> ranks",
                             "int32 ranks"};
  for (const std::string field : fields) {
    CAPTURE(field);
    Peer server("message Parcel { Badge badge = 1; }  message Badge { " + field + " = 1; }");
    // The second time shows that a failed binding is not remembered as a usable one.
    for (int time = 0; time < 2; ++time) {
      // Even empty input is refused, and through Parcel, which merely contains the faulty Badge:
      // the types are checked before any byte is read.
      CHECK_THROWS_WITH(pb::decode<Parcel>(""), doctest::Contains("which the struct's member cannot hold"));
      // "owner" and "ranks" both have five letters, so the last five characters of the declaration
      // are the field's name.
      CHECK_THROWS_WITH(pb::encode(Badge{}),
                        doctest::Contains(("sample.Badge." + field.substr(field.size() - 5)).c_str()));
    }
  }
}

TEST_CASE("descriptor sets can be loaded again, changed or not") {
  Peer server("message HandedOn { int64 id = 1; }  message Tree { int32 value = 1; }  message Badge {}");
  // 08 is the tag of number 1 as a varint. After the reload the same field is written with 10,
  // number 2, and the value of Tree with 18, number 3.
  CHECK(pb::encode(HandedOn{.id = 5}) == "\x08\x05");

  // HandedOn is renumbered, Tree moves into a set that is loaded earlier, Badge goes.
  REQUIRE(pb::load(DescriptorSetOf("message Tree { int32 value = 3; }", "trees.proto")));
  REQUIRE(pb::load(DescriptorSetOf("message HandedOn { int64 id = 2; }")));
  // Empty input is a valid set without files. The refused one after it leaves the loaded
  // descriptors in place, as the encodings below show.
  CHECK(pb::load(""));
  CHECK(!pb::load("no descriptor set"));

  CHECK(pb::encode(HandedOn{.id = 5}) == "\x10\x05");
  CHECK(pb::encode(Tree{.value = 5}) == "\x18\x05");
  CHECK_THROWS_WITH(pb::encode(Badge{}), R"(sample.Badge: no descriptor has the message "sample.Badge")");
}

TEST_CASE("a descriptor of proto2 gets its lists unpacked, its required zeros, and texts of any bytes") {
  google::protobuf::FileDescriptorSet set;
  REQUIRE(set.ParseFromString(
      DescriptorSetOf("message Badge { int64 owner = 1; repeated Rank ranks = 2; string title = 3; } "
                      "enum Rank { RANK_NONE = 0; RANK_BRONZE = 1; }")));
  google::protobuf::FileDescriptorProto& file = *set.mutable_file(1);
  // A file that names no syntax counts as proto2.
  file.clear_syntax();
  file.mutable_message_type(0)->mutable_field(0)->set_label(google::protobuf::FieldDescriptorProto::LABEL_REQUIRED);
  REQUIRE(pb::load(set.SerializeAsString()));

  const Badge badge{.ranks = {Rank::RANK_BRONZE, Rank::RANK_BRONZE}, .title = "\xFF"};
  // 08 00 is the required owner, written although it is 0. The two ranks have a tag each, 10 01 10
  // 01, where a packed list would be 12 02 01 01. The title FF is not UTF-8. The length 9 is given
  // because of the zero byte.
  const std::string bytes("\x08\x00\x10\x01\x10\x01\x1A\x01\xFF", 9);
  CHECK(pb::encode(badge) == bytes);
  CHECK(pb::decode<Badge>(bytes) == badge);
}

TEST_CASE("descriptors that protoc would never write are refused") {
  google::protobuf::FileDescriptorSet set;
  REQUIRE(set.ParseFromString(DescriptorSetOf("message HandedOn { int64 id = 1; int64 level = 2; }")));
  // 0 and -1 are below the smallest number allowed, 1 << 29 is one above the largest, and 2 is
  // already taken by `level`.
  for (const int32_t number : {0, -1, 1 << 29, 2}) {
    CAPTURE(number);
    set.mutable_file(1)->mutable_message_type(0)->mutable_field(0)->set_number(number);
    // Loading still succeeds; the number is refused when the message is first used.
    REQUIRE(pb::load(set.SerializeAsString()));
    CHECK_THROWS_WITH(pb::decode<HandedOn>(""), doctest::Contains(fmt::format("the number {}", number).c_str()));
  }
}

TEST_CASE("every message of the schema fits the project's descriptor sets") {
  // Has no appender of its own to fill: a single warning, such as for a member without a field, is
  // enough to fail the test, though the loop goes on and reports the rest.
  codec::Codec codec([](std::string_view warning) { FAIL_CHECK(warning); });
  for (const auto& file : std::filesystem::directory_iterator(small::ResourceDirectory() / "pb")) {
    CHECK(codec.AddDescriptorSet(ReadBytes(file)).error == "");
  }
  std::set<std::string_view> checked;
  for (const codec::TypeInfo* type : codec::AllTypes()) {
    // The samples belong to these tests and are not in the project's descriptor sets.
    if (type->name.starts_with("sample.")) continue;
    CHECK(codec.Check(*type).error == "");
    checked.insert(type->name);
  }
  // Without these two the test would also pass if the list of types were empty and nothing had
  // been checked.
  CHECK(checked.contains("HeroRecord"));
  CHECK(checked.contains("Protocol3400Reply"));
}

}  // namespace
}  // namespace host
