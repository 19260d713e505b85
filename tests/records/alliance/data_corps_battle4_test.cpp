#include "records/alliance/data_corps_battle4.h"
#include "host/game_queries.h"
#include "host/small/commands.h"
#include "host/small/world/city.h"
#include "records/player/data_visit.h"
#include "tables/ct_activity_corps_scrum_level.h"
#include "tables/ct_activity_corps_scrum_map.h"
#include "tests/records/alliance/war_game.h"
#include "tests/records/events/event_game.h"

namespace game {
namespace {

namespace small = host::small;
using enum host::SCENE_TYPE;

constexpr EventId mapChanged = EVENT_TYPE::e_event_type_corps_battle4_update_map;
constexpr BattleKind againstPlayer{BattleMode::PVP, BattlePvpType::Corps4Battle};
constexpr BattleKind againstComputer{BattleMode::PVE, BattlePveType::corps4Battle};

// The rows form a chain: camp 3 has point_level "20", and level 20 is named "scuffle_camp", the
// name expected when the computer holds the camp. The region comes from the running event and must
// turn up in the requests.
struct Scuffle : WarGame {
  static constexpr int64_t region = 12, camp = 3;
  CorpsBattle4Store& scuffle = gCorpsBattle4Data;

  Scuffle() {
    GivenRows<ct_activity_corps_scrum_map>({{.id = camp, .point_level = "20"}});
    GivenRows<ct_activity_corps_scrum_level>({{.name = "scuffle_camp", .id = 20}});
    EventGame::GivenEvent(ActivityType::corpsBattle4, {.scrumWar = ScrumWarDetail{.regionId = region}});
  }

  static ScuffleAllianceEntry Alliance(int64_t id) { return {.alliance = AllianceSummary{.alliId = id}}; }
  static ScufflePointEntry Held(int64_t pointId, int64_t allianceId) {
    return {.id = pointId, .occupier = ScuffleOccupier{.alliId = allianceId}};
  }
  // Gives 0 when no alliance is found, be it that the point is free, is not on the map, or is held
  // by an alliance that the store does not list.
  static int64_t HolderOf(int64_t pointId) {
    const AllianceSummary* holder = GetCorpsBattle4PointAlliance(pointId);
    return holder ? holder->alliId : 0;
  }
  // The callback runs on refusal only, so reaching it fails the test. The scene may change only
  // after the map has been answered.
  static void Enter(const Protocol4700Reply& map) {
    EnterCorpBattle4Map([] { FAIL_CHECK("refused"); });
    CHECK(Answer<Protocol4700>(map).regionId == region);
    CheckArrivesIn(SCENE_CORPS_BATTLE4);
  }
  // Reads the global battle data, which both attacking and scouting fill, so one check serves for
  // both.
  static void CheckIsAt(const BattleKind& kind, std::string_view levelName) {
    CHECK(gBattleData.battleData.kind == kind);
    CHECK(gBattleData.battleData.levelName == levelName);
    CHECK(gBattleData.pointId == camp);
  }
};

TEST_CASE_FIXTURE(Scuffle, "entering the scuffle replaces its map, and messages change it point by point") {
  const ScufflePlayerEntry self{.heroForm = ScuffleHeroForm{.attack = {{4, 1}}}};
  Enter({.alliance = {Alliance(corpsId), Alliance(enemyId)}, .point = {Held(1, corpsId)}, .player = self});
  // This reply lists no alliances and has no formation. Point 3 still finds its holder through the
  // alliances of the first reply, and the attack formation stays as it was, while point 1 is gone.
  Enter({.point = {Held(2, corpsId), Held(3, enemyId)}, .player = ScufflePlayerEntry{}});
  CHECK(Numbers{HolderOf(1), HolderOf(2), HolderOf(3)} == Numbers{0, corpsId, enemyId});
  CHECK(scuffle.attackList == HeroFormationMap{{4, 1}});
  CHECK(scuffle.changedPoints.empty());
  CHECK(CountEvents(mapChanged) == 2);

  // Three cases in one message: point 5 gets a holder, point 2 loses its own, and point 4 goes to
  // alliance 99, which nobody has listed.
  const Message24700 news{.point = {Held(5, enemyId), {.id = 2}, Held(4, 99)}};
  // A message with an error code is dropped whole, and one without points raises no map event, so
  // the count stays at the 2 from entering.
  ServerSends(24700, news, /*code=*/1);
  ServerSends(24700, Message24700{.alliance = {Alliance(enemyId)}});
  CHECK(CountEvents(mapChanged) == 2);
  ServerSends(24700, news);
  CHECK(CountEvents(mapChanged) == 3);
  // The changed points keep the order of the message and are not sorted.
  CHECK(scuffle.changedPoints == Numbers{5, 2, 4});
  // Point 3 was not in the message and keeps its holder. Point 4 gives 0 because alliance 99
  // cannot be looked up.
  CHECK(Numbers{HolderOf(2), HolderOf(3), HolderOf(4), HolderOf(5)} == Numbers{0, enemyId, 0, enemyId});
  CHECK(scuffle.alliance.size() == 2);
}

TEST_CASE_FIXTURE(Scuffle, "the scuffle is closed without an alliance, and once its event is over") {
  std::string reason;
  SUBCASE("no alliance") {
    gCorpsData.corpsId = 0;
    reason = "loc_slg_unlock_union";
  }
  SUBCASE("over") {
    EventGame::EndEvent();
    // Both requests are refused as well and may leave toasts. Clearing those means the one checked
    // below comes from entering, while the check for waiting requests covers all three calls.
    RequestOccupyPoint(camp);
    RequestInspectCorps4Battle(camp);
    small::toasts.clear();
    reason = "loc_server_act_is_end";
  }
  int refusals = 0;
  EnterCorpBattle4Map([&] { ++refusals; });
  CHECK(refusals == 1);
  CHECK(small::toasts.Texts() == Texts{reason});
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(Scuffle, "a formation of the scuffle changes when the server has taken it") {
  SaveScuffleFormation({{4, 2}}, FormationSide::Defend);
  // Refuse hands back the request that was sent, so this line checks its content and makes the
  // server decline it. The list must then still be empty.
  CHECK(Refuse<Protocol4706>() == Protocol4706{.attack = false, .heroes = {{4, 2}}});
  CHECK(scuffle.defendList.empty());
  SaveScuffleFormation({{4, 2}}, FormationSide::Defend);
  Answer<Protocol4706>();
  CHECK(scuffle.defendList == HeroFormationMap{{4, 2}});
  CHECK(scuffle.attackList.empty());
}

TEST_CASE_FIXTURE(Scuffle, "an attack on a point leads to its holder's city, or to the computer's level") {
  const BattleJson granted = GivenBattle();
  // The attack formation is not passed to the attack. It is taken from the store and shows up as
  // hero in the request.
  scuffle.attackList = {{4, 1}};
  // The request leaves only once the troops are confirmed, so the order of choosing, confirming
  // and answering matters.
  const auto attack = [&](int64_t targetId) {
    AttackScufflePoint(camp, targetId);
    ConfirmTroops(EmBattleType::CorpsBattle4);
    CHECK(Answer<Protocol4702>(
              {.nation = 5, .battleJson = granted, .winResources = {{21, 30}}, .loseResources = {{21, 25}}}) ==
          Protocol4702{.pointId = camp,
                       .targetId = targetId,
                       .hero = {{4, 1}},
                       .battleBinMd5 = GetBattleBinMD5(),
                       .battleClientVer = GetBattleVersion()});
    CheckArrivesIn(SCENE_BATTLE);
  };
  SUBCASE("a player") {
    attack(ingrid);
    // The 5 at the end is the nation in the reply.
    CheckIsAt(againstPlayer, "zhucheng_pvp_5");
    CHECK(gBattleData.battleData.winResources.at(0).value == 30);
    CHECK(gBattleData.battleData.loseResources.at(0).value == 25);
  }
  SUBCASE("the computer") {
    // Target 0 stands for the computer. The reply still carries nation 5, but the level now comes
    // from the tables of the camp.
    attack(0);
    CheckIsAt(againstComputer, "scuffle_camp");
  }
  RequestCorps4BattleOver({.enemyHeroes = {{.heroId = 901}}}, {});
  // The enemy's heroes must reach the server with the request, and the score of the reply must
  // reach the store.
  CHECK(Answer<Protocol4703>({.score = 100}).request->enemyHeroes.size() == 1);
  CHECK(scuffle.battleResultData.score == 100);
}

TEST_CASE_FIXTURE(Scuffle, "a scouted base is visited with its buildings, and the host learns who defends it") {
  RequestInspectCorps4Battle(camp);
  // defense and enemyBuildings name the same two buildings in opposite order, which makes the
  // index check at the end tell the lists apart.
  const Protocol4701Reply base{.playerName = "Ingrid",
                               .nation = 2,
                               .defense = {{.bid = 8}, {.bid = 6}},
                               .enemyBuildings = {{.id = 6}, {.id = 8}}};
  CHECK(Answer<Protocol4701>(base) == Protocol4701{.pointId = camp, .regionId = region});
  CheckArrivesIn(SCENE_VISIT_CITY);
  CheckIsAt(againstPlayer, "zhucheng_pvp_2");
  CHECK(small::commands.Contains("loadLocalFileVisit(zhucheng_pvp_2.ld)"));
  CHECK(small::enemyCity.buildings == base.enemyBuildings);
  CHECK(gVisitData.owner->name == "Ingrid");
  CHECK(gVisitData.skinName == "pvp_scuffle");
  // Building 8 comes first in defense and yet has index 2, so the order of defense does not decide
  // it.
  CHECK(host::GameScriptHandler::callbackHeroCampHeroIndex(8) == 2);
}

TEST_CASE_FIXTURE(Scuffle, "in the computer's base, what is missing or has lost all its hit points lies in ruins") {
  RequestInspectCorps4Battle(camp);
  // Building 1 has 1 of 50 points and stands, 2 has 0 of 50 and is destroyed. Buildings 3 and 4
  // also have 0, but a maximum of 0 or none at all, so they cannot have lost anything. Building 5
  // is not listed.
  Answer<Protocol4701>({.enemyBuildings = {{.id = 1, .buildingHP = 1}, {.id = 2}, {.id = 3}, {.id = 4}},
                        .buildingMaxHp = {{1, 50}, {2, 50}, {3, 0}},
                        .robot = true});
  CheckArrivesIn(SCENE_VISIT_CITY);
  CheckIsAt(againstComputer, "scuffle_camp");

  Numbers ruins{1, 2, 3, 4, 5};
  // Removes the ids that are not destroyed, so what is left is the ruins.
  std::erase_if(ruins, std::not_fn(IsScoutedBuildingDestroyed));
  CHECK(ruins == Numbers{2, 5});
}

}  // namespace
}  // namespace game
