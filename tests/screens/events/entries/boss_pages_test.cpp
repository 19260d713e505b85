/*
 * Tests three boss pages inside their hub: the boss challenge, the artillery's map bosses and the
 * north battlefield. Each fixture gives the tables and the player's standing, and a test then
 * opens the page with a record, presses its buttons and looks at the toasts, requests or global
 * map data that follow. Summoning a map boss sends no request from the page: it fills gSLGData,
 * pushes an event and closes the hub, so the map can take over.
 */
#include "core/scenes.h"
#include "host/small/world/scenes.h"
#include "records/alliance/data_corps.h"
#include "records/army/window_899_player_info_embattle.h"
#include "records/worldmap/data_slg.h"
#include "tables/ct_activity_challenge_rank.h"
#include "tables/ct_activity_config.h"
#include "tables/ct_function_unlock.h"
#include "tables/ct_map_entity.h"
#include "tables/ct_slg_config.h"
#include "tables/ct_slg_monster_assemble.h"
#include "tests/screens/events/hubs/page_game.h"
#include "tests/support/battles.h"

namespace game {
namespace {

struct BossChallengeGame : PageGame {
  BossChallengeGame()
      : PageGame(WindowId::ActivityMain, "boss_challenge",
                 {.server_type = 2, .module_id = ActivityType::bossChallenge, .param1 = "1,10|2,20"}) {
    // The attempts allowed: with 2 used, the page shows 2 left, and with 4 used it refuses.
    GivenRows<ct_activity_config>({{.para = "4", .id = 36}});
    GivenTable("ct_player_head", "id\n101\n");
    GivenTable("ct_player_frame", "id\n10000\n");
    StandInFor(WindowId::PlayerInfoEmbattle);
  }
};

/// A member of an alliance, on the world map.
struct MapBossPageGame : PageGame {
  MapBossPageGame(std::string key, const ct_activity& cfg) : PageGame(WindowId::ActivityMain, std::move(key), cfg) {
    GivenRows<ct_function_unlock>({{.ID = FUNC_UNLOCK_TYPE::SLGMap, .unlock = 1, .open = 1}});
    gCorpsData.corpsId = 7;
    // This rank is too low to summon the alliance's boss. Tests that need the right raise it
    // themselves.
    gCorpsData.selfTitle = CORPS_JOB_TYPE::elite;
    host::small::EnterScene(host::SCENE_TYPE::SCENE_SLG_UNION);
    Wait(100ms);
  }
  static int64_t CountPlacings() { return CountEvents(EVENT_TYPE::e_event_type_slg_prepare_move_boss); }
  // A boss that already stands on the map, at a tile that the tests can recognise.
  static inline const MapBossPlacement placed{MapTile{30, 40}};
};

struct ArtilleryGame : MapBossPageGame {
  ArtilleryGame()
      : MapBossPageGame("event_artillery", {.module_id = ActivityType::eventArtillery, .param1 = "301,302"}) {
    // Row 403 holds the score for a summons of the player's own boss, row 404 that for the
    // alliance's.
    GivenRows<ct_slg_config>({{.id = 403, .value = "100"}, {.id = 404, .value = "500"}});
  }
  static ActivityRecord Bosses(const MapBossState& own, const MapBossState& ofAlliance = {}) {
    return {.mapBoss1 = MapBoss1Detail{own, ofAlliance}};
  }
};

struct NorthBattlefieldGame : MapBossPageGame {
  NorthBattlefieldGame() : MapBossPageGame("north_battlefield", {.module_id = ActivityType::northBattlefield}) {
    GivenRows<ct_slg_monster_assemble>({{.id = 52, .type = 4, .level = 2}, {.id = 51, .type = 4, .level = 1}});
  }
};

}  // namespace

TEST_CASE_FIXTURE(BossChallengeGame, "the boss challenge sums the attempts, and shows each board's first rewards") {
  // The row with id 2 comes first on purpose: the page must show the reward of id 1, so it cannot
  // rely on the order of the table.
  GivenRows<ct_activity_challenge_rank>({{.id = 2, .activity_id = eventId, .rank_range = 1, .res_reward = "1,22"},
                                         {.id = 1, .activity_id = eventId, .rank_range = 1, .res_reward = "1,11"}});
  const Seen page =
      OpenPage({.bossChallenge = BossChallengeDetail{.score = {30, 12}, .times = 2, .selfZone = RankEntry{.rank = 6}}});
  CHECK(Texts{page.Text("integral_label"), page.Text("number_label"), page.Skin("prop_line_anim"),
              page.Text("ranking_anim1/ranking_label")} == Texts{"loc_activity_boss_my_score(42)",
                                                                 "loc_activity_boss_times_left(2)", "prop2",
                                                                 "loc_activity_boss_my_rank(6)"});
  CHECK(page.At("ranking_anim1/prop_anim1").Says("11"));
  CHECK_FALSE(page.Shows("ranking_anim1/prop_anim2"));
  CHECK_FALSE(page.Shows("ranking_anim2"));
  page.Press("chakan");
  CHECK(Refuse<Protocol2116>().rankRange == 1);
}

TEST_CASE_FIXTURE(BossChallengeGame, "an attempt at the boss needs one left and a force, and starts with nobody set") {
  const Seen page = OpenPage({.bossChallenge = BossChallengeDetail{.times = 4}});
  page.Press("tiaozhan");
  CHECK_FALSE(IsWindowShow(WindowId::PlayerInfoEmbattle));

  Refetch({.bossChallenge = BossChallengeDetail{.times = 3}});
  // Left over from before. The press has to clear it, or the callback below would start the fight
  // with it instead of reporting that there is no army.
  gActivityData.bossHeroFormationList = {{4, 1}};
  page.Press("tiaozhan");
  const auto troops = ParamsOf<PlayerInfoEmbattleParams>();
  troops.callback();
  CHECK(host::small::toasts.Texts() == Texts{"loc_activity_boss_no_times", "loc_no_army"});

  GivenBattle();
  GivenRows<ct_map_entity>({{.id = 201, .name = "boss"}});
  // Set after the window has opened, as the player would do it there, so the same callback now
  // finds a force and sends it along with the event's id.
  gActivityData.bossHeroFormationList = {{4, 2}};
  troops.callback();
  Wait(100ms);
  CHECK(*Refuse<Protocol1500>().boss == BossFormation{.actId = eventId, .hero = HeroFormationMap{{4, 2}}});
}

TEST_CASE_FIXTURE(ArtilleryGame, "the map boss's page shows the way to the next summons, and remembers its tab") {
  const ActivityRecord bosses = Bosses({.score = 250}, {.score = 1000, .placement = placed});
  const Seen page = OpenPage(bosses);
  // Only what lies beyond the last full hundred counts: 250 leaves 50 of 100, and the bar is half
  // full. For the alliance, 1000 is exactly twice 500 and leaves 0.
  CHECK(page.Text("number_label") == "50/100");
  CHECK(page.Node("exp_progress").getContentSize().width == 243);
  page.Press("tag", {.id = 2});
  // The page is built anew after this, so the selected tab has to be kept outside of it.
  CloseWindow(hub);
  const Seen again = OpenPage(bosses);
  CHECK(Texts{again.Skin("tag_anim2"), again.Text("number_label"), again.Text("summon_anim/btn_label")} ==
        Texts{"select", "0/500", "loc_slg_coordinate_desc_3"});
}

TEST_CASE_FIXTURE(ArtilleryGame, "a map boss takes an alliance and a summons, and the alliance's own a leader") {
  // The player's own boss stands but has no summons left, and the alliance's has one. Each press
  // below meets the next obstacle: no alliance, no summons, no right to it.
  const Seen page = OpenPage(Bosses({.placement = placed}, {.remain = 1}));
  gCorpsData.corpsId = 0;
  page.Press("zhaohuan");
  gCorpsData.corpsId = 7;
  page.Press("zhaohuan");
  page.Press("tag", {.id = 2});
  page.Press("zhaohuan");
  CHECK(host::small::toasts.Texts() ==
        Texts{"loc_server_guild_manage_msg_20000", "loc_activity_slg_boss_timesout", "loc_activity_slg_boss_no_power"});
  gCorpsData.selfTitle = CORPS_JOB_TYPE::assistant;
  page.Press("zhaohuan");
  CHECK_FALSE(IsWindowShow(hub));
  // 302 is the second id in param1, the one for the alliance's boss. The earlier refused presses
  // must not have pushed the event, hence a count of 1.
  CHECK(Numbers{gSLGData.bossActId, gSLGData.actBossCfgId, CountPlacings()} == Numbers{eventId, 302, 1});
}

TEST_CASE_FIXTURE(NorthBattlefieldGame,
                  "the north battlefield summons its next level, or leads to the one that stands") {
  // Level 2 is the highest in the table, so there is no next boss: the label is empty, and the
  // button leaves the hub open.
  const Seen last = OpenPage({.mapBoss2 = MapBoss2Detail{.lvl = 2}});
  CHECK(CountEvents(EVENT_TYPE::e_event_type_update_north_reward) == 1);
  CHECK(last.Text("summon_label") == "");
  last.Press("zhaohuan");
  CHECK(IsWindowShow(hub));

  Refetch({.mapBoss2 = MapBoss2Detail{}});
  CHECK(last.Text("summon_label") == "loc_activity_slg_upgrade_monster_desc_3(1)");
  last.Press("zhaohuan");
  // From level 0 the next is level 1, which is id 51 although its row comes second: the boss is
  // found by level, not by place.
  CHECK(Numbers{gSLGData.actBossCfgId, CountPlacings()} == Numbers{51, 1});

  OpenPage({.mapBoss2 = MapBoss2Detail{.lvl = 1, .placement = placed}}).Press("zhaohuan");
  // Still the one from before: a standing boss is jumped to, not placed again.
  CHECK(CountPlacings() == 1);
  CHECK(gSLGData.jumpTileParam->tile == MapTile{30, 40});
}

}  // namespace game
