/*
 * Tests the window where the player arranges his attackers before an arena fight, and the
 * automatic choice of a line-up. The fixture sets the rival in gHeroArenaData and each opening
 * sets the stored line-up in gEmbattleData; a hand then drags heroes between list and slots.
 * Starting a fight saves a changed line-up with 4004 first, and only its reply lets 4009 go out.
 */
#include "records/arena/data_hero_arena.h"
#include "shared/lineups/hero_lineup.h"
#include "tests/screens/army/army_game.h"
#include "tests/support/battles.h"

namespace game {
namespace {

using host::small::DispatchTouchToListeners, host::small::EndTouch, host::small::TouchPhase;

struct BeforeTheFight : ArmyGame {
  static constexpr WindowId window = WindowId::HeroArenaBattleReady;
  LineupHand hand{window, "ui_fight_preparation_arraying_arena.ani", "base_own", "shangzhen"};

  BeforeTheFight() {
    GivenBattle();
    gHeroArenaData.challengedRival.player = PlayerSummary{.power = 900};
    gHeroArenaData.challengedRival.heroes = {{.modelId = 102, .level = 1, .star = 1}};
  }
  static Seen Open(ArenaLineup stored) {
    gEmbattleData.attackList = std::move(stored);
    OpenWindow(window);
    return Seen(window);
  }
};

TEST_CASE_FIXTURE(ArmyGame, "the strongest line-up has one hero of a model: defenders, attackers, then helpers") {
  // The pairs are slot and hero. Strength decides who is in, and only then does the role decide
  // the slot: with two places hero 5 drops out, and hero 1 moves up to slot 2.
  CHECK(GetStrongestLineup(5) == ArenaLineup{{1, 2}, {2, 5}, {3, 1}, {4, 4}, {5, 3}});
  CHECK(GetStrongestLineup(2) == ArenaLineup{{1, 2}, {2, 1}});
  CHECK(GetStrongestLineup(0).empty());
}

TEST_CASE_FIXTURE(BeforeTheFight, "the field and the panel show opposite sides") {
  const Seen seen = Open({{2, 3}});
  CHECK(seen.Text("battle_array_show/fighting_label") == "loc_commander_battle_op_ce(900)");
  CHECK(seen.Shows("battle_array_show/hero_card1"));
  CHECK_FALSE(seen.Shows("battle_array_show/hero_card2"));
  seen.Press("chakan");
  // After chakan the field holds the rival's single hero and the panel turns to the player's own,
  // whose only one stands in slot 2.
  CHECK(seen.Skin("base_enemy1") == "ordinary");
  CHECK(seen.Skin("base_enemy2") == "empty");
  CHECK(seen.Shows("battle_array_show/hero_card2"));
  CHECK(seen.Text("fighting_capacity_anim/fighting_label") ==
        fmt::format("loc_commander_battle_my_ce({})", PowerOf(3)));
}

TEST_CASE_FIXTURE(BeforeTheFight, "a stored hero who is gone keeps his slot until another is dropped on it") {
  const Seen seen = Open({{1, 99}, {2, 1}, {3, 2}, {4, 3}});
  CHECK(hand.Slot(1).Skin() == "insertion");
  seen.Row(7).Press("hero");  // the twin of hero 1 comes last
  CHECK(LastToast() == "loc_troops_setting_same_hero");
  // The missing hero 99 still counts, so this hero in slot 5 makes five of five, and slot 6 turns
  // full.
  seen.Row(3).Press("hero");
  CHECK(seen.Text("number_label") == "loc_commander_battle_num(5,5)");
  CHECK(hand.Slot(6).Text("name_label") == "loc_troops_setting_full");
  seen.Row(4).Press("hero");
  CHECK(LastToast() == "loc_commander_battle_full_atk_tips");

  // Dropping on slot 1 replaces hero 99 and keeps the count at five. A move between slots does not
  // raise it either, so slot 6 opens as long as hero 1 is held.
  hand.PullFromList(seen.Row(4), hand.On(1));
  EndTouch();
  hand.PullFromSlot(2, hand.On(6));
  CHECK(hand.Slot(6).Skin() == "empty");
  EndTouch();
  CHECK(WaitingRequests().empty());

  seen.Press("kaishi");
  Answer<Protocol4004>();
  CHECK(gEmbattleData.attackList == ArenaLineup{{1, 5}, {3, 2}, {4, 3}, {5, 4}, {6, 1}});
  CHECK(WaitingRequests() == Numbers{4009});
}

TEST_CASE_FIXTURE(BeforeTheFight, "a second finger taps in vain while the first one drags a hero") {
  const Seen seen = Open({{1, 1}});
  hand.PullFromList(seen.Row(2), hand.On(3));
  DispatchTouchToListeners(TouchPhase::Began, {}, {&seen.Node()});
  seen.Row(4).Press("hero");
  // A tap that worked would have put its hero into slot 2, the first free one.
  CHECK(hand.Slot(2).Skin() == "insertion");
  EndTouch();
  CHECK(hand.Slot(3).Skin() == "ordinary");
}

TEST_CASE_FIXTURE(BeforeTheFight, "only a changed line-up is saved, and a refusal keeps the window") {
  const auto leave = [] {
    Seen(window).Press("back");
    Seen(WindowId::ConfirmDialog).Press("confirm");
  };
  Open({}).Press("kaishi");
  CHECK(LastToast() == "loc_commander_battle_empty_atk_tips");
  // Nothing has changed, so leaving closes the window without a 4004 to answer.
  leave();
  CHECK_FALSE(IsWindowShow(window));

  Open({}).Press("yijian");
  leave();
  Refuse<Protocol4004>();
  CHECK(gEmbattleData.attackList.empty());
  leave();
  Answer<Protocol4004>();
  CHECK_FALSE(IsWindowShow(window));

  const Seen seen = Open(gEmbattleData.attackList);
  // The line-up equals the stored one, so the fight is asked for directly, and just once for two
  // presses.
  seen.Press("kaishi");
  seen.Press("kaishi");
  CHECK(WaitingRequests() == Numbers{4009});
}

}  // namespace
}  // namespace game
