/*
 * Draws a wheel and runs its spins, while subclasses supply the slots, prices and requests. Spin
 * sends the request and stores the wheel's new details, then PlayOut queues the drawn slots in
 * `stops_`. TurnPointer works the queue off, one animation after another, until ShowResult takes
 * the award out of `won`. As long as `stops_` holds anything, the actions wrapped by WhenAtRest do
 * nothing.
 */
#include "screens/events/games/wheel_page.h"
#include <array>
#include <utility>
#include "core/guard.h"
#include "core/text/localization.h"
#include "host/anim_node.h"
#include "records/events/activity_lists.h"
#include "records/events/data_activity_games.h"
#include "screens/events/games/optional_slot.h"
#include "screens/events/popups/window_1054_common_rule_slider.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/icons/cost_text.h"
#include "shared/icons/icons.h"
#include "shared/recruitment/window_1053_common_recruit_reward.h"
#include "shared/tips/tips.h"

namespace game {
namespace {

/// Every animation of the pointer begins with a full turn. In these frames of it, it passes slot 1, 2, …
constexpr std::array<int64_t, 12> startFrames{1, 17, 23, 29, 33, 37, 41, 44, 48, 51, 54, 57};
constexpr int64_t slotCount = std::ssize(startFrames);

bool IsOnWheel(int64_t order) { return order >= 1 && order <= slotCount; }

std::string GetTurnAnimation(int64_t order) { return fmt::format("pointer{}", order); }

/// An animation that the layout lacks would never end, and the buttons wait for that.
bool CanTurnTo(const View& pointer, int64_t order) {
  return IsOnWheel(order) && pointer.Node().sharedData().hasAnimationNamed(GetTurnAnimation(order));
}

void DrawSpinButton(const View& node, const SpinButton& button) {
  node.Skin("", fmt::format("{}_xc1", button.colour));
  node.Text("btn_label", button.label);
}

}  // namespace

std::string GetSpinLabel(int64_t spins, const Amount& price) {
  return tr("loc_label_turntable_turn_button", spins) +
         GetPriceText(price, {.red = AmountColor::Red, .marksResources = false});
}

WheelPage::WheelPage(const ActivityPageContext& page, bool& skipsAnimation, const char* rulesKey)
    : DrawPage(page), skipsAnimation_(skipsAnimation) {
  Text("skip_anim/info_label", tr("loc_commander_recruit_skip"));
  Text("odds_anim/desc_label", tr("loc_activity_weight_show_title_ss"));
  ShowCountdown("time_label");
  OnButton("yici", WhenAtRest([this] { Spin(/*isSingle=*/true); }));
  OnButton("duoci", WhenAtRest([this] { Spin(/*isSingle=*/false); }));
  OnButton("jiangli", WhenAtRest([this] { OpenWindow(GetGoals()); }));
  OnButton("xinxi", WhenAtRest(ShowsRules(rulesKey)));
  OnButton("gailv", WhenAtRest([this] {
             // The rates need the same complete choice as a spin; CheckAllChosen tells the player
             // when it is missing.
             if (CheckAllChosen()) OpenWindow(CommonRuleSliderParams{GetRates()});
           }));
  OnButton("skip", WhenAtRest([this] {
             skipsAnimation_ = !skipsAnimation_;
             Redraw();
           }));
}

// The queue is checked when the action runs, not when it is wrapped. The result uses `this`, so a
// copy that may outlast the page needs WhileOpen around it, as in ShowResult.
Action WheelPage::WhenAtRest(Action run) {
  return [this, run = std::move(run)] {
    if (stops_.empty()) run();
  };
}

void WheelPage::UpdateUI() {
  const std::vector<WheelSlot> slots = GetSlots();
  // Nodes count from 1 and the vector from 0. Of 14 slots the first 12 are drawn; with 5, the
  // nodes from 6 on stay untouched.
  for (int64_t number = 1; number <= std::min<int64_t>(slotCount, std::ssize(slots)); ++number)
    DrawSlot(number, slots[number - 1]);
  DrawSpinButton(At("turn_anim1"), GetSpinButton(/*isSingle=*/true));
  DrawSpinButton(At("turn_anim2"), GetSpinButton(/*isSingle=*/false));
  Show("box_anim/reddot", HasClaimable(GetGoals().listGoals(activityId)));
  Skin("skip_anim", skipsAnimation_ ? "activation" : "not_activation");
}

void WheelPage::DrawSlot(int64_t number, const WheelSlot& slot) {
  const Row place(At("reward_anim", number), *this);
  const View icon = place.At("item1");
  // The change mark is placed by `order`, the icon by `number`. It shows only on an optional slot
  // that is already filled, and an order off the wheel has no such node.
  if (IsOnWheel(slot.order)) At("change_anim", slot.order).Show("", slot.isOptional && slot.reward);
  if (slot.reward) {
    UpdateRewardIcon(icon, *slot.reward);
  } else {
    icon.Show("new", false);
    icon.Skin("", "insert");
  }
  // The slot is captured by value, as the list from UpdateUI is gone by the time of a tap. A fixed
  // slot needs its `reward` here, and ToWheelSlots gives it one.
  place.OnButton("item", WhenAtRest([this, icon, slot] {
                   slot.isOptional ? Choose(slot) : ShowRewardItemView(icon, *slot.reward);
                 }));
}

void WheelPage::Choose(const WheelSlot& slot) {
  ChooseSlotReward(activityId, {slot.id, slot.options, slot.selected},
                   [store = StoringChoice(slot.id), redraw = ThenRedraw()](int64_t selected) {
                     // The choice has to be stored before the redraw, which reads the slots anew.
                     store(selected);
                     redraw();
                   });
}

bool WheelPage::CheckAllChosen() const {
  if (AreAllChosen()) return true;
  Inform("loc_label_turntable_choose_reward");
  return false;
}

void WheelPage::Spin(bool isSingle) {
  // PrepareSpin is not asked until every choice is made, so the player is not told of two
  // obstacles at once.
  const std::optional<WheelSpin> spin = CheckAllChosen() ? PrepareSpin(isSingle) : std::nullopt;
  if (!spin) return;
  const auto playOut = ThenPlayOut([this](const Protocol2114Reply& reply) { PlayOut(reply.turntableAwardId); });
  // The details are updated before the play, because PlayOut redraws from them. This part uses the
  // event's id instead of the page.
  RequestActivityDraw(spin->request, spin->price, [id = activityId, playOut](const auto& reply) {
    if (reply.turntable) UpdateActivityTurnTable(id, *reply.turntable);
    if (reply.holidayTurntable) UpdateActivityHolidayTurnTable(id, *reply.holidayTurntable);
    playOut(reply);
  });
}

void WheelPage::PlayOut(const std::vector<int64_t>& drawnIds) {
  Redraw();
  if (skipsAnimation_) return ShowResult();
  const std::vector<WheelSlot> slots = GetSlots();
  for (const int64_t id : drawnIds) {
    const auto slot = std::ranges::find(slots, id, &WheelSlot::id);
    // A slot that is unknown or has no animation is passed over by the pointer, but its prize
    // stays in the award. Orders 3, 8, 3 make three stops.
    if (slot != slots.end() && CanTurnTo(At("pointer_anim"), slot->order)) stops_.push_back(slot->order);
  }
  TurnPointer(/*from=*/1);
}

// Starts the next animation at the frame where it passes the slot the pointer rests on, so there
// is no jump. From 3 to 8, "pointer8" begins at startFrames[2], which is 23.
void WheelPage::TurnPointer(int64_t from) {
  if (stops_.empty()) return ShowResult();
  const int64_t to = stops_.front();
  const Action goOn = WhileOpen([this, to] {
    // A stop leaves the queue only on arrival; removed earlier, the last one would free the
    // buttons while the pointer still turns.
    stops_.pop_front();
    TurnPointer(to);
  });
  Node("pointer_anim")
      .playAnimation(GetTurnAnimation(to), startFrames[from - 1], /*hold=*/false, Guarded("the stop of a wheel", goOn));
}

void WheelPage::ShowResult() {
  std::optional<Award> award = won.Take();
  if (!award) return;
  const auto spinAgain = [this](bool isSingle) -> CommonRecruitRewardParams::DrawButton {
    const SpinButton button = GetSpinButton(isSingle);
    // WhileOpen is outermost, so that `stops_` is not read once the page is gone.
    return {button.label, fmt::format("{}_kc1", button.colour), WhileOpen(WhenAtRest([=, this] { Spin(isSingle); }))};
  };
  OpenWindow(CommonRecruitRewardParams{std::move(*award), spinAgain(true), spinAgain(false)});
}

}  // namespace game
