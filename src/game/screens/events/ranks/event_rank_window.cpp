/*
 * Runs a leaderboard popup whose tabs choose the range. Boards are kept in boards_ by kind and
 * range: a missing key was not asked for, an empty value awaits its reply, and a filled one can be
 * drawn. Opening puts in the board that came with the params, a tab draws from the map or sends a
 * request, and a reply is stored before the redraw. The derived window decides through GetLook how
 * the rows appear.
 */
#include "screens/events/ranks/event_rank_window.h"
#include "core/tables.h"
#include "records/player/data_player_profile.h"
#include "screens/events/ranks/window_1103_boss_rank_reward.h"
#include "shared/players/player_icons.h"
#include "ui/lists/list_scroll.h"

namespace game {
namespace {

std::vector<RankRow> SortByPlace(const std::vector<RankEntry>& entries) {
  std::vector<RankRow> rows;
  rows.reserve(entries.size());
  for (const RankEntry& entry : entries) rows.push_back({.rank = entry.rank, .entry = entry});
  // Being stable, the sort keeps entries of equal rank in the order they came, and none is
  // dropped: ranks 2, 1, 2 become 1, 2, 2.
  std::ranges::stable_sort(rows, {}, &RankRow::rank);
  return rows;
}

/// An empty place is drawn as an entry with nobody in it, and then says what it asks for.
void DrawRow(const View& row, const RankRow& line, const BoardLook& look) {
  const RankEntry entry = line.entry.value_or(RankEntry{});
  row.Skin("", look.Skin());
  ShowRankPlace(row.At("rank_bottom"), line.rank, noLastPlace);
  row.Text("name_label", line.entry ? TextOf(entry.player->name) : FormatRankBaseline(line.rankBaseline));
  row.Text("desc_label", "");
  ShowRankAlliance(row, entry.alliance);
  // An empty place has no player behind it, so the server is named only for a real entry.
  const bool isAlliance = look.kind == RowKind::Alliance, namesServer = look.kind == RowKind::Condition && line.entry;
  const std::string score = line.entry ? look.FormatScore(entry.score) : "";
  row.Text("people_number_label", isAlliance && entry.alliance ? FormatMemberCount(*entry.alliance) : "");
  // The score goes to one label in alliance rows and to another in player rows; the one not in use
  // is emptied.
  row.Text("time_label", isAlliance ? score : "");
  row.Text("res_label", isAlliance ? "" : score);
  row.Text("war_zone_label", namesServer ? tr("loc_commander_battle_server2", entry.player->serverId) : "");
  if (!isAlliance) UpdatePlayerHeadAndFrame(row.At("player_head_anim"), *entry.player);
}

void DrawNoAlliance(const View& row, const BoardLook& look) {
  DrawRow(row, {}, look);
  // DrawRow with a blank line still writes a place and the score it asks for, so both texts are
  // wiped after it.
  row.Text("rank_bottom/ranking_label", "");
  row.Text("name_label", "");
}

}  // namespace

EventRankWindow::EventRankWindow(WindowId rewardWindow) : RefreshingPopup(leaderboardLayout) {
  ShowLeaderboardTexts(*this);
  OnButton("jiangli", [this, rewardWindow] {
    const ActivityRank* board = ChosenBoard();
    // No rank is passed on both while the board has not come and when the player has no entry in
    // it.
    const auto ownRank = board && board->self ? std::optional(board->self->rank) : std::nullopt;
    OpenWindow(BossRankRewardParams{params.board, ownRank}, rewardWindow);
  });
}

const ActivityRank* EventRankWindow::ChosenBoard() const {
  // The outer pointer is null for a board not asked for, the inner optional is empty until the
  // reply; callers get null for both.
  const std::optional<ActivityRank>* asked = FindOrNull(boards_, Key());
  return asked && *asked ? &**asked : nullptr;
}

void EventRankWindow::OnOpen() {
  // Boards of an earlier opening are dropped, so a tab shows nothing from then.
  boards_.clear();
  boards_[Key()] = std::move(params.rankData);
}

void EventRankWindow::FetchBoard() {
  // The empty slot marks the board as asked for, which is how ChooseRange tells it from one not
  // yet visited.
  boards_[Key()].reset();
  BeginListsAnew(At("slider_res"));
  RequestBoard();
  Redraw();
}

void EventRankWindow::RequestBoard() {
  // The key is taken now because the player may be on another tab when the reply comes. The board
  // then goes into its own slot, and the redraw still shows the chosen tab.
  RequestActivityRank(params.board, WhileOpen([this, key = Key()](const ActivityRank& rankData) {
                        boards_[key] = rankData;
                        Redraw();
                      }));
}

void EventRankWindow::Fetch() {
  // One that was asked for, and whose reply was lost, would show as empty.
  std::erase_if(boards_, [](const auto& board) { return !board.second; });
  // The chosen board, if it had come, stays in the map and on screen until the new reply replaces
  // it.
  RequestBoard();
}

void EventRankWindow::ChooseRange(int64_t range) {
  params.board.rankRange = range;
  std::optional<ActivityRank>* asked = FindOrNull(boards_, Key());
  // A range not visited before is fetched; one with a reply skips both checks and is redrawn from
  // the map.
  if (!asked) return FetchBoard();
  if (!*asked) asked->emplace();  // it was refused, and shows as empty
  Redraw();
}

void EventRankWindow::UpdateUI() {
  const int64_t serverType = Table<ct_activity>().at(params.board.actId).server_type;
  tabs_.Draw(GetRankRangeNames(/*hasWorld=*/serverType == 2 || serverType == 3), params.board.rankRange);
  // Until the chosen board comes, the tabs already show the new choice while the rows of the
  // previous board remain.
  if (const ActivityRank* board = ChosenBoard()) DrawBoard(*board);
}

void EventRankWindow::DrawBoard(const ActivityRank& rankData) {
  // look_ and lowestBaseline_ have to be set before the list is shown, because its rows read them
  // through DrawLine.
  look_ = GetLook(Table<ct_activity>().at(params.board.actId).module_id);
  const bool hasConditions = look_.kind == RowKind::Condition;
  const std::vector<RankBand> bands = hasConditions ? GetActCommonRankReward(params.board) : std::vector<RankBand>();
  lowestBaseline_ = FormatLowestBaseline(bands);
  list_.Show(hasConditions ? SortRankData(rankData.rank, bands) : SortByPlace(rankData.rank));
  // Looks at the rows, not the entries, so a board that nobody has entered is still ordinary when
  // its bands list empty places.
  Skin("", list_.Items().empty() ? "empty" : "ordinary");

  if (!rankData.self && look_.kind == RowKind::Alliance) {
    DrawNoAlliance(At("own_anim"), look_);
  } else {
    // A player without an entry is drawn from his own summary, so his row still has a name and a
    // head.
    const RankEntry own = rankData.self ? *rankData.self : RankEntry{.player = GetOwnSummary()};
    DrawLine({.rank = own.rank, .entry = own}, At("own_anim"));
  }
}

void EventRankWindow::DrawLine(const RankRow& line, const View& row) const {
  DrawRow(row, line, look_);
  // Must follow DrawRow, which empties this label. Rank 0 means being outside the ranking, and the
  // text then gives the score of the lowest band.
  if (look_.kind == RowKind::Condition && line.rank == 0) row.Text("desc_label", lowestBaseline_);
}

void EventRankWindow::DrawListed(const RankRow& line, const Row& row) {
  DrawLine(line, row);
  // Only rows with an entry open a bubble; an empty place does not react to a tap.
  if (line.entry) row.OnButton("queren", ShowsRankedPlayer(*line.entry, leaderboardBubbleOffset));
}

}  // namespace game
