/*
 * Lists the steps of an event that rewards the number of draws made, with the state of each step
 * and a button to claim it. OnOpen looks up the running event and keeps its id and the draw count,
 * on which all the drawing depends. Fetch asks for the event again and, on the reply, repeats
 * OnOpen before the redraw, so that the rows show the new count. A change of the rewards redraws
 * the window without fetching.
 */
#include "core/text/localization.h"
#include "records/events/config_activity_model.h"
#include "records/events/data_activity_festival.h"
#include "records/heroes/data_hero_recruit.h"
#include "shared/heroes/hero_figure.h"
#include "shared/icons/reward_icons.h"
#include "ui/buttons.h"
#include "ui/controls/countdown.h"
#include "ui/refreshing_popup.h"

namespace game {
namespace {

using Step = ct_activity_recruit_deadline;

/// The rewards of the cumulative recruit event, one for each number of draws. Whoever opens it fetches the event first.
class WindowRecruitLimitActivityLayer final : public RefreshingPopup<WindowBase> {
 public:
  WindowRecruitLimitActivityLayer() : RefreshingPopup("popup_limited_time_accumulate.ani") {
    Title("loc_recruit_limited");
    RedrawOn({EVENT_TYPE::e_event_activity_reward_update});
  }

 private:
  void OnOpen() override {
    const Activity* event = GetActivityByModuleId(ActivityType::recruitLimit);
    if (!event) return GoBack();  // it has ended while it was fetched
    actId_ = event->activityId;
    draws_ = GetRecruitLimitActPro(actId_);
  }

  void Fetch() override {
    // An event that is no longer open closes the window instead of being requested again.
    if (!GetActivityIsOpen(actId_)) return GoBack();
    RequestActivityById(actId_, WhileOpen([this] {
                          OnOpen();
                          Redraw();
                        }));
  }

  void UpdateUI() override {
    const std::vector<const Step*> steps = GetRecruitCfg(actId_);
    // The description and the hero belong to the event as a whole and are read from its first
    // step, so there must be at least one: at(0) throws on an empty list.
    Text("desc_label", tr(steps.at(0)->entrance_content));
    ShowHeroSkeleton(*this, At("role"), steps.at(0)->hero_id);
    steps_.Show(steps);

    const Activity& event = ReadActivity(actId_);
    // An event without an end gets an empty label, which also clears a text left from before.
    if (event.IsEndless()) return Text("time_label", "");
    ShowTimeLeft(*this, At("time_label"), {.end = event.EndTime(), .prefix = tr("loc_recruit_limited_intro2")});
  }

  // The skin called "unlocked" is for steps not reached yet. With 10 draws, a step at 20 gets it,
  // while one at exactly 10 counts as reached, and its reward record then decides between the
  // other two.
  const char* SkinOf(const Step& step) const {
    if (step.accumulate_times > draws_) return "unlocked";
    return GetRecruitLimitActReward(actId_, step.id) ? "receive" : "complete";
  }

  void DrawStep(const Step* step, const Row& row) {
    const Row line = row.At("res_anim");
    // The skin sets the state of the row; the labels below are filled whatever the state, so the
    // order of the steps does not matter to them.
    line.Skin("", SkinOf(*step));
    line.Text("name_label", tr(step->content, step->accumulate_times));
    line.Text("receive_label", tr("loc_shop_item_name_month_card_reward_got"));
    line.Text("confirm_anim/btn_label", tr("loc_report_button_2"));
    line.Text("unlocked_label", tr("loc_recruit_limited_not_reach", draws_, step->accumulate_times));
    ShowRewardIcons(line, GetRewardListByCfg(*step), {.count = 5, .look = {.icon = "", .button = "daoju"}});
    // Keeps the step's id rather than the pointer, since the request needs nothing else. The event
    // for changed rewards then brings the new state.
    OnButtonShownBy(row, "res_anim/confirm_anim", "lingqu",
                    [this, id = step->id] { RequestRecruitLimitReward(actId_, id); });
  }

  int64_t actId_ = 0;
  int64_t draws_ = 0;
  List<const Step*> steps_{*this,
                           "slider",
                           {.row = "popup_limited_time_accumulate_res_btn.ani", .rowHeight = 63},
                           &WindowRecruitLimitActivityLayer::DrawStep};
};

}  // namespace
REGISTER_WINDOW(RecruitLimitActivity, WindowRecruitLimitActivityLayer);

}  // namespace game
