/// The hero arena: players of a group of servers fight each other for a score, in periods, with heroes alone. Their
/// line-ups are in records/army/data_embattle.h.
#pragma once
#include "core/enums.h"
#include "core/events.h"
#include "protocol/module_40_wrestle.h"

namespace game {

struct ct_wrestle_score_reward;

/// The player in the current period.
struct HeroArenaSelfInfo : HeroArenaSelf {
  bool hasLast = false;    // there is a ranking of the previous period
  int64_t selfRank = 0;    // 0 and below: not ranked
  int64_t serverRank = 0;  // of the player's server in the group, 0 when it is missing there
  int64_t serverScore = 0;
};

struct HeroArenaNewGroup : HeroArenaGroup {
  int64_t selfServerId = 0;
};

/// Somebody to fight against.
struct HeroArenaRival : HeroArenaPlayerRow {
  int64_t rivalConfigId = 0;  // row of ct_wrestle, which says what a win brings
  // Known once he is challenged, and `player.power` is then that of these heroes
  std::vector<CampHero> heroes;  // who defend, in the order of their slots
};

struct HeroArenaStore {
  HeroArenaGroup groupInfo;  // the current period, as it was last fetched
  HeroArenaSelfInfo selfInfo;
  HeroArenaNewGroup newGroupInfo;  // announced when it has two servers or more; window 462 empties it

  int64_t challengeFree = 0;      // free attempts left; each further one costs a ticket, Hero_Arena_ItemId
  bool isHasScoreReward = false;  // one can be claimed
  int64_t notReadDefendReport = 0;

  std::vector<HeroArenaRival> offeredRivals;  // up to three to choose from
  HeroArenaRival challengedRival;
  std::vector<HeroArenaReport> reportList;

  // The battle being fought, or the last one
  int64_t battleId = 0;
  bool isBattleRunning = false;  // its outcome is still to be taken

  bool battleResult = false;  // the last one was won
  Award battleAward;          // what it has brought; the experience is the change of the score
};
extern HeroArenaStore& gHeroArenaData;

/// The arena's record is up to date. After a battle, its windows may be open before that.
inline const EventId heroArenaFetched = NewEvent();
inline const EventId heroArenaRivalsOffered = NewEvent();

/// Whether the player's group is a single server, and so has no ranking of servers.
bool IsHeroArenaOfOneServer();
/// How many free attempts the player has when none is used, with those of his VIP level.
int64_t GetFreeArenaAttemptLimit();
/// Whether the player has a free attempt or a ticket.
bool HasHeroArenaAttempt();
/// The text for a challenge once the free attempts are used up. It tells whether the player has a ticket.
std::string GetTicketChallengeText();
/// How long the player waits between two draws of rivals.
seconds GetHeroArenaRefreshCoolDown();
ClaimState GetHeroArenaScoreRewardState(const ct_wrestle_score_reward& reward);
/// Free attempts, a reward or unread reports wait.
bool IsShowHeroArenaRedPoint();

/// How many tickets can be bought …
int64_t GetMostHeroArenaTickets();
/// … and the diamonds for the first, the second … The last price goes on.
std::vector<int64_t> GetHeroArenaTicketPrices();

// Requests. None of them blocks the screen.

void RequestHeroArenaData(Action onDone = {});
/// Fetches the ranking of the previous period.
void RequestHeroArenaLastRank(std::function<void(const Protocol4003Reply&)> onReply);
/// Buys tickets and shows them. One purchase at a time: each raises the price of the next.
void RequestHeroArenaBuyChallenge(int64_t count, int64_t diamonds);
/// Claims a row of ct_wrestle_score_reward. Shows the award.
void RequestHeroArenaDrawScoreReward(int64_t rewardId, Action onDone = {});
/// Fetches the reports. `onDone` still finds the number of unread ones, which then becomes 0. A second request would
/// find 0 already, so there is one at a time.
void RequestHeroArenaReportList(Action onDone = {});

// A battle, in this order

/// Offers new rivals. Sends nothing while others or a challenge are on their way.
void RequestHeroArenaRefreshRival(Action onDone = {});
/// Takes an attempt and fetches the heroes who defend. Does nothing while another challenge or new rivals are on their
/// way.
void RequestHeroArenaChallengeRival(const HeroArenaRival& rival, Action onDone = {});
/// Starts the battle against `challengedRival`, with the line-up that was saved last.
void RequestHeroArenaStartFight();
/// Only the first outcome of a battle counts. Applies `battleAward`; `onDone` opens the result window, which shows it.
void RequestHeroArenaEndFight(bool isWin, Action onDone = {});

// Messages

void HeroArenaPushHandler(const ServerMessage& message);

}  // namespace game
