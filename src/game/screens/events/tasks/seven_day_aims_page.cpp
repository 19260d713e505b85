/*
 * Shows the aims of one selected day and tab, with a score bar of milestones, day buttons and a
 * prize hero. The selection lives in `remembered`, outside the page; SelectDay and SelectTab write
 * it, scroll the list to its top and ask for a redraw. UpdateUI then reads the records again for
 * score, days, tabs and list. The hero's figure is drawn once, in the constructor. Rows are left
 * to DrawSevenDayAim, which gets a redraw and a way to go to a task as its actions.
 */
#include <array>
#include <utility>
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "screens/events/hero_plate.h"
#include "screens/events/tasks/seven_day_aim_row.h"
#include "screens/heroes/detail/window_411_hero_detail.h"
#include "shared/events/activity_page.h"
#include "shared/heroes/hero_figure.h"
#include "shared/heroes/star_row.h"
#include "shared/icons/icons.h"
#include "shared/tasks/task_go_to.h"
#include "shared/tips/tips.h"
#include "tables/ct_hero.h"

namespace game {
namespace {

// The selected day and tab, both counted from 1. One record serves all instances of the page, so a
// page opened again starts where the last one stood, for as long as the record is kept.
struct Remembered {
  int64_t day = 1, tab = 1;
};
Remembered& remembered = NewRecord<Remembered>();

using Milestone = ct_activity_seven_days_score;

constexpr int64_t dayCount = 7, tabCount = 4;
/// The piece of the bar that leads to each milestone.
constexpr std::array<double, 5> barPieces = {56, 74, 76, 76, 78};
constexpr HeroPlate heroNodes{.name = "name_role_7day_aim",
                              .alias = "descLabel_aim",
                              .nation = "emblem_country_anim_aim",
                              .quality = "level_label_anim_aim",
                              .cardFrame = "quality_frame_anim_aim"};

// Adds a full piece for each milestone reached and a share of the next. With milestones at 20 and
// 50, a score of 35 gives 56 + 74 * 15 / 30 = 93. Milestones beyond the five pieces add nothing,
// and with all five reached the width is 360.
double GetBarWidth(const std::vector<const Milestone*>& milestones, int64_t score) {
  double width = 0;
  int64_t passed = 0;
  for (size_t index = 0; index < std::min(milestones.size(), barPieces.size()); ++index) {
    const int64_t next = milestones[index]->score;
    // Stops at a score that has not passed the last milestone reached, so a score below zero gives
    // no negative share. The next line then has passed < score < next, which keeps its divisor
    // above zero.
    if (score < next && score <= passed) break;
    if (score < next) return width + barPieces[index] * static_cast<double>(score - passed) / (next - passed);
    width += barPieces[index];
    passed = next;
  }
  return width;
}

/// Tasks and discounts for each of the first seven days. All of them count towards a score with five milestones.
class PageSevenDayAims final : public ActivityPage {
 public:
  explicit PageSevenDayAims(const ActivityPageContext& page) : ActivityPage(page) {
    ShowCountdown("time_label_7day");
    OnButton("handbook", [this] { OpenWindow(HeroDetailParams{.modelId = Prize().heroModelId}); });
    for (int64_t day = 1; day <= dayCount; ++day) {
      const Row button(At("tag_7day_anim", day), *this);
      button.OnButton("queren", [this, day] { SelectDay(day); });
      button.OnButton("queren", Gesture::SlipOff, [this, day] { ReleaseDay(day); });
    }
    for (int64_t tab = 1; tab <= tabCount; ++tab)
      Row(At("7day_res_btn_anim", tab), *this).OnButton("rukou", [this, tab] { SelectTab(tab); });
    RedrawOn({EVENT_TYPE::e_event_type_task_updated});
    DrawFigure();
  }

 private:
  static int64_t& Day() { return remembered.day; }
  static int64_t& Tab() { return remembered.tab; }
  std::vector<SevenDayAim> AimsOf(int64_t day, int64_t tab) const { return GetSevenTaskData(activityId, day, tab); }

  RewardHero Prize() const {
    // param1 is read as an amount: its id is the hero's model and its count the star.
    const Amount hero = ToAmount(GetCfg().param1);
    return {.heroModelId = hero.id, .star = hero.count};
  }

  // The remembered tab may have no aims on the remembered day, which can be told only after the
  // data has come.
  void OnFetched() override { FallBackToFirstTab(); }

  void UpdateUI() override {
    Text("name_label_aim", tr("loc_7days_score"));
    ShowHeroPlate(*this, heroNodes, Prize().heroModelId, Prize().star);
    DrawScore();
    for (int64_t day = 1; day <= dayCount; ++day) DrawDay(day);
    DrawTabs();
    if (GetActivity().sevenDays) aims_.Show(AimsOf(Day(), Tab()));
  }

  void DrawFigure() {
    const RewardHero prize = Prize();
    if (!Table<ct_hero>().row(prize.heroModelId)) return;
    ShowHeroFigure(*this, At("role_7day_aim/commander_portrait"), prize.heroModelId, /*picture=*/"");
    Show("role_7day_aim", true);
    ShowStarRow(*this, prize.star, {.name = "stars", .suffix = "_aim", .showsEmpty = true});
  }

  // The score

  void DrawScore() {
    const std::vector<const Milestone*> milestones = GetSevenTaskProgressCfg(activityId);
    const int64_t score = GetSevenTaskTotalScore(activityId);
    Text("integral_label_aim", GetActivity().sevenDays ? TextOf(score) : "");
    Text("integral_label_7day", milestones.empty() ? "" : tr("loc_7days_final_reward_tips", milestones.back()->score));
    Width("exp_progress", GetBarWidth(milestones, score));
    // Goes through the five places of the layout and not the milestones, so that places without
    // one are hidden. Node numbers start at 1.
    for (size_t index = 0; index < barPieces.size(); ++index) {
      const Row place(At("prop_anim", static_cast<int64_t>(index) + 1), *this);
      place.Show("", index < milestones.size());
      if (index < milestones.size()) DrawMilestone(*milestones[index], place);
    }
  }

  void DrawMilestone(const Milestone& milestone, const Row& place) {
    const ClaimState state = GetSevenTaskProgressRewardState(activityId, milestone);
    const bool canClaim = state == ClaimState::Claimable;
    // Of several rewards joined by "|" just the first is shown.
    const Amount first = ToAmount(split(milestone.item_reward, "|").front());
    const RewardEntry reward{first.id, first.count, "reward"};
    const View icon = place.At("prpo_anim/prop_anim");
    UpdateRewardIcon(icon, reward);
    icon.Hold("", canClaim ? "effects" : "Release", 0);
    icon.Skin("", canClaim ? "effects" : state == ClaimState::Claimed ? "reward_complete" : "reward");
    place.Text("number_label", milestone.score);
    place.OnButton("prop", [this, canClaim, id = milestone.id, icon, reward] {
      canClaim ? ClaimMilestone(id) : ShowRewardItemView(icon, reward);
    });
  }

  void ClaimMilestone(int64_t milestoneId) {
    RequestSevenTaskProgressReward(activityId, milestoneId, [id = activityId, redraw = ThenRedraw()] {
      SetActivityShowRed(id);
      redraw();
    });
  }

  // Days and their tabs

  /// A day can be looked at before it begins, from the one that the first of its aims names.
  bool GetSevenTaskUnlockByDay(int64_t day) const {
    // The selected tab may be empty on that day, so tab 1 is tried next; a day with neither stays
    // locked. With begin_day 4 and preview_day 3, day 3 already opens it, and such rows are drawn
    // as previews until day 4.
    std::vector<SevenDayAim> aims = AimsOf(day, Tab());
    if (aims.empty()) aims = AimsOf(day, 1);
    if (aims.empty()) return false;
    return std::min(aims.front().cfg->begin_day, aims.front().cfg->preview_day) <= GetSevenTaskCurrentDay(activityId);
  }

  bool HasAimToClaim(int64_t day, int64_t tab) const {
    if (day > GetSevenTaskCurrentDay(activityId)) return false;
    const std::vector<SevenDayAim> aims = AimsOf(day, tab);
    // Looks at the first aim alone, so it relies on GetSevenTaskData putting claimable aims at the
    // front.
    return !aims.empty() && aims.front().state == TaskState::Claimable;
  }

  View DayButton(int64_t day) const { return At("tag_7day_anim", day).At("res_anim"); }

  void DrawDay(int64_t day) const {
    const bool isUnlocked = GetSevenTaskUnlockByDay(day);
    bool hasDot = false;
    for (int64_t tab = 1; tab <= tabCount; ++tab) hasDot |= HasAimToClaim(day, tab);
    const View button = DayButton(day);
    button.KeepPlaying("", day == Day() ? "Release" : "Push");
    button.Text("name_label", tr("loc_first_recharge_days", day));
    button.Show("name_label", isUnlocked);
    button.Show("lock", !isUnlocked);
    button.Show("reddot", isUnlocked && hasDot);
  }

  void DrawTabs() const {
    const auto aimsByTab = std::move(GetSevenTaskCfg(activityId)[Day()]);
    for (int64_t tab = 1; tab <= tabCount; ++tab) {
      const View place = At("7day_res_btn_anim", tab);
      const auto* aims = FindOrNull(aimsByTab, tab);
      place.Show("", aims != nullptr);
      // A tab that the day has no aims for is hidden and skipped, which also keeps front() off a
      // null pointer.
      if (!aims) continue;
      place.KeepPlaying("res_anim", tab == Tab() ? "Release" : "Push");
      place.Text("res_anim/tag_label", tr(aims->front()->tab_name));
      place.Show("res_anim/reddot", HasAimToClaim(Day(), tab));
    }
  }

  void SelectDay(int64_t day) {
    if (day == Day()) return;
    if (!GetSevenTaskUnlockByDay(day)) {
      // The touch has already changed the locked button's look, so it is put back before the
      // warning.
      ReleaseDay(day);
      return Warn("loc_7days_unlock_tips");
    }
    // The day is set first, because FallBackToFirstTab looks up the aims of Day().
    Day() = day;
    FallBackToFirstTab();
    aims_.ScrollToTop();
    Redraw();
  }

  /// A touch has played the look of the selected day.
  void ReleaseDay(int64_t day) const {
    if (day != Day()) DayButton(day).Play("", "Push");
  }

  void SelectTab(int64_t tab) {
    // exchange stores the new tab and returns the old one; pressing the selected tab changes
    // nothing and skips the redraw.
    if (std::exchange(Tab(), tab) == tab) return;
    aims_.ScrollToTop();
    Redraw();
  }

  void FallBackToFirstTab() const {
    if (AimsOf(Day(), Tab()).empty()) Tab() = 1;
  }

  void DrawAim(const SevenDayAim& aim, const Row& row) {
    // The hub closes also when the way is barred.
    const auto goTo = [this](const TaskRow& way) { OwnWindow().CloseAfter([way] { TaskGoToFunction(way); }); };
    DrawSevenDayAim(aim, row, {.onChanged = ThenRedraw(), .goTo = goTo});
  }

  List<SevenDayAim> aims_{*this, "slider_res_7day", aimRows, &PageSevenDayAims::DrawAim};
};

[[maybe_unused]] const bool isRegistered = RegisterActivityPage<PageSevenDayAims>(
    {.hub = WindowId::ActivityMain, .key = "seven_day_aim", .layout = "7day_aim_activity_ui.ani"});

}  // namespace
}  // namespace game
