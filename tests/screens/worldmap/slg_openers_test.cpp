/*
 * Checks the functions that open the map's cards, lists and dialogs, and the conditions they set.
 * Some open at once from what the game already knows. Others ask the server first, so a test calls
 * the opener, answers the waiting request and then reads the parameters that the window was given.
 * Between the call and the reply the player may tap again or turn elsewhere, and the tests settle
 * what a reply may still open then.
 */
#include "screens/worldmap/slg_openers.h"
#include "core/timeutils.h"
#include "host/small/world/scenes.h"
#include "records/player/data_item.h"
#include "screens/worldmap/king_war/window_643_slg_build_occupy_time.h"
#include "screens/worldmap/targets/window_621_slg_union_map_tip.h"
#include "tables/ct_battle_config.h"
#include "tables/ct_slg_map_union.h"
#include "tests/records/worldmap/map_game.h"

namespace game {
namespace {

using enum EVENT_TYPE;

struct OpeningGame : MapGame {
  // Runs anew for each test and for each pass through a test's subcases. The tests ask of these
  // windows only whether they are shown and with which parameters.
  OpeningGame() {
    for (const WindowId window :
         {WindowId::SLGUnionMapTip, WindowId::SLGBuildOccupyTime, WindowId::SLGMapMilitary, WindowId::SLGSearchHud,
          WindowId::SLGUnionMap, WindowId::HUD, WindowId::TaskPreview, WindowId::PlayerInfoHud, WindowId::ChatPreview,
          WindowId::EmbattleEntrance, WindowId::DiamondNotEnough}) {
      StandInFor(window);
    }
  }
};

TEST_CASE_FIXTURE(OpeningGame, "the card of an ally's city or a front knows the player's reinforcement there") {
  const SLGUnitRecord city = City(5, ally, {20, 20});
  OpenSLGMapTip(City(6, enemy, {30, 30}), {});
  CHECK(ParamsOf<SLGUnionMapTipParams>().unit.id == 6);
  CHECK(MapEvents() == Events{e_event_type_slg_close_select_pos_effect, e_event_type_slg_hide_move_city_anim});

  OpenSLGMapTip(city, {});
  // Of the player's two marches in the reply the later one, 2, is taken. March 3 is not his and is
  // passed over.
  const Protocol6035Reply support{.march = {March(1, playerId), March(2, playerId), March(3, enemy)}};
  CHECK(Answer<Protocol6035>(support) == Protocol6035{.mapId = 1, .objId = 5});
  CHECK(ParamsOf<SLGUnionMapTipParams>().marchId == 2);

  ServerSends(26003, Message26003{.troop = {{.troopId = 1, .marchId = 7}, {.troopId = 2, .marchId = 8}},
                                  .march = {March(7, playerId, SLGAtkType::reinforce, 4711),
                                            March(8, playerId, SLGAtkType::reinforce, ally)}});
  OpenSLGMapTip(city, {});
  // The game's own marches now include one that reinforces this city's owner, so no request is
  // made. March 7 goes to another player, 4711, which leaves 8.
  CHECK(WaitingRequests().empty());
  CHECK(ParamsOf<SLGUnionMapTipParams>().marchId == 8);

  // Now 7 is bound for front 1 and 8 is going home, so neither counts for the city: the server is
  // asked again, and its empty reply gives march 0. For a front the configuration id decides, so
  // front 2 has no march either.
  SLGMarchRecord toFront = March(7, playerId, SLGAtkType::reinforce);
  SLGMarchRecord home = March(8, playerId, SLGAtkType::reinforce, ally);
  toFront.front = SLGConfigRow{1};
  home.state = SLGTroopState::backing;
  ServerSends(26003, Message26003{.march = {toFront, home}});
  OpenSLGMapTip(city, {});
  Answer<Protocol6035>();
  CHECK_MESSAGE(ParamsOf<SLGUnionMapTipParams>().marchId == 0, "he is on his way home, and another may go");
  for (const auto& [front, marchId] : {std::pair(1, 7), {2, 0}}) {
    OpenSLGMapTip({.id = 9, .type = SLGObjectType::front, .front = SLGUnitFront{.cfgId = front}}, {});
    CHECK(ParamsOf<SLGUnionMapTipParams>().marchId == marchId);
  }
}

TEST_CASE_FIXTURE(OpeningGame,
                  "of several taps on allies' cities, the last one opens its card, and no other comes after it") {
  // The body runs once for each subcase, and each of them leaves the request for city 6 as the
  // last one to answer.
  OpenSLGMapTip(City(5, ally, {20, 20}), {});
  SUBCASE("at once") {
    OpenSLGMapTip(City(6, ally, {30, 30}), {});
    Answer<Protocol6035>();
  }
  SUBCASE("when the first is never answered") {
    TakeRequest(Protocol6035::protocolNumber);
    OpenSLGMapTip(City(6, ally, {30, 30}), {});
  }
  SUBCASE("when the first has waited in vain") {
    const host::small::SentRequest late = TakeRequest(Protocol6035::protocolNumber);
    // After 21 seconds the first request no longer holds up a second tap, but its reply can still
    // arrive, and it may not open the card of city 5.
    Wait(21s);
    OpenSLGMapTip(City(6, ally, {30, 30}), {});
    host::small::DeliverReply(late, host::pb::encodeAny(Protocol6035Reply{}));
  }
  CHECK_FALSE(IsWindowShow(WindowId::SLGUnionMapTip));
  Answer<Protocol6035>();
  CHECK(ParamsOf<SLGUnionMapTipParams>().unit.id == 6);
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(OpeningGame, "the card of an ally's city does not open over what the player has turned to since") {
  OpenSLGMapTip(City(5, ally, {20, 20}), {});
  OpenWindow(WindowId::SLGMapMilitary);
  Answer<Protocol6035>();
  CHECK_FALSE(IsWindowShow(WindowId::SLGUnionMapTip));
}

TEST_CASE_FIXTURE(OpeningGame, "the running occupation of a front counts for its holder, listed or not") {
  const auto line = [](int64_t id, seconds time) { return SLGOccupyLine{AllianceSummary{.alliId = id}, time}; };
  using Time = std::tuple<int64_t, seconds, bool>;
  const auto shownFor = [&](int64_t holder) {
    // The 120 seconds that are running are added to the 100 the holder has in the list, which
    // makes 220. A holder without a line gets one of its own with 120. The longest time comes
    // first, and with holder 0 nothing is added or marked as running.
    const SLGUnitFront front{.cfgId = 2, .occupiedStartAt = timeutils::Now() - 120s};
    OpenSLGBuildOccupyTimeView({.id = 4, .alliId = holder, .front = front});
    Answer<Protocol6037>({{line(ownAlliance, 100s), line(503, 200s)}});
    std::vector<Time> times;
    const auto params = ParamsOf<SLGBuildOccupyTimeParams>();
    for (const auto& time : params.occupyTime) times.emplace_back(time.alliance->alliId, time.duration, time.occupyNow);
    return times;
  };
  See({.alliance = {{.alliId = ownAlliance}, {.alliId = otherAlliance}}});
  CHECK(shownFor(ownAlliance) == std::vector<Time>{{ownAlliance, 220s, true}, {503, 200s, false}});
  CHECK(shownFor(otherAlliance) ==
        std::vector<Time>{{503, 200s, false}, {otherAlliance, 120s, true}, {ownAlliance, 100s, false}});
  CHECK(shownFor(0) == std::vector<Time>{{503, 200s, false}, {ownAlliance, 100s, false}});
}

TEST_CASE_FIXTURE(OpeningGame, "the intelligence opens with the state of automatic joining, once the map is open") {
  // The second tap comes while the first request is still waiting, and sends no other.
  for (int tap = 0; tap < 2; ++tap) OpenMilitaryView();
  CHECK(WaitingRequests().size() == 1);
  Answer<Protocol6011>({.queue = 3});
  CHECK(IsWindowShow(WindowId::SLGMapMilitary));
  CHECK(gSLGData.autoJoin.queue == 3);
  host::small::player.level = 6;
  OpenMilitaryView();
  CHECK(WaitingRequests().empty());
  CHECK(host::small::toasts.size() == 1);
}

TEST_CASE_FIXTURE(OpeningGame, "the search is refused in the king war's area, but always gives the HUD back") {
  GivenRows<ct_slg_map_union>({{.id = 1, .start = "100|100", .end = "150|150", .level = 5}});
  OpenWindow(WindowId::HUD);
  OpenSLGSearchView(SLGSearchType::Oil);
  CHECK(IsWindowShow(WindowId::SLGSearchHud));
  CHECK_FALSE(IsWindowShow(WindowId::HUD));

  // The city stands on the very corner of the area, {100, 150}, so the bounds themselves belong to
  // it.
  See({.unit = {City(1, playerId, {100, 150})}});
  CloseSLGSearchView();
  OpenSLGSearchView(SLGSearchType::Oil);
  CHECK(LastToast() == "loc_activity_slg_king_war_tips_2");
  CHECK_FALSE(IsWindowShow(WindowId::SLGSearchHud));
  CHECK(IsWindowShow(WindowId::HUD));
  CHECK(IsWindowShow(WindowId::ChatPreview));
}

TEST_CASE_FIXTURE(OpeningGame, "a city with a shadow can go back to it, and the camera follows") {
  // The camera's scale is this value divided by 10000, which gives 0.75.
  GivenRows<ct_battle_config>({{.id = 275, .value = "7500"}});
  host::small::EnterScene(host::SCENE_TYPE::SCENE_SLG_UNION);
  SLGUnitRecord city = City(1, playerId, {100, 100});
  // Neither a missing city nor, in the next call, one without a shadow brings up the dialog.
  SLGReturnShadow();
  See({.unit = {city}});
  SLGReturnShadow();
  CHECK_FALSE(IsWindowShow(WindowId::ConfirmDialog));

  city.city.edit().shadowPoint = MapTile{12, 13};
  See({.unit = {city}});
  SLGReturnShadow();
  CHECK(Seen(WindowId::ConfirmDialog).Says("loc_slg_go_back_to_shadow_confirm(12,13)"));
  CHECK(Seen(WindowId::ConfirmDialog).Says("btn_consume_11_diamond"));
  Seen(WindowId::ConfirmDialog).Press("confirm");
  // The reply may name another tile than the shadow's {12, 13}. The camera follows the reply, to
  // {12, 14}.
  CHECK(Answer<Protocol6007>({MapTile{12, 14}}) ==
        Protocol6007{.mapId = 1, .itemId = SLGItem::Relocation, .useDiamond = true, .returnShadow = true});
  CHECK(host::small::player.diamond == 40);
  REQUIRE(gSLGData.jumpTileParam);
  CHECK(gSLGData.jumpTileParam->tile == MapTile{12, 14});
  CHECK(gSLGData.jumpTileParam->scale == 0.75);

  // The 40 diamonds left do not pay for another return, and this is found out before anything is
  // sent.
  SLGReturnShadow();
  Seen(WindowId::ConfirmDialog).Press("confirm");
  CHECK(IsWindowShow(WindowId::DiamondNotEnough));
  CHECK(WaitingRequests().empty());

  ModifyItemNum(SLGItem::Relocation, 1);
  SLGReturnShadow();
  CHECK(Seen(WindowId::ConfirmDialog).Says("loc_slg_map_button_relocation"));
  // The item goes away while the dialog is open, yet the request still follows what the dialog
  // offered, the item and not diamonds.
  ModifyItemNum(SLGItem::Relocation, -1);
  Seen(WindowId::ConfirmDialog).Press("confirm");
  CHECK_FALSE(Answer<Protocol6007>().useDiamond);
}

TEST_CASE_FIXTURE(OpeningGame, "however the player takes the news of his city's fall, the camera goes there") {
  const Message26006 news{.cityDefeated = SLGCityDefeated{"Karim"}};
  ServerSends(26006, news);
  CHECK(Seen(WindowId::ConfirmDialog).Says("loc_activity_slg_king_war_dead_content(Karim)"));
  Seen(WindowId::ConfirmDialog).Press("confirm");
  // The same news is sent again so that the back key can close it this time. Each way adds one
  // event, hence 2.
  ServerSends(26006, news);
  PressBackKey();
  CHECK(CountEvents(e_event_type_slg_move_self_pos) == 2);
}

}  // namespace
}  // namespace game
