/*
 * Ranks the servers of the arena's group in the order in which gHeroArenaData holds them, and lets
 * each unfold a second row with its top three contributors. The set expanded_ decides which are
 * unfolded. A press on a server's button changes that set and redraws, and UpdateUI then builds
 * the whole list of rows anew.
 */
#include <set>
#include "records/arena/data_hero_arena.h"
#include "screens/arena/heroes/arena_rank.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/rankings/rank_row.h"
#include "ui/lists/mixed_list.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t contributorCount = 3;

void DrawContributors(const std::vector<HeroArenaPlayerRow>& contributors, const Row& row) {
  row.Text("contribute_label", tr("loc_commander_battle_top3_win_score"));
  // Runs over the cells and not over the contributors, so that with two of them the third cell is
  // still drawn, as empty.
  for (int64_t place = 1; place <= contributorCount; ++place) {
    const View cell = row.At("res2_anim", place);
    cell.Text("ranking_label", place);
    if (place <= std::ssize(contributors)) {
      cell.Skin("", "ordinary");
      ShowArenaRankPlayer(cell, contributors[place - 1]);
    } else {
      cell.Skin("", "empty");
      cell.Text("empty_label", tr("loc_commander_battle_nobody"));
      ShowNobodysHead(cell.At("player_head_anim"));
    }
  }
}

/// The servers of the arena's group. Each opens to show who has won it the most.
class WindowHeroArenaAreaRank final : public WindowBase {
 public:
  WindowHeroArenaAreaRank() : WindowBase("popup_war_zone_show_arena.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(arenaRankBox.width, arenaRankBox.height);
    Title("loc_commander_battle_server_ranking");
    ClosesOn("guanbi");
    OnButton("xinxi", ShowsRules("loc_guild_gift_rules_content"));
  }

 private:
  void OnOpen() override {
    // Each opening starts with every server folded.
    expanded_.clear();
    list_.ScrollToTop();
  }

  void UpdateUI() override {
    std::vector<MixedRow> rows;
    int64_t place = 0;
    for (const HeroArenaServerRow& server : gHeroArenaData.groupInfo.server) {
      // The place grows per server and not per row: with the first server unfolded, the rows are
      // place 1, its contributors, place 2. The capture raises it while the row is being made, so
      // each row keeps its own number.
      rows.push_back({"popup_war_zone_show_res1_arena.ani", 30,
                      [this, server, place = ++place](const Row& row) { DrawServer(server, place, row); }});
      if (!expanded_.contains(server.serverId)) continue;
      rows.push_back({"popup_war_zone_show_res2_btn_arena.ani", 142,
                      [contributors = server.contrib](const Row& row) { DrawContributors(contributors, row); }});
    }
    list_.Show(std::move(rows));
  }

  void DrawServer(const HeroArenaServerRow& server, int64_t place, const Row& row) {
    row.Skin("", GetMedalSkin(place));
    row.Text("number_label", place);
    row.Text("war_zone_label", tr("loc_commander_battle_server2", server.serverId));
    row.Text("integral_label", server.score);
    row.Hold("triangle_anim", "Push", 0);
    row.Skin("triangle_anim",
             expanded_.contains(server.serverId) ? "triangle_upward_white3" : "triangle_pulldown_white3");
    row.OnButton("jiantou", [this, id = server.serverId] {
      // The erase returns how many it removed. A 0 means the server was folded, so it is added
      // instead.
      if (!expanded_.erase(id)) expanded_.insert(id);
      Redraw();
    });
  }

  // Keyed by server id and not by place, so a server stays unfolded when its place changes.
  std::set<int64_t> expanded_;  // by server
  MixedList list_{*this, "slider"};
};

}  // namespace
REGISTER_WINDOW(HeroArenaAreaRank, WindowHeroArenaAreaRank);

}  // namespace game
