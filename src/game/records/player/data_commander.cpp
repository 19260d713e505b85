/*
 * Keeps the player's commanders and the places where they are stationed, and works out from them
 * which places are open, which are free and where a red dot is due. Updates write into the shared
 * store gCommanderData; the queries compute their answer from it, the tables and the host at each
 * call, so nothing derived can go stale. The dots build on each other: free places and idle
 * commanders give the count of a group, and the groups together give the bubble on the building.
 */
#include "records/player/data_commander.h"
#include <algorithm>
#include "core/among.h"
#include "core/config_data_model.h"
#include "core/events.h"
#include "core/scenes.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "host/data_building.h"
#include "host/data_player.h"
#include "host/data_world_map.h"
#include "host/event_classes.h"
#include "host/scene_game.h"
#include "records/city/data_building.h"
#include "records/player/data_item.h"
#include "records/tasks/data_task.h"
#include "tables/ct_chapter_list.h"
#include "tables/ct_commander_garrison.h"
#include "tables/ct_commander_stage.h"
#include "tables/ct_map_entity.h"
#include "tables/ct_new_commander.h"
#include "tables/ct_worldmap_area.h"

namespace game {

CommanderStore& gCommanderData = NewRecord<CommanderStore>();

namespace {

constexpr GarrisonGroup allGroups[] = {GarrisonGroup::Attack, GarrisonGroup::Defense, GarrisonGroup::Production};
/// The row of ct_battle_config with the level of the command centre at which the garrison opens.
constexpr int64_t garrisonLevelRow = 218;

// The span looks into the store and copies nothing, so it must not be kept across
// UpdatePlayerGarrisonInfo, which replaces the record. A value outside the three groups gives an
// empty span.
std::span<const CommanderGarrisonSlot> StationedIn(GarrisonGroup group) {
  switch (group) {
    case GarrisonGroup::Attack: return gCommanderData.garrisonInfo.attackGroup;
    case GarrisonGroup::Defense: return gCommanderData.garrisonInfo.defenseGroup;
    case GarrisonGroup::Production: return gCommanderData.garrisonInfo.productionGroup;
  }
  return {};
}

/// Nothing for a commander that the table lacks.
std::optional<GarrisonGroup> GroupOf(int64_t commanderId) {
  const ct_new_commander* commander = Table<ct_new_commander>().row(commanderId);
  return commander ? std::optional(static_cast<GarrisonGroup>(commander->type)) : std::nullopt;
}

// False also while there is no game scene or no such building in it; a centre counts as built as
// soon as it leaves the construction state.
bool IsCommandCentreBuilt() {
  const auto game = GetSceneGame();
  if (!game) return false;
  const auto centre = game->GetObjectByObjType(host::ENUM_OBJECT_TYPE::OBJECT_BUILDING_COMMANDER_CENTER);
  const std::optional<ZULBuilding> building = centre ? getZULBuildingByObj(*centre) : std::nullopt;
  return building && building->state != host::BUILDING_STATE::kBuildingState_Build;
}

/// It lies within the radar's reach, and is no longer to be fought.
bool IsMapLevelWon(int64_t mapEntityId) {
  const int64_t radar =
      host::DataBuilding::getFirstBuildingLevel(host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Radar);
  // Several areas can belong to one map entity, and one within reach is enough. An entity without
  // any area counts as not won, because any_of over nothing is false.
  const auto areas = Table<ct_worldmap_area>().rows(&ct_worldmap_area::map_entity_id, mapEntityId);
  return std::ranges::any_of(areas, [=](const ct_worldmap_area* area) { return area->radar_level <= radar; }) &&
         !host::DataWorldMap::isInCurHistoryBattle(mapEntityId);
}

// A kind of condition that is not listed keeps the place locked.
bool IsPlaceUnlocked(const ct_commander_garrison& place) {
  switch (static_cast<PlaceCondition>(place.unlock)) {
    case PlaceCondition::PlayerLevel: return host::DataPlayer::GetPlayerLevel() >= place.unlock_para;
    case PlaceCondition::Headquarters: return host::DataBuilding::GetPlayerHQLevel() >= place.unlock_para;
    case PlaceCondition::MapLevel: return IsMapLevelWon(place.unlock_para);
    case PlaceCondition::Chapter: return HasReachedEndOfChapter(place.unlock_para);
    case PlaceCondition::Medals: return host::DataPlayer::GetMaxBadge() >= place.unlock_para;
  }
  return false;
}

/// The name of the level or chapter that the place asks for, or else the number.
std::string DescribeGoal(const ct_commander_garrison& place) {
  const auto condition = static_cast<PlaceCondition>(place.unlock);
  if (condition == PlaceCondition::MapLevel) return tr(Table<ct_map_entity>().at(place.unlock_para).level_name);
  if (condition == PlaceCondition::Chapter) {
    // A chapter without a row falls through to the plain number below.
    if (const ct_chapter_list* chapter = Table<ct_chapter_list>().row(place.unlock_para)) return tr(chapter->name);
  }
  return TextOf(place.unlock_para);
}

}  // namespace

// The result points into the store's list, so fetch it again after UpdateCommander or
// UpdateCommanders, which can overwrite or move the entries.
const CommanderRecord* GetCommander(int64_t commanderId) {
  return FindAmong(commanderId, gCommanderData.heroes, &CommanderRecord::heroId);
}

void UpdateCommanders(const std::vector<CommanderRecord>& commanders) { gCommanderData.heroes = commanders; }

void UpdateCommander(const CommanderRecord& commander) {
  if (GetCommander(commander.heroId))
    std::ranges::replace(gCommanderData.heroes, commander.heroId, commander, &CommanderRecord::heroId);
  else
    gCommanderData.heroes.push_back(commander);
  PushEvent(EVENT_TYPE::e_event_type_commander_data_update);
}

// Places

bool IsStationingUnlocked() {
  const int64_t needed = ToNumber(GetBattleCfgValue(garrisonLevelRow));
  const int64_t level = host::DataBuilding::GetCommanderBuildingLevel();
  // With 5 needed, level 4 is refused and levels 5 and 6 pass. With 1 needed, level 1 alone proves
  // nothing, so the state of the building decides; level 2 passes without that look.
  if (level != needed) return level > needed;
  return needed > 1 || IsCommandCentreBuilt();  // a building has level 1 from the start of its construction
}

Unlock GetGarrisonPlaceUnlock(const ct_commander_garrison& place) {
  // The condition text is filled in for open places too. Its key ends in the number of the
  // condition, so an `unlock` of 3 reads "loc_commander_garrison_unlock_3".
  return {.isUnlock = IsPlaceUnlocked(place),
          .condition = tr("loc_commander_garrison_unlock_" + TextOf(place.unlock), DescribeGoal(place))};
}

int64_t GetCanGarrisonIdxNum(GarrisonGroup group) {
  const auto places = Table<ct_commander_garrison>().rows(&ct_commander_garrison::type, group);
  return std::ranges::count_if(places, [=](const ct_commander_garrison* place) {
    // A place is free both when no slot names it and when its slot has no commander, hence the
    // test of heroId.
    const auto holdsIt = [=](const CommanderGarrisonSlot& slot) { return slot.index == place->id && slot.heroId > 0; };
    return IsPlaceUnlocked(*place) && std::ranges::none_of(StationedIn(group), holdsIt);
  });
}

// Gives 0 when no group has a slot for the place. The groups are searched in turn and the first
// match wins, so this relies on place ids being unique across the groups.
int64_t GetStationedCommander(int64_t garrisonId) {
  for (const GarrisonGroup group : allGroups) {
    const auto slots = StationedIn(group);
    const auto slot = std::ranges::find(slots, garrisonId, &CommanderGarrisonSlot::index);
    if (slot != slots.end()) return slot->heroId;
  }
  return 0;
}

bool IsGarrisonByHeroId(int64_t commanderId) {
  // Without the test for a positive id, 0 would match the slots that stand empty.
  return commanderId > 0 && std::ranges::any_of(allGroups, [=](GarrisonGroup group) {
           return IsAmong(commanderId, StationedIn(group), &CommanderGarrisonSlot::heroId);
         });
}

bool IsFriendShipActive(int64_t commanderId) {
  const std::vector<int64_t> friends = ParseNumbers(Table<ct_new_commander>().at(commanderId).friendship_member);
  // The test for an empty list is needed because all_of is true for no elements: a commander
  // without friends would otherwise count as having the friendship active.
  return !friends.empty() && std::ranges::all_of(friends, IsGarrisonByHeroId);
}

void UpdatePlayerGarrisonInfo(const CommanderGarrisonMap& garrison) { gCommanderData.garrisonInfo = garrison; }

// Dots

int64_t GetHudCommanderRedPoint() {
  // Goes through the table and not through the player's list, because it looks for commanders he
  // lacks but can pay for with the pieces of stage 0. With an item_num of 30, 30 pieces count and
  // 29 do not.
  return std::ranges::count_if(Table<ct_new_commander>(), [](const ct_new_commander& commander) {
    const ct_commander_stage* pieces = Table<ct_commander_stage>().row(commander.commander_id, 0);
    return pieces && !GetCommander(commander.commander_id) && GetItemNum(pieces->item_id) >= pieces->item_num;
  });
}

int64_t GetGarrisonTypeRedPointNum(GarrisonGroup group) {
  if (!IsStationingUnlocked()) return 0;
  const int64_t idle = std::ranges::count_if(gCommanderData.heroes, [=](const CommanderRecord& commander) {
    // A commander without a table row has no group, and an empty optional equals none, so he is
    // not counted.
    return GroupOf(commander.heroId) == group && !IsGarrisonByHeroId(commander.heroId);
  });
  // Each dot stands for a commander who can really be placed: 3 idle ones and 2 free places give
  // 2.
  return std::min(idle, GetCanGarrisonIdxNum(group));
}

bool IsShowGarrisonRedPoint() {
  return std::ranges::any_of(allGroups, [](GarrisonGroup group) { return GetGarrisonTypeRedPointNum(group) > 0; });
}

bool IsShowCommanderGarrisonRedPoint(int64_t commanderId) {
  const std::optional<GarrisonGroup> group = GroupOf(commanderId);
  // Here the free places are not shared out: with 3 idle commanders and 1 free place all three
  // pass, while GetGarrisonTypeRedPointNum gives 1.
  return group && IsStationingUnlocked() && !IsGarrisonByHeroId(commanderId) && GetCanGarrisonIdxNum(*group) > 0;
}

void UpdateGarrisonRedPointToBuildingMain() {
  // The event carries the answer as it is at this moment. UpdatePlayerGarrisonInfo and
  // UpdateCommander do not send it, so it has to be called after them for the bubble to follow.
  PushEvent(host::event_building_main_update_garrison_bubble{.m_bIsShowGarrisonBubble = IsShowGarrisonRedPoint()});
}

}  // namespace game
