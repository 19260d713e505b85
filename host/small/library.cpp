/*
 * Plays the store, the account service and the build information for the game layer, with the
 * shared `library` object deciding the answers. Many calls are merely noted with Record. Those
 * that have an outcome also schedule it, so a callback runs after the call that asked for it has
 * returned. Lookups of a missing key give a neutral value instead of failing.
 */
#include "host/small/library.h"
#include "host/anim_node.h"
#include "host/event.h"
#include "host/game_script_handler.h"
#include "host/platform.h"
#include "host/small/commands.h"
#include "host/small/models.h"
#include "host/small/reload.h"

namespace host::small {
Library& library = NewState<Library>();
}  // namespace host::small

namespace host {
using small::library;
using small::Record;

namespace DataLibrary {

void DoGameSDKPay(std::string_view orderJson, std::function<void()> onDone, bool isSubscription) {
  Record("DoGameSDKPay", orderJson, isSubscription);
  // The order is copied into a string because the caller's view may no longer be valid when the
  // lambda runs.
  small::Schedule({}, [order = std::string(orderJson), onDone = std::move(onDone)] {
    // The outcome is read when the payment ends, so a failure set after the call still counts. The
    // copy keeps the callbacks below in agreement even if one of them changes the library.
    const auto failure = library.paymentFailure;
    small::Call("the end of a payment", onDone);
    // A failed payment has also run onDone by now; this callback then gets false and the store's
    // message, and onPaid is left out. After a success the game layer hears the result before
    // onPaid gets the order.
    small::Call("callbackOnMakePurchaseResult", GameScriptHandler::callbackOnMakePurchaseResult, !failure,
                failure.value_or(""));
    if (!failure) small::Call("onPaid", library.onPaid, order);
  });
}

void DoDulmGoogleWelfare(std::string_view orderJson, std::function<void()> onDone) {
  Record("DoDulmGoogleWelfare", orderJson);
  // This is decided at the time of the call, unlike a payment's failure. Without a reward onDone
  // is dropped and never runs.
  if (!library.givesRewards) return;
  small::Schedule({}, [onDone = std::move(onDone)] { small::Call("the end of a store's reward", onDone); });
}

void GameRatingReview() { Record("GameRatingReview"); }

void GameBindAccount() {
  Record("GameBindAccount");
  // A failed binding pushes no event, so listeners are not told of it.
  if (!library.bindingSucceeds) return;
  small::Schedule({},
                  [] { EventManager::PushEvent_Immiditly(Event::Make(EVENT_TYPE::e_event_type_sdk_bind_success)); });
}

void GameSwitchAccount() { Record("GameSwitchAccount"); }
void GameLogout() { Record("GameLogout"); }
bool GameIsShowUserCenter() { return library.hasUserCenter; }
void GameShowUserCenter() { Record("GameShowUserCenter"); }

void GameLoginRole(std::string_view action, std::string_view name, std::string_view playerId, int64_t level,
                   std::string_view createTime, std::string_view serverSeconds, std::string_view zoneId,
                   std::string_view zoneId2) {
  Record("GameLoginRole", action, name, playerId, level, createTime, serverSeconds, zoneId, zoneId2);
}

void GameLogAction(std::string_view action, std::string_view label) { Record("GameLogAction", action, label); }

void GameReload(bool development) {
  Record("GameReload", development);
  // The `development` flag is recorded but has no influence on the reload that is asked for.
  small::AskForReload();
}

void GameExit() {
  Record("GameExit");
  platform::exit();
}

void DoExit() {
  Record("DoExit");
  platform::exit();
}

std::string GetIpCountry() { return library.ipCountry; }
bool GetIsAuditVersion() { return library.isAuditVersion; }
// The version {1, 1000} becomes "1.1000".
std::string getClientString() { return fmt::format("{}", fmt::join(library.clientVersionNumber, ".")); }
std::vector<int64_t> getClientVersionNumber() { return library.clientVersionNumber; }
std::string getCDNServer() { return library.cdnServer; }

std::vector<std::string> getMiscLevelFile(std::string_view levelName) {
  // The map's std::less<> lets a string_view be looked up without building a string first.
  const auto found = library.miscLevelFiles.find(levelName);
  return found == library.miscLevelFiles.end() ? std::vector<std::string>() : found->second;
}

int64_t getBattleConfigDataIntValue(int64_t key) {
  const auto row = small::FindRow("ct_battle_config", key);
  // The cast cuts off a fraction, so 2.9 gives 2; a missing row gives 0.
  return row ? static_cast<int64_t>(row->doubleValue("value")) : 0;
}

/// Each nation has a terrain of its own.
int64_t getCityTerrain(int64_t nation) { return nation; }

double GetSoldierSaleValue(int64_t armyModelId) {
  const auto found = library.soldierSaleValues.find(armyModelId);
  return found == library.soldierSaleValues.end() ? 1 : found->second;
}

/// The picture is "icon.png", or "icon_skin.png".
void changeModelSkin(NEAnimNode& node, std::string_view icon, std::string_view skin) {
  constexpr std::string_view ending = ".png";
  // The ending is taken off so that the skin can go before it. A name without the ending gets one
  // too: "tank" with no skin becomes "tank.png".
  if (icon.ends_with(ending)) icon.remove_suffix(ending.size());
  node.changeTextureName(fmt::format("{}{}{}{}", icon, skin.empty() ? "" : "_", skin, ending));
}

void setResourceRelatedLabelColor(NEAnimNode& label, bool enough) {
  label.setTextColor(enough ? small::colorOfEnough : small::colorOfShortage);
}

}  // namespace DataLibrary

void DataShop::SetBuyItemGoBackground(bool running) { library.isPaymentRunning = running; }

void DataCountRecord::saveGuideStepValue() { Record("saveGuideStepValue"); }
void DataCountRecord::saveGuideStepValue(int64_t step) { Record("saveGuideStepValue", step); }
void DataCountRecord::recordPveBattle(int64_t value) { Record("recordPveBattle", value); }
void DataCountRecord::recordPvpBattle(int64_t value) { Record("recordPvpBattle", value); }

}  // namespace host
