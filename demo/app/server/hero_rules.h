/// The stand-in server's rules for the growth of heroes, the handbook and the commanders, whose answers build on what
/// came before. Like those of demo/app/server/city_rules.h they read the client's records.
#pragma once
#include <optional>
#include <string>

namespace demo {

/// Both are a google.protobuf.Any. Nothing where a file is to answer: the handbook at the login, and whatever is about
/// a hero whom the player does not have.
std::optional<std::string> AnswerAboutHeroes(const std::string& request);
/// What the files have answered, as it goes on from the player's heroes and recruit pools. Nothing for other requests.
std::optional<std::string> ContinueAboutHeroes(const std::string& request, const std::string& reply);

}  // namespace demo
