/*
 * Works out from the held records and the table how far a technology has come, and sends the
 * requests that move it on. CorpsTech joins the two sources, while the questions about votes and
 * running research read `gCorpsData.techList` directly. Replies are written back before `onDone`
 * runs, either as a whole list or record by record. The single update only replaces records
 * already held, so the list has to be fetched first.
 */
#include "records/alliance/data_corps_tech.h"
#include "core/among.h"
#include "core/own_player.h"
#include "core/tables.h"
#include "core/text/stringutils.h"

namespace game {
namespace {

AllianceTechState* FindTech(int64_t techId) {
  return FindAmong(techId, gCorpsData.techList, &AllianceTechState::techId);
}

// Counts rows upwards until one is missing: with rows 101 to 103 and no 104, technology 100 gets
// 3. The ids of two technologies must therefore not adjoin.
int64_t FindMaxLevel(int64_t techId) {
  int64_t level = 0;
  while (Table<ct_corps_tech>().row(techId + level + 1)) ++level;
  return level;
}

}  // namespace

CorpsTech::CorpsTech(int64_t techId) : id(techId), maxLevel(FindMaxLevel(techId)) {
  if (const AllianceTechState* record = FindTech(id)) {
    // A level beyond the table is cut to the highest, so that the row looked up below exists: 7
    // with a `maxLevel` of 5 gives 5 and Maxed.
    level = std::clamp<int64_t>(record->level, 0, maxLevel);
    researchEnd = record->techUpEndTime;
    state = level == maxLevel ? Maxed : researchEnd > 0s ? Researching : Researchable;
  }
  row = &Table<ct_corps_tech>().at(id + level);
  next = Table<ct_corps_tech>().row(id + level + 1);
}

bool CorpsTech::IsAffordable() const { return next && next->cost_goods <= gCorpsData.corpsInfo.materialNum; }

std::vector<const ct_corps_tech*> GetCorpsTechPrerequisites(int64_t techId) {
  std::vector<const ct_corps_tech*> rows;
  for (const int64_t rowId : ParseNumbers(Table<ct_corps_tech>().at(techId).preid, '|')) {
    if (const ct_corps_tech* row = Table<ct_corps_tech>().row(rowId)) rows.push_back(row);  // "-1" names none
  }
  return rows;
}

const AllianceTechState* GetTechById(int64_t techId) { return FindTech(techId); }

bool GetIsHasTechUpgrading() {
  return std::ranges::any_of(gCorpsData.techList,
                             [](const AllianceTechState& tech) { return tech.techUpEndTime > 0s; });
}

bool GetIsHasVoteByTechId(int64_t techId) {
  const AllianceTechState* tech = FindTech(techId);
  return tech && std::ranges::any_of(tech->memberIds, IsOwnPlayer);
}

CorpsTechVotes GetVoteMaxTechId() {
  CorpsTechVotes most;
  for (const AllianceTechState& tech : gCorpsData.techList) {
    // Strictly more votes are needed to take the lead: of 2, 5 and 5 the second wins.
    if (std::ssize(tech.memberIds) > most.count) most = {.techId = tech.techId, .count = std::ssize(tech.memberIds)};
  }
  return most;
}

// Requests

void RequestCorpsTech(Action onDone) {
  SendRequest(Protocol3720{.allianceId = gCorpsData.corpsId}, [onDone](const Protocol3720Reply& reply) {
    SetCorpsTechList(reply.list);
    if (onDone) onDone();
  });
}

void VoteTech(int64_t techId, Action onDone) {
  SendRequest(Protocol3721{.techId = techId}, [onDone](const Protocol3721Reply& reply) {
    for (const AllianceTechState& tech : reply.tech) UpdateOneTech(tech);
    PushEvent(EVENT_TYPE::e_event_type_corps_update_tech_list);
    if (onDone) onDone();
  });
}

void UpgradeTech(int64_t techId, Action onDone) {
  // The row belongs to the table, so it outlives the temporary CorpsTech.
  const ct_corps_tech* next = CorpsTech(techId).next;
  if (!next) return;
  // The cost is fixed when sending, because after the reply is stored the next level may be
  // another one.
  SendOnce(Protocol3722{.techId = techId}, [cost = next->cost_goods, onDone](const Protocol3722Reply& reply) {
    if (reply.tech) UpdateOneTech(*reply.tech);
    ReduceCorpsGoods(cost);
    PushEvent(EVENT_TYPE::e_event_type_corps_update_tech_list);
    if (onDone) onDone();
  });
}

// Changes

void SetCorpsTechList(std::vector<AllianceTechState> techs) { gCorpsData.techList = std::move(techs); }

void UpdateOneTech(const AllianceTechState& tech) {
  if (AllianceTechState* held = FindTech(tech.techId)) *held = tech;
}

void ReduceCorpsGoods(int64_t count) {
  gCorpsData.corpsInfo.materialNum = std::max<int64_t>(gCorpsData.corpsInfo.materialNum - count, 0);
}

}  // namespace game
