/*
 * Answers city requests out of the client's records, and fits the login summary and the build
 * queues to the city as it stands. AnswerAboutCity picks the overload of Answer by the type of the
 * request; speed-ups, garrisons and layouts are worked out on copies, and nothing here writes to
 * the records. ContinueLogin and MakeQueueMessage both take their queues from AssignQueues, which
 * derives them from the buildings under work, so the two tell the client the same.
 */
#include "core/row_or_blank.h"
#include "core/timeutils.h"
#include "demo/app/server/awards.h"
#include "demo/app/server/by_request.h"
#include "host/small/world/city_work.h"
#include "protocol/module_11_player.h"
#include "protocol/module_13_technology.h"
#include "protocol/module_33_bag.h"
#include "records/alliance/data_corps.h"
#include "records/army/data_elite_army.h"
#include "records/city/data_build_task.h"
#include "records/city/data_building_garrison.h"
#include "records/city/data_city_layout.h"
#include "records/heroes/data_hero.h"
#include "records/player/data_attribute_buff.h"
#include "records/player/data_cosmetic.h"
#include "records/player/data_hero_camp.h"
#include "records/player/data_player.h"
#include "records/player/data_resource.h"
#include "tables/ct_hero.h"
#include "tables/ct_item.h"

namespace demo {
namespace {

using namespace game;
using host::small::city;
using host::small::IsWorkedOn;

// Speed-ups

/// Nothing when the items finish the work, which the client then does by itself.
template <class Work> codec::Sub<Work> Shorten(const Work* running, const std::vector<ItemRecord>& items) {
  // Nothing runs when the building is unknown or no research is going on, and the reply then stays
  // empty.
  if (!running) return {};
  Work work = *running;
  // Four items of 300 seconds each move the end forward by 1200 seconds.
  for (const ItemRecord& item : items)
    work.completeTime -= seconds(Table<ct_item>().at(item.itemId).item_para3) * item.count;
  // Work with exactly no time left counts as finished, too.
  return timeutils::GetTimeLeft(work.completeTime) > 0s ? codec::Sub<Work>(work) : codec::Sub<Work>();
}

Protocol1201Reply Answer(const Protocol1201& request) {
  return {.building = Shorten(city.Building(request.id), request.items)};
}

Protocol1206Reply Answer(const Protocol1206& request) {
  const auto barracks = Shorten(city.Building(request.id), request.items);
  // The reply has a list here, so finished work has to give an empty list and not a blank entry.
  return barracks ? Protocol1206Reply{.armyBuildings = {*barracks}} : Protocol1206Reply{};
}

Protocol1301Reply Answer(const Protocol1301& request) {
  return {.techObject = Shorten(city.Research(), request.items)};
}

// Shortages

/// The resource items that the player spends on what he lacks for an order.
Protocol3303Reply Answer(const Protocol3303& request) {
  std::vector<Amount> amounts;
  for (const auto& [itemId, count] : request.useItems) {
    const ct_item& item = Table<ct_item>().at(itemId);
    // Three items worth 1000 each count as 3000 of the resource that the item names.
    AddAmount(amounts, {item.item_effect, item.item_para1 * count});
  }
  return {.award = ToAward(amounts)};
}

// Garrisons

Protocol1225Reply Answer(const Protocol1225& request) {
  // Works out where each hero will stand before anything is written to the reply, since one change
  // can move several heroes. Heroes who have no post and get none are not in the map.
  std::map<int64_t, int64_t> posts;  // by hero
  for (const Hero& hero : gHeroData.heroes) {
    // Whoever stands in a building that the request names has to leave it, at first to 0, which is
    // no post. The next step may give him a new one, or the same again, and then he is not
    // reported as changed.
    if (hero.bid > 0) posts[hero.heroId] = request.details.find(hero.bid) ? 0 : hero.bid;
  }
  // For other kinds of change the named buildings are just emptied.
  if (request.type == static_cast<int64_t>(GarrisonChange::Garrison)) {
    for (const auto& [buildingId, heroId] : request.details) posts[heroId] = buildingId;
  }

  Protocol1225Reply reply;
  std::map<int64_t, GarrisonHero> garrisons;  // by building, of those that change
  for (const Hero& hero : gHeroData.heroes) {
    const int64_t* post = FindOrNull(posts, hero.heroId);
    if (!post || *post == hero.bid) continue;
    reply.heroes.emplace_back(hero).bid = *post;
    // The building he leaves gets a blank garrison unless a newcomer is entered already. When
    // heroes 1 and 2 swap buildings 5 and 6, the first turn enters 5 as blank and 6 with hero 1;
    // the second leaves 6 alone and fills 5 with hero 2. Plain assignment would throw hero 1 out
    // again.
    garrisons.try_emplace(hero.bid);
    garrisons[*post] = {.heroId = hero.heroId,
                        .star = hero.star,
                        .awake = GetHeroIsAwakeByHeroData(hero),
                        .quality = RowOrBlank<ct_hero>(hero.modelId).quality};
  }
  for (const auto& [buildingId, garrison] : garrisons) {
    // Heroes without a post have left an entry under 0, which is dropped as no building is found
    // for it.
    if (const ZULBuilding* building = city.Building(buildingId))
      reply.buildings.emplace_back(*building).garrisonHero = garrison;
  }
  return reply;
}

// Layouts

Protocol1214Reply Answer(const Protocol1214&) {
  Protocol1214Reply reply;
  for (const auto& [layoutId, places] : gCityLayoutData.savedPlaces) {
    const CityLayout* layout = getCityLayoutById(layoutId);
    // Saved places without a layout record are told as not in use.
    reply.mapData[layoutId] = {.isUse = layout && layout->isUse, .detail = places};
  }
  return reply;
}

// Queues

std::vector<BuildQueueRecord> AssignQueues() {
  // First frees the queues whose building is gone or no longer worked on, then gives each building
  // under work its queue. With queues on 7 and 0 and work on 7 and 9, building 7 keeps the first
  // and 9 takes the second.
  std::vector<BuildQueueRecord> queues;
  // By value, so that freeing a queue does not reach the records.
  for (auto [kind, queue] : gBuildTasks.buildTasks) {
    const ZULBuilding* building = city.Building(queue.bid);
    if (!building || !IsWorkedOn(*building)) queue.bid = 0;
    queues.push_back(queue);
  }
  for (const ZULBuilding& building : city.buildings) {
    if (!IsWorkedOn(building)) continue;
    // A building that has a queue keeps it and just gets its time renewed; otherwise it takes the
    // first free one. The order matters, or a building could hold two queues.
    auto queue = std::ranges::find(queues, building.id, &BuildQueueRecord::bid);
    if (queue == queues.end()) queue = std::ranges::find(queues, 0, &BuildQueueRecord::bid);
    // With no queue free the building is left out.
    if (queue == queues.end()) continue;
    queue->bid = building.id;
    queue->completeTime = building.completeTime;
  }
  return queues;
}

}  // namespace

std::optional<Told> AnswerAboutCity(Deeds&, const std::string& request) {
  return AnswerOneOf<Protocol1201, Protocol1206, Protocol1301, Protocol3303, Protocol1225, Protocol1214>(
      request, [](const auto& asked, News&) { return Answer(asked); });
}

std::optional<std::string> ContinueLogin(const std::string& message) {
  // Other messages, and a login before the records hold a summary, give nothing.
  if (host::pb::TypeNameOf(message) != host::pb::NameOf<Message11101>() || !gPlayerData.hasSummary) return std::nullopt;
  auto summary = host::pb::decodeAny<Message11101>(message);
  PlayerInfo& info = summary.playerInfo.edit();
  info.allianceId = gCorpsData.corpsId;
  info.power = gPlayerData.power;
  info.maxPower = gPlayerData.maxPower;
  info.vipLv = gPlayerData.vipLv;
  info.ammo = gResourceData.munitionNum;
  info.tokenCoin = gResourceData.tokenCoin;
  info.headIcon = gCosmeticData.useHead;
  info.headFrame = gCosmeticData.useFrame;
  info.curSkins = PlayerSkins{{gCosmeticData.useFrame, gCosmeticData.useCastleSkin, gCosmeticData.useNameBoardSkin,
                               gCosmeticData.useMarchSkin}};
  // The lists are emptied before they are filled, or the entries of the message would stay beside
  // those of the records.
  summary.garrisonList.clear();
  for (const auto& [buildingId, camp] : gHeroCampData.garrisonListCache) summary.garrisonList.push_back(camp);
  summary.techEquipList.clear();
  for (const auto& [position, level] : gAttributeBuff.techEquipList)
    summary.techEquipList.push_back({.pos = position, .level = level});
  EliteArmyInfo elites;
  for (const auto& [eliteId, troop] : gEliteArmyData.troops) elites.troops.push_back(troop);
  for (const auto& [position, equipment] : gEliteArmyData.equipments) elites.equipments.push_back(equipment);
  for (const auto& [eliteId, wound] : gEliteArmyData.wounded) elites.wounded.push_back(wound);
  summary.elites = elites;
  summary.eliteGarrison = gEliteArmyData.eliteGarrison;
  summary.buildTasks = AssignQueues();
  return host::pb::encodeAny(summary);
}

std::string MakeQueueMessage(int64_t buildingId) {
  const ZULBuilding* building = city.Building(buildingId);
  // Work has just begun if the city has it while GetBuildIsWorking does not say so yet. The
  // message then brings the building along with the queues; in other cases, an unknown building
  // included, the queues go alone.
  const bool hasBegun = building && IsWorkedOn(*building) && !GetBuildIsWorking(buildingId);
  if (hasBegun) return host::pb::encodeAny(Message11200{.buildTask = AssignQueues(), .building = *building});
  return host::pb::encodeAny(Message21280{.buildTask = AssignQueues()});
}

}  // namespace demo
