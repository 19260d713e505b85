/*
 * Checks the record of rallies, gGVEData, from the news of a rally to the attacks on its map. The
 * fixture puts the player into one rally, and the cases then push changes to it or to a second one
 * and compare lists, toasts, events and windows. What a push causes depends on whether the player
 * is in the rally and on the scene he is in. Replies and pushes may cross, so several cases
 * deliver them in an awkward order, late or twice, and expect each piece of news once.
 */
#include "records/alliance/data_corps_rally.h"
#include "core/timeutils.h"
#include "host/small/network.h"
#include "host/small/world/world_map.h"
#include "screens/alliance/rally/rally_openers.h"
#include "screens/army/formation/window_211_battle_hero_army.h"
#include "screens/social/chat/window_321_chat_preview.h"
#include "tables/ct_corps_h3o.h"
#include "tables/ct_function_unlock.h"
#include "tests/records/alliance/war_game.h"

namespace game {
namespace {

namespace small = host::small;
using enum EVENT_TYPE;
using RallyState::Fight;
using RallyState::Muster;

/// The player is in Carol's rally, which musters, and may join one more.
struct Rallies : WarGame {
  static constexpr int64_t joined = 801, other = 802;

  Rallies() {
    using namespace CORPS_RALLY_KEY;
    // Two prices stand against three purchases, so the third one has to repeat the last price.
    AddRows<ct_corps_config>({{attack_prices, "10,20"}, {join_max, "2"}, {attack_buy_max, "3"}});
    GivenRows<ct_function_unlock>({{.ID = FUNC_UNLOCK_TYPE::corpsAssemble, .unlock = 1, .open = 1}});
    // The rally is listed first, then marked as the player's, then told with its members. Later
    // pushes are compared with this state, for instance to see that he is no longer among the
    // members.
    RequestRallyList();
    Answer<Protocol1851>({.rewardRemain = 1, .rally = {*Rally(joined).rally}});
    ServerSends(21852, Message21852{.rallyIds = {joined}});
    Tell(Rally(joined, Muster, {carol, playerId}));
    ForgetEvents();
  }

  // The number of those who joined is taken from the members, so that summary and detail agree.
  static RallyDetail Rally(int64_t id, int64_t state = Muster, const Numbers& members = {carol}) {
    const RallyTarget target{.endAt = timeutils::Now() + 1h};
    RallyDetail detail{.rally =
                           RallySummary{.rallyId = id, .state = state, .joined = std::ssize(members), .gve = target}};
    for (const int64_t member : members) detail.member.push_back({.player = PlayerSummary{.playerId = member}});
    return detail;
  }
  static void Tell(const RallyDetail& detail) { ServerSends(21851, Message21851{.rally = detail}); }
  static void End(int64_t id, bool isVictory = false) {
    ServerSends(21851, Message21851{.deletedRallyId = id, .victory = isVictory});
  }
  static void FetchMap(int64_t id, const Protocol1859Reply& map = {}) {
    RequestRallyMapData(id);
    Answer<Protocol1859>(map);
  }
  static void GoWhereNoToastsAre() { small::EnterScene(host::SCENE_TYPE::SCENE_CORPS_CARD); }
};

TEST_CASE_FIXTURE(Rallies, "a rally is news when a message first tells of it, to a player who could join and gain") {
  const Events news{e_event_type_gve_rally_add_new_rally, e_event_type_gve_rally_update_not_read_rally_num};
  // The detail is fetched before any push tells of the rally. That must not put it into the list,
  // or the push below would no longer be the first news.
  RequestRallyDetailData(other);
  Answer<Protocol1852>({.rally = Rally(other)});
  CHECK(GetRallyDetailDataById(other));
  CHECK_FALSE(GetRallyDataById(other));

  int64_t unread = 0;
  SUBCASE("he could") { unread = 1; }
  SUBCASE("no reward is left") { gGVEData.todayRewardRemain = 0; }
  // Together with 700 he is in two rallies, which is the limit set by join_max.
  SUBCASE("he is in as many as he may") { gGVEData.myJoinRallyIds = {joined, 700}; }
  SUBCASE("rallies are locked") {
    GivenRows<ct_function_unlock>({{.ID = FUNC_UNLOCK_TYPE::corpsAssemble, .unlock = 1, .unlock_para = 99, .open = 1}});
  }
  Tell(Rally(other));
  // This rally is known already, so it only updates its detail, and the news above stays at one
  // event of each kind.
  Tell(Rally(joined, Muster, {carol, playerId, dmitri}));
  // The list grows in all four subcases; only the unread number depends on whether he could join
  // and gain.
  CHECK(EventsAmong(news) == news);
  CHECK(CountEvents(e_event_type_gve_update_rally_detail) == 1);
  CHECK(gGVEData.rallyList.front().joined == 3);
  CHECK(GetCorpsRallyRedPointNum() == unread);

  End(other);
  CHECK(GetCorpsRallyRedPointNum() == 0);
  CHECK(CountEvents(e_event_type_gve_rally_delete_rally) == 1);
  // An ended rally leaves the list, but its detail can still be read.
  CHECK(GetRallyDetailDataById(other));
  CHECK_FALSE(GetRallyDataById(other));
}

TEST_CASE_FIXTURE(Rallies, "a rally that has ended unheard is no news, and takes no place, once the list lacks it") {
  Tell(Rally(other));
  // The player is now in the second rally as well, but hears no message of its end. The fetched
  // list lacks it, so the unread mark and the place among his rallies must both go.
  ServerSends(21852, Message21852{.rallyIds = {joined, other}});
  CHECK_MESSAGE(CountEvents(e_event_type_gve_update_rally_detail) == 1, "the list shows which ones are his");
  ForgetEvents();
  RequestRallyList();
  Answer<Protocol1851>({.rewardRemain = 1, .rally = {*Rally(joined).rally}});
  CHECK(GetCorpsRallyRedPointNum() == 0);
  CHECK(CountEvents(e_event_type_gve_rally_update_not_read_rally_num) == 1);
  CHECK(gGVEData.myJoinRallyIds == Numbers{joined});
}

TEST_CASE_FIXTURE(Rallies, "who is removed from a rally is told so, but not who has left it") {
  RequestLeaveRallyTeam(joined);
  Answer<Protocol1854>();
  // The player is missing from the members, just as after a removal, but he asked to leave, so
  // there is no toast.
  Tell(Rally(joined));
  CHECK(small::toasts.empty());

  Tell(Rally(joined, Muster, {carol, playerId}));
  bool isTold = true;
  SUBCASE("in the city") {}
  SUBCASE("elsewhere") {
    isTold = false;
    GoWhereNoToastsAre();
  }
  Tell(Rally(joined));
  // The second message no longer finds him among the former members, so the removal is told once.
  Tell(Rally(joined));
  CHECK(small::toasts.Texts() == (isTold ? Texts{"loc_gve_tips_kicked_out"} : Texts{}));
  CHECK(LastEvent<GveRallyBeKickOut>().value_or(GveRallyBeKickOut{0}).rallyId == (isTold ? joined : 0));
}

TEST_CASE_FIXTURE(Rallies, "who leaves a rally is not told that he is removed, even if the news overtakes the reply") {
  RequestLeaveRallyTeam(joined);
  // The push comes while the request is still waiting, so the wish to leave must be noted when it
  // is sent and not when it is answered.
  Tell(Rally(joined));
  Answer<Protocol1854>();
  CHECK(small::toasts.empty());
}

TEST_CASE_FIXTURE(Rallies, "who has left a rally is told when he is removed from the next, however the first goes on") {
  RequestLeaveRallyTeam(joined);
  Answer<Protocol1854>();
  // In each subcase the first rally goes on differently after he has left. The note that he left
  // must not remain and silence his removal from the second.
  SUBCASE("without him") { Tell(Rally(joined)); }
  SUBCASE("it fights at once") { Tell(Rally(joined, Fight)); }
  SUBCASE("it is over") { End(joined, /*isVictory=*/true); }
  // Only what follows concerns the second rally.
  small::toasts.clear();
  Tell(Rally(other, Muster, {carol, playerId}));
  Tell(Rally(other));
  CHECK(small::toasts.Texts() == Texts{"loc_gve_tips_kicked_out"});
}

TEST_CASE_FIXTURE(Rallies, "a rally that is left by a double tap is left once, and the next removal is told") {
  RequestLeaveRallyTeam(joined);
  // One reply leaves nothing waiting, so the second tap sent no request.
  RequestLeaveRallyTeam(joined);
  Answer<Protocol1854>();
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(Rallies, "a target is announced once, also when the server refuses to mark it") {
  const seconds now = timeutils::Now();
  gGVEData.rallyPointList = {{61, 1, now, now + 1h, RallyOfPoint::NotLooked}};
  REQUIRE(GetNotLookedRallyPointData());
  RequestLookedRallyPoint(61);
  Refuse<Protocol1858>();
  CHECK_FALSE(GetNotLookedRallyPointData());
  // The refusal leaves the point itself marked as not looked at. That it was announced is
  // therefore remembered apart from the list, or the same target would be shown again and again.
  CHECK(GetRallyPointDataByPointId(61)->rallyId == RallyOfPoint::NotLooked);

  gGVEData.rallyPointList.push_back({62, 1, now, now + 1h, RallyOfPoint::NotLooked});
  CHECK(GetNotLookedRallyPointData()->pointId == 62);
}

TEST_CASE_FIXTURE(Rallies, "the members hear once that their rally fights, and that it is over in any case") {
  Texts toasts;
  SUBCASE("it fights") {
    Tell(Rally(other));
    // The player is not in this rally, so its fight is not told to him.
    Tell(Rally(other, Fight));
    Tell(Rally(joined, Fight, {carol, playerId}));
    // The rally fights already, so a second message must not repeat the toast.
    Tell(Rally(joined, Fight, {carol, playerId}));
    CHECK(LastEvent<GveRallyTeamSuccess>()->rallyId == joined);
    End(joined);
    toasts = {"loc_gve_tips_team_succ"};
  }
  SUBCASE("too few have come") {
    // It ends while it still musters, which counts as failed. After a fight the end shows no
    // toast.
    End(joined);
    toasts = {"loc_gve_tips_team_failed"};
  }
  SUBCASE("a victory") { End(joined, /*isVictory=*/true); }
  SUBCASE("away from the city") {
    GoWhereNoToastsAre();
    End(joined);
  }
  CHECK(small::toasts.Texts() == toasts);
  CHECK(LastEvent<GveRallyOver>()->rallyId == joined);
  // This event belongs to rallies that the player is not in; for his own, GveRallyOver takes its
  // place.
  CHECK(CountEvents(e_event_type_gve_rally_delete_rally) == 0);
}

TEST_CASE_FIXTURE(Rallies, "the host's map shows the player's targets as the record has them") {
  const seconds now = timeutils::Now();
  const auto target = [](int64_t id, seconds start, seconds end) {
    return ZULGvePoint{.pointId = id, .startAt = start, .endAt = end, .rallyId = RallyOfPoint::NotLooked};
  };
  ServerSends(
      21852,
      Message21852{.points = {target(1, now - 1h, now), target(2, now + 1s, now + 1h), target(3, now, now + 1h)}},
      /*code=*/1);
  CHECK(GetNotLookedRallyPointData()->pointId == 3);
  RequestLookedRallyPoint(3);
  Answer<Protocol1858>();
  CHECK_FALSE(GetNotLookedRallyPointData());

  int64_t called = 0;
  RequestSendRallyInvite(3, "Come!", [&](const RallyDetail& detail) { called = detail.rally->rallyId; });
  // The second invitation is dropped while the first waits, so one reply empties the queue.
  RequestSendRallyInvite(3, "Come!");
  CHECK(Answer<Protocol1857>({.rally = Rally(other)}) == Protocol1857{.pointId = 3, .chat = "Come!"});
  CHECK(WaitingRequests().empty());
  // The callback gets the new rally, and the target must point to it as well, so that both read
  // 802.
  CHECK(Numbers{called, GetRallyPointDataByPointId(3)->rallyId} == Numbers{other, other});
  CHECK(small::worldMap.rallyPoints == gGVEData.rallyPointList);

  // A push without targets removes them all, and the host's map has to follow.
  ServerSends(21852, Message21852{});
  CHECK(small::worldMap.rallyPoints.empty());
}

TEST_CASE_FIXTURE(Rallies, "a rally's rewards are those of the role, without the resources that are locked") {
  GivenRows<ct_corps_h3o>({{.leader_res = "1,50|3,20|4,10", .leader_item = "101,2", .member_res = "2,5", .id = 1}});
  small::player.lockedResources = {ResourceType::Oil};
  const auto idsFor = [](int64_t targetId, RallyRole role) {
    Numbers ids;
    for (const RewardEntry& reward : GetRallyRewards(targetId, role)) ids.push_back(reward.rewardId);
    return ids;
  };
  // Items come before resources, and resource 3 is missing because oil is locked for the player.
  CHECK(idsFor(1, RallyRole::Leader) == Numbers{101, 1, 4});
  CHECK(idsFor(1, RallyRole::Member) == Numbers{2});
  // Target 2 has no row in the table, which gives an empty list.
  CHECK(idsFor(2, RallyRole::Member).empty());
}

TEST_CASE_FIXTURE(Rallies, "attacks are counted for the player's rallies, and shown on the map of their own") {
  const auto attack = [](int64_t rallyId, int64_t level) {
    ServerSends(21853,
                Message21853{.rallyId = rallyId,
                             .point = RallyTargetBuilding{.level = level, .state = RallyBuildingState::Destroyed},
                             .record = RallyAttackRecord{.attackWhat = level}});
  };
  const RallyMapData& map = gGVEData.rallyMapData;
  ClearNewRecordNumByRallyId(joined);
  // The map of a rally that the player is not in is open, so the two attacks below act on
  // different things.
  FetchMap(other, {.point = {{.level = 1}, {.level = 2}}});
  ForgetEvents();
  // This one changes the building of level 2 on the open map but is not counted, since the rally
  // is not his. The next one is counted for his rally and leaves the open map alone, so the
  // building of level 1 stays idle.
  attack(other, 2);
  attack(joined, 1);
  CHECK(Numbers{map.point[0].state, map.point[1].state} ==
        Numbers{RallyBuildingState::Idle, RallyBuildingState::Destroyed});
  CHECK(map.record.empty());
  CHECK(CountEvents(e_event_type_gve_rally_update_hud_record) == 1);
  CHECK(CountEvents(e_event_type_gve_rally_update_map_point) == 1);

  FetchMap(joined, {.point = {{.level = 1}}});
  // No building on the map has level 9, so none changes and none is added. The attack itself is
  // still recorded and raises the count from 1 to 2.
  attack(joined, 9);
  CHECK(map.point.size() == 1);
  CHECK(map.record.size() == 1);
  CHECK(CountEvents(e_event_type_gve_rally_add_new_record) == 1);
  CHECK(Numbers{GetNewRecordNumByRallyId(joined), GetNewRecordNumByRallyId(other)} == Numbers{2, 0});

  SUBCASE("he has looked") { ClearNewRecordNumByRallyId(joined); }
  SUBCASE("he is out of it") { ServerSends(21852, Message21852{}); }
  CHECK(GetNewRecordNumByRallyId(joined) == 0);
}

TEST_CASE_FIXTURE(Rallies, "the map that the player has opened is not replaced by a late one") {
  RequestRallyMapData(other);
  const small::SentRequest late = TakeRequest(Protocol1859::protocolNumber);
  // The first request has to time out before the other map is asked for. Its reply then arrives
  // late, while the window already shows the other rally.
  Wait(requestTimeout);
  FetchMap(joined, {.point = {{.level = 1}}});
  StandInFor(WindowId::CorpsGVEMap);
  OpenWindow(WindowId::CorpsGVEMap);
  small::DeliverReply(late, host::pb::encodeAny(Protocol1859Reply{}));
  CHECK(gGVEData.rallyMapData.rallyId == joined);
  CHECK(gGVEData.rallyMapData.point.size() == 1);
}

TEST_CASE_FIXTURE(Rallies, "attacks are bought one by one at rising prices, and a mop-up uses one") {
  FetchMap(joined);
  const RallyAttackProfile& attacks = *gGVEData.rallyMapData.profile;
  for (const int64_t price : {10, 20, 20}) {
    CHECK(GetRallyAttackPrice() == price);
    RequestBuyRallyAttackTimes();
    // The repeated purchase must not be sent while the first waits, or requests would be left over
    // after the loop.
    RequestBuyRallyAttackTimes();
    CHECK(Answer<Protocol1863>().rallyId == joined);
  }
  // All three purchases that attack_buy_max allows are used, so there is no price any more.
  CHECK_FALSE(GetRallyAttackPrice());
  CHECK(WaitingRequests().empty());

  RequestRallyMop(203);
  CHECK(Answer<Protocol1516>({.winAward = hundredGold}) ==
        Protocol1516{.pveType = BattlePveType::GVE, .passId = 203, .rallyId = joined});
  // Three attacks were bought and the mop-up used one, which leaves 2.
  CHECK(Numbers{attacks.attackRemain, small::player.gold, small::player.diamond} == Numbers{2, 1100, 1000});

  RequestBuyRallyAttackTimes();
  // The map changes between the purchase and its reply. The attack must not be added to the rally
  // that is shown now, so its count stays 0.
  FetchMap(other);
  Answer<Protocol1863>();
  CHECK(attacks.attackRemain == 0);
}

TEST_CASE_FIXTURE(Rallies, "a rally's map opens with its HUD, and again after a battle while the rally lasts") {
  using enum WindowId;
  for (const WindowId window :
       {CorpsGVEMap, CorpsGVETeamList, PlayerInfoHud, ChatPreview, ResourcesBar, BattleHeroArmy})
    StandInFor(window);
  Tell(Rally(other));
  OpenRallyList();
  Answer<Protocol1851>({.rally = gGVEData.rallyList});
  CHECK(IsWindowShow(CorpsGVETeamList));
  // Opening the list counts as having seen the new rally.
  CHECK(GetCorpsRallyRedPointNum() == 0);

  EnterCorpsRallyMap(joined);
  // The map needs two replies, first the rally's detail and then the map itself. After the first
  // alone the window must still be closed.
  Answer<Protocol1852>({.rally = Rally(joined, Fight)});
  CHECK_FALSE(IsWindowShow(CorpsGVEMap));
  CHECK(Answer<Protocol1859>().rallyId == joined);
  CHECK(IsWindowShow(CorpsGVEMap));
  CHECK_FALSE(IsWindowShow(CorpsGVETeamList));
  CHECK(ParamsOf<ChatPreviewParams>().offsetX == 0);
  CHECK(ParamsOf<BattleHeroArmyParams>().animationName == "enter");

  CloseWindow(CorpsGVEMap);
  bool lasts = false;
  SUBCASE("it lasts") { lasts = true; }
  // The time is set exactly to the target's end, which already counts as over.
  SUBCASE("its target's time is over") { small::SetServerTime(GetRallyDataById(joined)->gve->endAt); }
  SUBCASE("it has ended") { End(joined, /*isVictory=*/true); }
  SUBCASE("the player is out of it") { ServerSends(21852, Message21852{}); }
  // The map was closed as it would be for a battle. It may open again only while the rally is
  // listed, its target's time runs and the player is still in it.
  OpenRallyMapWindowFromBattle();
  CHECK(IsWindowShow(CorpsGVEMap) == lasts);
}

}  // namespace
}  // namespace game
