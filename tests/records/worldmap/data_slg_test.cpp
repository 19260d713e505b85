/*
 * Tests what is computed from the stored map record rather than received: the player's own
 * summary, who is friend or foe, the health of a healing troop, energy that returns with time, and
 * the lists of military intelligence. Most of these getters combine gSLGData with other records or
 * with the server time, so the tests set those directly and then ask. Times are given relative to
 * ServerTime.
 */
#include "core/timeutils.h"
#include "protocol/module_21_activity.h"
#include "records/alliance/data_corps.h"
#include "records/player/data_cosmetic.h"
#include "records/player/data_player_profile.h"
#include "tests/records/worldmap/map_game.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(MapGame, "the player is always known, in the skins that he wears now") {
  const auto castleOf = [](int64_t id) {
    return GetWornSkin(*GetSLGPlayerById(id)->curSkins, CosmeticKind::CastleSkin).cfgId;
  };
  // The player's own skins come from this record and not from the map's messages.
  gCosmeticData.useCastleSkin.cfgId = 10002;
  CHECK(GetSLGPlayerById(playerId)->level == 7);
  CHECK(castleOf(playerId) == 10002);
  // Nobody with this id has been seen, and the lookup gives null.
  CHECK_FALSE(GetSLGPlayerById(4711));

  // The view brings an older skin along with a new power. The power is taken over, but the skin
  // stays the one worn now.
  See({.player = {{.playerId = playerId, .power = 99, .curSkins = PlayerSkins{{{}, {.cfgId = 10001}}}}}});
  CHECK(GetSLGPlayerById(playerId)->power == 99);
  CHECK(castleOf(playerId) == 10002);
  CHECK(castleOf(ally) == defaultSkinId);
}

TEST_CASE_FIXTURE(MapGame, "having no alliance makes nobody an ally and wins no front") {
  const auto heldBy = [](int64_t id) {
    return FrontScrambleFront{.occupier = FrontScrambleOccupier{.alliance = AllianceSummary{.alliId = id}}};
  };
  // The fronts are held by the own alliance, by another one and by nobody, so one of the three
  // counts.
  const FrontScrambleDetail war{.front = {heldBy(ownAlliance), heldBy(otherAlliance), {}}};
  CHECK(GetTargetState(GetSLGPlayerById(playerId)) == SLGTargetState::Self);
  CHECK(GetTargetState(GetSLGPlayerById(ally)) == SLGTargetState::Ally);
  CHECK(GetTargetState(GetSLGPlayerById(enemy)) == SLGTargetState::Other);
  CHECK(GetTargetState(nullptr) == SLGTargetState::Other);
  CHECK(KingWarOccupyBuildNum(war) == 1);

  gCorpsData.corpsId = 0;
  // Neither side has an alliance here. A bare comparison of the two ids could take them for equal,
  // so the lack of one has to be ruled out first, for the front without an occupier too.
  const PlayerSummary loner{.playerId = 4711};
  CHECK(GetTargetState(&loner) == SLGTargetState::Other);
  CHECK(KingWarOccupyBuildNum(war) == 0);
}

TEST_CASE_FIXTURE(MapGame, "a troop heals evenly, and is idle when its time is over") {
  using namespace SLGTroopState;
  struct Case {
    const char* state;
    int64_t damage;
    milliseconds elapsed;
    seconds speedup;
    int64_t current;
    seconds left;
    const char* reads;
  };
  // The base parts add up to 200 + 100 + 50 + 30 + 20 = 400, and with 100 added the maximum is
  // 500. After 40.9 of 100 seconds, 40 whole seconds count: 400 + 100 * 40 / 100 = 440. A speed-up
  // adds to the elapsed time, so 40 + 60 ends the treatment. A start in the future counts as no
  // time passed. Damage of 900 starts from 0, so 10 seconds give 90. Marching troops do not heal,
  // and idle ones count as full.
  for (const Case& test :
       {Case{treating, 100, 40'900ms, 0s, 440, 60s, treating}, Case{treating, 100, 40s, 59s, 499, 1s, treating},
        Case{treating, 100, 40s, 60s, 500, 0s, idling}, Case{treating, 100, -2s, 0s, 400, 100s, treating},
        Case{treating, 900, 10s, 0s, 90, 90s, treating}, Case{marching, 100, 200s, 0s, 400, 0s, marching},
        Case{marching, 900, 0s, 0s, 0, 0s, marching}, Case{idling, 100, 0s, 0s, 500, 0s, idling}}) {
    const TimingRecord timing{timeutils::ServerTime() - test.elapsed, 100s};
    const SLGTroopRecord troop{.state = test.state,
                               .damage = test.damage,
                               .treating = SLGTroopTreating{.timing = timing, .speedup = test.speedup},
                               .props = SLGTroopProps{.hpBase = SLGTroopPropParts{200, 100, 50, 30, 20},
                                                      .hpAdd = SLGTroopPropParts{.alli = 100}}};
    CAPTURE(test.current);
    const SLGTroopHp hp = GetSLGTroopHp(troop);
    CHECK(hp.current == test.current);
    CHECK(hp.maximum == 500);
    CHECK(hp.healingLeft == test.left);
    CHECK(GetSLGTroopState(troop) == test.reads);
  }
  // Without treatment data there is no end to compare with, so the stored state is returned.
  CHECK(GetSLGTroopState({.state = treating}) == treating);
}

TEST_CASE_FIXTURE(MapGame, "energy that is overdue comes back at once, up to its maximum") {
  SLGEnergyRecord& energy = gSLGData.energyData;
  // Three minutes overdue brings three points, from 5 to 8.
  energy = {.value = 5, .maxValue = 9, .recoverAt = timeutils::ServerTime() - 3min};
  RecoverSLGEnergy();
  CHECK(energy.value == 8);
  // A second call at the same moment adds nothing, because the first one has moved the time of the
  // next recovery.
  RecoverSLGEnergy();
  CHECK(energy.value == 8);
  Wait(2min);
  RecoverSLGEnergy();
  CHECK(energy.value == 9);

  // A push without energy leaves the value alone; one that has it overwrites the value, even with
  // a lower one.
  ServerSends(26005, Message26005{});
  CHECK(energy.value == 9);
  ServerSends(26005, Message26005{.energy = SLGEnergyRecord{.value = 3}});
  CHECK(energy.value == 3);
}

Numbers IdsOfRows(const std::vector<SLGMilitaryRow>& rows) {
  Numbers ids;
  for (const SLGMilitaryRow& row : rows) {
    // get_if gives null when the row holds a march, and the other branch then reads that type.
    const auto* boss = std::get_if<SLGBossMilitaryEntry>(&row);
    ids.push_back(boss ? boss->bossId : std::get<SLGMilitaryEntry>(row).march->id);
  }
  return ids;
}

TEST_CASE_FIXTURE(MapGame, "the intelligence lists bosses, rallies and the rest, and apart what comes for the player") {
  using namespace SLGAtkType;
  // The target is the player's city, but the rally is already in battle. That keeps it out of the
  // list of rallies and leaves it among the marches to the city.
  SLGMarchRecord fighting = March(8, enemy, rally, playerId);
  fighting.state = SLGTroopState::battling;
  Message26004 news{.boss = {{.bossId = 90}}};
  for (const SLGMarchRecord& march :
       {March(1, enemy, attack, ally), March(2, ally, join), March(3, enemy, rally, playerId), March(4, ally, rally),
        March(5, enemy, attack, playerId), March(6, ally, attack), March(7, ally, reinforce, playerId), fighting}) {
    news.military.push_back({.march = march});
  }
  ServerSends(26004, news);
  // Boss first, then the rallies 3 and 4, then the others. 5 and 7 are left to the list of the
  // player's city, and 6 has no city as its target and appears in neither.
  CHECK(IdsOfRows(GetSLGRallies()) == Numbers{90, 3, 4, 1, 2});
  CHECK(IdsOfRows(GetSLGMarchesToOwnCity()) == Numbers{3, 5, 7, 8});
  // The lists have five and four rows, and march 3 is in both, so eight different entries are
  // counted.
  CHECK(GetMilitaryRedNum() == 8);

  // One list of removals serves bosses and marches alike.
  ServerSends(26004, Message26004{.removed = {90, 3}});
  CHECK(IdsOfRows(GetSLGRallies()) == Numbers{4, 1, 2});

  RequestSLGMilitary();
  // The full answer replaces everything the pushes had gathered. It also counts as seen, so boss
  // 91 is listed but adds nothing to the number.
  Answer<Protocol6008>({.boss = {{.bossId = 91}}, .remainJoinReward = 4});
  CHECK(IdsOfRows(GetSLGRallies()) == Numbers{91});
  CHECK(GetMilitaryRedNum() == 0);
  CHECK(gSLGData.remainJoinReward == 4);
}

}  // namespace
}  // namespace game
