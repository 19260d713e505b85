/// The expedition: three lands, each a chain of levels, open on some days of the week. Heroes alone fight in the first
/// one, heroes and troops in the second; the third, a defence, lets nobody in yet. A level gives up to three stars, and
/// a land rewards its stars as they add up.
#pragma once
#include <span>
#include "core/enums.h"
#include "protocol/module_45_expendition.h"
#include "records/heroes/data_hero.h"

namespace game {

struct ct_expedition_information;
struct ct_expedition_star_reward;

/// The lands: rows of ct_expedition.
namespace ExpeditionType {
inline constexpr int64_t Hero = 1, Soldier = 2, Defend = 3;
inline constexpr int64_t all[] = {Hero, Soldier, Defend};
}  // namespace ExpeditionType

struct ExpeditionStore {
  std::map<int64_t, ExpeditionLand> passData;  // by land, as it was last fetched
  bool isFirstUnlock = false;                  // just unlocked, and not opened since

  // As the server has said. The open days go by its clock instead.
  int64_t weekDay = 1;
  int64_t nextStartDay = 1;

  ExpeditionFormation formData;  // whoever sets troops changes them here; the start of a battle saves them

  // Of the last battle, but the first two already change when the player sets a line-up or opens a land.
  int64_t ownHeroAttackFight = 0;  // power of the line-up
  int64_t curExpeditionType = 0;   // the land, 0 for none
  int64_t curAttackLevelId = 0;    // row of ct_expedition_information, 0 for none

  ExpeditionFinishResult battleResultData;  // of the last finish
  int64_t nextAttackLevelId = 0;            // the level after it, 0 for none …
  bool isOpenNextArraying = false;          // … which the player wants to fight at once: its land offers it then
};
extern ExpeditionStore& gExpeditionData;

// Lands and levels. `type` is an ExpeditionType, `levelId` a row of ct_expedition_information.

/// The land's levels, in their order.
std::span<const ct_expedition_information* const> GetExpeditionLevels(int64_t type);
/// Row of ct_rank.
int64_t GetExpeditionRankId(int64_t type);
/// Empty for a land without progress. Good until the record changes.
const ExpeditionLand& GetExpeditionLand(int64_t type);
/// How many levels have stars. They are the first ones of the land.
int64_t GetPassedExpeditionLevels(int64_t type);
int64_t GetExpeditionStars(int64_t type);
int64_t GetExpeditionLevelStars(int64_t type, int64_t levelId);

/// Where the level of the last battle stands in its land.
struct ExpeditionProgress {
  int64_t level;  // from 1, never beyond the last
  int64_t levelCount;
  bool IsAtEnd() const { return level == levelCount; }
};
ExpeditionProgress GetExpeditionProgress();
/// Sets `nextAttackLevelId` to the row after `curAttackLevelId`, even if it belongs to another land; 0 after the last.
void ChooseNextExpeditionLevel();

struct ExpeditionOpenDays {
  bool isOpen = false;  // today
  std::string days;     // the names of the weekdays on which it is
};
ExpeditionOpenDays GetExpeditionOpenDays(int64_t type);

/// The land's rewards, by the stars that they ask for.
std::span<const ct_expedition_star_reward* const> GetExpeditionStarRewards(int64_t type);
ClaimState GetExpeditionStarRewardState(const ct_expedition_star_reward& reward);
/// `star` is the total that a reward asks for.
bool IsExpeditionStarRewardClaimed(int64_t type, int64_t star);
struct ExpeditionStarRewards {
  const ct_expedition_star_reward* next = nullptr;       // the next to reach, or the last one of all
  const ct_expedition_star_reward* claimable = nullptr;  // the first that waits
};
ExpeditionStarRewards GetNearlyStarRewardByType(int64_t type);

/// A sweep is left in some land, or the expedition is new.
bool IsShowExpeditionRedPoint();
bool IsShowExpeditionRedPointByType(int64_t type);

// Requests

/// Fetches the expedition and opens it, or tells why it is locked.
void RequestOpenExpedition(Action onDone = {});
void RequestExpeditionData(Action onDone = {});
/// Sweeps the highest level that was passed. Shows the award.
void RequestExpeditionSweep(int64_t type, Action onDone = {});
/// Claims the reward for a total of stars, 0 for all that are reached. Shows it.
void RequestExpeditionStarReward(int64_t type, int64_t star, Action onDone = {});
/// The victories that are on record for a level.
void RequestExpeditionRecord(int64_t levelId, std::function<void(const Protocol4510Reply&)> onReply);

/// Starts the battle, in the way of `curExpeditionType`, with the troops in `formData`.
void RequestExpeditionStartBattle(int64_t levelId);
/// A battle of heroes fills in nothing but the stars. `onDone` opens the result window, which gives the award in
/// `battleResultData`.
void RequestExpeditionBattleFinish(const BattleFinishRecord& record, Action onDone);

}  // namespace game
