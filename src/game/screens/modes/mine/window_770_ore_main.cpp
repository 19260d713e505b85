/*
 * Runs the window of the mine battle: it holds one view, lends it to the map and the counters, and
 * sends the requests that change it. A tap on a land leads to Enter, whose reply stores the page
 * and calls MoveTo, which starts the animation and redraws; the map clears `isMoving` when that
 * animation ends. Paging on land 3 goes through TurnTo, which likewise waits for the points. Once
 * a second the window checks whether the attempts or the double page call for new data.
 */
#include "screens/modes/mine/window_770_ore_main.h"
#include <utility>
#include "core/network.h"
#include "core/timeutils.h"
#include "records/modes/data_ore.h"
#include "screens/modes/mine/ore_land.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "ui/buttons.h"
#include "ui/full_screen.h"
#include "ui/screen_edges.h"

namespace game {
namespace {

/// The map of the mine battle: first its three lands, then the points of one.
class WindowOreMain final : public WindowBase {
 public:
  WindowOreMain() : WindowBase("munition_sfactory_ui.ani") {
    TakeWholeScreen(*this);
    parts = {map_, hud_, gatherPanel_, entries_};
    CoverScreen(At("mask"));
    PlaceAtEdges(*this, {"left_top", "left_center", "left_bottom", "right_top", "right_center", "right_bottom"});
    OnButton("back", [this] {
      if (!view_.isMoving) view_.land == 0 ? GoBack() : ReturnToOverview();
    });
    OnButton("xinxi", ShowsRules("loc_armoury_battle_intro"));
    OnButtonShownBy(*this, "refresh_anim", "shuaxin", [this] { RefreshPoints(); });
    OnButton("shang", [this] { TurnTo(TurnOrePage(GetChosenPage(), -1)); });
    OnButton("xia", [this] { TurnTo(TurnOrePage(GetChosenPage(), +1)); });
    OnButton("double", [this] {
      if (gOreData.curDoublePage > 0 && gOreData.curDoublePage != GetChosenPage()) TurnTo(gOreData.curDoublePage);
    });
    OnEvent(EVENT_TYPE::e_event_type_ore_refresh, [this] { BeginAnew(); });
    OnEvent(EVENT_TYPE::e_event_type_ore_detail_window, [this] { Enter(gOreData.lastLand, gOreData.lastPage); });
    OnEvent<OrePointRefresh>([this](const OrePointRefresh& changed) {
      // Without a point of his own the panel is redrawn too, since it may still show a gathering
      // that has just ended.
      if (!gOreData.ownPointData || gOreData.ownPointData->id == changed.pointId) gatherPanel_->Redraw();
      RedrawLand();
    });
  }

 private:
  void OnOpen() override {
    // Back to the overview and page 1. A flag left over from an animation that was cut short would
    // block the back button.
    view_ = {};
    BeginAnew();
  }

  void OnClose() override { gOreData.unfoldedReports.clear(); }

  void BeginAnew() {
    map_->Play("", "idle");
    entries_->OnOpen();
    Redraw();
  }

  void RedrawLand() {
    hud_->Redraw();
    map_->Redraw();
  }

  // From land to land

  void Enter(int64_t land, int64_t page) {
    // The detail event passes `lastLand`, which is 0 if the player was last on the overview: then
    // there is no land to enter.
    if (land == 0) return;
    const bool hasPages = land == seniorOreLand;
    RequestEnterOreData({.type = land, .page = hasPages ? page : 0}, WhileOpen([=, this] {
                          // Kept for lands 1 and 2 as well, though their request sends page 0: who
                          // leaves page 3 for land 1 finds page 3 again on land 3.
                          view_.page = page;
                          if (hasPages) gOreData.lastPage = page;
                          MoveTo(land, fmt::format("land{}_enter", land));
                        }));
  }

  void ReturnToOverview() { MoveTo(0, fmt::format("land{}_return", view_.land)); }

  void MoveTo(int64_t land, const std::string& animation) {
    gOreData.lastLand = view_.land = land;
    view_.isMoving = true;
    map_->Play("", animation);
    RedrawLand();
  }

  // Within a land

  /// The page that is on its way, or else the one that he sees: so each of several quick taps counts.
  int64_t GetChosenPage() const { return IsOnItsWay<Protocol4302>() ? gOreData.lastPage : view_.page; }

  /// Turns to the page when its points have come.
  void TurnTo(int64_t page) {
    // Set before the request, because GetChosenPage reads it while the reply is awaited: a second
    // quick tap counts on from this page, not from the one still shown.
    gOreData.lastPage = page;
    RequestEnterOreData({.type = seniorOreLand, .page = page}, WhileOpen([this, page] {
                          // The exchange stores the new page and yields the old one: 4 to 5 is a
                          // turn, a reload of 4 is not and plays nothing. The land is checked as
                          // well, since he may have left land 3 before the reply.
                          const bool turns = std::exchange(view_.page, page) != page;
                          if (turns && view_.IsSeniorLand()) map_->Play("", "land3_page");
                          Redraw();
                        }));
  }

  void RefreshPoints() {
    if (gOreData.refresh.remain <= 0) return Warn("刷新次数已用完");
    RequestEnterOreData({.type = view_.land, .refresh = true}, WhileOpen([this] { RedrawLand(); }));
  }

  void Fetch() override {
    RequestOreMainData(WhileOpen([this] { FetchPoints(); }));
  }

  void FetchPoints() {
    if (view_.land == 0) return Redraw();
    if (view_.IsSeniorLand()) return TurnTo(GetChosenPage());
    RequestEnterOreData({.type = view_.land}, WhileOpen([this] { Redraw(); }));
  }

  void OnSecond() override {
    RegainOreTimes(view_.ReturningTimes());
    const OreTimes& gather = gOreData.gather;  // which only the server gives back
    if (gather.remain < gather.Max() && nextGathering_.ComesDue(gather.nextTime)) Fetch();
    if (!view_.IsSeniorLand()) return;
    const milliseconds end = gOreData.doublePageEnd;
    // Only an end that still lies ahead is noted. One of 12:00 seen at 11:59 is noted and leads to
    // a fetch once it is due; one of 11:00 first met at 11:30 is not, so it causes no fetch.
    if (timeutils::ServerTime() < end) awaitedEnd_ = end;
    if (awaitedEnd_ == end && nextDoublePage_.ComesDue(end)) FetchPoints();
  }

  OreView view_;
  milliseconds awaitedEnd_{};           // of the last double page whose time the player has seen running
  timeutils::Reminder nextDoublePage_;  // after it
  timeutils::Reminder nextGathering_;
  const std::shared_ptr<Screen> map_ = MakeOreMap(*this, view_, [this](int64_t land) { Enter(land, view_.page); });
  const std::shared_ptr<Screen> hud_ = MakeOreHud(*this, view_);
  const std::shared_ptr<Screen> gatherPanel_ = MakeOreGatherPanel(*this);
  const std::shared_ptr<HudPart> entries_ = MakeOreEntries(*this);
};

}  // namespace
REGISTER_WINDOW(OreMain, WindowOreMain);

bool OreView::IsSeniorLand() const { return land == seniorOreLand; }
bool OreView::IsDoublePage() const { return IsSeniorLand() && page == gOreData.curDoublePage; }
// The reference leads into gOreData, so what OnSecond regains through it is what the counters
// show.
OreTimes& OreView::ReturningTimes() const { return IsSeniorLand() ? gOreData.challenge : gOreData.refresh; }

}  // namespace game
