/*
 * Delivers the server's unasked messages and checks what they leave in the player, bag, city and
 * resource records, and which windows, toasts and events follow. Most cases send one message in
 * several forms: with its fields, without them, and with an error code. Message 11100 opens a
 * login and the summary 11101 completes it, so several cases send them in this order. The last
 * ones cover refusals and numbers outside the valid range.
 */
#include "host/small/platform.h"
#include "host/small/world/city.h"
#include "protocol/module_12_building.h"
#include "protocol/module_13_technology.h"
#include "protocol/module_29_chat.h"
#include "protocol/module_33_bag.h"
#include "protocol/module_99_debug.h"
#include "records/player/data_commander.h"
#include "records/player/data_cosmetic.h"
#include "records/player/data_guide.h"
#include "records/player/data_hero_camp.h"
#include "records/player/data_item.h"
#include "records/player/data_player.h"
#include "records/player/data_player_profile.h"
#include "records/player/data_resource.h"
#include "records/player/data_visit.h"
#include "records/player/window_1002_addiction.h"
#include "records/player/window_948_update_player_fight.h"
#include "tables/ct_broadcast.h"
#include "tables/ct_country_model.h"
#include "tables/ct_new_army.h"
#include "tests/support/screens.h"

namespace game {
namespace {

using host::small::city;
using host::small::player;
// The item that costs, awards and collected pieces are paid in throughout these cases.
constexpr int64_t part = 501;

// The summary fills several records, which are read back through their own queries.
TEST_CASE_FIXTURE(Game, "the summary tells who the player is, and the defaults stand for what it leaves out") {
  const PlayerInfo info{.headIcon = CosmeticRecord{102},
                        .headFrame = CosmeticRecord{10001, 77s},
                        .power = 500,
                        .curSkins = PlayerSkins{{{1}, {10002, 88s}}},
                        .zoneId = 7,
                        .historyMaxTier = 4,
                        .ammo = 30,
                        .tokenCoin = 40};
  ServerSends(11101, Message11101{.playerInfo = info});
  // With an error code the message must be ignored. If it were read, its missing fields would put
  // the defaults in place of what was just stored.
  ServerSends(11101, Message11101{}, /*code=*/1);
  const PlayerSummary own = GetOwnSummary();
  CHECK(own.playerId == playerId);
  CHECK(own.power == 500);
  CHECK(own.serverId == 7);
  CHECK(own.headIcon->cfgId == 102);
  CHECK(own.headFrame == info.headFrame);
  CHECK(GetWornSkin(*own.curSkins, CosmeticKind::CastleSkin) == CosmeticRecord{10002, 88s});
  // The summary names no march skin, so the default stands in.
  CHECK(GetWornSkin(*own.curSkins, CosmeticKind::MarchSkin) == CosmeticRecord{defaultSkinId});
  CHECK(gPlayerData.historyMaxTier == 4);
  CHECK(GetPlayerResource(ResourceType::Munition) == 30);
  CHECK(GetPlayerResource(ResourceType::Token) == 40);
  CHECK(host::small::crashReport.userId == "1001");

  // The same empty message with a good code does reset what is worn to the defaults.
  ServerSends(11101, Message11101{});
  CHECK(gCosmeticData.useHead == CosmeticRecord{defaultHeadId});
  CHECK(gCosmeticData.useFrame == CosmeticRecord{defaultSkinId});
  CHECK(gCosmeticData.useCastleSkin == CosmeticRecord{defaultSkinId});
}

// The players are compared by id when the summary arrives, so the id has to change between the two
// messages. The empty subcase is the plain reconnection.
TEST_CASE_FIXTURE(Game, "commanders, a guide and a visit outlast a reconnection, but not the login of another player") {
  UpdateCommanders({{.heroId = 3}});
  GuideToBuildingMenu(/*objectId=*/8, /*operation=*/1);
  gVisitData.owner.emplace();

  bool isSamePlayer = true;
  SUBCASE("the same player") {}
  SUBCASE("another player") { isSamePlayer = false; }
  ServerSends(11100, Message11100{});
  if (!isSamePlayer) player.id = playerId + 1;
  ServerSends(11101, Message11101{});
  CHECK((GetCommander(3) != nullptr) == isSamePlayer);
  CHECK(gUnforcedGuideData.isInUnforcedGuide == isSamePlayer);
  CHECK(gVisitData.owner.has_value() == isSamePlayer);
}

// The first power has nothing to be compared with, so no window opens. The second shows the old
// 900 and the difference 700 - 900 = -200.
TEST_CASE_FIXTURE(Game, "a change of power is shown once the old power is known") {
  StandInFor(WindowId::UpdatePlayerFight);
  ServerSends(11181, Message11181{.power = 900});
  CHECK_FALSE(IsWindowShow(WindowId::UpdatePlayerFight));

  ServerSends(11181, Message11181{.power = 700});
  CHECK(ParamsOf<UpdatePlayerFightParams>().oldFight == 900);
  CHECK(ParamsOf<UpdatePlayerFightParams>().changeFight == -200);

  // Neither a message with an error code nor one without a power may count. The peak of 900
  // outlasts the fall to 700, and the events stay at two.
  ServerSends(11181, Message11181{.power = 5000}, /*code=*/1);
  ServerSends(11181, Message11181{});
  CHECK(gPlayerData.power == 700);
  CHECK(gPlayerData.maxPower == 900);
  CHECK(CountEvents(EVENT_TYPE::e_event_type_combat_update_push) == 2);
}

// Each value is 100 plus its type, so a number in the wrong counter gives itself away. Type 5 is
// sent too, and its 105 may not turn up in any of the six.
TEST_CASE_FIXTURE(Game, "the server's numbers of resources reach the right counters") {
  for (const int64_t type : {0, 3, 4, 5, 12, 13, 21})
    ServerSends(21186, Message21186{.type = type, .value = 100 + type});
  CHECK(std::vector{player.gold, player.iron, player.diamond, gResourceData.munitionNum, gResourceData.tokenCoin,
                    player.badge} == Numbers{100, 103, 104, 112, 113, 121});
}

// Message 23361 sets counts and 23362 adds to them: 5 + 2 = 7. Item 502 is set to 1 and then to 0
// in one message, so the entries must be applied in order. Only the collected part gets a toast.
TEST_CASE_FIXTURE(Game, "messages change the bag, and collected items are announced") {
  ServerSends(23361, Message23361{{{part, 5}, {502, 1}, {502, 0}}});
  ServerSends(23362, Message23362{.items = {{part, 2}}, .resources = {{ZULResourceType::WOOD, 9}}});
  ServerSends(23360, Message23360{AllianceItemRecord{.id = 1}});
  CHECK(GetItemNum(part) == 7);
  CHECK(GetItemNum(502) == 0);
  CHECK(player.wood == 9);
  CHECK(gItemData.corpsItems.size() == 1);
  CHECK(host::small::toasts.Texts() == Texts{"loc_collect_item_get_tips(2,loc_item_name_501)"});

  // This message carries no list; it makes the client ask for the cosmetics again.
  ServerSends(11180, Message11180{});
  CHECK(WaitingRequests() == Numbers{1115});
}

// The power of 500 is there to be lost: it must survive both the empty messages and the bytes that
// cannot be parsed.
TEST_CASE_FIXTURE(Game, "messages without their fields change nothing, and unreadable ones neither") {
  ServerSends(11101, Message11101{.playerInfo = PlayerInfo{.power = 500}});
  ForgetEvents();
  ServerSends(23360, Message23360{});
  ServerSends(23361, Message23361{});
  ServerSends(11206, Message11206{});
  ServerSends(11301, Message11301{});
  ServerSends(11330, Message11330{});
  ServerSends(19991, Message19991{});
  CHECK(gItemData.corpsItems.empty());
  CHECK(city.technologies.empty());
  CHECK(EventsAmong({EVENT_TYPE::e_event_type_items_updated, EVENT_TYPE::e_event_attack_barracks_full_ok}).empty());

  host::small::DeliverMessage(11101, "\xff\xff");
  // The unreadable message has to be reported as an error, not dropped in silence; taking the
  // errors also collects the expected one.
  CHECK_FALSE(TakeErrors().empty());
  CHECK(gPlayerData.power == 500);
}

// Starting and cancelling name the present level, finishing at once the level already reached.
// Rows run on from 601 for level 1, so at level 2 a start pays row 603, 100 - 30 = 70, an
// immediate one row 602, 100 - 20 = 80, and a cancelled one gets 30 back.
TEST_CASE_FIXTURE(Game, "a research pays the items of the level that it reaches, and a cancelled one returns them") {
  using enum TechnologyOptType;
  GivenRows<ct_country_model>({{.id = 60, .type = 1, .usa_data_id = 601}});
  GivenRows<ct_new_army>({{.id = 601}, {.id = 602, .cost_item = "501,20"}, {.id = 603, .cost_item = "501,30"}});
  const struct {
    int64_t type, level;
    TechnologyOptType operation;
    int64_t left;
  } cases[] = {{3, 2, TECHNOLOGY_LEVEL_UP_START, 70},   {3, 2, TECHNOLOGY_LEVEL_UP_IMMEDIATELY, 80},
               {3, 2, TECHNOLOGY_LEVEL_UP_CANCEL, 130}, {3, 2, TechnologyOptType_NONE, 100},
               {2, 2, TECHNOLOGY_LEVEL_UP_START, 100},  {3, 0, TECHNOLOGY_LEVEL_UP_START, 100},
               {3, 3, TECHNOLOGY_LEVEL_UP_START, 100}};
  for (const auto& each : cases) {
    INFO("case ", &each - cases);
    // Sets the count back to 100, as the cases must not add up.
    UpdatePlayerItems({{.itemId = part, .count = 100}}, {});
    ServerSends(11301,
                Message11301{ZULTechnology{.modelId = 60, .level = each.level, .type = each.type}, each.operation});
    CHECK(GetItemNum(part) == each.left);
  }
}

// Mines share their model id with a technology, whose level 4 goes to both of them, even the one
// without a level. Building 2 is of another model and keeps 1.
TEST_CASE_FIXTURE(Game, "the city learns of new weapons, of the level of its mines and of filled barracks") {
  constexpr int64_t mine = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Landmine;
  city.buildings = {{.id = 1, .modelId = mine, .level = 1}, {.id = 2, .level = 1}, {.id = 3, .modelId = mine}};
  ServerSends(11301, Message11301{ZULTechnology{.modelId = mine, .level = 4}});
  CHECK(std::vector{city.Building(1)->level, city.Building(2)->level, city.Building(3)->level} == Numbers{4, 1, 4});

  ServerSends(11330, Message11330{ZULTechnology{.modelId = 70, .level = 1}});
  CHECK(city.Technology(70));
  ServerSends(11206, Message11206{{city.buildings[1]}});
  CHECK(CountEvents(EVENT_TYPE::e_event_attack_barracks_full_ok) == 1);
}

// The queue is filled to its 100 places first, 36 important texts ahead of 64 common ones, so that
// the next text has to push one out.
TEST_CASE_FIXTURE(Game, "the marquee puts important texts first, and makes room only at the cost of others") {
  constexpr int64_t important = 1, common = 2, eventReward = 11;
  GivenRows<ct_broadcast>({{.id = important, .type = 1}, {.id = common, .type = 3}, {.id = eventReward, .type = 2}});
  const auto& queue = gPlayerData.hoserRaceLamp;
  const auto send = [](int64_t broadId, int count) {
    for (int number = 0; number < count; ++number)
      ServerSends(22970, Message22970{broadId, {PlayerText(std::to_string(number))}});
  };
  send(common, 64);
  send(important, 36);
  CHECK(CountEvents(EVENT_TYPE::e_event_activity_reward_update) == 0);
  send(eventReward, 1);
  // The event's text goes behind the 36 important ones at index 36. The oldest common text, "0",
  // made room, so "1" follows.
  REQUIRE(queue.size() == 100);
  CHECK(queue[35].broadId == important);
  CHECK(queue[36].broadId == eventReward);
  CHECK(queue[37].param == std::vector<PlayerText>{"1"});
  CHECK(CountEvents(EVENT_TYPE::e_event_type_horse_race_lamp_refresh) == 101);
  CHECK(CountEvents(EVENT_TYPE::e_event_activity_reward_update) == 1);

  send(999, 1);
  CHECK_MESSAGE(queue.size() == 100, "a text that the table lacks neither enters nor pushes one out");
  // The queue holds 36 important texts and 64 others. The first 64 new ones push those out; the
  // last finds only important texts, none of which may go, and the queue grows to 101.
  send(important, 65);
  CHECK(queue.size() == 101);
  // A login empties the queue, so texts from before it are not shown.
  ServerSends(11100, Message11100{});
  CHECK(queue.empty());
}

// The amount of the first resource is booked as diamonds although its type is GOLD. The second
// entry is not added, or there would be 65, and the item in the award is not put into the bag by
// this message.
TEST_CASE_FIXTURE(Game, "a delivered purchase frees the screen and gives diamonds, whatever its code and type") {
  host::GlobleFunc::AddWindowLoding();  // as the store does
  const Award award{.items = {{part, 1}}, .resources = {{ZULResourceType::GOLD, 60}, {ZULResourceType::DIAMOND, 5}}};
  // The error code must not stop the handling here, as the block on the screen would otherwise
  // stay.
  ServerSends(19991, Message19991{award}, /*code=*/1);
  CHECK_FALSE(IsScreenBlocked());
  CHECK(player.diamond == 60);
  CHECK(player.gold == 0);
  CHECK(GetItemNum(part) == 0);
}

// An error code keeps the notice shut; a good one opens it and hands the warning on to the window.
TEST_CASE_FIXTURE(Game, "the limit of play time opens its notice") {
  StandInFor(WindowId::Addiction);
  ServerSends(21182, Message21182{}, /*code=*/1);
  CHECK_FALSE(IsWindowShow(WindowId::Addiction));
  ServerSends(21182, Message21182{.warning = true});
  CHECK(ParamsOf<AddictionParams>().warning);
}

// The list is compared in order: the refusal of 3448 comes first with the general event, that of
// 3501 second with the one for draws.
TEST_CASE_FIXTURE(Game, "a refused draw has an event of its own, and any other refusal names its request") {
  const Events events = {EVENT_TYPE::e_event_type_request_msg_error, EVENT_TYPE::e_event_type_hero_recruit_error};
  host::small::DeliverRefusal(3448, 1);
  host::small::DeliverRefusal(3501, 1);
  CHECK(EventsAmong(events) == events);
}

// An amount of -5 is stored as 0, and 3 - 4 also ends at 0.
TEST_CASE_FIXTURE(Game, "no number of the server's takes a count below 0, or past the largest and round to 0") {
  ServerSends(11101, Message11101{.playerInfo = PlayerInfo{.ammo = -5, .tokenCoin = 3}});
  AddPlayerResource(ResourceType::Token, -4);
  CHECK(gResourceData.munitionNum == 0);
  CHECK(gResourceData.tokenCoin == 0);

  ModifyItemNum(part, 25);
  // Adding this to 25 would overflow a 64-bit number, so the sum has to be capped before it can
  // wrap.
  ServerSends(23362, Message23362{.items = {{part, INT64_MAX}}});
  CHECK(GetItemNum(part) == codec::largestQuantity);
}

}  // namespace
}  // namespace game
