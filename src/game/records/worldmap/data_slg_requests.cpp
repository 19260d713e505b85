/// What the player orders and asks for on the shared world map.
#include "core/events.h"
#include "core/network.h"
#include "core/tables.h"
#include "core/windows.h"
#include "host/data_player.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "records/worldmap/data_slg_server.h"
#include "records/worldmap/slg_map_events.h"
#include "records/worldmap/slg_warning.h"
#include "tables/ct_item.h"

namespace game {
namespace {

// The price of a single item, as the table has it. A row must exist for the item.
int64_t GetDiamondPrice(int64_t itemId) { return Table<ct_item>().at(itemId).item_price; }

// An item payment is always one piece, and a diamond payment is the table price of that piece. The
// requests work this out when they are sent and hand it to the reply, so what is taken from the
// player is what he agreed to.
Amount PriceOf(const SLGPayment& payment) {
  return payment.useDiamond ? Amount{ResourceIcon::Diamond, GetDiamondPrice(payment.itemId)}
                            : Amount{payment.itemId, 1};
}

/// Unlike SpendPrice, this lets the host show the diamonds go.
void Pay(const Amount& price) {
  if (IsItemId(price.id)) return SpendPrice({price});
  // The count goes down by no more than the player holds, so it cannot fall below 0 here: of 30
  // diamonds, a price of 50 takes 30.
  AddPlayerResource(ResourceType::Diamond, -std::min(price.count, GetHeldNum(price.id)));
  PushEvent(EVENT_TYPE::e_event_resource_diamond_reduce);
}

/// For a reply that says nothing but that it is done.
auto Then(Action onDone) {
  // The lambda takes a reply of any type, so one helper serves requests whose replies differ. An
  // empty `onDone` is allowed.
  return [onDone = std::move(onDone)](const auto& /*reply*/) {
    if (onDone) onDone();
  };
}

/// The open windows first: a late reply leads to no other one.
void TakeAutoJoin(const Protocol6011Reply& state, const Action& onDone) {
  // The state is stored before the event and before `onDone`, as either may lead to code that
  // reads it.
  gSLGData.autoJoin = state;
  PushEvent(slgAutoJoinTold);
  if (onDone) onDone();
}

}  // namespace

bool CheckDiamondsForSLGItem(int64_t itemId) {
  if (host::DataPlayer::IsEnoughtDiamond(GetDiamondPrice(itemId))) return true;
  OpenWindow(WindowId::DiamondNotEnough);
  return false;
}

// Looks only at the item count. Whether the diamonds suffice is left to CheckSLGPayment.
SLGPayment GetSLGPayment(int64_t itemId) { return {.itemId = itemId, .useDiamond = GetItemNum(itemId) <= 0}; }

bool CheckSLGPayment(const SLGPayment& payment) {
  // An item payment passes without a look at the inventory, because GetSLGPayment chooses the item
  // only while the player holds one. Only the diamond way can fail, and it then opens the window.
  return !payment.useDiamond || CheckDiamondsForSLGItem(payment.itemId);
}

// Troops and marches

void RequestSLGCreateTeam(const Protocol6003& team, std::function<void(const SLGTroopRecord&)> onReply) {
  // `dry` is copied, as `team` is only a reference and may be gone when the reply comes. The troop
  // of a dry reply is a preview and must not overwrite the stored one.
  SendRequest(team, [isDry = team.dry, onReply](const Protocol6003Reply& reply) {
    if (!isDry && reply.troop) UpdateSomeSLGTroops({*reply.troop});
    if (onReply) onReply(*reply.troop);
  });
}

void RequestSLGTreatment(int64_t troopId, const Amount& price, Action onDone) {
  // The id of the price decides how it is paid: an item id stands for medkits, any other for
  // diamonds.
  const Protocol6009 request{.troopId = troopId, .diamond = !IsItemId(price.id), .count = price.count};
  // The price falls by the second, so the two taps of a double tap may differ.
  SendAloneQuietly(request, [price, onDone](const Protocol6009Reply& reply) {
    // The new troop and the spent price are stored before the event, so that whoever redraws on it
    // finds both up to date.
    if (reply.troop) UpdateSomeSLGTroops({*reply.troop});
    SpendPrice({price});
    PushEvent(EVENT_TYPE::e_event_type_slg_team_healing_success);
    if (onDone) onDone();
  });
}

void RequestSLGMarch(const Protocol6004& order, std::function<void(const Protocol6004Reply&)> onReply) {
  // With `calcDuration` the order is only a question, which a player may well repeat while he
  // chooses. The real order goes through SendOnce instead.
  if (order.calcDuration) return SendRequest(order, std::move(onReply));
  SendOnce(order, std::move(onReply));
}

void RequestSLGSpeed(int64_t marchId, const SLGPayment& payment, Action onDone) {
  const Protocol6005 request{.marchId = marchId, .itemId = payment.itemId, .useDiamond = payment.useDiamond};
  // The price is taken from `payment` while the request is being built, since the reference may
  // not outlive this call. It is deducted only once the reply is there.
  SendOnce(request, [price = PriceOf(payment), onDone](const Protocol6005Reply&) {
    Pay(price);
    if (onDone) onDone();
  });
}

void RequestSLGRetreat(int64_t marchId, const std::optional<SLGPayment>& payment, Action onDone) {
  // Without a payment nothing is deducted. The request itself names only the march, so the payment
  // matters just for the figures kept here.
  const std::optional<Amount> price = payment ? std::optional(PriceOf(*payment)) : std::nullopt;
  SendOnce(Protocol6006{.marchId = marchId}, [price, onDone](const Protocol6006Reply&) {
    if (price) Pay(*price);
    if (onDone) onDone();
  });
}

void RequestSLGBuyEnergy(const SLGPayment& payment, int64_t count, Action onDone) {
  // The table holds the points of one item: three items of 10 points each add 30.
  const int64_t points = Table<ct_item>().at(payment.itemId).item_para1 * count;
  // Pay is not called here, unlike for the other payments: RequestUseItem is given the item, the
  // count and the means of payment. Only the energy remains to be added.
  RequestUseItem({.itemId = payment.itemId, .useCount = count, .useDiamond = payment.useDiamond}, [points, onDone] {
    AddSLGEnergy(points);
    if (onDone) onDone();
  });
}

// Rallies and reinforcements

void RequestSLGMilitary() {
  SendQuietly(Protocol6008{}, [](const Protocol6008Reply& reply) {
    // The reply is the whole list, while UpdateSLGMilitary only takes in what it is given. Without
    // clearing both lists first, rallies that have ended would stay.
    gSLGData.slgMilitary.clear();
    gSLGData.slgBossMilitary.clear();
    UpdateSLGMilitary(reply.military, reply.boss);
    gSLGData.remainJoinReward = reply.remainJoinReward;
    RunAsAwaited(UpdateSLGWarningTips);  // a march may have come or gone while the connection was lost
    PushEvent(EVENT_TYPE::e_event_type_slg_update_military);
  });
}

void RequestSLGRefuseJoin(int64_t rallyMarchId, int64_t joinMarchId) {
  SendQuietly(Protocol6010{.rallyId = rallyMarchId, .joinId = joinMarchId});
}

void RequestSetAssemblePower(int64_t rallyType) {
  // Power and switch are read from the stored settings at the moment of the call, so a change has
  // to be stored before this is called.
  SendQuietly(
      Protocol6034{.type = rallyType, .power = GetAssemblePower(rallyType), .open = GetAssemblePowerIsOpen(rallyType)});
}

void RequestSLGAutoJoinInfo(Action onDone) {
  SendOnceQuietly(Protocol6011{}, [onDone](const Protocol6011Reply& state) { TakeAutoJoin(state, onDone); });
}

void RequestSetSLGAutoJoin(const Protocol6012& settings, Action onDone) {
  SendOnceQuietly(settings, [onDone](const Protocol6012Reply& state) {
    // What counts is the state in the reply, not the settings that were sent. It is put into the
    // form of the other reply, so that both requests end in TakeAutoJoin.
    TakeAutoJoin({.troopId = state.troopId, .type = state.type, .queue = state.queue, .timing = state.timing}, onDone);
  });
}

void RequestQuitAutoAssemble(int64_t activityId) { SendQuietly(Protocol6033{.activityId = activityId}); }

void RequestGetSupportList(const SLGUnitRecord& place, std::function<void(const Protocol6035Reply&)> onReply) {
  SendQuietly(Protocol6035{.mapId = place.mapId, .objId = place.id}, std::move(onReply));
}

void RequestRemoveSupport(const Protocol6036& support, Action onDone) { SendQuietly(support, Then(onDone)); }

// Places

void RequestSLGSearch(int64_t searchType, int64_t level, std::function<void(const MapTile&)> onFound) {
  SendQuietly(Protocol6032{.type = searchType, .level = level}, [onFound](const Protocol6032Reply& reply) {
    if (reply.pos && onFound) onFound(*reply.pos);
  });
}

void RequestSLGMoveCity(const std::optional<MapTile>& tile, const SLGPayment& payment,
                        std::function<void(const MapTile&)> onMoved) {
  // No tile means the way back to the shadow, so `returnShadow` follows from the argument and
  // callers cannot contradict it.
  Protocol6007 request{
      .mapId = gSLGData.mapId, .itemId = payment.itemId, .useDiamond = payment.useDiamond, .returnShadow = !tile};
  // On the way back to the shadow, the server is still told the tile that the player has chosen last.
  if (const std::optional<MapTile>& position = tile ? tile : gSLGData.prepareMoveCityPos) request.position = *position;
  // The price is deducted with each reply, but `onMoved` runs only when the reply names a
  // position.
  SendOnce(request, [price = PriceOf(payment), onMoved](const Protocol6007Reply& reply) {
    Pay(price);
    if (reply.position && onMoved) onMoved(*reply.position);
  });
}

void RequestSLGSendPlaceBoss(const Protocol6013& boss) { SendOnceQuietly(boss); }

// King war

void RequestGetBuildOccupyTime(const SLGUnitRecord& front, std::function<void(const Protocol6037Reply&)> onReply) {
  SendOnceQuietly(Protocol6037{.mapId = front.mapId, .objId = front.id}, std::move(onReply));
}

void RequestKingGiftCandidates(const Protocol6060& gift, std::function<void(const Protocol6060Reply&)> onReply) {
  SendOnceQuietly(gift, std::move(onReply));
}

void RequestAllocationKingWarItem(const Protocol6061& gift, Action onDone) { SendOnceQuietly(gift, Then(onDone)); }

}  // namespace game
