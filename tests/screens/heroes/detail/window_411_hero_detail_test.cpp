/*
 * Checks the hero's detail window with its tabs, and the dialogs and celebrations that open from
 * it. Most tests use the Detail fixture, give the player a few heroes and items, press nodes, and
 * then answer or refuse the waiting requests by hand. This makes late, lost and refused replies
 * easy to stage, and much of the file is about them: what was fed or picked must neither count
 * twice nor get lost. The tests on DemoGame have a server that replies by itself, so they call
 * Settle instead. Time passes only through Wait, on which holds, queued windows and animations
 * depend.
 */
#include "core/events.h"
#include "core/scenes.h"
#include "host/event_classes.h"
#include "host/small/screen/display.h"
#include "host/small/screen/node_tree.h"
#include "host/small/sound.h"
#include "host/small/world/scenes.h"
#include "records/city/data_building.h"
#include "records/equipment/data_equip.h"
#include "records/heroes/data_hero_growth.h"
#include "records/heroes/data_hero_skin.h"
#include "records/player/data_hero_camp.h"
#include "records/player/data_resource.h"
#include "screens/heroes/detail/window_420_hero_reset.h"
#include "tests/screens/heroes/hero_screens_game.h"
#include "tests/support/demo_game.h"

namespace game {
namespace {

using Source = HeroDetailParams::Source;
using Tab = HeroDetailTab;

// Adds to the hero screens' game what the detail needs: opening with full parameters, reading the
// tabs, holding a finger on an item and picking material. Within its tests the member Open hides
// functions of the same name outside, so it returns the detail whatever lies above it.
struct Detail : HeroScreensGame {
  static Seen Open(const HeroDetailParams& params) {
    OpenWindow(params);
    return Seen(WindowId::HeroDetail);
  }
  /// By their skins, which have the number of the tab's kind.
  static Texts Tabs(const Seen& detail) {
    Texts skins;
    // The place is where a tab stands, the number in its skin is its kind, and the two differ when
    // a hero lacks a tab. A skin "label5_select" becomes "5_select", the kind 5 being selected.
    for (int64_t place = 1; place <= 6; ++place) {
      const std::string tab = fmt::format("left/tag_anim{}", place);
      if (detail.Shows(tab)) skins.push_back(detail.Skin(tab).substr(std::string_view("label").size()));
    }
    return skins;
  }
  static std::string Name(const Seen& detail) { return detail.Text("right/nameplate/name_labe"); }

  static void Touch(host::NEButtonEvent event) {
    // The event goes straight to the second item of the popup, without a full press. Down and up
    // are separate, so a test can let time pass between them.
    host::small::SendButtonEvent(Seen(WindowId::FloatingLayer).Node("prop2"), "daoju", 2, event);
  }
  static void PressManual() { Touch(host::NEButtonEvent::NEButtonEventTouchDown); }
  static void LetGo() { Touch(host::NEButtonEvent::NEButtonEventTouchUpOutside); }

  /// These cells of the picker of a slot, and confirms.
  static void Pick(const Seen& detail, WindowId picker, int64_t slot, const Numbers& cells) {
    // The slot has to be pressed first, since this opens the picker whose cells are chosen.
    detail.Press("tianjia", {.id = slot});
    for (const int64_t cell : cells) Seen(picker).Press("xuanze", {.id = cell, .row = 0});
    Seen(picker).Press("queren");
  }
  static HeroRecord Awakening(const std::array<int64_t, 4>& levels) {
    HeroRecord hero = Young(1, captain, 6);
    // The roads count from 1 and the array from 0. Levels that are left out are zero, so
    // Awakening({}) has learned nothing.
    for (int64_t road = 1; road <= AwakeRoad::Skill; ++road) hero.awakes[road] = levels[road - 1];
    return hero;
  }
};

// The frame

TEST_CASE_FIXTURE(Detail, "the tabs depend on the hero and on where the player has come from") {
  GivenHeroes({Young(1, captain, 6), Young(2, captain, 5), Young(3, recruit, 2)});
  CHECK(Tabs(OpenDetail(1, Tab::HeroSkin)) == Texts{"1", "2", "3", "4", "6", "5_select"});
  // With five stars there is no tab of kind 4, so the wish for Awake falls back to the first tab.
  CHECK(Tabs(OpenDetail(2, Tab::Awake)) == Texts{"1_select", "2", "3", "6", "5"});
  CHECK(Tabs(OpenDetail(3)) == Texts{"1_select", "3", "6"});
  CHECK(Tabs(Open({.modelId = captain, .sourceType = Source::CollectionList})) ==
        Texts{"1_select", "2", "3", "4", "5"});

  const Seen model = Open({.modelId = captain});
  CHECK(Tabs(model) == Texts{"1_select", "2", "3", "5"});
  CHECK(model.Says("loc_hero_level_ui(14,14)"));
  CHECK(model.Says("loc_how_to_get_hero"));
  CHECK_FALSE(model.Shows("middle/lock_btn"));
  CHECK_FALSE(model.Shows("paging"));
}

// The id of "biaoqian" is a place, not a kind. Place 4 of hero 1 is kind 4; hero 3 lacks it, so
// kind 6, which stands there for him, is selected. Place 6 of hero 1 is kind 5; the recruit has
// neither that kind nor a sixth place, so he starts at the first tab.
TEST_CASE_FIXTURE(Detail, "paging wraps, keeps the tab or its place, and passes over who cannot rise or has gone") {
  GivenHeroes({Young(1, captain, 6), Young(2, recruit, 2), Young(3, medic, 5)});
  const Seen detail =
      Open({.modelId = captain, .heroId = 1, .sourceType = Source::HeroList, .heroDataList = {1, 2, 3}});
  detail.Press("biaoqian", {.id = 4});
  detail.Press("shangyige");
  CHECK(Tabs(detail) == Texts{"1", "2", "3", "6_select"});
  detail.Press("xiayige");
  detail.Press("biaoqian", {.id = 6});
  detail.Press("xiayige");
  CHECK(Tabs(detail) == Texts{"1_select", "3", "6"});
  CHECK(Name(detail) == "loc_hero_name_11+0");

  detail.Press("xiayige");
  detail.Press("biaoqian", {.id = 2});
  CHECK(CountEvents(host::EVENT_TYPE::e_event_trigger_event_enter_hero_star_ui) == 1);
  // On the star tab the recruit between the two is passed over, since he has no such tab. When
  // hero 3 is deleted, nobody is left to page to, and the arrows go.
  detail.Press("shangyige");
  CHECK(Name(detail) == "loc_hero_name_41+0");
  DeleteOneHero(3);
  CHECK_FALSE(detail.Shows("paging"));
}

TEST_CASE_FIXTURE(Detail, "a moving figure outlasts a redraw, and gives way to the next hero's portrait") {
  GivenHeroes({Young(1, captain, 5), Young(2, medic, 5)});
  const Seen detail = Open({.modelId = captain, .heroId = 1, .sourceType = Source::HeroList, .heroDataList = {1, 2}});
  const auto figures = [&] { return host::small::FindAll<host::engine::SkeletalAnimation>(detail.Node()); };
  REQUIRE(figures().size() == 1);
  // A weak pointer does not keep the figure alive, so it tells whether the redraw after the lock
  // kept the same node or built a new one.
  const auto figure = figures().front()->weak_from_this();
  detail.Press("suoding");
  CHECK(Answer<Protocol3409>().lock);
  CHECK(LastToast() == "loc_hero_lock_tips");
  CHECK(detail.Skin("middle/lock_btn") == "lock");
  CHECK_FALSE(figure.expired());
  detail.Press("xiayige");
  CHECK(figures().empty());
  CHECK(detail.Shows("middle/figure/commander_role"));
}

TEST_CASE_FIXTURE(Detail, "a reset is for a trained hero that is not locked, and costs its diamonds once") {
  // Hero 1 is trained but locked, hero 2 is at level 1, and only hero 3 can be reset. Each of the
  // first two gets a toast of his own.
  GivenHeroes({Locked(Young(1, captain, 5, 3)), Young(2, captain, 5), Young(3, captain, 5, 3)});
  OpenDetail(1).Press("chongzhi");
  OpenDetail(2).Press("chongzhi");
  CHECK(host::small::toasts.Texts() == Texts{"loc_hero_reset_tips1", "loc_hero_reset_tips2"});
  const Seen detail = OpenDetail(3);
  wallet.diamond = 0;
  detail.Press("chongzhi");
  const Seen dialog(WindowId::HeroReset);
  CHECK(dialog.Says("loc_hero_reset_cost_not_enough(30)"));
  wallet.diamond = 100;
  // The dialog is already open when the diamonds arrive, so it has to read the wallet again on
  // this event.
  PushEvent(EVENT_TYPE::e_event_type_items_updated);  // as after a purchase in the mall
  CHECK(dialog.Says("loc_hero_reset_cost(30)"));
  // Two levels of 250 experience are 500, which comes back as five manuals of 100.
  CHECK(dialog.Row(0).Says("5"));
  dialog.Press("queren");
  Answer<Protocol3404>({.hero = Young(3, captain, 5), .award = Award{.items = {{manual, 5}}}});
  CHECK(wallet.diamond == 70);
  CHECK(GetItemNum(manual) == 5);
  CHECK(detail.Says("loc_hero_level_ui(1,10)"));
  CHECK(Seen(WindowId::CustomReward).Says("loc_hero_reset_reward_title"));
  CHECK_FALSE(IsWindowShow(WindowId::HeroReset));
}

TEST_CASE_FIXTURE(DemoGame, "a hero who is stationed in a building is reset only after a question that names it") {
  const ZULBuilding headquarters = GetBuildingsByModelID(host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_Base).at(0);
  HeroRecord whitlock = *GetHeroDataByHeroId(3);
  // The building's id in the record is what makes him stationed, and brings the question up.
  whitlock.bid = headquarters.id;
  UpdateOneHeroData(whitlock);
  OpenWindow(HeroResetParams{whitlock.heroId});
  Seen(WindowId::HeroReset).Press("queren");
  CHECK(HeroScreensGame::Question() ==
        tr("loc_building_garrison_cost_tips", headquarters.level, tr("loc_headquarters_name")));
  // The back key declines, so after the server has had its time the level must be unchanged.
  PressBackKey();
  Settle();
  CHECK(GetHeroDataByHeroId(whitlock.heroId)->level == whitlock.level);

  Seen(WindowId::HeroReset).Press("queren");
  HeroScreensGame::Agree();
  Settle();
  CHECK(GetHeroDataByHeroId(whitlock.heroId)->level == 1);
}

// After a reconnection the dialog goes by the hero's data. At level 2 there is still something to
// reset, and it stays; at level 1 the reset has evidently taken place, and it closes.
TEST_CASE_FIXTURE(Detail, "a reset whose reply was lost with the connection is not offered once more") {
  HeroRecord hero = Young(1, captain, 5);
  hero.level = 2;
  GivenHeroes({hero});
  OpenWindow(HeroResetParams{1});
  PushEvent(loadingQueueFinished);
  CHECK(IsWindowShow(WindowId::HeroReset));
  GivenHeroes({Young(1, captain, 5)});
  PushEvent(loadingQueueFinished);
  CHECK_FALSE(IsWindowShow(WindowId::HeroReset));
}

TEST_CASE_FIXTURE(DemoGame, "a hero who has risen beyond the tables is still shown, and can be reset") {
  HeroRecord varga = *GetHeroDataByHeroId(2);
  // No table has a row for 900, so each tab has to cope with a lookup that finds nothing.
  varga.level = varga.star = varga.stage = 900;
  UpdateOneHeroData(varga);
  for (const Tab tab : {Tab::Attribute, Tab::UpgradeStar, Tab::Friendship, Tab::Awake, Tab::HeroSkin, Tab::HeroEquip}) {
    OpenWindow(HeroDetailParams{.modelId = varga.modelId, .heroId = varga.heroId, .pageType = tab});
    CHECK(IsWindowShow(WindowId::HeroDetail));
  }
  OpenWindow(HeroResetParams{varga.heroId});
  CHECK(IsWindowShow(WindowId::HeroReset));
  CHECK_FALSE(GetResetHeroReward(varga.heroId).empty());
}

TEST_CASE_FIXTURE(Detail, "the hero list comes back also when somebody else has opened the detail anew over it") {
  GivenHeroes({Young(1, captain, 5), Young(2, medic, 5)});
  const Seen list = OpenList();
  list.Press("card", {.id = 1, .row = 0});
  // This replaces the detail that was opened from the list by one that knows nothing of the list.
  // The list was hidden for the first and must still reappear.
  const Seen detail = Open({.modelId = sergeant});
  detail.Press("back");
  CHECK(list.Node().isVisible());
  OpenDetail(1).Press("back");
  // Two presses of "back", but one event: the second detail did not come from the list.
  CHECK(CountEvents(EVENT_TYPE::e_event_type_return_hero_list_ui) == 1);
}

TEST_CASE_FIXTURE(Detail, "after the hero has lost its tab, the one in its place takes over, drawn meanwhile or not") {
  GivenHeroes({Young(1, captain, 6)});
  const Seen detail = OpenDetail(1, Tab::Awake);
  UpdateOneHeroData(Young(1, captain, 5));
  Wait(1s);
  // The body runs once for each subcase, from a new fixture. Either event must move the selection
  // from the lost kind 4 to kind 6, which now stands in the fourth place.
  SUBCASE("by a reset") { PushEvent(EVENT_TYPE::e_event_type_hero_reset_success); }
  SUBCASE("while the connection was lost") { PushEvent(loadingQueueFinished); }
  CHECK(Tabs(detail) == Texts{"1", "2", "3", "6_select", "5"});
}

// Levels

TEST_CASE_FIXTURE(Detail, "the main button leads to the next stage, then to the next star or what that waits for") {
  // The hero is given anew and the detail is opened again for each step, so the steps do not
  // depend on each other.
  const auto atStage = [](int64_t star, int64_t stage) {
    HeroRecord hero = Young(1, captain, star);
    hero.stage = stage;
    GivenHeroes({hero});
    return OpenDetail(1);
  };
  atStage(5, 1).Press("qianwang");
  CHECK(IsWindowShow(WindowId::HeroStage));
  // At seven stars and the second stage there is nothing further to lead to, so the button is
  // hidden.
  CHECK_FALSE(atStage(7, 2).Shows("right/attribute_page/action_btn"));
  atStage(5, 2).Press("qianwang");
  CHECK(Seen(WindowId::HeroDetail).Shows("right/star_page"));
  CHECK(atStage(6, 2).Says("loc_goto_base_tips(7)"));
  Seen(WindowId::HeroDetail).Press("qianwang");
  CHECK_FALSE(IsWindowShow(WindowId::HeroDetail));
  CHECK(LastEvent<host::event_trigger_action_move_and_select_building>());

  // The building is in the city, so from the world map the scene has to change first.
  // JumpSceneBack is sent as well.
  host::small::EnterScene(host::SCENE_TYPE::SCENE_WORLD_MAP);
  atStage(6, 2).Press("qianwang");
  Wait();
  CHECK(IsInScene(host::SCENE_TYPE::SCENE_MAIN_CITY));
  CHECK(LastEvent<JumpSceneBack>());
}

// A manual gives 100 experience and the level takes 250. The touch feeds one at once and the hold
// another about every 100 ms: two after 150 ms show 200/250, the third fills the level and carries
// 50 over.
TEST_CASE_FIXTURE(Detail, "a held item rests below each level, is sent as one request, and its skills are celebrated") {
  GivenHeroes({Young(1, captain, 5, 2)});
  GivenItems({{manual, 9}});
  const Seen detail = OpenDetail(1), page = detail.At("right/attribute_page");
  detail.Press("jingyan");
  PressManual();
  Wait(150ms);
  CHECK(page.Text("exp_label") == "200/250");
  Wait(100ms);
  CHECK(page.Text("exp_label") == "50/250");
  CHECK(page.Text("hp_number_label") == "1,200");
  CHECK(host::small::sounds.HasPlayed(host::ENUM_SOUND_INDEX::MUSIC_HERO_LEVELUP));
  // While the finger is down only the display changes. The items go out together when it is
  // lifted.
  CHECK(WaitingRequests().empty());
  LetGo();
  CHECK(Answer<Protocol3401>({.hero = Young(1, captain, 5, 3)}).items == std::vector<ItemRecord>{{manual, 3}});
  CHECK(GetItemNum(manual) == 6);

  TouchOutside();
  CHECK(Seen(WindowId::HeroSkillUpgrade).Says("loc_hero_skill_name_1"));
  CloseWindow(WindowId::FloatingLayer);
  Dismiss();
  // The celebrations are queued, and the next one opens only a moment after the last was
  // dismissed.
  Wait(20ms);
  CHECK(Seen(WindowId::HeroSkillUpgrade).Says("loc_hero_skill_name_2"));
}

TEST_CASE_FIXTURE(Detail,
                  "a tap feeds one item, and a hold ends by itself at the cap, the last item or the popup's end") {
  // The second case closes the popup instead of lifting the finger. In the last two the finger
  // stays down for 2 s, but feeding stops after three items at level 9, where 250 are missing, and
  // after four when there are no more.
  const struct {
    int64_t level, owned;
    milliseconds held;
    bool isClosed;
    int64_t sent;
    std::string toast;
  } cases[] = {{1, 9, 50ms, false, 1, ""},
               {1, 9, 150ms, true, 2, ""},
               {9, 9, 2s, false, 3, "loc_hero_level_limited_tips"},
               {1, 4, 2s, false, 4, "loc_hero_no_item_tips"}};
  for (const auto& [level, owned, held, isClosed, sent, toast] : cases) {
    GivenHeroes({Young(1, medic, 5, level)});
    GivenItems({{manual, owned}});
    OpenDetail(1).Press("jingyan");
    PressManual();
    for (milliseconds passed{}; passed < held; passed += 50ms) Wait(50ms);
    isClosed ? CloseWindow(WindowId::FloatingLayer) : LetGo();
    // Time for a hold that has wrongly survived to feed more, which would show in the count or as
    // a second request.
    Wait(1s);
    CHECK(Answer<Protocol3401>().items.at(0).count == sent);
    CHECK(WaitingRequests().empty());
    CHECK(LastToast() == toast);
  }
}

TEST_CASE_FIXTURE(Detail, "the tutorial can point at the first experience item while their popup is open") {
  using Focus = host::event_trigger_layer_focus_button;
  // Without "prop1" in the window's own layout, the name can only be found in the popup of items.
  host::small::LayoutNode("popup_411.ani", "prop1").isMissing = true;
  const auto pointsAtItem = [] {
    // Otherwise an event from an earlier call would count as an answer to this one.
    ForgetEvents();
    PushEvent(host::event_trigger_action_focus_ui_node{.m_windowId = 411, .m_nodePathName = "prop1"});
    return CountEvents(Focus::event) > 0;
  };
  GivenHeroes({Young(1, captain, 5)});
  const Seen detail = OpenDetail(1);
  CHECK_FALSE(pointsAtItem());
  detail.Press("jingyan");
  CHECK(CountEvents(host::EVENT_TYPE::e_event_trigger_event_open_hero_level_up_ui) == 1);
  // REQUIRE ends the test on failure, since the next line dereferences the event.
  REQUIRE(pointsAtItem());
  CHECK(LastEvent<Focus>()->m_pButtonNode.get() == &Seen(WindowId::FloatingLayer).Node("prop1"));
  CloseWindow(WindowId::FloatingLayer);
  CHECK_FALSE(pointsAtItem());
  detail.Press("jingyan");
  PushEvent(host::EVENT_TYPE::e_event_trigger_event_close_reward_ui);
  CHECK_FALSE(pointsAtItem());
}

TEST_CASE_FIXTURE(Detail, "what is fed and not yet confirmed counts towards the cap, however late the replies are") {
  // A level takes 250 and an item gives 100: three items for the last level, and 23 for the 2,250
  // from level 1 to 10.
  constexpr int64_t cap = 10, forLastLevel = 3, forAll = 23;
  GivenHeroes({Young(1, medic, 5, cap - 1)});
  GivenItems({{manual, 60}});
  OpenDetail(1).Press("jingyan");
  const auto tap = [] {
    PressManual();
    LetGo();
  };
  const auto countSent = [] {
    int64_t sent = 0;
    while (!WaitingRequests().empty()) sent += Answer<Protocol3401>({.hero = Young(1, medic, 5, cap)}).items[0].count;
    return sent;
  };
  SUBCASE("taps") {
    // Each tap is a request of its own, and none is answered yet. The last two of the five must
    // send nothing, as the first three already reach the cap.
    for (int taps = 0; taps < 5; ++taps) tap();
    CHECK(countSent() == forLastLevel);
  }
  SUBCASE("a held finger, during which the reply to a tap comes") {
    HeroRecord fed = Young(1, medic, 5);
    GivenHeroes({fed});
    OpenDetail(1).Press("jingyan");
    tap();
    PressManual();
    Wait(500ms);
    fed.exp = 100;
    // The reply contains the tapped item, which until then counted as unconfirmed. If it were
    // counted twice, the total would fall short of 23, and if it were forgotten, the total would
    // go over.
    const int64_t tapped = Answer<Protocol3401>({.hero = fed}).items[0].count;
    Wait(3s);
    LetGo();
    CHECK(tapped + countSent() == forAll);
  }
  SUBCASE("a refusal leaves the way to feed again") {
    // Three unconfirmed items fill the level. If the refusals did not take them off again, the
    // next tap would find the cap reached.
    for (int taps = 0; taps < 3; ++taps) tap();
    while (!WaitingRequests().empty()) Refuse<Protocol3401>();
    tap();
    CHECK(countSent() == 1);
  }
}

TEST_CASE_FIXTURE(Detail, "the items are not offered again while those that were fed are on their way") {
  constexpr int64_t forAll = 23;
  GivenHeroes({Young(1, medic, 5)});
  GivenItems({{manual, 60}});
  const Seen detail = OpenDetail(1);
  const auto feedToTheCap = [&] {
    detail.Press("jingyan");
    // The second call is expected to end here: the first one's 23 items are unconfirmed and
    // already reach the cap, so the popup must not open.
    if (!IsWindowShow(WindowId::FloatingLayer)) return;
    PressManual();
    Wait(3s);
    LetGo();
    CloseWindow(WindowId::FloatingLayer);
  };
  feedToTheCap();
  // Empty on purpose: it runs the rest of the test without a detour to another tab.
  SUBCASE("at once") {}
  SUBCASE("after a look at another tab") {
    detail.Press("biaoqian", {.id = 3});
    detail.Press("biaoqian", {.id = 1});
  }
  feedToTheCap();
  CHECK(Answer<Protocol3401>({.hero = Young(1, medic, 5, 9)}).items[0].count == forAll);
  CHECK(WaitingRequests().empty());
  // The reply leaves the hero at level 9, one below the cap, so there is room for items again.
  detail.Press("jingyan");
  CHECK(IsWindowShow(WindowId::FloatingLayer));
}

// The tip is shown in the same floating layer as the items. A hold that only asked whether this
// layer is open would go on feeding, so the two items of the first 150 ms have to be all.
TEST_CASE_FIXTURE(Detail, "a hold ends when another finger opens a tip in the popup's place") {
  GivenHeroes({Young(1, medic, 5)});
  GivenItems({{manual, 9}});
  const Seen detail = OpenDetail(1);
  detail.Press("jingyan");
  PressManual();
  Wait(150ms);
  TouchOutside();
  detail.Press("shengming");
  Wait(3s);
  CHECK(Answer<Protocol3401>().items.at(0).count == 2);
  CHECK(WaitingRequests().empty());
}

// Three items make 300 experience, enough to show level 2. That display stays as long as the popup
// is open or the request is under way, and goes back to level 1 when both have ended, in whichever
// order.
TEST_CASE_FIXTURE(Detail, "the page shows the hero's real level once the popup with a refused feeding is closed") {
  GivenHeroes({Young(1, medic, 5)});
  GivenItems({{manual, 9}});
  const Seen detail = OpenDetail(1);
  detail.Press("jingyan");
  PressManual();
  Wait(250ms);
  LetGo();
  CHECK(detail.Says("loc_hero_level_ui(2,10)"));
  SUBCASE("refused, then closed") {
    Refuse<Protocol3401>();
    CHECK(detail.Says("loc_hero_level_ui(2,10)"));
    TouchOutside();
  }
  SUBCASE("closed, then refused") {
    TouchOutside();
    CHECK(detail.Says("loc_hero_level_ui(2,10)"));
    Refuse<Protocol3401>();
  }
  CHECK(detail.Says("loc_hero_level_ui(1,10)"));
}

TEST_CASE_FIXTURE(Detail, "a raised skill is announced also on another tab") {
  GivenHeroes({Young(1, captain, 5, 2)});
  GivenItems({{manual, 9}});
  const Seen detail = OpenDetail(1);
  detail.Press("jingyan");
  PressManual();
  Wait(250ms);
  LetGo();
  // The page that fed the items is no longer shown when the reply comes, so the announcement
  // cannot depend on it.
  detail.Press("biaoqian", {.id = 3});
  Answer<Protocol3401>({.hero = Young(1, captain, 5, 3)});
  CHECK(Seen(WindowId::HeroSkillUpgrade).Says("loc_hero_skill_name_1"));
}

TEST_CASE_FIXTURE(Detail, "a raised skill is announced once, however many items were on their way") {
  GivenHeroes({Young(1, captain, 5, 2)});
  GivenItems({{manual, 9}});
  OpenDetail(1).Press("jingyan");
  for (int taps = 0; taps < 2; ++taps) {
    PressManual();
    LetGo();
  }
  // The first reply already has level 3, which raises two skills. The second has the same level
  // and must not announce them again.
  Answer<Protocol3401>({.hero = Young(1, captain, 5, 3)});
  CloseWindow(WindowId::FloatingLayer);
  for (int skills = 0; skills < 2; ++skills) {
    CHECK(IsWindowShow(WindowId::HeroSkillUpgrade));
    Dismiss();
    Wait(20ms);
  }
  Answer<Protocol3401>({.hero = Young(1, captain, 5, 3)});
  CHECK_FALSE(IsWindowShow(WindowId::HeroSkillUpgrade));
}

// Stars

TEST_CASE_FIXTURE(Detail,
                  "a star takes its material and its price after two questions, and returns the training later") {
  // Hero 2 is a spare of the same model for the first slot, hero 3 a different one for the second.
  // The latter can also be filled with the item.
  GivenHeroes({Young(1, captain, 5), Young(2, captain, 5, 2), Young(3, medic, 5, 3)});
  GivenItems({{fiveStarItem, 3}});
  const Seen detail = OpenDetail(1, Tab::UpgradeStar);
  Pick(detail, WindowId::HeroStarSelectCard, 1, {1});
  detail.Press("qianwang");
  CHECK(LastToast() == "loc_hero_material_not_enough_tips");
  Pick(detail, WindowId::HeroStarSelectCard, 2, {1, 2});  // the item, and who is not in the first slot
  CHECK(detail.Text("right/star_page/next/material2/number_label") == "2/2");
  detail.Press("qianwang");
  CHECK(Question() == "loc_hero_rare_hero_cost");
  Agree();
  // The second question is queued behind the first and needs a moment to open.
  Wait(20ms);
  CHECK(Question() == "loc_star_up_confirm");

  SUBCASE("the reply") {
    Agree();
    // The star is already on its way, so another press must not ask again.
    detail.Press("qianwang");
    CHECK_FALSE(IsWindowShow(WindowId::ConfirmDialog));
    const Protocol3403 sent = Answer<Protocol3403>({.hero = Young(1, captain, 6), .returnAward = Prize(4)});
    // The two slots are sent in separate lists, and the item is in neither of these.
    CHECK(sent.consumeBaseHeroIds == Numbers{2});
    CHECK(sent.consumeOtherHeroIds == Numbers{3});
    CHECK(RosterIds() == Numbers{1});
    CHECK(GetItemNum(fiveStarItem) == 2);
    CHECK(wallet.gold == 400);
    CHECK(Tabs(detail) == Texts{"1", "2_select", "3", "4", "6", "5"});

    const Seen success(WindowId::HeroStarSuccess);
    CHECK(success.Text("right_anim/lv_upgrade_1") == "12");
    success.Press("quit");
    // The celebration ignores a press that comes too early. After a second the same press closes
    // it and leads on to the returned goods.
    CHECK_FALSE(IsWindowShow(WindowId::CustomReward));
    Wait(1s);
    success.Press("quit");
    CHECK(Seen(WindowId::CustomReward).Says("loc_hero_material_return"));
  }
  SUBCASE("the returned goods are not lost with the windows") {
    Agree();
    CloseWindow(WindowId::HeroDetail);
    // The goods have to reach the bag although the window that asked for them is gone before the
    // reply.
    Answer<Protocol3403>({.hero = Young(1, captain, 6), .returnAward = Prize(4)});
    CloseAllWindows();
    CHECK(GetItemNum(prize) == 4);
  }
  SUBCASE("they count once, also when the bag comes anew before the celebration ends") {
    Agree();
    Answer<Protocol3403>({.hero = Young(1, captain, 6), .returnAward = Prize(4)});
    // The server's new bag already contains the four. If they were added again at the end of the
    // celebration, there would be eight.
    GivenItems({{prize, 4}});
    Wait(1s);
    Seen(WindowId::HeroStarSuccess).Press("quit");
    CHECK(GetItemNum(prize) == 4);
  }
  SUBCASE("what was picked for it, or is just being picked, does not count for the next star") {
    Agree();
    detail.Press("tianjia", {.id = 2});
    // The star was granted but the reply never came, so the picks have to be dropped when the hero
    // comes back with six stars. The open picker still has its old choice, and confirming it must
    // fill nothing either.
    GiveUpRequests();  // the reply is lost with the connection
    GivenHeroes({Young(1, captain, 6)});
    PushEvent(loadingQueueFinished);
    CHECK(detail.Text("right/star_page/next/material2/number_label") == "0/2");
    Seen(WindowId::HeroStarSelectCard).Press("queren");
    CHECK(detail.Text("right/star_page/next/material2/number_label") == "0/2");
  }
  SUBCASE("a hero who has marched off meanwhile is not consumed") {
    // He leaves between the question and the consent, so the material is checked once more before
    // sending. The item stays in its slot, hence 1/2.
    SendOnMarch(3);
    Agree();
    CHECK(WaitingRequests().empty());
    CHECK(detail.Text("right/star_page/next/material2/number_label") == "1/2");
  }
}

// Awakening

TEST_CASE_FIXTURE(Detail, "the talents of a road are learned in their order") {
  // Three talents of the first road are learned, so the fourth is next: the line to it is
  // coloured, and the one to the fifth is still white.
  GivenHeroes({Awakening({3, 0, 0, 0})});
  GivenItems({{fiveStarItem, 2}});
  const Seen detail = OpenDetail(1, Tab::Awake), map = detail.At("awake_area"), panel = detail.At("right/awake_page");
  CHECK_FALSE(detail.Shows("right"));
  CHECK(Texts{map.Skin("blue3"), map.Skin("blue_line4"), map.Skin("blue_line5")} == Texts{"blue2", "blue", "white"});
  detail.Press("blue", {.id = 5});
  CHECK(panel.Says("loc_hero_waken_activate_first_tips"));
  CHECK(panel.RowCount() == 2);
  CHECK(panel.Row(1).Text("number_label") == "-2%");
  detail.Press("qianwang");
  // The fifth talent cannot be learned before the fourth, and the press does not even bring a
  // toast.
  CHECK(LastToast() == "");

  detail.Press("blue", {.id = 4});
  Pick(detail, WindowId::HeroAwakeSelectCard, 1, {1});
  detail.Press("qianwang");
  CHECK(Answer<Protocol3422>({.hero = Awakening({4, 0, 0, 0})}).type == 1);
  CHECK(Numbers{wallet.gold, wallet.oil, GetItemNum(fiveStarItem)} == Numbers{900, 950, 1});
  CHECK(panel.Says("loc_hero_waken_activated"));
  const Seen success(WindowId::HeroAwakeTalentSuccess);
  CHECK(success.Skin() == "attribute2");
  CHECK(success.Text("attribute_label1") == "hp: 1360");
  CHECK(success.Text("attribute_number_label2") == "{C=#83F735}8%{T=rich/arrow_upper_green_11.png}");
}

TEST_CASE_FIXTURE(Detail, "a talent that is on its way asks no second time about its rare hero") {
  GivenHeroes({Awakening({3, 0, 0, 0}), Young(2, medic, 5)});
  const Seen detail = OpenDetail(1, Tab::Awake);
  detail.Press("blue", {.id = 4});
  Pick(detail, WindowId::HeroAwakeSelectCard, 1, {1});
  detail.Press("qianwang");
  CHECK(Question() == "loc_hero_rare_hero_cost");
  Agree();
  Wait(20ms);
  // The request still waits, so the question about the rare hero must not come up a second time.
  detail.Press("qianwang");
  CHECK_FALSE(IsWindowShow(WindowId::ConfirmDialog));
  CHECK(Answer<Protocol3422>({.hero = Awakening({4, 0, 0, 0})}).consumeOtherHeroIds == Numbers{2});
}

TEST_CASE_FIXTURE(Detail, "the skill awakens when all roads are complete") {
  // The third road lacks its last talent, so the skill is refused with a toast until the hero's
  // record is updated.
  GivenHeroes({Awakening({7, 7, 6, 0})});
  const Seen detail = OpenDetail(1, Tab::Awake);
  detail.Press("skill");
  detail.Press("qianwang");
  CHECK(LastToast() == "loc_hero_waken_not_activate_all_tips");
  UpdateOneHeroData(Awakening({7, 7, 7, 0}));
  detail.Press("qianwang");
  CHECK(Answer<Protocol3422>({.hero = Awakening({7, 7, 7, 1}), .returnAward = Prize(1)}).type == AwakeRoad::Skill);
  CHECK(wallet.iron == 500);
  CHECK(detail.Says("The skill"));
  CHECK(Seen(WindowId::HeroAwakeSkillSuccess).Text("desc_label") == "awakened");
  Dismiss();
  CHECK(GetItemNum(prize) == 1);
}

// The map is made 100 wider and 60 higher than the screen, so it can move 50 to either side and 30
// up or down. A drag of 10 is too short to count. In the next one the 20 across are followed in
// full, while the 100 downwards are cut to 30.
TEST_CASE_FIXTURE(Detail, "the map of talents follows a finger and a selection, as far as it reaches") {
  const Size screen = GetScreenSize();
  host::small::LayoutNode("popup_411_awake_map.ani").size = host::Size{screen.width + 100, screen.height + 60};
  host::small::LayoutNode("popup_411_awake_map.ani", "red7").position = host::Point{5000, -5000};
  GivenHeroes({Awakening({})});
  const Seen detail = OpenDetail(1, Tab::Awake);
  const host::engine::Node& map = *detail.At("awake_area").Node("skill").getParent();
  const host::Point start = map.getPosition();
  const auto shift = [&] { return std::pair(map.getPosition().x - start.x, map.getPosition().y - start.y); };
  host::small::DragScreen({100, 100}, {110, 90});
  CHECK(shift() == std::pair(0.0, 0.0));
  host::small::DragScreen({100, 100}, {120, 0});
  CHECK(shift() == std::pair(20.0, -30.0));
  // The talent lies far outside, so the map moves towards it only as far as its edges allow.
  detail.Press("red", {.id = 7});
  Wait(1s);
  CHECK(shift() == std::pair(-50.0, 30.0));
}

// Skins and equipment

TEST_CASE_FIXTURE(Detail, "a skin is activated and raised for shards, and worn in the camp") {
  GivenHeroes({Young(1, captain, 5)});
  // The hero leads the attack from building 8, which is how a change of skin comes to concern the
  // camp.
  UpdateCampRecords({{.bid = 8, .attackHeroId = 1}});
  GivenItems({{shard, 9}});
  const Seen detail = OpenDetail(1, Tab::HeroSkin), page = detail.At("right/skin_page");
  CHECK_FALSE(page.Shows("action_btn"));
  detail.Press("res", {.row = 1});
  CHECK(page.Text("lv_label") == "loc_hero_level_ui(2,2)");
  CHECK(page.Text("shards/number_label") == "{C=#ff6d5a}9/10");
  // The number is added to the nine shards. The page has to redraw although the player did nothing
  // on it.
  ModifyItemNum(shard, 26);  // bought in a window above
  CHECK(page.Text("shards/number_label") == "{C=#83f735}35/10");
  detail.Press("jihuo");
  CHECK(Answer<Protocol3430>().expectLvl == 1);
  CHECK(GetItemNum(shard) == 25);
  CHECK(Seen(WindowId::HeroSkinActive).Says("{C=#C088FF}coat"));
  CHECK(page.Text("attribute1/number_label") == "{C=#ffefda}+200{T=rich/arrow_left_yellow_8.png}{C=#83f735}+400");

  detail.Press("skin");
  CHECK(Answer<Protocol3430>().expectLvl == 2);
  CHECK(GetItemNum(shard) == 5);
  CHECK(Seen(WindowId::HeroSkinUp).Text("attribute_number_label1") == "+400");
  // The skin is now at its highest level, 2, so this press sends nothing and only the request to
  // wear it is left waiting.
  detail.Press("skin");
  detail.Press("jihuo");
  CHECK(WaitingRequests() == Numbers{3431});
  Answer<Protocol3431>();
  CHECK(page.Row(1).Shows("using"));
  CHECK(LastEvent<host::event_change_hero>()->buildId == 8);
}

TEST_CASE_FIXTURE(DemoGame, "the selected slot's piece leads the list, and the quick buttons take only free pieces") {
  constexpr int64_t varga = 2;
  const Seen detail = Open(HeroDetailParams{.modelId = 501, .heroId = varga, .pageType = Tab::HeroEquip});
  const auto worn = [] { return GetHeroDataByHeroId(varga)->equips; };
  detail.Press("zhuangbei", {.id = 2});
  CHECK(detail.Row(0).Text("prop_equip_anim1/amount") == "Lv.3");
  CHECK(detail.Row(0).Text("prop_equip_anim2/amount") == "Lv.4");
  CHECK(detail.Row(1).Text("prop_equip_anim2/amount") == "Lv.12");
  CloseWindow(WindowId::FloatingLayer);
  // Equipment that grows through a message from the server, not through a press here, has to show
  // its new level in the open list as well.
  EquipRecord grown = *GetEquipDataById(8);
  ++grown.lvl;
  ServerSends(23401, Message23401{.equip = grown, .upgrade = EquipUpgradeInfo{.slot = 1, .equipId = 8}});
  CHECK(detail.Row(0).Text("prop_equip_anim1/amount") == "Lv.4");

  detail.Press("dropdown");
  Seen(WindowId::FloatingLayer).Press("sort", {.id = 2});
  detail.Press("equip", {.id = 2});
  Settle();
  CHECK(worn() == Numbers{7, 8, 9, 11, 0, 0});
  detail.Press("equip", {.id = 1});
  Settle();
  // Numbers(6) is six zeros, one for each empty slot, and not a list with the single number 6.
  CHECK(worn() == Numbers(6));
  // The link is kept on both sides, so the piece must forget its hero too, or it would not be free
  // for others.
  CHECK(GetEquipDataById(9)->heroId == 0);
}

}  // namespace
}  // namespace game
