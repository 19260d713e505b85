/*
 * Offers ways on to a player whose building work waits for a queue: buying the diamond queue,
 * getting the month card, or speeding up the building now in work. params.buildTaskType decides
 * which of the first two is offered, in the texts as well as in the button's action. Once the
 * diamond queue is bought, the window closes and the waiting work resumes.
 */
#include "records/city/window_946_build_task.h"
#include "core/enums.h"
#include "core/text/localization.h"
#include "host/event_classes.h"
#include "records/city/data_build_task.h"
#include "records/city/window_301_item_speedup.h"
#include "screens/city/queues/buy_build_task.h"
#include "screens/events/activity_openers.h"
#include "ui/window.h"

namespace game {
namespace {

// Sends the host the report that otherwise follows the use of an item. Anything but
// WaitingWork::Build is resumed as an upgrade.
void ResumeWork(const BuildTaskParams& waiting) {
  using enum host::EVENT_TYPE;
  const EventId operation = waiting.eventType == WaitingWork::Build ? e_event_building_message_use_item_back_to_build
                                                                    : e_event_building_message_use_item_back_to_upgrade;
  PushEvent(host::event_building_message_back{.operationId = operation.number, .buildingId = waiting.buildingId});
}

class WindowBuildTaskLayer final : public Window<BuildTaskParams> {
 public:
  WindowBuildTaskLayer() : Window("popup_worker_state_insufficient_queue.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    Text("confirm_btn/btn_label", tr("loc_queue_goto_speedup"));
    ClosesOn("guanbi");
    OnButton("mai", [this] { OffersDiamondQueue() ? BuyQueue() : ShowMonthCard(); });
    OnButton("queren", [this] {
      GoBack();
      OpenWindow(ItemSpeedupParams{.id = GetWorkingBuildId()});
    });
  }

 private:
  bool OffersDiamondQueue() const { return params.buildTaskType == BUILD_TASK::BUILD_QUEUE_DIAMOND; }

  void UpdateUI() override {
    if (OffersDiamondQueue()) {
      Text("desc_label", tr("loc_queue_active2_tips", GetBuildTaskPrice()));
      Text("buy_btn/btn_label", tr("loc_queue_active2_button", GetBuildTaskPrice()));
    } else {
      Text("desc_label", tr("loc_queue_active3_tips"));
      Text("buy_btn/btn_label", tr("loc_queue_active3_button"));
    }
  }

  void BuyQueue() {
    // Checked before the question, so that a player who cannot pay is not asked first.
    if (!CheckBuildTaskPrice()) return;
    // The parameters are copied, because ResumeWork needs them after GoBack has closed the window.
    AskToBuyBuildTask(WhileOpen([this, waiting = params] {
      GoBack();
      ResumeWork(waiting);
    }));
  }

  void ShowMonthCard() {
    GoBack();
    OpenWelfareMainView({.activityType = ActivityType::monthCard});
  }
};

}  // namespace
REGISTER_WINDOW(BuildTask, WindowBuildTaskLayer);

}  // namespace game
