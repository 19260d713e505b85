/*
 * Shows the building queues and the gathering queues on two tabs of one window. A tap goes through
 * Choose, which may refuse it, to Select, which makes the page and marks the tab; UpdateUI then
 * draws the frame and the tabs. ToggleQueueOverview opens and closes the window from elsewhere.
 */
#include "screens/city/queues/window_949_build_queue_task.h"
#include "core/scenes.h"
#include "core/text/localization.h"
#include "records/alliance/data_corps.h"
#include "records/player/data_function_unlock.h"
#include "ui/controls/tabs.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr int64_t buildTab = 1, gatherTab = 2;

class WindowBuildQueueTaskLayer final : public WindowBase {
 public:
  WindowBuildQueueTaskLayer() : WindowBase("popup_worker_state_show.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    Title("loc_queue_info");
    ClosesOn("guanbi");
    ClosesOn(host::EVENT_TYPE::e_event_click_scene_floor);
    RedrawOn({EVENT_TYPE::e_event_type_build_queue_update, EVENT_TYPE::e_event_update_buildOrUpgrade_state,
              EVENT_TYPE::e_event_gm_upgrade_success, EVENT_TYPE::e_event_type_slg_update_gather_queue,
              EVENT_TYPE::e_event_type_pay_success, EVENT_TYPE::e_event_type_is_has_corps_change,
              host::EVENT_TYPE::e_event_army_technology_modify});
  }

 private:
  // The opening calls Select directly, so the conditions in Choose apply to taps only.
  void OnOpen() override { Select(IsInScene(host::SCENE_TYPE::SCENE_SLG_UNION) ? gatherTab : buildTab); }

  void Choose(int64_t tab) {
    // The map has to be open before the corps matters, so a player who lacks both is told of the
    // map.
    if (tab == gatherTab && !IsFuncOpen(FUNC_UNLOCK_TYPE::SLGMap, /*showTip=*/true)) return;
    if (tab == gatherTab && !IsHasCorps()) return Warn("loc_slg_unlock_union");
    Select(tab);
  }

  void Select(int64_t tab) {
    page = tab == gatherTab ? MakeGatherQueuePage(*this) : MakeBuildQueuePage(*this);
    tabs_.Select(tab);
  }

  void UpdateUI() override {
    Skin("", tabs_.Selected() == gatherTab ? "collect" : "build");
    tabs_.Draw({tr("loc_slg_queue_8"), tr("loc_slg_queue_10")});
    // The same conditions as in Choose, but without the tip, since this is only drawing. The skin
    // "unlocked" marks a tab that would be refused.
    if (!IsFuncOpen(FUNC_UNLOCK_TYPE::SLGMap) || !IsHasCorps()) tabs_.At(gatherTab).Skin("", "unlocked");
  }

  Tabs tabs_{*this, {.node = "tag_anim", .button = "tag", .label = "tag_label"}, [this](int64_t tab) { Choose(tab); }};
};

}  // namespace
REGISTER_WINDOW(BuildQueueTask, WindowBuildQueueTaskLayer);

void ToggleQueueOverview() {
  constexpr WindowId overview = WindowId::BuildQueueTask;
  IsWindowShow(overview) ? CloseWindow(overview) : OpenWindow(overview);
}

}  // namespace game
