/*
 * Checks the decoders for JSON, base64 and compressed data and the MD5 digest, with small inputs
 * whose results are known and with input that has to be refused. JSON reports a failure through an
 * empty optional, while base64 and decompression throw.
 */
#include "host/codecs.h"
#include <zlib.h>
#include <nlohmann/json.hpp>
#include "host/game_script_handler.h"

namespace host {
namespace {
using namespace std::string_literals;
using GameScriptHandler::analyzeCompressedData;

// compressBound gives the largest size the result can have, and compress2 replaces it with the
// real one, to which the string is then cut.
std::string Compress(std::string_view data) {
  uLongf size = compressBound(data.size());
  std::string packed(size, '\0');
  REQUIRE(compress2(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(data.data()),
                    data.size(), Z_BEST_SPEED) == Z_OK);
  return packed.substr(0, size);
}

TEST_CASE("JSON is read and written, and what is malformed or too deep is refused") {
  // The id is 2^53 + 1, which a double cannot hold, so integers must not pass through one.
  const std::string text = R"({"id":9007199254740993,"list":[1.5,null,"é"]})";
  CHECK(codecs::jsonEncode(*codecs::jsonDecode(text)) == text);
  // null is a value of its own and must be told apart from a failure.
  CHECK(codecs::jsonDecode("null").has_value());
  // A byte that is not valid UTF-8 is replaced and does not make the encoding fail.
  CHECK(codecs::jsonEncode("a\xff") == "\"a\uFFFD\"");
  // In turn: empty, cut off, followed by more text, too large for a double, and nested 5000 deep.
  for (const std::string& bad : {""s, "{"s, "{} x"s, "1e999"s, std::string(5000, '[') + std::string(5000, ']')}) {
    CHECK_FALSE(codecs::jsonDecode(bad).has_value());
  }
}

TEST_CASE("base64 is decoded with or without padding and line breaks") {
  const std::pair<std::string, std::string> cases[] = {
      {"", ""}, {"Zg==", "f"}, {"Zm8=\n", "fo"}, {"Zm8", "fo"}, {"Zm9v\r\nYmFy", "foobar"}, {"AP/+", "\0\xff\xfe"s}};
  for (const auto& [text, bytes] : cases) CHECK(codecs::base64Decode(text) == bytes);
  // A foreign character, data after the padding, and a fifth character whose 6 bits are too few
  // for a byte.
  for (const char* bad : {"Zm9v!", "Zg==Zg==", "Zm9vY"}) CHECK_THROWS(codecs::base64Decode(bad));
}

TEST_CASE("an MD5 keeps its leading zeros") {
  CHECK(codecs::md5("") == "d41d8cd98f00b204e9800998ecf8427e");
  // This digest begins with a 0; without padding it would be 31 digits long instead of 32.
  CHECK(codecs::md5("a") == "0cc175b9c0f1b6a831c399e269772661");
}

TEST_CASE("zlib and gzip data are inflated; damaged data and bombs are refused") {
  const std::string text(100'000, 'x'), packed = Compress(text);
  CHECK(analyzeCompressedData(packed) == text);
  CHECK(analyzeCompressedData(codecs::base64Decode("H4sIAAAAAAAAA6uuBQBDv6ajAgAAAA==")) == "{}");

  CHECK_THROWS(analyzeCompressedData(""));
  CHECK_THROWS(analyzeCompressedData("plain text"));
  // The missing byte belongs to the checksum that ends a zlib stream, so having the whole text is
  // not enough.
  CHECK_THROWS_WITH(analyzeCompressedData(packed.substr(0, packed.size() - 1)), "damaged compressed data: cut off");
  // 17 MiB of zeros pack into a small input, so the bound has to be on the output.
  CHECK_THROWS_WITH(analyzeCompressedData(Compress(std::string(17 << 20, '\0'))),
                    "the compressed data inflate to too much");
}

}  // namespace
}  // namespace host
