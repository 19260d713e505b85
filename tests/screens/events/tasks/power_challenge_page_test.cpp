/*
 * Checks how the power challenge page turns the player's highest power into three stretches of a
 * bar and a sum of diamonds for the excess. Each case sets the power, fetches again so that the
 * page redraws, and compares the whole track as one line of text.
 */
#include "records/player/data_player.h"
#include "tables/ct_activity_power_challenge.h"
#include "tests/screens/events/hubs/page_game.h"

namespace game {
namespace {

struct PowerChallengeGame : PageGame {
  PowerChallengeGame()
      : PageGame(WindowId::ActivityMain, "fighting_challenge", {.module_id = ActivityType::powerChallenge}) {
    // The second column parts the milestones, 1, from the steps of the excess, 2. The milestones
    // are given out of order, yet row 0 must be the one at 1000.
    GivenRows<ct_activity_power_challenge>({{eventId, 1, 3, 4000},
                                            {eventId, 1, 1, 1000, "1,5", "2,6|3,7|4,8"},
                                            {eventId, 1, 2, 2000, "1,5"},
                                            {eventId, 2, 1, 5000, "11,10"},
                                            {eventId, 2, 2, 6000, "11,20"}});
  }
  /// The bar and the look of each milestone, and the excess.
  std::string Track() const {
    std::string track;
    for (int64_t row = 0; const char* bar : {"progress_bar_start", "progress_bar_middle", "progress_bar_end"}) {
      const Seen stretch = Page().Row(row++);
      track += fmt::format("{} {}, ", stretch.Node(bar).getContentSize().width, stretch.Skin());
    }
    return track + Page().Row(3).Text("number_label").substr(std::string_view("loc_power_challenge_").size());
  }
};

TEST_CASE_FIXTURE(PowerChallengeGame, "a milestone counts above its power, an excess from its power on") {
  const Seen page = OpenPage();
  CHECK(page.Text("fighting_label2") == "loc_power_challenge_target_power(4,000)");
  CHECK(page.Row(0).Text("res_anim/prop_anim3/item1/amount").ends_with("7"));
  CHECK_FALSE(page.Row(1).Shows("res_anim/prop_anim2"));
  // Widths are cut, not rounded: 299 of 1000 is 29 of 100. At 3000 the last stretch is half done,
  // 68 of 136. The excess adds up: 10 from 5000 on, and 20 more at 6000.
  const std::pair<int64_t, const char*> cases[] = {
      {299, "29 start, 0 half, 0 start, excess_diamond(0)"},
      {1000, "100 start, 0 half, 0 start, excess_diamond(0)"},
      {1010, "100 full, 1 half, 0 start, excess_diamond(0)"},
      {3000, "100 full, 136 full, 68 start, excess_diamond(0)"},
      {5999, "100 full, 136 full, 136 full, excess_diamond(10)"},
      {6000, "100 full, 136 full, 136 full, excess_diamond(30)"},
  };
  for (const auto& [power, track] : cases) {
    gPlayerData.maxPower = power;
    Refetch({});
    CHECK(Track() == track);
  }
}

}  // namespace
}  // namespace game
