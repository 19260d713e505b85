/// The player of the small host. A test sets what it needs: `small::player.level = 12;`
#pragma once
#include <map>
#include <set>
#include "host/data_player.h"
#include "host/small/runtime.h"

namespace host::small {

struct Player {
  std::optional<int64_t> id;
  std::string name;
  int64_t level = 1, exp = 0, maxExp = 0;
  std::chrono::seconds createTime{0};
  int64_t nation = ENUM_NATION_TYPE::NATION_TYPE_USA, changeNationNum = 0;
  bool hasRenamed = false;
  std::map<int64_t, std::string> modelSkins;  // by troop

  int64_t gold = 0, wood = 0, oil = 0, iron = 0, diamond = 0;
  int64_t maxGold = 0, maxWood = 0, maxOil = 0, maxIron = 0;
  int64_t badge = 0, maxBadge = 0;
  std::set<int64_t> lockedResources;

  bool isInGuide = false;
  int64_t guideValue = 0, guideValueForTrigger = 0, guideSubStep = 0, guideSubDialog = 0;
  bool isDefenceDone = false;

  // What the game layer has said
  int64_t allianceId = 0, heroNum = 0;
  bool showsGarrisonHero = true;
  std::string logName;
};
extern Player& player;

/// Timers are sped up at this rate, and a started minute counts.
inline constexpr std::chrono::seconds timePerDiamond{60};
int64_t DiamondsFor(std::chrono::milliseconds time);

}  // namespace host::small
