/*
 * Puts prices to CheckResourceEnough, which goes on at once, refuses with a toast, offers diamonds
 * or opens the dialog. There items cover the lack, singly by request 3301 or as chosen by 3303, or
 * diamonds do. Pay notes the diamonds passed on, so an empty `paid` means that the operation has
 * not gone on, and a 0 that it needed none. Tests change `player` between opening and press or
 * reply, since the dialog must reckon with the present stock. The host opens the same dialog with
 * an order and is answered by events.
 */
#include "shared/dialogs/shortage.h"
#include "host/event_classes.h"
#include "host/small/commands.h"
#include "protocol/module_33_bag.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "shared/icons/cost_text.h"
#include "tables/ct_battle_config.h"
#include "tables/ct_item.h"
#include "tables/ct_jump.h"
#include "tables/ct_prop.h"
#include "tests/support/screens.h"

namespace game {
namespace {

using enum ZULResourceType;
using host::small::player;
using ResourceIcon::Diamond, ResourceIcon::Gold, ResourceIcon::Iron, ResourceIcon::Wood;
using Counts = std::map<int64_t, int64_t>;
constexpr WindowId dialog = WindowId::ResourceNotEnough;
constexpr int64_t gold1000 = 501, gold5000 = 502, iron100 = 503, ticket = 504;

struct Shortages : Game {
  Shortages() {
    // access, apear_level and recommend run side by side: gold1000 leads to place 1, to place 2,
    // which is recommended, and to place 3, which needs level 9.
    GivenRows<ct_item>({
        {.ID = gold1000,
         .item_effect = Gold,
         .item_para1 = 1000,
         .access = "1|2|3",
         .apear_level = "1|1|9",
         .recommend = "0|1|0",
         .item_rank = 1},
        {.ID = gold5000, .item_effect = Gold, .item_para1 = 5000, .item_rank = 2},
        {.ID = iron100,
         .item_effect = Iron,
         .item_para1 = 100,
         .access = "2|4",
         .apear_level = "1|1",
         .recommend = "0|0"},
        {.ID = ticket},
    });
    // One diamond buys 1000 gold, 100 wood or 10 iron, as the sums in the tests below show.
    GivenRows<ct_battle_config>({{222, "1000"}, {223, "100"}, {224, "100"}, {225, "10"}});
    player.maxGold = player.maxWood = player.maxOil = player.maxIron = 20'000;
  }
  static void Own(const Counts& items) {
    gItemData.items.clear();
    for (const auto& [itemId, count] : items) UpdateOneItem({.itemId = itemId, .count = count});
  }
  void Pay(const std::vector<Amount>& cost) {
    CheckResourceEnough(cost, [this](int64_t diamonds) { paid.push_back(diamonds); });
  }
  static bool WasOfferedDiamonds() { return host::small::commands.Contains("askPlayerWhetherBuyDiamond()"); }
  static void OpenAsHost(const host::event_message_box_resource_not_enough& order) {
    // Goes by the window's number and a host event, past CheckResourceEnough, so `paid` hears
    // nothing of it.
    host::WindowManager::GetCurrentWindowManager().OpenWindow(static_cast<int64_t>(dialog), host::Event::Make(order));
  }
  Numbers paid;  // the diamonds of each time that the operation went on
};

TEST_CASE_FIXTURE(Shortages,
                  "items are chosen from the largest down, with the least left over that the storage holds") {
  // For a lack of 1500, two items of 1000 leave 500 over and go before one of 5000, which serves
  // when they do not suffice. A lack of 7000 takes 5000 + 2 * 1000 exactly. With room for 9999 a
  // second item of 5000 does not fit, so 5000 + 1000 are chosen although they fall short. A room
  // below zero, from a stock beyond the storage, chooses nothing.
  const struct {
    int64_t lack, room;
    Counts owned, chosen;
  } cases[] = {
      {1500, 10'000, {{gold1000, 2}, {gold5000, 1}}, {{gold1000, 2}}},
      {1500, 10'000, {{gold1000, 1}, {gold5000, 1}}, {{gold5000, 1}}},
      {1500, 10'000, {{gold5000, 1}}, {{gold5000, 1}}},
      {1500, 4000, {{gold5000, 1}}, {}},
      {7000, 10'000, {{gold1000, 9}, {gold5000, 9}}, {{gold1000, 2}, {gold5000, 1}}},
      {7000, 9999, {{gold1000, 1}, {gold5000, 9}}, {{gold1000, 1}, {gold5000, 1}}},
      {9000, 2500, {{gold1000, 9}}, {{gold1000, 2}}},
      {9000, -100, {{gold1000, 9}}, {}},
  };
  player.gold = 300;
  for (const auto& each : cases) {
    INFO("lack ", each.lack, ", room ", each.room);
    // Both are measured from the stock of 300: the storage ends at stock + room, the price is
    // stock + lack.
    player.maxGold = player.gold + each.room;
    Own(each.owned);
    CHECK(GetShortage({{Gold, player.gold + each.lack}}).ChosenItems() == each.chosen);
  }
}

TEST_CASE_FIXTURE(Shortages, "a price is paid at once, or a toast says what no dialog could make up for") {
  GivenRows<ct_prop>({{.id = ResourceIcon::Munition, .prop_name = "loc_munition"}});
  player.gold = 100;
  Own({{ticket, 3}});
  // Wood beyond the storage of 20,000 could not be gathered at all and goes before the missing
  // gold. Two entries of one item are added up: 2 + 2 tickets against the 3 he owns.
  const std::pair<std::vector<Amount>, std::string> refusals[] = {
      {{{Gold, 500}, {Wood, 20'001}}, "loc_update_res_over_limited_tips"},
      {{{Gold, 500}, {ticket, 2}, {ticket, 2}}, "loc_hero_reborn_item_not_enough(loc_item_name_504)"},
      {{{ResourceIcon::Contribution, 1}}, "loc_server_guild_manage_msg_20020"},
      {{{ResourceIcon::Munition, 1}}, "loc_maze_power_not_enough_tips(loc_munition)"},
      {{{ResourceIcon::Token, 1}}, "loc_token_pay_not_enough_tips"}};
  for (const auto& [cost, toast] : refusals) {
    Pay(cost);
    CHECK(LastToast() == toast);
  }
  Pay({{ResourceType::Diamond, 1}});
  CHECK(WasOfferedDiamonds());
  CHECK(paid.empty());

  player.maxGold = 50;  // what he has counts, also beyond the storage
  Pay({{Gold, 100}, {ticket, 3}});
  CHECK(paid == Numbers{0});
  CHECK_FALSE(IsWindowShow(dialog));
}

TEST_CASE_FIXTURE(Shortages, "the dialog lists what is missing, and the chosen items of each resource first") {
  player.gold = 500;
  player.wood = 10;
  Own({{gold1000, 1}, {gold5000, 2}, {iron100, 4}});
  // Gold is asked for twice, 3000 + 1000 less the 500 in stock = 3500; wood is just covered and
  // stays out of the list.
  Pay({{Iron, 101}, {Wood, 10}, {Gold, 3000}, {Gold, 1000}});
  const Seen seen(dialog);
  CHECK(seen.Skin() == "prop");
  CHECK(seen.Skin("res_anim") == "res2");
  CHECK(seen.Text("res_anim/res1/number_label") == "3500");
  CHECK(seen.Skin("res_anim/res2") == "iron");
  // Rounded up for each resource by itself: 3500 gold cost 4 and 101 iron cost 11, where the sum
  // of 3.5 and 10.1 would give 14.
  CHECK(seen.Text("diamond_anim/btn_label") == "{T=rich/btn_consume_11_diamond.png}{C=#FFFFFF}15");
  // The first item is the larger gold one, chosen once of 2; the smaller is offered but not
  // chosen. The iron takes 2 of 4 to cover 101.
  const Seen row = seen.Row(0, "slider_prop");
  CHECK(row.Text("item1/amount") == "1/2");
  CHECK(row.Skin("item1") == "effects");
  CHECK(row.Skin("item2") == "reward");
  CHECK(row.Text("item3/amount") == "2/4");
  CHECK_FALSE(row.Shows("item4"));
}

TEST_CASE_FIXTURE(Shortages, "the operation goes on when items have covered all that was missing") {
  Own({{gold1000, 3}, {iron100, 1}});
  Pay({{Gold, 1500}, {Iron, 100}});
  const Seen seen(dialog);
  seen.Row(0, "slider_prop").At("item2").Press("item");
  CHECK(IsScreenBlocked());
  // What the host calls STEEL fills the iron.
  CHECK(Answer<Protocol3301>({.award = Award{.resources = {{STEEL, 100}}}}).itemId == iron100);
  CHECK(seen.Text("res_anim/res2/number_label") == "0");

  seen.Press("shiyong");
  Answer<Protocol3303>();
  CHECK_MESSAGE(GetItemNum(gold1000) == 3, "a reply without an award uses nothing");
  CHECK(paid.empty());

  seen.Press("shiyong");
  // The second press must not send a second request; after one answer none is waiting.
  seen.Press("shiyong");
  auto request = Answer<Protocol3303>({.award = Award{.resources = {{GOLD, 2000}}}});
  CHECK(request.useItems.size() == 1);
  CHECK(request.useItems[gold1000] == 2);
  CHECK(WaitingRequests().empty());
  CHECK(GetItemNum(gold1000) == 1);
  CHECK(player.gold == 2000);
  CHECK(paid == Numbers{0});
  CHECK_FALSE(IsWindowShow(dialog));
}

TEST_CASE_FIXTURE(Shortages, "when another part of the price has run short meanwhile, the dialog asks for that") {
  player.wood = 100;
  Own({{gold1000, 1}});
  Pay({{Gold, 1000}, {Wood, 100}});
  Seen(dialog).Press("shiyong");
  // The gold arrives as hoped, but the whole price is checked again before the operation goes on,
  // and 99 wood no longer do.
  player.wood = 99;
  Answer<Protocol3303>({.award = Award{.resources = {{GOLD, 1000}}}});
  CHECK(Seen(dialog).Skin("res_anim/res1") == "wood");
  CHECK(paid.empty());
}

TEST_CASE_FIXTURE(Shortages, "a shortage that has grown meanwhile is shown before diamonds pay it") {
  player.diamond = 100;
  player.wood = 400;
  player.gold = 1000;
  Pay({{Gold, 1000}, {Wood, 1000}});
  player.wood = 300;  // the reply to an earlier purchase has come
  player.gold = 0;
  // The button still says 6, for 600 wood. Now 700 wood cost 7 and 1000 gold 1, so this press
  // shows the 8 and the next one pays.
  Seen(dialog).Press("zuanshi");
  CHECK(paid.empty());
  CHECK(Seen(dialog).Text("diamond_anim/btn_label").ends_with("8"));
  Seen(dialog).Press("zuanshi");
  CHECK(paid == Numbers{8});
}

TEST_CASE_FIXTURE(Shortages, "items that were used for a dialog that has gone are counted, and resume nothing") {
  Own({{gold1000, 1}});
  Pay({{Gold, 1000}});
  Seen(dialog).Press("shiyong");
  SUBCASE("closed") { PressBackKey(); }
  // The stock would then cover this price too, but the reply belongs to the dialog before.
  SUBCASE("opened for another price") { Pay({{Gold, 900}}); }
  Answer<Protocol3303>({.award = Award{.resources = {{GOLD, 1000}}}});
  CHECK(player.gold == 1000);
  CHECK(GetItemNum(gold1000) == 0);
  CHECK(paid.empty());
}

TEST_CASE_FIXTURE(Shortages,
                  "an item that would overfill the storage is not chosen, and is used only after a question") {
  // Room for 4000 is left, so the item of 5000 would spill 1000, the number in the question.
  player.gold = 16'000;
  Own({{gold5000, 1}});
  Pay({{Gold, 17'000}});
  const Seen seen(dialog);
  CHECK(seen.Skin("use_anim") == "grey_xc1");
  seen.Press("shiyong");
  // Refused first: the check at the head of the second round finds that nothing was sent.
  for (const char* answer : {"quxiao", "confirm"}) {
    CHECK(WaitingRequests().empty());
    seen.Press("item");
    CHECK(Seen(WindowId::ConfirmDialog).Says("loc_res_limited(1000)"));
    Seen(WindowId::ConfirmDialog).Press(answer);
  }
  CHECK(WaitingRequests() == Numbers{3301});
}

TEST_CASE_FIXTURE(Shortages,
                  "diamonds buy the rest if there are enough beside those of the price; the dialog takes none") {
  player.wood = 400;
  // 600 wood cost 6 and the price itself takes 10, so 15 are one too few.
  player.diamond = 15;
  Pay({{Wood, 1000}, {Diamond, 10}});
  Seen(dialog).Press("zuanshi");
  CHECK(WasOfferedDiamonds());
  CHECK(paid.empty());

  player.diamond = 16;
  Seen(dialog).Press("zuanshi");
  CHECK(paid == Numbers{6});
  CHECK(player.diamond == 16);
  CHECK_FALSE(IsWindowShow(dialog));
}

TEST_CASE_FIXTURE(Shortages, "without items the dialog leads to the places that the player's level allows, each once") {
  GivenRows<ct_jump>({{.id = 1, .name = "mine"},
                      {.id = 2, .name = "battle"},
                      {.id = 4,
                       .function_id = -1,
                       .activity_id = -1,
                       .scene_id = -1,
                       .ui_id = static_cast<int64_t>(WindowId::HeroList),
                       .ui_para = "0,1",
                       .name = "shop"}});
  StandInFor(WindowId::HeroList);
  // Gold leads to places 1 and 2, iron to 2 and 4, and wood has no item. Place 2 appears once, and
  // is recommended because gold's list says so.
  Pay({{Gold, 1}, {Wood, 1}, {Iron, 1}});
  const Seen seen(dialog);
  CHECK(seen.Skin() == "jump");
  std::string places;
  for (int64_t number = 0; number < seen.RowCount("slider_jump"); ++number) {
    const Seen row = seen.Row(number, "slider_jump");
    places += row.Text("name_label") + (row.Shows("praise_anim") ? "! " : " ");
  }
  CHECK(places == "mine battle! shop ");

  seen.Row(2, "slider_jump").Press("qianwang");
  CHECK(IsWindowShow(WindowId::HeroList));
  CHECK_FALSE(IsWindowShow(dialog));
  CHECK(CountEvents(EVENT_TYPE::e_event_type_resource_not_enough_close) == 1);
  CHECK(paid.empty());
}

TEST_CASE_FIXTURE(Shortages, "the host gets its order back in the event of its kind") {
  using enum host::EVENT_TYPE;
  player.diamond = 1;
  const auto payFor = [](EventId event) {
    // One wood costs a whole diamond, rounded up, and that is all he has.
    OpenAsHost({.costWood = 1, .eventId = event.number, .buildingId = 7, .soldierID = 101});
    Seen(dialog).Press("zuanshi");
    return event.number;
  };
  int64_t operation = payFor(e_event_building_message_back_use_diamond_to_upgrade);
  const auto building = LastEvent<host::event_building_message_back>().value();
  CHECK(Numbers{building.operationId, building.buildingId} == Numbers{operation, 7});

  operation = payFor(e_event_army_upgrade_message_back_use_diamond_buy_resource_to_upgrade);
  const auto research = LastEvent<host::event_army_technology_message_back>().value();
  CHECK(Numbers{research.operationID, research.soldierID} == Numbers{operation, 101});

  operation = payFor(e_event_soldier_message_back_use_diamond_to_train);
  const auto training = LastEvent<host::event_soldier_message_back>().value();
  CHECK(Numbers{training.operationId, training.buildingId, training.soldierModelId} == Numbers{operation, 7, 101});

  payFor(EventId(4711));
  CHECK(CountEvents(EventId(4711)) == 1);
}

TEST_CASE_FIXTURE(Shortages, "covered by items, the host's dialog closes only if it has an event for that") {
  for (const int32_t useItemEventId : {0, 4711}) {
    // The last round has left 1000 gold, with which nothing would be missing.
    player.gold = 0;
    Own({{gold1000, 1}});
    OpenAsHost({.costGold = 1000, .useItemEventId = useItemEventId});
    Seen(dialog).Press("shiyong");
    Answer<Protocol3303>({.award = Award{.resources = {{GOLD, 1000}}}});
    CHECK(IsWindowShow(dialog) == (useItemEventId == 0));
  }
  CHECK(CountEvents(EventId(4711)) == 1);
}

TEST_CASE_FIXTURE(Shortages, "only the close button takes back the building that was being placed") {
  const EventId cancel = host::event_cancel_create_building::event;
  OpenAsHost({.costWood = 1, .cancelEventId = cancel.number, .buildingId = 7});
  TouchOutside();
  // Neither a touch outside nor an order with another cancelEventId may push the event that
  // cancels a building.
  OpenAsHost({.costWood = 1, .cancelEventId = 4711, .buildingId = 8});
  Seen(dialog).Press("guanbi");
  CHECK(CountEvents(cancel) == 0);
  OpenAsHost({.costWood = 1, .cancelEventId = cancel.number, .buildingId = 9});
  Seen(dialog).Press("guanbi");
  CHECK(LastEvent<host::event_cancel_create_building>().value().m_lBuildingId == 9);
  CHECK_FALSE(IsWindowShow(dialog));
}

}  // namespace
}  // namespace game
