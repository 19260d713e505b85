/*
 * Fills one row of the seven-day list: description, progress, rewards, and the button or remark at
 * its end. DrawSevenDayAim picks DrawOffer once the row's day has begun and DrawPreview before
 * that. A button's action holds copies of the config and the callbacks, since it runs after
 * drawing has returned. Claim and Buy send a request, and their answer handler updates the records
 * before it calls onChanged, so a redraw started there reads the new figures.
 */
#include "screens/events/tasks/seven_day_aim_row.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "host/data_player.h"
#include "records/events/activity_setting.h"
#include "records/player/data_resource.h"
#include "records/tasks/task.h"
#include "shared/icons/cost_text.h"
#include "shared/icons/reward_icons.h"
#include "ui/controls/progress_bar.h"

namespace game {
namespace {

using AimRow = ct_activity_seven_days;

// A value other than zero marks goods for sale. For them para1 is the target, para2 holds the
// prices and bag_des the text key; a task takes its target and text from the task helpers.
bool IsPurchase(const AimRow& cfg) { return cfg.complete_type != 0; }

/// Two prices in diamonds.
struct Discount {
  int64_t listPrice;
  int64_t price;
};

Discount DiscountOf(const AimRow& cfg) {
  std::vector<int64_t> prices = ParseNumbers(cfg.para2);
  // Pads a short list with zeros and drops extra numbers, so both reads below have an element.
  // Without numbers the result is 0 and 0, which DrawPurchase treats as one price.
  prices.resize(2);
  return {prices[0], prices[1]};
}

/// The rewards, and the points as the item that stands for them.
std::vector<RewardEntry> RewardsOf(const AimRow& cfg) {
  constexpr int64_t scoreItemRow = 7;  // of ct_activity_config
  std::vector<RewardEntry> rewards = GetRewardListByCfg(cfg);
  rewards.push_back({GetActivitySetting(scoreItemRow), cfg.score});
  return rewards;
}

// What the buttons do

void Claim(const AimRow& cfg, ServerTask task, const Action& onChanged) {
  // `task` is a copy, and `store` copies it again on capture, so the state has to change before
  // the lambda is made.
  task.state = TaskState::Claimed;
  const auto store = [activityId = cfg.activity_id, points = cfg.score, task, onChanged] {
    // Looked up before UpdateSevenTaskData gets the claimed copy. Done after it, the test could no
    // longer tell whether the claim was already known, and the points would not be added here.
    const ServerTask* known = GetSevenTaskById(activityId, task.taskId);
    if (known && known->state == TaskState::Claimed)  // by a fetch with its points, or by a message without them
      PushEvent(EVENT_TYPE::e_event_activity_reward_update);
    else
      AddSevenTaskTotalScore(activityId, points);
    UpdateSevenTaskData(activityId, {task});
    SetActivityShowRed(activityId);
    onChanged();
  };
  RequestGetReward({.actId = cfg.activity_id, .id = cfg.id}, store, /*isQuiet=*/true);
}

void Buy(const AimRow& cfg, const Action& onChanged) {
  const int64_t diamonds = DiscountOf(cfg).price;
  if (!host::DataPlayer::IsEnoughtDiamond(diamonds)) return host::DataPlayer::askPlayerWhetherBuyDiamond();
  const auto store = [activityId = cfg.activity_id, points = cfg.score, onChanged] {
    AddSevenTaskTotalScore(activityId, points);
    onChanged();
  };
  RequestSevenTaskBuy({.actId = cfg.activity_id, .id = cfg.id}, {ResourceIcon::Diamond, diamonds}, store);
}

// The three looks of a row's "btn_anim": a remark, a button, or a button with two prices

void DrawRemark(const Row& row, const char* skin, const char* key) {
  row.Skin("res_anim/btn_anim", skin);
  row.Text("res_anim/btn_anim/name_label", tr(key));
}

void DrawButton(const Row& row, const char* skin, const std::string& label, const Action& run) {
  const View button = row.At("res_anim/btn_anim");
  button.Skin("", "ordinary");
  button.Skin("confirm_btn", skin);
  button.Text("confirm_btn/btn_label", label);
  row.OnButton("queren", run);
}

void DrawPurchase(const AimRow& cfg, const Row& row, const Action& onChanged) {
  const auto [listPrice, price] = DiscountOf(cfg);
  const Action buy = [cfg, onChanged] { Buy(cfg, onChanged); };
  // Prices of 500 and 500 give one button with a single price; 500 and 300 give the diamond skin
  // with both, 300 being what Buy charges.
  if (listPrice == price)
    return DrawButton(row, "yellow0", GetPriceText({ResourceIcon::Diamond, price}, {.red = AmountColor::Red}), buy);
  const View button = row.At("res_anim/btn_anim");
  button.Skin("", "diamond");
  button.Text("diamond_btn/cost_label", listPrice);
  button.Text("diamond_btn/number_label", price);
  for (const char* type : {"zuanshi", "queren"}) row.OnButton(type, buy);
}

/// Draws the remark for a day that has not begun.
void DrawPreview(const SevenDayAim& aim, const Row& row) {
  if (IsPurchase(*aim.cfg)) return DrawRemark(row, "buy", "loc_7days_tomorrow_buy");
  if (aim.state == TaskState::Claimable) return DrawRemark(row, "buy", "loc_7days_tomorrow_get");
  DrawRemark(row, "incomplete", "loc_7days_task_not_finish");
}

void DrawOffer(const SevenDayAim& aim, const Row& row, const AimActions& actions) {
  const AimRow& cfg = *aim.cfg;
  // State is tested before kind, so goods in the Claimed state show the remark and get no price
  // button.
  if (aim.state == TaskState::Claimed) return DrawRemark(row, "receive", "loc_growth_fund_state_already_get");
  if (aim.state == TaskState::Claimable) {
    return DrawButton(row, "green0", tr("loc_achievement_claim"),
                      [cfg, task = ServerTask(aim), actions] { Claim(cfg, task, actions.onChanged); });
  }
  if (IsPurchase(cfg)) return DrawPurchase(cfg, row, actions.onChanged);
  if (!TaskIsShowGoToFunction(cfg)) return DrawRemark(row, "incomplete", "loc_7days_task_not_finish");
  DrawButton(row, "blue0", tr("loc_task_button_goto"), [way = TaskRow(cfg), actions] { actions.goTo(way); });
}

}  // namespace

void DrawSevenDayAim(const SevenDayAim& aim, const Row& row, const AimActions& actions) {
  constexpr double barWidth = 180;
  const AimRow& cfg = *aim.cfg;
  const int64_t target = IsPurchase(cfg) ? cfg.para1 : GetTaskMaxProgressById(cfg);
  const View line = row.At("res_anim");
  line.Text("name_label", IsPurchase(cfg) ? tr(cfg.bag_des) : GetTaskDescById(cfg));
  line.Text("exp_label", fmt::format("{}/{}", aim.progress, target));
  DrawProgressBar(line.At("exp_progress"), barWidth, aim.progress, target);
  ShowRewardIcons(row, RewardsOf(cfg), {.place = "res_anim/prop_anim", .count = 2});
  // With day 3 running, a row whose begin_day is 3 gets its offer and one of day 4 a preview,
  // which has no action.
  cfg.begin_day <= GetSevenTaskCurrentDay(cfg.activity_id) ? DrawOffer(aim, row, actions) : DrawPreview(aim, row);
}

}  // namespace game
