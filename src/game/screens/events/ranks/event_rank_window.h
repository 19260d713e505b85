/// The base of the leaderboards of events, windows 1102 and 1121.
#pragma once
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "screens/events/ranks/activity_rank.h"
#include "screens/events/ranks/window_1102_boss_rank.h"
#include "shared/rankings/leaderboard.h"
#include "ui/refreshing_popup.h"

namespace game {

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
inline constexpr const char* usualScoreKey = "loc_activity_boss_rank_score";

/// The leaderboard of an event, on this server and in the world. Each tab is fetched once in an opening.
class EventRankWindow : public RefreshingPopup<Window<BossRankParams>> {
 protected:
  explicit EventRankWindow(WindowId rewardWindow);
  /// How the chosen board of that kind of event is drawn: an ActivityType.
  virtual BoardLook GetLook(int64_t eventKind) const = 0;
  void UpdateUI() override;
  /// The board that is shown stays until this one has come.
  void FetchBoard();

 private:
  std::pair<int64_t, int64_t> Key() const { return {params.board.rankType, params.board.rankRange}; }
  /// Null until it has come.
  const ActivityRank* ChosenBoard() const;

  void OnOpen() override;
  void Fetch() override;
  void RequestBoard();
  void ChooseRange(int64_t range);
  void DrawBoard(const ActivityRank& rankData);
  void DrawLine(const RankRow& line, const View& row) const;
  void DrawListed(const RankRow& line, const Row& row);

  /// All boards that were asked for, by kind and range; absent until the reply. `params.board` is the chosen one.
  std::map<std::pair<int64_t, int64_t>, std::optional<ActivityRank>> boards_;
  // Of the board that is shown
  BoardLook look_{RowKind::Player};
  std::string lowestBaseline_;

  Tabs tabs_{*this, GetRankRangeTabs(), [this](int64_t range) { ChooseRange(range); }};
  List<RankRow> list_{*this, "slider_res", leaderboardRows, &EventRankWindow::DrawListed};
};

}  // namespace game
