/// The stand-in server's rules for a city. What it says there repeats whole records of buildings and heroes as they
/// are now, which no file can know. It has no records of its own, and reads those of the client.
#pragma once
#include <optional>
#include <string>

namespace demo {

// Messages are a google.protobuf.Any.

/// Speed-ups with items, garrisons and the saved layouts; nothing for any other request.
std::optional<std::string> AnswerAboutCity(const std::string& request);
/// The message about the construction queues after the work on a building has begun, changed or ended.
std::string ReportQueues(int64_t buildingId);

}  // namespace demo
