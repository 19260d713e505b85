/*
 * Shows the leaderboard of the mine battle, one board for each range that has a tab. The replies
 * lie in gOreData, and FindBoard picks the one of the selected tab whenever the window draws, so
 * nothing is copied here and a board that has not come yet counts as empty.
 */
#include "core/text/localization.h"
#include "records/modes/data_ore.h"
#include "shared/rankings/leaderboard.h"
#include "ui/window.h"

namespace game {
namespace {

// Fills one row; the line decides the colour of the name.
void DrawEntry(const RankEntry& entry, const Row& row, RankLine line) {
  row.Skin("", "player_integral");
  ShowRankPlace(row.At("rank_bottom"), entry.rank);
  ShowRankHead(row, entry.player);
  row.Text("name_label", GetRankNameColor(line, entry) + TextOf(entry.player->name));
  row.Text("war_zone_label", entry.player ? tr("loc_player_server") + TextOf(entry.player->serverId) : "");
  ShowRankAlliance(row, entry.alliance);
  row.Text("res_label", entry.score);
  row.OnButton("queren", ShowsRankedPlayer(entry, leaderboardBubbleOffset));
}

/// The leaderboard of the mine battle, as RequestOreRankList has fetched it.
class WindowOreRank final : public WindowBase {
 public:
  WindowOreRank() : WindowBase(leaderboardLayout) {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(wideLeaderboardBox.width, wideLeaderboardBox.height);
    ShowLeaderboardTexts(*this, tr("loc_commander_battle_nobody"));
    Show("award_box/reddot", false);
    ClosesOn("guanbi");
    OnButton("jiangli", [] { OpenWindow(WindowId::OreRankReward); });
  }

 private:
  // Each opening starts at the server's own board, whichever tab was chosen before.
  void OnOpen() override { tabs_.Select(RankRange::Server); }
  void Fetch() override { RequestOreRankList(ThenRedraw()); }

  void UpdateUI() override {
    tabs_.Draw(GetRankRangeNames());
    Skin("", list_.IsEmpty() ? "empty" : "ordinary");
    // The player's own entry is passed apart from the rows; it is null until the board has come.
    list_.Show(FindBoard() ? &*FindBoard()->self : nullptr);
  }

  const Protocol4308Reply* FindBoard() const { return FindOrNull(gOreData.rankList, tabs_.Selected()); }

  Tabs tabs_{*this, GetRankRangeTabs(TabFrame::Release)};
  // The rows are asked for through a function, so a change of tab or a new reply needs no update
  // of the list itself.
  RankList list_{*this,
                 "slider_res",
                 {.row = leaderboardRows.row, .rowHeight = 42},
                 [this] { return FindBoard() ? std::span(FindBoard()->rank) : std::span<const RankEntry>(); },
                 DrawEntry};
};

}  // namespace
REGISTER_WINDOW(OreRank, WindowOreRank);

}  // namespace game
