/*
 * Checks the data behind festival events: wheels, board game, wishes, battle pass, shops, task
 * lists and the king war. A test fills the tables with goals or goods, gives the event a record of
 * what the player has done, and compares the combined list by ids and states. In the states, c is
 * ready to claim, n not reached yet and d done, and most lists stand in that order. Later steps
 * change the record through an update, a claim or a server's answer, and the same query is asked
 * again.
 */
#include "records/events/data_activity_festival.h"
#include "core/text/localization.h"
#include "records/events/data_activity_games.h"
#include "records/events/data_offers.h"
#include "records/player/data_item.h"
#include "tables/ct_activity_rich_task.h"
#include "tables/ct_holiday_turntable_task.h"
#include "tables/ct_slg_map_building.h"
#include "tests/records/events/event_game.h"

namespace game {
namespace {

std::string RuleLine(int64_t itemId, std::string_view rest) { return Local::GetItemName(itemId) + std::string(rest); }

TEST_CASE_FIXTURE(EventGame,
                  "a wheel names its first option until one is chosen, and nothing for a choice that it lacks") {
  GivenRows<ct_activity_turntable>(
      {{.id = 1, .activity_id = eventId, .is_optional = 1, .optional_reward = "101,1|102,2", .show_weight = 1},
       {.id = 2, .activity_id = eventId, .item_id = 103, .item_num = 5, .show_weight = 3}});
  GivenEvent(ActivityType::turnTable, {.turntable = TurntableDetail{}});
  // The share is the slot's weight out of the total: 3 of 1 + 3 is 75 %, which leaves 25 % for the
  // optional slot.
  const std::string fixed = RuleLine(103, " x5  :    {C=#419305}75.00%");
  CHECK_FALSE(IsTurntableStart(eventId));
  // The rules page falls back on the first option, but the slot itself has no reward to show
  // before a choice.
  CHECK_FALSE(GetTurnTableIndexData(eventId, 1));
  CHECK(GetTurntableRewardRule(eventId) == std::vector{RuleLine(101, " x1  :    {C=#419305}25.00%"), fixed});

  // Slot 1 takes option 1. Options count from 0, so this is the second one, item 102.
  UpdateActivityTurnTable(eventId, {.optionalSelect = {{1, 1}}});
  CHECK(IsTurntableStart(eventId));
  CHECK(GetTurnTableIndexData(eventId, 1).value().rewardId == 102);
  // Option 2 lies past the end of a list of two. It must give no reward instead of reading beyond
  // the list.
  UpdateActivityTurnTable(eventId, {.optionalSelect = {{1, 2}}});
  CHECK_FALSE(GetTurnTableIndexData(eventId, 1));
  // The line of the invalid choice is left out, but its weight stays in the total: the fixed slot
  // still reads 75 % and not 100 %.
  CHECK(GetTurntableRewardRule(eventId) == std::vector{fixed});
  EndEvent();
  CHECK(GetTurntableRewardRule(eventId).empty());
}

TEST_CASE_FIXTURE(EventGame, "each mode of the festival wheel has its own slots and choices") {
  GivenRows<ct_holiday_turntable>(
      {{.id = 1, .activity_id = eventId, .type = 1, .is_optional = 1, .optional_reward = "101,1", .show_weight = 9},
       {.id = 2, .activity_id = eventId, .type = 2, .is_optional = 1, .optional_reward = "102,1"}});
  // The outer key is the mode, and the inner pair is slot and option. Mode 1 has its choice made,
  // and mode 2 has none.
  GivenEvent(ActivityType::festivalTurnTable, {.holidayTurntable = {{.details = {{1, {.optionalSelect = {{1, 0}}}}}}}});
  CHECK(IsHolidayTurntableStart(eventId, 1));
  CHECK_FALSE(IsHolidayTurntableStart(eventId, 2));
  CHECK(GetHolidayTurnTableIndexData(eventId, 1, 1).value().skin == "reward");
  CHECK_FALSE(GetHolidayTurnTableIndexData(eventId, 1, 2));
  // The slot of mode 2 has no weight, and its line still reads 0.00 %, where 0 divided by 0 would
  // give no number. Like the other wheel, it names the first option while none is chosen.
  CHECK(GetHolidayTurntableRewardRule(eventId, 2) == std::vector{RuleLine(102, " x1  :    {C=#419305}0.00%")});

  GivenRows<ct_holiday_turntable_task>({{.id = 1, .activity_id = eventId}, {.id = 2, .activity_id = eventId}});
  AddClaimedGoal(eventId, 1);
  // The claimed goal moves behind the open one.
  CHECK(IdsOf(GetHolidayTurntableRewardCfg(eventId)) == Numbers{2, 1});
}

TEST_CASE_FIXTURE(EventGame, "the goals of the board game stand by state and then by their order") {
  GivenRows<ct_activity_rich_task>({{.id = 1, .activity_id = eventId, .score = 5, .order = 1},
                                    {.id = 2, .activity_id = eventId, .score = 10, .order = 4, .item_reward = "101,1"},
                                    {.id = 3, .activity_id = eventId, .score = 8, .order = 3},
                                    {.id = 4, .activity_id = eventId, .score = 11, .order = 2}});
  // With a score of 10, goals 2 and 3 are reached, the former exactly. Goal 4 needs 11 and is
  // marked as claimed all the same.
  GivenEvent(ActivityType::millionaire, {.rich = {{.score = 10, .claimed = {1, 4}}}});
  const auto goals = GetMonopolyRewardCfg(eventId);
  REQUIRE(IdsOf(goals) == Numbers{3, 2, 4, 1});
  // The score is looked at before the claim, so goal 4 counts as not reached and stands ahead of
  // the finished goal 1. Among the claimable, order 3 comes before order 4.
  CHECK(StatesOf(goals) == "ccnd");
  // Progress is not capped at the goal: 10 of 8 is reported as it is.
  CHECK(std::tuple(goals[0].progress, goals[0].progressMax, goals[1].rewards.size()) == std::tuple(10, 8, 1));
  AddClaimedGoal(eventId, 3);
  // Goal 3 joins the finished ones, where order 1 of goal 1 still comes before its 3.
  CHECK(IdsOf(GetMonopolyRewardCfg(eventId)) == Numbers{2, 4, 1, 3});

  ModifyItemNum(ticket, 2);
  RequestMonopolyUsingItem(eventId, 5, ticket);
  Answer<Protocol2131>();
  // One ticket is spent for the move. The 5 in the request is not the number of tickets.
  CHECK(GetItemNum(ticket) == 1);
}

TEST_CASE_FIXTURE(EventGame, "a wish takes its price and gives its items, but leaves the resources to the page") {
  GivenEvent(ActivityType::hopeReward, {});
  host::small::player.diamond = 100;
  Award award = Tickets(2);
  // Far more than the player owns, so adding it here would show at once: the balance would be
  // 5,070.
  award.resources = {{ZULResourceType::DIAMOND, 5000}};
  RequestActivityWishReward(eventId, {ResourceType::Diamond, 30}, {});
  Answer<Protocol2120>({.award = award, .wishPool = {{.poolNum = 9}}});
  // Only the price of 30 was taken from the 100.
  CHECK(host::small::player.diamond == 70);
  CHECK(GetItemNum(ticket) == 2);
  CHECK(host::small::toasts.Texts() == std::vector{tr("loc_wishing_pool_get_tips", Local::GetItemName(ticket), 2)});
  CHECK(ReadActivity(eventId).wishPool->poolNum == 9);
  CHECK(CountEvents(EVENT_TYPE::e_event_activity_reward_update) == 1);
}

TEST_CASE_FIXTURE(EventGame,
                  "the battle pass finds its lowest waiting level, and lights its shop for new goods alone") {
  GivenRows<ct_activity_battle_pass_shop>({{.activity_id = eventId, .unlock_level = 3, .id = 1}});
  GivenEvent(ActivityType::battlePass, {.battlePass = BattlePassDetail{}});
  // Level 0 is a real answer here and differs from an empty one: its free reward waits even in a
  // new pass.
  CHECK(GetBattlePassLevelRed(eventId) == 0);
  // The free rewards up to level 2 are taken. The paid ones of levels 1 and 2 are open, but do not
  // count while the pass is not paid.
  Fetch({.battlePass = {{.level = 2, .freeAwardId = {0, 1, 2}, .paidAwardId = {0}}}});
  CHECK_FALSE(GetBattlePassLevelRed(eventId));
  // Going from level 3 to 5 unlocks nothing new, as the goods of level 3 were already there
  // before.
  CheckGetBattlePassShopRed(eventId, 3, 5);
  CHECK_FALSE(IsActivityDotDue(eventId));
  // Reaching level 3 from 2 unlocks the goods and lights the dot. The next step to 4 brings
  // nothing new, but must not put the light out.
  CheckGetBattlePassShopRed(eventId, 2, 3);
  CheckGetBattlePassShopRed(eventId, 3, 4);
  CHECK(IsActivityDotDue(eventId));
  EditActivity(eventId, &Activity::battlePass)->paid = true;
  // Paying makes the open paid rewards count. Level 0 is taken, so the lowest of the remaining 1
  // and 2 is named.
  CHECK(GetBattlePassLevelRed(eventId) == 1);
}

TEST_CASE_FIXTURE(EventGame, "goods can be exchanged while they are affordable and not used up") {
  // A limit of -1 is no limit, so the 50 exchanges of goods 1 do not matter and five tickets just
  // pay for them. Goods 2 are cheap but used up at 3 of 3, and goods 3 cost one ticket too many.
  GivenRows<ct_exchange_shop>({{.id = 1, .limit = -1, .cost = ticket, .origin_price = 5, .shop_item_order = 3},
                               {.id = 2, .limit = 3, .cost = ticket, .origin_price = 1, .shop_item_order = 2},
                               {.id = 3, .limit = 3, .cost = ticket, .origin_price = 6, .shop_item_order = 1}});
  ModifyItemNum(ticket, 5);
  GivenEvent(ActivityType::convertShop, {.exchangeShop = {{.exchangeGoods = {{1, 50}, {2, 3}}}}});
  // An id without a row is skipped. The rest follow the shop's order, not the order asked for.
  const auto goods = ListExchangeGoods(eventId, {1, 2, 3, 99});
  CHECK(IdsOf(goods) == Numbers{3, 2, 1});
  CHECK(Each(goods, &ExchangeGoods::canExchange) == std::vector{false, false, true});
}

TEST_CASE_FIXTURE(EventGame, "the festival lists the tasks that the server names") {
  GivenRows<ct_activity_universal_task>(
      {{.id = 1, .activity_id = eventId}, {.id = 2, .activity_id = eventId}, {.id = 3, .activity_id = eventId}});
  GivenEvent(ActivityType::loginReward, {.accLogin2 = {{.tasks = {{.taskId = 1}, {.taskId = 3, .state = 1}}}}});
  // Task 2 is in the table, but the server did not name it, so it is left out. Task 3 can be
  // claimed and moves ahead.
  CHECK(IdsOf(GetActivityTask(eventId)) == Numbers{3, 1});
  UpdateActivityTask(eventId, 3);
  CHECK(StatesOf(GetActivityTask(eventId)) == "nd");
}

TEST_CASE_FIXTURE(EventGame, "a recharge task can be claimed for each purchase, up to its limit") {
  GivenRows<ct_activity_recharge_task>({{.id = 1, .activity_id = eventId, .buy_nums = 1},
                                        {.id = 2, .activity_id = eventId, .buy_nums = 3},
                                        {.id = 3, .activity_id = eventId, .buy_nums = 3}});
  // Both recorded tasks have two purchases and one claim. Task 1 allows a single claim and is done
  // despite the second purchase, while task 3 allows three and has one waiting. Task 2 has no
  // record and counts as not bought.
  GivenEvent(ActivityType::doubleSurprise, {.doubleSurprise = {{.tasks = {{1, {2, 1}}, {3, {2, 1}}}}}});
  CHECK(IdsOf(GetDoubleGift(eventId)) == Numbers{3, 2, 1});
  CHECK(StatesOf(GetDoubleGift(eventId)) == "cnd");
}

TEST_CASE_FIXTURE(EventGame, "a limit of 0 is none for a limited gift, and sold out for a skin") {
  GivenRows<ct_activity_universal_gift>({{.id = 1, .activity_id = 1, .order = 1, .buy_nums = 2},
                                         {.id = 2, .activity_id = 1, .order = 2},
                                         {.id = 3, .activity_id = 2}});
  Announce({.activity_id = 1, .module_id = ActivityType::limitGift});
  Announce({.activity_id = 2, .module_id = ActivityType::paySkin});
  // Gift 1 is bought out at 2 of 2 and falls behind gift 2 in spite of its lower order. Gift 2 has
  // no limit, so nine purchases do not exhaust it.
  Fetch({.limitGift = {{.gifts = {{1, 2}, {2, 9}}}}}, 1);
  CHECK(IdsOf(GetLimitGifts(1)) == Numbers{2, 1});
  CHECK(GetLimitGifts(2).at(0).isSoldOut);
}

TEST_CASE_FIXTURE(EventGame, "a chest of the alliance also asks for the player's share, and keeps its place") {
  GivenRows<ct_activity_alliance_treasure>(
      {{.id = 1, .activity_id = eventId, .type = 1, .recharge_score = 10},
       {.id = 2, .activity_id = eventId, .type = 1, .recharge_score = 10, .self_recharge_score = 4},
       {.id = 3, .activity_id = eventId, .type = 1, .recharge_score = 10, .self_recharge_score = 3},
       {.id = 4, .activity_id = eventId, .type = 2, .recharge_score = 4},
       {.id = 5, .activity_id = eventId, .type = 2, .recharge_score = 3, .self_recharge_score = 9}});
  GivenEvent(ActivityType::alliancescout,
             {.allianceTreasure = {{.allianceProgress = 10, .mineProgress = 3, .claimed = {1}}}});
  // The states follow the rows, so chests do not move when they are claimed. The player's share of
  // 3 is enough for chest 3 but not for chest 2, although the alliance has reached both.
  CHECK(StatesOf(GetAllianceRewardCfg(eventId, TreasureKind::Alliance)) == "dnc");
  // The player's own chests are sorted by state. Chest 5 is reached at 3 and comes first; the
  // extra share of 9 is not asked for here.
  CHECK(IdsOf(GetAllianceRewardCfg(eventId, TreasureKind::Own)) == Numbers{5, 4});
}

TEST_CASE_FIXTURE(EventGame, "the king war keeps a claim whatever the score, and adds up the gifts of its fronts") {
  GivenRows<ct_activity_kingwar_score>({{.id = 1, .activity_id = eventId, .para2 = "99"},
                                        {.id = 2, .activity_id = eventId, .para2 = "11"},
                                        {.id = 3, .activity_id = eventId, .para2 = "10"}});
  GivenRows<ct_slg_map_building>({{.id = 1, .reward = "101,2|102,1"}, {.id = 2, .reward = "101,3"}});
  GivenRows<ct_item>({{.ID = 101, .item_quality = 2}, {.ID = 102, .item_quality = 5}});
  // Front 99 has no building row and adds nothing. Package 103 is stored but no front gives it, so
  // it does not appear in the list either.
  const FrontScrambleDetail war{.front = {{.cfgId = 1}, {.cfgId = 2}, {.cfgId = 99}},
                                .score = 10,
                                .claimedTask = {1},
                                .package = {{.pkgId = 101, .cap = 5, .assigned = 2}, {.pkgId = 103, .cap = 1}}};
  GivenEvent(ActivityType::kingWar, {.frontScramble = war});
  // Task 1 stays done although 10 is far below its 99, unlike a goal of the board game. Task 3 is
  // reached exactly, and task 2 lacks one point.
  CHECK(StatesOf(GetKingWarTaskList(eventId)) == "cnd");
  const auto numbers = [](const KingWarGift& gift) {
    return Numbers{gift.rewardId, gift.rewardCount, gift.haveCount, gift.cap};
  };
  // Item 101 adds up to 2 + 3 = 5 from two fronts, and 5 - 2 = 3 of its package are still to be
  // given. Item 102 has no package, hence the zeros, but comes first for its higher quality.
  CHECK(Each(GetAllGiftByBuild(war), numbers) == std::vector<Numbers>{{102, 1, 0, 0}, {101, 5, 3, 5}});
}

}  // namespace
}  // namespace game
