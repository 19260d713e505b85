/*
 * Offers a rally target that the player can call the alliance to fight. The window copies the
 * point when it opens and draws from that copy, while Fetch looks at the stored point again and
 * closes if a rally has formed. The invitation's text comes from a second window, and a successful
 * request leads on to the team.
 */
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "host/event_classes.h"
#include "screens/alliance/rally/rally_view.h"
#include "screens/alliance/rally/windows_rally.h"
#include "tables/ct_corps_h3o.h"
#include "ui/window.h"

namespace game {
namespace {

/// A target of the player's own, against which he can call the alliance.
class WindowCorpsGVEInvite final : public Window<CorpsGVEInviteParams> {
 public:
  WindowCorpsGVEInvite() : Window("popup_muster_start_gve_corps.ani") {
    SetCloseableMask(true);
    SetClickBoundBoxSizeCenter(332, 292, {.x = -13});
    Text("confirm_btn/btn_label", tr("loc_gve_assemble"));
    ClosesOn("guanbi");
    OnButton("queren", [this] {
      if (point_) OpenWindow(CorpsGVESendInviteParams{WhileOpen([this](const std::string& text) { Invite(text); })});
    });
  }

 private:
  void OnOpen() override {
    const ZULGvePoint* point = GetRallyPointDataByPointId(params.key);
    // A copy keeps the window drawable if the stored points change. Without a point the labels
    // stay empty and the button does nothing.
    point_ = point ? std::optional(*point) : std::nullopt;
    if (!point_) return;
    Play("", "Push");
    if (point_->rallyId == RallyOfPoint::NotLooked) RequestLookedRallyPoint(point_->pointId);
  }

  void Fetch() override {
    const ZULGvePoint* point = GetRallyPointDataByPointId(params.key);
    // A rally id above None means that the point already has a rally, so there is nothing left to
    // call for.
    if (!point || point->rallyId > RallyOfPoint::None) GoBack();
  }

  // The text window reports back to this one, so it must not outlast it.
  void OnClose() override { CloseWindow(WindowId::CorpsGVESendInvite); }

  void UpdateUI() override {
    const ct_corps_h3o* target = point_ ? Table<ct_corps_h3o>().row(point_->cfgId) : nullptr;
    Text("name_label", target ? GetRallyTargetName(*target) : "");
    ShowRallyYields(*this, target, RallyRole::Leader);
    OnSecond();
  }

  void OnSecond() override { Text("time_label", point_ ? FormatRallyClock(point_->endAt).value_or("") : ""); }

  void OnUpdate(double) override {
    // The comparison is strict, as in the clock: at 0 seconds left the window still stands, and it
    // closes once the end has passed.
    if (point_ && point_->endAt < timeutils::Now()) GoBack();
  }

  void Invite(const std::string& text) {
    const int64_t pointId = point_->pointId;
    // The reply may arrive after this window has closed. It therefore holds the point's id by
    // value and opens the team in either case, while `close` acts only on a window that is still
    // open.
    RequestSendRallyInvite(pointId, text, [pointId, close = WhileOpen([this] { GoBack(); })](const RallyDetail&) {
      OpenWindow(CorpsGVETeamInfoParams{.key = pointId});
      close();
    });
  }

  std::optional<ZULGvePoint> point_;
};

}  // namespace
REGISTER_WINDOW(CorpsGVEInvite, WindowCorpsGVEInvite);

CorpsGVEInviteParams CorpsGVEInviteParams::From(const host::Event& event) {
  return {.key = event.As<host::event_script>().key};
}

}  // namespace game
