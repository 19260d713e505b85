/*
 * Shows the leaderboards of up to two recurring events, each with a board of players and one of
 * alliances. Boards are kept in boards_ by event and range. Choosing a tab changes params and
 * redraws, and a board that is not there yet is requested and drawn when it arrives. An answer is
 * stored under the key it was requested for, so a late one can't appear under another tab.
 */
#include "screens/events/ranks/window_966_activity_loop_rank.h"
#include "core/text/localization.h"
#include "records/player/data_player.h"
#include "screens/events/ranks/contest_rank.h"
#include "screens/events/ranks/window_965_activity_loop_rank_reward.h"
#include "shared/players/profile_openers.h"
#include "shared/players/window_707_corps_info.h"
#include "shared/rankings/leaderboard.h"
#include "ui/lists/list_scroll.h"
#include "ui/refreshing_popup.h"

namespace game {
namespace {

// The number of events that get a tab; OnOpen drops the ones after these.
constexpr size_t eventTabCount = 2;

/// How the board of players is scored; nothing for a measure that has no text.
std::string DescribeMeasure(const RankBoard& board) {
  constexpr int64_t power = 11, speedUps = 12, draws = 15, items = 16;
  switch (board.rankType) {
    case power: return tr("loc_activity_loop_rank_ce_info", GetActivityLoopFight(board.actId), gPlayerData.maxPower);
    case speedUps: return tr("loc_activity_loop_rank_speedup_info");
    case draws: return tr("loc_activity_loop_rank_recruit_info");
    case items: return tr("loc_activity_loop_rank_item_info");
    default: return "";
  }
}

std::string FormatServer(int64_t serverId) { return tr("loc_commander_battle_server2", serverId); }

void DrawListedPlayer(const RankRow& line, const Row& row) {
  DrawContestPlayer(line, row);
  // A place without an entry has no score to show, so its baseline takes the score's label.
  if (!line.entry) row.Text("integral_label", FormatRankBaseline(line.rankBaseline));
}

void DrawListedAlliance(const RankRow& line, const Row& row) {
  DrawContestAlliance(row, line, RankLine::Listed);
  // Only a line with an entry has an alliance to open. The id is copied, so the button doesn't
  // depend on the line after it is drawn.
  if (line.entry) row.OnButton("queren", [id = line.entry->alliance->alliId] { OpenAllianceInfo(id); });
}

/// The leaderboards of the open recurring events, of players and of alliances. Each is fetched once in an opening.
class WindowActivityLoopRank final : public RefreshingPopup<Window<ActivityLoopRankParams>> {
 public:
  WindowActivityLoopRank() : RefreshingPopup("recur_activity_popup_ranking_list.ani") {
    ShowLeaderboardTexts(*this);
    OnButton("jiangli", [this] { OpenWindow(ActivityLoopRankRewardParams{params.actId, params.rankRange}); });
    // The value of a range is also the number of its "tag_anim" node, both here and in UpdateUI.
    for (const LoopRankRange range : ranges)
      Row(At("tag_anim", static_cast<int64_t>(range)), *this).OnButton("dayeqian", [this, range] {
        ChooseRange(range);
      });
  }

 private:
  using Key = std::pair<int64_t, LoopRankRange>;  // an event and one of its boards
  static constexpr LoopRankRange ranges[] = {LoopRankRange::Players, LoopRankRange::Alliances};

  Key Chosen() const { return {params.actId, params.rankRange}; }

  // Clears what an earlier opening left and files the board that came with the params under its
  // key, so that the first draw finds it. The rank data is moved out of params and must not be
  // read from there later.
  void OnOpen() override {
    hint_.Close();
    eventIds_.clear();
    for (const Activity* event : GetActivityLoopList()) eventIds_.push_back(event->activityId);
    if (eventIds_.size() > eventTabCount) eventIds_.resize(eventTabCount);
    boards_.clear();
    boards_[Chosen()] = std::move(params.rankData);
  }

  void ChooseRange(LoopRankRange range) {
    // A click on the range that is already chosen ends here and leaves the list's position as it
    // is.
    if (std::exchange(params.rankRange, range) == range) return;
    BeginListsAnew(At("slider_res"));
    // With the board at hand, the redraw shows it at once. Otherwise the redraw only moves the
    // highlight, the old rows stay, and FetchBoard redraws when the answer comes.
    if (!boards_.contains(Chosen())) FetchBoard(Chosen());
    Redraw();
  }

  void ChooseEvent(int64_t tab) {
    // Tabs count from 1: tab 2 is eventIds_[1].
    params.actId = eventIds_[tab - 1];
    // Calls Fetch and not FetchBoard, because a newly chosen event may lack its details as well as
    // its board.
    if (!boards_.contains(Chosen())) Fetch();
    Redraw();
  }

  /// The event's details come first: the hint and the table of rewards read them.
  void Fetch() override {
    // The key is fixed when the request is sent. If the player picks another event before the
    // answer, the board that is then fetched is still the one of this key.
    RequestActivityById(params.actId, WhileOpen([this, key = Chosen()] { FetchBoard(key); }));
  }

  void FetchBoard(const Key& key) {
    const auto store = WhileOpen([this, key](const ActivityRank& rankData) {
      // Stored even if another board has been chosen meanwhile; the redraw shows the chosen one,
      // and this one is ready for a later click.
      boards_[key] = rankData;
      Redraw();
    });
    RequestActivityRank(GetActivityLoopBoard(key.first, key.second), store);
  }

  void UpdateUI() override {
    for (const LoopRankRange range : ranges) {
      const auto kind = static_cast<int64_t>(range);
      DrawRankKindTab(At("tag_anim", kind), kind, range == params.rankRange);
    }
    std::vector<std::string> names;
    for (const int64_t id : eventIds_) names.push_back(tr(Table<ct_activity>().at(id).name));
    // Turns the position into a tab number: the first event gives 1. An event that is not among
    // two listed ones gives 3, which is the number of neither.
    tabs_.Draw(names, std::ranges::find(eventIds_, params.actId) - eventIds_.begin() + 1);
    // Until the chosen board has arrived, the rows of the previous one are left in place.
    if (const ActivityRank* rankData = FindOrNull(boards_, Chosen())) DrawBoard(*rankData);
  }

  void DrawBoard(const ActivityRank& rankData) {
    const RankBoard board = GetActivityLoopBoard(params.actId, params.rankRange);
    const std::vector<RankBand> bands = GetActCommonRankReward(board);
    // Must be set before the list is shown, since DrawLine picks the kind of row by it.
    showsPlayers_ = params.rankRange == LoopRankRange::Players;
    list_.Show(SortRankData(rankData.rank, bands));
    Skin("", list_.Items().empty() ? "empty" : "ordinary");

    DrawOwnRow(At("own_anim"), rankData.self);
    Text("own_anim/desc_label", FormatLowestBaseline(bands));
    const std::string measure = showsPlayers_ ? DescribeMeasure(board) : "";
    Show("own_anim/info_anim", !measure.empty());
    // A board without a measure closes the hint, which might still be open from the board before.
    measure.empty() ? hint_.Close() : hint_.Redraw();
    Text("own_anim/tips_anim/desc_label", measure);
  }

  void DrawOwnRow(const View& row, const codec::Sub<RankEntry>& own) const {
    if (showsPlayers_) {
      DrawOwnContestPlayer(row, own);
      ShowRankAlliance(row, own->alliance);
    } else {
      DrawContestAlliance(row, {.rank = own->rank, .entry = own}, RankLine::Own);
    }
    // Without an own entry, the server is taken from the player's data.
    row.Text("war_zone_label", FormatServer(own ? own->player->serverId : gPlayerData.zoneId));
  }

  void DrawLine(const RankRow& line, const Row& row) {
    showsPlayers_ ? DrawListedPlayer(line, row) : DrawListedAlliance(line, row);
    // A line without an entry clears the label, so that no server stays from an earlier use of the
    // row.
    row.Text("war_zone_label", line.entry ? FormatServer(line.entry->player->serverId) : "");
  }

  std::vector<int64_t> eventIds_;  // by tab
  std::map<Key, ActivityRank> boards_;
  bool showsPlayers_ = true;  // of the board that is shown, which stays while the chosen one is on its way
  ContestHint hint_{*this};
  Tabs tabs_{*this, GetRankRangeTabs(), [this](int64_t tab) { ChooseEvent(tab); }};
  List<RankRow> list_{*this,
                      "slider_res",
                      {.row = "recur_activity_popup_ranking_list_res.ani", .rowHeight = 46},
                      &WindowActivityLoopRank::DrawLine};
};

}  // namespace
REGISTER_WINDOW(ActivityLoopRank, WindowActivityLoopRank);

// Does nothing if the event has no such board. Otherwise the window opens only with the answer, as
// OnOpen expects the rank data in its params.
void OpenActivityLoopRankView(int64_t activityId, LoopRankRange range) {
  if (!HasActivityLoopBoard(activityId, range)) return;
  RequestActivityRank(GetActivityLoopBoard(activityId, range), [=](const ActivityRank& board) {
    OpenWindow(ActivityLoopRankParams{.actId = activityId, .rankRange = range, .rankData = board});
  });
}

}  // namespace game
