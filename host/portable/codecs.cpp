/*
 * Converts between raw text and values: JSON both ways, base64 to bytes, and bytes to an MD5 in
 * hexadecimal. Unusable JSON is answered with nothing, while the base64 and MD5 functions throw.
 */
#include "host/codecs.h"
#include <fmt/ranges.h>
#include <openssl/evp.h>
#include <nlohmann/json.hpp>
#include <span>

namespace host::codecs {
namespace {

/// Copying, comparing and writing a value recurse, so its depth decides how much of the stack they take.
constexpr int maxJsonDepth = 128;

bool IsDeeperThan(const nlohmann::json& value, int levels) {
  if (!value.is_structured()) return false;
  // Only arrays and objects use up a level: with a limit of 128, the 129th container inside one
  // another is met at level 0 and refused. The search itself thus never recurses further than
  // that.
  return levels == 0 ||
         std::any_of(value.begin(), value.end(), [levels](const auto& part) { return IsDeeperThan(part, levels - 1); });
}

}  // namespace

std::optional<nlohmann::json> jsonDecode(std::string_view text) {
  auto value = nlohmann::json::parse(text, nullptr, /*allow_exceptions=*/false);
  if (value.is_discarded() || IsDeeperThan(value, maxJsonDepth)) return std::nullopt;
  return std::make_optional(std::move(value));
}

std::string jsonEncode(const nlohmann::json& value) {
  constexpr int oneLine = -1;
  // Bytes that are not valid UTF-8 become the replacement character; the library's default would
  // throw.
  return value.dump(oneLine, ' ', /*ensure_ascii=*/false, nlohmann::json::error_handler_t::replace);
}

std::string base64Decode(std::string_view text) {
  constexpr std::string_view digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
  constexpr std::string_view whiteSpace = " \t\r\n";
  constexpr int digitBits = 6, byteBits = 8;

  std::string bytes;
  uint32_t pending = 0;
  int pendingBits = 0;
  // A text of nothing but padding gives npos, and npos + 1 is 0, so the result is empty.
  for (const char character : text.substr(0, text.find_last_not_of("= \t\r\n") + 1)) {
    if (whiteSpace.find(character) != whiteSpace.npos) continue;
    const size_t digit = digits.find(character);
    if (digit == digits.npos) throw std::invalid_argument("a text that is not base64");
    pending = pending << digitBits | static_cast<uint32_t>(digit);
    pendingBits += digitBits;
    if (pendingBits >= byteBits) {
      pendingBits -= byteBits;
      // The cast keeps the low 8 bits, so bits already written may stay in pending. "TWE=" has the
      // digits 19, 22 and 4: 1238 >> 4 is 77, "M", then 79236 >> 2 ends in 97, "a".
      bytes.push_back(static_cast<char>(pending >> pendingBits));
    }
  }
  // A single digit left over holds 6 bits, too few for a byte.
  if (pendingBits == digitBits) throw std::invalid_argument("a base64 text that is cut off");
  return bytes;
}

std::string md5(std::string_view data) {
  unsigned char digest[EVP_MAX_MD_SIZE];
  unsigned size = 0;
  if (!EVP_Digest(data.data(), data.size(), digest, &size, EVP_md5(), nullptr)) {
    throw std::runtime_error("this system offers no MD5");
  }
  return fmt::format("{:02x}", fmt::join(std::span(digest, size), ""));
}

}  // namespace host::codecs
