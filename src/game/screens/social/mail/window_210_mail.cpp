#include "screens/social/mail/window_210_mail.h"
#include "core/text/localization.h"
#include "records/social/data_mail.h"
#include "records/worldmap/data_slg_report.h"
#include "screens/worldmap/slg_openers.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/worldmap/slg_report_rows.h"
#include "ui/controls/tabs.h"
#include "ui/window.h"

namespace game {
namespace {

constexpr TabsLayout tabsLayout{.node = "tag_anim",
                                .button = "tag",
                                .label = "name_label",
                                .look = {.frame = TabFrame::EndOfPush, .hasSkins = false}};

/// The mailbox: a tab for each type of mail and one for the map's reports, over the page of the selected one.
class WindowMail final : public WindowBase {
 public:
  WindowMail() : WindowBase("popup_210.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(610, 320);
    Text("empty_label", tr("loc_mail_box_empty"));
    Text("btn_anim1/btn_label", tr("loc_mail_button_claim_all"));
    Text("btn_anim2/btn_label", tr("loc_mail_button_delete_all"));
    ClosesOn("guanbi");
    OnButton("youjian", ShowsRules("loc_mail_intro"));
    // For a page without awards. One that has them answers the button itself.
    OnButton("shouqu", [] { Warn("loc_mail_no_rewards"); });
    RedrawOn({EVENT_TYPE::e_event_type_mail_update});
    OnEvent(host::EVENT_TYPE::e_event_resouce_download_success, [this] { OpenDetails(); });
  }

 private:
  void OnOpen() override {
    awaitedDetails_.reset();
    ShowTab(MailType::System);
  }

  void ShowTab(int64_t tab) {
    const auto openDetails = [this](const SLGReportChoice& asked) {
      awaitedDetails_ = asked;
      OpenDetails();
    };
    page = tab == reportTab ? MakeMailReportPage(*this, openDetails) : MakeMailPage(*this, tab);
    tabs_.Select(tab);
  }

  void OpenDetails() {
    const SLGPvpReport* report = awaitedDetails_ ? FindOrNull(gSLGData.pvpReport, awaitedDetails_->reportId) : nullptr;
    if (report) ReplaySLGBattleRecord(awaitedDetails_->tab, *report);
    if (IsWindowShow(WindowId::SLGKingWarReport)) awaitedDetails_.reset();
  }

  void UpdateUI() override {
    tabs_.Draw({tr("loc_system_mail"), tr("loc_corps_mail"), tr("loc_slg_report")});
    for (const int64_t type : {MailType::System, MailType::Alliance}) DrawBadge(tabs_.At(type), GetMailRedDotNum(type));
    DrawBadge(tabs_.At(reportTab), GetSLGMailRedDotNum());
  }

  std::optional<SLGReportChoice> awaitedDetails_;  // that waits for the download of its file, on whichever tab
  Tabs tabs_{*this, tabsLayout, [this](int64_t tab) { ShowTab(tab); }};
};

}  // namespace
REGISTER_WINDOW(Mail, WindowMail);

}  // namespace game
