/// The stand-in server's rules for the player's own marches on the shared map. Rallies are left to the files.
#pragma once
#include <chrono>
#include <optional>
#include "demo/app/server/told.h"

namespace demo {

struct Deeds;

/// Orders to a march or a troop; nothing for any other request. It is a google.protobuf.Any.
std::optional<Told> AnswerAboutMarches(Deeds& deeds, const std::string& request);
/// What the files have answered, with the player's troops and marches as they are now.
std::optional<std::string> ContinueAboutMarches(Deeds& deeds, const std::string& request, const std::string& reply);

/// When one next arrives, has fought or has gathered enough.
std::optional<std::chrono::milliseconds> NextMarchEvent(const Deeds& deeds);
/// Of all marches whose time is up.
News AdvanceMarches(Deeds& deeds);

}  // namespace demo
