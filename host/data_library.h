/// The store, the account service, facts about this build, and statistics.
#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>
#include <vector>
#include "host/enums.h"

namespace host {

class NEAnimNode;

namespace DataLibrary {

// The store

/// `onDone` runs once, whatever the outcome; the outcome goes to GameScriptHandler::callbackOnMakePurchaseResult.
/// A host that raises the blocking indicator meanwhile leaves it to the game layer, which lowers it once after a
/// failure or when the server's 19991 has come.
void DoGameSDKPay(std::string_view orderJson, std::function<void()> onDone, bool isSubscription);
/// Asks for the store's reward for registering before the release. `onDone` runs once, whatever the outcome.
void DoDulmGoogleWelfare(std::string_view orderJson, std::function<void()> onDone);
/// The review of the desktop store.
void GameRatingReview();

// The account

/// Success comes as e_event_type_sdk_bind_success.
void GameBindAccount();
void GameSwitchAccount();
void GameLogout();
bool GameIsShowUserCenter();
void GameShowUserCenter();
/// The action "upgradeRole" reports a new level. The service wants the zone twice.
void GameLoginRole(std::string_view action, std::string_view name, std::string_view playerId, int64_t level,
                   std::string_view createTime, std::string_view serverSeconds, std::string_view zoneId,
                   std::string_view zoneId2);
/// For analytics.
void GameLogAction(std::string_view action, std::string_view label);
/// Loads the game again and logs in, whatever `development` says: it is also true after a change of nation.
void GameReload(bool development);
/// The account service's way out.
void GameExit();
/// Ends the application.
void DoExit();

// This build

/// The country of the network address, in lower case.
std::string GetIpCountry();
bool GetIsAuditVersion();
/// The version as the player sees it.
std::string getClientString();
/// The second is the build number.
std::vector<int64_t> getClientVersionNumber();
/// The address of the content server, without a slash at its end.
std::string getCDNServer();
/// The files that a battle level needs besides its own.
std::vector<std::string> getMiscLevelFile(std::string_view levelName);
/// By ENUM_BATTLE_CONFIG_KEY.
int64_t getBattleConfigDataIntValue(int64_t key);
int64_t getCityTerrain(int64_t nation);
/// The factor on the price of training that troop.
double GetSoldierSaleValue(int64_t armyModelId);

// Drawing

/// Draws a troop's icon, whose name comes without its ".png", in a skin.
void changeModelSkin(NEAnimNode& node, std::string_view icon, std::string_view skin = "");
/// Colours a price.
void setResourceRelatedLabelColor(NEAnimNode& label, bool enough);

}  // namespace DataLibrary

namespace DataShop {
/// True while a store payment runs, for which the application goes to the background.
void SetBuyItemGoBackground(bool running);
}  // namespace DataShop

namespace DataCountRecord {
/// The guide's current step is done.
void saveGuideStepValue();
void saveGuideStepValue(int64_t step);
/// A battle has ended; the value is always 0.
void recordPveBattle(int64_t value);
void recordPvpBattle(int64_t value);
}  // namespace DataCountRecord

}  // namespace host
