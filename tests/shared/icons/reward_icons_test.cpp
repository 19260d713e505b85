/*
 * Checks how rewards are laid out as a row of fixed places, as a strip that is centred or scrolls,
 * and as a named list. Most rewards here are the same item and differ by count, so the counts read
 * back tell which reward stands where. Several cases draw more than once on the same node, since a
 * reused row must drop what it showed before.
 */
#include "shared/icons/reward_icons.h"
#include "host/small/screen/node_tree.h"
#include "tables/ct_item.h"
#include "tests/support/screens.h"

namespace game {
namespace {

constexpr int64_t box = 5001;

struct RewardRow : Game {
  RewardRow() { GivenRows<ct_item>({{.ID = box}}); }
  /// Each counts as many as its number.
  static std::vector<RewardEntry> Boxes(int64_t count) {
    std::vector<RewardEntry> rewards;
    for (int64_t number = 1; number <= count; ++number) rewards.push_back({box, number});
    return rewards;
  }
  const std::shared_ptr<host::NEAnimNode> node = host::NEAnimNode::createNodeFromFile("row.ani");
  const Row row{View(*node), std::nullopt};
  const Seen seen{row};
};

TEST_CASE_FIXTURE(RewardRow, "rewards fill their places from either end, and the places left over are hidden") {
  // Each digit is the count in a place and "-" a hidden place. Four rewards for three places give
  // 321 when reversed, so the fourth is dropped before the order is turned.
  const std::tuple<int64_t, bool, std::string> cases[] = {
      {4, false, "123"}, {2, false, "12-"}, {2, true, "21-"}, {4, true, "321"}, {0, true, "---"}};
  for (const auto& [count, isReversed, expected] : cases) {
    ShowRewardIcons(row, Boxes(count), {.count = 3, .isReversed = isReversed});
    std::string counts;
    for (const char* place : {"prop_anim1", "prop_anim2", "prop_anim3"}) {
      counts += seen.Shows(place) ? seen.At(place).Text("item1/amount").back() : '-';
    }
    CHECK(counts == expected);
  }
}

TEST_CASE_FIXTURE(RewardRow, "a tap shows the tip of the reward that the place has now") {
  ShowRewardIcons(row, {{box, 77}, {box, 88}});
  // Reversed, the first place changes from 77 to 88, so a tap that still held the earlier reward
  // would be noticed.
  ShowRewardIcons(row, {{box, 77}, {box, 88}}, {.isReversed = true});
  seen.At("prop_anim1").Press("item");
  CHECK(Seen(WindowId::FloatingLayer).Says("88"));
}

TEST_CASE_FIXTURE(RewardRow, "a reward's own skin holds over that of its row") {
  ShowRewardIcons(row, {{box, 1}, {box, 2, "lock"}}, {.look = {.icon = "", .skin = "effects"}});
  CHECK(seen.Skin("prop_anim1") == "effects");
  CHECK(seen.Skin("prop_anim2") == "lock");
}

TEST_CASE_FIXTURE(RewardRow, "a strip in a reused row starts anew, and is centred or scrolls as its rewards need") {
  // Twenty rewards do not fit, so the strip stays at x 0 and scrolls even though centring is asked
  // for.
  ShowRewardStrip(row, "slider", Boxes(20), {.isCentred = true});
  host::GUIScrollSlider& list = *host::small::FindAll<host::GUIScrollSlider>(*node).at(0);
  CHECK(list.getPosition().x == 0);
  CHECK(host::small::ScrollList(list, 500));

  // The list was scrolled by 500 above and must be back at its start.
  ShowRewardStrip(row, "slider", Boxes(19));
  CHECK(list.getScrollOffset() == 0);

  // The case goes on reading list, so it relies on the same slider being kept. Two rewards fit,
  // which moves it to x 150 and stops the scrolling.
  ShowRewardStrip(row, "slider", {{box, 77}, {box, 88}}, {.skin = "effects", .isCentred = true});
  CHECK(seen.Node("slider").getChildren().size() == 1);
  CHECK(list.getPosition().x == 150);
  CHECK_FALSE(host::small::ScrollList(list, 500));
  CHECK(seen.RowCount() == 2);
  CHECK(seen.Row(1).Says("88"));
  CHECK(seen.Row(1).Skin("item1") == "effects");
}

TEST_CASE_FIXTURE(RewardRow, "a list of rewards names and counts them") {
  row.ShowList("slider", {.row = "row.ani"}, std::vector<RewardEntry>{{box, 1500}, {box, std::nullopt}},
               DrawNamedReward);
  CHECK(seen.Row(0).Text("res_anim/name_label") == "loc_item_name_5001");
  CHECK(seen.Row(0).Text("res_anim/number_label") == "x1,500");
  CHECK(seen.Row(1).Text("res_anim/number_label") == "");
}

}  // namespace
}  // namespace game
