/*
 * Keeps the alliance's help requests in gCorpsData.helpInfo and counts those of other members. A
 * fetch replaces the list, and helping everyone drops all but the player's own requests and sets
 * the help dot to 0.
 */
#include "records/alliance/data_corps_help.h"
#include "core/config_model_group.h"
#include "core/own_player.h"
#include "core/text/localization.h"

namespace game {
namespace {

bool IsOfAnotherMember(const AllianceHelpRequest& help) { return !IsOwnPlayer(help.sender->senderId); }

}  // namespace

std::string GetCorpsHelpName(const AllianceHelpRequest& help) {
  if (help.helpType != CorpsHelpType::Building && help.helpType != CorpsHelpType::Technology) return "";
  return tr(GetEntityNameKey(help.helpModel, help.sender->nation));
}

// A request counts if it is another member's, the player is not among its helpers and there is
// room: with a maximum of 10, one with 10 helpers is out. The list is a parameter because
// OnRedPoint counts the requests of its message, not helpInfo.
int64_t GetCorpsCanHelpNum(const std::vector<AllianceHelpRequest>& helps) {
  return std::ranges::count_if(helps, [](const AllianceHelpRequest& help) {
    return IsOfAnotherMember(help) && std::ranges::none_of(help.helped, IsOwnPlayer) &&
           std::ssize(help.helped) < GetCorpsConstValue(CORPS_CONST_KEY::help_number_of_people_max);
  });
}

int64_t GetCorpsHelpExceptSelfNum() { return std::ranges::count_if(gCorpsData.helpInfo, IsOfAnotherMember); }

// Requests

void RequestCorpsHelp(Action onDone) {
  SendRequest(Protocol3726{}, [onDone](const Protocol3726Reply& reply) {
    SetCorpsHelpInfo(reply.helps);
    if (onDone) onDone();
  });
}

void RequestCorpsHelpAll(Action onDone) {
  SendRequest(Protocol3727{}, [onDone](const Protocol3727Reply&) {
    DelCorpsHelpExceptSelf();
    UpdateCorpsOneRedPoint({.type = CORPS_RED_POINT_TYPE::help, .count = 0});
    if (onDone) onDone();
  });
}

// Changes

void SetCorpsHelpInfo(std::vector<AllianceHelpRequest> helps) { gCorpsData.helpInfo = std::move(helps); }

// Overwrites the entry with the same id; a request that the list does not hold is ignored, not
// added.
void UpdateOneHelp(const AllianceHelpRequest& help) {
  const auto held = std::ranges::find(gCorpsData.helpInfo, help.helpId, &AllianceHelpRequest::helpId);
  if (held != gCorpsData.helpInfo.end()) *held = help;
}

void DelCorpsHelpExceptSelf() { std::erase_if(gCorpsData.helpInfo, IsOfAnotherMember); }

}  // namespace game
