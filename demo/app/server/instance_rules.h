/// The stand-in server's rules for the warlord island and the stake: what was cleared, used up or claimed stays so.
#pragma once
#include <optional>
#include <string>

namespace demo {

struct Deeds;

/// What the files have answered, as it goes on from the player's deeds. Both are a google.protobuf.Any. Nothing for
/// other requests.
std::optional<std::string> ContinueAboutInstances(Deeds& deeds, const std::string& request, const std::string& reply);

}  // namespace demo
