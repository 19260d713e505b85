// What the pages do alike, as one table: each line is something to claim or to buy on one of them.
#include <utility>
#include "records/events/config_activity_model.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "records/tasks/task.h"
#include "tables/ct_activity_config.h"
#include "tables/ct_activity_recharge_task.h"
#include "tables/ct_activity_universal_gift.h"
#include "tables/ct_activity_universal_task.h"
#include "tables/ct_item.h"
#include "tables/ct_recharge_card.h"
#include "tests/screens/events/hubs/page_game.h"

namespace game {
namespace {

using enum RECHARGE_TYPE;
constexpr int64_t event = PageGame::eventId, product = PageGame::product, ticket = PageGame::ticket;
// More than the dearest offer of the table, which costs 300, so that no purchase fails for want of
// diamonds.
constexpr int64_t wallet = 1000;
constexpr WindowId welfare = WindowId::WelfareMain, events = WindowId::ActivityMain, festival = WindowId::ActivityMain2;

/// The tables of all pages.
void GivenTables() {
  // Every row uses the one event id, so these tables serve whichever page a line opens. Limits are
  // 1 where a line must sell out after a single purchase.
  GivenRows<ct_item>({{.ID = ticket}});
  GivenRows<ct_activity_config>({{.para = "3", .id = 25}});
  GivenRows<ct_activity_battle_pass_level>({{event, 0, 0, "180140002,1", "180140002,2"}});
  GivenRows<ct_recharge_card>({{.id = 3, .recharge_id = product}, {.id = 5, .recharge_id = product}});
  // The second step asks for level 99, which keeps it out of the way of the claim of step 1.
  GivenRows<ct_recharge_growth>({{.id = 1, .recharge_id = product}, {.id = 2, .player_lv = 99}});
  GivenRows<ct_vip>({{.id = 1, .buy_nums = 1, .recharge_id = product}});
  GivenRows<ct_recharge_accumulate>({{.id = 1, .activity_id = event}});
  std::vector<ct_activity_buyout_price> sale;
  // The theme has the id of the ticket, the same that the records in Purchases name as chosen.
  // Order 5 is the bundle.
  for (int64_t order = 1; order <= 5; ++order)
    sale.push_back(
        {.activity_id = event, .choose = ticket, .gift_order = order, .buy_nums = 1, .recharge_id = product});
  GivenRows<ct_activity_buyout_price>(sale);
  // Gift 1 is paid with money through its product, gift 2 with 70 diamonds. The two ways send
  // different requests.
  GivenRows<ct_activity_universal_gift>(
      {{.id = 1, .activity_id = event, .order = 1, .buy_nums = 1, .recharge_id = product},
       {.id = 2, .activity_id = event, .order = 2, .buy_nums = 1, .price = "5,70"}});
  GivenRows<ct_activity_inifite_cheque>({{.activity_id = event, .order = 1, .id = 1},
                                         {.activity_id = event, .order = 2, .id = 2, .recharge_id = product}});
  GivenRows<ct_activity_zero>({{.activity_id = event, .id = 1, .price = "5,300"}});
  GivenRows<ct_activity_recharge_task>({{.id = 1, .activity_id = event, .buy_nums = 1}});
  GivenRows<ct_activity_register_days>({{.id = 1, .day = 1}});
  // The second number of para2 is the price in diamonds, the 40 that the line for this page
  // expects to be taken.
  GivenRows<ct_activity_seven_days>(
      {{.id = 1, .activity_id = event, .begin_day = 1, .tab_order = 1, .complete_type = 1, .para2 = "90,40"}});
  GivenRows<ct_activity_seven_days_score>({{.id = 1, .activity_id = event, .item_reward = "180140002,1"}});
  GivenRows<ct_activity_login>({{.id = 1, .activity_id = event, .stage = 1, .days = 1, .res_reward = "1,5"}});
  GivenRows<ct_activity_universal_task>({{.id = 1, .activity_id = event}});
}

/// A request, and how the server grants it: with a ticket.
struct Exchange {
  int64_t number;
  std::string request;
  std::string reply;

  // Encodes both messages at once, so that later checks compare bytes and need not know the type.
  // Replies differ, and not each has an award: the requires test lets the ticket be set where the
  // field exists and still compiles for the others.
  template <class Request> Exchange(const Request& sent) : number(Request::protocolNumber), request(Encode(sent)) {
    typename Request::Reply granted;
    if constexpr (requires { granted.award; }) granted.award = PageGame::Tickets(1);
    reply = Encode(granted);
  }
  static std::string Encode(const auto& message) { return host::pb::encodeAny(message); }
  // A payment brings its award in a message of its own, so Grant has to tell it from the other
  // requests.
  bool IsPayment() const { return number == Protocol3900::protocolNumber; }
};

// The name of a button and, where several share it, which one is meant: by the node it is in, by
// its row or by its id.
struct Finger {
  std::string button;
  demo::Which which = {};
};

// The server's record before and after the offer was taken. The first must let the button send the
// exchange, the second must stop it. The price is 0 unless the offer takes diamonds.
struct Case {
  WindowId hub;
  std::string key;
  int64_t moduleId;
  Finger finger;
  Exchange exchange;
  ActivityRecord before;
  ActivityRecord after;
  int64_t diamonds = 0;
};

std::vector<Case> Purchases() {
  using namespace ActivityType;
  // What goes in as goods differs by page: the product for the battle pass, the card or gift id,
  // the order within the sale, and nothing at all for the growth fund.
  const auto pay = [](RECHARGE_TYPE type, std::optional<int64_t> goods) { return Protocol3900{event, type, goods}; };
  // One purchase of the given order, which is also its limit. sold(4) leaves the bundle on sale,
  // as its line below needs, and sold(5) ends it.
  const auto sold = [](int64_t order) { return ActivityRecord{.buyout = {{ticket, {{order, 1}}}}}; };
  // Shared by the gift pack and the skin page, which read the same gift rows. The skin page takes
  // gift 2 without diamonds, so its line has no price, while the gift pack charges 70.
  const ActivityRecord noGift{.limitGift = LimitGiftDetail{}}, bothGifts{.limitGift = {{.gifts = {{1, 1}, {2, 1}}}}};
  // clang-format off
  return {
      {welfare, "battle_pass", battlePass, {"goumai"}, pay(RECHARGE_BATTLE_PASS, product),
       {.battlePass = BattlePassDetail{}}, {.battlePass = {{.paid = true}}}},
      {welfare, "monthlycard", monthCard, {"mai"}, pay(RECHARGE_MONTH_CARD, 5),
       {.monthCard = {{.detail = {{5, true}}}}}, {.monthCard = {{.detail = {{5, true, 1'000'000h, true}}}}}},
      {welfare, "growthfund", growth, {"jijin"}, pay(RECHARGE_GROWTH, {}),
       {.growth = GrowthDetail{}}, {.growth = {{.recharge = true}}}},
      {welfare, "vip", vip, {"goumai"}, pay(RECHARGE_VIP, 1),
       {.vip = {{.level = 1}}}, {.vip = {{.level = 1, .gifts = {{1, 1}}}}}},
      {welfare, "special_sale", specialSale, {"chongzhi", {.at = "special_sale_res2"}}, pay(RECHARGE_BUYOUT, 2),
       sold(1), sold(2)},
      {welfare, "special_sale", specialSale, {"sale"}, pay(RECHARGE_BUYOUT, 5), sold(4), sold(5)},
      {festival, "giftpack", limitGift, {"queren", {.row = 0}}, pay(RECHARGE_LIMIT_GIFT, 1), noGift, bothGifts},
      {festival, "giftpack", limitGift, {"queren", {.row = 1}}, Protocol2112{event, 2, 0, 1}, noGift, bothGifts, 70},
      {festival, "infinite_cheque", cheque, {"chongzhi", {.at = "res_anim2"}}, pay(RECHARGE_INFINITE_CHEQUE, 2),
       {.infiniteCheque = {{2, false}}}, {.infiniteCheque = {{2, true}}}},
      {welfare, "free_buy", zeroBuy, {"goumai"}, Protocol2112{event, 1, 0, 1},
       {.zeroBuy = ZeroBuyDetail{}}, {.zeroBuy = {{.buyIds = {1}}}}, 300},
      {welfare, "optional_hero", optionalHero, {"mai"}, pay(RECHARGE_DAILY_OPTION_HERO, 1),
       {.dailyOptionHero = DailyOptionHeroDetail{}}, {.dailyOptionHero = {{.todayRecharge = true}}}},
      {festival, "skin_hq", paySkin, {"tiaozhan"}, pay(RECHARGE_SKIN_BUY, 1), noGift, bothGifts},
      {festival, "skin_hq", paySkin, {"lingqu"}, Protocol2112{event, 2, 0, 1}, noGift, bothGifts},
      {events, "seven_day_aim", sevenHapply, {"zuanshi"}, Protocol2107{event, 1},
       {.sevenDays = {{.currentDay = 1}}}, {.sevenDays = {{.currentDay = 1, .tasks = {{1, TaskState::Claimed}}}}}, 40},
      {welfare, "special_sale", specialSale, {"lingqu"}, Protocol2102{event, 4}, sold(1), sold(4)},
  };
  // clang-format on
}

// Lines that cost nothing. Some pages appear here and in Purchases with the same button, such as
// the month card: the record alone decides whether its press pays or claims.
std::vector<Case> Claims() {
  using namespace ActivityType;
  const auto task = [](int64_t state) { return std::vector<ServerTask>{{.taskId = 1, .state = state}}; };
  // The end lies far ahead, so the card cannot run out during a test, and the flag alone tells the
  // two records apart.
  const auto card = [](bool isClaimed) { return MonthCardDetail{.detail = {{5, true, 1'000'000h, isClaimed}}}; };
  // clang-format off
  return {
      {welfare, "battle_pass", battlePass, {"item", {.at = "prop_anim1"}}, Protocol2102{event, 0, 0, true},
       {.battlePass = BattlePassDetail{}}, {.battlePass = {{.freeAwardId = {0}}}}},
      {festival, "battle_pass", battlePass, {"item", {.at = "prop_anim3"}}, Protocol2102{event, 1, 0, true},
       {.battlePass = {{.paid = true}}}, {.battlePass = {{.paid = true, .paidAwardId = {0}}}}},
      {welfare, "monthlycard", monthCard, {"mai"}, Protocol2102{event, 5},
       {.monthCard = card(false)}, {.monthCard = card(true)}},
      {welfare, "growthfund", growth, {"queren"}, Protocol2102{event, 1},
       {.growth = {{.recharge = true}}}, {.growth = {{true, {1}}}}},
      {welfare, "vip", vip, {"lingqu"}, Protocol2102{event},
       {.vip = {{.level = 1}}}, {.vip = {{.level = 1, .todayAward = true}}}},
      {welfare, "accumulate", accumulate, {"queren"}, Protocol2102{event, 1},
       {.accRecharge = AccRechargeDetail{}}, {.accRecharge = {{.claimedId = {1}}}}},
      {festival, "infinite_cheque", cheque, {"chongzhi", {.at = "res_anim1"}}, Protocol2102{event, 1},
       {.infiniteCheque = {{1, false}}}, {.infiniteCheque = {{2, false}}}},
      {welfare, "optional_hero", optionalHero, {"zixuandaoju"}, Protocol2102{event},
       {.dailyOptionHero = {{.progress = 3}}}, {.dailyOptionHero = DailyOptionHeroDetail{}}},
      {festival, "double_surprise", doubleSurprise, {"queren"}, Protocol2102{event, 1},
       {.doubleSurprise = {{.tasks = {{1, {1, 0}}}}}}, {.doubleSurprise = {{.tasks = {{1, {2, 1}}}}}}},
      {welfare, "daily_signin", dailySign, {"qiandao"}, Protocol2106{event, 1},
       {.circleSign = {{.detail = {{.days = {1}}}}}}, {.circleSign = {{.detail = {{.days = {1}, .accId = {1}}}}}}},
      {events, "seven_day_aim", sevenHapply, {"queren", {.row = 0}}, Protocol2102{event, 1},
       {.sevenDays = {{0, 1, task(TaskState::Claimable)}}}, {.sevenDays = {{0, 1, task(TaskState::Claimed)}}}},
      {events, "seven_day_aim", sevenHapply, {"prop"}, Protocol2108{event, 1},
       {.sevenDays = {{.currentDay = 1}}}, {.sevenDays = {{.currentDay = 1, .claimed = {1}}}}},
      {welfare, "seven_day_logon", sevenSign, {"logon", {.id = 1}}, Protocol2102{event, 1},
       {.login = {{1, 1}}}, {.login = {{1, 1, {1}}}}},
      {festival, "login_festival", loginReward, {"queren"}, Protocol2111{event, 1},
       {.accLogin2 = {{task(TaskState::Claimable)}}}, {.accLogin2 = {{task(TaskState::Claimed)}}}},
      {welfare, "bind", ActivityType::bind, {"go"}, Protocol2102{event},
       {.bind = {{.isBind = true}}}, {.bind = {{true, true}}}},
  };
  // clang-format on
}

struct OfferTableGame : PageGame {
  // The base comes first because the tables need a running game, and the page last because it
  // reads the tables and the wallet. In the initialisers line is the parameter, so it can be used
  // before the member of that name is set.
  explicit OfferTableGame(const Case& line)
      : PageGame(line.hub, line.key, {.module_id = line.moduleId, .param2 = "2", .param3 = "page.ani,row.ani"}),
        line(line) {
    GivenTables();
    AddPlayerResource(ResourceType::Diamond, wallet);
    OpenPage(line.before);
  }

  void Press() const { Page().Press(line.finger.button, line.finger.which); }
  /// It takes the request that the press has sent.
  host::small::SentRequest Order() const {
    Press();
    // Exactly one request may wait, and no other kind beside it. REQUIRE ends the test here, since
    // there would be nothing to take in the next step.
    REQUIRE(WaitingRequests() == Numbers{line.exchange.number});
    const host::small::SentRequest sent = TakeRequest(line.exchange.number);
    CHECK(sent.bytes == line.exchange.request);
    return sent;
  }
  // For a payment the reply is not enough: the ticket comes with message 13990, sent by the server
  // on its own. The other replies carry it themselves.
  void Grant(const host::small::SentRequest& sent) const {
    host::small::DeliverReply(sent, line.exchange.reply);
    if (line.exchange.IsPayment()) ServerSends(13990, Message13990{.award = Tickets(1)});
  }
  bool StillSends() const {
    // A page may hide the button instead of turning it off, and both count as not sending.
    // Requests of another kind, such as a fetch by the hub, are not counted.
    if (!demo::FindButtons(Page().Node(), line.finger.button, line.finger.which).empty()) Press();
    return std::ranges::count(WaitingRequests(), line.exchange.number) > 0;
  }
  // One ticket for each grant, and the price for each too: after one purchase at 70 the wallet
  // holds 930. A reward given twice or a price taken on a refusal shows here.
  void CheckGranted(int64_t times) const {
    CHECK(GetItemNum(ticket) == times);
    CHECK(GetPlayerResource(ResourceType::Diamond) == wallet - times * line.diamonds);
  }

  // A reference, so the list of lines must outlive the game. ForEachOffer keeps both in the right
  // order.
  const Case& line;
};

void ForEachOffer(const std::function<void(OfferTableGame&)>& check) {
  std::vector<Case> lines;
  {
    // Building the lines encodes their messages, which needs a game to exist. This one ends with
    // the block, before the first game of a line starts.
    const Game withDescriptors;
    lines = Purchases();
    for (Case& claim : Claims()) lines.push_back(std::move(claim));
  }
  for (const Case& line : lines) {
    INFO(line.key, ": ", line.finger.button, ", request ", line.exchange.number);
    // A new game for each line, so that no tickets, diamonds or waiting requests pass from one
    // offer to the next. INFO names the line when a check fails.
    OfferTableGame game(line);
    check(game);
  }
}

TEST_CASE("a refusal costs nothing and can be tried again; what is granted is paid and given once") {
  ForEachOffer([](OfferTableGame& game) {
    game.Order();
    // After the refusal the button must be free again: the second Order expects the very same
    // request.
    host::small::DeliverRefusal(game.line.exchange.number, 1);
    game.CheckGranted(0);

    const host::small::SentRequest sent = game.Order();
    // While the request is under way a second press must not send another, or the offer could be
    // taken twice. Payments are exempt from this check.
    if (!game.line.exchange.IsPayment()) CHECK_FALSE(game.StillSends());
    game.Grant(sent);
    game.CheckGranted(1);
  });
}

TEST_CASE("what was claimed or is sold out sends nothing, also when the event has ended under its page") {
  ForEachOffer([](OfferTableGame& game) {
    game.Refetch(game.line.after);
    CHECK_FALSE(game.StillSends());
    // The end of the event can make a page draw itself again or drop its record. Two seconds let
    // its clock run, and the taken offer must not come back.
    game.EndEvent();
    game.Refetch(game.line.after);
    Wait(2s);
    CHECK_FALSE(game.StillSends());
  });
}

TEST_CASE("a reply that comes after the tab has changed loses nothing") {
  ForEachOffer([](OfferTableGame& game) {
    constexpr int64_t other = 8, otherKind = 9999;
    // AddRows keeps the module of the page under test. The other event joins the same hub, which
    // gives it a second tab to change to.
    AddRows<ct_activity_module>({{.order = 1, .id = otherKind, .ui_type = "other"}});
    game.Announce({.activity_id = other, .type = FunctionOfHub(game.hub), .module_id = otherKind});
    game.Refetch(game.line.before);
    const host::small::SentRequest sent = game.Order();

    const Seen hub(game.hub);
    // The new event has the last tab. Its own fetch is answered first, so the hub has fully moved
    // on before the reply for the old page arrives.
    hub.Row(hub.RowCount("slider_tag") - 1, "slider_tag").Press("yeqian");
    CHECK(Answer<Protocol2101>({.activities = {{.activityId = other}}}).activityId == other);
    game.Grant(sent);
    Wait(2s);
    game.CheckGranted(1);
    // The late reply must give the ticket but draw nothing: the node of the page that was left
    // stays empty.
    CHECK(hub.Node("activity_res_anim/" + game.key).getChildren().empty());
  });
}

TEST_CASE("a page to which the player has come back before a late reply offers nothing that this has brought") {
  ForEachOffer([](OfferTableGame& game) {
    const host::small::SentRequest sent = game.Order();
    // The request has run out of time and its window is closed, so the reply meets a new page that
    // never sent it. That page was opened with the old record and still offers what the reply has
    // just brought.
    Wait(requestTimeout);
    CloseWindow(game.hub);
    game.OpenPage(game.line.before);
    game.Grant(sent);
    Wait(2s);
    // The reward window may lie over the page and is closed first. Then the hub's fetches are
    // answered until none is left, since one answer can lead to another.
    if (IsWindowShow(WindowId::CustomReward)) PressBackKey();
    while (!WaitingRequests().empty()) game.AnswerHub(game.line.after);
    CHECK_FALSE(game.StillSends());
    game.CheckGranted(1);
  });
}

TEST_CASE("each page words the time that its event has left") {
  struct Clock {
    WindowId hub;
    std::string key, label, text;
  };
  // The event ends within the hour, and one second has gone when the label is read. The pages put
  // the same time in different words, and two of them spell out the units.
  const std::string left = "00:59:59", usual = "loc_7days_countdown" + left;
  const std::string inUnits = "loc_activity_loop_countdown(59loc_minute59loc_second)";
  // The first element names its type so that the compiler can deduce the list; the others can then
  // do without.
  for (const Clock& clock :
       {Clock{welfare, "battle_pass", "battle_pass/time_label", inUnits},
        {welfare, "accumulate", "time_label_accumulate", "loc_countdown" + left},
        {welfare, "special_sale", "time_label_special_sale", "loc_instance_reward_reset_countdown" + left},
        {welfare, "free_buy", "time_label_free_buy", "loc_activity_loop_countdown(" + left + ")"},
        {welfare, "double_surprise", "double_surprise_time", usual},
        {festival, "giftpack", "giftpack_time", inUnits},
        {festival, "login_festival", "login_festival_time", usual},
        {festival, "gather_blessing", "gather_blessing_time", usual},
        {events, "seven_day_aim", "time_label_7day", usual},
        {events, "glory_general", "time_label_glory", usual}}) {
    CAPTURE(clock.key);
    // All lines use the same module_id, so the page is found by its key and the wording depends on
    // the page, not on the kind of event.
    const PageGame game(clock.hub, clock.key, {.module_id = 1, .param3 = "page.ani,row.ani"});
    CHECK(game.OpenPage().Text(clock.label) == clock.text);
  }
}

}  // namespace
}  // namespace game
