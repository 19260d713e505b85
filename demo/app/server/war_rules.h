/// The stand-in server's rules for the card war and the scuffle: an attack counts, and what it wins shows on the map,
/// in the report and on the event's page.
#pragma once
#include <optional>
#include <string>

namespace demo {

struct Deeds;

// Messages are a google.protobuf.Any.

/// What the files have answered, as it goes on from the player's deeds. Nothing for other requests.
std::optional<std::string> ContinueAboutWars(Deeds& deeds, const std::string& request, const std::string& reply);
/// The same for a server message that follows such an answer.
std::optional<std::string> ContinueMessageAboutWars(Deeds& deeds, const std::string& message);

}  // namespace demo
