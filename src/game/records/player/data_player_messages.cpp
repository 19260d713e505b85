/// The share of data_player.h that listens to the server.
#include <algorithm>
#include <utility>
#include "core/config_model_group.h"
#include "core/crash_report.h"
#include "core/network.h"
#include "core/settings.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "core/toast.h"
#include "core/windows.h"
#include "host/data_building.h"
#include "host/data_player.h"
#include "host/globle_func.h"
#include "host/sound.h"
#include "protocol/module_12_building.h"
#include "protocol/module_13_technology.h"
#include "protocol/module_29_chat.h"
#include "protocol/module_33_bag.h"
#include "protocol/module_99_debug.h"
#include "records/city/data_building.h"
#include "records/player/data_award.h"
#include "records/player/data_cosmetic.h"
#include "records/player/data_hero_camp.h"
#include "records/player/data_item.h"
#include "records/player/data_login.h"
#include "records/player/data_player.h"
#include "records/player/data_player_profile.h"
#include "records/player/data_prompt.h"
#include "records/player/data_resource.h"
#include "records/player/window_1002_addiction.h"
#include "records/player/window_948_update_player_fight.h"
#include "tables/ct_broadcast.h"

namespace game {
namespace {

using namespace host::ENUM_BUILDING_MODEL_ID;

namespace MessageId {
// Most of these ids are cases of PlayerPushHandler. The exceptions are purchaseDelivered,
// playTimeLimit and recruitDraw, which the three functions after it compare by themselves.
constexpr int64_t summary = 11101, cosmeticsChanged = 11180, powerChanged = 11181;
constexpr int64_t buildingCreated = 11200, buildingOperated = 11201, barracksFilled = 11206;
constexpr int64_t technologyOperated = 11301, weaponUnlocked = 11330;
constexpr int64_t recruitDraw = 13501, purchaseDelivered = 19991;
constexpr int64_t rebate = 21140, playTimeLimit = 21182, resourceChanged = 21186, broadcast = 22970;
constexpr int64_t allianceItemAdded = 23360, itemsChanged = 23361, itemsCollected = 23362;
}  // namespace MessageId

// The summary

void StoreCosmeticsInUse(const PlayerInfo& info) {
  // A player without a head or frame of his own gets the default one, so the record holds
  // something that can be drawn.
  gCosmeticData.useHead = info.headIcon ? *info.headIcon : CosmeticRecord{.cfgId = defaultHeadId};
  gCosmeticData.useFrame = info.headFrame ? *info.headFrame : CosmeticRecord{.cfgId = defaultSkinId};
  // Who wears it owns it. It may be new, and the list of the owned ones comes later.
  UpdateCosmeticData(CosmeticKind::Frame, gCosmeticData.useFrame);
  gCosmeticData.useCastleSkin = GetWornSkin(*info.curSkins, CosmeticKind::CastleSkin);
  gCosmeticData.useNameBoardSkin = GetWornSkin(*info.curSkins, CosmeticKind::NameBoardSkin);
  gCosmeticData.useMarchSkin = GetWornSkin(*info.curSkins, CosmeticKind::MarchSkin);
}

/// Each player has switches of his own, and the host keeps none.
void ApplySoundSettings() {
  // Both switches count as on until the player has stored a choice under his own key.
  host::SoundManager::OpenSound(Settings::getBool(PlayerKey("music"), true));
  host::SoundManager::OpenEffect(Settings::getBool(PlayerKey("voice"), true));
}

// The sound switches are applied only with the first summary since the record was made, as
// hasSummary stays true afterwards. In the camp check the exchange stands on the left of the "or",
// so the old mark is cleared whether or not the list is empty. For example, an empty list with the
// mark set still empties the camps, and the next empty one leaves them alone.
void OnSummary(const Message11101& summary) {
  if (!std::exchange(gPlayerData.hasSummary, true)) ApplySoundSettings();
  const PlayerInfo& info = *summary.playerInfo;
  gPlayerData.power = info.power;
  gPlayerData.maxPower = info.maxPower;
  gPlayerData.vipLv = info.vipLv;
  gPlayerData.zoneId = info.zoneId;
  gPlayerData.zoneDay = info.zoneDay;
  // The end of the day is worked out from the current time, not taken from the message.
  gPlayerData.zoneDayEnd = timeutils::GetSpanDayTimeStamp(timeutils::Now());
  gPlayerData.townsNum = info.townsNum;
  gPlayerData.historyMaxTier = info.historyMaxTier;
  gPlayerData.historyMaxRank = info.historyMaxRank;
  StoreResource(ResourceType::Munition, info.ammo);
  StoreResource(ResourceType::Token, info.tokenCoin);
  StoreCosmeticsInUse(info);
  // When the summary of a login has no list, nobody stands in any camp. A later one without it changes nothing.
  if (std::exchange(gConnectionData.areCampsOld, false) || !summary.garrisonList.empty())
    UpdateCampRecords(summary.garrisonList);
  if (const auto playerId = host::DataPlayer::GetPlayerID()) SetCrashReportUser(*playerId);
}

void OnPowerChanged(const Message11181& change) {
  if (!change.power) return;
  // The exchange stores the new power and keeps the old one, which the window needs to show the
  // difference. From 1000 to 1200 it gets 1000 and 200; a loss gives a negative change.
  const int64_t before = std::exchange(gPlayerData.power, *change.power);
  gPlayerData.maxPower = std::max(gPlayerData.maxPower, gPlayerData.power);
  // Before the first summary a power of 0 only means that nothing is known yet. Showing the window
  // then would present the whole power as a gain.
  const bool wasKnown = gPlayerData.hasSummary || before != 0;
  if (wasKnown) OpenWindow(UpdatePlayerFightParams{.oldFight = before, .changeFight = *change.power - before});
  PushEvent(EVENT_TYPE::e_event_type_combat_update_push);
}

// What the player owns

void OnResourceChanged(const Message21186& change) {
  // A type that FromServerNumber can't map to a resource is ignored. The value replaces the stock
  // instead of being added to it.
  if (const auto resource = FromServerNumber(change.type)) SetPlayerResource(*resource, change.value);
}

void OnItemsChanged(const Message23361& change) {
  // UpdateOneItem sets the count as sent and pushes its event for each entry, so a long list
  // refreshes listeners many times.
  for (const ItemRecord& item : change.items) UpdateOneItem(item);
}

void OnItemsCollected(const Award& award) {
  // The award is booked first, then each of its items gets a message of its own; its resources get
  // none here.
  HandleRewardData(award);
  for (const ItemRecord& item : award.items) {
    Inform("loc_collect_item_get_tips", item.count, Local::GetItemName(item.itemId));
  }
}

void OnAllianceItemAdded(const Message23360& added) {
  if (added.corpsItems) AddOneCorpsItem(*added.corpsItems);
}

// Runs when a login begins, also after a lost connection. What is cleared here comes only by push,
// so anything kept would be news of the old connection.
void ForgetNews() {
  gPlayerData.hoserRaceLamp.clear();
  gPromptData.isPayRebateOpen = gPromptData.commonClaimed = false;
  gPromptData.payRebateDiamond = 0;
  gPromptData.playTimeNotice.reset();
}

void OnRebate(const Message21140& rebate) {
  // The values are stored before the event, because listeners may ask HasPayRebateToReceive, which
  // reads all three of them.
  gPromptData.isPayRebateOpen = true;
  gPromptData.payRebateDiamond = rebate.amount;
  gPromptData.commonClaimed = rebate.commonClaimed;
  PushEvent(EVENT_TYPE::e_event_type_update_home_activity_icon);
}

// The outcomes of the host's own requests

void OnBuildingChanged(const ZULBuilding& building) {
  // Other buildings have no effect on the hero camps, so only this model causes the list to be
  // updated.
  if (building.modelId == BUILDING_MODEL_ID_MarshalCenter) UpdateAllHeroCampList();
}

void OnBarracksFilled(const Message11206& outcome) {
  // The event is pushed only if at least one barracks was filled.
  if (!outcome.armyBuildings.empty()) PushEvent(EVENT_TYPE::e_event_attack_barracks_full_ok);
}

void OnWeaponUnlocked(const Message11330& unlocked) {
  if (unlocked.technology) host::GameScriptDataCenter::InsertOneTechnology(host::pb::encode(*unlocked.technology));
}

/// The host counts the resources of a research, but knows nothing of items. A cancelled one gives them all back.
void SettleResearchItems(const ZULTechnology& technology, TechnologyOptType operation) {
  using enum TechnologyOptType;
  // The price is listed under the level that the research leads to. A start or a cancellation
  // comes with the level before it, so level 4 looks up the row of 5. An immediate upgrade comes
  // with the level already reached, so 5 looks up the row of 5.
  const int64_t targetLevel = technology.level + (operation == TECHNOLOGY_LEVEL_UP_IMMEDIATELY ? 0 : 1);
  const auto entity = GetEntityDataModel(technology.modelId, host::DataPlayer::GetNationType(), targetLevel);
  const std::optional<Amount> cost = entity ? ParseAmount(entity->cost_item) : std::nullopt;
  // A level without a row, or a row without an item cost, leaves the bag alone.
  if (!cost) return;
  if (operation == TECHNOLOGY_LEVEL_UP_START || operation == TECHNOLOGY_LEVEL_UP_IMMEDIATELY)
    ModifyItemNum(cost->id, -cost->count);
  else if (operation == TECHNOLOGY_LEVEL_UP_CANCEL)
    ModifyItemNum(cost->id, cost->count);
}

/// Mines are not upgraded one by one: all have the level of their technology.
void SetLevelOfLandmines(int64_t level) {
  for (ZULBuilding& mine : GetBuildingsByModelID(BUILDING_MODEL_ID_Landmine)) {
    // The new level is set on the mine first and then passed on through UpdateBuilding, which
    // takes the whole building.
    mine.level = level;
    UpdateBuilding(mine);
  }
}

void OnTechnologyOperated(const Message11301& outcome) {
  constexpr int64_t typeThatCostsItems = 3;
  const ZULTechnology& technology = *outcome.techObject;
  // The two checks are independent: a technology can cost items, set the level of the mines, do
  // both or do neither.
  if (technology.type == typeThatCostsItems) SettleResearchItems(technology, outcome.optType);
  if (technology.modelId == BUILDING_MODEL_ID_Landmine) SetLevelOfLandmines(technology.level);
}

// The marquee

int64_t TypeOf(const Broadcast& broadcast) { return Table<ct_broadcast>().at(broadcast.broadId).type; }

// Keeps the queue of the marquee sorted by type, lowest first, and limits its length. The order is
// what makes the search for the insertion place valid, so nothing else may be added to the queue
// unsorted.
void OnBroadcast(const Message22970& message) {
  constexpr size_t longestQueue = 100;
  constexpr int64_t typeThatIsNeverDropped = 1, broadcastOfEventRewards = 11;
  const Broadcast added{.broadId = message.broadId, .param = message.param};
  // TypeOf needs a row for every entry it looks at. Turning away unknown ids here keeps the later
  // searches over the queue from meeting one.
  if (!Table<ct_broadcast>().row(added.broadId)) return;  // nobody could read it
  const int64_t type = TypeOf(added);

  std::deque<Broadcast>& queue = gPlayerData.hoserRaceLamp;
  if (queue.size() >= longestQueue) {
    // In a full queue the first entry that may be dropped makes room. Types 1, 1, 2, 3 lose the 2.
    // If all are of type 1, nothing is dropped and the queue grows beyond its limit.
    const auto dropped =
        std::ranges::find_if(queue, [](int64_t other) { return other != typeThatIsNeverDropped; }, TypeOf);
    if (dropped != queue.end()) queue.erase(dropped);
  }
  // The new entry goes behind those of its own type, so equal types are shown in the order they
  // came. A 2 added to 1, 2, 3 lands between the old 2 and the 3.
  queue.insert(std::ranges::upper_bound(queue, type, {}, TypeOf), added);

  PushEvent(EVENT_TYPE::e_event_type_horse_race_lamp_refresh);
  if (added.broadId == broadcastOfEventRewards) PushEvent(EVENT_TYPE::e_event_activity_reward_update);
}

}  // namespace

// Turns each successful push message into a call of its handler. Failed messages are left out
// before the switch, and ids without a case are ignored. The type in As must match the id, since
// the id alone decides how the message is read.
void PlayerPushHandler(const ServerMessage& message) {
  if (!message.IsSuccess()) return;
  switch (message.id) {
    case loginBegins: return ForgetNews();
    case MessageId::summary: return OnSummary(message.As<Message11101>());
    case MessageId::powerChanged: return OnPowerChanged(message.As<Message11181>());
    case MessageId::resourceChanged: return OnResourceChanged(message.As<Message21186>());
    case MessageId::itemsChanged: return OnItemsChanged(message.As<Message23361>());
    case MessageId::itemsCollected: return OnItemsCollected(message.As<Award>());
    case MessageId::allianceItemAdded: return OnAllianceItemAdded(message.As<Message23360>());
    // The message is only a signal here; the list itself is requested anew.
    case MessageId::cosmeticsChanged: return RequestHeadAndFrameList();
    case MessageId::rebate: return OnRebate(message.As<Message21140>());
    case MessageId::buildingCreated: return OnBuildingChanged(*message.As<Message11200>().building);
    case MessageId::buildingOperated: return OnBuildingChanged(*message.As<Message11201>().building);
    case MessageId::barracksFilled: return OnBarracksFilled(message.As<Message11206>());
    case MessageId::weaponUnlocked: return OnWeaponUnlocked(message.As<Message11330>());
    case MessageId::technologyOperated: return OnTechnologyOperated(message.As<Message11301>());
    case MessageId::broadcast: return OnBroadcast(message.As<Message22970>());
    default: return;
  }
}

void IAPPushHandler(const ServerMessage& message) {
  if (message.id != MessageId::purchaseDelivered) return;
  // The loading window goes first, so it also disappears when the award holds no resources.
  host::GlobleFunc::RemoveWindowLoding();  // the one that the store has raised
  const Award award = *message.As<Message19991>().award;
  // The store sells only diamonds this way, whatever type the entry names.
  if (!award.resources.empty()) AddPlayerResource(ResourceType::Diamond, award.resources.front().count);
}

void AddictionPushHandler(const ServerMessage& message) {
  if (!message.IsSuccess() || message.id != MessageId::playTimeLimit) return;
  // The notice is kept as well as shown, so that it outlasts the window; ForgetNews clears it at
  // the next login.
  gPromptData.playTimeNotice = AddictionParams{.warning = message.As<Message21182>().warning};
  OpenWindow(*gPromptData.playTimeNotice);
}

void TellOfFailedRequest(int64_t messageId) {
  using enum EVENT_TYPE;
  // A failed draw has its own event, so that the recruitment can react to it; every other id gets
  // the general one.
  PushEvent(messageId == MessageId::recruitDraw ? e_event_type_hero_recruit_error : e_event_type_request_msg_error);
}

}  // namespace game
