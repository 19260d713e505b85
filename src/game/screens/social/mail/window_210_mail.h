/// The mailbox. It takes no parameters.
#pragma once
#include "ui/view.h"

namespace game {

struct SLGReportChoice;  // shared/worldmap/slg_report_rows.h

/// The tab of the map's reports. The others have the number of their MailType, and the server counts this as one more.
inline constexpr int64_t reportTab = 3;

// Its pages draw the whole window below the tabs; screens/social/mail/window_210_mail_row.h has the list that they
// share.

/// The mails of one MailType.
std::shared_ptr<Screen> MakeMailPage(WindowBase& window, int64_t mailType);
/// The reports of the shared world map. `openDetails` opens the details of a battle between players.
std::shared_ptr<Screen> MakeMailReportPage(WindowBase& window, std::function<void(const SLGReportChoice&)> openDetails);

}  // namespace game
