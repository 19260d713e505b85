/*
 * Checks what becomes of an award: how it is added to the player's items, heroes and resources,
 * how it is listed for display, and how the dialog delays what comes next. Adding and listing are
 * separate steps with their own selections, so a resource can be added without being listed, as
 * tokens are. Events are counted because an award should announce its items once, however many it
 * holds.
 */
#include "records/player/data_award.h"
#include "core/windows.h"
#include "host/event_classes.h"
#include "records/heroes/data_hero.h"
#include "records/player/data_item.h"
#include "records/player/data_resource.h"
#include "records/player/window_203_custom_reward.h"
#include "tests/support/game.h"
#include "tests/support/screens.h"

namespace game {
namespace {

using enum ZULResourceType;
using host::small::player;
constexpr int64_t ticket = 101, chest = 102;
constexpr auto itemsUpdated = EVENT_TYPE::e_event_type_items_updated;

TEST_CASE_FIXTURE(Game, "an award adds its items with one event, and takes none away") {
  UpdatePlayerItems({{.itemId = ticket, .count = 5}}, {});
  // The negative amount is skipped, not subtracted: 5 + 2 = 7.
  HandleRewardData({.items = {{ticket, 2}, {chest, 1}, {ticket, -4}}});

  CHECK(GetItemNum(ticket) == 7);
  CHECK(GetItemData(chest)->status == ItemStatus::New);
  CHECK(CountEvents(itemsUpdated) == 1);
  CHECK(CountEvents(EVENT_TYPE::e_event_type_hero_redpoint_upgrade) == 0);
}

TEST_CASE_FIXTURE(Game, "an award's heroes join the roster with one event, which follows that of its items") {
  // An item with an amount of 0 still causes the items event, so the order of the two events can
  // be checked.
  HandleRewardData({.items = {{ticket, 0}}, .heroes = {{.heroId = 1}, {.heroId = 2}}});

  CHECK(GetHeroDataByHeroId(1));
  CHECK(GetHeroDataByHeroId(2));
  const Events events{itemsUpdated, EVENT_TYPE::e_event_type_hero_redpoint_upgrade};
  CHECK(EventsAmong(events) == events);
}

TEST_CASE_FIXTURE(Game, "an award adds base resources, diamonds and tokens, and nothing else") {
  // Types made from bare numbers, to show that an award may hold resources that are passed over
  // without harm to the others.
  const ZULResourceType munition{12}, unknown{5};
  HandleRewardData(
      {.resources = {{GOLD, 1}, {STEEL, 4}, {TOKEN, 13}, {DIAMOND, 50}, {CONTRIBUTE, 6}, {munition, 12}, {unknown, 5}},
       .exp = 100});

  CHECK(player.gold == 1);
  CHECK(player.iron == 4);
  CHECK(player.diamond == 50);
  CHECK(gResourceData.tokenCoin == 13);
  CHECK(gResourceData.contributionNum == 0);
  CHECK(gResourceData.munitionNum == 0);
  CHECK(player.exp == 0);
  // One flying icon for each resource that was added: gold, steel, tokens and diamonds. The
  // experience of the award is not added here.
  CHECK(CountEvents(host::event_fly_resource_item::event) == 4);
  CHECK(CountEvents(itemsUpdated) == 0);
}

TEST_CASE("an award is listed by its items, then by the icons of its base resources and diamonds") {
  const Award award{.items = {{ticket, 3}, {chest, 0}},
                    .heroes = {HeroRecord{}},
                    .resources = {{GOLD, 100}, {TOKEN, 1}, {DIAMOND, 5}, {CONTRIBUTE, 1}}};
  std::vector<Amount> listed;
  for (const RewardEntry& entry : convertRewardData(award)) listed.push_back({entry.rewardId, *entry.rewardCount});

  // The chest is missing because its count is 0, and the hero, the tokens and the contribution are
  // not listed. Gold appears under icon 1 and diamonds under icon 11.
  CHECK(listed == std::vector<Amount>{{ticket, 3}, {1, 100}, {11, 5}});
}

TEST_CASE("whatever an award holds is worth showing") {
  CHECK(IsEmpty(Award{}));
  // Each award fills a single field, so a field that IsEmpty overlooked would fail by itself.
  const Award awards[] = {
      {.items = {{ticket, 1}}}, {.heroes = {HeroRecord{}}}, {.resources = {{GOLD, 1}}}, {.exp = 1}, {.actExp = 1}};
  for (const Award& award : awards) CHECK_FALSE(IsEmpty(award));
}

TEST_CASE_FIXTURE(Game, "what follows a shown award waits for its dialog, and follows an empty one at once") {
  StandInFor(WindowId::CustomReward);
  int64_t followed = 0;
  ApplyAndShowAward({}, [&] { ++followed; });
  CHECK_FALSE(IsWindowShow(WindowId::CustomReward));
  CHECK(followed == 1);

  ApplyAndShowAward({.resources = {{GOLD, 100}}}, [&] { ++followed; });
  // The gold is already there while the dialog is open; only the callback waits for it to be
  // closed.
  CHECK(player.gold == 100);
  CHECK(followed == 1);
  const auto dialog = ParamsOf<CustomRewardParams>();
  CHECK(dialog.rewardData.resources.size() == 1);
  dialog.callback();
  CHECK(followed == 2);
}

}  // namespace
}  // namespace game
