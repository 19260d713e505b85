/*
 * Handles donations to the alliance and the chests that they open. Replies overwrite the stored
 * donations of the alliance and the player, then the price is booked and the red dot counted anew
 * from what is stored. Prices of diamond donations come from a list indexed by how many the player
 * has made today. Claiming a chest notes its id locally before the dot is counted.
 */
#include "records/alliance/data_corps_donate.h"
#include "core/among.h"
#include "core/tables.h"
#include "records/player/data_award.h"
#include "records/player/data_resource.h"
#include "tables/ct_corps_donate.h"

namespace game {
namespace {

// A part that the reply lacks leaves the stored one as it is.
void StoreDonations(const codec::Sub<AllianceDonation>& ofAlliance, const codec::Sub<MemberDonation>& ofPlayer) {
  if (ofAlliance) SetCorpsAllianceDonateInfo(*ofAlliance);
  if (ofPlayer) SetCorpsMemberDonateInfo(*ofPlayer);
}

/// What the day's `number`-th donation of diamonds costs, from 1.
Amount GetDiamondDonationPrice(int64_t number) {
  return {ResourceIcon::Diamond, GetDiamondDonateValue(CORPS_CONST_KEY::donate_diamond_cost, number)};
}

}  // namespace

bool GetCorpsDonateBoxRewardIsDraw(int64_t boxId) { return IsAmong(boxId, gCorpsData.memberDonateInfo->rewardId); }

Amount GetCorpsDonatePrice(CorpsDonateType type) {
  if (type == CorpsDonateType::gold) return {ResourceIcon::Gold, GetCorpsConstValue(CORPS_CONST_KEY::donate_gold_cost)};
  // seniorDonate counts the donations already made: after 2, the price is that of the third.
  return GetDiamondDonationPrice(gCorpsData.memberDonateInfo->seniorDonate + 1);
}

int64_t GetDiamondDonateValue(int64_t key, int64_t number) {
  const std::vector<int64_t> values = GetCorpsConstList(key);
  const int64_t last = std::min<int64_t>(GetCorpsConstValue(CORPS_CONST_KEY::donate_diamond_max), std::ssize(values));
  // The number is held between 1 and the shorter of limit and list. With a limit of 5 and 4
  // values, number 7 gives the fourth value and number 0 the first; an empty list gives 0.
  return last < 1 ? 0 : values[std::clamp<int64_t>(number, 1, last) - 1];
}

// Requests

void RequestCorpsDonateInfo(Action onDone) {
  SendRequest(Protocol3708{}, [onDone](const Protocol3708Reply& reply) {
    StoreDonations(reply.allianceDonate, reply.memberDonate);
    if (onDone) onDone();
  });
}

void RequestDonate(CorpsDonateType type, int64_t diamonds, std::function<void(const Protocol3709Reply&)> onReply) {
  // Taken before sending, because storing the reply raises the count on which the price depends.
  const Amount price = GetCorpsDonatePrice(type);
  const Protocol3709 request{.donateType = static_cast<int64_t>(type), .useDiamond = diamonds > 0};
  SendOnce(request, [=](const Protocol3709Reply& reply) {
    StoreDonations(reply.allianceDonate, reply.memberDonate);
    // The server counts anew from midnight on, whatever price the player has seen.
    const bool isCounted = type == CorpsDonateType::diamond && reply.memberDonate;
    // The count in the reply includes this donation, so it is used without adding 1. If the player
    // saw the price of the eighth and the reply says 1, the price of the first is booked.
    SpendPrice({isCounted ? GetDiamondDonationPrice(reply.memberDonate->seniorDonate) : price}, diamonds);
    CalculateCorpsDonateRedPoint();
    if (onReply) onReply(reply);
  });
}

void RequestDonateBox(int64_t boxId, std::function<void(const Award&)> onAward) {
  SendOnce(Protocol3710{.boxId = boxId}, [boxId, onAward](const Protocol3710Reply& reply) {
    HandleRewardData(*reply.award);
    // Must precede the count below, or the chest just claimed would still be counted as open.
    AddCorpsDonateBoxId(boxId);
    CalculateCorpsDonateRedPoint();
    if (onAward) onAward(*reply.award);
  });
}

// Changes

void SetCorpsAllianceDonateInfo(const AllianceDonation& donation) {
  gCorpsData.allianceDonateInfo = donation;
  gCorpsData.corpsInfo.materialNum = donation.totalMaterialNum;
}

void SetCorpsMemberDonateInfo(const MemberDonation& donation) { gCorpsData.memberDonateInfo = donation; }

void AddCorpsDonateBoxId(int64_t boxId) { gCorpsData.memberDonateInfo.edit().rewardId.push_back(boxId); }

void CalculateCorpsDonateRedPoint() {
  // Until the player's donations are known, the dot is left alone.
  if (!gCorpsData.memberDonateInfo) return;
  const int64_t goldDonationsLeft = std::max<int64_t>(
      GetCorpsConstValue(CORPS_CONST_KEY::donate_gold_max) - gCorpsData.memberDonateInfo->ordinaryDonate, 0);
  // A chest counts once today's material reaches its threshold and it is unclaimed. With a gold
  // limit of 10, 7 gold donations made and 2 such chests, the dot shows 3 + 2 = 5.
  const int64_t openBoxes = std::ranges::count_if(Table<ct_corps_donate>(), [](const ct_corps_donate& box) {
    return box.res <= gCorpsData.allianceDonateInfo.todayMaterialNum && !GetCorpsDonateBoxRewardIsDraw(box.id);
  });
  UpdateCorpsOneRedPoint({.type = CORPS_RED_POINT_TYPE::donate, .count = goldDonationsLeft + openBoxes});
}

}  // namespace game
