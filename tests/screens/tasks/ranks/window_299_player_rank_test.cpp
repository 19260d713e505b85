/*
 * Checks the leaderboards, the boards of a single hero and the goals that a board rewards, by
 * pressing through their windows and answering requests by hand. Protocol 4101 brings a board and
 * 4102 one of a hero; 4104 brings the goals and 4103 claims them. The replies land in a shared
 * rank record from which the windows draw, so a board that has arrived, even an empty one, is not
 * asked for again while the window stays open. A returned connection, pushed as
 * loadingQueueFinished, does ask again.
 */
#include "screens/tasks/ranks/window_299_player_rank.h"
#include "records/tasks/data_rank.h"
#include "screens/tasks/ranks/rank_openers.h"
#include "tables/ct_battle_config.h"
#include "tables/ct_rank.h"
#include "tables/ct_rank_reward.h"
#include "tests/screens/tasks/ranks/rank_game.h"
#include "ui/lists/list_scroll.h"

namespace game {
namespace {

// Gives the boards that the cases choose from. rank_range 1 is the first of the two top tabs and 2
// the second; tab1 groups boards in the side list, and tab2 orders them within a group. Cups and
// alliances have no board in range 2, which the cases about a lacking board rely on.
struct RankingGame : Game {
  static constexpr int64_t power = 1, cups = 2, heroes = 4, alliances = 7, worldPower = 11, worldHeroes = 14;
  RankingGame() {
    // The level equals the configured 10, so the second range is open. One level less hides its
    // tab, as a later case checks.
    GivenRows<ct_battle_config>({{.id = 281, .value = "10"}});
    host::small::player.level = 10;
    GivenRows<ct_rank>({{.id = worldHeroes, .rank_type = 4, .rank_range = 2, .tab1 = 2, .tab2 = 1},
                        {.id = power, .rank_type = 1, .rank_range = 1, .tab1 = 1, .tab2 = 1, .rank_reward_id = 1},
                        {.id = cups, .rank_type = 2, .rank_range = 1, .tab1 = 1, .tab2 = 2},
                        {.id = heroes, .rank_type = 4, .rank_range = 1, .tab1 = 2, .tab2 = 1},
                        {.id = alliances, .rank_type = 7, .rank_range = 1, .tab1 = 3, .tab2 = 1},
                        {.id = worldPower, .rank_type = 1, .rank_range = 2, .tab1 = 1, .tab2 = 1}});
  }
  // Opening a board sends a request, and the answer here fills the window. Without an argument the
  // board arrives empty.
  static Seen Open(int64_t rankId, const Protocol4101Reply& board = {}) {
    OpenRank(rankId);
    Answer<Protocol4101>(board);
    return Seen(WindowId::PlayerRank);
  }
};

TEST_CASE_FIXTURE(RankingGame, "a row shows a place up to 200, and the player finds himself in green") {
  struct Case {
    int64_t rank;
    std::string skin, place, color;
  };
  // The cases sit on both sides of the limits: 3 is the last place with a skin of its own, and 200
  // the last with a number. Place 201 and place 0, which means unranked, get the text for no rank
  // and the plain brown of other players.
  const std::string none = "loc_commander_battle_no_rank";
  for (const Case& row : {Case{3, "third", "3", "{C=#91e143}"}, Case{4, "other", "4", "{C=#3ead01}"},
                          Case{200, "other", "200", "{C=#3ead01}"}, Case{201, "other", none, "{C=#3f1500}"},
                          Case{0, "other", none, "{C=#3f1500}"}}) {
    CAPTURE(row.rank);
    const RankEntry own = Ranked(row.rank, playerId, 12345);
    // The player's entry is always given second, so it is found in row 1 whatever its rank says.
    const Seen window = Open(power, {.rank = {Ranked(1, 5), own}, .self = own});
    CHECK(Column(window, "slider_res", "name_label") == Texts{"{C=#3f1500}P5", row.color + "P1001"});
    CHECK(window.Row(1, "slider_res").Skin("rank_bottom") == row.skin);
    CHECK(window.Text("own_anim/rank_bottom/ranking_label") == row.place);
    CHECK(window.Text("own_anim/name_label") == "P1001");
    // The power is grouped by thousands here, unlike on a hero's board, which shows a plain 12345.
    CHECK(window.Text("own_anim/fighting_label") == "loc_player_ce(12,345)");
    CHECK(window.Text("own_anim/corps_name_label") == "loc_guild_none");
    window.Press("guanbi");
  }
}

TEST_CASE_FIXTURE(RankingGame, "each board is fetched once, also an empty one, and none that the range lacks") {
  const Seen window = Open(worldPower, {.rank = {Ranked(1, 5)}});
  // Two boards are fetched: the reply within Open was for worldPower, and the window then asks for
  // power, the board of the same kind in the first range.
  CHECK(Answer<Protocol4101>({.rank = {Ranked(1, 6)}, .self = Ranked(9, playerId)}).rankCfgId == power);

  // Row 0 of the side list is the group itself, so row 1 is power and row 2 is cups. The old row
  // stays in place until the reply for cups has come.
  window.At("slider_tag").Press("small", {.row = 2});
  CHECK(window.RowCount("slider_res") == 1);
  CHECK(Answer<Protocol4101>().rankCfgId == cups);
  CHECK(window.Skin() == "empty");
  CHECK(window.Text("own_anim/name_label") == "");

  // Cups has no board in the second range: the window turns empty and sends nothing. Row 1,
  // worldPower, then shows P5 from the very first reply without another fetch.
  window.Press("tab", {.id = 2});
  CHECK(window.Skin() == "empty");
  CHECK(!window.Shows("award_box"));
  window.At("slider_tag").Press("small", {.row = 1});
  CHECK(Column(window, "slider_res", "name_label") == Texts{"{C=#3f1500}P5"});

  // The three rows are the open group, its one board and the closed group of the heroes. A press
  // on the open group folds it and leaves two.
  CHECK(window.RowCount("slider_tag") == 3);
  window.At("slider_tag").Press("tag", {.row = 0});
  CHECK(window.RowCount("slider_tag") == 2);
  CHECK(WaitingRequests().empty());

  window.Press("guanbi");
  host::small::player.level = 9;
  CHECK(!Open(power).Shows("tab_anim2"));
  CHECK(Seen(WindowId::PlayerRank).Skin() == "empty");
}

TEST_CASE_FIXTURE(RankingGame, "a board that was refused is fetched by the next tap on its tab") {
  const Seen window = Open(power, {.rank = {Ranked(1, 5)}});
  window.At("slider_tag").Press("small", {.row = 2});
  // A refusal stores nothing, so the next tap asks again. The empty reply after it is stored, and
  // a third tap sends no request.
  Refuse<Protocol4101>();
  window.At("slider_tag").Press("small", {.row = 2});
  CHECK(Answer<Protocol4101>().rankCfgId == cups);
  CHECK(window.Skin() == "empty");
  window.At("slider_tag").Press("small", {.row = 2});
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(RankingGame, "the chosen board is asked for again when a lost connection is back") {
  const Seen boards = Open(heroes, {.rank = {Ranked(1, 5)}});
  boards.Press("tab", {.id = 2});
  // Takes the request away without an answer, as a lost connection would. The event must then ask
  // for worldHeroes, the tab chosen last, and not for the board that the window was opened with.
  TakeRequest(4101);
  // Nine rows make the list long enough to scroll, so the second refetch can show that the offset
  // of 100 survives a redraw.
  const Protocol4101Reply longBoard{.rank = std::vector(9, Ranked(1, 6))};
  PushEvent(loadingQueueFinished);
  CHECK(Answer<Protocol4101>(longBoard).rankCfgId == worldHeroes);
  CHECK(boards.Row(0, "slider_res").Text("name_label") == "{C=#3f1500}P6");
  const View list(boards.Node("slider_res"));
  ListAt(list).setScrollOffset(100);
  PushEvent(loadingQueueFinished);
  Answer<Protocol4101>(longBoard);
  CHECK(GetScrollOffset(list) == 100);

  // The same loss on a hero's board, which has to repeat its own protocol 4102 for the tab chosen
  // last.
  OpenRankByHero(heroes, 401);
  Answer<Protocol4102>({.rank = {Ranked(1, 5)}});
  const Seen window(WindowId::PlayerRankByHero);
  window.Press("tab", {.id = 2});
  TakeRequest(4102);
  PushEvent(loadingQueueFinished);
  CHECK(Answer<Protocol4102>({.rank = {Ranked(1, 6)}}).rankCfgId == worldHeroes);
  CHECK(Column(window, "", "name_label") == Texts{"{C=#3f1500}P6"});
}

TEST_CASE_FIXTURE(RankingGame, "a tap on a row leads to the player or the alliance") {
  Open(power, {.rank = {Ranked(1, playerId), Ranked(2, 5)}});
  // A tap on the player's own row opens nothing; the row of another player opens the floating
  // layer.
  Seen(WindowId::PlayerRank).At("slider_res").Press("queren", {.row = 0});
  CHECK(!IsWindowShow(WindowId::FloatingLayer));
  Seen(WindowId::PlayerRank).At("slider_res").Press("queren", {.row = 1});
  CHECK(IsWindowShow(WindowId::FloatingLayer));
  CloseAllWindows();

  RankEntry leader = Ranked(1, 5);
  leader.alliance = AllianceSummary{.allyCount = 3, .allyCapacity = 30};
  const Seen window = Open(alliances, {.rank = {leader}});
  CHECK(window.Skin() == "hero");
  CHECK(window.Row(0, "slider_res").Text("name_label") == "{C=#3f1500}loc_guild_leaderP5");
  CHECK(window.Row(0, "slider_res").Text("people_number_label") == "loc_guild_member_num3/30");
  window.At("slider_res").Press("queren", {.row = 0});
  CHECK(WaitingRequests().empty());
}

TEST_CASE_FIXTURE(RankingGame, "a hero's row has no place and opens that hero's boards, the server's first") {
  RankEntry best = Ranked(1, playerId);
  best.hero = HeroRecord{.modelId = 401};
  const Seen row = Open(heroes, {.rank = {best}, .self = best}).Row(0, "slider_res");
  // The place is 1, yet the row has neither the skin nor the number of a first place, and its
  // green is the one used from place 4 on.
  CHECK(row.Skin("rank_bottom") == "other");
  CHECK(!row.Shows("rank_bottom/ranking_label"));
  CHECK(row.Text("name_label") == "{C=#3ead01}P1001");

  row.Press("queren");
  CHECK(Answer<Protocol4102>({.rank = {Ranked(1, 5, 12345)}}).heroModelId == 401);
  const Seen window(WindowId::PlayerRankByHero);
  CHECK(window.Skin("tab_anim1") == "select");
  CHECK(window.Row(0).Skin() == "first");
  CHECK(window.Row(0).Text("fighting_label") == "loc_player_ce(12345)");
  // The reply has no entry for the player, so his row says nobody.
  CHECK(window.Text("own_anim/name_label") == "loc_commander_battle_nobody");

  window.Press("tab", {.id = 2});
  CHECK(Answer<Protocol4102>().rankCfgId == worldHeroes);
  CHECK(window.RowCount() == 0);
  // The world board came back empty and still counts as fetched, so switching back and forth sends
  // nothing.
  window.Press("tab", {.id = 1});
  window.Press("tab", {.id = 2});
  CHECK(WaitingRequests().empty());
  window.Press("guanbi");
  // Closing drops the boards by hero. The player's own entry for the ranking below must survive
  // that, since both windows draw from the same record.
  CHECK(gRankData.rankDataByHero.empty());
  CHECK_MESSAGE(gRankData.selfRankData.contains(heroes), "the ranking below has lost the player's own row");
}

TEST_CASE_FIXTURE(RankingGame, "rows that the record has lost are left out") {
  std::vector<RankEntry> rows;
  for (int64_t rank = 1; rank <= 100; ++rank) rows.push_back(Ranked(rank, rank));
  const Seen window = Open(power, {.rank = rows});
  // The record is emptied while the window still lists 100 rows. The last of them has to hide
  // itself, as its entry no longer exists.
  ClearRankData();
  CHECK(!window.Row(99, "slider_res").Node().isVisible());
}

TEST_CASE_FIXTURE(RankingGame, "a claimed goal moves to the end, and the last one puts out the dots") {
  for (const int64_t id : {1, 2, 3, 4})
    AddRows<ct_rank_reward>({{.condition = 1, .id = id, .rank_reward_content = "g", .para = id, .res_reward = "1,5"}});
  // The server names goals 3 and 4 as unclaimed before any window opens; that is enough for the
  // dot on the award box.
  ServerSends(24101, Message24101{.entry = {{.rankCfgId = power, .unclaimedOrderId = {3, 4}}}});
  const Seen board = Open(power);
  CHECK(board.Shows("award_box/reddot"));
  board.Press("jiangli");
  const std::vector<RankGoalAchiever> reached = {{.player = Ranked(1, 5).player}};
  // Goal 2 is missing from the reply and so counts as unreached. The order becomes 3 and 4, which
  // can be claimed, then 2, then the claimed 1.
  Answer<Protocol4104>({.target = {{.orderId = 1, .claimed = true, .role = reached},
                                   {.orderId = 3, .role = reached},
                                   {.orderId = 4, .role = reached}}});
  const Seen goals(WindowId::PlayerRankReward);
  CHECK(Column(goals, "", "res_anim/title_label") == Texts{"g(3)", "g(4)", "g(2)", "g(1)"});

  goals.Press("lingqu", {.row = 2});
  CHECK(WaitingRequests().empty());
  goals.Press("lingqu", {.row = 0});
  CHECK(Answer<Protocol4103>().orderId == 3);
  CHECK(Column(goals, "", "res_anim/title_label") == Texts{"g(4)", "g(2)", "g(1)", "g(3)"});

  goals.Press("yijian");
  // Claiming everything sends a special order id instead of one request per goal. Goal 2 is still
  // unreached, yet both dots go out, because they stand for claimable goals.
  CHECK(Answer<Protocol4103>().orderId == allRankGoals);
  CHECK(goals.Skin("btn_anim") == "grey_xc1");
  CHECK(!board.Shows("award_box/reddot"));
  CHECK(!board.Row(0, "slider_tag").Shows("tag_anim/reddot"));
  goals.Press("yijian");
  CHECK(WaitingRequests().empty());

  goals.Press("chakan", {.row = 1});
  const Seen achievers(WindowId::RewardTipsList);
  CHECK(achievers.Text("player_anim1/name_label") == "P5");
  // A place that nobody has taken keeps its number and says nobody.
  CHECK(achievers.Text("player_anim5/name_label") == "loc_commander_battle_nobody");
  CHECK(achievers.Text("player_anim5/ranking_label") == "5");
}

TEST_CASE_FIXTURE(RankingGame, "a lost connection brings the goals as they are then") {
  for (const int64_t id : {1, 2}) AddRows<ct_rank_reward>({{.condition = 1, .id = id, .res_reward = "1,5"}});
  const std::vector<RankGoalAchiever> reached = {{.player = Ranked(1, 5).player}};
  Open(power).Press("jiangli");
  Answer<Protocol4104>({.target = {{.orderId = 1, .role = reached}}});
  const Seen goals(WindowId::PlayerRankReward);
  PushEvent(loadingQueueFinished);
  // The second reply differs from the first: goal 1 has been claimed meanwhile and goal 2 reached.
  // The open window must follow it, so row 0 now claims 2.
  Answer<Protocol4104>({.target = {{.orderId = 1, .claimed = true, .role = reached}, {.orderId = 2, .role = reached}}});
  CHECK(goals.Row(1).Skin("res_anim") == "receive");
  goals.Press("lingqu", {.row = 0});
  CHECK(Answer<Protocol4103>().orderId == 2);
}

}  // namespace
}  // namespace game
