/*
 * Carries what the target cards have in common: playing layouts, turning to a help text and back,
 * choosing a rally time and leaving for the next window. A page picks its features by calling the
 * Offers methods in its constructor; Unfold follows once the object is complete. After a layout
 * change onUnfolded_ is called, so that the window can refit its click area.
 */
#include "screens/worldmap/targets/window_621_page.h"
#include <array>
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "host/globle_func.h"
#include "screens/worldmap/marches/window_622_slg_team_list.h"
#include "screens/worldmap/slg_openers.h"
#include "shared/icons/reward_icons.h"
#include "ui/lists/scroll_page.h"

namespace game {
namespace {

constexpr std::array rallyTimes{5min, 10min, 30min, 60min};

std::string NameOf(std::chrono::minutes time) { return TextOf(time.count()) + tr("loc_minute_long"); }

}  // namespace

// The unit is copied, so the page does not depend on the card after this. Animation must not be
// called here, since the derived page that implements it does not exist yet.
TargetPage::TargetPage(const TargetCard& card)
    : Screen(card.window), unit(card.params.unit), onUnfolded_(card.onUnfolded), rallyTime_(rallyTimes.front()) {
  Text("coordinate_label", tr("loc_slg_map_coordinate", unit.point->x, unit.point->y));
  Text("corps_label1", tr("loc_union"));
  Text("time_label", NameOf(rallyTime_));
  ShowRallyTimes(false);
}

void TargetPage::Unfold() { PlayCard(Animation()); }

void TargetPage::PlayCard(std::string_view animation, Action then) {
  PlayThen("", animation, [this, then = std::move(then)] {
    // Comes before the page's own follow-up, which therefore finds the click area already
    // refitted.
    onUnfolded_();
    if (then) then();
  });
}

void TargetPage::OffersHelp(std::function<Help()> help) {
  OnButton("fanhui", [this] { LeaveHelp(); });
  OnButton("xinxi", [this, help = std::move(help)] {
    constexpr double above = 4, below = 16;
    // Asked for at each press, so animation and text can follow the state of the page at that
    // moment.
    const Help shown = help();
    PlayCard(shown.animation);
    ScrollPage text(At(shown.node));
    text.AddSpace(above);
    text.AddText("slg_popup_npc_state_info_word.ani", "npc_info_label", shown.text);
    text.AddSpace(below);
  });
}

void TargetPage::LeaveHelp() {
  // Hold takes no callback here, unlike PlayThen, so the window has to be told directly on the
  // next line.
  Hold("", Animation());
  onUnfolded_();
}

void TargetPage::OffersSupportList() {
  for (const char* button : {"zengyuan", "queue"}) OnButton(button, [this] { OpenSupportList(); });
}

// The time of a rally

void TargetPage::OffersRallyTime() {
  for (int64_t option = 0; const std::chrono::minutes time : rallyTimes) {
    At("align/label", ++option).Text("sort_label", NameOf(time));
  }
  OnButton("dropdown", [this] { ShowRallyTimes(!areRallyTimesOpen_); });
  OnButton("sort", {.count = std::ssize(rallyTimes), .node = "align/label"},
           [this](const Button& option) { ChooseRallyTime(option.id); });
}

void TargetPage::ShowRallyTimes(bool isOpen) {
  areRallyTimesOpen_ = isOpen;
  Show("align", isOpen);
  if (isOpen) Play("align", "Animation");
}

void TargetPage::ChooseRallyTime(int64_t option) {
  // Options count from 1 and the array from 0: option 3 reads index 2, which is 30 minutes. An id
  // outside the list makes at() throw.
  const std::chrono::minutes time = rallyTimes.at(static_cast<size_t>(option - 1));
  if (time == rallyTime_) return;
  rallyTime_ = time;
  ShowRallyTimes(false);
  Text("time_label", NameOf(time));
}

// Drawing

void TargetPage::DrawPower(const char* captionKey, int64_t power) const {
  Text("fighting_label1", tr(captionKey));
  Text("fighting_label2", host::GlobleFunc::FormatThousand(power));
}

void TargetPage::DrawRewards(std::string_view rewards) {
  ShowRewardStrip(*this, "slider_reward", ParseRewardList(rewards),
                  {.iconWidth = 42, .isCentred = true, .icon = "btn_package_prop_scaling8.ani"});
}

// Ways out

void TargetPage::AttackMarch(const char* attackType, std::optional<int64_t> rallyCount) {
  OpenWindow(SLGTeamListParams{.unit = unit, .attackType = attackType, .rallyCount = rallyCount});
  Close();
}

void TargetPage::Rally(std::optional<int64_t> rallyCount) {
  // The troop list gets no time in its parameters, so the choice travels through the shared
  // gSLGData and has to be written before that window opens.
  gSLGData.assembleTime = rallyTime_;
  AttackMarch(SLGAtkType::rally, rallyCount);
}

void TargetPage::OpenSupportList() {
  OpenSLGSupportView(unit);
  Close();
}

}  // namespace game
