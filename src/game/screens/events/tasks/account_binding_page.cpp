/*
 * Shows one reward for binding the account, with a single button that either binds or claims. The
 * event's isBind and awarded flags give one claim state, and both the look of the button and the
 * effect of a press follow from it, so the two agree.
 */
#include "core/tables.h"
#include "core/text/localization.h"
#include "core/text/stringutils.h"
#include "host/data_library.h"
#include "records/events/activity_lists.h"
#include "shared/dialogs/window_208_custom_rule.h"
#include "shared/events/activity_page.h"
#include "shared/icons/reward_icons.h"
#include "tables/ct_activity_config.h"

namespace game {
namespace {

/// A reward for binding the game's account to one of the store. The host binds, and the hub tells the server.
class PageBindAccount final : public ActivityPage {
 public:
  explicit PageBindAccount(const ActivityPageContext& page) : ActivityPage(page) {
    OnButton("xinxi", ShowsRules("loc_activity_bind_intro"));
    OnButton("go", [this] { BindOrClaim(); });
  }

 private:
  ClaimState State() const { return ToClaimState(GetActivity().bind->isBind, GetActivity().bind->awarded); }

  void UpdateUI() override {
    Text("name_label", tr("loc_activity_bind_title"));
    Text("reward_label", tr("loc_activity_bind_tips"));
    switch (State()) {
      case ClaimState::NotReached: DrawButton("blue_xc1", "loc_activity_bind_goto_bind"); break;
      case ClaimState::Claimable: DrawButton("green_xc1", "loc_report_button_2"); break;
      case ClaimState::Claimed: DrawButton("grey_xc1", "loc_shop_item_name_month_card_reward_got"); break;
    }
    // The reward is read from the config row of the bindAccount function, not from the event. A
    // missing row is allowed for and leaves no reward text to parse.
    const ct_activity_config* reward = Table<ct_activity_config>().row(FUNC_UNLOCK_TYPE::bindAccount);
    ShowRewardStrip(*this, "reward_slider", ParseRewardList(reward ? reward->para : ""), {.iconWidth = 55});
  }

  void DrawButton(const char* skin, const char* key) const {
    Skin("btn_anim1", skin);
    Text("btn_anim1/btn_label", tr(key));
  }

  // The state is worked out anew at the press, so it may be further on than the button that was
  // drawn. A claimed reward matches neither test, and the press then does nothing.
  void BindOrClaim() const {
    if (State() == ClaimState::NotReached) return host::DataLibrary::GameBindAccount();
    if (State() == ClaimState::Claimable) RequestGetReward({.actId = activityId});
  }
};

[[maybe_unused]] const bool isRegistered = RegisterActivityPage<PageBindAccount>(
    {.hub = WindowId::WelfareMain, .key = "bind", .layout = "bind_activity_ui.ani"});

}  // namespace
}  // namespace game
