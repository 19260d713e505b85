/*
 * Checks the maze's log and its ranking, both of which have two pages behind tags. The log comes
 * with the window's parameters, and its second page waits for reply 4404. The ranking shows the
 * server's list from gDataMaze and asks for the world's by request 4406, where isZone tells the
 * two apart. The tests switch tags, refuse or lose requests and report a restored connection, to
 * see when a list is asked for again.
 */
#include "records/modes/data_maze.h"
#include "screens/modes/maze/window_1092_maze_log.h"
#include "screens/modes/maze/window_1095_maze_rank_reward.h"
#include "tables/ct_battle_config.h"
#include "tables/ct_maze.h"
#include "tests/screens/tasks/ranks/rank_game.h"

namespace game {
namespace {

TEST_CASE_FIXTURE(Game, "the maze's log has the newest day first, and names each line's cell") {
  GivenRows<ct_maze>({{.id = 3, .name = "rock"}});
  GivenRows<ct_battle_config>({{.id = 262}, {.id = 263}});
  // The times are out of order and straddle midnight: 22h and 23h fall on the first day, 24h and
  // 25h on the second.
  const Seen window = Open(MazeLogParams{{.logs = {{23h, "loc_maze_pickup_log", {"Ann", "99"}},
                                                   {24h, "other", {"Ann", "3"}},
                                                   {25h, "loc_maze_destroy_rock_log", {"Ben", "4", "3"}},
                                                   {22h, "loc_maze_atk_monster_log", {}}}}});
  // Each of the two days takes a date, two lines and a closing decoration, so 2 * 4 rows.
  REQUIRE(window.RowCount() == 8);
  CHECK(window.Row(0).Text("date_label") == "1/2");
  // The last argument is a cell's number, here 3, and is replaced by that cell's name.
  CHECK(window.Row(1).Text("specifics_label").ends_with(":00]loc_maze_destroy_rock_log(Ben,4,rock)"));
  CHECK(window.Row(2).Text("specifics_label").ends_with("]other"));
  CHECK(window.Row(3).Animation() == "decorate");
  CHECK(window.Row(4).Text("date_label") == "1/1");
  // There is no cell 99, so its name stays empty, and a line without arguments gets empty ones.
  CHECK(window.Row(5).Text("specifics_label").ends_with("loc_maze_pickup_log(Ann,)"));
  CHECK(window.Row(6).Text("specifics_label").ends_with("loc_maze_atk_monster_log(,,)"));
  window.Press("tag", {.id = 2});
  CHECK(window.Skin() == "empty");
  PushEvent(loadingQueueFinished);  // of a connection that has come back
  Answer<Protocol4404>({.stats = {{.consumeStat = 3}}});
  CHECK(window.Skin() == "count");
}

TEST_CASE_FIXTURE(Game, "the maze's ranking shows a layer or a time, and fetches the world once in each opening") {
  gDataMaze.rankData[RankRange::Server].rank = {Ranked(2, 5, 1000), Ranked(1, 6, 1001)};
  for (int opening = 0; opening < 2; ++opening) {
    const Seen window = Open(WindowId::MazeRank);
    // The rows follow the rank and not the order of the list. A score of 1000 is still a layer,
    // while 1001 is shown as a time of one second.
    CHECK(Column(window, "slider_res", "time_label") == Texts{"loc_maze_ranking_time00:00:01", "loc_maze_level(1000)"});
    window.Press("tag", {.id = 2});
    CHECK(!Answer<Protocol4406>({.self = Ranked(250, playerId)}).isZone);
    window.Press("tag", {.id = 1});
    window.Press("tag", {.id = 2});
    // Going back and forth between the tags asks for nothing more, but the second round of the
    // loop must ask anew.
    CHECK(WaitingRequests().empty());
    CHECK(window.Text("own_anim/rank_bottom/ranking_label") == "250");
  }
  StandInFor(WindowId::MazeRankReward);
  Seen(WindowId::MazeRank).Press("jiangli");
  CHECK(ParamsOf<MazeRankRewardParams>().ownRank == 250);
}

TEST_CASE_FIXTURE(Game, "the maze's world ranking is asked for again when that was refused") {
  const Seen window = Open(WindowId::MazeRank);
  window.Press("tag", {.id = 2});
  Refuse<Protocol4406>();
  // The refusal must not count as fetched, or this return to the tag would show an empty list for
  // good.
  window.Press("tag", {.id = 1});
  window.Press("tag", {.id = 2});
  Answer<Protocol4406>({.rank = {Ranked(1, 5, 7)}});
  CHECK(Column(window, "slider_res", "time_label") == Texts{"loc_maze_level(7)"});
}

TEST_CASE_FIXTURE(Game, "the maze's chosen ranking is asked for again when a lost connection is back") {
  const Seen window = Open(WindowId::MazeRank);
  PushEvent(loadingQueueFinished);
  CHECK(Answer<Protocol4406>({.rank = {Ranked(1, 5, 6)}}).isZone);
  CHECK(Column(window, "slider_res", "time_label") == Texts{"loc_maze_level(6)"});
  window.Press("tag", {.id = 2});
  // Takes the request away unanswered, as a broken connection would, so that the next answer can
  // only belong to a new one.
  TakeRequest(4406);
  PushEvent(loadingQueueFinished);
  CHECK_FALSE(Answer<Protocol4406>({.rank = {Ranked(1, 5, 7)}}).isZone);
  CHECK(Column(window, "slider_res", "time_label") == Texts{"loc_maze_level(7)"});
}

}  // namespace
}  // namespace game
