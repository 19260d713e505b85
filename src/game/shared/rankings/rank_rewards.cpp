/*
 * Turns ranges of places and their rewards into bands, and draws them as a table with a panel for
 * the player's own place. Show fills that panel from the band that holds the place and then hands
 * all bands to ShowBands, which keeps them in bands_ for DrawBand to read by index. The order of
 * the icons comes from InShownOrder, for the rows and the own panel alike.
 */
#include "shared/rankings/rank_rewards.h"
#include "core/text/localization.h"
#include "shared/icons/reward_icons.h"
#include "shared/rankings/leaderboard.h"
#include "ui/window.h"

namespace game {

RankBand MakeRankBand(std::string_view places, std::vector<RewardEntry> rewards) {
  const Band band = ParseBand(places);
  return {.firstPlace = band.first, .lastPlace = band.last, .rewards = std::move(rewards)};
}

const RankBand* FindRankBand(const std::vector<RankBand>& bands, int64_t place) {
  const auto found = std::ranges::find_if(bands, [&](const RankBand& band) { return band.Holds(place); });
  // Points into the caller's vector, so it is good only while that vector keeps its elements.
  return found == bands.end() ? nullptr : &*found;
}

std::string FormatBandPlaces(const RankBand& band) { return fmt::format("{}~{}", band.firstPlace, band.lastPlace); }

void ShowSingleRangeTexts(const View& window) {
  window.Title("loc_rank_reward");
  window.Text("tips_label", "");
  int64_t number = 0;
  for (const std::string& name : GetRankRangeNames()) {
    const View tab = window.At("tag_anim", ++number);
    tab.Text("log_label", name);
    tab.Show("", false);
  }
}

RankRewardTable::RankRewardTable(Screen& screen, const RankRewardLook& look)
    : ListBase(screen, "slider", {.row = look.row, .rowHeight = look.rowHeight},
               {.draw = [this](size_t index, const Row& row) { DrawBand(bands_[index], row); }}),
      screen_(screen),
      look_(look) {}

void RankRewardTable::ShowBands(std::vector<RankBand> bands) {
  bands_ = std::move(bands);
  // bands_ has to be replaced first, because drawing a row indexes it up to the count given here.
  Refresh(bands_.size());
}

void RankRewardTable::Show(std::vector<RankBand> bands, int64_t ownPlace) {
  // own points into bands, so the panel is drawn before the vector is moved on. With bands 1~3 and
  // 4~100, place 150 finds none and reads as not ranked.
  if (const RankBand* own = FindRankBand(bands, ownPlace)) {
    ShowOwnPlace(ownPlace);
    ShowOwnReward(own);
  } else {
    ShowOwnPlace(std::nullopt);
    ShowNoOwnReward();
  }
  ShowBands(std::move(bands));
}

void RankRewardTable::ShowOwnPlace(std::optional<int64_t> place, const char* key) const {
  screen_.Text("rank_own_label", tr(key, place ? TextOf(*place) : tr("loc_commander_battle_no_rank")));
}

void RankRewardTable::ShowOwnReward(const RankBand* band, const char* captionKey) const {
  constexpr RewardPlaces places{.look = {.icon = "", .button = "daoju"}};
  const std::vector<RewardEntry> rewards = band ? InShownOrder(*band) : std::vector<RewardEntry>();
  const int64_t count = std::ssize(rewards);
  const Row panel(screen_.At("reward_own_anim"), screen_);
  // Nine rewards ask for prop_9 when the icons begin with the last, else for prop_6. Without a
  // band it is prop_0.
  panel.Skin("", fmt::format("prop_{}", look_.beginsWithLast ? count : std::min(count, places.count)));
  panel.Text("reward_own_label", tr(captionKey));
  ShowRewardIcons(panel, rewards, places);
}

void RankRewardTable::DrawBand(const RankBand& band, const Row& row) const {
  // The first place alone decides the medal: a band 1~3 looks like first, and 4~10 like other.
  row.Skin("", GetMedalSkin(band.firstPlace));
  row.Text("ranking_label", look_.formatPlaces(band));
  ShowRewardIcons(row, InShownOrder(band));
}

std::vector<RewardEntry> RankRewardTable::InShownOrder(const RankBand& band) const {
  return look_.beginsWithLast ? std::vector(band.rewards.rbegin(), band.rewards.rend()) : band.rewards;
}

}  // namespace game
