// The counters above the mine's map, and the panel of the player's own gathering.
#include "core/config_data_model.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "core/timeutils.h"
#include "records/modes/data_ore.h"
#include "screens/modes/mine/ore_land.h"
#include "screens/modes/mine/window_770_ore_main.h"
#include "shared/icons/reward_icons.h"

namespace game {
namespace {

// The moment itself no longer counts as ahead, and neither does 0, which stands for no gathering
// in the panel below.
bool IsAhead(milliseconds time) { return timeutils::ServerTime() < time; }
std::string FormatTimeUntil(milliseconds time) { return timeutils::FormatDaysAndTime(timeutils::GetTimeLeft(time)); }

std::string FormatTimes(const char* captionKey, const OreTimes& times) {
  return fmt::format("{}{}/{}", tr(captionKey), times.remain, times.Max());
}

// The setting lists bare item ids, so the count is a mere 0 and the tip is told not to show it.
void DrawPrize(const int64_t& itemId, const Row& place) { ShowRewardIcon(place, {itemId, 0}, {.tipHasCount = false}); }

// Draws what the window's view asks for and never changes it. UpdateUI lays out the whole land,
// while OnSecond rewrites only the texts that change with time.
class OreHud final : public Screen {
 public:
  OreHud(WindowBase& window, const OreView& view) : Screen(window), view_(view) {}

 private:
  const OreTimes& ShownTimes() const { return view_.ReturningTimes(); }

  void UpdateUI() override {
    Play("", "idle");
    // On land 3 at most one of the two is visible: the countdown on the double page while its time
    // runs, the numbers of the double pages on the others. On the double page after its end, and
    // on the other lands, both are hidden.
    Show("double_time", view_.IsDoublePage() && IsAhead(gOreData.doublePageEnd));
    Show("double_number", view_.IsSeniorLand() && !view_.IsDoublePage());
    if (view_.land == 0) return DrawOverview();
    view_.IsSeniorLand() ? DrawSeniorLand() : DrawJuniorLand();
    DrawTimes();
    DrawRecovery();
  }

  void DrawTitle(const char* skin, std::string_view title) {
    constexpr double rulesAfterTitle = 20;
    Skin("", skin);
    Text("back_anim/btn_label", title);
    // Has to follow the text, because the place of the rules button depends on how long the title
    // is, and that differs from land to land.
    PlaceAfter("info_anim", "back_anim/btn_label", rulesAfterTitle);
  }

  void DrawOverview() {
    constexpr int64_t prizesRow = 255;
    DrawTitle("ui", tr("loc_armoury_battle"));
    Text("rank_anim/title_label", tr("loc_armoury_rank"));
    Text("rank_anim/desc_label", tr("loc_armoury_rank_check"));
    prizes_.Show(SplitNumberArray(GetBattleCfgValue(prizesRow)));
  }

  void DrawJuniorLand() {
    DrawTitle("common", GetOreLandName(view_.land));
    Text("refresh_anim/btn_label", tr("loc_armoury_refresh"));
  }

  void DrawSeniorLand() {
    DrawTitle("senior", tr("loc_armoury_3_page", view_.page));
    Text("current_label", tr("loc_armoury_war_double_now", gOreData.curDoublePage));
    Text("next_label", tr("loc_armoury_war_double_next", gOreData.nextDoublePage));
    DrawDoubleTime();
  }

  void DrawTimes() {
    // Land 3 has a single counter, the challenges. The other lands have two, the refreshes and the
    // gatherings.
    if (view_.IsSeniorLand()) return Text("challenge_label", FormatTimes("loc_armoury_war_times", gOreData.challenge));
    Text("refresh_label", FormatTimes("loc_armoury_free_times", gOreData.refresh));
    Text("gather_label", FormatTimes("loc_armoury_obtain_times", gOreData.gather));
  }

  void DrawDoubleTime() {
    const milliseconds end = gOreData.doublePageEnd;
    if (IsAhead(end)) Text("double_time/time_label", tr("loc_armoury_war_double_countdown", FormatTimeUntil(end)));
  }

  void DrawRecovery() {
    // Without a next time ahead there is nothing to count down to, so that case gets the same text
    // as full attempts. With 3 of 5 left and the next due at 12:00, the label shows 30 seconds at
    // 11:59:30.
    const bool isComplete = ShownTimes().remain >= ShownTimes().Max() || !IsAhead(ShownTimes().nextTime);
    const char* caption = view_.IsSeniorLand() ? "loc_armoury_war_times_rev" : "loc_armoury_recovery_countdown";
    Text("recovery_label",
         tr(caption) + (isComplete ? tr("loc_armoury_recovery_max") : FormatTimeUntil(ShownTimes().nextTime)));
  }

  void OnSecond() override {
    if (view_.IsSeniorLand()) DrawDoubleTime();
    if (view_.land != 0) DrawTimes();  // the server may tell of an attempt after the point that it was for
    DrawRecovery();
  }

  const OreView& view_;
  List<int64_t> prizes_{
      *this, "rank_anim/slider", {.row = "btn_package_prop_scaling7.ani", .isSideways = true}, DrawPrize};
};

// Shows itself only while the player's own point has an occupier, whichever land the map shows, so
// it needs no view.
class OreGatherPanel final : public Screen {
 public:
  explicit OreGatherPanel(WindowBase& window) : Screen(window, "collect_tips") {
    OnButton("guanbi", [] { LeaveOrePoint(); });
  }

 private:
  // Looks the point up afresh on each call. The pointer leads into gOreData, where a reply may
  // replace or clear the point, so it must not be kept from one call to the next.
  static const MinePoint* FindGathering() {
    return gOreData.ownPointData && gOreData.ownPointData->occupier ? &*gOreData.ownPointData : nullptr;
  }

  void UpdateUI() override {
    const MinePoint* point = FindGathering();
    Show("", point != nullptr);
    if (!point) return;
    Play("build_icon", "ui_build_yuandi");
    Skin("build_icon", GetOreBuildingSkin(point->type));
    Text("desc_label", tr("loc_armoury_occupying"));
    Text("position_label", GetOreLandName(point->type));
    // A gathering shows its whole time and what the server says of it, and is counted from the next second on.
    DrawYield(*point->occupier, point->occupier->timing->duration, point->occupier->stash);
    const milliseconds start = point->occupier->timing->startTime;
    // True if this same gathering was drawn before. One that started at 10:00 meets a
    // `drawnStart_` of 0 at first and keeps its whole time until the next second; at a later
    // redraw both are 10:00 and OnSecond puts the running values in at once, or the time would
    // jump back to the whole.
    const bool isDrawnAgain = std::exchange(drawnStart_, start) == start;
    if (isDrawnAgain) OnSecond();
  }

  void OnSecond() override {
    const MinePoint* point = FindGathering();
    // Without a gathering the end is 0, which is never ahead, so the next line does not reach
    // through a null point.
    const milliseconds end = point ? GetOreHoldingEnd(*point->occupier) : 0ms;
    if (IsAhead(end)) DrawYield(*point->occupier, timeutils::GetTimeLeft(end), GetOreGatheredAmount(*point));
  }

  // Used for both the first drawing and the running count: time and amount come from the caller,
  // the share of the bar from the occupier.
  void DrawYield(const MineOccupier& player, seconds time, int64_t amount) {
    Text("time_label", timeutils::FormatDaysAndTime(time));
    Text("number_label", amount);
    DrawOreBar(At("exp_progress"), {128, 12}, GetOreHoldingProgress(player));
  }

  milliseconds drawnStart_{};  // of the gathering that was drawn last
};

}  // namespace

std::shared_ptr<Screen> MakeOreHud(WindowBase& window, const OreView& view) {
  return std::make_shared<OreHud>(window, view);
}
std::shared_ptr<Screen> MakeOreGatherPanel(WindowBase& window) { return std::make_shared<OreGatherPanel>(window); }

}  // namespace game
