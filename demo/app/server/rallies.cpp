/*
 * Keeps a copy of a rally in the deeds under the id of its leading march, and sends the client the
 * whole entry after a change, or just its id once it is over. Calling or joining puts an entry in.
 * The later steps look it up by the id of a member's march, so they do nothing for a march that
 * was not put in first.
 */
#include "demo/app/server/rallies.h"
#include "core/among.h"
#include "demo/app/server/deeds.h"
#include "host/pb.h"
#include "records/player/data_player_profile.h"
#include "records/worldmap/data_slg.h"

namespace demo {
namespace {

using namespace game;

void Tell(const SLGMilitaryEntry& rally, News& news) {
  news.push_back(host::pb::encodeAny(Message26004{.military = {rally}}));
}

// A sender who is not among the map's known players is left out, and the rally is told of without
// him.
void AddPlayer(SLGMilitaryEntry& rally, int64_t playerId) {
  if (const PlayerSummary* player = GetSLGPlayerById(playerId)) rally.player[playerId] = *player;
}

}  // namespace

// The leader is not among the joiners, so the key is compared as well. The pointer leads into the
// deeds and ends when the entry is erased.
SLGMilitaryEntry* FindRally(const SLGMarchRecord& march, Deeds& deeds) {
  for (auto& [leaderId, rally] : deeds.rallies) {
    if (leaderId == march.id || IsAmong(march.id, rally.joiner, &SLGMarchRecord::id)) return &rally;
  }
  return nullptr;
}

int64_t GetRallyPower(const SLGMarchRecord& march, Deeds& deeds) {
  const SLGMilitaryEntry* rally = FindRally(march, deeds);
  if (!rally) return march.power;
  // The powers come from the entry, not from the march passed in: a leader with 500 and joiners
  // with 200 and 100 give 800, whichever of the three is asked about.
  int64_t power = rally->march->power;
  for (const SLGMarchRecord& member : rally->joiner) power += member.power;
  return power;
}

void CallRally(const SLGMarchRecord& march, const std::vector<SLGMarchRecord>& allies, Deeds& deeds, News& news) {
  SLGMilitaryEntry& rally = deeds.rallies[march.id];
  // The whole entry is assigned, so nothing stays of an earlier one under this id. A monster goes
  // before a boss as the target.
  rally = {.march = march,
           .joiner = allies,
           .target = march.assembleMonster ? SLGObjectType::assembleMonster
                     : march.boss          ? SLGObjectType::placementBoss
                                           : "pid",
           .assembleMonster = march.assembleMonster,
           .placementBoss = march.boss};
  if (march.city) rally.pid = march.city->pid;
  AddPlayer(rally, march.senderId);
  for (const SLGMarchRecord& ally : allies) AddPlayer(rally, ally.senderId);
  Tell(rally, news);
}

void JoinRally(const SLGMarchRecord& march, int64_t rallyId, Deeds& deeds, News& news) {
  const SLGMilitaryEntry* known = FindOrNull(gSLGData.slgMilitary, rallyId);
  if (!known) return;
  // The client's own record stays as it is; the march is added to the copy.
  SLGMilitaryEntry& rally = deeds.rallies[rallyId] = *known;
  rally.joiner.push_back(march);
  AddPlayer(rally, march.senderId);
  Tell(rally, news);
}

void GoOnWithRally(const SLGMarchRecord& march, Deeds& deeds, News& news) {
  SLGMilitaryEntry* rally = FindRally(march, deeds);
  if (!rally) return;
  const auto follow = [&](SLGMarchRecord& member) {
    member.state = march.state;
    member.line = march.line;
    member.assembling = march.assembling;
    member.walking = march.walking;
  };
  // The march may be a joiner's, yet the leader follows it too. Sender and power stay each
  // member's own.
  follow(rally->march.edit());
  std::ranges::for_each(rally->joiner, follow);
  Tell(*rally, news);
}

void LeaveRally(const SLGMarchRecord& march, Deeds& deeds, News& news) {
  SLGMilitaryEntry* rally = FindRally(march, deeds);
  if (!rally) return;
  const int64_t rallyId = rally->march->id;
  // The state must still be the one before the way home, or a rally that has fought would not
  // count as over.
  const bool isOver = rallyId == march.id || march.state == SLGTroopState::battling;
  std::erase_if(rally->joiner, [&](const SLGMarchRecord& member) { return member.id == march.id; });
  if (isOver)
    news.push_back(host::pb::encodeAny(Message26004{.removed = {rallyId}}));
  else
    Tell(*rally, news);
  // Without the player, an ally's rally is again as the files have it.
  if (isOver || deeds.marches.contains(march.id)) deeds.rallies.erase(rallyId);
}

}  // namespace demo
