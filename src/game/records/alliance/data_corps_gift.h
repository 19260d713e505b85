/// Gifts: a player sends a gift pack to the alliance, and members claim shares of its diamonds until none is left.
/// The packs that the player has not sent yet are the `corpsItems` of records/player/data_item.h.
#pragma once
#include "records/alliance/data_corps.h"

namespace game {

/// Null for a gift that is unknown or not sent yet.
const AllianceGift* GetCorpsGiftDataByGiftId(int64_t giftId);

struct CorpsGiftClaim {
  int64_t playerId = 0;
  PlayerText playerName;
  int64_t diamonds = 0;
};
/// Who has claimed a share, in that order; without the entries of its log that are cut short.
std::vector<CorpsGiftClaim> GetCorpsGiftClaims(const AllianceGift& gift);
/// How many members can claim it; 0 for one of an item that the tables lack.
int64_t GetCorpsGiftShares(const AllianceGift& gift);
/// Whether the gift was sent, has a share left, and the player has not had one. Its expiry and the day's limit are not
/// looked at.
bool IsCorpsGiftShareLeft(const AllianceGift& gift);

/// `expireTime` is that of a gift, or of a pack that is still to be sent.
bool IsCorpsGiftUnexpired(milliseconds expireTime);

/// How many claims the player has left today, and for how many of those there are gifts; neither is ever below 0.
int64_t GetCorpsGiftClaimsLeft();
int64_t GetCanReceiveCorpsGiftNum();
/// How many gifts the player can still claim today and how many packs he can send, together.
int64_t GetCorpsGiftRedPointNum();

void RequestCorpsGiftData(Action onDone = {});
/// The pack leaves the player's record, and the gift comes into this one, by a server message.
void RequestSendCorpsGift(int64_t corpsItemId, Action onDone = {});
/// Hands out the diamonds and opens the gift's window, which also shows a claim that came too late.
void RequestReceiveCorpsGift(int64_t giftId, Action onDone = {});

// Changes

void SetCorpsGiftList(std::vector<AllianceGift> gifts);
/// A gift that was just sent: the player may claim it, and the sender's pack is gone.
void AddNewCorpsGiftData(const AllianceGift& gift);
/// A gift that the player has just claimed.
void ReceiveOneCorpsGiftData(const AllianceGift& gift);

}  // namespace game
