/*
 * Joins what the player has done in the festival games with the tables, and writes the replies of
 * the server back into the record. Both wheels share one set of templates: GetWheelChoices finds
 * the player's choices, and the templates match them with the rows of the slots. Where a request
 * changes the record, it does so once the reply is there and before it calls the page's callback,
 * which then reads the new state. A new detail replaces the stored one as a whole and is not
 * merged with it.
 */
#include "records/events/data_activity_games.h"
#include "core/among.h"
#include "core/events.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/toast.h"
#include "core/windows.h"
#include "records/events/activity_claim.h"
#include "records/events/activity_lists.h"
#include "records/events/config_activity_model.h"
#include "records/events/drop_rate.h"
#include "records/player/window_203_custom_reward.h"
#include "tables/ct_activity_rich_task.h"
#include "tables/ct_activity_turntable_task.h"
#include "tables/ct_holiday_turntable_task.h"

namespace game {
namespace {

// The two kinds of wheel have a table each, with the same columns.

/// By slot, the place of the player's choice in its `optional_reward`. Null for a wheel that is not open or not
/// fetched.
using Choices = const codec::Map<int64_t, int64_t>*;

// The result points into the record: use it at once and do not keep it past a reply that replaces
// the wheel.
Choices GetWheelChoices(int64_t activityId) {
  const auto& wheel = ReadOpenActivity(activityId).turntable;
  return wheel ? &wheel->optionalSelect : nullptr;
}

// Stands for a mode that has no entry yet, with an empty map of choices. It has to outlive the
// call, since GetWheelChoices returns a pointer into it.
const HolidayTurntableMode untouchedMode{};

// A fetched wheel without an entry for the mode gives an empty map, not null. The two differ for
// the callers: null means that nothing can be said yet, an empty map that nothing was chosen. A
// mode without optional slots can therefore start at once.
Choices GetWheelChoices(int64_t activityId, int64_t mode) {
  const auto& wheel = ReadOpenActivity(activityId).holidayTurntable;
  if (!wheel) return nullptr;
  const HolidayTurntableMode* chosen = wheel->details.find(mode);
  return &(chosen ? *chosen : untouchedMode).optionalSelect;
}

// The mode stands in the column `type`. `order` may be left out where the sequence does not
// matter, as in AreAllChosen.
std::vector<const ct_holiday_turntable*> GetSlotsOfMode(int64_t activityId, int64_t mode,
                                                        int64_t ct_holiday_turntable::* order = nullptr) {
  return KeepRows(GetActivityRows(activityId, order), &ct_holiday_turntable::type, mode);
}

template <class Slot> bool IsOptional(const Slot& slot) { return slot.is_optional == 1; }

// `place` counts from 0. With three options, 0 to 2 give a reward, while -1 and 3 give nothing.
std::optional<RewardEntry> GetOption(std::string_view optionalReward, int64_t place) {
  const std::vector<RewardEntry> options = ParseRewardList(optionalReward);
  if (place < 0 || place >= std::ssize(options)) return std::nullopt;
  return options[place];
}

// Nothing comes back if the row, the choices or the entry of the slot is missing. The caller has
// to name the type of slot, as it does not follow from the arguments.
template <class Slot> std::optional<RewardEntry> GetChosenReward(Choices choices, int64_t slotId) {
  const Slot* slot = Table<Slot>().row(slotId);
  const int64_t* place = choices ? choices->find(slotId) : nullptr;
  std::optional<RewardEntry> reward = slot && place ? GetOption(slot->optional_reward, *place) : std::nullopt;
  if (reward) reward->skin = "reward";
  return reward;
}

// Asks whether there is a choice, not whether its place is within the options. A slot that is not
// optional counts as settled.
template <class Slot> bool AreAllChosen(Choices choices, const std::vector<const Slot*>& slots) {
  const auto isSettled = [&](const Slot* slot) { return !IsOptional(*slot) || choices->contains(slot->id); };
  // The test for null has to stay in front, because isSettled dereferences `choices`.
  return choices && std::ranges::all_of(slots, isSettled);
}

template <class Slot> std::vector<std::string> DescribeSlots(Choices choices, const std::vector<const Slot*>& slots) {
  if (!choices) return {};
  double totalWeight = 0;
  // The total covers every slot of the list, so it has to be complete before the first line is
  // formatted.
  for (const Slot* slot : slots) totalWeight += static_cast<double>(slot->show_weight);

  std::vector<std::string> lines;
  for (const Slot* slot : slots) {
    const std::optional<RewardEntry> reward = IsOptional(*slot)
                                                  ? GetOption(slot->optional_reward, choices->get(slot->id))
                                                  : RewardEntry{slot->item_id, slot->item_num};
    // A slot whose place is not among its options gets no line, but its weight stays in the total.
    // With weights of 50, 30 and 20, losing the last line leaves the other two measured against
    // 100, not 80.
    if (reward) lines.push_back(FormatDropRate({*reward, slot->show_weight}, totalWeight));
  }
  return lines;
}

// `member` says which game's detail is replaced. An event that the record lacks is passed over,
// not created.
template <class Detail>
void ReplaceDetail(int64_t activityId, codec::Sub<Detail> ActivityRecord::* member, const Detail& detail) {
  if (Activity* activity = FindOrNull(gActivityData.activities, activityId)) activity->*member = detail;
}

void SettleWish(int64_t activityId, const Amount& price, const Protocol2120Reply& reply) {
  const std::vector<ItemRecord>& items = reply.award->items;
  // The award is built anew from the items alone. Passing on `reply.award` whole would settle the
  // resources as well, and the page adds those later.
  SettleActivityReply(Award{.items = items}, price);
  for (const ItemRecord& item : items) Inform("loc_wishing_pool_get_tips", Local::GetItemName(item.itemId), item.count);
  // The pool is stored before the event is pushed, so that listeners find the new one. If the
  // festival event closed while the request was under way, its pool stays as it was.
  if (reply.wishPool && GetActivityIsOpen(activityId)) ReplaceDetail(activityId, &Activity::wishPool, *reply.wishPool);
  PushEvent(EVENT_TYPE::e_event_activity_reward_update);
}

}  // namespace

// Wheels

std::vector<const ct_activity_turntable*> GetTurnTableCfg(int64_t activityId) {
  return GetActivityRows(activityId, &ct_activity_turntable::order);
}

std::vector<const ct_holiday_turntable*> GetHolidayTurnTableCfg(int64_t activityId, int64_t mode) {
  return GetSlotsOfMode(activityId, mode, &ct_holiday_turntable::order);
}

// Options whose item the table lacks are left out. Places in this list can thus differ from those
// in `optional_reward`: of three options with the second one unknown, the third stands at 1 here
// and at 2 there.
std::vector<const ct_item*> GetTurntableReward(int64_t slotId) {
  const ct_activity_turntable* slot = Table<ct_activity_turntable>().row(slotId);
  std::vector<const ct_item*> items;
  for (const Amount& option : SplitItemRewards(slot ? slot->optional_reward : "")) {
    if (const ct_item* item = Table<ct_item>().row(option.id)) items.push_back(item);
  }
  return items;
}

std::optional<RewardEntry> GetTurnTableIndexData(int64_t activityId, int64_t slotId) {
  return GetChosenReward<ct_activity_turntable>(GetWheelChoices(activityId), slotId);
}

std::optional<RewardEntry> GetHolidayTurnTableIndexData(int64_t activityId, int64_t slotId, int64_t mode) {
  return GetChosenReward<ct_holiday_turntable>(GetWheelChoices(activityId, mode), slotId);
}

bool IsTurntableStart(int64_t activityId) {
  return AreAllChosen(GetWheelChoices(activityId), GetTurnTableCfg(activityId));
}

bool IsHolidayTurntableStart(int64_t activityId, int64_t mode) {
  return AreAllChosen(GetWheelChoices(activityId, mode), GetSlotsOfMode(activityId, mode));
}

std::vector<std::string> GetTurntableRewardRule(int64_t activityId) {
  return DescribeSlots(GetWheelChoices(activityId), GetActivityRows<ct_activity_turntable>(activityId));
}

std::vector<std::string> GetHolidayTurntableRewardRule(int64_t activityId, int64_t mode) {
  return DescribeSlots(GetWheelChoices(activityId, mode), GetSlotsOfMode(activityId, mode));
}

std::vector<ActivityGoal> GetTurntableRewardCfg(int64_t activityId) {
  using Row = ct_activity_turntable_task;
  const TurntableDetail& wheel = *ReadActivity(activityId).turntable;
  return Thresholds{GetActivityRows(activityId, &Row::id), &Row::draw_times, wheel.totalTimes, wheel.claimed}.Goals();
}

// The score belongs to the wheel as a whole and not to one of its modes, so no mode is asked for.
std::vector<ActivityGoal> GetHolidayTurntableRewardCfg(int64_t activityId) {
  using Row = ct_holiday_turntable_task;
  const HolidayTurntableDetail& wheel = *ReadActivity(activityId).holidayTurntable;
  return Thresholds{GetActivityRows(activityId, &Row::id), &Row::score, wheel.score, wheel.claimed}.Goals();
}

// The id does not tell which game it belongs to, so all three are tried and those that the event
// lacks are skipped. Nothing looks for duplicates: call it once for each claim.
void AddClaimedGoal(int64_t activityId, int64_t goalId) {
  const auto add = [goalId](auto* game) {
    if (game) game->claimed.push_back(goalId);
  };
  add(EditActivity(activityId, &Activity::turntable));
  add(EditActivity(activityId, &Activity::holidayTurntable));
  add(EditActivity(activityId, &Activity::rich));
}

// A negative `index` is sent as 0, the first option. There is no check against the number of
// options here.
void RequestTurnTableChangeReward(int64_t activityId, int64_t slotId, int64_t index, Action onDone) {
  SendActivityChoice(Protocol2118{.actId = activityId, .id = slotId, .index = std::max<int64_t>(index, 0)},
                     std::move(onDone));
}

void UpdateActivityTurnTable(int64_t activityId, const TurntableDetail& detail) {
  ReplaceDetail(activityId, &Activity::turntable, detail);
}

void UpdateActivityHolidayTurnTable(int64_t activityId, const HolidayTurntableDetail& detail) {
  ReplaceDetail(activityId, &Activity::holidayTurntable, detail);
}

// Board game and bingo

std::vector<ActivityGoal> GetMonopolyRewardCfg(int64_t activityId) {
  using Row = ct_activity_rich_task;
  const RichDetail& board = *ReadActivity(activityId).rich;
  return Thresholds{GetActivityRows(activityId, &Row::order), &Row::score, board.score, board.claimed}.Goals();
}

// Bag and board stay untouched until the reply comes. Then one item is taken, and it replaces
// whatever the record had on that cell.
void RequestMonopolyUsingItem(int64_t activityId, int64_t cell, int64_t itemId, Action onDone) {
  SendOnce(Protocol2131{.actId = activityId, .slot = cell, .itemId = itemId}, [=](const Protocol2131Reply&) {
    SettleActivityReply(std::nullopt, {itemId, 1});
    if (RichDetail* board = EditActivity(activityId, &Activity::rich)) board->placed[cell] = itemId;
    if (onDone) onDone();
  });
}

void RequestMonopolyRoll(int64_t activityId, int64_t type, const Amount& price,
                         std::function<void(const Protocol2114Reply&)> onReply) {
  // The draw goes out without a price, since only the reply tells whether dice were thrown. The
  // real `price` is settled below.
  RequestActivityDraw({.activityId = activityId, .type = type}, /*price=*/{}, [=](const Protocol2114Reply& reply) {
    if (!reply.richRollNumbers.empty()) {
      if (reply.rich) UpdateActivityMonopoly(activityId, *reply.rich);
      SettleActivityReply(std::nullopt, price);
    }
    // This is also called for a reply without dice, so the page has to look at `richRollNumbers`
    // itself.
    if (onReply) onReply(reply);
  });
}

void UpdateActivityMonopoly(int64_t activityId, const RichDetail& detail) {
  ReplaceDetail(activityId, &Activity::rich, detail);
}

bool GetBingoRedRewardByIdx(int64_t activityId, int64_t lines) {
  const auto& bingo = ReadOpenActivity(activityId).bingo;
  return bingo && lines <= bingo->totalScore && !IsAmong(lines, bingo->claimed);
}

// Wishing pool and promotion lottery

void RequestActivityWishReward(int64_t activityId, const Amount& price,
                               std::function<void(const Protocol2120Reply&)> onReply) {
  SendOnce(Protocol2120{.actId = activityId}, [=](const Protocol2120Reply& reply) {
    SettleWish(activityId, price, reply);
    if (onReply) onReply(reply);
  });
}

void RequestActivityWishDiamond(int64_t activityId, std::function<void(int64_t diamonds)> onReply) {
  // The page asks by itself, every few seconds: that is not to come between the player and his taps.
  SendOnceQuietly(Protocol2122{.actId = activityId}, [onReply](const Protocol2122Reply& reply) {
    if (onReply) onReply(reply.diamondNum);
  });
}

void RequestActivityExchange(int64_t activityId, std::string_view orderId, Action onDone) {
  // The number is copied into the request, so the caller's text need not outlive the call.
  SendOnce(Protocol2123{.actId = activityId, .orderId = std::string(orderId)},
           [onDone](const Protocol2123Reply& reply) {
             SettleActivityReply(reply.award);
             OpenWindow(CustomRewardParams{.rewardData = *reply.award});  // also an empty one
             PushEvent(EVENT_TYPE::e_event_type_rice_noddles_update);
             if (onDone) onDone();
           });
}

}  // namespace game
