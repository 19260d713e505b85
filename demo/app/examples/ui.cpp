/*
 * Brings up the general dialogs, floating tips, reward popups and shortage dialogs with sample
 * content. The answers come back through callbacks, which mostly show a short notice, so each path
 * through a dialog can be seen. Where a window needs more than fixed params, a function above the
 * list prepares them: rewards are read from the tables, and a repair first passes the check of
 * resources. The notice input is the one dialog here whose callback also decides whether the text
 * is accepted.
 */
#include "core/events.h"
#include "core/tables.h"
#include "core/text/stringutils.h"
#include "core/window_201_confirm_dialog.h"
#include "core/window_970_switch_scene_cloud.h"
#include "demo/app/examples.h"
#include "records/player/data_account.h"
#include "records/player/data_award.h"
#include "records/player/data_resource.h"
#include "shared/dialogs/window_207_confirm_today_not_prompt.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/dialogs/window_218_input_code.h"
#include "shared/dialogs/window_222_custom_input.h"
#include "shared/icons/cost_text.h"
#include "tables/ct_hero.h"
#include "tables/ct_item.h"
#include "ui/tip.h"

namespace demo {
namespace {

using namespace game;

// Questions

void AskToLeave() {
  // Each answer has its own notice, so it is visible which callback ran.
  OpenWindow(ConfirmDialogParams{.content = "Leave the alliance?", .onOK = Says("left"), .onCancel = Says("stayed")});
}

// The second question is the onOK action of the first, so it appears only after agreement. No
// onCancel is given.
void AskTwice() { OpenWindow(ConfirmDialogParams{.content = "Give up your title?", .onOK = AskToLeave}); }

void AskAtLength() {
  // Names its window because ConfirmDialogParams serves ConfirmDialog as well. Labels and skins
  // are given in the same order: "Three times" is blue, "Once" is red.
  OpenWindow(ConfirmDialogParams{.content = "Your alliance has beaten stronger enemies than this one.{N}"
                                            "Attack three times to catch up with it, or only once?",
                                 .onOK = Says("three attacks"),
                                 .onCancel = Says("one attack"),
                                 .buttons = {"Three times", "Once"},
                                 .buttonSkins = {"blue_xc1", "red_xc1"}},
             WindowId::ConfirmDialog2);
}

void AskOncePerDay() {
  // The setting is the key for this question; another question needs a key of its own to be
  // remembered separately.
  ConfirmOncePerDay({.setting = "Demo_Confirm", .content = "Take this piece apart?", .onOK = Says("taken apart")});
}

// Tips

void ShowTips(int count) {
  // Levels count from 1, so ShowTips(3) shows "Tip 1 of 3", "Tip 2 of 3" and "Tip 3 of 3". One
  // call has to show them all, as each further layer needs the tips before it.
  for (int level = 1; level <= count; ++level) {
    const Tip tip("tips_item_specifics_popup.ani");
    // The text is set before the tip is shown.
    tip.Text("desc_label", fmt::format("Tip {} of {}", level, count));
    tip.ShowCentred({.levels = count});
  }
}

// Rewards

/// A hero, the first items of the table, gold, tokens and experience.
void ShowRewards(int64_t itemCount) {
  // Dereferences the first row of the hero table without a check, so that table must not be empty.
  Award award{.heroes = {{.modelId = Table<ct_hero>().begin()->hero_id, .star = 4}},
              .resources = {{ZULResourceType::GOLD, 5'000}, {ZULResourceType::TOKEN, 3}},
              .exp = 120};
  // Rows count from 0: ShowRewards(20) reads rows 0 to 19, two pieces of each item. The table must
  // have at least that many rows, because the result of rowAt is used unchecked.
  for (int64_t row = 0; row < itemCount; ++row) award.items.push_back({Table<ct_item>().rowAt(row)->ID, 2});
  ShowAward(award, Says("seen"));
}

// Shortages

/// Stands for an operation whose request takes off the price.
void Repair(const std::vector<Amount>& cost) {
  // The continuation receives the number of diamonds from the check. The cost is copied into it,
  // since the caller's list is a temporary.
  CheckResourceEnough(cost, [cost](int64_t diamonds) {
    SpendPrice(cost);
    // The diamonds are taken as a separate price, after the cost itself.
    SpendPrice({{ResourceIcon::Diamond, diamonds}});
    Says(fmt::format("repaired, with {} diamonds", diamonds)).Show();
  });
}

// Texts

void ShowRules() {
  OpenWindow(CustomRuleParams{.content = "1. Every day brings three attacks.{N}2. A victory earns ten points.",
                              .title = "Rules"});
}

void AskForOrder() {
  OpenWindow(InputCodeParams{
      .content = "The number stands on your receipt.",
      .callback = [](const std::string& code) { Says(fmt::format("order {}", PlayerText(code))).Show(); },
      .placeHolder = "Order number"});
}

/// The opener decides whether a text will do.
void AskForNotice() {
  // Used for the check in the callback and for the params of the window, so both work with the
  // same limit. Being static, it can be read by the lambda without a capture.
  static constexpr int64_t maxLength = 12;
  const auto post = [](const std::string& text) {
    // Returns before the closing event, so a text that is too long leaves the input open for
    // another try. Twelve characters still pass, thirteen do not.
    if (GetStringCharCount(text) > maxLength) return Says("too long").Show();
    Says(fmt::format("posted {}", PlayerText(text))).Show();
    // Accepting the text does not close the input by itself here; this event does, and it is
    // pushed only after the check has passed.
    PushEvent(EVENT_TYPE::e_event_type_close_input_window);
  };
  OpenWindow(CustomInputParams{.title = "Alliance notice",
                               .onOK = post,
                               .onCancel = Says("nothing posted"),
                               .maxLength = maxLength,
                               .defaultText = "Tap to write"});
}

// The gift code example opens no window itself but sends a request for the reward. The two
// shortages differ in whether one resource or two are asked for.
const Examples examples = {
    {WindowId::ConfirmDialog, AskToLeave},
    {WindowId::ConfirmDialog, "twice", AskTwice},
    {WindowId::ConfirmDialog2, AskAtLength},
    {WindowId::ConfirmTodayNotPrompt, AskOncePerDay},
    {WindowId::CustomRule, ShowRules},
    {WindowId::InputCode, AskForOrder},
    {WindowId::CustomInput, AskForNotice},
    {WindowId::SwitchSceneCloud, [] { OpenWindow(SwitchSceneCloudParams{.callBack = Says("covered")}); }},
    {WindowId::SwitchSceneCloud, "clearing", [] { OpenWindow(WindowId::SwitchSceneCloud); }},
    {WindowId::FloatingLayer, [] { ShowTips(1); }},
    {WindowId::SecondFloatingLayer, [] { ShowTips(2); }},
    {WindowId::ThirdFloatingLayer, [] { ShowTips(3); }},
    {WindowId::CustomReward, [] { ShowRewards(3); }},
    {WindowId::CustomReward, "many", [] { ShowRewards(20); }},
    {WindowId::CustomReward, "gift_code", [] { RequestExchangeReward("WELCOME"); }},
    {WindowId::ResourceNotEnough, [] { Repair({{ResourceIcon::Gold, 62'000}, {ResourceIcon::Iron, 20'000}}); }},
    {WindowId::ResourceNotEnough, "gold", [] { Repair({{ResourceIcon::Gold, 62'000}}); }},
};

}  // namespace
}  // namespace demo
