/*
 * Reads, adds, sets and spends the player's resources across two stores: the host's DataPlayer for
 * the base resources, diamonds and medals, and gResourceData for contribution, munition and
 * tokens. IsKeptByHost and OwnCounter decide which store a call reaches. Two numberings meet here,
 * ResourceType and the icon ids that prices and the host's store use; ToIconId and FromIconId
 * translate between them, so check which one a parameter takes before passing an id on. SpendPrice
 * does not test what is held, so a caller that must not overspend asks HasEnough first.
 */
#include "records/player/data_resource.h"
#include <algorithm>
#include "core/config_data_model.h"
#include "core/events.h"
#include "core/logger.h"
#include "core/scenes.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "host/data_player.h"
#include "host/event_classes.h"
#include "host/node.h"
#include "host/scene_game.h"
#include "records/player/data_item.h"
#include "tables/ct_prop.h"

namespace game {

ResourceStore& gResourceData = NewRecord<ResourceStore>();

namespace {

// The result of ToIconId goes to the host as its own type number, so a difference here would book
// diamonds or medals under another resource. The build stops instead.
static_assert(ResourceIcon::Diamond == host::ENUM_RSOURCE_PROP_TYPE::RESOURCE_PROP_TYPE_DIAMOND &&
                  ResourceIcon::Medal == host::ENUM_RSOURCE_PROP_TYPE::RESOURCE_PROP_TYPE_BADGE,
              "ToIconId also serves the host's store");

// What GetPlayerMaxResource answers for everything but gold, wood, oil and iron.
constexpr int64_t unlimitedStorage = 9'999'999'999;
/// The row of ct_battle_config that says how much gold a diamond buys. Those of wood, oil and iron follow it.
constexpr int64_t goldPerDiamondRow = 222;

bool IsKeptByHost(int64_t resource) {
  return IsBaseResource(resource) || resource == ResourceType::Diamond || resource == ResourceType::Medal;
}

/// Null for a resource that the game layer does not count.
int64_t* OwnCounter(int64_t resource) {
  switch (resource) {
    case ResourceType::Contribution: return &gResourceData.contributionNum;
    case ResourceType::Munition: return &gResourceData.munitionNum;
    case ResourceType::Token: return &gResourceData.tokenCoin;
    default: return nullptr;
  }
}

/// Not contribution, which the shops copy from the alliance's list of members.
bool IsFedByServer(int64_t resource) { return resource != ResourceType::Contribution && OwnCounter(resource); }

void FlyToCounter(int64_t resource, int64_t amount) {
  const host::Size screen = host::engine::Screen::visibleSize();
  const host::Point centre{screen.width / 2, screen.height / 2};
  // Outside the main city this is null. The flag and the start point below both follow from it, so
  // a point in scene coordinates is never sent with the flag for the screen, or the other way
  // round.
  const auto city = IsInScene(host::SCENE_TYPE::SCENE_MAIN_CITY) ? GetSceneGame() : nullptr;
  PushEvent(host::event_fly_resource_item{.m_resourceType = ToIconId(resource),
                                          .m_resourceNum = amount,
                                          .m_bFlyAtScene = city != nullptr,
                                          .m_StartPoint = city ? city->WorldToRenderPosition(centre) : centre});
}

void SpendResource(int64_t resource, int64_t amount) {
  // StoreResource clamps the difference: spending 50 of 30 munition leaves 0, not -20.
  if (const int64_t* counter = OwnCounter(resource))
    StoreResource(resource, *counter - amount);
  else
    ReducePlayerResource(resource, amount);
}

}  // namespace

int64_t GetPlayerResource(int64_t resource) {
  // Contribution and medals end in the default and give 0. GetHeldNum, which takes icon ids, does
  // count them.
  switch (resource) {
    case ResourceType::Gold: return host::DataPlayer::gold;
    case ResourceType::Wood: return host::DataPlayer::wood;
    case ResourceType::Oil: return host::DataPlayer::oil;
    case ResourceType::Iron: return host::DataPlayer::iron;
    case ResourceType::Diamond: return host::DataPlayer::diamond;
    case ResourceType::Munition: return gResourceData.munitionNum;
    case ResourceType::Token: return gResourceData.tokenCoin;
    default: return 0;
  }
}

int64_t GetPlayerMaxResource(int64_t resource) {
  switch (resource) {
    case ResourceType::Gold: return host::DataPlayer::maxGold;
    case ResourceType::Wood: return host::DataPlayer::maxWood;
    case ResourceType::Oil: return host::DataPlayer::maxOil;
    case ResourceType::Iron: return host::DataPlayer::maxIron;
    default: return unlimitedStorage;
  }
}

bool IsPlayerResourceUnlocked(int64_t resource) { return host::DataPlayer::IsResouceUnlock(resource); }

int64_t CalcResourceCostDiamond(int64_t resource, int64_t lacking) {
  // A surplus arrives as a negative lack and costs nothing, without a look at the table.
  if (lacking <= 0) return 0;
  if (!IsBaseResource(resource)) logger::error("diamonds do not buy resource {}", resource);
  // The offset from gold picks the row: 0 for gold gives row 222, 1 would give 223. This holds
  // only while ResourceType numbers the base resources in the order of the rows.
  const int64_t row = goldPerDiamondRow + (resource - ResourceType::Gold);
  const int64_t perDiamond = ToCount(GetBattleCfgValue(row));
  if (perDiamond <= 0) logger::error("row {} of ct_battle_config is no rate of exchange", row);
  // Rounded up, since part of a diamond cannot be paid: 250 lacking at 100 per diamond cost 3.
  return CeilDiv(lacking, perDiamond);
}

void AddPlayerResource(int64_t resource, int64_t amount) {
  // Contribution matches neither branch: its count stays as it is, and only the flight is shown.
  if (IsKeptByHost(resource))
    host::DataPlayer::AddResourceByType(ToIconId(resource), amount);
  else if (IsFedByServer(resource))
    StoreResource(resource, GetPlayerResource(resource) + amount);
  FlyToCounter(resource, amount);
}

void SetPlayerResource(int64_t resource, int64_t amount) {
  if (IsKeptByHost(FromIconId(resource)))
    host::DataPlayer::SetResourceByType(ToIconId(resource), amount);
  else if (IsFedByServer(resource))
    StoreResource(resource, amount);
  // Sent whichever branch ran, and also when neither did.
  PushEvent(host::EVENT_TYPE::e_event_ctype_refresh_maincity_ui);
}

void StoreResource(int64_t resource, int64_t amount) {
  // The one place in this code that writes the counters of gResourceData, so the range from 0 to
  // largestQuantity is kept here. A resource without a counter is ignored.
  if (int64_t* counter = OwnCounter(resource)) *counter = std::clamp<int64_t>(amount, 0, codec::largestQuantity);
}

void ReducePlayerResource(int64_t resource, int64_t amount) {
  // Takes a ResourceType, not an icon id. Anything but these five is left unchanged, and no event
  // is sent for it.
  switch (resource) {
    case ResourceType::Gold: return host::DataPlayer::reduceGold(amount);
    case ResourceType::Wood: return host::DataPlayer::reduceWood(amount);
    case ResourceType::Oil: return host::DataPlayer::reduceOil(amount);
    case ResourceType::Iron: return host::DataPlayer::reduceIron(amount);
    case ResourceType::Diamond:
      host::DataPlayer::useDiamond(amount);
      return PushEvent(EVENT_TYPE::e_event_resource_diamond_reduce);  // the host pushes those of the other four
    default: return;
  }
}

int64_t GetHeldNum(int64_t id) {
  // Items are told apart first; any other id is read as an icon id and translated before a store
  // is chosen. An id that belongs to neither store counts as 0 held.
  if (IsItemId(id)) return GetItemNum(id);
  const int64_t resource = FromIconId(id);
  if (const int64_t* counter = OwnCounter(resource)) return *counter;
  return IsKeptByHost(resource) ? host::DataPlayer::GetResourceByType(ToIconId(resource)) : 0;
}

bool HasEnough(const Amount& price) { return GetHeldNum(price.id) >= price.count; }

bool IsEnoughByResType(int64_t iconId, int64_t amount) {
  return iconId != ResourceType::Diamond && IsKeptByHost(FromIconId(iconId)) && HasEnough({iconId, amount});
}

void SpendPrice(const std::vector<Amount>& price) {
  bool hasItems = false;
  for (const auto& [id, count] : price) {
    // Without this, a negative count would turn into a gain, because the amount is negated for
    // items and subtracted for resources.
    if (count <= 0) continue;
    hasItems |= IsItemId(id);
    // Items are taken quietly, so a price with three of them does not announce a half-paid state
    // three times.
    if (IsItemId(id))
      ModifyItemNum(id, -count, /*isQuiet=*/true);
    else
      SpendResource(FromIconId(id), count);
  }
  // One event after the whole price is paid, so listeners read the final numbers. A price of
  // resources alone does not send it.
  if (hasItems) PushEvent(EVENT_TYPE::e_event_type_items_updated);
}

void SpendPrice(const std::vector<Amount>& price, int64_t diamonds) {
  // The diamonds do not lower the price, which is still charged in full below. A caller that lets
  // them replace a part must have taken that part out.
  if (diamonds > 0) ReducePlayerResource(ResourceType::Diamond, diamonds);
  SpendPrice(price);
}

std::vector<int64_t> GetResourceItems(int64_t iconId) {
  // Takes an icon id. Any id but these five gives an empty list, which callers have to expect.
  switch (iconId) {
    case ResourceIcon::Gold: return {110120001, 110130001, 110130002, 110140001, 110140002, 110140003};
    case ResourceIcon::Wood: return {110220001, 110230001, 110230002, 110240001, 110240002, 110240003};
    case ResourceIcon::Oil: return {110320001, 110330001, 110330002, 110340001, 110340002, 110340003};
    case ResourceIcon::Iron: return {110420001, 110430001, 110430002, 110440001, 110440002, 110440003};
    case ResourceIcon::Diamond: return {110540001, 110540002, 110540003, 110540004, 110540005};
    default: return {};
  }
}

std::optional<int64_t> FromServerType(ZULResourceType type) {
  // Steel is what the game layer calls iron. Types that are not matched here or below give nullopt
  // rather than a guess.
  switch (type) {
    case ZULResourceType::GOLD: return ResourceType::Gold;
    case ZULResourceType::WOOD: return ResourceType::Wood;
    case ZULResourceType::OIL: return ResourceType::Oil;
    case ZULResourceType::STEEL: return ResourceType::Iron;
    case ZULResourceType::DIAMOND: return ResourceType::Diamond;
    case ZULResourceType::CONTRIBUTE: return ResourceType::Contribution;
    case ZULResourceType::TOKEN: return ResourceType::Token;
  }
  // The schema has no names for these two; the server numbers them as we do.
  const auto number = static_cast<int64_t>(type);
  if (number == ResourceType::Munition || number == ResourceType::Medal) return number;
  return std::nullopt;
}

std::optional<int64_t> FromServerNumber(int64_t number) {
  // Tested before the translation, so that this number cannot reach the fallback below, which
  // hands a number unknown to FromServerType back unchanged.
  if (number == ResourceType::Diamond) return std::nullopt;
  return FromServerType(static_cast<ZULResourceType>(number)).value_or(number);
}

int64_t ChangeServerResEnumToPropId(ZULResourceType type) {
  // Always yields an icon id: a type that cannot be translated is shown as gold.
  return ToIconId(FromServerType(type).value_or(ResourceType::Gold));
}

std::string GetResourceName(int64_t resource) {
  // The names stand in ct_prop under the icon id, hence the translation. A resource without a row
  // has an empty name.
  const ct_prop* row = Table<ct_prop>().row(ToIconId(resource));
  return row ? tr(row->prop_name) : "";
}

}  // namespace game
