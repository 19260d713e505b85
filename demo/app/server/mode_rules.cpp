/*
 * Plays the server's part for the season, the arena, the expedition, the mine and the maze. A
 * request takes one of two ways: an Answer overload makes the whole reply, some with news for the
 * client, or a Continue overload gets the reply of the files and lays the player's own progress
 * over it. That progress comes partly from Deeds, which lasts between requests, and partly from
 * the client's own globals, such as gOreData and gDataMaze. A gathering in the mine also ends
 * without a request: NextMineEventTime tells when, and AdvanceMine then closes it.
 */
#include "core/among.h"
#include "core/own_player.h"
#include "core/rounding.h"
#include "core/row_or_blank.h"
#include "core/timeutils.h"
#include "demo/app/server/attackers.h"
#include "demo/app/server/awards.h"
#include "demo/app/server/by_request.h"
#include "demo/app/server/deeds.h"
#include "protocol/module_11_player.h"
#include "records/alliance/data_corps.h"
#include "records/arena/data_hero_arena.h"
#include "records/army/data_embattle.h"
#include "records/battle/config_battle_levels.h"
#include "records/modes/data_expedition.h"
#include "records/modes/data_maze.h"
#include "records/modes/data_ore.h"
#include "records/player/data_player_profile.h"
#include "records/player/data_resource.h"
#include "tables/ct_expedition_information.h"
#include "tables/ct_expedition_star_reward.h"
#include "tables/ct_maze.h"
#include "tables/ct_maze_data.h"
#include "tables/ct_maze_map.h"
#include "tables/ct_mine.h"
#include "tables/ct_mine_task.h"
#include "tables/ct_wrestle.h"

namespace demo {
namespace {

using namespace game;
using host::pb::encodeAny;

// Appends to what is due already, so calls in a loop collect the rewards of several rows. The
// lists have to be of one type for the braces to work.
void AddRewards(std::vector<Amount>& due, const auto&... lists) {
  for (const std::string& list : {lists...}) std::ranges::copy(ReadLevelRewards(list), std::back_inserter(due));
}

// The season

/// With his attacks, each of which has cost an hour of the shield. They come back each day.
Protocol1505Reply Continue(Deeds& deeds, const Protocol1505&, Protocol1505Reply reply) {
  // The attacks are set back before they are added below. The stars are not, and go on counting
  // over the days.
  if (IsNewDay(deeds.seasonToldAt)) deeds.seasonAttacks = 0;
  PvpSeason& season = reply.season.edit();
  season.attacked += deeds.seasonAttacks;
  season.active += deeds.seasonStars;
  // With a reduction of one hour, two attacks move an end of 20:00 to 18:00. An end of 0 has to
  // stay 0 and not fall below it.
  if (season.protectEndTime > 0ms) season.protectEndTime -= season.protectReduceTime * deeds.seasonAttacks;
  return reply;
}

// The reply stays as it is; the attack and its stars show in the next reply to Protocol1505. An
// attack without a star counts as well.
Protocol1507Reply Continue(Deeds& deeds, const Protocol1507& request, Protocol1507Reply reply) {
  ++deeds.seasonAttacks;
  deeds.seasonStars += request.battleStar;
  return reply;
}

// The arena

Protocol4000Reply Continue(Deeds&, const Protocol4000&, Protocol4000Reply reply) {
  if (!gEmbattleData.isRequestHeroArenaFormation) return reply;
  // Emptied first, or slots that the player has cleared would come back from the files.
  reply = {};
  for (const auto& [slot, heroId] : gEmbattleData.attackList) reply.attack[slot] = heroId;
  for (const auto& [slot, heroId] : gEmbattleData.defendList) reply.defend[slot] = heroId;
  return reply;
}

/// With the score of his battles. The free attempts come back each day.
Protocol4001Reply Continue(Deeds& deeds, const Protocol4001& request, Protocol4001Reply reply) {
  HeroArenaSelf& self = reply.player.edit();
  self.score += deeds.arenaScore;
  // On a new day the count of the files stands, which gives the attempts back. A request with
  // `tips` keeps that count, too, and does not ask IsNewDay at all.
  if (!request.tips && !IsNewDay(deeds.arenaToldAt)) self.challengeFree = gHeroArenaData.challengeFree;

  std::vector<HeroArenaPlayerRow>& rank = reply.group.edit().rank;
  for (HeroArenaPlayerRow& row : rank) {
    if (IsOwnPlayer(row.player->playerId)) row.score = self.score;
  }
  // The player's row must have its new score by now. The highest comes first, and rows with equal
  // scores keep their order from the files.
  std::ranges::stable_sort(rank, std::greater(), &HeroArenaPlayerRow::score);
  const auto own =
      std::ranges::find_if(rank, [](const HeroArenaPlayerRow& row) { return IsOwnPlayer(row.player->playerId); });
  // Ranks begin with 1. If the player is not in the list, the rank from the files stays.
  if (own != rank.end()) reply.selfRank = own - rank.begin() + 1;
  return reply;
}

/// A victory brings what the choice of rivals has promised.
Protocol4010Reply Continue(Deeds& deeds, const Protocol4010& request, Protocol4010Reply reply) {
  const int64_t rival = gHeroArenaData.challengedRival.rivalConfigId;
  // Without a star the files' own `exp` stands. Either way it is added to arenaScore, from which
  // Protocol4001 gets the new score.
  if (request.star > 0) reply.award.edit().exp = RowOrBlank<ct_wrestle>(rival).attack_win_attacker_score;
  deeds.arenaScore += reply.award->exp;
  return reply;
}

/// A message that was read stays so.
Protocol4011Reply Continue(Deeds&, const Protocol4011&, Protocol4011Reply reply) {
  for (HeroArenaReport& report : reply.report) {
    // A report that the client does not have yet keeps the mark from the files.
    const auto* known = FindAmong(report.battleId, gHeroArenaData.reportList, &HeroArenaReport::battleId);
    if (known) report.leaveMsg = known->leaveMsg;
  }
  return reply;
}

// The expedition

/// Stars are counted from the battles, and the client has all else. The sweeps come back each day.
Protocol4501Reply Continue(Deeds& deeds, const Protocol4501&, Protocol4501Reply reply) {
  const bool isNewDay = IsNewDay(deeds.expeditionToldAt);
  for (ExpeditionLand& land : reply.level) {
    // Saved before the next line replaces the land with the client's copy, so that a new day can
    // put the number from the files back.
    const int64_t sweepsOfDay = land.sweep;
    if (const ExpeditionLand* known = FindOrNull(gExpeditionData.passData, land.type)) land = *known;
    if (isNewDay) land.sweep = sweepsOfDay;
    for (const ct_expedition_information* level : GetExpeditionLevels(land.type)) {
      // Comes after the land was replaced, so stars won in battles go over those of the client's
      // copy.
      if (const int64_t* stars = FindOrNull(deeds.expeditionStars, level->id)) land.star[level->id] = *stars;
    }
  }
  if (deeds.expedition.form) reply.form = deeds.expedition.form;
  return reply;
}

/// Only the first victory pays, and as much as was promised.
Protocol4503Reply Continue(Deeds& deeds, const Protocol4503& request, Protocol4503Reply reply) {
  const auto& level = RowOrBlank<ct_expedition_information>(deeds.expedition.cfgId);
  // From 0 to 2 stars pays the first reward and stores 2. From 2 to 3 pays nothing but stores 3,
  // and from 3 to 1 changes nothing.
  const int64_t before = GetExpeditionLevelStars(level.type, level.id), now = request.req->battleStar;
  std::vector<Amount> due;
  if (before == 0 && now > 0) AddRewards(due, level.first_item_reward);
  if (now > before) deeds.expeditionStars[level.id] = now;
  reply.resp.edit().award = ToAward(due);
  return reply;
}

/// As the highest level that was passed.
Protocol4504Reply Answer(Deeds&, const Protocol4504& request, News&) {
  std::vector<Amount> due;
  for (const ct_expedition_information* level : GetExpeditionLevels(request.type)) {
    // Each passed level replaces the reward of the one before, so the last one stays. This counts
    // on GetExpeditionLevels going upwards.
    if (GetExpeditionLevelStars(request.type, level->id) > 0) due = ReadLevelRewards(level->sweep_item_reward);
  }
  return {.award = ToAward(due)};
}

Protocol4505Reply Answer(Deeds&, const Protocol4505& request, News&) {
  std::vector<Amount> due;
  for (const ct_expedition_star_reward* reward : GetExpeditionStarRewards(request.type)) {
    // Star 0 asks for every reward that can be claimed, any other number for that one alone.
    const bool isMeant = request.star == 0 || request.star == reward->star;
    if (isMeant && GetExpeditionStarRewardState(*reward) == ClaimState::Claimable)
      AddRewards(due, reward->item_reward, reward->res_reward);
  }
  return {.award = ToAward(due)};
}

// The mine

bool IsSamePoint(const MinePoint& one, const MinePoint& other) { return one.type == other.type && one.id == other.id; }

/// Whoever gathers leaves when his time is over.
void EndGathering(MinePoint& point) {
  // An end that is exactly now counts as over. The point itself stays, with nobody on it.
  if (point.occupier && timeutils::GetExactEnd(*point.occupier->timing) <= timeutils::ServerTime())
    point.occupier.reset();
}

/// In whole minutes. In the files, level 2 of the third land is the one that produces double.
int64_t CountGathered(const MinePoint& point, milliseconds now) {
  constexpr int64_t landOfAll = 3, doublePage = 2;
  // Ids count from 1 through the pages of a land: with 10 points on a page, 11 to 20 would be page
  // 2.
  const bool isDouble = point.type == landOfAll && CeilDiv(point.id, orePointsOnPage) == doublePage;
  // Somebody has to be on the point. After 119 seconds one minute counts; with a production of 5
  // that makes 5, or 10 on the double page.
  const auto minutes = std::chrono::floor<std::chrono::minutes>(now - point.occupier->timing->startTime);
  return minutes.count() * RowOrBlank<ct_mine>(point.type).production * (isDouble ? 2 : 1);
}

/// The client adds munitions by itself only after a battle.
std::string AddMunitions(int64_t amount) {
  // The message carries the new total, not the gain: 30 more on top of 100 is sent as 130. Two of
  // these in one go would both start from 100, so amounts have to be added up first.
  return encodeAny(Message21186{.type = ResourceType::Munition, .value = gResourceData.munitionNum + amount});
}

/// The player comes home with what he has gathered.
News LeavePoint(Deeds& deeds, milliseconds now) {
  constexpr int64_t brokenOff = 2, finished = 3, lastOfFiles = 4;
  // With nobody on the point there is nothing to report, so a second call makes no second record.
  if (!deeds.minePoint || !deeds.minePoint->occupier) return {};
  MinePoint& point = *deeds.minePoint;
  const int64_t amount = CountGathered(point, now);
  // `now` comes from the caller, as AdvanceMine passes the end of the gathering itself. The test
  // includes that moment, so such a record is marked as finished.
  const bool isOver = now >= timeutils::GetExactEnd(*point.occupier->timing);
  // The number is taken before the record is added: the first gets 5, the next 6, after the 4 set
  // aside for the files.
  const ZULMineRecord& report =
      deeds.gatherings.emplace_back(ZULMineRecord{.recordId = lastOfFiles + 1 + std::ssize(deeds.gatherings),
                                                  .recordAt = now,
                                                  .type = isOver ? finished : brokenOff,
                                                  .mineType = point.type,
                                                  .resource = {{.type = ResourceType::Munition, .value = amount}}});
  // The amount and the timing had to be read before this. The point without its occupier is kept,
  // so that Protocol4310 does not take the one from the files again.
  point.occupier.reset();
  // The list goes out whole, so it starts with the reports announced so far.
  Message24301 unread{.reportId = gOreData.announcedReports};
  unread.reportId.push_back(report.recordId);
  return {encodeAny(Message24300{.point = point}), AddMunitions(amount), encodeAny(unread)};
}

void TakePoint(Deeds& deeds, int64_t land, int64_t pointId) {
  // The table gives hours. This timing is what CountGathered and NextMineEventTime later work
  // from.
  const std::chrono::hours longest(RowOrBlank<ct_mine>(land).max_time);
  deeds.minePoint = MinePoint{
      .type = land,
      .id = pointId,
      .occupier = MineOccupier{.player = PlayerWithAlliance{GetOwnSummary(), ToAllianceSummary(gCorpsData.corpsInfo)},
                               .timing = TimingRecord{timeutils::ServerTime(), longest}}};
}

Protocol4303Reply Answer(Deeds& deeds, const Protocol4303& request, News& news) {
  TakePoint(deeds, request.type, request.id);
  news = {encodeAny(Message24300{.point = *deeds.minePoint})};
  // The client's own count is still the one from before this request.
  return {.gatherCount = MineCounter{gOreData.gather.remain - 1}};
}

Protocol4306Reply Answer(Deeds& deeds, const Protocol4306&, News& news) {
  // The same way as when the time runs out, but with the present moment, so leaving early gives a
  // record marked as broken off.
  news = LeavePoint(deeds, timeutils::ServerTime());
  return {};
}

Protocol4307Reply Continue(Deeds& deeds, const Protocol4307&, Protocol4307Reply reply) {
  std::ranges::copy(deeds.gatherings, std::back_inserter(reply.record));
  return reply;
}

Protocol4311Reply Answer(Deeds&, const Protocol4311& request, News& news) {
  std::vector<Amount> due;
  for (const TaskEntry<ct_mine_task>& task : GetOreTaskList()) {
    const bool isMeant = request.id == 0 || request.id == task.taskId;
    if (isMeant && task.state == TaskState::Claimable) AddRewards(due, task.cfg->item_reward);
  }
  int64_t munitions = 0;
  // Summed over all claimed tasks, because AddMunitions sends a total: rewards of 50 and 30 on top
  // of 100 must become one message of 180.
  for (const Amount& given : due) munitions += given.id == ResourceType::Munition ? given.count : 0;
  if (munitions > 0) news = {AddMunitions(munitions)};
  return {.award = ToAward(due)};
}

Protocol4300Reply Continue(Deeds&, const Protocol4300&, Protocol4300Reply reply) {
  // Once the client has a formation it is newer than that of the files.
  if (gOreData.hasFormation) reply = {.attack = gOreData.attackList, .defend = gOreData.defendList};
  return reply;
}

Protocol4305Reply Continue(Deeds& deeds, const Protocol4305& request, Protocol4305Reply reply) {
  constexpr int64_t landOfAll = 3;
  // Taken out and left blank, so one attack is counted, and its point taken, only once.
  const Protocol4304 attack = std::exchange(deeds.mineAttack, {});
  if (attack.type == landOfAll) ++deeds.mineAttacks;
  // The point changes hands only when the attack was meant to occupy it and the battle was won.
  if (attack.occupy && request.request->battleResult) TakePoint(deeds, attack.type, attack.id);
  return reply;
}

/// The gatherings come back each day.
Protocol4310Reply Continue(Deeds& deeds, const Protocol4310&, Protocol4310Reply reply) {
  const bool isNewDay = IsNewDay(deeds.mineToldAt);
  // Set back to 0 because the reply passes them on: with 5 left and 2 attacks it says 3, and the
  // next request must not take off the same 2 again.
  const int64_t attacks = std::exchange(deeds.mineAttacks, 0);
  // The gathering of the files is taken over only while no point is known. From then on Deeds has
  // the say.
  if (!deeds.minePoint && reply.gather) deeds.minePoint = *reply.gather;
  if (deeds.minePoint) {
    // A copy, since EndGathering would otherwise remove the occupier from Deeds before LeavePoint
    // could write the record and bring the munitions.
    MinePoint own = *deeds.minePoint;
    EndGathering(own);
    if (own.occupier) own.occupier.edit().stash = CountGathered(own, timeutils::ServerTime());
    reply.gather = own;
  }
  if (!gOreData.hasFormation) return reply;
  reply.refreshCount = MineCounter{gOreData.refresh.remain, gOreData.refresh.nextTime};
  // On a new day the count of the files stays, which gives the gatherings back.
  if (!isNewDay) reply.gatherCount = MineCounter{gOreData.gather.remain, gOreData.gather.nextTime};
  reply.atkCount = MineCounter{gOreData.challenge.remain - attacks, gOreData.challenge.nextTime};
  return reply;
}

/// The files have the points of others.
Protocol4302Reply Continue(Deeds& deeds, const Protocol4302& request, Protocol4302Reply reply) {
  if (request.refresh) {
    // Kept for each land, so later requests without a refresh show these points too, not those the
    // files then answer with.
    deeds.minePoints[request.type] = reply.point;
    reply.refreshCount = MineCounter{gOreData.refresh.remain - 1, gOreData.refresh.nextTime};
  } else if (gOreData.hasFormation) {
    reply.refreshCount.reset();  // as the client has it
  }
  if (const auto* found = FindOrNull(deeds.minePoints, request.type)) reply.point = *found;
  for (MinePoint& point : reply.point) {
    EndGathering(point);
    // The files may show the player somewhere, but where he really is stands in deeds.minePoint,
    // which is put in below.
    if (point.occupier && IsOwnPlayer(point.occupier->player->player->playerId)) point.occupier.reset();
  }
  const std::optional<MinePoint>& own = deeds.minePoint;
  // Page 0 stands for the whole land. On another page his point must not turn up.
  const bool isOnPage = request.page == 0 || (own && CeilDiv(own->id, orePointsOnPage) == request.page);
  if (!own || own->type != request.type || !isOnPage) return reply;
  // The copy from the files goes first, or the point would be in the list twice.
  std::erase_if(reply.point, [&](const MinePoint& point) { return IsSamePoint(point, *own); });
  reply.point.push_back(*own);
  return reply;
}

// The maze

/// The client marks the reward of the current layer, too, when he claims all.
MazeMemberRecord GetMember() {
  MazeMemberRecord member = gDataMaze.ownMember;
  // In layer 3 the rewards 1 and 2 stay marked, and 3 is taken out.
  std::erase_if(member.rewardIds, [](int64_t layerId) { return layerId >= gDataMaze.levelId; });
  return member;
}

/// The next point comes when it would have come before.
MazeMemberRecord AfterSpending(RecoverTimeType energy, int64_t cost) {
  MazeMemberRecord member = GetMember();
  const bool isOfAttacks = energy == RecoverTimeType::maze_detonator_energy;
  int64_t& value = isOfAttacks ? member.attackValue : member.moveValue;
  seconds& lastGain = isOfAttacks ? member.attackCd : member.moveLastCd;
  const MazeEnergy current = GetMazeEnergy(energy);
  // Has to come before `value`, a reference into the member, is overwritten. It is the number of
  // points that have grown since lastGain.
  const int64_t gained = current.value - value;
  // Say 10 points were stored at 0:00 and one grows each hour. At 2:30 there are 12 and the next
  // is due at 3:00, so 3 hours over 2 + 1 gives one hour, and lastGain becomes 2:00. With no next
  // point due, the count starts from now.
  lastGain = current.nextAt ? *current.nextAt - (*current.nextAt - lastGain) / (gained + 1) : timeutils::Now();
  // A negative cost adds points, which Protocol4407 makes use of.
  value = current.value - cost;
  return member;
}

Protocol4401Reply Continue(Deeds&, const Protocol4401&, Protocol4401Reply reply) {
  // Without a layer the client has no maze of its own yet, so the reply of the files stands.
  if (gDataMaze.levelId == 0) return reply;
  // Cells that the client knows replace those of the files; the others stay.
  for (const auto& [cellId, cell] : gDataMaze.cells) reply.cells[cellId] = cell;
  reply.itemId = gDataMaze.foundItems;
  reply.mineData = GetMember();
  return reply;
}

std::string MakeCellMessage(MazeCellRecord cell, std::vector<int64_t> items = {}) {
  // A blow may take more than was left, so less than 0 counts as cleared, too.
  cell.clear = cell.cellRemainHp <= 0;
  return encodeAny(Message24401{.cells = {cell}, .player = GetOwnSummary(), .itemId = std::move(items)});
}

/// What stands below the slab has all its hit points.
Protocol4402Reply Answer(Deeds&, const Protocol4402& request, News& news) {
  const int64_t hp = GetMazeCellStateById(request.dataId).progressMaxNum;
  news = {MakeCellMessage({.dataId = request.dataId, .cellRemainHp = hp})};
  // The price of a slab is the same for each, from the row of block1; the request does not set it.
  const int64_t cost = Table<ct_maze>().at(MazeCellType::block1).cost_hp;
  return {.mineData = AfterSpending(RecoverTimeType::maze_shovel_energy, cost)};
}

/// The guardian falls at the first blow, as the whole alliance fights him. The exit is left to the files.
std::optional<Protocol4403Reply> Answer(Deeds&, const Protocol4403& request, News& news) {
  const ct_maze_data* cell = GetMazeCellCfg(request.dataId);
  // Nothing is returned for an unknown cell either, and this comes before any news is made.
  if (!cell || cell->npc_id == MazeCellType::exit) return std::nullopt;
  const bool isGuardian = cell->npc_id == MazeCellType::monster3;
  const int64_t hp = isGuardian ? 0 : GetMazeCellStateById(request.dataId).progressCurNum - request.costValue;
  const bool isFound = IsMazeItem(cell->npc_id);
  // For an item the npc_id is at the same time the id under which it is reported as found.
  news = {MakeCellMessage({.dataId = request.dataId, .cellRemainHp = hp},
                          isFound ? std::vector{cell->npc_id} : std::vector<int64_t>())};
  // The kind of cell decides which of the two energies pays; the amount comes from the request.
  const auto energy =
      CostsMazeAttacks(cell->npc_id) ? RecoverTimeType::maze_detonator_energy : RecoverTimeType::maze_shovel_energy;
  return Protocol4403Reply{.mineData = AfterSpending(energy, request.costValue)};
}

Protocol4405Reply Answer(Deeds&, const Protocol4405& request, News&) {
  std::vector<Amount> due;
  for (const auto& [layer, state] : GetMazeTaskData()) {
    // Id 0 claims the rewards of all layers that are ready, any other id that layer alone.
    const bool isMeant = request.id == 0 || request.id == layer->id;
    if (isMeant && state == ClaimState::Claimable) AddRewards(due, layer->item_reward, layer->res_reward);
  }
  return {.award = ToAward(due)};
}

Protocol4407Reply Answer(Deeds&, const Protocol4407& request, News&) {
  constexpr int64_t ofAttacks = 1;
  const auto energy =
      request.mode == ofAttacks ? RecoverTimeType::maze_detonator_energy : RecoverTimeType::maze_shovel_energy;
  // Gained energy is a spending below zero: a count of 5 is a cost of -5. Points that have grown
  // meanwhile are counted in on the same way.
  return {.member = AfterSpending(energy, -request.count)};
}

}  // namespace

// The request's type picks the overload of Answer. A new overload is not reached until its request
// is added to this list.
std::optional<Told> AnswerAboutModes(Deeds& deeds, const std::string& request) {
  return AnswerOneOf<Protocol4303, Protocol4306, Protocol4311, Protocol4402, Protocol4403, Protocol4405, Protocol4407,
                     Protocol4504, Protocol4505>(
      request, [&](const auto& asked, News& news) { return Answer(deeds, asked, news); });
}

// As above, for the overloads of Continue. A request belongs in one of the two lists, by whether
// its rule needs the reply of the files.
std::optional<std::string> ContinueAboutModes(Deeds& deeds, const std::string& request, const std::string& reply) {
  return ContinueOneOf<Protocol1505, Protocol1507, Protocol4000, Protocol4001, Protocol4010, Protocol4011, Protocol4300,
                       Protocol4302, Protocol4305, Protocol4307, Protocol4310, Protocol4401, Protocol4501,
                       Protocol4503>(
      request, reply, [&](const auto& asked, auto answered) { return Continue(deeds, asked, std::move(answered)); });
}

// With nobody gathering the time is the greatest there is, so a caller can compare it without a
// special case.
milliseconds NextMineEventTime(const Deeds& deeds) {
  const bool isGathering = deeds.minePoint && deeds.minePoint->occupier;
  return isGathering ? timeutils::GetExactEnd(*deeds.minePoint->occupier->timing) : milliseconds::max();
}

News AdvanceMine(Deeds& deeds) {
  const milliseconds end = NextMineEventTime(deeds);
  // Passing `end` instead of the present time means a late call brings no extra minutes and dates
  // the record rightly. LeavePoint removes the occupier, so the next call finds nothing due.
  return end <= timeutils::ServerTime() ? LeavePoint(deeds, end) : News();
}

}  // namespace demo
