/*
 * Fights with heroes alone under the arena's HUD. Player and enemy stand in one list,
 * defender_heroes: slots 0 to 2 carry side 2 and are the player's, shown on cards 1 to 3, and
 * slots 3 and 4 are the enemy's. The tests strike them, press cards and buttons or report an
 * outcome, then compare the HUD, the world's state and the requests sent.
 */
#include "records/arena/data_hero_arena.h"
#include "records/modes/data_expedition.h"
#include "screens/battle/results/window_911_battle_result.h"
#include "tables/ct_expedition_information.h"
#include "tests/screens/battle/hud/battle_hud_game.h"

namespace game {
namespace {

namespace small = host::small;
using enum small::BattleList;

struct HeroBattle : BattleHudGame {
  /// The enemies are of one model.
  static constexpr const char* teams = R"("defender_heroes": [
    {"side_id": 2, "vars": {"build_id": 1, "model_id": 401, "hp": 100, "cast_limit": 2, "heroType": "Attacker"}},
    {"side_id": 2, "vars": {"build_id": 2, "model_id": 402, "hp": 100, "cast_limit": 1, "heroType": "Attacker"}},
    {"side_id": 2, "vars": {"build_id": 3, "model_id": 402, "hp": 200, "cast_limit": -1, "heroType": "Attacker"}},
    {"vars": {"build_id": 11, "model_id": 401, "hp": 100}}, {"vars": {"build_id": 12, "model_id": 401, "hp": 300}}])";

  HeroBattle() {
    // One tick is about 33ms, so preparation is over by the end of the 100ms that Fight waits.
    small::battleScript.preparationTicks = 1;
    gHeroArenaData.isBattleRunning = true;
  }
  static void FightAs(int64_t pvpType) { Fight({BattleMode::PVP, pvpType}, teams); }
  static Seen Hud() { return Seen(WindowId::HeroArenaBattleHud); }
};

TEST_CASE_FIXTURE(HeroBattle, "each team's bar is the sum of its heroes") {
  FightAs(BattlePvpType::Arena);
  // The enemies keep 300 of 400 hit points and the player's heroes 200 of 400, hence 75% and 50%.
  // An average of the heroes' own shares would give 67% for either team.
  Hit(DefenderHeroes, 3, 50);
  Hit(DefenderHeroes, 4, 50);
  Hit(DefenderHeroes, 2);
  CHECK(Hud().Text("player_head2/exp_label") == "75%");
  CHECK(Hud().Text("player_head1/exp_label") == "50%");
  CHECK(Hud().Node("player_head1/exp_progress").getContentSize().width == 69);
  CHECK(Hud().Skin("army/hero_card_anim3") == "die");
}

TEST_CASE_FIXTURE(HeroBattle, "a card orders a skill only by hand, and one at a time") {
  FightAs(BattlePvpType::Arena);
  // Tells whether the press ordered a skill and whether it was published as an event. Commands
  // pile up over the test, so their number is compared with that before.
  const auto press = [](int64_t card) {
    const size_t orders = small::commands.Named("triggerHeroSlot").size();
    ForgetEvents();
    Hud().Press("hero", {.id = card});
    return std::pair(small::commands.Named("triggerHeroSlot").size() > orders,
                     CountEvents(host::event_trigger_event_army_icon_pressed::event) > 0);
  };
  CHECK(press(3) == std::pair(false, true));
  CHECK(press(1) == std::pair(true, true));
  CHECK(small::commands.Contains("triggerHeroSlot(false, 0, 0, 0)"));
  CHECK(press(2) == std::pair(false, false));
  // His fall ends the skill that kept card 2 from acting; from here on it is held back by
  // automatic casting, as the last press shows.
  Hit(DefenderHeroes, 0);
  Hud().Press("zidong");
  CHECK(World().castsAutomatically[host::GAME_ENTITY_SIDE::GAME_ENTITY_SIDE_ATTACKER]);
  CHECK(press(2) == std::pair(false, false));
  Hud().Press("zidong");
  CHECK(press(2) == std::pair(true, true));
}

TEST_CASE_FIXTURE(HeroBattle, "the speed holds for the player's next battle") {
  FightAs(BattlePvpType::Arena);
  Hud().Press("jiasu");
  FightAs(BattlePvpType::Expedition_Hero);
  CHECK(World().speed == 2);
  Hud().Press("jiasu");
  CHECK(Hud().Text("btn_anim3/desc_label") == "X1");
}

TEST_CASE_FIXTURE(HeroBattle, "only the first outcome counts") {
  FightAs(BattlePvpType::Expedition_Hero);
  Hud().Press("chetui");
  SUBCASE("the retreat") {
    Seen(WindowId::ConfirmDialog).Press("confirm");
    Answer<Protocol4503>({.resp = ExpeditionFinishResult{}});
    Report("on_battle_win");
  }
  SUBCASE("the world's, while the player thinks") {
    Report("on_lose_battle");
    Answer<Protocol4503>({.resp = ExpeditionFinishResult{}});
    Seen(WindowId::ConfirmDialog).Press("confirm");
  }
  CHECK(World().isWorldPaused);
  CHECK_FALSE(World().isRetreating);
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(HeroBattle, "the stars of an expedition go by the time that the win has taken") {
  StandInFor(WindowId::BattleResult);
  // The goals of level 1 set limits of 60, 90 and 120 seconds, and a limit is still met at its
  // exact second: 60 gives three stars, 61 two. A win after 200 seconds keeps one star, while
  // level 2, with two goals instead of three, gives none.
  GivenRows<ct_expedition_information>({{.star = "1,60|1,90|1,120", .id = 1}, {.star = "1,60|1,90", .id = 2}});
  const struct {
    int64_t level, seconds, stars;
  } cases[] = {{1, 60, 3}, {1, 61, 2}, {1, 90, 2}, {1, 200, 1}, {2, 5, 0}};
  for (const auto [level, taken, stars] : cases) {
    CAPTURE(taken);
    gExpeditionData.curAttackLevelId = level;
    FightAs(BattlePvpType::Expedition_Hero);
    World().isGamePaused = true;
    // The paused world keeps this time during the wait; running on, 60 seconds would become 61 and
    // lose a star. Ticks go 30 to the second.
    World().battleLeft = small::battleScript.battleTicks - taken * 30;
    Wait(1100ms);
    CHECK(Hud().Text("countdow/star3_label") == "loc_expedition_star_goal_hero(3)loc_expedition_star_time(60)");
    Report("on_battle_win");
    CHECK(Answer<Protocol1503>().battleStar == stars);
    CHECK(Answer<Protocol4503>({.resp = ExpeditionFinishResult{}}).req->battleStar == stars);
    CHECK(ParamsOf<BattleResultParams>().starNum == stars);
  }
}

}  // namespace
}  // namespace game
