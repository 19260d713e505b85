/*
 * Ranks alliances by their way through the maze, on one board for the server and one for the
 * world. Choosing a tab draws or fetches its board; replies land in gDataMaze.rankData, from which
 * GetBoard() copies the selected one. The world's board counts as missing until it has been
 * fetched in this opening, and only the tabs are drawn while it is awaited.
 */
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/modes/data_maze.h"
#include "screens/modes/maze/window_1095_maze_rank_reward.h"
#include "shared/players/profile_openers.h"
#include "shared/players/window_707_corps_info.h"
#include "shared/rankings/leaderboard.h"
#include "ui/refreshing_popup.h"

namespace game {
namespace {

/// The layer that an alliance has reached or, once it has passed them all, how many milliseconds that took.
std::string FormatScore(int64_t score) {
  // One number carries two meanings. A score of 37 is layer 37, and 1000 is still a layer;
  // 90061500 is a time, cut to whole seconds: 1 day, 1 hour, 1 minute and 1 second.
  constexpr int64_t mostLayers = 1000;
  if (score <= mostLayers) return tr("loc_maze_level", score);
  return tr("loc_maze_ranking_time") + timeutils::FormatDaysAndTime(std::chrono::floor<seconds>(milliseconds(score)));
}

void DrawAlliance(const RankEntry& entry, const View& row) {
  row.Skin("", "corps");
  ShowRankPlace(row.At("rank_bottom"), entry.rank, noLastPlace);
  row.Text("name_label", entry.player->name);
  ShowRankAlliance(row, entry.alliance);
  // The player's own entry may come without an alliance, which leaves the count empty.
  row.Text("people_number_label", entry.alliance ? FormatMemberCount(*entry.alliance) : "");
  row.Text("time_label", FormatScore(entry.score));
}

void DrawListed(const RankEntry& entry, const Row& row) {
  DrawAlliance(entry, row);
  // A listed entry must have an alliance, as its id is read here. The own row is drawn by
  // DrawAlliance() alone and gets no such button.
  row.OnButton("queren", [id = entry.alliance->alliId] { OpenAllianceInfo(id); });
}

/// How far the alliances have come in the maze. Whoever opens it has fetched the server's board.
class WindowMazeRank final : public RefreshingPopup<WindowBase> {
 public:
  WindowMazeRank() : RefreshingPopup(leaderboardLayout) {
    ShowLeaderboardTexts(*this);
    OnButton("jiangli", [this] {
      OpenWindow(MazeRankRewardParams{.rankType = tabs_.Selected(), .ownRank = GetBoard().self->rank});
    });
  }

 private:
  void OnOpen() override {
    // Must precede any choice of tab, or the world's board from an earlier opening would pass as
    // fresh.
    isWorldFetched_ = false;
    Choose(RankRange::Server);
  }

  void Choose(int64_t range) {
    tabs_.Select(range);
    if (IsWaiting()) Fetch();
  }

  void Fetch() override {
    // The range is noted when asking, since another tab may be selected by the time the reply
    // arrives.
    RequestMazeRank(tabs_.Selected(), WhileOpen([this, range = tabs_.Selected()] {
                      if (range == RankRange::World) isWorldFetched_ = true;
                      Redraw();
                    }));
  }

  bool IsWaiting() const { return tabs_.Selected() == RankRange::World && !isWorldFetched_; }

  // Returns a copy, so UpdateUI() can sort it and move its rows out while the record stays whole.
  // A range without a record gives a default board.
  Protocol4406Reply GetBoard() const {
    const Protocol4406Reply* board = FindOrNull(gDataMaze.rankData, tabs_.Selected());
    return board ? *board : Protocol4406Reply{};
  }

  void UpdateUI() override {
    tabs_.Draw(GetRankRangeNames());
    if (IsWaiting()) return;
    Protocol4406Reply board = GetBoard();
    std::ranges::stable_sort(board.rank, {}, &RankEntry::rank);
    Skin("", board.rank.empty() ? "empty" : "ordinary");
    list_.Show(std::move(board.rank));
    // Still valid after the move above, which took only the rows.
    DrawAlliance(*board.self, At("own_anim"));
  }

  bool isWorldFetched_ = false;  // in this opening: what the record has of it before is from an earlier one
  Tabs tabs_{*this, GetRankRangeTabs(TabFrame::None, "tag"), [this](int64_t range) { Choose(range); }};
  List<RankEntry> list_{*this, "slider_res", leaderboardRows, DrawListed};
};

}  // namespace
REGISTER_WINDOW(MazeRank, WindowMazeRank);

}  // namespace game
