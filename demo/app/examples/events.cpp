#include "demo/app/examples.h"
#include "events/activity_openers.h"
#include "events/data_offers.h"

namespace demo {
namespace {

using namespace game;

constexpr int64_t diamondMall = 1201;

/// A player without tokens is not asked.
void BuyDiamonds(int64_t packId) {
  RequestMoneyPay({.activityId = diamondMall, .rechargeType = RECHARGE_TYPE::RECHARGE_DIAMOND, .goodsId = packId},
                  Table<ct_recharge_mall>().at(packId).recharge_id);
}

const Examples examples = {
    {WindowId::WelfareMain, [] { OpenWelfareMainView(); }},
    {WindowId::ActivityMain, [] { OpenActivityMainView(); }},
    {WindowId::ActivityMain2, [] { OpenActivityMainView2(); }},
    {WindowId::PayMall, [] { OpenPayShopView(); }},
    {WindowId::ActivityTokenPay, [] { BuyDiamonds(120101); }},
    {WindowId::ActivityTokenPay, "dear", [] { BuyDiamonds(120102); }},
};

}  // namespace
}  // namespace demo
