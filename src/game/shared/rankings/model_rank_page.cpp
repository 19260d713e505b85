/*
 * Shows the leaderboard of one model, with a tab for each ranking of the same rank type. Choosing
 * a tab sets the wanted ranking and fetches its board if the record lacks it, while UpdateUI
 * redraws the list only once that board is there. Two ids bridge the wait: rank_.rankId is the
 * ranking that was chosen, and shownId_ the one whose rows the list reads.
 */
#include "shared/rankings/model_rank_page.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "shared/rankings/leaderboard.h"
#include "tables/ct_rank.h"
#include "ui/window.h"

namespace game {
namespace {

/// All rankings of its type: this server's first, as the tabs are named.
std::vector<int64_t> ListRankingsLike(int64_t rankId) {
  const auto& rankings = Table<ct_rank>();
  std::vector<int64_t> ids;
  for (const ct_rank* ranking : rankings.rows(&ct_rank::rank_type, rankings.at(rankId).rank_type, &ct_rank::rank_range))
    ids.push_back(ranking->id);
  return ids;
}

class ModelRankPage final : public Screen {
 public:
  ModelRankPage(WindowBase& window, const ModelRank& rank)
      : Screen(window), rank_(rank), rankIds_(ListRankingsLike(rank.rankId)), shownId_(rank.rankId) {
    Text("ranking_label", tr("loc_rank_hero_ce_ranking"));
    Text("player_label", tr("loc_rank_hero_ce_owner"));
    // Tabs count from 1, so a ranking at index 1 of rankIds_ is tab 2. Choose may already be
    // called here, because tabs_ and list_ are built before this body runs.
    Choose(std::ranges::find(rankIds_, rank.rankId) - rankIds_.begin() + 1);
  }

 private:
  void Choose(int64_t tab) {
    // Two tabs are named even if the type has fewer rankings. A tab with none behind it leaves the
    // choice as it was.
    if (tab > std::ssize(rankIds_)) return;
    rank_.rankId = rankIds_[tab - 1];
    // The id has to be set before this, since Fetch asks for the board of rank_.rankId.
    if (!FindBoard(rank_.rankId)) Fetch();
    tabs_.Select(tab);
  }

  void Fetch() override { rank_.request(rank_.rankId, rank_.modelId, ThenRedraw()); }

  /// Null until it has come.
  const RankStore::ModelBoard* FindBoard(int64_t rankId) const {
    return FindOrNull(gRankData.*rank_.boards, {rankId, rank_.modelId});
  }

  std::span<const RankEntry> ShownRows() const {
    const RankStore::ModelBoard* board = FindBoard(shownId_);
    return board ? std::span<const RankEntry>(board->rows) : std::span<const RankEntry>();
  }

  void UpdateUI() override {
    tabs_.Draw(GetRankRangeNames());
    const RankStore::ModelBoard* board = FindBoard(rank_.rankId);
    if (!board) return;
    // This has to come before Show, which counts the rows through shownId_. Until here, rows that
    // scroll into sight during a wait are still read from the old board.
    shownId_ = rank_.rankId;
    list_.Show(board->self ? &*board->self : nullptr);
  }

  void DrawEntry(const RankEntry& entry, const Row& row, RankLine line) const {
    ShowRankPlace(line == RankLine::Own ? row.At("rank_bottom") : row, entry.rank);
    ShowRankHead(row, entry.player, "ordinary");
    const std::string name = entry.player ? TextOf(entry.player->name) : tr("loc_commander_battle_nobody");
    row.Text("name_label", GetRankNameColor(line, entry) + name);
    ShowRankAlliance(row, entry.alliance);
    rank_.drawScore(entry, row, line);
    if (line == RankLine::Listed) row.OnButton("tips", ShowsRankedPlayer(entry, {.x = -70}));
  }

  ModelRank rank_;
  const std::vector<int64_t> rankIds_;  // by tab
  int64_t shownId_;                     // stays while the chosen one is on its way
  Tabs tabs_{*this, GetRankRangeTabs(TabFrame::Release), [this](int64_t tab) { Choose(tab); }};
  // Must stay declared after rank_, whose rowLayout it reads while it is being built.
  RankList list_{*this,
                 "slider",
                 {.row = rank_.rowLayout, .rowHeight = 46},
                 [this] { return ShownRows(); },
                 [this](const RankEntry& entry, const Row& row, RankLine line) { DrawEntry(entry, row, line); }};
};

}  // namespace

std::shared_ptr<Screen> MakeModelRankPage(WindowBase& window, const ModelRank& rank) {
  return std::make_shared<ModelRankPage>(window, rank);
}

}  // namespace game
