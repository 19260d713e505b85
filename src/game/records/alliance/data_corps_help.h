/// Members help each other: each help shortens a construction or a research.
#pragma once
#include "records/alliance/data_corps.h"

namespace game {

/// The `helpType` of a request.
namespace CorpsHelpType {
inline constexpr std::string_view Building = "ALLIANCE_HELP_BUILDING", Technology = "ALLIANCE_HELP_TECHNOLOGY";
}

/// The building or the research that the help is for; "" for a help of another type.
std::string GetCorpsHelpName(const AllianceHelpRequest& help);
/// With how many of the requests the player can still help.
int64_t GetCorpsCanHelpNum(const std::vector<AllianceHelpRequest>& helps);
/// How many of `helpInfo` are not the player's own, helped or not.
int64_t GetCorpsHelpExceptSelfNum();

/// Fetches who in the alliance asks for help.
void RequestCorpsHelp(Action onDone = {});
/// Helps everyone. Only the player's own requests stay in the record.
void RequestCorpsHelpAll(Action onDone = {});

// Changes

void SetCorpsHelpInfo(std::vector<AllianceHelpRequest> helps);
void UpdateOneHelp(const AllianceHelpRequest& help);
void DelCorpsHelpExceptSelf();

}  // namespace game
