/// What the host asks the game layer. Each question is answered at once from the records, without a request.
#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <vector>
#include "host/types.h"
#include "protocol/common.h"

namespace host {

class NEAnimNode;

struct CampHeroes {
  int64_t buildId = 0;
  CampHero attackHeroData, defenseHeroData;  // empty for no hero
};
struct EliteArmyGarrison {
  EliteArmyData attackEliteArmyData, defenseEliteArmyData;
};
/// A hero who defends the visited city.
struct VisitHero {
  int64_t heroId = 0, buildId = 0;
  int64_t heroBaseIndex = 0;  // from 1
  int64_t heroDataId = 0;     // its model
  int64_t heroLv = 0, heroStage = 0, heroStar = 0, heroHP = 0, heroAttack = 0;
  std::string skinModelName;
};

/// The view of the developer menu.
struct DebugMenu {
  std::function<void()> refresh;  // redraws the visible cells
};
struct DebugItem {
  int64_t itemType = 0;  // 0 a group, 1 information, 2 a button
  int64_t data = 0;
  std::string dataStr;
};

namespace GameScriptHandler {

// Construction queues

inline std::function<int64_t()> callbackMaxBuildTask;  // how many are usable
inline std::function<int64_t()> getBuildIdleQueue;     // 1 free, 2 diamond, 3 charge queue; 1 when none is idle
inline std::function<int64_t(int64_t buildingId)> getBuildingState;  // the queue that works on it, else the idle one

// Stats of buildings (objectKind 1) and troops (2); infoKind is an ENUM_INFOTIP_TYPE. Here `modelId` is the row of a
// level, in ct_new_buildings or ct_new_army, and `countryModelId` the model

/// Health or damage; 0 for any other stat. With `useTrans` the row is that of a shape of the alliance building, in
/// ct_trans.
inline std::function<int64_t(int64_t modelId, int64_t objectKind, bool useTrans, int64_t infoKind, int64_t buildingId,
                             int64_t countryModelId)>
    getBuildOrArmyInfoBase;
/// The bonus alone, rounded up.
inline std::function<int64_t(double value, int64_t infoKind, int64_t objectKind)> getBuildOrArmyInfoBuff;
/// The bonus alone, of an ENUM_BUFFER_TYPE.
inline std::function<double(double value, int64_t buffType)> getBuildOrArmyInfoBuff2;
/// The power.
inline std::function<int64_t(int64_t modelId, int64_t objectKind, int64_t buildingId, int64_t countryModelId)>
    getBuildOrArmyFight;

// The player

inline std::function<bool(int64_t functionId)> callbackGetFunctionIsUnlock;
inline std::function<std::vector<game::CommanderRecord>()> callbackGetUserHeroes;
inline std::function<std::vector<CampHeroes>()> callbackGetPlayerGarrisonHeroDatas;       // by buildId
inline std::function<std::vector<EliteArmyGarrison>()> callbackGetEliteArmyGrrrisonData;  // exactly one
inline std::function<int64_t(int64_t buildId)> callbackHeroCampGarrisonState;             // 2: nobody defends the camp
inline std::function<int64_t()> callbackOnGetPlayerCastleSkinId;                          // 10000 is the default castle
inline std::function<void(NEAnimNode& node, int64_t heroModelId, int64_t star, int64_t level, bool isAwake,
                          std::string_view skinName)>
    callbackUpdateHeroHead;
inline std::function<bool()> callbackIsArenaBattle;  // then the battle scene has window 470 in place of 910

// The visited player

inline std::function<std::vector<VisitHero>()> callbackGetVisitHeroList;           // by buildId
inline std::function<int64_t(int64_t buildId)> callbackHeroCampHeroIndex;          // in that list, from 1; 0 for none
inline std::function<std::vector<EliteArmyData>()> callbackGetVisitEliteArmyList;  // exactly one
inline std::function<int64_t()> callbackOnGetVisitCastleSkinId;

// Icons over the city's buildings

inline std::function<bool()> callbackOnAirCommandIsMax;
inline std::function<bool()> callbackOnGetMailIconIsShow;
inline std::function<bool()> callbackOnGetInstanceIconIsShow;
inline std::function<int64_t()> callbackOnGetShopIconState;           // 1 new goods
inline std::function<int64_t()> callbackOnGetEquipBuildingIconState;  // 1 a slot is empty, 2 a piece is at its cap

// The developer menu

inline std::function<std::vector<DebugItem>(int64_t groupId)> callbackDebugGroups;  // -1 is the root
inline std::function<void(const DebugMenu& menu, NEAnimNode& cell, int64_t groupId, int64_t index)>
    callbackDebugMenuUpdate;
inline std::function<void(int64_t index)> callbackDebugMenuClick;

}  // namespace GameScriptHandler
}  // namespace host
