/*
 * Builds the card for a resource field that is free, worked by the player himself or worked by
 * somebody else. The constructor settles which of these holds, and button, colours and texts
 * follow from it. While the player gathers, two labels become a countdown and a growing amount,
 * redrawn with each update until the time is up and the card closes. Gathering and recalling send
 * their requests directly, without the troop list.
 */
#include <array>
#include <cmath>
#include "core/rounding.h"
#include "core/row_or_blank.h"
#include "core/text/localization.h"
#include "core/timeutils.h"
#include "records/worldmap/data_slg_server.h"
#include "screens/worldmap/targets/window_621_page.h"
#include "shared/worldmap/slg_map_icons.h"
#include "tables/ct_slg_resource.h"

namespace game {
namespace {

using enum host::EVENT_TYPE;

/// For gold, wood, oil and iron.
constexpr std::array tutorialEvents{
    e_event_trigger_event_enter_slg_resource_gold_ui, e_event_trigger_event_enter_slg_resource_wood_ui,
    e_event_trigger_event_enter_slg_resource_oil_ui, e_event_trigger_event_enter_slg_resource_steel_ui};

/// What a field yields, and who gathers there.
class ResourcePage final : public TargetPage {
 public:
  explicit ResourcePage(const TargetCard& card)
      : TargetPage(card),
        field_(RowOrBlank<ct_slg_resource>(unit.resource->cfgId)),
        gatherer_(*unit.resource->occupier),
        isTaken_(unit.resource->occupier.has_value()),
        state_(GetTargetState(GetSLGPlayerById(gatherer_.pid))),
        isGathering_(IsOwn() && timeutils::ServerTime() < Finish()) {
    OffersHelp([] { return Help{"collect_info", "collect_info", tr("loc_slg_resource_help")}; });
    const Row button(At("collect_btn_anim"), *this);
    // The two conditions exclude each other, since IsOwn requires a taken field. A field that
    // somebody else works gets no action at all.
    if (!isTaken_) button.OnButton("btn", [this] { Gather(); });
    if (IsOwn()) button.OnButton("btn", [this] { Recall(); });
  }

  void Unfold() override {
    TargetPage::Unfold();
    // Resources count from 1 and the events from 0, so resource 3 pushes the event for oil. The
    // range test lets a resource without an event pass silently.
    const int64_t place = field_.resource - 1;
    if (place >= 0 && place < std::ssize(tutorialEvents)) PushEvent(tutorialEvents[place]);
  }

 private:
  std::string Animation() const override { return "collect"; }
  bool IsOwn() const { return isTaken_ && state_ == SLGTargetState::Self; }
  // Needs the timing of the gatherer, so it is reached only after IsOwn or isGathering_ has been
  // tested.
  milliseconds Finish() const { return timeutils::GetExactEnd(*gatherer_.timing); }

  void UpdateUI() override {
    constexpr double secondsInHour = 3600;
    Text("name_label", tr(field_.name, field_.level));
    Load("resource_anim", field_.model).Hold("", "ui_build_arrowout");
    const std::string colour = IsOwn() ? "{C=#64A214}" : "{C=#957A5F}";
    Text("collect_label1", colour + tr(IsOwn() ? "loc_slg_resource_desc_4" : "loc_slg_resource_desc_1"));
    Text("collect_label2", Local::GetResourceNameByIcon(field_.resource));
    Text("collect_label3", colour + tr(IsOwn() ? "loc_slg_resource_desc_5" : "loc_slg_resource_desc_2"));
    // The table holds the speed per second: 0.5 is shown as 0.5 * 3600 = 1800 per hour.
    Text("collect_label4", tr("loc_armoury_speed_per_hour", std::round(field_.speed * secondsInHour)));
    DrawButton();
    // Has to come after the texts above, because it overwrites the second and fourth label with
    // time and amount.
    if (isGathering_) DrawGathering();
  }

  void DrawButton() const {
    const View button = At("collect_btn_anim");
    button.Skin("", !isTaken_ ? "collect" : IsOwn() ? "callback" : "other");
    button.Text("btn_anim/btn_label", tr(IsOwn() ? "loc_slg_recall" : "loc_slg_resource_desc_3"));
    // The name of the gatherer is written only where he is somebody else; its colour tells an ally
    // from the others, and the second colour tag ends it before the text that follows.
    if (!isTaken_ || IsOwn()) return;
    const std::string colour = state_ == SLGTargetState::Ally ? "{C=#458CC2}" : "{C=#C70F0F}";
    button.Text("collect_label",
                colour + GetSLGPlayerName(gatherer_.pid) + " {C=#634323}" + tr("loc_slg_resource_desc_6"));
  }

  void DrawGathering() const {
    const std::chrono::duration<double> elapsed = timeutils::ServerTime() - gatherer_.timing->startTime;
    Text("collect_label2", timeutils::FormatDaysAndTime(timeutils::GetTimeLeft(Finish())));
    // Speed times elapsed seconds, rounded down: 2.5 per second for 9 seconds is 22.5 and shows
    // 22. The lower bound of 0 covers a start that still lies ahead of the server time.
    Text("collect_label4", TextOf(RoundDown(std::max(gatherer_.speed * elapsed.count(), 0.0))));
  }

  /// The amount grows by more than one in a second.
  void OnUpdate(double) override {
    // The flag dates from the opening, so a card opened after the gathering was over stays open,
    // while one that sees the end closes itself.
    if (isGathering_) timeutils::GetTimeLeft(Finish()) > 0s ? DrawGathering() : Close();
  }

  void Gather() const {
    RequestSLGMarch({.targetId = unit.id, .point = unit.point, .action = SLGAtkType::gather});
    Close();
  }

  void Recall() const {
    RequestSLGRetreat(gatherer_.marchId);
    Close();
  }

  // Declared in the order of need: state_ reads gatherer_, and isGathering_ comes last because
  // IsOwn and Finish read the three fields before it.
  const ct_slg_resource& field_;
  const SLGResourceOccupier gatherer_;
  const bool isTaken_;
  const SLGTargetState state_;  // of the gatherer
  const bool isGathering_;      // the player himself, and it was not over at the opening
};

}  // namespace

std::shared_ptr<TargetPage> MakeResourcePage(const TargetCard& card) { return std::make_shared<ResourcePage>(card); }

}  // namespace game
