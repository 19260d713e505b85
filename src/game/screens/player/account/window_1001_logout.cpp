/*
 * Leads the player through a chain of notices before an account is deleted. OnOpen picks the first
 * notice by publisher, TurnTo makes a notice the current one, and Confirm moves along the next
 * pointers until there is none and the window closes. The usual way is deletion, held for 9
 * seconds, then confirmation, held for 10, then service, which can be confirmed at once.
 */
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "host/platform.h"
#include "ui/window.h"

namespace game {
namespace {

struct Notice {
  std::string_view skin;         // carries its text
  double height = 0;             // 0 for that of the list
  seconds readingTime = 0s;      // for which the confirm button is held back
  const Notice* next = nullptr;  // after the last one the window closes
};
// Declared from the last to the first, since each one takes the address of the notice that follows
// it.
constexpr Notice service{.skin = "service"};
constexpr Notice confirmation{.skin = "confirm", .height = 385, .readingTime = 10s, .next = &service};
constexpr Notice deletion{.skin = "cancellation", .height = 1025, .readingTime = 9s, .next = &confirmation};
constexpr Notice overseasService{.skin = "overseas"};

/// Warns the player who wants his account deleted, and then refers him to the customer service. It sends nothing.
class WindowLogout final : public WindowBase {
 public:
  WindowLogout() : WindowBase("confirm_window_account.ani") {
    SetCloseableMask(true);
    Skin("", "button2");
    Title("loc_important_warning");
    Text("cancel_btn/btn_label", tr("loc_cancel"));
    OnButton("confirm", [this] { Confirm(); });
    ClosesOn("quxiao");
    ClosesOn("guanbi");
  }

 private:
  void OnOpen() override {
    TurnTo(host::ClientVersion::getPublisherName() == "dulm_overseas" ? overseasService : deletion);
  }

  void TurnTo(const Notice& notice) {
    notice_ = notice;
    // Set before the redraw, as the confirm button is drawn from it.
    readAt_ = timeutils::Now() + notice.readingTime;
    list_.ScrollToTop();
    Redraw();
  }

  void Confirm() {
    // The grey button still takes presses; this line is what makes an early one do nothing.
    if (timeutils::GetTimeLeft(readAt_) > 0s) return;
    if (notice_.next) return TurnTo(*notice_.next);
    GoBack();
  }

  void UpdateUI() override {
    list_.Show({notice_});
    DrawConfirmButton();
  }

  // Only the button is drawn again each second, so the countdown runs without touching the list.
  void OnSecond() override { DrawConfirmButton(); }

  void DrawConfirmButton() {
    const seconds left = timeutils::GetTimeLeft(readAt_);
    // With 9 seconds left the label gains a bracket with 9 and the word for seconds; at 0 nothing
    // is added.
    const std::string countdown = left > 0s ? fmt::format("({}{})", left.count(), tr("loc_second")) : "";
    Skin("confirm_btn", left > 0s ? "grey_xc1" : "blue_xc1");
    Text("confirm_btn/btn_label", tr("loc_confirm") + countdown);
  }

  void DrawNotice(const Notice& notice, const Row& row) {
    row.Skin("", notice.skin);
    if (notice.skin == overseasService.skin) row.Text("overseas_label", tr("loc_service_contact"));
  }

  double HeightOf(const Notice& notice) { return notice.height > 0 ? notice.height : SizeOf("slider").height; }

  Notice notice_ = deletion;
  seconds readAt_{};
  List<Notice> list_{
      *this, "slider", {.row = "confirm_window_account_word.ani"}, &WindowLogout::DrawNotice, &WindowLogout::HeightOf};
};

}  // namespace
REGISTER_WINDOW(Logout, WindowLogout);

}  // namespace game
