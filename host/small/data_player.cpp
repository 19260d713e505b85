/*
 * Keeps the player's record and answers questions about it: resources, limits, guide progress and
 * plain fields. The record is one shared object, which messages fill through data_center.cpp and
 * the functions here read and change. Access by resource type goes through AmountOf(), which
 * yields a place in that object, while spending goes through TakeOff(), which stops at what is
 * held. Spending refuses nothing, so a caller who must not overspend has to ask an IsEnought
 * function first.
 */
#include "host/event.h"
#include "host/small/commands.h"
#include "host/small/player.h"

namespace host::small {
Player& player = NewState<Player>();
}  // namespace host::small

namespace host {
namespace {
using namespace ENUM_RSOURCE_PROP_TYPE;
using small::player;

/// Null for a type that the host does not keep.
int64_t* AmountOf(int64_t resourceType) {
  switch (resourceType) {
    case RESOURCE_PROP_TYPE_GOLD: return &player.gold;
    case RESOURCE_PROP_TYPE_WOOD: return &player.wood;
    case RESOURCE_PROP_TYPE_OIL: return &player.oil;
    case RESOURCE_PROP_TYPE_IRON: return &player.iron;
    case RESOURCE_PROP_TYPE_DIAMOND: return &player.diamond;
    case RESOURCE_PROP_TYPE_BADGE: return &player.badge;
    default: return nullptr;
  }
}

/// A negative price gives nothing.
void TakeOff(int64_t& held, int64_t amount) { held -= std::min(held, std::max<int64_t>(amount, 0)); }

// Takes what is there and no more: a price of 80 with 50 held leaves 0. The event goes out after
// the change, and even if nothing was taken.
void Reduce(int64_t& held, int64_t amount, EVENT_TYPE event) {
  TakeOff(held, amount);
  EventManager::PushEvent_Immiditly(Event::Make(event));
}
}  // namespace

int64_t small::DiamondsFor(std::chrono::milliseconds time) {
  if (time.count() <= 0) return 0;
  // Rounds up, so that a begun unit costs a whole diamond. The millisecond taken off keeps a full
  // unit from costing one more: if timePerDiamond were 60 s, 60000 ms would give 59999 / 60000 + 1
  // = 1, and 60001 ms would give 2.
  return (time - std::chrono::milliseconds(1)) / timePerDiamond + 1;
}

namespace DataPlayer {

std::optional<int64_t> GetPlayerID() { return player.id; }
std::string GetPlayerName() { return player.name; }
int64_t GetPlayerLevel() { return player.level; }
int64_t GetPlayerExp() { return player.exp; }
int64_t getCurPlayerLevelMaxExp() { return player.maxExp; }
std::chrono::seconds GetRoleCreateTime() { return player.createTime; }
int64_t GetNationType() { return player.nation; }
void SetNationType(int64_t nation) { player.nation = nation; }
int64_t GetChangeNationNum() { return player.changeNationNum; }
void SetChangeNationNum(int64_t count) { player.changeNationNum = count; }
int64_t GetBadge() { return player.badge; }
int64_t GetMaxBadge() { return std::max(player.maxBadge, player.badge); }
void SetAllianceId(int64_t allianceId) { player.allianceId = allianceId; }
void SetHeroNum(int64_t count) { player.heroNum = count; }
void SetShowGarrisonHero(bool show) { player.showsGarrisonHero = show; }
bool IsHasRename() { return player.hasRenamed; }
void SetLogName(std::string_view name) { player.logName = name; }

std::string getModelSkin(int64_t modelId) {
  const auto found = player.modelSkins.find(modelId);
  return found == player.modelSkins.end() ? "" : found->second;
}

// Bound to the fields themselves, so they follow each change. LoadPlayer() assigns into the same
// object, which keeps them valid.
const int64_t &gold = player.gold, &wood = player.wood, &oil = player.oil, &iron = player.iron;
const int64_t& diamond = player.diamond;
const int64_t &maxGold = player.maxGold, &maxWood = player.maxWood, &maxOil = player.maxOil, &maxIron = player.maxIron;
int64_t GetGold() { return gold; }
int64_t GetWood() { return wood; }
int64_t GetDiamond() { return diamond; }
int64_t GetMaxGold() { return maxGold; }

int64_t GetResourceByType(int64_t resourceType) {
  const int64_t* held = AmountOf(resourceType);
  return held ? *held : 0;
}

int64_t GetMaxResourceByType(int64_t resourceType) {
  switch (resourceType) {
    case RESOURCE_PROP_TYPE_GOLD: return maxGold;
    case RESOURCE_PROP_TYPE_WOOD: return maxWood;
    case RESOURCE_PROP_TYPE_OIL: return maxOil;
    case RESOURCE_PROP_TYPE_IRON: return maxIron;
    // Diamonds and badges end here too; for badges GetMaxBadge() has the figure.
    default: return 0;
  }
}

void SetResourceByType(int64_t resourceType, int64_t amount) {
  player.maxBadge = GetMaxBadge();  // before the medals can fall
  // A type that is not kept is passed over. The limits are not applied: an amount above maxGold is
  // stored as it is.
  if (int64_t* held = AmountOf(resourceType)) *held = std::max<int64_t>(amount, 0);
}

void AddResourceByType(int64_t resourceType, int64_t amount) {
  const int64_t held = GetResourceByType(resourceType);
  // Adds no more than there is room for: with 5 left below the largest int64_t, adding 10 adds 5
  // instead of overflowing. A negative amount takes off, and SetResourceByType() stops at 0.
  SetResourceByType(resourceType, held + std::min(amount, std::numeric_limits<int64_t>::max() - held));
}

bool IsResouceUnlock(int64_t resourceType) { return !player.lockedResources.contains(resourceType); }

bool IsEnoughtGold(int64_t amount) { return gold >= amount; }
bool IsEnoughtWood(int64_t amount) { return wood >= amount; }
bool IsEnoughtOil(int64_t amount) { return oil >= amount; }
bool IsEnoughtIron(int64_t amount) { return iron >= amount; }
bool IsEnoughtDiamond(int64_t amount) { return diamond >= amount; }
bool IsEnoughtBadge(int64_t amount) { return player.badge >= amount; }

void reduceGold(int64_t amount) { Reduce(player.gold, amount, EVENT_TYPE::e_event_resource_gold_reduce); }
void reduceWood(int64_t amount) { Reduce(player.wood, amount, EVENT_TYPE::e_event_resource_wood_reduce); }
void reduceOil(int64_t amount) { Reduce(player.oil, amount, EVENT_TYPE::e_event_resource_oil_reduce); }
void reduceIron(int64_t amount) { Reduce(player.iron, amount, EVENT_TYPE::e_e_event_resource_iron_reduce); }
// Pushes no event, unlike the four above.
void useDiamond(int64_t amount) { TakeOff(player.diamond, amount); }
void askPlayerWhetherBuyDiamond() { small::Record("askPlayerWhetherBuyDiamond"); }

int64_t getDiamondForSpeedupCost(std::chrono::seconds finishAt, std::chrono::seconds /*duration*/,
                                 int64_t /*formula*/) {
  // finishAt is a moment on the server's clock, so the price is for the time left; once the moment
  // has passed it is 0.
  return small::DiamondsFor(finishAt - small::ServerTime());
}

bool IsInGuideStatus() { return player.isInGuide; }

void saveGuideValueToServer(int64_t value) {
  small::Record("saveGuideValueToServer", value);
  player.guideValue = value;
  // Only guideValueOfSkip ends the guide; another value is just kept. The flag falls before the
  // event is pushed.
  if (value != guideValueOfSkip) return;
  player.isInGuide = false;
  EventManager::PushEvent(Event::Make(EVENT_TYPE::e_event_type_skip_guide));
}

int64_t GetGuideValueForTrigger() { return player.guideValueForTrigger; }
void SetGuideValueForTrigger(int64_t value) { player.guideValueForTrigger = value; }
void SetGuideSubStepValue(int64_t value) { player.guideSubStep = value; }
void SetGuideSubDialogValue(int64_t value) { player.guideSubDialog = value; }
void SetDefenceBack(bool back) { player.isDefenceDone = back; }

}  // namespace DataPlayer
}  // namespace host
