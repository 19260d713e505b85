// The client's records have what the player has done, and a fetch brings it back as it is. At his login they are empty,
// and the files tell how things stand.
#include "core/among.h"
#include "core/enums.h"
#include "core/row_or_blank.h"
#include "core/timeutils.h"
#include "demo/app/server/awards.h"
#include "demo/app/server/by_request.h"
#include "demo/app/server/deeds.h"
#include "protocol/module_11_player.h"
#include "protocol/module_22_email.h"
#include "protocol/module_24_shop.h"
#include "protocol/module_33_bag.h"
#include "records/equipment/data_equip.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "records/shop/data_shop.h"
#include "records/social/data_chat.h"
#include "records/social/data_mail.h"

namespace demo {
namespace {

using namespace game;

Protocol3300Reply Continue(Deeds& deeds, const Protocol3300&, Protocol3300Reply reply) {
  const int64_t spentTickets = std::exchange(deeds.spentTickets, 0);
  if (gItemData.items.empty()) return reply;
  reply = {.items = GetItemList(),
           .corpsItems = gItemData.corpsItems,
           .heroEquips = {gEquipData.equips.begin(), gEquipData.equips.end()}};
  if (ItemRecord* tickets = FindAmong(Hero_Arena_ItemId, reply.items, &ItemRecord::itemId))
    tickets->count -= spentTickets;
  return reply;
}

/// A shop whose period has ended is as in the files, but for what was bought.
Protocol2400Reply Continue(Deeds&, const Protocol2400&, Protocol2400Reply reply) {
  for (ShopInfo& shop : reply.shops) {
    const Shop* known = GetShopById(shop.shopId);
    if (!known) continue;
    const milliseconds left = known->resetTime - timeutils::ServerTime();
    shop = left > 0ms ? ShopInfo{shop.shopId, left, known->buyInfo} : ShopInfo{shop.shopId, shop.remainTime};
  }
  return reply;
}

Protocol2402Reply Continue(Deeds& deeds, const Protocol2402& request, Protocol2402Reply reply) {
  const auto& goods = RowOrBlank<ct_shop_goods>(request.goodsId);
  if (goods.cost == ResourceIcon::Contribution) deeds.spentContribution += goods.sell_price * request.buyCount;
  return reply;
}

/// The reward for early registration is there once.
Protocol1127Reply Continue(Deeds& deeds, const Protocol1127&, const Protocol1127Reply& reply) {
  return {.isShow = reply.isShow && !deeds.hasRegistrationReward};
}

Protocol1128Reply Continue(Deeds& deeds, const Protocol1128&, Protocol1128Reply reply) {
  deeds.hasRegistrationReward = true;
  return reply;
}

/// The files refuse a used code for as long as the connection lasts.
Protocol1163Reply Continue(Deeds& deeds, const Protocol1163&, Protocol1163Reply reply) {
  if (std::exchange(deeds.hasUsedGiftCode, true)) reply.award.reset();
  return reply;
}

// The mail

Protocol2200Reply Continue(Deeds&, const Protocol2200&, Protocol2200Reply reply) {
  if (gMailData.mailDataCache.empty()) return reply;
  reply.mailList.clear();
  for (const auto& [mailType, mails] : gMailData.mailDataCache)
    reply.mailList.push_back({.mailType = mailType, .mails = {mails.begin(), mails.end()}});
  return reply;
}

/// Collecting brings what the mails still hold.
Protocol2201Reply Continue(Deeds&, const Protocol2201& request, Protocol2201Reply reply) {
  const auto operation = static_cast<MailOperation>(request.optType);
  if (operation != MailOperation::Collect && operation != MailOperation::CollectAll) return reply;
  std::vector<Amount> amounts;
  for (const Mail& mail : GetMailList(request.mailType)) {
    const bool isMeant = operation == MailOperation::CollectAll || mail.mailId == request.mailId;
    if (!isMeant || !mail.award || !mail.HasAwardToCollect()) continue;
    for (const ItemRecord& item : mail.award->items) AddAmount(amounts, {item.itemId, item.count});
    for (const auto& [type, count] : mail.award->resources)
      AddAmount(amounts, {ChangeServerResEnumToPropId(type), count});
  }
  return {.award = ToAward(amounts)};
}

// The chats

/// What was said since is not in the files.
Protocol2900Reply Continue(Deeds&, const Protocol2900& request, Protocol2900Reply reply) {
  const ChatMsgList* known = FindOrNull(gChatData.chatMsgList, ChatRoom{CHAT_TYPE::private_, request.targetId});
  if (!known) return reply;
  const auto idOf = [](const ChatMessage& message) { return message.baseChat->id; };
  for (const auto& message : *known) {
    if (!IsAmong(idOf(*message), reply.messages, idOf)) reply.messages.push_back(*message);
  }
  return reply;
}

Protocol2903Reply Continue(Deeds& deeds, const Protocol2903&, Protocol2903Reply reply) {
  std::erase_if(reply.group, [&](const PrivateChatEntry& chat) { return deeds.endedChats.contains(chat.targetId); });
  for (const auto& [partnerId, known] : gChatData.privateChatList) {
    PrivateChatEntry* chat = FindAmong(partnerId, reply.group, &PrivateChatEntry::targetId);
    if (!chat) chat = &reply.group.emplace_back(known);
    chat->unread = known.unread;
    chat->lastMsg = known.lastMsg;
  }
  return reply;
}

Protocol2904Reply Continue(Deeds& deeds, const Protocol2904& request, Protocol2904Reply reply) {
  if (request.close) deeds.endedChats.insert(request.targetPid);
  return reply;
}

/// The login asks for the blocked players before any chat. From then on the client has them.
Protocol2907Reply Continue(Deeds&, const Protocol2907&, Protocol2907Reply reply) {
  if (gChatData.chatMsgList.empty()) return reply;
  reply.banAt.clear();
  for (const auto& [playerId, block] : gChatData.shieldMap) reply.banAt[playerId] = block.banAt.count();
  return reply;
}

}  // namespace

std::optional<std::string> ContinueAboutPlayer(Deeds& deeds, const std::string& request, const std::string& reply) {
  return ContinueOneOf<Protocol1127, Protocol1128, Protocol1163, Protocol2200, Protocol2201, Protocol2400, Protocol2402,
                       Protocol2900, Protocol2903, Protocol2904, Protocol2907, Protocol3300>(
      request, reply, [&](const auto& asked, auto answered) { return Continue(deeds, asked, std::move(answered)); });
}

}  // namespace demo
