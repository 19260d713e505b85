/*
 * Shows one chest of the alliance treasure with the alliance's progress and the player's own, each
 * against its own threshold, and claims it. The chest is not stored: drawing and claiming both
 * look it up through GetChest, so they follow the current activity data. The two update events
 * redraw the window, which is how a changed claim state reaches the button.
 */
#include "core/text/localization.h"
#include "records/events/data_activity_festival.h"
#include "screens/events/popups/windows_activity.h"
#include "shared/icons/reward_icons.h"
#include "ui/window.h"

namespace game {
namespace {

// Reaching the threshold counts as met: 100 of 100 takes the first colour, 99 of 100 the second.
// The colour tag stands after the text, so it applies to the numbers.
std::string FormatProgress(const char* key, int64_t progress, int64_t threshold) {
  return fmt::format("{}{}{}/{}", tr(key), threshold <= progress ? "{C=#47C410}" : "{C=#ec6a00}", progress, threshold);
}

void ResizeAroundMiddle(const View& area, Size size) {
  // A change of size leaves the anchor where it is, so the area is moved to keep its middle in
  // place. With an anchor of 0, going from a width of 400 to 300 moves it by 0.5 * 100 = 50; an
  // anchor of 0.5 needs no move. The old size must be read before it is overwritten.
  const Offset anchor = area.AnchorOf();
  const Size old = area.SizeOf();
  area.Move("", {(0.5 - anchor.x) * (old.width - size.width), (0.5 - anchor.y) * (old.height - size.height)});
  area.Width("", size.width);
  area.Height("", size.height);
}

/// A chest of the alliance treasure, which takes recharges of the alliance and of the player himself.
class WindowCorpsReward final : public Window<CorpsRewardParams> {
 public:
  WindowCorpsReward() : Window("confirm_window_reward_alliancescout_activity.ani") {
    SetNeedMask(true);
    SetCloseableMask(true);
    Title("loc_corps_explore_reward_title");
    Text("confirm_btn/btn_label", tr("loc_report_button_2"));
    ResizeAroundMiddle(At("slider"), {300, 50});
    ClosesOn("guanbi");
    OnButton("confirm", [this] { Claim(); });
    RedrawOn({EVENT_TYPE::e_event_activity_reward_update, EVENT_TYPE::e_event_type_activity_red_point_update});
  }

 private:
  /// The chest, or one without a row where the event has no such chest.
  TreasureReward GetChest() const {
    const std::vector<TreasureReward> chests = GetAllianceRewardCfg(params.actId, TreasureKind::Alliance);
    // rewardIndex counts from 1, so 0 and whatever lies past the number of chests give the chest
    // without a row.
    const bool exists = params.rewardIndex >= 1 && params.rewardIndex <= std::ssize(chests);
    return exists ? chests[params.rewardIndex - 1] : TreasureReward{};
  }

  void Fetch() override {
    GetActivityIsOpen(params.actId) ? RequestActivityById(params.actId, ThenRedraw()) : GoBack();
  }

  void UpdateUI() override {
    const TreasureReward chest = GetChest();
    const auto* cfg = chest.cfg;
    const int64_t ownProgress = ReadActivity(params.actId).allianceTreasure->mineProgress;
    Skin("confirm_btn", chest.state == ClaimState::Claimable ? "green_xc1" : "grey_xc1");
    Text("crops_number_label",
         cfg ? FormatProgress("loc_corps_explore_reward_tips1", chest.progress, cfg->recharge_score) : "");
    Text("own_number_label",
         cfg ? FormatProgress("loc_corps_explore_reward_tips2", ownProgress, cfg->self_recharge_score) : "");
    ShowRewardStrip(*this, "slider", cfg ? GetRewardListByCfg(*cfg) : std::vector<RewardEntry>(), {.isCentred = true});
  }

  void Claim() const {
    const TreasureReward chest = GetChest();
    // A tap on a chest in another state sends nothing, in step with the grey skin of the button.
    if (chest.state == ClaimState::Claimable) RequestGetReward({.actId = params.actId, .id = chest.cfg->id});
  }
};

}  // namespace
REGISTER_WINDOW(CorpsReward, WindowCorpsReward);

}  // namespace game
