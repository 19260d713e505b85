/// What lasts as long as a login, and what as long as a connection.
#pragma once
#include "core/core.h"

namespace game {

/// What is done once in each login of the player. A lost connection that comes back in the game is none.
struct LoginStore {
  bool hasEnteredCity = false;                 // from then on, clouds cover the way into it
  bool isWorldChatChosen = false;              // in the HUD's preview, by a member of an alliance
  bool easyModePopView = false;                // the map's easy mode was offered
  bool easyMode = false;                       // … and is on: marches are drawn simplified
  bool isShowCollectionTotalRedPoint = false;  // the handbook gives more, and the player has not looked at it
  seconds announcedDayEnd{};                   // the midnight after which FollowServerDay announces a new day

  // True until the offer has opened by itself
  bool payRebateIsOpen = true;
  bool firstRechargeIsOpen = true;
  bool firstSuperGiftIsOpen = true;
  bool firstConditionGiftIsOpen = true;  // and once more for each new gift
  bool appointmentIsOpen = true;         // the reward for early registration
};
extern LoginStore& gLoginData;

/// The first message of a login, also after a lost connection. What only the server's messages tell ends with it: each
/// push handler forgets its own.
inline constexpr int64_t loginBegins = 11100;

/// What has come since that message.
struct ConnectionStore {
  // True while the record is that of the lost connection. What comes first then replaces it, and the rest adds to it.
  bool isAllianceOld = false;
  bool areCampsOld = false;
  bool areSpecialPoolsOld = false;  // of the recruitment
  bool areTasksOld = false;
  bool areMapReportsOld = false;
  bool areOreTasksOld = false;

  bool isSeasonKnown = false;   // the city-attack season was fetched; a battle or a new day changes it
  bool isRebirthKnown = false;  // the same, of a hero
  bool isCardWarKnown = false;  // the card war was fetched
};
extern ConnectionStore& gConnectionData;

}  // namespace game
