/*
 * Opens the event windows and their popups. Windows that depend on an activity or a server list
 * are opened from the reply to a request, and others directly from parameters written here.
 * Says(...) fills the callbacks that popups expect. The ticker takes its text from gPlayerData, so
 * its example adds a message there first.
 */
#include "demo/app/examples.h"
#include "records/events/data_offers.h"
#include "records/player/data_player.h"
#include "records/player/data_transfer_zone.h"
#include "screens/events/activity_openers.h"
#include "screens/events/popups/window_1004_activity_monopoly_dice.h"
#include "screens/events/popups/window_1054_common_rule_slider.h"
#include "screens/events/popups/window_1055_daily_optional_hero.h"
#include "screens/events/popups/window_1100_calendar_tip.h"
#include "screens/events/popups/window_972_activity_wish_big.h"
#include "screens/events/popups/window_973_activity_token_card.h"
#include "screens/events/popups/window_974_activity_token_buy.h"
#include "screens/events/popups/windows_activity.h"

namespace demo {
namespace {

using namespace game;

// Activity ids, used both to request an activity and as window parameters. The exception is the
// second id given to DailyOptionalHeroParams and ActivityTokenBuyParams, which is written out in
// the table.
constexpr int64_t diamondMall = 1201, accumulatedLogin = 2501, optionalHero = 3011, diamondWheel = 3051,
                  wishingPool = 3171, tokenMall = 3202;

/// A player without tokens is not asked.
void BuyDiamonds(int64_t packId) {
  // The pack id is used twice: as the goods of the order and as the key of the row in
  // ct_recharge_mall that holds the recharge id. It must therefore be a key of that table.
  RequestMoneyPay({.activityId = diamondMall, .rechargeType = RECHARGE_TYPE::RECHARGE_DIAMOND, .goodsId = packId},
                  Table<ct_recharge_mall>().at(packId).recharge_id);
}

// The tip gets the wheel's real start and duration, read when the example runs, so it agrees with
// the activity as it is then.
void OpenCalendarTip() {
  const Activity& wheel = ReadActivity(diamondWheel);
  OpenWindow(CalendarTipParams{{diamondWheel, wheel.startAt, wheel.duration}, GetScreenCenter(), Says("to the wheel")});
}

void OpenTicker() {
  // Each run appends another message and removes none, so messages that are still queued stay
  // ahead of it.
  gPlayerData.hoserRaceLamp.push_back({.broadId = 2, .param = {"Carol", "Captain Reyes"}});
  OpenWindow(WindowId::HorseRaceLamp);
}

// Accepts the parameters of different windows. The lambda copies them, because the reference is to
// a temporary of the caller that may be gone when the reply comes. Both token windows wait for the
// same activity, tokenMall.
void OpenWithCoupons(const auto& params) {
  RequestActivityById(tokenMall, [params] { OpenWindow(params); });
}

// The two payment examples differ just in the pack, 120101 or 120102, and open no window
// themselves: they ask to pay, and the payment window follows from that.
const Examples examples = {
    {WindowId::WelfareMain, [] { OpenWelfareMainView(); }},
    {WindowId::ActivityMain, [] { OpenActivityMainView(); }},
    {WindowId::ActivityMain2, [] { OpenFestivalMainView(); }},
    {WindowId::CalendarTip, OpenCalendarTip},
    {WindowId::AccLogin, [] { RequestActivityById(accumulatedLogin, [] { OpenWindow(WindowId::AccLogin); }); }},
    {WindowId::HorseRaceLamp, OpenTicker},
    {WindowId::TransferZone, [] { RequestTransferServerList([] { OpenWindow(WindowId::TransferZone); }); }},
    {WindowId::DailyOptionalHero, [] { OpenWindow(DailyOptionalHeroParams{optionalHero, 401, Says("chosen")}); }},
    {WindowId::ActivityMonopolyDice, [] { OpenWindow(ActivityMonopolyDiceParams{{1, 2, 3, 4, 6}, Says("thrown")}); }},
    {WindowId::CommonRuleSlider, [] { OpenWindow(CommonRuleSliderParams{{"Diamonds: 5%", "Gold: 95%"}}); }},
    {WindowId::ActivityWishTips, [] { OpenWindow(ActivityWishTipsParams{wishingPool}); }},
    {WindowId::ActivityWishBig, [] { OpenWindow(ActivityWishBigParams{Says("diamonds")}); }},
    {WindowId::ActivityTokenCard, [] { OpenWithCoupons(ActivityTokenCardParams{.isChoice = false}); }},
    {WindowId::ActivityTokenBuy, [] { OpenWithCoupons(ActivityTokenBuyParams{tokenMall, 320202}); }},
    {WindowId::ActivityTokenPay, [] { BuyDiamonds(120101); }},
    {WindowId::ActivityTokenPay, "dear", [] { BuyDiamonds(120102); }},
};

}  // namespace
}  // namespace demo
