/*
 * Plays the window that gives a camp its hero, in a simulated city whose server answers when a
 * test says so. A test opens the window with parameters for a camp, a side and a kind of battle,
 * presses its cards or calls PlaceCampHero directly, then answers or refuses the waiting request
 * and reads labels, skins and events. Formations kept by the server change with its reply, the
 * others at once. The camps, heroes and records of the fixture are shared by the tests, so the
 * expected numbers of cards follow from them.
 */
#include "screens/heroes/roster/window_430_hero_garrison_list.h"
#include "core/timeutils.h"
#include "host/event_classes.h"
#include "host/small/world/city.h"
#include "host/windows.h"
#include "protocol/module_11_player.h"
#include "protocol/module_12_building.h"
#include "records/alliance/data_corps_battle.h"
#include "records/alliance/data_corps_battle4.h"
#include "records/alliance/data_corps_card.h"
#include "records/heroes/data_hero_formation.h"
#include "records/modes/data_ore.h"
#include "records/player/data_hero_camp.h"
#include "tables/ct_function_unlock.h"
#include "tests/records/events/event_game.h"
#include "tests/screens/heroes/hero_screens_game.h"

namespace game {
namespace {

using host::small::city;

/// Three camps, of which the second is being built. Hero 1 attacks from the first, hero 3 from the third.
struct Camps : HeroScreensGame {
  static constexpr int64_t first = 10, third = 30;
  Camps() {
    using namespace host::BUILDING_STATE;
    // Heroes 3 and 4 are of the same model, so one of them on a camp rules out the other for that
    // side. Each id equals the last number given, which lets a level label tell which hero is
    // meant.
    GivenHeroes({Young(1, sergeant, 4, 1), Young(2, captain, 5, 2), Young(3, medic, 5, 3), Young(4, medic, 5, 4)});
    constexpr int64_t camp = host::ENUM_BUILDING_MODEL_ID::BUILDING_MODEL_ID_MarshalCenter;
    city.buildings = {{.id = first, .modelId = camp},
                      {.id = 20, .modelId = camp, .state = kBuildingState_Build},
                      {.id = third, .modelId = camp}};
    // Neither record names a defender, so the defending side starts empty.
    UpdateCampRecords({{.bid = first, .attackHeroId = 1}, {.bid = third, .attackHeroId = 3}});
  }
  static Seen Open(const HeroGarrisonListParams& params) {
    OpenWindow(params);
    return Seen(WindowId::HeroGarrisonList);
  }
};

TEST_CASE_FIXTURE(Camps,
                  "a camp offers no model that stands in another of its side, and pages over those that are ready") {
  const Seen camp = Open({.buildId = first});
  // Hero 3 attacks from the third camp, which takes both medics out and leaves heroes 1 and 2.
  CHECK(Cells(camp, 3, "lv_label") == Texts{"loc_hero_level(1)", "loc_hero_level(2)"});
  CHECK(camp.Row(0).Skin("card_anim1") == "card_select");
  // The second tab is the defence, where nobody stands yet: both medics are offered, and the camp
  // has no hero selected.
  camp.Press("tag", {.id = 2});
  CHECK(Cells(camp, 3, "lv_label").size() == 4);
  CHECK(camp.Skin() == "unselected");
  // From camp 1 the next is camp 3, past the one being built, and after it the paging starts over
  // at camp 1.
  for (const char* expected : {"loc_hero_base_title(3)", "loc_hero_base_title(1)"}) {
    camp.Press("xiayige");
    CHECK(camp.Says(expected));
  }
  city.buildings.clear();
  CHECK(Open({.buildId = first}).Skin() == "empty");
  // No check follows, because the press has merely to get through when there is no camp left to
  // page to.
  camp.Press("shangyige");
}

TEST_CASE_FIXTURE(Camps, "a camp of the city changes with the reply, and its own menu tells the city of the defender") {
  const Seen camp = Open({.buildId = third, .onlyShowDefend = true});
  camp.Press("card", {.id = 1, .row = 0});
  // A refusal has to leave the camp as it was, and the card has to work again afterwards.
  Refuse<Protocol1210>();
  CHECK(camp.Skin() == "unselected");
  camp.Press("card", {.id = 1, .row = 0});
  const Protocol1210 saved = Answer<Protocol1210>();
  // The first card of the defence is hero 4, and type 1 stands for the defending side.
  CHECK(Numbers{saved.bid, saved.type, saved.heroId} == Numbers{third, 1, 4});
  CHECK(camp.Text("detail/attribute1/number_label") == "1300");
  // The camp has number 3 although two are ready, so the one being built is counted as well.
  CHECK(LastEvent<host::event_change_hero>()->m_heroData.heroBaseIndex == 3);
  // Hero 4 stands there by now, so choosing him again asks the server for nothing.
  camp.Press("card", {.id = 1, .row = 0});
  CHECK(WaitingRequests().empty());

  ForgetEvents();
  // The same save from a window opened without onlyShowDefend must not raise the event for the
  // city.
  Open({.buildId = first, .selectTabIndex = FormationSide::Defend}).Press("card", {.id = 1, .row = 0});
  Answer<Protocol1210>();
  CHECK_FALSE(LastEvent<host::event_change_hero>());
}

TEST_CASE_FIXTURE(Camps, "every other formation is saved or announced in its own way") {
  using enum EmBattleType;
  using enum EVENT_TYPE;
  constexpr FormationSide attack = FormationSide::Attack, defend = FormationSide::Defend;
  // Where no request is listed, the formation changes at once and the event follows directly. With
  // a request, both are expected after the reply.
  const struct {
    HeroFormation formation;
    Numbers requests;
    EVENT_TYPE event;
  } cases[] = {
      {{CorpsBattle, defend}, {4204}, e_event_type_corps_battle_formation_refresh},
      {{Ore, attack}, {4301}, e_event_type_ore_formation_refresh},
      {{EventBoss, defend}, {}, e_event_type_boss_hero_refresh},
      {{Expedition, defend}, {}, e_event_type_expedition_hero_formation_refresh},
      {{CorpsCard, attack}, {}, e_event_type_corps_card_update_hero},
      {{CorpsBattle4, attack}, {4706}, e_event_type_corps_card_update_hero},
  };
  for (const auto& kind : cases) {
    CAPTURE(static_cast<int>(kind.formation.type));
    ForgetEvents();
    PlaceCampHero(kind.formation, first, 2);
    REQUIRE(WaitingRequests() == kind.requests);
    for (const int64_t number : kind.requests) host::small::DeliverReply(TakeRequest(number), "");
    CHECK(kind.formation.Heroes() == HeroFormationMap{{first, 2}});
    CHECK(CountEvents(kind.event) == 1);
  }
  // The card war has an attack of its own, but its defence is that of the camp, hence the camp's
  // request with type 1.
  PlaceCampHero({CorpsCard, defend}, first, 2);
  CHECK(Answer<Protocol1210>().type == 1);
}

TEST_CASE_FIXTURE(Camps, "a model that has fought is offered neither against the boss nor to attack in the card war") {
  using enum EmBattleType;
  constexpr int64_t bossEvent = EventGame::eventId;
  EventGame::GivenEvent(1, {.bossChallenge = BossChallengeDetail{.heroModelId = {medic}}});
  gCorpsCard.upHeroId = {captain};
  const struct {
    HeroGarrisonListParams params;
    size_t offered;
    const char* tips;
  } cases[] = {
      {{.buildId = first, .emBattleType = EventBoss, .isBossBattle = true, .actId = bossEvent},
       2,
       "loc_activity_boss_hero_tips"},
      {{.buildId = first, .emBattleType = EventBoss, .actId = bossEvent}, 4, "loc_hero_base_tips"},
      {{.buildId = first, .emBattleType = CorpsCard}, 3, "loc_corps_table_hero_tips"},
      {{first, FormationSide::Defend, CorpsCard}, 4, "loc_corps_table_hero_tips"},
  };
  for (const auto& [params, offered, tips] : cases) {
    const Seen camp = Open(params);
    CHECK(Cells(camp, 3, "lv_label").size() == offered);
    CHECK(camp.Text("tips_label") == tips);
  }
}

TEST_CASE_FIXTURE(Camps, "a wounded attacker counts down, and is healed while the window is open") {
  UpdateWoundHeroList({{.id = 1, .startAt = timeutils::Now(), .duration = 5s}});
  const Seen card = Open({.buildId = first}).Row(0).At("card_anim1");
  CHECK(card.Skin() == "healing_select");
  const std::string before = card.Text("healing_label2");
  Wait(2s);
  // The labels are compared as text, which needs a countdown whose text sorts like the time it
  // shows.
  CHECK(card.Text("healing_label2") < before);
  // Six seconds have passed by then, one more than the wound lasts.
  Wait(4s);
  CHECK_FALSE(CheckIsWoundHero(1));
  CHECK(card.Skin() == "card_select");
}

TEST_CASE_FIXTURE(Camps, "while the tutorial points at a card, nothing else acts") {
  host::WindowManager::GetCurrentWindowManager().OpenWindow(host::WINDOW_TYPE::LAYER_SCENE_TRIGGER);
  const Seen camp = Open({.buildId = first});
  Wait(1s);
  PushEvent(host::event_trigger_action_focus_garrison_hero{2});
  // This press has to be ignored. The count of one at the end proves it, as the second press on
  // the same button accounts for that event.
  camp.Press("guanbi");
  // The second card of the row is hero 2, at whom the tutorial points. Choosing him gives the
  // other buttons back.
  camp.Press("card", {.row = 0, .at = "card_anim2"});
  CHECK(Answer<Protocol1210>().heroId == 2);
  camp.Press("guanbi");
  CHECK(CountEvents(host::EVENT_TYPE::e_event_trigger_event_hero_garrison_close) == 1);
}

TEST_CASE_FIXTURE(Camps, "the tutorial goes on when it points at the hero who stands there already") {
  const auto guide = std::static_pointer_cast<host::GuideLayer>(
      host::WindowManager::GetCurrentWindowManager().OpenWindow(host::WINDOW_TYPE::LAYER_SCENE_TRIGGER));
  const Seen camp = Open({.buildId = first});
  Wait(1s);
  PushEvent(host::event_trigger_action_focus_garrison_hero{1});
  // Choosing the hero who stands there sends no request, so the tutorial cannot wait for a reply:
  // the press itself has to report success and unlock the screen.
  camp.Press("card", {.row = 0, .at = "card_anim1"});
  CHECK(CountEvents(host::EVENT_TYPE::e_event_trigger_event_hero_garrison_success) == 1);
  CHECK_FALSE(guide->isLockScreen());
}

TEST_CASE_FIXTURE(Camps, "a formation that the server keeps changes when it has agreed, one camp after the other") {
  using enum EmBattleType;
  for (const auto& [type, request] : {std::pair(CorpsBattle, 4204), {Ore, 4301}, {CorpsBattle4, 4706}}) {
    CAPTURE(request);
    const HeroFormation formation{type, FormationSide::Attack};
    const Seen camp = Open({.buildId = first, .emBattleType = type});
    PlaceCampHero(formation, first, 2);
    host::small::DeliverRefusal(request, 1);
    // The refused request is taken out, so that the next TakeRequest gets the one for hero 1.
    TakeRequest(request);
    CHECK(formation.Heroes().empty());
    PlaceCampHero(formation, first, 1);
    // This placing is dropped while the one before it waits for its reply, so the third camp is
    // missing from the result below.
    PlaceCampHero(formation, third, 4);  // the screen is blocked
    host::small::DeliverReply(TakeRequest(request), "");
    CHECK(formation.Heroes() == HeroFormationMap{{first, 1}});
    CHECK(camp.Text("hero_card/lv_label") == "loc_hero_level(1)");
  }
}

TEST_CASE_FIXTURE(Camps, "a formation that the server tells is shown, such as one whose saving has lost its reply") {
  using enum EmBattleType;
  using Heroes = HeroFormationMap;
  // The first two kinds are told in reply to a request, the last by a message that the server
  // sends unasked.
  const std::pair<EmBattleType, void (*)(const Heroes& attack)> cases[] = {
      {CorpsBattle,
       [](const Heroes& attack) {
         RequestCorpsBattleFormation();
         Answer<Protocol4203>({.attack = attack});
       }},
      {Ore,
       [](const Heroes& attack) {
         RequestOreBattleFormation();
         Answer<Protocol4300>({.attack = attack});
       }},
      {CorpsBattle4,
       [](const Heroes& attack) {
         ServerSends(24700, Message24700{.player = ScufflePlayerEntry{.heroForm = ScuffleHeroForm{.attack = attack}}});
       }},
  };
  GivenRows<ct_function_unlock>({{.ID = FUNC_UNLOCK_TYPE::ore}});
  for (const auto& [type, tell] : cases) {
    CAPTURE(static_cast<int>(type));
    const Seen camp = Open({.buildId = first, .emBattleType = type});
    // The window is open already, so it has to redraw its hero when the records change under it.
    tell({{first, 2}});
    CHECK(camp.Text("hero_card/lv_label") == "loc_hero_level(2)");
  }
}

TEST_CASE_FIXTURE(Camps, "an empty camp and the card war show nothing of what the window has shown before") {
  UpdateWoundHeroList({{.id = 1, .startAt = timeutils::Now(), .duration = 1h}});
  // Hero 1 is now both wounded and locked, so the first opening fills the healing label and the
  // lock that the later ones have to clear.
  UpdateOneHeroData(Locked(Young(1, sergeant, 4, 1)));
  Open({.buildId = first});
  const Seen camp = Open({.buildId = first, .emBattleType = EmBattleType::EventBoss, .isBossBattle = true});
  CHECK(camp.Animation("") == "boss_challenge");
  Open({.buildId = first, .emBattleType = EmBattleType::CorpsCard});
  // The same Seen reads the window after it has been opened again, so it sees the new animation in
  // place of the boss's.
  CHECK(camp.Animation("") == "Push");
  CHECK_FALSE(camp.Shows("hero_card/lock"));
  CHECK(camp.Text("hero_card/healing_label2") == "");
  Wait(2s);
  TouchOutside();
  CHECK_MESSAGE(IsWindowShow(WindowId::HeroGarrisonList), "the choice for the card war is left by its button alone");
}

}  // namespace
}  // namespace game
