/*
 * Lays a season's star rewards out as a row of cells between a start and an end piece, and lets
 * the player claim them. Prepare builds the cells and picks the current and the highlighted one;
 * UpdateUI then shows the list, scrolls it and draws the hint. The two picks are indices into
 * cells_, so they hold only until the next Prepare. Whether a reward is claimed is not stored in
 * the cells but read from gBattleData each time, which is why a redraw is enough after a claim.
 */
#include "screens/arena/season/window_600_pvp_season_track.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "records/battle/data_battle.h"
#include "shared/heroes/hero_icon.h"
#include "shared/heroes/hero_tips.h"
#include "shared/icons/icons.h"
#include "shared/tips/tips.h"
#include "tables/ct_hero.h"
#include "tables/ct_item.h"
#include "tables/ct_seasons_active_reward.h"
#include "ui/lists/list_scroll.h"

namespace game {
namespace {

using ActiveReward = ct_seasons_active_reward;

// Lengths along the scrolling direction. LengthOf gives them to the list and ShowOrHideHint
// computes with them, so both must use the same values.
constexpr double endLength = 58, rewardLength = 76;
// cellsNearAnEnd must not be less than cellsBeforeTarget: BringIntoSight subtracts the latter from
// an unsigned index, which would wrap around below 0.
constexpr size_t cellsBeforeTarget = 2, cellsNearAnEnd = 3;

bool IsHero(const ActiveReward& reward) { return reward.type == 2; }

ClaimState GetState(const ActiveReward& reward, int64_t stars) {
  // A reward without an entry counts as unclaimed. A claimed one stays claimed whatever the stars
  // say.
  const bool* isClaimed = FindOrNull(gBattleData.pvpRewardState, reward.id);
  if (isClaimed && *isClaimed) return ClaimState::Claimed;
  return reward.star <= stars ? ClaimState::Claimable : ClaimState::NotReached;
}

std::string FormatStars(int64_t stars) { return "{T=rich/star_icon_battle_11.png}" + TextOf(stars); }

void DrawItemReward(const View& icon, const ActiveReward& reward, ClaimState state) {
  ItemIcon item{.itemId = reward.item_id, .count = reward.item_num, .skin = "reward"};
  if (state == ClaimState::Claimed) item.skin = "reward_complete";
  if (state == ClaimState::Claimable) item.skin = "effects";
  Table<ct_item>().at(item.itemId);  // raises for one that the table lacks
  icon.Load("", "ui_package_prop.ani").Play("", "Push");
  UpdateItemIcon(icon, item);
}

void DrawHeroReward(const View& card, const ActiveReward& reward, ClaimState state) {
  const ct_hero& model = Table<ct_hero>().at(reward.item_id);
  HeroIcon hero{.heroModelId = model.hero_id, .level = 1, .star = model.init_star};
  if (state == ClaimState::Claimed) hero.skinName = "reward_complete";
  if (state == ClaimState::Claimable) {
    hero.skinName = "ordinary_effects";
    hero.animName = "effects";
  }
  ShowHeroHeadIcon(card.Load("", "popup_consume_material_hero_small_card_item.ani"), hero);
  card.Show("number_label", false);
}

void DrawIcon(const View& icon, const ActiveReward& reward, ClaimState state) {
  IsHero(reward) ? DrawHeroReward(icon, reward, state) : DrawItemReward(icon, reward, state);
}

}  // namespace

SeasonTrack::SeasonTrack(WindowBase& window)
    : Screen(window),
      list_(*this, "slider", {.row = "", .isSideways = true}, &SeasonTrack::DrawCell, &SeasonTrack::LengthOf) {
  Text("active_label", tr("loc_seasons_active_title"));
  OnButton("tips", [this] {
    if (highlighted_) BringIntoSight(*highlighted_);
  });
  OnScrolled(*this, "slider", [this] { ShowOrHideHint(); });
}

// Neighbouring cells meet halfway between their rewards, rounded down, and the last one ends at
// its own reward. Rewards at 10, 20 and 40 stars give the stretches 0 to 15, 15 to 30 and 30 to
// 40. The rows are not sorted here, so the table must list them by rising stars.
void SeasonTrack::Prepare(int64_t seasonId, int64_t stars) {
  const RowList<ActiveReward> rewards = Table<ActiveReward>().rows(&ActiveReward::season_id, seasonId);
  stars_ = stars;
  cells_ = {{Cell::Start}};
  current_ = highlighted_ = std::nullopt;
  for (size_t row = 0; row < rewards.size(); ++row) {
    const ActiveReward& reward = *rewards[row];
    const bool isLast = row + 1 == rewards.size(), isAhead = stars_ < reward.star;
    const int64_t right = isLast ? reward.star : (reward.star + rewards[row + 1]->star) / 2;
    // The size before the push is the index that this reward's cell is about to get. With 17 stars
    // in the example, the reward at 20 becomes current, at index 2.
    if (!current_ && (isAhead || isLast)) current_ = cells_.size();
    if (!highlighted_ && isAhead && reward.important == 1) highlighted_ = cells_.size();
    cells_.push_back({Cell::Reward, reward.id, cells_.back().right, reward.star, right});
    // try_emplace leaves an existing entry alone, so a reward already claimed is not set back to
    // unclaimed.
    if (!isAhead) gBattleData.pvpRewardState.try_emplace(reward.id, false);
  }
  cells_.push_back({.kind = Cell::End, .left = cells_.back().right});
  PushEvent(EVENT_TYPE::e_event_type_pvp_red_point_update);
}

void SeasonTrack::UpdateUI() {
  list_.Show(cells_);
  // Near the start the list goes to 0, so that the start piece shows too; BringIntoSight would
  // scroll to the cell itself.
  if (current_) *current_ < cellsNearAnEnd ? list_.ScrollTo(0) : BringIntoSight(*current_);
  ShowOrHideHint();
  if (!highlighted_) return;
  // The highlighted reward was picked because it lies ahead of the stars, so its state needs no
  // lookup.
  DrawIcon(At("tips_reward_/prop_anim"), Table<ActiveReward>().at(cells_[*highlighted_].id), ClaimState::NotReached);
}

double SeasonTrack::LengthOf(const Cell& cell) const { return cell.kind == Cell::Reward ? rewardLength : endLength; }

void SeasonTrack::DrawCell(const Cell& cell, const Row& row) {
  if (cell.kind == Cell::Start) {
    row.Load("", "season_reward_progress_start.ani");
  } else if (cell.kind == Cell::End) {
    // The end piece begins where the last reward stands. Without rewards current_ is unset, which
    // keeps a track of 0 stars from looking full.
    const bool isFull = current_ && stars_ >= cell.left;
    row.Load("", "season_reward_progress_end.ani").Skin("", isFull ? "full" : "empty");
  } else {
    row.Load("", "season_reward_progress_middle.ani");
    DrawBar(cell, row);
    DrawReward(cell.id, row);
  }
}

/// The reward's own stars stand in the middle, so the two halves have scales of their own.
void SeasonTrack::DrawBar(const Cell& cell, const View& row) const {
  constexpr double barLength = 78;
  // The right border belongs to the next cell, so a count on a border, such as 15, is shown in one
  // cell only. From the last reward on, no cell shows it.
  const bool isHere = cell.left <= stars_ && stars_ < cell.right;
  row.Text("number_label1", FormatStars(cell.mid));
  row.Show("tips_num", isHere);
  if (!isHere) return row.Skin("", stars_ < cell.left ? "empty" : "full");

  const auto share = [this](int64_t from, int64_t to) {
    return static_cast<double>(stars_ - from) / static_cast<double>(to - from);
  };
  // In the cell from 15 to 30 with its reward at 20, 17 stars fill 39 * 0.4 = 15.6 and 25 stars
  // fill 39 * 1.5 = 58.5. Neither half can divide by 0: a count inside a half means that the half
  // is not empty. In the last cell, where mid equals right, the second half is never used.
  const double fill =
      barLength / 2 * (stars_ < cell.mid ? share(cell.left, cell.mid) : 1 + share(cell.mid, cell.right));
  row.Skin("", "half");
  row.Width("progress_bar_full", fill);
  row.Text("tips_num/number_label", FormatStars(stars_));
  // The tip's position counts from the middle of the bar, so a fill of 58.5 puts it at 19.5.
  row.Place("tips_num", {fill - barLength / 2, row.PositionOf("tips_num").y});
}

void SeasonTrack::DrawReward(int64_t rewardId, const Row& row) {
  const ActiveReward& reward = Table<ActiveReward>().at(rewardId);
  const View icon = row.At("reward_activation_anim/prop_anim");
  row.Play("reward_activation_anim", "idle");
  DrawIcon(icon, reward, GetState(reward, stars_));
  row.OnButton("prop", [this, rewardId, icon] { ClaimOrExplain(rewardId, icon); });
}

void SeasonTrack::ClaimOrExplain(int64_t rewardId, const View& icon) {
  const ActiveReward& reward = Table<ActiveReward>().at(rewardId);
  // The state is worked out again at the tap, as it may have changed since the cell was drawn.
  if (GetState(reward, stars_) == ClaimState::Claimable)
    return RequestPvpReward(rewardId, WhileOpen([this] { list_.Redraw(); }));  // which keeps its place
  IsHero(reward) ? ShowHeroTips(icon, reward.item_id) : ShowItemTips(icon, reward.item_id, reward.item_num);
}

void SeasonTrack::BringIntoSight(size_t index) {
  const bool isNearAnEnd = index < cellsNearAnEnd || index + cellsNearAnEnd >= cells_.size();
  // In a track of 10 cells, index 5 scrolls to 3, while 2 and 7 count as near an end and are
  // scrolled to directly.
  list_.ScrollTo(isNearAnEnd ? index : index - cellsBeforeTarget);
}

void SeasonTrack::ShowOrHideHint() const {
  if (!highlighted_) return Show("tips_reward_", false);
  // The middle of the reward's cell: the start piece, the whole cells before it and half of its
  // own. Index 3 gives 58 + 2.5 * 76 = 248.
  const double icon = endLength + (static_cast<double>(*highlighted_) - 0.5) * rewardLength;
  const double start = GetScrollOffset(At("slider"));
  Show("tips_reward_", icon < start || icon > start + SizeOf("slider").width);
}

}  // namespace game
