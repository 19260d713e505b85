/// JSON, base64 and MD5. Whoever looks into a JSON value includes <nlohmann/json.hpp>, which is slow to compile.
#pragma once
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <string>
#include <string_view>

namespace host::codecs {

/// Nothing for a text that is not JSON, or that is nested too deeply to be handled safely.
std::optional<nlohmann::json> jsonDecode(std::string_view text);
/// Bytes that are not UTF-8 become the replacement character.
std::string jsonEncode(const nlohmann::json& value);
/// Skips white space and needs no padding. Raises an error for anything else that is not base64.
std::string base64Decode(std::string_view text);
/// In lower-case hexadecimal.
std::string md5(std::string_view data);

}  // namespace host::codecs
