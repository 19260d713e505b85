/// The stand-in server's rules for hero equipment, which go on from the pieces as the client has them now.
#pragma once
#include <chrono>
#include <optional>
#include "demo/app/server/told.h"

namespace demo {

/// The request is a google.protobuf.Any. Nothing for one that is not about equipment, and for what only files know.
std::optional<Told> AnswerAboutEquipment(const std::string& request);

/// When a piece in an upgrade slot next reaches a level.
std::optional<std::chrono::milliseconds> NextEquipmentLevel();
/// Of all slots whose time is up.
News RaiseEquipmentLevels();

}  // namespace demo
