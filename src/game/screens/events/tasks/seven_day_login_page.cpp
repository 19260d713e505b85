/*
 * Shows a stage of login rewards in up to seven places and handles a press on one of them. Both
 * UpdateUI and PressDay fetch the days again and treat place N as element N - 1, so a press acts
 * on the current state and not on what was drawn. A claim is sent with a redraw as its follow-up.
 */
#include <variant>
#include "core/text/localization.h"
#include "records/events/data_activity_welfare.h"
#include "screens/events/hero_plate.h"
#include "shared/events/activity_page.h"
#include "shared/heroes/hero_tips.h"
#include "shared/icons/icons.h"
#include "shared/tips/tips.h"

namespace game {
namespace {

constexpr int64_t dayCount = 7;
constexpr const char* dayNode = "logon_res_anim";

// The reward is either a hero or an item, and the skin is chosen to match before the nodes are
// filled. collect_label gets its text in each state but is shown for a claimed day alone.
void DrawDay(const SevenDayLogin& day, const View& place, bool isLast) {
  place.Text("day_label", tr("loc_first_recharge_days", day.cfg->days));
  place.Text("collect_label", tr("loc_growth_fund_state_already_get"));
  if (const auto* hero = std::get_if<RewardHero>(&day.reward)) {
    place.Skin("", isLast ? "hero2" : "hero1");
    place.Picture("role_icon", day.cfg->reward_icon);
    ShowHeroPlate(place, {.name = "name_label", .quality = "level_anim", .type = "skill_anim"}, hero->heroModelId);
  } else if (const auto* reward = std::get_if<RewardEntry>(&day.reward)) {
    place.Skin("", "prop");
    UpdateRewardIcon(place.At("prop"), {reward->rewardId, reward->rewardCount, "reward"});
  }
  place.Show("select", day.state == ClaimState::Claimable);
  for (const char* mark : {"collect", "collect_label"}) place.Show(mark, day.state == ClaimState::Claimed);
}

void ShowTipOfDay(const SevenDayLogin& day, const View& icon) {
  if (const auto* hero = std::get_if<RewardHero>(&day.reward))
    ShowHeroTips(icon, hero->heroModelId, {.star = hero->star});
  if (const auto* reward = std::get_if<RewardEntry>(&day.reward)) ShowRewardItemView(icon, *reward);
}

/// A reward for each day on which the player comes, in stages of seven, of which the last gives a hero.
class PageSevenDayLogin final : public ActivityPage {
 public:
  explicit PageSevenDayLogin(const ActivityPageContext& page) : ActivityPage(page) {
    OnButton("logon", {.count = dayCount, .node = dayNode}, [this](const Button& day) { PressDay(day.id); });
  }

 private:
  void UpdateUI() override {
    const std::vector<SevenDayLogin> days = GetSevenDayLogin(activityId);
    for (int64_t number = 1; number <= dayCount; ++number) {
      const View place = At(dayNode, number);
      // With five days, places 6 and 7 are hidden. isLast goes by the place and not by the size of
      // the list, so such a stage has no "hero2" skin.
      place.Show("", number <= std::ssize(days));
      if (number <= std::ssize(days)) DrawDay(days[number - 1], place, number == dayCount);
    }
    // front() needs at least one day; with none, title and portrait stay as they are.
    if (days.empty()) return;
    Text("name_label_logon", tr(days.front().cfg->title));
    ShowHeroPlate(*this, {.portrait = "role_7day_logon"}, days.front().cfg->hero_bg);
  }

  void PressDay(int64_t number) {
    const std::vector<SevenDayLogin> days = GetSevenDayLogin(activityId);
    // A press on a place without a day is dropped before the index is used.
    if (number > std::ssize(days)) return;
    const SevenDayLogin& day = days[number - 1];
    // A claimable day is claimed, one not reached shows its reward, and a claimed day does
    // nothing.
    if (day.state == ClaimState::Claimable) RequestSevenDayLoginReward(activityId, day.cfg->id, ThenRedraw());
    if (day.state == ClaimState::NotReached) ShowTipOfDay(day, At(dayNode, number).At("prop"));
  }
};

[[maybe_unused]] const bool isRegistered = RegisterActivityPage<PageSevenDayLogin>(
    {.hub = WindowId::WelfareMain, .key = "seven_day_logon", .layout = "7day_logon_activity_ui.ani"});

}  // namespace
}  // namespace game
