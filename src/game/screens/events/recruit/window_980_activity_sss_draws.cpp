/*
 * Adds the leaderboard to the shared draw page, whose prices for the SSS event come from the
 * activity settings. Each redraw fills the first three places and the player's own line from the
 * records. The button for the full ranking requests it first and opens its window from the
 * continuation.
 */
#include "core/own_player.h"
#include "core/text/localization.h"
#include "records/events/activity_setting.h"
#include "records/events/data_activity_recruit.h"
#include "screens/events/popups/windows_activity.h"
#include "screens/events/recruit/recruit_draw_page.h"
#include "shared/rankings/rank_row.h"

namespace game {
namespace {

// A function and not a constant like the rules of the SS event, as the settings are read at run
// time. The page calls it once, when it is made.
RecruitDrawRules GetSSSRules() {
  constexpr int64_t singlePriceConfig = 17, severalPriceConfig = 18;
  // Value 0 of such a setting is the item's id and value 1 the count.
  const auto keysOf = [](int64_t id) { return Amount{GetActivitySetting(id, 0), GetActivitySetting(id, 1)}; };
  return {.prices = {goldKeyIcon, keysOf(singlePriceConfig), keysOf(severalPriceConfig)},
          .severalDraws = 5,
          .finalRewardConfig = 22,
          .timeColour = "{C=#A1FF33}"};
}

/// The chest, and the head of the leaderboard.
class PageSSSDraws final : public RecruitDrawPage {
 public:
  explicit PageSSSDraws(RecruitEventWindow& window) : RecruitDrawPage(window, GetSSSRules()) {
    Text("rank_anim/title_label", tr("loc_activity_sss_check_rank"));
    Text("rank_anim/desc_label", tr("loc_activity_sss_rank"));
    Text("rank_anim/tips_label", tr("loc_activity_sss_rank_tips"));
    OnButton("chakan", [this] {
      // The ranking window is opened in the continuation of the request, not right at the tap.
      RequestActivitySSSRank(activityId, WhileOpen([this] { OpenWindow(ActivitySSSRankParams{activityId}); }));
    });
  }

 private:
  void UpdateUI() override {
    RecruitDrawPage::UpdateUI();
    DrawLeaders();
    DrawOwnPlace(At("rank_anim/own_anim"));
  }

  void DrawLeaders() const {
    constexpr int64_t shownPlaces = 3;
    // Kept in a local map because the entries below are pointers into it.
    const std::map<int64_t, RankEntry> leaders = GetActivitySSSRankData(activityId);
    for (int64_t place = 1; place <= shownPlaces; ++place) {
      const RankEntry* entry = FindOrNull(leaders, place);
      const View line = At("rank_anim/place_anim", place);
      line.Text("name_label", entry ? TextOf(entry->player->name) : tr("loc_commander_battle_nobody"));
      line.Text("score_label", entry ? TextOf(entry->score) : "");
    }
  }

  void DrawOwnPlace(const View& line) const {
    const RankEntry own = GetActivitySSSRankSelf(activityId);
    line.Text("name_label", GetOwnName());
    line.Text("score_label", own.score);
    // Rank 0 means that the player has no place: a text takes the place of the number, and
    // ShowRankPlace is skipped.
    if (own.rank == 0) return line.Text("ranking_anim/ranking_label", tr("loc_commander_battle_no_rank"));
    ShowRankPlace(line.At("ranking_anim"), own.rank, noLastPlace);
  }
};

}  // namespace

std::shared_ptr<Screen> MakeActivitySSSRecruitPage(RecruitEventWindow& window) {
  return std::make_shared<PageSSSDraws>(window);
}

}  // namespace game
