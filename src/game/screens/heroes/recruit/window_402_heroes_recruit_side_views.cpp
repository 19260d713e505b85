/*
 * Draws the panels beside a pool's page and watches two deadlines, the renewal of the wish list
 * and the end of the limited event. UpdateUI notes the event's id and end in the shared choice,
 * and OnUpdate compares the note with the server's time. Since the note does not depend on the
 * event's record, the end can be reported even after the record is gone. Both methods leave the
 * special pools alone.
 */
#include <utility>
#include "core/network.h"
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/events/config_activity_model.h"
#include "records/events/data_activity_festival.h"
#include "records/heroes/data_hero_recruit.h"
#include "records/player/data_recruit.h"
#include "screens/heroes/recruit/window_402_heroes_recruit.h"
#include "shared/heroes/hero_icon.h"
#include "tables/ct_hero.h"
#include "tables/ct_item.h"
#include "ui/controls/countdown.h"
#include "ui/texture_pool.h"
#include "ui/window.h"

namespace game {
namespace {

void DrawWishSlot(const View& card, int64_t modelId, bool isLocked) {
  const ct_hero* model = Table<ct_hero>().row(modelId);
  // A slot whose id has no table row gets this skin and nothing more.
  if (!model) return card.Skin("", "unlocked");
  card.Show("number_label", false);
  ShowHeroHeadIcon(card, {.heroModelId = modelId,
                          .level = 1,
                          .star = model->init_star,
                          .skinName = isLocked ? "ordinary_select" : "ordinary"});
}

/// After the last exchange its bar stays full.
void DrawScore(const View& view, const RecruitScoreGoal& goal) {
  constexpr double fullWidth = 120;
  const int64_t score = gRecruitData.scoreInfo.value_or(RecruitScore{}).score;
  // With no exchange left there is no score config, which counts as full whatever the score is.
  const bool isFull = !GetRecruitScoreCfg() || score >= goal.score;
  view.Text("integral_label", tr("loc_recruit_score"));
  view.Text("accumulate_label", fmt::format("{}/{{C=#A1FF33}}{}", score, goal.score));
  // A score of 50 towards 200 gives 120 * 50 / 200 = 30. The double comes first, so nothing is
  // lost to integer division; a negative score counts as 0, and the divisor is at least 1.
  view.Width("exp_progress",
             isFull ? fullWidth : fullWidth * std::max<int64_t>(score, 0) / std::max<int64_t>(goal.score, 1));
  view.Skin("", IsRecruitScoreRed() ? "receive" : "ordinary");
  view.Picture("shard_icon", Table<ct_item>().at(goal.reward.id).item_icon, CommanderBGTexPool);
}

void OpenWishList() {
  // No wish yet means that the list is still closed, and the toast says how many draws are left
  // until it opens.
  if (GetRecruitWish()) return OpenWindow(WindowId::RecruitTargetHope);
  Warn("loc_recruit_wishlist_open_tips", GetDrawsUntilRecruitWish());
}

/// Only pool 2 shows them, but their times are watched in pools 1 and 3 as well.
class RecruitSideViews final : public Screen {
 public:
  RecruitSideViews(WindowBase& window, HeroesRecruitChoice& choice) : Screen(window), choice_(choice) {
    OnButton("card", OpenWishList);
    OnButton("jifen", [] { OpenWindow(WindowId::RecruitScoreHero); });
    // The event's data are fetched first, and the window opens when they are there.
    OnButton("leiji", [this] { FetchEvent(WhileOpen([] { OpenWindow(WindowId::RecruitLimitActivity); })); });
    OnEvent(EVENT_TYPE::e_event_type_commander_recruit_finish, [this] { FetchEvent(ThenRedraw()); });
  }

 private:
  using EndingEvent = HeroesRecruitChoice::EndingEvent;

  static void FetchEvent(Action onDone) {
    const Activity* event = GetActivityByModuleId(ActivityType::recruitLimit);
    // Without such an event onDone is dropped, so the tap on "leiji" then does nothing.
    if (event) RequestActivityById(event->activityId, std::move(onDone));
  }

  void UpdateUI() override {
    if (IsSpecialPool(choice_.selectPoolId)) return;
    const bool areShown = choice_.selectPoolId == RecruitPool::Rare;
    const Activity* event = GetActivityByModuleId(ActivityType::recruitLimit);
    // Left empty outside the rare pool, so the one test of goal below also hides the score there.
    const auto goal = areShown ? GetShownRecruitScoreGoal() : std::nullopt;
    // One that has just ended is still to be reported.
    if (event)
      choice_.endingEvent = event->IsEndless() ? EndingEvent{} : EndingEvent{event->activityId, event->EndTime()};

    Show("wish_list", areShown);
    Show("integral_anim", goal.has_value());
    Show("accumulate_recruit", areShown && event);
    if (!areShown) return;
    DrawWishes(At("wish_list"));
    if (goal) DrawScore(At("integral_anim"), *goal);
    if (event) DrawEvent(At("accumulate_recruit"), *event);
  }

  void DrawWishes(const View& view) {
    // Null until the pool's info is there; the count of special draws then reads 0.
    const RecruitPoolState* pool = GetRecruitInfo(RecruitPool::Rare);
    if (const RecruitWish* wish = GetRecruitWish())
      ShowTimeLeft(*this, view.At("wish_label1"), {wish->expireTime, "loc_recruit_wishlist_reset_countdown"});
    else
      view.Text("wish_label1", tr("loc_recruit_wishlist_open", GetDrawsUntilRecruitWish()));
    view.Text("wish_label2", tr("loc_commander_recruit_normal_special_count", pool ? pool->specialTimes : 0));
    int64_t slot = 0;
    for (const int64_t modelId : GetRecruitWishSlots()) {
      // The lock is asked for by an index from 0, while the cards count from 1. The increment
      // serves both: the first pass asks for slot 0 and draws "hero_card" 1.
      const bool isLocked = IsRecruitWishSlotLocked(slot++);
      DrawWishSlot(view.At("hero_card", slot), modelId, isLocked);
    }
  }

  void DrawEvent(const View& view, const Activity& event) {
    // The event's first row supplies the portrait, so its config must have at least one.
    const ct_hero& featured = Table<ct_hero>().at(GetRecruitCfg(event.activityId).at(0)->hero_id);
    view.Picture("hero", featured.portrait, CommanderTexPool);
    view.Show("reddot", IsRecruitLimitRed());
    // An endless event has no countdown, and the label is emptied so that no earlier text stays.
    if (event.IsEndless()) return view.Text("accumulate_label", "");
    ShowTimeLeft(*this, view.At("accumulate_label"),
                 {.end = event.EndTime(), .prefix = tr("loc_recruit_limited_countdown")});
  }

  void OnUpdate(double /*elapsed*/) override {
    // While this request is under way neither deadline is looked at; a later frame does it.
    if (IsSpecialPool(choice_.selectPoolId) || IsOnItsWay<Protocol3500>()) return;
    const RecruitWish* wish = GetRecruitWish();
    if (wish && choice_.wishRenewal.ComesDue(wish->expireTime)) RequestRecruitInfo();
    EndingEvent& ending = choice_.endingEvent;
    // The exchange empties the note before the report is sent, so the next frame finds id 0 and
    // does not report again.
    if (ending.activityId != 0 && HasEnded(ending)) ReportEventEnd(std::exchange(ending, {}).activityId);
  }

  static bool HasEnded(const EndingEvent& ending) {
    // The record's end goes before the noted one, so a prolonged event is not reported early:
    // noted for 1000 but now ending at 2000, it has not ended at 1500. Without a record the note
    // decides.
    const Activity* event = FindOrNull(gActivityData.activities, ending.activityId);
    return timeutils::ServerTime() >= (event ? event->EndTime() : ending.end);
  }

  void ReportEventEnd(int64_t activityId) {
    // A redraw may note the same event again while its record is still there. This flag in the
    // shared choice then stops a second request.
    if (!std::exchange(choice_.hasReportedEventEnd, true))
      RequestActivityOverSendReward(activityId, OwnWindow().ThenRedraw());
  }

  HeroesRecruitChoice& choice_;
};

}  // namespace

std::shared_ptr<Screen> MakeRecruitSideViews(WindowBase& window, HeroesRecruitChoice& choice) {
  return std::make_shared<RecruitSideViews>(window, choice);
}

}  // namespace game
