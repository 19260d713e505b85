/*
 * Plans and sends the requests that raise commanders: experience items for levels, a stage price
 * for stages and for the unlock, and the map of who garrisons where. CalcItemUsed only plans the
 * spending, and its list has the form that RequestCommanderLevelUp sends and later deducts. Local
 * data changes when a reply arrives: StoreAndPay then passes on the commander record and deducts
 * the price fixed at sending, while a garrison reply stores the map that was sent.
 */
#include "records/heroes/data_commander_growth.h"
#include <algorithm>
#include "core/events.h"
#include "core/network.h"
#include "core/tables.h"
#include "records/heroes/data_hero_growth.h"
#include "records/player/data_commander.h"
#include "records/player/data_item.h"
#include "tables/ct_commander_garrison.h"
#include "tables/ct_commander_level.h"
#include "tables/ct_commander_stage.h"
#include "tables/ct_item.h"
#include "tables/ct_new_commander.h"

namespace game {
namespace {

/// The three requests of growth end alike.
auto StoreAndPay(std::vector<Amount> price, Action onDone) {
  // The record is updated first and the items are deducted next, so that onDone sees both. The
  // price is deducted even when the reply carries no heroInfo.
  return [price, onDone](const auto& reply) {
    if (reply.heroInfo) UpdateCommander(*reply.heroInfo);
    for (const Amount& items : price) ModifyItemNum(items.id, -items.count);
    if (onDone) onDone();
  };
}

// The reference points into the map passed in, so a change through it lands in that map.
std::vector<CommanderGarrisonSlot>& SlotsOf(CommanderGarrisonMap& garrison, GarrisonGroup group) {
  if (group == GarrisonGroup::Attack) return garrison.attackGroup;
  return group == GarrisonGroup::Defense ? garrison.defenseGroup : garrison.productionGroup;
}

}  // namespace

bool HasCommanderExpItems() {
  return std::ranges::any_of(heroExpItems, [](int64_t itemId) { return GetItemNum(itemId) > 0; });
}

std::vector<Amount> CalcItemUsed(int64_t commanderId, bool toLastLevel) {
  const CommanderRecord* commander = GetCommander(commanderId);
  if (!commander) return {};
  int64_t level = commander->level, exp = commander->exp;
  const int64_t lastLevel = Table<ct_new_commander>().at(commanderId).level;
  const int64_t target = toLastLevel ? lastLevel : std::min(level + 1, lastLevel);

  std::vector<Amount> used;
  for (const int64_t itemId : heroExpItems) {
    const int64_t owned = GetItemNum(itemId);
    if (owned == 0 || level >= target) continue;
    const int64_t expOfOne = Table<ct_item>().at(itemId).item_para1;
    int64_t count = 0;
    while (count < owned && level < target) {
      const int64_t levelExp = Table<ct_commander_level>().at(commanderId, level).levelup_exp;
      // Rounding up to whole items leaves a surplus for the next level: with 100 needed, 30
      // present and 50 per item, 2 items make 130 and leave 30. The lower bound covers a surplus
      // that already fills the level, the upper one the items still left.
      const int64_t more = std::clamp<int64_t>(CeilDiv(levelExp - exp, expOfOne), 0, owned - count);
      count += more;
      exp += more * expOfOne;
      // This kind ran out short of the level. What it gave stays in exp for the next kind.
      if (exp < levelExp) break;
      exp -= levelExp;
      ++level;
    }
    used.push_back({itemId, count});
  }
  return used;
}

void RequestCommanderLevelUp(int64_t commanderId, const std::vector<Amount>& items, Action onDone) {
  // Alone: a second one would count on the items that the first is spending.
  SendAlone(Protocol3401{.heroId = commanderId, .items = ToItemRecords(items)}, StoreAndPay(items, std::move(onDone)));
}

Amount GetCommanderStagePrice(int64_t commanderId, int64_t stage) {
  const ct_commander_stage& row = Table<ct_commander_stage>().at(commanderId, stage);
  return {row.item_id, row.item_num};
}

void RequestCommanderStageUp(int64_t commanderId, Action onDone) {
  const CommanderRecord* commander = GetCommander(commanderId);
  if (!commander) return;
  // Fixed before sending, because the reply may change the stage from which it is derived.
  const Amount price = GetCommanderStagePrice(commanderId, commander->stage + 1);
  SendOnce(Protocol3402{.heroId = commanderId}, StoreAndPay({price}, std::move(onDone)));
}

void RequestCommanderUnlock(int64_t commanderId, Action onDone) {
  const Amount shards = GetCommanderStagePrice(commanderId, 0);
  SendOnce(Protocol3403{.heroId = commanderId}, StoreAndPay({shards}, std::move(onDone)));
}

void RequestCommanderGarrison(int64_t garrisonId, int64_t commanderId, Action onDone) {
  // Works on a copy, so the stored map stays as it was until the server has replied.
  CommanderGarrisonMap garrison = gCommanderData.garrisonInfo;
  auto& slots = SlotsOf(garrison, static_cast<GarrisonGroup>(Table<ct_commander_garrison>().at(garrisonId).type));
  const auto slot = std::ranges::find(slots, garrisonId, &CommanderGarrisonSlot::index);
  if (slot != slots.end())
    slot->heroId = commanderId;
  else
    slots.push_back({.index = garrisonId, .heroId = commanderId});

  // Alone: a second map would lack the change of the first.
  SendAlone(Protocol3407{.garrisonInfo = garrison}, [=](const Protocol3407Reply&) {
    UpdatePlayerGarrisonInfo(garrison);
    UpdateGarrisonRedPointToBuildingMain();
    if (onDone) onDone();
    PushEvent(EVENT_TYPE::e_event_type_commander_garrison_success);
  });
}

}  // namespace game
