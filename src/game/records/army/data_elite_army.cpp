// The record of the elite troops, and the requests and messages that change it.
#include "records/army/data_elite_army.h"
#include "core/config_data_model.h"
#include "core/config_model_group.h"
#include "core/events.h"
#include "core/network.h"
#include "core/text/stringutils.h"
#include "host/data_army.h"
#include "host/data_player.h"
#include "host/event_classes.h"
#include "host/game_script_handler.h"
#include "protocol/module_11_player.h"
#include "records/player/data_resource.h"
#include "tables/ct_equip_elite.h"
#include "tables/ct_new_elite_army.h"

namespace game {

EliteArmyStore& gEliteArmyData = NewRecord<EliteArmyStore>();

namespace {

constexpr int64_t playerSummary = 11101;
constexpr int64_t firstLevel = 1;
constexpr int64_t attackRole = 0, defenceRole = 1;  // `type` of Protocol1223

/// The troops that another one must pave the way for.
struct Prerequisite {
  int64_t eliteId;
  int64_t configRow;  // of ct_battle_config: "eliteId,level"
};
constexpr Prerequisite prerequisites[] = {{511, 256}, {512, 257}};

std::vector<int64_t> FindEliteArmyIds() {
  auto ids = host::DataNation::GetGroupDataIDsByType(host::ENUM_COUNTRY_GID_GROUP::COUNTRY_GID_GROUP_ELITE_ARMY);
  std::erase_if(ids, [](int64_t eliteId) {
    const auto group = host::DataNation::GetGroupDataByGroupID(eliteId);
    const bool isForPlayers =
        group && group->intValue("soldier_type") == host::ENUM_COUNTRY_MODEL_ARMY_TYPE::kCountryModelArmyType_Normal;
    // A troop without a configuration at level 1 for the player's nation is dropped, so the list
    // differs between nations.
    return !isForPlayers || !GetEliteArmyCfg(eliteId, firstLevel);
  });
  std::ranges::sort(ids);
  return ids;
}

/// The rows of a position follow each other, and may be followed by those of the next.
const ct_equip_elite* EquipRowAt(int64_t position, int64_t level) {
  const auto& table = Table<ct_equip_elite>();
  const auto rows = table.rows(&ct_equip_elite::position, position);
  const auto first = std::ranges::find(rows, firstLevel, &ct_equip_elite::level);
  // Levels are reached by counting on from the id of the level 1 row: if that is 101, level 4 is
  // row 104. This needs the ids of a position to be consecutive in order of level.
  const ct_equip_elite* row = first == rows.end() ? nullptr : table.row((*first)->id + level - firstLevel);
  // Counting past the last level can land on a row of the next position. The comparison turns that
  // into null, which is how callers learn that there is no further level.
  return row && row->position == position ? row : nullptr;
}

template <class Entry> std::map<int64_t, Entry> ByKey(const std::vector<Entry>& entries, int64_t Entry::* key) {
  std::map<int64_t, Entry> byKey;
  // If a key occurs twice, the later entry wins.
  for (const Entry& entry : entries) byKey[entry.*key] = entry;
  return byKey;
}

}  // namespace

// Troops

std::vector<int64_t> GetEliteArmyIds() { return gEliteArmyData.eliteArmyIds.Get(FindEliteArmyIds); }

EliteTroop GetEliteArmyDataById(int64_t eliteId) {
  const EliteTroop* troop = FindOrNull(gEliteArmyData.troops, eliteId);
  // A troop that the record does not hold is treated as one at level 1, so callers always get a
  // usable level.
  return troop ? *troop : EliteTroop{.eliteId = eliteId, .level = firstLevel};
}

const ct_new_elite_army* GetEliteArmyCfg(int64_t eliteId, int64_t level) {
  if (level < firstLevel) return nullptr;
  const auto entity = GetEntityDataModel(eliteId, host::DataPlayer::GetNationType(), level);
  // The id may belong to an entity of another kind, for which there is no elite configuration to
  // return.
  return entity && entity->kind == EntityKind::EliteArmy ? GetEliteArmyEntityDataModel(entity->id) : nullptr;
}

EliteArmyUnlock GetEliteArmyIsUnlock(int64_t eliteId) {
  const Prerequisite* prerequisite = std::ranges::find(prerequisites, eliteId, &Prerequisite::eliteId);
  // Troops outside the short list above get the default answer, and so does one whose configured
  // condition cannot be parsed.
  if (prerequisite == std::end(prerequisites)) return {};
  const auto need = ParseAmount(GetBattleCfgValue(prerequisite->configRow));
  if (!need) return {};
  const EliteTroop* troop = FindOrNull(gEliteArmyData.troops, need->id);  // here one that is missing is not at level 1
  // With a configured value of "510,5", troop 510 at level 5 meets the condition and at level 4
  // does not. The needed id and level are returned in both cases, so that a screen can name them.
  return {.isUnlock = troop && troop->level >= need->count, .needEliteId = need->id, .needLevel = need->count};
}

int64_t GetEliteArmyTotalLevel() {
  int64_t total = 0;
  for (const int64_t eliteId : GetEliteArmyIds()) {
    // Troops that are unlocked but not in the record add 1 each, through the default of
    // GetEliteArmyDataById. Recorded levels 4 and 7 plus one such troop make 12. Equipment unlocks
    // against this sum.
    if (GetEliteArmyIsUnlock(eliteId).isUnlock) total += GetEliteArmyDataById(eliteId).level;
  }
  return total;
}

const WoundedHeroRecord* GetEliteArmyWoundedDataById(int64_t eliteId) {
  const WoundedHeroRecord* wound = FindOrNull(gEliteArmyData.wounded, eliteId);
  const milliseconds now(host::GameNetRequest::getServerTime());
  // The end is exclusive: a wound from 1000 lasting 500 counts until 1499, and at 1500 the result
  // is null. Healed entries may stay in the map, so ask here instead of looking into it directly.
  return wound && now < wound->startAt + wound->duration ? wound : nullptr;
}

bool CheckEliteArmyAttackIsWound() {
  const int64_t attacker = gEliteArmyData.eliteGarrison.atkEliteId;
  return attacker > 0 && GetEliteArmyWoundedDataById(attacker);
}

bool CheckEliteArmyAttackFormation(Wounds wounds) {
  // An attacker must be set in either case; ignoring wounds skips just the second condition.
  return gEliteArmyData.eliteGarrison.atkEliteId > 0 && (wounds == Wounds::Ignored || !CheckEliteArmyAttackIsWound());
}

// Equipment

EliteEquip GetEliteArmyEquipDataByIdx(int64_t position) {
  const EliteEquipment* equipment = FindOrNull(gEliteArmyData.equipments, position);
  // As with troops, a position without a record counts as level 1.
  const int64_t level = equipment ? equipment->level : firstLevel;
  const ct_equip_elite* row = EquipRowAt(position, level);
  if (!row) return {};
  return {
      .cfg = row, .next = EquipRowAt(position, level + 1), .isUnlock = row->unlock_level <= GetEliteArmyTotalLevel()};
}

// Requests

void RequestEliteArmyUpgrade(int64_t eliteId, int64_t diamonds, Action onDone) {
  // The price of an upgrade stands in the row of the level to be reached. It is looked up before
  // sending, since the reply stores the new level and the same lookup would then find the step
  // after it.
  const ct_new_elite_army* next = GetEliteArmyCfg(eliteId, GetEliteArmyDataById(eliteId).level + 1);
  const std::vector<Amount> price = SplitItemRewards(next ? next->cost_res : "");
  // The server is told just whether diamonds fill in for resources. Their number stays here, for
  // SpendPrice to book when the reply comes.
  const Protocol1221 request{.eliteId = eliteId, .useDiamondForRes = diamonds > 0 ? 1 : 0};
  SendAloneQuietly(request, [=](const Protocol1221Reply& reply) {
    // The new level is stored before the callback and the event, whose receivers may read it.
    if (reply.elite) gEliteArmyData.troops[reply.elite->eliteId] = *reply.elite;
    SpendPrice(price, diamonds);
    if (onDone) onDone();
    PushEvent(EVENT_TYPE::e_event_type_elite_army_upgrade_success);
  });
}

void RequestEliteArmyEquipUpgrade(int64_t position, Action onDone) {
  // Unlike a troop's, the price of an equipment upgrade stands in the row of the present level.
  const ct_equip_elite* present = GetEliteArmyEquipDataByIdx(position).cfg;
  const std::vector<Amount> price = SplitItemRewards(present ? present->cost_item : "");
  SendOnceQuietly(Protocol1222{.pos = position}, [=](const Protocol1222Reply& reply) {
    if (reply.equipment) gEliteArmyData.equipments[reply.equipment->pos] = *reply.equipment;
    SpendPrice(price);
    if (onDone) onDone();
  });
}

void RequestEliteArmyGarrison(const Protocol1223& garrison, Action onDone) {
  SendQuietly(garrison, [=](const Protocol1223Reply&) {
    // Nothing is read from the reply, so the record takes over what was asked for. The request is
    // captured by value and is still there when the answer arrives.
    if (garrison.type == attackRole) gEliteArmyData.eliteGarrison.atkEliteId = garrison.eliteId;
    if (garrison.type == defenceRole) gEliteArmyData.eliteGarrison.defEliteId = garrison.eliteId;
    if (onDone) onDone();
    if (garrison.type == defenceRole) {  // the city shows only the defender
      PushEvent(host::event_change_elite_army{
          .buildId = garrison.bid,
          .garrisonType = defenceRole,
          .m_eliteArmyData = {.eliteArmyId = garrison.eliteId, .level = GetEliteArmyDataById(garrison.eliteId).level}});
    }
    // Sent for attackers and defenders alike, and after the callback.
    PushEvent(host::EVENT_TYPE::e_event_type_sync_elite_data_to_c);
  });
}

// Messages

void EliteArmyPushHandler(const ServerMessage& message) {
  if (!message.IsSuccess() || message.id != playerSummary) return;
  const auto summary = message.As<Message11101>();
  // A summary without this part leaves the three maps as they are. With it they are replaced, not
  // merged, so whatever the server no longer lists disappears.
  if (summary.elites) {
    gEliteArmyData.troops = ByKey(summary.elites->troops, &EliteTroop::eliteId);
    gEliteArmyData.equipments = ByKey(summary.elites->equipments, &EliteEquipment::pos);
    gEliteArmyData.wounded = ByKey(summary.elites->wounded, &WoundedHeroRecord::id);
  }
  gEliteArmyData.eliteGarrison = *summary.eliteGarrison;
}

void UpdateWoundedEliteArmy(const std::vector<WoundedHeroRecord>& wounded) {
  // The list is taken as complete: a troop missing from it is no longer wounded.
  gEliteArmyData.wounded = ByKey(wounded, &WoundedHeroRecord::id);
  PushEvent(EVENT_TYPE::e_event_type_elite_army_wound_refresh);
}

// An id that is not in the map changes nothing. No event is pushed here, unlike in
// UpdateWoundedEliteArmy, so a caller that needs a refresh must see to it.
void DelWoundedEliteArmyById(int64_t eliteId) { gEliteArmyData.wounded.erase(eliteId); }

}  // namespace game
