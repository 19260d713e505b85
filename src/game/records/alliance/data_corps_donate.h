/// Donations. They bring the alliance material for its technologies, and a day's material opens chests for its members.
#pragma once
#include "records/alliance/data_corps.h"

namespace game {

/// Whether the player has claimed the chest today; a row of ct_corps_donate.
bool GetCorpsDonateBoxRewardIsDraw(int64_t boxId);

enum class CorpsDonateType { gold = 1, diamond = 2 };
/// What the player's next donation of the kind costs.
Amount GetCorpsDonatePrice(CorpsDonateType type);
/// The price of the day's `number`-th donation of diamonds, from 1, or what the player gains by it: `key` names the
/// list, a CORPS_CONST_KEY. Beyond the day's limit or the list, the last value goes on.
int64_t GetDiamondDonateValue(int64_t key, int64_t number);

/// Fetches what was donated today. The dot stays as it is.
void RequestCorpsDonateInfo(Action onDone = {});
/// `diamonds` is the price of missing gold, as CheckResourceEnough answers it.
void RequestDonate(CorpsDonateType type, int64_t diamonds, std::function<void(const Protocol3709Reply&)> onReply = {});
/// Claims a chest. The award is the caller's to show.
void RequestDonateBox(int64_t boxId, std::function<void(const Award&)> onAward = {});

// Changes

void SetCorpsAllianceDonateInfo(const AllianceDonation& donation);
void SetCorpsMemberDonateInfo(const MemberDonation& donation);
/// Notes that the player has claimed the chest.
void AddCorpsDonateBoxId(int64_t boxId);
/// Counts anew what the player has left today: gold donations, and chests that are open.
void CalculateCorpsDonateRedPoint();

}  // namespace game
