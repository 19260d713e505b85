/*
 * Amounts reach the player under two numberings, resources and icons, which differ for diamonds: 5
 * as a resource, 11 as an icon. The tests set, add, read and spend through both and compare the
 * results with the counters themselves, some of which live in the host's player and some in
 * gResourceData. Additions also have to announce a flying icon, and spending has to announce items
 * once. The rest covers conversions: shortfalls into diamonds and server types into resources.
 */
#include "records/player/data_resource.h"
#include "host/event_classes.h"
#include "host/node.h"
#include "host/scene_game.h"
#include "host/small/world/scenes.h"
#include "records/player/data_item.h"
#include "tables/ct_battle_config.h"
#include "tests/support/game.h"

namespace game {
namespace {

using host::small::player;
constexpr int64_t ticket = 101, chest = 102;

// The counter is a reference, so a test sees the live value and can write to it even through a
// const element of the list.
struct Numbers {
  int64_t resource, icon;
  int64_t& counter;
};
/// All but contribution, which only the shops count.
std::vector<Numbers> CountedResources() {
  return {{1, 1, player.gold},
          {2, 2, player.wood},
          {3, 3, player.oil},
          {4, 4, player.iron},
          {5, 11, player.diamond},
          {12, 12, gResourceData.munitionNum},
          {13, 13, gResourceData.tokenCoin},
          {21, 21, player.badge}};
}

TEST_CASE_FIXTURE(Game, "each resource is set, added to and read where it is kept") {
  for (const auto& [resource, icon, counter] : CountedResources()) {
    CAPTURE(resource);
    ForgetEvents();
    // The amount differs for each icon, so a value written to the wrong counter is noticed: gold
    // ends at 1501, diamonds at 1511.
    SetPlayerResource(resource, 1000 + icon);
    CHECK(CountEvents(host::EVENT_TYPE::e_event_ctype_refresh_maincity_ui) == 1);
    AddPlayerResource(resource, 500);
    CHECK(LastEvent<host::event_fly_resource_item>()->m_resourceType == icon);
    CHECK(LastEvent<host::event_fly_resource_item>()->m_resourceNum == 500);

    CHECK(counter == 1500 + icon);
    CHECK(GetHeldNum(icon) == counter);
    // Medals are set and added like the rest, but can be read only by icon through GetHeldNum;
    // asked for as a resource they give 0.
    CHECK(GetPlayerResource(resource) == (resource == ResourceType::Medal ? 0 : counter));
  }
}

TEST_CASE_FIXTURE(Game, "the icon of diamonds sets them, but neither reads nor adds them; prices take both numbers") {
  SetPlayerResource(ResourceIcon::Diamond, 40);
  AddPlayerResource(ResourceIcon::Diamond, 1);
  CHECK(player.diamond == 40);
  CHECK(GetPlayerResource(ResourceIcon::Diamond) == 0);

  // Both ids lead to the same counter, so the two payments of 15 take it from 40 to 25 and then to
  // 10. The limits are computed from the current value in each pass.
  for (const int64_t id : {ResourceIcon::Diamond, ResourceType::Diamond}) {
    CHECK(HasEnough({id, player.diamond}));
    CHECK_FALSE(HasEnough({id, player.diamond + 1}));
    SpendPrice({{id, 15}});
  }
  CHECK(player.diamond == 10);
  CHECK(CountEvents(EVENT_TYPE::e_event_resource_diamond_reduce) == 2);
}

TEST_CASE_FIXTURE(Game, "contribution flies to its counter, but only the shops count it") {
  // Written directly, because neither call below changes it: the 7 has to survive both, while the
  // icon still flies.
  gResourceData.contributionNum = 7;
  SetPlayerResource(ResourceType::Contribution, 99);
  AddPlayerResource(ResourceType::Contribution, 10);

  CHECK(LastEvent<host::event_fly_resource_item>()->m_resourceType == ResourceIcon::Contribution);
  CHECK(GetHeldNum(ResourceIcon::Contribution) == 7);
  CHECK(GetPlayerResource(ResourceType::Contribution) == 0);
}

TEST_CASE_FIXTURE(Game, "icons fly from the middle of the screen, which in the city is a point of its map") {
  const host::Size screen = host::engine::Screen::visibleSize();
  const host::Point middle{screen.width / 2, screen.height / 2};

  AddPlayerResource(ResourceType::Gold, 1);
  auto flight = *LastEvent<host::event_fly_resource_item>();
  CHECK(flight.m_bFlyAtScene);
  // In the city the point is converted for the scene and flagged by m_bFlyAtScene. On the world
  // map below the middle of the screen is used as it is, so point and flag have to change
  // together.
  CHECK(flight.m_StartPoint == host::SceneManager::GetCurScene()->GetGame()->WorldToRenderPosition(middle));

  host::small::EnterScene(host::SCENE_TYPE::SCENE_WORLD_MAP);
  AddPlayerResource(ResourceType::Gold, 1);
  flight = *LastEvent<host::event_fly_resource_item>();
  CHECK_FALSE(flight.m_bFlyAtScene);
  CHECK(flight.m_StartPoint == middle);
}

TEST_CASE_FIXTURE(Game, "only the base resources have a storage") {
  player.maxGold = 10, player.maxWood = 20, player.maxOil = 30, player.maxIron = 40;
  for (int64_t resource = 1; resource <= 4; ++resource) CHECK(GetPlayerMaxResource(resource) == resource * 10);
  CHECK(GetPlayerMaxResource(ResourceType::Diamond) == 9'999'999'999);
}

TEST_CASE_FIXTURE(Game, "a price takes what is there of each resource and never more; medals stay") {
  auto resources = CountedResources();
  // Contribution is missing from the shared list because setting and adding do not count it, but a
  // price does take it.
  resources.push_back({6, 6, gResourceData.contributionNum});
  for (const auto& [resource, icon, counter] : resources) {
    CAPTURE(resource);
    const bool isSpent = resource != ResourceType::Medal;
    counter = 100;
    // A negative amount in a price must not give anything back: 100 becomes 70, not 75. The 71
    // asked for next is one more than is left and ends at 0 instead of -1.
    SpendPrice({{icon, 30}, {icon, -5}});
    CHECK(counter == (isSpent ? 70 : 100));
    SpendPrice({{icon, 71}});
    CHECK(counter == (isSpent ? 0 : 100));
  }
  // Prices made only of resources must not announce a change of items.
  CHECK(CountEvents(EVENT_TYPE::e_event_type_items_updated) == 0);
}

TEST_CASE_FIXTURE(Game, "the items of a price are announced once") {
  UpdatePlayerItems({{.itemId = ticket, .count = 5}, {.itemId = chest, .count = 1}}, {});
  // The chest is short by two and simply drops to 0. Two kinds of item and some gold still make
  // one announcement, not one for each entry.
  SpendPrice({{ticket, 2}, {chest, 3}, {ResourceIcon::Gold, 1}});

  CHECK(GetHeldNum(ticket) == 3);
  CHECK(GetHeldNum(chest) == 0);
  CHECK(CountEvents(EVENT_TYPE::e_event_type_items_updated) == 1);
}

TEST_CASE_FIXTURE(Game, "a shortfall costs a diamond for each started lot of the resource") {
  // The four rows hold the lot sizes of gold, wood, oil and iron in this order. Lots are rounded
  // up: 1001 gold at 1000 a lot costs 2 diamonds, 101 iron at 50 costs 3. Lacking nothing, or less
  // than nothing, costs 0.
  GivenRows<ct_battle_config>({{222, "1000"}, {223, "300"}, {224, "0"}, {225, "50"}});
  struct Case {
    int64_t resource, lacking, diamonds;
  };
  for (const Case& each :
       {Case{1, 1, 1}, {1, 1000, 1}, {1, 1001, 2}, {2, 301, 2}, {4, 101, 3}, {2, 0, 0}, {2, -9, 0}}) {
    CAPTURE(each.lacking);
    CHECK(CalcResourceCostDiamond(each.resource, each.lacking) == each.diamonds);
  }

  // A rate of 0 would mean a division by zero, and diamonds have no rate. Both calls throw and
  // also leave an error, which TakeErrors collects.
  CHECK_THROWS(CalcResourceCostDiamond(ResourceType::Oil, 1));  // its rate is 0
  CHECK_THROWS(CalcResourceCostDiamond(ResourceType::Diamond, 1));
  CHECK(TakeErrors().size() == 2);
}

TEST_CASE("the server's types become resources and icons") {
  struct Case {
    ZULResourceType type;
    std::optional<int64_t> resource;
    int64_t icon;
  };
  using enum ZULResourceType;
  // Server types have a numbering of their own. The plain 5 equals the game's number for diamonds
  // but not the server's, so it gives no resource and falls back to icon 1.
  const Case cases[] = {{GOLD, 1, 1},
                        {WOOD, 2, 2},
                        {OIL, 3, 3},
                        {STEEL, 4, 4},
                        {DIAMOND, 5, 11},
                        {CONTRIBUTE, 6, 6},
                        {TOKEN, 13, 13},
                        {ZULResourceType{12}, 12, 12},
                        {ZULResourceType{21}, 21, 21},
                        {ZULResourceType{5}, std::nullopt, 1}};  // must not pass for diamonds
  for (const Case& each : cases) {
    CAPTURE(static_cast<int>(each.type));
    CHECK(FromServerType(each.type) == each.resource);
    CHECK(ChangeServerResEnumToPropId(each.type) == each.icon);
  }
}

TEST_CASE_FIXTURE(Game, "by its type, only what the host keeps is ever enough") {
  // The amount is 0, so a refusal can only come from the type. Diamonds pass by their icon 11 and
  // fail by their resource number 5.
  for (const int64_t type : {1, 4, 11, 21}) CHECK(IsEnoughByResType(type, 0));
  for (const int64_t type : {5, 6, 12, 13, 101}) CHECK_FALSE(IsEnoughByResType(type, 0));
}

}  // namespace
}  // namespace game
