/*
 * Fills in the captions, prices and milestone box of a recruitment panel, and runs its chest from
 * the reply to a draw until the award window. The continuation from ThenOpen normally calls Open,
 * which stores the award in unseen_ and starts the animation; at its end ShowAward takes the award
 * out and opens the window. Shut returns the chest to idle, but not while unseen_ holds an award.
 * If the panel goes first, the destructor of unseen_ takes care of the award.
 */
#include "shared/recruitment/recruit_chest.h"
#include <array>
#include "core/enums.h"
#include "core/row_or_blank.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "host/sound.h"
#include "records/events/activity_setting.h"
#include "records/player/data_award.h"
#include "shared/heroes/hero_icon.h"
#include "shared/icons/cost_text.h"
#include "shared/icons/icons.h"
#include "shared/recruitment/window_961_activity_ss_recruit_reward.h"
#include "tables/ct_hero.h"
#include "tables/ct_item.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr std::string_view chest = "box";

/// The colour of the first item after a single draw, else that of the best.
std::string_view GetColourOf(const Award& award, bool isSingleDraw) {
  constexpr std::array<std::string_view, 6> colours{"green", "blue", "pink", "orange", "red", "gold"};
  // Qualities count from 1, so 1 is green, 4 is orange, and 6 or more is gold. Starting at 1 makes
  // an award without known items green and keeps the index below from going negative.
  int64_t quality = 1;
  for (const ItemRecord& item : award.items) {
    if (const ct_item* row = Table<ct_item>().row(item.itemId)) quality = std::max(quality, row->item_quality);
    if (isSingleDraw) break;
  }
  return colours[std::min<int64_t>(quality, std::ssize(colours)) - 1];
}

void ShowResult(const Award& award) { OpenWindow(ActivitySSRecruitRewardParams{award}); }

}  // namespace

void ShowChestCaptions(const View& panel, int64_t severalDraws) {
  panel.Text("unbox_labei2", tr("loc_activity_recruit", severalDraws));
  panel.Text("resetting_label", tr("loc_activity_change_rewards"));
  panel.Text("reward_progress/progress_label", tr("loc_activity_process_reward"));
}

void ShowFreeDrawWait(const View& panel, milliseconds wait) {
  // The wait is compared before it is rounded down, so the last 900 ms still show as a wait, of 0
  // seconds.
  panel.Text("unbox_labei1", wait > 0ms ? timeutils::FormatDaysAndTime(std::chrono::floor<seconds>(wait))
                                        : tr("loc_activity_recruit", 1));
}

void ShowChestPrices(const View& panel, const ChestPrices& prices, bool isSingleFree) {
  const PriceLook look{.icon = std::string(prices.keyIcon), .prefix = "X", .red = AmountColor::Red};
  panel.Skin("unbox_btn_anim1", isSingleFree ? "green_xc1" : "yellow_xc1");
  panel.Text("unbox_btn_anim1/btn_label", isSingleFree ? tr("loc_free") : GetPriceText(prices.single, look));
  panel.Text("unbox_btn_anim2/btn_label", GetPriceText(prices.several, look));
}

void ShowDrawsToFinalReward(const View& panel, int64_t configId, int64_t floorTimes) {
  panel.Text("tips_label", tr("loc_activity_final_reward_tips", GetActivitySetting(configId) - floorTimes));
}

void ShowNextMilestone(const View& box, const std::vector<ActivityGoal>& milestones) {
  constexpr double fullWidth = 144;
  box.Show("", !milestones.empty());
  if (milestones.empty()) return;
  const auto isOpen = [](const ActivityGoal& milestone) { return milestone.state != ClaimState::Claimed; };
  // The search leaves out the last milestone and so falls back on it when no earlier one is open.
  // This needs a list that is not empty, which the return above ensures.
  const auto next = std::find_if(milestones.begin(), milestones.end() - 1, isOpen);
  // Milestones hold running totals, but the box shows the stretch since the one before. With
  // milestones at 10 and 30, the first claimed and 18 draws made, start is 10, gap is 20 and the
  // text reads 8/20.
  const int64_t start = next == milestones.begin() ? 0 : next[-1].progressMax;
  const int64_t gap = next->progressMax - start;
  const int64_t done = isOpen(*next) ? next->progress - start : gap;

  if (!next->rewards.empty()) UpdateRewardIcon(box.At("prop_anim/item1"), next->rewards.front());
  box.Text("exp_label", fmt::format("{}/{}", done, gap));
  box.Show("reddot", next->state == ClaimState::Claimable);
  // Keeps the bar between empty and full: 8 of 20 gives 144 * 8 / 20 = 57.6. A gap of 0 never
  // reaches the division, as one of the first two cases takes it.
  box.Width("exp_progress", done >= gap ? fullWidth : done <= 0 ? 0 : fullWidth * done / gap);
}

void ShowWishHero(const View& slot, int64_t heroModelId) {
  if (heroModelId == 0) return slot.Skin("", "unlocked");
  slot.Show("number_label", false);
  ShowHeroHeadIcon(slot, {.heroModelId = heroModelId, .level = 1, .star = RowOrBlank<ct_hero>(heroModelId).init_star});
}

RecruitChest::RecruitChest(Screen& panel, std::string_view lights)
    : panel_(panel), lights_(lights), unseen_(ShowResult) {
  Shut();
}

std::function<void(const Award&)> RecruitChest::ThenOpen(bool isSingleDraw, bool skipsAnimation) {
  // The reply may come after the panel has gone, and the chest with it. So life is tested before
  // isOpen_ or any other member is touched.
  return [this, life = panel_.Life(), isSingleDraw, skipsAnimation](const Award& award) {
    // The award of an earlier draw, whose reply was late, too, is still being shown.
    if (IsWindowShow(ActivitySSRecruitRewardParams::window) || (!life.expired() && isOpen_))
      return game::ShowAward(award);
    if (life.expired()) return ShowResult(award);
    Screen::RunIfOpen(life, [&] { Open(award, isSingleDraw, skipsAnimation); });
  };
}

void RecruitChest::Open(const Award& award, bool isSingleDraw, bool skipsAnimation) {
  isOpen_ = true;
  // Held before anything plays, so that leaving during the animation does not lose the award.
  unseen_.Hold(award);
  if (skipsAnimation) return ShowAward();

  const std::string_view colour = GetColourOf(award, isSingleDraw);
  Light(colour);
  // A draw of several has the same animation for all colours, and only the lights tell them apart.
  if (!isSingleDraw) return panel_.PlayThen(chest, "box_anim10", [this] { ShowAward(); });
  // A single draw plays two animations in turn, the first chosen by colour. The second starts when
  // the first ends, together with the sound, and its own end shows the award.
  panel_.PlayThen(chest, fmt::format("box_{}", colour), [this] {
    panel_.PlayThen(chest, "box_anim1", [this] { ShowAward(); });
    host::SoundManager::PlayEffect(ENUM_SOUND_INDEX::ss_chest_open);
  });
}

void RecruitChest::ShowAward() {
  // Take empties unseen_, so the award is shown once and Shut works again from here on.
  if (const auto award = unseen_.Take()) ShowResult(*award);
}

void RecruitChest::Shut() {
  // Going idle now would break into the animation whose end is to show the award.
  if (unseen_.IsHeld()) return;
  isOpen_ = false;
  panel_.Play(chest, "idle");
}

void RecruitChest::Light(std::string_view colour) const {
  constexpr int64_t lightCount = 7;
  for (int64_t number = 1; number <= lightCount; ++number) panel_.At(lights_, number).Skin("", colour);
  panel_.At(chest).Skin("light_round", colour);
}

}  // namespace game
