/// The stand-in server's rules for the handbook and the commanders, whose answers build on what came before. Like
/// those of demo/app/server/city_rules.h they read the client's records.
#pragma once
#include <optional>
#include <string>

namespace demo {

/// Both are a google.protobuf.Any. Nothing where a file is to answer: the handbook at the login, and the heroes' form
/// of the requests that commanders share with them.
std::optional<std::string> AnswerAboutHeroes(const std::string& request);

}  // namespace demo
