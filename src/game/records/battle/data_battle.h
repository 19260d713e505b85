/// The battle being fought with what came of it, the city-attack season, the warlord island and the wooden stake.
#pragma once
#include "core/network.h"
#include "protocol/module_38_instance.h"
#include "records/battle/battle_losses.h"
#include "records/battle/data_battle_launch.h"

namespace game {

/// What a battle brought and cost, from the reply to its finish.
struct BattleResult : BattleLosses {
  Award winAward;                      // against the computer
  std::vector<FinishProp> propVector;  // against a player
  int64_t reportId = 0;                // where the player can leave a message
};

/// The warlord island, as it was last fetched.
struct WarLordData {
  int64_t attackTimes = 0;  // attempts used
  milliseconds endTime{};   // how long after the fetch the attempts come back
  std::vector<int64_t> passIdList;
};

struct BattleStore {
  BattleStart battleData;              // of any feature: the battle being fought, or the last one
  BattleResult battleResultData = {};  // of the last finish in data_battle_finish.h
  int64_t pointId = 0;                 // point of the scuffle map that is attacked or visited

  // City-attack season
  std::optional<PvpSeason> pvpSeasonInfo = {};      // absent until it is fetched
  bool isSeasonAskedForDot = false;                 // and that request is still on its way
  std::map<int64_t, bool> pvpRewardState = {};      // by activity reward: claimed, or only seen, which ends its dot
  std::vector<SeasonBattleReport> pvpAttackedList;  // attacks on the player's city since the last login
  // Notices, each until its window has opened
  bool showPvpAttackedListUI = false;
  bool pvpSeasonResult = false;  // the season has changed
  bool pvpIsTier = false;        // the tier has changed within the season
  int64_t pvpFromSeasonId = 0, pvpToSeasonId = 0;
  int64_t pvpFromSeasonTier = 0, pvpToSeasonTier = 0;  // rows of ct_new_rank
  int64_t pvpFromTier = 0, pvpToTier = 0;              // the same, within the season

  std::optional<WarLordData> warLordData = {};  // absent until it is fetched
  int64_t warLordTab = 1;                       // the tab to come back to
  int64_t WarLordCount = 0;                     // attempts allowed
  std::optional<seconds> spaceTime = {};        // when WarLordCount was worked out
};
extern BattleStore& gBattleData;

// City-attack season

/// How many attacks the player has in a day, by his rank and VIP level.
int64_t GetPvpAttackLimit();
/// Attacks are left today or a reward waits, by the season that was fetched last.
bool IsShowPVPRedPoint();
/// For a screen with that dot, to call before it is drawn. Sends nothing while the season is known: a login, a battle
/// and a new day end that. Raises e_event_type_expedition_wipe_success when the season has come.
void FetchSeasonForDot();

void RequestPvpSeasonInfo(Action onDone = {});
/// Claims a row of ct_seasons_active_reward. Shows the award.
void RequestPvpReward(int64_t cfgId, Action onDone = {});
void RequestPvpBattleReportList(std::function<void(const Protocol1509Reply&)> onReply);
void RequestPvpRemoveShield(Action onDone = {});

// Instances

/// The daily attempts of an instance with those that the VIP level adds; 0 or less for no limit.
int64_t GetInstanceMaxCount(int64_t instanceKey);  // INSTANCE_CONST_KEY
/// Wins a battle against the computer without fighting it. Shows the award.
void RequestSweep(const Protocol1516& battle, Action onDone = {});

bool CheckWarLordIsPass(int64_t levelId);
/// 0 until the island is fetched.
int64_t GetWarLordAttemptsUsed();
/// Attempts are left on the warlord island.
bool CheckIconShowByWarLord();

void RequestWarlordData(Action onDone = {});
/// Wins a level of the island without a battle, for one attempt. Shows the award.
void RequestWarLordSweep(int64_t levelId, Action onDone = {});
/// Fetches the player's score at the wooden stake and the rewards claimed for it.
void RequestBattleStance(std::function<void(const Protocol3801Reply&)> onReply);
/// Claims a reward of the wooden stake: a row of ct_instance_boss_score, 0 for all that are reached. Shows the award.
void RequestBattleStanceReward(int64_t id, Action onDone = {});

// Messages

void BattlePushHandler(const ServerMessage& message);

}  // namespace game
