/*
 * Sends messages between pb and protobuf's own library and checks that each understands the other.
 * Most cases start with a Peer, which resets the host and loads the descriptors that pb needs;
 * expected bytes or texts then come from the Peer, and expected values are written out as structs.
 * Bytes are compared directly where the encoding is fixed, and by meaning where the order of a
 * map's items is free. The later cases cover merging, buffer growth, refused values and the Any
 * wrapper.
 */
#include "host/pb.h"
#include "host/small/runtime.h"
#include "samples/samples.h"
#include "tests/codec/peer.h"

namespace host {
namespace {

using namespace sample;
using namespace std::chrono_literals;

TEST_CASE("every kind of field means the same to us as to protobuf") {
  Peer peer;
  const std::string bytes = peer.Write("Singles", R"(
      int32: -5  int64: -6000000000  uint32: 4294967295  uint64: 18446744073709551615
      sint32: -2147483648  sint64: -7000000000  fixed32: 4294967294  fixed64: 8000000000  sfixed32: -7  sfixed64: -8
      float: 1.5  double: -0.1  bool: true  string: "英雄"  bytes: "\377\000"
      rank: RANK_GOLD  endTime: 1500  maybe: 0  last: 9)");
  // The largest uint64 has all 64 bits set and stands here as -1. The bytes are given with their
  // length, since the literal alone would end at its zero byte. The field maybe is present
  // although it is 0.
  const Singles singles{.int32 = -5,
                        .int64 = -6'000'000'000,
                        .uint32 = 4'294'967'295,
                        .uint64 = -1,
                        .sint32 = INT32_MIN,
                        .sint64 = -7'000'000'000,
                        .fixed32 = 4'294'967'294,
                        .fixed64 = 8'000'000'000,
                        .sfixed32 = -7,
                        .sfixed64 = -8,
                        .float_ = 1.5,
                        .double_ = -0.1,
                        .bool_ = true,
                        .string = "英雄",
                        .bytes = {"\377\000", 2},
                        .rank = Rank::RANK_GOLD,
                        .endTime = 1500ms,
                        .maybe = 0,
                        .last = 9};

  CHECK(pb::decode<Singles>(bytes) == singles);
  // Equal bytes, not just equal meaning: the fields must also come in the order in which protobuf
  // writes them.
  CHECK(pb::encode(singles) == bytes);
}

TEST_CASE("random messages of every kind of field, list and map come back as they were sent") {
  Peer peer;
  for (int round = 0; round < 60; ++round) {
    CAPTURE(round);
    const std::string sent = peer.WriteRandom("Everything", 3);
    const std::string back = pb::encode(pb::decode<Everything>(sent));
    REQUIRE(peer.AreEqual("Everything", sent, back));
    // Equality says nothing about how the values were written. The size also shows that no default
    // was sent needlessly and no number took more bytes than protobuf uses.
    REQUIRE(back.size() == sent.size());
  }
}

TEST_CASE("zeros and empty lists do not travel, but what is present does") {
  Peer peer;
  CHECK(pb::encode(Singles{}).empty());
  CHECK(pb::encode(Everything{}).empty());

  // Nothing in here differs from a default except by being there: an optional 0, a map item of 0
  // and false, one empty list item and an empty tree.
  const Everything hollow{
      .singles = Singles{.maybe = 0}, .maps = Maps{.flags = {{0, false}}}, .list = {{}}, .tree = Tree{}};
  const std::string bytes = pb::encode(hollow);
  CHECK(bytes == peer.Write("Everything", "singles {maybe: 0} maps {flags {key: 0 value: false}} list {} tree {}"));
  CHECK(pb::decode<Everything>(bytes) == hollow);
}

TEST_CASE("a list of numbers is taken packed or not, whatever its descriptor says") {
  Peer peer;
  for (int round = 0; round < 10; ++round) {
    const std::string packed = peer.WriteRandom("Lists", 0);
    // The same bytes are read as another type, which works because fields are matched by number.
    // Going there and back must restore the packed bytes exactly.
    const std::string unpacked = pb::encode(pb::decode<UnpackedLists>(packed));
    CHECK(unpacked == peer.Parse("UnpackedLists", packed)->SerializeAsString());
    CHECK(pb::encode(pb::decode<Lists>(unpacked)) == packed);
  }
}

TEST_CASE("a message that comes in pieces is merged, and the last word on a field or a key counts") {
  Peer peer;
  // Protobuf reads joined messages as one. Here int32 goes from 1 to 3 while int64 keeps its 2,
  // the list grows to 7 and 8, the numbers 1, 2 and 3 join up, and key 9 ends with 3.
  const std::string bytes =
      peer.Write("Everything", "singles {int32: 1 int64: 2} list {int32: 7} maps {int32 {key: 9 value: 1}}") +
      peer.Write("Everything", "maps {int32 {key: 3 value: 2}} lists {int32: [1, 2]}") +
      peer.Write("Everything", "singles {int32: 3} list {int32: 8} maps {int32 {key: 9 value: 3}}") +
      peer.Write("Everything", "lists {int32: 3}");

  CHECK(pb::decode<Everything>(bytes) == Everything{.singles = Singles{.int32 = 3, .int64 = 2},
                                                    .lists = Lists{.int32 = {1, 2, 3}},
                                                    .maps = Maps{.int32 = {{3, 2}, {9, 3}}},
                                                    .list = {{.int32 = 7}, {.int32 = 8}}});
}

TEST_CASE(
    "a map of integers may mix small, large and negative ones, and its items may leave out a half or turn round") {
  Peer peer;
  // The value 2^31 is the first that a signed 32-bit number cannot hold, and INT32_MAX the last
  // that it can.
  const Maps maps{.counts = {{-1, 1}, {0, 0}, {1, 1LL << 31}, {2, 300}, {INT32_MAX, INT32_MAX}}};
  // Compared by meaning, because protobuf promises no order for the items of a map.
  CHECK(peer.AreEqual("Maps", pb::encode(maps), peer.Write("Maps", R"(counts [
      {key: -1 value: 1}, {key: 0 value: 0}, {key: 1 value: 2147483648}, {key: 2 value: 300},
      {key: 2147483647 value: 2147483647}])")));
  CHECK(pb::decode<Maps>(pb::encode(maps)) == maps);

  const std::string onlyKey = "\x82\x01\x02\x08\x05", onlyValue = "\x82\x01\x02\x10\x06";
  const std::string valueFirst = "\x82\x01\x04\x10\x07\x08\x08", valueTwice = "\x82\x01\x06\x08\x09\x10\x01\x10\x02";
  // A missing half counts as 0, which gives {5, 0} and {0, 6}. The order of the halves does not
  // matter, and of two values in one item the last stays, so 9 has 2.
  CHECK(pb::decode<Maps>(onlyKey + onlyValue + valueFirst + valueTwice) ==
        Maps{.counts = {{0, 6}, {5, 0}, {8, 7}, {9, 2}}});
}

TEST_CASE("a large map is sorted, and the last value of a key counts") {
  Peer peer;
  std::string bytes;
  // 7 and 50 share no factor, so the values 0 to 49 reach each of the 50 keys once, out of order:
  // 0, 7, 14 and so on. The values 50 to 99 reach them again, as 0 and 50 both give key 0.
  for (int value = 0; value < 100; ++value) bytes += pb::encode(Maps{.int32 = {{value * 7 % 50, value}}});

  const Maps maps = pb::decode<Maps>(bytes);
  REQUIRE(maps.int32.size() == 50);
  for (int value = 50; value < 100; ++value) CHECK(maps.int32.get(value * 7 % 50) == value);
}

TEST_CASE("a message is whole wherever the encoder's buffer has to grow in it") {
  Peer peer;
  // Here lists is declared as an Any, so the encoder must wrap the inner message while its buffer
  // grows. Field 300 needs a tag of two bytes, which a growth may also fall upon.
  const std::string descriptors = DescriptorSetOf(R"(
      message Lists { repeated int64 int64 = 1; repeated string string = 300; }
      message Everything { google.protobuf.Any lists = 2; })");
  // One more byte each round moves the place where the buffer runs full.
  for (size_t length = 4000; length < 4100; ++length) {
    small::Reset();  // for a buffer of the first size
    pb::load(descriptors);
    const Everything sent{.lists = Lists{.int64 = {-1, 300, -1}, .string = {"a", std::string(length, 'b')}}};
    REQUIRE(pb::decode<Everything>(pb::encode(sent)) == sent);
  }
}

TEST_CASE("what its field cannot carry is not sent in part") {
  Peer peer;
  // The path counts items from 0, so the second one is list[1]. 2^32 needs 33 bits.
  CHECK_THROWS_WITH(pb::encode(Everything{.list = {{}, {.int32 = 1LL << 32}}}),
                    "sample.Everything.list[1].int32: 4294967296 does not fit into the 32 bits of its field");
  CHECK_THROWS_WITH(pb::encode(Singles{.string = "cut \xE8\x8B"}), "sample.Singles.string: a text that is not UTF-8");
  // Unlike 2^32, a -1 is accepted: it is sent as 32 set bits, which protobuf reads as 4294967295.
  CHECK(peer.Read("Singles", pb::encode(Singles{.uint32 = -1})) == "uint32: 4294967295");
}

TEST_CASE("the wrapper is protobuf's own Any") {
  Peer peer;
  const Tree tree{.value = 1, .left = Tree{.value = 2}, .named = {{"root", {.children = {{.value = 3}}}}}};
  CHECK(pb::encodeAny(tree) == Wrap("sample.Tree", pb::encode(tree)));
  CHECK(pb::encodeAny(Tree{}) == Wrap("sample.Tree", ""));
  CHECK(pb::decodeAny<Tree>(pb::encodeAny(tree)) == tree);
  CHECK(pb::decodeAny<Tree>(pb::encodeAny(Tree{})) == Tree{});
  // An Any within an Any is opened until the message itself appears.
  CHECK(pb::decodeAny<Tree>(Wrap("google.protobuf.Any", pb::encodeAny(tree))) == tree);
}

TEST_CASE("a wrapper's type is what follows the first twenty characters, whatever they are") {
  Peer peer;
  // This prefix is as long as the usual "type.googleapis.com/", 20 characters.
  const std::string bytes = Wrap("sample.Tree", peer.Write("Tree", "value: 4"), "twenty/characters:20");
  CHECK(pb::TypeNameOf(bytes) == "sample.Tree");
  CHECK(pb::decodeAny<Tree>(bytes).value == 4);

  // "short/sample.Tree" has only 17 characters, so nothing is left for a name.
  CHECK(pb::TypeNameOf(Wrap("sample.Tree", "", "short/")) == "");
  // This prefix has 21 characters, so its last letter becomes part of the name.
  CHECK_THROWS_WITH(pb::decodeAny<Tree>(Wrap("sample.Tree", "", "one/character/too/far")),
                    R"(sample.Tree at byte 0: no descriptor has the message "rsample.Tree")");
  CHECK_THROWS(pb::decodeAny<Tree>(""));
  CHECK_THROWS(pb::TypeNameOf("\x0A\x7F"));
}

}  // namespace
}  // namespace host
