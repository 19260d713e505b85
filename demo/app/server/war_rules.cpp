/*
 * Brings the files' replies about rallies, the alliance war, the card war and the scuffle up to
 * date with what the player has done. ContinueAboutWars picks the overload of Continue by the type
 * of the request; some overloads note deeds in Deeds, and others work these into later replies.
 * Totals are added to the files' figures afresh each time, so they must not be added to a reply
 * that already has them. The end of a battle relies on the request that began it, and the card war
 * also on the last Protocol4605 reply and the cities of Message24601.
 */
#include "core/among.h"
#include "core/enums.h"
#include "core/own_player.h"
#include "core/tables.h"
#include "core/timeutils.h"
#include "demo/app/server/attackers.h"
#include "demo/app/server/awards.h"
#include "demo/app/server/by_request.h"
#include "demo/app/server/deeds.h"
#include "protocol/module_21_activity.h"
#include "records/alliance/data_corps_battle_field.h"
#include "records/alliance/data_corps_rally.h"
#include "records/battle/config_battle_levels.h"
#include "records/player/data_player_profile.h"
#include "records/tasks/task.h"
#include "tables/ct_corps_table_task.h"

namespace demo {
namespace {

using namespace game;

// Rallies

/// The clocks are those of the files, and all else is as the client knows it.
Protocol1851Reply Continue(Deeds&, const Protocol1851&, Protocol1851Reply reply) {
  // As long as the client knows no rally, the files' list stands as it is. After that, rallies
  // unknown to the client are dropped and missing ones added.
  if (gGVEData.rallyList.empty()) return reply;
  std::erase_if(reply.rally, [](const RallySummary& rally) { return !GetRallyDataById(rally.rallyId); });
  for (const RallySummary& known : gGVEData.rallyList) {
    RallySummary* rally = FindAmong(known.rallyId, reply.rally, &RallySummary::rallyId);
    if (!rally) rally = &reply.rally.emplace_back(known);
    // The number of members is corrected only where the client has the details; otherwise the
    // summary's own number stays.
    if (const RallyDetail* detail = GetRallyDetailDataById(known.rallyId)) rally->joined = std::ssize(detail->member);
  }
  return reply;
}

/// Who comes is told by the files, and whether the player is there by the client.
Protocol1852Reply Continue(Deeds& deeds, const Protocol1852& request, Protocol1852Reply reply) {
  RallyDetail& rally = reply.rally.edit();
  // The files would bring back a member whom the player has removed.
  std::erase_if(rally.member,
                [&](const RallyMember& member) { return IsAmong(member.player->playerId, deeds.removedFromRally); });
  if (const RallyDetail* known = GetRallyDetailDataById(request.rallyId)) {
    const auto isOwn = [](const RallyMember& member) { return IsOwnPlayer(member.player->playerId); };
    // First the player is taken out if the client does not have him in, then he is copied from the
    // client's list if he is missing. The second check keeps him from being listed twice.
    if (!IsAmongMembers(*known)) std::erase_if(rally.member, isOwn);
    if (!IsAmongMembers(rally)) std::ranges::copy_if(known->member, std::back_inserter(rally.member), isOwn);
    rally.rally.edit().state = known->rally->state;
  }
  // Last, since each step above may change the number of members.
  rally.rally.edit().joined = std::ssize(rally.member);
  return reply;
}

// The reply itself stays as it is. The removal shows in the next Protocol1852.
Protocol1855Reply Continue(Deeds& deeds, const Protocol1855& request, const Protocol1855Reply& reply) {
  deeds.removedFromRally.push_back(request.memberId);
  return reply;
}

Protocol1859Reply Continue(Deeds& deeds, const Protocol1859& request, Protocol1859Reply reply) {
  constexpr int64_t allStars = 3;
  RallyAttackProfile& profile = reply.profile.edit();
  // Bought attacks are known only for the rally that the client has open; for another one the
  // files' number is used.
  if (gGVEData.rallyMapData.rallyId == request.rallyId)
    profile.boughtCount = gGVEData.rallyMapData.profile->boughtCount;
  // Bought attacks come on top, and each attack made takes one off: 2 in the files, 1 bought and 2
  // made leave 1.
  profile.attackRemain += profile.boughtCount;
  for (const RallyAttackRecord& attack : deeds.rallyAttacks[request.rallyId]) {
    --profile.attackRemain;
    reply.record.push_back(attack);
    // A target is identified by its level here, and only an attack with all stars destroys it.
    RallyTargetBuilding* building = FindAmong(attack.attackWhat, reply.point, &RallyTargetBuilding::level);
    if (building && attack.star == allStars) building->state = RallyBuildingState::Destroyed;
  }
  return reply;
}

// The alliance war

/// The points, the garrison and the mobility are as the client knows them.
Protocol4205Reply Continue(Deeds&, const Protocol4205&, Protocol4205Reply reply) {
  for (AvaPoint& point : reply.points) {
    // Points that the client does not know keep what the files say.
    if (const AvaPoint* known = GetPointData(point.id)) point = *known;
  }
  // Until the client's war data holds the player himself, the files' player is sent.
  if (IsOwnPlayer(gCorpsBattleData.player.playerId)) reply.player = gCorpsBattleData.player;
  return reply;
}

/// The client reads the player's contribution from the next member list, not from the award.
void EarnContribution(Deeds& deeds, const Award& award) {
  for (const auto& [type, count] : award.resources) {
    // An award may hold several entries of this type, and all of them add up. Other resources are
    // passed over.
    if (type == ZULResourceType::CONTRIBUTE) deeds.earnedContribution += count;
  }
}

Protocol4207Reply Continue(Deeds& deeds, const Protocol4207&, Protocol4207Reply reply) {
  EarnContribution(deeds, *reply.award);
  return reply;
}

Protocol4218Reply Continue(Deeds& deeds, const Protocol4218&, Protocol4218Reply reply) {
  EarnContribution(deeds, *reply.award);
  return reply;
}

// The card war

int64_t SumPlunder(const Deeds& deeds) {
  // Over all raided players. Several raids on one of them are already added up in his entry.
  int64_t sum = 0;
  for (const auto& [owner, score] : deeds.plunder) sum += score;
  return sum;
}

// `task` comes fresh from the files, so the full totals are added and not just what is new: 1 in
// the files and 2 raids make 3. Unlike the other tasks, the progress may exceed the goal.
void Advance(ServerTask& task, const Deeds& deeds) {
  constexpr int64_t attack = 202, plunder = 204;  // types of tasks
  const ct_corps_table_task* cfg = Table<ct_corps_table_task>().row(task.taskId);
  if (!cfg) return;
  if (cfg->task_type == attack) task.progress += std::ssize(deeds.raids);
  if (cfg->task_type == plunder) task.progress += SumPlunder(deeds);
  if (task.state == TaskState::InProgress && task.progress >= GetTaskMaxProgressById(*cfg))
    task.state = TaskState::Claimable;
  // The files know nothing of a claim, so it is taken from the reply sent before. Without this the
  // task would become claimable again.
  const ServerTask* told = FindAmong(task.taskId, deeds.cardWar.tasks, &ServerTask::taskId);
  if (told && told->state == TaskState::Claimed) task.state = TaskState::Claimed;
}

Protocol4605Reply Continue(Deeds& deeds, const Protocol4605&, Protocol4605Reply reply) {
  CardWarPlayer& player = reply.player.edit();
  // One attack less for each raid, but never below zero.
  player.atkCount = std::max<int64_t>(player.atkCount - std::ssize(deeds.raids), 0);
  reply.mine.edit().score += SumPlunder(deeds);
  for (ServerTask& task : reply.tasks) Advance(task, deeds);
  // Heroes who have fought in a raid join those that the files list already.
  for (const CardWarReport& raid : deeds.raids) {
    for (const BattleHero& hero : raid.attacker->heroes) reply.upHeroId.push_back(hero.modelId);
  }
  // Kept for claims and reports. It must come after the tasks are advanced, as they read the
  // former claims from the reply that is replaced here.
  return deeds.cardWar = reply;
}

Protocol4607Reply Continue(Deeds& deeds, const Protocol4607& request, Protocol4607Reply reply) {
  std::vector<Amount> due;
  int64_t contribution = 0;
  for (ServerTask& task : deeds.cardWar.tasks) {
    const ct_corps_table_task* cfg = Table<ct_corps_table_task>().row(task.taskId);
    // A `taskId` of 0 claims everything that is claimable, and any other number just that task.
    const bool isMeant = request.taskId == 0 || request.taskId == task.taskId;
    if (!cfg || !isMeant || task.state != TaskState::Claimable) continue;
    // Marked in the kept reply, from which the next Protocol4605 learns of it.
    task.state = TaskState::Claimed;
    contribution += cfg->single_contribution;
    for (const std::string& rewards : {cfg->res_reward, cfg->item_reward})
      std::ranges::copy(ReadLevelRewards(rewards), std::back_inserter(due));
  }
  // Replaces the files' award. If nothing was claimable, it is made from an empty list.
  reply.award = ToAward(due);
  if (contribution > 0)
    reply.award.edit().resources.push_back({.type = ZULResourceType::CONTRIBUTE, .count = contribution});
  // After the contribution has been put into the award, or it would not be counted.
  EarnContribution(deeds, *reply.award);
  return reply;
}

Protocol4610Reply Continue(Deeds& deeds, const Protocol4610& request, Protocol4610Reply reply) {
  // Target and point are noted now, because Protocol4611 takes them from here when the battle
  // ends.
  deeds.raid = request;
  SetAttackers(reply.battleJson, request.hero);
  return reply;
}

/// The files say what the stars are worth, and the city may have less.
Protocol4611Reply Continue(Deeds& deeds, const Protocol4611& request, Protocol4611Reply reply) {
  constexpr int64_t replay = 7301;
  const CardWarCity& city = deeds.cities[deeds.raid.targetId];
  // `currScore` is what the last Message24601 left in the city. If the files promise 300 and the
  // city has 120, the raid brings 120, and the log and the plunder use that number, too.
  reply.score = std::min(reply.score, city.currScore);
  deeds.plunder[deeds.raid.targetId] += reply.score;
  deeds.raidLog.push_back(
      {.time = timeutils::ServerTime(),
       .logKey = "loc_corps_table_log_attack",
       .logArgs = {GetOwnSummary().name, city.player->name, codec::PlayerText(std::to_string(reply.score))}});
  // The raid is also the count of attacks: its entry lowers `atkCount`, advances tasks, and lists
  // its heroes as used.
  deeds.raids.push_back({.reportId = replay,
                         .createdAt = timeutils::ServerTime(),
                         .pointId = deeds.raid.pointId,
                         .attacker = BattleReportSide{.player = GetOwnSummary(),
                                                      .alliance = deeds.cardWar.mine->simple,
                                                      .heroes = ListHeroes(request.request->mineHeroes)},
                         .defender = BattleReportSide{.player = city.player, .alliance = deeds.cardWar.other->simple},
                         .win = request.request->battleResult,
                         .battleStar = request.request->battleStar,
                         .destroy = request.request->destroy});
  return reply;
}

Protocol4606Reply Continue(Deeds& deeds, const Protocol4606& request, Protocol4606Reply reply) {
  for (CardWarMemberStat& member : reply.view) {
    if (!IsOwnPlayer(member.playerInfo->playerId)) continue;
    member.attackNum += std::ssize(deeds.raids);
    member.plunderScore += SumPlunder(deeds);
  }
  // Newest first and ahead of the files' reports: raids A and B come as B, A. They are shown only
  // when the player's own reports are asked for.
  if (IsOwnPlayer(request.memberId))
    reply.report.insert(reply.report.begin(), deeds.raids.rbegin(), deeds.raids.rend());
  // The log goes the other way, with the player's raids at the end, oldest first. A reply without
  // a log gets none.
  if (!reply.log.empty()) std::ranges::copy(deeds.raidLog, std::back_inserter(reply.log));
  return reply;
}

Protocol2101Reply Continue(Deeds& deeds, const Protocol2101&, Protocol2101Reply reply) {
  // The score is raised only if the reply has a battle stage of the card war at all.
  if (reply.activities->tableWar && reply.activities->tableWar->battleStage)
    reply.activities.edit().tableWar.edit().battleStage.edit().mine.edit().score += SumPlunder(deeds);
  const codec::Sub<ScrumWarDetail>& scuffle = reply.activities->scrumWar;
  // The files' state does not change with the clock, so a fight whose end has passed is reported
  // as finished.
  if (scuffle && scuffle->state == ScrumWarState::FIGHTING &&
      timeutils::GetExactEnd(*scuffle->timing) <= timeutils::ServerTime())
    reply.activities.edit().scrumWar.edit().state = ScrumWarState::FINISHED;
  return reply;
}

Message24601 Continue(Deeds& deeds, Message24601 change) {
  for (CardWarCity& city : change.player) {
    const auto plunder = deeds.plunder.find(city.player->playerId);
    // The message has the files' scores, so all plunder so far is taken off, down to zero at most:
    // 500 less 300 leaves 200. The reduced city is what is kept, and it limits the next raid.
    if (plunder != deeds.plunder.end()) city.currScore = std::max<int64_t>(city.currScore - plunder->second, 0);
    deeds.cities[city.player->playerId] = city;
  }
  return change;
}

// The scuffle

Protocol4702Reply Continue(Deeds& deeds, const Protocol4702& request, Protocol4702Reply reply) {
  // Noted for Protocol4703, which learns from it which point was fought for.
  deeds.assault = request;
  SetAttackers(reply.battleJson, request.hero);
  return reply;
}

/// Who wins a point holds it.
Protocol4703Reply Continue(Deeds& deeds, const Protocol4703& request, const Protocol4703Reply& reply) {
  // A defeat takes no point, but the reply's score is added either way.
  if (request.request->battleResult) deeds.takenPoints.insert(deeds.assault.pointId);
  deeds.scuffleScore += reply.score;
  return reply;
}

Protocol4700Reply Continue(Deeds& deeds, const Protocol4700&, Protocol4700Reply reply) {
  const PlayerSummary own = GetOwnSummary();
  for (ScuffleAllianceEntry& entry : reply.alliance) {
    if (entry.alliance->alliId == own.alliId) entry.score += deeds.scuffleScore;
  }
  for (const int64_t pointId : deeds.takenPoints) {
    // The files' entry for the point goes first, or the point would be listed with two holders.
    std::erase_if(reply.point, [&](const ScufflePointEntry& point) { return point.id == pointId; });
    reply.point.push_back({.id = pointId, .occupier = ScuffleOccupier{.alliId = own.alliId, .player = own}});
  }
  return reply;
}

}  // namespace

// An overload of Continue takes effect only if its request is in this list. The reply is handed
// over by value, so the overloads can change it and give it back.
std::optional<std::string> ContinueAboutWars(Deeds& deeds, const std::string& request, const std::string& reply) {
  return ContinueOneOf<Protocol1851, Protocol1852, Protocol1855, Protocol1859, Protocol2101, Protocol4205, Protocol4207,
                       Protocol4218, Protocol4605, Protocol4606, Protocol4607, Protocol4610, Protocol4611, Protocol4700,
                       Protocol4702, Protocol4703>(
      request, reply, [&](const auto& asked, auto answered) { return Continue(deeds, asked, std::move(answered)); });
}

// The type is checked before decoding, and for any other message the result is empty.
std::optional<std::string> ContinueMessageAboutWars(Deeds& deeds, const std::string& message) {
  if (host::pb::TypeNameOf(message) != host::pb::NameOf<Message24601>()) return std::nullopt;
  return host::pb::encodeAny(Continue(deeds, host::pb::decodeAny<Message24601>(message)));
}

}  // namespace demo
