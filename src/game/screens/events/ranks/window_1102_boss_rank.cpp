#include "screens/events/ranks/window_1102_boss_rank.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "records/player/data_player.h"
#include "screens/events/ranks/activity_rank.h"
#include "screens/events/ranks/window_1103_boss_rank_reward.h"
#include "shared/players/player_icons.h"
#include "shared/rankings/leaderboard.h"
#include "ui/refreshing_popup.h"

namespace game {
namespace {

enum class RowKind {
  Player,
  Alliance,
  Condition  // players, where each place asks for a score and the empty ones are listed
};
struct BoardLook {
  RowKind kind;
  const char* scoreKey = nullptr;  // of the text that takes the score; null for the bare number
  bool hasScore = true;

  const char* Skin() const {
    if (kind == RowKind::Alliance) return "corps";
    return kind == RowKind::Player ? "player_integral" : "condition_integral";
  }
  std::string FormatScore(int64_t score) const {
    if (!hasScore) return "";
    return scoreKey ? tr(scoreKey, score) : TextOf(score);
  }
};

constexpr const char* usualScoreKey = "loc_activity_boss_rank_score";

BoardLook GetLook(const RankBoard& board) {
  using namespace ActivityType;
  const int64_t event = Table<ct_activity>().at(board.actId).module_id;
  if (board.rankType == 0) {
    if (event == eventArtillery) return {RowKind::Alliance};
    return {event == festivalTurnTable || event == millionaire ? RowKind::Condition : RowKind::Player, usualScoreKey};
  }
  const bool ofAlliances = board.rankType == RankKind::Alliances;
  const RowKind kind = ofAlliances ? RowKind::Alliance : RowKind::Player;
  switch (event) {
    case eventArtillery: return {kind, ofAlliances ? nullptr : usualScoreKey};
    case northBattlefield:
      return {kind,
              ofAlliances ? "loc_activity_slg_upgrade_monster_rank_2" : "loc_activity_slg_upgrade_monster_rank_1"};
    case kingWar: return {kind};
    default: return {.kind = kind, .hasScore = false};
  }
}

std::vector<RankRow> SortByPlace(const std::vector<RankEntry>& entries) {
  std::vector<RankRow> rows;
  rows.reserve(entries.size());
  for (const RankEntry& entry : entries) rows.push_back({.rank = entry.rank, .entry = entry});
  std::ranges::stable_sort(rows, {}, &RankRow::rank);
  return rows;
}

/// An empty place is drawn as an entry with nobody in it, and then says what it asks for.
void DrawRow(const View& row, const RankRow& line, const BoardLook& look) {
  const RankEntry entry = line.entry.value_or(RankEntry{});
  row.Skin("", look.Skin());
  ShowRankPlace(row.At("rank_bottom"), line.rank, noLastPlace);
  row.Text("name_label", line.entry ? entry.player->name : FormatRankBaseline(line.rankBaseline));
  row.Text("desc_label", "");
  ShowRankAlliance(row, entry.alliance);
  const std::string score = line.entry ? look.FormatScore(entry.score) : "";
  if (look.kind == RowKind::Alliance) {
    row.Text("people_number_label", entry.alliance ? FormatMemberCount(*entry.alliance) : "");
    return row.Text("time_label", score);
  }
  UpdatePlayerHeadAndFrame(row.At("player_head_anim"), *entry.player);
  row.Text("res_label", score);
  const bool namesServer = look.kind == RowKind::Condition && line.entry;
  row.Text("war_zone_label", namesServer ? tr("loc_commander_battle_server2", entry.player->serverId) : "");
  if (look.kind == RowKind::Player) row.Text("people_number_label", "");
}

void DrawNoAlliance(const View& row, const BoardLook& look) {
  DrawRow(row, {}, look);
  row.Text("rank_bottom/ranking_label", "");
  row.Text("name_label", "");
}

/// The leaderboard of an event, on this server and in the world. Each tab is fetched once in an opening.
class WindowBossRank : public RefreshingPopup<Window<BossRankParams>> {
 public:
  explicit WindowBossRank(WindowId rewardWindow = WindowId::BossRankReward) : RefreshingPopup(leaderboardLayout) {
    ShowLeaderboardTexts(*this);
    OnButton("jiangli", [this, rewardWindow] {
      const std::optional<ActivityRank>& rankData = boards_[Key()];
      const auto ownRank = rankData && rankData->self ? std::optional(rankData->self->rank) : std::nullopt;
      OpenWindow(BossRankRewardParams{params.board, ownRank}, rewardWindow);
    });
  }

 protected:
  void UpdateUI() override {
    const int64_t serverType = Table<ct_activity>().at(params.board.actId).server_type;
    tabs_.Draw(GetRankRangeNames(/*hasWorld=*/serverType == 2 || serverType == 3), params.board.rankRange);
    if (const std::optional<ActivityRank>& rankData = boards_[Key()]) DrawBoard(*rankData);
  }

  /// The board that is shown stays until this one has come.
  void Fetch() {
    boards_[Key()].reset();
    RequestActivityRank(params.board, WhileOpen([this, key = Key()](const ActivityRank& rankData) {
                          boards_[key] = rankData;
                          Redraw();
                        }));
    Redraw();
  }

 private:
  std::pair<int64_t, int64_t> Key() const { return {params.board.rankType, params.board.rankRange}; }

  void OnOpen() override {
    boards_.clear();
    boards_[Key()] = std::move(params.rankData);
  }

  void ChooseRange(int64_t range) {
    params.board.rankRange = range;
    std::optional<ActivityRank>* asked = FindOrNull(boards_, Key());
    if (!asked) return Fetch();
    if (!*asked) asked->emplace();  // it was refused, and shows as empty
    Redraw();
  }

  void DrawBoard(const ActivityRank& rankData) {
    look_ = GetLook(params.board);
    const bool hasConditions = look_.kind == RowKind::Condition;
    const std::vector<RankBand> bands = hasConditions ? GetActCommonRankReward(params.board) : std::vector<RankBand>();
    lowestBaseline_ = FormatLowestBaseline(bands);
    list_.Show(hasConditions ? SortRankData(rankData.rank, bands) : SortByPlace(rankData.rank));
    Skin("", list_.Items().empty() ? "empty" : "ordinary");

    if (!rankData.self && look_.kind == RowKind::Alliance) {
      DrawNoAlliance(At("own_anim"), look_);
    } else {
      const RankEntry own = rankData.self ? *rankData.self : RankEntry{.player = GetOwnSummary()};
      DrawLine({.rank = own.rank, .entry = own}, At("own_anim"));
    }
  }

  void DrawLine(const RankRow& line, const View& row) const {
    DrawRow(row, line, look_);
    if (look_.kind == RowKind::Condition && line.rank == 0) row.Text("desc_label", lowestBaseline_);
  }

  void DrawListed(const RankRow& line, const Row& row) {
    DrawLine(line, row);
    if (line.entry) row.OnButton("queren", ShowsRankedPlayer(*line.entry, leaderboardBubbleOffset));
  }

  /// By kind and range, all that were asked for; absent until the reply. `params.board` is the chosen one.
  std::map<std::pair<int64_t, int64_t>, std::optional<ActivityRank>> boards_;
  // Of the board that is shown
  BoardLook look_{RowKind::Player};
  std::string lowestBaseline_;

  Tabs tabs_{*this, GetRankRangeTabs(), [this](int64_t range) { ChooseRange(range); }};
  List<RankRow> list_{*this, "slider_res", leaderboardRows, &WindowBossRank::DrawListed};
};

/// The same for events that rank players and alliances, with a column to choose between them.
class WindowBossRank2 final : public WindowBossRank {
 public:
  WindowBossRank2() : WindowBossRank(WindowId::BossRankReward2) {}

 private:
  void UpdateUI() override {
    kinds_.Show({RankKind::Players, RankKind::Alliances});
    WindowBossRank::UpdateUI();
  }

  void DrawKind(int64_t kind, const Row& row) {
    DrawRankKindTab(row, kind, kind == params.board.rankType);
    row.OnButton("dayeqian", [this, kind] {
      if (std::exchange(params.board.rankType, kind) != kind) Fetch();
    });
  }

  List<int64_t> kinds_{
      *this, "slider_tag", {.row = "tag_big_btn_common1.ani", .rowHeight = 45}, &WindowBossRank2::DrawKind};
};

}  // namespace
REGISTER_WINDOW(BossRank, WindowBossRank);
REGISTER_WINDOW(BossRank2, WindowBossRank2);

void OpenActivityRank(int64_t activityId, int64_t rankRange) {
  const int64_t kind = Table<ct_activity>().at(activityId).module_id;
  const bool ranksAlliancesToo = kind == ActivityType::northBattlefield || kind == ActivityType::kingWar;
  const RankBoard board{
      .actId = activityId, .rankRange = rankRange, .rankType = ranksAlliancesToo ? RankKind::Players : 0};
  RequestActivityRank(board, [=](const ActivityRank& rankData) {
    OpenWindow(BossRankParams{board, rankData}, ranksAlliancesToo ? WindowId::BossRank2 : WindowId::BossRank);
  });
}

}  // namespace game
