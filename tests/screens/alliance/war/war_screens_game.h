/// The fixtures of the alliance war's windows.
#pragma once
#include "core/scenes.h"
#include "core/timeutils.h"
#include "records/player/data_cosmetic.h"
#include "tables/ct_corps.h"
#include "tables/ct_corps_war_addition.h"
#include "tables/ct_corps_war_point.h"
#include "tests/records/alliance/battlefield_game.h"

namespace game {

/// Point n stands at (100 n, 0), is shown at "n,50" and earns 5 a second. Stage n lasts from weekday n at "n:00" to
/// weekday n + 1 at "n:30". The enemy is from server 9.
struct WarScreensGame : AllianceWarGame {
  // Shown in place of the enemy's name in the main window, and carried by both the stage and the
  // field.
  static constexpr int64_t enemyZone = 9;

  WarScreensGame() {
    AddRows<ct_corps_config>({{43, "25,10"}, {45, "300"}, {54, "0.5"}, {55, "1"}, {56, "1000"}});
    GivenRows<ct_corps>({{.ID = 0}});
    GivenRows<ct_corps_war_addition>({{1, 3, 100}, {2, 6, 150}, {3, 10, 200}});
    std::vector<ct_corps_war_point> points;
    // The ids run from 1 to the right headquarters, 25. The windows look for their nodes by the
    // names given here: "p5" is the building of point 5.
    for (int64_t id = 1; id <= CorpsBattleStore::rightHQId; ++id) {
      points.push_back({id, fmt::format("p{}", id), fmt::format("model{}", id), fmt::format("{},0", 100 * id),
                        fmt::format("{},50", id), "fort", 5});
    }
    GivenRows<ct_corps_war_point>(points);
    std::vector<ct_corps_war_stage> stages;
    for (int64_t id = CorpsBattleStage::Truce; id <= CorpsBattleStage::Settle; ++id) {
      // The last stage wraps round the week: 7 % 7 + 1 is 1, so Settle ends on weekday 1. Marching
      // is free up to Prepare and costs 2 from Battle on.
      stages.push_back({.id = id,
                        .recovery_act = 60,
                        .cost_act = id > CorpsBattleStage::Prepare ? 2 : 0,
                        .buy_limited = 5,
                        .begin_day = id,
                        .begin_time = fmt::format("{}:00", id),
                        .over_day = id % 7 + 1,
                        .over_time = fmt::format("{}:30", id)});
    }
    GivenRows<ct_corps_war_stage>(stages);
    gCosmeticData.useHead = gCosmeticData.useFrame = {};
  }

  // A positive since puts the start into the past, so For(30s, 10s) has 20 seconds left. A
  // negative one puts it into the future.
  static TimingRecord For(seconds duration, milliseconds since = {}) {
    return {.startTime = timeutils::ServerTime() - since, .duration = duration};
  }
  // Leadership depends on the alliance's owner being the player.
  static void BeLeader() { gCorpsData.corpsInfo.ownerId = playerId; }

  /// A stage of one hour, in which the player takes part.
  static Protocol4201Reply Fighting(int64_t stage, bool isLeft = true) {
    Protocol4201Reply reply = Matched(stage);
    reply.stageTiming = For(3600s);
    AvaPrepareStage& sides = reply.prepareStage.edit();
    // Mine is the player's alliance on either side; only the two headquarters, 1 and 25, change
    // places.
    sides.mine = AvaSide{.baseId = isLeft ? 1 : 25,
                         .simple = AllianceSummary{.alliId = corpsId, .name = "Iron", .allyCount = 30}};
    sides.other = AvaSide{.baseId = isLeft ? 25 : 1,
                          .simple = AllianceSummary{.alliId = enemyId, .name = "Wolves", .allyCount = 20},
                          .zoneId = enemyZone};
    return reply;
  }

  // A Free point has no occupier at all, whereas Npc has one with the id 0. Without protection,
  // protectTime remains unset.
  static AvaPoint PointOf(int64_t id, CorpsPointState state, int64_t defenders = 0, seconds protection = {}) {
    AvaPoint point{.id = id, .memberCount = defenders};
    if (state == CorpsPointState::Own) point.occupier = AvaOccupier{corpsId, "alliance"};
    if (state == CorpsPointState::Enemy) point.occupier = AvaOccupier{enemyId, "alliance"};
    if (state == CorpsPointState::Npc) point.occupier = AvaOccupier{0, "npc"};
    if (protection > 0s) point.protectTime = For(protection);
    return point;
  }

  /// All its points are free, and the player's troop is at its headquarters with 5 mobility.
  Protocol4205Reply Field() const {
    // Reads selfHQId and both sides of the stored preparation, so a stage with both alliances must
    // have been fetched before.
    Protocol4205Reply field{
        .player = AvaPlayer{.playerId = playerId, .pointId = war.selfHQId, .defendValue = 300, .actValue = 5},
        .mineAlliance = AvaAlliance{.simple = war.prepareStageData.mine->simple},
        .otherAlliance = AvaAlliance{.simple = war.prepareStageData.other->simple, .zoneId = enemyZone}};
    for (int64_t id = 1; id <= CorpsBattleStore::rightHQId; ++id) field.points.push_back({.id = id});
    return field;
  }
  // The stage has to come first, because Field() takes the headquarters and the alliances from
  // what it has stored.
  void GivenField(int64_t stage, bool isLeft = true) const {
    Fetch(Fighting(stage, isLeft));
    RequestEnterCorpsBattle();
    Answer<Protocol4205>(Field());
  }
  /// Goes there, with these of its windows real.
  void Enter(std::initializer_list<WindowId> windows, const Protocol4201Reply& stage) const {
    // The choice of real windows must be made before the map is opened, since opening creates
    // them.
    UseRealWindows(windows);
    StandInFor(WindowId::ResourcesBar);
    StandInFor(WindowId::ChatPreview);
    Fetch(stage);
    OpenCorpsBattleMap();
    // A player who cannot fight causes no request for the field, and Answer would find nothing to
    // reply to.
    if (CanFightInCorpsBattle()) Answer<Protocol4205>(Field());
    // The change of scene takes time, and the check below stops the test if the map has not been
    // reached.
    Wait(2s);
    REQUIRE(IsInScene(host::SCENE_TYPE::SCENE_CORPS_BATTLE));
  }

  // The message is a change and not a full state: it holds entries by id, and what it does not
  // mention stays as it was.
  static void Tell(const Message24201& change) { ServerSends(24201, change); }
  static void Tell(const AvaPoint& point) { Tell({.point = {{point.id, point}}}); }
  static void Tell(const AvaMarch& march) { Tell({.march = {{march.player->playerId, march}}}); }
  // The garrison belongs to the player's record and not to a march, so it is told separately.
  static void GarrisonAt(int64_t pointId) {
    Tell({.player = {{playerId, AvaPlayer{.playerId = playerId, .pointId = pointId}}}});
  }

  /// It lasts as long as its steps.
  static AvaMarch March(std::vector<AvaRouteStep> route, milliseconds since = {},
                        ZULAvaMarchState state = ZULAvaMarchState::march_walking) {
    // The sum is taken before the route is moved into the result. For {{1}, {2, 10s}, {4, 20s}} it
    // is 30 seconds.
    seconds duration{};
    for (const AvaRouteStep& step : route) duration += step.cd;
    return {.player = PlayerSummary{.playerId = playerId, .name = "Alice", .nation = 1, .alliId = corpsId},
            .point = std::move(route),
            .state = state,
            .timing = For(duration, since)};
  }
  // A march of ten seconds that began ten seconds ago, so the troop has just arrived.
  static AvaMarch Staying(int64_t from, int64_t at) {
    return March({{from}, {at, 10s}}, 10s, ZULAvaMarchState::march_staying);
  }
};

}  // namespace game
