/*
 * Lists the sources of a festival's item, each with its reward, its count against the daily
 * maximum and a button that leads to it. ListCollectSources joins the config rows with the event's
 * counts, and DrawSource turns each result into a row. A source at its maximum reads as completed
 * and gets no click.
 */
#include "core/jump_func.h"
#include "core/text/localization.h"
#include "screens/events/tasks/collect_source.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/events/activity_page.h"
#include "shared/icons/reward_icons.h"

namespace game {
namespace {

/// Where the item of a festival comes from, and how often each source has given it today.
class PageCollect final : public ActivityPage {
 public:
  explicit PageCollect(const ActivityPageContext& page) : ActivityPage(page) {
    ShowCountdown("gather_blessing_time");
    OnButton("jifu", ShowsRules("loc_collect_item_desc"));
  }

 private:
  void UpdateUI() override {
    Text("gather_blessing_label", tr(GetCfg().title));
    Text("gather_blessing_desc_label", tr("loc_title_collect_fu"));
    sources_.Show(ListCollectSources(GetActivity()));
  }

  void DrawSource(const CollectSource& source, const Row& row) {
    const auto& [cfg, times, reward] = source;
    ShowRewardIcon(row, reward, {.icon = "res_anim/prop_anim", .button = "daoju"});
    row.Text("res_anim/name_label", tr("loc_collect_item_get_max", times, cfg->max_daily));
    row.Text("res_anim/desc_label", tr(cfg->desc, reward.rewardCount.value_or(0), Local::GetItemName(reward.rewardId),
                                       GetActivity().collectItem->speedTime));

    // With a maximum of 5, a count of 4 still offers the jump, while 5 or more ends it.
    const bool isUsedUp = times >= cfg->max_daily;
    const View button = row.At("res_anim/btn_anim");
    button.Skin("", isUsedUp ? "completed" : "goto");
    if (isUsedUp) return button.Text("completed_label", tr("loc_collect_item_get_max_today"));
    button.Text("btn_anim/btn_label", tr("loc_task_button_goto"));
    // The jump id is copied while the row is drawn, so the callback does not need the source
    // later. The hub is closed before the jump starts.
    row.OnButton("queren", [this, jumpId = source.cfg->jump] {
      CloseHub();
      JumpToManager(jumpId);
    });
  }

  List<CollectSource> sources_{
      *this, "slider_gather_blessing", {.row = rowLayout.c_str(), .rowHeight = 75}, &PageCollect::DrawSource};
};

[[maybe_unused]] const bool isRegistered =
    RegisterActivityPage<PageCollect>({.hub = WindowId::ActivityMain2, .key = "gather_blessing"});

}  // namespace
}  // namespace game
