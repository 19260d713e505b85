/*
 * Tests the alliance treasure page with four chests and a reward for the player's own score. Every
 * case refetches into the same open page, so the page has to redraw fully, also when a score
 * falls.
 */
#include "tables/ct_activity_alliance_treasure.h"
#include "tests/screens/events/hubs/page_game.h"

namespace game {
namespace {

struct TreasurePageGame : PageGame {
  TreasurePageGame() : PageGame(WindowId::WelfareMain, "alliancescout", {.module_id = ActivityType::alliancescout}) {
    GivenRows<ct_activity_alliance_treasure>({{1, eventId, 1, 100, 10},
                                              {2, eventId, 1, 300, 10},
                                              {3, eventId, 1, 600, 10},
                                              {4, eventId, 1, 1000, 10},
                                              {5, eventId, 2, 20}});
  }
};

}  // namespace

TEST_CASE_FIXTURE(TreasurePageGame, "the alliance's score fills the treasure's bar, and the player's own opens it") {
  struct Case {
    AllianceTreasureDetail details;
    double fill;
    std::string chests;
    bool hasDot;
  };
  // Chests need 100, 300, 600 and 1000 from the alliance and 10 from the player; the own reward
  // needs 20. A score of 450 opens two chests, but not with an own score of 9. The bar fills from
  // chest to chest: 450 lies halfway between the second and the third, at 234, where a plain share
  // of 1000 would give about 176.
  const Seen page = OpenPage(), bar = page.At("box_anim_alliancescout");
  for (const Case& treasure : {Case{{450, 10}, 234, "effect effect unlocked unlocked ", false},
                               Case{{450, 9}, 234, "unlocked unlocked unlocked unlocked ", false},
                               Case{{50, 20}, 36, "unlocked unlocked unlocked unlocked ", true},
                               Case{{2000, 20, {}, {1, 2, 3, 4, 5}}, 392, "receive receive receive receive ", false}}) {
    Refetch({.allianceTreasure = treasure.details});
    std::string chests;
    for (int chest = 1; chest <= 4; ++chest)
      chests += bar.Animation(fmt::format("box_anim_lv{}/box_anim", chest)) + " ";
    CHECK(chests == treasure.chests);
    CHECK(bar.Node("shade_line").getContentSize().width == treasure.fill);
    CHECK(page.Shows("own_reward_alliancescout/reddot") == treasure.hasDot);
  }
}

}  // namespace game
