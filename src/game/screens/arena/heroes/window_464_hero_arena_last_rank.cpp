/*
 * Shows the ranking of the previous period, one tab for players and one for servers, from the
 * reply that the opener passes in the window's parameters. UpdateUI takes the list of the chosen
 * tab, Number gives each entry its place, and DrawLine draws it by the type it holds.
 */
#include "screens/arena/heroes/window_464_hero_arena_last_rank.h"
#include <variant>
#include "screens/arena/heroes/arena_rank.h"
#include "shared/rankings/rank_row.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t playersTab = 1;

void DrawPlayer(const View& row, const HeroArenaPlayerRow& entry) {
  // Players and servers share one row animation, held at the start of "person" here and of "zone"
  // in DrawServer.
  row.Hold("", "person", 0);
  ShowArenaRankPlayer(row, entry);
  row.Text("war_zone_label", tr("loc_commander_battle_server1", entry.player->serverId));
}

void DrawServer(const View& row, const HeroArenaServerRow& server) {
  row.Hold("", "zone", 0);
  row.Text("war_zone_label", tr("loc_commander_battle_server1", server.serverId));
  row.Text("integral_label", server.score);
}

/// The best players and servers of the hero arena's previous period.
class WindowHeroArenaLastRank final : public Window<HeroArenaLastRankParams> {
 public:
  WindowHeroArenaLastRank() : Window("popup_reward_show_last_time_arena.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(arenaRankBox.width, arenaRankBox.height);
    Title("loc_commander_battle_his_top10");
    Text("empty_label", tr("loc_commander_battle_nobody"));
    ClosesOn("guanbi");
  }

 private:
  // One type for both kinds of entry, so that a single list can serve both tabs.
  struct Line {
    int64_t place;
    std::variant<HeroArenaPlayerRow, HeroArenaServerRow> entry;
  };

  static std::vector<Line> Number(const auto& entries) {
    std::vector<Line> lines;
    // The order of the reply is the ranking. The size is read before the entry is added, so the
    // first gets 0 + 1 = 1, and equal scores still get different places.
    for (const auto& entry : entries) lines.push_back({std::ssize(lines) + 1, entry});
    return lines;
  }

  static void DrawLine(const Line& line, const Row& row) {
    // The variant has just two alternatives, so when this pointer is null the std::get below finds
    // a server.
    if (const auto* player = std::get_if<HeroArenaPlayerRow>(&line.entry))
      DrawPlayer(row, *player);
    else
      DrawServer(row, std::get<HeroArenaServerRow>(line.entry));
    ShowRankPlace(row, line.place, noLastPlace);
  }

  void OnOpen() override { tabs_.Select(playersTab); }

  void UpdateUI() override {
    tabs_.Draw({tr("loc_commander_battle_person_ranking"), tr("loc_commander_battle_server_ranking")});
    list_.Show(tabs_.Selected() == playersTab ? Number(params.lastRank.player) : Number(params.lastRank.server));
    list_.ScrollToTop();
    // The list must be filled before this line, which reads its items to choose the skin.
    Skin("", list_.Items().empty() ? "empty" : "ordinary");
  }

  Tabs tabs_{*this, arenaRankTabs};
  List<Line> list_{*this, "slider", {.row = "popup_reward_show_last_time_res_arena.ani", .rowHeight = 45}, DrawLine};
};

}  // namespace
REGISTER_WINDOW(HeroArenaLastRank, WindowHeroArenaLastRank);

}  // namespace game
