/// The player who is logged in: profile, resources and progress in the guide.
#pragma once
#include <chrono>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include "host/enums.h"

namespace host::DataPlayer {

// Profile

/// Nothing before the login.
std::optional<int64_t> GetPlayerID();
std::string GetPlayerName();
int64_t GetPlayerLevel();
/// Within the level.
int64_t GetPlayerExp();
int64_t getCurPlayerLevelMaxExp();
/// In server time.
std::chrono::seconds GetRoleCreateTime();
/// 1 to 8.
int64_t GetNationType();
void SetNationType(int64_t nation);
/// How often the nation was changed.
int64_t GetChangeNationNum();
void SetChangeNationNum(int64_t count);
/// The medals of this season, and the most that the player ever had.
int64_t GetBadge();
int64_t GetMaxBadge();
/// The skin that the player uses for a kind of troop; empty for none.
std::string getModelSkin(int64_t modelId);
/// 0 for none.
void SetAllianceId(int64_t allianceId);
void SetHeroNum(int64_t count);
/// Whether the city shows the heroes on their camps.
void SetShowGarrisonHero(bool show);
/// The free change of name is spent.
bool IsHasRename();
/// The name that GameNetRequest::requestForChangeName will ask for.
void SetLogName(std::string_view name);
/// A building or a technology is on its way to a level.
bool IsLevelUpSth();

// Resources, by ENUM_RSOURCE_PROP_TYPE, so also the medals. None falls below 0, and a gift may exceed the storage.

/// The host's own variables, always up to date.
extern const int64_t &gold, &wood, &oil, &iron, &diamond;
extern const int64_t &maxGold, &maxWood, &maxOil, &maxIron;
int64_t GetGold();
int64_t GetWood();
int64_t GetDiamond();
int64_t GetMaxGold();
/// 0 for any other type.
int64_t GetResourceByType(int64_t resourceType);
/// 0 for a type that has no storage.
int64_t GetMaxResourceByType(int64_t resourceType);
void SetResourceByType(int64_t resourceType, int64_t amount);
void AddResourceByType(int64_t resourceType, int64_t amount);
bool IsResouceUnlock(int64_t resourceType);

bool IsEnoughtGold(int64_t amount);
bool IsEnoughtWood(int64_t amount);
bool IsEnoughtOil(int64_t amount);
bool IsEnoughtIron(int64_t amount);
bool IsEnoughtDiamond(int64_t amount);
bool IsEnoughtBadge(int64_t amount);

/// These four push the resource's e_event_resource_…_reduce.
void reduceGold(int64_t amount);
void reduceWood(int64_t amount);
void reduceOil(int64_t amount);
void reduceIron(int64_t amount);
/// Takes them off the client's count, after the server has charged them.
void useDiamond(int64_t amount);
/// Says that diamonds are short, and offers to buy some.
void askPlayerWhetherBuyDiamond();
/// The price of ending a timer now. `finishAt` is in server time; the formula is always 0.
int64_t getDiamondForSpeedupCost(std::chrono::seconds finishAt, std::chrono::seconds duration, int64_t formula = 0);

// The guide

/// The value of saveGuideValueToServer that skips the guide; e_event_type_skip_guide follows.
inline constexpr int64_t guideValueOfSkip = 200;

/// The tutorial runs.
bool IsInGuideStatus();
void saveGuideValueToServer(int64_t value);
int64_t GetGuideValueForTrigger();
void SetGuideValueForTrigger(int64_t value);
void SetGuideSubStepValue(int64_t value);
void SetGuideSubDialogValue(int64_t value);
/// The tutorial's defence is done.
void SetDefenceBack(bool back);

}  // namespace host::DataPlayer
