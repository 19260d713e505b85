/*
 * Combines the goods of ct_shop_goods with what the server has told about each shop: its
 * purchases, its next reset and the measures that unlock goods. RequestShopList fills gShopData as
 * a whole, and later replies replace single shops in it. A purchase is booked here from the
 * request's own figures once its award arrives, without fetching the shop again. The dots live
 * apart in gShopDots: server messages light them, and taking free goods puts them out.
 */
#include "records/shop/data_shop.h"
#include "core/among.h"
#include "core/network.h"
#include "core/tables.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "host/data_building.h"
#include "host/data_player.h"
#include "protocol/module_24_shop.h"
#include "records/alliance/data_corps.h"
#include "records/player/data_award.h"
#include "records/player/data_login.h"
#include "records/player/data_player.h"
#include "records/player/data_resource.h"

namespace game {

ShopStore& gShopData = NewRecord<ShopStore>();
ShopDots& gShopDots = NewRecord<ShopDots>();

namespace {

constexpr int64_t shopNewsMessage = 12490;

Shop* FindShop(int64_t shopId) { return FindAmong(shopId, gShopData.shopList, &Shop::shopId); }

// What is on sale

/// A `cost` names these resources, and with any other number an item: 5 is not diamonds here. No item has a number as
/// low as that, so such a price becomes one that nobody can pay.
int64_t ToPriceId(int64_t cost) {
  using namespace ResourceIcon;
  constexpr int64_t heldByNobody = 0;
  const bool isResource = IsBaseResource(cost) || cost == Contribution || cost == Diamond || cost == Munition;
  return isResource || IsItemId(cost) ? cost : heldByNobody;
}

// Without a value for an unknown kind of unlock, ToListedGoods takes the goods as locked and never
// as outgrown.
std::optional<int64_t> GetUnlockMeasure(int64_t unlock) {
  switch (unlock) {
    case ShopUnlock::HQLevel: return host::DataBuilding::GetPlayerHQLevel();
    case ShopUnlock::PlayerLevel: return host::DataPlayer::GetPlayerLevel();
    // An event sells its goods also before the shops have come with the new day.
    case ShopUnlock::ZoneDay: return std::max(gShopData.zoneDay, gPlayerData.zoneDay);
    case ShopUnlock::PvpTier: return gShopData.pvpTier;
    default: return std::nullopt;
  }
}

/// Absent for a row that its shop does not list now.
std::optional<ShopGoods> ToListedGoods(const ct_shop_goods& row) {
  const std::optional<int64_t> measure = GetUnlockMeasure(row.unlock);
  // The upper bound is exclusive, and 0 means there is none. With unlock_para 5 and delete_para
  // 10, a measure of 4 lists the goods as locked if `show` is 1, 5 to 9 list them unlocked, and 10
  // removes them.
  const bool isOutgrown = measure && row.delete_para > 0 && *measure >= row.delete_para;
  const bool isUnlocked = measure && *measure >= row.unlock_para;
  if (isOutgrown || (!isUnlocked && row.show != 1)) return std::nullopt;
  return ShopGoods{.shopId = row.shop_id, .goodsId = row.id, .unlockState = isUnlocked};
}

/// "year-month-day" on the device's calendar. Without a date, it always has.
bool HasDayBegun(std::string_view day) {
  const std::vector<int64_t> date = ParseNumbers(day, '-');
  if (date.size() < 3) return true;
  // The first moment of the day already counts.
  return timeutils::Now() >= timeutils::DateToTimeStamp({.year = date[0], .month = date[1], .day = date[2]});
}

// Replies

Shop ToShop(const ShopInfo& info) { return {info, timeutils::ServerTime() + info.remainTime}; }

void InitShopList(const Protocol2400Reply& reply) {
  // Pointers that GetShopById gave out earlier are invalid after this.
  gShopData.shopList.clear();
  for (const ShopInfo& info : reply.shops) gShopData.shopList.push_back(ToShop(info));
  gShopData.zoneDay = reply.zoneDay;
  gShopData.pvpTier = reply.pvpTier;
}

void UpdateShopData(const ShopInfo& info) {
  if (Shop* shop = FindShop(info.shopId)) {
    const milliseconds lastReset = shop->resetTime;
    *shop = ToShop(info);
    // Otherwise resetTime would move to the present or the past with each such reply, and
    // RefetchShopIfDue would hand ComesDue a different time although no new period has begun.
    if (info.remainTime <= 0ms) shop->resetTime = lastReset;  // the server has not begun the next period yet
  }
  PushEvent(EVENT_TYPE::e_event_type_shop_update);
}

/// The alliance shop's currency comes with the list of members alone.
void RequestContribution(Action onDone) {
  // Goes on to onDone even when the list does not hold the player himself; the stored contribution
  // then stays as it was.
  const auto takeOwn = [onDone] {
    if (const AllianceMember* self = GetSelfCorpsMember())
      StoreResource(ResourceType::Contribution, self->contributionNum);
    if (onDone) onDone();
  };
  RequestCorpsMemberList(takeOwn, /*isQuiet=*/true);
}

void SettlePurchase(const ShopPurchase& purchase, const Amount& price, const Award& award) {
  // Adding the count here is what lowers GetGoodsPurchasesLeft before any new data of the shop
  // arrives.
  if (Shop* shop = FindShop(purchase.goods.shopId)) shop->buyInfo[purchase.goods.goodsId] += purchase.count;
  SpendPrice({price}, purchase.diamonds);
  ApplyAndShowAward(award);
  // Free goods have a price of 0 and do not announce a payment.
  if (price.count > 0) PushEvent(ShopPricePaid{price});
  PushEvent(EVENT_TYPE::e_event_type_shop_update);
}

}  // namespace

const ct_shop_goods& ShopGoods::cfg() const { return Table<ct_shop_goods>().at(goodsId); }
Amount ShopGoods::Item() const { return ToAmount(cfg().goods); }
Amount ShopGoods::Price(int64_t count) const { return {ToPriceId(cfg().cost), cfg().sell_price * count}; }

bool ShopGoods::IsPaidWithItems() const {
  constexpr int64_t resourceCost = 1;
  return cfg().cost_type != resourceCost;
}

// Questions

const Shop* GetShopById(int64_t shopId) { return FindShop(shopId); }

std::vector<ShopGoods> GetGoodsListByShopId(int64_t shopId) {
  std::vector<ShopGoods> list;
  for (const ct_shop_goods* row : Table<ct_shop_goods>().rows(&ct_shop_goods::shop_id, shopId)) {
    if (const std::optional<ShopGoods> goods = ToListedGoods(*row)) list.push_back(*goods);
  }
  std::ranges::stable_sort(list, {}, [](const ShopGoods& goods) {
    // False sorts before true: goods on sale come first, then locked ones, then those sold out,
    // and shop_item_order decides within each group.
    return std::tuple(IsGoodsSoldOut(goods), !goods.unlockState, goods.cfg().shop_item_order);
  });
  return list;
}

int64_t GetGoodsBuyCount(const ShopGoods& goods) {
  // A shop that has not been received yet counts as one where nothing was bought.
  const Shop* shop = FindShop(goods.shopId);
  return shop ? shop->buyInfo.get(goods.goodsId) : 0;
}

std::optional<int64_t> GetGoodsPurchasesLeft(const ShopGoods& goods) {
  const int64_t limit = goods.cfg().limit;
  // A limit of 0 or less means no limit, which callers must tell from 0 purchases left.
  if (limit <= 0) return std::nullopt;
  // Never negative: with a limit of 5 and 7 bought, 0 are left.
  return std::max<int64_t>(limit - GetGoodsBuyCount(goods), 0);
}

// An absent value is not equal to 0, so goods without a limit are never sold out.
bool IsGoodsSoldOut(const ShopGoods& goods) { return GetGoodsPurchasesLeft(goods) == 0; }

bool IsExchangeOffered(const ShopGoods& goods) {
  const ct_shop_goods& row = goods.cfg();
  // With delete_para_2 at 1, the exchange is offered only while the player holds at least some of
  // what it costs, even if too little for one purchase.
  const bool lacksCostItem = row.delete_para_2 == 1 && GetHeldNum(goods.Price().id) <= 0;
  return goods.unlockState && !lacksCostItem && HasDayBegun(row.delete_para_3);
}

// Dots

bool CheckShopRedState() {
  return std::ranges::any_of(gShopDots.isLit, [](const auto& shop) { return shop.second; });
}

void PutOutShopDotIfTaken(int64_t shopId) {
  const auto isNoNews = [](const ShopGoods& goods) {
    // Free goods without a limit count as taken too, for their absent value becomes 0 here.
    // Without that, they would keep the dot lit for good.
    return goods.IsFree() && GetGoodsPurchasesLeft(goods).value_or(0) == 0;
  };
  // One such piece of goods is enough, even if the shop has other free ones. A shop that lists no
  // free goods keeps its dot.
  if (std::ranges::any_of(GetGoodsListByShopId(shopId), isNoNews)) gShopDots.isLit[shopId] = false;
}

void ShopPushHandler(const ServerMessage& message) {
  if (message.id == loginBegins) gShopDots = {};
  if (message.id != shopNewsMessage) return;
  const auto news = message.As<Message12490>();
  for (const int64_t shopId : news.shopId) gShopDots.isLit[shopId] = true;
}

// Requests

void RequestShopList(Action onDone) {
  SendRequest(Protocol2400{}, [onDone](const Protocol2400Reply& reply) {
    InitShopList(reply);
    // The caller's onDone waits for the contribution, so that the alliance shop can show its
    // currency right away.
    if (IsHasCorps()) return RequestContribution(onDone);
    if (onDone) onDone();
  });
}

void RequestSingleShopData(int64_t shopId, Action onDone) {
  SendOnce(Protocol2401{.shopId = shopId}, [onDone](const Protocol2401Reply& reply) {
    // Without a shop in the reply nothing changes, and onDone is not called.
    if (!reply.shopInfo) return;
    UpdateShopData(*reply.shopInfo);
    if (onDone) onDone();
  });
}

void RefetchShopIfDue(int64_t shopId, Action onDone) {
  const Shop* shop = FindShop(shopId);
  // An unknown shop has no reset time and is not asked about. When no request goes out, onDone is
  // dropped, so callers must not wait for it.
  if (shop && gShopData.resets[shopId].ComesDue(shop->resetTime)) RequestSingleShopData(shopId, std::move(onDone));
}

void RequestShopBuy(const ShopPurchase& purchase, Action onDone) {
  if (purchase.count < 1) return;
  // Fixed before sending, so that the amount booked on the reply is that of the request.
  const Amount price = purchase.goods.Price(purchase.count);
  const Protocol2402 request{.shopId = purchase.goods.shopId,
                             .goodsId = purchase.goods.goodsId,
                             .buyCount = purchase.count,
                             .useDiamondForRes = purchase.diamonds > 0 ? 1 : 0};
  SendOnce(request, [purchase, price, onDone](const Protocol2402Reply& reply) {
    // A reply without an award counts as no purchase: neither the price nor the count is booked.
    if (!reply.award) return;
    SettlePurchase(purchase, price, *reply.award);
    if (onDone) onDone();
  });
}

}  // namespace game
