#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/player/data_transfer_zone.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/events/activity_page.h"

namespace game {
namespace {

/// Announces the days on which a move to another server is free, and leads to it.
class PageTransferZone final : public ActivityPage {
 public:
  explicit PageTransferZone(const ActivityPageContext& page) : ActivityPage(page) {
    Text("name_label", tr("loc_free_trans_server_title"));
    Text("desc_label", tr("loc_free_trans_tips1"));
    Text("tips_label", tr("loc_free_trans_tips2"));
    Text("confirm_btn/btn_label", tr("loc_free_trans_button"));
    ShowCountdown("time_label", [this](seconds left) {
      // Unlike other pages it names the day of the end itself, not that of the last second.
      const std::string days =
          FormatActivityDay(GetActivity().startAt) + "-" + FormatActivityDay(GetActivity().EndTime());
      return tr("loc_free_trans_countdown", days, timeutils::FormatDaysAndTime(left));
    });
    OnButton("queren", [] { RequestTransferServerList([] { OpenWindow(WindowId::TransferZone); }); });
    OnButton("xinxi", ShowsRules("loc_free_trans_intro"));
  }
};

[[maybe_unused]] const bool isRegistered = RegisterActivityPage<PageTransferZone>(
    {.hub = WindowId::ActivityMain, .key = "convert_server", .layout = "convert_server_activity_anim.ani"});

}  // namespace
}  // namespace game
