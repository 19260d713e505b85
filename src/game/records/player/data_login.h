/// What is done once in each login of the player. A lost connection that comes back in the game is none.
#pragma once
#include "core/core.h"

namespace game {

struct LoginStore {
  bool firstOpenMainScene = false;   // the city was entered
  bool isAllianceChatShown = false;  // in the HUD's preview
  bool easyModePopView = false;      // the map's easy mode was offered
  bool isSeasonKnown = false;        // the city-attack season was fetched; a battle or a new day changes it
  seconds announcedDayEnd{};         // of the server's day that was announced last, or in which the login was

  // Offers that are still to open by themselves
  bool payRebateIsOpen = true;
  bool firstRechargeIsOpen = true;
  bool firstSuperGiftIsOpen = true;
  bool firstConditionGiftIsOpen = true;  // and once more for each new gift
};
extern LoginStore& gLoginData;

}  // namespace game
