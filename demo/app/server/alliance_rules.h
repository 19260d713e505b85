/// The stand-in server's rules for the player's own alliance: donations and titles build on what came before. Like
/// those of demo/app/server/city_rules.h they read the client's records.
#pragma once
#include <optional>
#include <string>

namespace demo {

/// Both are a google.protobuf.Any. Nothing where a file is to answer, as at the login.
std::optional<std::string> AnswerAboutAlliance(const std::string& request);

}  // namespace demo
