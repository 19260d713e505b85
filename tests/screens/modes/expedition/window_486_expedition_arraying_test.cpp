/*
 * Opens the arraying window on a made-up level and follows the choice of heroes, troops and elite
 * from the screen into the expedition's formation and into request 4502. The tests prepare the
 * formation or the city's buildings before the window opens, then press its buttons. Where a
 * request goes out they refuse it, which hands them the form that was sent. Window and tests share
 * gExpeditionData, so a choice that is merely on the screen can be told from one that has been
 * written.
 */
#include "screens/modes/expedition/window_486_expedition_arraying.h"
#include "records/modes/data_expedition.h"
#include "records/modes/data_expedition_troops.h"
#include "screens/army/troops/window_520_elite_army_list.h"
#include "screens/heroes/roster/window_430_hero_garrison_list.h"
#include "tables/ct_expedition_information.h"
#include "tests/screens/army/army_game.h"
#include "tests/support/battles.h"

namespace game {
namespace {

using namespace host::BUILDING_STATE;

struct Arraying : ArmyGame {
  ExpeditionFormation& formation = gExpeditionData.formData;

  Arraying() { GivenBattle(); }
  // The level comes by value because it is given its id here. Its type goes both into the shared
  // record and into the window's parameters.
  static Seen Open(ct_expedition_information level) {
    level.id = 7;
    GivenRows<ct_expedition_information>({level});
    gExpeditionData.curExpeditionType = level.type;
    OpenWindow(ExpeditionArrayingParams{.levelId = level.id, .expeditionType = level.type});
    return Seen(WindowId::ExpeditionArraying);
  }
};

TEST_CASE_FIXTURE(Arraying, "the expedition's heroes are written into its formation only by the start") {
  // The keys are places and the values are heroes. Hero 99 does not exist, so three of the four
  // count. That is still above the limit of 2, so a press on one more hero is refused.
  formation.hero = {{1, 1}, {2, 99}, {3, 2}, {4, 3}};
  const ct_expedition_information level{.type = ExpeditionType::Hero, .hero = "4,101,1,1,0", .hero_limit = 2};
  const Seen seen = Open(level);
  CHECK(seen.Text("number_label") == "loc_commander_battle_num(3,2)");  // without the one who is gone
  CHECK(seen.Text("condition_label") == "");
  seen.Row(3).Press("hero");
  CHECK(LastToast() == "loc_commander_battle_full_atk_tips");
  seen.Press("chakan");
  CHECK(seen.Skin("base_enemy1") == "ordinary");
  CHECK(seen.Text("fighting_capacity_anim/fighting_label") ==
        fmt::format("loc_commander_battle_op_ce({})", PowerOf(1)));
  seen.Press("yijian");
  seen.Press("back");
  // Leaving by back drops the automatic choice: the formation keeps its four entries, even the one
  // for hero 99.
  CHECK(formation.hero.size() == 4);

  Open(level).Press("yijian");
  seen.Press("kaishi");
  // This time the choice is sent, cut to the limit of two heroes, and the own strength is the sum
  // of their powers.
  CHECK(Refuse<Protocol4502>().form->hero == HeroFormationMap{{1, 2}, {2, 1}});
  CHECK(gExpeditionData.ownHeroAttackFight == PowerOf(1) + PowerOf(2));
}

TEST_CASE_FIXTURE(Arraying, "a level's bans leave the expedition's formation, and its troops are counted anew") {
  Build(10, camp);
  Build(20, camp, kBuildingState_Build, 1h);
  Build(40, eliteCamp);
  Build(50, barracks, kBuildingState_Levelup, 1h).level = 2;
  Build(51, barracks);
  // Of this the level leaves one hero of two, with a limit of 1 and camp 20 still being built. The
  // infantry goes as banned, and the single tank is counted anew as six.
  formation = {.soldier = ExpeditionAttackForm{.hero = {{10, 1}, {20, 2}},
                                               .eliteId = elite,
                                               .soldier = {{50, {50, tanks, 1}}, {51, {51, infantry, 10}}}},
               .elitePower = {{elite, 1000}},
               .armyPower = {{tanks, 100}, {infantry, 1}}};

  const Seen seen =
      Open({.type = ExpeditionType::Soldier, .hero_limit = 1, .elite_limit = 2, .soldier_limit = "11,13"});
  CHECK(seen.Text("army_condition_label") == "loc_expedition_limt_ban_soldier(name11,name13)");
  CHECK(seen.Text("army1/lv_label") == "Lv:1 (6/6)");
  CHECK(seen.Skin("hero2") == "unlocked");
  CHECK_FALSE(seen.HasButton("jiasu"));
  // Six tanks at 100 each make 600. The elite's 1000 is left out because this level bars it,
  // although its id stays in the form that is sent.
  CHECK(gExpeditionData.ownHeroAttackFight == PowerOf(1) + 600);
  seen.Press("elite");
  CHECK(LastToast() == "该关卡无法使用精锐部队");
  seen.Press("zhandou");
  CHECK(*Refuse<Protocol4502>().form->soldier ==
        ExpeditionAttackForm{.hero = {{10, 1}}, .eliteId = elite, .soldier = {{50, {50, tanks, 6}}}});

  Open({.type = ExpeditionType::Soldier, .hero_limit = 0, .elite_limit = 0});
  CHECK(seen.Text("hero_condition_label") == "loc_expedition_limt_ban_hero");
  // A hero limit of 0 empties the places, and an elite limit of 0 clears the id that the limit of
  // 2 above had left alone.
  CHECK(formation.soldier->hero.empty());
  CHECK(formation.soldier->eliteId == 0);
}

TEST_CASE_FIXTURE(Arraying, "the expedition's choices leave the city as it is") {
  StandInFor(WindowId::HeroGarrisonList);
  Build(10, camp);
  Build(40, eliteCamp);
  Build(50, barracks);

  const Seen seen = Open({.type = ExpeditionType::Soldier, .hero_limit = 5, .elite_limit = 1, .soldier_limit = "11"});
  seen.Press("army", {.at = "army_base_btn1"});
  const Seen troops(WindowId::AssemblyAreaArmyList);
  CHECK(troops.Row(0).Text("tips_label") == "loc_expedition_limt_ban_battle");
  troops.Row(0).Press("item");
  troops.Row(1).Press("item");
  CHECK(seen.Text("army1/lv_label") == "Lv:1 (3/3)");
  // The building still has no troops of its own, since the choice belongs to the expedition and
  // not to the city.
  CHECK(host::small::city.Building(50)->armyModelId == 0);
  seen.Press("army", {.at = "army_base_btn1"});
  CHECK(Seen(WindowId::AssemblyAreaChangeArmy).Picture("current_icon/icon") == "icon12.png");
  CloseWindow(WindowId::AssemblyAreaChangeArmy);

  Open({.type = ExpeditionType::Defend, .hero_limit = 5, .elite_limit = 1});
  seen.Press("hero", {.at = "hero_base_btn1"});
  CHECK(ParamsOf<HeroGarrisonListParams>().selectTabIndex == FormationSide::Defend);
  seen.Press("elite");
  Seen(WindowId::EliteArmyList).Row(0).Press("shangzhen", {.at = "btn2"});
  CHECK(formation.defend->eliteId == elite);
  CHECK(seen.Skin("elite1") == "ordinary");
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(Arraying, "the troops that the player is choosing stay when the expedition is fetched meanwhile") {
  Build(40, eliteCamp);
  const Seen seen = Open({.type = ExpeditionType::Soldier, .hero_limit = 5, .elite_limit = 1});
  SetExpeditionEliteId(FormationSide::Attack, elite);
  // The reply brings the elite's strength but names no chosen elite, so taking its formation over
  // whole would wipe out the choice just made.
  const auto fetch = [] {
    RequestExpeditionData();
    Answer<Protocol4501>({.form = ExpeditionFormation{.elitePower = {{elite, 1000}}}});
  };
  fetch();
  seen.Press("zhandou");
  CHECK(Refuse<Protocol4502>().form->soldier->eliteId == elite);
  CHECK(gExpeditionData.ownHeroAttackFight == 1000);
  seen.Press("back");
  fetch();
  // Once the window is closed there is no choice left to protect, and the fetched formation, which
  // has no elite, counts.
  CHECK(GetExpeditionEliteId(FormationSide::Attack) == 0);
}

}  // namespace
}  // namespace game
