/*
 * Drives the battlefield through server messages and requests, and checks the store, the queries
 * on points and the events that redraw the screen. The fixture has already entered the field, so a
 * test starts with the troop at point 4, 5 mobility and no events counted. Where the troop stands
 * follows from two sources, its march and its garrison, and much of the file is about which of
 * them counts. Later tests cover marks, the cost of marching, buying mobility and its recovery
 * over time.
 */
#include "core/timeutils.h"
#include "screens/alliance/war/window_764_corps_battle_buy_mobility.h"
#include "tests/records/alliance/battlefield_game.h"

namespace game {
namespace {

namespace small = host::small;
using namespace CorpsBattleStage;
using enum EVENT_TYPE;
using enum ZULAvaMarchState;

/// The points that are redrawn while it lives.
struct Refreshes {
  // Shared with the listener, which is never taken off the list and so may run after this object
  // is gone.
  std::shared_ptr<Numbers> points = std::make_shared<Numbers>();
  Refreshes() {
    small::events.listeners.push_back([seen = points](const host::Event& event) {
      if (EventId(event.m_Event) == e_event_type_corps_battle_point_refresh)
        seen->push_back(ReadEvent<CorpsBattlePointRefresh>(event).pointId);
    });
  }
  // Empties the list as it reads it, so each call gives only the points since the last one.
  Numbers Take() const { return std::exchange(*points, {}); }
};

TEST_CASE_FIXTURE(BattlefieldGame, "entering the field replaces the tasks, and the points only with others") {
  war.pointList[2] = {.id = 2};
  UpdateCorpsBattleTask({{.taskId = 3}});
  RequestEnterCorpsBattle();
  // The reply has tasks but neither points nor a player. Tasks are replaced, points stay, and the
  // player with his two places falls back to 0.
  Answer<Protocol4205>({.tasks = {{.taskId = 5}}});
  CHECK(TaskIds(GetCorpsBattleTask()) == Numbers{5});
  CHECK(GetPointData(2));
  CHECK(Numbers{war.player.playerId, war.stayPointId, war.garrisonPointId} == Numbers{0, 0, 0});
  CHECK(CountEvents(e_event_type_corps_battle_player_refresh) == 1);  // the resource bar has his mobility

  RequestEnterCorpsBattle();
  // A reply with points replaces the whole map, so point 2 is gone rather than kept beside 7.
  Answer<Protocol4205>({.points = {{.id = 7}}});
  CHECK(GetPointData(7));
  CHECK_FALSE(GetPointData(2));
}

TEST_CASE_FIXTURE(BattlefieldGame, "the troop is where it has marched to, also when the field is fetched anew") {
  const auto fetchField = [] {
    RequestEnterCorpsBattle();
    // The reply says point 4 both times. Only the march that is known from before can make a
    // difference.
    Answer<Protocol4205>({.player = AvaPlayer{.playerId = playerId, .pointId = 4}});
  };
  FieldChanges({.march = {{playerId, MarchTo(7, march_staying)}}});
  Fetch(Matched(Crazy));
  fetchField();
  // A march that stays at its target outranks the garrison for where the troop is, but the
  // garrison itself is still what the reply says.
  CHECK(Numbers{war.stayPointId, war.garrisonPointId} == Numbers{7, 4});
  FieldChanges({.march = {{playerId, MarchTo(9, march_walking)}}});
  fetchField();
  // A walking march has not arrived, so the garrison counts.
  CHECK(war.stayPointId == 4);
}

TEST_CASE_FIXTURE(BattlefieldGame, "the next war begins without the holders and the marks of the last one") {
  FieldChanges({.point = {{3, {.id = 3}}}});
  ServerSends(24202, Message24202{.updated = {{3, {.flag = 1}}}});
  // Settling the war keeps points and marks for a last look. They go only with the stage after it.
  Fetch(Matched(Settle));
  CHECK(GetPointData(3));
  Fetch({.stage = Truce});
  CHECK_FALSE(GetPointData(3));
  CHECK(war.flagList.empty());
}

TEST_CASE_FIXTURE(BattlefieldGame, "a point is whose alliance holds it, and a headquarters always its side's") {
  using enum CorpsPointState;
  const auto held = [](int64_t allianceId, const char* type) {
    return AvaPoint{.occupier = AvaOccupier{allianceId, type}};
  };
  // Point 25 is the enemy's headquarters, but nothing is known of it before the first message, so
  // it is free.
  CHECK(GetPointState(25) == Free);
  FieldChanges({.point = {{1, {}},
                          {2, held(corpsId, "alliance")},
                          {3, held(enemyId, "alliance")},
                          {4, held(0, "npc")},
                          {5, {}},
                          {25, held(corpsId, "alliance")}}});
  // The player is on the left, so 1 is his without an occupier, and 25 is the enemy's even though
  // his own alliance is entered as holding it.
  for (const auto& [pointId, state] : {std::pair{1, Own}, {2, Own}, {3, Enemy}, {4, Npc}, {5, Free}, {25, Enemy}})
    CHECK_MESSAGE(GetPointState(pointId) == state, "point ", pointId);

  // Without an alliance the own id is 0, the same as the id of the computer's occupier. Comparing
  // ids alone would make point 4 the player's own.
  war.mineAlliance = {};  // as before the field is entered: no alliance is not the computer
  CHECK(GetPointState(4) == Npc);
}

TEST_CASE_FIXTURE(BattlefieldGame, "while they prepare, a side has only its half and sees only its own fights") {
  // Runs a question over a fixed set of points and keeps those that say yes. 0 is no point, and 1
  // and 25 are the headquarters.
  const auto those = [](bool (*question)(int64_t)) {
    Numbers points{0, 1, 4, 11, 12, 14, 15, 25};
    std::erase_if(points, std::not_fn(question));
    return points;
  };
  // The last march has no path, so it has no target that could be fought over and must not break
  // the questions.
  FieldChanges({.march = {{carol, MarchTo(11, march_battling)},
                          {dmitri, MarchTo(12, march_staying)},
                          {ingrid, MarchTo(15, march_battling, enemyId)},
                          {99, {.state = march_battling}}}});
  CHECK(those(IsPointFoughtOver) == Numbers{11, 15});
  // The menu shows on neither headquarters, nor on 0.
  CHECK(those(CheckShowPointMenu) == Numbers{4, 11, 12, 14, 15});
  CHECK(those(IsGarrisoningPoint) == Numbers{4});
  CHECK(CheckPointCanClick(13));

  war.stage = Prepare;
  // The enemy's fight at 15 is hidden now, while the own one at 11 still shows.
  CHECK(those(IsPointFoughtOver) == Numbers{11});
  CHECK(those(IsGarrisoningPoint).empty());
  CHECK(those(CheckPointCanClick) == Numbers{1, 4, 11});
  // Puts the player on the right. Points 12 and 14 belong to neither half, so they can be tapped
  // from neither side during preparation.
  war.selfHQId = 25;
  CHECK(those(CheckPointCanClick) == Numbers{15, 25});
}

TEST_CASE_FIXTURE(BattlefieldGame, "the player's troop walks, arrives and comes home") {
  const Refreshes refreshes;
  FieldChanges({.march = {{playerId, MarchTo(7, march_walking)}}});
  // While walking, the troop's place is still the one it left, and only the target is new.
  // CheckStayInPoint says no all the same, since it is not standing there.
  CHECK(Numbers{war.stayPointId, war.moveTargetPointId} == Numbers{4, 7});
  CHECK_FALSE(CheckStayInPoint(4));
  CHECK(refreshes.Take() == Numbers{4});

  FieldChanges({.march = {{carol, MarchTo(9, march_walking)}}});
  CHECK_FALSE(CheckStayInPoint(4));  // whoever else marches meanwhile
  CHECK(war.playerMarchMap.size() == 2);
  // The map of all marches has grown to two, but the map for redrawing holds only what the last
  // message brought.
  CHECK(war.refreshMarchMap.size() == 1);

  FieldChanges({.march = {{carol, MarchTo(9, march_battling)}, {playerId, MarchTo(7, march_staying)}}});
  CHECK(CheckStayInPoint(7));
  // Point 7 is redrawn twice, once before and once after 9. The repeats are not merged.
  CHECK(refreshes.Take() == Numbers{7, 9, 7});
  CHECK(CountEvents(e_event_type_corps_battle_point_data_refresh) == 1);
  CHECK(LastEvent<CorpsBattleTroopArrived>()->pointId == 7);

  FieldChanges({.player = {{playerId, {.playerId = playerId, .pointId = 5}}}});
  // The garrison moves to 5, but the troop still stays at 7 as long as its march exists.
  CHECK(Numbers{war.stayPointId, war.garrisonPointId} == Numbers{7, 5});
  FieldChanges({.marchDeleted = {playerId}});
  // With the march deleted, the place falls back to the garrison.
  CHECK(war.stayPointId == 5);
  CHECK(war.deletedMarches == Numbers{playerId});
  FieldChanges({.player = {{playerId, {.playerId = playerId, .pointId = 6}}}});
  // Without a march, the place follows the garrison at once.
  CHECK(war.stayPointId == 6);
  FieldChanges({.march = {{playerId, MarchTo(6, march_walking)}}});
  FieldChanges({.marchDeleted = {playerId}});
  // A march that is deleted before it arrives leaves the troop at home and standing there again.
  CHECK(CheckStayInPoint(6));

  CHECK_FALSE(IsAttackedInGarrison(6));
  // A battling march of the player to the point of his own garrison means that he is defending it.
  FieldChanges({.march = {{playerId, MarchTo(6, march_battling)}}});
  CHECK(IsAttackedInGarrison(6));
}

TEST_CASE_FIXTURE(BattlefieldGame, "who hears of the troop's arrival finds it there") {
  FieldChanges({.march = {{playerId, MarchTo(7, march_walking)}}});
  const auto isThere = std::make_shared<bool>(false);
  small::events.listeners.push_back([isThere](const host::Event& event) {
    // Asks from inside the event. Both the troop's place and its march must be stored before the
    // event is raised, or a listener would draw the old state.
    if (EventId(event.m_Event) == e_event_type_corps_battle_point_data_refresh)
      *isThere = CheckStayInPoint(7) && gCorpsBattleData.playerMarchMap.at(playerId).state == march_staying;
  });
  FieldChanges({.march = {{playerId, MarchTo(7, march_staying)}}});
  CHECK(*isThere);
}

TEST_CASE_FIXTURE(BattlefieldGame, "the parts of the field's news come in their order, and strangers are dropped") {
  const Events all{e_event_type_corps_battle_march_refresh, e_event_type_corps_battle_march_delete,
                   e_event_type_corps_battle_score_refresh, e_event_type_corps_battle_player_refresh,
                   e_event_type_corps_battle_point_refresh};
  // Carol's march comes and goes in the same message. Deletions are applied after additions, so no
  // march is left. Alliance 99 is neither side and must change nothing.
  const Message24201 news{.march = {{carol, MarchTo(9, march_walking)}},
                          .marchDeleted = {carol},
                          .alliance = {{corpsId, Alliance(corpsId, 6)}, {99, Alliance(99, 1)}},
                          .player = {{carol, {.playerId = carol, .actValue = 9}}},
                          .point = {{3, {.id = 3}}}};
  FieldChanges({});
  ServerSends(24201, news, /*code=*/1);
  CHECK(EventsAmong(all).empty());

  FieldChanges(news);
  // Compares the sequence and not just the set: marches, deletions, score, player, points.
  CHECK(EventsAmong(all) == all);
  CHECK(war.playerMarchMap.empty());
  CHECK(Numbers{war.mineAlliance.preparedPoints, war.otherAlliance.simple->alliId} == Numbers{6, enemyId});
  // The entry for Carol does not touch the player's own mobility.
  CHECK(war.player.actValue == 5);

  // A message without a stage raises no event. One with a stage is passed on in the event, but
  // war.stage stays as it was.
  ServerSends(24203, Message24203{});
  ServerSends(24203, Message24203{.stage = Crazy});
  CHECK(CountEvents(e_event_type_corps_battle_stage_refresh) == 1);
  CHECK(LastEvent<CorpsBattleStageRefresh>()->stage == Crazy);
  CHECK(war.stage == Battle);
}

TEST_CASE_FIXTURE(BattlefieldGame, "marks are counted as they stand, whatever is replaced or removed") {
  const Refreshes refreshes;
  Message24202 ten;
  for (int64_t pointId = 1; pointId <= 10; ++pointId) ten.updated[pointId] = {.flag = 1};
  ServerSends(24202, ten);
  refreshes.Take();

  // Replacing the mark of point 3 leaves ten marks. Point 20 had none and is still redrawn, while
  // 0 and -1 are not.
  ServerSends(24202, Message24202{.updated = {{3, {.flag = 6}}}, .removed = {20, 0, -1}});
  CHECK(refreshes.Take() == Numbers{3, 20});
  CHECK(war.flagList.at(3).flag == 6);
  CHECK_FALSE(war.CanMarkMore());
  // Point 3 is updated and removed at once. The removal wins, which leaves nine marks and room for
  // another.
  ServerSends(24202, Message24202{.updated = {{3, {.flag = 2}}}, .removed = {3}});
  CHECK(war.CanMarkMore());
}

TEST_CASE_FIXTURE(BattlefieldGame, "a march costs one mobility, unless it was free when it was ordered") {
  RequestStartMarch(7);
  // A second order is dropped while the first waits, even for the same point, so only one is paid.
  RequestStartMarch(7);
  CHECK(Answer<Protocol4208>().pointId == 7);
  CHECK(WaitingRequests().empty());
  CHECK(war.player.actValue == 4);

  RequestStartMarch(8);
  // A reply that cannot be read costs nothing and frees the way for the next order.
  AnswerUnreadably<Protocol4208>();
  // The order is given during preparation and answered in the battle. The price is fixed when
  // ordering, so mobility stays at 4.
  war.stage = Prepare;
  RequestStartMarch(8);
  war.stage = Battle;
  Answer<Protocol4208>();
  CHECK(war.player.actValue == 4);
  CHECK(CountEvents(e_event_type_corps_battle_player_refresh) == 1);
}

TEST_CASE_FIXTURE(BattlefieldGame, "bought mobility is paid once, when the server has given it") {
  StandInFor(WindowId::CorpsBattleBuyMobility);
  war.player.actBought = 1;
  OpenBuyMarchWindow();
  const auto offer = ParamsOf<CorpsBattleBuyMobilityParams>();
  CHECK(Numbers{offer.hasBuyNum(), offer.maxBuyNum} == Numbers{1, 5});
  CHECK(offer.buyCostRes == Numbers{20, 40});

  // A refused purchase takes no diamonds and can be tried again.
  offer.callback(2, 80);
  Refuse<Protocol4216>();
  offer.callback(2, 80);
  // Dropped, because the purchase before it still waits for its reply.
  offer.callback(1, 40);
  CHECK(Answer<Protocol4216>() == Protocol4216{.count = 2, .diamond = 80});
  CHECK(WaitingRequests().empty());
  // 1000 - 80 = 920 diamonds and 5 + 2 = 7 mobility. actBought is still the 1 set above.
  CHECK(Numbers{small::player.diamond, war.player.actValue, war.player.actBought} == Numbers{920, 7, 1});
}

TEST_CASE_FIXTURE(BattlefieldGame,
                  "mobility recovers a step at a time in the battle, and stops one step after the cap") {
  const seconds start = timeutils::Now();
  // Times count from start, not from the call before, so 200'500ms is a moment and not a further
  // wait.
  const auto mobilityAfter = [&](milliseconds time) {
    small::SetServerTime(start + time);
    UpdatePlayerMobility();
    return war.player.actValue;
  };
  war.player.actValue = mobilityCap - 1;
  war.player.actRecoverAt = start;
  CHECK(mobilityAfter(59'999ms) == mobilityCap - 1);
  war.stage = Prepare;
  // The step is due by now, but nothing recovers outside the battle, and the due step is not lost
  // either.
  CHECK(mobilityAfter(60s) == mobilityCap - 1);
  war.stage = Battle;
  CHECK(mobilityAfter(200'500ms) == mobilityCap);
  // The next step counts from the moment of this one, rounded up to a full second: 200.5s becomes
  // 201s.
  CHECK(war.player.actRecoverAt == start + 201s);

  war.player.actValue += 3;
  // Due at 201 + 60 = 261s. Mobility was 13, above the cap, and this step brings it down to 10.
  // Then the time is set to 0, which stops the recovery.
  CHECK(mobilityAfter(261s) == mobilityCap);
  CHECK(war.player.actRecoverAt == 0s);
  mobilityAfter(1h);
  // One event for each of the two steps, none for the calls that changed nothing.
  CHECK(CountEvents(e_event_type_corps_battle_player_refresh) == 2);
}

}  // namespace
}  // namespace game
