/*
 * Answers requests about hero equipment from the pieces and slots the client holds. Those records
 * are only read: a rule copies one, changes the copy and sends it back in the reply or in news
 * beside it, and later answers build on it once the client has taken it over. An empty result
 * means that the request is not settled here. Levels gained by waiting belong to no request;
 * NextEquipmentLevelTime gives the moment of the next one and RaiseEquipmentLevels makes the
 * messages for those that are due.
 */
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "demo/app/server/awards.h"
#include "demo/app/server/by_request.h"
#include "protocol/module_29_chat.h"
#include "protocol/module_33_bag.h"
#include "records/equipment/data_equip.h"
#include "records/player/data_item.h"
#include "records/player/data_player_profile.h"
#include "tables/ct_hero_equipment.h"
#include "tables/ct_hero_equipment_level.h"
#include "tables/ct_item.h"

namespace demo {
namespace {

using namespace game;
using host::pb::encodeAny;

const ct_hero_equipment& ModelOf(const EquipRecord& piece) { return Table<ct_hero_equipment>().at(piece.cfgId); }

// Upgrade slots

/// With what the piece has gathered already.
TimingRecord TimeLevel(const EquipRecord& piece, milliseconds start) {
  constexpr int64_t secondsPerMinute = 60;
  const auto* level = Table<ct_hero_equipment_level>().row(piece.lvl);
  // The row of the present level holds the experience needed to leave it. A level without a row
  // takes no time.
  const int64_t exp = level ? level->exp - piece.exp : 0;
  // At least 1, as the speed is a divisor below.
  const int64_t expPerMinute = std::max<int64_t>(GetEquipUpgradeExpSpeedAndMaxLevel().expPerMinute, 1);
  // Multiplied before dividing, so that only a fraction of a second is lost. With 100 needed, 40
  // gathered and 30 a minute, 60 * 60 / 30 gives 120 seconds.
  return {.startTime = start, .duration = seconds(exp * secondsPerMinute / expPerMinute)};
}

// Null for a slot whose piece is gone or has reached the highest level. Both functions at the end
// use this test, so a finished piece neither sets a time nor grows.
const Equip* FindGrowingPiece(const EquipUpgradeInfo& slot) {
  const Equip* piece = GetEquipDataById(slot.equipId);
  return piece && piece->lvl < GetEquipUpgradeExpSpeedAndMaxLevel().maxLevel ? piece : nullptr;
}

std::optional<Protocol3442Reply> Answer(const Protocol3442& request, News&) {
  const Equip* piece = GetEquipDataById(request.equipId);
  if (!piece) return std::nullopt;
  return Protocol3442Reply{.upgrade = EquipUpgradeInfo{.slot = request.slot,
                                                       .equipId = piece->id,
                                                       .timing = TimeLevel(*piece, timeutils::ServerTime())}};
}

std::optional<Protocol3448Reply> Answer(const Protocol3448& request, News&) {
  const EquipUpgradeInfo* slot = GetEquipUpgradeInfoByIdx(request.slot);
  if (!slot) return std::nullopt;
  // The duration stays and the start moves back, which brings the end nearer by the same span: two
  // items of 300 seconds end the level 600 seconds sooner. The level itself is left to
  // RaiseEquipmentLevels, even if the end is now past.
  EquipUpgradeInfo sooner = *slot;
  for (const auto& [itemId, count] : request.useItems)
    sooner.timing.edit().startTime -= seconds(Table<ct_item>().at(itemId).item_para3 * count);
  return Protocol3448Reply{.upgrade = sooner};
}

/// What the piece has gathered stays with it.
std::optional<Protocol3449Reply> Answer(const Protocol3449& request, News& news) {
  const Equip* piece = GetEquipDataById(request.equipId);
  const auto progress = GetEquipUpgradeProgress(request.slot);
  // Without a piece or progress, or at the highest level, there is nothing to keep, but the slot
  // is still cleared with the plain reply. The experience needs news of its own because that reply
  // carries no piece.
  if (piece && progress && !progress->isMaxLevel) {
    EquipRecord stopped = *piece;
    stopped.exp = progress->exp;
    news.push_back(encodeAny(Message23401{.equip = stopped}));
  }
  return Protocol3449Reply{};
}

/// At the login the files tell how things stand.
std::optional<Protocol3446Reply> Answer(const Protocol3446&, News&) {
  // A capacity of zero stands for equipment that has not been loaded yet.
  if (gEquipData.capacity == 0) return std::nullopt;
  Protocol3446Reply reply{.capacity = gEquipData.capacity};
  for (const auto& [slot, info] : gEquipData.equipsUpgradeMap) {
    // A slot whose piece no longer exists is left out.
    if (GetEquipDataById(info.equipId)) reply.upgrade[slot] = info;
  }
  for (const auto& [equipId, result] : gEquipData.equipsRemakeMap) reply.refresh[equipId] = result;
  for (const auto& [equipId, count] : gEquipData.equipsRemakeCountMap) reply.refreshGoodCount[equipId] = count;
  return reply;
}

// The workshop

std::optional<Protocol3440Reply> Answer(const Protocol3440& request, News&) {
  // New numbers start at 201 even without any pieces, and otherwise follow the highest: with
  // pieces 150 and 230 the new one is 231.
  int64_t highest = 200;
  for (const Equip& piece : gEquipData.equips) highest = std::max(highest, piece.id);
  return Protocol3440Reply{
      .equip = EquipRecord{
          .id = highest + 1, .cfgId = request.cfgId, .lvl = 1, .hpGear = 13, .atkGear = 12, .addition = {3, 2}}};
}

/// Every second result is good, and ends a chain. The player compares it at level 1.
std::optional<Protocol3441Reply> Answer(const Protocol3441& request, News& news) {
  constexpr int64_t goodGear = 10;
  const Equip* piece = GetEquipDataById(request.equipId);
  if (!piece) return std::nullopt;
  const Equip* last = GetEquipRemakeRecord(piece->id);
  // Only the previous result decides. With none, or after one that reached goodGear, the weak
  // result stands.
  const bool isGood = last && last->totalGear < goodGear;
  EquipRecord result{.id = piece->id, .cfgId = piece->cfgId, .lvl = 1, .hpGear = 3, .atkGear = 4, .addition = {1}};
  if (isGood) {
    result.hpGear = 17;
    result.atkGear = 14;
    result.addition = {3, 4};
  }
  // The bag is told what is left, not what was taken, and never less than zero: 5 owned at a cost
  // of 8 leaves 0.
  for (const Amount& material : SplitItemRewards(ModelOf(*piece).refresh_materials)) {
    const int64_t left = std::max<int64_t>(GetItemNum(material.id) - material.count, 0);
    news.push_back(encodeAny(Message23361{.items = {{.itemId = material.id, .count = left}}}));
  }
  return Protocol3441Reply{.equip = result, .goodCount = GetEquipRemakeCount(piece->id) + 1};
}

std::optional<Protocol3447Reply> Answer(const Protocol3447& request, News&) {
  const Equip *piece = GetEquipDataById(request.equipId), *result = GetEquipRemakeRecord(request.equipId);
  if (!piece || !result) return std::nullopt;
  // Starts from the piece, not the result, since the result is at level 1. Gear and additions are
  // taken over, while level and gathered experience stay.
  EquipRecord remade = *piece;
  remade.hpGear = result->hpGear;
  remade.atkGear = result->atkGear;
  remade.addition = result->addition;
  return Protocol3447Reply{.equip = remade};
}

std::optional<Protocol3443Reply> Answer(const Protocol3443& request, News&) {
  const Equip* piece = GetEquipDataById(request.equipId);
  if (!piece) return std::nullopt;
  return Protocol3443Reply{.reward = ToAward(SplitItemRewards(ModelOf(*piece).decompose_materials))};
}

std::optional<Protocol3450Reply> Answer(const Protocol3450& request, News&) {
  constexpr int64_t raise = 8, newAddition = 5;
  const Equip* piece = GetEquipDataById(request.equipId);
  if (!piece) return std::nullopt;
  EquipRecord forged = *piece;
  forged.hpGear += raise;
  forged.atkGear += raise;
  forged.forge = true;
  // A piece with all its additions still gets the higher gear, such as 13 and 12 becoming 21 and
  // 20, but no further addition.
  if (forged.addition.size() < maxEquipAdditions) forged.addition.push_back(newAddition);
  return Protocol3450Reply{.equip = forged};
}

std::optional<Protocol3451Reply> Answer(const Protocol3451& request, News&) {
  const Equip* piece = GetEquipDataById(request.equipId);
  if (!piece) return std::nullopt;
  EquipRecord locked = *piece;
  locked.lock = request.lock;
  return Protocol3451Reply{.equip = locked};
}

std::optional<Protocol3445Reply> Answer(const Protocol3445& request, News& news) {
  const Equip* piece = GetEquipDataById(request.equipId);
  if (!piece) return std::nullopt;
  const PlayerSummary player = GetOwnSummary();
  const milliseconds now = timeutils::ServerTime();
  // The shared piece reaches the chat as news, as the reply is empty. One reading of the clock
  // serves as both the number and the time of the message.
  news.push_back(encodeAny(Message12960{.channel = request.type,
                                        .newMsg = ChatMessage{.baseChat = ChatEnvelope{.id = now.count(),
                                                                                       .senderId = player.playerId,
                                                                                       .senderName = player.name,
                                                                                       .senderLv = player.level,
                                                                                       .sendTime = now,
                                                                                       .headIcon = player.headIcon},
                                                              .equip = *piece}}));
  return Protocol3445Reply{};
}

}  // namespace

std::optional<Told> AnswerAboutEquipment(Deeds&, const std::string& request) {
  // Each type listed needs an overload of Answer above, and an overload whose type is not listed
  // is never reached.
  return AnswerOneOf<Protocol3440, Protocol3441, Protocol3442, Protocol3443, Protocol3445, Protocol3446, Protocol3447,
                     Protocol3448, Protocol3449, Protocol3450, Protocol3451>(
      request, [](const auto& asked, News& news) { return Answer(asked, news); });
}

milliseconds NextEquipmentLevelTime() {
  // Stays at the maximum when no piece is growing, so a caller must take that as no time at all.
  milliseconds next = milliseconds::max();
  for (const auto& [slot, info] : gEquipData.equipsUpgradeMap) {
    if (FindGrowingPiece(info)) next = std::min(next, timeutils::GetExactEnd(*info.timing));
  }
  return next;
}

// Raises each due slot by one level. It reads the client's records, so the client must take in
// this news before the next call, or the same level is told again.
News RaiseEquipmentLevels() {
  News news;
  for (const auto& [slot, info] : gEquipData.equipsUpgradeMap) {
    const Equip* piece = FindGrowingPiece(info);
    const milliseconds end = timeutils::GetExactEnd(*info.timing);
    if (!piece || end > timeutils::ServerTime()) continue;
    EquipRecord grown = *piece;
    ++grown.lvl;
    // Must come before TimeLevel, which would otherwise subtract the old experience from the new
    // level.
    grown.exp = 0;
    // The next level starts at the end of the last, not now, so a late call costs the player
    // nothing. If a level ended at 10:00 and the next takes 3 minutes, a call at 10:05 sets the
    // end to 10:03, and the following call raises it again.
    const EquipUpgradeInfo next{.slot = slot, .equipId = grown.id, .timing = TimeLevel(grown, end)};
    news.push_back(encodeAny(Message23401{.equip = grown, .upgrade = next}));
  }
  return news;
}

}  // namespace demo
