/*
 * Adds a column of two tabs to EventRankWindow, one for the ranking of players and one for that of
 * alliances. The choice lives in params.board.rankType: a click changes it and fetches the board,
 * and GetLook and the tabs' highlight read it when they are drawn.
 */
#include <utility>
#include "screens/events/ranks/event_rank_window.h"

namespace game {
namespace {

/// For events that rank players and alliances, with a column to choose between them.
class WindowBossRank2 final : public EventRankWindow {
 public:
  WindowBossRank2() : EventRankWindow(WindowId::BossRankReward2) {}

 private:
  BoardLook GetLook(int64_t eventKind) const override {
    using namespace ActivityType;
    const bool ofAlliances = params.board.rankType == RankKind::Alliances;
    const RowKind kind = ofAlliances ? RowKind::Alliance : RowKind::Player;
    switch (eventKind) {
      case eventArtillery: return {kind, ofAlliances ? nullptr : usualScoreKey};
      case northBattlefield:
        return {kind,
                ofAlliances ? "loc_activity_slg_upgrade_monster_rank_2" : "loc_activity_slg_upgrade_monster_rank_1"};
      case kingWar: return {kind};
      // Events not listed above show their places without a score.
      default: return {.kind = kind, .hasScore = false};
    }
  }

  void UpdateUI() override {
    kinds_.Show({RankKind::Players, RankKind::Alliances});
    EventRankWindow::UpdateUI();
  }

  void DrawKind(int64_t kind, const Row& row) {
    DrawRankKindTab(row, kind, kind == params.board.rankType);
    row.OnButton("dayeqian", [this, kind] {
      // The exchange stores the new choice and returns the old one, so a click on the current tab
      // fetches nothing. It has to be stored first, as FetchBoard is given no argument.
      if (std::exchange(params.board.rankType, kind) != kind) FetchBoard();
    });
  }

  List<int64_t> kinds_{
      *this, "slider_tag", {.row = "tag_big_btn_common1.ani", .rowHeight = 45}, &WindowBossRank2::DrawKind};
};

}  // namespace
REGISTER_WINDOW(BossRank2, WindowBossRank2);

}  // namespace game
