/*
 * Shows the leaderboards, with range tabs, a foldable menu of rankings and the board itself. Every
 * change goes through Choose, which stores the choice, requests the board if the record lacks it,
 * and redraws. The menu refers to the window's own choice and reports taps through a callback, so
 * there is one choice for both. While a new board is on its way the old list stays on screen; the
 * reply redraws the window, and DrawBoard then replaces the list.
 */
#include "screens/tasks/ranks/window_299_player_rank.h"
#include <utility>
#include "core/config_data_model.h"
#include "core/jump_func.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "host/data_player.h"
#include "records/tasks/data_rank.h"
#include "screens/tasks/ranks/rank_openers.h"
#include "screens/tasks/ranks/window_299_player_rank_row.h"
#include "shared/rankings/leaderboard.h"
#include "tables/ct_rank.h"
#include "ui/lists/mixed_list.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t worldTabLevelRow = 281;

/// What the player has chosen. The type stays when he changes the range.
struct Choice {
  int64_t range = RankRange::Server;
  int64_t mainTab = 1;
  int64_t rankType = RankType::PlayerPower;

  // Reads the table anew at each call, so the result follows the range without anything to keep up
  // to date.
  RowList<ct_rank> Rankings() const { return Table<ct_rank>().rows(&ct_rank::rank_range, range); }
  /// Null when the range has none of this type.
  const ct_rank* Ranking() const {
    const RowList<ct_rank> rankings = Rankings();
    const auto found = std::ranges::find(rankings, rankType, &ct_rank::rank_type);
    return found == rankings.end() ? nullptr : *found;
  }
  // Asks whether the record has the key, not whether the board has rows. An empty board that has
  // arrived counts as fetched and is not requested again.
  bool IsFetched() const { return gRankData.rankData.contains({range, rankType}); }
  Choice Of(const ct_rank& ranking) const { return {range, ranking.tab1, ranking.rank_type}; }
};

/// The column of tabs and the reward box: all that has a dot. It folds and unfolds without touching the board.
class RankMenu final : public Screen {
 public:
  // The choice is kept by reference, so the menu sees a new one as soon as the window stores it.
  // The window must therefore outlive the menu's use of it.
  RankMenu(WindowBase& window, const Choice& choice, std::function<void(const Choice&)> choose)
      : Screen(window), choice_(choice), choose_(std::move(choose)) {
    OnButton("jiangli", [this] {
      if (const ct_rank* ranking = choice_.Ranking()) OpenRankReward(ranking->id);
    });
    RedrawOn({EVENT_TYPE::e_event_type_rank_reward_red_point});
  }

  void Unfold() { isUnfolded_ = true; }

 private:
  struct Tab {
    const ct_rank* ranking;  // of a main tab the first of its group
    bool isSubTab = false;
    bool hasDot = false;
  };

  void UpdateUI() override {
    const ct_rank* ranking = choice_.Ranking();
    Show("award_box", ranking && ranking->rank_reward_id > 0);
    Show("award_box/reddot", ranking && HasRankReward(ranking->id));

    std::vector<MixedRow> rows;
    for (const Tab& tab : ListTabs()) {
      if (tab.isSubTab)
        rows.push_back({"tag_small_btn_ranking_list.ani", 39, [this, tab](const Row& row) { DrawSubTab(tab, row); }});
      else
        rows.push_back({"tag_big_btn_ranking_list.ani", 44, [this, tab](const Row& row) { DrawMainTab(tab, row); }});
    }
    list_.Show(std::move(rows));
  }

  // A main tab stands for all rankings with the same tab1 and takes its name from the first of
  // them. Its dot is the sum of theirs: if just the second ranking has a reward, the main tab
  // still shows a dot, even when folded.
  std::vector<Tab> ListTabs() const {
    std::map<int64_t, Tab> mainTabs;
    std::vector<Tab> tabs;
    for (const ct_rank* ranking : choice_.Rankings()) {
      const bool hasDot = HasRankReward(ranking->id);
      mainTabs.try_emplace(ranking->tab1, Tab{ranking}).first->second.hasDot |= hasDot;
      if (isUnfolded_ && ranking->tab1 == choice_.mainTab) tabs.push_back({ranking, /*isSubTab=*/true, hasDot});
    }
    for (const auto& [number, tab] : mainTabs) tabs.push_back(tab);
    // The last key puts a main tab before the sub tab of the same ranking, as false sorts before
    // true. With tab 1 unfolded the order is main (1,1), sub (1,1), sub (1,2), main (2,1). This
    // relies on the first ranking of a group having its lowest tab2.
    std::ranges::stable_sort(
        tabs, {}, [](const Tab& tab) { return std::tuple(tab.ranking->tab1, tab.ranking->tab2, tab.isSubTab); });
    return tabs;
  }

  void DrawMainTab(const Tab& tab, const Row& row) {
    const View button = row.At("tag_anim");
    button.Text("name_label", tr(tab.ranking->tab1_name));
    button.Hold("", "Push", 0);
    DrawTab(button, tab.ranking->tab1 == choice_.mainTab);
    button.Show("reddot", tab.hasDot);
    row.OnButton("tag", [this, choice = choice_.Of(*tab.ranking)] {
      // A tap on another main tab chooses its first ranking. On the current one it just folds or
      // unfolds the sub tabs, and redraws the menu alone.
      if (choice.mainTab != choice_.mainTab) return choose_(choice);
      isUnfolded_ = !isUnfolded_;
      Redraw();
    });
  }

  void DrawSubTab(const Tab& tab, const Row& row) {
    const View button = row.At("tag_small");
    button.Text("tab_label", tr(tab.ranking->tab2_name));
    DrawTab(button, tab.ranking->rank_type == choice_.rankType);
    button.Show("reddot", tab.hasDot);
    row.OnButton("small", [this, choice = choice_.Of(*tab.ranking)] {
      // A tap on the board already shown does nothing. If its data has not arrived, the tap
      // chooses it again and so repeats the request.
      const bool isShown = choice.rankType == choice_.rankType && choice_.IsFetched();
      if (!isShown) choose_(choice);
    });
  }

  const Choice& choice_;
  const std::function<void(const Choice&)> choose_;
  bool isUnfolded_ = true;  // the chosen main tab
  MixedList list_{*this, "slider_tag"};
};

/// The leaderboards of players, heroes, alliances, the expedition and equipment.
class WindowPlayerRank final : public Window<PlayerRankParams> {
 public:
  WindowPlayerRank() : Window(leaderboardLayout) {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(wideLeaderboardBox.width, wideLeaderboardBox.height);
    ShowLeaderboardTexts(*this, tr("loc_commander_battle_nobody"));
    ClosesOn("guanbi");
    parts = {menu_};
  }

 private:
  void OnOpen() override {
    // Without this, the list of the last opening would count as a board to keep on screen until
    // the new data arrives.
    list_.reset();
    Choose(params.rankId > 0 ? Choice().Of(Table<ct_rank>().at(params.rankId)) : Choice());
  }
  void OnClose() override { ClearRankData(); }

  void Choose(const Choice& choice) {
    // The choice has to be stored first: the menu, IsFetched and Fetch all read it from the
    // member.
    choice_ = choice;
    isListOld_ = true;
    menu_->Unfold();
    if (!choice_.IsFetched()) Fetch();
    // This redraw does not wait for the reply, so the tabs follow the tap at once even if the
    // board comes later.
    Redraw();
  }

  void Fetch() override {
    if (const ct_rank* ranking = choice_.Ranking()) RequestRankData(ranking->id, ThenRedraw());
  }

  void UpdateUI() override {
    const bool hasWorld = host::DataPlayer::GetPlayerLevel() >= ToNumber(GetBattleCfgValue(worldTabLevelRow));
    tabs_.Draw(GetRankRangeNames(hasWorld), choice_.range);
    // A range without a ranking of this type has nothing to wait for, so its empty board is drawn
    // at once. A board on its way is drawn early just when there is no list to keep.
    const bool isOnItsWay = choice_.Ranking() && !choice_.IsFetched();
    if (!isOnItsWay || !list_) DrawBoard();
  }

  /// Each board has a list of its own: it takes the size of its area, and each type leaves other things in the rows.
  void DrawBoard() {
    const bool isTall = choice_.mainTab == 2 || choice_.mainTab == 3;
    if (FindRankRows(gRankData.rankData, {choice_.range, choice_.rankType}).empty())
      Skin("", isTall ? "empty_hero" : "empty");
    else
      Skin("", isTall ? "hero" : "ordinary");
    Width("slider_res", 430);  // after the skin, which may have a size of its own for it
    Height("slider_res", isTall ? 270 : 218);
    Load("own_anim", "ranking_list_popup_common1_res_own.ani");

    const ct_rank ranking = choice_.Ranking() ? *choice_.Ranking() : ct_rank{.rank_type = choice_.rankType};
    // The list is rebuilt once per choice. Later redraws of the same board find the flag cleared
    // and reuse the list. It copies the choice, so an old list goes on reading its own board after
    // the window's choice has changed.
    if (std::exchange(isListOld_, false)) {
      list_.emplace(
          *this, "slider_res", leaderboardRows,
          [choice = choice_] { return FindRankRows(gRankData.rankData, {choice.range, choice.rankType}); },
          [ranking](const RankEntry& entry, const Row& row, RankLine line) {
            DrawRankingRow(ranking, entry, row, line);
          });
    }
    list_->Show(FindOrNull(gRankData.selfRankData, ranking.id));
  }

  Choice choice_;
  const std::shared_ptr<RankMenu> menu_ =
      std::make_shared<RankMenu>(*this, choice_, [this](const Choice& choice) { Choose(choice); });
  Tabs tabs_{*this, GetRankRangeTabs(TabFrame::Release),
             [this](int64_t range) { Choose({range, choice_.mainTab, choice_.rankType}); }};
  std::optional<RankList> list_;  // stays while the chosen board is on its way
  bool isListOld_ = false;        // it is that of another board
};

[[maybe_unused]] const bool isJumpTarget = RegisterJumpTarget(
    WindowId::PlayerRank, "rankId", [](int64_t rankId) { OpenWindow(PlayerRankParams{.rankId = rankId}); });

}  // namespace
REGISTER_WINDOW(PlayerRank, WindowPlayerRank);

}  // namespace game
