/// Opens the event hubs, the pay mall and the offers that appear by themselves.
#pragma once
#include "records/events/data_activity.h"

namespace game {

// With the resource bar above them
void OpenWelfareMainView(const ActivityTab& tab = {});
void OpenActivityMainView(const ActivityTab& tab = {});
void OpenFestivalMainView(const ActivityTab& tab = {});  // the festival hub
void OpenPayShopView(const ActivityTab& tab = {});

// Popups that the HUD offers once after the login, or at any time if forced. Without an offer, or during the tutorial,
// nothing opens and `onOpened` is not called.
void OpenFirstPayWindow(bool isForced, Action onOpened = {});
void OpenSuperGiftWindow(bool isForced, Action onOpened = {});
void OpenConditionGiftWindow(bool isForced, Action onOpened = {});

/// Lets the player type an order number of the promotion, while that runs.
void OpenRiceNoddlesExchangeView();

}  // namespace game
