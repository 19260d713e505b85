/*
 * Keeps the alliance's gifts in gCorpsData and works out what the player can still claim. A fetch
 * replaces giftList and derives canReceiveGiftIdList from it; a pushed gift and the reply to a
 * claim then update both, and a successful claim also raises todayHasReceiveGiftNum. giftList can
 * hold entries that are not sent yet, so lookups by gift id go through FindSentGift, which passes
 * them over.
 */
#include "records/alliance/data_corps_gift.h"
#include <span>
#include "core/among.h"
#include "core/logger.h"
#include "core/own_player.h"
#include "core/tables.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "core/windows.h"
#include "host/sound.h"
#include "protocol/module_33_bag.h"
#include "records/alliance/window_742_corps_gift_detail.h"
#include "records/player/data_award.h"
#include "records/player/data_item.h"
#include "tables/ct_item.h"

namespace game {
namespace {

/// An entry of a gift's log is "player id,name,…,diamonds", and the name may hold commas of its own.
std::optional<CorpsGiftClaim> ReadClaim(std::string_view entry) {
  // The name is whatever lies between the first field and the last two. "7,Ann,x,50" gives "Ann";
  // "7,A,B,x,50" splits into five fields, and "A" and "B" are joined back to "A,B".
  constexpr size_t fieldCount = 4;
  const std::vector<std::string> fields = split(entry, ",");
  if (fields.size() < fieldCount) return std::nullopt;
  const std::span name(fields.begin() + 1, fields.end() - 2);
  return CorpsGiftClaim{.playerId = ToNumber(fields.front()),
                        .playerName = PlayerText(fmt::to_string(fmt::join(name, ","))),
                        .diamonds = ToCount(fields.back())};
}

AllianceGift* FindSentGift(int64_t giftId) {
  const auto found = std::ranges::find_if(
      gCorpsData.giftList, [&](const AllianceGift& gift) { return gift.isSend && gift.giftId == giftId; });
  return found == gCorpsData.giftList.end() ? nullptr : &*found;
}

/// The entry that has stood for the gift while its holder had not sent it.
void DropUnsentGift(const AllianceGift& sent) {
  // The match goes by sender and pack, not by gift id. The first such entry is removed; finding
  // none is fine.
  const auto unsent = std::ranges::find_if(gCorpsData.giftList, [&](const AllianceGift& gift) {
    return !gift.isSend && gift.senderId == sent.senderId && gift.corpsItemId == sent.corpsItemId;
  });
  if (unsent != gCorpsData.giftList.end()) gCorpsData.giftList.erase(unsent);
}

}  // namespace

// Questions

const AllianceGift* GetCorpsGiftDataByGiftId(int64_t giftId) { return FindSentGift(giftId); }

std::vector<CorpsGiftClaim> GetCorpsGiftClaims(const AllianceGift& gift) {
  std::vector<CorpsGiftClaim> claims;
  for (const std::string& entry : gift.logs) {
    // An entry that cannot be read is skipped, so the result can be shorter than the log.
    if (std::optional<CorpsGiftClaim> claim = ReadClaim(entry)) claims.push_back(std::move(*claim));
  }
  return claims;
}

int64_t GetCorpsGiftShares(const AllianceGift& gift) {
  const ct_item* item = Table<ct_item>().row(gift.itemId);
  // With 0 shares IsCorpsGiftShareLeft is false even for an empty log, so SetCorpsGiftList does
  // not count such a gift as claimable.
  return item ? static_cast<int64_t>(item->item_para2) : 0;
}

bool IsCorpsGiftShareLeft(const AllianceGift& gift) {
  // The player id is the first field, so commas in the name do not matter here. The size of the
  // raw log counts the shares taken: with 10 shares, the tenth entry closes the gift.
  const auto isOwnClaim = [](const std::string& entry) { return IsOwnPlayer(ToNumber(split(entry, ",").front())); };
  return gift.isSend && std::ssize(gift.logs) < GetCorpsGiftShares(gift) && std::ranges::none_of(gift.logs, isOwnClaim);
}

// The expiry is rounded down to whole seconds: 10,900 ms counts as 10 s, and at second 10 the gift
// has expired.
bool IsCorpsGiftUnexpired(milliseconds expireTime) { return timeutils::Now() < floor<seconds>(expireTime); }

int64_t GetCorpsGiftClaimsLeft() {
  const int64_t allowed = GetCorpsConstValue(CORPS_CONST_KEY::receive_gift_num_everyday);
  // Should the count exceed the limit, say 6 claims with 5 allowed, the result is 0 and not -1.
  return std::max<int64_t>(allowed - gCorpsData.todayHasReceiveGiftNum, 0);
}

int64_t GetCanReceiveCorpsGiftNum() {
  return std::min<int64_t>(GetCorpsGiftClaimsLeft(), std::ssize(gCorpsData.canReceiveGiftIdList));
}

int64_t GetCorpsGiftRedPointNum() {
  // The day's limit caps the gifts but not the packs: 3 unexpired packs, 4 claimable gifts and 2
  // claims left make 3 + 2 = 5.
  return std::ranges::count_if(gItemData.corpsItems, IsCorpsGiftUnexpired, &AllianceItemRecord::expireTime) +
         GetCanReceiveCorpsGiftNum();
}

// Requests

void RequestCorpsGiftData(Action onDone) {
  SendQuietly(Protocol3723{}, [onDone](const Protocol3723Reply& reply) {
    SetCorpsGiftList(reply.gifts);
    if (onDone) onDone();
  });
}

void RequestSendCorpsGift(int64_t corpsItemId, Action onDone) {
  SendOnceQuietly(Protocol3304{.id = corpsItemId}, std::move(onDone));
}

void RequestReceiveCorpsGift(int64_t giftId, Action onDone) {
  SendOnceQuietly(Protocol3725{.giftId = giftId}, [giftId, onDone](const Protocol3725Reply& reply) {
    std::erase(gCorpsData.canReceiveGiftIdList, giftId);  // also when the claim came too late
    // Stored before the window is opened below, because that happens only if FindSentGift finds
    // the gift.
    if (reply.gift) ReceiveOneCorpsGiftData(*reply.gift);
    // Counted before the event, so that its listeners read the new number of claims left.
    if (reply.isSuccess) ++gCorpsData.todayHasReceiveGiftNum;
    PushEvent(reply.isSuccess ? EVENT_TYPE::e_event_type_corps_gift_receive_success
                              : EVENT_TYPE::e_event_type_corps_update_red_point);
    if (FindSentGift(giftId)) OpenWindow(CorpsGiftDetailParams{giftId});
    host::SoundManager::PlayEffect(ENUM_SOUND_INDEX::sound_air_command_fix_success);
    if (reply.award) HandleRewardData(*reply.award);
    if (onDone) onDone();
  });
}

// Changes

void SetCorpsGiftList(std::vector<AllianceGift> gifts) {
  // The ids are gathered before `gifts` is moved into the record, as it cannot be relied on
  // afterwards.
  std::vector<int64_t> claimable;
  for (const AllianceGift& gift : gifts) {
    if (IsCorpsGiftUnexpired(gift.expireTime) && IsCorpsGiftShareLeft(gift)) claimable.push_back(gift.giftId);
  }
  gCorpsData.giftList = std::move(gifts);
  gCorpsData.canReceiveGiftIdList = std::move(claimable);
  PushEvent(EVENT_TYPE::e_event_type_corps_update_red_point);
}

void AddNewCorpsGiftData(const AllianceGift& gift) {
  if (!gift.isSend) return logger::debug("gift {} is announced, but was not sent", gift.giftId);
  if (IsOwnPlayer(gift.senderId)) {
    DeleteOneCorpsItem(gift.corpsItemId);
    PushEvent(EVENT_TYPE::e_event_type_items_updated);
  }
  // A gift announced twice is listed once, and its id is claimable once.
  if (!FindSentGift(gift.giftId)) gCorpsData.giftList.push_back(gift);
  std::vector<int64_t>& claimable = gCorpsData.canReceiveGiftIdList;
  if (!IsAmong(gift.giftId, claimable)) claimable.push_back(gift.giftId);
  DropUnsentGift(gift);
}

void ReceiveOneCorpsGiftData(const AllianceGift& gift) {
  std::erase(gCorpsData.canReceiveGiftIdList, gift.giftId);
  if (!gift.isSend) return;
  // A known gift is overwritten where it stands, which keeps its place in the list; an unknown one
  // goes to the end.
  if (AllianceGift* held = FindSentGift(gift.giftId))
    *held = gift;
  else
    gCorpsData.giftList.push_back(gift);
}

}  // namespace game
