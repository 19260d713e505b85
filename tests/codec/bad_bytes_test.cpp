/*
 * Checks how the decoder treats damaged, oversized and extreme input. For damaged and cut-off
 * messages and for texts, protobuf itself gives the expected verdict through a Peer; elsewhere the
 * expected error or value is written out. RefusalOf turns a decoding error into a text, and
 * AgreesWithProtobuf builds on it to compare the verdicts and to encode again what was accepted.
 */
#include <cmath>
#include "codec/decoder.h"
#include "host/pb.h"
#include "samples/samples.h"
#include "tests/codec/peer.h"

namespace host {
namespace {

using namespace sample;
using namespace std::string_literals;

/// Empty when the bytes are taken.
template <class Message> std::string RefusalOf(const std::string& bytes) {
  try {
    pb::decode<Message>(bytes);
    return "";
  } catch (const std::runtime_error& error) {
    // Only a runtime_error counts as a refusal; an exception of another kind escapes and fails the
    // test.
    return error.what();
  }
}

std::string Repeat(const std::string& piece, size_t count) {
  std::string bytes;
  while (count-- > 0) bytes += piece;
  return bytes;
}

/// We must take exactly what protobuf takes, and what we made of it must be a message again.
bool AgreesWithProtobuf(Peer& peer, const std::string& bytes) {
  const std::string refusal = RefusalOf<Everything>(bytes);
  INFO(fmt::format("{:02x}: {}", fmt::join(std::vector<uint8_t>(bytes.begin(), bytes.end()), " "), refusal));
  REQUIRE(refusal.empty() == (peer.Parse("Everything", bytes) != nullptr));
  if (!refusal.empty()) {
    REQUIRE(refusal.find(" at byte ") != std::string::npos);
    return false;
  }
  // Compared with its own second encoding and not with `bytes`, since accepted bytes need not be
  // in the form that the encoder would write.
  const std::string once = pb::encode(pb::decode<Everything>(bytes));
  REQUIRE(pb::encode(pb::decode<Everything>(once)) == once);
  return true;
}

TEST_CASE("damaged messages get the same verdict as from protobuf") {
  Peer peer;
  // Has its default seed, so it yields the same sequence of numbers on every run.
  std::mt19937 random;
  int taken = 0, refused = 0;
  for (int message = 0; message < 30; ++message) {
    const std::string sound = peer.WriteRandom("Everything", 1 + message % 2);
    // An empty message has no byte to change, and `random() % 0` would be undefined.
    for (int round = 0; round < 30 && !sound.empty(); ++round) {
      std::string bytes = sound;
      // Makes one to three changes: round 4 starts at 1 and counts down to 0, which is two. They
      // may hit the same byte.
      for (int changes = round % 3; changes >= 0; --changes) {
        const size_t place = random() % bytes.size();
        bytes[place] = static_cast<char>(random());
      }
      ++(AgreesWithProtobuf(peer, bytes) ? taken : refused);
    }
  }
  // Agreement would prove little if nearly all of the at most 900 messages had the same verdict.
  CHECK(taken > 100);
  CHECK(refused > 100);
}

TEST_CASE("a message that is cut off anywhere gets the same verdict as from protobuf") {
  Peer peer;
  // Each is cut before it gets its length: otherwise that length would give every cut away.
  for (const auto& [tag, type] :
       {std::pair{'\x0A', "Singles"}, {'\x12', "Lists"}, {'\x1A', "UnpackedLists"}, {'\x22', "Maps"}}) {
    const std::string whole = peer.WriteRandom(type, 1);
    // 127 is the largest length that fits into the single byte written for it. The last round, for
    // a short message, is the uncut one.
    for (size_t length = 0; length <= std::min<size_t>(whole.size(), 127); ++length) {
      AgreesWithProtobuf(peer, std::string{tag, static_cast<char>(length)} + whole.substr(0, length));
    }
  }
}

TEST_CASE("a refusal says what and where") {
  Peer peer;
  // Bytes are counted from 0, and a message that ends too early is reported at its end. Literals
  // with a zero byte need the suffix `s`, or they would stop there. In the case of 2^32, a length
  // cut to 32 bits would become 0 and pass.
  const std::pair<std::string, std::string> cases[]{
      {"\x32\x00\x32\x03\x72\x01\xFF"s, ".list[1].string at byte 6: a text that is not UTF-8"},
      {"\x0A\x02\x08\x80", ".singles.int32 at byte 4: cut off within a value"},
      {"\x0A\x0C\x10" + Repeat("\xFF", 11), ".singles.int64 at byte 3: a number without an end"},
      {"\x12\x05\x3A\x03xyz", ".lists.fixed32 at byte 7: cut off within a value"},
      {"\x22\x03\x7A\x05x", ".maps.messages at byte 4: a length beyond the end"},
      {"\x3A\x80\x80\x80\x80\x10", ".tree at byte 6: a length beyond the end"},  // 2^32
      {"\x00\x05"s, " at byte 1: a field without a number"},
      {"\x0F", " at byte 1: an unknown wire type"},
      {"\xFF\xFF\xFF\xFF\x0F", " at byte 5: an unknown wire type"},
      {"\x7B\x08\x01", " at byte 3: a group without an end"},
      {"\x7B\x74", " at byte 2: the end of a group that has not begun"},
  };
  for (const auto& [bytes, refusal] : cases) {
    CHECK(RefusalOf<Everything>(bytes) == "sample.Everything" + refusal);
    CHECK(!peer.Parse("Everything", bytes));
  }
}

TEST_CASE("texts are held to UTF-8 as strictly as by protobuf") {
  Peer peer;
  // These bytes lie at the borders of what UTF-8 allows: C1 and F5 never occur in it, and E0, ED,
  // F0 and F4 each narrow the range of the byte that follows.
  for (const char first : "\x7F\x80\xC1\xC2\xDF\xE0\xE1\xED\xEF\xF0\xF3\xF4\xF5"s) {
    for (const char second : "\x7F\x80\x8F\x90\x9F\xA0\xBF\xC0"s) {
      for (const std::string rest : {"", "\x80", "\x80\xBF", "\xBFz"}) {
        // The seven ASCII bytes put the first byte under test at index 7 and the second at 8, so
        // the sequence straddles a border of eight bytes.
        const std::string text = "7 bytes"s + first + second + rest;
        // 72 is the tag of field 14 with a length. The text has at most 11 bytes, so one byte is
        // enough for that length.
        CHECK(codec::IsUtf8(text) ==
              (peer.Parse("Singles", "\x72"s + static_cast<char>(text.size()) + text) != nullptr));
      }
    }
  }
}

TEST_CASE("nesting is capped: of messages, of unknown groups and of wrappers") {
  // Not used by name in this test, but creating it is what supplies pb with the descriptors.
  Peer peer;
  Tree tree;
  std::string wrapped = pb::encodeAny(tree);
  const auto nest = [&] {
    tree = Tree{.left = std::move(tree)};
    wrapped = Wrap("google.protobuf.Any", wrapped);
  };
  // Goes exactly to the cap, which must still be accepted; the single nest() further down goes one
  // beyond it.
  for (int depth = 0; depth < codec::Decoder::deepestNesting; ++depth) nest();
  CHECK(pb::decode<Tree>(pb::encode(tree)) == tree);
  CHECK_NOTHROW(pb::decodeAny<Tree>(wrapped));

  nest();
  CHECK_THROWS_WITH(pb::decode<Tree>(pb::encode(tree)), doctest::Contains("nested too deep"));
  CHECK_THROWS_WITH(pb::decodeAny<Tree>(wrapped), doctest::Contains("nested too deep"));
  // 7B opens a group with the number 15, so this is 100,000 groups, each within the one before.
  CHECK_THROWS_WITH(pb::decode<Tree>(std::string(100'000, '\x7B')), doctest::Contains("nested too deep"));
}

TEST_CASE("a few bytes cannot ask for any amount of memory") {
  Peer peer;
  // Each element takes two bytes on the wire but a whole Singles in memory. The added 1 takes
  // their total just over the limit.
  const std::string emptyElements = Repeat("\x32\x00"s, codec::Decoder::memoryLimit / sizeof(Singles) + 1);
  CHECK(RefusalOf<Everything>(emptyElements) == "sample.Everything.list at byte 1: it takes too much memory");
}

TEST_CASE("times and quantities are held within their bound, ids are not") {
  Peer peer;
  // Builds both the input and the expected result. The id and the map's key are INT64_MAX in both,
  // which shows that they are not clamped.
  const auto make = [](int64_t most, int64_t least, double noNumber) {
    return Quantities{.id = INT64_MAX,
                      .count = most,
                      .change = least,
                      .scores = {-7, most},
                      .countById = {{1, 2}, {INT64_MAX, least}},
                      .time = std::chrono::seconds(most),
                      .speeds = {0.5, static_cast<double>(most), noNumber}};
  };
  // The extremes come back as plus and minus largestQuantity, and a NaN comes back as 0.
  const auto read = pb::decode<Quantities>(pb::encode(make(INT64_MAX, INT64_MIN, NAN)));
  CHECK(read == make(codec::largestQuantity, -codec::largestQuantity, 0));
}

}  // namespace
}  // namespace host
