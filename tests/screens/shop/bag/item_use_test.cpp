/*
 * Tests what happens when an item in the bag is used. An item is put into the bag and selected, a
 * count is typed or chosen, and the confirm button leads to a Protocol3301 request, a question, a
 * toast or another window. The test then plays the server's reply and checks the items, the award
 * window and the count that remains. Items are paid for by the reply and not by the press, so the
 * tests look at the state on both sides of it.
 */
#include "core/text/localization.h"
#include "records/player/data_resource.h"
#include "records/worldmap/data_slg.h"
#include "screens/heroes/recruit/window_402_heroes_recruit.h"
#include "screens/shop/bag/window_302_item_use_fragment.h"
#include "screens/shop/bag/window_933_box_select.h"
#include "tables/ct_jump.h"
#include "tests/screens/shop/bag/bag_game.h"

namespace game {
namespace {

using enum BagLabel;
using host::small::player;
using host::small::toasts;
constexpr int64_t item = 101, prize = 555;
const Award prizes{.items = {{.itemId = prize, .count = 2}}};

// Opens the bag on the tab that belongs to the row's label, so the item has to be the first of
// that tab to be the selected one.
struct Using : BagGame {
  /// It is selected in the open bag.
  static void Hold(const ct_item& row, int64_t count = 9) {
    Own(row, count);
    Open(row.item_label);
  }
  // An empty count leaves the box as it is, which lets a test see what an earlier use or button
  // left there.
  static void Use(std::string_view count = "") {
    if (!count.empty()) Window().Type(count);
    Window().Press("confirm");
  }
};

// The count

TEST_CASE_FIXTURE(Using, "the most that can be used is what is owned, allowed at once and fits, but at least 1") {
  // The storage holds 10,000. With 6500 gold, 3500 is free and three items of 1000 fit; with
  // 12,000 nothing fits, yet 1 is still offered. An amount of 0, diamonds and the tab Other are
  // not held to the storage. For a box, item_para1 is an id and must not be read as an amount.
  const struct {
    BagLabel label;
    int64_t effect, amount, owned, gold, most;
  } cases[] = {
      {Resources, ResourceType::Gold, 1000, 7, 0, 7},
      {Resources, ResourceType::Gold, 10, 500, 0, 99},
      {Resources, ResourceType::Gold, 1000, 50, 6500, 3},
      {Resources, ResourceType::Gold, 1000, 50, 12'000, 1},
      {Resources, ResourceType::Gold, 0, 50, 0, 50},
      {Resources, ResourceType::Diamond, 1000, 50, 0, 50},
      {Resources, ItemEffect::DropBag, /*the box's id=*/900'000'000, 50, 0, 50},
      {Other, ResourceType::Gold, 1000, 50, 6500, 50},
  };
  int64_t itemId = item;
  for (const auto& [label, effect, amount, owned, gold, most] : cases) {
    CAPTURE(itemId);
    // Each case gets an id one higher, and the rank is the id, so the item just added is the last
    // of its tab.
    Own(ItemOf(label, itemId++, effect, amount), owned);
    player.gold = gold;
    CHECK(GetMaxUsableNum(GetBagItems(label).back()) == most);
  }
}

TEST_CASE_FIXTURE(Using, "the buttons and the keyboard choose a count, and what is half typed counts already") {
  Hold(ItemOf(Resources, item, ResourceType::Gold, 1000), 50);
  const auto shown = [] {
    return fmt::format("{} {} {}", Panel().Skin("Reduce_ButtonAnim"), Count(), Panel().Skin("Add_ButtonAnim"));
  };
  CHECK(shown() == "reduce_grey1 1 plus_blue1");
  // Ten items of 1000 fill the empty storage, so the most is 10 although 50 are owned. The button
  // that can't move the count any further turns grey.
  Window().Press("max");
  CHECK(shown() == "reduce_blue1 10 plus_grey1");
  Window().Press("reduce");
  CHECK(shown() == "reduce_blue1 9 plus_blue1");

  // The typing is never finished by the keyboard; the touch outside has to be enough. The fraction
  // is dropped, so 3.7 is sent as 3.
  host::small::StartTyping(CountBox(), "3.7");
  TouchOutside();
  Use();
  CHECK(Answer<Protocol3301>() == Protocol3301{.itemId = item, .useCount = 3});
}

// The request

TEST_CASE_FIXTURE(Using, "a box is paid once, when its reply comes") {
  Hold(ItemOf(Other, item, ItemEffect::DropBag));
  Use("4");
  // The second press comes while the first request still waits and must not send another.
  Use();
  CHECK(WaitingRequests().size() == 1);
  CHECK(IsScreenBlocked());
  CHECK(GetItemNum(item) == 9);

  // doctest runs the whole case again for each SUBCASE, so the checks at the end hold for all
  // three ways to receive the reply.
  SUBCASE("and the count stays for the next") {
    Answer<Protocol3301>({.award = prizes});
    CHECK(Panel().Text("labelOwned") == "loc_bag_owned(5)");
    CHECK(Count() == "4");
  }
  SUBCASE("by the count that was sent") {
    // The box now reads another number than the 4 that was sent. The reply still takes 4, which
    // leaves 5 of 9.
    Window().Press("max");
    Answer<Protocol3301>({.award = prizes});
  }
  SUBCASE("also when the bag is closed by then") {
    CloseWindow(WindowId::PlayerBag);
    Answer<Protocol3301>({.award = prizes});
  }
  CHECK(GetItemNum(item) == 5);
  CHECK(GetItemNum(prize) == 2);
  CHECK(IsWindowShow(WindowId::CustomReward));
  CHECK_FALSE(IsScreenBlocked());
}

TEST_CASE_FIXTURE(Using, "a refused use leaves the bag as it was, and can be tried again") {
  Hold(ItemOf(Other, item, ItemEffect::DropBag));
  Use("4");
  Refuse<Protocol3301>();
  CHECK_FALSE(IsScreenBlocked());
  CHECK(Panel().Text("labelOwned") == "loc_bag_owned(9)");
  CHECK(Count() == "4");
  // No count is typed, so the 4 that is sent comes from the box, which kept it through the
  // refusal.
  Use();
  CHECK(Answer<Protocol3301>().useCount == 4);
}

TEST_CASE_FIXTURE(Using, "only a box with goods in it shows its award") {
  // Each run changes one thing from a box with goods: either the award or the effect. For effects
  // 13 to 15 the reply does carry goods, and the award window still stays closed.
  Award award = prizes;
  int64_t effect = ItemEffect::DropBag;
  SUBCASE("an empty box") { award = {}; }
  SUBCASE("a box of experience") { award = {.exp = 50}; }
  for (const int64_t other : {13, 14, 15}) {
    SUBCASE(fmt::format("effect {}", other).c_str()) { effect = other; }
  }
  Hold(ItemOf(Other, item, effect));
  Use();
  Answer<Protocol3301>({.award = award});
  CHECK(GetItemNum(item) == 8);
  CHECK_FALSE(IsWindowShow(WindowId::CustomReward));
}

TEST_CASE_FIXTURE(Using, "energy comes without an award, and beyond its maximum") {
  gSLGData.energyData = {.value = 100, .maxValue = 100};
  Hold(ItemOf(Other, item, ItemEffect::MapEnergy, 20));
  // Three items of 20 raise 100 to 160, past the maximum of 100. The reply carries no award, so
  // the client adds the energy itself.
  Use("3");
  Answer<Protocol3301>();
  CHECK(gSLGData.energyData.value == 160);
  CHECK(CountEvents(EVENT_TYPE::e_event_type_slg_update_energy) == 1);
  CHECK(GetItemNum(item) == 6);
}

// What the button does

TEST_CASE_FIXTURE(Using, "a resource that the storage cannot hold is asked about first") {
  // Two items of 1000 exactly fill the 2000 that is free, so no question is asked. After that the
  // storage is full, and one more item would lose all of its 1000, which is the number in the
  // question.
  player.gold = 8000;
  Hold(ItemOf(Resources, item, ResourceType::Gold, 1000));
  Use("2");
  Answer<Protocol3301>({.award = Award{.resources = {{ZULResourceType::GOLD, 2000}}}});
  CHECK(player.gold == 10'000);
  CHECK(Count() == "1");

  Use();
  CHECK(Seen(WindowId::ConfirmDialog).Says("loc_res_limited(1000)"));
  Seen(WindowId::ConfirmDialog).Press("quxiao");
  CHECK(WaitingRequests().empty());
  Use();
  Seen(WindowId::ConfirmDialog).Press("confirm");
  CHECK(Answer<Protocol3301>() == Protocol3301{.itemId = item, .useCount = 1});
}

TEST_CASE_FIXTURE(Using, "only what the city stores has to be unlocked") {
  player.lockedResources = {ResourceType::Diamond, ResourceType::Munition, ResourceType::Token};
  for (const int64_t resource : player.lockedResources) {
    Hold(ItemOf(Resources, item, resource, 10));
    Use("9");
    // Refusing needs a waiting request, so this line also proves that the use was sent. The
    // refusal keeps the nine items for the next round.
    Refuse<Protocol3301>();
  }
}

TEST_CASE_FIXTURE(Using, "a use that is refused says why, and sends nothing") {
  ct_item row = ItemOf(Other, item, ItemEffect::DropBag);
  host::small::Toast expected{.isWarning = true};
  SUBCASE("a locked resource") {
    row = ItemOf(Resources, item, ResourceType::Oil, 10);
    player.lockedResources = {ResourceType::Oil};
    // Replaces the whole toast, so isWarning falls back to its default here, while the other two
    // cases set only the text and stay warnings.
    expected = {tr("loc_res_unlocked_tips", Local::GetResourceNameByIcon(ResourceIcon::Oil))};
  }
  SUBCASE("a box for a higher level") {
    row.item_type = "random_box";
    // The player is at level 1. The needed level is shown without its fraction, so 2.9 reads as 2.
    row.item_para2 = 2.9;
    expected.text = "loc_rice_noodle_player_level(2)";
  }
  SUBCASE("too few fragments") {
    row.item_effect = ItemEffect::HeroFragment;
    // One more than the nine fragments that are owned.
    row.item_para2 = 10;
    expected.text = "loc_shard_compose_item_not_enough";
  }
  Hold(row);
  Use("9");
  CHECK(LastToast() == expected.text);
  CHECK(toasts.at(0).isWarning == expected.isWarning);
  CHECK(WaitingRequests().empty());
  CHECK_FALSE(IsWindowShow(WindowId::ItemUseFragment));
}

TEST_CASE_FIXTURE(Using, "a box that offers a choice is opened with what the player has chosen") {
  // The dialog is only stood in for, so the test itself calls onConfirm with the chosen indexes
  // and the count.
  StandInFor(WindowId::BoxSelect);
  ct_item box = ItemOf(Resources, item, ItemEffect::RewardBag);
  SUBCASE("among the resources") {}
  SUBCASE("elsewhere, at the level that it needs") {
    box.item_label = static_cast<int64_t>(Other);
    box.item_type = "random_box";
    // Equal to the player's level, which is enough.
    box.item_para2 = 1;
  }
  Hold(box);
  Use();
  CHECK(WaitingRequests().empty());
  CHECK(ParamsOf<BoxSelectParams>().itemId == item);
  // The indexes are sent in the order of choice, {2, 0}, and the count of 3 replaces the one in
  // the bag's box.
  ParamsOf<BoxSelectParams>().onConfirm({2, 0}, 3);
  CHECK(Answer<Protocol3301>({.award = prizes}) == Protocol3301{.itemId = item, .useCount = 3, .index = {2, 0}});
  CHECK(Count() == "3");
  CHECK(IsWindowShow(WindowId::CustomReward));
}

TEST_CASE_FIXTURE(Using, "an item that is spent elsewhere leads there, and the bag stays open") {
  using enum WindowId;
  const std::map<int64_t, WindowId> linked = {
      {17, CustomRule}, {48, InputCode}, {49, CustomInput}, {50, SkipGuide}, {51, ShopBuy}};
  std::vector<WindowId> places = {HeroList, ResourcesBar, HeroesRecruit, ItemUseFragment};
  std::vector<ct_jump> links;
  for (const auto& [id, place] : linked) {
    places.push_back(place);
    links.push_back({.id = id,
                     .function_id = -1,
                     .activity_id = -1,
                     .scene_id = -1,
                     .ui_id = static_cast<int64_t>(place),
                     .ui_para = "none,0"});
  }
  for (const WindowId place : places) StandInFor(place);
  GivenRows<ct_jump>(links);
  // Uses one item and returns the places that are open afterwards, in the order of `places`; the
  // expected lists have to follow that order. It then closes the windows and removes all nine
  // items, so that the next item is alone in the tab and gets selected.
  const auto placesOf = [&](ct_item row) {
    // Nine fragments are needed and nine are owned, so the fragment effects pass the check that
    // refuses too few.
    row.item_para2 = 9;
    Hold(row);
    Use();
    CHECK(IsWindowShow(PlayerBag));
    CHECK(WaitingRequests().empty());
    std::vector<WindowId> opened;
    std::ranges::copy_if(places, std::back_inserter(opened), IsWindowShow);
    CloseAllWindows();
    ModifyItemNum(row.ID, -9);
    return opened;
  };

  // Effects 17 and 23 to 26 go through a row of ct_jump: effect 23, for example, opens what link
  // 48 names.
  const std::map<int64_t, std::vector<WindowId>> cases = {
      {6, {HeroList, ResourcesBar}}, {7, {HeroesRecruit}},  {19, {ItemUseFragment}},
      {20, {ItemUseFragment}},       {17, {linked.at(17)}}, {23, {linked.at(48)}},
      {24, {linked.at(49)}},         {25, {linked.at(50)}}, {26, {linked.at(51)}}};
  for (const auto& [effect, expected] : cases) {
    CAPTURE(effect);
    CHECK(placesOf(ItemOf(Other, 1000 + effect, effect)) == expected);
  }
  for (const int64_t effect : {1, 8, 9, 10, 16, 99}) CHECK(placesOf(ItemOf(Other, 1000 + effect, effect)).empty());
  // The map is walked in ascending order, so the fragment dialog was last opened by effect 20, as
  // item 1020.
  CHECK(ParamsOf<ItemUseFragmentParams>().itemId == 1020);
  CHECK(ParamsOf<HeroesRecruitParams>().selectPoolId == 1);
  // The pool depends on the item's id: this one opens pool 2, where item 1007 opened pool 1.
  placesOf(ItemOf(Other, ITEM_TYPES::item_commander_recruit_rare, ItemEffect::RecruitTicket));
  CHECK(ParamsOf<HeroesRecruitParams>().selectPoolId == 2);

  ct_item unusable = ItemOf(Other, item, ItemEffect::DropBag);
  unusable.button_status = ItemButton::None;
  CHECK(placesOf(unusable).empty());
}

}  // namespace
}  // namespace game
