/// What a player has done since he first came, as far as later answers depend on it. The demo's files say how things
/// stood before.
#pragma once
#include <map>
#include <set>
#include <utility>
#include "core/timeutils.h"
#include "protocol/module_15_battle.h"
#include "protocol/module_18_teambattle.h"
#include "protocol/module_36_task.h"
#include "protocol/module_37_alliance.h"
#include "protocol/module_38_instance.h"
#include "protocol/module_43_mine.h"
#include "protocol/module_45_expendition.h"
#include "protocol/module_46_table_war.h"
#include "protocol/module_47_scrum_war.h"
#include "protocol/module_60_slg.h"

namespace demo {

/// One of the player's own on the shared map.
struct OwnMarch {
  game::SLGMarchRecord record;
  std::chrono::milliseconds end;  // of what it is doing; `max()` for one that stays until it is recalled
};

struct Deeds {
  std::chrono::seconds firstCame = game::timeutils::Now();

  // The warlord island and the stake
  game::Protocol1500 battle;  // that has begun last
  std::vector<std::chrono::milliseconds> attempts;
  std::set<int64_t> clearedLevels;
  std::optional<std::chrono::milliseconds> firstReset;  // of the attempts, once they were asked for
  game::Protocol3801Reply stake;                        // as it was told last

  std::optional<game::Protocol3600Reply> tasks;  // as they are now, once they were asked for
  std::optional<int64_t> soldiers;               // in his city, when the tasks were counted last
  int64_t technologyLevels = 0;                  // likewise

  int64_t spentTickets = 0;      // for the arena, since the bag was told last
  std::set<int64_t> endedChats;  // by partner
  bool hasRegistrationReward = false, hasUsedGiftCode = false;
  std::chrono::seconds recruitsToldAt{0};

  // The timed events
  std::map<int64_t, std::map<int64_t, int64_t>> purchases;            // by event and goods
  std::map<int64_t, std::chrono::milliseconds> nextFreeDraws;         // by event
  std::map<int64_t, std::map<int64_t, std::chrono::seconds>> claims;  // the last of each reward, by event

  // The season
  int64_t seasonAttacks = 0, seasonStars = 0;
  std::chrono::seconds seasonToldAt{0};

  // The arena
  int64_t arenaScore = 0;  // that his battles have brought
  std::chrono::seconds arenaToldAt{0};

  // The expedition
  game::Protocol4502 expedition;               // the battle that has begun last
  std::map<int64_t, int64_t> expeditionStars;  // by level
  std::chrono::seconds expeditionToldAt{0};

  // The mine
  std::optional<game::MinePoint> minePoint;                    // his own; without an occupier once he has left it
  std::map<int64_t, std::vector<game::MinePoint>> minePoints;  // what a search has found, by land
  game::Protocol4304 mineAttack;                               // that has begun last
  std::vector<game::ZULMineRecord> gatherings;                 // that have ended
  int64_t mineAttacks = 0;                                     // since the client has asked how many are left
  std::chrono::seconds mineToldAt{0};

  // The alliance
  std::set<int64_t> decidedApplicants;
  std::vector<game::AllianceMember> acceptedMembers;
  int64_t moreMembers = 0;  // joined less expelled, since the client has fetched the alliance
  std::chrono::seconds donationsToldAt{0}, helpToldAt{0};
  int64_t earnedContribution = 0, spentContribution = 0;                 // since the member list was fetched
  std::vector<int64_t> removedFromRally;                                 // members of the player's own
  std::map<int64_t, std::vector<game::RallyAttackRecord>> rallyAttacks;  // his own, by rally

  // The card war
  game::Protocol4610 raid;                 // that has begun last
  std::vector<game::CardWarReport> raids;  // the oldest first
  std::vector<game::AllianceLogLine> raidLog;
  std::map<int64_t, int64_t> plunder;           // by the owner of the city
  game::Protocol4605Reply cardWar;              // as it was told last
  std::map<int64_t, game::CardWarCity> cities;  // as they were told last, by owner

  // The scuffle
  game::Protocol4702 assault;  // that has begun last
  std::set<int64_t> takenPoints;
  int64_t scuffleScore = 0;

  // The shared map, once it was entered
  std::map<int64_t, game::SLGTroopRecord> troops;
  std::map<int64_t, OwnMarch> marches;
  std::map<int64_t, game::SLGMilitaryEntry> rallies;  // in which he takes part, by the leader's march
  std::vector<std::chrono::seconds> rewardedJoins;    // when rallies of others have paid him
  int64_t lastMarchId = 800;                          // above those of the files
  std::map<int64_t, game::MapTile> camps;             // of the raiders who have come in place of beaten ones, by unit
  bool hasDeletedReports = false;
};

/// Whether the last call with this moment was on an earlier day.
inline bool IsNewDay(std::chrono::seconds& last) {
  const std::chrono::seconds now = game::timeutils::Now();
  return !game::timeutils::isSameDay(std::exchange(last, now), now);
}

}  // namespace demo
