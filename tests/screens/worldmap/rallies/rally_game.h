/*
 * Builds rallies, marches and players for the tests of rallies and reinforcements. Rally wraps the
 * leader's march and the joiners made by Member into one entry, and ServerTells delivers such
 * entries as message 26004. Agree answers the question that a press has brought up, so it must
 * come after that press.
 */
#pragma once
#include "core/timeutils.h"
#include "tables/ct_player_frame.h"
#include "tables/ct_slg_monster_assemble.h"
#include "tests/records/worldmap/map_game.h"

namespace game {

/// In the city, with stand-ins for the windows that a rally leads to.
struct SLGRallyGame : MapGame {
  static constexpr int64_t stronghold = 1, otherAlly = 1004;

  SLGRallyGame() {
    GivenRows<ct_player_frame>({{.id = 10000}});
    GivenRows<ct_slg_monster_assemble>({{.id = stronghold, .type = 3, .level = 4, .name = "fort"}});
    for (const WindowId window :
         {WindowId::SLGTeamList, WindowId::SLGMarchRetreat, WindowId::SLGMarchSpeed, WindowId::CorpsMain}) {
      StandInFor(window);
    }
  }

  static TimingRecord FromNow(seconds duration) { return {.startTime = timeutils::Now(), .duration = duration}; }
  // Marches and bonuses refer to players by id, and a window finds the name to show under that
  // key.
  static decltype(SLGMilitaryEntry::player) Players() {
    return {{playerId, {.playerId = playerId, .name = "Alice"}},
            {ally, {.playerId = ally, .name = "Carol"}},
            {otherAlly, {.playerId = otherAlly, .name = "Dmitri"}},
            {enemy, {.playerId = enemy, .name = "Ingrid"}}};
  }

  /// From 10, 10 to 14, 10, with a power of 100. It is on the road for so long, or else has arrived.
  static SLGMarchRecord Member(int64_t id, int64_t sender, seconds walk = 0s, const char* action = SLGAtkType::join) {
    SLGMarchRecord march = March(id, sender, action);
    march.mapId = 1;
    march.power = 100;
    march.line = {{10, 10}, {14, 10}};
    // Four tiles of 500 make 2000, so the speed follows from the time: 5 seconds give 400 a
    // second. Without a walk the field stays unset, which also avoids dividing by 0.
    if (walk > 0s) march.walking = SLGMarchWalking{.speed = 2000.0 / walk.count(), .timing = FromNow(walk)};
    return march;
  }
  /// It gathers for 100 seconds.
  static SLGMilitaryEntry Rally(int64_t id, int64_t leader, std::vector<SLGMarchRecord> joiners = {}) {
    SLGMarchRecord march = Member(id, leader, 0s, SLGAtkType::rally);
    // The leader's march does not walk, it gathers where it stands.
    march.assembling = SLGMarchAssembling{.timing = FromNow(100s)};
    return {.march = march,
            .joiner = std::move(joiners),
            .player = Players(),
            .target = SLGObjectType::assembleMonster,
            .assembleMonster = SLGConfigRow{stronghold}};
  }

  static void ServerTells(const Message26004& news) { ServerSends(26004, news); }
  static void Agree(std::string_view question) {
    const Seen dialog(WindowId::ConfirmDialog);
    CHECK(dialog.Says(question));
    dialog.Press("confirm");
  }
};

}  // namespace game
